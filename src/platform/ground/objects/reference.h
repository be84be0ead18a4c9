// Weak references to scene objects and components. A reference never keeps its target alive, and reads none
// from the moment the target is destroyed. Whatever the game keeps beyond a call is a Ref.
#pragma once

#include <cstddef>
#include <type_traits>

namespace platform {

class Referable {
public:
  Referable() = default;
  Referable(const Referable&) = delete;
  Referable& operator=(const Referable&) = delete;

  // copy is set only while a tree is being copied: fields that refer into the tree then lead into the copy.
  struct Life {
    Referable* target;
    int holders;
    Referable* copy = nullptr;
  };
  Life* life() { return m_life ? m_life : m_life = new Life{this, 1}; }
  Life* lifeIfAny() const { return m_life; }
  // All references read none from now on, also those that are still made.
  void endLife() {
    if (m_life) m_life->target = nullptr;
    else ++(m_life = &ended)->holders;
  }

protected:
  ~Referable() {
    if (!m_life) return;
    m_life->target = nullptr;
    release(m_life);
  }

private:
  template<class> friend class Ref;
  static void release(Life* life) {
    if (life && --life->holders == 0) free(life);
  }
  static void free(Life*);
  static inline Life ended{nullptr, 1, nullptr};
  Life* m_life = nullptr;
};

// T is SceneObject or a component.
template<class T> class Ref {
public:
  using Target = T;
  Ref() = default;
  Ref(std::nullptr_t) {}
  Ref(T* target) : m_life(target ? static_cast<Referable*>(target)->life() : nullptr) { hold(); }
  Ref(T& target) : Ref(&target) {}
  Ref(const Ref& o) : m_life(o.m_life) { hold(); }
  Ref(Ref&& o) noexcept : m_life(o.m_life) { o.m_life = nullptr; }
  template<class U, class = std::enable_if_t<std::is_convertible_v<U*, T*>>> Ref(const Ref<U>& o) : m_life(o.m_life) {
    hold();
  }
  ~Ref() { Referable::release(m_life); }
  Ref& operator=(const Ref& o) {
    Ref copy(o);
    swap(copy);
    return *this;
  }
  Ref& operator=(Ref&& o) noexcept {
    swap(o);
    return *this;
  }

  T* get() const { return m_life ? static_cast<T*>(m_life->target) : nullptr; }
  T* operator->() const { return get(); }
  T& operator*() const { return *get(); }
  explicit operator bool() const { return m_life && m_life->target; }
  operator T*() const { return get(); }
  bool operator==(const Ref& o) const { return get() == o.get(); }
  bool operator==(const T* o) const { return get() == o; }
  bool operator==(std::nullptr_t) const { return !*this; }

private:
  template<class> friend class Ref;
  void hold() {
    if (m_life) ++m_life->holders;
  }
  void swap(Ref& o) {
    Referable::Life* l = m_life;
    m_life = o.m_life;
    o.m_life = l;
  }
  Referable::Life* m_life = nullptr;
};

// A reference that a scene or template file may leave empty. Every other one must be bound.
template<class T> class MayBeNone : public Ref<T> {
public:
  using Ref<T>::Ref;
  MayBeNone() = default;
  MayBeNone(const Ref<T>& o) : Ref<T>(o) {}
};

}  // namespace platform

// A list of listeners. Template files bind a control's event to one handler by name; code adds listeners itself.
// The handler runs first, then the listeners in the order in which they were added; they may add, remove or destroy
// anything. The copy of an object keeps the handler, led into the copy, and none of the listeners.
#pragma once

#include "platform/ground/objects/guarded.h"

#include <functional>
#include <memory>
#include <vector>

namespace platform {

using ListenerId = int;

// A call with values whose types both sides agreed on beforehand; each argument is the address of its value.
class Handler {
public:
  virtual ~Handler() = default;
  virtual void call(void* const* arguments, void* result) const = 0;  // result: none if it is void
};

template<class T> void* addressOf(T& value) {
  return const_cast<void*>(static_cast<const volatile void*>(std::addressof(value)));
}

class EventBase {
public:
  void setHandler(std::shared_ptr<const Handler> handler) { m_handler = std::move(handler); }
  const std::shared_ptr<const Handler>& handler() const { return m_handler; }

protected:
  std::shared_ptr<const Handler> m_handler;
};

template<class... A> class Event : public EventBase {
public:
  ListenerId add(std::function<void(A...)> call) {
    listToChange().push_back(std::make_shared<Listener>(Listener{++m_last, std::move(call)}));
    return m_last;
  }
  void remove(ListenerId id) {
    std::erase_if(listToChange(), [id](const auto& l) {
      if (l->id != id) return false;
      l->id = 0;
      return true;
    });
  }
  void fire(A... arguments) const {
    if (const auto handler = m_handler) {
      void* const values[] = {addressOf(arguments)..., nullptr};
      handler->call(values, nullptr);
    }
    const auto present = m_listeners;  // a listener may change the list, or destroy the event
    if (!present) return;
    for (const auto& listener : *present)
      if (listener->id) guarded("listener", [&] { listener->call(arguments...); });
  }
  bool empty() const { return !m_handler && (!m_listeners || m_listeners->empty()); }

private:
  struct Listener {
    ListenerId id;
    std::function<void(A...)> call;
  };
  using List = std::vector<std::shared_ptr<Listener>>;

  // A list that is being gone through stays as it is, and the event takes a copy: firing allocates nothing.
  List& listToChange() {
    if (!m_listeners) m_listeners = std::make_shared<List>();
    if (m_listeners.use_count() > 1) m_listeners = std::make_shared<List>(*m_listeners);
    return *m_listeners;
  }

  std::shared_ptr<List> m_listeners;
  ListenerId m_last = 0;
};

}  // namespace platform

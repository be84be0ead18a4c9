// A C++ type as the running program sees it: what files, scripts, copies and events need to handle a value of it
// without knowing the type at compile time. valueType<T> describes every T; what it cannot describe is `unknown`.
//
// A value is passed as a pointer to an object of exactly this type.
#pragma once

#include "platform/ground/basics/mathematics.h"
#include "platform/ground/objects/event.h"
#include "platform/ground/objects/reference.h"

#include <boost/describe/enumerators.hpp>
#include <cstddef>
#include <functional>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

namespace platform {

class SceneObject;
class ClassInfo;
class ScriptValue;
class ScriptTable;
class ScriptFunction;

enum class ValueKind : uint8_t {
  unknown,
  flag,
  integer,
  real,
  moment,  // a double: a point in time; nothing authored holds one
  text,
  enumeration,
  vec2,
  vec3,
  vec4,
  quat,
  color,
  curve,
  gradient,
  record,  // a described class held by value
  list,    // std::vector
  objectRef,
  componentRef,  // Ref<SceneObject>, Ref<T>
  pointer,       // T*
  shared,        // std::shared_ptr<T>: a resource, or a described object
  event,
  sharedEvent,  // Event<...>, std::shared_ptr<Event<...>>
  textView,     // the rest are only parameters and results of functions
  scriptValue,
  scriptTable,
  scriptFunction,
  callback,
};

struct EnumEntry {
  std::string_view name;
  int64_t value;
};
struct ListView {
  void* first;
  size_t size;
};

struct ValueType {
  ValueKind kind = ValueKind::unknown;
  bool isSigned = false;                         // integers and enums
  bool mayBeNone = false;                        // references
  bool plain = false;                            // copied by assignment alone: nothing in it refers to objects
  uint32_t size = 0;                             // of a value; of a record see ClassInfo
  std::string_view className;                    // of records and enums; of references, pointers: the target's
  const ValueType* element = nullptr;            // of a list
  std::span<const EnumEntry> entries;            // of an enum
  std::span<const ValueType* const> parameters;  // of events and callbacks
  const ValueType* result = nullptr;             // of a callback; none: void

  void (*construct)(void* at) = nullptr;  // none: zero bytes do
  void (*end)(void*) = nullptr;           // the destructor; none: nothing to do
  void (*assign)(const void* from, void* to) = nullptr;
  ListView (*elements)(void* list, int64_t newSize) = nullptr;             // newSize below 0: the size stays
  EventBase* (*eventIn)(void* value) = nullptr;                            // made if there is none yet
  void (*setShared)(void* value, std::shared_ptr<void> target) = nullptr;  // the pointer is already a T*
  std::shared_ptr<void> (*shared)(const void* value) = nullptr;
  void (*setCallback)(void* value, std::shared_ptr<const Handler>) = nullptr;

  const ClassInfo* classInfo() const;             // of className; none: unknown, or no described class
  mutable const ClassInfo* knownClass = nullptr;  // filled at the first question
};

// The name of a type, which may be incomplete, as the compiler writes it.
template<class T> constexpr std::string_view typeName() {
  std::string_view text = __PRETTY_FUNCTION__;  // "... [with T = Name; ..."
  text.remove_prefix(text.find("T = ") + 4);
  return text.substr(0, text.find_first_of(";]"));
}
// Namespaces are left out (they begin with a small letter), outer classes are not.
constexpr std::string_view withoutNamespaces(std::string_view name) {
  for (size_t end; (end = name.find("::")) != name.npos; name.remove_prefix(end + 2))
    if (name[0] >= 'A' && name[0] <= 'Z') break;
  return name;
}
template<class T> inline constexpr std::string_view className = withoutNamespaces(typeName<T>());

template<class T> constexpr ValueType valueTypeOf();
template<class T> inline constinit const ValueType valueType = valueTypeOf<T>();

template<class... A> constexpr std::span<const ValueType* const> parameterTypes();

// Every Ref<T> is one pointer to its target's life, whatever T is: they share this code.
inline Ref<Referable>& referenceAt(void* value) { return *static_cast<Ref<Referable>*>(value); }
inline const Ref<Referable>& referenceAt(const void* value) { return *static_cast<const Ref<Referable>*>(value); }
void endReference(void* reference);
void constructReferences(void* list);
void endReferences(void* list);
ListView referencesIn(void* list, int64_t newSize);

namespace detail {

template<class T> struct AsList : std::false_type {};
template<class E> struct AsList<std::vector<E>> : std::true_type {};
template<class T> struct AsShared : std::false_type {};
template<class T> struct AsShared<std::shared_ptr<T>> : std::true_type {
  using Target = T;
};
template<class T> struct AsEvent : std::false_type {};
template<class... A> struct AsEvent<Event<A...>> : std::true_type {
  static constexpr auto parameters = parameterTypes<A...>;
};
template<class T> struct AsCallback : std::false_type {};
template<class R, class... A> struct AsCallback<std::function<R(A...)>> : std::true_type {
  static constexpr auto parameters = parameterTypes<A...>;
  static constexpr const ValueType* result() {
    if constexpr (std::is_void_v<R>) return nullptr;
    else return &valueType<R>;
  }
  static void set(void* value, std::shared_ptr<const Handler> handler) {
    *static_cast<std::function<R(A...)>*>(value) = [handler](A... arguments) -> R {
      void* const values[] = {addressOf(arguments)..., nullptr};
      if constexpr (std::is_void_v<R>) {
        handler->call(values, nullptr);
      } else {
        R result{};
        handler->call(values, &result);
        return result;
      }
    };
  }
};
template<class T, class = void> struct AsRef : std::false_type {};
template<class T> struct AsRef<T, std::void_t<typename T::Target>> : std::is_base_of<Ref<typename T::Target>, T> {};

template<class E> constexpr size_t enumSize = boost::mp11::mp_size<boost::describe::describe_enumerators<E>>::value;
template<class E, template<class...> class List, class... Entry> constexpr auto enumEntries(List<Entry...>) {
  struct {
    EnumEntry values[sizeof...(Entry) + 1];
  } all = {{{Entry::name, static_cast<int64_t>(Entry::value)}..., {}}};
  return all;
}
template<class E> inline constexpr auto enumTable = enumEntries<E>(boost::describe::describe_enumerators<E>{});

// A class that is only referred to; it may be incomplete.
template<class T> struct Referred {};
template<class T> struct AsReferred : std::false_type {};
template<class T> struct AsReferred<Referred<T>> : std::true_type {
  using Target = T;
};

template<class T, class... Candidate> constexpr bool isOneOf = (std::is_same_v<T, Candidate> || ...);
template<class T> constexpr bool isValueClass = isOneOf<T, std::string, std::string_view, Vec2, Vec3, Vec4, Quat, Color,
                                                        Curve, Gradient, ScriptValue, ScriptTable, ScriptFunction> ||
                                                AsList<T>::value || AsShared<T>::value || AsEvent<T>::value ||
                                                AsCallback<T>::value;

template<class A> constexpr const ValueType* parameterType() {
  using T = std::remove_cvref_t<A>;
  if constexpr (std::is_reference_v<A> && std::is_class_v<T> && !isValueClass<T>) {
    if constexpr (AsRef<T>::value) return &valueType<T>;
    else return &valueType<Referred<T>>;
  } else {
    return &valueType<T>;
  }
}
template<class... A>
inline constexpr const ValueType* parameterList[sizeof...(A) + 1] = {parameterType<A>()..., nullptr};

template<class T> constexpr bool isListOfReferences = false;
template<class E> constexpr bool isListOfReferences<std::vector<E>> = AsRef<E>::value;

// Copying a list needs elements that can be copied, which std::vector does not tell.
template<class T> constexpr bool isAssignable = std::is_copy_assignable_v<T>;
template<class E> constexpr bool isAssignable<std::vector<E>> = isAssignable<E>;

}  // namespace detail

template<class... A> constexpr std::span<const ValueType* const> parameterTypes() {
  return {detail::parameterList<A...>, sizeof...(A)};
}

template<class T> constexpr ValueType valueTypeOf() {
  using namespace detail;
  ValueType v;
  if constexpr (AsReferred<T>::value) {
    v.kind = ValueKind::record, v.className = className<typename AsReferred<T>::Target>;
    return v;
  }
  v.size = sizeof(T);
  if constexpr (std::is_pointer_v<T>) {
    using Target = std::remove_cv_t<std::remove_pointer_t<T>>;
    v.kind = ValueKind::pointer, v.className = className<Target>;
  } else if constexpr (std::is_same_v<T, bool>) v.kind = ValueKind::flag;
  else if constexpr (std::is_integral_v<T>) {
    static_assert(sizeof(T) == 4 || sizeof(T) == 8, "described numbers have 4 or 8 bytes");
    v.kind = ValueKind::integer, v.isSigned = std::is_signed_v<T>;
  } else if constexpr (std::is_same_v<T, float>) v.kind = ValueKind::real;
  else if constexpr (std::is_same_v<T, double>) v.kind = ValueKind::moment;
  else if constexpr (std::is_enum_v<T>) {
    v.kind = ValueKind::enumeration, v.isSigned = std::is_signed_v<std::underlying_type_t<T>>;
    v.className = className<T>;
    if constexpr (boost::describe::has_describe_enumerators<T>::value) v.entries = {enumTable<T>.values, enumSize<T>};
  } else if constexpr (std::is_same_v<T, std::string>) v.kind = ValueKind::text;
  else if constexpr (std::is_same_v<T, std::string_view>) v.kind = ValueKind::textView;
  else if constexpr (std::is_same_v<T, Vec2>) v.kind = ValueKind::vec2, v.className = "Vec2";
  else if constexpr (std::is_same_v<T, Vec3>) v.kind = ValueKind::vec3, v.className = "Vec3";
  else if constexpr (std::is_same_v<T, Vec4>) v.kind = ValueKind::vec4, v.className = "Vec4";
  else if constexpr (std::is_same_v<T, Quat>) v.kind = ValueKind::quat, v.className = "Quat";
  else if constexpr (std::is_same_v<T, Color>) v.kind = ValueKind::color, v.className = "Color";
  else if constexpr (std::is_same_v<T, Curve>) v.kind = ValueKind::curve, v.className = "Curve";
  else if constexpr (std::is_same_v<T, Gradient>) v.kind = ValueKind::gradient, v.className = "Gradient";
  else if constexpr (std::is_same_v<T, ScriptValue>) v.kind = ValueKind::scriptValue;
  else if constexpr (std::is_same_v<T, ScriptTable>) v.kind = ValueKind::scriptTable;
  else if constexpr (std::is_same_v<T, ScriptFunction>) v.kind = ValueKind::scriptFunction;
  else if constexpr (AsEvent<T>::value) {
    v.kind = ValueKind::event, v.parameters = AsEvent<T>::parameters();
    v.eventIn = [](void* value) -> EventBase* { return static_cast<T*>(value); };
  } else if constexpr (AsCallback<T>::value) {
    v.kind = ValueKind::callback, v.parameters = AsCallback<T>::parameters(), v.result = AsCallback<T>::result();
    v.setCallback = AsCallback<T>::set;
  } else if constexpr (AsRef<T>::value) {
    using Target = typename T::Target;
    v.kind = std::is_same_v<Target, SceneObject> ? ValueKind::objectRef : ValueKind::componentRef;
    v.className = className<Target>;
    v.mayBeNone = std::is_same_v<T, MayBeNone<Target>>;
    v.end = endReference;
  } else if constexpr (AsList<T>::value) {
    using Element = typename T::value_type;
    static_assert(!std::is_same_v<Element, bool>, "a list of flags has no elements in memory");
    v.kind = ValueKind::list, v.element = &valueType<Element>;
    if constexpr (isListOfReferences<T>)
      v.construct = constructReferences, v.end = endReferences, v.elements = referencesIn;
    else
      v.elements = [](void* value, int64_t newSize) -> ListView {
        auto& list = *static_cast<T*>(value);
        if (newSize >= 0) list.resize(static_cast<size_t>(newSize));
        return {list.data(), list.size()};
      };
  } else if constexpr (AsShared<T>::value) {
    using Target = std::remove_cv_t<typename AsShared<T>::Target>;
    v.className = className<Target>;
    if constexpr (AsEvent<Target>::value) {
      v.kind = ValueKind::sharedEvent, v.parameters = AsEvent<Target>::parameters();
      v.eventIn = [](void* value) -> EventBase* {
        auto& event = *static_cast<T*>(value);
        if (!event) event = std::make_shared<Target>();
        return event.get();
      };
    } else {
      v.kind = ValueKind::shared;
      v.setShared = [](void* value, std::shared_ptr<void> target) {
        *static_cast<T*>(value) = std::static_pointer_cast<Target>(std::move(target));
      };
      v.shared = [](const void* value) {
        return std::static_pointer_cast<void>(std::const_pointer_cast<Target>(*static_cast<const T*>(value)));
      };
    }
  } else if constexpr (std::is_class_v<T>) v.kind = ValueKind::record, v.className = className<T>;

  if constexpr (AsRef<T>::value || isListOfReferences<T>) {  // theirs are set above
  } else {
    if constexpr (AsList<T>::value) v.plain = valueTypeOf<typename T::value_type>().plain;
    else
      v.plain = (v.kind >= ValueKind::flag && v.kind <= ValueKind::gradient) || v.kind == ValueKind::shared ||
                v.kind == ValueKind::pointer;
    if constexpr (!std::is_trivially_default_constructible_v<T> && std::is_default_constructible_v<T>)
      v.construct = [](void* at) { new (at) T; };
    if constexpr (!std::is_trivially_destructible_v<T>) v.end = [](void* value) { static_cast<T*>(value)->~T(); };
    if constexpr (!std::is_trivially_copyable_v<T> && isAssignable<T>)
      v.assign = [](const void* from, void* to) { *static_cast<T*>(to) = *static_cast<const T*>(from); };
  }
  return v;
}

// Made once, in value_type.cpp.
#define PLATFORM_COMMON_TYPES(each)                                                                                  \
  each(bool) each(int32_t) each(uint32_t) each(int64_t) each(uint64_t) each(float) each(std::string)                 \
    each(std::string_view) each(Vec2) each(Vec3) each(Vec4) each(Quat) each(Color) each(Curve) each(Gradient)        \
      each(std::vector<int32_t>) each(std::vector<uint32_t>) each(std::vector<float>) each(std::vector<std::string>) \
        each(std::vector<Vec3>) each(std::vector<Color>) each(Event<>) each(std::shared_ptr<Event<>>)                \
          each(Ref<SceneObject>) each(MayBeNone<SceneObject>) each(std::vector<Ref<SceneObject>>) each(SceneObject*)
#define PLATFORM_MADE_ELSEWHERE(...) extern template const ValueType valueType<__VA_ARGS__>;
PLATFORM_COMMON_TYPES(PLATFORM_MADE_ELSEWHERE)

}  // namespace platform

// Makes described classes, enums and free functions known by name. How a component, its fields, its file and its
// handlers come together:
//
//   class LC_Door : public platform::Component {        // lc_door.h
//   public:
//     int m_iWidth = 3;                                 // what the file does not name keeps its default
//     platform::Ref<platform::SceneObject> m_kHandle;   // not named: the descendant "m_kHandle"
//     void OnBtn_Open(int iSpeed);
//     BOOST_DESCRIBE_CLASS(LC_Door, (platform::Component), (m_iWidth, m_kHandle, OnBtn_Open), (), ())
//   };
//   PLATFORM_CLASS(LC_Door)                             // lc_door.cpp
//
//   <object name="Door"> <LC_Door m_iWidth="5"/>        <!-- content/Map/Door.xml -->
//     <object name="m_kHandle"> <PushButton clicked="OnBtn_Open(2)"/> </object>
//   </object>
//
//   copyObject(*load<ObjectTemplate>("Map/Door"))->find<LC_Door>();   // a living door
//   door:OnBtn_Open(2)                                                // in a script
//
// What files may say:
// - References are a path from the component's object ("Wing/m_kLock"), "." itself, "/Wing" from the top of the file
//   (of a template: its one object; of a scene: "/GameMain/WorldRoot"), "" none. "Wing#left" is the component with
//   that id.
// - Lists of references not named take "m_kSlots_0", "m_kSlots_1" and so on.
// - MayBeNone<...> may stay empty, Ref<...> not.
// - A handler is a described function of the nearest component at or above the event's: "OnBtn_Open(2)", or
//   "/Wing:OnBtn_Open". Without an argument in brackets it gets what the event gives.
// - <copy of="Map/Door" name="Second"> places another template; attributes, components and objects inside it change or
//   add to what stands there. Values of lists, records, curves and gradients are child elements: see field_reader.h.
//
// The test "content" loads every file and names each fault.
//
// One line in the .cpp of each:
//
//   PLATFORM_CLASS(LC_Door)                                     // base classes and records that are a field included
//   PLATFORM_ENUM(DoorState)                                    // only for enums that scripts name
//   PLATFORM_FUNCTIONS(LC_Helper, SpawnUnit, IsFriendFaction)   // functions of the namespace LC_Helper, for scripts
//   PLATFORM_RESOURCE(Sound)                                    // anything that load<Sound>(path) gives, for fields
#pragma once

#include "platform/ground/description/class_info.h"
#include "platform/ground/description/description.h"
#include "platform/ground/system/resources.h"

#include <bit>
#include <memory>
#include <utility>
#include <vector>

#define PLATFORM_JOIN_(a, b) a##b
#define PLATFORM_JOIN(a, b) PLATFORM_JOIN_(a, b)
#define PLATFORM_REGISTERED static const ::platform::Registered PLATFORM_JOIN(platformRegistered, __COUNTER__)
#define PLATFORM_FUNCTION_ENTRY(Namespace, name) \
  ::platform::detail::memberInfo<&Namespace::name>(#name, &Namespace::name),

#define PLATFORM_CLASS(Class) PLATFORM_REGISTERED{::platform::registeredClass<Class>()};
#define PLATFORM_ENUM(Enum) \
  PLATFORM_REGISTERED{::platform::EnumInfo{::platform::className<Enum>, ::platform::valueType<Enum>.entries}};
#define PLATFORM_FUNCTIONS(Namespace, ...) \
  PLATFORM_REGISTERED{#Namespace, {BOOST_DESCRIBE_PP_FOR_EACH(PLATFORM_FUNCTION_ENTRY, Namespace, __VA_ARGS__)}};
#define PLATFORM_RESOURCE(Resource) \
  PLATFORM_REGISTERED{::platform::className<Resource>, ::platform::resourceAccess<Resource>()};

namespace platform {

// What the lines above hand over is plain data, so that each costs the compiler little.
struct MemberInfo {
  std::string_view name;
  const ValueType* field;  // none: a function
  size_t offset;
  const FunctionInfo* function;
};
struct BaseInfo {
  const std::type_info* type;
  ptrdiff_t offset;
};
struct ClassTable {
  std::string_view name;
  const std::type_info* type;
  size_t size;
  std::initializer_list<BaseInfo> bases;
  std::initializer_list<MemberInfo> members;  // without what it inherits
  void* (*make)() = nullptr;
  void (*end)(void*) = nullptr;
  std::unique_ptr<Component> (*makeComponent)() = nullptr;
  const std::type_info& (*typeOf)(const void*) = nullptr;
  void* (*wholeOf)(void*) = nullptr;
};

struct Registered {
  explicit Registered(const ClassTable&);
  explicit Registered(EnumInfo);
  Registered(std::string_view name, std::initializer_list<MemberInfo> functions);
  Registered(std::string_view name, ResourceAccess);
};

namespace detail {

template<class A> A argument(void* value) { return *static_cast<std::remove_reference_t<A>*>(value); }

template<class A> constexpr bool isFilled = false;
template<class E> constexpr bool isFilled<std::vector<E>&> = true;

template<auto function, class Places, class R, class C, class... A> struct Call;
template<auto function, size_t... I, class R, class C, class... A>
struct Call<function, std::index_sequence<I...>, R, C, A...> {
  static void run([[maybe_unused]] void* object, [[maybe_unused]] void* const* arguments,
                  [[maybe_unused]] void* result) {
    if constexpr (std::is_void_v<C>) {
      if constexpr (std::is_void_v<R>) function(argument<A>(arguments[I])...);
      else if constexpr (std::is_reference_v<R>)
        *static_cast<void**>(result) = addressOf(function(argument<A>(arguments[I])...));
      else new (result) R(function(argument<A>(arguments[I])...));
    } else {
      if constexpr (std::is_void_v<R>) (static_cast<C*>(object)->*function)(argument<A>(arguments[I])...);
      else if constexpr (std::is_reference_v<R>)
        *static_cast<void**>(result) = addressOf((static_cast<C*>(object)->*function)(argument<A>(arguments[I])...));
      else new (result) R((static_cast<C*>(object)->*function)(argument<A>(arguments[I])...));
    }
  }
  static constexpr const ValueType* result() {
    if constexpr (std::is_void_v<R>) return nullptr;
    else return parameterType<R>();
  }
  static constexpr FunctionInfo info{{},
                                     parameterTypes<A...>(),
                                     result(),
                                     std::is_reference_v<R>,
                                     std::is_void_v<C>,
                                     (0u | ... | (uint32_t{isFilled<A>} << I)),
                                     0,
                                     run};
};

template<auto function, class R, class C, class... A>
constexpr MemberInfo memberInfo(std::string_view name, R (C::*)(A...)) {
  return {name, nullptr, 0, &Call<function, std::index_sequence_for<A...>, R, C, A...>::info};
}
template<auto function, class R, class C, class... A>
constexpr MemberInfo memberInfo(std::string_view name, R (C::*)(A...) const) {
  return {name, nullptr, 0, &Call<function, std::index_sequence_for<A...>, R, const C, A...>::info};
}
template<auto function, class R, class... A> constexpr MemberInfo memberInfo(std::string_view name, R (*)(A...)) {
  return {name, nullptr, 0, &Call<function, std::index_sequence_for<A...>, R, void, A...>::info};
}
template<auto field, class T, class C>
  requires(!std::is_function_v<T>)
MemberInfo memberInfo(std::string_view name, T C::*) {
  // g++ keeps the offset in the pointer.
  return {name, &valueType<std::remove_cv_t<T>>, std::bit_cast<size_t>(field), nullptr};
}

template<class T, class Base> ptrdiff_t baseOffset() {
  char* const address = reinterpret_cast<char*>(0x10000);  // any address serves: no base is virtual
  return reinterpret_cast<char*>(static_cast<Base*>(reinterpret_cast<T*>(address))) - address;
}

}  // namespace detail

template<class T> ResourceAccess resourceAccess() {
  return {[](std::string_view path) -> std::shared_ptr<void> { return load<T>(path); },
          [](std::string_view path) -> std::shared_ptr<void> { return readAhead<T>(path); }};
}

template<class T> Registered registeredClass() {
  using namespace boost::describe;
  ClassTable table{className<T>, &typeid(T), sizeof(T), {}, {}};
  if constexpr (std::is_default_constructible_v<T>) {
    table.make = []() -> void* { return new T; };
    table.end = [](void* object) { delete static_cast<T*>(object); };
    if constexpr (std::is_base_of_v<Component, T>)
      table.makeComponent = []() -> std::unique_ptr<Component> { return std::make_unique<T>(); };
  }
  if constexpr (std::is_polymorphic_v<T>) {
    table.typeOf = [](const void* object) -> const std::type_info& { return typeid(*static_cast<const T*>(object)); };
    table.wholeOf = [](void* object) { return dynamic_cast<void*>(static_cast<T*>(object)); };
  }
  return [&]<template<class...> class Bases, class... Base, template<class...> class Members, class... Member>(
           Bases<Base...>, Members<Member...>) {
    const std::initializer_list<BaseInfo> bases{
      {&typeid(typename Base::type), detail::baseOffset<T, typename Base::type>()}...};
    const std::initializer_list<MemberInfo> members{
      detail::memberInfo<Member::pointer>(Member::name, Member::pointer)...};
    table.bases = bases;
    table.members = members;
    return Registered(table);  // clang-format off: it takes the brackets of the next line for comparisons
  }(describe_bases<T, mod_any_access>{}, describe_members<T, mod_any_access | mod_any_member>{});  // clang-format on
}

}  // namespace platform

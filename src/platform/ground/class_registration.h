// Makes described classes and enums known by name. One line in the .cpp of each class:
//
//   PLATFORM_CLASS(LC_Door)        PLATFORM_ENUM(DoorState)
//
// Every described class needs its line, records that are only a field of another class and base classes included.
#pragma once

#include "platform/ground/class_info.h"
#include "platform/ground/description.h"
#include "platform/ground/event.h"
#include "platform/ground/mathematics.h"
#include "platform/ground/reference.h"

#include <bit>
#include <memory>
#include <vector>

// The detour through a second macro lets __COUNTER__ expand before ## joins it; joined directly,
// every line would declare the same name.
#define PLATFORM_JOIN_(a, b) a##b
#define PLATFORM_JOIN(a, b) PLATFORM_JOIN_(a, b)
// Defines a static object whose constructor hands over the table during static initialisation. The
// counter keeps several lines in one .cpp apart.
#define PLATFORM_CLASS(Class) \
  static const ::platform::ClassRegistration PLATFORM_JOIN(classRegistration, __COUNTER__){ \
      ::platform::classTable<Class>()};
#define PLATFORM_ENUM(Enum)

namespace platform {

// The declaration is enough here: the type is only compared and named, never used as an object.
class SceneObject;

template<class T> struct IsList : std::false_type {};
template<class E> struct IsList<std::vector<E>> : std::true_type {};
template<class T> struct IsShared : std::false_type {};
template<class T> struct IsShared<std::shared_ptr<T>> : std::true_type {};
template<class T> struct IsEvent : std::false_type {};
template<class... A> struct IsEvent<Event<A...>> : std::true_type {};
template<class T, class = void> struct IsRef : std::false_type {};
// Asks for a member type Target and for Ref<Target> as the type itself or a base, so types derived
// from Ref count as well. Types without a Target fall back to the false case above.
template<class T> struct IsRef<T, std::void_t<typename T::Target>> : std::is_base_of<Ref<typename T::Target>, T> {};

// The name of a type, which may be incomplete, as the compiler writes it.
template<class T> constexpr std::string_view typeName() {
  std::string_view text = __PRETTY_FUNCTION__;               // "... [with T = Name; ..."
  // Skips past "T = ", four characters, and the next line cuts at the first semicolon or bracket.
  // The view stays valid because the function's name is a static array.
  text.remove_prefix(text.find("T = ") + 4);
  return text.substr(0, text.find_first_of(";]"));
}
// Namespaces are left out (they begin with a small letter), outer classes are not.
constexpr std::string_view withoutNamespaces(std::string_view name) {
  // "platform::Outer::Inner" loses "platform::", then the capital O ends the loop and
  // "Outer::Inner" remains.
  for (size_t end; (end = name.find("::")) != name.npos; name.remove_prefix(end + 2))
    if (name[0] >= 'A' && name[0] <= 'Z') break;
  return name;
}
template<class T> inline constexpr std::string_view className = withoutNamespaces(typeName<T>());

template<class T> constexpr ValueType valueTypeOf();
// One object per type for the whole program. Fields and lists keep its address, so it must be a
// variable and not a temporary result.
template<class T> inline constexpr ValueType valueType = valueTypeOf<T>();

template<class T> constexpr ValueType valueTypeOf() {
  ValueType v;
  v.size = sizeof(T);
  // The order of the tests matters. bool is also an integral type, and vectors, quaternions and
  // colours are described structs too, so each must be caught before the more general case. A type
  // that matches nothing stays unknown.
  if constexpr (std::is_same_v<T, bool>) v.kind = ValueKind::flag;
  else if constexpr (std::is_integral_v<T>) v.kind = ValueKind::integer, v.isSigned = std::is_signed_v<T>;
  else if constexpr (std::is_floating_point_v<T>) v.kind = ValueKind::real;
  else if constexpr (std::is_same_v<T, std::string>) v.kind = ValueKind::text;
  else if constexpr (std::is_enum_v<T>) v.kind = ValueKind::enumeration, v.className = className<T>;
  else if constexpr (std::is_same_v<T, Vec2>) v.kind = ValueKind::vec2;
  else if constexpr (std::is_same_v<T, Vec3>) v.kind = ValueKind::vec3;
  else if constexpr (std::is_same_v<T, Vec4>) v.kind = ValueKind::vec4;
  else if constexpr (std::is_same_v<T, Quat>) v.kind = ValueKind::quat;
  else if constexpr (std::is_same_v<T, Color>) v.kind = ValueKind::color;
  else if constexpr (std::is_same_v<T, Rect>) v.kind = ValueKind::rect;
  else if constexpr (std::is_same_v<T, Curve>) v.kind = ValueKind::curve;
  else if constexpr (std::is_same_v<T, Gradient>) v.kind = ValueKind::gradient;
  else if constexpr (IsEvent<T>::value) v.kind = ValueKind::event;
  else if constexpr (IsRef<T>::value) {
    using Target = typename T::Target;
    v.kind = std::is_same_v<Target, SceneObject> ? ValueKind::objectRef : ValueKind::componentRef;
    v.className = className<Target>;
    v.mayBeNone = std::is_same_v<T, MayBeNone<Target>>;
  } else if constexpr (IsList<T>::value) {
    using Element = typename T::value_type;
    // std::vector<bool> packs its flags into bits and has no elements with addresses, so it stays
    // unknown and can only be assigned as a whole.
    if constexpr (!std::is_same_v<Element, bool>) {
      v.kind = ValueKind::list;
      // Leads on to the element's own description, which for a list of lists is again a list.
      v.element = &valueType<Element>;
      // Captures nothing and so converts to a plain function pointer, through which code that does
      // not know T can resize the list.
      v.resize = [](void* list, size_t size) -> void* {
        auto& elements = *static_cast<T*>(list);
        elements.resize(size);
        return elements.data();
      };
    }
  } else if constexpr (IsShared<T>::value) {
    v.kind = IsEvent<typename T::element_type>::value ? ValueKind::sharedEvent : ValueKind::resource;
    v.className = className<typename T::element_type>;
  } else if constexpr (boost::describe::has_describe_members<T>::value) {
    v.kind = ValueKind::record;
    v.className = className<T>;
  }
  // Types that cannot be copied keep a null pointer here, which callers must check.
  if constexpr (std::is_copy_assignable_v<T>)
    v.assign = [](const void* from, void* to) { *static_cast<T*>(to) = *static_cast<const T*>(from); };
  return v;
}

// What PLATFORM_CLASS hands over: the class's own part, without what it inherits.
struct ClassTable {
  struct Base { const std::type_info* type; ptrdiff_t offset; };
  std::string_view name;
  const std::type_info* type;
  std::vector<Base> bases;
  std::vector<FieldInfo> fields;
  std::unique_ptr<Component> (*makeComponent)();
};

struct ClassRegistration { explicit ClassRegistration(ClassTable); };

// Gives every component class a function of the same signature, so that the table can store its
// address.
template<class T> std::unique_ptr<Component> makeComponentOf() { return std::make_unique<T>(); }

template<class T, class Base> ptrdiff_t baseOffset() {
  // The address must not be null, because casting a null pointer gives null again and hides the
  // offset. With a base 8 bytes in, the cast gives 0x10008 and the result is 8.
  char* const address = reinterpret_cast<char*>(0x10000);          // any address serves: no base is virtual
  return reinterpret_cast<char*>(static_cast<Base*>(reinterpret_cast<T*>(address))) - address;
}

template<class T, class Owner> FieldInfo fieldInfo(std::string_view name, T Owner::*member) {
  // The offset counts from the class that declares the field; what a derived class adds for its
  // base comes in when the infos are built.
  return {name, std::bit_cast<size_t>(member), &valueType<T>};     // g++ keeps a field's offset in its pointer
}

template<class T> ClassTable classTable() {
  using namespace boost::describe;
  ClassTable table{className<T>, &typeid(T), {}, {}, nullptr};
  // The lambda only serves to unpack the described list into a parameter pack. It yields the
  // direct bases, whatever their access; more distant ones are reached through the tables of
  // these.
  [&]<template<class...> class List, class... Base>(List<Base...>) {
    table.bases = {{&typeid(typename Base::type), baseOffset<T, typename Base::type>()}...};
  }(describe_bases<T, mod_any_access>{});
  // Inherited members are not asked for, since they come from the bases' own tables and would
  // otherwise appear twice.
  [&]<template<class...> class List, class... Member>(List<Member...>) {
    table.fields = {fieldInfo(Member::name, Member::pointer)...};
  }(describe_members<T, mod_any_access>{});
  // Abstract components and those whose constructor needs arguments keep the null pointer, as do
  // classes that are no components.
  if constexpr (std::is_base_of_v<Component, T> && std::is_default_constructible_v<T>)
    table.makeComponent = makeComponentOf<T>;
  return table;
}

}  // namespace platform

// One description for each class. It is written once, inside the class, with Boost.Describe:
//
//   class LC_Door : public platform::Component {
//   public:
//     int m_iWidth = 3;
//     void OnBtn_Open();
//     BOOST_DESCRIBE_CLASS(LC_Door, (platform::Component), (m_iWidth, OnBtn_Open), (), ())
//   };
//
// and made known by name with one line in the class's .cpp:   PLATFORM_CLASS(LC_Door)
//
// It serves scene and template files, copies of objects, table rows, scripts, handlers by name, enum names.
// A list takes at most 52 entries: larger enums use BOOST_DESCRIBE_ENUM_BEGIN, larger classes described bases.
#pragma once

#include <boost/describe.hpp>
#include <boost/mp11.hpp>
#include <charconv>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>

namespace platform {

// The exact name of an enum's member; a value without a name as its number.
template<class E> std::string enumText(E value) {
  std::string text;
  boost::mp11::mp_for_each<boost::describe::describe_enumerators<E>>([&](auto member) {
    if (text.empty() && member.value == value) text = member.name;
  });
  return text.empty() ? std::to_string(static_cast<long long>(value)) : text;
}

template<class E> std::optional<E> enumValue(std::string_view name) {
  std::optional<E> value;
  boost::mp11::mp_for_each<boost::describe::describe_enumerators<E>>([&](auto member) {
    if (!value && name == member.name) value = member.value;
  });
  return value;
}

// Calls visit(name, memberPointer) for each described data field, inherited ones first, in declared order.
template<class T, class Visit> void forEachField(Visit visit) {
  using namespace boost::describe;
  boost::mp11::mp_for_each<describe_members<T, mod_any_access | mod_inherited>>(
    [&](auto member) { visit(std::string_view(member.name), member.pointer); });
}

// What the running program knows of a described class.
class ClassInfo;
const ClassInfo* findClassInfo(std::string_view name);
const ClassInfo& classOf(const std::type_info&);  // classes are known once their PLATFORM_CLASS line is linked
template<class T> const ClassInfo& classOf() {
  static const ClassInfo& info = classOf(typeid(T));
  return info;
}

}  // namespace platform

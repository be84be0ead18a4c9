// Values of types known only at run time, read from the texts of files: "12", "true", "0 0.5 1", "UT_INFANTRY".
#pragma once

#include "platform/ground/description/value_type.h"

#include <memory>
#include <string>
#include <string_view>

namespace platform {

// Numbers of one value are separated by blanks. False when the text is none of this type; the value then stays.
// Texts are taken as they stand; a textView keeps looking at the given one.
bool readValue(const ValueType&, std::string_view text, void* value);

// What a text of this type looks like, for error messages: "whole number", "2 numbers".
std::string expectedText(const ValueType&);

// Room for one value; ends the value when it has one.
class ValueRoom {
public:
  explicit ValueRoom(const ValueType&);
  ~ValueRoom();
  ValueRoom(const ValueRoom&) = delete;
  ValueRoom& operator=(const ValueRoom&) = delete;
  void* at() { return m_large ? static_cast<void*>(m_large.get()) : m_small; }
  void construct();                      // with its type's default value
  void holdsValue() { m_holds = true; }  // somebody else constructed it
private:
  const ValueType& m_type;
  bool m_holds = false;
  std::unique_ptr<std::max_align_t[]> m_large;
  alignas(std::max_align_t) char m_small[48];
};

}  // namespace platform

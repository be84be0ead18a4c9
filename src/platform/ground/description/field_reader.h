// Reads the attributes and child elements of an XML element into the described fields of an object.
//
// A field is an attribute, or a child element: of a list one <item> for each of its elements, of a record its fields,
// of a curve <key time="0" value="1"/> (with linear="true" on the curve, or inSlope and outSlope on its keys), of a
// gradient <color time="0" value="1 1 1"/> and <alpha time="0" value="1"/>. A field not named keeps its value.
// A list of numbers, enum names or references may also be an attribute, with blanks between them.
#pragma once

#include "platform/ground/description/class_info.h"
#include "platform/ground/description/element.h"

#include <string>
#include <string_view>

namespace platform {

class FieldReader {
public:
  virtual ~FieldReader() = default;
  void read(Element, const ClassInfo&, void* object);
  void readAttributes(Element, const ClassInfo&, void* object);
  void readField(const FieldInfo&, std::string_view text, void* object);

protected:
  virtual void fault(std::string_view field, const std::string& what) = 0;
  virtual bool isNoField(std::string_view /*attribute*/) const { return false; }
  // References and events: only trees of objects have them.
  virtual void link(const ValueType&, std::string_view field, std::string_view text, void* value);
  virtual void fieldNamed(const ValueType&, void* /*value*/) {}

  Element m_at;  // what is being read: a fault's place

private:
  void readText(const ValueType&, std::string_view field, std::string_view text, void* value);
  void readWords(const ValueType&, std::string_view field, std::string_view text, void* value);
  void readElement(const ValueType&, std::string_view field, Element, void* value);
  void readList(const ValueType&, std::string_view field, Element, void* value);
  void readCurve(std::string_view field, Element, Curve&);
  void readGradient(std::string_view field, Element, Gradient&);
  void loadResource(const ValueType&, std::string_view field, std::string_view path, void* value);
};

}  // namespace platform

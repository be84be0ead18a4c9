#include "platform/ground/description/field_reader.h"

#include "platform/ground/basics/text.h"
#include "platform/ground/description/value_text.h"

#include <algorithm>

namespace platform {

namespace {

bool isOneWord(const ValueType& type) {
  return type.kind == ValueKind::integer || type.kind == ValueKind::real || type.kind == ValueKind::enumeration ||
         type.kind == ValueKind::objectRef || type.kind == ValueKind::componentRef;
}

}  // namespace

void FieldReader::read(Element element, const ClassInfo& info, void* object) {
  readAttributes(element, info, object);
  for (Element child : element.children()) {
    m_at = child;
    const FieldInfo* field = info.findField(child.name());
    if (field) readElement(*field->type, field->name, child, field->in(object));
    else fault(child.name(), "unknown field");
  }
}

void FieldReader::readAttributes(Element element, const ClassInfo& info, void* object) {
  m_at = element;
  for (const auto& [name, text] : element.attributes()) {
    if (const FieldInfo* field = info.findField(name)) readText(*field->type, name, text, field->in(object));
    else if (!isNoField(name)) fault(name, "unknown field");
  }
}

void FieldReader::readField(const FieldInfo& field, std::string_view text, void* object) {
  readText(*field.type, field.name, text, field.in(object));
}

void FieldReader::readText(const ValueType& type, std::string_view field, std::string_view text, void* value) {
  fieldNamed(type, value);
  switch (type.kind) {
    case ValueKind::objectRef:
    case ValueKind::componentRef:
    case ValueKind::event:
    case ValueKind::sharedEvent: return link(type, field, text, value);
    case ValueKind::shared: return loadResource(type, field, text, value);
    case ValueKind::list:
      if (isOneWord(*type.element)) return readWords(type, field, text, value);
      break;
    default: break;
  }
  if (readValue(type, text, value)) return;
  fault(field, "\"" + std::string(text) + "\" is not " + expectedText(type));
}

void FieldReader::readWords(const ValueType& type, std::string_view field, std::string_view text, void* value) {
  std::vector<std::string_view> words;
  for (std::string_view word = takePiece(text); !word.empty(); word = takePiece(text)) words.push_back(word);
  type.elements(value, 0);
  const ListView list = type.elements(value, static_cast<int64_t>(words.size()));
  for (size_t i = 0; i < words.size(); ++i)
    readText(*type.element, field, words[i], static_cast<char*>(list.first) + i * type.element->size);
}

void FieldReader::readElement(const ValueType& type, std::string_view field, Element element, void* value) {
  m_at = element;
  switch (type.kind) {
    case ValueKind::list: return readList(type, field, element, value);
    case ValueKind::curve: return readCurve(field, element, *static_cast<Curve*>(value));
    case ValueKind::gradient: return readGradient(field, element, *static_cast<Gradient*>(value));
    case ValueKind::record:
      if (const ClassInfo* info = type.classInfo()) return read(element, *info, value);
      return fault(field, std::string(type.className) + " is not described");
    default: return readText(type, field, element.text(), value);
  }
}

void FieldReader::readList(const ValueType& type, std::string_view field, Element element, void* value) {
  fieldNamed(type, value);
  const std::vector<Element> items = element.children("item");
  if (items.size() != element.children().size()) fault(field, "a list holds <item> elements only");
  type.elements(value, 0);  // elements start with their class's defaults
  const ListView list = type.elements(value, static_cast<int64_t>(items.size()));
  for (size_t i = 0; i < items.size(); ++i)
    readElement(*type.element, std::string(field) + "[" + std::to_string(i) + "]", items[i],
                static_cast<char*>(list.first) + i * type.element->size);
}

namespace {

bool readNumber(Element element, std::string_view name, float& number) {
  return !element.has(name) || readValue(valueType<float>, element.attribute(name), &number);
}

}  // namespace

void FieldReader::readCurve(std::string_view field, Element element, Curve& curve) {
  curve.clear();
  for (Element key : element.children()) {
    float time = 0, value = 0, in = 0, out = 0;
    const bool fine = key.name() == "key" && readNumber(key, "time", time) && readNumber(key, "value", value) &&
                      readNumber(key, "inSlope", in) && readNumber(key, "outSlope", out);
    if (fine) curve.add(time, value, in, out);
    else fault(field, "a curve holds <key time=\"0\" value=\"0\"/> elements only");
  }
  if (element.attribute("linear") == "true") curve.makeLinear();
}

void FieldReader::readGradient(std::string_view field, Element element, Gradient& gradient) {
  gradient = {};
  for (Element key : element.children()) {
    float time = 0, alpha = 1;
    Color color;
    if (key.name() == "color" && readNumber(key, "time", time) &&
        readValue(valueType<Color>, key.attribute("value"), &color))
      gradient.colors.push_back({time, color});
    else if (key.name() == "alpha" && readNumber(key, "time", time) && readNumber(key, "value", alpha))
      gradient.alphas.push_back({time, alpha});
    else
      fault(field,
            "a gradient holds <color time=\"0\" value=\"1 1 1\"/> and <alpha time=\"0\" value=\"1\"/> elements only");
  }
  const auto byTime = [](const auto& a, const auto& b) { return a.time < b.time; };
  std::stable_sort(gradient.colors.begin(), gradient.colors.end(), byTime);
  std::stable_sort(gradient.alphas.begin(), gradient.alphas.end(), byTime);
}

void FieldReader::loadResource(const ValueType& type, std::string_view field, std::string_view path, void* value) {
  if (path.empty()) return type.setShared(value, nullptr);
  const ResourceAccess* access = findResourceAccess(type.className);
  if (!access) return fault(field, std::string(type.className) + " has no PLATFORM_RESOURCE line");
  auto resource = access->load(path);
  if (!resource) fault(field, "there is no " + std::string(type.className) + " \"" + std::string(path) + "\"");
  type.setShared(value, std::move(resource));
}

void FieldReader::link(const ValueType&, std::string_view field, std::string_view, void*) {
  fault(field, "cannot refer to objects here");
}

}  // namespace platform

/*
 * Reads XML through pugixml and hands it out as Elements, which hold nothing but a pointer to a
 * node. Names, texts and attribute values are views into the document, so they last only as long
 * as the XmlFile that owns it. parseXml reports failure by null and a message; read and readXml
 * turn it into an exception.
 */
#include "platform/ground/description/element.h"

#include "platform/ground/description/fault_place.h"
#include "platform/ground/system/files.h"

#include <algorithm>
#include <pugixml.hpp>

namespace platform {
namespace {

// Without a match the empty attribute is returned, which tests as false and has the value "". So
// attribute() gives the same for a missing and an empty one, and only has() tells them apart.
pugi::xml_attribute attributeOf(pugi::xml_node_struct* node, std::string_view name) {
  for (pugi::xml_attribute attribute : pugi::xml_node(node).attributes())
    if (name == attribute.name()) return attribute;
  return {};
}

int lineAt(std::string_view text, ptrdiff_t offset) {
  const size_t place = std::min(text.size(), static_cast<size_t>(std::max<ptrdiff_t>(offset, 0)));
  return static_cast<int>(1 + std::count(text.begin(), text.begin() + place, '\n'));
}

}  // namespace

std::string_view Element::name() const { return pugi::xml_node(m_node).name(); }
std::string_view Element::text() const { return pugi::xml_node(m_node).child_value(); }
bool Element::has(std::string_view attribute) const { return attributeOf(m_node, attribute); }
std::string_view Element::attribute(std::string_view name) const { return attributeOf(m_node, name).value(); }

std::vector<std::pair<std::string_view, std::string_view>> Element::attributes() const {
  std::vector<std::pair<std::string_view, std::string_view>> all;
  for (pugi::xml_attribute attribute : pugi::xml_node(m_node).attributes())
    all.emplace_back(attribute.name(), attribute.value());
  return all;
}

std::vector<Element> Element::children() const {
  std::vector<Element> all;
  // Text between elements is a node as well, so only element nodes are taken.
  for (pugi::xml_node child : pugi::xml_node(m_node).children())
    if (child.type() == pugi::node_element) all.emplace_back(child.internal_object());
  return all;
}

std::vector<Element> Element::children(std::string_view name) const {
  std::vector<Element> all = children();
  std::erase_if(all, [name](Element child) { return child.name() != name; });
  return all;
}

Element Element::child(std::string_view name) const {
  for (pugi::xml_node child : pugi::xml_node(m_node).children())
    if (child.type() == pugi::node_element && name == child.name()) return Element(child.internal_object());
  return {};
}

std::string placeOf(Element element, std::string_view path) {
  std::string file(path);
  if (!file.ends_with(".xml")) file += ".xml";
  // A node knows its offset but not its line, so the file is read again to count. If that fails,
  // or the element is empty, the file name alone must do.
  const auto text = readText(packageFolder() + "/" + file);
  if (!text || !element) return file;
  return file + ":" + std::to_string(lineAt(*text, pugi::xml_node(element.m_node).offset_debug()));
}

std::shared_ptr<XmlFile> parseXml(std::string_view text, std::string* error) {
  // load_buffer copies the text, so the caller's need not outlive the call.
  auto document = std::make_shared<pugi::xml_document>();
  const pugi::xml_parse_result result =
    document->load_buffer(text.data(), text.size(), pugi::parse_default, pugi::encoding_utf8);
  if (result && document->document_element())
    return std::make_shared<XmlFile>(XmlFile{Element(document->document_element().internal_object()), document});
  if (error)
    *error =
      "line " + std::to_string(lineAt(text, result.offset)) + ": " + (result ? "no element" : result.description());
  return nullptr;
}

std::shared_ptr<XmlFile> ResourceKind<XmlFile>::read(const std::string&, std::span<const uint8_t> bytes) {
  std::string error;
  auto file = parseXml({reinterpret_cast<const char*>(bytes.data()), bytes.size()}, &error);
  if (!file) throw std::runtime_error(error);
  return file;
}

// At least one root name must be given, because the message quotes the first.
std::shared_ptr<XmlFile> readXml(std::span<const uint8_t> bytes, std::initializer_list<std::string_view> roots) {
  auto file = ResourceKind<XmlFile>::read({}, bytes);
  const std::string_view root = file->root.name();
  if (std::ranges::find(roots, root) != roots.end()) return file;
  throw std::runtime_error("begins with <" + std::string(root) + ">, not <" + std::string(*roots.begin()) + ">");
}

}  // namespace platform

// One element of an XML file: a name, attributes, child elements in order, text. An element lives as long as its file.
//
//   if (auto file = parseXml(text)) for (Element step : file->root.children("step")) step.attribute("id");
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace pugi { struct xml_node_struct; }

namespace platform {

class Element {
public:
  Element() = default;
  explicit Element(pugi::xml_node_struct* node) : m_node(node) {}
  explicit operator bool() const { return m_node; }

  std::string_view name() const;
  std::string_view text() const;                                         // of its first piece of text
  bool has(std::string_view attribute) const;
  std::string_view attribute(std::string_view name) const;               // empty: none
  std::vector<std::pair<std::string_view, std::string_view>> attributes() const;
  std::vector<Element> children() const;
  std::vector<Element> children(std::string_view name) const;
  Element child(std::string_view name) const;                            // the first of this name
private:
  pugi::xml_node_struct* m_node = nullptr;
};

struct XmlFile { Element root; std::shared_ptr<void> document; };

// None for damaged text; `error`, if given, then says what is wrong and in which line.
std::shared_ptr<const XmlFile> parseXml(std::string_view text, std::string* error = nullptr);

}  // namespace platform

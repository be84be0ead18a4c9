// One element of an XML file: a name, attributes, child elements in order, text. An element lives as long as its file.
//
//   if (auto file = load<XmlFile>("Talk/Talk_12")) for (Element step : file->root.children("step"))
//   step.attribute("id");
#pragma once

#include "platform/ground/system/resources.h"

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace pugi {
struct xml_node_struct;
}

namespace platform {

class Element {
public:
  Element() = default;
  explicit Element(pugi::xml_node_struct* node) : m_node(node) {}
  explicit operator bool() const { return m_node; }

  std::string_view name() const;
  std::string_view text() const;  // of its first piece of text
  bool has(std::string_view attribute) const;
  std::string_view attribute(std::string_view name) const;  // empty: none
  std::vector<std::pair<std::string_view, std::string_view>> attributes() const;
  std::vector<Element> children() const;
  std::vector<Element> children(std::string_view name) const;
  Element child(std::string_view name) const;  // the first of this name

private:
  friend std::string placeOf(Element, std::string_view path);
  pugi::xml_node_struct* m_node = nullptr;
};

struct XmlFile {
  Element root;
  std::shared_ptr<void> document;
};

// None for damaged text; `error`, if given, then says what is wrong and in which line.
std::shared_ptr<XmlFile> parseXml(std::string_view text, std::string* error = nullptr);

// For resources written in XML: throws, as their read() may, when the text is damaged or begins with none of these.
std::shared_ptr<XmlFile> readXml(std::span<const uint8_t> bytes, std::initializer_list<std::string_view> roots);

template<> struct ResourceKind<XmlFile> {  // damaged ones are logged with their line
  static constexpr std::string_view endings[] = {".xml"};
  static std::shared_ptr<XmlFile> read(const std::string& path, std::span<const uint8_t> bytes);
  static void finish(XmlFile&) {}
};

// Tells what is wrong with an authored value; whoever gave it adds the place.
using TellFault = std::function<void(const std::string& what)>;

// Implemented by a component whose element holds a language of its own: its attributes are fields as usual, its child
// elements are read here, once, when the file is loaded. What they say must end up in a described field, for only those
// reach the copies: a std::shared_ptr to something that never changes is the usual one.
class ElementLanguage {
public:
  virtual ~ElementLanguage() = default;
  virtual void readElement(const Element&, const TellFault&) = 0;
};

// Implemented by a component whose fields must also make sense together, such as names that may stand only once. Asked
// by the content check alone.
class ContentChecked {
public:
  virtual ~ContentChecked() = default;
  virtual void checkContent(const TellFault&) const = 0;
};

}  // namespace platform

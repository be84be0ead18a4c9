// Reading authored XML files of the picture layer: typed attributes, and errors that name the file and the element.
#pragma once

#include "platform/ground/basics/inks.h"
#include "platform/ground/description/element.h"

#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace platform {

class Authored {
public:
  // Throws std::runtime_error for a damaged file or one that begins with another element.
  Authored(std::string path, std::span<const uint8_t> bytes, std::string_view root);

  const Element& element() const { return m_element; }
  std::string_view kind() const { return m_element.name(); }
  std::string name() const;  // as written, else that of the file
  bool has(std::string_view name) const { return m_element.has(name); }
  std::string text(std::string_view name, std::string_view fallback = {}) const;
  float number(std::string_view name, float fallback = 0) const { return vec4(name, {fallback, 0, 0, 0}).x; }
  int whole(std::string_view name, int fallback = 0) const {
    return cut<int>(number(name, static_cast<float>(fallback)));
  }
  bool flag(std::string_view name, bool fallback = false) const;
  Vec4 vec4(std::string_view name, Vec4 fallback = {}) const;  // missing numbers keep the fallback's
  std::vector<float> numbers(std::string_view name) const;
  Color color(std::string_view name, Color fallback) const;  // numbers, #RRGGBB, #RRGGBBAA or the name of an ink
  std::vector<Authored> children() const;

  void complain(std::string_view text) const;
  void complainAboutUnread() const;  // attributes that nobody asked for: misspelt ones

private:
  Authored(std::shared_ptr<XmlFile> file, std::string path, Element element)
    : m_file(std::move(file)), m_path(std::move(path)), m_element(element) {}
  std::shared_ptr<XmlFile> m_file;
  std::string m_path;
  Element m_element;
  mutable std::vector<std::string_view> m_asked;
};

}  // namespace platform

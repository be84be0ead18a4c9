// Reading authored XML files of the picture layer: typed attributes, and errors that name the file and the element.
// Heavy: only for .cpp files.
#pragma once

#include "platform/ground/mathematics.h"

#include <pugixml.hpp>

#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace platform {

class Authored {
public:
  // None, with one error, for a damaged file or one whose root is another element.
  static std::optional<Authored> open(const std::string& path, std::span<const uint8_t> bytes, std::string_view root);

  std::string_view kind() const { return m_node.name(); }
  std::string name() const;                                        // as written, else that of the file
  bool has(std::string_view name) const { return !find(name).empty(); }
  std::string text(std::string_view name, std::string_view fallback = {}) const;
  float number(std::string_view name, float fallback = 0) const { return vec4(name, {fallback, 0, 0, 0}).x; }
  int whole(std::string_view name, int fallback = 0) const { return cut<int>(number(name, static_cast<float>(fallback))); }
  bool flag(std::string_view name, bool fallback = false) const;
  Vec4 vec4(std::string_view name, Vec4 fallback = {}) const;      // missing numbers keep the fallback's
  std::vector<float> numbers(std::string_view name) const;
  Color color(std::string_view name, Color fallback) const;        // numbers, #RRGGBB, #RRGGBBAA or the name of an ink
  std::vector<Authored> children() const;
  std::string markup() const;                                      // the element as it stands in the file

  void complain(std::string_view text) const;
  void complainAboutUnread() const;                                // attributes that nobody asked for: misspelt ones

private:
  Authored(std::shared_ptr<pugi::xml_document> document, std::string path, pugi::xml_node node)
      : m_document(std::move(document)), m_path(std::move(path)), m_node(node) {}
  pugi::xml_attribute find(std::string_view name) const;
  std::shared_ptr<pugi::xml_document> m_document;
  std::string m_path;
  pugi::xml_node m_node;
  mutable std::vector<std::string_view> m_asked;
};

std::optional<Color> inkNamed(std::string_view name);

}  // namespace platform

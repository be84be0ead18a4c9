/*
 * Reads typed values from the attributes of one XML element and logs faults with the file and
 * element they belong to. The typed readers all go through text(), which notes each name asked
 * for; complainAboutUnread() compares those notes with what is written, so it must come after all
 * reading. Faulty values are logged and reading goes on with a fallback.
 */
#include "platform/picture/authored.h"

#include "platform/ground/basics/text.h"
#include "platform/ground/system/log.h"

#include <algorithm>
#include <filesystem>

namespace platform {

Authored::Authored(std::string path, std::span<const uint8_t> bytes, std::string_view root)
  : m_file(readXml(bytes, {root})), m_path(std::move(path)), m_element(m_file->root) {}

std::string Authored::name() const { return text("name", std::filesystem::path(m_path).stem().string()); }

std::string Authored::text(std::string_view name, std::string_view fallback) const {
  // Only the view is kept, so the characters of name must outlive this object's last
  // complainAboutUnread(); literals do.
  m_asked.push_back(name);
  return std::string(m_element.has(name) ? m_element.attribute(name) : fallback);
}

bool Authored::flag(std::string_view name, bool fallback) const {
  const std::string value = text(name);
  if (value == "true") return true;
  if (value == "false") return false;
  if (!value.empty()) complain(std::string(name) + " is true or false");
  return fallback;
}

std::vector<float> Authored::numbers(std::string_view name) const {
  const std::string written = text(name);
  std::vector<float> numbers;
  std::string_view rest = written;
  for (std::string_view piece; !(piece = takePiece(rest)).empty();) {
    const auto number = numberIn<float>(piece);
    if (!number) {
      complain(std::string(name) + " holds something else than numbers: " + written);
      // The numbers before the fault are kept: "1 2 x 4" gives 1 and 2.
      break;
    }
    numbers.push_back(*number);
  }
  return numbers;
}

Vec4 Authored::vec4(std::string_view name, Vec4 fallback) const {
  const std::vector<float> written = numbers(name);
  float* const parts[] = {&fallback.x, &fallback.y, &fallback.z, &fallback.w};
  // "1 2" over a fallback of 0 0 0 1 gives 1 2 0 1; numbers after the fourth are ignored.
  for (size_t i = 0; i < std::min<size_t>(written.size(), 4); ++i) *parts[i] = written[i];
  return fallback;
}

Color Authored::color(std::string_view name, Color fallback) const {
  const std::string written = text(name);
  if (written.empty()) return fallback;
  if (const auto color = colorWritten(written)) return *color;
  // A misspelt ink name ends up here too: numbers() logs it and finds none, so the fallback comes
  // back whole.
  const Vec4 v = vec4(name, {fallback.r, fallback.g, fallback.b, fallback.a});
  return {v.x, v.y, v.z, v.w};
}

std::vector<Authored> Authored::children() const {
  std::vector<Authored> children;
  // Each call makes new objects with empty notes, so a child must be read and checked for unread
  // attributes through the same object. They share the file, which keeps the elements alive.
  for (const Element child : m_element.children()) children.push_back(Authored(m_file, m_path, child));
  return children;
}

void Authored::complain(std::string_view text) const {
  // Read past text(), so that logging a fault does not count as asking for the name.
  const std::string_view name = m_element.attribute("name");
  std::string place = m_path + ": <" + std::string(kind()) + ">";
  if (!name.empty()) place += " " + std::string(name);
  logMessage(LogKind::error, place + ": " + std::string(text));
}

void Authored::complainAboutUnread() const {
  for (const auto& [name, value] : m_element.attributes())
    if (std::find(m_asked.begin(), m_asked.end(), name) == m_asked.end())
      complain("unknown attribute " + std::string(name));
}

}  // namespace platform

#include "platform/picture/authored.h"

#include "platform/ground/basics/text.h"
#include "platform/ground/system/log.h"

#include <algorithm>
#include <filesystem>

namespace platform {

namespace {

struct Ink {
  std::string_view name;
  Color8 color;
};
constexpr Ink inks[] = {
  {"sepia", {61, 38, 24, 255}},      {"black", {30, 24, 20, 255}},        {"grey", {122, 111, 98, 255}},
  {"vermilion", {176, 42, 28, 255}}, {"ultramarine", {38, 66, 142, 255}}, {"verdigris", {46, 122, 98, 255}},
  {"ochre", {196, 134, 44, 255}},    {"gold", {214, 168, 62, 255}},       {"silver", {176, 178, 180, 255}},
  {"violet", {104, 60, 124, 255}},   {"rose", {192, 98, 118, 255}},       {"moss", {104, 118, 52, 255}},
  {"sky", {118, 158, 184, 255}},     {"umber", {112, 76, 46, 255}},       {"parchment", {234, 216, 178, 255}},
  {"paper", {250, 244, 228, 255}},   {"white", {255, 255, 255, 255}},     {"clear", {0, 0, 0, 0}},
};

}  // namespace

std::optional<Color> inkNamed(std::string_view name) {
  const auto found = std::find_if(std::begin(inks), std::end(inks), [&](const Ink& ink) { return ink.name == name; });
  return found == std::end(inks) ? std::nullopt : std::optional(toColor(found->color));
}

std::optional<Authored> Authored::open(const std::string& path, std::span<const uint8_t> bytes, std::string_view root) {
  std::string error;
  const auto file = parseXml({reinterpret_cast<const char*>(bytes.data()), bytes.size()}, &error);
  if (file && file->root.name() == root) return Authored(file, path, file->root);
  if (file) error = "a <" + std::string(root) + "> was expected, not a <" + std::string(file->root.name()) + ">";
  logMessage(LogKind::error, path + ": " + error);
  return std::nullopt;
}

std::string Authored::name() const { return text("name", std::filesystem::path(m_path).stem().string()); }

std::string Authored::text(std::string_view name, std::string_view fallback) const {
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
      break;
    }
    numbers.push_back(*number);
  }
  return numbers;
}

Vec4 Authored::vec4(std::string_view name, Vec4 fallback) const {
  const std::vector<float> written = numbers(name);
  float* const parts[] = {&fallback.x, &fallback.y, &fallback.z, &fallback.w};
  for (size_t i = 0; i < std::min<size_t>(written.size(), 4); ++i) *parts[i] = written[i];
  return fallback;
}

Color Authored::color(std::string_view name, Color fallback) const {
  const std::string written = text(name);
  if (written.empty()) return fallback;
  if (const auto ink = inkNamed(written)) return *ink;
  if (written[0] == '#') {
    if (const auto color = readHexColor(written)) return *color;
    complain(std::string(name) + " is no colour: " + written);
    return fallback;
  }
  const Vec4 v = vec4(name, {fallback.r, fallback.g, fallback.b, fallback.a});
  return {v.x, v.y, v.z, v.w};
}

std::vector<Authored> Authored::children() const {
  std::vector<Authored> children;
  for (const Element child : m_element.children()) children.push_back(Authored(m_file, m_path, child));
  return children;
}

void Authored::complain(std::string_view text) const {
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

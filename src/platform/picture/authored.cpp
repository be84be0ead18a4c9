#include "platform/picture/authored.h"

#include "platform/ground/log.h"

#include <algorithm>
#include <charconv>
#include <filesystem>
#include <sstream>

namespace platform {

namespace {

struct Ink { std::string_view name; Color8 color; };
constexpr Ink inks[] = {
  {"sepia", {61, 38, 24, 255}},      {"black", {30, 24, 20, 255}},       {"grey", {122, 111, 98, 255}},
  {"vermilion", {176, 42, 28, 255}}, {"ultramarine", {38, 66, 142, 255}}, {"verdigris", {46, 122, 98, 255}},
  {"ochre", {196, 134, 44, 255}},    {"gold", {214, 168, 62, 255}},      {"silver", {176, 178, 180, 255}},
  {"violet", {104, 60, 124, 255}},   {"rose", {192, 98, 118, 255}},      {"moss", {104, 118, 52, 255}},
  {"sky", {118, 158, 184, 255}},     {"umber", {112, 76, 46, 255}},      {"parchment", {234, 216, 178, 255}},
  {"paper", {250, 244, 228, 255}},   {"white", {255, 255, 255, 255}},    {"clear", {0, 0, 0, 0}},
};

std::vector<float> numbersIn(std::string_view text, bool& readable) {
  std::vector<float> numbers;
  const char *at = text.data(), *end = at + text.size();
  for (;;) {
    while (at != end && (*at == ' ' || *at == '\n' || *at == '\t' || *at == '\r')) ++at;
    if (at == end) return numbers;
    float number = 0;
    const auto [next, error] = std::from_chars(at, end, number);
    if (error != std::errc{}) {
      readable = false;
      return numbers;
    }
    numbers.push_back(number);
    at = next;
  }
}

}  // namespace

std::optional<Color> inkNamed(std::string_view name) {
  const auto found = std::find_if(std::begin(inks), std::end(inks), [&](const Ink& ink) { return ink.name == name; });
  return found == std::end(inks) ? std::nullopt : std::optional(toColor(found->color));
}

std::optional<Authored> Authored::open(const std::string& path, std::span<const uint8_t> bytes, std::string_view root) {
  auto document = std::make_shared<pugi::xml_document>();
  const pugi::xml_parse_result result = document->load_buffer(bytes.data(), bytes.size());
  Authored file(document, path, document->document_element());
  if (result && file.kind() == root) return file;
  file.complain(result ? "a <" + std::string(root) + "> was expected" : std::string(result.description()));
  return std::nullopt;
}

pugi::xml_attribute Authored::find(std::string_view name) const {
  m_asked.push_back(name);
  for (pugi::xml_attribute attribute : m_node.attributes())
    if (name == attribute.name()) return attribute;
  return {};
}

std::string Authored::name() const { return text("name", std::filesystem::path(m_path).stem().string()); }

std::string Authored::text(std::string_view name, std::string_view fallback) const {
  const pugi::xml_attribute found = find(name);
  return std::string(found ? found.value() : fallback);
}

bool Authored::flag(std::string_view name, bool fallback) const {
  const std::string value = text(name);
  if (value == "true") return true;
  if (value == "false") return false;
  if (!value.empty()) complain(std::string(name) + " is true or false");
  return fallback;
}

std::vector<float> Authored::numbers(std::string_view name) const {
  bool readable = true;
  const std::string written = text(name);
  std::vector<float> numbers = numbersIn(written, readable);
  if (!readable) complain(std::string(name) + " holds something else than numbers: " + written);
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
  for (pugi::xml_node child : m_node.children())
    if (child.type() == pugi::node_element) children.push_back(Authored(m_document, m_path, child));
  return children;
}

std::string Authored::markup() const {
  std::ostringstream text;
  m_node.print(text);
  return text.str();
}

void Authored::complain(std::string_view text) const {
  const std::string_view name = m_node.attribute("name").value();
  std::string place = m_path + ": <" + std::string(kind()) + ">";
  if (!name.empty()) place += " " + std::string(name);
  logMessage(LogKind::error, place + ": " + std::string(text));
}

void Authored::complainAboutUnread() const {
  for (pugi::xml_attribute attribute : m_node.attributes())
    if (std::find(m_asked.begin(), m_asked.end(), attribute.name()) == m_asked.end())
      complain("unknown attribute " + std::string(attribute.name()));
}

}  // namespace platform

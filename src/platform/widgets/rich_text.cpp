#include "platform/widgets/rich_text.h"

#include <algorithm>

namespace platform {

namespace {

constexpr std::string_view opening = "<color=", bare = "<color>", closing = "</color>";

struct NamedColor {
  std::string_view name;
  Color color;
};
// The red is light enough for the dark plates that counters and prices stand on.
constexpr NamedColor namedColors[] = {{"red", {1, 0.3f, 0.24f, 1}},      {"green", {0, 1, 0, 1}},
                                      {"yellow", {1, 0.92f, 0.016f, 1}}, {"white", {1, 1, 1, 1}},
                                      {"black", {0, 0, 0, 1}},           {"grey", {0.5f, 0.5f, 0.5f, 1}}};

std::optional<Color> readColor(std::string_view text) {
  for (const NamedColor& known : namedColors)
    if (text == known.name) return known.color;
  return readHexColor(text);
}

struct Tag {
  int length = 0;  // 0: no tag
  bool closes = false;
  std::optional<Color> color{};  // none: the colour stays
};

Tag tagAt(std::string_view text) {
  if (text.starts_with(closing)) return {.length = static_cast<int>(closing.size()), .closes = true};
  if (text.starts_with(bare)) return {.length = static_cast<int>(bare.size())};
  if (!text.starts_with(opening)) return {};
  const size_t end = text.find('>');
  if (end == text.npos) return {};
  const std::optional<Color> color = readColor(text.substr(opening.size(), end - opening.size()));
  return color ? Tag{.length = static_cast<int>(end) + 1, .color = color} : Tag{};
}

}  // namespace

int tagLength(std::string_view text) { return tagAt(text).length; }

RichText readTags(std::string_view text) {
  RichText rich;
  std::vector<std::optional<Color>> open{std::nullopt};
  for (size_t at = 0; at < text.size();) {
    const size_t bracket = std::min(text.find('<', at), text.size());
    rich.plain.append(text, at, bracket - at);
    at = bracket;
    if (at == text.size()) break;
    const Tag tag = tagAt(text.substr(at));
    if (tag.length == 0) {
      rich.plain += text[at++];
      continue;
    }
    if (!tag.closes) open.push_back(tag.color ? tag.color : open.back());
    else if (open.size() > 1) open.pop_back();
    rich.changes.push_back({static_cast<int>(rich.plain.size()), open.back()});
    at += static_cast<size_t>(tag.length);
  }
  return rich;
}

}  // namespace platform

// Who may include what: no header looks up to a higher floor, the platform layer knows nothing of the game, and only it
// uses the libraries below it.
#include "harness/folders.h"
#include "platform/ground/system/files.h"

#include <gtest/gtest.h>
#include <algorithm>

namespace {

namespace fs = std::filesystem;

const fs::path sources = sourceFolder() / "src";

// The name that a line includes; empty for every other line.
std::string_view included(std::string_view line) {
  if (!line.starts_with("#include ")) return {};
  line.remove_prefix(10);
  return line.substr(0, line.find_first_of(">\""));
}

template<class Look> void eachInclude(const fs::path& folder, Look look) {
  for (const auto& entry : fs::recursive_directory_iterator(folder)) {
    if (entry.path().extension() != ".h" && entry.path().extension() != ".cpp") continue;
    const std::string text = platform::readText(entry.path()).value_or("");
    for (size_t start = 0, end; start < text.size(); start = end + 1) {
      end = std::min(text.find('\n', start), text.size());
      const std::string_view name = included(std::string_view(text).substr(start, end - start));
      if (!name.empty()) look(fs::relative(entry.path(), sources), name);
    }
  }
}

bool ofALibraryBelow(std::string_view name) {
  static constexpr std::string_view starts[] = {"SDL",       "epoxy/", "GLES",    "EGL/",  "AL/",      "ft2build",
                                                "freetype/", "curl/",  "libav",   "libsw", "lua",      "lauxlib",
                                                "sndfile",   "png",    "pugixml", "hb",    "harfbuzz/"};
  return std::any_of(std::begin(starts), std::end(starts),
                     [&](std::string_view start) { return name.starts_with(start); });
}

TEST(Includes, ThePlatformKnowsNothingOfTheGame) {
  int seen = 0;
  eachInclude(sources / "platform", [&](const fs::path& file, std::string_view name) {
    ++seen;
    const bool ofTheGame = fs::exists(sources / name) && !name.starts_with("platform/");
    EXPECT_FALSE(ofTheGame) << file << " includes " << name;
  });
  EXPECT_GT(seen, 0);
}

// The place of a file's or an included name's floor, from the bottom; none for programs and other libraries.
std::optional<ptrdiff_t> floorOf(const fs::path& name) {
  static constexpr std::string_view floors[] = {"platform", "core", "online", "presentation", "playerdata",
                                                "battle",   "maps", "ui",     "tools"};
  const auto found = std::ranges::find(floors, name.begin()->string());
  if (found == std::end(floors)) return {};
  return found - std::begin(floors);
}

// The managers call each other in a ring, but only from their bodies. The main object alone stands above all floors.
TEST(Includes, NoHeaderIncludesAHigherFloor) {
  int seen = 0;
  eachInclude(sources, [&](const fs::path& file, std::string_view name) {
    if (file.extension() != ".h" || file.parent_path() == "core/main") return;
    const auto own = floorOf(file);
    const auto other = floorOf(name);
    if (!own || !other) return;
    ++seen;
    EXPECT_LE(*other, *own) << file << " includes " << name;
  });
  EXPECT_GT(seen, 0);
}

TEST(Includes, OnlyThePlatformUsesItsLibraries) {
  eachInclude(sources, [](const fs::path& file, std::string_view name) {
    if (*file.begin() != "platform") {
      EXPECT_FALSE(ofALibraryBelow(name)) << file << " includes " << name;
    }
  });
}

}  // namespace

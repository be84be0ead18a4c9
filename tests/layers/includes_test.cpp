// Who may include what: the platform layer knows nothing of the game, and only it uses the libraries below it.
#include <filesystem>
#include <fstream>
#include <gtest/gtest.h>
#include <regex>

namespace {

namespace fs = std::filesystem;

const fs::path sources = fs::path(TEST_FILES) / "../../src";
const std::regex libraries("SDL.*|epoxy/.*|GLES.*|EGL/.*|AL/.*|ft2build.*|freetype/.*|curl/.*|lib(av|sw).*|"
                           "lua.*|lauxlib.*|lualib.*|sndfile.*|png.*|btBullet.*|.*/btB.*");

template<class Look> void eachInclude(const fs::path& folder, Look look) {
  const std::regex include("\\s*#\\s*include\\s*[<\"]([^>\"]+).*");
  for (const auto& entry : fs::recursive_directory_iterator(folder)) {
    if (entry.path().extension() != ".h" && entry.path().extension() != ".cpp") continue;
    std::ifstream file(entry.path());
    std::smatch found;
    for (std::string line; std::getline(file, line);)
      if (std::regex_match(line, found, include)) look(fs::relative(entry.path(), sources), found[1].str());
  }
}

TEST(Includes, ThePlatformKnowsNothingOfTheGame) {
  int seen = 0;
  eachInclude(sources / "platform", [&](const fs::path& file, const std::string& included) {
    ++seen;
    const bool ofTheGame = fs::exists(sources / included) && !included.starts_with("platform/");
    EXPECT_FALSE(ofTheGame) << file << " includes " << included;
  });
  EXPECT_GT(seen, 0);
}

TEST(Includes, OnlyThePlatformUsesItsLibraries) {
  eachInclude(sources, [](const fs::path& file, const std::string& included) {
    if (*file.begin() == "platform") return;
    EXPECT_FALSE(std::regex_match(included, libraries)) << file << " includes " << included;
  });
}

}  // namespace

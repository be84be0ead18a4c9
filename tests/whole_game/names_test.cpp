// Whatever code, scripts, templates and tables ask for by name is in the package. Such a name is known by its family:
// it begins as the names of some sounds, effects, sprites, templates or scenes do, up to the first underscore.
#include "harness/folders.h"
#include "platform/ground/system/files.h"

#include <gmock/gmock.h>
#include <map>
#include <set>

namespace {

namespace fs = std::filesystem;
using Names = std::set<std::string, std::less<>>;

constexpr std::string_view letters = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789_";

// Two screens that are registered and never opened, and an icon that nothing shows.
const Names neverLoaded = {"UI_Sys_Rank", "UI_Sys_Chat", "Skill_Default"};

// Of classes and enumerations.
bool isNameInCode(std::string_view name) { return name.starts_with("UT_") || name.starts_with("UI_SYSTEM_"); }

std::string_view familyOf(std::string_view name) { return name.substr(0, name.find('_') + 1); }

// Each word with an underscore that stands alone between two of these marks, and the text before it.
template<class Look> void eachWord(std::string_view text, std::string_view marks, Look look) {
  for (size_t start = 0, end; (start = text.find_first_of(marks, start)) != text.npos; start = end) {
    end = std::min(text.find_first_not_of(letters, ++start), text.size());
    const std::string_view word = text.substr(start, end - start);
    if (end < text.size() && marks.find(text[end]) != marks.npos && !familyOf(word).empty())
      look(word, text.substr(0, start));
  }
}

// Not so in a comment, as a tag, or where a thing is given its name.
bool isAskedFor(std::string_view before) {
  const std::string_view line = before.substr(before.rfind('\n') + 1);
  return !line.starts_with("//") && !line.ends_with('<') && !line.ends_with(" name=\"");
}

class Package {
public:
  Package() {
    for (const auto& entry : fs::recursive_directory_iterator(buildFolder() / "package")) {
      const fs::path& path = entry.path();
      if (!entry.is_regular_file() || path.parent_path().filename() == "Icons") continue;
      add(path.stem().string());
      if (path.parent_path().filename() != "Sprites") continue;
      eachWord(*platform::readText(path), "\"", [this](std::string_view word, std::string_view before) {
        if (before.ends_with("<sprite name=\"")) add(word);
      });
    }
  }

  // A name that ends in an underscore is the beginning of one that is put together.
  bool lacks(std::string_view name) const {
    if (!m_families.contains(familyOf(name)) || neverLoaded.contains(name) || isNameInCode(name)) return false;
    const auto next = m_names.lower_bound(name);
    return next == m_names.end() || !(name.ends_with('_') ? next->starts_with(name) : *next == name);
  }

private:
  void add(std::string_view name) {
    m_names.emplace(name);
    m_families.emplace(familyOf(name));
  }
  Names m_names, m_families;
};

TEST(Names, AllThatIsAskedForIsInThePackage) {
  const Package package;
  for (const char* invented : {"UE_Silence", "Fx_Nothing", "Cash_Pebbles", "UI_Com_Nothing", "Scene_Nowhere"})
    EXPECT_TRUE(package.lacks(invented)) << invented;

  const std::map<fs::path, std::string_view> marksByEnding = {{".cpp", "\""},
                                                              {".h", "\""},
                                                              {".lua", "\""},
                                                              {".xml", "\"<>"},
                                                              {".csv", ",|;=\n"}};
  Names missing;
  for (const char* folder : {"src", "content"})
    for (const auto& entry : fs::recursive_directory_iterator(sourceFolder() / folder)) {
      const auto marks = marksByEnding.find(entry.path().extension());
      if (marks == marksByEnding.end()) continue;
      eachWord(*platform::readText(entry.path()), marks->second, [&](std::string_view word, std::string_view before) {
        if (package.lacks(word) && isAskedFor(before))
          missing.insert(std::string(word) + " in " + entry.path().filename().string());
      });
    }
  EXPECT_THAT(missing, testing::IsEmpty());
}

}  // namespace

// Loads every scene, template and script of a package and fails when one of them names something that does not exist,
// leaves a reference empty that must not be, or cannot be read; and when the skills do not fit the tables.
//
//   check_content build/package

#include "core/tables/game_data.h"
#include "platform/ground/description/element.h"
#include "platform/ground/description/templates.h"
#include "platform/ground/description/tree_reader.h"
#include "platform/ground/objects/prototype.h"
#include "platform/ground/scripts/scripts.h"
#include "platform/ground/system/log.h"
#include "platform/motion/clip_player.h"
#include "platform/picture/drawable.h"
#include "programs/package_run.h"
#include "tools/table_check/skill_check.h"

#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <string>
#include <vector>

namespace fs = std::filesystem;
using namespace platform;

namespace {

// Other XML files, such as talks, are read by whoever they belong to.
void check(const std::string& path, Scripts& scripts) {
  if (path.ends_with(".lua")) {
    scripts.compiles(load<TextResource>(path)->text, path);
    return;
  }
  const auto file = load<XmlFile>(path);
  if (!file) return;
  const std::string_view root = file->root.name();
  if (root == "scene") load<SceneFile>(path);
  else if (root == "object" || root == "copy") load<ObjectTemplate>(path);
  else if (root == "atlas") load<Atlas>(path);
  else if (root == "texture") load<Texture>(path);
  else if (root == "material") load<Material>(path);
  else if (root == "mesh") load<Mesh>(path);
  else if (root == "clips") load<ClipSet>(path);
}

void checkPackage(const fs::path& package, const int& errors) {
  TreeReader::checkEverything(true);
  std::vector<std::string> paths;
  for (const auto& entry : fs::recursive_directory_iterator(package))
    if (entry.path().extension() == ".xml" || entry.path().extension() == ".lua")
      paths.push_back(fs::relative(entry.path(), package));
  std::sort(paths.begin(), paths.end());
  Scripts scripts;
  for (const std::string& path : paths) check(path, scripts);
  LC_DBManager::LoadDBAssetSync();
  if (const LC_DBManager* tables = LC_DBManager::Instance())
    for (const std::string& fault : CheckSkillContent(*tables)) logMessage(LogKind::error, fault);
  std::printf("%zu files, %d faults\n", paths.size(), errors);
}

}  // namespace

int main(int count, char** texts) {
  if (count != 2) {
    std::fputs("Usage: check_content PACKAGE\n", stderr);
    return 2;
  }
  return workOnPackage("check_content", texts[1], [&](const int& errors) { checkPackage(texts[1], errors); });
}

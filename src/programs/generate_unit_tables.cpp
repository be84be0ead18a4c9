// Makes the three attribute tables anew, from the package's unit table and its "Data/UnitAttributeConfig".
//
//   generate_unit_tables build/package content/tables

#include "core/debug/debug.h"
#include "core/pools/prefab_pool_manager.h"
#include "core/tables/game_data.h"
#include "platform/ground/description/templates.h"
#include "platform/ground/objects/prototype.h"
#include "platform/ground/system/files.h"
#include "programs/package_run.h"
#include "tools/generators/unit_attribute_generator.h"

#include <map>

using namespace platform;

namespace {

bool loadPoolsAndTables() {
  const auto pools = load<ObjectTemplate>("Managers/UT_PrefabPoolManager");
  LC_DBManager::LoadDBAssetSync();
  if (!pools || !LC_DBManager::Instance()) return false;
  copyObject(*pools)->find<UT_PrefabPoolManager>()->Init();
  return true;
}

// The tables belong together: when one cannot be written, those before it get their old text back.
void saveAllOrNone(LC_UnitAttributeGenerator& generator, const std::filesystem::path& folder) {
  using Generator = LC_UnitAttributeGenerator;
  const std::pair<const char*, bool (Generator::*)(const std::string&)> tables[] = {
    {"UnitAttributeLevelUp.csv", &Generator::SaveAttributeLevelUpToFile},
    {"UnitCapacityLevelUp.csv", &Generator::SaveCapacityLevelUpToFile},
    {"UnitAttributeStandard.csv", &Generator::SaveAttributeStandardToFile}};
  std::map<std::filesystem::path, std::optional<std::string>> replaced;
  for (const auto& [name, save] : tables) {
    const std::optional<std::string> old = readText(folder / name);
    if (!(generator.*save)(folder / name)) break;
    replaced[folder / name] = old;
  }
  if (replaced.size() == std::size(tables)) return;
  for (const auto& [file, old] : replaced)
    if (!(old ? writeFile(file, *old) : removeFile(file))) GS_Debug::LogError("Can't put back ", file.string());
}

void generate(const std::filesystem::path& folder) {
  GS_Debug::EnableLog(true);
  if (!loadPoolsAndTables()) return GS_Debug::LogError("The packaged game data is missing or damaged");
  LC_UnitAttributeGenerator generator;
  if (generator.Init()) saveAllOrNone(generator, folder);
}

}  // namespace

int main(int count, char** texts) {
  if (count != 3) {
    std::fputs("Usage: generate_unit_tables PACKAGE FOLDER\n", stderr);
    return 2;
  }
  return workOnPackage("generate_unit_tables", texts[1], [&](const int&) { generate(texts[2]); });
}

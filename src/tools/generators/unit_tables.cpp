/*
 * Builds three CSV tables in a folder through one generator and treats them as a single result.
 * The object pools and the database must be there before the generator's Init runs, so they are
 * loaded first and a failure ends the run. Then the saves go one after another, each preceded by a
 * reading of the old text, which is the only means of undoing it.
 */
#include "tools/generators/unit_tables.h"

#include "core/debug/debug.h"
#include "core/pools/prefab_pool_manager.h"
#include "core/tables/game_data.h"
#include "platform/ground/description/templates.h"
#include "platform/ground/objects/prototype.h"
#include "platform/ground/system/files.h"
#include "tools/generators/unit_attribute_generator.h"

#include <map>

namespace fs = std::filesystem;
using namespace platform;

namespace {

// The generator reads the tables, and takes its numbers from the pools.
bool LoadPoolsAndTables() {
  const auto kPools = load<ObjectTemplate>("Managers/UT_PrefabPoolManager");
  if (!LC_DBManager::Instance()) LC_DBManager::LoadDBAssetSync();
  if (!kPools || !LC_DBManager::Instance()) return false;
  // Init runs on a copy of the pool manager's object, not on the loaded template.
  copyObject(*kPools)->find<UT_PrefabPoolManager>()->Init();
  return true;
}

// The tables belong together: when one cannot be written, those before it get their old text back.
bool SaveAllOrNone(LC_UnitAttributeGenerator& kGenerator, const fs::path& kFolder) {
  using Generator = LC_UnitAttributeGenerator;
  const std::pair<const char*, bool (Generator::*)(const std::string&)> kTables[] = {
    {"UnitAttributeLevelUp.csv", &Generator::SaveAttributeLevelUpToFile},
    {"UnitCapacityLevelUp.csv", &Generator::SaveCapacityLevelUpToFile},
    {"UnitAttributeStandard.csv", &Generator::SaveAttributeStandardToFile}};
  std::map<fs::path, std::optional<std::string>> kReplaced;
  for (const auto& [kName, Save] : kTables) {
    // Must be read before the save replaces it. An empty value means that no text could be read,
    // and the way back is then to remove the new file.
    const std::optional<std::string> kOld = readText(kFolder / kName);
    if (!(kGenerator.*Save)(kFolder / kName)) break;
    kReplaced[kFolder / kName] = kOld;
  }
  // Only successful saves are in the map. If the second of the three fails, it holds one entry, 1
  // is not 3, and that one file is put back.
  if (kReplaced.size() == std::size(kTables)) return true;
  for (const auto& [kFile, kOld] : kReplaced)
    if (!(kOld ? writeFile(kFile, *kOld) : removeFile(kFile))) GS_Debug::LogError("Can't put back ", kFile.string());
  return false;
}

}  // namespace

bool GenerateUnitTables(const fs::path& kFolder) {
  if (!LoadPoolsAndTables()) {
    GS_Debug::LogError("The packaged game data is missing or damaged");
    return false;
  }
  LC_UnitAttributeGenerator kGenerator;
  return kGenerator.Init() && SaveAllOrNone(kGenerator, kFolder);
}

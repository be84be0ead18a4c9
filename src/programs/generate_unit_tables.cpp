// Makes the three attribute tables anew, from the package's unit table and its "Data/UnitAttributeConfig".
//
//   generate_unit_tables build/package content/tables

#include "core/debug/debug.h"
#include "core/pools/prefab_pool_manager.h"
#include "core/tables/game_data.h"
#include "platform/ground/description/templates.h"
#include "platform/ground/objects/prototype.h"
#include "programs/package_run.h"
#include "tools/generators/unit_attribute_generator.h"

using namespace platform;

namespace {

bool loadPoolsAndTables() {
  const auto pools = load<ObjectTemplate>("Managers/UT_PrefabPoolManager");
  LC_DBManager::LoadDBAssetSync();
  if (!pools || !LC_DBManager::Instance()) return false;
  copyObject(*pools)->find<UT_PrefabPoolManager>()->Init();
  return true;
}

void generate(const std::filesystem::path& folder) {
  GS_Debug::EnableLog(true);
  if (!loadPoolsAndTables()) return GS_Debug::LogError("The packaged game data is missing or damaged");
  LC_UnitAttributeGenerator generator;
  if (!generator.Init()) return;
  if (!generator.SaveAttributeLevelUpToFile(folder / "UnitAttributeLevelUp.csv")) return;
  if (!generator.SaveCapacityLevelUpToFile(folder / "UnitCapacityLevelUp.csv")) return;
  generator.SaveAttributeStandardToFile(folder / "UnitAttributeStandard.csv");
}

}  // namespace

int main(int count, char** texts) {
  if (count != 3) {
    std::fputs("Usage: generate_unit_tables PACKAGE FOLDER\n", stderr);
    return 2;
  }
  return workOnPackage("generate_unit_tables", texts[1], [&](const int&) { generate(texts[2]); });
}

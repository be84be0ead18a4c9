/*
 * Prepares a dungeon battle from the scene that was assembled for it. InitLogic takes race and
 * difficulty from the scene's variables, picks a chunk for the troop to start in, and fills the
 * script's export with the chunks' map objects before the script starts. The chunks must therefore
 * be in the scene's list by then.
 */
#include "maps/dungeon/map_logic_dungeon.h"

#include "core/helpers/lists.h"
#include "core/scripts/lua_component.h"
#include "maps/dungeon/scene_dungeon.h"
#include "maps/fight_components/troop_actions.h"
#include "maps/logic/battle_names.h"
#include "maps/objects/mfo.h"
#include "platform/ground/description/class_registration.h"
#include "playerdata/rules/rewards.h"

PLATFORM_CLASS(LC_MapLogic_Dungeon)

namespace {
constexpr const char* ENEMY_EXPORT = "EX_MFO_Enemy";
}

LC_MapLogic_Dungeon::LC_MapLogic_Dungeon()
  : LC_MapLogic_FightBase({.m_eKind = LC_Helper::MT_DUNGEON,
                           .m_fStartDelay = 1,
                           .m_bMoraleBuffs = false,
                           .m_bCreaturesOnly = true,
                           .m_bRadar = false}) {}

void LC_MapLogic_Dungeon::InitLogic(const LC_SceneManager::SceneInfo& kSceneInfo) {
  LC_MapLogic_FightBase::InitLogic(kSceneInfo);
  const UT_GeneralTypeVariableMap& kVariables = kSceneInfo.m_kVariableMap;
  // These values are set before the script starts, since it can read them through the methods
  // described for it.
  m_eRaceType = static_cast<LC_Helper::UnitRaceType>(kVariables.GetInt(SceneKey::DUNGEON_RACE, /*bStrict=*/true));
  m_iDungeonDifficultConfigID = kVariables.GetInt(SceneKey::DUNGEON_DIFFICULTY, /*bStrict=*/true);
  m_fAdditionDifficultRate = 1;

  const auto* kScene = dynamic_cast<const LC_Scene_Dungeon*>(kSceneInfo.m_kScene.get());
  // With another kind of scene the values above stay set, but no start is chosen and no script
  // runs.
  if (!kScene) return;
  _chooseStart(*kScene);
  // The component is tested first because _exportEnemies uses it without a check of its own.
  if (m_kLuaComponent && _exportEnemies(*kScene)) _startScript();
}

void LC_MapLogic_Dungeon::_chooseStart(const LC_Scene_Dungeon& kScene) {
  const LC_SceneChunk* kChunk = UT_Helper::RandomPick(kScene.SceneChunkList());
  // If a part is missing, the spawn action keeps the points it had. Otherwise the children of the
  // rally node become the points and the node itself the centre.
  if (!kChunk || !kChunk->m_kNode_TroopRallyPoint || !m_kFightAction_SpawnMyTroop) return;
  const auto& kPoints = kChunk->m_kNode_TroopRallyPoint->children();
  m_kFightAction_SpawnMyTroop->m_kPlayerTroopRallyPoints.assign(kPoints.begin(), kPoints.end());
  m_kFightAction_SpawnMyTroop->m_kSpawnCenter = kChunk->m_kNode_TroopRallyPoint;
}

// Only a missing export entry stops the script; a chunk without map objects is logged and passed
// over.
bool LC_MapLogic_Dungeon::_exportEnemies(const LC_Scene_Dungeon& kScene) {
  auto& kExports = m_kLuaComponent->m_kExportEntries_MultiObject;
  const auto kExport = std::ranges::find(kExports, ENEMY_EXPORT, &LA_LuaExportEntry_MultiObject::m_kNodeAliasName);
  if (kExport == kExports.end()) {
    GS_Debug::LogError("Can't find lua export entry : ", ENEMY_EXPORT);
    return false;
  }
  // Emptied first, so the export holds objects of this dungeon's chunks alone.
  kExport->m_kNodeSceneObjects.clear();
  for (const LC_SceneChunk* kChunk : kScene.SceneChunkList()) {
    if (!kChunk->m_kMFOGroup) {
      GS_Debug::LogError("SceneChunk missing mfo ", kChunk->object().name);
      continue;
    }
    kChunk->m_kMFOGroup->ReUse();  // the battle does that only for the objects that it lists
    kExport->m_kNodeSceneObjects.emplace_back(kChunk->m_kMFOGroup->object());
  }
  return true;
}

// The list isn't emptied here, so a second call would pay the same rewards again.
void LC_MapLogic_Dungeon::GrantPickedReward() const { LC_Helper::RewardVec4List(m_kPickedRewardList); }

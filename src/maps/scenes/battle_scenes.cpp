/*
 * Chooses the map logic that a battle scene plays and drives it from start to end. An area's
 * ShowScene picks a logic by kind, enables it and starts it; a challenge starts the one it was
 * given. Updates, events and the end then reach that logic through GetMapLogic, and are dropped
 * when there is none. For rebellions the choice and the number of tries are written to the area's
 * entry, which the next showing reads.
 */
#include "maps/scenes/battle_scenes.h"

#include "battle/skills/hero/hero_skill_manager.h"
#include "core/debug/debug.h"
#include "core/helpers/lists.h"
#include "core/tables/game_data.h"
#include "maps/logic/battle_names.h"
#include "maps/world/world_tick.h"
#include "platform/ground/description/class_registration.h"
#include "playerdata/records/asset_manager.h"

using namespace LC_Helper;
using AreaEntry = LC_Asset_WorldArea::DataEntry;

PLATFORM_CLASS(LC_Scene_Battle)
PLATFORM_CLASS(LC_Scene_WorldArea)
PLATFORM_CLASS(LC_Scene_Challenge)

namespace {

// A rebellion that was fought has a logic, a count and the script's note; a new one has none of them.
bool IsConsistent(const AreaEntry& kArea) {
  const bool bFought = kArea.m_iRebelRandomMapLogicID > 0;
  // Fought: ID 7, count 2 and a note give true == true and true != false. New: ID 0, count 0 and
  // no note give false == false and false != true. Other mixtures fail.
  return bFought == (kArea.m_iRebelRetryCount != 0) && bFought != kArea.m_kRebelMapLogicScriptInitData.empty();
}

// A debug fight names the logic and the difficulty. None when it does not, or names what is not there.
LC_MapLogicBase* PickForDebugging(const std::vector<LC_MapLogicBase*>& kRebellions,
                                  const UT_GeneralTypeVariableMap& kVariables, AreaEntry& kArea) {
  if (!kVariables.HaveVariable(SceneKey::DEBUG_REBEL_LOGIC)) return nullptr;
  const int iIndex = kVariables.GetInt(SceneKey::DEBUG_REBEL_LOGIC);
  const int iRow = kVariables.GetInt(SceneKey::DEBUG_REBEL_DIFFICULTY);
  const auto* kRow = Tables().m_kCSVRebelDifficultConfig.GetEntryPtr(iRow);
  // The index counts from 1: with three rebellions 1 to 3 are valid, and 3 returns element 2. It
  // is checked before the area is changed, so a refused request leaves the entry as it was.
  if (iIndex < 1 || iIndex > std::ssize(kRebellions) || !kRow) {
    GS_Debug::LogError("Can't find debug rebel fight ", iIndex, " of difficulty ", iRow);
    return nullptr;
  }
  WorldTick::SetRebels(kArea, *kRow);
  return kRebellions[static_cast<size_t>(iIndex - 1)];
}

}  // namespace

// ---- All battles

void ShowMainMapScene() {
  const auto kMainMap = std::make_shared<LC_SceneManager::SceneInfo>();
  kMainMap->m_kSceneResName = "Scene_MainMap";
  kMainMap->m_bNotDestroy = true;
  LC_SceneManager::Instance()->ShowScene(kMainMap);
}

void LC_Scene_Battle::_startMapLogic(const SceneInfo& kSceneInfo) {
  LC_MapLogicBase* kMapLogic = GetMapLogic();
  if (!kMapLogic) {
    GS_Debug::LogError("Can't Find MapLogic ", boost::describe::enum_to_string(kSceneInfo.m_eActiveMapLogicType, ""));
    // Returning here also keeps the null logic from being used below.
    return ShowMainMapScene();  // without a battle there is no retreat
  }
  // InitLogic gets the scene's variables before StartLogic runs.
  kMapLogic->InitLogic(kSceneInfo);
  kMapLogic->StartLogic();
}

void LC_Scene_Battle::HideScene() {
  if (LC_MapLogicBase* kMapLogic = GetMapLogic()) kMapLogic->EndLogic();
}

void LC_Scene_Battle::UpdateScene() {
  if (LC_MapLogicBase* kMapLogic = GetMapLogic()) kMapLogic->UpdateLogic();
}

void LC_Scene_Battle::NotifyGameEvent(const LC_GameEvent& kEvent) {
  if (LC_MapLogicBase* kMapLogic = GetMapLogic()) kMapLogic->NotifyGameEvent(kEvent);
}

// ---- An area

void LC_Scene_WorldArea::ShowScene(const SceneInfo& kSceneInfo) {
  LC_Scene_Battle::ShowScene(kSceneInfo);
  // Empty references go first, because the searches below use each entry without a null check.
  std::erase(m_kMapLogicList, nullptr);
  const MapLogicType eKind = kSceneInfo.m_eActiveMapLogicType;
  // A null result is allowed: _startMapLogic then logs it and shows the main map.
  m_kValidMapLogic = eKind == MT_REBEL ? _pickRebellion(kSceneInfo) : _pickFirst(eKind);
  if (m_kValidMapLogic) m_kValidMapLogic->EnableMapLogic(true);
  _startMapLogic(kSceneInfo);
}

void LC_Scene_WorldArea::NotifyGameEvent(const LC_GameEvent& kEvent) {
  LC_Scene_Battle::NotifyGameEvent(kEvent);
  LC_HeroSkillManager::Instance()->NotifyGameEvent(kEvent);
}

LC_MapLogicBase* LC_Scene_WorldArea::_pickFirst(MapLogicType eKind) const {
  for (LC_MapLogicBase* kMapLogic : m_kMapLogicList) {
    if (kMapLogic->m_eMapLogicType == eKind) return kMapLogic;
    // Disables those it passes, so all are disabled when none of the kind is found.
    kMapLogic->EnableMapLogic(false);
  }
  return nullptr;
}

LC_MapLogicBase* LC_Scene_WorldArea::_findRebellion(int iMapLogicID) const {
  for (LC_MapLogicBase* kMapLogic : m_kMapLogicList) {
    if (kMapLogic->m_iMapLogicID != iMapLogicID) continue;
    if (kMapLogic->m_eMapLogicType == MT_REBEL) return kMapLogic;
    // An ID that belongs to another kind of logic is logged and the search goes on; the caller
    // picks a new rebellion if nothing else matches.
    GS_Debug::LogError("Rebel MapLogic Have Error Record");
  }
  return nullptr;
}

LC_MapLogicBase* LC_Scene_WorldArea::_pickRebellion(const SceneInfo& kSceneInfo) const {
  const int iAreaID = kSceneInfo.m_kVariableMap.GetInt(SceneKey::WORLD_AREA_ID);
  const auto kArea = Player().m_kAsset_WorldArea.GetAreaEntry(iAreaID);
  if (!kArea) {
    GS_Debug::LogError("Can't Find WorldArea Data");
    return nullptr;
  }
  // A mismatch is only reported; the choice below still goes ahead with the entry as it is.
  if (!IsConsistent(*kArea)) GS_Debug::LogError("Rebel Logic Error");

  std::vector<LC_MapLogicBase*> kRebellions;
  for (LC_MapLogicBase* kMapLogic : m_kMapLogicList) {
    // Every logic is disabled here, whatever its kind; ShowScene enables the picked one
    // afterwards.
    kMapLogic->EnableMapLogic(false);
    if (kMapLogic->m_eMapLogicType == MT_REBEL) kRebellions.push_back(kMapLogic);
  }
  // Leaves before the entry is changed, so a field without rebellions counts no try. It also
  // guarantees that the random pick has something to choose from.
  if (kRebellions.empty()) return nullptr;

  // The one of the last try; a new one at the first try, and when that one is gone.
  LC_MapLogicBase* kPicked = nullptr;
  // A recorded rebellion takes precedence over a debug request, which in turn takes precedence
  // over chance.
  if (kArea->m_iRebelRandomMapLogicID > 0) kPicked = _findRebellion(kArea->m_iRebelRandomMapLogicID);
  if (!kPicked) kPicked = PickForDebugging(kRebellions, kSceneInfo.m_kVariableMap, *kArea);
  if (!kPicked) kPicked = UT_Helper::RandomPick(kRebellions);
  // ID and count are written together, as IsConsistent expects. The first try raises the count
  // from 0 to 1, and each later showing adds one.
  kArea->m_iRebelRandomMapLogicID = kPicked->m_iMapLogicID;
  ++kArea->m_iRebelRetryCount;
  return kPicked;
}

// ---- A challenge

void LC_Scene_Challenge::ShowScene(const SceneInfo& kSceneInfo) {
  LC_Scene_Battle::ShowScene(kSceneInfo);
  _startMapLogic(kSceneInfo);
}

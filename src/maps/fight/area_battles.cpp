#include "maps/fight/area_battles.h"

#include "core/debug/debug.h"
#include "core/tables/game_data.h"
#include "maps/logic/battle_names.h"
#include "maps/world/world_manager.h"
#include "maps/world/world_tick.h"
#include "online/services/report_manager.h"
#include "platform/ground/description/class_registration.h"
#include "playerdata/records/asset_manager.h"
#include "playerdata/rules/rewards.h"
#include "ui/battle/result/fight_result.h"
#include "ui/framework/ui_manager.h"

PLATFORM_CLASS(LC_MapLogic_AreaBattle)
PLATFORM_CLASS(LC_MapLogic_Story)
PLATFORM_CLASS(LC_MapLogic_Rebel)

namespace {

constexpr int MORALE_OF_WIN = 5, MORALE_OF_LOSS = -10;
constexpr float BOSS_CHEST_IN_CREATURE_CHESTS = 5;

const CF_RebelDifficultConfig::DataEntry* NeedRebelRow(const LC_Asset_WorldArea::DataEntry& kArea) {
  return Tables().m_kCSVRebelDifficultConfig.NeedEntry(kArea.m_iRebelDifficultConfigID,
                                                       "Can't Find Rebel Difficult Config ");
}

}  // namespace

// ---- Both

const CF_WorldAreaConfig::DataEntry* LC_MapLogic_AreaBattle::_areaRow() const {
  return Tables().m_kCSVWorldAreaConfig.GetEntryPtr(m_iWorldAreaID);
}

const CF_WorldAreaConfig::DataEntry* LC_MapLogic_AreaBattle::GetWorldAreaConfig() const {
  return Tables().m_kCSVWorldAreaConfig.NeedEntry(m_iWorldAreaID, "Can't find WorldArea Config ");
}

template<class Row> void LC_MapLogic_AreaBattle::_fillDropChests(const Row& kRow) {
  const int iRace = _areaRow()->_iRaceType;
  DropChestConfig_Creature().InitConfig(kRow._kCreatureDropConfig, kRow._iDropRewardConfigID, iRace);
  DropChestConfig_Building().InitConfig(kRow._kBuildingDropConfig, kRow._iDropRewardConfigID, iRace);
  DropChestConfig_Boss() = DropChestConfig_Creature();
  DropChestConfig_Boss().m_fConfig_DropPrice *= BOSS_CHEST_IN_CREATURE_CHESTS;  // but not its budget
}

void LC_MapLogic_AreaBattle::_enterEnd() {
  if (GetWorldAreaConfig()) {
    if (GetFightResult() == FR_WIN) _takeArea();
    else if (!_isOutOfOrder()) _changeTroopMorale(MORALE_OF_LOSS);
  }
  LC_MapLogic_FightBase::_enterEnd();
}

template<class Row> void LC_MapLogic_AreaBattle::_rewardItemWhenWin(const Row& kRow) {
  LC_Helper::RewardVec4List(m_kPickedRewardList);
  _rewardBaseCash(kRow._iPrice, CASH_SHARE_OF_BATTLE);
  _rewardOther(kRow._iVictoryOtherRewardConfigID, _areaRow()->_iRaceType, kRow._iPrice);
}

template<class Row> void LC_MapLogic_AreaBattle::_rewardEXPWhenWin(const Row& kRow) {
  _rewardAttributeEXPByKills(kRow._iVictoryAttributeEXP);
  _rewardHeroEXP(kRow._iVictoryHeroEXP);
}

void LC_MapLogic_AreaBattle::_rewardTroopWhenWin() {
  _changeTroopMorale(MORALE_OF_WIN);
  _addDeadUnitToRespawn();
}

void LC_MapLogic_AreaBattle::_tellMainMap(LC_GameEvent::GameEventType eType) const {
  LC_GameEvent kEvent(eType);
  kEvent.VariableMap().SetInt(SceneKey::WORLD_AREA_ID, m_iWorldAreaID);
  if (LC_WorldManager* kWorld = LC_WorldManager::Instance()) kWorld->PuchLazyProcessGameEvent(kEvent);
}

// ---- The story battle

LC_MapLogic_Story::LC_MapLogic_Story() : LC_MapLogic_AreaBattle({.m_eKind = LC_Helper::MT_STORY}) {}

void LC_MapLogic_Story::InitLogic(const LC_SceneManager::SceneInfo& kSceneInfo) {
  LC_MapLogic_AreaBattle::InitLogic(kSceneInfo);
  _startScript();
}

void LC_MapLogic_Story::_initDropChestConfig() {
  if (!_areaRow()) return;
  const auto* kRow =
    Tables().m_kCSVStoryDifficultConfig.NeedEntry(m_iWorldAreaID, "Can't find Story Difficult Config ");
  if (kRow) _fillDropChests(*kRow);
}

void LC_MapLogic_Story::_enterEnd() {
  LC_MapLogic_AreaBattle::_enterEnd();
  // Only now: showing the screen makes it forget its talk.
  const auto* kArea = _areaRow();
  auto* kResult = LoadedScreen<UI_Sys_FightResult>(UI_SYSTEM_FIGHTRESULT);
  if (GetFightResult() == FR_WIN && kResult && kArea && kArea->_iTalkIDAfterStoryFight > 0)
    kResult->Init(kArea->_iTalkIDAfterStoryFight);
}

void LC_MapLogic_Story::_takeArea() {
  LC_Asset_WorldArea& kWorld = Player().m_kAsset_WorldArea;
  kWorld.AddAreaEntry(m_iWorldAreaID)->m_ulLastLiberateWorldTime = kWorld.m_ulWorldTotalTime;
  UT_ReportManager::Instance()->ReportCustomEvent("UnLockWorldArea", {{"WorldAreaID", m_iWorldAreaID}});
  LC_Helper::PopNotify(LC_Asset_Notify::NT_WORLDAREA_CANUNLOCK, m_iWorldAreaID);
  _tellMainMap(LC_GameEvent::ET_WORLD_AREA_UNLOCK);

  if (const auto* kRow = Tables().m_kCSVStoryDifficultConfig.GetEntryPtr(m_iWorldAreaID)) {
    _rewardItemWhenWin(*kRow);
    LC_Helper::RewardVec4List(LC_Helper::ParseOptionalContents(kRow->_kVictoryFixReward));
    _rewardEXPWhenWin(*kRow);
  } else {
    GS_Debug::LogError("Can't Find Story Difficult Config ", m_iWorldAreaID);
  }
  _rewardTroopWhenWin();
}

// ---- The rebellion

LC_MapLogic_Rebel::LC_MapLogic_Rebel()
  : LC_MapLogic_AreaBattle(
      {.m_eKind = LC_Helper::MT_REBEL, .m_fStartDelay = 1, .m_bStartEffect = true, .m_bCreaturesOnly = true}) {}

std::shared_ptr<LC_Asset_WorldArea::DataEntry> LC_MapLogic_Rebel::_areaEntry() const {
  return Player().m_kAsset_WorldArea.GetAreaEntry(m_iWorldAreaID);
}

std::shared_ptr<LC_Asset_WorldArea::DataEntry> LC_MapLogic_Rebel::GetWorldAreaData() const {
  auto kArea = _areaEntry();
  if (!kArea) GS_Debug::LogError("Can't find WorldArea Data ", m_iWorldAreaID);
  return kArea;
}

void LC_MapLogic_Rebel::InitLogic(const LC_SceneManager::SceneInfo& kSceneInfo) {
  LC_MapLogic_AreaBattle::InitLogic(kSceneInfo);
  const auto kArea = _areaEntry();
  if (!kArea) return GS_Debug::LogError("Can't Find WorldArea Entry ", m_iWorldAreaID);
  if (!kArea->m_bIsRebel) return GS_Debug::LogError("WorldArea Rebel Logic Error ", m_iWorldAreaID);
  _startScript();
}

void LC_MapLogic_Rebel::_initDropChestConfig() {
  const auto kArea = _areaEntry();
  if (!kArea || !_areaRow()) return;
  if (const auto* kRow = NeedRebelRow(*kArea)) _fillDropChests(*kRow);
}

void LC_MapLogic_Rebel::_giveUp() {
  LC_MapLogic_AreaBattle::_giveUp();
  Player().m_kAsset_Achivement.AddVariable("DeserterCount", 1);
}

void LC_MapLogic_Rebel::_onWinByConditions() {
  if (Player().m_kAsset_Troop.GetTroopCount() == 1)
    Player().m_kAsset_Achivement.AddVariable("SingleTroopVectoryCount", 1);
}

void LC_MapLogic_Rebel::_takeArea() {
  const auto kArea = _areaEntry();
  if (!kArea) return GS_Debug::LogError("Can't find WorldArea Entry ", m_iWorldAreaID);
  _tellMainMap(LC_GameEvent::ET_WORLD_AREA_LIBERATE);

  // The pay comes first: the rebellion's data name its row.
  if (const auto* kRow = NeedRebelRow(*kArea)) {
    _rewardItemWhenWin(*kRow);
    _rewardEXPWhenWin(*kRow);
  }
  _rewardTroopWhenWin();
  WorldTick::Liberate(*kArea);
}

#include "maps/fight/challenges.h"

#include "core/shared/protocol_enums.h"
#include "core/tables/game_data.h"
#include "maps/fight/unit_census.h"
#include "maps/fight/unit_event.h"
#include "maps/fight_components/fight_conditions.h"
#include "maps/logic/battle_names.h"
#include "online/services/report_manager.h"
#include "platform/ground/description/class_registration.h"
#include "playerdata/commands/logic_command.h"
#include "playerdata/records/asset_manager.h"
#include "playerdata/rules/rewards.h"
#include "playerdata/rules/unit_values.h"
#include "ui/framework/ui_manager.h"

#include <algorithm>

using namespace LC_Helper;

PLATFORM_CLASS(LC_MapLogic_Challenge_Endless)
PLATFORM_CLASS(LC_MapLogic_Challenge_Push)

namespace {

constexpr float SECONDS_BETWEEN_ENEMY_COUNTS = 5;
constexpr float SECONDS_BETWEEN_PAYMENTS = 3;
constexpr int MONEY_OF_PAYMENT = 5;
constexpr int NO_LIMIT_OF_UNITS = 9999;

LC_Asset_Challenge& Challenges() { return Player().m_kAsset_Challenge; }

}  // namespace

// ---- Endless

LC_MapLogic_Challenge_Endless::LC_MapLogic_Challenge_Endless()
  : LC_MapLogic_FightBase({.m_eKind = MT_CHALLENGE_ENDLESS,
                           .m_eReadyEvent = LC_GameEvent::ET_CHALLENGE_ENDLESS_READY,
                           .m_bStartEffect = true,
                           .m_bChallenge = true,
                           .m_bMoraleBuffs = false,
                           .m_bCreaturesOnly = true}) {}

void LC_MapLogic_Challenge_Endless::InitLogic(const LC_SceneManager::SceneInfo& kSceneInfo) {
  LC_MapLogic_FightBase::InitLogic(kSceneInfo);
  _startScript();
  m_kTimer_CheckAiveEnemy.Init(SECONDS_BETWEEN_ENEMY_COUNTS);
}

void LC_MapLogic_Challenge_Endless::StartLogic() {
  LC_MapLogic_FightBase::StartLogic();
  m_iDifficultID = 0;
}

void LC_MapLogic_Challenge_Endless::_initUnitTroopRecordEntries() {
  _clearTroopRecords();
  std::vector<int> kChosen;
  Challenges().GetChallengeEndless_AllFightUnitTypeIDs(kChosen);
  for (int iUnitTypeID : kChosen)
    _addTroopRecord({.m_iUnitTypeID = iUnitTypeID, .m_iMaxCount = GetUnitTroopCapacityFromAssets(iUnitTypeID)});
}

void LC_MapLogic_Challenge_Endless::ReloadDifficultConfig(int iDifficultID) {
  if (iDifficultID > CHALLENGE_ENDLESS_MAX_LEVEL) _endFight(FR_WIN);
  m_iDifficultID = std::min(iDifficultID, CHALLENGE_ENDLESS_MAX_LEVEL);
  _initDropChestConfig();
}

void LC_MapLogic_Challenge_Endless::_updateFight() {
  _updateAllFightDecoration();
  const auto IsFailedMainTarget = [](const LC_FightConditionBase* kCondition) {
    return kCondition->IsMainTarget() && kCondition->GetConditionStatus() == LC_FightConditionBase::CS_FAILURE;
  };
  if (std::ranges::any_of(m_kFightConditions, IsFailedMainTarget)) _endFight(FR_WIN);
  else if (m_kTimer_CheckAiveEnemy.IsExpire())
    m_iAliveEnemyCount = CountLivingUnits({.iFactionType = FT_ENEMY_LOCAL, .iTagType = UTT_UNIT_TROOP});
}

// A type is used up with its last unit, unless more of them still wait to appear.
void LC_MapLogic_Challenge_Endless::_onTroopUnitDead(int iUnitTypeID) {
  const auto kRecord = GetTroopRecordEntry(iUnitTypeID);
  if (!kRecord || kRecord->m_iCurrentCount > 0) return;
  if (CountQueuedUnits({.iUnitTypeID = iUnitTypeID, .iFactionType = FT_FRIEND_LOCAL, .iTagType = UTT_UNIT_TROOP}) > 0)
    return;
  SetTroopRecordStateType(iUnitTypeID, LC_TroopRecordEntry::ST_END);
  LC_MapLogic_FightBase::_onTroopUnitDead(iUnitTypeID);
}

void LC_MapLogic_Challenge_Endless::_enterEnd() {
  if (!_isOutOfOrder()) Challenges().ReduceEndlessTicket();
  RewardVec4List(m_kPickedRewardList);
  _rewardLevel();
  LC_MapLogic_FightBase::_enterEnd();
  _recordScore();
}

void LC_MapLogic_Challenge_Endless::_rewardLevel() {
  const auto* kRow =
    Tables().m_kCSVChallengeEndlssConfig.NeedEntry(m_iDifficultID, "Can't Find Challenge Endless Difficult Config ");
  if (!kRow) return;
  m_kPickedRewardList.clear();
  _rewardBaseCash(kRow->_iPrice, CASH_SHARE_OF_BATTLE);
  _rewardAttributeEXPByKills(kRow->_iVictoryAttributeEXP);
  _rewardHeroEXP(kRow->_iVictoryHeroEXP);
  m_kVictoryOtherRewardList = {
    UT_Helper::NewVec4Int(VT_CASH, CT_CHALLENGE_COIN, 0, kRow->_iVictoryRewardChallengeCoin)};
  RewardVec4List(m_kVictoryOtherRewardList);
}

void LC_MapLogic_Challenge_Endless::_recordScore() const {
  uint64_t ullScore = 0;
  for (LC_FightConditionBase* kCondition : m_kFightConditions) {
    const auto* kEndless = dynamic_cast<const LC_FightCondition_ChallengeEndless*>(kCondition);
    if (!kEndless) continue;
    ullScore = kEndless->KilLScore();
    break;
  }
  Challenges().SetChallengeEndless_MaxScore(ullScore);
  UT_ReportManager::Instance()->ReportCustomEvent(
    "ChallengeEndless", {{"KillScore", static_cast<int64_t>(ullScore), UT_ReportManager::PK_ULONG}});
}

// ---- Push

LC_MapLogic_Challenge_Push::LC_MapLogic_Challenge_Push()
  : LC_MapLogic_FightBase({.m_eKind = MT_CHALLENGE_PUSH,
                           .m_eReadyEvent = LC_GameEvent::ET_CHALLENGE_PUSH_READY,
                           .m_fCheckDelay = -1,
                           .m_bChallenge = true,
                           .m_bMoraleBuffs = false,
                           .m_bCreaturesOnly = true}) {}

void LC_MapLogic_Challenge_Push::InitLogic(const LC_SceneManager::SceneInfo& kSceneInfo) {
  m_ullScore = 0;
  m_iMoney = 0;
  m_kTimer_UpdateMoney.Init(SECONDS_BETWEEN_PAYMENTS);
  LC_MapLogic_FightBase::InitLogic(kSceneInfo);
  m_iDifficultID = kSceneInfo.m_kVariableMap.GetInt(SceneKey::PUSH_LEVEL, /*bStrict=*/true);
  _startScript();
}

void LC_MapLogic_Challenge_Push::StartLogic() {
  LC_MapLogicBase::StartLogic();
  _showScreen(UI_SYSTEM_MAPLOGIC);
  _hideTopBar();
}

void LC_MapLogic_Challenge_Push::_initUnitTroopRecordEntries() {
  _clearTroopRecords();
  for (int iUnitTypeID : Challenges().GetChallengePush_AllFightUnitTypeIDs())
    _addTroopRecord(
      {.m_iUnitTypeID = iUnitTypeID, .m_eStateType = LC_TroopRecordEntry::ST_ACTIVE, .m_iMaxCount = NO_LIMIT_OF_UNITS});
}

void LC_MapLogic_Challenge_Push::_enterFightStart() {
  _initDropChestConfig();
  _initUnitTroopRecordEntries();
  _startAllFightDecoration();
  for (UIType eScreen : {UI_SYSTEM_FIGHTTROOP, UI_SYSTEM_FIGHTHERO, UI_SYSTEM_UNITBUBBLE}) _showScreen(eScreen);
  LC_MapLogic_FightBase::_enterFightStart();
}

void LC_MapLogic_Challenge_Push::_updateFight() {
  if (m_kTimer_UpdateMoney.IsExpire()) m_iMoney += MONEY_OF_PAYMENT;
  LC_MapLogic_FightBase::_updateFight();
}

void LC_MapLogic_Challenge_Push::_onEnemyDead(const UnitEvent& kDead) {
  ++m_ullScore;
  AddTroopKillRecord(kDead.m_iKillerTypeID, kDead.m_iUnitTypeID, 1);
}

void LC_MapLogic_Challenge_Push::_enterFightEnd() {
  LC_MapLogic_FightBase::_enterFightEnd();
  if (_isOutOfOrder()) ++Challenges().m_iTicket_Push;  // it was taken at the entrance
  if (GetFightResult() == FR_WIN) LC_LogicCommand::Command_RecordChallengePush_NewLevel(m_iDifficultID);
  _showScreen(UI_SYSTEM_FIGHTRESULT);
}

// Shown again, the screen would start over under the player's finger.
void LC_MapLogic_Challenge_Push::_enterEnd() {
  const UI_Manager* kScreens = UI_Manager::Instance();
  if (kScreens && !kScreens->IsShowUISystem(UI_SYSTEM_FIGHTRESULT)) LC_MapLogic_FightBase::_enterEnd();
}

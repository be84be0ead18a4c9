/*
 * Builds the goals from the table, measures them against the player's records and takes each from
 * idle through reached to collected. Init comes first, then LoadDataFromAsset sets the states from
 * the record, and UpdateLogic, called again and again, finds the goals newly reached.
 * StandAlone_CompleteAchivement pays the reward out. Points are counted from the states, after
 * which the world record is told to sum its magic force; it reads the points and the level list
 * back from here.
 */
#include "playerdata/rules/achivement_manager.h"

#include "core/debug/debug.h"
#include "core/helpers/manager.h"
#include "core/pools/prefab_pool_manager.h"
#include "core/shared/shared_rules.h"
#include "core/tables/cell_values.h"
#include "platform/ground/description/class_registration.h"
#include "platform/ground/description/element.h"
#include "platform/ground/system/settings.h"
#include "playerdata/messages/message_manager.h"
#include "playerdata/messages/screen_calls.h"
#include "playerdata/records/asset_manager.h"
#include "playerdata/rules/rewards.h"

PLATFORM_CLASS(LC_AchivementManager)

namespace {

using LC_Helper::UnitRaceType;

// Counts the table's units of one race, which is the target of AT_GATHER_RACE_UNIT. Adding a unit
// to the table thus raises that goal.
int CountRaceUnits(int iRace) {
  int iCount = 0;
  for (const auto& kUnit : Tables().m_kCSVUnitConfig) iCount += kUnit._iRaceType == iRace;
  return iCount;
}

std::function<int()> Counter(std::string kKey) {
  // The key is moved into the function, which outlives this call; the variable is read anew at
  // each call.
  return [kKey = std::move(kKey)] { return Player().m_kAsset_Achivement.GetVariable(kKey); };
}

// How far the player is.
std::function<int()> ProgressOf(LC_AchivementManager::AchivementType eType, CellValues& kSettings) {
  using enum LC_AchivementManager::AchivementType;
  // Settings are read now, while kSettings lives, and the functions keep plain values only. For
  // AT_DESTORY_UNIT the unit becomes part of the key: UnitID 12 reads "DestoryUnit12Count".
  switch (eType) {
    case AT_UNLOCK_WORLD_AREA: return [] { return Player().m_kAsset_WorldArea.GetAreaEntryCount(); };
    case AT_KILL_ENEMY: return Counter("KillEnemyCount");
    case AT_DESERTER: return Counter("DeserterCount");
    case AT_VICTORY_WITH_TROOP: return Counter("SingleTroopVectoryCount");
    case AT_DESTORY_UNIT: return Counter("DestoryUnit" + std::to_string(kSettings.Int("UnitID")) + "Count");
    case AT_USE_UNIT_SKILL: return Counter("UseUnitSkillCount");
    case AT_DISCOVERED_FORMULA_UNIT: return [] { return Player().m_kAsset_Formula.GetDiscoveredFormulaCount_Unit(); };
    case AT_DISCOVERED_FORMULA_ITEM: return [] { return Player().m_kAsset_Formula.GetDiscoveredFormulaCount_Item(); };
    case AT_GATHER_RACE_UNIT:
      return [eRace = kSettings.Enum<UnitRaceType>("RaceType")] {
        return Player().m_kAsset_Formula.GetDiscoveredFormulaCountByRaceType(eRace);
      };
    case AT_UNIT_ATT_MAX: return [] { return Player().m_kAsset_Unit.GetMaxAttributeUnitCount(); };
    case AT_HAVE_RANK_UNIT:
      return [iRank = kSettings.Int("Rank")] {
        return Player().m_kAsset_Formula.GetDiscoveredFormulaCountByRank_Unit(iRank);
      };
    case AT_RECRIUT_SOLDIER: return Counter("RecriutSoldierCount");
    case AT_RECRIUT_SOLDIER_WITH_COIN: return Counter("RecriutSoldierWithCoinCount");
    case AT_USE_FOOD: return Counter("UseFoodCount");
  }
  // Each type listed today returns above. A new type without a case would get an empty function,
  // and calling that in CheckCondition throws.
  return nullptr;
}

}  // namespace

bool LC_Achivement_Base::CheckCondition() {
  // Only an idle goal is measured, which is why progress stands still afterwards. It may stop
  // beyond the target: 98 kills and then 103 against 100 leaves 103 of 100. The state is left for
  // UpdateLogic to change.
  if (m_eStateType != ST_IDLE) return false;
  m_kProcessState.x = m_kProgress();
  return m_kProcessState.x >= m_kProcessState.y;
}

LC_AchivementManager* LC_AchivementManager::Instance() { return TheManager<LC_AchivementManager>(); }

void LC_AchivementManager::Init() {
  // The goals are destroyed and made anew, so a pointer from GetAchivement must not be kept across
  // this call.
  m_kAchivementMap.clear();
  m_iCurIntegralValue = m_iTotalIntegral = 0;
  for (const auto& kRow : Tables().m_kCSVAchivementConfig) _createAchivement(kRow);
  _loadIntegralConfig();
}

void LC_AchivementManager::_createAchivement(const CF_AchivementConfig::DataEntry& kRow) {
  if (kRow._kProtoType.empty() || kRow._kProtoType == LC_Helper::INVALID_STRING)
    return GS_Debug::LogError("Invalid Achivement ProtoType,Achivement ID:", kRow._iID);
  const auto eType = platform::enumValue<AchivementType>(kRow._kProtoType);
  if (!eType) return GS_Debug::LogError("Unkonw achivement type ", kRow._kProtoType);
  CellValues kSettings(kRow._kConfig);
  const std::function<int()> kProgress = ProgressOf(*eType, kSettings);
  const int iTarget = *eType == AchivementType::AT_GATHER_RACE_UNIT
                        ? CountRaceUnits(kSettings.Enum<UnitRaceType>("RaceType"))
                        : kSettings.Int("Count");
  // Checked before the map is touched: a row with bad settings leaves no half-made goal and adds
  // nothing to the total points.
  if (!kSettings.Complete()) return GS_Debug::LogError("Achivement Config Error ", kRow._iID);

  LC_Achivement_Base& kAchivement = m_kAchivementMap[kRow._iID];
  kAchivement.m_iAchivementID = kRow._iID;
  kAchivement.m_iIntegralValue = kRow._iIntegralReward;
  kAchivement.m_kProcessState.y = iTarget;
  kAchivement.m_kProgress = kProgress;
  m_iTotalIntegral += kRow._iIntegralReward;
}

void LC_AchivementManager::_loadIntegralConfig() {
  // Emptied before the file is sought. If the file or its element is missing, the list stays empty
  // and points grant no magic force.
  m_kIntegralConfigList.clear();
  UT_PrefabPoolManager* kPools = UT_PrefabPoolManager::Instance();
  const auto kFile = kPools ? kPools->AllocShared<platform::XmlFile>(PT_XML, "AchivementIntegralConfig") : nullptr;
  if (!kFile) return GS_Debug::LogError("Achivement integral xml config is null.");
  const platform::Element kLevels = kFile->root.child("contentConfig");
  if (!kLevels) return GS_Debug::LogError("Can not found achivement integral xml 'contentConfig' config.");
  // The numbers are copied out, so the file need not be kept. The levels may stand in any order,
  // since RecomputeWorldStatus tests each one by itself.
  for (const platform::Element& kLevel : kLevels.children())
    m_kIntegralConfigList.push_back({UT_Math::ParseInt(kLevel.attribute("id")),
                                     UT_Math::ParseInt(kLevel.attribute("AchivementIntegral")),
                                     UT_Math::ParseInt(kLevel.attribute("MagicForceReward"))});
}

void LC_AchivementManager::LoadDataFromAsset() {
  for (auto& [iAchivementID, kAchivement] : m_kAchivementMap) {
    const bool bComplete = Player().m_kAsset_Achivement.IsCompleteAchivement(iAchivementID);
    // The record knows only completed goals. One that was reached but not collected goes back to
    // idle here, and the next UpdateLogic finds it again.
    kAchivement.SetStateType(bComplete ? LC_Achivement_Base::ST_COMPLETE : LC_Achivement_Base::ST_IDLE);
    if (bComplete) kAchivement.m_kProcessState.x = kAchivement.m_kProcessState.y;  // nobody asks it again
  }
  _recomputeIntegral();
}

void LC_AchivementManager::_recomputeIntegral() {
  // Counted from zero by state, so a state must be set before this is called, and calling it twice
  // adds nothing twice.
  m_iCurIntegralValue = 0;
  for (const auto& [iAchivementID, kAchivement] : m_kAchivementMap)
    if (kAchivement.GetStateType() == LC_Achivement_Base::ST_COMPLETE)
      m_iCurIntegralValue += kAchivement.CurIntegralValue();
  // The magic force depends on the points just counted, so it has to follow them.
  Player().m_kAsset_WorldArea.RecomputeWorldStatus();
}

void LC_AchivementManager::UpdateLogic() {
  // Counted afresh on each pass, over goals reached now and those still waiting from earlier
  // passes.
  m_iCanCompleteAchivementCount = 0;
  for (auto& [iAchivementID, kAchivement] : m_kAchivementMap) {
    // A server's records may list it as complete without this list having been built anew.
    if (kAchivement.CheckCondition() && !Player().m_kAsset_Achivement.IsCompleteAchivement(iAchivementID)) {
      // Leaving idle makes CheckCondition false from the next pass on, so the notice is not
      // repeated on every update.
      kAchivement.SetStateType(LC_Achivement_Base::ST_CAN_COMPLETE);
      LC_Helper::PushNotify(LC_Asset_Notify::NT_ACHIVEMENT, iAchivementID);
      _pushMessage(kAchivement);
    }
    m_iCanCompleteAchivementCount += kAchivement.GetStateType() == LC_Achivement_Base::ST_CAN_COMPLETE;
  }
}

// Once on this machine, whatever the save.
void LC_AchivementManager::_pushMessage(const LC_Achivement_Base& kAchivement) {
  // The goal's id makes the key, as in "AchivementMessage7" for goal 7. Only the message is held
  // back by it; UpdateLogic has already pushed the notice.
  const std::string kKey = "AchivementMessage" + std::to_string(kAchivement.AchivementID());
  if (platform::settings().has(kKey)) return;
  platform::settings().setInt(kKey, 1);
  const auto [x, y] = kAchivement.GetProcessState();
  LC_MessageManager::Instance()->PushMessage(LC_MessageManager::MT_ACHIVEMENT, "",
                                             UT_Helper::NewVec4Int(kAchivement.AchivementID(), x, y, 0));
}

bool LC_AchivementManager::StandAlone_CompleteAchivement(int iAchivementID) {
  const auto Refuse = [&](const char* kWhy) {
    GS_Debug::LogError(kWhy, iAchivementID);
    return false;
  };
  // The record is asked as well as the state further down, because the two can differ until
  // LoadDataFromAsset has run.
  if (Player().m_kAsset_Achivement.IsCompleteAchivement(iAchivementID)) return Refuse("Can't Complete Achivement ");
  LC_Achivement_Base* kAchivement = GetAchivement(iAchivementID);
  if (!kAchivement) return Refuse("Can't Find Achivement ");
  const auto* kRow = Tables().m_kCSVAchivementConfig.GetEntryPtr(iAchivementID);
  if (!kRow) return Refuse("Can't find Achivement Config ");
  // A goal not yet reached is turned down without a log entry. All refusals stand above the
  // reward, so a refused call grants nothing.
  if (kAchivement->GetStateType() != LC_Achivement_Base::ST_CAN_COMPLETE) return false;

  // A goal without a reward skips this and still completes with its points.
  if (const ContentList kRewards = LC_Helper::ParseOptionalContents(kRow->_kReward); !kRewards.empty()) {
    LC_Helper::RewardVec4List(kRewards);
    LC_ScreenCalls::Instance().ShowRewardList(kRewards);
  }
  // The state comes before the count, which goes by states: with 120 points, a goal worth 10 gives
  // 130 only if it is already complete.
  kAchivement->SetStateType(LC_Achivement_Base::ST_COMPLETE);
  _recomputeIntegral();
  // The record is what lasts: without this entry the next LoadDataFromAsset would set the goal
  // back to idle, and its reward could be collected again.
  Player().m_kAsset_Achivement.AddCompleteAchivement(iAchivementID);
  return true;
}

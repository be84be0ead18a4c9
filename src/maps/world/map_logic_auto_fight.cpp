// A rebellion that the troop fights alone: the outcome is worked out when it begins, and costs and pays only when the
// player accepts a win.
#include "core/tables/game_data.h"
#include "maps/world/map_logic_main_map.h"
#include "maps/world/world_tick.h"
#include "platform/ground/basics/random.h"
#include "playerdata/records/asset_manager.h"
#include "playerdata/rules/economy.h"
#include "playerdata/rules/rewards.h"
#include "ui/framework/ui_manager.h"

#include <algorithm>

using namespace platform;

namespace {

// Of the rebels' standard strength: against 1000, a troop of 800 is enough.
constexpr float SHARE_OF_STRENGTH_TO_WIN = 0.8f;
constexpr int UNITS_OF_STANDARD_TROOP = 6;
constexpr float LOOT_PART_OF_PRICE = 0.5f;
constexpr int LOOT_COUNT = 10;

// When the shown losses are complete, as a part of the shown fight.
constexpr float ROUT_EARLIEST = 0.6f, ROUT_LATEST = 0.9f;
constexpr float LOSSES_EARLIEST = 0.07f, LOSSES_LATEST = 0.15f, LOSSES_LIMIT = 0.95f;  // times a type's place

int StockOf(int iUnitTypeID) { return static_cast<int>(Player().m_kAsset_Unit.GetUnitCount(iUnitTypeID)); }

// Each unit type faces an equal share of the rebels.
float LossRate(int64_t iOwnStrength, int iShareOfRebels) {
  // The tests run upwards, each relying on the ones before. Against a share of 100, a strength of
  // 79 loses all units, 90 half, 110 a fifth and 130 none.
  const auto fOwn = static_cast<float>(iOwnStrength), fRebels = static_cast<float>(iShareOfRebels);
  if (fOwn < fRebels * 0.8f) return 1;
  if (fOwn < fRebels) return 0.5f;
  if (fOwn < fRebels * 1.2f) return 0.2f;
  return 0;
}

const CF_RebelDifficultConfig::DataEntry* PayRowOrLog(int iRebelDifficultID) {
  return Tables().m_kCSVRebelDifficultConfig.NeedEntry(iRebelDifficultID, "Can't Find Rebel Difficult Config ");
}

}  // namespace

void LC_MapLogic_MainMap::_beginAutoFight(int iWorldAreaID, int iRebelDifficultID) {
  // Cleared before the lookup, so an unknown difficulty leaves no older result pending.
  m_kAutoFightResult.ReUse();
  const auto* kRow =
    Tables().m_kCSVRebelDifficultConfig.NeedEntry(iRebelDifficultID, "Can't find rebel difficult config ");
  if (!kRow) return;
  m_kAutoFightResult.m_bInAutoFight = true;
  m_kAutoFightResult.m_iWorldAreaID = iWorldAreaID;
  m_kAutoFightResult.m_iRebelDifficultID = iRebelDifficultID;

  const LC_Asset_Troop& kTroop = Player().m_kAsset_Troop;
  kTroop.GetAllTroopUnitTypeIDList(m_kAllTroopUnitTypeIDList);
  const float fNeeded = static_cast<float>(kRow->_iStandardMC) * SHARE_OF_STRENGTH_TO_WIN;
  // An empty troop must lose here, because _winAutoFight divides by the number of types.
  if (m_kAllTroopUnitTypeIDList.empty() || static_cast<float>(kTroop.GetCurrentMC()) < fNeeded) _loseAutoFight();
  else _winAutoFight(kRow->_iStandardMC);
}

void LC_MapLogic_MainMap::_loseAutoFight() {
  // The whole stock is listed as fallen, but only for the show: _acceptAutoFight drops a lost
  // fight before any unit is taken.
  for (int iUnitTypeID : m_kAllTroopUnitTypeIDList)
    m_kAutoFightResult.m_kUnitCasualtyResult[iUnitTypeID] = {StockOf(iUnitTypeID),
                                                             gameRandom().real(ROUT_EARLIEST, ROUT_LATEST)};
}

// The weakest types are seen to fall first.
void LC_MapLogic_MainMap::_winAutoFight(int iRebelStrength) {
  m_kAutoFightResult.m_bFightWin = true;
  // Sorts the shared list in place, since the position decides when a type falls. Types of equal
  // strength keep their order.
  std::ranges::stable_sort(m_kAllTroopUnitTypeIDList, {}, LC_Helper::ComputeUnitMCFromAsset);
  // Whole numbers: 1000 among three types makes 333 for each.
  const int iShareOfRebels = iRebelStrength / static_cast<int>(m_kAllTroopUnitTypeIDList.size());
  float fPlace = 0;
  for (int iUnitTypeID : m_kAllTroopUnitTypeIDList) {
    // Counts from 1, as place 0 would make the first type fall at the very start.
    ++fPlace;
    const int iStock = StockOf(iUnitTypeID);
    // Multiplied in 64 bits, and before the division, so that little is lost to rounding. Ten
    // units of strength 50 make 500 / 6 = 83; against a share of 100 that is a loss rate of 0.5,
    // so 5 of them die.
    const int64_t iStrength =
      int64_t{iStock} * LC_Helper::ComputeUnitMCFromAsset(iUnitTypeID) / UNITS_OF_STANDARD_TROOP;
    const int iDead = cut<int>(LossRate(iStrength, iShareOfRebels) * static_cast<float>(iStock));
    // Place 1 falls between 0.07 and 0.15 of the fight, place 3 between 0.21 and 0.45. From place
    // 7 on the upper end passes 1, and the limit keeps the fall within the fight.
    const float fSpeed = gameRandom().real(fPlace * LOSSES_EARLIEST, fPlace * LOSSES_LATEST);
    m_kAutoFightResult.m_kUnitCasualtyResult[iUnitTypeID] = {iDead, std::min(fSpeed, LOSSES_LIMIT)};
  }
}

void LC_MapLogic_MainMap::_acceptAutoFight() {
  // A lost or absent fight is only forgotten: nothing is taken and nothing paid.
  if (!m_kAutoFightResult.m_bInAutoFight || !m_kAutoFightResult.m_bFightWin) return m_kAutoFightResult.ReUse();
  const auto kArea = Player().m_kAsset_WorldArea.GetAreaEntry(m_kAutoFightResult.m_iWorldAreaID);
  // The land must still be in rebellion when the player accepts, otherwise neither losses nor
  // rewards are settled.
  if (!kArea || !kArea->m_bIsRebel) return;

  // Losses come first, because they refill the list of unit types that the experience is shared
  // over. The result screen opens last, when records and rewards are complete.
  _takeAutoFightLosses();
  _grantAutoFightRewards();
  _grantAutoFightExperience();
  WorldTick::Liberate(*kArea);
  UI_Manager::Instance()->HideUISystem(UI_SYSTEM_FIGHTCONFIRM, /*bUnload=*/false);
  UI_Manager::Instance()->ShowUISystem(UI_SYSTEM_FIGHTRESULT);
}

void LC_MapLogic_MainMap::_takeAutoFightLosses() {
  _clearTroopRecords();
  // Read anew, as the troop may differ from the one that began the fight. A type without a
  // casualty entry loses nobody.
  Player().m_kAsset_Troop.GetAllTroopUnitTypeIDList(m_kAllTroopUnitTypeIDList);
  for (int iUnitTypeID : m_kAllTroopUnitTypeIDList) {
    const auto* kCasualty = m_kAutoFightResult.m_kUnitCasualtyResult.find(iUnitTypeID);
    const int iStock = StockOf(iUnitTypeID), iDead = kCasualty ? kCasualty->m_iUnitDeadCount : 0;
    // Both counts hold the stock from before the reduction below; the dead are recorded apart.
    _addTroopRecord({.m_iUnitTypeID = iUnitTypeID,
                     .m_eStateType = LC_TroopRecordEntry::ST_ACTIVE,
                     .m_iCurrentCount = iStock,
                     .m_iMaxCount = iStock,
                     .m_iDeadInAction = iDead});
    Player().m_kAsset_Unit.ReduceUnitCount(iUnitTypeID, static_cast<uint32_t>(iDead));
  }
}

void LC_MapLogic_MainMap::_grantAutoFightRewards() {
  // Emptied before the lookups, so a missing row can't leave the rewards of an earlier fight on
  // the result screen.
  m_kPickedRewardList.clear();
  m_kVictoryBaseCashRewardList.clear();
  m_kVictoryOtherRewardList.clear();
  const auto* kArea = Tables().m_kCSVWorldAreaConfig.GetEntryPtr(m_kAutoFightResult.m_iWorldAreaID);
  const auto* kRebels = kArea ? PayRowOrLog(m_kAutoFightResult.m_iRebelDifficultID) : nullptr;
  if (!kRebels) return;
  // Only the loot is reduced: a price of 200 gives loot worth 100, while the base cash and the
  // other rewards below are given the full price.
  const float fLootPrice = static_cast<float>(kRebels->_iPrice) * LOOT_PART_OF_PRICE;
  LC_Helper::GenerateContentInRewardConfig(kRebels->_iDropRewardConfigID, kArea->_iRaceType, fLootPrice, LOOT_COUNT,
                                           m_kPickedRewardList);
  LC_Helper::RewardVec4List(m_kPickedRewardList);
  _rewardBaseCash(kRebels->_iPrice, CASH_SHARE_OF_AUTO_FIGHT);
  _rewardOther(kRebels->_iVictoryOtherRewardConfigID, kArea->_iRaceType, kRebels->_iPrice);
}

void LC_MapLogic_MainMap::_grantAutoFightExperience() {
  m_iVictoryRewardAttributeEXP = m_iVictoryRewardHeroEXP = 0;
  const auto* kRebels = PayRowOrLog(m_kAutoFightResult.m_iRebelDifficultID);
  if (!kRebels) return;
  for (int iUnitTypeID : m_kAllTroopUnitTypeIDList) {
    // Computed inside the loop, so an empty list never divides by zero. With 300 points and four
    // types, each gets 75; the hero's experience below is paid once and undivided.
    const float fShare = 1 / static_cast<float>(m_kAllTroopUnitTypeIDList.size());
    _rewardAttributeEXP(iUnitTypeID, cut<int>(static_cast<float>(kRebels->_iVictoryAttributeEXP) * fShare));
  }
  _rewardHeroEXP(kRebels->_iVictoryHeroEXP);
}

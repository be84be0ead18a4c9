// What a victory pays, the same in battles and in automatic fights.
#include "core/shared/protocol_enums.h"
#include "maps/logic/map_logic_base.h"
#include "platform/ground/basics/random.h"
#include "playerdata/records/asset_manager.h"
#include "playerdata/rules/economy.h"
#include "playerdata/rules/rewards.h"

#include <algorithm>

namespace {
constexpr float CASH_PART_OF_PRICE = 0.25f;
constexpr int OTHER_REWARD_COUNT = 3;
}  // namespace

// For a price of 1000 the budget is 250. With shares of 0.1 to 0.6, salt is drawn between 25 and
// 150; if it comes to 100, sulfur is drawn between 15 and 90 from the 150 left, and acid takes the
// rest.
void LC_MapLogicBase::_rewardBaseCash(int iPrice, CashShare kShare) {
  m_kVictoryBaseCashRewardList.clear();
  float fBudget = static_cast<float>(iPrice) * CASH_PART_OF_PRICE;
  for (const CashType eCash : {CT_SALT, CT_SULFUR, CT_ACID}) {
    const float fUnitPrice = LC_Helper::GetVecTypePrice(VT_CASH, eCash);
    const float fShare =
      eCash == CT_ACID ? fBudget : platform::gameRandom().real(kShare.m_fLeast * fBudget, kShare.m_fMost * fBudget);
    const int iCount = LC_Helper::CountForValue(std::max(fShare, 1.0f), fUnitPrice);
    m_kVictoryBaseCashRewardList.push_back(UT_Helper::NewVec4Int(VT_CASH, eCash, 0, iCount));
    // Takes off what the counted units are worth and not the share drawn, so that any difference
    // from rounding passes to the next kind.
    fBudget -= fUnitPrice * static_cast<float>(iCount);
  }
  LC_Helper::RewardVec4List(m_kVictoryBaseCashRewardList);
}

void LC_MapLogicBase::_rewardOther(int iRewardConfigID, int iRaceType, int iPrice) {
  m_kVictoryOtherRewardList.clear();
  LC_Helper::GenerateContentInRewardConfig(iRewardConfigID, iRaceType, static_cast<float>(iPrice), OTHER_REWARD_COUNT,
                                           m_kVictoryOtherRewardList);
  LC_Helper::RewardVec4List(m_kVictoryOtherRewardList);
}

// Adds to the victory's sum without resetting it, so it can be called for one unit type after
// another.
void LC_MapLogicBase::_rewardAttributeEXP(int iUnitTypeID, int iEXP) {
  Player().m_kAsset_Unit.AddUnitAttributeEXP(iUnitTypeID, iEXP);
  _addTroopRewardAttributeEXP(iUnitTypeID, iEXP);
  m_iVictoryRewardAttributeEXP += iEXP;
}

void LC_MapLogicBase::_rewardAttributeEXPByKills(int iEXP) {
  // Starts the sum afresh, so a fight without kills ends with 0 and pays nobody.
  m_iVictoryRewardAttributeEXP = 0;
  int iAllKills = 0;
  for (const auto& [iUnitTypeID, kRecord] : m_kUnitTroopRecordEntries) iAllKills += kRecord->m_iKillInAction;
  if (iAllKills < 1) return;
  for (int iUnitTypeID : m_kUnitTroopRecordList) {
    // With 300 to share and kills of 3, 1 and 0, the types get 225, 75 and 0.
    const float fPart =
      static_cast<float>(GetTroopRecordEntry(iUnitTypeID)->m_iKillInAction) / static_cast<float>(iAllKills);
    _rewardAttributeEXP(iUnitTypeID, platform::cut<int>(static_cast<float>(iEXP) * fPart));
  }
}

void LC_MapLogicBase::_rewardHeroEXP(int iEXP) {
  // Notes what AddFightHeroEXP returns, which need not be iEXP, and replaces the earlier value
  // where attribute experience is summed.
  m_iVictoryRewardHeroEXP = Player().m_kAsset_Hero.AddFightHeroEXP(iEXP);
}

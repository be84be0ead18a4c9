/*
 * Trades cash with the market in fixed batches, runs three mini games and pays out the
 * advertisement reward. The market commands move cash both ways between the player's and the
 * market's stock, then tell the market screen and send a report. The dice and slot games take
 * their price first, draw the result, pay a win and send the outcome to the scene. All changes are
 * local and need stand-alone mode, which is checked before anything is taken or given.
 */
#include "playerdata/commands/logic_command.h"

#include "core/debug/debug.h"
#include "core/helpers/lists.h"
#include "core/shared/protocol_enums.h"
#include "core/shared/shared_rules.h"
#include "core/shared/vectors.pb.h"
#include "core/tables/cell_text.h"
#include "platform/ground/basics/random.h"
#include "playerdata/commands/command_support.h"
#include "playerdata/messages/screen_calls.h"
#include "playerdata/rules/economy.h"
#include "playerdata/rules/rewards.h"

#include <algorithm>

using namespace Command;

namespace {

// Both directions of a trade move exactly this many of the chosen cash type, so the stock checks
// and the transfers must all use it.
constexpr uint64_t BATCH = LC_Helper::MARKET_CASH_BASE_COUNT;

const LC_Asset_Market::DataEntry* MarketEntry(int iCashType) {
  const auto* kEntry = Player().m_kAsset_Market.GetCashEntry(iCashType);
  if (!kEntry) GS_Debug::LogError("Can't find cash entry");
  return kEntry;
}

void NotifyTrade(LC_GameEvent::GameEventType eEvent, int iCashType, uint64_t ullCount) {
  LC_GameEvent kEvent(eEvent);
  // The event's vector holds ints, so a larger amount is capped for display: 3,000,000,000 is
  // announced as 2,147,483,647. The balances themselves keep the full 64-bit amount.
  const int iCount = static_cast<int>(std::min<uint64_t>(ullCount, INT32_MAX));
  kEvent.VariableMap().SetVec4Int("AddContent", UT_Helper::NewVec4Int(VT_CASH, iCashType, 0, iCount));
  LC_ScreenCalls::Instance().NotifyGameEvent(UI_SYSTEM_MARKET, kEvent, false);
}

void ReportTrade(const char* kEventName, int iCashType) {
  Report(kEventName, {{"CashType", iCashType}, {"CashCount", static_cast<int64_t>(BATCH), UT_ReportManager::PK_ULONG}});
}

// Takes the price and one of the plays left.
bool PayForPlay(int iPrice, int& iPlaysLeft) {
  // A negative price counts as 0; cast directly to unsigned, -1 would become a price nobody could
  // pay.
  const uint64_t ullPrice = static_cast<uint64_t>(std::max(iPrice, 0));
  // All checks come before the deduction, so a refused play costs neither coins nor a play. The
  // counter is a reference into the mini game's data, so the decrement below stays there.
  if (iPlaysLeft < 1 || Player().m_kAsset_Cash.GetCash(CT_COIN) < ullPrice || !IsStandAlone()) return false;
  Player().m_kAsset_Cash.ReduceCash(CT_COIN, ullPrice);
  --iPlaysLeft;
  return true;
}

// A draw below 0.5 loses; 0.5 itself wins.
bool DrawIsWon() { return !(platform::gameRandom().real(0, 1) < 0.5f); }

}  // namespace

void LC_LogicCommand::Command_Market_BuyCash(int iCashType) {
  LC_Asset_Market& kMarket = Player().m_kAsset_Market;
  const auto* kEntry = MarketEntry(iCashType);
  // The market must hold a full batch, and a cash type whose price is not above zero is not traded
  // at all.
  if (!kEntry || kEntry->m_ullCashCount < BATCH || !(LC_Helper::GetVecTypePrice(VT_CASH, iCashType) > 0)) return;
  const uint64_t ullPrice = LC_Helper::MarketBatchPrice(iCashType, kEntry->m_fCashBuyPriceRate);
  if (Player().m_kAsset_Cash.GetCash(CT_COIN) < ullPrice || !IsStandAlone()) return;
  // The coins must be gone before the cash is added: if the reduction reports failure, the command
  // ends with nothing handed over.
  if (!Player().m_kAsset_Cash.ReduceCash(CT_COIN, ullPrice)) return;
  Player().m_kAsset_Cash.AddCash(iCashType, BATCH);
  // The price goes into the market's own coin stock, which limits what Command_Market_SellCash can
  // pay out later.
  kMarket.AddCashCount(CT_COIN, ullPrice);
  kMarket.ReduceCashCount(iCashType, BATCH);
  NotifyTrade(LC_GameEvent::ET_MARKET_BUY_CASH, iCashType, BATCH);
  ReportTrade("BuyCashInMarket", iCashType);
}

void LC_LogicCommand::Command_Market_SellCash(int iCashType) {
  LC_Asset_Market& kMarket = Player().m_kAsset_Market;
  const auto* kEntry = MarketEntry(iCashType);
  if (!kEntry || Player().m_kAsset_Cash.GetCash(iCashType) < BATCH ||
      !(LC_Helper::GetVecTypePrice(VT_CASH, iCashType) > 0))
    return;
  const uint64_t ullPayment = LC_Helper::MarketBatchPrice(iCashType, kEntry->m_fCashSellPriceRate);
  // Here the market is the payer, so its coin stock must cover the whole payment; there is no
  // partial sale.
  if (kMarket.GetCashCount(CT_COIN) < ullPayment || !IsStandAlone()) return;
  if (!Player().m_kAsset_Cash.ReduceCash(iCashType, BATCH)) return;
  Player().m_kAsset_Cash.AddCash(CT_COIN, ullPayment);
  kMarket.AddCashCount(iCashType, BATCH);
  kMarket.ReduceCashCount(CT_COIN, ullPayment);
  // The player receives coins, so the event names coins and the payment, while the report below
  // names the type that was sold.
  NotifyTrade(LC_GameEvent::ET_MARKET_SELL_CASH, CT_COIN, ullPayment);
  ReportTrade("SellCashInMarket", iCashType);
}

void LC_LogicCommand::Command_MiniGame_SacrificeUnit(int iUnitTypeID) {
  if (Player().m_kAsset_Unit.GetUnitCount(iUnitTypeID) == 0 || !IsStandAlone()) return;
  const auto* kRow = Tables().m_kCSVFormulaConfig.NeedEntry(iUnitTypeID, "Can't Find Formula Config ");
  if (!kRow) return;
  const ContentVector kPicked = UT_Helper::RandomPick(UT_Helper::ParseVector4IntList(kRow->_kCompositeCost));
  // A pick that is missing or has no kind ends the command here, before the unit is taken.
  if (!kPicked || KindOf(kPicked) == VT_NONE) return;
  // The configured count is scaled by a random factor from 0.1 to 2.0 and cut to a whole number,
  // but never below 1: 3 times 0.1 gives 0.3, is cut to 0 and raised to 1.
  kPicked->set_w(
    std::max(1, platform::cut<int>(static_cast<float>(CountOf(kPicked)) * platform::gameRandom().real(0.1f, 2.0f))));
  const auto kRewards = std::make_shared<ContentList>(ContentList{kPicked});
  LC_Helper::RewardVec4List(*kRewards);
  Player().m_kAsset_Unit.ReduceUnitCount(iUnitTypeID, 1);

  LC_GameEvent kEvent(LC_GameEvent::ET_MINIGAME_SACRIFICE_RESULT);
  kEvent.VariableMap().SetVec4IntList("ContentList", kRewards);
  NotifyScene(kEvent);
}

void LC_LogicCommand::Command_MiniGame_Dice(int iBowlIndex) {
  LC_Asset_MiniGame& kGame = Player().m_kAsset_MiniGame;
  if (!PayForPlay(kGame.m_iDice_PlayPrice, kGame.m_iDice_PlayLeftCount)) return;
  const bool bWon = DrawIsWon();
  // Bowls are numbered 0 to 2. The two that were not picked are shuffled, so that a lost play does
  // not always show the die in the same place: with bowl 1 picked, 0 and 2 remain in random order.
  std::vector<int> kOthers = {0, 1, 2};
  std::erase(kOthers, iBowlIndex);
  UT_Helper::ShuffleList(kOthers);

  LC_GameEvent kEvent(LC_GameEvent::ET_MINIGAME_DICE_RESULT);
  const auto SetBowl = [&](int iBowl, bool bDie) {
    kEvent.VariableMap().SetBool("Bowl_" + std::to_string(iBowl), bDie);
  };
  kEvent.VariableMap().SetInt("PickedBowl", iBowlIndex);
  kEvent.VariableMap().SetBool("Result", bWon);
  // Exactly one bowl gets the die: the picked one on a win, otherwise the first of the shuffled
  // others.
  SetBowl(kOthers[0], !bWon);
  SetBowl(kOthers[1], false);
  SetBowl(iBowlIndex, bWon);
  // A reward of zero or less pays nothing, which also keeps a negative value from turning into a
  // huge unsigned one. The event still reports the win.
  if (bWon && kGame.m_iDice_PlayReward > 0)
    Player().m_kAsset_Cash.AddCash(CT_COIN, static_cast<uint64_t>(kGame.m_iDice_PlayReward));
  NotifyScene(kEvent);
}

void LC_LogicCommand::Command_MiniGame_SlotMachine() {
  LC_Asset_MiniGame& kGame = Player().m_kAsset_MiniGame;
  // This must come before the payment: the draw below needs at least one entry, and the player
  // must not pay for an empty machine.
  if (kGame.m_kSlotMachine_Content.empty()) return;
  if (!PayForPlay(kGame.m_iSlotMachine_PlayPrice, kGame.m_iSlotMachine_PlayLeftCount)) return;
  const bool bWon = DrawIsWon();
  // On a loss the first entry still travels in the event as "Reward" but is not paid out, so a
  // receiver has to look at "Result" first.
  const ContentVector kPrize =
    bWon ? UT_Helper::RandomPick(kGame.m_kSlotMachine_Content) : kGame.m_kSlotMachine_Content.front();
  if (bWon) LC_Helper::RewardVec4(kPrize);

  LC_GameEvent kEvent(LC_GameEvent::ET_MINIGAME_SLOTMACHINE_RESULT);
  kEvent.VariableMap().SetBool("Result", bWon);
  kEvent.VariableMap().SetVec4Int("Reward", kPrize);
  NotifyScene(kEvent);
}

void LC_LogicCommand::Command_RecvAdvertisementAward() {
  const uint32_t uiCoins = Player().m_kAsset_Advertisement.RewardCoinCount();
  if (uiCoins == 0 || !IsStandAlone()) return;
  Player().m_kAsset_Cash.AddCash(CT_COIN, uiCoins);
  // Clearing the count is what keeps a second call from paying the same coins again.
  Player().m_kAsset_Advertisement.ClearRewardCoin();
}

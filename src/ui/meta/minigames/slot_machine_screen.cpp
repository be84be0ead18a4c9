/*
 * Shows the plays left, sends the play command and hands its outcome to the reels. A press only
 * sends the command; PlayGameResultEffect starts the reels. Meanwhile frame() compares coins and
 * plays with the record on each tick and sets the button to match.
 */
#include "ui/meta/minigames/slot_machine_screen.h"

#include "core/shared/protocol_enums.h"
#include "platform/ground/description/class_registration.h"
#include "playerdata/commands/logic_command.h"
#include "playerdata/records/asset_manager.h"
#include "ui/framework/shell/interface_model.h"

PLATFORM_CLASS(UI_Sys_MiniGame_SlotMachine)

namespace {

constexpr float TICK_SECONDS = 0.2f;

}  // namespace

void UI_Sys_MiniGame_SlotMachine::_initUI() {
  m_kAvatar_Character->CreateVisibleData(LC_Helper::FT_FRIEND_LOCAL);
  m_kLotteryMachine->Init(Player().m_kAsset_MiniGame.m_kSlotMachine_Content);
  m_kTick.Start(TICK_SECONDS);
  // Done at once, so that count and button are right before the first tick.
  _updateGameCondition();
}

void UI_Sys_MiniGame_SlotMachine::_clearUI() {
  m_kAvatar_Character->DestoryVisibleData();
  m_kLotteryMachine->UnInit();
}

void UI_Sys_MiniGame_SlotMachine::frame() {
  if (m_kTick.IsDue()) _updateGameCondition();
}

void UI_Sys_MiniGame_SlotMachine::_updateGameCondition() {
  const LC_Asset_MiniGame& kGame = Player().m_kAsset_MiniGame;
  // Compares by value even if one side is unsigned, where a plain >= could turn -1 into a huge
  // number.
  const bool bCanPay = std::cmp_greater_equal(Player().m_kAsset_Cash.GetCash(CT_COIN), kGame.m_iSlotMachine_PlayPrice);
  m_kText_PlayLeftCount->text = std::to_string(kGame.m_iSlotMachine_PlayLeftCount);
  m_kBtn_Play->pressable = bCanPay && kGame.m_iSlotMachine_PlayLeftCount >= 1;
}

void UI_Sys_MiniGame_SlotMachine::OnBtn_Play() {
  // The button's state does not depend on the reels, so a press during a run is dropped here.
  if (!m_kLotteryMachine->Running()) LC_LogicCommand::Command_MiniGame_SlotMachine();
}

void UI_Sys_MiniGame_SlotMachine::PlayGameResultEffect(bool bResult, const ContentVector& kRewardContent) {
  if (bResult) m_kLotteryMachine->Run({kRewardContent, kRewardContent, kRewardContent});
  else m_kLotteryMachine->Run();
}

// The slot machine. Its command decides and pays at once; the reels start only when the result arrives, and show it.
// The plays left are never refilled, so they are shown, and without any the button is off.
#pragma once

#include "platform/widgets/controls.h"
#include "ui/framework/map_screen.h"
#include "ui/framework/watch.h"
#include "ui/meta/minigames/lottery_machine.h"

class RD_Avatar_UIModel;

class UI_Sys_MiniGame_SlotMachine : public UI_PanelScreen {
public:
  void OnBtn_Play();
  void PlayGameResultEffect(bool bResult, const ContentVector& kRewardContent);
  void OnLotteryComplete(ContentList /*kResult*/) {}  // the prize was given long before
  void frame() override;

  platform::Ref<platform::PushButton> m_kBtn_Play;
  platform::Ref<platform::Label> m_kText_PlayLeftCount;
  platform::Ref<RD_Avatar_UIModel> m_kAvatar_Character;
  platform::Ref<UI_Com_LotteryMachine> m_kLotteryMachine;
  BOOST_DESCRIBE_CLASS(UI_Sys_MiniGame_SlotMachine, (UI_PanelScreen),
                       (m_kBtn_Play, m_kText_PlayLeftCount, m_kAvatar_Character, m_kLotteryMachine, OnBtn_Play,
                        OnLotteryComplete),
                       (), ())

protected:
  UI_ScreenPlan _plan() const override { return PanelPlan(UI_SYSTEM_MINIGAME_SLOTMACHINE, /*fStaysOpen=*/3); }
  void _initUI() override;
  void _clearUI() override;

private:
  void _updateGameCondition();

  UI_Watch m_kTick;
};

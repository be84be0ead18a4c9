// What the player's rules ask of single screens, answered by the real ones.
#pragma once

#include "playerdata/messages/screen_calls.h"

class UI_ScreenAnswers : public LC_ScreenCalls {
public:
  void NotifyGameEvent(UIType eScreen, const LC_GameEvent& kEvent, bool bOnlyIfVisible) override;
  void HoldTopBarCash(float fSeconds) override;
  void ShowNewFormula(int iFormulaID) override;
  void ShowRewardList(const ContentList& kRewards) override;
  LC_TutorialOverlay* TutorialOverlay() override;
  bool StartTalk(int iTalkID) override;
  std::optional<platform::Vec3> SacrificeAltarPos() override;
  void ShowSacrificeGain(const ContentVector& kContent, platform::Vec3 kScreenPoint) override;
  void ShowDiceResult(int iPickedBowl, bool bWon, std::array<bool, 3> kInBowl) override;
  void ShowSlotMachineResult(bool bWon, const ContentVector& kReward) override;
  bool IsImportantRewardShown() override;
  bool IsMainMenuMaximised() override;
  bool IsFightBriefClosed() override;
  void PlayFightEffect(FightEffect eEffect) override;
  void ShowPickedLoot(const ContentVector& kLoot, platform::Vec3 kScreenPoint) override;
  void SetTalkAfterFightResult(int iTalkID) override;
};

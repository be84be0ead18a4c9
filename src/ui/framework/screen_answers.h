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
  bool IsImportantRewardShown() override;
  bool IsMainMenuMaximised() override;
  bool IsFightBriefClosed() override;
};

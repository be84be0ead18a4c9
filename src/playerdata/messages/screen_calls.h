// What the player's rules ask of single screens. The screens fill it in; without them nothing is shown and the rules
// go on.
#pragma once

#include "core/shared/contents.h"
#include "core/shared/ui_type.h"

#include <memory>

class LC_GameEvent;
class LC_TutorialOverlay;

class LC_ScreenCalls {
public:
  virtual ~LC_ScreenCalls() = default;
  virtual void NotifyGameEvent(UIType /*eScreen*/, const LC_GameEvent& /*kEvent*/, bool /*bOnlyIfVisible*/) {}
  virtual void HoldTopBarCash(float /*fSeconds*/) {}  // its counters stand still for so long
  virtual void ShowNewFormula(int /*iFormulaID*/) {}
  virtual void ShowRewardList(const ContentList& /*kRewards*/) {}

  virtual LC_TutorialOverlay* TutorialOverlay() { return nullptr; }  // none while it is not loaded
  virtual bool StartTalk(int /*iTalkID*/) { return false; }  // in the talk screen; false while that is not loaded
  virtual bool IsImportantRewardShown() { return true; }     // also true while the message screen is not loaded
  virtual bool IsMainMenuMaximised() { return true; }        // also true while it is not loaded
  virtual bool IsFightBriefClosed() { return false; }        // false while the battle's screen is not loaded

  static LC_ScreenCalls& Instance();
  static void Replace(std::unique_ptr<LC_ScreenCalls> kScreens);
};

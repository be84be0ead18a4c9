// What the player's rules ask of single screens. The screens fill it in; without them nothing is shown and the rules
// go on.
#pragma once

#include "core/shared/contents.h"
#include "core/shared/ui_type.h"

#include <array>
#include <memory>
#include <optional>

class LC_GameEvent;
class LC_TutorialOverlay;

class LC_ScreenCalls {
public:
  virtual ~LC_ScreenCalls() = default;
  virtual void NotifyGameEvent(UIType /*eScreen*/, const LC_GameEvent& /*kEvent*/, bool /*bOnlyIfVisible*/) {}
  virtual void HoldTopBarCash(float /*fSeconds*/) {}  // its counters stand still for so long
  virtual void ShowNewFormula(int /*iFormulaID*/) {}
  virtual void ShowRewardList(const ContentList& /*kRewards*/) {}

  enum FightEffect : int { FE_START, FE_WIN, FE_LOSE };
  virtual void PlayFightEffect(FightEffect) {}  // over the battle's screen
  virtual void ShowPickedLoot(const ContentVector& /*kLoot*/, platform::Vec3 /*kScreenPoint*/) {}  // flies to its pack
  virtual void SetTalkAfterFightResult(int /*iTalkID*/) {}  // the result screen, just shown, plays it when it is closed

  // The results of the three games of luck; nothing while the game's screen is not loaded.
  virtual std::optional<platform::Vec3> SacrificeAltarPos() { return std::nullopt; }  // a screen point
  virtual void ShowSacrificeGain(const ContentVector& /*kContent*/, platform::Vec3 /*kScreenPoint*/) {}
  virtual void ShowDiceResult(int /*iPickedBowl*/, bool /*bWon*/, std::array<bool, 3> /*kInBowl*/) {}
  virtual void ShowSlotMachineResult(bool /*bWon*/, const ContentVector& /*kReward*/) {}

  virtual LC_TutorialOverlay* TutorialOverlay() { return nullptr; }  // none while it is not loaded
  virtual bool StartTalk(int /*iTalkID*/) { return false; }  // in the talk screen; false while that is not loaded
  virtual bool IsImportantRewardShown() { return true; }     // also true while the message screen is not loaded
  virtual bool IsMainMenuMaximised() { return true; }        // also true while it is not loaded
  virtual bool IsFightBriefClosed() { return false; }        // false while the battle's screen is not loaded

  static LC_ScreenCalls& Instance();
  static void Replace(std::unique_ptr<LC_ScreenCalls> kScreens);
};

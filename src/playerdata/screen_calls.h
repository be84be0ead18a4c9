// What the player's rules ask of single screens. The screens fill it in; without them nothing is shown and the rules
// go on.
#pragma once

#include "core/contents.h"
#include "ui/framework/ui_type.h"

#include <memory>

class LC_GameEvent;

class LC_ScreenCalls {
public:
  virtual ~LC_ScreenCalls() = default;
  virtual void NotifyGameEvent(UIType /*eScreen*/, const LC_GameEvent& /*kEvent*/, bool /*bOnlyIfVisible*/) {}
  virtual void HoldTopBarCash(float /*fSeconds*/) {}                  // its counters stand still for so long
  virtual void ShowNewFormula(int /*iFormulaID*/) {}
  virtual void ShowRewardList(const ContentList& /*kRewards*/) {}

  static LC_ScreenCalls& Instance();
  static void Replace(std::unique_ptr<LC_ScreenCalls> kScreens);
};

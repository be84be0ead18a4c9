// How a screen presents what a command has brought about.
#pragma once

#include "core/shared/contents.h"
#include "platform/motion/motion.h"
#include "ui/framework/ui_node.h"

// An item flies from this widget to the menu's button, cash to its place in the top bar. Other kinds stay, and so does
// everything while that screen is absent.
void FlyContent(const ContentVector& kContent, UI_Node kFrom);

// A result that begins after one delay and ends after another. The next one cancels what is left of it; nothing else
// does, not even a pop of its owner. It is a member of the widget that shows the result.
class UI_TimedResult {
public:
  void Play(float fDelay, float fLength, std::function<void()> kBegin, std::function<void()> kEnd);
  void Cancel() { m_kSteps.kill(); }
  ~UI_TimedResult() { Cancel(); }

private:
  platform::MotionChain m_kSteps;
};

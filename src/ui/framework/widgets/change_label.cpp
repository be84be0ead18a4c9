/*
 * Writes a signed change into a label, fades it in and out again, and runs an action at the end.
 */
#include "ui/framework/widgets/change_label.h"

#include "platform/ground/basics/text.h"
#include "platform/motion/widget_motions.h"

using namespace platform;

namespace {

void FlashChange(Label& kLabel, int64_t iChange, std::function<void()> kAtEnd) {
  // Alpha starts at 0, for the fade to raise.
  constexpr Color kGain{0.24f, 0.55f, 0.2f, 0}, kLoss{0.8f, 0.13f, 0.1f, 0};
  kLabel.text = (iChange < 1 ? "-" : "+") + toText(iChange < 1 ? -iChange : iChange);
  kLabel.color = iChange < 1 ? kLoss : kGain;
  // An earlier fade would otherwise work against the new one.
  killMotions(kLabel);
  MotionChain().then(fadeTo(kLabel, 1, 1)).then(fadeTo(kLabel, 0, 2)).whenDone(std::move(kAtEnd));
}

}  // namespace

void ShowChange(Label& kLabel, int64_t iChange) {
  FlashChange(kLabel, iChange, [&kLabel] { kLabel.text.clear(); });
}

void ShowChangeInRow(Label& kLabel, SceneObject& kRow, int64_t iChange, std::function<void()> kAtEnd) {
  constexpr Color kGainOnDark{0.4f, 1, 0.35f, 0}, kLossOnDark{1, 0.35f, 0.3f, 0};
  FlashChange(kLabel, iChange, std::move(kAtEnd));
  // Must follow FlashChange, which sets its own colours.
  kLabel.color = iChange < 1 ? kLossOnDark : kGainOnDark;
  killMotions(kRow);
  // Jumps to 1.2 and springs back to 1.
  kRow.setScale({1.2f, 1.2f, 1.2f});
  scaleTo(kRow, 1, 1).ease(Ease::OutBack);
}

void EndChangeInRow(Label& kLabel, SceneObject& kRow) {
  killMotions(kRow);
  kRow.setScale({1, 1, 1});
  killMotions(kLabel);
  // A fade stopped halfway leaves the label partly transparent, so the colour is reset too.
  kLabel.color = {};
}

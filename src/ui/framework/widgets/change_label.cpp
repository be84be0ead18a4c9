#include "ui/framework/widgets/change_label.h"

#include "platform/ground/system/log.h"
#include "platform/motion/widget_motions.h"

using namespace platform;

void ShowChange(Label& kLabel, int64_t iChange) {
  constexpr Color kGain{0.24f, 0.55f, 0.2f, 0}, kLoss{0.8f, 0.13f, 0.1f, 0};
  kLabel.text = (iChange < 1 ? "-" : "+") + toText(iChange < 1 ? -iChange : iChange);
  kLabel.color = iChange < 1 ? kLoss : kGain;
  killMotions(kLabel);
  MotionChain().then(fadeTo(kLabel, 1, 1)).then(fadeTo(kLabel, 0, 2)).whenDone([&kLabel] { kLabel.text.clear(); });
}

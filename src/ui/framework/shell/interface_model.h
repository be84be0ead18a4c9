// A model that stands in the interface and plays named animations: the clips of its player, by their AnimationName.
#pragma once

#include "platform/motion/clip_player.h"
#include "presentation/models/animation_name.h"

class UI_RDAnimator : public platform::Component {
public:
  void Init();  // as it was authored
  // From the beginning. Without a loop it holds its last moment.
  void PlayAnimation(AnimationName eAnimationName, bool bLoop, float fPlaySpeed);

  platform::Ref<platform::ClipPlayer> m_kVisibleData;
  BOOST_DESCRIBE_CLASS(UI_RDAnimator, (platform::Component), (m_kVisibleData), (), ())
};

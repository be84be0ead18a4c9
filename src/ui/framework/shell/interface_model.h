// A model that stands in the interface. It updates its visible itself, in every frame. The visible sits on a child, so
// that screens may place and turn the model.
#pragma once

#include "platform/ground/objects/component.h"
#include "presentation/models/animation_name.h"

class RD_Visible_Animator;

class UI_RDAnimator : public platform::Component {
public:
  void Init();  // as it was authored
  // From the beginning. Without a loop it holds its last moment, unless its clip loops by itself.
  void PlayAnimation(AnimationName eAnimationName, bool bLoop, float fPlaySpeed);
  void frame() override;

  platform::Ref<RD_Visible_Animator> m_kVisibleData;
  BOOST_DESCRIBE_CLASS(UI_RDAnimator, (platform::Component), (m_kVisibleData), (), ())
};

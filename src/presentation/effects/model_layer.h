// A layer that shows a model: the first clip player or picture sequence on or below it plays the named animation, and
// its colour follows the gradient.
#pragma once

#include "platform/motion/clip_player.h"
#include "presentation/effects/mesh_layers.h"

class RD_GfxLayer_Model : public RD_GfxLayer_Colored {
public:
  void Init() override;
  void Active(float fAnimationLength) override;
  void Deactive() override;
  bool Play(float fTime, bool bAnimationEnd) override;

  platform::MayBeNone<platform::SceneObject> m_kModel;
  std::string m_kAnimName;
  platform::Curve m_kAnimSpeedCurve;
  BOOST_DESCRIBE_CLASS(RD_GfxLayer_Model, (RD_GfxLayer_Colored), (m_kModel, m_kAnimName, m_kAnimSpeedCurve), (), ())

private:
  bool _isColored() const { return m_bUseDiffuseColorGradient && m_kModel; }

  platform::Ref<platform::ClipPlayer> m_kModelAnimator;
  platform::Ref<platform::SpriteSequence> m_kModelSkeletonAnimation;
};

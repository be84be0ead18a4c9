// A layer of particles, from the emitter on its object. They move only by the steps of the effect's time line, whatever
// the layer's own window, and grow and speed up with the effect's scale. After the end of the animation they go on, one
// tick at a time, unless they are to freeze.
#pragma once

#include "platform/motion/emitter.h"
#include "presentation/effects/gfx_layer.h"

class RD_GfxLayer_Particle : public RD_GfxLayerBase {
public:
  void Init() override;
  void Active(float fAnimationLength) override;
  void Deactive() override;
  bool Play(float fTime, bool bAnimationEnd) override;
  void SetTexure(const platform::TextureRef&) {}

  bool m_bFreezeOnAnimationEnd = false;
  BOOST_DESCRIBE_CLASS(RD_GfxLayer_Particle, (RD_GfxLayerBase), (m_bFreezeOnAnimationEnd), (), ())

private:
  void _joinBatch();
  void _scaleParticles(float fScale);
  float _effectScale() const;

  platform::Ref<platform::Emitter> m_kParticleSystem;
  float m_fInitParticleStartSize = 0, m_fInitParticleStartSpeed = 0;
};

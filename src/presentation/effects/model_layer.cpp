/*
 * Runs a model's own animation along with the layer. Init looks up a clip player and a sprite
 * sequence in the model, either of which may be missing. Active starts the named animation on
 * those found, and Play sets their speed and the colour from the phase.
 */
#include "presentation/effects/model_layer.h"

#include "platform/ground/description/class_registration.h"

using namespace platform;

PLATFORM_CLASS(RD_GfxLayer_Model)

void RD_GfxLayer_Model::Init() {
  RD_GfxLayerBase::Init();
  _takeMaterials();
  m_kModelAnimator = m_kModel ? findFirstIn<ClipPlayer>(*m_kModel) : nullptr;
  m_kModelSkeletonAnimation = m_kModel ? findFirstIn<SpriteSequence>(*m_kModel) : nullptr;
}

void RD_GfxLayer_Model::Active(float fAnimationLength) {
  RD_GfxLayerBase::Active(fAnimationLength);
  if (m_kModelAnimator) m_kModelAnimator->restart(m_kAnimName);
  if (m_kModelSkeletonAnimation) m_kModelSkeletonAnimation->setAnimation(0, m_kAnimName, m_bLoop);
}

void RD_GfxLayer_Model::Deactive() {
  RD_GfxLayerBase::Deactive();
  if (_isColored()) _setColor({1, 1, 1, 1});
}

bool RD_GfxLayer_Model::Play(float fTime, bool bAnimationEnd) {
  if (!RD_GfxLayerBase::Play(fTime, bAnimationEnd)) return false;
  // Without a curve that counts, the animation runs at speed 1.
  const float fSpeed = _valueOf(m_kAnimSpeedCurve, 1);
  if (m_kModelAnimator) m_kModelAnimator->speed = fSpeed;
  if (m_kModelSkeletonAnimation) m_kModelSkeletonAnimation->speed = fSpeed;
  if (_isColored()) _setColor(m_kDiffuseColorGradient.at(m_fPhase));
  return true;
}

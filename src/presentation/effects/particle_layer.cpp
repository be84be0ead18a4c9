#include "presentation/effects/particle_layer.h"

#include "core/device/performance_manager.h"
#include "platform/ground/description/class_registration.h"
#include "presentation/complaints.h"

using namespace platform;

PLATFORM_CLASS(RD_GfxLayer_Particle)

namespace {
constexpr float STEP_AFTER_END = 0.03f;
constexpr bool WITH_CHILDREN = true, FROM_START = true;
}  // namespace

// What the emitter was authored with is read once: later it holds scaled values.
void RD_GfxLayer_Particle::Init() {
  RD_GfxLayerBase::Init();
  if (m_kParticleSystem) return;
  m_kParticleSystem = object().find<Emitter>();
  if (!m_kParticleSystem) return RD_Helper::LogErrorOnce("找不到粒子系统");
  m_fInitParticleStartSize = m_kParticleSystem->startSize;
  m_fInitParticleStartSpeed = m_kParticleSystem->startSpeed;
  if (m_bDynamicBatach) _joinBatch();
}

void RD_GfxLayer_Particle::_joinBatch() {
  Emitter& kEmitter = *m_kParticleSystem;
  if (kEmitter.materials.empty() || !kEmitter.materials[0]) return;
  if (!UT_PerformanceManager::IsValideParticleSystemOriginSortingOrder(kEmitter.order)) return;
  kEmitter.order = UT_PerformanceManager::Instance()->ComputeParticleSystemBatchSortingOrder(
    kEmitter.order, kEmitter.materials[0]->id());
}

void RD_GfxLayer_Particle::Active(float fAnimationLength) {
  RD_GfxLayerBase::Active(fAnimationLength);
  if (!m_kParticleSystem) return;
  _scaleParticles(_effectScale());
  m_kParticleSystem->advance(0, WITH_CHILDREN, FROM_START);
}

void RD_GfxLayer_Particle::Deactive() {
  RD_GfxLayerBase::Deactive();
  if (m_kParticleSystem) _scaleParticles(1);
}

bool RD_GfxLayer_Particle::Play(float fTime, bool bAnimationEnd) {
  if (!m_kParticleSystem) return true;
  float fStep = fTime - m_fLastPlayTime;
  RD_GfxLayerBase::Play(fTime, bAnimationEnd);
  _scaleParticles(_effectScale());
  if (fStep <= 0 && bAnimationEnd && !m_bFreezeOnAnimationEnd) fStep = STEP_AFTER_END;
  if (fStep > 0) m_kParticleSystem->advance(fStep, WITH_CHILDREN, !FROM_START);
  return true;
}

float RD_GfxLayer_Particle::_effectScale() const { return object().parent() ? object().parent()->worldScale().x : 1; }

void RD_GfxLayer_Particle::_scaleParticles(float fScale) {
  m_kParticleSystem->startSize = fScale * m_fInitParticleStartSize;
  m_kParticleSystem->startSpeed = fScale * m_fInitParticleStartSpeed;
}

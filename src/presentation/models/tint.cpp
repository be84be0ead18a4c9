/*
 * Swaps the drawable's first material for a clone while a pulse runs, and writes the curve's
 * strength into the clone on Update. Init comes first and makes the clone. To start a pulse, a
 * caller calls ReUse, then fills the public fields and the curve.
 */
#include "presentation/models/tint.h"

#include "core/shared/time_manager.h"

using namespace platform;

namespace {
constexpr std::string_view MULTIPLY = "_TintColor", ADDITION = "_AdditionColor";
constexpr float IDLE_BELOW = 0.01f;  // start time or length
}  // namespace

void RD_TintColorData::Init(Drawable& kMeshRender, const MaterialRef& kMaterial) {
  m_iPriority = 0;
  m_kMeshRender = kMeshRender;
  m_kMaterialOriginal = kMaterial;
  m_kMaterialClone = kMaterial->copy();
}

void RD_TintColorData::ReUse() {
  m_iPriority = 0;
  m_fStartPlayedTime = 0;
  m_fTotalPlayedTime = 0;
  m_kMultiplyColor = NO_MULTIPLY;
  m_kAdditionColor = NO_ADDITION;
  m_k1DCurveData.clear();
  if (!m_kMaterialClone) return;
  m_kMaterialClone->set(MULTIPLY, NO_MULTIPLY);
  m_kMaterialClone->set(ADDITION, NO_ADDITION);
  _show(m_kMaterialOriginal);
}

void RD_TintColorData::Update() {
  if (m_fStartPlayedTime < IDLE_BELOW || m_fTotalPlayedTime < IDLE_BELOW) return;
  const float fTime = UT_TimeManager::ProcessTime() - m_fStartPlayedTime;
  // A start time still ahead ends the pulse too. The check also keeps the curve's argument from 0
  // to just below 1: 0.3 s into 0.4 s reads it at 0.75.
  if (fTime < 0 || fTime >= m_fTotalPlayedTime) return ReUse();

  _show(m_kMaterialClone);
  const float k = m_k1DCurveData.at(fTime / m_fTotalPlayedTime);
  const Color kStrength{k, k, k, k};
  if (m_kMultiplyColor != NO_MULTIPLY) m_kMaterialClone->set(MULTIPLY, m_kMultiplyColor * kStrength);
  if (m_kAdditionColor != NO_ADDITION) m_kMaterialClone->set(ADDITION, m_kAdditionColor * kStrength);
}

void RD_TintColorData::_show(const MaterialRef& kMaterial) {
  if (m_kMeshRender && !m_kMeshRender->materials.empty()) m_kMeshRender->materials[0] = kMaterial;
}

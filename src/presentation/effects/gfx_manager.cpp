/*
 * Holds the running effects in a list sorted by id and steps them at a limited rate. Update drops
 * those whose life is over or whose object is gone. Each removal takes the entry out of the list
 * first and calls _takeBack afterwards, so an effect being deactivated can no longer be found by
 * its id.
 */
#include "presentation/effects/gfx_manager.h"

#include "core/helpers/manager.h"
#include "core/pools/prefab_pool_manager.h"
#include "core/shared/time_manager.h"
#include "platform/ground/description/class_registration.h"
#include "presentation/effects/gfx.h"

#include <algorithm>

PLATFORM_CLASS(RD_GfxManager::RD_GfxAttachedConfig)

namespace {
constexpr float TICK = 0.03f;
}

RD_GfxManager* RD_GfxManager::Instance() { return TheManager<RD_GfxManager>(); }

void RD_GfxManager::Init() {
  UnRegisterAllGfxData();
  m_fLastUpdateTime = 0;
}

void RD_GfxManager::Update() {
  const double fNow = UT_TimeManager::ProcessTime();
  if (fNow < m_fLastUpdateTime + TICK) return;
  // The step is the time that really passed, not TICK: with frames of 0.02 s every second frame
  // plays, and lives lose 0.04 s times the speed.
  const float fSeconds = fNow - std::exchange(m_fLastUpdateTime, fNow);
  _unRegisterIf([fSeconds](RD_GFXRegisterData& kData) { return !_play(kData, fSeconds); });
}

// False when its time is over.
bool RD_GfxManager::_play(RD_GFXRegisterData& kData, float fSeconds) {
  RD_Gfx* kGfx = kData.m_kGfx;
  if (!kGfx) return false;
  if (kData.m_bAutoDestory) {
    // Life runs at the play speed, so 2 s at speed 2 are over after 1 s.
    kData.m_fLifeTime -= kData.m_fPlaySpeed * fSeconds;
    if (kData.m_fLifeTime < 0) return false;
  }
  kGfx->m_kAnimationPlayConfig.m_fPlaySpeed = kData.m_fPlaySpeed;
  kGfx->PlayAnimation(kGfx->GetCurrentAnimationName());
  return true;
}

int RD_GfxManager::RegisterGfx(RD_Gfx& kGfx, bool bAutoDestory, float fLifeTime, float fPlaySpeed, bool bPoolGfx) {
  // Ids only rise and new entries go to the end, which keeps the list sorted for the binary search
  // in FindGfxRegisterData.
  m_kGfxRegisterDataMap.push_back({++m_iGfxID, kGfx, bAutoDestory, fLifeTime, fPlaySpeed, bPoolGfx});
  return m_iGfxID;
}

RD_GfxManager::RD_GFXRegisterData* RD_GfxManager::FindGfxRegisterData(int iGfxID) {
  const auto kFound = std::ranges::lower_bound(m_kGfxRegisterDataMap, iGfxID, {}, &RD_GFXRegisterData::m_iGfxID);
  return kFound != m_kGfxRegisterDataMap.end() && kFound->m_iGfxID == iGfxID ? &*kFound : nullptr;
}

void RD_GfxManager::UnRegisterGfx(int iGfxID) {
  RD_GFXRegisterData* kData = FindGfxRegisterData(iGfxID);
  if (!kData) return;
  // Moved out before the erase, because kData points into the list and would afterwards refer to
  // another entry or to the end.
  const RD_GFXRegisterData kEnded = std::move(*kData);
  m_kGfxRegisterDataMap.erase(m_kGfxRegisterDataMap.begin() + (kData - m_kGfxRegisterDataMap.data()));
  _takeBack(kEnded);
}

void RD_GfxManager::UnRegisterAllGfxData() {
  _unRegisterIf([](const RD_GFXRegisterData& kData) { return !kData.m_bPoolGfx; });
}

// In a large battle many end at once: so the others move up only once.
template<class Condition> void RD_GfxManager::_unRegisterIf(Condition isOver) {
  // What is moved away stays behind without an effect.
  for (RD_GFXRegisterData& kData : m_kGfxRegisterDataMap)
    if (isOver(kData)) m_kEnded.push_back(std::move(kData));
  std::erase_if(m_kGfxRegisterDataMap, [](const RD_GFXRegisterData& kData) { return !kData.m_kGfx; });
  for (const RD_GFXRegisterData& kData : m_kEnded) _takeBack(kData);
  m_kEnded.clear();
}

void RD_GfxManager::_takeBack(const RD_GFXRegisterData& kData) {
  RD_Gfx* kGfx = kData.m_kGfx;
  // The effect may have gone with its scene; then there is nothing to deactivate or give back.
  if (!kGfx) return;
  kGfx->Deactive();
  UT_PrefabPoolManager* kPools = UT_PrefabPoolManager::Instance();
  if (kData.m_bPoolGfx && kPools) kPools->Dealloc(PT_GFX, &kGfx->object());
}

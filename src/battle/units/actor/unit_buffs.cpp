/*
 * Starts, updates and ends the buffs that a unit carries. A type already carried gets more
 * lifetime instead of a second buff, and both ActiveBuff and DeactiveBuff mark a semaphore under
 * the unit's id when the list changes. Ending a buff goes through DeactiveBuff, so that its
 * EndLogic runs.
 */
#include "battle/units/actor/actor.h"
#include "battle/units/buffs/buff.h"
#include "core/shared/semaphore.h"

#include <algorithm>

namespace {

void MarkBuffsChanged(uint32_t uiUnitID) {
  LC_Helper::MarkSemaphore(LC_SemaphoreManager::ST_UNIT_BUFFMAP_CONTENT, static_cast<int>(uiUnitID));
}

}  // namespace

LC_BuffBase* LC_Actor_Unit::GetBuff(int iBuffTypeID) const {
  const auto kFound = std::ranges::find(m_kBuffMap, iBuffTypeID, &LC_BuffBase::BuffTypeID);
  return kFound == m_kBuffMap.end() ? nullptr : kFound->get();
}

void LC_Actor_Unit::ActiveBuff(int iBuffTypeID, uint32_t uiAttacherUnitID, float fTotalLifeTime, bool bForce) {
  // bForce lifts only the limit to creatures; a dead unit takes no buff either way.
  if (m_bIsDead || (!bForce && !LC_Helper::IsRace_Creature(m_iRace))) return;
  if (LC_BuffBase* kCarried = GetBuff(iBuffTypeID)) {
    kCarried->AddBuffLifeTime(fTotalLifeTime);
    return;
  }
  std::shared_ptr<LC_BuffBase> kBuff = LC_BuffManager::Instance()->CreateBuff(iBuffTypeID);
  if (!kBuff || !kBuff->CanActiveBuff(*this, uiAttacherUnitID)) return;
  // The buff is not in the list yet while it starts, so GetBuff does not find it from there.
  kBuff->StartLogic(*this, uiAttacherUnitID, fTotalLifeTime);
  m_kBuffMap.push_back(std::move(kBuff));
  MarkBuffsChanged(m_uiID);
}

void LC_Actor_Unit::DeactiveBuff(int iBuffTypeID) {
  LC_BuffBase* kBuff = GetBuff(iBuffTypeID);
  if (!kBuff) return;
  kBuff->EndLogic(*this);
  // Searched again by address, as EndLogic may have changed the list and any position in it.
  std::erase_if(m_kBuffMap, [=](const auto& kCarried) { return kCarried.get() == kBuff; });
  MarkBuffsChanged(m_uiID);
}

void LC_Actor_Unit::ClearAllBuff() {
  while (!m_kBuffMap.empty()) DeactiveBuff(m_kBuffMap.front()->BuffTypeID());
}

// A buff may kill the unit, which ends all buffs: the copy keeps them alive, and those that have ended are skipped.
void LC_Actor_Unit::_updateAllBuffLogic(double fCurrentTime) {
  m_kBuffMap_CacheList = m_kBuffMap;
  for (const auto& kBuff : m_kBuffMap_CacheList) {
    // Comparing the buff itself, not just its type, also skips an ended buff whose type has been
    // started anew.
    if (GetBuff(kBuff->BuffTypeID()) != kBuff.get()) continue;
    if (kBuff->CanDelete()) DeactiveBuff(kBuff->BuffTypeID());
    else kBuff->UpdateLogic(*this, fCurrentTime);
  }
  m_kBuffMap_CacheList.clear();
}

void LC_Actor_Unit::SetSkillBuffFlag(LC_SkillHelper::SkillBuffFlag eFlag, bool bOn) {
  const auto uiBits = static_cast<uint32_t>(eFlag);
  m_uiSkillBuffFlags = bOn ? m_uiSkillBuffFlags | uiBits : m_uiSkillBuffFlags & ~uiBits;
}

bool LC_Actor_Unit::CanObey() const {
  using namespace LC_SkillHelper;
  return !HaveSkillBuffFlag(SBF_DIZZ) && !HaveSkillBuffFlag(SBF_SLEEP) && !HaveSkillBuffFlag(SBF_SCARE);
}

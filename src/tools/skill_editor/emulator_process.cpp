/*
 * Plans matches between unit types and plays them in order on the shared field. Init fills the
 * list, and UpdateLogic then does one thing per step: it starts the first unfinished match, waits
 * out its set-up, or counts the living and closes it. m_kRunningResult points into the list, which
 * therefore must not grow or shrink while a match runs; _reUse drops both together. When no
 * unfinished match is left, the state becomes finished and the field is cleared.
 */
#include "tools/skill_editor/emulator_process.h"

#include "battle/skills/projectiles/projectile_manager.h"
#include "battle/units/actor/actor.h"
#include "battle/units/registry/unit_registry.h"
#include "battle/units/scanning/scanners.h"
#include "maps/fight/unit_census.h"
#include "platform/ground/system/game_clock.h"
#include "tools/skill_editor/skill_editor_app.h"

using platform::gameTime;
using Process = LC_SkillEditor_EmulatorProcess;

namespace {

constexpr float SET_UP_SECONDS = 2, MOST_FIGHT_SECONDS = 180;
constexpr float ACROSS_THE_FIELD = 100;

LC_ActorManager_Unit& Units() { return *LC_ActorManager_Unit::Instance(); }

void SwitchAllAI(bool bOpenAI) {
  for (const bool bLeft : BOTH_SIDES) SkillEditorAPP::Instance()->SwitchUnitAI(bLeft, bOpenAI);
}

// With 7 of 10 units left the share is 0.7 and the score 3. The last step excludes its bound, so 1
// survivor of 5 scores 0, the same as a draw.
int ScoreOfWinners(int iAlive, int iSpawned) {
  const float fShare = iSpawned > 0 ? static_cast<float>(iAlive) / static_cast<float>(iSpawned) : 1;
  if (fShare >= 0.8f) return 4;
  if (fShare >= 0.6f) return 3;
  if (fShare >= 0.4f) return 2;
  return fShare > 0.2f ? 1 : 0;
}

}  // namespace

// The sign tells the winner: if the right side wins with 5 of 10 units left, the score is -2. If
// nobody is left it is 0. The left side is tested first, so a match with living units on both
// sides must not come here; _updateFight scores that case itself.
void Process::EmulatorResult::ComputeFightResult() {
  if (!m_bFinish) return;
  if (m_aiUnitAliveCount[0] > 0) m_iFightScore = ScoreOfWinners(m_aiUnitAliveCount[0], m_aiUnitSpawnCount[0]);
  else if (m_aiUnitAliveCount[1] > 0) m_iFightScore = -ScoreOfWinners(m_aiUnitAliveCount[1], m_aiUnitSpawnCount[1]);
  else m_iFightScore = 0;
}

// ---- The plan

void Process::_reUse() {
  m_aiUnitAttributeLevels = m_aiUnitCapacityLevels = {};
  m_kEmulatorResultList.clear();
  m_kRunningResult = nullptr;
  _setProcessState(PST_NONE);
}

void Process::SetEmulatorMode(Mode eMode) {
  if (!IsRunning()) m_eEmulatorMode = eMode;
}

void Process::Init(const std::vector<int>& iUnitTypeIDList_Side1, const std::vector<int>& iUnitTypeIDList_Side2,
                   BySide aiAttributeLevels, BySide aiCapacityLevels) {
  // The reset zeroes the levels too, so it has to come before they are set.
  _reUse();
  m_aiUnitAttributeLevels = aiAttributeLevels;
  m_aiUnitCapacityLevels = aiCapacityLevels;
  for (const int iLeft : iUnitTypeIDList_Side1)
    for (const int iRight : iUnitTypeIDList_Side2)
      if (_isWanted(iLeft, iRight)) m_kEmulatorResultList.push_back({.m_aiUnitTypeIDs = {iLeft, iRight}});
}

// A pair is planned once even if a list repeats a type. With 1, 2 and 3 on both sides, full mode
// gives nine matches, mirrors and equal types included, while fast mode gives 1-2, 1-3 and 2-3.
bool Process::_isWanted(int iLeftTypeID, int iRightTypeID) const {
  if (FindResult(iLeftTypeID, iRightTypeID)) return false;
  return m_eEmulatorMode == EM_FULL || (iLeftTypeID != iRightTypeID && !FindResult(iRightTypeID, iLeftTypeID));
}

const Process::EmulatorResult* Process::FindResult(int iUnitTypeID1, int iUnitTypeID2) const {
  const auto kFound =
    std::ranges::find(m_kEmulatorResultList, BySide{iUnitTypeID1, iUnitTypeID2}, &EmulatorResult::m_aiUnitTypeIDs);
  return kFound == m_kEmulatorResultList.end() ? nullptr : &*kFound;
}

int Process::GetFinishResultCount() const {
  return static_cast<int>(std::ranges::count_if(m_kEmulatorResultList, &EmulatorResult::m_bFinish));
}

// The plan has the matches of a left type together.
std::vector<int> Process::LeftUnitTypeIDs() const {
  std::vector<int> kTypeIDs;
  for (const EmulatorResult& kMatch : m_kEmulatorResultList)
    if (kTypeIDs.empty() || kTypeIDs.back() != kMatch.m_aiUnitTypeIDs[0]) kTypeIDs.push_back(kMatch.m_aiUnitTypeIDs[0]);
  return kTypeIDs;
}

// ---- Playing

void Process::Play(float fPlaySpeed) {
  // An empty plan ends at once and leaves the game speed as it was.
  if (m_kEmulatorResultList.empty()) return _setProcessState(PST_FINISH);
  SetPlaySpeed(fPlaySpeed);
  m_eCurrentStateType = PST_PLAY;
}

void Process::SetPlaySpeed(float fSpeed) {
  platform::setGameSpeed(fSpeed);
  m_fPlaySpeed = fSpeed;
}

void Process::Pause() {
  platform::setGameSpeed(0);
  m_eCurrentStateType = PST_PAUSE;
}

void Process::_setProcessState(ProcessStateType eStateType) {
  // PST_NONE is let through even when it is already the state, so a reset clears the field every
  // time, also the one in the constructor. Play and Pause set the running states directly, as
  // those must not touch the units.
  if (eStateType == m_eCurrentStateType && eStateType != PST_NONE) return;
  m_eCurrentStateType = eStateType;
  if (IsRunning()) return;
  Units().DestroyAllUnit();
  LC_ProjectileManager::Instance()->DestroyAllProjectile();
}

// ---- A match

void Process::UpdateLogic() {
  if (m_eCurrentStateType != PST_PLAY) return;
  if (!m_kRunningResult) {
    if (!_startEmulatorNextResult()) _setProcessState(PST_FINISH);
    return;
  }
  if (m_kRunningResult->m_bStartTest) _updateFight();
  else _updateSetUp();
}

bool Process::_startEmulatorNextResult() {
  const auto kNext = std::ranges::find_if_not(m_kEmulatorResultList, &EmulatorResult::m_bFinish);
  if (kNext == m_kEmulatorResultList.end()) return false;
  m_kRunningResult = &*kNext;

  // The survivors of the last match stay on the field until this point, so they have to go before
  // the new troops are spawned and counted.
  Units().DestroyAllUnit();
  for (const bool bLeft : BOTH_SIDES) {
    const size_t i = SideIndex(bLeft);
    kNext->m_aiUnitSpawnCount[i] = SkillEditorAPP::Instance()->SpawnTroop(
      kNext->m_aiUnitTypeIDs[i], bLeft, m_aiUnitAttributeLevels[i], m_aiUnitCapacityLevels[i]);
  }
  SwitchAllAI(/*bOpenAI=*/false);
  kNext->m_fStartTime = gameTime();
  kNext->m_bStartTest = false;

  // This reaches only units that exist now, so it has to follow the spawning.
  for (const LC_Actor_Unit* kUnit : Units().GetAllUnits())
    for (const auto& kScanner : kUnit->GetUnitScannerList()) kScanner->SetAdditionScanDistance(ACROSS_THE_FIELD);
  return true;
}

void Process::_updateSetUp() {
  if (gameTime() <= m_kRunningResult->m_fStartTime + SET_UP_SECONDS) return;
  SwitchAllAI(/*bOpenAI=*/true);
  // The clock restarts here, so neither the time limit nor the fight time shown later includes the
  // set-up.
  m_kRunningResult->m_fStartTime = gameTime();
  m_kRunningResult->m_bStartTest = true;
}

void Process::_updateFight() {
  EmulatorResult& kMatch = *m_kRunningResult;
  for (const bool bLeft : BOTH_SIDES)
    kMatch.m_aiUnitAliveCount[SideIndex(bLeft)] =
      CountLivingUnits({.iUnitTypeID = kMatch.m_aiUnitTypeIDs[SideIndex(bLeft)], .iFactionType = FactionOfSide(bLeft)});

  // Only units of the planned type count, so a side can lose while it still has others standing.
  // If both sides are at 0 the match is decided too, as a draw.
  const bool bUndecided = kMatch.m_aiUnitAliveCount[0] > 0 && kMatch.m_aiUnitAliveCount[1] > 0;
  if (bUndecided && gameTime() <= kMatch.m_fStartTime + MOST_FIGHT_SECONDS) return;

  // This has to be set before ComputeFightResult, which does nothing for an unfinished match.
  kMatch.m_bFinish = true;
  kMatch.m_fEndTime = gameTime();
  if (bUndecided) kMatch.m_iFightScore = EmulatorResult::TIME_OUT_SCORE;
  else kMatch.ComputeFightResult();
  m_kRunningResult = nullptr;
}

/*
 * Turns a troop strength into a difficulty id by searching a list sorted by id. Init must run
 * before the first query, because until then both ladders are empty and the answer is 0.
 */
#include "maps/logic/difficult_manager.h"

#include "core/debug/debug.h"
#include "core/helpers/manager.h"
#include "core/tables/game_data.h"

#include <algorithm>

using DifficultEntry = LC_MapLogicDifficultManager::DifficultEntry;

namespace {

template<class Table> std::vector<DifficultEntry> LadderOf(const Table& kTable) {
  std::vector<DifficultEntry> kLadder;
  for (const auto& kRow : kTable) kLadder.push_back({kRow._iID, kRow._iStandardMC});
  std::ranges::sort(kLadder, {}, &DifficultEntry::m_iDifficultID);
  return kLadder;
}

// With ids 1, 2 and 3 made for 100, 200 and 400, a strength of 150 or 200 gives 2, and 500 gives
// 3. The first match in order of id wins, so strengths are expected to rise with the ids.
int Climb(const std::vector<DifficultEntry>& kLadder, int iMC) {
  for (const DifficultEntry& kEntry : kLadder)
    if (kEntry.m_iStandardMC >= iMC) return kEntry.m_iDifficultID;
  return kLadder.empty() ? 0 : kLadder.back().m_iDifficultID;
}

}  // namespace

LC_MapLogicDifficultManager* LC_MapLogicDifficultManager::Instance() {
  return TheManager<LC_MapLogicDifficultManager>();
}

void LC_MapLogicDifficultManager::Init() {
  m_kDifficultEntries_Rebel = LadderOf(Tables().m_kCSVRebelDifficultConfig);
  m_kDifficultEntries_Dungeon = LadderOf(Tables().m_kCSVDungeonDifficultConfig);
}

int LC_MapLogicDifficultManager::ComputeDifficultIDByMC(LC_Helper::MapLogicType eMapLogicType, int iMC) const {
  if (eMapLogicType == LC_Helper::MT_REBEL) return Climb(m_kDifficultEntries_Rebel, iMC);
  if (eMapLogicType == LC_Helper::MT_DUNGEON) return Climb(m_kDifficultEntries_Dungeon, iMC);
  // Other kinds of map have no ladder: they are logged and get 0, the same answer as an empty
  // ladder.
  GS_Debug::LogError("MapLogic Not Support Dynamic Difficult ", boost::describe::enum_to_string(eMapLogicType, ""));
  return 0;
}

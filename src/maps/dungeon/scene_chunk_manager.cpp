/*
 * Finds the chunk resource and the turn that suit a cell of a dungeon's grid. A cell's race, sides
 * and style are written as a name, and that name is looked up in the map that Init fills from
 * m_kChunkList, so Init has to run first. If no chunk fits as asked, the search goes on with
 * turned sides, then with simpler ones, and ends at the default chunk. GetRandromList serves the
 * step before, when the sides of a cell are drawn to suit its neighbours.
 */
#include "maps/dungeon/scene_chunk_manager.h"

#include "core/helpers/manager.h"
#include "core/helpers/math_helper.h"
#include "platform/ground/basics/random.h"
#include "platform/ground/description/class_registration.h"
#include "platform/ground/system/log.h"

#include <algorithm>

PLATFORM_CLASS(UT_SceneChunkManager)
PLATFORM_CLASS(UT_SceneChunkManager::Chunk)

namespace {
// How the names of each race's chunks begin, from race 1 on.
constexpr std::string_view CHUNK_NAMES[] = {"Human_", "Orc_", "Undead_", "Wild_", "Devil_", "Fantanstic_"};
constexpr int QUARTER_TURN = 90, FULL_TURN = 360;
}  // namespace

// SIDE_BLOCK is in none of the three lists, so a side drawn from them is at least partly open.
const std::vector<int> UT_SceneChunkManager::m_kRandromList{SIDE_NO_BLOCK, SIDE_MIDDLE_HALF_BLOCK, SIDE_LEFT_HALF_BLOCK,
                                                            SIDE_RIGHT_HALF_BLOCK};
const std::vector<int> UT_SceneChunkManager::m_kRightRandromList{SIDE_NO_BLOCK, SIDE_MIDDLE_HALF_BLOCK,
                                                                 SIDE_RIGHT_HALF_BLOCK};
const std::vector<int> UT_SceneChunkManager::m_kLeftRandromList{SIDE_NO_BLOCK, SIDE_MIDDLE_HALF_BLOCK,
                                                                SIDE_LEFT_HALF_BLOCK};
// The parentheses matter: they make four open sides, while braces would make the two numbers 4 and
// 1.
const UT_SceneChunkManager::SideCodes UT_SceneChunkManager::m_akDefaultChunkCode(4, SIDE_NO_BLOCK);

UT_SceneChunkManager* UT_SceneChunkManager::Instance() { return FindManager<UT_SceneChunkManager>(); }

void UT_SceneChunkManager::Init() {
  m_kSceneChunkMap.clear();
  // If two chunks share a name, the first in the list is kept.
  for (const Chunk& kChunk : m_kChunkList) m_kSceneChunkMap.try_emplace(kChunk.m_kChunkResName, kChunk);
}

// Style 1, race 2 and the sides 1, 0, 2, 1 give "Orc_1021_1".
std::string UT_SceneChunkManager::CreateChunkName(int iStyle, int iRaceType, const SideCodes& kSides) {
  if (iRaceType < 1 || iRaceType > std::ssize(CHUNK_NAMES)) return {};
  std::string kName(CHUNK_NAMES[iRaceType - 1]);
  for (int iSide : kSides) kName += std::to_string(iSide);
  return kName + "_" + std::to_string(iStyle);
}

std::string UT_SceneChunkManager::CreateDefaultChunkName(int iStyle, int iRaceType) {
  return CreateChunkName(iStyle, iRaceType, m_akDefaultChunkCode);
}

// Two chunks that face each other see left and right swapped. If one blocks its left half, a left
// half block opposite would close the other half too, so that code is left out, while a right half
// block covers the same half.
const std::vector<int>& UT_SceneChunkManager::GetRandromList(int iSideCode) {
  if (iSideCode == SIDE_LEFT_HALF_BLOCK) return m_kRightRandromList;
  if (iSideCode == SIDE_RIGHT_HALF_BLOCK) return m_kLeftRandromList;
  return m_kRandromList;
}

UT_SceneChunkManager::Placement UT_SceneChunkManager::GetChunkResName(MapChunkDataEntry& kEntry) const {
  if (m_kSceneChunkMap.contains(kEntry.SceneChunkName())) return {kEntry.SceneChunkName(), 0};
  if (auto kTurned = _findResName(kEntry.m_akSideCode, kEntry.m_iStyle, kEntry.m_iRaceType)) return *kTurned;

  SideCodes kPlainSides = kEntry.m_akSideCode;
  // Half blocks become open and closed sides stay closed: 1, 0, 3, 2 turns into 1, 0, 1, 1.
  std::ranges::replace_if(kPlainSides, [](int iSide) { return iSide != SIDE_BLOCK; }, SIDE_NO_BLOCK);
  if (auto kPlain = _findResName(kPlainSides, kEntry.m_iStyle, kEntry.m_iRaceType)) return *kPlain;

  const std::string kName = CreateDefaultChunkName(kEntry.m_iStyle, kEntry.m_iRaceType);
  if (kName.empty() || !m_kSceneChunkMap.contains(kName))
    platform::logMessage(platform::LogKind::error, "Can not find chunk name:" + kName);
  // All sides of the default are alike, so a random quarter turn just adds variety. The name is
  // returned even if the catalogue lacks it, so the caller must be ready for a failed load.
  return {kName, QUARTER_TURN * platform::gameRandom().whole(0, FULL_TURN / QUARTER_TURN)};
}

// The sides are turned until they are a chunk's, so that chunk has to be turned back.
std::optional<UT_SceneChunkManager::Placement> UT_SceneChunkManager::_findResName(const SideCodes& kSides, int iStyle,
                                                                                  int iRaceType) const {
  for (int iAngle = 0; iAngle < FULL_TURN; iAngle += QUARTER_TURN) {
    const std::string kName = CreateChunkName(iStyle, iRaceType, UT_Math::ComputeRotateChunkSide(kSides, iAngle));
    // A match after 90 degrees gives a rotation of 270; one at 0 gives 360, a full turn that
    // changes nothing.
    if (m_kSceneChunkMap.contains(kName)) return Placement{kName, FULL_TURN - iAngle};
  }
  return std::nullopt;
}

const std::string& MapChunkDataEntry::SceneChunkName() {
  // The name is kept once made, so race, style and sides must be final before the first call.
  if (m_kChunkName.empty()) m_kChunkName = UT_SceneChunkManager::CreateChunkName(m_iStyle, m_iRaceType, m_akSideCode);
  return m_kChunkName;
}

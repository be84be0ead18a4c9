/*
 * Assembles a dungeon out of randomly drawn chunks and runs its battle. ShowScene draws the grid's
 * size, and _generalScene goes through the cells, draws their sides, asks the catalogue for a
 * fitting chunk and takes its object from the pool. _fitToChunks then brings camera bounds, height
 * map, fog and path grid to that size, before the base scene is shown and the map logic started.
 * HideScene gives the chunks back.
 */
#include "maps/dungeon/scene_dungeon.h"

#include "battle/units/fog/fog_of_war_manager.h"
#include "core/helpers/lists.h"
#include "core/pools/prefab_pool_manager.h"
#include "core/tables/cell_text.h"
#include "core/tables/game_data.h"
#include "maps/dungeon/map_logic_dungeon.h"
#include "maps/logic/battle_names.h"
#include "maps/objects/mfo.h"
#include "platform/ground/description/class_registration.h"
#include "presentation/ground/height_map.h"

using namespace platform;
using LC_Helper::SCENE_CHUNK_WIDTH;
using Catalogue = UT_SceneChunkManager;

PLATFORM_CLASS(LC_SceneChunk)
PLATFORM_CLASS(LC_Scene_Dungeon)

namespace {

// The values are indexes into the side codes, clockwise from +z, and must keep the order used in
// the chunk names.
enum Side { NORTH, EAST, SOUTH, WEST };
constexpr int STYLE_RANGE = 1;  // there is one style
constexpr float PATH_CELL = 0.3f;

// From the least and the greatest number of chunks, as a row names them: "2 3".
int DrawChunkCount(const std::string& kMapSize) {
  const std::vector<int> kRange = UT_Helper::ParseIntList(kMapSize, ' ');
  if (kRange.empty()) return 1;
  // "2 3" allows two or three chunks, and a lone "4" gives four, being both ends of the range. The
  // result is at least 1.
  return std::max(1, gameRandom().whole(kRange.front(), kRange.back() + 1));
}

// Serves both as the size of a grid and as the place of a cell: cell (1, 2) lies one chunk width
// along x and two along z.
Vec3 SizeOf(int iChunksAlongX, int iChunksAlongZ) {
  return Vec3{static_cast<float>(iChunksAlongX), 0, static_cast<float>(iChunksAlongZ)} * SCENE_CHUNK_WIDTH;
}

}  // namespace

LC_MapLogicBase* LC_Scene_Dungeon::GetMapLogic() const { return m_kMapLogic; }

// Without a battle there is no retreat, so a dungeon that can't be built leads back to the main map.
void LC_Scene_Dungeon::ShowScene(const SceneInfo& kSceneInfo) {
  const UT_GeneralTypeVariableMap& kVariables = kSceneInfo.m_kVariableMap;
  const int iDifficultID = kVariables.GetInt(SceneKey::DUNGEON_DIFFICULTY, /*bStrict=*/true);
  const auto* kRow =
    Tables().m_kCSVDungeonDifficultConfig.NeedEntry(iDifficultID, "Can't find Dungeon difficult config ");
  if (!kRow) return ShowMainMapScene();
  m_iChunkWidthCount = DrawChunkCount(kRow->_kMapSize);
  // Drawn apart from the width, so "2 3" can also give a dungeon of 2 by 3.
  m_iChunkHeightCount = DrawChunkCount(kRow->_kMapSize);
  _generalScene(kVariables.GetInt(SceneKey::DUNGEON_RACE, /*bStrict=*/true), STYLE_RANGE, m_iChunkWidthCount,
                m_iChunkHeightCount);
  // One chunk is enough to go on; a cell whose chunk couldn't be made is left empty.
  if (m_kSceneChunkList.empty()) return ShowMainMapScene();

  // Done before the base scene is shown, so that it starts with the final sizes in place.
  _fitToChunks();
  LC_Scene_Battle::ShowScene(kSceneInfo);
  if (m_kMapLogic) m_kMapLogic->EnableMapLogic(true);
  _startMapLogic(kSceneInfo);
}

// The logic ends first: its script still drives the chunks' objects.
void LC_Scene_Dungeon::HideScene() {
  LC_Scene_Battle::HideScene();
  for (LC_SceneChunk* kChunk : std::exchange(m_kSceneChunkList, {}))
    if (kChunk) UT_PrefabPoolManager::Instance()->Dealloc(PT_SCENE_CHUNK, &kChunk->object());
}

void LC_Scene_Dungeon::_generalScene(int iRaceType, int iStyleRange, int iWidth, int iHeight) {
  GS_Debug::Log("Generate Dungeon ", iRaceType, " ", iWidth, "-", iHeight);
  m_kMapBlockList.clear();
  const int iStyle = iStyleRange > 1 ? gameRandom().whole(1, iStyleRange) : 1;
  for (int x = 0; x < iWidth; ++x) {
    std::vector<MapChunkDataEntry> kColumn;
    for (int y = 0; y < iHeight; ++y) {
      MapChunkDataEntry kEntry{.m_iRaceType = iRaceType, .m_iStyle = iStyle};
      // The current column joins m_kMapBlockList after its last cell, so back() is still the
      // column to the left. Both neighbour pointers are used before the next push_back, which
      // could move what they point to.
      const MapChunkDataEntry* kLeft = x > 0 ? &m_kMapBlockList.back()[y] : nullptr;
      const MapChunkDataEntry* kBelow = y > 0 ? &kColumn.back() : nullptr;
      _generalSideCode(kLeft, kBelow, y == iHeight - 1, x == iWidth - 1, kEntry.m_akSideCode);
      // The entry keeps its drawn sides even if the catalogue falls back on a more open chunk, and
      // the neighbours are matched to the drawn ones.
      const auto [kResName, iRotation] = Catalogue::Instance()->GetChunkResName(kEntry);
      if (LC_SceneChunk* kChunk = _createChunkObject(kResName, x, y, iRotation)) m_kSceneChunkList.emplace_back(kChunk);
      kColumn.push_back(std::move(kEntry));
    }
    m_kMapBlockList.push_back(std::move(kColumn));
  }
}

// Cells are made from left to right and from below upwards, so the west and south neighbours
// already exist and dictate what may face them, while north and east are drawn freely. If the left
// cell's east side is a left half block, this west side is open, middle or right half blocked. The
// outer border is closed, and inner sides are never SIDE_BLOCK because no list holds it.
void LC_Scene_Dungeon::_generalSideCode(const MapChunkDataEntry* kLeft, const MapChunkDataEntry* kBelow,
                                        bool bEndOfColumn, bool bEndOfRow, Catalogue::SideCodes& kSides) {
  const auto Facing = [](const MapChunkDataEntry* kNeighbour, Side eItsSide) {
    if (!kNeighbour) return Catalogue::SIDE_BLOCK;
    return UT_Helper::RandomPick(Catalogue::GetRandromList(kNeighbour->m_akSideCode[eItsSide]));
  };
  kSides[NORTH] = bEndOfColumn ? Catalogue::SIDE_BLOCK : UT_Helper::RandomPick(Catalogue::m_kRandromList);
  kSides[EAST] = bEndOfRow ? Catalogue::SIDE_BLOCK : UT_Helper::RandomPick(Catalogue::m_kRandromList);
  kSides[SOUTH] = Facing(kBelow, NORTH);
  kSides[WEST] = Facing(kLeft, EAST);
}

LC_SceneChunk* LC_Scene_Dungeon::_createChunkObject(const std::string& kResName, int x, int y, int iRotation) {
  GS_Debug::Log("Randrom Create Chunk:", kResName);
  UT_PrefabPoolManager& kPools = *UT_PrefabPoolManager::Instance();
  SceneObject* kObject = kPools.Alloc(PT_SCENE_CHUNK, kResName);
  if (!kObject) {
    GS_Debug::LogError("Create chunk object error,chunk res name:", kResName);
    return nullptr;
  }
  auto* kChunk = kObject->find<LC_SceneChunk>();
  if (!kChunk) {
    GS_Debug::LogError("Create scene chunk object error,chunk res name:", kResName);
    // An object without the chunk component goes straight back, since HideScene returns only
    // listed chunks.
    kPools.Dealloc(PT_SCENE_CHUNK, kObject);
    return nullptr;
  }
  kObject->placeUnder(m_kNode_ChunkRoot);
  kObject->setWorldPosition(SizeOf(x, y));
  kObject->setWorldRotation(fromAngles({0, static_cast<float>(iRotation), 0}));
  return kChunk;
}

void LC_Scene_Dungeon::_fitToChunks() {
  const Vec3 kSize = SizeOf(m_iChunkWidthCount, m_iChunkHeightCount);
  if (m_kNode_ChunkRoot)
    m_kNode_ChunkRoot->setWorldPosition(SizeOf(m_iChunkWidthCount - 1, m_iChunkHeightCount - 1) * -0.5f);
  if (m_kCameraPlanBound) {
    m_kCameraPlanBound->setScale(kSize);
    m_kCameraPlanBound->setPosition({});
  }
  if (m_kSceneHeightMap) {
    m_kSceneHeightMap->m_iSceneWidth = m_iChunkWidthCount * SCENE_CHUNK_WIDTH;
    m_kSceneHeightMap->m_iSceneHeight = m_iChunkHeightCount * SCENE_CHUNK_WIDTH;
  }

  // The fog reads its origin when it is switched on.
  FogOfWar::CloseFogOfWar();
  if (m_kFOW) {
    // Half the size below zero on both axes: for 2 by 2 chunks the origin is one chunk width down
    // along x and z.
    m_kFOW->Origin = kSize * -0.5f;
    m_kFOW->enable(false);
    m_kFOW->enable(true);
  }

  m_kPathGridConfig.m_kGridPos = {};
  // The cast cuts off a part of a cell: a side of 10 units gives 33 cells of 0.3.
  m_kPathGridConfig.m_iSizeX = static_cast<int>(kSize.x / PATH_CELL);
  m_kPathGridConfig.m_iSizeZ = static_cast<int>(kSize.z / PATH_CELL);
  m_kPathGridConfig.m_fCellSize = PATH_CELL;
}

/*
 * Builds a long strip of shuffled prizes and rolls it until a tile with the wanted prize stands in
 * the window. SetData has to come before StartRoll, which looks for its target among the tiles
 * under the root and not in the data. The list holds indices into m_kTilesDataList, so the two
 * must be filled and cleared together.
 */
#include "ui/meta/minigames/slot_machine_row.h"

#include "core/debug/debug.h"
#include "core/helpers/lists.h"
#include "platform/ground/description/class_registration.h"
#include "platform/motion/widget_motions.h"
#include "ui/meta/minigames/lottery_machine.h"

#include <cmath>
#include <numeric>

using namespace platform;

PLATFORM_CLASS(UI_Com_SlotMachine_Tile)
PLATFORM_CLASS(UI_Com_SlotMachine_Row)

namespace {

constexpr int COPIES = 10, FIRST_SEED = 20, SEEDS_END = 100;
constexpr float TILE_STEP = 0.1f, WINDOW_Y = -110, ROLL_SECONDS = 5, ROLL_TIME_ADDED = 2;

}  // namespace

void UI_Com_SlotMachine_Tile::SetData(int iTileIndex, const ContentVector& kContent) {
  m_kTileContent = kContent;
  PaintPrize(kContent, *m_kImage_Icon, *m_kImage_IconBack);
  m_kText_TileIndex->text = std::to_string(iTileIndex);
}

void UI_Com_SlotMachine_Row::created() {
  m_kList.Init(*m_kLoopRect_Tiles, *this, &UI_Com_SlotMachine_Row::OnAddNewScrollRectItem, TILE_STEP);
}

void UI_Com_SlotMachine_Row::UnInit() {
  m_kList.Clear();
  m_kTilesDataList.clear();
}

void UI_Com_SlotMachine_Row::SetData(const ContentList& kContents) {
  m_kTilesDataList.clear();
  for (int i = 0; i < COPIES; ++i) {
    ContentList kCopy = kContents;
    // Shuffled copy by copy, so the prizes stay spread along the strip: 8 prizes give 80 tiles,
    // and each run of 8 holds them all.
    UT_Helper::ShuffleList(kCopy, lookRandom().whole(FIRST_SEED, SEEDS_END));
    m_kTilesDataList.insert(m_kTilesDataList.end(), kCopy.begin(), kCopy.end());
  }
  std::vector<int> kIndices(m_kTilesDataList.size());
  std::iota(kIndices.begin(), kIndices.end(), 0);
  m_kList.Refill(std::move(kIndices));
}

// The farthest one that has another after it.
const UI_Com_SlotMachine_Tile* UI_Com_SlotMachine_Row::_findTile(const ContentVector& kContent) const {
  const auto& kTiles = m_kNode_TilesRoot->object().children();
  // With 80 tiles the search goes from index 78 down to 0. The signed size keeps an empty strip
  // out of the loop, as 0 - 2 is -2.
  for (auto i = std::ssize(kTiles) - 2; i >= 0; --i) {
    const auto* kTile = kTiles[i]->find<UI_Com_SlotMachine_Tile>();
    if (kTile && UT_Helper::IsEqual(kTile->Content(), kContent)) return kTile;
  }
  return nullptr;
}

float UI_Com_SlotMachine_Row::StartRoll(const ContentVector& kContent, float fDelay) {
  const UI_Com_SlotMachine_Tile* kTile = _findTile(kContent);
  if (!kTile) {
    GS_Debug::LogError("Can't Find DstTile");
    return 0;
  }
  killMotions(*m_kNode_TilesRoot);
  m_kNode_TilesRoot->place = {};
  // A tile at -5000 gives -110 + 5000 = 4890, the place of the root that brings this tile to -110.
  const float fEnd = WINDOW_Y - rectOf(kTile->object())->place.y;
  const auto RollTo = [this](float fY) { m_kNode_TilesRoot->place.y = fY; };
  valueTo(*m_kNode_TilesRoot, [] { return 0.0f; }, RollTo, fEnd, ROLL_SECONDS).delay(fDelay).ease(Ease::InOutQuint);
  return ROLL_TIME_ADDED;
}

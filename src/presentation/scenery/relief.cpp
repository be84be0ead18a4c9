/*
 * Turns a list of strokes into a grid of heights, puts obstacles where that grid is too low or too
 * high, and hands it to the Ground of the same object. The strokes are drawn in list order, since
 * each blends into the heights it finds. Obstacles are derived from the finished heights through
 * masks of the same shape, each covered with boxes. The heights are moved into the ground last, so
 * whatever reads them has to come before.
 */
#include "presentation/scenery/relief.h"

#include "platform/battlefield/ground.h"
#include "platform/ground/description/class_registration.h"
#include "platform/ground/objects/scene_object.h"
#include "presentation/scenery/obstacle.h"
#include "presentation/scenery/smooth_line.h"

#include <algorithm>
#include <cmath>

using namespace platform;

PLATFORM_CLASS(RD_Relief)
PLATFORM_CLASS(RD_Relief::Stroke)

namespace {

constexpr int STEPS = 5;              // from one point of a stroke to the next
constexpr float FAR = 1000;           // from any stroke
constexpr float SHORE_TOP = 0.5f;     // above the water: closes steep banks beside it too
constexpr float CLIFF_TOP = 0.6f;     // above its foot
constexpr float DEEP_TOP = 0.1f;      // above the water
constexpr float BELOW_GROUND = -1;    // where obstacles begin
constexpr int CELLS_TO_THE_DEEP = 2;  // from the shore: whoever only brushes it stays dry

// Values at the crossings of a grid around the origin, the far row first.
template<class T> struct Grid {
  // These count crossings, one more each way than the cells between them. The values lie row by
  // row.
  int iColumns, iRows;
  Vec2 kCell;
  std::vector<T> kValues;

  Grid(int iAcross, int iDeep, Vec2 kCellSize, T value)
    : iColumns(iAcross), iRows(iDeep), kCell(kCellSize), kValues(static_cast<size_t>(iAcross * iDeep), value) {}
  template<class U> Grid(const Grid<U>& kLike, T value) : Grid(kLike.iColumns, kLike.iRows, kLike.kCell, value) {}

  T& At(int x, int y) { return kValues[static_cast<size_t>(y * iColumns + x)]; }
  T At(int x, int y) const { return kValues[static_cast<size_t>(y * iColumns + x)]; }
  Vec2 Middle() const { return Vec2{static_cast<float>(iColumns - 1), static_cast<float>(iRows - 1)} * 0.5f; }
  // Row 0 has the greatest z, so y runs against it. With 5 columns and cells 0.5 wide the middle
  // is 2, and column 0 lies at x = -1.
  Vec2 PlaceOf(int x, int y) const {
    return {(static_cast<float>(x) - Middle().x) * kCell.x, (Middle().y - static_cast<float>(y)) * kCell.y};
  }

  // Visits the crossings in a rectangle of the ground.
  template<class Visit> void Within(Vec2 kLow, Vec2 kHigh, Visit visit) const {
    // Adding a half picks the nearest crossing. The clamp keeps it in the grid, so even a
    // rectangle wholly outside visits crossings at the rim, and visitors can't take each one to
    // lie within the rectangle.
    const auto Column = [&](float fX) {
      return std::clamp(cut<int>(fX / kCell.x + Middle().x + 0.5f), 0, iColumns - 1);
    };
    const auto Row = [&](float fZ) { return std::clamp(cut<int>(Middle().y - fZ / kCell.y + 0.5f), 0, iRows - 1); };
    for (int y = Row(kHigh.y); y <= Row(kLow.y); ++y)
      for (int x = Column(kLow.x); x <= Column(kHigh.x); ++x) visit(x, y);
  }
};
using Heights = Grid<float>;
using Mask = Grid<uint8_t>;

// From -1 to 1, and never the same along a shore.
float Stray(Vec2 kPlace) {
  // The weights 0.6 and 0.4 add up to 1, which keeps the sum in its bounds. It depends on the
  // place alone, so the same stroke gets the same edge each time.
  return 0.6f * std::sin(kPlace.x * 0.9f + 1.7f * std::sin(kPlace.y * 0.7f)) *
           std::cos(kPlace.y * 1.1f + kPlace.x * 0.3f) +
         0.4f * std::sin(kPlace.x * 2.3f - kPlace.y * 1.1f) * std::sin(kPlace.y * 2.1f + kPlace.x * 0.8f);
}

void Draw(const RD_Relief::Stroke& kStroke, Heights& kHeights) {
  // How far each crossing lies from the middle line.
  const std::vector<Vec2> kLine = SmoothLine(kStroke.m_kPointList, STEPS);
  // The stray edge moves by at most the roughness, so farther out than this the stroke changes
  // nothing. The defaults reach 2.35.
  const float fReach = kStroke.m_fRadius + kStroke.m_fBank + kStroke.m_fRoughness;
  Heights kAway(kHeights, FAR);
  for (size_t i = 0; i < kLine.size(); ++i) {
    // The first round measures to the point itself, which is what lets a stroke of a single point
    // work.
    const Vec2 kFrom = kLine[i ? i - 1 : 0], kTo = kLine[i];
    const Vec2 kLow{std::min(kFrom.x, kTo.x) - fReach, std::min(kFrom.y, kTo.y) - fReach};
    const Vec2 kHigh{std::max(kFrom.x, kTo.x) + fReach, std::max(kFrom.y, kTo.y) + fReach};
    kAway.Within(kLow, kHigh, [&](int x, int y) {
      // Only the nearest piece counts. The heights are blended once afterwards, so pieces that
      // meet in a bend don't apply the stroke twice.
      kAway.At(x, y) = std::min(kAway.At(x, y), DistanceToSegment(kAway.PlaceOf(x, y), kFrom, kTo));
    });
  }

  // The bank rolls from the stroke's height to what was there.
  for (int y = 0; y < kHeights.iRows; ++y)
    for (int x = 0; x < kHeights.iColumns; ++x) {
      if (kAway.At(x, y) > fReach) continue;
      const float fBeyond = kAway.At(x, y) + kStroke.m_fRoughness * Stray(kHeights.PlaceOf(x, y)) - kStroke.m_fRadius;
      // The lower bound keeps a stroke without a bank from dividing by zero. With radius and bank
      // 1 and no stray, a crossing 1.5 away gets fOut 0.5, and the smooth step makes that an even
      // mix of old and new height.
      const float fOut = clamp01(fBeyond / std::max(kStroke.m_fBank, 0.01f));
      kHeights.At(x, y) = mix(kStroke.m_fHeight, kHeights.At(x, y), fOut * fOut * (3 - 2 * fOut));
    }
}

bool IsAllSet(const Mask& kMask, int iLeft, int iTop, int iRight, int iBottom) {
  // Whatever lies beyond the grid counts as not set. This ends the growth of boxes at the rim, and
  // no crossing near the rim can be deep.
  if (iLeft < 0 || iTop < 0 || iRight >= kMask.iColumns || iBottom >= kMask.iRows) return false;
  for (int y = iTop; y <= iBottom; ++y)
    for (int x = iLeft; x <= iRight; ++x)
      if (!kMask.At(x, y)) return false;
  return true;
}

// Covers a mask with few boxes: each grows to the right as far as it can, then downwards.
void AddObstacles(SceneObject& kGround, Mask kMask, RD_Helper::SceneLayer eLayer, bool bSolid, float fTop) {
  for (int iTop = 0; iTop < kMask.iRows; ++iTop)
    for (int iLeft = 0; iLeft < kMask.iColumns; ++iLeft) {
      if (!kMask.At(iLeft, iTop)) continue;
      int iRight = iLeft, iBottom = iTop;
      while (IsAllSet(kMask, iRight + 1, iTop, iRight + 1, iTop)) ++iRight;
      while (IsAllSet(kMask, iLeft, iBottom + 1, iRight, iBottom + 1)) ++iBottom;
      // Clearing what a box covers, in this function's own copy of the mask, keeps later boxes
      // from covering it again.
      for (int y = iTop; y <= iBottom; ++y) std::fill(&kMask.At(iLeft, y), &kMask.At(iRight, y) + 1, 0);

      // Each crossing stands for the cell around it, so a box of one crossing is one cell wide.
      // The bottom row gives the low z, as rows run from far to near.
      const Vec2 kLow = kMask.PlaceOf(iLeft, iBottom) - kMask.kCell * 0.5f;
      const Vec2 kHigh = kMask.PlaceOf(iRight, iTop) + kMask.kCell * 0.5f;
      // Halving the sum of both ends gives the middle. With a top of 0.5 the box reaches from -1
      // to 0.5: its middle is at -0.25 and its height 1.5.
      AddBoxObstacle(kGround, eLayer, bSolid, Vec3{kLow.x + kHigh.x, BELOW_GROUND + fTop, kLow.y + kHigh.y} * 0.5f,
                     {kHigh.x - kLow.x, fTop - BELOW_GROUND, kHigh.y - kLow.y});
    }
}

void Block(const RD_Relief& kRelief, const Heights& kHeights) {
  Mask kWater(kHeights, 0), kCliffs(kHeights, 0), kDeep(kHeights, 0);
  // One cell more on each side, so that the obstacles reach past the edge of the played area.
  const Vec2 kHalf = kRelief.m_kPlayedArea * 0.5f + kHeights.kCell;
  float fHighest = kRelief.m_fCliffHeight;
  kHeights.Within(kHalf * -1, kHalf, [&](int x, int y) {
    kWater.At(x, y) = kHeights.At(x, y) < -kRelief.m_fFordDepth;
    kCliffs.At(x, y) = kHeights.At(x, y) > kRelief.m_fCliffHeight;
    fHighest = std::max(fHighest, kHeights.At(x, y));
  });
  // This needs a pass of its own: it looks at neighbours on all sides, so the water has to be
  // marked completely first. A crossing is deep when the 5 by 5 square around it is all water.
  kHeights.Within(kHalf * -1, kHalf, [&](int x, int y) {
    kDeep.At(x, y) =
      IsAllSet(kWater, x - CELLS_TO_THE_DEEP, y - CELLS_TO_THE_DEEP, x + CELLS_TO_THE_DEEP, y + CELLS_TO_THE_DEEP);
  });
  AddObstacles(kRelief.object(), kWater, RD_Helper::SL_TERRAIN_OBSTACLES, /*bSolid=*/false, SHORE_TOP);
  AddObstacles(kRelief.object(), kCliffs, RD_Helper::SL_TERRAIN_OBSTACLES, /*bSolid=*/true, fHighest + CLIFF_TOP);
  AddObstacles(kRelief.object(), kDeep, RD_Helper::SL_DEADZONE, /*bSolid=*/false, DEEP_TOP);
}

}  // namespace

void RD_Relief::created() {
  Ground* kGround = object().find<Ground>();
  if (!kGround || m_fCellSize <= 0) return;
  // A whole number of cells has to fill the ground, so their size is adjusted to fit. A ground 30
  // wide with cells of 0.375 gets 80 cells and 81 crossings.
  const int iAcross = std::max(1, cut<int>(kGround->size.x / m_fCellSize));
  const int iDeep = std::max(1, cut<int>(kGround->size.y / m_fCellSize));
  const Vec2 kCell{kGround->size.x / static_cast<float>(iAcross), kGround->size.y / static_cast<float>(iDeep)};
  Heights kHeights(iAcross + 1, iDeep + 1, kCell, m_fBaseHeight);
  for (const Stroke& kStroke : m_kStrokeList) Draw(kStroke, kHeights);
  Block(*this, kHeights);
  kGround->lay(std::move(kHeights.kValues), kHeights.iColumns);
}

// Judges by the height handed in and doesn't look it up, so the caller has to put the point on the
// terrain first. Ground at or below the water level is not open, even where it is shallow enough
// to stay unblocked.
bool RD_Relief::IsOpenAt(Vec3 kGround) const {
  const Vec3 kPlace = kGround - object().worldPosition();
  return std::abs(kPlace.x) < m_kPlayedArea.x / 2 && std::abs(kPlace.z) < m_kPlayedArea.y / 2 && kPlace.y > 0 &&
         kPlace.y <= m_fCliffHeight;
}

/*
 * Strews sprite cards over the terrain and keeps single objects at its height. For each figure
 * firstFrame draws a size, then tries random places until one passes its tests, and _setUp builds
 * the card there. Places taken are remembered across all groups, so earlier groups in the list get
 * the first choice. RD_Grounded works apart from this, after its object has moved.
 */
#include "presentation/scenery/scenery.h"

#include "platform/ground/basics/random.h"
#include "platform/ground/description/class_registration.h"
#include "platform/ground/objects/scene_object.h"
#include "platform/picture/drawable.h"
#include "presentation/render_helper.h"
#include "presentation/scenery/chart_path.h"
#include "presentation/scenery/relief.h"

using namespace platform;

PLATFORM_CLASS(RD_Scenery)
PLATFORM_CLASS(RD_Scenery::Group)
PLATFORM_CLASS(RD_Grounded)

namespace {
constexpr int TRIES = 12;      // to find a free place for one figure
constexpr float ROOM = 0.42f;  // to the next one, as a share of its size

// Whether it would cover more than the legs of those who walk behind it, as a battle is first seen. On a map without a
// relief nobody walks.
bool HidesAWay(const RD_Relief* kRelief, Vec3 kPlace, float fSize) {
  constexpr Vec3 AWAY_FROM_CAMERA{0.42f, 0, 0.91f};
  constexpr float SLOPE_OF_VIEW = 0.7f, LEGS = 0.3f, NEAREST_WALKER = 0.4f, STEP = 0.3f, FARTHEST = 3;
  if (!kRelief) return false;
  for (float fBehind = NEAREST_WALKER; fBehind < FARTHEST; fBehind += STEP) {
    Vec3 kBehind = kPlace + AWAY_FROM_CAMERA * fBehind;
    kBehind.y = RD_Helper::GetTerrainHeight(kBehind.x, kBehind.z);
    const float fAbove = kPlace.y + fSize - kBehind.y - LEGS;
    // The taller the figure stands above a walker's legs, the farther back it covers him. On level
    // ground a figure of size 2 rises 1.7 above them and covers up to 1.19 behind it, so the steps
    // at 0.4, 0.7 and 1.0 count.
    if (fBehind < fAbove * SLOPE_OF_VIEW && kRelief->IsOpenAt(kBehind)) return true;
  }
  return false;
}

}  // namespace

// The terrain has to stand first.
void RD_Scenery::firstFrame() {
  Random kRandom(static_cast<uint64_t>(m_iSeed));
  const float fLowest = object().worldPosition().y + m_fLowestGround;
  const std::vector<RD_ChartPath*> kPaths = RD_ChartPath::All(object());
  const float fHighest = object().worldPosition().y + m_fHighestGround;
  const RD_Relief* kRelief = object().findAbove<RD_Relief>();
  std::vector<Vec3> kTaken;
  for (const Group& kGroup : m_kGroupList)
    for (int i = 0; i < kGroup.m_iCount; ++i) {
      // The size stays the same through all tries. If none of them finds a place the figure is
      // left out, so a group can end up with fewer than its count.
      const float fSize = kRandom.real(kGroup.m_kSize.x, kGroup.m_kSize.y);
      for (int iTry = 0; iTry < TRIES; ++iTry) {
        const Vec2 kShare = kRandom.inDisc();
        Vec3 kPlace = object().worldMatrix().point(
          {kGroup.m_kPlace.x + kShare.x * kGroup.m_kArea.x, 0, kGroup.m_kPlace.y + kShare.y * kGroup.m_kArea.y});
        kPlace.y = RD_Helper::GetTerrainHeight(kPlace.x, kPlace.z);
        const auto isNear = [&](Vec3 kOther) { return distance(kOther, kPlace) < fSize * ROOM; };
        // A figure alone in its group takes its first place untested, but is still remembered, so
        // that later ones keep away from it.
        const bool bStrewn = kGroup.m_iCount > 1;
        if (bStrewn && (kPlace.y < fLowest || kPlace.y > fHighest || std::any_of(kTaken.begin(), kTaken.end(), isNear)))
          continue;
        const auto isInTheWay = [&](const RD_ChartPath* kPath) { return kPath->Touches(kPlace, fSize * ROOM); };
        if (bStrewn && (std::ranges::any_of(kPaths, isInTheWay) || HidesAWay(kRelief, kPlace, fSize))) continue;
        kTaken.push_back(kPlace);
        _setUp(kGroup, kPlace, fSize);
        break;
      }
    }
}

void RD_Scenery::_setUp(const Group& kGroup, Vec3 kPlace, float fSize) {
  // On a slope it sinks in a little, or one end of a broad one would hang in the air.
  constexpr float HALF_WIDTH = 0.4f, DEEPEST = 0.05f;
  // Starting from its own height, it can only sink. A figure of size 2 is probed 0.8 to each side
  // and goes down by 0.1 at most.
  float fLowest = kPlace.y;
  for (const Vec2 kSide : {Vec2{1, 0}, Vec2{-1, 0}, Vec2{0, 1}, Vec2{0, -1}}) {
    const Vec2 kEnd = Vec2{kPlace.x, kPlace.z} + kSide * (HALF_WIDTH * fSize);
    fLowest = std::min(fLowest, RD_Helper::GetTerrainHeight(kEnd.x, kEnd.y));
  }
  kPlace.y = std::max(fLowest, kPlace.y - DEEPEST * fSize);

  SceneObject& kFigure = makeObject("Figure", &object());
  kFigure.setWorldPosition(kPlace);
  kFigure.add<PaperFigure>().mirrors = false;
  Card& kCard = kFigure.add<Card>();
  kCard.sprite = kGroup.m_kSprite;
  if (m_kMaterial) kCard.materials = {m_kMaterial};
  kCard.size = {fSize, fSize};
  if (kCard.sprite) kCard.pivot.y = kCard.sprite->drawnHeights().x;
}

void RD_Grounded::lateFrame() {
  const Vec3 kPlace = object().worldPosition();
  const Vec2 kSpot{kPlace.x, kPlace.z};
  // Compared with the spot where it was last put down, not with the last frame, so a slow drift
  // adds up until it counts. A change of height alone doesn't trigger it.
  if (m_kSpot && distance(*m_kSpot, kSpot) < 0.02f) return;
  m_kSpot = kSpot;
  object().setWorldPosition({kPlace.x, RD_Helper::GetTerrainHeight(kPlace.x, kPlace.z), kPlace.z});
}

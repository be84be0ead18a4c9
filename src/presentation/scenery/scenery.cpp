#include "presentation/scenery/scenery.h"

#include "platform/ground/basics/random.h"
#include "platform/ground/description/class_registration.h"
#include "platform/ground/objects/scene_object.h"
#include "platform/picture/drawable.h"
#include "presentation/render_helper.h"
#include "presentation/scenery/chart_path.h"

using namespace platform;

PLATFORM_CLASS(RD_Scenery)
PLATFORM_CLASS(RD_Scenery::Group)
PLATFORM_CLASS(RD_Grounded)

namespace {
constexpr int TRIES = 12;      // to find a free place for one figure
constexpr float ROOM = 0.42f;  // to the next one, as a share of its size

// Where the drawing ends at the bottom, as a share of its height: there the figure stands on the ground.
float FootOf(const Sprite* kSprite) {
  if (!kSprite || !kSprite->texture) return 0;
  const Image& kImage = kSprite->texture->image();
  const Rect& kPlace = kSprite->pixels;
  const int iLeft = cut<int>(kPlace.x), iLow = cut<int>(kPlace.y), iWidth = cut<int>(kPlace.width),
            iHeight = cut<int>(kPlace.height);
  for (int y = 0; y < iHeight; ++y)
    for (int x = 0; x < iWidth; ++x)
      if (kImage.at(iLeft + x, iLow + y).a > 200) return static_cast<float>(y) / static_cast<float>(iHeight);
  return 0;
}

std::vector<RD_ChartPath*> PathsAround(const SceneObject& kObject) {
  return kObject.parent() ? PathsAround(*kObject.parent()) : kObject.findBelow<RD_ChartPath>();
}

}  // namespace

// The terrain has to stand first.
void RD_Scenery::firstFrame() {
  Random kRandom(static_cast<uint64_t>(m_iSeed));
  const float fLowest = object().worldPosition().y + m_fLowestGround;
  const std::vector<RD_ChartPath*> kPaths = PathsAround(object());
  const float fHighest = object().worldPosition().y + m_fHighestGround;
  std::vector<Vec3> kTaken;
  for (const Group& kGroup : m_kGroupList)
    for (int i = 0; i < kGroup.m_iCount; ++i) {
      const float fSize = kRandom.real(kGroup.m_kSize.x, kGroup.m_kSize.y);
      for (int iTry = 0; iTry < TRIES; ++iTry) {
        const Vec2 kShare = kRandom.inDisc();
        Vec3 kPlace = object().worldMatrix().point(
          {kGroup.m_kPlace.x + kShare.x * kGroup.m_kArea.x, 0, kGroup.m_kPlace.y + kShare.y * kGroup.m_kArea.y});
        kPlace.y = RD_Helper::GetTerrainHeight(kPlace.x, kPlace.z);
        const auto isNear = [&](Vec3 kOther) { return distance(kOther, kPlace) < fSize * ROOM; };
        const bool bStrewn = kGroup.m_iCount > 1;
        if (bStrewn && (kPlace.y < fLowest || kPlace.y > fHighest || std::any_of(kTaken.begin(), kTaken.end(), isNear)))
          continue;
        const auto isInTheWay = [&](const RD_ChartPath* kPath) { return kPath->Touches(kPlace, fSize * ROOM); };
        if (bStrewn && std::ranges::any_of(kPaths, isInTheWay)) continue;
        kTaken.push_back(kPlace);
        _setUp(kGroup, kPlace, fSize);
        break;
      }
    }
}

void RD_Scenery::_setUp(const Group& kGroup, Vec3 kPlace, float fSize) {
  SceneObject& kFigure = makeObject("Figure", &object());
  kFigure.setWorldPosition(kPlace);
  kFigure.add<PaperFigure>().mirrors = false;
  Card& kCard = kFigure.add<Card>();
  kCard.sprite = kGroup.m_kSprite;
  if (m_kMaterial) kCard.materials = {m_kMaterial};
  kCard.size = {fSize, fSize};
  kCard.pivot = {0.5f, FootOf(kGroup.m_kSprite.get())};
}

void RD_Grounded::lateFrame() {
  const Vec3 kPlace = object().worldPosition();
  const Vec2 kSpot{kPlace.x, kPlace.z};
  if (m_kSpot && distance(*m_kSpot, kSpot) < 0.02f) return;
  m_kSpot = kSpot;
  object().setWorldPosition({kPlace.x, RD_Helper::GetTerrainHeight(kPlace.x, kPlace.z), kPlace.z});
}

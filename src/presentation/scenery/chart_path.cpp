#include "presentation/scenery/chart_path.h"

#include "platform/ground/description/class_registration.h"
#include "platform/ground/objects/scene_object.h"
#include "platform/picture/drawable.h"
#include "presentation/render_helper.h"
#include "presentation/scenery/smooth_line.h"

using namespace platform;

PLATFORM_CLASS(RD_ChartPath)

namespace {

constexpr int STEPS = 8;  // from one point to the next
constexpr float ABOVE_LAND = 0.03f;
constexpr int FADE_STEPS = 4;  // in which it mixes with the sea
constexpr int ORDER = -50;     // under all else that lies on the ground: discs, rings, magic circles
constexpr int ACROSS = 6;      // points of a cross-section: ink, bed, ink, with hard borders between

}  // namespace

std::vector<Vec2> RD_ChartPath::_middleLine() const {
  return m_kPointList.size() < 2 ? std::vector<Vec2>() : SmoothLine(m_kPointList, STEPS);
}

bool RD_ChartPath::Touches(Vec3 kPlace, float fRadius) const {
  const Vec3 kLocal = object().worldMatrix().inverse().point(kPlace);
  const Vec2 kPoint{kLocal.x, kLocal.z};
  const float fReach = fRadius + std::max(m_fWidth, m_fWidthAtEnd) * 0.5f;
  const std::vector<Vec2> kLine = _middleLine();
  for (size_t i = 1; i < kLine.size(); ++i)
    if (DistanceToSegment(kPoint, kLine[i - 1], kLine[i]) < fReach) return true;
  return false;
}

// The terrain has to stand first.
void RD_ChartPath::firstFrame() {
  std::vector<Vec2> kLine = _middleLine();
  if (kLine.empty()) return;
  const auto HeightAt = [&](Vec2 kPlace) {
    const Vec3 kInWorld = object().worldMatrix().point({kPlace.x, 0, kPlace.y});
    return RD_Helper::GetTerrainHeight(kInWorld.x, kInWorld.z) - kInWorld.y;
  };
  const auto kShore = std::find_if(kLine.begin() + 1, kLine.end(), [&](Vec2 kPlace) { return HeightAt(kPlace) <= 0; });
  const bool bIntoSea = kShore != kLine.end();
  if (bIntoSea) kLine.erase(kShore + 1, kLine.end());

  std::vector<Vec3> kPoints;
  std::vector<Color> kColors;
  std::vector<int> kTriangles;
  for (size_t i = 0; i < kLine.size(); ++i) {
    const Vec2 kAhead = normalised(kLine[std::min(i + 1, kLine.size() - 1)] - kLine[i ? i - 1 : 0]),
               kSide{kAhead.y, -kAhead.x};
    const float fHalf =
      mix(m_fWidth, m_fWidthAtEnd, static_cast<float>(i) / static_cast<float>(kLine.size() - 1)) * 0.5f;
    const float fShares[ACROSS] = {-fHalf - m_fInkWidth, -fHalf, -fHalf, fHalf, fHalf, fHalf + m_fInkWidth};
    const float fShows = bIntoSea ? clamp01(static_cast<float>(kLine.size() - 1 - i) / FADE_STEPS) : 1;
    for (int j = 0; j < ACROSS; ++j) {
      const Vec2 kPlace = kLine[i] + kSide * fShares[j];
      kPoints.push_back({kPlace.x, HeightAt(kPlace) + ABOVE_LAND, kPlace.y});
      const Color& kColor = j == 2 || j == 3 ? m_kColor : m_kInk;
      kColors.push_back(kColor.withAlpha(kColor.a * fShows));
      const int iPoint = static_cast<int>(kPoints.size()) - 1;
      if (i == 0 || j % 2 == 0) continue;
      for (int iCorner : {iPoint - 1 - ACROSS, iPoint - 1, iPoint, iPoint - 1 - ACROSS, iPoint, iPoint - ACROSS})
        kTriangles.push_back(iCorner);
    }
  }
  MeshDrawable& kDrawable = object().add<MeshDrawable>();
  kDrawable.mesh = Mesh::make();
  kDrawable.mesh->set(kPoints, {}, kColors, kTriangles);
  const MaterialRef kMaterial = Material::make("Terrain");
  kMaterial->blend = Blend::Alpha;
  kDrawable.materials = {kMaterial};
  kDrawable.castsShadow = false;
  kDrawable.order = ORDER;
}

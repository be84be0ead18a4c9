#include "presentation/scenery/chart_path.h"

#include "platform/ground/description/class_registration.h"
#include "platform/ground/objects/scene_object.h"
#include "platform/picture/drawable.h"
#include "presentation/render_helper.h"
#include "presentation/scenery/smooth_line.h"

using namespace platform;

PLATFORM_CLASS(RD_ChartPath)

namespace {

constexpr float STEP = 0.2f;  // along its line, roughly
constexpr float SEA_LEVEL = 0;
constexpr float ABOVE_LAND = 0.06f;  // also where that bends between two of its points
constexpr float FADE = 1;            // how long an end fades, in widths
constexpr float SEAM = 0.1f;         // how far paths that meet reach into each other
constexpr int ORDER = -50;           // under all else that lies on the ground: discs, rings, magic circles

// The points of a cross-section, from edge to edge: ink, bed, ink, with hard borders between.
struct Across {
  float halves, inks;  // how far from the middle
  bool isInk;
};
constexpr Across CROSS_SECTION[] = {{-1, -1, true},   {-1, 0, true}, {-1, 0, false}, {-0.5f, 0, false}, {0, 0, false},
                                    {0.5f, 0, false}, {1, 0, false}, {1, 0, true},   {1, 1, true}};
constexpr int ACROSS = std::size(CROSS_SECTION);

}  // namespace

void RD_ChartPath::created() {
  float fLongest = 0;
  for (size_t i = 1; i < m_kPointList.size(); ++i)
    fLongest = std::max(fLongest, distance(m_kPointList[i - 1], m_kPointList[i]));
  if (fLongest == 0) return;
  const int iSteps = cut<int>(fLongest / STEP) + 1;
  std::vector<Vec2> kPoints = m_kPointList;
  if (_isRing()) {  // that goes on at both ends, or it would close in a corner
    kPoints.insert(kPoints.begin(), m_kPointList.end()[-2]);
    kPoints.push_back(m_kPointList[1]);
  }
  m_kLine = SmoothLine(kPoints, iSteps);
  if (_isRing()) m_kLine = {m_kLine.begin() + iSteps, m_kLine.end() - iSteps};
}

std::vector<RD_ChartPath*> RD_ChartPath::All(const SceneObject& kObject) {
  return kObject.parent() ? All(*kObject.parent()) : kObject.findBelow<RD_ChartPath>();
}

float RD_ChartPath::_halfWidthAt(size_t i) const {
  return mix(m_fWidth, m_fWidthAtEnd, static_cast<float>(i) / static_cast<float>(m_kLine.size() - 1)) * 0.5f;
}

float RD_ChartPath::_depthAt(Vec3 kPlace) const {
  const Vec3 kLocal = object().worldMatrix().inverse().point(kPlace);
  const Vec2 kPoint{kLocal.x, kLocal.z};
  float fDepth = -std::numeric_limits<float>::max();
  for (size_t i = 1; i < m_kLine.size(); ++i) {
    const Vec2 kFrom = m_kLine[i - 1], kTo = m_kLine[i];
    const bool bBefore = i == 1 && dot(kPoint - kFrom, kTo - kFrom) < 0,
               bBeyond = i + 1 == m_kLine.size() && dot(kPoint - kTo, kTo - kFrom) > 0;
    if (!bBefore && !bBeyond) fDepth = std::max(fDepth, _halfWidthAt(i) - DistanceToSegment(kPoint, kFrom, kTo));
  }
  return fDepth;
}

bool RD_ChartPath::Touches(Vec3 kPlace, float fRadius) const { return _depthAt(kPlace) > -fRadius; }

// How much shows of its bed or its ink at a place. Both go under the paths before it. Ink also ends at any other path
// of its colour, which opens the way from one into the other.
float RD_ChartPath::_showsAt(Vec3 kPlace, bool bInk, const std::vector<RD_ChartPath*>& kOthers) const {
  bool bBefore = true;
  float fShows = 1;
  for (const RD_ChartPath* kOther : kOthers) {
    if (kOther == this) bBefore = false;
    else if (bBefore || (bInk && kOther->m_kColor == m_kColor))
      fShows = std::min(fShows, 1 - clamp01(kOther->_depthAt(kPlace) / SEAM));
  }
  return fShows;
}

float RD_ChartPath::_heightAt(Vec2 kPlace) const {
  const Vec3 kInWorld = _inWorld(kPlace);
  return RD_Helper::GetTerrainHeight(kInWorld.x, kInWorld.z) - kInWorld.y;
}

// How much of it shows at each point of its line. It runs from shore to shore, and an end that lies in no other path
// fades: on land before it is reached, in the water beyond the shore.
std::vector<float> RD_ChartPath::_shownAlong(const std::vector<RD_ChartPath*>& kOthers) const {
  std::vector<float> kWay{0};  // from the first point to each
  for (size_t i = 1; i < m_kLine.size(); ++i) kWay.push_back(kWay.back() + distance(m_kLine[i - 1], m_kLine[i]));
  const float fFade = std::max(m_fWidth, m_fWidthAtEnd) * FADE;

  const auto IsDry = [&](Vec2 kPlace) { return _heightAt(kPlace) > SEA_LEVEL; };
  const auto kDry = std::ranges::find_if(m_kLine, IsDry);
  if (kDry == m_kLine.end()) return std::vector<float>(m_kLine.size(), 0);
  const auto kLastDry = std::find_if_not(kDry, m_kLine.end(), IsDry) - 1;
  const float fStart = std::max(0.0f, kWay[kDry - m_kLine.begin()] - fFade),
              fEnd = std::min(kWay.back(), kWay[kLastDry - m_kLine.begin()] + fFade);

  const auto Fades = [&](Vec2 kEnd) {
    const auto Holds = [&](const RD_ChartPath* kOther) { return kOther != this && kOther->Touches(_inWorld(kEnd), 0); };
    return !_isRing() && std::ranges::none_of(kOthers, Holds);
  };
  const bool bFadesIn = Fades(m_kLine.front()), bFadesOut = Fades(m_kLine.back());
  std::vector<float> kShown;
  for (const float fWay : kWay)
    kShown.push_back(clamp01(std::min(bFadesIn ? (fWay - fStart) / fFade : 1, bFadesOut ? (fEnd - fWay) / fFade : 1)));
  return kShown;
}

// The terrain has to stand first.
void RD_ChartPath::firstFrame() {
  if (m_kLine.empty()) return;
  std::vector<RD_ChartPath*> kOthers = All(object());
  std::erase_if(kOthers, [&](const RD_ChartPath* kOther) {
    const auto IsNear = [&](Vec2 kPlace) { return kOther->Touches(_inWorld(kPlace), m_fWidth + m_fWidthAtEnd); };
    return kOther != this && std::ranges::none_of(m_kLine, IsNear);
  });
  const std::vector<float> kShown = _shownAlong(kOthers);

  std::vector<Vec3> kPoints;
  std::vector<Color> kColors;
  std::vector<int> kTriangles;
  for (size_t i = 0; i < m_kLine.size(); ++i) {
    const Vec2 kAhead = normalised(m_kLine[std::min(i + 1, m_kLine.size() - 1)] - m_kLine[i ? i - 1 : 0]),
               kSide{kAhead.y, -kAhead.x};
    for (int j = 0; j < ACROSS; ++j) {
      const auto& [fHalves, fInks, bInk] = CROSS_SECTION[j];
      const Vec2 kPlace = m_kLine[i] + kSide * (fHalves * _halfWidthAt(i) + fInks * m_fInkWidth);
      const float fHeight = _heightAt(kPlace);
      kPoints.push_back({kPlace.x, std::max(fHeight, SEA_LEVEL) + ABOVE_LAND, kPlace.y});
      const bool bInWater = fHeight <= SEA_LEVEL;
      const float fShows = bInk && bInWater ? 0 : kShown[i] * _showsAt(_inWorld(kPlace), bInk, kOthers);
      const Color& kColor = bInk ? m_kInk : m_kColor;
      kColors.push_back(kColor.withAlpha(kColor.a * fShows));
      if (i == 0 || j == 0 || bInk != CROSS_SECTION[j - 1].isInk) continue;
      const int iPoint = static_cast<int>(kPoints.size()) - 1, iBefore = iPoint - ACROSS;
      for (int iCorner : {iBefore - 1, iPoint - 1, iPoint, iBefore - 1, iPoint, iBefore}) kTriangles.push_back(iCorner);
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

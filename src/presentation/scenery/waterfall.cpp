#include "platform/ground/description/class_registration.h"
#include "platform/ground/objects/scene_object.h"
#include "platform/picture/drawable.h"
#include "presentation/render_helper.h"

#include <algorithm>
#include <cmath>
#include <vector>

using namespace platform;

// Water that runs over the edge of a cliff. Its object stands in the stream above and looks where it flows. The water
// clings to the cliff and leaves it only where that falls back, so it belongs to any cliff. It fills the MeshDrawable
// of its object, whose picture runs down with it.
class RD_Waterfall : public Component {
public:
  void firstFrame() override;

  float m_fWidth = 2, m_fWidthAtEnd = 2.4f;
  float m_fLength = 3;           // over the ground, from its object into the water below
  Vec2 m_kPictureSize{1.5f, 3};  // of its material, across and along
  Color m_kColor, m_kInk;        // of the stream above, which pales as it falls, and of its two edges
  float m_fInkWidth = 0.05f;

  BOOST_DESCRIBE_CLASS(RD_Waterfall, (Component),
                       (m_fWidth, m_fWidthAtEnd, m_fLength, m_kPictureSize, m_kColor, m_kInk, m_fInkWidth), (), ())

private:
  std::vector<Vec2> _course() const;
};

PLATFORM_CLASS(RD_Waterfall)

namespace {

constexpr float STEP = 0.1f;         // over the ground
constexpr float ABOVE_LAND = 0.12f;  // so that neither the cliff nor the stream's bed shows through
constexpr float STRAY = 0.07f;       // of its edges

// From edge to edge: ink, water, ink, with hard borders between.
struct Across {
  float halves, inks;  // how far from the middle
  bool isInk;
};
constexpr Across CROSS_SECTION[] = {{-1, -1, true}, {-1, 0, true}, {-1, 0, false},
                                    {1, 0, false},  {1, 0, true},  {1, 1, true}};
constexpr int ACROSS = std::size(CROSS_SECTION);

bool IsHollow(Vec2 a, Vec2 b, Vec2 c) { return (b.y - a.y) * (c.x - a.x) <= (c.y - a.y) * (b.x - a.x); }

}  // namespace

// How far it has come over the ground, and how high it is there, seen from its object.
std::vector<Vec2> RD_Waterfall::_course() const {
  const float fHalf = std::max(m_fWidth, m_fWidthAtEnd) / 2;
  std::vector<Vec2> kEdges;
  for (float fWay = 0; fWay <= m_fLength; fWay += STEP) {
    // It lies on the highest ground across its width ...
    float fHighest = -std::numeric_limits<float>::max();
    for (float fSide = -fHalf; fSide <= fHalf; fSide += STEP) {
      const Vec3 kPlace = object().worldMatrix().point({fSide, 0, fWay});
      fHighest = std::max(fHighest, RD_Helper::GetTerrainHeight(kPlace.x, kPlace.z) - kPlace.y);
    }
    // ... and falls freely over each hollow.
    const Vec2 kNext{fWay, fHighest + ABOVE_LAND};
    while (kEdges.size() > 1 && IsHollow(kEdges.end()[-2], kEdges.back(), kNext)) kEdges.pop_back();
    kEdges.push_back(kNext);
  }

  std::vector<Vec2> kCourse{kEdges.front()};
  for (size_t i = 1; i < kEdges.size(); ++i) {
    const int iSteps = cut<int>(distance(kEdges[i - 1], kEdges[i]) / STEP) + 1;
    for (int j = 1; j <= iSteps; ++j)
      kCourse.push_back(mix(kEdges[i - 1], kEdges[i], static_cast<float>(j) / static_cast<float>(iSteps)));
  }
  return kCourse;
}

void RD_Waterfall::firstFrame() {
  MeshDrawable* kDrawable = object().find<MeshDrawable>();
  if (!kDrawable || m_fLength <= 0) return;
  std::vector<Vec3> kPoints;
  std::vector<Vec2> kTexturePoints;
  std::vector<Color> kColors;
  std::vector<int> kTriangles;
  const std::vector<Vec2> kCourse = _course();
  float fRun = 0;
  for (size_t i = 0; i < kCourse.size(); ++i) {
    if (i) fRun += distance(kCourse[i - 1], kCourse[i]);
    const float fDone = kCourse[i].x / m_fLength;
    const float fHalf = mix(m_fWidth, m_fWidthAtEnd, fDone) / 2;
    for (int j = 0; j < ACROSS; ++j) {
      const auto& [fHalves, fInks, bInk] = CROSS_SECTION[j];
      const float fSide = fHalves * (fHalf + STRAY * std::sin(fRun * 5 + fHalves)) + fInks * m_fInkWidth;
      kPoints.push_back({fSide, kCourse[i].y, kCourse[i].x});
      kTexturePoints.push_back({fSide / m_kPictureSize.x, -fRun / m_kPictureSize.y});
      kColors.push_back(bInk ? m_kInk : mix(m_kColor, Color{}, fDone));
      if (i == 0 || j == 0 || bInk != CROSS_SECTION[j - 1].isInk) continue;
      const int iPoint = static_cast<int>(kPoints.size()) - 1, iBefore = iPoint - ACROSS;
      for (int iCorner : {iBefore - 1, iPoint - 1, iPoint, iBefore - 1, iPoint, iBefore}) kTriangles.push_back(iCorner);
    }
  }
  kDrawable->mesh = Mesh::make();
  kDrawable->mesh->set(kPoints, kTexturePoints, kColors, kTriangles);
}

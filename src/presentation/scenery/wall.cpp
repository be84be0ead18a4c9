#include "platform/ground/basics/random.h"
#include "platform/ground/description/class_registration.h"
#include "platform/ground/objects/scene_object.h"
#include "platform/picture/drawable.h"
#include "presentation/scenery/obstacle.h"

#include <algorithm>
#include <cmath>
#include <optional>
#include <vector>

using namespace platform;

// Masonry along straight lines, laid block by block on the height of its object. It blocks exactly where it is seen.
// With one point it is a square pillar, a tower or a boulder.
class RD_Wall : public Component {
public:
  void created() override;  // fills the MeshDrawable of its object, whose picture is the face of one block

  std::vector<Vec2> m_kPointList;  // x and z, seen from its object; none: one at the object
  float m_fHeight = 1.2f, m_fThickness = 0.6f;
  Vec2 m_kBlockSize{0.6f, 0.3f};  // long and high, roughly
  Color m_kColor;
  bool m_bBattlements = false;
  bool m_bPaving = false;  // it is a floor, and blocks nothing
  float m_fDecay = 0;      // the share of its height that may have crumbled; the lowest course stays

  BOOST_DESCRIBE_CLASS(RD_Wall, (Component),
                       (m_kPointList, m_fHeight, m_fThickness, m_kBlockSize, m_kColor, m_bBattlements, m_bPaving,
                        m_fDecay),
                       (), ())
};

PLATFORM_CLASS(RD_Wall)

namespace {

constexpr float FOUNDATION = 0.3f;  // below its object, for banks and water
constexpr float DARKEST_BLOCK = 0.86f;
constexpr Vec3 UP{0, 1, 0};

// One straight piece, seen along its length. It reaches beyond both points by half its thickness, which closes the
// corners. Where another piece goes on, both are cut at an angle, so that neither stands in the other.
struct Stretch {
  Vec3 kStart, kAlong, kAcross;
  float fLength, fThickness;
  std::optional<float> kCutBefore, kCutBehind;  // how far the cuts slant

  Vec3 At(Vec3 kLocal) const {
    const float fLow = kCutBefore ? fThickness / 2 + kLocal.z * *kCutBefore : 0;
    const float fHigh = kCutBehind ? fLength - fThickness / 2 - kLocal.z * *kCutBehind : fLength;
    return kStart + kAlong * std::clamp(kLocal.x, fLow, std::max(fLow, fHigh)) + UP * kLocal.y + kAcross * kLocal.z;
  }
};

Stretch StretchBetween(Vec2 kFrom, Vec2 kTo, float fThickness) {
  const Vec2 kWay = kFrom == kTo ? Vec2{1, 0} : normalised(kTo - kFrom);
  const Vec3 kAlong{kWay.x, 0, kWay.y};
  return {Vec3{kFrom.x, 0, kFrom.y} - kAlong * (fThickness / 2),
          kAlong,
          {-kWay.y, 0, kWay.x},
          distance(kFrom, kTo) + fThickness,
          fThickness,
          {},
          {}};
}

// At sharp corners they stay as they are: the cut would be longer than they reach.
void Join(Stretch& kStretch, Stretch& kNext) {
  const float fCosine = dot(kStretch.kAlong, kNext.kAlong), fSine = dot(kStretch.kAcross, kNext.kAlong);
  if (fCosine > -0.01f) kStretch.kCutBehind = kNext.kCutBefore = fSine / (1 + fCosine);
}

int HowMany(float fWhole, float fPiece) { return std::max(1, cut<int>(fWhole / std::max(fPiece, 0.05f) + 0.5f)); }

class Mason {
public:
  explicit Mason(const RD_Wall& kWall) : m_kWall(kWall) {}

  void Lay(const Stretch& kStretch) {
    const int iCourses = HowMany(m_kWall.m_fHeight, m_kWall.m_kBlockSize.y);
    const int iBlocks = HowMany(kStretch.fLength, m_kWall.m_kBlockSize.x);
    const int iLeaves = HowMany(m_kWall.m_fThickness, m_kWall.m_kBlockSize.x);
    const Vec3 kBlock{kStretch.fLength / static_cast<float>(iBlocks), m_kWall.m_fHeight / static_cast<float>(iCourses),
                      m_kWall.m_fThickness / static_cast<float>(iLeaves)};
    for (int iCourse = 0; iCourse < iCourses; ++iCourse) {
      // Every second course is shifted by half a block, both ways.
      const float fShift = iCourse % 2 ? 0.5f : 0;
      for (int i = 0; i < iBlocks + iCourse % 2; ++i)
        for (int j = 0; j < iLeaves + (iLeaves > 1 ? iCourse % 2 : 0); ++j) {
          const Vec3 kIndex{static_cast<float>(i) - fShift, static_cast<float>(iCourse),
                            static_cast<float>(j) - (iLeaves > 1 ? fShift : 0)};
          if (iCourse == 0 || !HasCrumbled(kStretch, kIndex, kBlock)) AddBlock(kStretch, kIndex, kBlock);
        }
    }
    if (m_kWall.m_bBattlements) AddBattlements(kStretch);
  }

  MeshRef Finish() const {
    const MeshRef kMesh = Mesh::make();
    kMesh->set(m_kPoints, m_kTexturePoints, m_kColors, m_kTriangles);
    return kMesh;
  }

private:
  bool HasCrumbled(const Stretch& kStretch, Vec3 kIndex, Vec3 kBlock) const {
    const Vec3 kPlace = kStretch.At({(kIndex.x + 0.5f) * kBlock.x, 0, 0});
    const float fWorn =
      0.5f + 0.5f * std::sin(kPlace.x * 1.3f + kPlace.z * 1.7f + 2 * std::sin(kPlace.x * 0.7f - kPlace.z));
    return (kIndex.y + 0.5f) * kBlock.y > m_kWall.m_fHeight * (1 - m_kWall.m_fDecay * fWorn);
  }

  // Every second block along the rim.
  void AddBattlements(const Stretch& kStretch) {
    const float fSide = m_kWall.m_kBlockSize.y;
    const int iAlong = HowMany(kStretch.fLength, fSide) | 1, iAcross = HowMany(m_kWall.m_fThickness, fSide) | 1;
    const Vec3 kBlock{kStretch.fLength / static_cast<float>(iAlong), fSide,
                      m_kWall.m_fThickness / static_cast<float>(iAcross)};
    for (int i = 0; i < iAlong; i += 2)
      for (int j = 0; j < iAcross; j += 2)
        if (i == 0 || j == 0 || i == iAlong - 1 || j == iAcross - 1)
          AddBlock(kStretch, {static_cast<float>(i), m_kWall.m_fHeight / fSide, static_cast<float>(j)}, kBlock);
  }

  // Cut to the stretch; its underside is never seen.
  void AddBlock(const Stretch& kStretch, Vec3 kIndex, Vec3 kBlock) {
    const float fHalf = m_kWall.m_fThickness / 2;
    const Vec3 a{std::max(kIndex.x * kBlock.x, 0.0f), kIndex.y > 0 ? kIndex.y * kBlock.y : -FOUNDATION,
                 std::max(kIndex.z * kBlock.z, 0.0f) - fHalf};
    const Vec3 b{std::min((kIndex.x + 1) * kBlock.x, kStretch.fLength), (kIndex.y + 1) * kBlock.y,
                 std::min((kIndex.z + 1) * kBlock.z - fHalf, fHalf)};
    const float fLight = m_kRandom.real(DARKEST_BLOCK, 1);
    const Color kColor{m_kWall.m_kColor.r * fLight, m_kWall.m_kColor.g * fLight, m_kWall.m_kColor.b * fLight, 1};
    const Vec3 kFaces[][4] = {{{a.x, a.y, a.z}, {a.x, b.y, a.z}, {b.x, b.y, a.z}, {b.x, a.y, a.z}},
                              {{b.x, a.y, b.z}, {b.x, b.y, b.z}, {a.x, b.y, b.z}, {a.x, a.y, b.z}},
                              {{a.x, a.y, b.z}, {a.x, b.y, b.z}, {a.x, b.y, a.z}, {a.x, a.y, a.z}},
                              {{b.x, a.y, a.z}, {b.x, b.y, a.z}, {b.x, b.y, b.z}, {b.x, a.y, b.z}},
                              {{a.x, b.y, a.z}, {a.x, b.y, b.z}, {b.x, b.y, b.z}, {b.x, b.y, a.z}}};
    for (const auto& kFace : kFaces) {
      const int iFirst = static_cast<int>(m_kPoints.size());
      for (Vec3 kCorner : kFace) m_kPoints.push_back(kStretch.At(kCorner));
      m_kTexturePoints.insert(m_kTexturePoints.end(), {{0, 0}, {0, 1}, {1, 1}, {1, 0}});
      m_kColors.resize(m_kPoints.size(), kColor);
      for (int iCorner : quadTriangles) m_kTriangles.push_back(iFirst + iCorner);
    }
  }

  const RD_Wall& m_kWall;
  Random m_kRandom{1};
  std::vector<Vec3> m_kPoints;
  std::vector<Vec2> m_kTexturePoints;
  std::vector<Color> m_kColors;
  std::vector<int> m_kTriangles;
};

void Block(const RD_Wall& kWall, const Stretch& kStretch) {
  const Vec3 kSize{kWall.m_fThickness, kWall.m_fHeight + FOUNDATION, kStretch.fLength};
  SceneObject& kObstacle = AddBoxObstacle(kWall.object(), RD_Helper::SL_STATIC_OBSTACLES, /*bSolid=*/true,
                                          kStretch.At({kStretch.fLength / 2, kSize.y / 2 - FOUNDATION, 0}), kSize);
  kObstacle.setRotation(fromAngles({0, std::atan2(kStretch.kAlong.x, kStretch.kAlong.z) * 180 / pi, 0}));
}

}  // namespace

void RD_Wall::created() {
  std::vector<Vec2> kPoints = m_kPointList;
  kPoints.resize(std::max<size_t>(kPoints.size(), 2), kPoints.empty() ? Vec2{} : kPoints.front());
  std::vector<Stretch> kStretches;
  for (size_t i = 1; i < kPoints.size(); ++i)
    kStretches.push_back(StretchBetween(kPoints[i - 1], kPoints[i], m_fThickness));
  for (size_t i = 1; i < kStretches.size(); ++i) Join(kStretches[i - 1], kStretches[i]);
  if (kStretches.size() > 1 && kPoints.front() == kPoints.back()) Join(kStretches.back(), kStretches.front());

  Mason kMason(*this);
  for (const Stretch& kStretch : kStretches) {
    kMason.Lay(kStretch);
    if (!m_bPaving) Block(*this, kStretch);
  }
  if (MeshDrawable* kDrawable = object().find<MeshDrawable>()) kDrawable->mesh = kMason.Finish();
}

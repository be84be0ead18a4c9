#include "platform/ground/description/class_registration.h"
#include "platform/ground/objects/scene_object.h"
#include "platform/picture/drawable.h"

#include <cmath>
#include <vector>

using namespace platform;

// Paints the terrain on its object like an old chart that stands up from its page: the sea lies flat with ink lines
// around its coasts, the land rises in washes of colour.
class RD_Chart : public Component {
public:
  struct InkLine {                          // along one height; below 0 in the sea
    float m_fHeight = 0, m_fWidth = 0.02f;  // both as heights
    Color m_kInk;
    BOOST_DESCRIBE_CLASS(InkLine, (), (m_fHeight, m_fWidth, m_kInk), (), ())
  };
  struct Country {  // tints the land around it
    Vec2 m_kPlace;
    float m_fRadius = 10;
    Color m_kTint;
    BOOST_DESCRIBE_CLASS(Country, (), (m_kPlace, m_fRadius, m_kTint), (), ())
  };

  void created() override;

  float m_fLowest = -1, m_fHighest = 4;  // the heights that the washes span
  Gradient m_kWashes;                    // from the lowest to the highest
  std::vector<InkLine> m_kInkLines;
  std::vector<Country> m_kCountryList;
  MaterialRef m_kLandMarks, m_kSeaMarks;  // strewn over the washes
  float m_fMarksSize = 8;                 // of one picture of them, in the world
  float m_fHighestMarks = 1000;           // higher land has none: paving ends where a hill begins

  BOOST_DESCRIBE_CLASS(RD_Chart, (Component),
                       (m_fLowest, m_fHighest, m_kWashes, m_kInkLines, m_kCountryList, m_kLandMarks, m_kSeaMarks,
                        m_fMarksSize, m_fHighestMarks),
                       (), ())

private:
  TextureRef _paintHeights() const;
  Color _tintAt(Vec3 kPoint) const;
  void _strewMarks(const Mesh& kLand, const MaterialRef& kMarks, bool bOnLand);
};

PLATFORM_CLASS(RD_Chart)
PLATFORM_CLASS(RD_Chart::InkLine)
PLATFORM_CLASS(RD_Chart::Country)

namespace {

constexpr float SEA_LEVEL = 0;
constexpr float ABOVE_LAND = 0.01f;  // so that marks lie on the washes
constexpr float FARTHER = 20;        // its outermost cells reach on, so that nobody sees an edge
constexpr int STEPS = 2048;          // of height, in the texture

float DrawnOut(float fPlace, float fLow, float fHigh) {
  return fPlace <= fLow ? fLow - FARTHER : fPlace >= fHigh ? fHigh + FARTHER : fPlace;
}

}  // namespace

void RD_Chart::created() {
  MeshDrawable* kLand = object().find<MeshDrawable>();
  if (!kLand || !kLand->mesh) return;
  Mesh& kMesh = *kLand->mesh;
  const Box kEdges = kMesh.bounds();
  std::vector<Vec3> kPoints = kMesh.points();
  std::vector<Vec2> kTexturePoints;
  std::vector<Color> kTints;
  for (Vec3& kPoint : kPoints) {
    kTexturePoints.push_back({0.5f, (kPoint.y - m_fLowest) / (m_fHighest - m_fLowest)});
    kTints.push_back(_tintAt(kPoint));
    kPoint = {DrawnOut(kPoint.x, kEdges.low.x, kEdges.high.x), std::max(kPoint.y, SEA_LEVEL),
              DrawnOut(kPoint.z, kEdges.low.z, kEdges.high.z)};
  }
  const std::vector<int> kTriangles = kMesh.triangles();
  kMesh.set(kPoints, kTexturePoints, kTints, kTriangles);
  const MaterialRef kMaterial = Material::make("Terrain");
  kMaterial->setTexture(_paintHeights());
  kLand->materials = {kMaterial};
  if (m_kLandMarks) _strewMarks(kMesh, m_kLandMarks, true);
  if (m_kSeaMarks) _strewMarks(kMesh, m_kSeaMarks, false);
}

TextureRef RD_Chart::_paintHeights() const {
  constexpr int WIDTH = 4;
  Image kImage(WIDTH, STEPS);
  for (int i = 0; i < STEPS; ++i) {
    const float fPart = (static_cast<float>(i) + 0.5f) / STEPS, fHeight = mix(m_fLowest, m_fHighest, fPart);
    Color kColor = m_kWashes.at(fPart);
    for (const InkLine& kLine : m_kInkLines) {
      const float fAway = std::abs(fHeight - kLine.m_fHeight) / (kLine.m_fWidth * 0.5f);
      kColor = mix(kColor, kLine.m_kInk.withAlpha(1), kLine.m_kInk.a * clamp01((1.3f - fAway) / 0.6f));
    }
    for (int x = 0; x < WIDTH; ++x) kImage.at(x, i) = toColor8(kColor);
  }
  const TextureRef kTexture = Texture::make(std::move(kImage));
  kTexture->keepSmaller();
  return kTexture;
}

// Washes dry unevenly. The tints of the countries end at the shore.
Color RD_Chart::_tintAt(Vec3 kPoint) const {
  const float fPool = std::sin(kPoint.x * 0.9f + 2 * std::sin(kPoint.z * 0.55f)) *
                      std::sin(kPoint.z * 0.8f + 1.6f * std::sin(kPoint.x * 0.5f + 1));
  const float fLight = 1 - 0.05f * (1 + fPool);
  Color kTint{fLight, fLight, fLight, 1};
  for (const Country& kCountry : m_kCountryList) {
    const float fAway = distance(Vec2{kPoint.x, kPoint.z}, kCountry.m_kPlace) / kCountry.m_fRadius;
    kTint = mix(kTint, {kCountry.m_kTint.r * fLight, kCountry.m_kTint.g * fLight, kCountry.m_kTint.b * fLight, 1},
                clamp01((1.2f - fAway) * 2.5f) * clamp01(kPoint.y * 8));
  }
  return kTint;
}

void RD_Chart::_strewMarks(const Mesh& kLand, const MaterialRef& kMarks, bool bOnLand) {
  std::vector<Vec3> kPoints = kLand.points();
  std::vector<Vec2> kTexturePoints;
  for (Vec3& kPoint : kPoints) {
    kTexturePoints.push_back({kPoint.x / m_fMarksSize, kPoint.z / m_fMarksSize});
    kPoint.y += ABOVE_LAND;
  }
  std::vector<int> kTriangles;
  const std::vector<int>& kAll = kLand.triangles();
  for (size_t i = 0; i < kAll.size(); i += 3) {
    const bool bDry = std::all_of(&kAll[i], &kAll[i] + 3, [&](int iCorner) {
      const float fHeight = kLand.points()[iCorner].y;
      return fHeight > SEA_LEVEL && fHeight <= m_fHighestMarks;
    });
    const bool bWet =
      std::all_of(&kAll[i], &kAll[i] + 3, [&](int iCorner) { return kLand.points()[iCorner].y <= SEA_LEVEL; });
    if (bOnLand ? bDry : bWet) kTriangles.insert(kTriangles.end(), &kAll[i], &kAll[i] + 3);
  }
  MeshDrawable& kDrawable = makeObject("Marks", &object()).add<MeshDrawable>();
  kDrawable.mesh = Mesh::make();
  kDrawable.mesh->set(kPoints, kTexturePoints, {}, kTriangles);
  kDrawable.materials = {kMarks};
  kDrawable.castsShadow = kDrawable.takesShadow = false;
  kDrawable.order = -60;  // under the roads
}

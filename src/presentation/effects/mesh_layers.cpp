/*
 * Builds surface meshes and writes colour and texture placement into the layer's material copies.
 * Init makes the mesh if there is none yet and then refreshes the copies. Play lets the base set
 * phase and pose first and calls _updateLook after it, because gradient and curves are read at
 * that phase. _textureMove picks the four numbers, offset and then size, by the animation type;
 * the patch and cylinder layer overrides it for a cell set from outside.
 */
#include "presentation/effects/mesh_layers.h"

#include "core/helpers/math_helper.h"
#include "platform/ground/description/class_registration.h"
#include "presentation/complaints.h"
#include "presentation/render_helper.h"

#include <cmath>
#include <numeric>

using namespace platform;

PLATFORM_CLASS(RD_GfxLayer_Colored)
PLATFORM_CLASS(RD_GfxLayer_Textured)
PLATFORM_CLASS(RD_GfxLayer_Mesh)
PLATFORM_CLASS(RD_GfxLayer_LinkMesh)

namespace {
constexpr std::string_view COLOR = "_DiffuseColor", TEXTURE_MOVE = "_UVSpeed";
constexpr Vec4 WHOLE_TEXTURE{0, 0, 1, 1};
constexpr Color WHITE;
constexpr float FEWEST_SIDES = 3;
}  // namespace

// ---- Colour

void RD_GfxLayer_Colored::_takeMaterials() {
  if (m_kMaterialList.empty()) _copyMaterials();
  for (const OwnMaterial& kMaterial : m_kMaterialList) kMaterial.m_kCopy->takeValues(*kMaterial.m_kAuthored);
}

void RD_GfxLayer_Colored::_copyMaterials() {
  for (Drawable* kDrawable : m_kMeshRendererArray) {
    if (!kDrawable) continue;
    kDrawable->takesShadow = false;
    // Only the first material counts, and only if it has the colour property. The authored one is
    // kept beside the copy as the source for each later refresh.
    const MaterialRef kAuthored = kDrawable->materials.empty() ? nullptr : kDrawable->materials[0];
    if (kAuthored && kAuthored->has(COLOR)) m_kMaterialList.push_back({kAuthored, kDrawable->ownMaterial()});
  }
}

void RD_GfxLayer_Colored::_setColor(Color kColor) {
  for (const OwnMaterial& kMaterial : m_kMaterialList) kMaterial.m_kCopy->set(COLOR, kColor);
}

// ---- Texture

void RD_GfxLayer_Textured::Init() {
  RD_GfxLayerBase::Init();
  // A built mesh is kept for later uses, so a change of the mesh parameters after the first Init
  // needs an explicit CreateProgramMesh.
  if (!m_kProgramMesh) CreateProgramMesh();
  _takeMaterials();
  for (Drawable* kDrawable : m_kMeshRendererArray)
    if (kDrawable) kDrawable->castsShadow = false;
  for (const OwnMaterial& kMaterial : m_kMaterialList)
    kMaterial.m_kCopy->setRepeat(m_iTextureAnimType == TAT_UVANIM && m_bRepeateTexture);
}

void RD_GfxLayer_Textured::Deactive() {
  RD_GfxLayerBase::Deactive();
  _setColor(WHITE);
  _setTextureMove(WHOLE_TEXTURE);
}

void RD_GfxLayer_Textured::_showMesh(std::span<const Vec3> kPoints, std::span<const Vec2> kTexturePoints,
                                     std::span<const int> kTriangles) {
  if (!m_kProgramMesh) m_kProgramMesh = Mesh::make();
  m_kProgramMesh->set(kPoints, kTexturePoints, {}, kTriangles);
  if (auto* kDrawable = object().find<MeshDrawable>()) kDrawable->mesh = m_kProgramMesh;
}

void RD_GfxLayer_Textured::_updateLook() {
  _setColor(m_bUseDiffuseColorGradient ? m_kDiffuseColorGradient.at(m_fPhase) : WHITE);
  _setTextureMove(_textureMove());
}

Vec4 RD_GfxLayer_Textured::_textureMove() const {
  // The curve's value is cut to a whole cell number; without a curve that counts, cell 0 stays.
  if (m_iTextureAnimType == TAT_SHEET) return _sheetCell(cut<int>(_valueOf(m_kSheetFramAnimCurve_FrameSpeed, 0)));
  if (m_iTextureAnimType != TAT_UVANIM) return WHOLE_TEXTURE;
  const float fAcross = _valueOf(m_kUVSpeedAnimCurve_SpeedX, 0);
  // Without a y curve of its own, y follows x even when uniform speed is off.
  return {fAcross, m_bUVUniformSpeed ? fAcross : _valueOf(m_kUVSpeedAnimCurve_SpeedY, fAcross), 1, 1};
}

Vec4 RD_GfxLayer_Textured::_sheetCell(int iFrame) const {
  const int iColumns = cut<int>(m_aiSheetCountConfig.x), iRows = cut<int>(m_aiSheetCountConfig.y);
  if (iColumns < 1 || iRows < 1) return WHOLE_TEXTURE;
  const auto Share = [](int iPart, int iWhole) { return static_cast<float>(iPart) / static_cast<float>(iWhole); };
  // With 4 columns and 2 rows, frame 6 is column 2 of row 1: offset 0.5, 0.5 and size 0.25, 0.5.
  // Frame 8 wraps round to the first cell.
  return {Share(iFrame % iColumns, iColumns), Share(iFrame / iColumns % iRows, iRows), Share(1, iColumns),
          Share(1, iRows)};
}

void RD_GfxLayer_Textured::_setTextureMove(Vec4 kMove) {
  // The repeat counts replace the size whichever animation type supplied it; the offset stays.
  if (m_bRepeateTexture) {
    kMove.z = static_cast<float>(m_iTextureRepeateX);
    kMove.w = static_cast<float>(m_iTextureRepeateY);
  }
  for (const OwnMaterial& kMaterial : m_kMaterialList) kMaterial.m_kCopy->set(TEXTURE_MOVE, kMove);
}

// ---- Patch and cylinder

bool RD_GfxLayer_Mesh::Play(float fTime, bool bAnimationEnd) {
  if (!RD_GfxLayerBase::Play(fTime, bAnimationEnd)) return false;
  _updateLook();
  return true;
}

Vec4 RD_GfxLayer_Mesh::_textureMove() const {
  if (m_iTextureAnimType == TAT_CUSTOM_SHEET) return _sheetCell(m_iCustomSheetFrameIndex);
  return RD_GfxLayer_Textured::_textureMove();
}

void RD_GfxLayer_Mesh::CreateProgramMesh() {
  if (m_iMeshType == MT_PATCH) _createPatch();
  if (m_iMeshType == MT_CYLINDER) _createCylinder();
}

void RD_GfxLayer_Mesh::_createPatch() {
  const float x = m_afProgramMeshParameter.x / 2, z = m_afProgramMeshParameter.y / 2;
  // Centred on the object's origin: width 4 and length 2 give x from -2 to 2 and z from -1 to 1.
  const Vec3 kPoints[] = {{-x, 0, z}, {-x, 0, -z}, {x, 0, z}, {x, 0, -z}};
  constexpr Vec2 TEXTURE_POINTS[] = {{0, 1}, {0, 0}, {1, 1}, {1, 0}};
  constexpr int TRIANGLES[] = {0, 2, 1, 1, 2, 3};
  _showMesh(kPoints, TEXTURE_POINTS, TRIANGLES);
}

void RD_GfxLayer_Mesh::_createCylinder() {
  // These names refer to the parameter itself, so a side count raised to the minimum is also
  // stored there.
  auto& [fTopRadius, fBottomRadius, fHeight, fSides] = m_afProgramMeshParameter;
  fSides = std::max(fSides, FEWEST_SIDES);
  const int iSides = cut<int>(fSides);

  std::vector<Vec3> kPoints;
  std::vector<Vec2> kTexturePoints;
  // The last step repeats the first direction, since the seam needs texture x 0 on one side and 1
  // on the other. Three sides thus give 4 pairs, or 8 points.
  for (int k = 0; k <= iSides; ++k) {
    const float fAround = static_cast<float>(k) / static_cast<float>(iSides);
    const Vec3 kOutwards{std::cos(2 * pi * fAround), 0, std::sin(2 * pi * fAround)};
    kPoints.insert(kPoints.end(), {kOutwards * fTopRadius + Vec3{0, fHeight, 0}, kOutwards * fBottomRadius});
    kTexturePoints.insert(kTexturePoints.end(), {Vec2{fAround, 0}, Vec2{fAround, 1}});
  }
  // Points alternate between top and bottom, so their plain order already forms a triangle strip.
  std::vector<int> kStrip(kPoints.size());
  std::iota(kStrip.begin(), kStrip.end(), 0);
  _showMesh(kPoints, kTexturePoints, RD_Helper::ConvertIndiceListToTriangleList(kStrip));
}

// ---- Strip

void RD_GfxLayer_LinkMesh::Active(float fAnimationLength) {
  RD_GfxLayerBase::Active(fAnimationLength);
  UpdateLinkMeshData();
}

bool RD_GfxLayer_LinkMesh::Play(float fTime, bool bAnimationEnd) {
  // The base comes first, so the fit to the ends overrides any position and rotation from the
  // curves, while a scale from them stays. Outside the window the strip is not fitted.
  if (!RD_GfxLayerBase::Play(fTime, bAnimationEnd) || !UpdateLinkMeshData()) return false;
  _updateLook();
  return true;
}

void RD_GfxLayer_LinkMesh::CreateProgramMesh() {
  Vec2 kTexturePoints[] = {{-0.5f, -0.5f}, {-0.5f, 0.5f}, {0.5f, 0.5f}, {0.5f, -0.5f}};
  // The corners lie around the origin so that they turn about the texture's centre; adding a half
  // then brings them to 0 to 1.
  for (Vec2& kPoint : kTexturePoints) kPoint = UT_Extension::Rotate(kPoint, m_fMeshUVRotateAngle) + Vec2{0.5f, 0.5f};
  // Placeholders that fix the number of points; UpdateLinkMeshData moves them to their places
  // later.
  constexpr Vec3 UNFITTED[4];
  _showMesh(UNFITTED, kTexturePoints, platform::quadTriangles);
  m_kProgramMesh->name = "Link Rect Mesh";
}

bool RD_GfxLayer_LinkMesh::UpdateLinkMeshData() {
  if (!m_kStartTransform || !m_kTargetTransform) {
    RD_Helper::LogErrorOnce("Invalid TransformData.");
    return false;
  }
  if (!m_kProgramMesh) return false;
  const Vec3 kStart = m_kStartTransform->position();
  const Vec3 kWay = m_kTargetTransform->position() - kStart;
  // The strip runs along its own z axis, and only the height difference goes into y. A way of 3,
  // 2, 4 gives length 5 and far corners at y 2, z 5; the object then turns atan2(3, 4), about 37
  // degrees, about the vertical.
  const float fLength = std::hypot(kWay.x, kWay.z), fHalf = m_afProgramMeshParameter.x / 2;
  const Vec3 kPoints[] = {{-fHalf, 0, 0}, {-fHalf, kWay.y, fLength}, {fHalf, kWay.y, fLength}, {fHalf, 0, 0}};
  m_kProgramMesh->movePoints(kPoints);
  object().setPosition(kStart);
  object().setRotation(fromAngles({0, degrees(std::atan2(kWay.x, kWay.z)), 0}));
  return true;
}

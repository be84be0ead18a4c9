// Layers that show a textured surface, whose colour follows a gradient and whose texture scrolls or steps through the
// cells of a sheet. They write "_DiffuseColor" and "_UVSpeed" of their drawables' materials, of which each layer makes
// its own copies once; every use begins with the authored values. A built mesh goes to the MeshDrawable on the layer's
// object.
#pragma once

#include "platform/picture/drawable.h"
#include "presentation/effects/gfx_layer.h"

// What all layers with a colour share.
class RD_GfxLayer_Colored : public RD_GfxLayerBase {
public:
  bool m_bUseDiffuseColorGradient = false;
  platform::Gradient m_kDiffuseColorGradient;
  std::vector<platform::MayBeNone<platform::Drawable>> m_kMeshRendererArray;
  BOOST_DESCRIBE_CLASS(RD_GfxLayer_Colored, (RD_GfxLayerBase),
                       (m_bUseDiffuseColorGradient, m_kDiffuseColorGradient, m_kMeshRendererArray), (), ())

protected:
  void _takeMaterials();
  void _setColor(platform::Color kColor);

  struct OwnMaterial {
    platform::MaterialRef m_kAuthored, m_kCopy;
  };
  std::vector<OwnMaterial> m_kMaterialList;

private:
  void _copyMaterials();
};

// What the mesh and the strip share.
class RD_GfxLayer_Textured : public RD_GfxLayer_Colored {
public:
  enum TextureAnimType : int { TAT_NONE, TAT_UVANIM, TAT_SHEET, TAT_CUSTOM_SHEET };
  BOOST_DESCRIBE_NESTED_ENUM(TextureAnimType, TAT_NONE, TAT_UVANIM, TAT_SHEET, TAT_CUSTOM_SHEET)

  void Init() override;
  void Deactive() override;
  virtual void CreateProgramMesh() {}

  platform::Vec4 m_afProgramMeshParameter;
  platform::MeshRef m_kProgramMesh;
  bool m_bRepeateTexture = false;
  int m_iTextureRepeateX = 1, m_iTextureRepeateY = 1;
  TextureAnimType m_iTextureAnimType = TAT_NONE;
  bool m_bUVUniformSpeed = false;
  platform::Curve m_kUVSpeedAnimCurve_SpeedX, m_kUVSpeedAnimCurve_SpeedY;
  platform::Vec2 m_aiSheetCountConfig;               // columns and rows
  platform::Curve m_kSheetFramAnimCurve_FrameSpeed;  // the cell over the phase
  BOOST_DESCRIBE_CLASS(RD_GfxLayer_Textured, (RD_GfxLayer_Colored),
                       (m_afProgramMeshParameter, m_bRepeateTexture, m_iTextureRepeateX, m_iTextureRepeateY,
                        m_iTextureAnimType, m_bUVUniformSpeed, m_kUVSpeedAnimCurve_SpeedX, m_kUVSpeedAnimCurve_SpeedY,
                        m_aiSheetCountConfig, m_kSheetFramAnimCurve_FrameSpeed),
                       (), ())

protected:
  void _showMesh(std::span<const platform::Vec3> kPoints, std::span<const platform::Vec2> kTexturePoints,
                 std::span<const int> kTriangles);
  void _updateLook();
  virtual platform::Vec4 _textureMove() const;
  platform::Vec4 _sheetCell(int iFrame) const;

private:
  void _setTextureMove(platform::Vec4 kMove);
};

// The mesh parameters: of a patch, which lies flat, its width and length; of an open cylinder its top radius, bottom
// radius, height and number of sides. MT_CUSTOM keeps what the object was authored with.
class RD_GfxLayer_Mesh : public RD_GfxLayer_Textured {
public:
  enum MeshType : int { MT_PATCH, MT_CYLINDER, MT_CUSTOM };
  BOOST_DESCRIBE_NESTED_ENUM(MeshType, MT_PATCH, MT_CYLINDER, MT_CUSTOM)

  bool Play(float fTime, bool bAnimationEnd) override;
  void CreateProgramMesh() override;
  void PrepareCustomMesh() {}
  void SetCustomSheetFrameIndex(int iFrame) { m_iCustomSheetFrameIndex = iFrame; }
  int GetCustomSheetFrameIndex() const { return m_iCustomSheetFrameIndex; }

  MeshType m_iMeshType = MT_PATCH;
  int m_iCustomSheetFrameIndex = 0;
  BOOST_DESCRIBE_CLASS(RD_GfxLayer_Mesh, (RD_GfxLayer_Textured), (m_iMeshType, m_iCustomSheetFrameIndex), (), ())

private:
  platform::Vec4 _textureMove() const override;
  void _createPatch();
  void _createCylinder();
};

// A strip from one node to another, as wide as the first mesh parameter. Both nodes are siblings of the layer.
class RD_GfxLayer_LinkMesh : public RD_GfxLayer_Textured {
public:
  enum LinkMeshType : int { LMT_RECT };
  BOOST_DESCRIBE_NESTED_ENUM(LinkMeshType, LMT_RECT)

  void Active(float fAnimationLength) override;
  bool Play(float fTime, bool bAnimationEnd) override;
  void CreateProgramMesh() override;
  bool UpdateLinkMeshData();  // fits the strip to its ends

  LinkMeshType m_iMeshType = LMT_RECT;
  float m_fMeshUVRotateAngle = 0;  // degrees, anticlockwise
  platform::Ref<platform::SceneObject> m_kStartTransform, m_kTargetTransform;
  BOOST_DESCRIBE_CLASS(RD_GfxLayer_LinkMesh, (RD_GfxLayer_Textured),
                       (m_iMeshType, m_fMeshUVRotateAngle, m_kStartTransform, m_kTargetTransform), (), ())
};

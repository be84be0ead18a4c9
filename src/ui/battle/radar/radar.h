// The battle's radar: a small map around the world's origin that turns with the camera. Creatures are painted into one
// texture ten times a second; buildings and the camera have tags that place themselves. A touch sends the camera there.
#pragma once

#include "platform/picture/texture.h"
#include "ui/battle/radar/radar_tags.h"
#include "ui/framework/pooled_cells.h"

namespace platform {
class Canvas;
class TexturePicture;
}  // namespace platform

class UI_Sys_RaderMap : public UI_Base {
public:
  static constexpr int m_iRaderMapUI_Width = 168, m_iRaderMapUI_Height = 168;  // pixels

  void OnShow() override;
  void OnUpdate(double fCurrenTime) override;

  platform::Vec3 ComputeTagUIPosition(platform::Vec3 kWorldPosition) const;  // from the centre of the unturned map
  platform::Vec3 ComputeWorldPosition(platform::Vec2 kScreenPosition) const;
  void RemoveTag(uint32_t uiTagID);

  platform::Ref<platform::Canvas> m_kCanvas;
  platform::Vec2 m_kNavigateMap_Offset;  // of the touch surface on the screen
  platform::Vec2 m_kRaderMapUI_Offset;   // of the map within it
  platform::Ref<platform::SceneObject> m_kNode_TagRoot, m_kNode_TagList;
  platform::Ref<platform::TexturePicture> m_kImage_CreatureGrid;
  platform::TextureRef m_kTexture_CreatureGrid;
  int m_iCreatureGridBorder = 2;  // pixels around the one of a creature
  platform::Color m_kColor_None{0, 0, 0, 0}, m_kColor_Player{0, 1, 0, 0.5f}, m_kColor_Enemy{1, 0, 0, 0.5f};
  platform::Ref<UI_Com_RaderMap_NavigateMap> m_kCom_NavigateMap;
  platform::Ref<UI_Com_RaderMap_CameraTag> m_kCom_CameraTag;

private:
  void _tidyUp() override;
  void _refresh();
  UI_Com_RaderMap_TagBase* _findTag(uint32_t uiTagID) const;
  void _addBuildingTags();
  void _paintCreatures();
  void _paintSquare(platform::Vec3 kMapPosition, platform::Color8 kColor);

  bool m_bRefreshes = false;
  float m_fSceneWidth = 1, m_fSceneHeight = 1;
  UI_PooledCells<UI_Com_RaderMap_TagBase> m_kImportantTagMap;
  UT_Timer m_kTimer_Update;
  std::vector<platform::Color8> m_kCreatureGridTextureData;

  BOOST_DESCRIBE_CLASS(UI_Sys_RaderMap, (UI_Base),
                       (m_kCanvas, m_kNavigateMap_Offset, m_kRaderMapUI_Offset, m_kNode_TagRoot, m_kNode_TagList,
                        m_kImage_CreatureGrid, m_iCreatureGridBorder, m_kColor_None, m_kColor_Player, m_kColor_Enemy,
                        m_kCom_NavigateMap, m_kCom_CameraTag),
                       (), ())
};

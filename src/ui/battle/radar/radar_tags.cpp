#include "ui/battle/radar/radar_tags.h"

#include "battle/units/actor/unit_look.h"
#include "battle/units/registry/unit_registry.h"
#include "maps/world/world_manager.h"
#include "platform/ground/description/class_registration.h"
#include "presentation/camera/camera.h"
#include "ui/battle/radar/radar.h"
#include "ui/framework/sprite_manager.h"
#include "ui/framework/ui_helper.h"

using namespace platform;
using namespace LC_Helper;

PLATFORM_CLASS(UI_Com_RaderMap_TagBase)
PLATFORM_CLASS(UI_Com_RaderMap_Tag_Building)
PLATFORM_CLASS(UI_Com_RaderMap_Tag_Unit)
PLATFORM_CLASS(UI_Com_RaderMap_CameraTag)
PLATFORM_CLASS(UI_Com_RaderMap_NavigateMap)

namespace {

constexpr Color WHITE{}, GREEN{0, 1, 0, 1}, RED{1, 0, 0, 1};

SpriteRef IconOfBuilding(int iRace) {
  const auto kLoad = [](std::string_view kName) {
    return UI_SpriteManager::Instance()->LoadAtlasSprite("MainUI", kName);
  };
  switch (iRace) {
    case URT_BUILDING_BARRACKS: return kLoad("icon_barracks");
    case URT_BUILDING_TOWER: return kLoad("icon_tower");
    case URT_BUILDING_PSTONE: return kLoad("icon_pstone");
    default: return nullptr;
  }
}

}  // namespace

void UI_Com_RaderMap_TagBase::SetData(UI_Sys_RaderMap& kRaderMap, const LC_Actor_Unit& kUnit) {
  m_kUISys_RaderMap = kRaderMap;
  m_uiTagID = kUnit.m_uiID;
}

void UI_Com_RaderMap_TagBase::frame() {
  if (!m_kUISys_RaderMap || !m_kTimer_Update.IsExpire()) return;
  if (const LC_Actor_Unit* kUnit = FindLivingUnit(m_uiTagID)) _follow(*kUnit);
  else m_kUISys_RaderMap->RemoveTag(m_uiTagID);
}

void UI_Com_RaderMap_TagBase::_follow(const LC_Actor_Unit& kUnit) {
  m_kRectTransform_UIRoot->place = m_kUISys_RaderMap->ComputeTagUIPosition(kUnit.Position());
}

void UI_Com_RaderMap_Tag_Building::SetData(UI_Sys_RaderMap& kRaderMap, const LC_Actor_Unit& kUnit) {
  UI_Com_RaderMap_TagBase::SetData(kRaderMap, kUnit);
  m_kTimer_Update.Init(1);
  m_kImage_BuildingTag->color = WHITE;
  m_kImage_BuildingTag->sprite = IconOfBuilding(kUnit.Race());
  UI_Helper::SetActive(m_kImage_BuildingTag, false);
}

void UI_Com_RaderMap_Tag_Building::_follow(const LC_Actor_Unit& kUnit) {
  const bool bShows = m_kImage_BuildingTag->sprite && (kUnit.Race() == URT_BUILDING_PSTONE || IsLookShown(kUnit));
  UI_Helper::SetActive(m_kImage_BuildingTag, bShows);
  if (!bShows) return;
  UI_Com_RaderMap_TagBase::_follow(kUnit);
  m_kRectTransform_UIRoot->object().setRotation(m_kUISys_RaderMap->m_kNode_TagRoot->rotation().inverse());
}

void UI_Com_RaderMap_Tag_Unit::SetData(UI_Sys_RaderMap& kRaderMap, const LC_Actor_Unit& kUnit) {
  UI_Com_RaderMap_TagBase::SetData(kRaderMap, kUnit);
  m_kTimer_Update.Init(0.1f);
  m_kImage_UnitTag->color = kUnit.FactionType() == FT_FRIEND_LOCAL ? GREEN : RED;
  UI_Helper::SetActive(m_kImage_UnitTag, false);
}

void UI_Com_RaderMap_Tag_Unit::_follow(const LC_Actor_Unit& kUnit) {
  UI_Helper::SetActive(m_kImage_UnitTag, IsLookShown(kUnit));
  if (IsLookShown(kUnit)) UI_Com_RaderMap_TagBase::_follow(kUnit);
}

// ---- The camera

void UI_Com_RaderMap_CameraTag::SetData(UI_Sys_RaderMap& kUISysRaderMap) {
  m_kUISys_RaderMap = kUISysRaderMap;
  m_kTimer_Update.Init(0.05f);
}

void UI_Com_RaderMap_CameraTag::frame() {
  if (!m_kUISys_RaderMap || !m_kTimer_Update.IsExpire()) return;
  const RD_Camera& kCamera = *LC_WorldManager::GameCamera();
  const Vec3 kLookAt = kCamera.object().worldPosition() + kCamera.object().forwardAxis() * kCamera.Distance;
  m_kRectTransform->place = m_kUISys_RaderMap->ComputeTagUIPosition(kLookAt);
}

void UI_Com_RaderMap_NavigateMap::SetData(UI_Sys_RaderMap& kUI) { m_kUISys_RaderMap = kUI; }

void UI_Com_RaderMap_NavigateMap::pointer(PointerEvent::Kind, PointerEvent& kEvent) {
  if (m_kUISys_RaderMap)
    LC_WorldManager::GameCamera()->JumpTo(m_kUISys_RaderMap->ComputeWorldPosition(kEvent.position));
}

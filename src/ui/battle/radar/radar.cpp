#include "ui/battle/radar/radar.h"

#include "battle/units/actor/unit_look.h"
#include "battle/units/registry/unit_registry.h"
#include "core/debug/debug.h"
#include "maps/scenes/scene_base.h"
#include "maps/world/world_manager.h"
#include "platform/ground/description/class_registration.h"
#include "platform/widgets/canvas.h"
#include "presentation/camera/camera.h"
#include "ui/framework/ui_helper.h"

#include <algorithm>

using namespace platform;
using namespace LC_Helper;

PLATFORM_CLASS(UI_Sys_RaderMap)

namespace {
constexpr int WIDTH = UI_Sys_RaderMap::m_iRaderMapUI_Width, HEIGHT = UI_Sys_RaderMap::m_iRaderMapUI_Height;
}

void UI_Sys_RaderMap::OnShow() {
  UI_Base::OnShow();
  UI_Helper::InitCameraSpaceUI(m_kCanvas);
  m_kTimer_Update.Init(0.1f);
  _tidyUp();
  const LC_SceneManager& kScenes = *LC_SceneManager::Instance();
  const LC_SceneBase* kScene = kScenes.GetCurrentShowScene();
  if (!kScene || !kScenes.GetCurrentShowSceneInfo()) return;
  if (kScene->m_kSceneSize.x < 1 || kScene->m_kSceneSize.z < 1)
    return GS_Debug::LogError("Scene not set width and height");

  m_fSceneWidth = kScene->m_kSceneSize.x;
  m_fSceneHeight = kScene->m_kSceneSize.z;
  if (!m_kTexture_CreatureGrid) m_kTexture_CreatureGrid = Texture::make(WIDTH, HEIGHT, Filter::Exact);
  m_kImage_CreatureGrid->texture = m_kTexture_CreatureGrid;
  m_kCom_NavigateMap->SetData(*this);
  m_kCom_CameraTag->SetData(*this);
  m_bRefreshes = true;
  UI_Helper::SetActive(m_kNode_TagRoot, true);
  _refresh();
}

void UI_Sys_RaderMap::_tidyUp() {
  m_bRefreshes = false;
  m_kImportantTagMap.Clear();
  UI_Helper::SetActive(m_kNode_TagRoot, false);
}

void UI_Sys_RaderMap::OnUpdate(double) {
  if (m_bRefreshes && m_kTimer_Update.IsExpire()) _refresh();
}

void UI_Sys_RaderMap::_refresh() {
  const float fCameraYaw = LC_WorldManager::Instance()->m_kGameCamera->object().worldRotation().angles().y;
  m_kNode_TagRoot->setRotation(fromAngles({0, 0, fCameraYaw}));
  _addBuildingTags();
  _paintCreatures();
}

// ---- Between world and map

Vec3 UI_Sys_RaderMap::ComputeTagUIPosition(Vec3 kWorldPosition) const {
  return {kWorldPosition.x / m_fSceneWidth * WIDTH, kWorldPosition.z / m_fSceneHeight * HEIGHT, 0};
}

Vec3 UI_Sys_RaderMap::ComputeWorldPosition(Vec2 kScreenPosition) const {
  const Vec2 kOnSurface = kScreenPosition - m_kNavigateMap_Offset;
  const Vec2 kOnMap = Vec2{clamp(kOnSurface.x, 0, WIDTH), clamp(kOnSurface.y, 0, HEIGHT)} - m_kRaderMapUI_Offset;
  const Vec3 kShare =
    m_kNode_TagRoot->rotation().inverse() * Vec3{kOnMap.x / WIDTH - 0.5f, kOnMap.y / HEIGHT - 0.5f, 0};
  const float fX = m_fSceneWidth * kShare.x, fZ = m_fSceneHeight * kShare.y;
  return {fX, RD_Helper::GetTerrainHeight(fX, fZ), fZ};
}

// ---- Buildings

UI_Com_RaderMap_TagBase* UI_Sys_RaderMap::_findTag(uint32_t uiTagID) const {
  for (UI_Com_RaderMap_TagBase* kTag : m_kImportantTagMap)
    if (kTag->TagID() == uiTagID) return kTag;
  return nullptr;
}

void UI_Sys_RaderMap::_addBuildingTags() {
  for (const LC_Actor_Unit* kUnit : LC_ActorManager_Unit::Instance()->GetAllUnits()) {
    if (!IsRace_Building(kUnit->Race()) || kUnit->Dead() || _findTag(kUnit->m_uiID)) continue;
    if (auto* kTag = m_kImportantTagMap.Take("UI_Com_RaderMap_Tag_Building", m_kNode_TagList))
      kTag->SetData(*this, *kUnit);
  }
}

void UI_Sys_RaderMap::RemoveTag(uint32_t uiTagID) {
  if (UI_Com_RaderMap_TagBase* kTag = _findTag(uiTagID)) m_kImportantTagMap.GiveBack(*kTag);
  else GS_Debug::LogError("Can't Find Tag ", uiTagID);
}

// ---- Creatures

// A later creature paints over an earlier one; one of a third faction wipes it out.
void UI_Sys_RaderMap::_paintCreatures() {
  const Color8 kNone = toColor8(m_kColor_None), kPlayer = toColor8(m_kColor_Player), kEnemy = toColor8(m_kColor_Enemy);
  m_kCreatureGridTextureData.assign(WIDTH * HEIGHT, kNone);
  for (const LC_Actor_Unit* kUnit : LC_ActorManager_Unit::Instance()->GetAllUnits()) {
    if (!IsRace_Creature(kUnit->Race()) || !IsLookShown(*kUnit) || kUnit->Dead()) continue;
    const FactionType eFaction = kUnit->FactionType();
    const Color8 kColor = eFaction == FT_FRIEND_LOCAL ? kPlayer : eFaction == FT_ENEMY_LOCAL ? kEnemy : kNone;
    _paintSquare(ComputeTagUIPosition(kUnit->Position()), kColor);
  }
  m_kTexture_CreatureGrid->write(m_kCreatureGridTextureData);
  m_kTexture_CreatureGrid->upload();
}

void UI_Sys_RaderMap::_paintSquare(Vec3 kMapPosition, Color8 kColor) {
  const int iCentreX = cut<int16_t>(kMapPosition.x) + WIDTH / 2, iCentreY = cut<int16_t>(kMapPosition.y) + HEIGHT / 2;
  const int iBorder = m_iCreatureGridBorder;
  for (int y = std::max(iCentreY - iBorder, 0); y <= std::min(iCentreY + iBorder, HEIGHT - 1); ++y)
    for (int x = std::max(iCentreX - iBorder, 0); x <= std::min(iCentreX + iBorder, WIDTH - 1); ++x)
      m_kCreatureGridTextureData[x + WIDTH * y] = kColor;
}

/*
 * Keeps the lands of the world map current and turns game events into effects, screen updates or
 * steps of the automatic fight. InitLogic builds the map from ID to land that lookups and
 * refreshes go through, so it must run before StartLogic, which forces a first refresh;
 * UpdateLogic then repeats it on a timer. NotifyGameEvent picks the handler by event type.
 * Handlers for lands and minigames do nothing when the land or game screen they need is absent.
 */
#include "maps/world/map_logic_main_map.h"

#include "core/helpers/scene_search.h"
#include "core/shared/game_event.h"
#include "core/shared/protocol_enums.h"
#include "core/tables/game_data.h"
#include "maps/logic/battle_names.h"
#include "maps/world/world_area.h"
#include "maps/world/world_manager.h"
#include "platform/ground/description/class_registration.h"
#include "platform/picture/world.h"
#include "playerdata/messages/screen_calls.h"
#include "playerdata/records/asset_manager.h"
#include "presentation/camera/camera.h"
#include "presentation/render_helper.h"
#include "ui/framework/shell/top_bar.h"
#include "ui/framework/ui_helper.h"
#include "ui/framework/ui_manager.h"
#include "ui/meta/minigames/dice_screen.h"
#include "ui/meta/minigames/sacrifice_screen.h"
#include "ui/meta/minigames/slot_machine_screen.h"
#include "ui/meta/worldarea/area_panel.h"
#include "ui/meta/worldarea/area_production.h"

using namespace platform;

PLATFORM_CLASS(LC_MapLogic_MainMap)

namespace {

constexpr float SECONDS_BETWEEN_REFRESHES = 1;
constexpr float PICK_EFFECT_SECONDS = 1, AREA_EFFECT_SECONDS = 2;
constexpr float MAGIC_FORCE_DELAY = 0.5f;  // the camera arrives first
constexpr Vec3 MAGIC_FORCE_START{interfaceSize.x / 2, interfaceSize.y / 2 + 80, 0};

// Null while the bar isn't loaded, so callers test it before use.
UI_Sys_TopBar* TopBar() { return LoadedScreen<UI_Sys_TopBar>(UI_SYSTEM_TOPBAR); }

void Celebrate(const LC_WorldArea& kArea, std::string_view kEffect) {
  const Vec3 kPlace = kArea.m_kNode_WorldArea_State->object().worldPosition();
  // Without a game camera the view stays where it is, but the effect still plays at the land.
  if (RD_Camera* kCamera = LC_WorldManager::GameCamera()) kCamera->JumpTo(kPlace);
  RD_Helper::ShowGfxAt(kEffect, kPlace, AREA_EFFECT_SECONDS);
}

void ShowSacrificeGains(const ContentList& kGains) {
  auto* kGame = LoadedScreen<UI_Sys_MiniGame_Sacrifice>(UI_SYSTEM_MINIGAME_SACRIFICE);
  UI_Sys_TopBar* kTopBar = TopBar();
  // Both are needed, because each gain is played on the game's screen and on the top bar.
  if (!kGame || !kTopBar) return;
  for (const ContentVector& kGain : kGains) {
    // Other kinds of gain get no flying effect here.
    if (KindOf(kGain) != VT_CASH) continue;
    kTopBar->PlayGatherResourceEffect(kGain, kGame->GetAltarPos());
    kGame->PlayGatherResourceEffect(kGain, kGame->GetAltarPos());
  }
}

}  // namespace

void LC_MapLogic_MainMap::InitLogic(const LC_SceneManager::SceneInfo&) {
  m_kTimer_Update.Init(SECONDS_BETWEEN_REFRESHES);
  // Emptied first, so that a repeated start keeps no lands from before. If two lands share an ID,
  // both are initialised but only the later one can be found.
  m_kWorldAreaNodeMap.clear();
  for (LC_WorldArea* kArea : m_kWorldAreaList) {
    kArea->Init();
    m_kWorldAreaNodeMap[kArea->m_iWorldAreaID] = kArea;
  }
}

void LC_MapLogic_MainMap::StartLogic() {
  LC_MapLogicBase::StartLogic();
  World& kWorld = world();
  // Puts the height fog into a thin band from -1000 to -999. The values belong to the shared world
  // object, so they replace whatever was set there before.
  kWorld.set("g_ColorHeightFog", Color{});
  kWorld.set("g_HeighFog_MinY", -1000.0f);
  kWorld.set("g_HeighFog_MaxY", -999.0f);
  // Forced, so the lands are refreshed at the showing itself instead of after the first interval.
  _updateWorldArea(/*bForce=*/true);
}

void LC_MapLogic_MainMap::EndLogic() {
  for (LC_WorldArea* kArea : m_kWorldAreaList) kArea->UnInit();
  m_kWorldAreaNodeMap.clear();
}

void LC_MapLogic_MainMap::UpdateLogic() {
  // The switch is tested first, so the timer isn't even asked while the logic is disabled.
  if (m_bEnableMapLogic && m_kTimer_Update.IsExpire()) _updateWorldArea(/*bForce=*/false);
}

void LC_MapLogic_MainMap::_updateWorldArea(bool bForce) {
  for (const auto& [iWorldAreaID, kArea] : m_kWorldAreaNodeMap) kArea->UpdateLogic(bForce);
}

// ---- Finding a land

LC_WorldArea* LC_MapLogic_MainMap::GetWorldArea(int iWorldAreaID) const {
  // The map holds references, so find yields a pointer to one, or null for an unknown ID.
  const auto* kArea = m_kWorldAreaNodeMap.find(iWorldAreaID);
  return kArea ? kArea->get() : nullptr;
}

LC_WorldArea* LC_MapLogic_MainMap::SearchWorldArea(LC_Helper::WorldAreaFuncType eFuncType) const {
  // Lands without a panel are passed over. If several offer the same function, the first in the
  // map's order is returned.
  for (const auto& [iWorldAreaID, kArea] : m_kWorldAreaNodeMap)
    if (const UI_Page_WorldArea* kPanel = kArea->UICom_WorldArea(); kPanel && kPanel->WorldAreaFuncType() == eFuncType)
      return kArea;
  return nullptr;
}

std::string LC_MapLogic_MainMap::WorldAreaObjectPath(int iWorldAreaID) const {
  const LC_WorldArea* kArea = GetWorldArea(iWorldAreaID);
  // An unknown land gives an empty path, which callers must be ready for.
  return kArea ? UT_Helper::GetTransformFullPath(kArea->m_kNode_WorldArea_State->object()) : std::string();
}

// ---- Events

void LC_MapLogic_MainMap::NotifyGameEvent(const LC_GameEvent& kEvent) {
  const UT_GeneralTypeVariableMap& kValues = kEvent.VariableMap();
  // Read for every event, though only those about lands use it.
  const int iWorldAreaID = kValues.GetInt(SceneKey::WORLD_AREA_ID);
  switch (kEvent.EventType()) {
    case LC_GameEvent::ET_RECV_WORLD_AREA_AUTOPRODUCT:
      return _showCollected(iWorldAreaID, kValues.GetVec4Int("Content"));
    case LC_GameEvent::ET_WORLD_AREA_UNLOCK: return _showUnlocked(iWorldAreaID);
    case LC_GameEvent::ET_WORLD_AREA_LIBERATE: return _showLiberated(iWorldAreaID);
    case LC_GameEvent::ET_WORLD_AREA_AUTOFIGHT_BEGIN:
      return _beginAutoFight(iWorldAreaID, kValues.GetInt(EventKey::REBEL_DIFFICULTY));
    // Dropping the result is enough, since beginning a fight neither costs nor pays anything.
    case LC_GameEvent::ET_WORLD_AREA_AUTOFIGHT_CANCEL: return m_kAutoFightResult.ReUse();
    case LC_GameEvent::ET_WORLD_AREA_AUTOFIGHT_ACCEPT: return _acceptAutoFight();
    // The event must carry a ContentList, as its pointer is dereferenced at once.
    case LC_GameEvent::ET_MINIGAME_SACRIFICE_RESULT: return ShowSacrificeGains(*kValues.GetVec4IntList("ContentList"));
    case LC_GameEvent::ET_MINIGAME_DICE_RESULT:
      // A result that arrives when the game's screen isn't loaded is not shown.
      if (auto* kGame = LoadedScreen<UI_Sys_MiniGame_Dice>(UI_SYSTEM_MINIGAME_DICE))
        kGame->PlayGameResultEffect(kValues.GetInt("PickedBowl"), kValues.GetBool("Result"), kValues.GetBool("Bowl_0"),
                                    kValues.GetBool("Bowl_1"), kValues.GetBool("Bowl_2"));
      return;
    case LC_GameEvent::ET_MINIGAME_SLOTMACHINE_RESULT:
      if (auto* kGame = LoadedScreen<UI_Sys_MiniGame_SlotMachine>(UI_SYSTEM_MINIGAME_SLOTMACHINE))
        kGame->PlayGameResultEffect(kValues.GetBool("Result"), kValues.GetVec4Int("Reward"));
      return;
    case LC_GameEvent::ET_DISCOVER_FORMULA:
      return LC_ScreenCalls::Instance().ShowNewFormula(kValues.GetInt("DiscoverFormulaID"));
    default: return;
  }
}

void LC_MapLogic_MainMap::_showCollected(int iWorldAreaID, const ContentVector& kContent) const {
  const LC_WorldArea* kArea = GetWorldArea(iWorldAreaID);
  const Camera* kCamera = mainCamera();
  // A land without a panel has no production icon, and so no place from which the effect could
  // start.
  if (!kArea || !kArea->UICom_WorldArea() || !kCamera) return;
  UI_Com_WorldArea_AutoProduct& kProduction = *kArea->UICom_WorldArea()->m_kCom_AutoProduct;
  const Vec3 kPlace = kProduction.GetAutoProductIconPos();
  const Vec3 kScreenPoint = kCamera->toScreen(kPlace);
  // Purely a matter of show: when the icon lies outside the view, all effects are left out.
  if (!UI_Helper::IsInUICameraRect(kScreenPoint, /*bStrict=*/false)) return;

  kProduction.PlayGatherResourceEffect(kContent, kScreenPoint);
  // Cash also flies to the top bar, and without that bar the world effect below is skipped too.
  // Other goods go straight to the world effect.
  if (KindOf(kContent) == VT_CASH) {
    if (!TopBar()) return;
    TopBar()->PlayGatherResourceEffect(kContent, kScreenPoint);
  }
  RD_Helper::ShowGfxAt("Fx_PickItem_1", kPlace, PICK_EFFECT_SECONDS);
}

void LC_MapLogic_MainMap::_showUnlocked(int iWorldAreaID) const {
  const LC_WorldArea* kArea = GetWorldArea(iWorldAreaID);
  const LC_Asset_Tutorial& kTutorials = Player().m_kAsset_Tutorial;
  // Until the tutorial has turned this switch on, an unlocked land is not celebrated.
  if (!kArea || !kTutorials.GetTutorialSwitch(LC_Asset_Tutorial::TST_UISYS_FIGHTHERO)) return;
  // The land's ID serves as the key of the story row, so a land without such a row gets no
  // celebration.
  const auto* kRow = Tables().m_kCSVStoryDifficultConfig.NeedEntry(iWorldAreaID, "Can't Find Story Difficult Config ");
  if (!kRow) return;
  // A missing top bar costs only the magic force effect; the camera and the land's effect follow
  // regardless.
  if (TopBar()) TopBar()->PlayMagicForceEffect(kRow->_iGiveMagicForce, MAGIC_FORCE_START, MAGIC_FORCE_DELAY);
  Celebrate(*kArea, "Fx_WorldArea_Unlock");
}

void LC_MapLogic_MainMap::_showLiberated(int iWorldAreaID) const {
  // Unlike unlocking, this depends on neither the tutorial nor a table row.
  if (const LC_WorldArea* kArea = GetWorldArea(iWorldAreaID)) Celebrate(*kArea, "Fx_WorldArea_Liberate");
}

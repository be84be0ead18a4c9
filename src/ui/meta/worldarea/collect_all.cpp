#include "ui/meta/worldarea/collect_all.h"

#include "maps/world/map_logic_main_map.h"
#include "maps/world/world_area.h"
#include "platform/ground/description/class_registration.h"
#include "ui/battle/shown_logic.h"
#include "ui/framework/shell/main_menu.h"
#include "ui/framework/ui_helper.h"
#include "ui/framework/ui_manager.h"
#include "ui/meta/worldarea/area_production.h"

#include <algorithm>

PLATFORM_CLASS(UI_Com_WorldArea_CollectAll)

namespace {

constexpr float SECONDS_BETWEEN_LOOKS = 0.5f;
constexpr int LANDS_WORTH_A_BUTTON = 2;

int LandsWithProducts() {
  const auto* kMap = ShownMapLogic<LC_MapLogic_MainMap>();
  if (!kMap) return 0;
  return static_cast<int>(std::ranges::count_if(kMap->m_kWorldAreaList, [](const LC_WorldArea* kLand) {
    const UI_Page_WorldArea* kPanel = kLand->UICom_WorldArea();
    return kPanel && kPanel->m_kCom_AutoProduct->HasProducts();
  }));
}

}  // namespace

void UI_Com_WorldArea_CollectAll::created() { m_kTimer_Update.Init(SECONDS_BETWEEN_LOOKS); }

void UI_Com_WorldArea_CollectAll::frame() {
  if (!m_kTimer_Update.IsExpire()) return;
  const auto* kMenu = LoadedScreen<UI_Sys_MainMenu>(UI_SYSTEM_MAINMENU);
  const bool bMapIsFree = !kMenu || kMenu->IsMaxmize();
  UI_Helper::SetActive(m_kUINode, bMapIsFree && LandsWithProducts() >= LANDS_WORTH_A_BUTTON);
}

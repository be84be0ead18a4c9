// The main map of a player who is past the tutorials, and short ways to its lands.
#pragma once

#include "core/helpers/scene_search.h"
#include "core/shared/protocol_enums.h"
#include "harness/main_map_run.h"
#include "maps/world/map_logic_main_map.h"
#include "ui/meta/worldarea/area_production.h"

// Lands::ownUpTo counts through the IDs one by one from MARSH, so their order is the order of
// ownership. The IDs between ARCADE and KEEP have no name here but are owned on the way.
constexpr int MARSH = 100001, MINE = 100002, GROVE = 100003, ORCHARD = 100004, WHARF = 100005, ARCADE = 100006,
              KEEP = 100012;
constexpr int MILITIA = 111001;

struct Lands : MainMapRun {
  // These references are bound after the MainMapRun base is built and before the constructor body
  // runs. The main map must be the current scene by then, or the cast for map throws.
  LC_AssetManager& player = *LC_AssetManager::Instance();
  LC_Asset_WorldArea& owned = player.m_kAsset_WorldArea;
  LC_MapLogic_MainMap& map =
    dynamic_cast<LC_MapLogic_MainMap&>(*LC_SceneManager::Instance()->GetCurrentShowSceneMapLogic());

  explicit Lands(Show eShow = Show::Nothing) : MainMapRun(eShow) {
    withoutTutorials();
    player.m_kAsset_Tutorial.SetTutorialSwitch(LC_Asset_Tutorial::TST_MAINWORLD_UI, true);
    wait(3);  // the curtain opens
  }

  LC_WorldArea& area(int iID) const { return *map.GetWorldArea(iID); }
  UI_Page_WorldArea& panel(int iID) const { return *area(iID).UICom_WorldArea(); }
  LC_Asset_WorldArea::DataEntry& entry(int iID) const { return *owned.GetAreaEntry(iID); }
  bool notified(LC_Asset_Notify::NotifyType eType, int iID) const {
    return player.m_kAsset_Notify.HaveNotify({eType, iID});
  }
  void refresh() { wait(1.1f); }

  // All from the first one, just now, with empty stores of salt.
  void ownUpTo(int iLastID) {
    // Entries that exist are kept, but their product and both times are reset; m_iAutoProductHour
    // is left alone. With MARSH - 1 the loop does not run, so nothing is owned.
    for (int iID = MARSH; iID <= iLastID; ++iID) {
      if (!owned.GetAreaEntry(iID)) owned.AddAreaEntry(iID);
      entry(iID).m_iAutoProductContentIndex = 0;
      entry(iID).m_ulLastAutoProductWorldTime = entry(iID).m_ulLastLiberateWorldTime = owned.m_ulWorldTotalTime;
    }
  }
  // The land must be owned first, since entry() dereferences its record.
  void raise(int iID, int iDifficultID) {
    entry(iID).m_bIsRebel = true;
    entry(iID).m_iRebelDifficultConfigID = iDifficultID;
  }
  // World time counts in minutes, so 5 * 60 is five hours.
  void passMinutes(int iMinutes) {
    owned.m_ulWorldTotalTime += static_cast<uint64_t>(iMinutes);
    wait(2.2f);
  }

  void goTo(int iID) {
    LC_WorldManager::Instance()->m_kGameCamera->JumpTo(area(iID).object(), /*bSnap=*/true);
    frames(2);
  }
  // The name must exist somewhere below kWithin, as the result is dereferenced unchecked.
  void tap(const Component& kWithin, std::string_view kName) {
    finger.tap(*UT_Helper::FindChildRecursive(kWithin.object(), kName));
  }
};

/*
 * Asks whether to enter a dungeon, and on consent packs area, race and a drawn difficulty into a
 * scene description and shows that scene. The difficulty depends on the troop's greatest strength
 * at that moment. While the question opens and closes, the map's main menu and top bar are folded
 * away and brought back by the two map hooks.
 */
#include "ui/meta/dungeon/dungeon_entry_screen.h"

#include "maps/logic/battle_names.h"
#include "maps/logic/difficult_manager.h"
#include "maps/scenes/scene_manager.h"
#include "platform/ground/basics/random.h"
#include "platform/ground/description/class_registration.h"
#include "playerdata/records/asset_manager.h"
#include "ui/framework/ui_manager.h"

using namespace platform;

PLATFORM_CLASS(UI_Sys_Dungeon)

namespace {

constexpr UI_CellPop POP{PopKind::Upright, 0.5f};
constexpr float AHEAD_OF_THE_BAR = 1;
// Of the bar.
constexpr auto SHOW_FUNCTIONS = AnimationName::UI_SPECIAL_1, HIDE_FUNCTIONS = AnimationName::UI_SPECIAL_2;

}  // namespace

UI_ScreenPlan UI_Sys_Dungeon::_plan() const {
  return {.m_eType = UI_SYSTEM_DUNGEON, .m_fClosePopsAt = 0.5f, .m_fShowTime = 0.8f};
}

void UI_Sys_Dungeon::_playShow(float fDelay) { POP.Show(m_kUINode, fDelay); }
void UI_Sys_Dungeon::_playHide(float fDelay) { POP.Hide(m_kUINode, fDelay); }

float UI_Sys_Dungeon::_foldMap() {
  UI_Helper::PlayUISystemAnimation(UI_SYSTEM_MAINMENU, AnimationName::UI_MINIMIZE, 0);
  // Reports one second less than the bar needs, so whatever waits for this time starts while the
  // bar is still moving. A bar that takes 1.5 seconds gives 0.5.
  return UI_Helper::PlayUISystemAnimation(UI_SYSTEM_TOPBAR, HIDE_FUNCTIONS, 0) - AHEAD_OF_THE_BAR;
}

// The bar has kept its show type, so UI_SHOW alone would not bring its functions back.
void UI_Sys_Dungeon::_unfoldMap() {
  UI_Helper::PlayUISystemAnimation(UI_SYSTEM_TOPBAR, AnimationName::UI_SHOW, 0);
  UI_Helper::PlayUISystemAnimation(UI_SYSTEM_TOPBAR, SHOW_FUNCTIONS, 0);
  UI_Manager::Instance()->ShowUISystem(UI_SYSTEM_MAINMENU);
}

int UI_Sys_Dungeon::DrawDifficultID(int iMaxMC) {
  const auto fMaxMC = static_cast<float>(iMaxMC);
  // For a strength of 100 the draw lies between 50 and 150. The result is a strength, which the
  // next line turns into a difficulty id; two entries with the same troop can therefore differ.
  const int iMC = gameRandom().whole(cut<int>(0.5f * fMaxMC), cut<int>(1.5f * fMaxMC));
  return LC_MapLogicDifficultManager::Instance()->ComputeDifficultIDByMC(LC_Helper::MT_DUNGEON, iMC);
}

void UI_Sys_Dungeon::OnBtn_Enter() {
  // A press during the entrance or exit is dropped, so the scene change cannot start in the middle
  // of a motion.
  if (m_bIsPlayAnimation) return;
  const auto kDungeon = std::make_shared<LC_SceneManager::SceneInfo>();
  kDungeon->m_kSceneResName = "Scene_Dungeon";
  UT_GeneralTypeVariableMap& kValues = kDungeon->m_kVariableMap;
  kValues.SetInt(SceneKey::WORLD_AREA_ID, 0);
  kValues.SetInt(SceneKey::DUNGEON_RACE, LC_Helper::URT_CREATURE_HUMAN);
  kValues.SetInt(SceneKey::DUNGEON_DIFFICULTY, DrawDifficultID(Player().m_kAsset_Troop.GetMaxMC()));
  LC_SceneManager::Instance()->ShowScene(kDungeon);
  // Hides the screen without unloading it, after the scene change has been requested.
  UI_Manager::Instance()->HideUISystem(UI_SYSTEM_DUNGEON, /*bUnload=*/false);
}

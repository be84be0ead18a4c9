/*
 * Lists the screens over the main map in a table and plays them by it. A row tells how its screen
 * is opened and which object closes it; open and close look it up, act, and let frames pass until
 * the screen is at rest. Both throw when a screen has no row, and open also when it does not
 * appear. The fixture first ends the tutorials, and ownEverything can then bring the player to a
 * late state of the game.
 */
#include "harness/map_screens.h"

#include "core/shared/protocol_enums.h"
#include "core/tables/cell_text.h"
#include "core/tables/game_data.h"
#include "playerdata/messages/message_manager.h"
#include "playerdata/messages/screen_calls.h"
#include "ui/framework/shell/main_menu.h"
#include "ui/framework/shell/top_bar.h"
#include "ui/meta/troop/recruit_confirm.h"
#include "ui/meta/troop/troop_placing.h"

#include <algorithm>

namespace {

// A template makes a plain function for each screen, which fits the function pointer in the
// constant table.
template<UIType eScreen> void fromMenu(MapScreenRun& game) { game.tapMenuButton(eScreen); }
// Shows the screen directly, without a tap on the building.
template<UIType eScreen> void fromBuilding(MapScreenRun&) { UI_Manager::Instance()->ShowUISystem(eScreen); }
void fromMagicForce(MapScreenRun& game) {
  game.finger.tap(game.screen<UI_Sys_TopBar>(UI_SYSTEM_TOPBAR)->m_kNode_WorldMagicForce->object());
}
void fromTheBook(MapScreenRun& game) {
  game.finger.tap(game.screen<UI_Sys_MainMenu>(UI_SYSTEM_MAINMENU)->m_kCom_SketchBook->object());
}
void fromTheTrophy(MapScreenRun& game) {
  game.finger.tap(game.screen<UI_Sys_TopBar>(UI_SYSTEM_TOPBAR)->m_kNode_Achivement->object());
}
void withThreeRewards(MapScreenRun&) {
  LC_ScreenCalls::Instance().ShowRewardList(UT_Helper::ParseVector4IntList("100 100 0 20|100 21 0 10|300 211002 0 2"));
}

// A row that ends early takes the defaults: "m_kNode_Close" as the way out, and no object that
// leads away.
constexpr MapScreenRow ROWS[] = {
  {"Troop", UI_SYSTEM_TROOP, fromMenu<UI_SYSTEM_TROOP>},
  {"RecruitConfirm", UI_SYSTEM_RECRUIT_CONFIRM, [](MapScreenRun&) { OpenRecruitConfirm(); }, "m_kCancleButton"},
  {"Respawn", UI_SYSTEM_RESPAWN, fromBuilding<UI_SYSTEM_RESPAWN>},
  {"Market", UI_SYSTEM_MARKET, fromBuilding<UI_SYSTEM_MARKET>},
  {"SecretShop", UI_SYSTEM_SECRETSHOP, fromBuilding<UI_SYSTEM_SECRETSHOP>},
  {"Advertisement", UI_SYSTEM_ADVERTISEMENT, fromBuilding<UI_SYSTEM_ADVERTISEMENT>},
  {"Dungeon", UI_SYSTEM_DUNGEON, fromBuilding<UI_SYSTEM_DUNGEON>, "m_kNode_Close", "Enter"},
  {"Dice", UI_SYSTEM_MINIGAME_DICE, fromBuilding<UI_SYSTEM_MINIGAME_DICE>},
  {"Sacrifice", UI_SYSTEM_MINIGAME_SACRIFICE, fromBuilding<UI_SYSTEM_MINIGAME_SACRIFICE>},
  {"SlotMachine", UI_SYSTEM_MINIGAME_SLOTMACHINE, fromBuilding<UI_SYSTEM_MINIGAME_SLOTMACHINE>},
  {"UnitPack", UI_SYSTEM_UNITPACK, fromMenu<UI_SYSTEM_UNITPACK>},
  {"UnitLab", UI_SYSTEM_UNITLAB, fromMenu<UI_SYSTEM_UNITLAB>},
  {"Hero", UI_SYSTEM_HERO, fromMagicForce},
  {"ItemLab", UI_SYSTEM_ITEMLAB, fromMenu<UI_SYSTEM_ITEMLAB>},
  {"ItemPack", UI_SYSTEM_ITEMPACK, fromMenu<UI_SYSTEM_ITEMPACK>},
  {"SketchBook", UI_SYSTEM_SKETCHBOOK, fromTheBook},
  {"Achivement", UI_SYSTEM_ACHIVEMENT, fromTheTrophy},
  {"RewardList", UI_SYSTEM_REWARDLIST, withThreeRewards},
  {"RewardFormula", UI_SYSTEM_REWARD_FORMULA, [](MapScreenRun&) { LC_ScreenCalls::Instance().ShowNewFormula(111102); }},
};

// In long frames: with a picture device each of them draws the screens.
void pass(TestRun& run, float fSeconds) {
  // 3.5 seconds are 14 such frames; what is left over from a division is dropped.
  constexpr float fFrame = 0.25f;
  run.frames(static_cast<int>(fSeconds / fFrame), fFrame);
}
constexpr float UNTIL_AT_REST = 3.5f;

// Throwing makes a screen without a row show up at once in the test that asks for it.
const MapScreenRow& rowOf(UIType eScreen) {
  const auto kRow = std::ranges::find(ROWS, eScreen, &MapScreenRow::type);
  if (kRow == std::end(ROWS)) throw std::runtime_error("the screen has no row");
  return *kRow;
}

}  // namespace

std::span<const MapScreenRow> mapScreens() { return ROWS; }

MapScreenRun::MapScreenRun(Show eShow) : FightRun(eShow) {
  using Switches = boost::describe::describe_enumerators<LC_Asset_Tutorial::TutorialSwitchType>;
  // Goes through the described enumerators, so a switch added to the enumeration and its
  // description is covered too.
  boost::mp11::mp_for_each<Switches>(
    [](auto kSwitch) { player().m_kAsset_Tutorial.SetTutorialSwitch(kSwitch.value, true); });
  pass(*this, UNTIL_AT_REST);
}

// Spends all there is and then adds the amount, so the result does not depend on what the player
// had.
void MapScreenRun::setCash(int iCashType, uint64_t ulAmount) {
  LC_Asset_Cash& kCash = player().m_kAsset_Cash;
  kCash.ReduceCash(iCashType, kCash.GetCash(iCashType));
  kCash.AddCash(iCashType, ulAmount);
}

// The order counts: the player's data are initialised first, then cash, lands and hero are added,
// then formulas with their units, and the troop comes last because it is chosen from those units.
void MapScreenRun::ownEverything() {
  player().Debug_InitData();
  for (const auto& kCash : Tables().m_kCSVCashConfig) setCash(kCash._iID, 25'000);
  for (const auto& kArea : Tables().m_kCSVWorldAreaConfig) player().m_kAsset_WorldArea.AddAreaEntry(kArea._iID);
  // Once after the loop, when all areas have been added.
  player().m_kAsset_WorldArea.RecomputeWorldStatus();
  player().m_kAsset_Hero.AddFightHeroEXP(3000);

  std::vector<int> kUnits;
  for (const auto& kFormula : Tables().m_kCSVFormulaConfig) {
    player().m_kAsset_Formula.DiscoverFormula(kFormula._iID);
    // Every formula is discovered, but only those of units go on to give experience, units and
    // wounded.
    if (kFormula._iFormulaType != LC_Asset_Formula::FT_UNIT) continue;
    kUnits.push_back(kFormula._iID);
    // The number of unit types so far varies the amounts. The eighth gets 320 experience and,
    // being divisible by 4, also 2 wounded.
    const int iTypes = static_cast<int>(kUnits.size());
    player().m_kAsset_Unit.AddUnitCapacityEXP(kFormula._iID, 40 * iTypes);
    player().m_kAsset_Unit.AddUnitCount(kFormula._iID, 2);
    if (iTypes % 4 == 0) player().m_kAsset_Respawn.AddRespawnCount(kFormula._iID, 1 + iTypes % 7);
  }

  // Of every race, and then whoever still fits.
  const LC_Asset_Troop& kTroop = player().m_kAsset_Troop;
  // The first round takes the indices 7, 15, 23 and so on, the second all from 7 upwards, passing
  // over types already placed. Both stop when the troop is full.
  for (const size_t uiStep : {8, 1})
    for (size_t i = 7; i < kUnits.size() && kTroop.GetTroopCount() < GD_UNIT_TROOP_MAX_COUNT; i += uiStep)
      if (!kTroop.HaveUnitTypeID(kUnits[i])) PlaceOnFirstFreeSpot(kUnits[i]);

  // All this is an achievement, or several: their banners would lie over the screens.
  pass(*this, 1);
  // The second before lets the messages come in; popping then empties the queue of this one type.
  while (LC_MessageManager::Instance()->PopMessage(LC_MessageManager::MT_ACHIVEMENT)) {}
  pass(*this, 6);
}

// Without a matching button nothing is tapped and nothing reported here; open notices it because
// the screen is missing.
void MapScreenRun::tapMenuButton(UIType eScreen) {
  for (const auto& kButton : screen<UI_Sys_MainMenu>(UI_SYSTEM_MAINMENU)->m_akSystemButtons)
    if (kButton->m_eUIType == eScreen) finger.tap(kButton->m_kImage_SystemIcon->object());
}

// No wait between the two taps, so that they count as one double tap.
void MapScreenRun::doubleTap(Vec2 kAt) {
  finger.tap(kAt);
  finger.tap(kAt);
}

bool MapScreenRun::menuStands() const { return screen<UI_Sys_MainMenu>(UI_SYSTEM_MAINMENU)->IsMaxmize(); }

// Compares the whole text of each label after a fixed wait, so a part of a message does not match.
bool MapScreenRun::tells(std::string_view kMessage) {
  wait(1.1f);
  const auto kLabels = UI_Manager::Instance()->GetUISystem(UI_SYSTEM_MESSAGE)->object().findBelow<Label>();
  return std::ranges::find(kLabels, kMessage, &Label::text) != kLabels.end();
}

UI_Base& MapScreenRun::open(UIType eScreen) {
  rowOf(eScreen).open(*this);
  pass(*this, UNTIL_AT_REST);
  if (!isShown(eScreen)) throw std::runtime_error("the screen did not open");
  return *UI_Manager::Instance()->GetUISystem(eScreen);
}

void MapScreenRun::close(UIType eScreen) {
  finger.tap(closeButton(eScreen));
  pass(*this, UNTIL_AT_REST);
}

// The search passes over objects that are off, so a hidden close button counts as no way out.
SceneObject& MapScreenRun::closeButton(UIType eScreen) const {
  SceneObject* kButton = below(UI_Manager::Instance()->GetUISystem(eScreen)->object(), rowOf(eScreen).close);
  if (!kButton) throw std::runtime_error("the screen shows no way out");
  return *kButton;
}

// Goes depth first: a child is compared before what lies below it, and its branch is finished
// before the next sibling. An object that is off hides its whole branch, and the root itself is
// not compared.
SceneObject* MapScreenRun::below(const SceneObject& kRoot, std::string_view kName) {
  for (SceneObject* kChild : kRoot.children()) {
    if (!kChild->on()) continue;
    if (SceneObject* kFound = kChild->name == kName ? kChild : below(*kChild, kName)) return kFound;
  }
  return nullptr;
}

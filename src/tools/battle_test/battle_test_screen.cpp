/*
 * Shows the battle's state and passes the player's choices on to BattleTestAPP. frame() copies
 * time and diamonds into the labels again and again, so a change need not be reported. A click on
 * a cell goes to OnSelectUnit, which keeps the type; the buy button later hands that type to
 * BuyUnit, where the price is checked.
 */
#include "tools/battle_test/battle_test_screen.h"

#include "core/shared/time_manager.h"
#include "core/tables/game_data.h"
#include "platform/ground/description/class_registration.h"
#include "platform/ground/system/game_clock.h"
#include "tools/battle_test/battle_test_app.h"
#include "tools/common/tool_widgets.h"
#include "ui/framework/sprite_manager.h"

using namespace platform;
using UnitRow = CF_UnitConfig::DataEntry;

PLATFORM_CLASS(UI_BattleTest)
PLATFORM_CLASS(UI_BattleTest_UnitEntry)

namespace {

// Lies between the two speeds that the buttons set, 0 and 1, so the test does not depend on an
// exact 1.
constexpr float SLOWEST_PLAY = 0.9f;

SpriteRef IconOf(const UnitRow* kRow) {
  UI_SpriteManager& kSprites = *UI_SpriteManager::Instance();
  return kRow ? kSprites.LoadAtlasSprite("CharIcon", kRow->_kIconPath)
              : kSprites.LoadAtlasSprite("MiscIcon", "Icon_UnKown");
}

std::string PriceText(int iUnitTypeID) { return std::to_string(BattleTestAPP::PriceOf(iUnitTypeID).value_or(0)); }

}  // namespace

void UI_BattleTest::frame() {
  m_kLabel_GameTime->text = UI_Helper::FormatTime(cut<int>(UT_TimeManager::ProcessTime()), /*showFormat=*/0,
                                                  /*showDay=*/false, /*showHour=*/false, /*showMinus=*/true,
                                                  /*showSec=*/true);
  m_kLabel_MyDiamond->text = std::to_string(BattleTestAPP::Instance()->m_iMyDiamond);
  // Read from the game's speed and not from a flag of this screen, so the buttons also follow a
  // speed set elsewhere.
  const bool bPlaying = gameSpeed() > SLOWEST_PLAY;
  m_kBtn_Pause->switchTo(bPlaying);
  m_kBtn_Play->switchTo(!bPlaying);
}

void UI_BattleTest::OnBtn_Pause() { setGameSpeed(0); }
void UI_BattleTest::OnBtn_Play() { setGameSpeed(1); }
void UI_BattleTest::OnBtn_BuyUnit() { BattleTestAPP::Instance()->BuyUnit(m_iSelectUnitTypeID); }

// ---- The picker

void UI_BattleTest::OnBtn_ShowSelectUnit() {
  m_kSelectUnitUI->switchTo(true);
  // The cells are built at the first opening and kept, so later openings still show the last
  // choice.
  if (m_kAllUnitEntries.empty()) _initUnitEntries();
}

void UI_BattleTest::OnBtn_HideSelectUnit() { m_kSelectUnitUI->switchTo(false); }

int UI_BattleTest::_sort(const UnitRow& kEntryA, const UnitRow& kEntryB) {
  // Gives 1, 0 or -1: for 5 and 3 it is 1 - 0. A plain difference of the IDs could overflow.
  return (kEntryA._iID > kEntryB._iID) - (kEntryA._iID < kEntryB._iID);
}

void UI_BattleTest::_initUnitEntries() {
  std::vector<const UnitRow*> kRows;
  for (const UnitRow& kRow : Tables().m_kCSVUnitConfig)
    if (kRow._iID <= BattleTestAPP::FIRST_ID_OF_OTHERS) kRows.push_back(&kRow);
  std::ranges::sort(kRows, [](const UnitRow* kA, const UnitRow* kB) { return _sort(*kA, *kB) < 0; });

  RebuildCells(*m_kSelectUnitGrid, *m_kUnitEntryPrefab, kRows, [this](auto& kCell, const UnitRow* kRow) {
    kCell.Init(*this, *kRow);
    m_kAllUnitEntries.emplace_back(kCell);
  });
  // Comes after the cells are listed, as it takes the mark off those in m_kAllUnitEntries.
  OnSelectUnit(0);
}

void UI_BattleTest::OnSelectUnit(int iUnitTypeID) {
  m_iSelectUnitTypeID = iUnitTypeID;
  for (const auto& kCell : m_kAllUnitEntries) kCell->SetSelected(kCell->m_iUnitTypeID == iUnitTypeID);
  m_kBuyUnitIcon->sprite = IconOf(Tables().m_kCSVUnitConfig.GetEntryPtr(iUnitTypeID));
  m_kBuyUnitCost->text = PriceText(iUnitTypeID);
}

void UI_BattleTest_UnitEntry::Init(UI_BattleTest& kParentUI, const UnitRow& kCSVEntry) {
  m_kParentUI = kParentUI;
  m_iUnitTypeID = kCSVEntry._iID;
  m_kUnitIcon->sprite = IconOf(&kCSVEntry);
  m_kUnitCost->text = PriceText(m_iUnitTypeID);
}

void UI_BattleTest_UnitEntry::SetSelected(bool bSelected) { m_kSelectedNode->switchTo(bSelected); }

void UI_BattleTest_UnitEntry::OnClick() { m_kParentUI->OnSelectUnit(m_iUnitTypeID); }

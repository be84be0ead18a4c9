// The four buttons that spend the chosen kind of a list, tapped until two kinds are used up.
#include "harness/map_screens.h"

#include "core/shared/protocol_enums.h"
#include "ui/meta/items/item_rows.h"
#include "ui/meta/items/pack_screen.h"
#include "ui/meta/troop/respawn_screen.h"
#include "ui/meta/unitpack/unit_pack_screen.h"

namespace {

// One table describes four buttons on three screens, and one test runs over its rows. For each row
// it gives the player enough of two kinds, opens the screen, lets leadTo find the way to the
// button, and taps until nothing is left. After each tap the stock must have fallen by the price
// if the button was lit, and not at all if it was dim.
constexpr int MILITIA = 111001, SLINGER = 111002, PORRIDGE = 211002, BREAD = 211003, CLAY = 221001, BREEZE = 222001;

struct Spending {
  const char* name;
  UIType screen;
  std::array<int, 2> kinds;
  int price;  // pieces for each tap
  UI_Com_CustomButton& (*leadTo)(MapScreenRun&, UI_Base&);

  bool spendsUnits() const { return screen == UI_SYSTEM_RESPAWN; }
  // Sums both kinds, so the tests need not know which one is chosen. A type without wounded may
  // have no entry, which counts as 0.
  int left() const {
    int iLeft = 0;
    for (const int iKind : kinds) {
      const auto* kWounded = MapScreenRun::player().m_kAsset_Respawn.GetDataEntry(iKind);
      iLeft += spendsUnits() ? (kWounded ? kWounded->m_iUnitCount : 0) : OwnedItemCount(iKind);
    }
    return iLeft;
  }
  // Gives each kind enough for iTaps taps: for Evolve with 2 taps that is 6 pieces of each, 12 in
  // all, used up by four lit taps.
  void give(int iTaps) const {
    LC_AssetManager& kPlayer = MapScreenRun::player();
    for (const int iKind : kinds) {
      if (!spendsUnits()) kPlayer.m_kAsset_ItemPack.AddItem(iKind, iTaps * price);
      else kPlayer.m_kAsset_Respawn.AddRespawnCount(iKind, iTaps);
      // The healthy units of the type are removed, so that the cures start from an empty rank.
      if (spendsUnits()) kPlayer.m_kAsset_Unit.ReduceUnitCount(iKind, kPlayer.m_kAsset_Unit.GetUnitCount(iKind));
    }
  }
};
// GoogleTest finds this by its name and prints the row's name in a failure, instead of the bytes
// of the struct.
void PrintTo(const Spending& kSpending, std::ostream* kOut) { *kOut << kSpending.name; }

UI_Com_CustomButton& cure(MapScreenRun&, UI_Base& kScreen) {
  return dynamic_cast<UI_Com_CustomButton&>(*dynamic_cast<UI_Sys_Respawn&>(kScreen).m_kBtn_Cure);
}
UI_Com_CustomButton& eat(MapScreenRun& game, UI_Base& kScreen) {
  auto& kPack = dynamic_cast<UI_Sys_UnitPack&>(kScreen);
  game.finger.tap(*kPack.m_kPage_UnitFormulaDetail->m_kBtn_ShowItemList);
  return *kPack.m_kPage_ItemList->m_kBtn_EatFood;
}
UI_Com_CustomButton& decompose(MapScreenRun&, UI_Base& kScreen) {
  return *dynamic_cast<UI_Sys_ItemPack&>(kScreen).m_kPage_ItemDetail->m_kItemFunc_DecompositeItem->m_kBtn_Decomposite;
}
// The materials are behind the third tab, so it has to be tapped before the evolve button applies
// to them.
UI_Com_CustomButton& evolve(MapScreenRun& game, UI_Base& kScreen) {
  auto& kPack = dynamic_cast<UI_Sys_ItemPack&>(kScreen);
  game.finger.tap(kPack.m_kPage_ItemList->m_kTabs_ItemType[2]->object());
  return *kPack.m_kPage_ItemDetail->m_kItemFunc_EvolveItem->m_kBtn_Evolve;
}

constexpr Spending SPENDINGS[] = {{"Cure", UI_SYSTEM_RESPAWN, {MILITIA, SLINGER}, 1, cure},
                                  {"Eat", UI_SYSTEM_UNITPACK, {PORRIDGE, BREAD}, 1, eat},
                                  {"Decompose", UI_SYSTEM_ITEMPACK, {PORRIDGE, BREAD}, 1, decompose},
                                  {"Evolve", UI_SYSTEM_ITEMPACK, {CLAY, BREEZE}, 3, evolve}};

struct SpendingTest : testing::TestWithParam<Spending> {};

// Lit, the button works; dim, it does nothing, and that for a second at most.
TEST_P(SpendingTest, DoesWhatItsButtonShowsAtEveryPace) {
  const Spending& kSpending = GetParam();
  for (const float fPause : {0.3f, 0.6f, 1.3f}) {
    constexpr int iTapsForEach = 2;
    MapScreenRun game;
    game.setCash(CT_COIN, 10'000);
    kSpending.give(iTapsForEach);
    UI_Com_CustomButton& kButton = kSpending.leadTo(game, game.open(kSpending.screen));
    game.wait(1.5f);
    float fDimFor = 0;
    while (const int iBefore = kSpending.left()) {
      // Read before the tap, because the tap itself may dim the button.
      const bool bLit = kButton.ButtonEnable() && kButton.pressable;
      game.finger.tap(kButton.object());
      game.wait(fPause);
      ASSERT_EQ(iBefore - kSpending.left(), bLit ? kSpending.price : 0) << "every " << fPause << " s";
      fDimFor = bLit ? 0 : fDimFor + fPause;
      // A pause may begin just before the button lights up again, hence the extra fPause. At 0.3 s
      // four dim taps in a row pass with 1.2 s and a fifth fails with 1.5 s. This also ends the
      // loop if the button stays dim for good.
      ASSERT_LE(fDimFor, 1 + fPause) << "every " << fPause << " s";
    }
  }
}

INSTANTIATE_TEST_SUITE_P(Table, SpendingTest, testing::ValuesIn(SPENDINGS),
                         [](const auto& kInfo) { return kInfo.param.name; });

}  // namespace

// The pop-up of a new formula.
#include "harness/map_screens.h"

#include "core/tables/game_data.h"
#include "playerdata/messages/screen_calls.h"
#include "ui/meta/unitpack/reward_formula.h"

namespace {

// Two formulas are shown one after the other, first an undiscovered unit and then a discovered
// item, to see that the second takes over the pop-up and its time.
TEST(RewardFormula, EachFormulaReplacesTheLastAndStaysForTwoSeconds) {
  MapScreenRun game;
  const auto& kFormulas = Tables().m_kCSVFormulaConfig;
  const auto& kItem = *std::ranges::find(kFormulas, 300, &CF_FormulaConfig::DataEntry::_iFormulaType);
  LC_ScreenCalls::Instance().ShowNewFormula(111102);
  const auto& kPopUp = *game.screen<UI_Sys_RewardFormula>(UI_SYSTEM_REWARD_FORMULA);
  EXPECT_EQ(kPopUp.m_kPage_Unit->m_kNode_Formula->m_kText_Name->text, "???") << "it was not discovered";
  game.wait(1.5f);

  game.player().m_kAsset_Formula.DiscoverFormula(kItem._iID);
  LC_ScreenCalls::Instance().ShowNewFormula(kItem._iID);
  // 1.5 s and 1.8 s make 3.3 s since the first call, so the pop-up is still up only if the second
  // call started the time afresh.
  game.wait(1.8f);
  EXPECT_FALSE(kPopUp.m_kPage_Unit->m_kUINode->on());
  EXPECT_EQ(kPopUp.m_kPage_Item->m_kNode_Formula->m_kText_Name->text, kItem._kName);
  EXPECT_TRUE(kPopUp.m_kPage_Item->m_kTip->live());
  game.finger.tap({667, 375});
  EXPECT_TRUE(kPopUp.IsVisible());
  // The tap just before came too early to close it; this short wait is enough for the next one.
  game.wait(0.1f);
  game.finger.tap({667, 375});
  EXPECT_FALSE(kPopUp.IsVisible());
}

}  // namespace

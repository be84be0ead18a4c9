// The unit lab with its tree and its research, played with the finger.
#include "harness/map_screens.h"

#include "core/shared/protocol_enums.h"
#include "harness/tables.h"
#include "presentation/audio/bgm_manager.h"
#include "ui/framework/color_platte.h"
#include "ui/meta/troop/recruit_confirm.h"
#include "ui/meta/unitlab/requirement_tooltip.h"
#include "ui/meta/unitlab/unit_lab_screen.h"
#include "ui/meta/unitpack/reward_formula.h"

using Lab = UI_Sys_UnitLab;
using Research = UI_Page_UnitLab_Research;
using Bubble = UI_Com_Tooltip_UnitFormulaResearchRequirement;

namespace {

constexpr int MILITIA = 111001, GUARD = 111102, KNIGHT = 111104, CLERK = 113001;

template<Show eShow> struct Played : testing::Test {
  MapScreenRun game{eShow};
  LC_AssetManager& player = MapScreenRun::player();
  Lab* lab = nullptr;
  UI_Page_UnitLab_UnitTree* tree = nullptr;
  Research* research = nullptr;

  Played() {
    for (int iMetal = CT_LEAD; iMetal <= CT_SILVER; ++iMetal) game.setCash(iMetal, 20);
    formula(GUARD)._kSephirotPath = "25|26";
  }
  static auto& formula(int iUnit) { return editable(Tables().m_kCSVFormulaConfig.GetEntryPtr(iUnit)); }
  void open() {
    lab = &game.open<Lab>(UI_SYSTEM_UNITLAB);
    tree = lab->m_kPage_UnitTree;
    research = lab->m_kPage_Research;
  }
  void tap(UI_Node kWidget, float fThen = 1) {
    game.finger.tap(*kWidget.Get());
    game.wait(fThen);
  }
  void study(int iFormula) { tap(tree->FindCell(iFormula), 2.6f); }
  auto& metal(int iMetal) { return *research->m_kComs_CandidateCash.at(static_cast<size_t>(iMetal - CT_LEAD)); }
  void place(int iMetal, size_t iSlot) {
    game.finger.drag(metal(iMetal).object(), research->m_kMagicCircleBluePrint->m_kComs_CashSlot[iSlot]->object());
  }
  std::vector<int> placed() { return research->m_kMagicCircleBluePrint->GetAllCashSet(); }
  uint32_t militia() { return player.m_kAsset_Unit.GetUnitCount(MILITIA); }
  float secondsUntil(const std::function<bool()>& kHolds) {
    const float fStart = UT_TimeManager::ProcessTime();
    EXPECT_TRUE(game.framesUntil(kHolds));
    return UT_TimeManager::ProcessTime() - fStart;
  }
  float secondsUntil(Research::StateType eState) {
    return secondsUntil([=, this] { return research->CurrentStateType() == eState; });
  }
  static Bubble* bubble() { return findFirstIn<Bubble>(*LC_WorldManager::Instance()->m_kUINode); }
};
using UnitLab = Played<Show::Nothing>;
using UnitLabSeen = Played<Show::Offscreen>;

auto within(float fLow, float fHigh) { return testing::AllOf(testing::Ge(fLow), testing::Le(fHigh)); }

TEST_F(UnitLab, ANewPlayerHasOneRootAndOneFormulaWithinReach) {
  open();
  EXPECT_EQ(AD_BGMManager::Instance()->CurrentBGMSceneType(), AD_BGMManager::BST_RESEARCH_UNIT);
  for (const auto& kTab : tree->m_kComs_RootUnitEntry) {
    const bool bFirst = kTab == tree->m_kComs_RootUnitEntry[0];
    EXPECT_EQ(kTab->object().find<UI_Tab>()->State(), bFirst ? UI_Helper::TS_SELECT : UI_Helper::TS_INVALID);
  }
  tap(tree->m_kComs_RootUnitEntry[1]);
  ASSERT_TRUE(tree->FindCell(GUARD));
  EXPECT_TRUE(tree->FindCell(GUARD)->m_kNode_TipEffect->on());
  EXPECT_FALSE(tree->FindCell(KNIGHT)->m_kNode_TipEffect->on());
  EXPECT_FALSE(tree->FindCell(KNIGHT)->m_kBtn_ResearchLock->on());

  tap(tree->FindCell(KNIGHT));
  tap(tree->FindCell(MILITIA), 0);
  EXPECT_TRUE(game.tells("This creature is already dicovered"));
  EXPECT_EQ(lab->PageState(), Lab::PST_SHOW_UNIT_TREE);
  game.close(UI_SYSTEM_UNITLAB);
  EXPECT_NE(AD_BGMManager::Instance()->CurrentBGMSceneType(), AD_BGMManager::BST_RESEARCH_UNIT);
}

TEST_F(UnitLabSeen, TheUndeadGrowInTwoRowsUnderTwoTabs) {
  player.m_kAsset_Formula.DiscoverFormula(CLERK);
  player.m_kAsset_Formula.DiscoverFormula(113102);
  LC_Helper::PushNotify(LC_Asset_Notify::NT_NEW_ROOT_UNIT, CLERK);
  open();
  tap(tree->m_kComs_RootUnitEntry[6], 1.5f);
  game.look("UnitLab_two_rows");
  EXPECT_EQ(tree->CellCount(), 7u);
  const auto HeightOf = [&](int iFormula) { return Finger::middleOf(tree->FindCell(iFormula)->object()).y; };
  EXPECT_NEAR(HeightOf(113107), HeightOf(CLERK), 0.1f);
  EXPECT_NEAR(HeightOf(113208), HeightOf(113203), 0.1f);
  EXPECT_LT(HeightOf(113203), HeightOf(CLERK) - 100);
  EXPECT_FALSE(tree->FindCell(CLERK)->m_kCom_LineNode->m_kParentNode) << "its cell had a parent in the other tree";
  for (const size_t i : {5, 6})
    EXPECT_EQ(tree->m_kComs_RootUnitEntry[i]->object().find<UI_Tab>()->State(), UI_Helper::TS_SELECT);
  EXPECT_FALSE(player.m_kAsset_Notify.HaveNotify({LC_Asset_Notify::NT_NEW_ROOT_UNIT, CLERK}));

  study(113203);
  game.look("UnitLab_without_unit");
  tap(lab->m_kNode_Close, 2);
  EXPECT_TRUE(tree->FindCell(CLERK));
  game.close(UI_SYSTEM_UNITLAB);
  open();
  EXPECT_TRUE(tree->FindCell(MILITIA));
}

TEST_F(UnitLabSeen, ALockTellsWhatIsMissingAndBarsTheWay) {
  formula(KNIGHT)._kPreUnitAttributeRequest = "MAX_HP=113";
  editable(LC_DBHelper::Instance().GetUnitAttributeLevelUpEntry(GUARD, 1))._iMaxHP_Base = 81;
  player.m_kAsset_Formula.DiscoverFormula(GUARD);
  open();
  tap(tree->FindCell(KNIGHT)->m_kEmblem->m_kText_Rank);
  EXPECT_EQ(lab->PageState(), Lab::PST_SHOW_UNIT_TREE);
  tree->FindCell(KNIGHT)->OnBtn_Select();
  game.wait(1);
  EXPECT_EQ(lab->PageState(), Lab::PST_SHOW_UNIT_TREE);
  game.look("UnitLab_lock");
  ASSERT_TRUE(bubble());
  EXPECT_EQ(bubble()->m_kEmblem->m_kText_Rank->text, "II") << "that of the guard, whose face it shows";
  EXPECT_EQ(bubble()->m_kTexts_PropertyValue[0]->text, "<color=red>81</color>(113)");
  EXPECT_FALSE(bubble()->m_kNodes_PropertyRequirement[1]->on());
  const auto Reopen = [&](int iFormula) {
    tap(lab->m_kNode_Close);
    UI_Helper::ShowToolTip_UntFormulaResearchRequirement({600, 300, 0}, iFormula);
    game.wait(0.5f);
  };

  player.m_kAsset_Unit.AddUnitCapacityEXP(GUARD, 100'000);
  player.m_kAsset_Unit.AddUnitDynamicAttribute(GUARD, UAT_MAX_HP, 113 - 81);
  Reopen(KNIGHT);
  EXPECT_EQ(bubble()->m_kTexts_PropertyValue[0]->text, "<color=#00FF00>113</color>(113)");
  Reopen(111309);
  EXPECT_TRUE(bubble()->m_kNodes_PropertyRequirement[1]->on()) << "it has two demands";
  game.expectError("Can't find Formula Config 7");
  Reopen(7);
  EXPECT_FALSE(bubble()->m_kNodes_PropertyRequirement[0]->on());
  EXPECT_FALSE(bubble()->m_kEmblem->live());

  tap(lab->m_kNode_Close);
  tap(tree->m_kComs_RootUnitEntry[0]);
  study(KNIGHT);
  EXPECT_EQ(research->m_kMagicCircleBluePrint->MidNodeCount(), 3);
}

TEST_F(UnitLab, TheRightOrderDiscoversTheGuard) {
  open();
  study(GUARD);
  place(CT_COPPER, 0);
  place(CT_HG, 1);
  EXPECT_THAT(secondsUntil([&] { return militia() == 10; }), within(5, 5.5f));
  EXPECT_EQ(player.m_kAsset_Cash.GetCash(CT_COPPER), 16u);
  EXPECT_EQ(player.m_kAsset_Cash.GetCash(CT_HG), 16u);

  const float fPopUp = secondsUntil([&] { return game.isShown(UI_SYSTEM_REWARD_FORMULA); });
  EXPECT_THAT(fPopUp, within(1.2f, 1.5f));
  EXPECT_EQ(
    game.screen<UI_Sys_RewardFormula>(UI_SYSTEM_REWARD_FORMULA)->m_kPage_Unit->m_kNode_Formula->m_kText_Name->text,
    Tables().m_kCSVFormulaConfig.GetEntryPtr(GUARD)->_kName);
  EXPECT_THAT(fPopUp + secondsUntil([&] { return lab->PageState() == Lab::PST_SHOW_UNIT_TREE; }), within(3, 3.3f));
  game.wait(1.5f);
  tap(tree);
  EXPECT_FALSE(game.isShown(UI_SYSTEM_REWARD_FORMULA));
  EXPECT_EQ(tree->FindCell(GUARD)->m_kEmblem->m_kText_Name->text, Tables().m_kCSVUnitConfig.GetEntryPtr(GUARD)->_kName);
  EXPECT_TRUE(tree->FindCell(KNIGHT)->m_kBtn_ResearchLock->on());
  game.close(UI_SYSTEM_UNITLAB);
  EXPECT_TRUE(game.menuStands());
}

TEST_F(UnitLab, AWrongOrderTellsWhetherAnythingWasFound) {
  open();
  study(GUARD);
  const auto& kTips = research->m_kCom_Research_ResultUnit->m_kImages_DiscoverSlotTip;
  const Color kCopper = UT_ColorPlatte::Instance()->GetCashColor(CT_COPPER);
  const struct {
    int iFirst, iSecond;
    const char* kMessage;
    bool bFirstFound;
  } kAttempts[] = {{CT_HG, CT_COPPER, "Researching failed,you find nothing valuable", false},
                   {CT_COPPER, CT_LEAD, "Researching failed,but some shinning dust last on the magic circle", true}};
  for (const auto& kAttempt : kAttempts) {
    place(kAttempt.iFirst, 0);
    place(kAttempt.iSecond, 1);
    secondsUntil(Research::ST_RESEARCH_END);
    EXPECT_TRUE(game.tells(kAttempt.kMessage));
    secondsUntil(Research::ST_IDLE);
    EXPECT_THAT(placed(), testing::IsEmpty());
    EXPECT_EQ(kTips[0]->color == kCopper, kAttempt.bFirstFound);
    const SceneObject* kSign = game.below(kTips[0]->object(), "Sign");
    EXPECT_EQ(kSign && kSign->find<Picture>()->sprite == UI_Helper::GetCashIcon(CT_COPPER), kAttempt.bFirstFound);
    game.wait(1);
  }
  EXPECT_FALSE(kTips[2]->live());
  EXPECT_EQ(militia(), 9u);
  EXPECT_EQ(lab->PageState(), Lab::PST_SHOW_RESEARCH);
}

TEST_F(UnitLab, ATipWithoutASignIsStillInked) {
  open();
  study(GUARD);
  UI_Com_UnitLab_Research_ResultUnit& kSought = *research->m_kCom_Research_ResultUnit;
  Picture& kTip = *kSought.m_kImages_DiscoverSlotTip[0];
  const Color kInk = std::exchange(kTip.color, Color{});
  destroy(*childByPath(kTip.object().children(), "Sign"));
  game.frames(1);
  kSought.SetData(GUARD);
  EXPECT_EQ(kTip.color, kInk);
}

TEST_F(UnitLab, EachMetalSitsInOneSlotOrFliesHome) {
  game.setCash(CT_GOLD, 3);
  player.m_kAsset_Unit.ReduceUnitCount(MILITIA, 11);
  open();
  study(GUARD);
  EXPECT_TRUE(research->m_kNode_RequirementWarning->on());
  EXPECT_EQ(research->m_kCom_Research_BaseUnit->m_kText_UnitCount->text, "<color=red>1</color>/0");
  place(CT_TIN, 0);
  EXPECT_THAT(placed(), testing::IsEmpty());
  tap(research->m_kCom_Research_BaseUnit->m_kBtn_Recruit);
  tap(game.screen<UI_Sys_RecruitConfirm>(UI_SYSTEM_RECRUIT_CONFIRM)->m_kConfirmButton);
  EXPECT_EQ(research->CurrentStateType(), Research::ST_IDLE);
  EXPECT_FALSE(research->m_kCom_Research_BaseUnit->m_kBtn_Recruit->ButtonEnable()) << "the ranks are full";

  EXPECT_TRUE(metal(CT_GOLD).m_kText_NotEnoughTip->on());
  place(CT_GOLD, 0);
  EXPECT_THAT(placed(), testing::IsEmpty());
  place(CT_TIN, 0);
  place(CT_TIN, 1);
  EXPECT_THAT(placed(), testing::ElementsAre(CT_TIN));
  place(CT_IRON, 1);
  game.wait(1);
  EXPECT_THAT(placed(), testing::ElementsAre(CT_IRON));
  EXPECT_FALSE(metal(CT_IRON).m_kUINode->live());
  EXPECT_TRUE(metal(CT_TIN).m_kUINode->live());
  EXPECT_EQ(metal(CT_TIN).m_kUINode->place, Vec3{});
}

TEST_F(UnitLab, LeavingThePageEndsWhatItWasAboutToDo) {
  open();
  tap(tree->FindCell(GUARD), 0.3f);
  tap(lab->m_kNode_Close, 3);
  EXPECT_FALSE(research->live()) << "it was left before it had appeared";
  EXPECT_TRUE(tree->live());

  // Just before the attempt is paid, and just before the page would lead back by itself.
  for (const bool bPaid : {false, true}) {
    study(GUARD);
    EXPECT_FALSE(research->m_kMagicCircleBluePrint->m_kNativeGfx_Research_MagicCircle_Loop->playing());
    place(CT_COPPER, 0);
    place(CT_HG, 1);
    secondsUntil(bPaid ? Research::ST_RESEARCH_END : Research::ST_RESEARCHING);
    game.wait(bPaid ? 2.7f : 4.7f);
    lab->OnBtn_Close();
    game.wait(3);
    EXPECT_EQ(militia(), bPaid ? 10u : 11u);
    EXPECT_TRUE(lab->IsVisible());
  }
}

TEST_F(UnitLab, ADiscoveryIsAnnouncedThoughThePlayerLeavesAtOnce) {
  open();
  study(GUARD);
  place(CT_COPPER, 0);
  place(CT_HG, 1);
  secondsUntil(Research::ST_RESEARCH_END);
  tap(lab->m_kNode_Close, 2);
  EXPECT_EQ(lab->PageState(), Lab::PST_SHOW_UNIT_TREE);
  EXPECT_TRUE(game.isShown(UI_SYSTEM_REWARD_FORMULA));
}

TEST_F(UnitLabSeen, FiveMetalsWorkOnTheCircle) {
  formula(111107)._kSephirotPath = "23|24|25|26|27";
  for (const int iFormula : {GUARD, KNIGHT}) player.m_kAsset_Formula.DiscoverFormula(iFormula);
  player.m_kAsset_Formula.SetFormulaDiscoverSlotMask(111107, LC_Asset_Formula::DSM_2);
  player.m_kAsset_Unit.AddUnitCapacityEXP(KNIGHT, 100'000);
  player.m_kAsset_Unit.AddUnitDynamicAttribute(KNIGHT, UAT_MAX_HP, 1000);
  player.m_kAsset_Unit.AddUnitCount(KNIGHT, 2);
  game.setCash(CT_TIN, 13);
  open();
  study(111107);
  for (size_t i = 0; i < 5; ++i) {
    if (i == 3) game.look("UnitLab_research");
    place(CT_IRON + static_cast<int>(i), i);
    game.wait(0.4f);
  }
  game.wait(2.5f);
  game.look("UnitLab_working");
  secondsUntil([&] { return game.isShown(UI_SYSTEM_REWARD_FORMULA); });
  EXPECT_TRUE(research->m_kCom_Research_ResultUnit->m_kRectNode_DiscoveredTip->on());
  game.wait(3);
  game.look("UnitLab_discovered");
}

}  // namespace

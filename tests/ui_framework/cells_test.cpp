// Tooltips, and the cells that show contents, with the real tables and a new player.
#include "ui_run.h"

#include "core/shared/protocol_enums.h"
#include "ui/framework/widgets/content_cells.h"
#include "ui/framework/widgets/new_content_notify.h"
#include "ui/framework/widgets/tooltip.h"

using namespace platform;

namespace {

constexpr int iFood = 211002;

struct Cells : testing::Test {
  UIRun run;
  Cells() { run.BeginNewGame(); }
  template<class T> T& Copy(const std::string& kCommon) {
    const std::string kCell = "<copy of=\"UI/Common/" + kCommon + "\"/>";
    return *run.Make("<object name=\"Screen\"><WidgetRect/><Canvas/>" + kCell + "</object>").findBelow<T>().front();
  }
  void Wait(float fSeconds) { run.frames(static_cast<int>(fSeconds / 0.05f + 0.5f), 0.05f); }
  static bool IsOn(UI_Node kNode) { return kNode->on(); }
};

// ---- Tooltips

TEST_F(Cells, ATooltipTellsClosesAtATapAndReturnsOnce) {
  int iHidden = 0;
  UI_Helper::ShowToolTip_Item({400, 300, 0}, iFood, [&] { ++iHidden; });
  auto& kToolTip = *findFirst<UI_Com_Tooltip_Item>();
  EXPECT_EQ(kToolTip.m_kText_ItemName->text, Tables().m_kCSVItemConfig.GetEntryPtr(iFood)->_kName);
  run.finger.tap({50, 50});  // still opening
  Wait(0.4f);
  EXPECT_TRUE(kToolTip.live());
  run.finger.tap({50, 50});
  run.finger.tap({50, 50});
  Wait(0.4f);
  EXPECT_FALSE(kToolTip.live());
  EXPECT_EQ(iHidden, 1);
  EXPECT_THAT(run.errors(), testing::IsEmpty());
}

TEST_F(Cells, ATooltipStaysOnTheScreen) {
  struct Case {
    Vec2 kPoint, kPivot;
  };
  const auto kWidth = [&] {
    UI_Helper::ShowToolTip_Cash({100, 100, 0}, CT_GOLD);
    run.frames(5);
    return findFirst<UI_Com_Tooltip_Cash>()->m_kRectTransform_TooltipRoot->size().x;
  }();
  for (const auto& [kPoint, kPivot] : {Case{{1233 - kWidth, 100}, {0, 0}}, Case{{1234 - kWidth, 100}, {1, 0}},
                                       Case{{100, 640}, {0, 1}}, Case{{1300, 740}, {1, 1}}}) {
    auto& kToolTip = *findFirst<UI_Com_Tooltip_Cash>();
    kToolTip.Init({kPoint.x, kPoint.y, 0}, CT_GOLD);
    run.frames(2);
    EXPECT_EQ(kToolTip.m_kRectTransform_TooltipRoot->pivot, kPivot) << kPoint.x << " " << kPoint.y;
  }
}

TEST_F(Cells, DescriptionsWrapWithinBounds) {
  UI_Helper::ShowToolTip_Cash({100, 100, 0}, CT_GOLD);
  auto& kToolTip = *findFirst<UI_Com_Tooltip_Cash>();
  kToolTip.m_kText_CashDescript->text = "Shiny";
  run.frames(3);
  EXPECT_EQ(rectOf(kToolTip.m_kText_CashDescript->object())->size().x, 150);
  const float fHeight = kToolTip.m_kRectTransform_TooltipRoot->size().y;
  kToolTip.m_kText_CashDescript->text =
    "It shines, it weighs, it makes wise people foolish and foolish people wiser than they were.";
  run.frames(3);
  EXPECT_EQ(rectOf(kToolTip.m_kText_CashDescript->object())->size().x, 250);
  EXPECT_GT(kToolTip.m_kRectTransform_TooltipRoot->size().y, fHeight + 40);
  kToolTip.Init({}, 999);
  EXPECT_EQ(kToolTip.m_kText_CashName->text, "not find cash config 999");
}

// ---- Rewards

TEST_F(Cells, RewardsShowWhatTheyAre) {
  run.expectError("Can't Find Vec Icon 3000");
  run.expectError("Can't show reward type 3000");
  auto& kCell = Copy<UI_Com_RewardEntry>("RewardEntry");
  const int iUnit = Tables().m_kCSVUnitConfig.begin()->_iID;
  kCell.SetData(UT_Helper::NewVec4Int(VT_UNIT, iUnit, 0, 1));
  EXPECT_FALSE(IsOn(kCell.m_kNode_Count));
  EXPECT_EQ(kCell.m_kImage_Back->sprite->name, "bk_unit");
  EXPECT_EQ(kCell.m_kText_Rank->text, "I");
  kCell.SetData(UT_Helper::NewVec4Int(VT_ITEM, iFood, 0, 2));
  EXPECT_TRUE(IsOn(kCell.m_kNode_Count));
  EXPECT_EQ(kCell.m_kImage_Back->sprite->name, "bk_item");
  kCell.SetData(UT_Helper::NewVec4Int(VT_CASH, CT_COIN, 0, 50));
  EXPECT_FALSE(IsOn(kCell.m_kImage_Back));
  EXPECT_FALSE(IsOn(kCell.m_kImage_RaceBack));
  EXPECT_EQ(kCell.m_kText_Count->text, "50");
  kCell.SetData(UT_Helper::NewVec4Int(VT_ATTRIBUTE_EXP, 0, 0, 3));
  EXPECT_TRUE(run.logged("Can't show reward type " + std::to_string(VT_ATTRIBUTE_EXP)));
}

// ---- Costs

TEST_F(Cells, CostsAreRedWhileThePlayerHasTooLittle) {
  LC_Asset_Cash& kCash = Player().m_kAsset_Cash;
  kCash.ReduceCash(CT_COIN, kCash.GetCash(CT_COIN));
  kCash.AddCash(CT_COIN, 499);
  auto& kCost = Copy<UI_Com_ResourceCost>("ResourceCost");
  const ContentVector kData = UT_Helper::NewVec4Int(VT_CASH, CT_COIN, 0, 500);
  kCost.SetData(kData, false);
  EXPECT_EQ(kCost.m_kLabel_Cost->text, "<color=red>500</color>");
  EXPECT_EQ(kCost.m_kLabel_ChangeValue->text, "");
  kCash.AddCash(CT_COIN, 1);
  kCost.SetData(kData, true);
  EXPECT_EQ(kCost.m_kLabel_Cost->text, "500");
  EXPECT_EQ(kCost.m_kLabel_ChangeValue->text, "+1");
  kCash.ReduceCash(CT_COIN, 20);
  kCost.SetData(kData, true);
  EXPECT_EQ(kCost.m_kLabel_ChangeValue->text, "-20");
  kCost.SetData(kData, true);
  EXPECT_EQ(kCost.m_kLabel_ChangeValue->text, "");
  kCost.SetData(UT_Helper::NewVec4Int(VT_CASH, CT_GOLD, 0, 5), true);  // another thing: nothing was lost
  EXPECT_EQ(kCost.m_kLabel_ChangeValue->text, "");
}

TEST_F(Cells, ALongPressOnACostTellsWhatItIs) {
  auto& kCost = Copy<UI_Com_ResourceCost>("ResourceCost");
  kCost.SetData(UT_Helper::NewVec4Int(VT_UNIT, Tables().m_kCSVUnitConfig.begin()->_iID, 0, 1), false);
  const auto hold = [&] {
    run.finger.press({667, 375});
    Wait(1.6f);
    run.finger.lift();
  };
  hold();
  EXPECT_FALSE(findFirst<UI_Com_TooltipBase>());
  kCost.SetData(UT_Helper::NewVec4Int(VT_CASH, CT_GOLD, 0, 1), false);
  run.finger.press({667, 375});
  Wait(0.6f);
  run.finger.lift();  // too early
  EXPECT_FALSE(findFirst<UI_Com_TooltipBase>());
  hold();
  const auto* kToolTip = findFirst<UI_Com_Tooltip_Cash>();
  ASSERT_TRUE(kToolTip);
  EXPECT_EQ(kToolTip->m_kRectTransform_UINode->object().worldPosition(),
            kCost.m_kImage_ResourceIcon->object().worldPosition());
}

TEST_F(Cells, WhatWasCollectedRisesAndReturnsToThePool) {
  auto& kTip = *UT_PrefabPoolManager::Instance()->Alloc(PT_UI, "UI_Com_AddResourceTip")->find<UI_Com_AddResourceTip>();
  kTip.SetData(UT_Helper::NewVec4Int(VT_CASH, CT_COIN, 0, 35), {300, 200, 0});
  EXPECT_EQ(kTip.m_kText_ResourceCount->text, "+35");
  EXPECT_EQ(kTip.m_kUINode->object().worldPosition(), (Vec3{300, 200, 0}));
  EXPECT_TRUE(rectOf(kTip.m_kCanvasGroup->object())) << "without one nothing fades";
  Wait(1);
  EXPECT_GT(kTip.m_kUINode->place.y, 250);
  EXPECT_TRUE(kTip.live());
  Wait(1.1f);
  EXPECT_FALSE(kTip.live());
}

// ---- News

TEST_F(Cells, BadgesAreLitWhileTheirNewsIsPending) {
  auto& kBadge = Copy<UI_Com_NewContentNotify>("NewContentNotify");
  kBadge.SetData({{LC_Asset_Notify::NT_NEW_UNIT, 7}});
  LC_Helper::PushNotify(LC_Asset_Notify::NT_NEW_UNIT, 8);
  Wait(0.3f);
  EXPECT_FALSE(IsOn(kBadge.m_kUINode));
  LC_Helper::PushNotify(LC_Asset_Notify::NT_NEW_UNIT, 7);
  Wait(0.3f);
  EXPECT_TRUE(IsOn(kBadge.m_kUINode));
  LC_Helper::PopNotify(LC_Asset_Notify::NT_NEW_UNIT, 7);
  Wait(0.3f);
  EXPECT_FALSE(IsOn(kBadge.m_kUINode));
  kBadge.SetData({{LC_Asset_Notify::NT_MARKET}, {LC_Asset_Notify::NT_NEW_UNIT}});  // any unit
  EXPECT_TRUE(IsOn(kBadge.m_kUINode));
}

}  // namespace

// The map objects that battles are made of, each from its real template.
#include "battle/units/fog/fog_of_war.h"
#include "battle/units/registry/unit_spawn_manager.h"
#include "core/shared/protocol_enums.h"
#include "core/tables/game_data.h"
#include "maps/drops/drop.h"
#include "maps/drops/drop_helper.h"
#include "maps/drops/drop_manager.h"
#include "ui/battle/tips/buff_title.h"
#include "ui/battle/tips/object_tips.h"
#include "yard.h"

using namespace testing;

namespace {

constexpr float CHECK = 1.05f;  // a little more than the time between two checks
const LC_DropManager::DropList& Drops() { return LC_DropManager::Instance()->GetAllDropList(); }

// By how much the enemy grows, each time that it does.
std::vector<int> Arrivals(Yard& yard, float fSeconds) {
  std::vector<int> kArrivals;
  for (int iFrame = 0, iBefore = yard.sent(); iFrame < fSeconds * 45; ++iFrame, iBefore = yard.sent()) {
    yard.frames(1);
    if (yard.sent() > iBefore) kArrivals.push_back(yard.sent() - iBefore);
  }
  return kArrivals;
}

TEST(Camp, BringsItsShareOfTheBattlesCount) {
  struct Case {
    std::string kSettings;
    std::vector<int> kArrivals;
  };
  const Case kCases[] = {
    {"", {4}},
    {"m_fConfig_UnitCountPercent='0.7'", {2}},
    {"m_fConfig_UnitCountPercent='0.2'", {}},
    {"m_fConfig_UnitCountPercent='0.2' m_bConfig_UseUnitCapacityRate='true'", {1}},
    {"m_bConfig_UseFixUnitCount='true' m_iConfig_FixUnitCount='10' m_fConfig_UnitSpawnThrottle='0.5'",
     {5, 2, 1, 1, 1}}};
  std::string kCamps;
  for (const Case& kCase : kCases)
    kCamps += "<copy of='MapObjects/Camp'><LC_MFOFunction_SpawnUnit_Once m_bConfig_StateSwitch_WaitActive='false' " +
              kCase.kSettings + "/></copy>";
  Yard yard(kCamps);
  for (size_t i = 0; i < std::size(kCases); ++i) {
    yard.battle().m_kMFOArray[i]->SetStateType(LC_MFO::ST_ACTIVED, false);
    EXPECT_EQ(Arrivals(yard, 7), kCases[i].kArrivals) << kCases[i].kSettings;
  }
}

TEST(Camp, StopsAtAConfigurationThatTheScriptForgot) {
  Yard yard(R"(<copy of="MapObjects/Camp"><LC_MFOFunction_SpawnUnit_Once><m_kConfig_SpawnConfigTypeList>
    <item>SCT_UNIT_MINOR</item><item>SCT_UNIT_ELITE</item><item>SCT_UNIT_MINOR</item>
    </m_kConfig_SpawnConfigTypeList></LC_MFOFunction_SpawnUnit_Once></copy>)");
  yard.expectError("Can't find unit spawn config data in maplogic");
  EXPECT_THAT(Arrivals(yard, 4), ElementsAre(4));
  EXPECT_THAT(yard.errors(), SizeIs(1));
}

TEST(Ambush, SpringsForALivingFriendOnly) {
  Yard yard("<copy of='MapObjects/Ambush'/>");
  yard.place(APPRENTICE, ENEMY, {1, 0, 0});
  yard.place(200001, FRIEND, {0, 0, 2});
  yard.place(MILITIA, FRIEND, {-1, 0, 0}).SetHP(0);
  yard.place(MILITIA, FRIEND, {0, 0, -5});
  EXPECT_THAT(Arrivals(yard, 3), IsEmpty());
  yard.place(MILITIA, FRIEND, {0, 0, -3});
  EXPECT_THAT(Arrivals(yard, 5), ElementsAre(4));
}

TEST(Gate, SendsAGroupForwardAtEachEventEvenWhileTheLastStillWaits) {
  Yard yard("<copy of='MapObjects/Gate'/>");
  EXPECT_THAT(Arrivals(yard, 3), IsEmpty());
  yard.battle().NotifyMFOEvent("Wave");
  yard.battle().NotifyMFOEvent("Wave");
  yard.wait(8);
  ASSERT_THAT(yard.living(MILITIA, ENEMY), SizeIs(8));
  for (const LC_Actor_Unit* kUnit : yard.living(MILITIA, ENEMY)) EXPECT_GT(kUnit->Position().z, 2);

  yard.battle().NotifyMFOEvent("Wave");
  destroy(yard.object("Gate").object());
  yard.battle().m_kMFOArray.clear();
  yard.wait(2);
  EXPECT_THAT(yard.living(MILITIA, ENEMY), SizeIs(12)) << "the queue outlives the gate";
}

TEST(Barracks, RefillUntilTheyFall) {
  Yard yard("<copy of='MapObjects/Barracks' position='3 0 2'/>");
  const auto& tip = *yard.find<UI_Com_MFOFunctionTip_SpawnUnit>("Barracks/m_kUICom_Tip");
  EXPECT_THAT(Arrivals(yard, 6), IsEmpty());
  EXPECT_NEAR(tip.m_kImage_Fill->fill, 0.5, 0.02);
  EXPECT_LT(distance(yard.unitOf("Barracks")->Position(), {3, 0, 2}), 0.1f);
  EXPECT_EQ(yard.unitOf("Barracks")->TagType(), LC_Helper::UTT_BUILDING);
  EXPECT_THAT(Arrivals(yard, 8), ElementsAre(4));
  EXPECT_EQ(tip.m_kImage_Fill->fill, 0);

  yard.living(MILITIA, ENEMY)[0]->SetHP(0);
  EXPECT_THAT(Arrivals(yard, 25), IsEmpty()) << "the loss is noticed at 30 s";
  EXPECT_THAT(Arrivals(yard, 2), ElementsAre(1));

  for (LC_Actor_Unit* kUnit : yard.living(0, ENEMY)) kUnit->SetHP(0);
  yard.frames(1);
  EXPECT_EQ(yard.stateOf("Barracks"), LC_MFO::ST_END);
  EXPECT_FALSE(tip.m_kUINode->on());
  EXPECT_THAT(Arrivals(yard, 32), IsEmpty());
}

// The count of the living, every 30 s, must not fall between an order and its arrival.
TEST(Barracks, OrderNobodyTwiceWheneverTheyAreSwitchedOn) {
  Yard yard(R"(<copy of="MapObjects/Barracks"/>)");
  yard.object("Barracks").EndLogic();
  yard.wait(18);
  yard.object("Barracks").StartLogic();
  yard.wait(9);
  const auto kOthers = std::make_shared<LC_Helper::UnitSpawnConfig>(
    LC_Helper::UnitSpawnConfig{LC_Helper::UnitSpawnConfig::AM_MANUL_RANK_AND_ATTRIBUTERATE, 1, 10000, FRIEND});
  for (int iLane = 0; iLane < 2; ++iLane)
    LC_UnitSpawnManager::Instance()->AddUnitSpawnTask(APPRENTICE, kOthers, 25, {10, 0, 10});
  yard.wait(15);
  EXPECT_THAT(yard.living(MILITIA, ENEMY), SizeIs(4));
}

TEST(Barracks, RespectTheLimitOfTheField) {
  Yard yard(R"(<copy of="MapObjects/Barracks"><LC_MFOFunction_SpawnUnit_Barracks m_iConfig_CD_Supply="1"/></copy>)");
  yard.framesUntil([&] { return yard.unitOf("Barracks"); });
  LC_UnitSpawnManager::Instance()->AddUnitSpawnTask(
    APPRENTICE,
    std::make_shared<LC_Helper::UnitSpawnConfig>(
      LC_Helper::UnitSpawnConfig{LC_Helper::UnitSpawnConfig::AM_MANUL_RANK_AND_ATTRIBUTERATE, 1, 10000, ENEMY}),
    348, {10, 0, 10});
  EXPECT_THAT(Arrivals(yard, 2.5f), ElementsAre(1));
  yard.wait(0.5f);
  LC_UnitSpawnManager::Instance()->Clear();
  EXPECT_THAT(Arrivals(yard, 2.5f), ElementsAre(3));
}

TEST(Cage, FreesAnApprenticeWhomAPortalTakesAway) {
  Yard yard(R"(<copy of="MapObjects/Cage"/><copy of="MapObjects/Portal" position="8 0 0"/>
    <copy of="MapObjects/Counter"><LC_MFOFunction_AddIntVariable><m_kConfig_EventSwitchList>
      <item m_kEvent="Rescued"/><item m_kEvent="Escorted"/>
    </m_kConfig_EventSwitchList></LC_MFOFunction_AddIntVariable></copy>)");
  const auto Count = [&] { return yard.battle().RuntimeVariables().GetInt("Count"); };
  yard.wait(CHECK);
  yard.unitOf("Cage")->SetHP(0);
  yard.wait(3);
  ASSERT_THAT(yard.living(APPRENTICE, FRIEND), SizeIs(1));
  EXPECT_EQ(yard.living(APPRENTICE, FRIEND)[0]->TagType(), LC_Helper::UTT_UNIT_FUNC);
  EXPECT_EQ(Count(), 1);

  const LC_Actor_Unit& kSoldier = yard.place(MILITIA, FRIEND, {8, 0, 0.5f});
  const LC_Actor_Unit& kFirst = yard.place(APPRENTICE, FRIEND, {8.4f, 0, 0});
  const LC_Actor_Unit& kSecond = yard.place(APPRENTICE, FRIEND, {7.6f, 0, 0});
  yard.wait(CHECK);
  EXPECT_TRUE(kFirst.Dead());
  EXPECT_EQ(kFirst.LastDamageSrcUnitID(), LC_Helper::SYSTEM_ID);
  yard.wait(3);
  EXPECT_FALSE(kSoldier.Dead() || kSecond.Dead());
  EXPECT_EQ(Count(), 2);
}

TEST(Circle, CountsDownWhileHeldAndUpWhileNot) {
  Yard yard("<copy of='MapObjects/Circle'><LC_MFOFunction_Occupy_ByPlayer m_iConfig_OccupyTime='20'/></copy>");
  auto& tip = *yard.find<UI_Com_MFOStateTip>("Circle/m_kConfig_UIComTip");
  const auto After = [&](int iChecks) {
    for (int i = 0; i < iChecks; ++i) {
      const std::string kBefore = tip.m_kText_ActivingLeftTime->text;
      yard.framesUntil([&] { return tip.m_kText_ActivingLeftTime->text != kBefore; }, 50);
    }
    return tip.m_kText_ActivingLeftTime->text;
  };
  yard.place(MILITIA, FRIEND, {1, 0, 0});
  LC_Actor_Unit& kFoe = yard.place(MILITIA, ENEMY, {-1, 0, 0});
  yard.wait(3);
  EXPECT_EQ(yard.stateOf("Circle"), LC_MFO::ST_WAIT_ACTIVE) << "an enemy stands in it";
  kFoe.SetHP(0);
  ASSERT_TRUE(yard.framesUntil([&] { return yard.stateOf("Circle") == LC_MFO::ST_ACTIVING; }, 50));
  EXPECT_EQ(After(19), "1");
  EXPECT_FLOAT_EQ(tip.m_kImage_ActivingFill->fill, 0.95f);
  yard.living(MILITIA, FRIEND)[0]->SetHP(0);
  EXPECT_EQ(After(5), "6");
  After(14);
  EXPECT_EQ(yard.stateOf("Circle"), LC_MFO::ST_WAIT_ACTIVE);

  yard.place(MILITIA, FRIEND, {0, 0, 1});
  yard.wait(24);
  EXPECT_EQ(yard.stateOf("Circle"), LC_MFO::ST_ACTIVED);
  EXPECT_FALSE(tip.m_kUINode->on());
  tip.Show();
  EXPECT_EQ(tip.object().scale(), (Vec3{1, 1, 1})) << "it had shrunk away";
  tip.SetData(LC_MFO::ST_ACTIVING, 0, 0);
  EXPECT_EQ(tip.m_kImage_ActivingFill->fill, 1);
}

// A tower that stands for as long as the circle is not taken.
const std::string LINKED_TOWER = R"(<copy of="MapObjects/Building" position="-2 0 4">
  <LC_MFO_Single><m_akAllFunctionList><item>#unit</item><item>#link</item></m_akAllFunctionList></LC_MFO_Single>
  <LC_MFOFunction_Visible_FixUnit m_bConfig_StateSwitch_Actived="false"/>
  <LC_MFOFunction_Linker_Single id="link" m_kConfig_RootMFO="/Yard/Battle/Circle" m_bConfig_StateSwitch_WaitActive="true"
    m_bConfig_StateSwitch_Actived="false"/>
  <copy of="Effects/Fx_MFO_Link" name="m_kConfig_LinkGfx" on="false"/>
</copy>)";

TEST(Link, ATowerFallsWithItsCircleAndTheBeamGoesOut) {
  Yard yard("<copy of='MapObjects/Circle' position='9 0 -9'/>" + LINKED_TOWER);
  const SceneObject& beam = *yard.find("Building/m_kConfig_LinkGfx");
  yard.object("Circle").SetStateType(LC_MFO::ST_ACTIVING, false);
  yard.wait(2 * CHECK);
  EXPECT_EQ(yard.stateOf("Building"), LC_MFO::ST_WAIT_ACTIVE);
  EXPECT_TRUE(beam.on());
  EXPECT_LT(distance(yard.find("m_kConfig_LinkGfx/Target")->worldPosition(), {9, 0.3f, -9}), 0.01f);
  yard.object("Circle").SetStateType(LC_MFO::ST_ACTIVED, false);
  yard.wait(CHECK);
  EXPECT_THAT(yard.living(TOWER, ENEMY), IsEmpty());
  EXPECT_FALSE(beam.on());
}

TEST(Lantern, RevealsOnceLitAndNoLongerThanItStands) {
  Yard yard("<copy of='MapObjects/Lantern'/>");
  const auto Revealers = [] { return FogOfWar::GetRevealers(FogOfWar::PLAYER_FACTION).size(); };
  yard.place(MILITIA, FRIEND, {1, 0, 0});
  const size_t iOfUnits = Revealers();
  yard.wait(3 * CHECK);
  EXPECT_EQ(Revealers(), iOfUnits + 1);
  yard.leave();
  EXPECT_EQ(Revealers(), 0u);
}

TEST(Chest, ItsDeathEffectsStartOnce) {
  Yard yard(R"(<copy of="MapObjects/Chest"><object name="m_kConfig_Avatar">
    <RD_VisibleEffect_ShowAndHideNode m_eEffectType="ET_DEAD" m_kShowNodes="Splinters"/><object name="Splinters" on="false"/>
  </object></copy>)");
  SceneObject& splinters = *yard.find("Splinters");
  yard.wait(CHECK);
  EXPECT_FALSE(splinters.on());
  yard.object("Chest").SetStateType(LC_MFO::ST_END, false);
  yard.frames(1);
  EXPECT_TRUE(splinters.on());
  splinters.switchTo(false);
  yard.wait(2);
  EXPECT_FALSE(splinters.on());
}

TEST(MapObjects, WhatTheSceneLacksIsLoggedOnceAndDoesNothing) {
  Yard yard(
    R"(<copy of="MapObjects/Circle"><LC_MFOFunction_Occupy_ByPlayer m_kConfig_OccupyArea="" m_kConfig_UIComTip=""/></copy>
    <copy of="MapObjects/Portal"><LC_MFOFunction_Visible_FixModel m_kConfig_Avatar=""/></copy>
    <copy of="MapObjects/Camp"><LC_MFOFunction_SpawnUnit_Once m_kConfig_RallyNode=""/></copy>
    <copy of="MapObjects/Ambush"><LC_MFOCondition_EnterArea m_kConfig_Area=""/></copy>)");
  yard.expectError(" has no ");
  yard.place(MILITIA, FRIEND, {});
  EXPECT_THAT(Arrivals(yard, 5), IsEmpty());
  EXPECT_THAT(yard.errors(), SizeIs(4));
}

TEST(Chest, PaysFromTheBudgetUnlessItAlwaysDrops) {
  Yard yard(R"(<copy of="MapObjects/Chest"/><copy of="MapObjects/Chest" name="Late"/>
    <copy of="MapObjects/Chest" name="Always"><LC_MFOFunction_DropChest m_bConfig_AlwaysDrop="true"/></copy>)");
  float& fBudget = yard.battle().DropChestConfig_Boss().m_fLeftCanDropPrice;
  const auto Opens = [&](const char* kName) {
    LC_DropManager::Instance()->DestroyAllDrop();
    yard.object(kName).SetStateType(LC_MFO::ST_ACTIVED, false);
    yard.wait(CHECK);
    return !Drops().empty();
  };
  EXPECT_TRUE(Opens("Chest"));
  EXPECT_THAT(fBudget, AllOf(Ge(150), Lt(200)));
  fBudget = 0;
  EXPECT_FALSE(Opens("Late"));
  EXPECT_TRUE(Opens("Always"));
  EXPECT_EQ(fBudget, 0);
  EXPECT_THAT(yard.battle().PickedReward(), IsEmpty()) << "drops that are removed are not picked";
}

TEST(Drops, FallApartHopAndPickThemselvesUp) {
  Yard yard("");
  const ContentVector kFive = UT_Helper::NewVec4Int(VT_CASH, CT_SALT, 0, 5);
  for (int iRound = 1; iRound <= 2; ++iRound) {  // the second one comes from the pool
    LC_DropHelper::DropContentInScene({2, 0, 3}, {kFive, kFive, kFive});
    std::vector<int> kCounts;
    for (const LC_Drop* kDrop : Drops()) kCounts.push_back(CountOf(kDrop->GetDropContent()));
    EXPECT_THAT(kCounts, ElementsAre(1, 1, 1, 1, 1, 1, 1, 1, 2, 5));
    EXPECT_EQ(Drops()[0]->m_uiID, 299991u + 10 * iRound);

    float fHighest = 0;
    for (int iFrame = 0; iFrame < 130; ++iFrame, yard.frames(1))
      for (const LC_Drop* kDrop : Drops()) fHighest = std::max(fHighest, kDrop->object().worldPosition().y);
    EXPECT_THAT(fHighest, AllOf(Gt(1.5f), Lt(3.3f)));
    ASSERT_THAT(Drops(), SizeIs(10));
    for (const LC_Drop* kDrop : Drops()) {
      EXPECT_NEAR(kDrop->object().worldPosition().y, 0, 0.05);
      EXPECT_THAT(distance(kDrop->object().worldPosition(), {2, 0, 3}), AllOf(Gt(0.2f), Lt(2.5f)));
    }
    yard.wait(2.4f);
    EXPECT_THAT(Drops(), IsEmpty());
    ASSERT_THAT(yard.battle().PickedReward(), SizeIs(1));
    EXPECT_EQ(CountOf(yard.battle().PickedReward()[0]), 15 * iRound);
  }
}

TEST(BuffBar, ShowsAsManyIconsAsItHasCellsOverItsOwnUnit) {
  Yard yard("");
  LC_Actor_Unit& kBuffed = yard.place(MILITIA, FRIEND, {});
  const LC_Actor_Unit& kOther = yard.place(MILITIA, FRIEND, {2, 0, 0});
  const auto Shown = [](const LC_Actor_Unit& kUnit) {
    std::vector<int> kBuffs;
    for (const auto* kCell : kUnit.object().findBelow<UI_Com_UnitBuffTitle_BuffEntry>())
      kBuffs.push_back(kCell->BuffTypeID());
    return kBuffs;
  };
  yard.wait(1);
  for (int iBuff : {500012, 500101, 500102, 500201, 500204}) kBuffed.ActiveBuff(iBuff, 0, -1, /*bForce=*/true);
  yard.wait(0.3f);
  EXPECT_THAT(Shown(kBuffed), ElementsAre(500102, 500201)) << "high morale and haste have no icon";
  EXPECT_THAT(Shown(kOther), IsEmpty());
  kBuffed.ClearAllBuff();
  yard.wait(0.3f);
  EXPECT_FALSE(kBuffed.object().findBelow<UI_Com_UnitBuffTitle>().at(0)->m_kCanvas->on());
}

TEST(MapObjects, Pictures) {
  Yard yard(R"(<copy of="MapObjects/Circle"/><copy of="MapObjects/Chest" position="-1 0 -3.5"/>
    <copy of="MapObjects/Lantern" position="-4.5 0 1"/><copy of="MapObjects/Portal" position="4 0 -3"/>
    <copy of="MapObjects/Gate" position="2.5 0 4" angles="0 45 0"/><copy of="MapObjects/Cage" position="1.5 0 -5"/>
    <copy of="MapObjects/Barracks" position="4.5 0 0.5"><LC_MFOFunction_SpawnUnit_Barracks m_iConfig_CD_Supply="20"/></copy>)" +
              LINKED_TOWER,
            Show::Offscreen);
  LC_WorldManager::Instance()->m_kGameCamera->JumpTo(Vec3{}, /*bSnap=*/true);
  yard.wait(4);
  yard.look("map_objects_waiting");
  LC_Helper::SwitchUnitAI(*yard.unitOf("Building"), /*bOpen=*/false);
  for (const Vec3 kPoint : {Vec3{0.8f, 0, -0.6f}, {-1.8f, 0, -3}, {-4, 0, 0}})
    for (LC_Actor_Unit& kUnit = yard.place(MILITIA, FRIEND, kPoint); int iBuff : {500102, 500201})
      kUnit.ActiveBuff(iBuff, 0, -1, /*bForce=*/true);
  yard.wait(4);
  yard.look("map_objects_entered");
  yard.wait(9);
  yard.battle().NotifyMFOEvent("Wave");
  yard.wait(0.5f);
  yard.look("map_objects_taken");
}

}  // namespace

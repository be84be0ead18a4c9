// When functions are on: states, events, conditions, limits and groups.
#include "maps/objects/functions/group_functions.h"
#include "maps/objects/mfo_condition.h"
#include "yard.h"

using namespace testing;

namespace {

// One object with a single function, which has these attributes and elements.
std::string Switch(const std::string& kName, const std::string& kAttributes, const std::string& kElements = "",
                   const std::string& kComponents = "") {
  return "<object name='" + kName +
         "'><LC_MFO_Single><m_akAllFunctionList><item>.</item></m_akAllFunctionList></LC_MFO_Single>" +
         "<LC_MFOFunction_FOWRevealer " + kAttributes + ">" + kElements + "</LC_MFOFunction_FOWRevealer>" +
         kComponents + "</object>";
}
const std::string WHILE_WAITING = "m_bConfig_StateSwitch_WaitActive='true' ";
const std::string IF_CONDITION = "<m_kConfig_ConditionList><item>.</item></m_kConfig_ConditionList>";

bool IsOn(Yard& yard, std::string_view kName) {
  return yard.object(kName).object().find<LC_MFOFunction>()->IsSwitchOn();
}

TEST(MapFunction, ArmsByStateOrByItsEventAndGoesOffAtOnce) {
  Yard yard(Switch("Plain", "") + Switch("Called", "", R"(<m_kConfig_EventSwitchList>
    <item m_kEvent="On" m_eSwitchType="EST_SWITCH_ON"/><item m_kEvent="Off" m_eSwitchType="EST_SWITCH_OFF"/>
    </m_kConfig_EventSwitchList>)"));
  const auto On = [&] { return std::pair(IsOn(yard, "Plain"), IsOn(yard, "Called")); };
  const auto Enter = [&](LC_MFO::StateType eState) {
    for (const char* kName : {"Plain", "Called"}) EXPECT_TRUE(yard.object(kName).SetStateType(eState, false));
  };
  yard.battle().NotifyMFOEvent("On");  // too early: it is not remembered
  yard.wait(1.1f);
  EXPECT_EQ(On(), std::pair(false, false));
  Enter(LC_MFO::ST_ACTIVED);
  EXPECT_EQ(On(), std::pair(false, false)) << "not before the next check";
  EXPECT_FALSE(yard.object("Plain").SetStateType(LC_MFO::ST_ACTIVED, false));
  yard.wait(1.1f);
  EXPECT_EQ(On(), std::pair(true, false));
  yard.object("Plain").SendMFOEvent("On");
  yard.wait(1.1f);
  EXPECT_EQ(On(), std::pair(true, true));
  yard.battle().NotifyMFOEvent("Off");
  EXPECT_EQ(On(), std::pair(true, false));
  Enter(LC_MFO::ST_END);
  EXPECT_EQ(On(), std::pair(false, false));
}

TEST(MapFunction, FollowsItsConditionUpToItsLimitAnewInEachVisit) {
  const std::string kCounted =
    "<LC_MFOCondition_CheckIntVariable m_kConfig_Variable='Seals' m_iConfig_VariableValue='2'/>";
  Yard yard(Switch("Often", WHILE_WAITING, IF_CONDITION, kCounted) +
            Switch("Once", WHILE_WAITING + "m_iConfig_SwithOnMaxCount='1'", IF_CONDITION, kCounted));
  const auto OnWith = [&](int iSeals) {
    yard.battle().RuntimeVariables().SetInt("Seals", iSeals);
    yard.wait(1.1f);
    return std::pair(IsOn(yard, "Often"), IsOn(yard, "Once"));
  };
  EXPECT_EQ(OnWith(2), std::pair(true, true));
  EXPECT_EQ(OnWith(1), std::pair(false, false));
  EXPECT_EQ(OnWith(3), std::pair(true, false));
  for (LC_MFO* kMFO : yard.battle().m_kMFOArray) kMFO->ReUse();
  yard.battle().StartObjects();
  EXPECT_EQ(OnWith(3), std::pair(true, true));

  using Check = LC_MFOCondition_CheckIntVariable;
  Check& check = *yard.object("Often").object().find<Check>();
  for (const auto& [eType, kAtOneTwoThree] : {std::pair{Check::CT_EQUAL, "010"},
                                              {Check::CT_LESS, "100"},
                                              {Check::CT_GREATER, "001"},
                                              {Check::CF_NOTEQUAL, "101"},
                                              {Check::CT_LESS_OR_EQUAL, "110"},
                                              {Check::CT_GREATER_OF_EQUAL, "011"}}) {
    check.m_eConfig_CheckType = eType;
    std::string kHolds;
    for (int iSeals : {1, 2, 3}) {
      yard.battle().RuntimeVariables().SetInt("Seals", iSeals);
      kHolds += check.CheckCondition() ? '1' : '0';
    }
    EXPECT_EQ(kHolds, kAtOneTwoThree) << check.Descript();
  }
}

TEST(MapFunction, WaitsForTheTimeInAState) {
  Yard yard(Switch("Late", WHILE_WAITING, IF_CONDITION,
                   "<LC_MFOCondition_InStateTime m_eConfig_StateType='ST_WAIT_ACTIVE' m_fConfig_StateTime='5'/>"));
  yard.wait(4.5f);
  EXPECT_FALSE(IsOn(yard, "Late"));
  yard.wait(1.6f);
  EXPECT_TRUE(IsOn(yard, "Late"));
}

TEST(MapFunction, SendsEventsUpToItsLimitToCountersThatAddTheirValue) {
  Yard yard(R"(<object name="Bell">
      <LC_MFO_Single><m_akAllFunctionList><item>.</item></m_akAllFunctionList></LC_MFO_Single>
      <LC_MFOFunction_SendEvent m_kConfig_TriggerEvent="Count" m_fConfig_SendInterval="2" m_iConfig_SendMaxCount="3"/>
    </object>
    <copy of="MapObjects/Counter"><LC_MFOFunction_AddIntVariable m_iConfig_AddValue="-2"/></copy>)");
  auto& bell = *yard.object("Bell").object().find<LC_MFOFunction>();
  const auto CountAfter = [&](float fSeconds) {
    yard.wait(fSeconds);
    return yard.battle().RuntimeVariables().GetInt("Count");
  };
  bell.ManulSwitchFunction(true);
  EXPECT_EQ(CountAfter(1.9f), 0);
  EXPECT_EQ(CountAfter(0.2f), -2);
  EXPECT_EQ(CountAfter(10), -6);
  bell.ManulSwitchFunction(false);
  bell.ManulSwitchFunction(true);
  EXPECT_EQ(CountAfter(10), -12);
  EXPECT_EQ(yard.object("Bell").SendEventMap().at("Count"), 6);
}

TEST(MapFunction, GroupsSwitchAllOrSomeByChance) {
  std::string kObjects;
  for (const std::string kKind : {"All", "Random"}) {
    const std::string kClass = "LC_MFOFunction_Group_" + kKind;
    kObjects += "<object name='" + kKind +
                "'><LC_MFO_Single><m_akAllFunctionList><item>.</item></m_akAllFunctionList></LC_MFO_Single><" + kClass +
                " " + WHILE_WAITING + (kKind == "Random" ? "m_iConfig_MaxTirggerFunctionCount='2'>" : ">") + R"(
      <m_kAllSubFunctionList>
        <item m_kFunction="#a"/><item m_kFunction="#b" m_fSwitchProb="1"/>
        <item m_kFunction="#c" m_fSwitchProb="1"/><item m_kFunction="#d" m_fSwitchProb="1"/>
      </m_kAllSubFunctionList></)" +
                kClass + R"(>
      <LC_MFOFunction_FOWRevealer id="a"/><LC_MFOFunction_FOWRevealer id="b"/>
      <LC_MFOFunction_FOWRevealer id="c"/><LC_MFOFunction_FOWRevealer id="d"/></object>)";
  }
  Yard yard(kObjects);
  const auto On = [&](const char* kName) {
    std::string kOn;
    for (const auto& kEntry : yard.object(kName).object().find<LC_MFOFunction_Group>()->m_kAllSubFunctionList)
      kOn += kEntry.m_kFunction->IsSwitchOn() ? '1' : '0';
    return kOn;
  };
  yard.wait(3);
  EXPECT_EQ(On("All"), "1111");
  EXPECT_EQ(On("Random"), "0110");
  yard.object("All").EndLogic();
  EXPECT_EQ(On("All"), "0000");
}

TEST(MapGroup, KeepsItsFixedMembersAndDrawsTheOthers) {
  Yard yard(R"(<object name="Room">
    <LC_MFO_Group m_eConfig_RaceType="URT_CREATURE_ORC"/>
    <copy of="MapObjects/Counter" name="m_kConfig_FixMFOList_0"/>
    <copy of="MapObjects/Counter" name="m_kConfig_RandomMFOList_0"/><copy of="MapObjects/Counter" name="m_kConfig_RandomMFOList_1"/>
    <copy of="MapObjects/Counter" name="m_kConfig_RandomMFOList_2"/><copy of="MapObjects/Counter" name="m_kConfig_RandomMFOList_3"/>
  </object>)");
  auto& room = dynamic_cast<LC_MFO_Group&>(yard.object("Room"));
  ASSERT_THAT(room.ActiveMFOList(), SizeIs(1)) << "no density was set";
  EXPECT_EQ(room.ActiveMFOList()[0]->CurrentStateType(), LC_MFO::ST_WAIT_ACTIVE);
  EXPECT_EQ(room.ActiveMFOList()[0]->m_eConfig_RaceType, LC_Helper::URT_CREATURE_ORC);
  yard.battle().NotifyMFOEvent("Count");
  EXPECT_EQ(yard.battle().RuntimeVariables().GetInt("Count"), 0) << "a group passes no events on";

  size_t iMembers = 0;
  for (int iVisit = 0; iVisit < 200; ++iVisit) {
    room.ReUse();
    room.SetRandomMFODensity(0.5f);
    room.InitLogic();
    iMembers += room.ActiveMFOList().size();
  }
  EXPECT_NEAR(static_cast<double>(iMembers) / 200, 3, 0.25);
}

}  // namespace

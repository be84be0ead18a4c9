// The widgets of the unit pack and the unit lab that no screen shows, on templates of their own.
#include "harness/map_screens.h"

#include "core/shared/protocol_enums.h"
#include "platform/ground/description/templates.h"
#include "ui/meta/unitlab/research_units.h"
#include "ui/meta/unitlab/sephirothic_widgets.h"
#include "ui/meta/unitpack/attribute_widgets.h"
#include "ui/meta/unitpack/food_flight.h"

namespace {

constexpr int MILITIA = 111001, BREAD = 211003, CIRCLE = 233001;

const char* const NODE = R"(<object name="Node">
  <WidgetRect extent="80 80"/> <UI_Com_SephirothicNode m_kImage_BackGround="."/> <Picture sprite="UI/Sprites/Common/plate"/>
  <object name="Paper"><WidgetRect extent="62 62"/><Picture sprite="UI/Sprites/Common/plate"/></object>
  <object name="m_kImage_NodeSymbolIcon"><WidgetRect extent="50 50"/><Picture/></object>
</object>)";

const char* const ENTRY = R"(<object name="Entry">
  <WidgetRect extent="70 70"/> <Picture sprite="UI/Sprites/Common/plate"/> <PushButton clicked="OnBtn_SelectEntry"/>
  <UI_Com_SephirothicNodeSelector_Entry m_kImage_BackGround="." m_kCom_Btn="."/>
  <object name="m_kImage_NodeSymbolIcon"><WidgetRect extent="50 50"/><Picture/></object>
</object>)";

const char* const TREE = R"(<object name="Tree">
  <WidgetRect/> <Canvas order="200"/>
  <UI_Com_SephirothicPath m_kLineColor_Light="gold">
    <m_kPartialLineConfigList>
      <item m_kNode_End="First" m_kVectorLineSegementList="0 1"/>
      <item m_kNode_Start="First" m_kNode_End="Second" m_kVectorLineSegementList="2"/>
      <item m_kNode_End="Third" m_kVectorLineSegementList="3"/>
    </m_kPartialLineConfigList>
  </UI_Com_SephirothicPath>
  <object name="m_kVectorLine">
    <WidgetRect/>
    <Line ownSpace="true" width="10">
      <points><item>-400 -100 0</item><item>-400 0 0</item><item>-300 0 0</item><item>0 0 0</item><item>300 0 0</item></points>
    </Line>
  </object>
  <object name="Start"><WidgetRect place="-400 -100 0"/><object name="m_kEffect"/></object>
  <copy of="Test/Node" name="First"><WidgetRect place="-300 0 0"/></copy>
  <copy of="Test/Node" name="Third"><WidgetRect place="300 0 0"/></copy>
  <copy of="Test/Node" name="Second">
    <copy of="UI/Common/Ring" name="m_kNode_Selector">
      <WidgetRect extent="80 80"/> <UI_Com_SephirothicNodeSelector m_kRing="."/> <PushButton clicked="OnBtn_Select"/>
      <object name="m_kUINode">
        <object name="Mask"><PushButton clicked="OnBtn_Mask"/></object>
        <object name="m_kRadialLayout">
          <copy of="Test/Entry" name="m_kCanSelectEntries_0"/> <copy of="Test/Entry" name="m_kCanSelectEntries_1"/>
          <copy of="Test/Entry" name="m_kCanSelectEntries_2"/> <copy of="Test/Entry" name="m_kCanSelectEntries_3"/>
          <copy of="Test/Entry" name="m_kCanSelectEntries_4"/> <copy of="Test/Entry" name="m_kCanSelectEntries_5"/>
          <copy of="Test/Entry" name="m_kCanSelectEntries_6"/>
        </object>
      </object>
    </copy>
  </copy>
</object>)";

const char* const SUNDRIES = R"(<object name="Sundries">
  <WidgetRect/> <Canvas order="200"/>
  <object name="Flight">
    <WidgetRect/> <FadeGroup/> <UI_Page_UnitPack_UseItemToUnit m_kCanvasGroup="." m_kCanvasGroup_Item="m_kNode_Item"/>
    <copy of="UI/Common/Emblem" name="m_kEmblem_Unit"><WidgetRect place="-240 -144 0"/></copy>
    <copy of="UI/Common/Emblem" name="m_kNode_Item"><FadeGroup/><UI_Emblem m_bBackByRace="true" m_kImage_RankBack="Rank"/></copy>
  </object>
  <copy of="UI/Common/Count" name="Badge"><WidgetRect place="0 200 0"/><UI_Com_UnitPack_UnitPropertyChange m_kImage_Back="." m_kLabel_ChangeValue="Text"/></copy>
  <copy of="UI/Common/UnitLab/Card" name="Circle">
    <WidgetRect place="300 0 0"/>
    <UI_Com_UnitLab_Research_MagicCircleItem m_kText_ItemCount="Count/Text"/>
    <copy of="UI/Common/Count"><WidgetRect place="0 -150 0"/></copy>
  </copy>
  <object name="Slot"><WidgetRect extent="80 80"/><UI_Com_UnitPack_UnitEquip m_kDraggingNode="/Ghost"/></object>
  <object name="Ghost"><WidgetRect/><UI_Com_DragNodeBase/></object>
</object>)";

struct UnhostedWidgets : testing::Test {
  MainMapRun game{
    Show::Offscreen,
    {{"Test/Node.xml", NODE}, {"Test/Entry.xml", ENTRY}, {"Test/Tree.xml", TREE}, {"Test/Sundries.xml", SUNDRIES}}};
  SceneObject& placed(const char* kTemplate) {
    game.withoutTutorials();
    return *copyObject(*load<ObjectTemplate>(kTemplate), LC_WorldManager::Instance()->m_kUINode);
  }
};

TEST_F(UnhostedWidgets, ASephirothicPathIsLitUpToItsFirstInvalidNode) {
  SceneObject& kTree = placed("Test/Tree");
  const auto kNodes = kTree.findBelow<UI_Com_SephirothicNode>();
  UI_Com_SephirothicNode &kFirst = *kNodes[0], &kThird = *kNodes[1], &kSecond = *kNodes[2];
  auto& kPath = *kTree.find<UI_Com_SephirothicPath>();
  MapScreenRun::setCash(CT_LEAD, 0);
  for (UI_Com_SephirothicNode* kNode : kNodes) kNode->Init(/*bSymbolNode*/ true);
  kFirst.SetData(4, /*bCheckResource*/ false);
  kThird.SetData(5, /*bCheckResource*/ false);
  kSecond.SetData(3, /*bCheckResource*/ true);
  kPath.Init();
  EXPECT_EQ(kSecond.GetNodeCashType(), 0);
  EXPECT_EQ(kPath.LitPartCount(), 1u);
  game.wait(2.9f);
  EXPECT_FALSE(kPath.m_kEffect->on());
  game.wait(1);
  EXPECT_TRUE(kPath.m_kEffect->on());
  EXPECT_NEAR(length(kPath.m_kEffect->position() - Vec3{100, 100, 0}), 0, 2) << "it has nearly reached the first node";

  const UI_Com_SephirothicNodeSelector& kSelector = *kSecond.m_kNode_Selector;
  game.finger.tap(kSecond.object());
  game.wait(1);
  game.look("Sephirothic_ring");
  game.finger.tap(kSelector.m_kCanSelectEntries[0]->object());
  EXPECT_TRUE(kSelector.m_kRing->IsOpen()) << "the player has no lead";
  MapScreenRun::setCash(CT_LEAD, 1);
  game.wait(0.3f);
  game.finger.tap(kSelector.m_kCanSelectEntries[0]->object());
  game.wait(0.3f);
  EXPECT_FALSE(kSelector.m_kRing->IsOpen());
  EXPECT_EQ(kSecond.GetNodeCashType(), CT_LEAD);
  EXPECT_EQ(kPath.LitPartCount(), 3u);
  game.look("Sephirothic_lit");
}

TEST_F(UnhostedWidgets, TheSundriesOfFeedingAndResearchDoTheirLittle) {
  game.wait(2);  // the curtain opens
  SceneObject& kAll = placed("Test/Sundries");
  LC_Asset_ItemPack& kItems = MapScreenRun::player().m_kAsset_ItemPack;
  auto& kFlight = *findFirstIn<UI_Page_UnitPack_UseItemToUnit>(kAll);
  auto& kCircle = *findFirstIn<UI_Com_UnitLab_Research_MagicCircleItem>(kAll);
  kItems.AddItem(CIRCLE, 2);
  kCircle.SetData(CIRCLE);
  EXPECT_EQ(kCircle.m_kText_ItemCount->text, "1/2");
  kItems.ReduceItemCount(CIRCLE, 2);
  kItems.AddItem(BREAD, 1);
  kFlight.Show(MILITIA, BREAD);
  game.wait(0.5f);
  game.look("Sundries_flight");
  game.wait(0.8f);
  EXPECT_EQ(kCircle.m_kText_ItemCount->text, "<color=red>1</color>/0");
  EXPECT_EQ(kItems.GetItemCount(BREAD), 1);
  game.wait(0.4f);
  EXPECT_EQ(kItems.GetItemCount(BREAD), 0);
  EXPECT_FALSE(kFlight.live());

  auto& kBadge = *findFirstIn<UI_Com_UnitPack_UnitPropertyChange>(kAll);
  for (const auto& [iChange, kText] : {std::pair{3, "+3"}, {-2, "-2"}, {0, "+0"}}) {
    kBadge.SetData(iChange, /*bPlayAnim*/ true);
    EXPECT_EQ(kBadge.m_kLabel_ChangeValue->text, kText);
  }
  game.wait(1.1f);
  game.look("Sundries_badge");
  EXPECT_EQ(kBadge.m_kLabel_ChangeValue->color, Color{});

  auto& kSlot = *findFirstIn<UI_Com_UnitPack_UnitEquip>(kAll);
  PointerEvent kDrop;
  handOn(kSlot, PointerEvent::Drop, kDrop);
  EXPECT_FALSE(kSlot.m_kDraggingNode->live());
}

}  // namespace

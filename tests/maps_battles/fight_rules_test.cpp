// The rules of battles, each on a plain field with only the components that it is about.
#include "battle/units/actor/actor.h"
#include "battle/units/rules/unit_spawning.h"
#include "core/scripts/lua_manager.h"
#include "core/shared/vectors.pb.h"
#include "harness/commander.h"
#include "harness/tables.h"
#include "maps/fight/challenges.h"
#include "maps/fight_components/fight_conditions.h"
#include "maps/fight_components/rate_conditions.h"
#include "maps/logic/difficult_manager.h"
#include "platform/ground/system/files.h"
#include "platform/picture/sprite.h"
#include "playerdata/commands/logic_command.h"
#include "playerdata/rules/economy.h"
#include "ui/framework/shell/top_bar.h"
#include "ui/framework/ui_helper.h"

using namespace LC_Helper;
using Logic = LC_MapLogic_FightBase;
using Condition = LC_FightConditionBase;
using Rate = LC_MapLogic_RateConditionBase;
using testing::ElementsAre;

namespace {

// Builds small battles out of text and checks the rules of a fight on them: stages and scripts,
// the troop, loot, goals, grades, actions, rebellions and challenges. A Stage holds the logic's
// attributes, further components and a Lua script; SceneOf() turns it into scene XML, and StageRun
// offers scene and script to the game under the names that its Fight asks for. Tests then change
// the battle through events, counters, spawned units and kills, let time pass, and read the
// result. A few use a real map with FightRun where the map itself matters.
constexpr int MARSH = 100001, MILITIA = 111001, APPRENTICE = 201001;
// With this as its first target a battle stays undecided for 9999 seconds, so a test can look at
// something else without a win or loss in between.
constexpr const char* NEVER_ENDS = R"(<LC_FightCondition_Time id="never" m_iTotalTime="9999"/>)";

// Tests fill the fields by position as well as by name, so their order must stay and a new field
// belongs at the end.
struct Stage {
  std::string lists{};       // attributes of the logic
  std::string components{};  // on its object
  // A script has to return a table, even an empty one; without it an error is logged and the
  // battle is not set up.
  std::string script = "return {}";
  MapLogicType kind = MT_STORY;
  int area = MARSH;
};

std::string SceneOf(const Stage& kStage) {
  const std::string kParts = R"(<LA_LuaComponent m_kLuaFileName="Test.lua"/>)" + kStage.components;
  // A story needs an area around it, which the ready map brings along. The lists go inside the
  // logic's tag, the parts beside it on the same object.
  if (kStage.kind == MT_STORY)
    return R"(<scene><copy of="Maps/Field/Area"><object name="Story"><LC_MapLogic_Story )" + kStage.lists + "/>" +
           kParts + "</object></copy></scene>";
  // Any kind other than story and push is built as an endless challenge.
  const std::string kKind = kStage.kind == MT_CHALLENGE_PUSH ? "Push" : "Endless";
  // kKind completes two class names, that of the logic and that of the action that spawns the
  // troop. m_kFightActions is already set here, and XML does not allow an attribute twice, so the
  // lists of a challenge must not name it again.
  return R"(<scene><copy of="Maps/Field/Ground"><LC_Scene_Challenge m_kSceneSize="43 10 43">
              <m_kPathGridConfig m_iSizeX="100" m_iSizeZ="100"/></LC_Scene_Challenge>
            <object name="m_kMapLogic"><LC_MapLogic_Challenge_)" +
         kKind + R"( m_kLuaComponent="." m_kFightActions="#troop" )" + kStage.lists +
         "/><LC_FightAction_SpawnMyTroop_Challenge" + kKind +
         R"( id="troop" m_kSpawnCenter="."/><object name="m_kMoveLocation" position="0 0 8"/>)" + kParts +
         "</object></copy></scene>";
}

// The player has a new game's militia.
struct StageRun : FightRun {
  // Scene and script are handed over as files, and three names belong together: Scenes/Test.xml is
  // what fight.scene asks for, and LuaScript/Test.lua is what the component in SceneOf() loads. A
  // challenge gets area 0 whatever the Stage says.
  explicit StageRun(const Stage& kStage)
    : FightRun(Show::Nothing, {{"Scenes/Test.xml", SceneOf(kStage)}, {"LuaScript/Test.lua", kStage.script}}),
      fight{.kind = kStage.kind, .area = kStage.kind == MT_STORY ? kStage.area : 0, .difficulty = 7, .scene = "Test"} {
    player().m_kAsset_Troop.AddUnitToTroop(0, 0, MILITIA);
  }
  // Tests that need the brief open, or the time before the components work, call enter()
  // themselves instead.
  void begin() {
    enter(fight);
    closeBrief();
    wait(3.6f);  // the components work
  }
  void set(std::string_view kName, int iValue) { logic().RuntimeVariables().SetInt(kName, iValue); }
  // There has to be a component of the type, as the pointer is followed at once. With several of a
  // type, such as the two EnemyWave conditions below, the tests count on getting the one written
  // first.
  template<class T> static T& part() { return *logic().object().find<T>(); }
  static LC_Actor_Unit* spawn(int iUnitTypeID, FactionType eFaction, UnitTagType eTag, Vec3 kPlace = {12, 0, 12}) {
    const UnitSpawnConfig kConfig{UnitSpawnConfig::AM_MANUL_RANK_AND_ATTRIBUTERATE, 1, 10000, eFaction, eTag};
    return SpawnUnit(iUnitTypeID, kConfig, kPlace);
  }
  Fight fight;
};

// The text becomes the body of a Lua table, and InitLogic writes each pair as an integer variable,
// so the counters stand before the conditions read them. pairs() promises no order, which does not
// matter for variables that are independent of each other.
std::string ScriptThatSets(const std::string& kVariables) {
  return "return { InitLogic = function(self) for name, value in pairs {" + kVariables +
         "} do self.HostSelf:RuntimeVariables():SetInt(name, value) end end }";
}

int Morale(int iUnitTypeID = MILITIA) {
  return FightRun::player().m_kAsset_Unit.GetUnitEntry(iUnitTypeID)->m_iUnitMorale;
}
int Counter(const char* kName) { return FightRun::player().m_kAsset_Achivement.GetVariable(kName); }

}  // namespace

// ---- Stages and the script

TEST(BattleScripts, ReachThePlayersRecordsTheRulesAndTheBattle) {
  // player and battle are Lua globals, the first set as the script loads and the second by
  // InitLogic, so lines that are run later through DoString can use them. A line also sees what
  // earlier ones have changed, so the order of the list is part of the test.
  StageRun run({R"(m_kFightConditions="#never")", NEVER_ENDS,
                "player = LC_AssetManager.Instance() "
                "return { InitLogic = function(self) battle = self.HostSelf end }"});
  run.begin();
  // Enums may be given as text or through the table of their class: 'ST_END' is read back as the
  // number 2, and a count set through SpawnConfigType.SCT_UNIT_BOSS is found again under the name
  // 'SCT_UNIT_BOSS'. Lists count from 1 in Lua.
  const std::pair<const char*, const char*> lines[] = {
    {"player.m_kAsset_Formula:DiscoverFormula(111002) return player.m_kAsset_Formula:IsDiscoverFormula(111002)",
     "true"},
    {"return player.m_kAsset_Notify:HaveNotify(LC_Asset_Notify.DataEntry('NT_NEW_UNIT', 111002))", "true"},
    {"player.m_kAsset_Troop:AddUnitToTroop(2, 0, 111002) return player.m_kAsset_Troop:HaveUnitTypeID(111002)", "true"},
    {"player.m_kAsset_Hero:AddHero(10001) return #player.m_kAsset_Hero:GetAllHeroID()", "2"},
    {"battle:SetTroopRecordStateType(111001, 'ST_END') return battle:GetTroopRecordEntry(111001).m_eStateType", "2"},
    {"local boss = LC_MapLogic_FightBase.SpawnConfigType.SCT_UNIT_BOSS "
     "battle:GetSpawnConfigDataEntry(boss, true).m_iConfig_UnitCount = 3 "
     "return battle:GetSpawnConfigDataEntry('SCT_UNIT_BOSS', false).m_iConfig_UnitCount",
     "3"},
    {"battle:AddPickedReward(UT_Helper.NewVec4Int(300, 211001, 0, 2)) return #battle:PickedReward()", "1"},
    {"return battle:GetFightConditionList()[1]:GetConditionStatus() == LC_FightConditionBase.ConditionStatus.CS_HOLD",
     "true"},
    {"return LC_AchivementManager.Instance():CurIntegralValue()", "0"},
    {"return LC_ItemHelper.CheckItemCanEatToUnit(111001, 211001)", "true"},
    {"return LC_SephirothicTree.Instance():GetSephirotNode(3).m_iNodeIndex", "3"},
  };
  run.expectError("Duplicate Add Hero");
  // The function around each line lets it hold statements before its return, and tostring makes
  // numbers and booleans comparable with one expected text.
  for (const auto& [kLine, kGiven] : lines)
    EXPECT_EQ(LA_LuaManager::Instance()
                ->DoString("return tostring((function() " + std::string(kLine) + " end)())")[0]
                .as<std::string>(),
              kGiven)
      << kLine;
}

TEST(FightStages, TheScriptSeesItsHooksInOrderAndNothingAfterTheEnd) {
  // A hook adds its name only when the string does not end in it yet, so a long row of updates
  // leaves a single Update, while a hook out of turn adds itself again. An update after the end,
  // for instance, would give InitStartUpdateEndUpdate.
  StageRun run({R"(m_kFightConditions="#never")", NEVER_ENDS, R"(
    Hooks = ""
    local script = {}
    for _, hook in ipairs { "Init", "Start", "Update", "End" } do
      script[hook .. "Logic"] = function() if Hooks:sub(-#hook) ~= hook then Hooks = Hooks .. hook end end
    end
    return script)"});
  run.begin();
  // The battle has started already; if this event started it anew, a second Start would follow the
  // Update.
  run.send(LC_GameEvent::ET_MAPLOGIC_READY);
  run.frames(5);
  EXPECT_EQ(AD_BGMManager::Instance()->CurrentBGMSceneType(), AD_BGMManager::BST_FIGHT_DAY);
  run.leave();
  // Hooks is a global of Lua, so it can still be read after the battle has been left.
  EXPECT_EQ(LA_LuaManager::Instance()->DoString("return Hooks")[0].as<std::string>(), "InitStartUpdateEnd");
  EXPECT_NE(AD_BGMManager::Instance()->CurrentBGMSceneType(), AD_BGMManager::BST_FIGHT_DAY);
}

TEST(FightStages, ABrokenScriptAndAnUnknownAreaStillLeadToTheResult) {
  StageRun run({R"(m_kFightConditions="#never")", NEVER_ENDS, "return { UpdateLogic = function() error('torn') end }",
                MT_STORY, 999});
  run.expectError("torn");
  run.expectError("Can't find WorldArea Config 999");
  run.enter(run.fight);
  run.closeBrief();
  run.frames(2);
  run.send(LC_GameEvent::ET_FIGHT_DEBUG_WIN);
  ASSERT_TRUE(run.comesToEnd());
  EXPECT_TRUE(UI_Manager::Instance()->IsShowUISystem(UI_SYSTEM_FIGHTRESULT));
  // The battle can be won, but an area without a table row is not added to the player's lands.
  EXPECT_EQ(run.player().m_kAsset_WorldArea.GetAreaEntryCount(), 0);
}

TEST(FightStages, AScriptThatCannotSetTheBattleUpWinsNothingAndLetsThePlayerRetreatForFree) {
  // The script breaks in turn while it loads, in InitLogic and in StartLogic.
  for (const char* kScript : {"error('torn')", "return { InitLogic = function() error('torn') end }",
                              "return { StartLogic = function() error('torn') end }"}) {
    SCOPED_TRACE(kScript);
    // No enemy is on the field, so KillAll could count as met at once. The battle has to stay
    // undecided because its script never set it up.
    StageRun run({R"(m_kFightConditions="#all")", R"(<LC_FightCondition_KillAll id="all"/>)", kScript});
    run.expectError("torn");
    run.expectError("Luafile need return local table");
    const int iMorale = Morale();
    run.begin();
    run.wait(1);
    EXPECT_EQ(run.logic().GetFightResult(), Logic::FR_NONE);
    // A single message shows that the broken hook is not tried again frame after frame.
    EXPECT_EQ(run.logged("torn"), 1);

    run.send(LC_GameEvent::ET_FIGHT_GIVEUP);
    ASSERT_TRUE(run.comesToEnd());
    EXPECT_TRUE(UI_Manager::Instance()->IsShowUISystem(UI_SYSTEM_FIGHTRESULT));
    EXPECT_EQ(run.player().m_kAsset_WorldArea.GetAreaEntryCount(), 0);
    // Giving up a battle that was set up costs morale, as the rebellion below shows; here the
    // value must not move.
    EXPECT_EQ(Morale(), iMorale);
    run.leave();
  }
}

TEST(FightStages, EffectsAndProjectilesFindTheirPicturesDrawnWhenTheBattleBegins) {
  FightRun run;
  run.enter(Fight::story(MARSH));
  // The handle that load() returns is one owner itself, so a count above 1 means that somebody
  // else already holds the picture.
  const auto IsHeld = [](const auto& kResource) { return kResource.use_count() > 1; };
  const auto kFiles = platform::filesIn(platform::packageFolder() + "/Data/Textures/Effects");
  // An empty folder would let the loop pass without a single check.
  ASSERT_FALSE(kFiles.empty());
  for (const auto& kFile : kFiles)
    EXPECT_TRUE(IsHeld(platform::load<platform::Texture>("Data/Textures/Effects/" + kFile.stem().string()))) << kFile;
  run.leave();
  run.wait(1);
  EXPECT_TRUE(IsHeld(platform::load<platform::Atlas>("Data/Sprites/Projectiles")));
}

TEST(FightStages, ASceneWithoutTheBattleLeadsBackToTheMainMap) {
  FightRun run;
  run.expectError("Can't Find MapLogic MT_DUNGEON");
  // The battle never begins, so enter() gives up by throwing. The game itself has to be back on
  // the main map by then.
  EXPECT_THROW(run.enter({.kind = MT_DUNGEON, .area = MARSH}), std::runtime_error);
  EXPECT_EQ(run.logged("Can't Find MapLogic"), 1);
  EXPECT_EQ(LC_SceneManager::Instance()->GetCurrentShowSceneType(), LC_SceneManager::ST_MAIN_MAP);
}

TEST(FightStages, NothingOfTheTopBarStaysInABattle) {
  FightRun run;
  run.player().m_kAsset_Tutorial.SetTutorialSwitch(LC_Asset_Tutorial::TST_MAINWORLD_UI, true);
  run.raiseTroop(2500);
  run.wait(3);
  const SceneObject& kDayAndMagicForce = run.screen<UI_Sys_TopBar>(UI_SYSTEM_TOPBAR)->m_kNode_Func->object();
  ASSERT_TRUE(kDayAndMagicForce.onInScene());
  for (const Fight& kFight : {Fight::story(MARSH), Fight::endless(), Fight::push(1)}) {
    SCOPED_TRACE(kFight.scene);
    UI_Helper::PlayUITopBarShowTypeAnim(UI_Sys_TopBar::ST_NONE, 0);  // as the confirmation does
    run.enter(kFight);
    run.closeBrief();
    EXPECT_FALSE(kDayAndMagicForce.onInScene());
    run.leave();
    run.wait(3);
    EXPECT_TRUE(kDayAndMagicForce.onInScene());
  }
}

TEST(FightStages, NobodyAppearsBehindTheResult) {
  StageRun run({});
  run.raiseTroop(30000);
  run.enter(run.fight);
  run.send(LC_GameEvent::ET_FIGHT_GIVEUP);
  run.wait(2.5f);
  // The first count includes units that are still to appear, the second those that the manager
  // has. If they were equal, nobody could come after the result and the test would show nothing.
  ASSERT_GT(GetAllAliveUnitCount(), LC_ActorManager_Unit::Instance()->GetAllUnitsCount());
  ASSERT_TRUE(run.comesToEnd());
  run.wait(1);
  EXPECT_EQ(GetAllAliveUnitCount(), 0);
}

// ---- The troop

TEST(FightTroop, MoraleGivesItsBuff) {
  StageRun run({R"(m_kFightConditions="#never")", NEVER_ENDS});
  run.begin();
  // The values go up and then back to 200, so a buff also has to give way when morale falls. At
  // 250 there is none.
  for (const auto& [iMorale, iBuff] : {std::pair{100, 500002}, {250, 0}, {300, 500011}, {400, 500012}, {200, 500001}}) {
    // ChangeUnitMorale takes a difference: from 100 to 250 it is given 150.
    run.player().m_kAsset_Unit.ChangeUnitMorale(MILITIA, iMorale - Morale());
    run.wait(5.1f);
    // The comparison is true for the expected buff alone and false for the others, so one left
    // over from the step before is found as well. With 0 expected, none may be there.
    for (int iAny : {500001, 500002, 500011, 500012})
      EXPECT_EQ(run.troop().back()->GetBuff(iAny) != nullptr, iAny == iBuff) << iMorale << " " << iAny;
  }
}

TEST(FightTroop, ADeadUnitIsLostAndCanBeBoughtBack) {
  StageRun run({R"(m_kFightConditions="#never")", NEVER_ENDS});
  run.player().m_kAsset_Cash.AddCash(CT_COIN, 1000);
  run.begin();
  const size_t iAll = run.troop().size();
  const LC_TroopRecordEntry& kRecord = *run.logic().GetTroopRecordEntry(MILITIA);
  run.kill({run.troop().front()});
  EXPECT_EQ(run.player().m_kAsset_Unit.GetUnitCount(MILITIA), iAll - 1);
  EXPECT_EQ(Morale(), 248);

  // The dead unit is bought back into the running battle, for which the coins were added above.
  // Troop and record have to be full again.
  run.send(LC_GameEvent::ET_RECRUIT_UNIT_IN_FIGHT, MILITIA);
  EXPECT_EQ(run.troop().size(), iAll);
  EXPECT_EQ(kRecord.m_iCurrentCount, kRecord.m_iMaxCount);
  run.send(LC_GameEvent::ET_FIGHT_DEBUG_WIN);
  ASSERT_TRUE(run.comesToEnd());
  EXPECT_EQ(kRecord.m_iCanRespawnCount, 1);
  // Morale stood at 248 after the death; buying back and winning together bring 5.
  EXPECT_EQ(Morale(), 253);
}

TEST(FightTroop, TheHigherTheRankOfTheDeadTheMoreMoraleFalls) {
  StageRun run({R"(m_kFightConditions="#never")", NEVER_ENDS});
  constexpr int OF_RANK_3 = 111303;
  run.player().m_kAsset_Unit.AddUnitCount(OF_RANK_3, 2);
  run.player().m_kAsset_Troop.AddUnitToTroop(1, 0, OF_RANK_3);
  run.begin();
  run.kill({run.living({.iUnitTypeID = OF_RANK_3}).front()});
  // A dead militia unit leaves 248 in the test above, so the higher rank costs 4 more.
  EXPECT_EQ(Morale(OF_RANK_3), 244);
}

TEST(FightTroop, ExperienceIsSharedByKills) {
  StageRun run({R"(m_kFightConditions="#never")", NEVER_ENDS});
  run.raiseTroop(2500);
  // Changed before the battle begins, so that the shares can be worked out from a known sum.
  editable(Tables().m_kCSVStoryDifficultConfig.GetEntryPtr(MARSH))._iVictoryAttributeEXP = 200;
  run.begin();
  const std::vector<int> kTypes = run.logic().GetAllTroopRecordUnitTypeIDList();
  for (int iKiller : {kTypes[0], kTypes[0], kTypes[1], 0})
    run.kill({run.spawn(MILITIA, FT_ENEMY_LOCAL, UTT_UNIT_TROOP)}, iKiller);
  run.send(LC_GameEvent::ET_FIGHT_DEBUG_WIN);
  ASSERT_TRUE(run.comesToEnd());
  // Four enemies die, but killer 0 is no type of the troop, so three kills share the 200 points:
  // 200 * 2 / 3 gives 133 and 200 * 1 / 3 gives 66. Fractions are cut off, and the total is the
  // sum of the shares, 199. With the fourth kill in the count the shares would be 100 and 50.
  EXPECT_EQ(run.logic().GetTroopRecordEntry(kTypes[0])->m_iRewardAttributeEXP, 133);
  EXPECT_EQ(run.logic().GetTroopRecordEntry(kTypes[1])->m_iRewardAttributeEXP, 66);
  EXPECT_EQ(run.logic().VictoryRewardAttributeEXP(), 199);
  // This counter takes in all four deaths, also the one without a killer, for which no unit entry
  // may appear.
  EXPECT_EQ(Counter("DestoryUnit111001Count"), 4);
  EXPECT_EQ(run.player().m_kAsset_Unit.GetUnitEntry(0), nullptr);
}

TEST(FightLoot, EnemiesDropWithinTheBudgetAndNotTooOften) {
  StageRun run({R"(m_kFightConditions="#never")", NEVER_ENDS});
  run.begin();
  Logic::DropChestConfig& kChest = run.logic().DropChestConfig_Creature();
  EXPECT_EQ(run.logic().DropChestConfig_Boss().m_fConfig_DropPrice, 5 * kChest.m_fConfig_DropPrice);
  // The boss's price is five times the creature's, yet what is left for it to drop begins at one
  // creature's price.
  EXPECT_EQ(run.logic().DropChestConfig_Boss().m_fLeftCanDropPrice, kChest.m_fConfig_DropPrice);
  // Starts the budget anew at 1000, with a rate at which the first death is sure to drop
  // something.
  kChest.InitConfig("Price=1000;Rate=1", kChest.m_iConfig_DropRewardConfigID, URT_CREATURE_HUMAN);
  run.kill({run.spawn(MILITIA, FT_ENEMY_LOCAL, UTT_UNIT_TROOP)});
  const float fLeft = kChest.m_fLeftCanDropPrice;
  // The first drop takes more than nothing and at most half of the budget.
  EXPECT_THAT(fLeft, testing::AllOf(testing::Ge(500), testing::Lt(1000)));
  // There is budget left, but this death follows too soon after the last drop, so nothing more is
  // taken from it.
  run.kill({run.spawn(MILITIA, FT_ENEMY_LOCAL, UTT_UNIT_TROOP)});
  run.wait(6);
  EXPECT_EQ(kChest.m_fLeftCanDropPrice, fLeft);
  // What was picked up is worth what has left the budget: with 700 left, the rewards come to 300.
  EXPECT_NEAR(ComputeVec4ListPrice(run.logic().PickedReward()), 1000 - fLeft, 0.1f);

  run.expectError("needs Price and Rate");
  // Without a Rate the whole setting is refused, so the budget is 0 and not the 1000 given.
  kChest.InitConfig("Price=1000", 201, URT_CREATURE_HUMAN);
  EXPECT_EQ(kChest.m_fLeftCanDropPrice, 0);
}

TEST(FightLoot, OfTheLastKillIsPaid) {
  StageRun run({R"(m_kFightConditions="#never")", NEVER_ENDS});
  run.begin();
  Logic::DropChestConfig& kChest = run.logic().DropChestConfig_Creature();
  kChest.InitConfig("Price=1000;Rate=1", kChest.m_iConfig_DropRewardConfigID, URT_CREATURE_HUMAN);
  run.kill({run.spawn(MILITIA, FT_ENEMY_LOCAL, UTT_UNIT_TROOP)});
  // The win follows the death without a wait in which the chest could be picked up, so its
  // contents have to be added when the battle ends.
  run.send(LC_GameEvent::ET_FIGHT_DEBUG_WIN);
  ASSERT_TRUE(run.comesToEnd());
  EXPECT_NEAR(ComputeVec4ListPrice(run.logic().PickedReward()), 1000 - kChest.m_fLeftCanDropPrice, 0.1f);
}

// ---- What the common script does for the battles

TEST(BattleScript, DecidesInTheMomentInWhichTheGoalIsMet) {
  constexpr int GROVE = 100003, FALLS = 100010, CAGE = 200005, HYDRA = 202002;
  for (const auto& [iArea, iGoal] : {std::pair{GROVE, CAGE}, {FALLS, HYDRA}}) {
    SCOPED_TRACE(iArea);
    FightRun run;
    run.raiseTroop(2500);
    run.enter(Fight::story(iArea));
    run.closeBrief();
    run.wait(5);
    run.kill(run.living({.iUnitTypeID = iGoal}));
    run.wait(0.3f);
    // The goal fell 0.3 seconds earlier. Were the win decided with a longer delay, the dead troop
    // would by now have made it a defeat.
    run.kill(run.troop());
    run.wait(0.3f);
    EXPECT_EQ(run.logic().GetFightResult(), Logic::FR_WIN);
    // The broken cage leaves one apprentice alive; the other battle has none.
    EXPECT_EQ(run.living({.iUnitTypeID = APPRENTICE}).size(), iGoal == CAGE ? 1u : 0u);
    ASSERT_TRUE(run.comesToEnd());
    EXPECT_EQ(run.logic().PickedReward().size() > 4, iGoal == HYDRA) << "her chest";
  }
}

TEST(BattleScript, SendsOneApprenticeAfterTheOtherUntilOneArrives) {
  // Each Next makes the gate spawn one apprentice and takes 1 from the count of those waiting,
  // while Escorted raises the count of successes. With three tries the count goes from 3 to 2 for
  // the apprentice that is killed and to 1 for the one that arrives, which is what the last check
  // finds.
  StageRun run(
    {R"(m_kFightConditions="#escort" m_kMFOArray="Home Waiting Portal Arrived")",
     R"(<LC_MapLogic_Story><m_kConfig_MFOEventList><item>Next</item><item>Escorted</item></m_kConfig_MFOEventList></LC_MapLogic_Story>
    <LC_FightCondition_EscortNPCToPortal id="escort"/>
    <copy of="MapObjects/Gate" name="Home">
      <LC_MFO_Single m_eConfig_FactionType="FT_FRIEND_LOCAL"/>
      <LC_MFOFunction_SpawnUnit_Once m_bConfig_AsyncSpawn="false" m_bConfig_UseFixUnitCount="true" m_iConfig_FixUnitCount="1"
        m_eConfig_UnitTagType="UTT_UNIT_FUNC" m_kConfig_SpawnConfigTypeList="SCT_UNIT_FUNCNPC">
        <m_kConfig_EventSwitchList><item m_kEvent="Next"/></m_kConfig_EventSwitchList>
      </LC_MFOFunction_SpawnUnit_Once>
    </copy>
    <copy of="MapObjects/Portal" position="0 0 4"/>
    <copy of="MapObjects/Counter" name="Waiting">
      <LC_MFOFunction_AddIntVariable m_kConfig_Variable="EscortNPCToPortal_WaitRescueNPCCount" m_iConfig_AddValue="-1">
        <m_kConfig_EventSwitchList><item m_kEvent="Next"/></m_kConfig_EventSwitchList>
      </LC_MFOFunction_AddIntVariable>
    </copy>
    <copy of="MapObjects/Counter" name="Arrived">
      <LC_MFOFunction_AddIntVariable m_kConfig_Variable="EscortNPCToPortal_SuccessCount">
        <m_kConfig_EventSwitchList><item m_kEvent="Escorted"/></m_kConfig_EventSwitchList>
      </LC_MFOFunction_AddIntVariable>
    </copy>)",
     R"(return require("Battle.lua").story { escort = { tries = 3, event = "Next" } })"});
  run.enter(run.fight);
  run.closeBrief();
  const auto Apprentices = [&] { return run.living({.iUnitTypeID = APPRENTICE}); };
  ASSERT_TRUE(run.framesUntil([&] { return !Apprentices().empty(); }));
  // The death of the first must bring the second without any event sent by the test.
  run.kill(Apprentices(), MILITIA);
  ASSERT_TRUE(run.comesToEnd(30));
  EXPECT_EQ(run.logic().GetFightResult(), Logic::FR_WIN);
  EXPECT_EQ(run.logic().RuntimeVariables().GetInt("EscortNPCToPortal_WaitRescueNPCCount"), 1);
}

TEST(BattleScript, DrivesAGroupsMembersOnceAndWaitsForAnAmbush) {
  // The camp is named twice, once by itself and once as a member of the group Rooms. Driven
  // through both it would spawn twice, so the four foes expected below would be eight.
  StageRun run({R"(m_kFightConditions="#kill" m_kMFOArray="Rooms Rooms/Camp Ambush")",
                R"(<LC_FightCondition_KillAll id="kill"/>
    <object name="Rooms" position="10 0 10"><LC_MFO_Group m_kConfig_RandomMFOList="Camp"/><copy of="MapObjects/Camp"/></object>
    <copy of="MapObjects/Ambush" position="-10 0 10"/>)",
                R"(return require("Battle.lua").story { awaits = { "Ambush" }, density = { Rooms = 1 } })"});
  run.begin();
  EXPECT_EQ(run.foes().size(), 4u);
  run.kill(run.foes());
  run.wait(5);
  // The camp is dead and KillAll has nobody left, but the script still awaits the ambush, so the
  // battle must not be won yet.
  ASSERT_EQ(run.logic().GetFightResult(), Logic::FR_NONE);
  ASSERT_TRUE(Commander(run, {.places = {{-10, 10}}}).fight(120));
  // Four from the camp and four from the ambush, none of them counted twice.
  EXPECT_EQ(Counter("KillEnemyCount"), 8);
}

// ---- Conditions

TEST(FightConditions, ACountdownRunsThroughTheBrief) {
  StageRun run(
    {R"(m_kFightConditions="#limit #never")",
     std::string(R"(<LC_FightCondition_Time id="limit" m_iTotalTime="90" m_bFailWhenTimeZero="true"/>)") + NEVER_ENDS});
  run.enter(run.fight);
  // 157 frames of 0.2 s are 31.4 s behind the open brief. With the closing and the wait after it,
  // 40 of the 90 seconds have gone, so 50 are left.
  run.frames(157, 0.2f);
  run.closeBrief();
  run.wait(3.6f);
  const auto& kLimit = run.part<LC_FightCondition_Time>();
  EXPECT_NEAR(kLimit.LeftTime(), 50, 0.2f);
  EXPECT_EQ(kLimit.GetConditionStatus(), Condition::CS_NONE);
  // The text names the full limit and does not count down with the clock.
  EXPECT_EQ(kLimit.GetBriefDescript(), "Hurry up , you have <color>01:30</color>");
  // 252 frames of 0.2 s are 50.4 s, just beyond what was left.
  run.frames(252, 0.2f);
  EXPECT_EQ(run.logic().GetFightResult(), Logic::FR_FAILURE);
}

// As second targets they decide nothing, so that one battle can hold them all.
TEST(FightConditions, EachReadsItsCounters) {
  std::string kComponents = NEVER_ENDS, kList = "#never";
  for (const std::string kKind :
       {"KillAll", "DestroyEnemyBuilding", "GuardMyBuilding", "EscortNPCToPortal", "RescueNPCFromCage", "EnemyWave"}) {
    kComponents += "<LC_FightCondition_" + kKind + " id=\"" + kKind + R"(" m_eConditionSubjectType="CST_SUBTARGET"/>)";
    kList += " #" + kKind;
  }
  // This second EnemyWave reads the same counters as the first but fails when the waves are
  // through, where the first succeeds.
  kComponents +=
    R"(<LC_FightCondition_EnemyWave id="chances" m_eConditionSubjectType="CST_SUBTARGET" m_bFailWhenFinish="true"/>)";
  kList += " #chances";
  StageRun run({"m_kFightConditions=\"" + kList + "\"", kComponents, ScriptThatSets(R"(
    EnemyUnit_WaitSpawnCount = 1, EnemyBuilding_TotalCount = 2, EnemyBuilding_LeftCount = 1, MyBuilding_TotalCount = 3,
    MyBuilding_LeftCount = 2, EnemyWave_TotalCount = 3, EnemyWave_CurrentCount = 3, EscortNPCToPortal_UnitTypeID = 201001,
    EscortNPCToPortal_SuccessTotalCount = 3, EscortNPCToPortal_SuccessCount = 1, EscortNPCToPortal_WaitRescueNPCCount = 2,
    RescueNPCFromCage_UnitTypeID = 201001, RescueNPCFromCage_SuccessTotalCount = 2, RescueNPCFromCage_SuccessCount = 1)")});
  run.begin();
  const auto Statuses = [&] {
    run.wait(0.6f);
    std::string kLetters;
    for (const auto& kCondition : run.logic().GetFightConditionList())
      kLetters += "nhsf"[kCondition->GetConditionStatus()];
    return kLetters.substr(1);
  };
  // The letters stand for KillAll, DestroyEnemyBuilding, GuardMyBuilding, EscortNPCToPortal,
  // RescueNPCFromCage, EnemyWave and chances. KillAll holds, though no enemy is there, because one
  // still waits to be spawned. The guard succeeds as long as buildings are left, here 2 of 3.
  EXPECT_EQ(Statuses(), "hhshhhn");
  EXPECT_EQ(run.part<LC_FightCondition_EnemyWave>().GetBriefDescript(), "Defeat <color=green>3</color>/3 waves enemy");

  run.spawn(APPRENTICE, FT_FRIEND_LOCAL, UTT_UNIT_FUNC, {-12, 0, 0});
  run.spawn(202001, FT_ENEMY_LOCAL, UTT_BUILDING);  // a boss holds nothing back
  for (int i = 0; i < 4; ++i) run.spawn(MILITIA, FT_ENEMY_LOCAL, i % 2 ? UTT_UNIT_ALLIANCE_1 : UTT_UNIT_ALLIANCE_5);
  for (const char* kName : {"EnemyUnit_WaitSpawnCount", "EnemyBuilding_LeftCount", "MyBuilding_LeftCount"})
    run.set(kName, 0);
  run.set("EscortNPCToPortal_WaitRescueNPCCount", 1);
  run.set("RescueNPCFromCage_SuccessCount", 2);
  run.set("EnemyWave_CurrentCount", 4);
  // With both building counters at 0 the attack succeeds and the guard fails. In the escort one
  // has arrived, one waits and one is alive on the field, so the three needed are still possible.
  // The wave counter is past its total, but the four militia keep both wave conditions on hold.
  EXPECT_EQ(Statuses(), "hsfhshh");
  // The text stops at the total of 3 although the counter stands at 4.
  EXPECT_EQ(run.part<LC_FightCondition_EnemyWave>().GetBriefDescript(), "Defeat <color=green>3</color>/3 waves enemy");

  const UnitList kWave = run.living({.iUnitTypeID = MILITIA, .iFactionType = FT_ENEMY_LOCAL});
  run.kill({kWave.front()});
  run.set("EscortNPCToPortal_WaitRescueNPCCount", 0);
  // Nobody waits any more, so one arrived and one alive make at most two of three, and the escort
  // fails. Three of the four militia are left: few enough for the waves to count as beaten, but
  // not for KillAll.
  EXPECT_EQ(Statuses(), "hsffssf");
  run.kill(run.living({.iUnitTypeID = MILITIA, .iFactionType = FT_ENEMY_LOCAL}));
  // KillAll succeeds while the boss, which was spawned with the tag of a building, still stands.
  EXPECT_EQ(Statuses(), "ssffssf");
  EXPECT_EQ(run.logic().GetFightResult(), Logic::FR_NONE);
}

// ---- Grades

TEST(FightGrades, FollowTheirStandardsAndTheWorstGivesTheStars) {
  StageRun run({R"(m_kFightConditions="#never" m_kRateConditions="#time #dead #kept #ward #types")",
                std::string(NEVER_ENDS) + R"(
    <LC_MapLogic_RateCondition_Time id="time"/><LC_MapLogic_RateCondition_Casualty id="dead" m_iConfig_StandardCasualtyCount="0"/>
    <LC_MapLogic_RateCondition_GuardBuilding id="kept"/><LC_MapLogic_RateCondition_GuardUnit id="ward"/>
    <LC_MapLogic_RateCondition_TroopCount id="types"/>)",
                ScriptThatSets("MyBuilding_TotalCount = 3, MyBuilding_LeftCount = 2, GuardUnit_UnitTypeID = 201001")});
  run.begin();
  // One death in the troop and one ward, both with the militia named as killer.
  run.kill({run.troop().front(), run.spawn(APPRENTICE, FT_FRIEND_LOCAL, UTT_UNIT_FUNC)}, MILITIA);
  LC_Actor_Unit* kThroughThePortal = run.spawn(APPRENTICE, FT_FRIEND_LOCAL, UTT_UNIT_FUNC);
  // A unit whose last damage came from SYSTEM_ID does not count as lost: the ward's grade below
  // reads 1 and not 2.
  kThroughThePortal->SetLastDamageSrcUnitID(SYSTEM_ID);
  run.kill({kThroughThePortal});
  EXPECT_EQ(run.part<Rate>().GetDescript(), "Not End");

  run.send(LC_GameEvent::ET_FIGHT_DEBUG_WIN);
  std::vector<std::string> kGrades;
  for (const auto& kRate : run.logic().GetRateConditionList())
    kGrades.push_back("-CBAS"[kRate->GetRateType()] + kRate->GetDescript());
  EXPECT_THAT(kGrades, ElementsAre("S00:08", "A1", "A2/3", "A1", "S1"));
  // The worst of the five grades is A, and A gives two stars.
  EXPECT_EQ(run.logic().GetVictoryRateStar(), 2);

  run.kill({run.troop().front()}, MILITIA);
  const auto& kDead = run.part<LC_MapLogic_RateCondition_Casualty>();
  EXPECT_EQ(kDead.GetDescript(), "2") << "as the list of the lost will say";
  EXPECT_EQ(kDead.GetRateType(), Rate::RT_A) << "the victory was graded";

  Rate& kTime = run.part<Rate>();
  // The limits fit 0.7, 1 and 1.3 times a standard of 180 seconds, which are 126, 180 and 234. The
  // times have to rise from row to row, as the clock runs on in the same battle.
  for (const auto& [fSeconds, eGrade] :
       {std::pair{125.9f, Rate::RT_S}, {126.1f, Rate::RT_A}, {180.1f, Rate::RT_B}, {234.1f, Rate::RT_C}}) {
    while (run.logic().GetMapLogicRunTime() < fSeconds - 0.5f) run.frames(1, 0.3f);
    while (run.logic().GetMapLogicRunTime() < fSeconds) run.frames(1);
    // The battle was graded when it was won, so the grade is worked out again by hand for each new
    // time.
    kTime.EndCondition();
    EXPECT_EQ(kTime.GetRateType(), eGrade) << fSeconds;
  }
}

TEST(FightGrades, GiveAStarAtTheLeast) {
  // The win comes after about 8 seconds, as the test above reads it. Against a standard of 60 that
  // is a ratio of 0.13 and an S, against 10 it is 0.8 and an A, against 7 it is 1.14 and a B,
  // against 4 it is 2 and a C.
  for (const auto& [iStandardTime, iStars] : {std::pair{60, 3}, {10, 2}, {7, 2}, {4, 1}}) {  // S, A, B, C
    SCOPED_TRACE(iStandardTime);
    StageRun run({R"(m_kFightConditions="#never" m_kRateConditions="#time")",
                  std::string(NEVER_ENDS) + R"(<LC_MapLogic_RateCondition_Time id="time" m_iConfig_StandardTime=")" +
                    std::to_string(iStandardTime) + R"("/>)"});
    run.begin();
    run.send(LC_GameEvent::ET_FIGHT_DEBUG_WIN);
    EXPECT_EQ(run.logic().GetVictoryRateStar(), iStars) << run.part<Rate>().GetDescript();
  }
}

// ---- Actions

TEST(FightActions, EnemiesAreSentAtTheTroopFromAfar) {
  for (const char* kAction : {R"(<LC_FightAction_ModifyUnitScanDistance id="act" m_fAdditionScanDistance="30"/>)",
                              R"(<LC_FightAction_SeduceEnemy id="act" m_bUnitSeduce="true"/>)",
                              R"(<LC_FightAction_SeduceEnemy id="act" m_bUnitSeduce="true" m_fSeduceRate="0"/>)"}) {
    StageRun run({R"(m_kFightConditions="#never" m_kFightActions="Start #act")", std::string(NEVER_ENDS) + kAction});
    run.begin();
    const LC_Actor_Unit* kEnemy = run.spawn(MILITIA, FT_ENEMY_LOCAL, UTT_UNIT_TROOP, {0, 0, 10});
    // The enemy starts at z = 10 and has to walk past z = -5, so a few steps of its own do not
    // count as coming.
    const bool bCame = run.framesUntil([&] { return kEnemy->Position().z < -5; }, 45 * 40);
    // The last action alone ends in "0"/>, since the 30 of the first has a 3 between the quote and
    // the zero. With a rate of 0 nobody is seduced, and the enemy has to stay away.
    EXPECT_EQ(bCame, !std::string_view(kAction).ends_with(R"("0"/>)")) << kAction;
  }
}

// ---- Story and rebellion

TEST(StoryBattle, ANewPlayersMilitiaFreeSaltmarshGate) {
  FightRun run;
  run.player().m_kAsset_Troop.AddUnitToTroop(0, 0, MILITIA);
  // Read before the battle, since the win adds to it.
  const int iForceBefore = run.player().m_kAsset_WorldArea.WorldMagicForce();
  run.enter(Fight::story(MARSH));
  run.closeBrief();
  ASSERT_TRUE(Commander(run).fight());
  ASSERT_TRUE(run.comesToEnd());
  const Logic& kLogic = run.logic();
  ASSERT_EQ(kLogic.GetFightResult(), Logic::FR_WIN);
  std::cout << "won after " << kLogic.GetMapLogicRunTime() << " s, "
            << kLogic.GetTroopRecordEntry(MILITIA)->m_iDeadInAction << " of "
            << kLogic.GetTroopRecordEntry(MILITIA)->m_iMaxCount << " dead\n";

  const auto& kPay = *Tables().m_kCSVStoryDifficultConfig.GetEntryPtr(MARSH);
  int iCash = 0;
  for (const ContentVector& kCash : kLogic.VictoryBaseCashReward()) iCash += kCash->w();
  // The cash comes to a quarter of the row's price or up to 2 more: a price of 400 would give 100
  // to 102.
  EXPECT_THAT(iCash, testing::AllOf(testing::Ge(kPay._iPrice / 4), testing::Le(kPay._iPrice / 4 + 2)));
  EXPECT_TRUE(run.player().m_kAsset_Formula.IsDiscoverFormula(111002));
  EXPECT_EQ(kLogic.VictoryRewardAttributeEXP(), kPay._iVictoryAttributeEXP);
  EXPECT_EQ(kLogic.VictoryRewardHeroEXP(), kPay._iVictoryHeroEXP);
  EXPECT_EQ(run.player().m_kAsset_WorldArea.WorldMagicForce(), iForceBefore + kPay._iGiveMagicForce);
}

TEST(StoryBattle, IsPaidThoughThePlayerClosesTheGameAtTheWordVictory) {
  for (const Fight& kFight : {Fight::story(MARSH), Fight::dungeon(1)}) {
    SCOPED_TRACE(kFight.kind);
    FightRun run;
    run.raiseTroop(2500);
    run.enter(kFight);
    run.closeBrief();
    const uint64_t ullCoins = run.player().m_kAsset_Cash.GetCash(CT_COIN);
    run.logic().AddPickedReward(UT_Helper::NewVec4Int(VT_CASH, CT_COIN, 0, 77));
    run.send(LC_GameEvent::ET_FIGHT_DEBUG_WIN);
    run.wait(1);
    // The game is closed one second after the win, without waiting for the end or leaving, so the
    // reward must have been saved with the decision itself.
    run.restart();
    ASSERT_TRUE(run.framesUntil([] { return GameMain::Instance() && GameMain::Instance()->GameInit(); }));
    // At least this much, because the battle's own pay may come on top of the 77.
    EXPECT_GE(run.player().m_kAsset_Cash.GetCash(CT_COIN), ullCoins + 77);
    EXPECT_EQ(run.player().m_kAsset_WorldArea.GetAreaEntry(MARSH) != nullptr, kFight.kind == MT_STORY);
  }
}

TEST(Rebellion, ComesBackTheSameUntilItIsPutDown) {
  FightRun run;
  run.player().m_kAsset_Troop.AddUnitToTroop(0, 0, MILITIA);
  const Fight kFight = Fight::rebellion(MARSH, 2, 15);
  run.enter(kFight);
  const auto kArea = run.player().m_kAsset_WorldArea.GetAreaEntry(MARSH);
  // A copy, since kArea is the player's live record and changes with the next tries.
  const LC_Asset_WorldArea::DataEntry kFirstTry = *kArea;
  EXPECT_FLOAT_EQ(kArea->m_fRebelAdditionDifficultRate, 0.7f);
  EXPECT_GT(kArea->m_iRebelRandomUnitTypeID_3, 0);
  run.send(LC_GameEvent::ET_FIGHT_GIVEUP);
  // The second event must change nothing: one desertion is counted, and morale is taken once.
  run.send(LC_GameEvent::ET_FIGHT_GIVEUP);
  ASSERT_TRUE(run.comesToEnd());
  EXPECT_EQ(Counter("DeserterCount"), 1);
  EXPECT_EQ(Morale(), 240);
  run.leave();

  run.enter(kFight);
  EXPECT_EQ(run.logic().m_iMapLogicID, 2);
  // Entering is what counts as a try, so this is 2 already, while the logic, the step and the
  // drawn unit type are those of the first visit.
  EXPECT_EQ(kArea->m_iRebelRetryCount, 2);
  EXPECT_EQ(kArea->m_iRebelDifficultConfigID, 15);
  EXPECT_EQ(kArea->m_iRebelRandomUnitTypeID_3, kFirstTry.m_iRebelRandomUnitTypeID_3);
  run.leave();

  // The logic that it remembers is gone.
  kArea->m_iRebelRandomMapLogicID = 77;
  // No logic has the ID 77, so another has to be chosen and its ID written back into the record.
  run.enter(kFight);
  EXPECT_EQ(kArea->m_iRebelRandomMapLogicID, run.logic().m_iMapLogicID);
  run.send(LC_GameEvent::ET_FIGHT_DEBUG_WIN);
  ASSERT_TRUE(run.comesToEnd());
  EXPECT_FALSE(kArea->m_bIsRebel);
  EXPECT_EQ(kArea->m_iRebelRetryCount, 0);
  EXPECT_EQ(run.logic().VictoryRewardHeroEXP(), Tables().m_kCSVRebelDifficultConfig.GetEntryPtr(15)->_iVictoryHeroEXP);
  EXPECT_EQ(Counter("SingleTroopVectoryCount"), 0);
}

TEST(Rebellion, HasThreeTypesOfEveryRaceAtEveryStep) {
  FightRun run;
  // The check itself is in Lua: 6 races at 30 steps make 180 draws of three types each. A failed
  // assert ends up in the log, so the list of errors has to be empty at the end for the test to
  // mean anything.
  LA_LuaManager::Instance()->DoString(R"(
    local Battle, tables = require("Battle.lua"), LC_DBManager.Instance()
    for race = 1, 6 do
      for step = 1, 30 do
        local types = Battle.drawTypes(race, tables.m_kCSVRebelDifficultConfig:GetEntryPtr(step), false)
        assert(#types == 3)
        for _, id in ipairs(types) do
          local unit = tables.m_kCSVUnitConfig:GetEntryPtr(id)
          assert(unit._iRaceType == race and unit._iMoveMode == 2, id)
        end
      end
    end)");
  EXPECT_THAT(run.errors(), testing::IsEmpty());
}

TEST(DifficultyLadder, GivesTheFirstStepThatIsStrongEnough) {
  FightRun run;
  const LC_MapLogicDifficultManager& kLadders = *LC_MapLogicDifficultManager::Instance();
  // A step reaches up to and including its own strength: 2500 still gives 1, and 2501 gives 2. A
  // strength of 0 gets the first step, and 70000 gets step 30.
  for (const auto& [iStrength, iStep] : {std::pair{0, 1}, {2500, 1}, {2501, 2}, {70000, 30}})
    EXPECT_EQ(kLadders.ComputeDifficultIDByMC(MT_REBEL, iStrength), iStep);
  EXPECT_EQ(kLadders.ComputeDifficultIDByMC(MT_DUNGEON, 3137), 2);
  // A manager made on the spot has no ladder yet and gives 0, which is no step. The same answer
  // comes for a story, whose kind has no ladder at all.
  EXPECT_EQ(LC_MapLogicDifficultManager().ComputeDifficultIDByMC(MT_REBEL, 1), 0);
  run.expectError("MapLogic Not Support Dynamic Difficult MT_STORY");
  EXPECT_EQ(kLadders.ComputeDifficultIDByMC(MT_STORY, 1), 0);
}

// ---- Challenges

namespace {
// An endless challenge has no level until one is loaded, so the script loads level 1 at its start.
// If that does not happen, the level stays 0, for which there is no row.
const Stage ENDLESS{R"(m_kFightConditions="#goal")", R"(<LC_FightCondition_ChallengeEndless id="goal"/>)",
                    "return { StartLogic = function(self) self.HostSelf:ReloadDifficultConfig(1) end }",
                    MT_CHALLENGE_ENDLESS};
}

TEST(EndlessChallenge, SixTypesFightAndTheOthersFollowToTheLast) {
  StageRun run(ENDLESS);
  const int kTypes[] = {111001, 111002, 111003, 112001, 112002, 113001, 114001, 115001};
  for (int i = 0; i < 8; ++i) run.player().m_kAsset_Challenge.SetChallengeEndlss_FightUnitTypeID(i, kTypes[i]);
  run.begin();
  run.wait(5);
  // Eight types are chosen and six of them fight at once; the other two wait.
  EXPECT_EQ(run.logic().GetTroopRecordCountByStateType(LC_TroopRecordEntry::ST_ACTIVE), 6);
  run.kill(run.living({.iUnitTypeID = kTypes[0]}));
  run.wait(1.05f);
  // The type that has died out makes room for one other, so the seventh moves up while the eighth
  // stays idle.
  EXPECT_EQ(run.logic().GetTroopRecordEntry(kTypes[6])->m_eStateType, LC_TroopRecordEntry::ST_ACTIVE);
  EXPECT_EQ(run.logic().GetTroopRecordEntry(kTypes[7])->m_eStateType, LC_TroopRecordEntry::ST_IDLE);

  // Each is killed as it appears, so the field is empty again and again.
  run.kill({run.spawn(MILITIA, FT_ENEMY_LOCAL, UTT_UNIT_TROOP), run.spawn(200003, FT_ENEMY_LOCAL, UTT_BUILDING)});
  // The comma first kills whoever has appeared and then asks for the result. Once the eighth type
  // is gone the challenge is over, and that counts as a win.
  ASSERT_TRUE(run.framesUntil([&] { return run.kill(run.troop()), run.logic().GetFightResult() == Logic::FR_WIN; }));
  EXPECT_EQ(run.logic().GetTroopRecordCountByStateType(LC_TroopRecordEntry::ST_END), 8);
  ASSERT_TRUE(run.comesToEnd());
  EXPECT_EQ(run.player().m_kAsset_Challenge.m_ullChallengeEndless_MaxScore, 1u);
  // The militia died out in the challenge, yet the player still owns some.
  EXPECT_GT(run.player().m_kAsset_Unit.GetUnitCount(MILITIA), 0u);
}

TEST(EndlessChallenge, IsWonBeyondItsLastLevel) {
  StageRun run(ENDLESS);
  run.raiseTroop(2500);
  run.begin();
  const int iTickets = run.player().m_kAsset_Challenge.m_iTicket_Endless;
  const uint64_t ullCoins = run.player().m_kAsset_Cash.GetCash(CT_CHALLENGE_COIN);
  auto& kEndless = run.part<LC_MapLogic_Challenge_Endless>();
  // The last level is 30. Asking for 31 wins the challenge and leaves DifficultID() at 30, so the
  // pay comes from that row.
  kEndless.ReloadDifficultConfig(31);
  ASSERT_TRUE(run.comesToEnd());
  // The challenge is over, so this must neither pay again nor take a second ticket.
  run.send(LC_GameEvent::ET_FIGHT_GIVEUP);
  run.wait(4);
  EXPECT_EQ(kEndless.DifficultID(), 30);
  const int iPay = Tables().m_kCSVChallengeEndlssConfig.GetEntryPtr(30)->_iVictoryRewardChallengeCoin;
  EXPECT_EQ(run.player().m_kAsset_Cash.GetCash(CT_CHALLENGE_COIN), ullCoins + static_cast<uint64_t>(iPay));
  EXPECT_EQ(run.player().m_kAsset_Challenge.m_iTicket_Endless, iTickets - 1);
}

TEST(Challenges, ThatCannotBeSetUpCostNoTicket) {
  for (const MapLogicType eKind : {MT_CHALLENGE_ENDLESS, MT_CHALLENGE_PUSH}) {
    SCOPED_TRACE(eKind);
    StageRun run({.script = "return { InitLogic = function() error('torn') end }", .kind = eKind});
    run.expectError("torn");
    run.expectError("Can't Find Challenge Endless Difficult Config 0");
    run.raiseTroop(2500);
    const LC_Asset_Challenge& kChallenges = run.player().m_kAsset_Challenge;
    // The pair copies both counts before anything is entered. The command for the push challenge
    // comes after it, so a ticket taken there would show too.
    const std::pair kTickets(kChallenges.m_iTicket_Endless, kChallenges.m_iTicket_Push);
    if (eKind == MT_CHALLENGE_PUSH) LC_LogicCommand::Command_EnterChallenge_Push();
    run.begin();
    run.send(LC_GameEvent::ET_FIGHT_GIVEUP);
    ASSERT_TRUE(run.comesToEnd());
    EXPECT_TRUE(UI_Manager::Instance()->IsShowUISystem(UI_SYSTEM_FIGHTRESULT));
    EXPECT_EQ(std::pair(kChallenges.m_iTicket_Endless, kChallenges.m_iTicket_Push), kTickets);
  }
}

TEST(PushChallenge, MoneyComesWithTimeBuysUnitsAndAWinRecordsTheLevel) {
  constexpr int OF_RANK_3 = 111303;
  StageRun run(
    {R"(m_kFightConditions="#goal")", R"(<LC_FightCondition_ChallengePush id="goal"/>)",
     ScriptThatSets(
       "EnemyBuilding_TotalCount = 1, EnemyBuilding_LeftCount = 1, MyBuilding_TotalCount = 1, MyBuilding_LeftCount = 1"),
     MT_CHALLENGE_PUSH});
  run.enter(run.fight);
  // This is the one type chosen, so an order for militia can later be refused for that reason
  // alone.
  run.player().m_kAsset_Challenge.SetChallengePush_FightUnitTypeID(0, OF_RANK_3);
  run.wait(8);
  run.closeBrief();
  run.frames(2);
  auto& kPush = run.part<LC_MapLogic_Challenge_Push>();
  EXPECT_EQ(kPush.Money(), 5);
  // The money of 5 is not enough for this unit, so the order brings nobody onto the field.
  run.send(LC_GameEvent::ET_CHALLENGE_PUSH_BUY_UNIT, OF_RANK_3);
  EXPECT_TRUE(run.troop().empty());

  run.wait(3);
  run.send(LC_GameEvent::ET_CHALLENGE_PUSH_BUY_UNIT, MILITIA);  // not chosen
  run.send(LC_GameEvent::ET_CHALLENGE_PUSH_BUY_UNIT, OF_RANK_3);
  // One order was refused and one filled, so the money has gone down for the bought unit alone.
  EXPECT_EQ(kPush.Money(), 4);
  ASSERT_EQ(run.troop().size(), 1u);
  run.wait(6);
  // SceneOf() puts m_kMoveLocation at z = 8, so a unit beyond 5 is well on its way there.
  EXPECT_GT(run.troop().front()->Position().z, 5) << "it sets out by itself";

  // The counter alone decides the challenge; no building has to fall on the field. The level then
  // recorded is the difficulty 7 that StageRun gives to its fight.
  run.set("EnemyBuilding_LeftCount", 0);
  run.wait(0.3f);
  EXPECT_EQ(run.player().m_kAsset_Challenge.m_iChallengePush_MaxLevel, 7);
  EXPECT_TRUE(UI_Manager::Instance()->IsShowUISystem(UI_SYSTEM_FIGHTRESULT));
}

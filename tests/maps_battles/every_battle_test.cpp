// Every listed battle is won, lost and given up, and its field is read and looked at.
#include "battle/units/actor/actor.h"
#include "battle/units/rules/unit_spawning.h"
#include "battle_list.h"
#include "core/shared/vectors.pb.h"
#include "core/tables/game_data.h"
#include "maps/fight_components/fight_conditions.h"
#include "maps/objects/functions/event_functions.h"
#include "maps/scenes/battle_scenes.h"
#include "playerdata/rules/rewards.h"
#include "reach.h"
#include "ui/battle/hud/condition_brief.h"
#include "ui/battle/hud/condition_counters.h"

#include <set>

using namespace LC_Helper;
using Logic = LC_MapLogic_FightBase;

namespace {

// Plays each entry of the battle list in four ways: won by a Commander with that entry's orders,
// lost by killing the player's units, given up, and inspected for its goals, events and ground.
// Belongings are counted before the fight and after leaving, and the difference has to match what
// the result listed plus the fixed reward. Kinds of battle end differently, so isChallenge() and
// the area choose the expected outcome. Further tests look at single battles, at the list itself
// and at whether the available pieces are used. enter() raises the troop first, because the battle
// is begun with it.
struct EveryBattle : testing::TestWithParam<ListedBattle> {
  const Fight& fight = GetParam().fight;
  // These two kinds end by other rules: giving up counts as a win, and the units lost there stay
  // in the player's troop.
  bool isChallenge() const { return fight.kind == MT_CHALLENGE_ENDLESS || fight.kind == MT_CHALLENGE_PUSH; }

  void enter(FightRun& run) const {
    run.raiseTroop(fight.strength());
    run.enter(fight);
  }
  // Whether the player has the area in peace.
  bool isFree() const {
    // An area that the player never had gives no entry and is not free; neither is one in revolt.
    const auto kArea = FightRun::player().m_kAsset_WorldArea.GetAreaEntry(fight.area);
    return kArea && !kArea->m_bIsRebel;
  }
};

// What a battle may pay, by kind and type.
using Belongings = std::map<std::pair<int, int>, int64_t>;

Belongings OwnedNow() {
  // Each table row gets an entry, also with a count of 0, so two snapshots have the same keys and
  // can be compared whole.
  Belongings kOwned;
  for (const auto& kRow : Tables().m_kCSVCashConfig)
    kOwned[{VT_CASH, kRow._iID}] = static_cast<int64_t>(FightRun::player().m_kAsset_Cash.GetCash(kRow._iID));
  for (const auto& kRow : Tables().m_kCSVItemConfig)
    kOwned[{VT_ITEM, kRow._iID}] = FightRun::player().m_kAsset_ItemPack.GetItemCount(kRow._iID);
  return kOwned;
}

Belongings With(Belongings kOwned, const ContentList& kRewards) {
  // x is the kind, y the ID and w the amount, so two rewards with the same kind and ID add up. A
  // reward that is neither cash nor item would create a key that OwnedNow() never has, and the
  // comparison would fail; that is why FixedRewardOf() filters.
  for (const ContentVector& kReward : kRewards) kOwned[{kReward->x(), kReward->y()}] += kReward->w();
  return kOwned;
}

// The result does not list it. Formulas are no belongings.
ContentList FixedRewardOf(const Fight& kFight) {
  if (kFight.kind != MT_STORY) return {};
  // The area's ID is also the ID of its row, and a story area must have one.
  const auto* kRow = Tables().m_kCSVStoryDifficultConfig.GetEntryPtr(kFight.area);
  ContentList kRewards = ParseOptionalContents(kRow->_kVictoryFixReward);
  std::erase_if(kRewards,
                [](const ContentVector& kReward) { return kReward->x() != VT_CASH && kReward->x() != VT_ITEM; });
  return kRewards;
}

void ExpectEmptyMainMap(FightRun& run) {
  run.leave();
  run.wait(1);
  EXPECT_EQ(GetAllAliveUnitCount(), 0);
  for (UIType eScreen :
       {UI_SYSTEM_FIGHTTROOP, UI_SYSTEM_RADERMAP, UI_SYSTEM_MAPLOGIC, UI_SYSTEM_FIGHTRESULT, UI_SYSTEM_FIGHTHERO})
    EXPECT_FALSE(UI_Manager::Instance()->IsShowUISystem(eScreen)) << eScreen;
}

// All that the map objects of a battle send or wait for.
std::set<std::string> EventsUsedIn(const Logic& kLogic) {
  std::set<std::string> kEvents;
  // Objects that are off count too: they may be switched on during the battle, and their events
  // have to be declared like the others.
  for (LC_MFOFunction* kFunction : kLogic.object().findBelow<LC_MFOFunction>(/*alsoOff=*/true)) {
    for (const auto& kAwaited : kFunction->m_kConfig_EventSwitchList) kEvents.insert(kAwaited.m_kEvent);
    if (const auto* kSender = dynamic_cast<LC_MFOFunction_SendEvent*>(kFunction))
      kEvents.insert(kSender->m_kConfig_TriggerEvent);
    if (const auto* kPortal = dynamic_cast<LC_MFOFunction_Portal*>(kFunction))
      kEvents.insert(kPortal->m_kConfig_SendEvent);
  }
  return kEvents;
}

std::vector<int> RebellionsOf(const Logic& kLogic) {
  std::vector<int> kIDs;
  // The rebellions stand beside the story logic under one area, so the way goes up to the area
  // first; the logic passed in has to lie in one. The IDs keep the order of the list.
  for (const auto& kOther : kLogic.object().findAbove<LC_Scene_WorldArea>()->m_kMapLogicList)
    if (kOther->m_eMapLogicType == MT_REBEL) kIDs.push_back(kOther->m_iMapLogicID);
  return kIDs;
}

std::vector<UI_Com_MapLogic_FightConditionBrief_Entry*> GoalsOnTheSheet() {
  const SceneObject& kHud = UI_Manager::Instance()->GetUISystem(UI_SYSTEM_MAPLOGIC)->object();
  return kHud.findBelow<UI_Com_MapLogic_FightConditionBrief_Entry>();
}

void ExpectBriefThatTellsHowMany(const Logic& kLogic) {
  EXPECT_EQ(GoalsOnTheSheet().size(), kLogic.GetFightConditionList().size());
  // A total that nobody has set would read as 0, as in (0/0), while (0/3) passes.
  for (const auto* kEntry : GoalsOnTheSheet())
    EXPECT_THAT(kEntry->m_kText_Descript->text, testing::Not(testing::HasSubstr("/0")));
}

// Also in its corner, where the sheet is small.
void ExpectGoalsThatCanBeRead() {
  constexpr float LEAST_LETTERS = 12;  // on the screen
  for (const auto* kEntry : GoalsOnTheSheet()) {
    const Label& kText = *kEntry->m_kText_Descript;
    const Mat4& kPlace = kText.object().worldMatrix();
    // The distance between the two mapped points is the length of one label unit after all
    // scaling: letters of size 24 at a scale of 0.5 come to 12, just enough. The 0.01 leaves room
    // for rounding.
    EXPECT_GE(kText.size * length(kPlace.point({0, 1, 0}) - kPlace.point({})), LEAST_LETTERS - 0.01f) << kText.text;
    EXPECT_LE(kText.preferredHeight(), rectOf(kText.object())->size().y) << kText.text;
  }
}

}  // namespace

TEST_P(EveryBattle, IsWonAndPaysOnceWhatItShows) {
  FightRun run;
  enter(run);
  const Belongings kBefore = OwnedNow();
  const auto uiTroop = run.player().m_kAsset_Troop.GetUnitCountInTroop();
  run.closeBrief();
  ASSERT_TRUE(Commander(run, GetParam().orders).fight()) << "not decided in time; who is still there is listed above";
  ASSERT_EQ(run.logic().GetFightResult(), Logic::FR_WIN);
  std::cout << "won after " << run.logic().GetMapLogicRunTime() << " s with " << run.logic().GetVictoryRateStar()
            << " stars and " << run.player().m_kAsset_Troop.GetUnitCountInTroop() << " of " << uiTroop << " units\n";

  ASSERT_TRUE(run.comesToEnd());
  const Logic& kLogic = run.logic();
  // The sum is made from the earlier belongings, the fixed reward and the three lists of the
  // result, and it is made before leaving, while the logic can still be asked.
  Belongings kPaid = With(kBefore, FixedRewardOf(fight));
  for (const ContentList& kShown : {kLogic.PickedReward(), kLogic.VictoryBaseCashReward(), kLogic.VictoryOtherReward()})
    kPaid = With(kPaid, kShown);
  EXPECT_TRUE(UI_Manager::Instance()->IsShowUISystem(UI_SYSTEM_FIGHTRESULT));
  // A battle with area 0, such as a challenge, has no land to free.
  EXPECT_EQ(isFree(), fight.area != 0);

  // Nothing decides it a second time.
  run.send(LC_GameEvent::ET_FIGHT_GIVEUP);
  // Both events come after the decision. Either could turn the result or pay again, and the
  // comparison after leaving would show it.
  run.send(LC_GameEvent::ET_FIGHT_DEBUG_WIN);
  run.wait(6);
  EXPECT_EQ(kLogic.GetFightResult(), Logic::FR_WIN);
  ExpectEmptyMainMap(run);
  EXPECT_EQ(OwnedNow(), kPaid);

  // The restarted game has just its save to go by, so pay and freed land must be written there and
  // must not be given anew on loading.
  run.restart();
  ASSERT_TRUE(run.comesTo(LC_SceneManager::ST_LOGIN));
  EXPECT_EQ(OwnedNow(), kPaid);
  EXPECT_EQ(isFree(), fight.area != 0);
}

TEST_P(EveryBattle, IsLostWithThePlayersLastUnit) {
  FightRun run;
  enter(run);
  const Belongings kBefore = OwnedNow();
  const auto uiTroop = run.player().m_kAsset_Troop.GetUnitCountInTroop();
  run.closeBrief();
  // The killing is repeated until there is a result, as more units may arrive after the first
  // blow. In a challenge all friendly units die, not just the troop.
  const auto Massacre = [&] {
    run.kill(isChallenge() ? run.living({.iFactionGroupType = FGT_FRIEND}) : run.troop());
    return run.logic().GetFightResult() != Logic::FR_NONE;
  };
  ASSERT_TRUE(run.framesUntil(Massacre, 45 * 60));
  ASSERT_TRUE(run.comesToEnd());
  EXPECT_TRUE(UI_Manager::Instance()->IsShowUISystem(UI_SYSTEM_FIGHTRESULT));
  EXPECT_EQ(run.player().m_kAsset_Troop.GetUnitCountInTroop(), isChallenge() ? uiTroop : 0);
  // An endless challenge can end as a win with pay when its last unit falls, so result and
  // belongings are left out for it.
  if (fight.kind != MT_CHALLENGE_ENDLESS) {
    EXPECT_EQ(run.logic().GetFightResult(), Logic::FR_FAILURE);
    EXPECT_EQ(OwnedNow(), kBefore);
  }
  EXPECT_FALSE(isFree());
  ExpectEmptyMainMap(run);
}

TEST_P(EveryBattle, IsNotWonByStandingAboutAndCanBeGivenUp) {
  FightRun run;
  enter(run);
  const Belongings kBefore = OwnedNow();
  run.closeBrief();
  // Doing nothing may lose the battle, which is allowed here, but it must not win it. Battles that
  // lead somewhere get the longer time.
  run.wait(GetParam().goesSomewhere ? 30 : 5);
  ASSERT_NE(run.logic().GetFightResult(), Logic::FR_WIN);

  run.send(LC_GameEvent::ET_FIGHT_GIVEUP);
  ASSERT_TRUE(run.comesToEnd());
  EXPECT_EQ(run.logic().GetFightResult(), isChallenge() ? Logic::FR_WIN : Logic::FR_FAILURE);
  // A challenge may pay when it is given up, so belongings are compared for the other kinds alone.
  EXPECT_TRUE(isChallenge() || OwnedNow() == kBefore);
  EXPECT_FALSE(isFree());
  ExpectEmptyMainMap(run);
}

TEST_P(EveryBattle, HasASoundBriefAndFieldAndIsLookedAt) {
  FightRun run(Show::Offscreen);
  enter(run);
  run.wait(2);
  ExpectBriefThatTellsHowMany(run.logic());
  ExpectGoalsThatCanBeRead();
  const std::string kName = "battle_" + GetParam().name;
  run.look(kName + "_brief");
  run.closeBrief();
  run.wait(4);
  ExpectGoalsThatCanBeRead();
  run.look(kName + "_start");
  run.lookFromAbove(kName + "_above");
  if (fight.kind == MT_STORY) run.lookAt({0, 12}, kName + "_north");

  const Logic& kLogic = run.logic();
  for (const auto& kCondition : kLogic.GetFightConditionList()) EXPECT_TRUE(kCondition->m_bShowConditionDetailInUI);
  EXPECT_THAT(EventsUsedIn(kLogic), testing::IsSubsetOf(kLogic.m_kConfig_MFOEventList));
  // In a push challenge the troop is bought during the battle and is empty at the start, so
  // front() below would have no unit to begin from.
  if (fight.kind == MT_CHALLENGE_PUSH) return;

  // Every enemy can be walked to, and nobody was born in the water.
  const Reach kReach(run.troop().front()->Position());
  // Flyers need no ground and pass wherever they are.
  for (const LC_Actor_Unit* kUnit : LC_ActorManager_Unit::Instance()->GetAllUnits())
    EXPECT_TRUE(kUnit->MoveMode() == UMM_AIR || kReach.isNear(kUnit->Position()))
      << Tables().m_kCSVUnitConfig.GetEntryPtr(kUnit->m_iUnitTypeID)->_kName << " at " << kUnit->Position().x << " "
      << kUnit->Position().z << " cannot be reached";
  for (Vec2 kPlace : GetParam().orders.places)
    EXPECT_TRUE(kReach.has({kPlace.x, 0, kPlace.y})) << kPlace.x << " " << kPlace.y << " cannot be reached";

  // The rebellions need room at the start and the posts.
  if (fight.kind != MT_STORY) return;
  EXPECT_THAT(RebellionsOf(kLogic), testing::ElementsAre(1, 2, 3));
  // Four places, each with its middle and a step of 1.8 to four sides, make 20 points that have to
  // be open.
  for (const Vec3 kPlace : {Vec3{0, 0, -12}, Vec3{-9, 0, 6}, Vec3{0, 0, 11}, Vec3{9, 0, 6}})
    for (const Vec3 kStep : {Vec3{}, Vec3{1.8f, 0, 0}, Vec3{-1.8f, 0, 0}, Vec3{0, 0, 1.8f}, Vec3{0, 0, -1.8f}})
      EXPECT_TRUE(kReach.has(kPlace + kStep))
        << "rebellions need open ground at " << kPlace.x + kStep.x << " " << kPlace.z + kStep.z;
}

// googletest builds the test's name from the string given here, so names in the list must be
// unique, not empty, and made of letters, digits and underscores.
INSTANTIATE_TEST_SUITE_P(, EveryBattle, testing::ValuesIn(AllBattles()),
                         [](const auto& kInfo) { return kInfo.param.name; });

TEST(BattleList, HasTheStoryOfEveryLand) {
  FightRun run;
  std::set<int> kListed;
  for (const ListedBattle& kBattle : AllBattles())
    if (kBattle.fight.kind == MT_STORY) kListed.insert(kBattle.fight.area);
  // The check goes from the table to the list, so a land added to the table fails until it has a
  // story row.
  for (const auto& kLand : Tables().m_kCSVWorldAreaConfig)
    EXPECT_TRUE(kListed.contains(kLand._iID)) << kLand._kName << " has no row in battle_list.h";
}

TEST(AthanorKeep, CountsEachBrokenSealTowardsItsGoal) {
  FightRun run;
  run.raiseTroop(Fight::story(100012).strength());
  run.enter(Fight::story(100012));
  run.closeBrief();
  const LC_FightConditionBase& kGoal = *run.logic().GetFightConditionList().front();
  EXPECT_THAT(kGoal.GetBriefDescript(), testing::EndsWith("(0/3)"));
  Commander kCommander(run, {.hold = Vec2{-9.6f, 11.2f}});
  // The Commander thinks once a second, for at most 240 rounds. The check after the loop tells a
  // broken seal from a mere timeout.
  for (int i = 0; i < 240 && !kGoal.GetBriefDescript().ends_with("(1/3)"); ++i) {
    kCommander.think();
    run.wait(1);
  }
  EXPECT_THAT(kGoal.GetBriefDescript(), testing::EndsWith("(1/3)"));
  run.wait(2);  // until it tells the Abbot
  EXPECT_EQ(run.logic().RuntimeVariables().GetInt("Seals", /*bStrict=*/true), 1);
}

TEST(ABattleAgainstTime, ShowsWhatIsLeftOfItAlsoBehindTheBrief) {
  FightRun run;
  run.raiseTroop(2500);
  for (const auto& [iLand, kClock] : {std::pair{100008, "4:5"}, {100010, "3:5"}}) {
    run.enter(Fight::story(iLand));
    // 325 frames of 0.2 s are 65 s, with the brief never closed. A limit of 6:00 would then stand
    // at 4:55, and one of 5:00 at 3:55; the texts leave out the last digit, so 4:50 to 4:59 would
    // do for the first.
    run.frames(325, 0.2f);
    const SceneObject& kHud = UI_Manager::Instance()->GetUISystem(UI_SYSTEM_MAPLOGIC)->object();
    const auto kClocks = kHud.findBelow<UI_Com_MapLogic_FightConditionDetail_Time>();
    EXPECT_THAT(kClocks.at(0)->m_kText_LeftTime->text, testing::HasSubstr(kClock));
    run.send(LC_GameEvent::ET_FIGHT_GIVEUP);
    ASSERT_TRUE(run.comesToEnd());
    run.leave();
  }
}

TEST(ALesson, IsShownWithTheRightNumberOfFoes) {
  FightRun run;
  run.raiseTroop(2500);
  run.enter(Fight::story(100001));
  run.closeBrief();
  UI_Manager::Instance()->ShowUISystem(UI_SYSTEM_TUTORIAL);
  run.wait(8);
  const auto* kGoal = run.logic().object().find<LC_FightCondition_KillAll>();
  // No frame runs between the two numbers, so a kill cannot part them.
  EXPECT_EQ(kGoal->LeftKillCount(), std::ssize(run.foes()));
}

// No kind of goal, action, grade, map function or condition of one is built and then left unused.
TEST(AllBattles, UseEveryKindOfPiece) {
  std::set<std::string_view> kUsed;
  FightRun run;
  for (const ListedBattle& kBattle : AllBattles()) {
    run.enter(kBattle.fight);
    for (const platform::Component* kPiece : run.logic().object().findBelow<platform::Component>(/*alsoOff=*/true)) {
      kUsed.insert(kPiece->classInfo().name);
      // Names of bases are collected too, so a class in between counts as used through a derived
      // one that some battle holds.
      for (const platform::ClassInfo* kBase : kPiece->classInfo().bases) kUsed.insert(kBase->name);
    }
    run.leave();
  }
  const std::set<std::string_view> kFamilies{
    "LC_FightConditionBase", "LC_FightActionBase", "LC_MapLogic_RateConditionBase",
    "LC_MFOFunction",        "LC_MFOCondition",    "LC_MFO"};
  // A family misspelt here would match no class, and the last check would pass without looking at
  // it. Each name therefore has to turn up among the used ones.
  EXPECT_THAT(kFamilies, testing::IsSubsetOf(kUsed));
  const auto IsFamily = [&](const platform::ClassInfo* kBase) { return kFamilies.contains(kBase->name); };
  // A class passes if a battle holds it or if none of its bases is a family, so classes that have
  // nothing to do with battles do not matter.
  for (const platform::ClassInfo* kKind : platform::allClasses())
    EXPECT_TRUE(kUsed.contains(kKind->name) || std::ranges::none_of(kKind->bases, IsFamily)) << kKind->name;
}

// The bat's word at the beginning of later battles, each in its own battle.
#include "battle/units/actor/actor.h"
#include "battle/units/fog/fog_of_war.h"
#include "battle/units/input/unit_selector.h"
#include "harness/fight_run.h"
#include "harness/new_player.h"
#include "maps/fight_components/rate_conditions.h"
#include "playerdata/tutorials/guided.h"
#include "ui/framework/shell/tutorial.h"

namespace {

constexpr int TENT = 200002, CAGE = 200005, APPRENTICE = 201001;

struct Advice {
  const char* name;
  int tutorial, area;
  int unitShown;  // stands in a frame while he speaks
};
// The suite takes its test names from this output, so a name must be unique and made of letters,
// digits or underscores.
void PrintTo(const Advice& row, std::ostream* out) { *out << row.name; }

constexpr Advice TENTS{"Tents", 20002, 100002, TENT}, MIST{"Cage", 20003, 100003, CAGE};
constexpr Advice ESCORT{"Escort", 20004, 100005, APPRENTICE};

// The widest crowd that a young player can bring, with those who see farthest in front.
void fieldFullRanks() {
  constexpr int shootersFirst[] = {111002, 112002, 113001, 111003, 111001, 112001}, ofEach = 12;
  LC_AssetManager& player = FightRun::player();
  // Both the ranks and the stock are emptied first, or units from the start of the game would hold
  // places and spoil the count at the end.
  player.m_kAsset_Troop.ReUse();
  player.m_kAsset_Unit.ReUse();
  int place = 0;
  for (const int type : shootersFirst) {
    player.m_kAsset_Unit.AddUnitCount(type, ofEach);
    player.m_kAsset_Troop.AddUnitToTroop(place % 3, place / 3, type);
    ++place;
  }
  ASSERT_EQ(player.m_kAsset_Troop.GetTroopCount(), place);
}

// All tutorials are completed before the one in question is rewound, so no other guide can cut in.
// The ranks are filled before the battle is entered, which is when the troop goes into the field.
struct AdvisedRun : FightRun {
  explicit AdvisedRun(const Advice& row, Show show = Show::Nothing) : FightRun(show) {
    LC_TutorialManager& tutorials = *LC_TutorialManager::Instance();
    for (const auto& tutorial : tutorials.GetTutorialList()) tutorials.Debug_CompleteTutorial(tutorial->TutorialID());
    tutorials.Debug_RewindTutorial(row.tutorial);
    fieldFullRanks();
    enter(Fight::story(row.area));
  }
  // The brief has to be closed first; only then is the guide waited for.
  bool begins(const Advice& row) { return reader.closeBrief() && reader.awaitGuide(row.tutorial); }

  NewPlayer reader{*this};
};

// A unit can lie within the frame on the screen and still be covered by the mist, so both are
// asked.
bool isSeenIn(const Rect& frame, const LC_Actor_Unit& unit) {
  return frame.holds(Finger::over(unit.Position())) && !FogOfWar::Hides(unit.Position());
}

int healthOfTroop() {
  int health = 0;
  for (const LC_Actor_Unit* unit : FightRun::troop()) health += unit->HP();
  return health;
}

// Lets 45 s pass at each line, in 450 frames of a tenth of a second, which takes far fewer steps
// than the usual rate. The function returned keeps a reference to the game and must not outlive
// it.
auto readsSlowly(TestRun& game) {
  constexpr int secondsOfALine = 45, framesASecond = 10;
  return [&game](const std::string&) { game.frames(secondsOfALine * framesASecond, 1.0f / framesASecond); };
}

// Neither the battle, nor blood, nor a star.
void expectNothingLost(int health) {
  EXPECT_EQ(FightRun::logic().GetFightResult(), LC_MapLogic_FightBase::FR_NONE);
  EXPECT_GE(healthOfTroop(), health);
  FightRun::logic().NotifyGameEvent(LC_GameEvent(LC_GameEvent::ET_FIGHT_DEBUG_WIN));
  for (const auto& grade : FightRun::logic().m_kRateConditions)
    EXPECT_EQ(grade->GetRateType(), LC_MapLogic_RateConditionBase::RT_S) << grade->GetDescript();
}

using TheAdvice = testing::TestWithParam<Advice>;

TEST_P(TheAdvice, ShowsWhatItSpeaksOfAndEndsAtTheTroop) {
  const Advice& row = GetParam();
  AdvisedRun game(row, Show::Offscreen);
  ASSERT_TRUE(game.begins(row));
  int moves = 0;
  bool wasShown = false;
  // Called at each step of the guide. Steps without a focus frame only leave a picture; for the
  // others the frame's centre must be on the screen and the speech bubble must not cover the
  // frame. It is enough that the unit spoken of is seen in one of the frames.
  game.reader.sees = [&](const std::string& what) {
    const auto* focus = findFirst<UI_Page_Tutorial_Focus>();
    game.look(what + "_" + std::to_string(++moves));
    if (!focus) return;
    const Rect frame = focus->m_kRectTransform_FocusArea->screenRect();
    const Rect bubble =
      rectOf(findFirstIn<UI_Com_TalkBubble>(findFirst<UI_Page_Tutorial_Guid>()->object())->object())->screenRect();
    EXPECT_TRUE((Rect{0, 0, 1334, 750}.holds(frame.centre())) && !bubble.overlaps(frame)) << moves;
    for (const LC_Actor_Unit* unit : game.living({.iUnitTypeID = row.unitShown})) wasShown |= isSeenIn(frame, *unit);
  };
  ASSERT_TRUE(game.reader.hearGuide(row.tutorial));
  EXPECT_TRUE(wasShown);
  EXPECT_EQ(game.logged("Can't find button"), 0);
  EXPECT_TRUE(game.reader.waitUntil([] { return LC_UnitSelector::Instance()->HaveSelectUnit(); }, 2));
  // The middle of the 1334 x 750 screen, with margins of 300 at the sides and 150 above and below:
  // the view must have come back to the troop.
  EXPECT_TRUE(isSeenIn({300, 150, 734, 450}, *game.troop().front()));
}

TEST_P(TheAdvice, CostsASlowReaderNothing) {
  const Advice& row = GetParam();
  AdvisedRun game(row);
  ASSERT_TRUE(game.begins(row));
  game.wait(5);
  // Taken after a few seconds of battle and before the reading starts, so only what happens during
  // the advice counts.
  const int health = healthOfTroop();
  game.reader.sees = readsSlowly(game);
  ASSERT_TRUE(game.reader.hearGuide(row.tutorial));

  // Nobody has gone after a foe meanwhile.
  const Vec3 start = findObject("Story/Start")->worldPosition();
  for (const LC_Actor_Unit* unit : game.troop())
    ASSERT_LT(length(unit->Position() - start), 4.5f) << unit->object().name;
  // Runs over nobody in the battles without an apprentice, so the same test serves all three.
  for (const LC_Actor_Unit* apprentice : game.living({.iUnitTypeID = APPRENTICE}))
    EXPECT_LT(length(apprentice->Position() - findObject("Story/Apprentice")->worldPosition()), 2);
  expectNothingLost(health);
}

INSTANTIATE_TEST_SUITE_P(, TheAdvice, testing::Values(TENTS, MIST, ESCORT), testing::PrintToStringParamName());

TEST(AnAdvice, BeginsAnewAfterARestartAtAnyStep) {
  constexpr int movesOfTheAdvice = 5;
  AdvisedRun game(MIST);
  // Restarts before the first step, then after one, two, three and four steps. Each time the
  // advice has to be offered again from its beginning, and after the last restart it is heard to
  // the end.
  for (int moves = 0; moves < movesOfTheAdvice; ++moves) {
    SCOPED_TRACE(moves);
    ASSERT_TRUE(game.begins(MIST));
    for (int i = 0; i < moves; ++i) ASSERT_TRUE(game.reader.followGuide());
    game.restartOnMainMap();
    // The guide must not live on outside its battle, where it would hold up the player on the main
    // map.
    EXPECT_FALSE(IsPlayerGuided());
    game.enter(Fight::story(MIST.area));
  }
  EXPECT_TRUE(game.begins(MIST) && game.reader.hearGuide(MIST.tutorial));
}

// Else the hero could break it open from afar.
TEST(TheCage, IsInTheMistAgainWhenTheGuideIsGone) {
  AdvisedRun game(MIST);
  ASSERT_TRUE(game.begins(MIST) && game.reader.hearGuide(MIST.tutorial));
  game.wait(3);
  EXPECT_TRUE(FogOfWar::Hides(findObject("Story/Cage")->worldPosition()));
}

// He is called with all the others, and hears their first order.
TEST(TheApprentice, GoesHisWayWhenTheGuideIsGone) {
  AdvisedRun game(ESCORT);
  ASSERT_TRUE(game.begins(ESCORT) && game.reader.hearGuide(ESCORT.tutorial));
  const LC_Actor_Unit& apprentice = *game.living({.iUnitTypeID = APPRENTICE}).at(0);
  const Vec3 start = apprentice.Position();
  game.wait(1);
  game.finger.tap({500, 375});
  // The distance is measured from where he stood when the guide ended, so a few steps aside do not
  // pass for setting out.
  EXPECT_TRUE(game.reader.waitUntil([&] { return length(apprentice.Position() - start) > 6; }, 30));
}

// A long press holds a place, and that for ever. Left alone, he needs 100 s.
TEST(TheApprentice, ReachesThePortalThoughHeIsToldToHoldAPlaceToo) {
  AdvisedRun game(ESCORT);
  ASSERT_TRUE(game.begins(ESCORT) && game.reader.hearGuide(ESCORT.tutorial));
  game.wait(1);
  game.finger.press({500, 375});
  game.wait(2);
  game.finger.lift();
  // Makes sure that the order to hold has reached him; otherwise his arrival would prove nothing.
  ASSERT_NE(game.living({.iUnitTypeID = APPRENTICE}).at(0)->GetAICommand(), nullptr);
  // Each look at the result also kills the foes present, so that no fight delays or ends the
  // escort. The limit of 45 * 120 frames is 120 s, a little above the 100 s he needs undisturbed.
  const auto isThere = [&] {
    game.kill(game.foes());
    return game.logic().GetFightResult() == LC_MapLogic_FightBase::FR_WIN;
  };
  EXPECT_TRUE(game.framesUntil(isThere, 45 * 120));
}

TEST(TheFirstBattle, WaitsForASlowReaderToo) {
  MainMapRun game;
  NewPlayer reader(game);
  // The two guides on the main map lead into the battle, so they are heard at normal pace. Only
  // the two within the battle are read slowly.
  ASSERT_TRUE(reader.hearGuide(10001) && reader.hearGuide(10002) && reader.awaitBattle() && reader.closeBrief());
  game.wait(5);
  const int health = healthOfTroop();
  reader.sees = readsSlowly(game);
  ASSERT_TRUE(reader.hearGuide(20001) && reader.hearGuide(10003));
  expectNothingLost(health);
}

}  // namespace

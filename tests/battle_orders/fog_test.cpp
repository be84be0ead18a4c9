#include "battle/units/fog/fog_of_war_blur.h"
#include "battle/units/fog/fog_of_war_manager.h"
#include "core/main/game_main.h"
#include "harness/test_run.h"
#include "platform/ground/description/templates.h"
#include "platform/picture/world.h"

#include <gtest/gtest.h>

using namespace platform;

namespace {

// The game's own fog over cells of 2, so that a range counts in them. Cell (32, 32) begins at the origin.
class Fog : public testing::Test {
protected:
  TestRun run{{.wholeGame = true}};
  FogOfWarManager& manager = *copyObject(*load<ObjectTemplate>("Maps/Fog"))->find<FogOfWarManager>();

  Fog() {
    makeObject("GameMain").add<GameMain>().enable(false);
    manager.enable(false);
    manager.LevelWidth = manager.LevelHeight = 64;
    manager.PatchScale = 2;
    manager.Origin = {-64, 0, -64};
    manager.SightScale = 1;
    manager.ShowBlocker = false;
    manager.Resistence = Texture::make(Image(64, 64, {0, 0, 0, 255}));
    manager.object().find<FogOfWarBlur>()->blurSize = 0.55f;
    manager.enable(true);
  }

  static Vec3 at(int x, int y) { return {(x - 32) * 2 + 1.0f, 0, (y - 32) * 2 + 1.0f}; }
  static bool seen(int x, int y) { return FogOfWar::IsPositionRevealedByFaction(at(x, y), 0); }
  static Color cell(int x, int y) { return FogOfWar::GetFogMapData(0)[x + 64 * y]; }
  static Color& resistance(int x, int y) { return FogOfWar::Instance()->ResistenceMapData[x + 64 * y]; }
  static int shown(int x, int y) { return world().getTexture("_FogOfWar")->image().at(x, y).g; }
  static SceneObject& objectAt(int x, int y) {
    SceneObject& object = makeObject("Thing");
    object.setPosition(at(x, y));
    return object;
  }
  static Revealer reveal(int x, int y, float range, float upVision = 0.3f) {
    const Revealer revealer{range, 0, upVision, objectAt(x, y)};
    FogOfWar::RegisterRevealer(revealer);
    return revealer;
  }
};

TEST_F(Fog, LiftsSoftlyAroundARevealerAndClosesBehindIt) {
  const Revealer scout = reveal(32, 32, 2);
  run.frames(1);
  EXPECT_TRUE(seen(34, 32) && seen(31, 31));
  EXPECT_FALSE(seen(35, 32) || seen(34, 33));
  EXPECT_EQ(cell(32, 32).g, 1);
  EXPECT_LT(cell(34, 32).g, 0.7f);

  run.frames(90);
  EXPECT_GT(shown(32, 32), 250);
  EXPECT_GT(shown(35, 32), shown(40, 32)) << "the edge is blurred";
  EXPECT_NEAR(shown(40, 32), 0.45f * 255, 1);

  scout.RevealerObject->setPosition(at(10, 10));
  run.frames(1);
  EXPECT_EQ(cell(32, 32).r, 0.5f);
  EXPECT_FALSE(seen(32, 32));
  run.frames(120);
  EXPECT_NEAR(cell(32, 32).g, 0.7f, 0.01f);

  FogOfWar::CloseFogOfWar();
  run.frames(1);
  EXPECT_TRUE(seen(32, 32) && seen(-5, 99));
  EXPECT_EQ(world().getTexture("_FogOfWar"), Texture::white());
}

TEST_F(Fog, WhoeverComesInTheMiddleOfAStepSeesFromTheNextOneOn) {
  run.frames(1);
  reveal(32, 32, 2);
  FogOfWar::RevealFog(1, 1);
  EXPECT_FALSE(seen(32, 32));
  run.frames(1);
  EXPECT_TRUE(seen(32, 32));
}

TEST_F(Fog, SightEndsAtWhatBlocksIt) {
  const struct {
    const char* what;
    Color between;
    float upVision;
    bool showBlocker, seesIt, seesBehind;
  } cases[] = {
    {"open ground", {0, 0, 0, 1}, 0.3f, false, true, true},
    {"a wall", {1, 0, 0, 1}, 0.3f, false, false, false},
    {"a wall that is shown", {1, 0, 0, 1}, 0.3f, true, true, false},
    {"a ledge for a low eye", {0, 0.5f, 0, 1}, 0.3f, false, false, false},
    {"a ledge for a high eye", {0, 0.5f, 0, 1}, 1, false, true, true},
    {"another region", {0, 0, 0, 0.5f}, 0.3f, false, false, false},
  };
  for (const auto& c : cases) {
    manager.InitializeMaps();
    manager.ShowBlocker = c.showBlocker;
    resistance(34, 32) = c.between;
    reveal(32, 32, 5, c.upVision);
    run.frames(1);
    EXPECT_EQ(seen(34, 32), c.seesIt) << c.what;
    EXPECT_EQ(seen(36, 32), c.seesBehind) << c.what;
    EXPECT_TRUE(seen(35, 35) && seen(28, 32)) << c.what;
  }
}

TEST_F(Fog, BlockersAndRevealersCountUntilTheyAreTakenOutOrDestroyed) {
  manager.Resistence = Texture::make(8, 8);
  manager.InitializeMaps();
  EXPECT_TRUE(run.logged("Resistence map not assigned! Use Fog manually."));

  const Revealer scout = reveal(32, 32, 5);
  FogOfWar::RegisterRevealer(scout);
  SceneObject &east = objectAt(34, 32), &west = objectAt(30, 32);
  for (SceneObject* blocker : {&east, &west, &objectAt(-3, 700)}) FogOfWar::RegisterVisionBlocker(blocker);
  const Revealer atEdge = reveal(63, 9, 1);
  run.frames(1);
  EXPECT_FALSE(seen(36, 32) || seen(28, 32));
  EXPECT_TRUE(seen(63, 9));
  EXPECT_FALSE(seen(-1, 10)) << "that is not the end of the row before";

  FogOfWar::UnRegisterVisionBlocker(&east);
  destroy(west);
  destroy(*atEdge.RevealerObject);
  run.frames(1);
  EXPECT_TRUE(seen(36, 32) && seen(28, 32));
  FogOfWar::UnRegisterRevealer(scout);
  EXPECT_TRUE(FogOfWar::GetRevealers(0).empty());
}

TEST_F(Fog, TheWorkerRevealsTheSameCells) {
  std::vector<FogMap> maps;
  for (bool threaded : {false, true}) {
    manager.UseThreading = threaded;
    manager.InitializeMaps();
    resistance(33, 33).r = 1;
    const Revealer scout = reveal(30, 30, 6);
    for (int x = 30; x < 40; ++x) {
      scout.RevealerObject->setPosition(at(x, 30));
      run.frames(1);
    }
    manager.enable(false);
    maps.push_back(FogOfWar::GetFogMapData(0));
    manager.object().find<FogOfWarBlur>()->blurSize = 0.55f;
    manager.enable(true);
  }
  EXPECT_EQ(maps[0][39 + 64 * 30].r, 1);
  EXPECT_TRUE(maps[0] == maps[1]);
}

// A step works out only what has changed since the last one. Here each is compared with one that knows of no other.
TEST_F(Fog, EachStepRemembersOfTheLastOneOnlyWhatStillHolds) {
  manager.enable(false);
  FogOfWar& fog = *FogOfWar::Instance();
  fog.MainThreadDeltaTime = 0.02f;
  Revealer scout = reveal(30, 30, 6), comrade = reveal(30, 30, 6);
  reveal(38, 33, 4);
  SceneObject& blocker = objectAt(32, 31);

  const std::pair<const char*, std::function<void()>> changes[] = {
    {"all look around", [] {}},
    {"nobody moves", [] {}},
    {"one of two leaves their cell", [&] { comrade.RevealerObject->setPosition(at(31, 29)); }},
    {"the other follows him", [&] { scout.RevealerObject->setPosition(at(31, 29)); }},
    {"one falls", [&] { destroy(*comrade.RevealerObject); }},
    {"one comes", [&] { comrade = reveal(20, 20, 5); }},
    {"one leaves the grid", [&] { comrade.RevealerObject->setPosition(at(-3, 20)); }},
    {"one comes back and sees farther",
     [&] {
       FogOfWar::UnRegisterRevealer(comrade);
       reveal(20, 20, 7);
     }},
    {"a wall rises", [] { resistance(33, 29).r = 1; }},
    {"a blocker comes", [&] { FogOfWar::RegisterVisionBlocker(&blocker); }},
    {"the blocker moves while the scout does",
     [&] {
       blocker.setPosition(at(29, 29));
       scout.RevealerObject->setPosition(at(30, 29));
     }},
    {"blockers are shown", [&] { fog.ShowBlocker = true; }},
    {"another faction looks",
     [&] {
       manager.AddFaction();
       FogOfWar::RegisterRevealer({5, 1, 0.3f, objectAt(50, 50)});
     }},
    {"the first faction goes", [&] { manager.RemoveFaction(0); }},
    {"the next battle has a smaller field",
     [&] {
       manager.LevelWidth = manager.LevelHeight = 48;
       manager.InitializeMaps();
       reveal(30, 30, 6);
     }},
  };
  for (const auto& [what, change] : changes) {
    change();
    FogOfWar::PrepareThread();
    FogOfWar::PrepareDynamicBlockers();
    FogRevealStep anew;
    FogOfWar::FillRevealStep(anew, 6, 3);
    anew.Run();
    FogOfWar::RevealFog(6, 3);
    for (size_t i = 0; i < fog.Factions.size(); ++i)
      EXPECT_TRUE(FogOfWar::GetFogMapData(i) == anew.m_kViews[i].FogOfWarMapDataBuffer) << what << ", faction " << i;
  }
}

TEST_F(Fog, AFactionThatDoesNotExistIsRefused) {
  FogOfWar::RegisterRevealer({2, 1, 0, objectAt(32, 32)});
  EXPECT_TRUE(run.logged("[VEIL] Could not Register Revealer Faction <1> because this Faction does not exist!"));
  EXPECT_FALSE(FogOfWar::IsPositionRevealedByFaction({}, 1));
  EXPECT_TRUE(run.logged("[VEIL] Tested faction 1does not exist!"));

  manager.ShowFaction(1);
  manager.RemoveFaction(0);
  EXPECT_EQ(FogOfWar::Instance()->RevealFaction, 0);
  manager.AddFaction();
  manager.ShowFaction(1);
  EXPECT_EQ(world().getTexture("_FogOfWar"), FogOfWar::Instance()->Factions[1].BluredRenderTexture);
  manager.RemoveFaction(1);
  EXPECT_EQ(world().getTexture("_FogOfWar"), FogOfWar::Instance()->Factions[0].BluredRenderTexture);
}

TEST_F(Fog, SavedMapsComeBackOnlyFromAPlainFileOfTheirSize) {
  const Revealer scout = reveal(32, 32, 2);
  run.frames(1);
  FogOfWar::UnRegisterRevealer(scout);
  run.frames(1);
  manager.SaveFogMaps("../outside.png");
  EXPECT_FALSE(std::filesystem::exists(run.folder / "user/outside.png"));
  manager.SaveFogMaps("fog.png");

  manager.FactionCount = 2;
  manager.InitializeMaps();
  manager.LoadFogMaps("fog.png");
  EXPECT_EQ(cell(32, 32).r, 0);
  manager.FactionCount = 1;
  manager.LoadFogMaps("fog.png");
  EXPECT_EQ(cell(32, 32).r, 0.5f);
  EXPECT_EQ(cell(40, 32).r, 0);
}

}  // namespace

// On the fields with fog, sight ends at walls and cliffs, and nobody who stands beside one is hidden by it.
#include "battle/units/fog/fog_of_war.h"
#include "battle_list.h"

TEST(Sight, EndsAtWallsAndCliffsAndNotBesideThem) {
  struct Pair {
    const char* what;
    Vec2 scout, foe;
    bool seen;
  };
  const struct {
    Fight fight;
    std::vector<Pair> pairs;
  } fields[] = {
    {Fight::story(100007),
     {{"in the next side room", {-10.8f, -5.4f}, {-10.8f, -4.2f}, false},
      {"beside the same wall", {-10.8f, -5.4f}, {-8, -5.2f}, true},
      {"at the far wall", {-10.8f, -8.4f}, {-10.8f, -5.2f}, true},
      {"in the corner of his room", {-9, -8}, {-6.9f, -5.4f}, true},
      {"behind the wall of the nave", {-5.6f, -5.5f}, {-7, -5.5f}, false},
      {"through the door", {-5.6f, -8.4f}, {-8.4f, -8.4f}, true},
      {"in the crypt, seen past its gate", {0, 8}, {1.5f, 10.5f}, true}}},
    {Fight::story(100012),
     {{"in the court behind the wall", {-3.9f, 8}, {-4.9f, 8}, false},
      {"at the foot of the wall", {-1, 9}, {-3.9f, 8}, true},
      {"inside, seen from the moat's bank", {-5, -5}, {-5, -6.5f}, false},
      {"through the gate", {0, -7.5f}, {0.5f, -4.5f}, true}}},
    {Fight::story(100003),
     {{"up in the wood", {-11.4f, 0}, {-14.4f, 0}, false},
      {"at the edge of the glade", {-9, 0}, {-12.4f, 0.4f}, true},
      {"along the way", {-10, -2}, {-9.6f, 1.6f}, true}}},
    {Fight::dungeon(1),
     {{"behind the pier where four rooms meet", {-1.3f, -1.2f}, {1.3f, 1.2f}, false},
      {"beside that pier", {-4, -1.4f}, {-1.3f, -1.2f}, true},
      {"in the corner of the outer walls", {-7, -7}, {-8.8f, -8.8f}, true}}},
  };
  for (const auto& field : fields) {
    FightRun run;
    run.enter(field.fight);
    run.closeBrief();
    run.kill(FightRun::troop());
    SceneObject& scout = makeObject("Scout");
    FogOfWar::RegisterRevealer({2, FogOfWar::PLAYER_FACTION, 0.3f, scout});
    for (const Pair& pair : field.pairs) {
      scout.setPosition({pair.scout.x, 0, pair.scout.y});
      run.frames(1);
      EXPECT_EQ(FogOfWar::Hides({pair.foe.x, 0, pair.foe.y}), !pair.seen) << field.fight.area << ": " << pair.what;
    }
  }
}

// The whole game on a flat square field around the origin, without a map logic: a test spawns units of both sides,
// lets time pass and takes pictures. The camera looks north at the origin and sees 8 to either side, 5 ahead and
// behind.
//
//   BattleRun run;
//   LC_Actor_Unit& kGuard = run.spawnFriend(111102, {-2, 0, 0});
//   LC_Actor_Unit& kWolf = run.spawnEnemy(114001, {2, 0, 0});
//   EXPECT_TRUE(run.within(30, [&] { return kWolf.Dead(); }));
//
// A unit is hidden, and so nobody's target, until its first update, and is being born for a second: see settle().
#pragma once

#include "battle/units/actor/actor.h"
#include "battle/units/movement/movement.h"
#include "battle/units/registry/unit_registry.h"
#include "battle/units/rules/unit_spawning.h"
#include "harness/login_run.h"

struct BattleSetup {
  platform::Show show = platform::Show::Nothing;  // Offscreen for pictures
  uint64_t seed = 1;
  float size = 60;  // of the field
  bool fog = false;
  bool minds = true;                           // false: units are spawned with their trees off
  std::string scenery{};                       // more objects of the scene, such as BattleRun::wall(...)
  std::map<std::string, std::string> files{};  // above those of the package
};

class BattleRun : public LoginRun {
public:
  explicit BattleRun(BattleSetup = {});
  static std::string wall(platform::Vec3 kMiddle, float fSizeX, float fSizeZ);

  // With the standard attributes of their rank; friends belong to the player's troop.
  static LC_Helper::UnitSpawnConfig config(int iUnitTypeID, LC_Helper::FactionType);
  LC_Actor_Unit& spawn(int iUnitTypeID, const LC_Helper::UnitSpawnConfig&, platform::Vec3 kPlace);
  // On any field, and without a mind: it stands where it is put.
  static LC_Actor_Unit& spawnStill(int iUnitTypeID, const LC_Helper::UnitSpawnConfig&, platform::Vec3 kPlace);
  LC_Actor_Unit& spawnFriend(int iUnitTypeID, platform::Vec3 kPlace = {});
  LC_Actor_Unit& spawnEnemy(int iUnitTypeID, platform::Vec3 kPlace = {});
  // So many on each side, of these types in turn, in two blocks that face each other across the origin.
  void spawnArmies(const std::vector<int>& kUnitTypeIDs, int iEachSide);
  static std::vector<int> unitTypes();  // all of the table
  static LC_ActorManager_Unit& units() { return *LC_ActorManager_Unit::Instance(); }
  static int alive(LC_Helper::FactionGroupType);

  static double now() { return UT_TimeManager::ProcessTime(); }
  void wait(float fSeconds);
  bool within(float fSeconds, const std::function<bool()>& holds);  // steps until it does
  void settle() { wait(1.5f); }                                     // new units are shown and stand idle

  void aimCamera(platform::Vec3 kLookAt, float fDistance);  // at once
  void look(const std::string& kName);                      // one more frame, drawn and kept as a picture

  std::vector<LC_GameEvent>& events();  // all that the scene was told

private:
  bool m_bMinds;
};

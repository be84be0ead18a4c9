// The whole game, on its way from the main map into a battle and back. It sends what the battle's screens would send.
//
//   FightRun run;
//   run.raiseTroop(2500);
//   run.enter(Fight::story(100001));
//   run.closeBrief();
//   Commander(run).fight();
//   run.leave();
#pragma once

#include "battle/units/registry/unit_registry.h"
#include "harness/main_map_run.h"
#include "maps/fight/map_logic_fight_base.h"
#include "playerdata/records/asset_manager.h"

// Which battle.
struct Fight {
  static Fight story(int iAreaID);
  static Fight rebellion(int iAreaID, int iMapLogicID, int iDifficultID);
  static Fight dungeon(int iDifficultID);
  static Fight endless();
  static Fight push(int iLevel);
  static std::vector<int> lands();  // whose battles there are, in the order of the game
  int strength() const;             // of the troop that its row is made for

  LC_Helper::MapLogicType kind = LC_Helper::MT_NONE;
  int area = 0, logic = 0, difficulty = 0;
  std::string scene{};  // none: that of the area
};

// Units of one type in the player's troop, as he has trained them.
struct Trained {
  int unitTypeID, count, capacityLevel, attributeLevel;
};

struct FightRun : MainMapRun {
  // Without tutorials. The files stand above those of the package.
  explicit FightRun(Show eShow = Show::Nothing, std::map<std::string, std::string> kFiles = {});

  // The player's troop becomes one of about this strength, as a player might have raised it by then. It is also the
  // one chosen for both challenges.
  void raiseTroop(int iStrength);
  void raiseTroop(const std::vector<Trained>& kTroop);        // this very one
  static void fixDungeonSize(int iDifficultID, int iChunks);  // along each side, for this run
  void enter(const Fight& kFight);  // until its brief is shown; the area of a rebellion is taken and made to rise
  void closeBrief();                // and on until the fight has begun
  void send(LC_GameEvent::GameEventType eType, int iUnitTypeID = 0);
  bool comesToEnd(float fSeconds = 5);  // when all is paid and the result is shown
  void leave();                         // to the main map

  static LC_MapLogic_FightBase& logic() { return *LC_MapLogic_FightBase::Shown(); }
  static LC_AssetManager& player() { return *LC_AssetManager::Instance(); }
  static UnitList living(const UnitCondition& kWhich);
  static UnitList troop();
  static UnitList foes();
  static void kill(const UnitList& kUnits, int iKillerTypeID = 0);

  void lookFromAbove(const std::string& kName);        // at the whole field, without screens
  void lookAt(Vec2 kPlace, const std::string& kName);  // as the player would
};

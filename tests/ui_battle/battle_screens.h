// The whole game with its tutorials done, for the screens around a battle. Its battles are fought on bare fields
// without units: there a test says how things stand.
#pragma once

#include "core/shared/game_event.h"
#include "core/shared/protocol_enums.h"
#include "harness/main_map_run.h"
#include "harness/tapping_player.h"
#include "maps/fight/map_logic_fight_base.h"

constexpr int MARSH = 100001, MILITIA = 111001, GUARD = 111102, SLINGER = 111002, UNICORN = 116104;

struct BattleScreens : testing::Test {
  // The story battle in the marsh has these goals and grades, each named without its prefix: "KillAll".
  explicit BattleScreens(const std::vector<std::string>& goals = {"EnemyWave"},
                         const std::vector<std::string>& grades = {"Time", "Casualty"});

  MainMapRun game;
  TappingPlayer player{game};
  LC_AssetManager& assets = *LC_AssetManager::Instance();

  void enlist(int unitTypeID, uint32_t count);  // into the troop, so many in all
  void letTheMarshRise();
  void look(const std::string& name);  // without the banners of achievements
  void setCash(int cashType, uint64_t amount);

  void enterBattle(LC_Helper::MapLogicType kind = LC_Helper::MT_STORY);
  static LC_MapLogic_FightBase& battle() { return *LC_MapLogic_FightBase::Shown(); }
  static void tell(LC_GameEvent::GameEventType event);
  void closeBrief();

  static bool isShown(UIType screen) { return UI_Manager::Instance()->IsShowUISystem(screen); }
  bool menuComesBack();
  bool isWarnedOf(const std::string& text);
};

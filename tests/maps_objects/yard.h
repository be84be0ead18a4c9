// A flat field in the whole game with the map objects that a test writes, and a battle that does nothing but drive
// them as a script would. Its events are "Wave", "Count", "Rescued", "Escorted", "On" and "Off".
#pragma once

#include "battle/units/actor/actor.h"
#include "battle/units/registry/unit_registry.h"
#include "battle/units/rules/unit_spawning.h"
#include "harness/main_map_run.h"
#include "maps/fight/map_logic_fight_base.h"
#include "maps/objects/mfo_function.h"

constexpr int MILITIA = 111001, TOWER = 200003, APPRENTICE = 201001;
constexpr LC_Helper::FactionType FRIEND = LC_Helper::FT_FRIEND_LOCAL, ENEMY = LC_Helper::FT_ENEMY_LOCAL;

class YardBattle : public LC_MapLogic_FightBase {
public:
  YardBattle() : LC_MapLogic_FightBase({.m_eKind = LC_Helper::MT_CHALLENGE_PUSH}) {}
  void InitLogic(const LC_SceneManager::SceneInfo& kSceneInfo) override;  // minors: 4 militia
  void StartLogic() override { LC_MapLogicBase::StartLogic(); }
  void UpdateLogic() override;
  void NotifyGameEvent(const LC_GameEvent&) override {}
  void StartObjects();

  BOOST_DESCRIBE_CLASS(YardBattle, (LC_MapLogic_FightBase), (), (), ())
};

struct Yard : MainMapRun {
  explicit Yard(const std::string& kObjects, Show eShow = Show::Nothing);
  void leave();

  YardBattle& battle() const { return dynamic_cast<YardBattle&>(*LC_MapLogic_FightBase::Shown()); }
  LC_MFO& object(std::string_view kName) const { return *find<LC_MFO>("Battle/" + std::string(kName)); }
  LC_MFO::StateType stateOf(std::string_view kName) const { return object(kName).CurrentStateType(); }
  LC_Actor_Unit* unitOf(std::string_view kName) const;  // that shows the object

  LC_Actor_Unit& place(int iUnitTypeID, LC_Helper::FactionType eFaction, Vec3 kPoint);  // it stands still
  UnitList living(int iUnitTypeID, LC_Helper::FactionType eFaction) const;
  int sent(int iUnitTypeID = MILITIA) const;  // enemies that live or wait in the queue
};

// The three ways in which the player's troop comes onto the field. Each also puts the camera where that happens.
#pragma once

#include "core/shared/time_manager.h"
#include "maps/fight_components/fight_action.h"
#include "platform/ground/objects/scene_object.h"

#include <vector>

class LC_Actor_Unit;

// One more unit of the troop, at once and with a flash. None when it can't be made.
LC_Actor_Unit* SpawnBoughtUnit(int iUnitTypeID, platform::Vec3 kPosition);

class LC_FightAction_SpawnMyTroop : public LC_FightActionBase {
public:
  void StartAction() override;

  platform::Ref<platform::SceneObject> m_kSpawnCenter;

  BOOST_DESCRIBE_CLASS(LC_FightAction_SpawnMyTroop, (LC_FightActionBase), (m_kSpawnCenter), (), ())

protected:
  platform::Vec3 _center() const;
};

// The whole troop at the start, a unit type at each rally point in turn.
class LC_FightAction_SpawnMyTroop_Default : public LC_FightAction_SpawnMyTroop {
public:
  void StartAction() override;

  std::vector<platform::Ref<platform::SceneObject>> m_kPlayerTroopRallyPoints;  // none: at the centre

  BOOST_DESCRIBE_CLASS(LC_FightAction_SpawnMyTroop_Default, (LC_FightAction_SpawnMyTroop), (m_kPlayerTroopRallyPoints),
                       (), ())

protected:
  virtual void _spawnFirstTroops();
  void _spawnPlayerUnitTroop(int iUnitTypeID, int iTroopIndex);  // through the spawn queue
};

// Six unit types at a time: when one is used up, the next comes in.
class LC_FightAction_SpawnMyTroop_ChallengeEndless : public LC_FightAction_SpawnMyTroop_Default {
public:
  void UpdateAction() override;

  BOOST_DESCRIBE_CLASS(LC_FightAction_SpawnMyTroop_ChallengeEndless, (LC_FightAction_SpawnMyTroop_Default), (), (), ())

private:
  void _spawnFirstTroops() override;
  void _fillFreeSlots();
  UT_Timer m_kTimer_Update;
};

// One unit for each purchase, which sets out by itself. What can't be bought is refused without a word.
class LC_FightAction_SpawnMyTroop_ChallengePush : public LC_FightAction_SpawnMyTroop {
public:
  void NotifyGameEvent(const LC_GameEvent& kEvent) override;

  platform::Ref<platform::SceneObject> m_kMoveLocation;

  BOOST_DESCRIBE_CLASS(LC_FightAction_SpawnMyTroop_ChallengePush, (LC_FightAction_SpawnMyTroop), (m_kMoveLocation), (),
                       ())
};

// The battle in a dungeon. The troop starts in a chunk drawn by chance, and the script gets the map objects of all
// chunks as its export "EX_MFO_Enemy". Who falls here is lost for good. A win pays nothing by itself.
#pragma once

#include "maps/fight/map_logic_fight_base.h"

class LC_FightAction_SpawnMyTroop_Default;
class LC_Scene_Dungeon;

class LC_MapLogic_Dungeon : public LC_MapLogic_FightBase {
public:
  LC_MapLogic_Dungeon();
  void InitLogic(const LC_SceneManager::SceneInfo& kSceneInfo) override;

  // For the script
  int RaceType() const { return m_eRaceType; }
  int DungeonDifficultConfigID() const { return m_iDungeonDifficultConfigID; }
  float AdditionDifficultRate() const { return m_fAdditionDifficultRate; }
  void GrantPickedReward() const;

  platform::Ref<LC_FightAction_SpawnMyTroop_Default> m_kFightAction_SpawnMyTroop;

  BOOST_DESCRIBE_CLASS(LC_MapLogic_Dungeon, (LC_MapLogic_FightBase),
                       (m_kFightAction_SpawnMyTroop, RaceType, DungeonDifficultConfigID, AdditionDifficultRate,
                        GrantPickedReward),
                       (), ())

private:
  void _chooseStart(const LC_Scene_Dungeon& kScene);
  bool _exportEnemies(const LC_Scene_Dungeon& kScene);

  LC_Helper::UnitRaceType m_eRaceType = LC_Helper::URT_CREATURE_HUMAN;
  int m_iDungeonDifficultConfigID = 0;
  float m_fAdditionDifficultRate = 1;
};

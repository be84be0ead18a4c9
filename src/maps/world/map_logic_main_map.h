// The map logic of the world map. It drives the lands, turns the game's events into what the player sees there, and
// settles rebellions that the troop fights without the player (map_logic_auto_fight.cpp).
//
// It is started anew at every showing and never ended. Starting keeps the troop records and rewards, and so does an
// accepted automatic fight keep its result: the result screen reads them as it does after a battle.
#pragma once

#include "core/shared/time_manager.h"
#include "maps/logic/map_logic_base.h"

class LC_WorldArea;

class LC_MapLogic_MainMap : public LC_MapLogicBase {
public:
  struct AutoFightResult {
    struct UnitCasualtyEntry {
      int m_iUnitDeadCount = 0;
      float m_fUnitDeadSpeed = 1;  // the part of the shown fight after which all of them have fallen
    };
    bool m_bInAutoFight = false;
    bool m_bFightWin = false;
    int m_iWorldAreaID = 0;
    int m_iRebelDifficultID = 0;
    platform::OrderedMap<int, UnitCasualtyEntry> m_kUnitCasualtyResult;  // by unit type
    void ReUse() { *this = {}; }
  };

  LC_MapLogic_MainMap() { m_eMapLogicType = LC_Helper::MT_MAINMAP; }
  void InitLogic(const LC_SceneManager::SceneInfo&) override;
  void StartLogic() override;
  void EndLogic() override;
  void UpdateLogic() override;
  void NotifyGameEvent(const LC_GameEvent& kEvent) override;
  std::string WorldAreaObjectPath(int iWorldAreaID) const override;

  LC_WorldArea* GetWorldArea(int iWorldAreaID) const;
  LC_WorldArea* SearchWorldArea(LC_Helper::WorldAreaFuncType eFuncType) const;  // among those that are not locked
  const AutoFightResult& GetAutoFightResult() const { return m_kAutoFightResult; }

  std::vector<platform::Ref<LC_WorldArea>> m_kWorldAreaList;

  BOOST_DESCRIBE_CLASS(LC_MapLogic_MainMap, (LC_MapLogicBase), (m_kWorldAreaList), (), ())

private:
  void _updateWorldArea(bool bForce);
  void _showCollected(int iWorldAreaID, const ContentVector& kContent) const;
  void _showUnlocked(int iWorldAreaID) const;
  void _showLiberated(int iWorldAreaID) const;

  void _beginAutoFight(int iWorldAreaID, int iRebelDifficultID);
  void _loseAutoFight();
  void _winAutoFight(int iRebelStrength);
  void _acceptAutoFight();
  void _takeAutoFightLosses();
  void _grantAutoFightRewards();
  void _grantAutoFightExperience();

  UT_Timer m_kTimer_Update;
  platform::OrderedMap<int, platform::Ref<LC_WorldArea>> m_kWorldAreaNodeMap;
  AutoFightResult m_kAutoFightResult;
  std::vector<int> m_kAllTroopUnitTypeIDList;
};

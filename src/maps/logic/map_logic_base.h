// What a shown scene plays: the main map or a battle. The base of all kinds; its scene starts, updates and ends it.
#pragma once

#include "core/shared/shared_rules.h"
#include "maps/scenes/scene_manager.h"

// How one unit type of the player's troop fares in this battle.
struct LC_TroopRecordEntry {
  int m_iUnitTypeID = 0;
  int m_iCurrentCount = 0;
  int m_iMaxCount = 0;
  float m_fLastRecruitInFightTime = 0;  // process time
  int m_iRecruitInFightCD = 0;          // seconds
};

class LC_MapLogicBase : public platform::Component {
public:
  virtual void InitLogic(const LC_SceneManager::SceneInfo&) {}
  virtual void StartLogic();  // from now on it runs, and the camera looks as it asks
  virtual void EndLogic() {}
  virtual void UpdateLogic() {}  // each frame
  virtual void NotifyGameEvent(const LC_GameEvent&) {}
  virtual LC_TroopRecordEntry* GetTroopRecordEntry(int /*iUnitTypeID*/) { return nullptr; }
  virtual int FightWorldAreaID() const { return 0; }  // the area that a battle is fought for
  virtual std::string WorldAreaObjectPath(int /*iWorldAreaID*/) const { return {}; }  // of its mark on the main map

  void EnableMapLogic(bool bEnable);  // the one of several that its scene plays
  float GetMapLogicRunTime() const;

  LC_Helper::MapLogicType m_eMapLogicType = LC_Helper::MT_NONE;
  int m_iMapLogicID = 0;
  float m_fCameraRot = 45;
  int m_iCameraFOV = 15;

  BOOST_DESCRIBE_CLASS(LC_MapLogicBase, (platform::Component),
                       (m_iMapLogicID, m_fCameraRot, m_iCameraFOV, GetMapLogicRunTime), (), ())

protected:
  bool m_bEnableMapLogic = false;
  float m_fMapLogicStartTime = 0;  // process time
};

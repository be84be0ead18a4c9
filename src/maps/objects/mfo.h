// A map object: a camp, a gate, a chest, a point to take. It has a state, a side and perhaps a unit that shows it; what
// it does is up to its functions (mfo_function.h). Objects talk to each other in named events, through the battle.
//
// The battle only calls ReUse and relays events. The battle's script drives the rest: InitLogic, StartLogic,
// UpdateLogic in every frame, EndLogic. Nothing leaves ST_WAIT_ACTIVE but a function.
#pragma once

#include "core/shared/shared_rules.h"
#include "platform/ground/objects/scene_object.h"

#include <map>
#include <string>
#include <string_view>
#include <vector>

class LC_MFOFunction;

class LC_MFO : public platform::Component {
public:
  enum StateType : int { ST_NONE, ST_WAIT_ACTIVE, ST_ACTIVING, ST_ACTIVED, ST_END };
  BOOST_DESCRIBE_NESTED_ENUM(StateType, ST_NONE, ST_WAIT_ACTIVE, ST_ACTIVING, ST_ACTIVED, ST_END)
  using EventCounts = std::map<std::string, int, std::less<>>;

  virtual std::string Descript() const;  // for whoever authors a scene
  virtual void ReUse();
  virtual void InitLogic() = 0;
  virtual void StartLogic() = 0;
  virtual void UpdateLogic() = 0;
  virtual void EndLogic();
  virtual bool SetStateType(StateType eStateType, bool bForce);  // whether the state was entered
  virtual void SendMFOEvent(const std::string& kEvent);
  virtual void NotifyMFOEvent(const std::string& kEvent) = 0;

  StateType CurrentStateType() const { return m_eCurrentStateType; }
  double CurrentStateTypeStartTime() const { return m_fCurrentStateTypeStartTime; }  // process time
  LC_Helper::FactionType CurrentFactionType() const { return m_eCurrentFactionType; }
  uint32_t VisibleUnitID() const { return m_uiVisibleUnitID; }  // 0: no unit shows it
  void SetVisibleUnitID(uint32_t uiUnitID) { m_uiVisibleUnitID = uiUnitID; }

  const EventCounts& SendEventMap() const { return m_kDebug_SendEventMap; }
  const EventCounts& RecvEventMap() const { return m_kDebug_RecvEventMap; }
  void Debug_RecordRecvEvent(const std::string& kEvent);
  static std::string GetMFOStateTypeName(StateType eStateType);  // a mark in rich text

  LC_Helper::UnitRaceType m_eConfig_RaceType = LC_Helper::URT_MAX_COUNT;
  LC_Helper::FactionType m_eConfig_FactionType = LC_Helper::FT_ENEMY_LOCAL;
  platform::MayBeNone<platform::SceneObject> m_kConfig_LinkNode;  // where a link to it ends

  BOOST_DESCRIBE_CLASS(LC_MFO, (platform::Component),
                       (m_eConfig_RaceType, m_eConfig_FactionType, m_kConfig_LinkNode, ReUse, InitLogic, StartLogic,
                        UpdateLogic, EndLogic, SetStateType, SendMFOEvent, NotifyMFOEvent, CurrentStateType,
                        CurrentStateTypeStartTime, CurrentFactionType, VisibleUnitID),
                       (), ())

protected:
  virtual void _notifyMFOStateChange(StateType) {}

private:
  StateType m_eCurrentStateType = ST_NONE;
  double m_fCurrentStateTypeStartTime = 0;
  LC_Helper::FactionType m_eCurrentFactionType = LC_Helper::FT_ENEMY_LOCAL;
  uint32_t m_uiVisibleUnitID = LC_Helper::INVALID_ID;
  EventCounts m_kDebug_SendEventMap, m_kDebug_RecvEventMap;
};

// One object with its functions, which are driven in the order of their list.
class LC_MFO_Single : public LC_MFO {
public:
  std::string Descript() const override;
  void ReUse() override;
  void InitLogic() override;
  void StartLogic() override;
  void UpdateLogic() override;
  void SendMFOEvent(const std::string& kEvent) override;
  void NotifyMFOEvent(const std::string& kEvent) override;

  std::vector<platform::Ref<LC_MFOFunction>> m_akAllFunctionList;

  BOOST_DESCRIBE_CLASS(LC_MFO_Single, (LC_MFO), (m_akAllFunctionList), (), ())

protected:
  void _notifyMFOStateChange(StateType eStateType) override;
};

// Objects that are driven together, some always and some by chance. A group has no state and passes on no events: a
// member that needs them is listed in the battle as well.
class LC_MFO_Group : public LC_MFO {
public:
  std::string Descript() const override;
  void ReUse() override;
  void InitLogic() override;  // draws the members
  void StartLogic() override;
  void UpdateLogic() override;
  void EndLogic() override;
  void SendMFOEvent(const std::string& kEvent) override;
  void NotifyMFOEvent(const std::string&) override {}

  // The chance of each random member, also in the groups below. ReUse clears it: set it just before InitLogic.
  float RandomMFODensity() const { return m_fConfig_RandomMFODensity; }
  void SetRandomMFODensity(float fDensity);
  const std::vector<platform::Ref<LC_MFO>>& ActiveMFOList() const { return m_kActiveMFOList; }

  std::vector<platform::Ref<LC_MFO>> m_kConfig_FixMFOList, m_kConfig_RandomMFOList;

  BOOST_DESCRIBE_CLASS(LC_MFO_Group, (LC_MFO),
                       (m_kConfig_FixMFOList, m_kConfig_RandomMFOList, RandomMFODensity, SetRandomMFODensity), (), ())

private:
  float m_fConfig_RandomMFODensity = 0;
  std::vector<platform::Ref<LC_MFO>> m_kActiveMFOList;
};

// A mark that scenes may carry. It does nothing.
class LC_MFO_Lua : public platform::Component {
  BOOST_DESCRIBE_CLASS(LC_MFO_Lua, (platform::Component), (), (), ())
};

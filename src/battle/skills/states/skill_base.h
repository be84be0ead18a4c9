// A unit's skill is one state of its machine. The template says when things happen (time keys, and loop controls that
// repeat them), from how far, and for how long; the kind of skill decides how the unit approaches its target and what a
// key does.
//
// Nobody starts a skill directly: the unit's queue asks PrepareExecuteSkill about a request until the skill drops it
// or takes it. Keys fire only when the machine is updated, about three times a second. Leaving the state early stops
// further keys and nothing else. The cooldown runs from the start, and ends with the unit's life.
//
// A skill stands on a child of its unit, with its areas and sockets below it.
#pragma once

#include "battle/units/scanning/filter_map.h"
#include "battle/units/states/actor_state.h"
#include "core/shared/shared_rules.h"
#include "platform/ground/basics/mathematics.h"
#include "presentation/models/animation_name.h"

#include <string>
#include <string_view>
#include <vector>

class LC_Movement_Base;
class LC_SkillPendingEntry;
class RD_ShapeHelperBase;
struct ProjectileLaunch;

class LC_Skill_Base : public LC_State_ActorBase {
public:
  // Which targets a unit's own mind puts into a request.
  enum AIPendingType : int { APT_ONE_LOCKED_TARGET, APT_ALL_LOCKED_TARGET, APT_SELF };
  // How the player aims the skill.
  enum ManulPendingType : int { MPT_PARABOLA_LINE, MPT_STRAIGHT_LINE, MPT_CIRCLE, MPT_IMMEDIATE };
  BOOST_DESCRIBE_NESTED_ENUM(ManulPendingType, MPT_PARABOLA_LINE, MPT_STRAIGHT_LINE, MPT_CIRCLE, MPT_IMMEDIATE)

  // The answers of PrepareExecuteSkill.
  static constexpr int PREPARE_DROP = -1, PREPARE_WAIT = 0, PREPARE_EXECUTE = 1;

  struct TimeKey {
    void Copy(const TimeKey& kSrcTimeKey) { *this = kSrcTimeKey; }

    float m_fTime = 0;  // in the state's time
    std::string m_kProjectileResourceName;
    float m_fProjectileScale = 0;
    float m_fProjectileMoveSpeed = 0;
    float m_fProjectileLifeTime = 0;
    std::vector<platform::Ref<RD_ShapeHelperBase>> m_kColliderList;
    std::vector<platform::Ref<platform::SceneObject>> m_kProjectileSocketList;
    std::vector<int> m_kEffectIDList;
    std::vector<int> m_kUnitFilterIDList;
    BOOST_DESCRIBE_CLASS(TimeKey, (),
                         (m_fTime, m_kProjectileResourceName, m_fProjectileScale, m_fProjectileMoveSpeed,
                          m_fProjectileLifeTime, m_kColliderList, m_kProjectileSocketList, m_kEffectIDList,
                          m_kUnitFilterIDList),
                         (), ())
  };

  // Fires a key again and again. Once a control has ended, those listed after it are silent too.
  struct TimeKeyLoopControl {
    int m_iTimeKeyIndex = 0;
    float m_fStartLoopTime = 0, m_fEndLoopTime = 0;
    float m_fLoopInterval = 0;
    float m_fLastLoopTime = 0;
    BOOST_DESCRIBE_CLASS(TimeKeyLoopControl, (), (m_iTimeKeyIndex, m_fStartLoopTime, m_fEndLoopTime, m_fLoopInterval),
                         (), ())
  };

  void Init() override;  // for each life of the unit
  void StateStart(LC_StateMachine_Base& kStateMachine, double fCurrentTime, float fDeltaTime) override;
  StateProcessResult StateProcess(LC_StateMachine_Base& kStateMachine, double fCurrentTime, float fDeltaTime,
                                  float fStateProcessTime) override;

  virtual AIPendingType GetAIPendingType() const { return APT_SELF; }
  ManulPendingType GetManulPendingType() const { return m_eManulPendingType; }
  virtual std::string_view GetSkillDescript() const { return "技能基类，不能直接使用"; }
  // While the request waits, the unit may have been sent to a better place.
  virtual int PrepareExecuteSkill(const LC_SkillPendingEntry& /*kPendingEntry*/) { return PREPARE_EXECUTE; }
  void SetOutAnew() { m_fLastPrepareMoveTime = 0; }           // the next question gives the unit a new goal
  bool StrikesFoes(LC_Helper::UnitMoveMode eMoveMode) const;  // who move like that
  // Whether a unit that stood there could use it on the target, and how far the two may be from each other for that.
  bool Reaches(platform::Vec3 kFrom, const LC_Actor_Unit& kTarget) const;
  virtual float ReachOf(const LC_Actor_Unit& /*kTarget*/) const { return m_fMaxDistance; }
  virtual bool IsInCD(double fCurrentTime, float fSkillCDRate) const;
  float GetSkillLeftCD(double fCurrentTime, float fSkillCDRate) const;

  std::string m_kAbstract;  // a note for whoever reads the template
  std::string m_kSkillIconPath = "Skill_Default";
  std::vector<TimeKey> m_kConfig_TimeKeyList;  // in the order of their times
  std::vector<TimeKeyLoopControl> m_kConfig_TimeKeyLoopControlList;
  std::vector<LC_UnitFilterMap::FilterType> m_kSkillTargetFilterType;  // the unit's lists that hold its targets
  bool m_bPrepare_Moving_Near = true;                                  // the unit may step back,
  bool m_bPrepare_Moving_Far = true;                                   // come closer,
  bool m_bPrepare_Moving_ZDiff = true;         // step to its target's depth as the camera sees it,
  bool m_bPrepare_Moving_Block = false;        // and looks for a line that no wall cuts
  bool m_bPrepare_Moving_IgnoreYDiff = false;  // the range holds for targets on another level too
  ManulPendingType m_eManulPendingType = MPT_IMMEDIATE;
  float m_fConfig_SkillLength = 0;
  float m_fConfig_SkillCD = 1;  // the unit table's cell overrides it
  AnimationName m_eSkillAnimName = AnimationName::ATTACK_1;
  float m_fMinDistance = 0, m_fMaxDistance = 0;
  float m_fZTolerance = 0.1f;
  int m_iMaxEffectUnitCount = 3;  // for each key

protected:
  virtual void _begin();  // with a request of its own: turns to the locked point and plays its animation
  virtual void _notifyKeyEvent(int /*iKeyIndex*/) {}

  // ---- Running
  LC_Movement_Base& _movement() const;
  const LC_SkillPendingEntry* _request() const;  // the one being executed
  bool _checkSkillPendingEntry(const LC_SkillPendingEntry* kEntry) const;
  void _stopAndFace(platform::Vec3 kPoint) const;
  void _strikeAreas(LC_Actor_Unit& kOwnerUnit, const TimeKey& kTimeKey) const;
  ProjectileLaunch _launchOf(const TimeKey& kTimeKey) const;  // all but its place and its aim
  bool _placeTrigger(const TimeKey& kTimeKey, platform::Vec3 kPosition, platform::Vec3 kAim) const;
  void _logOnce(std::string_view kFault) const;  // of the template

  // ---- Approaching (skill_approach.cpp)
  struct Approach;
  struct Locking {
    float m_fInterval;  // for which the point stays locked while the target hardly moves
    bool m_bTestsLine;  // whether a wall on the way counts
  };
  static constexpr Locking LOCKING_OF_MELEE{2, false}, LOCKING_OF_RANGE{3, true}, LOCKING_OF_RUSH{2, true};
  // Locks the target point anew and answers true when that is due. Only then is the unit given a new goal.
  bool _updatePrepareSkillMoveInfo(Locking kLocking, double fCurrentTime, platform::Vec3 kCurrentLocation,
                                   platform::Vec3 kTargetPosition);
  Approach _measureApproach(Locking kLocking, platform::Vec3 kTarget, platform::Vec3 kPointToLock);
  int _comeCloser(const Approach& kApproach, platform::Vec3 kGoal) const;
  int _headBeyond(const Approach& kApproach, const LC_SkillPendingEntry& kPendingEntry, float fBeyond) const;
  int _stepBack(const Approach& kApproach, float fDistance) const;
  void _stepToDepth(const Approach& kApproach, platform::Vec3 kPoint) const;
  int _executeUnlessBlocked(const Approach& kApproach) const;
  bool _canPrepareSkillMove_Near() const { return m_bPrepare_Moving_Near; }
  bool _canPrepareSkillMove_Far(platform::Vec3 kGoal) const;
  bool _canPrepareSkillMove_ZDiff(platform::Vec3 kGoal) const;
  bool _canPrepareSkillMove_Block(platform::Vec3 kGoal) const;

  platform::Vec3 m_kSkillLockedLocation;  // where it aims

private:
  void _fireTimeKeys(float fStateTime);
  void _fireLoopKeys(float fStateTime);
  void _fireKey(int iKeyIndex);
  bool _orderAllowsMove(platform::Vec3 kGoal) const;

  int m_iUsedKeyIndex = 0;         // the last one fired in this run
  double m_fLastUseSkillTime = 0;  // 0: never
  double m_fLastPrepareMoveTime = 0;
  bool m_bLastPrepareIsBlock = false;

  BOOST_DESCRIBE_CLASS(LC_Skill_Base, (LC_State_ActorBase),
                       (m_kAbstract, m_kSkillIconPath, m_kConfig_TimeKeyList, m_kConfig_TimeKeyLoopControlList,
                        m_kSkillTargetFilterType, m_bPrepare_Moving_Near, m_bPrepare_Moving_Far,
                        m_bPrepare_Moving_ZDiff, m_bPrepare_Moving_Block, m_bPrepare_Moving_IgnoreYDiff,
                        m_eManulPendingType, m_fConfig_SkillLength, m_fConfig_SkillCD, m_eSkillAnimName, m_fMinDistance,
                        m_fMaxDistance, m_fZTolerance, m_iMaxEffectUnitCount),
                       (), ())
};

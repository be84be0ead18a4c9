// What the player tells a unit. An order does not replace the unit's tree: it steers the movement now and then, and
// says whether the unit may ask for skills and walk up to their targets. The unit holds its order until the order
// says that it is over, or another one comes. Its first check is one interval after it was made.
#pragma once

#include "core/shared/time_manager.h"
#include "platform/ground/basics/mathematics.h"

#include <cstdint>

class LC_Actor_Unit;

class LC_AICommand_UnitBase {
public:
  enum AICommandType : int { ACT_NONE, ACT_UNIT_STOP, ACT_UNIT_MOVE, ACT_UNIT_HOLD, ACT_UNIT_ATTACK };

  LC_AICommand_UnitBase() = default;
  virtual ~LC_AICommand_UnitBase() = default;
  virtual bool CanPrepareSkillMove(platform::Vec3 /*kTargetLocation*/) const { return true; }
  virtual bool CanPendingSkill() const { return true; }
  virtual bool YieldToAimedSkill() { return false; }  // the player has just aimed one; false: the order is over
  virtual bool UpdateLogic(LC_Actor_Unit&, double /*fCurrentTime*/) { return true; }  // false: it is over

  AICommandType m_eCommandType = ACT_NONE;
  double m_fCommandStartTime = 0;

protected:
  LC_AICommand_UnitBase(AICommandType eType, double fStartTime)
    : m_eCommandType(eType), m_fCommandStartTime(fStartTime) {}
};

// A second of doing nothing; whoever gives it stops the movement. Many units may share one.
class LC_AICommand_UnitStop : public LC_AICommand_UnitBase {
public:
  LC_AICommand_UnitStop();
  bool CanPrepareSkillMove(platform::Vec3) const override { return false; }
  bool CanPendingSkill() const override { return false; }
  bool UpdateLogic(LC_Actor_Unit&, double fCurrentTime) override;
};

// Walks until it is near the target, or finds no room there. For ten seconds it does nothing else, and so gets out of a
// fight. After them it stops for those in reach who fight too, chases nobody, and goes on when there are none. An aimed
// skill is used first, wherever the unit must go for it, and ends the ten seconds.
class LC_AICommand_UnitMove : public LC_AICommand_UnitBase {
public:
  explicit LC_AICommand_UnitMove(platform::Vec3 kMoveTargetLocation);
  bool CanPrepareSkillMove(platform::Vec3) const override { return m_bAimedSkillWaits; }
  bool CanPendingSkill() const override { return m_bFights; }
  bool YieldToAimedSkill() override;
  bool UpdateLogic(LC_Actor_Unit& kUnit, double fCurrentTime) override;

  platform::Vec3 m_kMoveTargetLocation;

private:
  UT_Timer m_kTimer_Update;
  bool m_bFights = false;  // on the way
  bool m_bAimedSkillWaits = false;
  double m_fSetOutTime;  // at first, or after a fight or a skill
};

// Fights near a point, and walks back when it has strayed. The zero point means: where the unit stands. Not all who are
// sent to one place find room there: whoever is held up close to it holds his own. Whoever is held up farther off, as
// at a gate, goes on as soon as he can, and strikes those in reach until then.
class LC_AICommand_UnitHold : public LC_AICommand_UnitBase {
public:
  enum StateType : int { ST_IDLE, ST_REHOLD };

  explicit LC_AICommand_UnitHold(platform::Vec3 kHoldPosition);
  bool CanPrepareSkillMove(platform::Vec3 kTargetLocation) const override;
  bool CanPendingSkill() const override { return m_eStateType == ST_IDLE || m_bHeldUp; }
  bool UpdateLogic(LC_Actor_Unit& kUnit, double fCurrentTime) override;
  platform::Vec3 HoldPosition() const { return m_kHoldPosition; }

private:
  void _setStateType(StateType eStateType) { m_eStateType = eStateType; }
  void _walkBack(LC_Actor_Unit& kUnit) const;
  platform::Vec3 m_kHoldPosition;
  UT_Timer m_kTimer_Update;
  StateType m_eStateType = ST_IDLE;
  double m_fWayBackTime = 0;  // when it set out
  bool m_bHeldUp = false;     // on its way
};

// Keeps one unit in the scanners as the hand-picked target, while it lives. No unit holds one: a tap on a foe gives
// each its own target, and only tells the selection with this order.
class LC_AICommand_UnitAttack : public LC_AICommand_UnitBase {
public:
  explicit LC_AICommand_UnitAttack(uint32_t uiTargetUnitID);
  bool UpdateLogic(LC_Actor_Unit& kUnit, double fCurrentTime) override;

  uint32_t m_uiTargetUnitID;

private:
  UT_Timer m_kTimer_Update;
};

// Skills that act through projectiles. Two of them aim, at a point or at a unit; the others vary how many projectiles
// go where. A launch that fails gives up the key's remaining sockets.
#pragma once

#include "battle/skills/states/skill_base.h"

#include <algorithm>
#include <cstdint>

// A working copy of a request's targets. Units and points are two lists that know nothing of each other.
struct SkillTargets {
  struct Target {
    uint32_t m_uiID;
    platform::Vec3 m_kLocation;
  };

  void Fill(const LC_SkillPendingEntry* kRequest);
  size_t Count() const { return std::min(m_kTargetIDList.size(), m_kTargetLocationList.size()); }
  Target Draw() const;
  void Remove(const Target& kTarget);
  void KeepNear(platform::Vec3 kCentre, float fDistance, int iMaxCount);

  std::vector<uint32_t> m_kTargetIDList;
  std::vector<platform::Vec3> m_kTargetLocationList;
};

// One projectile from each socket, towards the point.
class LC_Skill_Range_LockLocation : public LC_Skill_Base {
public:
  AIPendingType GetAIPendingType() const override { return APT_ONE_LOCKED_TARGET; }
  std::string_view GetSkillDescript() const override;
  int PrepareExecuteSkill(const LC_SkillPendingEntry& kPendingEntry) override;

  float m_fLocationBiasRadius = 0;  // how far each projectile's aim scatters

protected:
  void _notifyKeyEvent(int iKeyIndex) override;

  BOOST_DESCRIBE_CLASS(LC_Skill_Range_LockLocation, (LC_Skill_Base), (m_fLocationBiasRadius), (), ())
};

// A trap near the point.
class LC_Skill_Range_LockLocation_PlaceTrigger : public LC_Skill_Range_LockLocation {
public:
  std::string_view GetSkillDescript() const override;

protected:
  void _notifyKeyEvent(int iKeyIndex) override;

  BOOST_DESCRIBE_CLASS(LC_Skill_Range_LockLocation_PlaceTrigger, (LC_Skill_Range_LockLocation), (), (), ())
};

// One projectile from each socket, towards the unit.
class LC_Skill_Range_LockTarget : public LC_Skill_Base {
public:
  AIPendingType GetAIPendingType() const override { return APT_ONE_LOCKED_TARGET; }
  std::string_view GetSkillDescript() const override;
  int PrepareExecuteSkill(const LC_SkillPendingEntry& kPendingEntry) override;

protected:
  void _notifyKeyEvent(int iKeyIndex) override;

  BOOST_DESCRIBE_CLASS(LC_Skill_Range_LockTarget, (LC_Skill_Base), (), (), ())
};

// Each projectile is given all targets that are near enough.
class LC_Skill_Range_LockTarget_Link : public LC_Skill_Range_LockTarget {
public:
  AIPendingType GetAIPendingType() const override { return APT_ALL_LOCKED_TARGET; }
  std::string_view GetSkillDescript() const override;

protected:
  void _notifyKeyEvent(int iKeyIndex) override;

private:
  SkillTargets m_kTargets;

  BOOST_DESCRIBE_CLASS(LC_Skill_Range_LockTarget_Link, (LC_Skill_Range_LockTarget), (), (), ())
};

// Each key serves another target, and the last one when all have had their turn. Unit and point are drawn
// independently: it suits projectiles that follow the unit.
class LC_Skill_Range_LockTarget_Loop : public LC_Skill_Range_LockTarget {
public:
  AIPendingType GetAIPendingType() const override { return APT_ALL_LOCKED_TARGET; }
  std::string_view GetSkillDescript() const override;

protected:
  void _begin() override;
  void _notifyKeyEvent(int iKeyIndex) override;

private:
  SkillTargets m_kTargets;  // still to be served in this run

  BOOST_DESCRIBE_CLASS(LC_Skill_Range_LockTarget_Loop, (LC_Skill_Range_LockTarget), (), (), ())
};

// Each socket serves another target. Unit and point are drawn independently here too.
class LC_Skill_Range_LockTarget_Multi : public LC_Skill_Range_LockTarget {
public:
  AIPendingType GetAIPendingType() const override { return APT_ALL_LOCKED_TARGET; }
  std::string_view GetSkillDescript() const override;

protected:
  void _notifyKeyEvent(int iKeyIndex) override;

private:
  SkillTargets m_kTargets;  // still to be served at this key

  BOOST_DESCRIBE_CLASS(LC_Skill_Range_LockTarget_Multi, (LC_Skill_Range_LockTarget), (), (), ())
};

// A trap near the place where the unit stood.
class LC_Skill_Range_LockTarget_PlaceTrigger : public LC_Skill_Range_LockTarget {
public:
  std::string_view GetSkillDescript() const override;

protected:
  void _notifyKeyEvent(int iKeyIndex) override;

  BOOST_DESCRIBE_CLASS(LC_Skill_Range_LockTarget_PlaceTrigger, (LC_Skill_Range_LockTarget), (), (), ())
};

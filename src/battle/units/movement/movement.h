// How a unit is placed, sent and turned. States, orders, skills and tasks speak to the base; the template decides
// whether a walker takes the unit along paths or it stands for ever, as a tower does. Locations are the local
// positions of the unit's object, read back at every update of the unit.
//
// How a walker gets through a crowd stands in walker.h. A unit that all the same has not got on for 1.5 s, or 4 s out
// of view, is held up (IsHeldUp). Near the place where it was sent it then stays. Farther off, its order or the scanner
// that knows its foe lets it shove for 8 s (PushOut) and sends it anew; until then it strikes those in reach.
//
// Each life of a pooled unit begins with Init, not with ReUse, which nothing in the game calls.
#pragma once

#include "core/shared/shared_rules.h"
#include "platform/ground/basics/mathematics.h"
#include "platform/ground/objects/component.h"

#include <optional>
#include <vector>

namespace platform {
class Walker;
}
class LC_Actor_Unit;

class LC_Movement_Base : public platform::Component {
public:
  using Vec3 = platform::Vec3;
  static constexpr float FLY_HEIGHT = 1;

  virtual void Init();
  virtual void ReUse();
  virtual void UpdateMovement(bool /*bInView*/) {}

  // Placing and sending
  Vec3 CurrentLocation() const { return m_kCurrentLocation; }
  virtual void SetCurrentLocation(Vec3 kLocation);
  virtual void FixTerrainHeight(float fYDelta);  // onto the terrain, and so far above it
  Vec3 TargetLocation() const { return m_kTargetLocation; }
  virtual void SetTargetLocation(Vec3 kLocation);
  virtual std::optional<Vec3> NextMoveLocation() const { return m_kTargetLocation; }
  virtual Vec3 NearestReachable(Vec3 /*kLocation*/) const { return m_kCurrentLocation; }  // on foot, from here
  virtual void MoveAlong(const std::vector<Vec3>& /*kPath*/) {}
  virtual void Stop();
  virtual void PushOut() {}  // of a crowd: for a while it shoves those whom it finds no way round
  virtual bool NeedMoving() const { return false; }
  bool WasStopped() const { return m_bStopped; }                       // and not sent anywhere since
  virtual bool IsHeldUp(double /*fSentTime*/) const { return false; }  // it has not got on for a while since then
  virtual bool HasValidePath() const { return true; }
  virtual void EnablePathFinding(bool /*bEnable*/) {}
  virtual bool IsEnablePathFinding() const { return false; }
  virtual void SetFlyHeight(float /*fHeight*/) {}
  virtual void SetMoveMode(LC_Helper::UnitMoveMode) {}
  bool IsMoving() const { return m_bIsMoving; }
  void SetIsMoving(bool bIsMoving) { m_bIsMoving = bIsMoving; }

  // Facing. Fast: at once; else the direction is only stored. Either way a walker's path ends.
  Vec3 CurrentForwardDir() const { return m_kCurrentForwardDir; }
  virtual void SetCurrentForwardDir(Vec3 kDir);
  Vec3 TargetForwardDir() const { return m_kTargetForwardDir; }
  virtual void SetTargetForwardDir(Vec3 kDir);
  void FaceToLocation(Vec3 kTargetLocation, bool bFastFace);
  void FaceToDir(Vec3 kTargetDir, bool bFastFace);  // also for one that cannot rotate
  void SetFaceAngle(float fAngle, bool bFastFace);
  virtual float GetFaceAngle() const;
  int PlanDirToCamera() const { return m_iPlanDirToCamera; }  // see UT_Math::Compute2DPlanDirToCamera
  void SetPlanDirToCamera(int iDir) { m_iPlanDirToCamera = iDir; }

  // Speeds and size
  virtual float MoveSpeed() const { return m_fMoveSpeed; }
  virtual void SetMoveSpeed(float fSpeed) { m_fMoveSpeed = fSpeed; }
  virtual float RotateSpeed() const { return m_fRotateSpeed; }
  virtual void SetRotateSpeed(float fSpeed) { m_fRotateSpeed = fSpeed; }
  virtual float Radius() const { return m_fRadius; }
  virtual void SetRadius(float fRadius) { m_fRadius = fRadius; }
  virtual float WalkSpeed() const { return 0; }
  virtual float RunSpeed() const { return 0; }

  // Only stored: LC_Actor_Unit::PunchBack is what pushes a unit.
  void PunchBack(Vec3 kPunchBackLocation, float fStartSpeed, float fDecalSpeed);
  bool IsInPunchBack() const { return m_bPunchBack; }

  bool m_bComputePlanDirToCamera = false;  // for paper figures
  bool m_bStickOnTerrain = true;
  float m_fStickOnTerrainDeltaHeight = 0;
  bool m_bCanRotate = true;

protected:
  float m_fTerrainHeight = 0;
  Vec3 m_kCurrentLocation, m_kTargetLocation, m_kCurrentForwardDir, m_kTargetForwardDir;
  int m_iPlanDirToCamera = 0;

  Vec3 _aboveTerrain(float fYDelta) const;
  void _updatePlanDirToCamera(Vec3 kForward);

private:
  bool m_bIsMoving = false, m_bStopped = false;
  float m_fMoveSpeed = 0, m_fRotateSpeed = 0, m_fRadius = 0;
  bool m_bPunchBack = false;
  Vec3 m_kPunchBackLocation;
  float m_fPunchBackSpeed = 0, m_fPunchBackDeaccel = 0;

  BOOST_DESCRIBE_CLASS(LC_Movement_Base, (platform::Component),
                       (m_bStickOnTerrain, m_fStickOnTerrainDeltaHeight, m_bCanRotate, CurrentLocation,
                        SetCurrentLocation, TargetLocation, SetTargetLocation, Stop, NeedMoving, FaceToLocation,
                        FaceToDir, SetFaceAngle, GetFaceAngle),
                       (), ())
};

class LC_Movement_NavPath : public LC_Movement_Base {
public:
  void Init() override;
  void UpdateMovement(bool bInView) override;
  void SetCurrentLocation(Vec3 kLocation) override;  // or the nearest place where it may stand
  void FixTerrainHeight(float fYDelta) override;
  void SetTargetLocation(Vec3 kLocation) override;  // a stunned unit does not hear it
  std::optional<Vec3> NextMoveLocation() const override;
  Vec3 NearestReachable(Vec3 kLocation) const override;
  void MoveAlong(const std::vector<Vec3>& kPath) override;
  void Stop() override;
  void PushOut() override;
  bool NeedMoving() const override;
  bool IsHeldUp(double fSentTime) const override;
  void EnablePathFinding(bool bEnable) override;
  bool IsEnablePathFinding() const override;
  void SetFlyHeight(float fHeight) override;
  void SetMoveMode(LC_Helper::UnitMoveMode eMoveMode) override;
  void SetTargetForwardDir(Vec3 kDir) override;
  float MoveSpeed() const override { return RunSpeed(); }  // not what was set
  void SetMoveSpeed(float fSpeed) override;
  float RotateSpeed() const override;
  void SetRotateSpeed(float fSpeed) override;
  float Radius() const override;
  void SetRadius(float fRadius) override;
  float WalkSpeed() const override;
  float RunSpeed() const override;

  platform::Ref<LC_Actor_Unit> m_kActorUnitComponent;
  platform::Ref<platform::Walker> m_kWalker;

private:
  void _noteStep();
  Vec3 m_kLastTargetLocation;
  Vec3 m_kLastStepAt;
  double m_fLastStepTime = 0;
  Vec3 m_kPlacedAt;  // it can walk back there, unless it is thrown

  BOOST_DESCRIBE_CLASS(LC_Movement_NavPath, (LC_Movement_Base), (m_kActorUnitComponent, m_kWalker), (), ())
};

// Stands on the terrain wherever it is put, and never turns its object.
class LC_Movement_Tower : public LC_Movement_Base {
public:
  void Init() override;
  void UpdateMovement(bool bInView) override;
  void SetCurrentLocation(Vec3 kLocation) override;
  void SetCurrentForwardDir(Vec3 kDir) override;
  bool IsHeldUp(double) const override { return true; }  // whatever it is sent at, it never gets nearer

private:
  bool m_bPlaced = false;  // in this life

  BOOST_DESCRIBE_CLASS(LC_Movement_Tower, (LC_Movement_Base), (), (), ())
};

/*
 * Throws a projectile along a Bézier curve at one locked point and settles what a contact does.
 * Init plans four control points, UpdateLogic moves the object by the curve parameter m_fT, and
 * contactBegan ends the flight. The bomb and the thrower of traps inherit the flight and replace
 * the contact: one explodes, the other launches a further projectile. m_bStop marks one that lies
 * on the ground and m_bNeedDelete one that is finished.
 */
#include "battle/skills/projectiles/arcs.h"

#include "battle/skills/effects/area_strike.h"
#include "battle/units/actor/actor.h"
#include "core/debug/debug.h"
#include "core/helpers/math_helper.h"
#include "core/shared/time_manager.h"
#include "platform/ground/basics/random.h"
#include "platform/ground/description/class_registration.h"
#include "platform/ground/objects/scene_object.h"
#include "platform/ground/system/game_clock.h"
#include "presentation/ground/area_shapes.h"

#include <algorithm>

PLATFORM_CLASS(LC_Projectile_ParabolaArrow)
PLATFORM_CLASS(LC_Projectile_ParabolaBomb)
PLATFORM_CLASS(LC_Projectile_ParabolaTrigger)

using platform::Vec3;

namespace {

// Places along the flight, which reaches its point at 1.
constexpr float T_TOP = 0.5f, T_LEAVES_CURVE = 0.95f, T_LANDS = 1, T_LOST = 3;
constexpr float LYING_TIME = 3;

}  // namespace

// ---- The arrow, and the flight of all three

std::string_view LC_Projectile_ParabolaArrow::GetDescript() const {
  return "抛物线弓箭，<color=red>只能作用一个对象</color>\n利用物理进行飞行中碰撞检测";
}

// Clears what an earlier flight left: an old m_bStop would keep the projectile lying, and an old
// m_fT would start it partway along the curve.
void LC_Projectile_ParabolaArrow::ReUse() {
  LC_Projectile_Base::ReUse();
  m_fT = 0;
  m_fTotalMoveTime = 0;
  m_bStop = false;
  m_fStopTime = 0;
}

void LC_Projectile_ParabolaArrow::Init() {
  LC_Projectile_Base::Init();
  // On a refusal here m_fTotalMoveTime is still 0 from ReUse, and UpdateLogic then removes the
  // projectile.
  if (m_kLogicData.m_kConfig_LockedLocations.size() != 1) return GS_Debug::LogError("2D Arrow Have Error Logic Data");
  m_kFlewFrom = object().worldPosition();
  _planCurve(m_kFlewFrom, GetFirstLockedLocation());
  // A Bézier curve leaves its first control point towards the second, so this is the true heading
  // at the start.
  object().face(m_kMoveCP[1] - m_kMoveCP[0]);
  if (m_kTweenAnimation) m_kTweenAnimation->restart();
}

void LC_Projectile_ParabolaArrow::_planCurve(Vec3 kFrom, Vec3 kTo) {
  const Vec3 kWay = kTo - kFrom;
  const float fSpeed = m_kLogicData.m_fConfig_MoveSpeed;
  // Timed by the straight distance, not the longer curve: 20 units at speed 10 take 2 s. A speed
  // of 0 or less gives 0, which stands for no flight and spares the division.
  m_fTotalMoveTime = fSpeed > 0 ? length(kWay) / fSpeed : 0;

  // The inner points lie a fifth of the way from the ends, each raised by a little more or less than the height.
  m_kMoveCP = {kFrom, kFrom + kWay * 0.2f, kTo - kWay * 0.2f, kTo};
  // A length of 20 at a scale of 0.2 gives a height of 4, so each inner point is raised by 3.2 to
  // 4.8. Over level ground the curve itself rises to about three quarters of that.
  const float fHeight = UT_Math::ComputeLineLengthXY(kFrom, kTo) * m_fFlyHeightScale;
  m_kMoveCP[1].y += fHeight * platform::gameRandom().real(0.8f, 1.2f);
  m_kMoveCP[2].y += fHeight * platform::gameRandom().real(0.8f, 1.2f);
}

void LC_Projectile_ParabolaArrow::UpdateLogic(double fCurrentTime) {
  LC_Projectile_Base::UpdateLogic(fCurrentTime);
  if (m_bNeedDelete) return;
  if (m_bStop) m_bNeedDelete = fCurrentTime > m_fStopTime + LYING_TIME;
  else if (m_fTotalMoveTime > 0) _fly();
  else m_bNeedDelete = true;
}

// Contacts are looked for after the frame. So from where it is to land it goes only one step in each, however long.
void LC_Projectile_ParabolaArrow::_fly() {
  // Without time the object would stay in place, and face() would get a direction of zero length.
  if (platform::frameTime() <= 0) return;
  m_kFlewFrom = object().worldPosition();
  // A long frame is cut into equal steps, so that it still follows the bend: 0.1 s counted as 5
  // usual frames gives steps of 0.02 s.
  const int iSteps = platform::usualFramesIn(platform::frameTime());
  const float fStep = platform::frameTime() / static_cast<float>(iSteps);
  for (int i = 0; i == 0 || (i < iSteps && m_fT < T_LANDS); ++i) _flyOn(fStep);
}

void LC_Projectile_ParabolaArrow::_flyOn(float fStep) {
  // Up to the top m_fT grows evenly. Beyond it the factor is m_fT + 0.5, which begins at 1 and so
  // speeds up the fall without a jump. In a flight of 2 s, a step of 0.02 s adds 0.01 before the
  // top and 0.014 at 0.9.
  m_fT += fStep / m_fTotalMoveTime * (m_fT > T_TOP ? m_fT + 0.5f : 1);
  if (m_fT >= T_LOST) {
    m_bNeedDelete = true;
    return;
  }

  // Beyond the curve it keeps its heading and sinks a little.
  const Vec3 kOld = object().worldPosition();
  Vec3 kNew;
  if (m_fT < T_LEAVES_CURVE) {
    kNew = UT_Math::CalculateBezierPoint(m_fT, m_kMoveCP[0], m_kMoveCP[1], m_kMoveCP[2], m_kMoveCP[3]);
  } else {
    // At an m_fT of 1 the speed is 1.2 times the configured one, and it goes on growing until a
    // contact or T_LOST ends the flight.
    kNew = kOld + object().forwardAxis() * (m_kLogicData.m_fConfig_MoveSpeed * (m_fT / 5 + 1) * fStep);
    kNew.y -= m_fT * 0.02f * fStep;
  }
  object().setWorldPosition(kNew);
  object().face(kNew - kOld);
}

void LC_Projectile_ParabolaArrow::contactBegan(platform::Collider& kOther) {
  if (m_bStop || m_bNeedDelete) return;
  if (_isGround(kOther) || _isObstacle(kOther)) {
    Vec3 kPlace = object().worldPosition();
    // The contact comes after the move, when the object may already be below the surface, so the
    // height is taken from the terrain. After an obstacle, too, it comes to lie on the terrain at
    // that place.
    kPlace.y = RD_Helper::GetTerrainHeight(kPlace.x, kPlace.z) + m_fStickOnTerrainDeltaHeight;
    object().setWorldPosition(kPlace);
    _stopOnGround();
  } else if (LC_Actor_Unit* kVictim = _victim(kOther)) {
    // Marked before the hit, so that a further contact finds the arrow finished and only one unit
    // is struck.
    m_bNeedDelete = true;
    _pauseTween();
    _directHit(*kVictim);
  }
}

void LC_Projectile_ParabolaArrow::_stopOnGround() {
  m_bStop = true;
  m_fStopTime = UT_TimeManager::ProcessTime();
  _pauseTween();
  _playOneOf(m_kCollideGroundAudioResNameList);
}

void LC_Projectile_ParabolaArrow::_pauseTween() {
  if (m_kTweenAnimation) m_kTweenAnimation->pause();
}

// ---- The bomb

std::string_view LC_Projectile_ParabolaBomb::GetDescript() const {
  return "抛物线炸弹，<color=red>爆炸后作用碰撞区范围</color>\n可配置是否利用物理进行飞行中碰撞爆炸,如不配置,则落地后爆炸";
}

// A slow frame has carried it on.
Vec3 LC_Projectile_ParabolaBomb::_whereItPassed(const LC_Actor_Unit& kUnit) const {
  // Projects the unit's middle onto the way flown in the last frame and keeps the result within
  // it. For a way from (0,0,0) to (10,0,0) and a unit at (4,0,1), the part is 40/100 = 0.4 and the
  // place (4,0,0). A way of no length gives its start, without a division by zero.
  const Vec3 kWay = object().worldPosition() - m_kFlewFrom, kToUnit = LC_SkillHelper::MiddleOf(kUnit) - m_kFlewFrom;
  const float fPart = kWay == Vec3{} ? 0 : std::clamp(dot(kToUnit, kWay) / dot(kWay, kWay), 0.0f, 1.0f);
  return m_kFlewFrom + kWay * fPart;
}

void LC_Projectile_ParabolaBomb::contactBegan(platform::Collider& kOther) {
  if (m_bNeedDelete) return;
  const LC_Actor_Unit* kVictim = m_bCanHitUnit ? _victim(kOther) : nullptr;
  // Moved back before the explosion, so that the bomb bursts beside the unit and not at the end of
  // the frame's way.
  if (kVictim) object().setWorldPosition(_whereItPassed(*kVictim));
  if (kVictim || _isGround(kOther) || _isObstacle(kOther))
    _explode({"ParabolaBomb", m_kExplosiveGfxResName, m_kExplosiveAudioResNameList, m_kExplosiveCollision,
              m_iMaxEffectUnitCount});
}

// ---- The thrower of traps

std::string_view LC_Projectile_ParabolaTrigger::GetDescript() const {
  return "抛物线触发区，<color=red>只能在落地或碰撞时时触发一个新的触发区</color>\n";
}

void LC_Projectile_ParabolaTrigger::contactBegan(platform::Collider& kOther) {
  if (m_bStop || m_bNeedDelete) return;
  if (_isGround(kOther)) {
    // Without m_bDeleteOnStop it lies there until UpdateLogic removes it after LYING_TIME.
    // m_bStop, set next, keeps a later contact from planting a second trap.
    m_bNeedDelete = m_bDeleteOnStop;
    _stopOnGround();
    _plantTrigger(object().worldPosition());
  } else if (const LC_Actor_Unit* kVictim = m_bCollideByUnit ? _victim(kOther) : nullptr) {
    m_bNeedDelete = true;
    // The trap goes to the place of the unit, since the thrower may still be in the air.
    _plantTrigger(kVictim->object().worldPosition());
  }
}

void LC_Projectile_ParabolaTrigger::_plantTrigger(Vec3 kPoint) {
  if (m_bShowExplosive) _showBurst(m_kExplosiveGfxResName, m_kExplosiveAudioResNameList);
  ProjectileLaunch kTrap;
  kTrap.m_kResourceName = m_kTriggerResourceName;
  kTrap.m_kPosition = kPoint;
  kTrap.m_fScale = m_fTriggerScale;
  kTrap.m_uiOwnerID = m_kLogicData.m_uiConfig_OwnerID;
  kTrap.m_fLifeTime = m_fTriggerLifeTime;
  // Refers to the parameter kPoint by its address, so Launch has to run before this method
  // returns.
  kTrap.m_kLocations = {&kPoint, 1};
  kTrap.m_kEffectIDs = m_kLogicData.m_kConfig_SkillEffectIDs;
  kTrap.m_kUnitFilterIDs = m_kLogicData.m_kConfig_UnitFilterIDs;
  kTrap.Launch();
}

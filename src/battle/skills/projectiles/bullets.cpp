/*
 * Moves projectiles that fly without a curve, or span a beam, and applies their effects. The free
 * kind flies ahead and acts on what it touches, the straight one is timed by the distance to its
 * target at the start, the trace kind aims anew in each update, and the link kind joins its
 * targets with a beam. The base's Init and UpdateLogic run first, and an update stops if
 * m_bNeedDelete is set by then. The bombs explode where the bullets hit a single unit.
 */
#include "battle/skills/projectiles/bullets.h"

#include "battle/skills/effects/area_strike.h"
#include "battle/units/actor/actor.h"
#include "battle/units/fog/fog_of_war.h"
#include "battle/units/registry/unit_registry.h"
#include "platform/ground/description/class_registration.h"
#include "platform/ground/objects/scene_object.h"
#include "presentation/effects/gfx.h"
#include "presentation/ground/area_shapes.h"

#include <algorithm>
#include <utility>

PLATFORM_CLASS(LC_Projectile_FreeBullet)
PLATFORM_CLASS(LC_Projectile_FreeBomb)
PLATFORM_CLASS(LC_Projectile_StraightBullet)
PLATFORM_CLASS(LC_Projectile_TraceBullet)
PLATFORM_CLASS(LC_Projectile_TraceBomb)
PLATFORM_CLASS(LC_Projectile_LinkBullet)

using LC_SkillHelper::MiddleOf;
using platform::Vec3;

// ---- Free

void LC_Projectile_FreeBullet::Init() {
  LC_Projectile_Base::Init();
  // Counting from the launch, the first update also covers the time that has passed since then.
  m_fLastUpdateTime = m_kLogicData.m_fRuntime_StartTime;
}

void LC_Projectile_FreeBullet::UpdateLogic(double fCurrentTime) {
  LC_Projectile_Base::UpdateLogic(fCurrentTime);
  if (m_bNeedDelete) return;
  // std::exchange hands back the old time while it stores the new one. From 10.00 to 10.05 at
  // speed 20, the bullet moves 1 unit.
  const float fStep = fCurrentTime - std::exchange(m_fLastUpdateTime, fCurrentTime);
  object().setWorldPosition(object().worldPosition() +
                            object().forwardAxis() * (m_kLogicData.m_fConfig_MoveSpeed * fStep));
}

void LC_Projectile_FreeBullet::contactBegan(platform::Collider& kOther) {
  LC_Actor_Unit* kVictim = m_bNeedDelete ? nullptr : _victim(kOther);
  if (!kVictim) return;
  // Set before the hit, so a bullet that does not penetrate strikes once. One that does flies on
  // and can hit further units.
  m_bNeedDelete = !m_bPenetrate;
  _directHit(*kVictim);
}

void LC_Projectile_FreeBomb::contactBegan(platform::Collider& kOther) {
  if (m_bNeedDelete || !(_isGround(kOther) || _victim(kOther))) return;
  _explode(
    {"FreeBomb", m_kExplosiveGfxResName, m_kExplosiveAudioResNameList, m_kExplosiveCollision, m_iMaxEffectUnitCount});
}

// ---- Straight

std::string_view LC_Projectile_StraightBullet::GetDescript() const {
  return "直线子弹，<color=red>必须有锁定对象</color>\n可配置是否沿路径飞行,如不配置,则定时触发效果";
}

void LC_Projectile_StraightBullet::ReUse() {
  LC_Projectile_Base::ReUse();
  // A path time of 0 means that no path is planned; an old value would send a reused bullet along
  // its former path.
  m_fTotalMoveTime = 0;
}

void LC_Projectile_StraightBullet::Init() {
  LC_Projectile_Base::Init();
  const LC_Actor_Unit* kTarget = _hasOneTarget() ? GetFirstLockedTarget() : nullptr;
  const float fSpeed = m_kLogicData.m_fConfig_MoveSpeed;
  // The path time is then still 0, so the next update treats the bullet as arrived and ends it.
  if (!kTarget || fSpeed <= 0) return;
  m_kMoveStartPosition = object().worldPosition();
  // Measured once, so the path does not follow a target that moves, although the hit on arrival
  // goes to that target wherever it then is.
  m_kMovePath = MiddleOf(*kTarget) - m_kMoveStartPosition;
  m_fTotalMoveTime = length(m_kMovePath) / fSpeed;
  object().face(m_kMovePath);
}

void LC_Projectile_StraightBullet::UpdateLogic(double fCurrentTime) {
  LC_Projectile_Base::UpdateLogic(fCurrentTime);
  if (m_bNeedDelete) return;
  const float fElapsed = fCurrentTime - m_kLogicData.m_fRuntime_StartTime;
  if (fElapsed >= m_fTotalMoveTime) {
    m_bNeedDelete = true;
    // The target may have gone during the flight, and then the bullet ends without a hit.
    if (LC_Actor_Unit* kTarget = GetFirstLockedTarget()) _directHit(*kTarget);
  } else if (m_bMoveAlong) {
    // Worked out from the start instead of added up, so rounding errors do not gather. For 15
    // units at speed 30 the path takes 0.5 s, and after 0.1 s a fifth of it is done. Without
    // m_bMoveAlong the bullet stays put, and the path time is merely a delay.
    object().setWorldPosition(m_kMoveStartPosition + m_kMovePath * (fElapsed / m_fTotalMoveTime));
  }
}

// ---- Trace

std::string_view LC_Projectile_TraceBullet::GetDescript() const {
  return "跟踪子弹，<color=red>必须有锁定对象</color>\n 可设定是否朝向路径";
}

void LC_Projectile_TraceBullet::Init() {
  LC_Projectile_Base::Init();
  m_fLastUpdateTime = m_kLogicData.m_fRuntime_StartTime;
  // Several named targets are accepted, and the first is followed; only an empty list ends the
  // bullet here.
  if (!_hasOneTarget()) m_bNeedDelete = m_kLogicData.m_kConfig_LockedTargetIDs.empty();
}

void LC_Projectile_TraceBullet::UpdateLogic(double fCurrentTime) {
  constexpr float ARRIVAL_DISTANCE = 0.1f;
  LC_Projectile_Base::UpdateLogic(fCurrentTime);
  if (m_bNeedDelete) return;
  const float fStep = fCurrentTime - std::exchange(m_fLastUpdateTime, fCurrentTime);
  const float fWay = m_kLogicData.m_fConfig_MoveSpeed * fStep;

  // Without its target it flies straight on.
  LC_Actor_Unit* kTarget = GetFirstLockedTarget();
  if (!kTarget) {
    // The object's own axis is the last flight direction if m_bOrientAlong has turned it, and
    // otherwise the heading that it had already.
    m_kMoveDir = object().forwardAxis();
    return _advance(fWay);
  }

  // It never steps past the target, or it would circle one that it cannot touch.
  const Vec3 kLeft = MiddleOf(*kTarget) - object().worldPosition();
  const float fLeft = length(kLeft);
  // Reaching the target's middle counts even if no contact is reported. The test also keeps the
  // division below away from zero.
  if (fLeft <= ARRIVAL_DISTANCE) return _arriveAt(*kTarget);
  m_kMoveDir = kLeft / fLeft;
  // With 0.5 units left and 0.8 to go in this update, it moves 0.5; if the target stays there, the
  // next update finds it arrived.
  _advance(std::min(fWay, fLeft));
}

void LC_Projectile_TraceBullet::_advance(float fDistance) {
  object().setWorldPosition(object().worldPosition() + m_kMoveDir * fDistance);
  if (m_bOrientAlong) object().face(m_kMoveDir);
}

void LC_Projectile_TraceBullet::contactBegan(platform::Collider& kOther) {
  constexpr float ARMING_TIME = 0.1f;
  // Contacts that begin in the first 0.1 s are ignored, so whatever it touches at the launch does
  // not end it.
  if (m_bNeedDelete || _age() < ARMING_TIME) return;
  if (_isObstacle(kOther)) m_bNeedDelete = true;
  else if (LC_Actor_Unit* kVictim = _victim(kOther)) _arriveAt(*kVictim);
}

void LC_Projectile_TraceBullet::_arriveAt(LC_Actor_Unit& kUnit) {
  // Arrivals by distance and by contact both come through here. The flag is set before the effect,
  // so the other way cannot set it off again.
  m_bNeedDelete = true;
  _doTraceOnTarget(kUnit);
}

// The unit that was reached is not used: the explosion works by its own shape and its limit on
// units.
void LC_Projectile_TraceBomb::_doTraceOnTarget(LC_Actor_Unit&) {
  _explode({"TraceBomb",
            m_kExplosiveGfxResName,
            {&m_kExplosiveAudioResName, 1},
            m_kExplosiveCollision,
            m_iMaxEffectUnitCount});
}

// ---- Link

void LC_Projectile_LinkBullet::Init() {
  LC_Projectile_Base::Init();
  // Lets a reused beam strike again, since UpdateLogic strikes once for each Init.
  m_bDoEffect = false;
  m_kVisibleData_Gfx->Init();
  m_kVisibleData_Gfx->Active();
  m_kVisibleData_Gfx->m_kAnimationPlayConfig.m_bPlayLoop = true;
  // The anchors are placed before the animation starts, so the beam does not begin at the points
  // of an earlier use.
  _updateLinkDummy();
  m_kVisibleData_Gfx->PlayAnimation(m_eGfxAnimName, /*bForce=*/true);
}

void LC_Projectile_LinkBullet::UpdateLogic(double fCurrentTime) {
  LC_Projectile_Base::UpdateLogic(fCurrentTime);
  if (m_bNeedDelete) return;
  _updateLinkDummy();
  m_kVisibleData_Gfx->PlayAnimation(m_eGfxAnimName, /*bForce=*/false);
  // The old value is false only in the first update that gets here, so the targets are hit once
  // while the beam goes on following them.
  if (!std::exchange(m_bDoEffect, true)) _hitAllTargets();
}

void LC_Projectile_LinkBullet::_hitAllTargets() {
  for (uint32_t uiID : m_kLogicData.m_kConfig_LockedTargetIDs)
    if (LC_Actor_Unit* kTarget = LC_ActorManager_Unit::Instance()->FindUnit(uiID)) _directHit(*kTarget);
}

// The first anchor stays at the socket, the next ones go to the targets that are still there, the rest to the last.
void LC_Projectile_LinkBullet::_updateLinkDummy() {
  const std::vector<uint32_t>& kIDs = m_kLogicData.m_kConfig_LockedTargetIDs;
  auto kNextID = kIDs.begin();
  Vec3 kPoint = object().worldPosition();
  // kPoint holds the place for the next anchor, so an anchor is set before the next target is
  // sought. With four anchors and three targets, the second of them gone, the anchors go to the
  // socket, the first, the third and again the third.
  for (platform::SceneObject* kAnchor : m_kVisibleData_Gfx->m_kLinkDummys) {
    kAnchor->setWorldPosition(kPoint);
    const LC_Actor_Unit* kTarget = nullptr;
    while (!kTarget && kNextID != kIDs.end()) kTarget = LC_ActorManager_Unit::Instance()->FindUnit(*kNextID++);
    if (kTarget) kPoint = MiddleOf(*kTarget);
  }
}

// A beam that strikes out of the fog is seen whole.
bool LC_Projectile_LinkBullet::_isInFog() const {
  const auto isInFog = [](const platform::SceneObject* kAnchor) { return FogOfWar::Hides(kAnchor->worldPosition()); };
  // One anchor in sight is enough to show the beam. Without anchors all_of is true, and the beam
  // counts as hidden.
  return std::ranges::all_of(m_kVisibleData_Gfx->m_kLinkDummys, isInFog);
}

void LC_Projectile_LinkBullet::OnLifeEnd() {
  LC_Projectile_Base::OnLifeEnd();
  _endGfx(m_kVisibleData_Gfx);
}

// Covers a beam whose object is switched off before OnLifeEnd; after that call, _endGfx may run a
// second time here.
void LC_Projectile_LinkBullet::switchedOff() { _endGfx(m_kVisibleData_Gfx); }

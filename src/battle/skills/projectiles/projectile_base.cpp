/*
 * Carries what the kinds of projectile share, from launch to hit. A launch takes one from the
 * pool, hands it to the manager, wipes its last life, copies in the launcher's data and only then
 * calls Init. After that the manager's updates age it, while contacts are sorted by layer into
 * ground, obstacle and unit. Hits and blasts look the owner up by id at that moment, and without
 * an owner no effect is applied.
 */
#include "battle/skills/projectiles/projectile_base.h"

#include "battle/skills/effects/area_strike.h"
#include "battle/skills/effects/hit_effects.h"
#include "battle/skills/projectiles/projectile_manager.h"
#include "battle/units/actor/actor.h"
#include "battle/units/fog/fog_of_war.h"
#include "battle/units/registry/unit_registry.h"
#include "battle/units/rules/unit_filters.h"
#include "core/debug/debug.h"
#include "core/pools/prefab_pool_manager.h"
#include "platform/battlefield/collider.h"
#include "platform/ground/description/class_registration.h"
#include "platform/ground/objects/scene_object.h"
#include "presentation/audio/sound_cell.h"
#include "presentation/complaints.h"
#include "presentation/effects/gfx.h"
#include "presentation/ground/area_shapes.h"

PLATFORM_CLASS(LC_Projectile_Base)

using platform::Collider;
using platform::Vec3;

// ---- Launching

LC_Projectile_Base* ProjectileLaunch::Launch() const {
  auto* kProjectile =
    UT_PrefabPoolManager::Instance()->AllocComponent<LC_Projectile_Base>(PT_PROJECTILE, m_kResourceName);
  if (!kProjectile) {
    RD_Helper::LogErrorOnce("Can't Find Projectile ", m_kResourceName);
    return nullptr;
  }
  LC_ProjectileManager::Instance()->AddProjectile(*kProjectile);
  kProjectile->object().setPose({m_kPosition, m_kRotation, {m_fScale, m_fScale, m_fScale}});

  // ReUse comes before the data, since it would wipe it, and Init after, since it looks up the
  // owner and the kinds read their locations and targets there.
  kProjectile->ReUse();
  LC_Projectile_Base::LogicData& kData = kProjectile->m_kLogicData;
  kData.m_uiConfig_OwnerID = m_uiOwnerID;
  kData.m_fConfig_LifeTime = m_fLifeTime;
  kData.m_fConfig_MoveSpeed = m_fMoveSpeed;
  // The launcher's spans need to last only until Launch returns; the projectile keeps its own
  // copies for the whole flight.
  kData.m_kConfig_LockedLocations.assign(m_kLocations.begin(), m_kLocations.end());
  kData.m_kConfig_LockedTargetIDs.assign(m_kTargetIDs.begin(), m_kTargetIDs.end());
  kData.m_kConfig_SkillEffectIDs.assign(m_kEffectIDs.begin(), m_kEffectIDs.end());
  kData.m_kConfig_UnitFilterIDs.assign(m_kUnitFilterIDs.begin(), m_kUnitFilterIDs.end());
  kProjectile->Init();
  // The manager may not reach this one until its next frame, so the cover is set here to be right
  // from the start.
  kProjectile->UpdateFogCover();
  return kProjectile;
}

// Overwrites the position and rotation set in this launch, and leaves them so for a later Launch.
LC_Projectile_Base* ProjectileLaunch::LaunchFrom(const platform::SceneObject& kSocket) {
  m_kPosition = kSocket.worldPosition();
  m_kRotation = kSocket.worldRotation();
  return Launch();
}

// ---- Living

void LC_Projectile_Base::LogicData::ReUse() {
  m_uiConfig_OwnerID = 0;
  m_fConfig_MoveSpeed = 0;
  m_fConfig_LifeTime = 0;
  m_kConfig_LockedTargetIDs.clear();
  m_kConfig_LockedLocations.clear();
  m_kConfig_SkillEffectIDs.clear();
  m_kConfig_UnitFilterIDs.clear();
  m_fRuntime_StartTime = 0;
}

void LC_Projectile_Base::ReUse() {
  m_eModelType = RD_Helper::VT_3D;
  m_kLogicData.ReUse();
}

void LC_Projectile_Base::Init() {
  m_kLogicData.m_fRuntime_StartTime = UT_TimeManager::ProcessTime();
  // A pooled projectile comes back with this flag still set from its last life. A kind that wants
  // to give up at launch must set it after this call.
  m_bNeedDelete = false;
  // Settled once at launch, so the side stays known when the owner can no longer be found. Without
  // an owner at launch it counts as no friend, and fog can hide it.
  m_bOfFriend = _owner() && LC_Helper::IsInFactionGroup(_owner()->FactionType(), LC_Helper::FGT_FRIEND);
}

void LC_Projectile_Base::UpdateLogic(double fCurrentTime) {
  const float fLifeTime = m_kLogicData.m_fConfig_LifeTime;
  // The limit must be passed, not just reached: with a start at 10 and a life of 2, the first
  // update after 12 ends it. The flag check keeps a finished one from ending twice.
  if (!m_bNeedDelete && fLifeTime > 0 && fCurrentTime - m_kLogicData.m_fRuntime_StartTime > fLifeTime) OnLifeEnd();
}

float LC_Projectile_Base::_age() const { return UT_TimeManager::ProcessTime() - m_kLogicData.m_fRuntime_StartTime; }

// ---- In the fog

bool LC_Projectile_Base::_isInFog() const { return FogOfWar::Hides(object().worldPosition()); }

void LC_Projectile_Base::UpdateFogCover() { m_kFogCover.Set(object(), _isHiddenByFog()); }

// ---- Owner and targets

Vec3 LC_Projectile_Base::GetFirstLockedLocation() const {
  return m_kLogicData.m_kConfig_LockedLocations.empty() ? Vec3{} : m_kLogicData.m_kConfig_LockedLocations.front();
}

LC_Actor_Unit* LC_Projectile_Base::GetFirstLockedTarget() const {
  if (m_kLogicData.m_kConfig_LockedTargetIDs.empty()) return nullptr;
  // Looked up anew on each call, as the unit may be gone since the last one; callers must expect
  // null.
  return LC_ActorManager_Unit::Instance()->FindUnit(m_kLogicData.m_kConfig_LockedTargetIDs.front());
}

LC_Actor_Unit* LC_Projectile_Base::_owner() const {
  return LC_ActorManager_Unit::Instance()->FindUnit(m_kLogicData.m_uiConfig_OwnerID);
}

bool LC_Projectile_Base::_hasOneTarget() const {
  if (m_kLogicData.m_kConfig_LockedTargetIDs.size() == 1) return true;
  GS_Debug::LogError("Bullet Have Error Logic Data");
  return false;
}

bool LC_Projectile_Base::_mayAffect(const LC_Actor_Unit& kUnit) const {
  const LC_Actor_Unit* kOwner = _owner();
  // A missing owner fails here, so whoever passes this test has an owner to act for.
  return kOwner && LC_Helper::FilterUnit(*kOwner, kUnit, m_kLogicData.m_kConfig_UnitFilterIDs);
}

// ---- Contacts

bool LC_Projectile_Base::_isGround(const Collider& kOther) {
  const int iLayer = kOther.object().layer;
  return iLayer == RD_Helper::SL_TERRAIN || iLayer == RD_Helper::SL_TERRAIN_DECORATION;
}

bool LC_Projectile_Base::_isObstacle(const Collider& kOther) {
  return kOther.object().layer == RD_Helper::SL_STATIC_OBSTACLES;
}

LC_Actor_Unit* LC_Projectile_Base::_livingUnit(const Collider& kOther) {
  // The layer is tested first, so that the component is looked for only on objects of the unit
  // layer.
  if (kOther.object().layer != RD_Helper::SL_UNITS) return nullptr;
  auto* kUnit = kOther.object().find<LC_Actor_Unit>();
  return kUnit && !kUnit->Dead() ? kUnit : nullptr;
}

LC_Actor_Unit* LC_Projectile_Base::_victim(const Collider& kOther) const {
  LC_Actor_Unit* kUnit = _livingUnit(kOther);
  return kUnit && _mayAffect(*kUnit) ? kUnit : nullptr;
}

// ---- Hitting

void LC_Projectile_Base::_directHit(LC_Actor_Unit& kUnit) {
  // This also proves that the owner exists, which the dereference below relies on.
  if (!_mayAffect(kUnit)) return;
  if (m_kLogicData.m_kConfig_SkillEffectIDs.empty()) return GS_Debug::LogError("Bullet Have No Effect");
  LC_SkillHelper::DoSkillEffects(object().worldPosition(), *_owner(), &kUnit, m_kLogicData.m_kConfig_SkillEffectIDs);
}

void LC_Projectile_Base::_explode(const Blast& kBlast) {
  // Set before anything else, so the projectile is finished whichever way this method returns, and
  // contacts that check the flag cannot set off a second blast.
  m_bNeedDelete = true;
  // The burst comes before the owner check: a projectile that has lost its owner still bursts to
  // be seen and heard, but strikes nobody.
  if (!_showBurst(kBlast.m_kGfxResName, kBlast.m_kAudioResNames, kBlast.m_iMaxSoundCount) || !_owner()) return;
  if (!kBlast.m_kArea) return GS_Debug::LogError(kBlast.m_kKindName, " Need Collisions");
  m_kBlastAreas.assign(1, kBlast.m_kArea);
  _strikeAreas(m_kBlastAreas, kBlast.m_iMaxUnitCount);
}

void LC_Projectile_Base::_strikeAreas(const std::vector<platform::Ref<RD_ShapeHelperBase>>& kAreas, int iMaxUnitCount) {
  LC_Actor_Unit* kOwner = _owner();
  // Needed although a blast has checked already, because traps come here directly.
  if (!kOwner) return;
  LC_SkillHelper::StrikeAreas(
    object().worldPosition(), *kOwner,
    {kAreas, m_kLogicData.m_kConfig_UnitFilterIDs, iMaxUnitCount, m_kLogicData.m_kConfig_SkillEffectIDs});
}

bool LC_Projectile_Base::_showBurst(const std::string& kGfxResName, std::span<const std::string> kAudioResNames,
                                    int iMaxSoundCount) const {
  constexpr float GFX_LIFE_TIME = 2;
  // In fog the effect is skipped, and that is no failure: the sound is still played and the blast
  // still strikes. Only an effect that should be seen and can't be shown returns false, and then
  // there is no sound either.
  if (!_isHiddenByFog() && !RD_Helper::ShowGfxAt(kGfxResName, object().worldPosition(), GFX_LIFE_TIME)) return false;
  _playOneOf(kAudioResNames, iMaxSoundCount);
  return true;
}

void LC_Projectile_Base::_playOneOf(std::span<const std::string> kAudioResNames, int iMaxSoundCount) {
  SoundCell(PickName(kAudioResNames)).Play2D(iMaxSoundCount);
}

void LC_Projectile_Base::_endGfx(RD_Gfx* kGfx) {
  if (kGfx && kGfx->State() == RD_Gfx::GS_ACTIVE) kGfx->Deactive();
}

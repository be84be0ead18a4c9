#include "tools/content_check/component_check.h"

#include "battle/skills/projectiles/arcs.h"
#include "battle/skills/projectiles/bullets.h"
#include "battle/skills/projectiles/missile.h"
#include "battle/skills/projectiles/traps.h"
#include "battle/skills/states/melee_skills.h"
#include "battle/skills/states/range_skills.h"
#include "battle/skills/states/self_skills.h"
#include "core/scripts/lua_component.h"
#include "core/tables/game_data.h"
#include "maps/fight/map_logic_fight_base.h"
#include "maps/objects/functions/event_functions.h"
#include "maps/objects/functions/group_functions.h"
#include "platform/ground/description/templates.h"
#include "platform/ground/system/files.h"
#include "platform/motion/clip_set.h"
#include "platform/widgets/canvas.h"
#include "platform/widgets/widget_rect.h"
#include "presentation/models/visible_animator.h"
#include "presentation/models/visible_effects.h"

#include <algorithm>

using namespace platform;

namespace {

template<class... Kinds> bool IsAnyOf(const Component& kComponent) {
  return (dynamic_cast<const Kinds*>(&kComponent) || ...);
}

void RequireFile(const TellFieldFault& Tell, std::string_view kField, const std::string& kPath) {
  if (!fileExists(packageFolder() + "/" + kPath)) Tell(kField, "there is no " + kPath);
}

// An empty name stands for nothing, as in the game.
void RequireNamed(const TellFieldFault& Tell, std::string_view kField, const std::string& kFolder,
                  const std::string& kName, const std::string& kEnd) {
  if (!kName.empty() && kName != LC_Helper::INVALID_STRING) RequireFile(Tell, kField, kFolder + kName + kEnd);
}

void RequireSound(const TellFieldFault& Tell, std::string_view kField, const std::string& kSound) {
  RequireNamed(Tell, kField, "Sounds/Effects/", kSound, ".ogg");
}

// ---- What any component may name, found by the names of its fields

template<class Value, class Check>
void ForFieldsNamed(std::string_view kPart, const Component& kComponent, const Check& CheckValue) {
  void* const kWhole = const_cast<void*>(dynamic_cast<const void*>(&kComponent));
  for (const FieldInfo& kField : kComponent.classInfo().fields)
    if (kField.type == &valueType<Value> && kField.name.find(kPart) != kField.name.npos)
      CheckValue(kField.name, *static_cast<const Value*>(kField.in(kWhole)));
}

// As m_iConfig_VisibleUnitTypeID, m_iDefaultUnitTypeID_Left. 0 is none.
void CheckUnitTypes(const Component& kComponent, const TellFieldFault& Tell) {
  ForFieldsNamed<int>("UnitTypeID", kComponent, [&](std::string_view kField, int iUnitTypeID) {
    if (iUnitTypeID != 0 && !Tables().m_kCSVUnitConfig.ContainsID(iUnitTypeID))
      Tell(kField, std::to_string(iUnitTypeID) + " is no unit of UnitConfig.csv");
  });
}

// As m_kExplosiveAudioResName, m_kCollideGroundAudioResNameList.
void CheckSounds(const Component& kComponent, const TellFieldFault& Tell) {
  using Sounds = std::vector<std::string>;
  ForFieldsNamed<std::string>("AudioResName", kComponent, [&](std::string_view kField, const std::string& kSound) {
    RequireSound(Tell, kField, kSound);
  });
  ForFieldsNamed<Sounds>("AudioResName", kComponent, [&](std::string_view kField, const Sounds& kSounds) {
    for (const std::string& kSound : kSounds) RequireSound(Tell, kField, kSound);
  });
}

// ---- Skills

void CheckAim(const LC_Skill_Base& kSkill, const TellFieldFault& Tell) {
  if (kSkill.m_eStateType != LC_StateDefine::ST_SKILL_MANUL_1) return;
  if (IsAnyOf<LC_Skill_Melee_LockTarget, LC_Skill_Range_LockTarget>(kSkill))
    return Tell("m_eStateType", "ST_SKILL_MANUL_1 is aimed at a place, and this class of skill at a unit");
  const bool bAtOnce = kSkill.GetManulPendingType() == LC_Skill_Base::MPT_IMMEDIATE;
  if (bAtOnce && !IsAnyOf<LC_Skill_Self>(kSkill))
    Tell("m_eManulPendingType", "the player has to aim this class of skill, so it cannot be MPT_IMMEDIATE");
  if (!bAtOnce && IsAnyOf<LC_Skill_Self>(kSkill))
    Tell("m_eManulPendingType", "this class of skill works where the unit stands, so it must be MPT_IMMEDIATE");
}

void CheckKey(const LC_Skill_Base& kSkill, const LC_Skill_Base::TimeKey& kKey, const TellFieldFault& Tell) {
  const auto Fault = [&](const std::string& kWhat) { Tell("m_kConfig_TimeKeyList", kWhat); };
  if (kKey.m_kEffectIDList.empty()) Fault("a key without m_kEffectIDList does nothing");
  if (kKey.m_kUnitFilterIDList.empty()) Fault("a key without m_kUnitFilterIDList meets nobody");
  for (int iID : kKey.m_kEffectIDList)
    if (!Tables().m_kCSVSkillEffectConfig.ContainsID(iID))
      Fault(std::to_string(iID) + " is no row of SkillEffectConfig.csv");
  for (int iID : kKey.m_kUnitFilterIDList)
    if (!Tables().m_kCSVUnitFilterConfig.ContainsID(iID))
      Fault(std::to_string(iID) + " is no row of UnitFilterConfig.csv");

  if (!IsAnyOf<LC_Skill_Range_LockLocation, LC_Skill_Range_LockTarget, LC_Skill_Self_PlaceTrigger>(kSkill)) return;
  if (kKey.m_fProjectileScale <= 0) Fault("m_fProjectileScale must be above 0");
  if (kKey.m_fProjectileLifeTime <= 0) Fault("m_fProjectileLifeTime must be above 0");
  RequireFile(Tell, "m_kConfig_TimeKeyList", "Projectiles/" + kKey.m_kProjectileResourceName + ".xml");
}

void CheckSkill(const LC_Skill_Base& kSkill, const TellFieldFault& Tell) {
  CheckAim(kSkill, Tell);
  const auto& kKeys = kSkill.m_kConfig_TimeKeyList;
  if (kKeys.empty()) Tell("m_kConfig_TimeKeyList", "is empty, so the skill does nothing");
  for (const auto& kKey : kKeys) CheckKey(kSkill, kKey, Tell);
  for (const auto& kLoop : kSkill.m_kConfig_TimeKeyLoopControlList)
    if (kLoop.m_iTimeKeyIndex < 0 || kLoop.m_iTimeKeyIndex >= std::ssize(kKeys))
      Tell("m_kConfig_TimeKeyLoopControlList",
           "there is no time key " + std::to_string(kLoop.m_iTimeKeyIndex) + ": the first one is 0");
}

// ---- Projectiles

template<class Bomb> void CheckBlast(const Component& kProjectile, const TellFieldFault& Tell) {
  if (const auto* kBomb = dynamic_cast<const Bomb*>(&kProjectile))
    RequireFile(Tell, "m_kExplosiveGfxResName", "Effects/" + kBomb->m_kExplosiveGfxResName + ".xml");
}

void CheckProjectile(const Component& kProjectile, const TellFieldFault& Tell) {
  CheckBlast<LC_Projectile_FreeBomb>(kProjectile, Tell);
  CheckBlast<LC_Projectile_TraceBomb>(kProjectile, Tell);
  CheckBlast<LC_Projectile_Missile>(kProjectile, Tell);
  CheckBlast<LC_Projectile_ParabolaBomb>(kProjectile, Tell);
  if (const auto* kThrower = dynamic_cast<const LC_Projectile_ParabolaTrigger*>(&kProjectile)) {
    if (kThrower->m_bShowExplosive) CheckBlast<LC_Projectile_ParabolaTrigger>(kProjectile, Tell);
    RequireFile(Tell, "m_kTriggerResourceName", "Projectiles/" + kThrower->m_kTriggerResourceName + ".xml");
  }
  const auto* kTrap = dynamic_cast<const LC_Projectile_Trigger*>(&kProjectile);
  if (kTrap && kTrap->m_fTriggerHitTime >= kTrap->m_fTriggerStepTime)
    Tell("m_fTriggerHitTime", "must be below m_fTriggerStepTime: the trap would strike anew before it has hit");
}

// ---- Looks

// Told where the clips are given, since a copy may give its own to the same animations.
void CheckClips(const ClipPlayer& kPlayer, const TellFieldFault& Tell) {
  if (!kPlayer.clips) return;
  const auto Require = [&](const std::string& kClip) {
    if (!kClip.empty() && kPlayer.clips->find(kClip) < 0) Tell("clips", "lacks " + kClip);
  };
  Require(kPlayer.firstState);
  const auto* kModel = kPlayer.object().findAbove<RD_Visible_Animator>();
  if (!kModel || kModel->AnimatorComponent() != &kPlayer) return;
  for (const RD_Animation_AnimatorState& kAnimation : kModel->m_kAnimationList_ActorState)
    Require(kAnimation.m_kStateName);
}

void CheckAnimations(const RD_Visible_Animator& kModel, const TellFieldFault& Tell) {
  constexpr std::string_view FIELD = "m_kAnimationList_ActorState";
  for (const RD_Animation_AnimatorState& kAnimation : kModel.m_kAnimationList_ActorState) {
    for (const auto& kEvent : kAnimation.m_kGfxEventList)
      RequireNamed(Tell, FIELD, "Effects/", kEvent.m_kAttachedConfig.m_kGfxResName, ".xml");
    for (const auto& kEvent : kAnimation.m_kAudioEventList)
      for (const std::string& kSound : kEvent.m_kAudioResNameList) RequireSound(Tell, FIELD, kSound);
  }
}

// ---- Battles

// Without those that it does not list a battle goes on, and says nothing. A group lists its own.
void CheckMapObjects(const LC_MapLogic_FightBase& kBattle, const TellFieldFault& Tell) {
  const auto& kListed = kBattle.m_kMFOArray;
  for (LC_MFO* kObject : kBattle.object().findBelow<LC_MFO>(/*alsoOff=*/true)) {
    const SceneObject* kAbove = kObject->object().parent();
    if (kAbove && kAbove->findAbove<LC_MFO>()) continue;
    if (std::find(kListed.begin(), kListed.end(), kObject) == kListed.end())
      Tell("m_kMFOArray", "lacks " + kObject->object().name);
  }
}

std::string InQuotes(const std::string& kText) { return "\"" + kText + "\""; }

// A function that neither its object nor a group of functions lists does nothing.
void CheckFunctionList(const LC_MFO_Single& kObject, const TellFieldFault& Tell) {
  std::vector<const LC_MFOFunction*> kListed(kObject.m_akAllFunctionList.begin(), kObject.m_akAllFunctionList.end());
  const auto kFunctions = kObject.object().findBelow<LC_MFOFunction>(/*alsoOff=*/true);
  for (const LC_MFOFunction* kFunction : kFunctions)
    if (const auto* kGroup = dynamic_cast<const LC_MFOFunction_Group*>(kFunction))
      for (const auto& kEntry : kGroup->m_kAllSubFunctionList) kListed.push_back(kEntry.m_kFunction);
  for (const LC_MFOFunction* kFunction : kFunctions)
    if (kFunction->object().findAbove<LC_MFO>() == &kObject && !std::ranges::count(kListed, kFunction))
      Tell("m_akAllFunctionList", "lacks the " + std::string(kFunction->classInfo().name));
}

void CheckEvents(const LC_MapLogic_FightBase& kBattle, const TellFieldFault& Tell) {
  const auto Require = [&](const std::string& kEvent, const LC_MFOFunction& kFunction) {
    if (!kEvent.empty() && !std::ranges::count(kBattle.m_kConfig_MFOEventList, kEvent))
      Tell("m_kConfig_MFOEventList", "lacks " + InQuotes(kEvent) + " of " + kFunction.object().name);
  };
  for (const LC_MFOFunction* kFunction : kBattle.object().findBelow<LC_MFOFunction>(/*alsoOff=*/true)) {
    for (const auto& kEntry : kFunction->m_kConfig_EventSwitchList) Require(kEntry.m_kEvent, *kFunction);
    if (const auto* kSender = dynamic_cast<const LC_MFOFunction_SendEvent*>(kFunction))
      Require(kSender->m_kConfig_TriggerEvent, *kFunction);
    if (const auto* kPortal = dynamic_cast<const LC_MFOFunction_Portal*>(kFunction))
      Require(kPortal->m_kConfig_SendEvent, *kFunction);
  }
}

}  // namespace

void CheckComponent(const Component& kComponent, const TellFieldFault& Tell) {
  CheckUnitTypes(kComponent, Tell);
  CheckSounds(kComponent, Tell);
  if (const auto* kSkill = dynamic_cast<const LC_Skill_Base*>(&kComponent)) CheckSkill(*kSkill, Tell);
  if (IsAnyOf<LC_Projectile_Base>(kComponent)) CheckProjectile(kComponent, Tell);
  if (const auto* kPlayer = dynamic_cast<const ClipPlayer*>(&kComponent)) CheckClips(*kPlayer, Tell);
  if (const auto* kModel = dynamic_cast<const RD_Visible_Animator*>(&kComponent)) CheckAnimations(*kModel, Tell);
  if (const auto* kEffect = dynamic_cast<const RD_VisibleEffect_PlayGfxOnce*>(&kComponent))
    RequireNamed(Tell, "m_kGfxResName", "Effects/", kEffect->m_kGfxResName, ".xml");
  if (const auto* kBattle = dynamic_cast<const LC_MapLogic_FightBase*>(&kComponent)) {
    CheckMapObjects(*kBattle, Tell);
    CheckEvents(*kBattle, Tell);
  }
  if (const auto* kObject = dynamic_cast<const LC_MFO_Single*>(&kComponent)) CheckFunctionList(*kObject, Tell);
  if (IsAnyOf<FadeGroup>(kComponent) && !rectOf(kComponent.object()))
    Tell("alpha", "nothing fades without a WidgetRect on the same object");
  if (const auto* kScript = dynamic_cast<const LA_LuaComponent*>(&kComponent))
    if (!kScript->m_kLuaFileName.empty()) RequireFile(Tell, "m_kLuaFileName", "LuaScript/" + kScript->m_kLuaFileName);
}

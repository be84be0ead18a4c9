#include "battle/skills/states/self_skills.h"

#include "battle/skills/effects/area_strike.h"
#include "battle/units/actor/actor.h"
#include "battle/units/movement/movement.h"
#include "platform/ground/basics/random.h"
#include "platform/ground/description/class_registration.h"
#include "platform/ground/objects/scene_object.h"

PLATFORM_CLASS(LC_Skill_Self)
PLATFORM_CLASS(LC_Skill_Self_PlaceTrigger)

std::string_view LC_Skill_Self::GetSkillDescript() const {
  return "原地技能。\n<color=red>不挂接碰撞区：以自身为中心,在附近随机挑选作用位置</color> \n"
         "<color=red>挂接碰撞区: 对锁定目标起作用</color>";
}

void LC_Skill_Self::_begin() {
  if (RD_VisibleBase* kLook = m_kActor->GetVisibleData()) _flipAndPlay(*kLook, m_eSkillAnimName);
}

void LC_Skill_Self::_notifyKeyEvent(int iKeyIndex) {
  _movement().Stop();
  if (!_unit()) return;
  const TimeKey& kKey = m_kConfig_TimeKeyList[iKeyIndex];
  if (!kKey.m_kColliderList.empty()) return _strikeAreas(*_unit(), kKey);
  for (int i = 0; i < m_iMaxEffectUnitCount; ++i) {
    const float fRadius = platform::gameRandom().real(0.5f * m_fEffectRadius, m_fEffectRadius);
    const platform::Vec3 kPoint = LC_SkillHelper::ScatterOnGround(_unit()->Position(), fRadius);
    LC_SkillHelper::DoSkillEffects(kPoint, *_unit(), _unit(), kKey.m_kEffectIDList);
  }
}

std::string_view LC_Skill_Self_PlaceTrigger::GetSkillDescript() const {
  return "原地技能。\n<color=red>时间帧上必须挂接投射物。投射物为触发区，不能移动</color>\n"
         "<color=red>时间帧需挂接投射位置</color>";
}

void LC_Skill_Self_PlaceTrigger::_notifyKeyEvent(int iKeyIndex) {
  _movement().Stop();
  const TimeKey& kKey = m_kConfig_TimeKeyList[iKeyIndex];
  for (const platform::SceneObject* kSocket : kKey.m_kProjectileSocketList)
    if (!_placeTrigger(kKey, kSocket->worldPosition(), m_kActor->Position())) return;
}

#include "battle/units/input/aiming_guides.h"

#include "battle/skills/states/skill_base.h"
#include "battle/units/actor/actor.h"
#include "battle/units/registry/unit_registry.h"
#include "core/debug/debug.h"
#include "core/helpers/math_helper.h"
#include "platform/ground/description/class_registration.h"
#include "platform/picture/line.h"

using namespace platform;

PLATFORM_CLASS(RD_ManulSkillTip_Base)
PLATFORM_CLASS(RD_ManulSkillTip_StraightLine)
PLATFORM_CLASS(RD_ManulSkillTip_ParabolaLine)
PLATFORM_CLASS(RD_ManulSkillTip_Circle)

namespace {

constexpr int LEAST_CURVE_POINTS = 4;
constexpr float CONTROL_POINT_SHARE = 0.2f;  // of the way, from either end
constexpr Vec3 CONTROL_POINT_LIFT{0, 1, 0};

void StartLine(Line& kLine, int iPoints) {
  kLine.setCount(0);
  kLine.setCount(iPoints);
}

}  // namespace

void RD_ManulSkillTip_Base::Init(uint32_t uiUnitID, LC_StateDefine::StateType eSkillType) {
  m_uiUnitID = uiUnitID;
  m_eSkillType = eSkillType;
}

std::optional<Vec3> RD_ManulSkillTip_Base::_livingUnitPosition() const {
  const LC_Actor_Unit* kUnit = FindLivingUnit(m_uiUnitID);
  return kUnit ? std::optional(kUnit->Position()) : std::nullopt;
}

void RD_ManulSkillTip_StraightLine::Init(uint32_t uiUnitID, LC_StateDefine::StateType eSkillType) {
  RD_ManulSkillTip_Base::Init(uiUnitID, eSkillType);
  StartLine(*m_kLineRender, 2);
}

bool RD_ManulSkillTip_StraightLine::UpdateLogic(Vec3 kInputPosition) {
  const std::optional<Vec3> kStart = _livingUnitPosition();
  if (!kStart) return false;
  object().setWorldPosition(kInputPosition);
  m_kLineRender->setPoint(0, *kStart);
  m_kLineRender->setPoint(1, kInputPosition);
  return true;
}

void RD_ManulSkillTip_ParabolaLine::Init(uint32_t uiUnitID, LC_StateDefine::StateType eSkillType) {
  RD_ManulSkillTip_Base::Init(uiUnitID, eSkillType);
  m_iSmoothness = std::max(m_iSmoothness, LEAST_CURVE_POINTS);
  StartLine(*m_kLineRender, m_iSmoothness);
}

bool RD_ManulSkillTip_ParabolaLine::UpdateLogic(Vec3 kInputPosition) {
  const std::optional<Vec3> kStart = _livingUnitPosition();
  if (!kStart) return false;
  object().setWorldPosition(kInputPosition);

  const Vec3 kInwards = (kInputPosition - *kStart) * CONTROL_POINT_SHARE;
  const Vec3 kCP[] = {*kStart, *kStart + kInwards + CONTROL_POINT_LIFT, kInputPosition - kInwards + CONTROL_POINT_LIFT,
                      kInputPosition};
  for (int i = 0; i < m_iSmoothness; ++i) {
    const float t = static_cast<float>(i) / (m_iSmoothness - 1);
    m_kLineRender->setPoint(i, UT_Math::CalculateBezierPoint(t, kCP[0], kCP[1], kCP[2], kCP[3]));
  }
  return true;
}

void RD_ManulSkillTip_Circle::Init(uint32_t uiUnitID, LC_StateDefine::StateType eSkillType) {
  RD_ManulSkillTip_Base::Init(uiUnitID, eSkillType);
  const LC_Actor_Unit* kUnit = LC_ActorManager_Unit::Instance()->FindUnit(uiUnitID);
  if (!kUnit) return GS_Debug::LogError("Can't find unit ", uiUnitID);
  const LC_Skill_Base* kSkill = kUnit->GetSkill(eSkillType);
  if (!kSkill) return GS_Debug::LogError("Can't find skill ", enumText(eSkillType));
  m_kAreaMesh->setScale({2 * kSkill->m_fMaxDistance, 2 * kSkill->m_fMaxDistance, 1});
}

bool RD_ManulSkillTip_Circle::UpdateLogic(Vec3 kInputPosition) {
  object().setWorldPosition(kInputPosition);
  return true;
}

// The manual skill of a unit type, above its tag. A tap uses it, or has the selector wait for its place; a second tap
// ends that wait. It is ready as soon as one living unit of the type is.
#pragma once

#include "core/states/state_types.h"
#include "ui/framework/ui_base.h"
#include "ui/framework/watch.h"

#include <vector>

namespace platform {
class Emitter;
class Picture;
}  // namespace platform
class LC_Actor_Unit;

class UI_Com_FightTroop_ManulSkill : public UI_Base {
public:
  void SetData(int iUnitTypeID, LC_StateDefine::StateType eSkillStateType);
  void OnBtn_Skill();
  void frame() override;

  platform::Ref<platform::Picture> m_kImage_SkillIconBack, m_kImage_SkillIcon, m_kImage_SkillCD;
  platform::Ref<platform::Emitter> m_kNativeGfx_WaitManulSkill;

private:
  void _readCell(const std::string& kCell);
  void _showWaiting();
  void _showCooldown();

  int m_iUnitTypeID = 0;
  LC_StateDefine::StateType m_eSkillStateType{};
  float m_fSkillCDTotalTime = 0, m_fSkillCDLeftTime = 0;
  UI_Watch m_kWatch;
  std::vector<LC_Actor_Unit*> m_kUnits;

  BOOST_DESCRIBE_CLASS(UI_Com_FightTroop_ManulSkill, (UI_Base),
                       (m_kImage_SkillIconBack, m_kImage_SkillIcon, m_kImage_SkillCD, m_kNativeGfx_WaitManulSkill,
                        OnBtn_Skill),
                       (), ())
};

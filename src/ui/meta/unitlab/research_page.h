// The second page of the unit lab. The player guesses a formula's hidden path of metals by dragging one onto each slot
// of the circle. When all are filled the attempt begins by itself; it is paid and judged five seconds later, and its
// outcome shows for three more. Leaving the page before it is paid abandons it.
#pragma once

#include "platform/widgets/canvas.h"
#include "ui/meta/unitlab/research_circle.h"
#include "ui/meta/unitlab/research_units.h"

class UI_Sys_UnitLab;

class UI_Page_UnitLab_Research : public UI_Base {
public:
  enum StateType : int { ST_CANT_RESEARCH, ST_IDLE, ST_RESEARCHING, ST_RESEARCHING_WAITRESULT, ST_RESEARCH_END };

  void Init(UI_Sys_UnitLab& kUISys);
  void SetData(int iFormulaID);  // with an empty circle
  void Show();
  void Hide();
  float PlayAnimation(AnimationName eAnimationName, float fDelay) override;
  void NotifyGameEvent(const LC_GameEvent& kEvent) override;  // the result of the attempt
  StateType CurrentStateType() const { return m_eCurrentStateType; }
  void frame() override;

  platform::Ref<platform::FadeGroup> m_kCanvasGroup;
  platform::Ref<UI_Com_UnitLab_Research_BaseUnit> m_kCom_Research_BaseUnit;
  platform::Ref<UI_Com_UnitLab_Research_ResultUnit> m_kCom_Research_ResultUnit;
  std::vector<platform::Ref<UI_Com_UnitLab_Research_CandidateCashEntry>> m_kComs_CandidateCash;  // from lead on
  platform::Ref<UI_Com_UnitLab_Research_MagicCircleBluePrint> m_kMagicCircleBluePrint;
  platform::Ref<platform::SceneObject> m_kNode_RequirementWarning;  // while there is no unit to use up
  platform::Ref<platform::Picture> m_kImage_RequirementWarningIcon;
  BOOST_DESCRIBE_CLASS(UI_Page_UnitLab_Research, (UI_Base),
                       (m_kCanvasGroup, m_kCom_Research_BaseUnit, m_kCom_Research_ResultUnit, m_kComs_CandidateCash,
                        m_kMagicCircleBluePrint, m_kNode_RequirementWarning, m_kImage_RequirementWarningIcon),
                       (), ())

private:
  bool _updateResearchRequirement();
  void _setCurrentStateType(StateType eStateType);  // also enters the present one anew
  void _step();
  bool _isDiscovered() const;

  platform::Ref<UI_Sys_UnitLab> m_kUISys;
  int m_iFormulaID = 0;
  StateType m_eCurrentStateType = ST_CANT_RESEARCH;
  double m_fCurrentStateStartTime = 0;
  UT_Timer m_kTimer_Update;
};

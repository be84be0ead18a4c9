// What floats over map objects in a battle. The objects' functions own and drive them; their templates are
// UI/Common/UI_Com_MFOStateTip and UI/Common/UI_Com_MFOFunctionTip_SpawnUnit.
#pragma once

#include "maps/objects/mfo.h"
#include "platform/widgets/label.h"
#include "ui/framework/ui_base.h"

// Over a place that can be taken: it waits, counts down while it is held, and shrinks away once it is won.
class UI_Com_MFOStateTip : public UI_Base {
public:
  void Show() { _setCampStateType(LC_MFO::ST_WAIT_ACTIVE, /*bForce=*/true); }
  void Hide() { _setCampStateType(LC_MFO::ST_NONE, /*bForce=*/true); }
  void SetData(LC_MFO::StateType eStateType, float fLeftActivingTime, float fActivingTotalTime);
  float PlayAnimation(AnimationName eAnimationName, float fDelay) override;

  platform::Ref<platform::SceneObject> m_kUINode, m_kUINode_Activing;
  platform::Ref<platform::Picture> m_kImage_ActivingFill;
  platform::Ref<platform::Label> m_kText_ActivingLeftTime;

  BOOST_DESCRIBE_CLASS(UI_Com_MFOStateTip, (UI_Base),
                       (m_kUINode, m_kUINode_Activing, m_kImage_ActivingFill, m_kText_ActivingLeftTime), (), ())

private:
  void _setCampStateType(LC_MFO::StateType eStateType, bool bForce);
  void _rescale(float fScale);
  void _hideUI() { m_kUINode->switchTo(false); }

  LC_MFO::StateType m_eLastOccupyStateType = LC_MFO::ST_NONE;
};

// Over barracks: how near the next reinforcement is. The fog hides it, as it hides the barracks.
class UI_Com_MFOFunctionTip_SpawnUnit : public UI_Base {
public:
  void Show() { m_kUINode->switchTo(true); }
  void Hide() { m_kUINode->switchTo(false); }
  void SetData(float fPercent) { m_kImage_Fill->fill = fPercent; }
  void frame() override;

  platform::Ref<platform::SceneObject> m_kNode_Sign;  // all that is drawn
  platform::Ref<platform::SceneObject> m_kUINode;
  platform::Ref<platform::Picture> m_kImage_Fill;

  BOOST_DESCRIBE_CLASS(UI_Com_MFOFunctionTip_SpawnUnit, (UI_Base), (m_kNode_Sign, m_kUINode, m_kImage_Fill), (), ())
};

// The page of a lost fight, and the list of the fallen that stands below it and below the page of a won one.
#pragma once

#include "platform/motion/emitter.h"
#include "platform/widgets/canvas.h"
#include "ui/framework/pooled_cells.h"
#include "ui/framework/widgets/emblem.h"

class UI_Page_FightResult_Lose : public UI_Base {
public:
  void Init() { m_kNativeGfx_Retreat->stop(); }
  void Show();
  void Hide();
  float PlayAnimation(AnimationName eAnimationName, float fDelay) override;  // gives the time at which it has come

  platform::Ref<platform::SceneObject> m_kUINode, m_kRect_Title;
  platform::Ref<platform::FadeGroup> m_kCanvasGroup;
  platform::Ref<platform::Emitter> m_kNativeGfx_Retreat;
  BOOST_DESCRIBE_CLASS(UI_Page_FightResult_Lose, (UI_Base),
                       (m_kUINode, m_kRect_Title, m_kCanvasGroup, m_kNativeGfx_Retreat), (), ())
};

// How many of one unit type fell, and how many of those can be cured.
class UI_Com_FightResult_CasualtyEntry : public UI_Base {
public:
  void SetData(int iUnitTypeID);
  float PlayAnimation(AnimationName eAnimationName, float fDelay) override;

  platform::Ref<platform::SceneObject> m_kUINode;
  platform::Ref<UI_Emblem> m_kEmblem;
  platform::Ref<platform::Label> m_kText_UnitName, m_kText_UnitDeadCount, m_kText_UnitCanRespawnCount;
  BOOST_DESCRIBE_CLASS(UI_Com_FightResult_CasualtyEntry, (UI_Base),
                       (m_kUINode, m_kEmblem, m_kText_UnitName, m_kText_UnitDeadCount, m_kText_UnitCanRespawnCount), (),
                       ())
};

class UI_Page_FightResult_Casualty : public UI_Base {
public:
  void Show();
  void Hide();
  float PlayAnimation(AnimationName eAnimationName, float fDelay) override;

  platform::Ref<platform::SceneObject> m_kUINode, m_kNode_CasualtyList;
  platform::Ref<platform::Label> m_kText_NoCasualty, m_kText_Decoration;
  UI_PooledCells<UI_Com_FightResult_CasualtyEntry> m_kCom_CasualtyList;
  BOOST_DESCRIBE_CLASS(UI_Page_FightResult_Casualty, (UI_Base),
                       (m_kUINode, m_kNode_CasualtyList, m_kText_NoCasualty, m_kText_Decoration), (), ())
};

// What the unit tree is made of: the tab of a root unit, and the cell of a formula.
#pragma once

#include "platform/widgets/controls.h"
#include "ui/framework/widgets/emblem.h"
#include "ui/framework/widgets/layout_widgets.h"
#include "ui/framework/widgets/new_content_notify.h"

class UI_Page_UnitLab_UnitTree;

// Invalid, and without a face, until the root's formula is discovered.
class UI_Com_UnitLab_RootUnitEntry : public UI_Base {
public:
  void SetData(UI_Page_UnitLab_UnitTree& kUISys, int iRootUnitTypeID);
  float PlayAnimation(AnimationName eAnimationName, float fDelay) override;
  void OnBtn_Select();

  platform::Ref<UI_Emblem> m_kEmblem;
  platform::Ref<platform::PushButton> m_kBtn_Select;
  platform::Ref<UI_Com_NewContentNotify> m_kCom_Notify;
  BOOST_DESCRIBE_CLASS(UI_Com_UnitLab_RootUnitEntry, (UI_Base), (m_kEmblem, m_kBtn_Select, m_kCom_Notify, OnBtn_Select),
                       (), ())

private:
  void _initUI();
  platform::Ref<UI_Page_UnitLab_UnitTree> m_kUISys;
  int m_iRootUnitTypeID = 0;
};

// Discovered, or a silhouette: glowing when it can be researched, with a lock when only the demands on its prerequisite
// stand in the way. Comes from the pool as "UI_Com_UnitLab_UnitFormula".
class UI_Com_UnitLab_UnitFormula : public UI_Base {
public:
  void Init(int iFormulaTypeID);  // without a line, until it is given a parent
  int FormulaTypeID() const { return m_iFormulaTypeID; }
  void OnBtn_Select();
  void OnBtn_ShowResearchRequirement();

  platform::Ref<UI_Emblem> m_kEmblem;
  platform::Ref<platform::SceneObject> m_kNode_TipEffect, m_kBtn_ResearchLock;
  platform::Ref<UI_RightAngleLineNode> m_kCom_LineNode;
  platform::Ref<UI_Com_NewContentNotify> m_kCom_NewContentNotify;
  BOOST_DESCRIBE_CLASS(UI_Com_UnitLab_UnitFormula, (UI_Base),
                       (m_kEmblem, m_kNode_TipEffect, m_kBtn_ResearchLock, m_kCom_LineNode, m_kCom_NewContentNotify,
                        OnBtn_Select, OnBtn_ShowResearchRequirement),
                       (), ())

private:
  void _refreshUI();
  int m_iFormulaTypeID = 0;
};

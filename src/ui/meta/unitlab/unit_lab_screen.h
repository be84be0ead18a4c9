// Where the player sees which unit formulas there are and researches new ones. It shows one of two pages: the tree of a
// root unit, or the research of one formula. On the research page the close button leads back to the tree.
#pragma once

#include "ui/framework/map_screen.h"
#include "ui/meta/unitlab/research_page.h"
#include "ui/meta/unitlab/unit_tree_page.h"

class UI_Sys_UnitLab : public UI_MapScreen {
public:
  enum PageStateType : int { PST_NONE, PST_SHOW_UNIT_TREE, PST_SHOW_RESEARCH };

  float PlayAnimation(AnimationName eAnimType, float fDelay) override;  // UI_SPECIAL_1: to research, 2: to the tree
  void NotifyGameEvent(const LC_GameEvent& kEvent) override { m_kPage_Research->NotifyGameEvent(kEvent); }
  void OnBtn_Close() override;
  void SelectRootUnit(int iRootUnitTypeID);
  void OnSelectUnitFormula(int iFormulaID);
  PageStateType PageState() const { return m_eCurrentPageType; }  // changes at once, while the pages still move

  platform::Ref<UI_Page_UnitLab_UnitTree> m_kPage_UnitTree;
  platform::Ref<UI_Page_UnitLab_Research> m_kPage_Research;
  BOOST_DESCRIBE_CLASS(UI_Sys_UnitLab, (UI_MapScreen), (m_kPage_UnitTree, m_kPage_Research), (), ())

protected:
  UI_ScreenPlan _plan() const override;
  void _initUI() override;
  void _playShow(float fDelay) override;
  void _playHide(float fDelay) override;
  void _clearUI() override;

private:
  void _setPageState(PageStateType eStateType, float fAnimDelayTime);
  void _showResearch(float fDelay);
  void _showTree(bool bFromResearch, float fDelay);

  PageStateType m_eCurrentPageType = PST_NONE;
  int m_iRootUnitTypeID = 0;
};

// The right page of the troop screen: the unit types that the player knows, by bands of ranks, or those of the troop.
// A cell is dragged sideways onto the grid, or double-clicked to take the first free spot.
#pragma once

#include "ui/framework/choice_list.h"
#include "ui/framework/watch.h"
#include "ui/framework/widgets/tab.h"
#include "ui/meta/troop/troop_drag.h"

class UI_Com_Troop_UnitFormula;

class UI_Page_Troop_FormulaList : public UI_Watching {
public:
  void Show();  // its entrance fills it
  void Hide();
  float PlayAnimation(AnimationName eAnimationName, float fDelay) override;
  void OnBtn_FilterFormula(int iFilterType);  // 0 the troop, 1 to 4 the bands
  void OnAddNewScrollRectItem(UI_Com_Troop_UnitFormula& kCell, int iFormulaID);
  const std::vector<int>& ListedIDs() const { return m_kList.IDs(); }
  void created() override;

  platform::Ref<UI_LoopScrollRect> m_kFormulaLoopScrollRect;
  platform::Ref<UI_Com_Troop_UnitFormulaDragNode> m_kDraggingNode;
  platform::Ref<UI_TabGroup> m_kTabGroup_FormulaLevel;
  std::vector<platform::Ref<UI_Tab>> m_kTabs_FormulaLevel;
  platform::Ref<platform::Label> m_kTopTitle;
  BOOST_DESCRIBE_CLASS(UI_Page_Troop_FormulaList, (UI_Watching),
                       (m_kFormulaLoopScrollRect, m_kDraggingNode, m_kTabGroup_FormulaLevel, m_kTabs_FormulaLevel,
                        m_kTopTitle, OnBtn_FilterFormula),
                       (), ())

private:
  void _refreshUI() override;
  float _playShow(float fDelay);
  float _playHide(float fDelay);

  UI_ChoiceList m_kList;
  int m_iSelectFormulaFilterType = 0;
};

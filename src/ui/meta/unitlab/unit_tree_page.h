// The first page of the unit lab: a tab for each root unit, and the formulas that grow from the chosen one, in a column
// for each rank. The tree is laid out from the table of formulas: a formula stands in the row of its prerequisite, and
// each further child of that opens a new row.
#pragma once

#include "platform/widgets/canvas.h"
#include "ui/framework/pooled_cells.h"
#include "ui/framework/widgets/tab.h"
#include "ui/meta/unitlab/unit_tree_cells.h"

class UI_Sys_UnitLab;

class UI_Page_UnitLab_UnitTree : public UI_Base {
public:
  struct TreeNodeConfig {
    int m_iFormulaTypeID = 0, m_iPreFormulaTypeID = 0, m_iFormulaRank = 0;
    platform::Vec2 m_kNodePosition{};  // in its column; the rows lie around its middle
    void ReUse() { *this = {}; }
  };

  void Init(UI_Sys_UnitLab& kUISys);
  void SetData(int iRootFormulaID);  // builds the tree anew
  void Show();
  void Hide();  // and gives the cells back
  float PlayAnimation(AnimationName eAnimationName, float fDelay) override;
  void OnSelectRootUnit(int iUnitTypeID);
  UI_Com_UnitLab_UnitFormula* FindCell(int iFormulaID) const;
  size_t CellCount() const { return m_kCells.size(); }

  platform::Ref<platform::SceneObject> m_kUINode;  // the tree's frame
  platform::Ref<platform::FadeGroup> m_kCanvasGroup_Tree;
  std::vector<platform::Ref<platform::WidgetRect>> m_kRects_FormulaList;  // by rank, from 1
  platform::Ref<platform::Picture> m_kImage_SketchBack, m_kImage_Title_RaceBack, m_kImage_Title_ReacIcon;
  platform::Ref<UI_TabGroup> m_kCom_TabGroup;
  std::vector<platform::Ref<UI_Com_UnitLab_RootUnitEntry>> m_kComs_RootUnitEntry;
  BOOST_DESCRIBE_CLASS(UI_Page_UnitLab_UnitTree, (UI_Base),
                       (m_kUINode, m_kCanvasGroup_Tree, m_kRects_FormulaList, m_kImage_SketchBack,
                        m_kImage_Title_RaceBack, m_kImage_Title_ReacIcon, m_kCom_TabGroup, m_kComs_RootUnitEntry),
                       (), ())

private:
  void _addCell(const TreeNodeConfig& kNode);
  float _playShow(float fDelay);
  float _playHide(float fDelay);

  platform::Ref<UI_Sys_UnitLab> m_kUISys;
  UI_PooledCells<UI_Com_UnitLab_UnitFormula> m_kCells;
};

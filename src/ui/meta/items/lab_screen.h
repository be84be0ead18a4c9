// The item lab: a table to compose on, and below it the row of dishes whose formulas the player knows. Every opening
// begins with research and empty slots.
#pragma once

#include "ui/framework/map_screen.h"
#include "ui/framework/widgets/emblem.h"
#include "ui/framework/widgets/tab.h"
#include "ui/meta/items/lab_composite_page.h"

// Declared ahead because the cell points back to its page, while the page's inline functions need
// the whole cell class.
class UI_Page_ItemLab_FormulaList;

// Comes from the pool as "UI_Com_ItemLab_FormulaEntry".
class UI_Com_ItemLab_FormulaEntry : public UI_Base {
public:
  void SetData(UI_Page_ItemLab_FormulaList& kUISys, int iFormulaID);
  float PlayAnimation(AnimationName eAnimationName, float fDelay) override;
  void OnBtn_Select();

  platform::Ref<UI_Emblem> m_kEmblem;
  BOOST_DESCRIBE_CLASS(UI_Com_ItemLab_FormulaEntry, (UI_Base), (m_kEmblem, OnBtn_Select), (), ())

private:
  // Set by SetData together with the ID. A click on a cell that has no page yet does nothing.
  platform::Ref<UI_Page_ItemLab_FormulaList> m_kUISys;
  int m_iFormulaID = 0;
};

class UI_Page_ItemLab_FormulaList : public UI_Watching {
public:
  // Must come before Show(), which reports its choice through m_kUISys without testing it.
  void Init(UI_Sys_ItemLab& kUISys);
  void Show();
  // Empties the row but leaves the link to the screen; UnInit drops that afterwards.
  void Hide() { m_kList.Clear(); }
  void UnInit() { m_kUISys = nullptr; }
  int SelectFormulaID() const { return m_kList.Chosen(); }  // 0: research
  void OnSelect_ItemFormula(int iFormulaID);
  // Takes the same path as a click on a dish, so sound, tab and composition page all follow.
  void OnBtn_Research() { OnSelect_ItemFormula(0); }
  // Hands the cell this page as well as its ID, since the cell's click comes back to
  // OnSelect_ItemFormula here.
  void OnAddNewScrollRectItem_UnitFormula(UI_Com_ItemLab_FormulaEntry& kCell, int iID) { kCell.SetData(*this, iID); }
  void created() override;

  platform::Ref<UI_LoopScrollRect> m_kItemFormulaLoopScrollRect;
  platform::Ref<UI_Tab> m_kTab_ResearchBtn;
  BOOST_DESCRIBE_CLASS(UI_Page_ItemLab_FormulaList, (UI_Watching),
                       (m_kItemFormulaLoopScrollRect, m_kTab_ResearchBtn, OnBtn_Research), (), ())

private:
  void _refreshUI() override;
  platform::Ref<UI_Sys_ItemLab> m_kUISys;
  UI_ChoiceList m_kList;
};

class UI_Sys_ItemLab : public UI_MapScreen {
public:
  // Only the composition page hears game events. The list learns of new formulas through its own
  // watch instead.
  void NotifyGameEvent(const LC_GameEvent& kEvent) override { m_kPage_Composite->NotifyGameEvent(kEvent); }
  // Joins the two pages, which do not know each other: the list calls it and the composition page
  // gets the ID, 0 included.
  void OnSelect_ItemFormula(int iItemFormulaID) { m_kPage_Composite->SetData(iItemFormulaID); }

  platform::Ref<UI_Page_ItemLab_Composite> m_kPage_Composite;
  platform::Ref<UI_Page_ItemLab_FormulaList> m_kPage_FormulaList;
  BOOST_DESCRIBE_CLASS(UI_Sys_ItemLab, (UI_MapScreen), (m_kPage_Composite, m_kPage_FormulaList), (), ())

protected:
  UI_ScreenPlan _plan() const override;
  void _initUI() override;
  void _playShow(float fDelay) override;
  void _clearUI() override;
};

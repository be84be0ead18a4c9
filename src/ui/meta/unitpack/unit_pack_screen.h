// Where the player looks after their unit types. Four pages lie side by side on a strip, of which two show at a time:
// evolving, the list, the chosen unit, the food. The unit's two buttons slide the strip to a side page, and the back
// button slides it home.
#pragma once

#include "ui/framework/map_screen.h"
#include "ui/meta/unitpack/evolve_page.h"
#include "ui/meta/unitpack/food_page.h"
#include "ui/meta/unitpack/unit_detail_page.h"
#include "ui/meta/unitpack/unit_list_page.h"

class UI_Sys_UnitPack : public UI_MapScreen {
public:
  enum PageStateType : int { PST_NONE, PST_SHOW_UNIT_LIST, PST_SHOW_ITEM_LIST, PST_SHOW_FORMULA_EVOLVE };

  // UI_SPECIAL_1 and 2: to the food and back. UI_SPECIAL_3 and 4: to evolving and back.
  float PlayAnimation(AnimationName eAnimationName, float fDelay) override;
  PageStateType PageState() const { return m_eCurrentPageStateType; }  // changes when a slide begins
  int ShownUnitTypeID() const { return m_kPage_UnitFormulaDetail->FormulaID(); }
  void OnSelect_UnitFormula(int iFormulaID);
  void OnUnitEatItem(int iUnitTypeID, int iItemTypeID);  // all three ways of feeding end here

  void OnBtn_Back();
  void OnBtn_ShowItemList();
  void OnBtn_ShowFormulaEvolve();
  void OnBtn_EatItem();

  platform::Ref<platform::SceneObject> m_kNode_Back;
  platform::Ref<platform::WidgetRect> m_kNode_MoveablePageNode;
  platform::Ref<UI_Page_UnitPack_UnitFormulaList> m_kPage_UnitFormulaList;
  platform::Ref<UI_Page_UnitPack_UnitFormulaDetail> m_kPage_UnitFormulaDetail;
  platform::Ref<UI_Page_UnitPack_ItemList> m_kPage_ItemList;
  platform::Ref<UI_Page_UnitPack_FormulaEvolve> m_kPage_FormulaEvolve;
  BOOST_DESCRIBE_CLASS(UI_Sys_UnitPack, (UI_MapScreen),
                       (m_kNode_Back, m_kNode_MoveablePageNode, m_kPage_UnitFormulaList, m_kPage_UnitFormulaDetail,
                        m_kPage_ItemList, m_kPage_FormulaEvolve, OnBtn_Back, OnBtn_ShowItemList,
                        OnBtn_ShowFormulaEvolve, OnBtn_EatItem),
                       (), ())

protected:
  UI_ScreenPlan _plan() const override;
  void _initUI() override;
  void _playShow(float fDelay) override;
  void _playHide(float fDelay) override;
  void _clearUI() override;

private:
  void _slideTo(PageStateType eStateType);
  void _setPageState(PageStateType eStateType);
  PageStateType m_eCurrentPageStateType = PST_NONE;
};

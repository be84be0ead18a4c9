// Where the player decides who fights and where they stand: the troop's grid, and beside it the list of unit types.
#pragma once

#include "ui/framework/map_screen.h"
#include "ui/meta/troop/troop_grid_page.h"
#include "ui/meta/troop/troop_list_page.h"

class UI_Sys_Troop : public UI_MapScreen {
public:
  platform::Ref<UI_Page_Troop_TroopGrid> m_kPage_TroopGrid;
  platform::Ref<UI_Page_Troop_FormulaList> m_kPage_FormulaList;
  BOOST_DESCRIBE_CLASS(UI_Sys_Troop, (UI_MapScreen), (m_kPage_TroopGrid, m_kPage_FormulaList), (), ())

protected:
  UI_ScreenPlan _plan() const override;
  void _initUI() override;
  void _playShow(float fDelay) override;
  void _playHide(float fDelay) override;
  void _clearUI() override;
};

// The catalogue of every formula there is. It shows either the book or the sketch page of one race, and only reads.
#pragma once

#include "ui/framework/map_screen.h"
#include "ui/meta/sketchbook/book_page.h"
#include "ui/meta/sketchbook/sketch_pages.h"

class UI_Sys_SketchBook : public UI_MapScreen {
public:
  enum PageStateType : int { PST_BOOK, PST_ITEM_SKETCH, PST_UNIT_SKETCH };

  void OnBtn_Back();
  void ShowPage_ItemSketch(LC_Helper::UnitRaceType eRaceType);
  void ShowPage_UnitSketch(LC_Helper::UnitRaceType eRaceType);
  // Both leave the state and the buttons as they are.
  void HidePage_ItemSketch() { _showOnly(PST_BOOK); }
  void HidePage_UnitSketch() { _showOnly(PST_BOOK); }

  platform::Ref<platform::WidgetRect> m_kNode_Back;
  platform::Ref<UI_Page_SketchBook_Book> m_kPage_Book;
  platform::Ref<UI_Page_SketchBook_ItemSketch> m_kPage_ItemSketch;
  platform::Ref<UI_Page_SketchBook_UnitSketch> m_kPage_UnitSketch;
  BOOST_DESCRIBE_CLASS(UI_Sys_SketchBook, (UI_MapScreen),
                       (m_kNode_Back, m_kPage_Book, m_kPage_ItemSketch, m_kPage_UnitSketch, OnBtn_Back,
                        HidePage_ItemSketch, HidePage_UnitSketch),
                       (), ())

protected:
  UI_ScreenPlan _plan() const override;
  void _initUI() override;
  void _playShow(float fDelay) override;
  void _clearUI() override { _showOnly(PST_BOOK); }

private:
  void _setPageState(PageStateType eState);
  void _showOnly(PageStateType eState);

  PageStateType m_eCurrentPageStateType = PST_BOOK;
};

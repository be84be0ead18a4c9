/*
 * Switches the screen between the book and the two sketch pages. Each change goes through
 * _setPageState, which notes the state, swaps the close and back buttons and hides what does not
 * belong. The pages call back into the ShowPage methods with a race.
 */
#include "ui/meta/sketchbook/sketch_book.h"

#include "platform/ground/description/class_registration.h"
#include "ui/framework/shell/top_bar.h"

using namespace platform;

PLATFORM_CLASS(UI_Sys_SketchBook)

namespace {

// Used twice, as the plan's show time and as the delay of the book's entrance, so the two stay in
// step.
constexpr float BOOK_COMES_AT = 0.3f;

}  // namespace

UI_ScreenPlan UI_Sys_SketchBook::_plan() const {
  return {.m_eType = UI_SYSTEM_SKETCHBOOK,
          .m_eBar = UI_Sys_TopBar::ST_NONE,
          .m_bFoldsNotify = true,
          .m_eFadeInEase = Ease::Linear,
          .m_fClosePopsAt = 0,
          .m_fFadeOut = 0,
          .m_fShowTime = BOOK_COMES_AT};
}

void UI_Sys_SketchBook::_initUI() {
  m_kPage_Book->Init(*m_kPage_UnitSketch, *m_kPage_ItemSketch);
  _setPageState(PST_BOOK);
}

void UI_Sys_SketchBook::_playShow(float fDelay) {
  m_kPage_Book->PlayAnimation(AnimationName::UI_SHOW, fDelay + BOOK_COMES_AT);
}

void UI_Sys_SketchBook::OnBtn_Back() {
  // Back leads from a sketch page to the book, and from the book out of the screen.
  if (m_eCurrentPageStateType == PST_BOOK) OnBtn_Close();
  else _setPageState(PST_BOOK);
}

void UI_Sys_SketchBook::ShowPage_ItemSketch(LC_Helper::UnitRaceType eRaceType) {
  // The other pages are hidden first; then the race fills this one.
  _setPageState(PST_ITEM_SKETCH);
  m_kPage_ItemSketch->Show(eRaceType);
}

void UI_Sys_SketchBook::ShowPage_UnitSketch(LC_Helper::UnitRaceType eRaceType) {
  _setPageState(PST_UNIT_SKETCH);
  m_kPage_UnitSketch->Show(eRaceType);
}

void UI_Sys_SketchBook::_setPageState(PageStateType eState) {
  m_eCurrentPageStateType = eState;
  SwitchCloseButton(m_kNode_Close, m_kNode_Back, eState == PST_BOOK, 0);
  _showOnly(eState);
}

// A sketch page is shown by whoever knows its race.
void UI_Sys_SketchBook::_showOnly(PageStateType eState) {
  if (eState == PST_BOOK) m_kPage_Book->Show();
  else m_kPage_Book->Hide();
  if (eState != PST_ITEM_SKETCH) m_kPage_ItemSketch->Hide();
  if (eState != PST_UNIT_SKETCH) m_kPage_UnitSketch->Hide();
}

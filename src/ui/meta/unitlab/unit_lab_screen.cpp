/*
 * Moves the screen between its tree page and its research page and times the one's exit against
 * the other's entrance. Opening, clearing and the two special animations all go through
 * _setPageState, which stores the new page first and then uses the old one to decide whether
 * something must leave before the next page enters. The chosen root is kept here rather than in
 * the tree page, so that coming back from research can select it again.
 */
#include "ui/meta/unitlab/unit_lab_screen.h"

#include "core/shared/shared_rules.h"
#include "platform/ground/description/class_registration.h"
#include "presentation/audio/bgm_manager.h"
#include "ui/framework/shell/top_bar.h"

#include <utility>

PLATFORM_CLASS(UI_Sys_UnitLab)

// ---- Opening and closing

UI_ScreenPlan UI_Sys_UnitLab::_plan() const {
  return {.m_eType = UI_SYSTEM_UNITLAB,
          .m_eBar = UI_Sys_TopBar::ST_NONE,
          .m_bFoldsNotify = true,
          .m_fClosePopsAt = 0.5f,
          .m_fFadeOutAt = 0.5f,
          .m_eHideSound = UI_SFXHelper::SET_UI_PAGE_HIDE_1,
          .m_fShowTime = 0.8f};
}

void UI_Sys_UnitLab::_initUI() {
  m_iRootUnitTypeID = LC_Helper::RUID_HUMAN_1;
  m_kPage_UnitTree->Init(*this);
  m_kPage_Research->Init(*this);
  AD_BGMManager::Instance()->SetBGMScene(AD_BGMManager::BST_RESEARCH_UNIT);
}

void UI_Sys_UnitLab::_playShow(float fDelay) {
  CallLater(*this, fDelay, [] { UI_SFXHelper::PlaySFXEffect(UI_SFXHelper::SET_UI_PAGE_SHOW_1); });
  _setPageState(PST_SHOW_UNIT_TREE, fDelay);
}

void UI_Sys_UnitLab::_playHide(float fDelay) {
  m_eCurrentPageType = PST_NONE;  // an attempt that is under way ends here
  m_kPage_UnitTree->PlayAnimation(AnimationName::UI_HIDE, fDelay);
}

// PST_NONE hides both pages at once, and hiding the tree page also gives its cells back.
void UI_Sys_UnitLab::_clearUI() {
  _setPageState(PST_NONE, 0);
  if (AD_BGMManager* kMusic = AD_BGMManager::Instance()) kMusic->SetBGMScene(AD_BGMManager::BST_NONE);
}

void UI_Sys_UnitLab::OnBtn_Close() {
  UI_SFXHelper::PlaySFXEffect(UI_SFXHelper::SET_UI_BUTTON_CLICK_1);
  PlayAnimation(m_eCurrentPageType == PST_SHOW_RESEARCH ? AnimationName::UI_SPECIAL_2 : AnimationName::UI_HIDE, 0);
}

// ---- The two pages

float UI_Sys_UnitLab::PlayAnimation(AnimationName eAnimType, float fDelay) {
  // A request made during a running animation is dropped, not queued, and that includes a switch
  // between pages.
  if (m_bIsPlayAnimation) return fDelay;
  switch (eAnimType) {
    case AnimationName::UI_SHOW:
    case AnimationName::UI_HIDE: return UI_MapScreen::PlayAnimation(eAnimType, fDelay);
    case AnimationName::UI_SPECIAL_1: _setPageState(PST_SHOW_RESEARCH, 0); return 0;
    case AnimationName::UI_SPECIAL_2: _setPageState(PST_SHOW_UNIT_TREE, 0); return 0;
    case AnimationName::UI_UPDATE:
    case AnimationName::UI_MINIMIZE:
    case AnimationName::UI_MAXIMIZE: return 0;
    default: return fDelay;
  }
}

// Called by the tree page from OnSelectRootUnit, which marks the tab afterwards. Calling this
// alone rebuilds the tree but leaves the tab group unmarked.
void UI_Sys_UnitLab::SelectRootUnit(int iRootUnitTypeID) {
  m_iRootUnitTypeID = iRootUnitTypeID;
  m_kPage_UnitTree->SetData(iRootUnitTypeID);
}

void UI_Sys_UnitLab::OnSelectUnitFormula(int iFormulaID) {
  m_kPage_Research->SetData(iFormulaID);
  PlayAnimation(AnimationName::UI_SPECIAL_1, 0);
}

// Research requested from any state but the tree falls through to the end and appears without an
// entrance.
void UI_Sys_UnitLab::_setPageState(PageStateType eStateType, float fAnimDelayTime) {
  const PageStateType eBefore = std::exchange(m_eCurrentPageType, eStateType);
  if (eStateType == PST_SHOW_UNIT_TREE) return _showTree(eBefore == PST_SHOW_RESEARCH, fAnimDelayTime);
  if (eStateType == PST_SHOW_RESEARCH && eBefore == PST_SHOW_UNIT_TREE) return _showResearch(fAnimDelayTime);

  // No page has to make way, so nothing is animated.
  m_kPage_UnitTree->Hide();
  if (eStateType == PST_NONE) return m_kPage_Research->Hide();
  UI_Helper::PlayUITopBarShowTypeAnim(UI_Sys_TopBar::ST_SUBCASH, fAnimDelayTime);
  m_kPage_Research->Show();
}

// The page is on from the start, unseen, and so keeps the player's finger off the tree while that leaves.
void UI_Sys_UnitLab::_showResearch(float fDelay) {
  // The page returns its length without the delay, so the delay is added here. With thirteen tabs
  // that length is 13 * 0.05 + 0.5 + 0.5 = 1.65 seconds, and research enters then.
  const float fAt = fDelay + m_kPage_UnitTree->PlayAnimation(AnimationName::UI_HIDE, fDelay);
  UI_Helper::PlayUITopBarShowTypeAnim(UI_Sys_TopBar::ST_SUBCASH, fAt);
  m_kPage_Research->Show();
  m_kPage_Research->PlayAnimation(AnimationName::UI_SHOW, fAt);
}

// Marking a tab pops it, and its entrance ends that pop: so the root is chosen first.
void UI_Sys_UnitLab::_showTree(bool bFromResearch, float fDelay) {
  m_kPage_UnitTree->Show();
  // This also rebuilds the tree, by way of SelectRootUnit and the page's SetData. It is needed on
  // each return, because the page gave its cells back when it was hidden.
  m_kPage_UnitTree->OnSelectRootUnit(m_iRootUnitTypeID);
  if (bFromResearch) fDelay += m_kPage_Research->PlayAnimation(AnimationName::UI_HIDE, fDelay);
  else m_kPage_Research->Hide();
  UI_Helper::PlayUITopBarShowTypeAnim(UI_Sys_TopBar::ST_NONE, fDelay);
  m_kPage_UnitTree->PlayAnimation(AnimationName::UI_SHOW, fDelay);
}

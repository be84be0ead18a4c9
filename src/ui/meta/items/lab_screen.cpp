/*
 * Fills the item lab with the dishes the player knows and carries each choice to the composition
 * page. A click on a dish cell or on the research button reaches the list page, which marks the
 * choice and then passes the ID through the screen; an ID of 0 stands for research all the way.
 * Showing the list already sends such a choice, so both pages need their Init first. A watch on
 * the formula content lets the row be refilled while the screen is open.
 */
#include "ui/meta/items/lab_screen.h"

#include "core/shared/shared_rules.h"
#include "core/tables/game_data.h"
#include "platform/ground/description/class_registration.h"
#include "playerdata/records/asset_manager.h"
#include "presentation/audio/bgm_manager.h"
#include "ui/framework/shell/top_bar.h"
#include "ui/meta/items/item_rows.h"

using namespace platform;

PLATFORM_CLASS(UI_Com_ItemLab_FormulaEntry)
PLATFORM_CLASS(UI_Page_ItemLab_FormulaList)
PLATFORM_CLASS(UI_Sys_ItemLab)

namespace {

constexpr float POLL_SECONDS = 0.2f, CELL_STEP = 0.1f;
constexpr UI_CellPop CELL_POP{PopKind::Upright, 0.3f, UI_SFXHelper::SET_UI_NOTE_SHOW_1};

// A dish must be food, discovered, and have a formula row with a real composite cost. A missing
// row or a cost of INVALID_STRING keeps it out of the row.
bool IsKnownDish(const ItemRow& kItem) {
  if (kItem._iItemType != LC_Helper::IT_FOOD) return false;
  if (!Player().m_kAsset_Formula.IsDiscoverFormula(kItem._iID)) return false;
  const auto* kFormula = Tables().m_kCSVFormulaConfig.GetEntryPtr(kItem._iID);
  return kFormula && kFormula->_kCompositeCost != LC_Helper::INVALID_STRING;
}

}  // namespace

// ---- A formula

void UI_Com_ItemLab_FormulaEntry::SetData(UI_Page_ItemLab_FormulaList& kUISys, int iFormulaID) {
  m_kUISys = kUISys;
  m_iFormulaID = iFormulaID;
  object().name = "UI_Com_ItemLab_FormulaEntry|" + std::to_string(iFormulaID);
  if (const ItemRow* kItem = FindItemRow(iFormulaID, "Can't find Item config ")) m_kEmblem->Show(*kItem);
}

// Gives CELL_STEP only when the pop took the animation; for other animations the cell adds no
// time.
float UI_Com_ItemLab_FormulaEntry::PlayAnimation(AnimationName eAnimationName, float fDelay) {
  return CELL_POP.Play(this, eAnimationName, fDelay) ? CELL_STEP : 0;
}

void UI_Com_ItemLab_FormulaEntry::OnBtn_Select() {
  if (m_kUISys) m_kUISys->OnSelect_ItemFormula(m_iFormulaID);
}

// ---- Their row

void UI_Page_ItemLab_FormulaList::created() {
  m_kList.Init(*m_kItemFormulaLoopScrollRect, *this, &UI_Page_ItemLab_FormulaList::OnAddNewScrollRectItem_UnitFormula,
               CELL_STEP);
}

void UI_Page_ItemLab_FormulaList::Init(UI_Sys_ItemLab& kUISys) {
  m_kUISys = kUISys;
  m_kWatch.Start(POLL_SECONDS).Add(LC_SemaphoreManager::ST_ASSET_FORMULA_CONTENT);
}

void UI_Page_ItemLab_FormulaList::Show() {
  _refreshUI();
  // Goes the whole way of a click, sound included, so the composition page also starts on
  // research.
  OnSelect_ItemFormula(0);
}

void UI_Page_ItemLab_FormulaList::_refreshUI() { m_kList.Refill(ItemsByRank(IsKnownDish)); }

void UI_Page_ItemLab_FormulaList::OnSelect_ItemFormula(int iFormulaID) {
  UI_SFXHelper::PlaySFXEffect(UI_SFXHelper::SET_UI_BUTTON_CLICK_1);
  m_kList.Choose(iFormulaID);
  // The research tab is lit for 0 alone, so choosing any dish puts it out.
  m_kTab_ResearchBtn->SetTabSelect(iFormulaID == 0);
  m_kUISys->OnSelect_ItemFormula(iFormulaID);
}

// ---- The screen

UI_ScreenPlan UI_Sys_ItemLab::_plan() const {
  return {.m_eType = UI_SYSTEM_ITEMLAB,
          .m_eBar = UI_Sys_TopBar::ST_SUBCASH_AND_COIN,
          .m_bFoldsNotify = true,
          .m_fClosePopsAt = 0.4f,
          .m_eCloseClick = UI_SFXHelper::SET_UI_BUTTON_CLICK_1,
          .m_eHideSound = UI_SFXHelper::SET_UI_PAGE_HIDE_1,
          .m_fShowTime = 0.7f};
}

void UI_Sys_ItemLab::_initUI() {
  // The composition page comes first: the list's Show() ends in its SetData(0).
  m_kPage_Composite->Init(*this);
  m_kPage_FormulaList->Init(*this);
  m_kPage_FormulaList->Show();
  AD_BGMManager::Instance()->SetBGMScene(AD_BGMManager::BST_RESEARCH_ITEM);
}

void UI_Sys_ItemLab::_playShow(float fDelay) {
  CallLater(*this, fDelay, [] { UI_SFXHelper::PlaySFXEffect(UI_SFXHelper::SET_UI_PAGE_SHOW_1); });
}

void UI_Sys_ItemLab::_clearUI() {
  // The cells go before UnInit drops the link that their clicks lead to.
  m_kPage_FormulaList->Hide();
  m_kPage_FormulaList->UnInit();
  m_kPage_Composite->UnInit();
  if (AD_BGMManager* kMusic = AD_BGMManager::Instance()) kMusic->SetBGMScene(AD_BGMManager::BST_NONE);
}

#include "ui/meta/unitpack/unit_pack_screen.h"

#include "core/tables/game_data.h"
#include "platform/ground/description/class_registration.h"
#include "playerdata/commands/logic_command.h"
#include "playerdata/records/asset_manager.h"
#include "presentation/audio/effect_sound.h"
#include "ui/framework/shell/top_bar.h"
#include "ui/framework/widgets/press_logic.h"

using namespace platform;

PLATFORM_CLASS(UI_Sys_UnitPack)

namespace {

constexpr UI_CellPop POP{PopKind::Upright, 0.5f, UI_SFXHelper::SET_UI_PAGE_SHOW_1};
constexpr float SLIDE_SECONDS = 0.5f, STRIP_AT_FOOD = -629, STRIP_AT_EVOLVING = 685;

bool IsUnitFormula(int iFormulaID) {
  const auto* kFormula = Tables().m_kCSVFormulaConfig.GetEntryPtr(iFormulaID);
  return kFormula && kFormula->_iFormulaType == LC_Asset_Formula::FT_UNIT;
}

bool IsOwnedFood(int iItemTypeID) {
  const auto* kItem = Tables().m_kCSVItemConfig.GetEntryPtr(iItemTypeID);
  return kItem && kItem->_iItemType == LC_Helper::IT_FOOD && Player().m_kAsset_ItemPack.GetItemCount(iItemTypeID) > 0;
}

}  // namespace

// ---- Opening and closing

UI_ScreenPlan UI_Sys_UnitPack::_plan() const {
  return {.m_eType = UI_SYSTEM_UNITPACK,
          .m_eBar = UI_Sys_TopBar::ST_NONE,
          .m_bFoldsNotify = true,
          .m_fReadyAt = POP.m_fLength,
          .m_eHideSound = UI_SFXHelper::SET_UI_PAGE_HIDE_1,
          .m_fShowTime = POP.m_fLength};
}

void UI_Sys_UnitPack::_initUI() {
  m_kPage_UnitFormulaList->Init(*this);
  m_kPage_UnitFormulaDetail->Init();
  m_kPage_ItemList->Init(*this);
  m_kNode_MoveablePageNode->place = {};
  _setPageState(PST_SHOW_UNIT_LIST);
  m_kPage_UnitFormulaList->Show();
}

void UI_Sys_UnitPack::_playShow(float fDelay) { POP.Show(m_kUINode, fDelay); }
void UI_Sys_UnitPack::_playHide(float fDelay) { POP.Hide(m_kUINode, fDelay); }

void UI_Sys_UnitPack::_clearUI() {
  m_kPage_UnitFormulaList->Hide();
  m_kPage_ItemList->Hide();
  m_kPage_FormulaEvolve->Hide();
}

// ---- The strip

float UI_Sys_UnitPack::PlayAnimation(AnimationName eAnimationName, float fDelay) {
  if (m_bIsPlayAnimation) return fDelay;
  switch (eAnimationName) {
    case AnimationName::UI_SPECIAL_1:
      _setPageState(PST_NONE);
      m_kPage_UnitFormulaDetail->SetButtonState(false);
      m_kPage_ItemList->Show();
      _slideTo(PST_SHOW_ITEM_LIST);
      return 0;
    case AnimationName::UI_SPECIAL_2:
      _setPageState(PST_NONE);
      _slideTo(PST_SHOW_UNIT_LIST);
      return 0;
    case AnimationName::UI_SPECIAL_3:
      m_kPage_FormulaEvolve->SetData(ShownUnitTypeID());
      _slideTo(PST_SHOW_FORMULA_EVOLVE);
      return 0;
    case AnimationName::UI_SPECIAL_4: _slideTo(PST_SHOW_UNIT_LIST); return 0;
    default: return UI_MapScreen::PlayAnimation(eAnimationName, fDelay);
  }
}

void UI_Sys_UnitPack::_slideTo(PageStateType eStateType) {
  WidgetRect& kStrip = *m_kNode_MoveablePageNode;
  killMotions(kStrip);
  float fX = 0;
  if (eStateType != PST_SHOW_UNIT_LIST) {
    kStrip.place = {};
    fX = eStateType == PST_SHOW_ITEM_LIST ? STRIP_AT_FOOD : STRIP_AT_EVOLVING;
  }
  placeAxisTo(kStrip, Axis::X, fX, SLIDE_SECONDS).ease(Ease::OutElastic, 0.2f, 0.5f).whenStarted([this, eStateType] {
    _setPageState(eStateType);
  });
}

void UI_Sys_UnitPack::_setPageState(PageStateType eStateType) {
  m_eCurrentPageStateType = eStateType;
  if (eStateType == PST_NONE) return;
  SwitchCloseButton(m_kNode_Close, m_kNode_Back, eStateType == PST_SHOW_UNIT_LIST, 0);
  if (eStateType != PST_SHOW_UNIT_LIST) return;
  m_kPage_FormulaEvolve->Hide();
  m_kPage_ItemList->Hide();
}

void UI_Sys_UnitPack::OnBtn_Back() {
  UI_SFXHelper::PlaySFXEffect(UI_SFXHelper::SET_UI_BUTTON_CLICK_2);
  switch (m_eCurrentPageStateType) {
    case PST_SHOW_FORMULA_EVOLVE: PlayAnimation(AnimationName::UI_SPECIAL_4, 0); break;
    case PST_SHOW_ITEM_LIST: PlayAnimation(AnimationName::UI_SPECIAL_2, 0); break;
    case PST_SHOW_UNIT_LIST: PlayAnimation(AnimationName::UI_HIDE, 0); break;
    case PST_NONE: break;
  }
  m_kPage_UnitFormulaDetail->SetButtonState(true);
}

// "Eat one" comes to rest where "Feed" was pressed, perhaps twice.
void UI_Sys_UnitPack::OnBtn_ShowItemList() {
  single<SpendingPause>().Begin();
  UI_SFXHelper::PlaySFXEffect(UI_SFXHelper::SET_UI_BUTTON_CLICK_1);
  PlayAnimation(AnimationName::UI_SPECIAL_1, 0);
}

void UI_Sys_UnitPack::OnBtn_ShowFormulaEvolve() {
  UI_SFXHelper::PlaySFXEffect(UI_SFXHelper::SET_UI_BUTTON_CLICK_1);
  PlayAnimation(AnimationName::UI_SPECIAL_3, 0);
}

// ---- Choosing and feeding

void UI_Sys_UnitPack::OnSelect_UnitFormula(int iFormulaID) {
  const bool bEvolving = m_eCurrentPageStateType == PST_SHOW_FORMULA_EVOLVE;
  if (!IsUnitFormula(iFormulaID) || (!bEvolving && m_eCurrentPageStateType != PST_SHOW_UNIT_LIST)) return;
  m_kPage_UnitFormulaDetail->SetData(iFormulaID);
  if (bEvolving) m_kPage_FormulaEvolve->SetData(iFormulaID);
}

void UI_Sys_UnitPack::OnBtn_EatItem() {
  UI_SFXHelper::PlaySFXEffect(UI_SFXHelper::SET_UI_BUTTON_CLICK_1);
  OnUnitEatItem(ShownUnitTypeID(), m_kPage_ItemList->SelectItemTypeID());
}

void UI_Sys_UnitPack::OnUnitEatItem(int iUnitTypeID, int iItemTypeID) {
  constexpr int iMostCopies = 2;
  if (!Player().m_kAsset_Formula.IsDiscoverFormula(iUnitTypeID)) return;
  if (!IsUnitFormula(iUnitTypeID) || !IsOwnedFood(iItemTypeID)) return;
  LC_LogicCommand::Command_EatItemToUnit(iUnitTypeID, iItemTypeID);
  PlayEffectSound("UE_EatFood", iMostCopies);
}

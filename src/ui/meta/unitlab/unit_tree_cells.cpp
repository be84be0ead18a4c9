/*
 * Turns what the player has discovered into the look of a root's tab and of a formula's cell, and
 * passes taps on. A tab reports to the tree page, which changes the root, while a cell goes
 * straight to the loaded lab screen to open research. Both look up units and formulas by one and
 * the same id, so a unit and its formula must share it in the tables. The look is computed when
 * SetData or Init runs, so a later discovery shows after the next of these calls.
 */
#include "ui/meta/unitlab/unit_tree_cells.h"

#include "core/debug/debug.h"
#include "core/tables/game_data.h"
#include "platform/ground/description/class_registration.h"
#include "playerdata/messages/message_manager.h"
#include "playerdata/records/asset_manager.h"
#include "playerdata/rules/formula_rules.h"
#include "ui/framework/color_platte.h"
#include "ui/framework/sprite_manager.h"
#include "ui/framework/ui_manager.h"
#include "ui/meta/unitlab/unit_lab_screen.h"

using namespace platform;

PLATFORM_CLASS(UI_Com_UnitLab_RootUnitEntry)
PLATFORM_CLASS(UI_Com_UnitLab_UnitFormula)

namespace {

// The page staggers the tabs by its own TAB_SECONDS, also 0.5, so the two must be changed
// together.
constexpr UI_CellPop TAB_POP{PopKind::Upright, 0.5f};
constexpr Color OPEN_LINE{}, BARRED_LINE{0.5f, 0.5f, 0.5f, 1};

bool IsDiscovered(int iFormulaID) { return Player().m_kAsset_Formula.IsDiscoverFormula(iFormulaID); }

}  // namespace

// ---- A root's tab

void UI_Com_UnitLab_RootUnitEntry::SetData(UI_Page_UnitLab_UnitTree& kUISys, int iRootUnitTypeID) {
  m_kUISys = kUISys;
  m_iRootUnitTypeID = iRootUnitTypeID;
  m_kCom_Notify->SetData({{LC_Asset_Notify::NT_NEW_ROOT_UNIT, iRootUnitTypeID}});
  _initUI();
}

void UI_Com_UnitLab_RootUnitEntry::_initUI() {
  const auto* kUnit = Tables().m_kCSVUnitConfig.NeedEntry(m_iRootUnitTypeID, "Can't find unit config ");
  if (!kUnit) return;
  UI_Tab* kTab = object().find<UI_Tab>();
  if (!kTab) return GS_Debug::LogError("UI Error");

  const bool bDiscovered = IsDiscovered(m_iRootUnitTypeID);
  m_kEmblem->Show(*kUnit);
  m_kBtn_Select->pressable = bDiscovered;
  // The page marks a tab by passing the root's unit id to SetTabSelect of the group, so the tab
  // has to carry that same id.
  kTab->m_iIdentifyID = m_iRootUnitTypeID;
  kTab->Tint(m_kEmblem->m_kImage_Back, UT_ColorPlatte::Instance()->GetRankColor(kUnit->_iRank));
  // Tabs are filled again whenever the tree is rebuilt. One that was invalid before its root was
  // discovered has to be set back to normal first.
  kTab->SetTabSelect(UI_Helper::TS_NORMAL);
  if (bDiscovered) return;
  kTab->SetTabSelect(UI_Helper::TS_INVALID);
  m_kEmblem->m_kImage_Icon->sprite = UI_SpriteManager::Instance()->LoadAtlasSprite("CharIcon", "char_Unknow");
}

// Returns 0 because the page works out the length of the whole row of tabs itself.
float UI_Com_UnitLab_RootUnitEntry::PlayAnimation(AnimationName eAnimationName, float fDelay) {
  TAB_POP.Play(this, eAnimationName, fDelay);
  return 0;
}

void UI_Com_UnitLab_RootUnitEntry::OnBtn_Select() { m_kUISys->OnSelectRootUnit(m_iRootUnitTypeID); }

// ---- A formula's cell

void UI_Com_UnitLab_UnitFormula::Init(int iFormulaTypeID) {
  m_iFormulaTypeID = iFormulaTypeID;
  // A cell from the pool may still point at the parent of its former use. The page sets the new
  // parent after Init, so a root stays without one.
  m_kCom_LineNode->m_kParentNode = nullptr;
  m_kCom_NewContentNotify->SetData({{LC_Asset_Notify::NT_NEW_SKECHFORMULA_UNIT, iFormulaTypeID}});
  _refreshUI();
}

void UI_Com_UnitLab_UnitFormula::_refreshUI() {
  const auto* kFormula = Tables().m_kCSVFormulaConfig.GetEntryPtr(m_iFormulaTypeID);
  const auto* kUnit = Tables().m_kCSVUnitConfig.GetEntryPtr(m_iFormulaTypeID);
  // Without an entry in both tables the cell keeps its former look.
  if (!kFormula || !kUnit) return;

  const bool bDiscovered = IsDiscovered(m_iFormulaTypeID);
  const bool bOpen = !bDiscovered && LC_Helper::CheckCanResearchUnitFormula(m_iFormulaTypeID);
  m_kEmblem->Show(*kUnit);
  if (!bDiscovered) m_kEmblem->Conceal();
  UI_Helper::SetActive(m_kNode_TipEffect, bOpen);
  // If the prerequisite is discovered but other demands are unmet, the lock shows. If the
  // prerequisite itself is undiscovered, there is neither lock nor glow, just the silhouette and a
  // grey line.
  UI_Helper::SetActive(m_kBtn_ResearchLock, !bDiscovered && !bOpen && IsDiscovered(kFormula->_iPreFormulaID));
  m_kCom_LineNode->m_kLineObject->color = bDiscovered ? UT_ColorPlatte::Instance()->Color_Common_LightGreen
                                          : bOpen     ? OPEN_LINE
                                                      : BARRED_LINE;
}

// The command does not test the demands, so the way to it does.
void UI_Com_UnitLab_UnitFormula::OnBtn_Select() {
  UI_SFXHelper::PlaySFXEffect(UI_SFXHelper::SET_UI_BUTTON_CLICK_1);
  if (IsDiscovered(m_iFormulaTypeID))
    return LC_MessageManager::Instance()->PushMessage(LC_MessageManager::MT_INFO, "This creature is already dicovered");
  auto* kLab = LoadedScreen<UI_Sys_UnitLab>(UI_SYSTEM_UNITLAB);
  // A tap on a formula that cannot be researched yet does nothing beyond the click sound.
  if (kLab && LC_Helper::CheckCanResearchUnitFormula(m_iFormulaTypeID)) kLab->OnSelectUnitFormula(m_iFormulaTypeID);
}

void UI_Com_UnitLab_UnitFormula::OnBtn_ShowResearchRequirement() {
  UI_SFXHelper::PlaySFXEffect(UI_SFXHelper::SET_UI_BUTTON_CLICK_1);
  UI_Helper::ShowToolTip_UntFormulaResearchRequirement(m_kBtn_ResearchLock->worldPosition(), m_iFormulaTypeID);
}

/*
 * Runs the table on which an element and two metals are composed into an item. Picks and formulas
 * both end up in the slots, and the slots are the only source of the cost: _costList reads them
 * for the fee, the button and the command alike. Whatever changes a slot must therefore call
 * RefreshFee afterwards. The outcome comes later as a game event and is played in two timed steps,
 * after which the result slot goes back to the chosen formula, or to nothing in research.
 */
#include "ui/meta/items/lab_composite_page.h"

#include "core/debug/debug.h"
#include "core/shared/game_event.h"
#include "core/shared/protocol_enums.h"
#include "core/tables/cell_text.h"
#include "core/tables/game_data.h"
#include "platform/ground/description/class_registration.h"
#include "playerdata/commands/logic_command.h"
#include "playerdata/records/asset_manager.h"
#include "playerdata/rules/economy.h"
#include "playerdata/rules/formula_rules.h"
#include "presentation/audio/effect_sound.h"
#include "ui/meta/items/lab_screen.h"

#include <algorithm>

using namespace platform;

PLATFORM_CLASS(UI_Page_ItemLab_Composite)

namespace {

constexpr float POLL_SECONDS = 0.2f, BREWING_SECONDS = 1, OUTCOME_SECONDS = 1;
constexpr int MOST_OUTCOME_SOUNDS = 3;
// One element and two metals.
constexpr size_t INGREDIENTS = 3;
constexpr bool LOCKED = true, UNLOCKED = false;
constexpr Color PAYABLE{}, TOO_DEAR{1, 0, 0, 1};

}  // namespace

void UI_Page_ItemLab_Composite::Init(UI_Sys_ItemLab& kUISys) {
  m_kUISys = kUISys;
  // Selector i serves slot i, so there must be at least as many selectors as slots.
  for (size_t i = 0; i < m_akComs_CashSlot.size(); ++i) {
    m_akComs_CashSlot[i]->Init(*this, static_cast<int>(i));
    m_akComs_CashSelector[i]->Init(*this, static_cast<int>(i));
  }
  m_kCom_ElementSlot->Init(*this);
  m_kCom_ElementSelector->Init(*this);
  // Has to be zeroed before _endOutcome and _fillSlots, which both read it.
  m_iCompositeItemTypeID = 0;
  m_kNativeGfx_CompositeStart->stop();
  _endOutcome();
  _fillSlots();
}

void UI_Page_ItemLab_Composite::UnInit() {
  m_kUISys = nullptr;
  // The callbacks of the outcome hold a bare this, so they must not stay pending once the page is
  // closed.
  m_kOutcome.Cancel();
  m_kCom_ElementSelector->Shut();
}

// ---- What lies in the slots

void UI_Page_ItemLab_Composite::SetData(int iCompositeItemTypeID) {
  // Setting research again while in research keeps the slots that the player has filled.
  if (iCompositeItemTypeID == m_iCompositeItemTypeID) return;
  m_iCompositeItemTypeID = iCompositeItemTypeID;
  _fillSlots();
}

void UI_Page_ItemLab_Composite::_fillSlots() {
  if (m_iCompositeItemTypeID == 0) _emptySlots();
  else _fillSlotsFromFormula();
  RefreshFee();
}

void UI_Page_ItemLab_Composite::_emptySlots() {
  for (const auto& kSlot : m_akComs_CashSlot) kSlot->SetData(0, 1, UNLOCKED);
  m_kCom_ElementSlot->SetData(0, 1);
  m_kCom_CompositeResult->SetData(0);
}

void UI_Page_ItemLab_Composite::_fillSlotsFromFormula() {
  const auto* kFormula = Tables().m_kCSVFormulaConfig.NeedEntry(m_iCompositeItemTypeID, "Can't find formula config ");
  if (!kFormula) return;
  const ContentList kCost = UT_Helper::ParseVector4IntList(kFormula->_kCompositeCost);
  if (kCost.size() != INGREDIENTS) return GS_Debug::LogError("formula composite config error ", m_iCompositeItemTypeID);
  // A formula lists the element first and then the metals, the same order in which _costList puts
  // them together.
  m_kCom_ElementSlot->SetData(TypeOf(kCost[0]), CountOf(kCost[0]));
  m_akComs_CashSlot[0]->SetData(TypeOf(kCost[1]), CountOf(kCost[1]), LOCKED);
  m_akComs_CashSlot[1]->SetData(TypeOf(kCost[2]), CountOf(kCost[2]), LOCKED);
  m_kCom_CompositeResult->SetData(m_iCompositeItemTypeID);
}

void UI_Page_ItemLab_Composite::OnBtn_CashSlot(int iSlotIndex) {
  m_akComs_CashSelector[iSlotIndex]->PlayAnimation(AnimationName::UI_SHOW, 0);
}

void UI_Page_ItemLab_Composite::OnBtn_ElementSlot() {
  m_kCom_ElementSelector->PlayAnimation(AnimationName::UI_SHOW, 0);
}

// Runs before a pick is placed, because SetData(0) empties the slots and would wipe a pick made
// earlier. In research it does nothing.
void UI_Page_ItemLab_Composite::_returnToResearch() {
  if (m_iCompositeItemTypeID != 0) m_kUISys->m_kPage_FormulaList->OnSelect_ItemFormula(0);
}

int UI_Page_ItemLab_Composite::NeededMetalCount() const {
  return LC_Helper::ComputeItemResearchNeedMetalCount(m_kCom_ElementSlot->ItemTypeID());
}

// A metal lies in one slot only.
void UI_Page_ItemLab_Composite::OnSetCashSlot(int iCashType, int iSlotIndex) {
  _returnToResearch();
  UI_Com_ItemLab_CashSlot& kPicked = *m_akComs_CashSlot[iSlotIndex];
  if (kPicked.CashType() == iCashType) return;
  // With lead in slot 0, picking lead for slot 1 empties slot 0, so the metal moves instead of
  // being doubled.
  for (const auto& kSlot : m_akComs_CashSlot)
    if (kSlot->CashType() == iCashType) kSlot->SetData(0, 0, UNLOCKED);
  // Without an element the count is -1. The metal is shown as placed, but _costList takes any
  // count below 1 as incomplete, so there is no fee yet.
  kPicked.SetData(iCashType, NeededMetalCount(), UNLOCKED);
  RefreshFee();
}

void UI_Page_ItemLab_Composite::OnSetElementSlot(int iItemTypeID) {
  _returnToResearch();
  m_kCom_ElementSlot->SetData(iItemTypeID, 1);
  // The metals may have been placed before the element, with a count of -1, or been counted for
  // another one, so each placed metal gets its count anew. Empty slots stay empty.
  for (const auto& kSlot : m_akComs_CashSlot)
    if (kSlot->CashType() > 0) kSlot->SetData(kSlot->CashType(), NeededMetalCount(), UNLOCKED);
  RefreshFee();
}

// ---- The fee

ContentList UI_Page_ItemLab_Composite::_costList() const {
  if (m_kCom_ElementSlot->ItemTypeID() < 1) return {};
  ContentList kCost = {
    UT_Helper::NewVec4Int(VT_ITEM, m_kCom_ElementSlot->ItemTypeID(), 0, m_kCom_ElementSlot->ItemCount())};
  for (const auto& kSlot : m_akComs_CashSlot) {
    // One missing metal empties the whole list, so a partial cost never reaches the fee or the
    // command.
    if (kSlot->CashType() < 1 || kSlot->CashCount() < 1) return {};
    kCost.push_back(UT_Helper::NewVec4Int(VT_CASH, kSlot->CashType(), 0, kSlot->CashCount()));
  }
  return kCost;
}

void UI_Page_ItemLab_Composite::RefreshFee() {
  const ContentList kCost = _costList();
  // What is watched depends on the slots, so the watch is set up again on each call. Coins are
  // added apart, since the fee is not part of the cost list.
  m_kWatch.Start(POLL_SECONDS).AddOwned(kCost).Add(LC_SemaphoreManager::ST_ASSET_CASH_ENTRY, CT_COIN);
  const int iFee = kCost.empty() ? 0 : LC_Helper::ComputeCompositeCostCoin(kCost);
  // The fee must not be negative: as uint64_t it would turn into a huge number and count as too
  // dear. An empty list has fee 0, which is payable, so the button tests for the empty list
  // itself.
  const bool bPayable = Player().m_kAsset_Cash.GetCash(CT_COIN) >= static_cast<uint64_t>(iFee);
  m_kText_CompositeCostCoin->text = std::to_string(iFee);
  m_kText_CompositeCostCoin->color = bPayable ? PAYABLE : TOO_DEAR;

  const bool bTooLittle =
    std::ranges::any_of(m_akComs_CashSlot, [](const auto& kSlot) { return kSlot->IsTooLittleForResearch(); });
  // Coins alone are not enough: the list must be complete, no metal may fall short for research,
  // and the ingredients must pass their own check.
  m_kBtn_Composite->SetButtonEnable(!kCost.empty() && bPayable && !bTooLittle && LC_Helper::CheckResourceCost(kCost));
}

// ---- Composing

void UI_Page_ItemLab_Composite::OnBtn_Composite() {
  // Built again from the slots rather than kept from the last refresh, so the command gets what
  // lies there now.
  const ContentList kCost = _costList();
  if (kCost.empty()) return;
  LC_LogicCommand::Command_CompositeItem(m_iCompositeItemTypeID, kCost);
  if (m_iCompositeItemTypeID == 0) single<SpendingPause>().Begin();  // nobody tries the same again before he knows
  m_kNativeGfx_CompositeStart->play();
  RefreshFee();
}

void UI_Page_ItemLab_Composite::NotifyGameEvent(const LC_GameEvent& kEvent) {
  if (kEvent.EventType() != LC_GameEvent::ET_ITEM_COMPOSITE) return;
  constexpr bool STRICTLY = true;
  const ContentVector kMade = kEvent.VariableMap().GetVec4Int("CompositeContent", STRICTLY);
  const bool bSuccess = kEvent.VariableMap().GetBool("CompositeSuccess", STRICTLY);
  // The callbacks run after the event has been handled, so the made content and the success flag
  // are captured by value.
  m_kOutcome.Play(
    BREWING_SECONDS, OUTCOME_SECONDS, [=, this] { _showOutcome(kMade, bSuccess); }, [this] { _endOutcome(); });
}

void UI_Page_ItemLab_Composite::_showOutcome(const ContentVector& kMade, bool bSuccess) {
  m_kNativeGfx_CompositeStart->stop();
  (bSuccess ? m_kNativeGfx_CompositeSuccess : m_kNativeGfx_CompositeFail)->play();
  PlayEffectSound(bSuccess ? "UE_Research_Success" : "UE_Research_Fail", MOST_OUTCOME_SOUNDS);
  // Covers the formula's item for as long as the outcome shows; _endOutcome puts it back.
  m_kCom_CompositeResult->SetData(TypeOf(kMade));
  FlyContent(kMade, m_kCom_CompositeResult);
}

void UI_Page_ItemLab_Composite::_endOutcome() {
  m_kNativeGfx_CompositeSuccess->stop();
  m_kNativeGfx_CompositeFail->stop();
  // In research the id is 0, which clears the result slot.
  m_kCom_CompositeResult->SetData(m_iCompositeItemTypeID);
}

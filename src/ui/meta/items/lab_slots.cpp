/*
 * Draws the places on the lab's table and lets the player step the amount of a metal. The
 * composition page hands each slot a type and a count through SetData, which stores them, watches
 * the player's stock of that type and repaints. Clicks and changed counts go back to the page, so
 * Init must have set the link before a button is pressed or a metal's shortage is tested. A type
 * below 1 is an empty slot. The result cell keeps nothing and watches nothing; it is painted once
 * per call.
 */
#include "ui/meta/items/lab_slots.h"

#include "core/shared/protocol_enums.h"
#include "platform/ground/description/class_registration.h"
#include "playerdata/records/asset_manager.h"
#include "presentation/audio/effect_sound.h"
#include "ui/framework/color_platte.h"
#include "ui/framework/sfx_helper.h"
#include "ui/framework/ui_helper.h"
#include "ui/framework/value_texts.h"
#include "ui/meta/items/item_rows.h"
#include "ui/meta/items/lab_composite_page.h"

#include <algorithm>
#include <climits>

using namespace platform;

PLATFORM_CLASS(UI_Com_ItemLab_CashSlot)
PLATFORM_CLASS(UI_Com_ItemLab_ElementSlot)
PLATFORM_CLASS(UI_Com_ItemLab_CompositeResult)

namespace {

constexpr float POLL_SECONDS = 0.2f;
constexpr int METAL_STEP = 2, MOST_SET_SOUNDS = 2, MOST_STEP_SOUNDS = 3;
constexpr Color WHITE{}, GREY{0.5f, 0.5f, 0.5f, 1}, BLACK{0, 0, 0, 1};

uint64_t Held(int iCashType) { return Player().m_kAsset_Cash.GetCash(iCashType); }

// Tip and icon exclude each other. An empty slot is finished here, black and without a count; a
// filled one returns early and leaves its colours to the caller.
template<class Slot> void ShowEmpty(Slot& kSlot, Label& kCount, bool bEmpty) {
  UI_Helper::SetActive(kSlot.m_kNode_Tip, bEmpty);
  UI_Helper::SetActive(kSlot.m_kImage_Icon, !bEmpty);
  if (!bEmpty) return;
  kSlot.m_kImage_BackGround->color = BLACK;
  kCount.text.clear();
}

void PaintItem(Picture& kBack, Picture& kIcon, const ItemRow& kItem) {
  kBack.color = UT_ColorPlatte::Instance()->GetRankColor(kItem._iRank);
  kIcon.sprite = UI_Helper::GetVecTypeIcon(VT_ITEM, kItem._iID);
}

}  // namespace

void PaintMetal(Picture& kBack, Picture& kIcon, int iCashType) {
  kBack.color = UT_ColorPlatte::Instance()->GetCashColor(iCashType);
  kIcon.sprite = UI_Helper::GetCashIcon(iCashType);
}

// ---- A metal

void UI_Com_ItemLab_CashSlot::Init(UI_Page_ItemLab_Composite& kUISys, int iSlotIndex) {
  m_kUISys = kUISys;
  m_iSlotIndex = iSlotIndex;
  // Ends what an earlier use left running. Type and count stay as they were until SetData follows.
  m_kWatch.Stop();
  m_kNativeGfx_CashSet->stop();
}

void UI_Com_ItemLab_CashSlot::SetData(int iCashType, int iCashCount, bool bLockCount) {
  m_iCashType = iCashType;
  m_iCashCount = iCashCount;
  m_bLock = bLockCount;
  m_kWatch.Start(POLL_SECONDS).Add(LC_SemaphoreManager::ST_ASSET_CASH_ENTRY, iCashType);
  // The burst and its sound belong to a metal the player lays down, not to an emptied slot or one
  // filled by a formula.
  if (iCashType > 0 && !m_bLock) {
    m_kNativeGfx_CashSet->play();
    PlayEffectSound("UE_Research_CashSet", MOST_SET_SOUNDS);
  }
  _refreshUI();
}

// A locked count comes from a formula and is exempt from the research minimum. With 10 needed, a
// free count of 8 is too little and 10 is enough.
bool UI_Com_ItemLab_CashSlot::IsTooLittleForResearch() const {
  return !m_bLock && m_iCashCount < m_kUISys->NeededMetalCount();
}

void UI_Com_ItemLab_CashSlot::_refreshUI() {
  const bool bEmpty = m_iCashType < 1;
  ShowEmpty(*this, *m_kText_CashCount, bEmpty);
  // Both go off before the early return, so an empty slot cannot be stepped.
  m_kBtn_Add->pressable = m_kBtn_Sub->pressable = false;
  if (bEmpty) return;

  // The cast turns -1 into 18446744073709551615, which makes the count red and keeps Add off.
  const uint64_t ulCount = static_cast<uint64_t>(m_iCashCount);  // -1 is more than anybody has
  const bool bShort = Held(m_iCashType) < ulCount || IsTooLittleForResearch();
  PaintMetal(*m_kImage_BackGround, *m_kImage_Icon, m_iCashType);
  m_kText_CashCount->text = std::to_string(m_iCashCount);
  m_kText_CashCount->color = bShort ? UT_ColorPlatte::Instance()->Color_Common_LightRed : WHITE;
  m_kBtn_Add->pressable = !m_bLock && ulCount < Held(m_iCashType);
  // Compares the signed count, so -1 keeps Sub off as well as 1 does.
  m_kBtn_Sub->pressable = !m_bLock && m_iCashCount > 1;
}

void UI_Com_ItemLab_CashSlot::OnBtn_Add() {
  // The stock is cut to INT_MAX so that the result fits an int, and the sum is made in 64 bits so
  // that it cannot overflow. With 7 laid and 8 held, 9 is cut to 8.
  const int64_t iMost = static_cast<int64_t>(std::min<uint64_t>(Held(m_iCashType), INT_MAX));
  _stepTo(static_cast<int>(std::min(int64_t{m_iCashCount} + METAL_STEP, iMost)));
}

// Stops at 1, never at 0: a count of 2 steps to 1.
void UI_Com_ItemLab_CashSlot::OnBtn_Sub() { _stepTo(std::max(m_iCashCount - METAL_STEP, 1)); }

void UI_Com_ItemLab_CashSlot::_stepTo(int iCashCount) {
  if (m_bLock) return;
  PlayEffectSound("UE_Slider_Step", MOST_STEP_SOUNDS);
  m_iCashCount = iCashCount;
  _refreshUI();
  // Comes after the new count is stored, so CashCount() already gives it when the page works on
  // the fee.
  m_kUISys->RefreshFee();
}

void UI_Com_ItemLab_CashSlot::OnBtn_Select() {
  UI_SFXHelper::PlaySFXEffect(UI_SFXHelper::SET_UI_BUTTON_CLICK_1);
  m_kUISys->OnBtn_CashSlot(m_iSlotIndex);
}

// ---- The element

void UI_Com_ItemLab_ElementSlot::Init(UI_Page_ItemLab_Composite& kUISys) { m_kUISys = kUISys; }

void UI_Com_ItemLab_ElementSlot::SetData(int iItemTypeID, int iItemCount) {
  m_iItemTypeID = iItemTypeID;
  m_iItemCount = iItemCount;
  m_kWatch.Start(POLL_SECONDS).Add(LC_SemaphoreManager::ST_ASSET_ITEM_PACK_ENTRY, iItemTypeID);
  _refreshUI();
}

void UI_Com_ItemLab_ElementSlot::_refreshUI() {
  const bool bEmpty = m_iItemTypeID < 1;
  ShowEmpty(*this, *m_kText_ItemCount, bEmpty);
  if (bEmpty) return;
  // An ID without a row keeps the former picture, though its count is still written below.
  if (const ItemRow* kItem = FindItemRow(m_iItemTypeID)) PaintItem(*m_kImage_BackGround, *m_kImage_Icon, *kItem);
  m_kText_ItemCount->text = UI_Text::CostOutOf(m_iItemCount, OwnedItemCount(m_iItemTypeID));
}

void UI_Com_ItemLab_ElementSlot::OnBtn_Select() {
  UI_SFXHelper::PlaySFXEffect(UI_SFXHelper::SET_UI_BUTTON_CLICK_1);
  m_kUISys->OnBtn_ElementSlot();
}

// ---- What comes of it

void UI_Com_ItemLab_CompositeResult::SetData(int iItemTypeID) {
  // An ID below 1 gives the grey unknown look. A positive ID without a row changes nothing in the
  // cell.
  if (iItemTypeID < 1) {
    m_kImage_BackGround->color = GREY;
    m_kImage_Icon->sprite = UnknownItemIcon();
    m_kText_Name->text = "???";
  } else if (const ItemRow* kItem = FindItemRow(iItemTypeID)) {
    PaintItem(*m_kImage_BackGround, *m_kImage_Icon, *kItem);
    m_kText_Name->text = kItem->_kAliasName;
  }
}

/*
 * Opens the two pickers of the item lab and carries a pick back to the composition page. A cell
 * knows only its id and its selector; the selector closes itself and then hands the id to the
 * page. The ring of metals is filled once in Init, while the sheet of elements is filled at each
 * opening and cleared at each closing. For the sheet, m_bIsPlayAnimation is set when a fade begins
 * and cleared when it ends or when Shut cuts it short.
 */
#include "ui/meta/items/lab_pickers.h"

#include "core/shared/protocol_enums.h"
#include "core/shared/shared_rules.h"
#include "platform/ground/description/class_registration.h"
#include "ui/framework/screen_motions.h"
#include "ui/meta/items/item_rows.h"
#include "ui/meta/items/lab_composite_page.h"

using namespace platform;

PLATFORM_CLASS(UI_Com_ItemLab_CashSelector_Entry)
PLATFORM_CLASS(UI_Com_ItemLab_CashSelector)
PLATFORM_CLASS(UI_Com_ItemLab_ElementSelector_Entry)
PLATFORM_CLASS(UI_Com_ItemLab_ElementSelector)

namespace {

constexpr int METALS[] = {CT_LEAD, CT_TIN, CT_IRON, CT_GOLD, CT_COPPER, CT_HG, CT_SILVER};
constexpr float CELL_STEP = 0.02f, FADE_IN_SECONDS = 1, FADE_OUT_SECONDS = 0.3f;
constexpr UI_CellPop CELL_POP{PopKind::Whole, 0.3f};

}  // namespace

// ---- Metals

void UI_Com_ItemLab_CashSelector_Entry::SetData(UI_Com_ItemLab_CashSelector& kUISys, int iCashType) {
  m_kUISys = kUISys;
  m_iCashType = iCashType;
  PaintMetal(*m_kImage_Back, *m_kImage_Icon, iCashType);
}

void UI_Com_ItemLab_CashSelector_Entry::OnBtn_Select() { m_kUISys->OnSelectCash(m_iCashType); }

void UI_Com_ItemLab_CashSelector::Init(UI_Page_ItemLab_Composite& kUISys, int iCashSlotIndex) {
  m_kUISys = kUISys;
  m_iCashSlotIndex = iCashSlotIndex;
  // The metals do not depend on what the player owns, so the cells are filled here once and later
  // only the ring moves.
  FillCells(m_kCanSelectEntries, METALS, [this](auto& kCell, int iMetal) { kCell.SetData(*this, iMetal); });
  m_kRing->Shut();
}

float UI_Com_ItemLab_CashSelector::PlayAnimation(AnimationName eAnimationName, float /*fDelay*/) {
  if (eAnimationName == AnimationName::UI_HIDE) m_kRing->Close();
  if (eAnimationName != AnimationName::UI_SHOW) return 0;
  UI_SFXHelper::PlaySFXEffect(UI_SFXHelper::SET_UI_NOTE_SHOW_1);
  m_kRing->Open();
  return 0;
}

void UI_Com_ItemLab_CashSelector::OnSelectCash(int iCashType) {
  PlayAnimation(AnimationName::UI_HIDE, 0);
  // The slot index from Init tells the page which of its slots this pick is for.
  m_kUISys->OnSetCashSlot(iCashType, m_iCashSlotIndex);
}

// ---- Elements

void UI_Com_ItemLab_ElementSelector_Entry::SetData(UI_Com_ItemLab_ElementSelector& kUISys, int iItemTypeID) {
  m_kUISys = kUISys;
  m_iItemTypeID = iItemTypeID;
  object().name = "UI_Com_ItemLab_ElementSelector_Entry|" + std::to_string(iItemTypeID);
  if (const ItemRow* kItem = FindItemRow(iItemTypeID)) m_kEmblem->Show(*kItem);
}

float UI_Com_ItemLab_ElementSelector_Entry::PlayAnimation(AnimationName eAnimationName, float fDelay) {
  CELL_POP.Play(this, eAnimationName, fDelay);
  return 0;
}

void UI_Com_ItemLab_ElementSelector_Entry::OnBtn_Select() {
  if (m_kUISys) m_kUISys->OnSelect_Element(m_iItemTypeID);
}

void UI_Com_ItemLab_ElementSelector::created() {
  // Binds the list to its scroll rect and to the method that fills a cell; _open can only refill
  // it after this.
  m_kList.Init(*m_kItemEntryLoopScrollRect, *this, &UI_Com_ItemLab_ElementSelector::OnAddNewScrollRectItem_ItemEntry,
               CELL_STEP);
}

void UI_Com_ItemLab_ElementSelector::Init(UI_Page_ItemLab_Composite& kUISys) {
  m_kUISys = kUISys;
  UI_Helper::SetActive(m_kUINode, false);
}

// Serves both as the hard stop and as the last step of _close. It clears the flag too, or the next
// PlayAnimation would be turned away.
void UI_Com_ItemLab_ElementSelector::Shut() {
  m_kList.Clear();
  UI_Helper::SetActive(m_kUINode, false);
  m_bIsPlayAnimation = false;
}

float UI_Com_ItemLab_ElementSelector::PlayAnimation(AnimationName eAnimationName, float fDelay) {
  // A second call during a fade changes nothing and gives back its own delay. A tap on the mask is
  // therefore ignored while the sheet fades in, whereas a pick calls _close directly and gets
  // through.
  if (m_bIsPlayAnimation) return fDelay;
  if (eAnimationName == AnimationName::UI_SHOW) return _open(fDelay);
  if (eAnimationName == AnimationName::UI_HIDE) _close(fDelay);
  return 0;
}

float UI_Com_ItemLab_ElementSelector::_open(float fDelay) {
  UI_SFXHelper::PlaySFXEffect(UI_SFXHelper::SET_UI_NOTE_SHOW_1);
  m_bIsPlayAnimation = true;
  UI_Helper::SetActive(m_kUINode, true);
  // Read at each opening, since the pack may have changed since the last one. Only elements with a
  // count above 0 are listed.
  m_kList.Refill(OwnedItemsByRank(LC_Helper::IT_ELEMENT));
  FadeIn(*m_kCanvasGroup, FADE_IN_SECONDS).delay(fDelay).whenDone([this] { m_bIsPlayAnimation = false; });
  return FADE_IN_SECONDS;
}

void UI_Com_ItemLab_ElementSelector::_close(float fDelay) {
  m_bIsPlayAnimation = true;
  // The cells go at once, but the node stays on until the fade is over and Shut switches it off.
  m_kList.Clear();
  FadeOut(*m_kCanvasGroup, FADE_OUT_SECONDS).delay(fDelay).whenDone([this] { Shut(); });
}

void UI_Com_ItemLab_ElementSelector::OnBtn_Mask() {
  if (m_kUINode->on()) PlayAnimation(AnimationName::UI_HIDE, 0);
}

void UI_Com_ItemLab_ElementSelector::OnSelect_Element(int iItemTypeID) {
  if (m_kUINode->on()) _close(0);  // also while it still fades in
  m_kUISys->OnSetElementSlot(iItemTypeID);
}

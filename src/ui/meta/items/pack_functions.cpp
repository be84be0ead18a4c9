/*
 * Runs the pack's two item functions, decomposing and evolving. In each, SetData paints the item
 * and watches its stock, the button sends a command, and the answer comes later as a game event
 * whose handler plays the result. Counts and button states follow the watch, not that event. Both
 * panels share one entrance and exit, built around the button that each supplies.
 */
#include "ui/meta/items/pack_functions.h"

#include "core/debug/debug.h"
#include "core/shared/game_event.h"
#include "core/shared/protocol_enums.h"
#include "core/tables/game_data.h"
#include "platform/ground/description/class_registration.h"
#include "playerdata/commands/logic_command.h"
#include "presentation/audio/effect_sound.h"
#include "ui/framework/color_platte.h"
#include "ui/framework/screen_motions.h"
#include "ui/framework/shell/top_bar.h"
#include "ui/framework/ui_manager.h"
#include "ui/framework/value_texts.h"
#include "ui/meta/items/item_rows.h"

using namespace platform;

PLATFORM_CLASS(UI_Com_ItemPack_ItemFunc)
PLATFORM_CLASS(UI_Com_ItemPack_DecompositeEntry)
PLATFORM_CLASS(UI_Com_ItemPack_ItemFunc_Decomposite)
PLATFORM_CLASS(UI_Com_ItemPack_EvolveCostEntry)
PLATFORM_CLASS(UI_Com_ItemPack_ItemFunc_Evolve)

namespace {

constexpr float POLL_SECONDS = 0.2f, BUTTON_POPS_AT = 0.3f, PANEL_COLLAPSES_AT = 0.2f;
constexpr UI_CellPop POP{PopKind::Upright, 0.5f};
constexpr float BAR_MUTE_SECONDS = 10, PARTS_SHOW_AT = 0.5f, PARTS_SECONDS = 2, CONSUME_STEP = 0.2f;
constexpr int MOST_SOUNDS = 3, EVOLVE_COST = 3;
constexpr Color WHITE{}, GREY{0.5f, 0.5f, 0.5f, 1}, BLACK{0, 0, 0, 1};

}  // namespace

// ---- Both panels

float UI_Com_ItemPack_ItemFunc::PlayAnimation(AnimationName eAnimationName, float fDelay) {
  if (eAnimationName == AnimationName::UI_SHOW) {
    // Switched on when the motion starts, not when it is ordered, so a delayed panel stays out of
    // sight until its turn.
    POP.Show(this, fDelay).whenStarted([this] { UI_Helper::SetActive(this, true); });
    POP.Show(_button(), fDelay + BUTTON_POPS_AT);
  } else if (eAnimationName == AnimationName::UI_HIDE) {
    POP.Hide(_button(), fDelay);
    // The button shrinks first and the panel follows 0.2 seconds later. It is switched off only at
    // the end, or the motion would not be seen.
    POP.Hide(this, fDelay + PANEL_COLLAPSES_AT).whenDone([this] { UI_Helper::SetActive(this, false); });
  } else return 0;
  // The length of one pop; neither fDelay nor the later start of the button or panel is counted.
  return POP.m_fLength;
}

// ---- Decomposing

void UI_Com_ItemPack_DecompositeEntry::SetData(const ContentVector& kContent) {
  // No content means an empty cell. The emitter has to stop here, as an earlier part may have left
  // it playing.
  if (!kContent) {
    UI_Helper::SetImagesColor(m_kImages_BackGround, GREY);
    m_kImage_Icon->sprite = UnknownItemIcon();
    m_kText_Count->text = "???";
    m_kNativeGfx_Active->stop();
    return;
  }
  UI_Helper::SetImagesColor(m_kImages_BackGround, UT_ColorPlatte::Instance()->GetVecTypeColor(kContent));
  m_kImage_Icon->sprite = UI_Helper::GetVecTypeIcon(kContent);
  m_kText_Count->text = std::to_string(CountOf(kContent));
  m_kNativeGfx_Active->play();
  // Every call with content sends it flying, so this must not be used as a mere repaint.
  FlyContent(kContent, m_kImage_Icon);
}

void UI_Com_ItemPack_ItemFunc_Decomposite::SetData(int iItemTypeID) {
  m_iItemTypeID = iItemTypeID;
  // Without a row the old pictures and watch remain, but the count and button below already go by
  // the new ID.
  if (const ItemRow* kItem = FindItemRow(iItemTypeID)) {
    m_kImage_MagicCircle->sprite = UI_Helper::GetMagicCirlceIcon(kItem->_iRaceType);
    m_kImage_ItemIcon->sprite = UI_Helper::GetVecTypeIcon(VT_ITEM, iItemTypeID);
    // Stops the circle's effect only; m_kResult keeps its time and still shows its parts.
    m_kNativeGfx_DecompositeItem->stop();
    m_kWatch.Start(POLL_SECONDS).Add(LC_SemaphoreManager::ST_ASSET_ITEM_PACK_ENTRY, iItemTypeID);
  }
  _refreshUI();
}

void UI_Com_ItemPack_ItemFunc_Decomposite::_refreshUI() {
  const int iOwned = OwnedItemCount(m_iItemTypeID);
  // Shows 1 against the stock because each press sends a command for a single item.
  m_kText_ItemCount->text = UI_Text::OutOf(1, iOwned);
  m_kBtn_Decomposite->SetButtonEnable(iOwned > 0);
}

// The bar keeps its old numbers until the parts have flown there.
void UI_Com_ItemPack_ItemFunc_Decomposite::OnBtn_Decomposite() {
  // The lock comes before the command, so that no change the command brings can reach the bar
  // first. Without a loaded bar the item is still decomposed.
  if (auto* kBar = LoadedScreen<UI_Sys_TopBar>(UI_SYSTEM_TOPBAR)) kBar->LockAllCashSemaphore(BAR_MUTE_SECONDS);
  LC_LogicCommand::Command_DecompositeItem(m_iItemTypeID, 1);
  UI_SFXHelper::PlaySFXEffect(UI_SFXHelper::SET_UI_BUTTON_CLICK_1);
  PlayEffectSound("UE_Decomposite_Item", MOST_SOUNDS);
}

void UI_Com_ItemPack_ItemFunc_Decomposite::NotifyGameEvent(const LC_GameEvent& kEvent) {
  if (kEvent.EventType() != LC_GameEvent::ET_ITEM_DECOMPOSITE) return;
  const auto kParts = kEvent.VariableMap().GetVec4IntList("DecompositeContents");
  // An answer without its list is logged and presents nothing; cells and emitter stay untouched.
  if (!kParts) return GS_Debug::LogError("UI Logic Error");
  m_kNativeGfx_DecompositeItem->play();
  // Blanks the cells for the half second before the parts appear, or an earlier result would still
  // stand there.
  _showParts({});
  // The list is captured by value because the callback runs after this handler has returned.
  // EndResult then clears the cells again.
  m_kResult.Play(PARTS_SHOW_AT, PARTS_SECONDS, [=, this] { _showParts(*kParts); }, [this] { EndResult(); });
}

void UI_Com_ItemPack_ItemFunc_Decomposite::_showParts(const ContentList& kParts) {
  // Cells beyond the list are emptied: with five cells and three parts, cells 3 and 4 get nullptr.
  // Parts beyond the cells are neither shown nor flown. An empty list blanks the whole row.
  for (size_t i = 0; i < m_kComs_DecompositeEntry.size(); ++i)
    m_kComs_DecompositeEntry[i]->SetData(i < kParts.size() ? kParts[i] : nullptr);
}

void UI_Com_ItemPack_ItemFunc_Decomposite::EndResult() {
  // Cancelled first, so that parts still waiting cannot fill the cells after they were cleared.
  m_kResult.Cancel();
  m_kNativeGfx_DecompositeItem->stop();
  _showParts({});
}

// ---- Evolving

void UI_Com_ItemPack_EvolveCostEntry::SetData(int iItemTypeID) {
  m_kImage_ItemIcon->sprite = UI_Helper::GetVecTypeIcon(VT_ITEM, iItemTypeID);
  m_kNativeGfx_Consume->stop();
}

void UI_Com_ItemPack_EvolveCostEntry::SetActive(bool bActive) { m_kImage_ItemIcon->color = bActive ? WHITE : BLACK; }

float UI_Com_ItemPack_EvolveCostEntry::PlayAnimation(AnimationName eAnimationName, float fDelay) {
  // Using up is the one animation a cost cell has. It reports 0 even then, so the panel keeps the
  // timing itself.
  if (eAnimationName != AnimationName::UI_SPECIAL_1) return 0;
  ForgetAnimation();
  CallLater(*this, fDelay, [this] {
    if (live()) m_kNativeGfx_Consume->play();  // or it would wait for the panel to come back
  });
  return 0;
}

void UI_Com_ItemPack_ItemFunc_Evolve::SetData(int iItemTypeID) {
  m_iItemTypeID = iItemTypeID;
  const ItemRow* kItem = FindItemRow(iItemTypeID);
  m_iEvolveItemTypeID = kItem ? kItem->_iEvolveItemTypeID : 0;
  // An item that does not evolve leaves pictures and watch as they were; only the two IDs have
  // changed by now.
  if (m_iEvolveItemTypeID < 1) return;
  const ItemRow* kEvolved = Tables().m_kCSVItemConfig.GetEntryPtr(m_iEvolveItemTypeID);
  if (!kEvolved) return GS_Debug::LogError("Can't find item config ", iItemTypeID);

  m_kEmblem->Show(*kEvolved);
  m_kImage_EvolveItemMagicCircle->sprite = UI_Helper::GetMagicCirlceIcon(kEvolved->_iRaceType);
  // All cost cells show the same item, since evolving uses up several of one kind.
  for (const auto& kCell : m_kComs_EvolveCost) kCell->SetData(iItemTypeID);
  m_kWatch.Start(POLL_SECONDS).Add(LC_SemaphoreManager::ST_ASSET_ITEM_PACK_CONTENT);
  // Both stocks matter: the item's own lights the cells and frees the button, the successor's is
  // printed as text.
  for (const int iWatched : {iItemTypeID, m_iEvolveItemTypeID})
    m_kWatch.Add(LC_SemaphoreManager::ST_ASSET_ITEM_PACK_ENTRY, iWatched);
  _refreshUI();
}

void UI_Com_ItemPack_ItemFunc_Evolve::_refreshUI() {
  const int iOwned = OwnedItemCount(m_iItemTypeID);
  m_kText_EvolveItemCount->text = std::to_string(OwnedItemCount(m_iEvolveItemTypeID));
  // Lights the first iOwned cells. With 2 owned and three cells, cells 0 and 1 are lit, cell 2 is
  // dark, and the button stays off because 2 < 3. The button goes by EVOLVE_COST, not by the
  // number of cells.
  for (int i = 0; i < std::ssize(m_kComs_EvolveCost); ++i) m_kComs_EvolveCost[i]->SetActive(i < iOwned);
  m_kBtn_Evolve->SetButtonEnable(iOwned >= EVOLVE_COST);
}

void UI_Com_ItemPack_ItemFunc_Evolve::OnBtn_Evolve() {
  LC_LogicCommand::Command_EvolveItem(m_iItemTypeID);
  PlayEffectSound("UE_Evolve_Item", MOST_SOUNDS);
  UI_SFXHelper::PlaySFXEffect(UI_SFXHelper::SET_UI_BUTTON_CLICK_1);
}

void UI_Com_ItemPack_ItemFunc_Evolve::NotifyGameEvent(const LC_GameEvent& kEvent) {
  if (kEvent.EventType() != LC_GameEvent::ET_ITEM_EVOLVE) return;
  float fAt = 0;
  // The cells go off one after another. Three of them start at 0, 0.2 and 0.4 seconds, which
  // leaves fAt at 0.6 for the final effect.
  for (const auto& kCell : m_kComs_EvolveCost) {
    kCell->PlayAnimation(AnimationName::UI_SPECIAL_1, fAt);
    fAt += CONSUME_STEP;
  }
  ForgetAnimation();
  CallLater(*this, fAt, [this] {
    // The burst needs a live panel, but the sound after it is played either way.
    if (live()) m_kNativeGfx_EvolveItem->play();
    PlayEffectSound("UE_Research_Success", MOST_SOUNDS);
  });
}

/*
 * Fills the cards beside the circle from the tables and keeps them in step with the player's
 * records. Each SetData looks up its entry, shows the emblem and draws once, and later changes in
 * the records lead back to _refreshUI. The sought unit polls a semaphore of its own, which the
 * page can lock to hold a discovery back. Once that gets through, the card lights up, waits a
 * moment, shows its true face and sends an event to the scene.
 */
#include "ui/meta/unitlab/research_units.h"

#include "core/shared/game_event.h"
#include "core/tables/cell_text.h"
#include "core/tables/game_data.h"
#include "core/tables/game_data_lookup.h"
#include "maps/scenes/scene_manager.h"
#include "platform/ground/description/class_registration.h"
#include "playerdata/records/asset_manager.h"
#include "playerdata/rules/formula_rules.h"
#include "ui/framework/color_platte.h"
#include "ui/framework/screen_motions.h"
#include "ui/framework/value_texts.h"
#include "ui/meta/troop/recruit_confirm.h"

using namespace platform;
using BaseUnit = UI_Com_UnitLab_Research_BaseUnit;
using ResultUnit = UI_Com_UnitLab_Research_ResultUnit;
using CircleItem = UI_Com_UnitLab_Research_MagicCircleItem;

PLATFORM_CLASS(UI_Com_UnitLab_Research_Card)
PLATFORM_CLASS(UI_Com_UnitLab_Research_BaseUnit)
PLATFORM_CLASS(UI_Com_UnitLab_Research_ResultUnit)
PLATFORM_CLASS(UI_Com_UnitLab_Research_MagicCircleItem)

namespace {

constexpr float POLL_SECONDS = 0.2f, REVEAL_DELAY = 0.2f;
constexpr UI_CellPop POP{PopKind::Upright, 0.3f};
constexpr Color NOT_FOUND{0.5f, 0.5f, 0.5f, 0.25f};  // faint, since lead is grey too

}  // namespace

float UI_Com_UnitLab_Research_Card::PlayAnimation(AnimationName eAnimationName, float fDelay) {
  return POP.Play(this, eAnimationName, fDelay) ? 0.1f : 0;
}

// ---- What is used up

void BaseUnit::SetData(int iUnitTypeID) {
  m_iUnitTypeID = iUnitTypeID;
  UI_Helper::SetActive(this, iUnitTypeID >= 1);
  if (iUnitTypeID < 1) return;
  const auto* kUnit = Tables().m_kCSVUnitConfig.NeedEntry(iUnitTypeID, "Can't find unit config ");
  if (!kUnit) return;
  m_kEmblem->Show(*kUnit);
  m_kWatch.Start(POLL_SECONDS).Add(LC_SemaphoreManager::ST_ASSET_UNITS_ENTRY, iUnitTypeID);
  _refreshUI();
}

void BaseUnit::_refreshUI() {
  const auto& kOwned = Player().m_kAsset_Unit.GetUnitEntryOrDefault(m_iUnitTypeID);
  const auto* kLevel = LC_DBHelper::Instance().GetUnitCapacityLevelUpEntry(m_iUnitTypeID, kOwned.m_iUnitCapacityLevel);
  m_kText_UnitCount->text = UI_Text::CostOutOf(1, kOwned.m_uiUnitCount);
  // Recruiting stops at the capacity of the present level: with an _iUnitCount of 10 the button
  // works at 9 units and is off at 10. No entry for the level also turns it off. Widening the
  // unsigned count keeps the comparison with a signed limit from wrapping.
  m_kBtn_Recruit->SetButtonEnable(kLevel && int64_t{kOwned.m_uiUnitCount} < kLevel->_iUnitCount);
}

void BaseUnit::OnBtn_Recruit() { OpenRecruitConfirm(m_iUnitTypeID); }

// ---- What is sought

void ResultUnit::SetData(int iFormulaID) {
  m_iUnitFormulaID = iFormulaID;
  m_kSemaphore = LC_Semaphore(LC_SemaphoreManager::ST_ASSET_FORMULA_ENTRY, iFormulaID);
  m_kTimer_Update.Init(POLL_SECONDS);
  // Ends the glow of the formula shown before. If the new one is already discovered, _refreshUI
  // starts it again and the reveal runs in full, its event included.
  m_kNativeGfx_ResultUnitActive->stop();
  _refreshUI();
}

void ResultUnit::frame() {
  if (m_kTimer_Update.IsExpire() && m_kSemaphore.Check()) _refreshUI();
}

void ResultUnit::_refreshUI() {
  const auto* kFormula = Tables().m_kCSVFormulaConfig.NeedEntry(m_iUnitFormulaID, "Can't find formula config ");
  if (!kFormula) return;
  ForgetAnimation();
  _refreshTips(*kFormula);
  if (Player().m_kAsset_Formula.IsDiscoverFormula(m_iUnitFormulaID)) {
    m_kNativeGfx_ResultUnitActive->play();
    // The tips are up to date at once, while the face follows 0.2 seconds after the glow begins.
    // The call holds a pointer into the formula table, not a copy, so the entry must stay loaded
    // until then.
    CallLater(*this, REVEAL_DELAY, [this, kFormula] { _reveal(*kFormula); });
    return;
  }
  m_kEmblem->Show(*kFormula);
  m_kEmblem->Conceal();
  // Set last, so that neither Show nor Conceal has the final say over this colour. The race is
  // told even while the unit is hidden.
  m_kEmblem->m_kImage_RaceBack->color = UT_ColorPlatte::Instance()->GetRaceColor(kFormula->_iFormulaRaceType);
  UI_Helper::SetActive(m_kRectNode_DiscoveredTip, false);
}

void ResultUnit::_refreshTips(const CF_FormulaConfig::DataEntry& kFormula) {
  int iSlot = 0;
  // iSlot counts the calls, so the cells must be filled once each and in the order of the path:
  // the third metal is tested with the mask of slot 2. A slot not yet found gets neither colour
  // nor icon, which would give the answer away.
  FillCells(m_kImages_DiscoverSlotTip, UT_Helper::ParseIntList(kFormula._kSephirotPath),
            [&](Picture& kTip, int iMetal) {
              const bool bFound = Player().m_kAsset_Formula.GetFormulaDiscoverSlotMask(
                kFormula._iID, LC_Helper::GetFormulaDiscoverSlotMask(iSlot++));
              kTip.color = bFound ? UT_ColorPlatte::Instance()->GetCashColor(iMetal) : NOT_FOUND;
              SceneObject* kSign = childByPath(kTip.object().children(), "Sign");
              UI_Helper::SetActive(kSign, bFound);
              Picture* kIcon = kSign ? kSign->find<Picture>() : nullptr;
              if (kIcon && bFound) kIcon->sprite = UI_Helper::GetCashIcon(iMetal);
            });
}

void ResultUnit::_reveal(const CF_FormulaConfig::DataEntry& kFormula) {
  m_kEmblem->Show(kFormula);
  UI_Helper::SetActive(m_kRectNode_DiscoveredTip, true);
  LC_GameEvent kEvent(LC_GameEvent::ET_DISCOVER_FORMULA);
  // The emblem and the tip are set by now, so whoever receives the event finds the card complete.
  kEvent.VariableMap().SetInt("DiscoverFormulaID", kFormula._iID);
  LC_SceneManager::Instance()->NotifyGameEvent(kEvent);
}

// ---- A magic circle

void CircleItem::SetData(int iItemTypeID) {
  m_iItemTypeID = iItemTypeID;
  const auto* kItem = Tables().m_kCSVItemConfig.NeedEntry(iItemTypeID, "Can't find item config ");
  if (!kItem) return;
  m_kEmblem->Show(*kItem);
  // Watches this one item, so changes to others in the pack do not redraw the card.
  m_kWatch.Start(POLL_SECONDS).Add(LC_SemaphoreManager::ST_ASSET_ITEM_PACK_ENTRY, iItemTypeID);
  _refreshUI();
}

void CircleItem::_refreshUI() {
  m_kText_ItemCount->text =
    UI_Text::CostOutOf(1, static_cast<uint64_t>(Player().m_kAsset_ItemPack.GetItemCount(m_iItemTypeID)));
}

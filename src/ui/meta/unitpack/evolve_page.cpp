/*
 * Draws the evolve page from the formula's tables and the player's record, then redraws it when a
 * watched record changes. SetData stores the formula's ID, finds its circle, starts the watches
 * and draws once without animation; a refresh from a watch is animated. The button only sends the
 * command, so its result reaches the widgets through those refreshes. The page and its circle item
 * watch separately: the item redraws the count, the page everything that hangs on the level.
 */
#include "ui/meta/unitpack/evolve_page.h"

#include "core/debug/debug.h"
#include "core/tables/game_data.h"
#include "core/tables/game_data_lookup.h"
#include "platform/ground/description/class_registration.h"
#include "playerdata/commands/logic_command.h"
#include "playerdata/records/asset_manager.h"
#include "presentation/audio/effect_sound.h"
#include "ui/framework/screen_motions.h"
#include "ui/framework/value_texts.h"
#include "ui/meta/items/item_rows.h"

using namespace platform;
using Page = UI_Page_UnitPack_FormulaEvolve;

PLATFORM_CLASS(UI_Com_UnitPack_EvolveMagicCircleItem)
PLATFORM_CLASS(UI_Page_UnitPack_FormulaEvolve)

namespace {

constexpr float POLL_SECONDS = 0.2f;
constexpr int MOST_SOUNDS = 3;
constexpr UI_CellPop PAGE_POP{PopKind::Upright, 0.5f}, PART_POP{PopKind::Upright, 0.3f};

// Null, with a line in the log, when the table has no row for the level. Callers have to test for
// it and then leave the widgets as they are.
const auto* FindCapacityLevel(int iUnitTypeID, int iLevel) {
  const auto* kRow = LC_DBHelper::Instance().GetUnitCapacityLevelUpEntry(iUnitTypeID, iLevel);
  if (!kRow) GS_Debug::LogError("Can't find unit capacity levelup config");
  return kRow;
}

}  // namespace

// ---- The circle

void UI_Com_UnitPack_EvolveMagicCircleItem::SetData(int iItemTypeID) {
  m_iItemTypeID = iItemTypeID;
  // The item can be filled again for another formula, and an effect still running from the last
  // one would play on over it.
  m_kNativeGfx_ItemReduce->stop();
  const auto* kItem = Tables().m_kCSVItemConfig.NeedEntry(iItemTypeID, "Can't find item config ");
  if (!kItem) return;
  m_kEmblem->Show(*kItem);
  m_kNativeGfx_ItemBack->Play(kItem->_iRaceType);
  m_kWatch.Start(POLL_SECONDS).Add(LC_SemaphoreManager::ST_ASSET_ITEM_PACK_ENTRY, iItemTypeID);
  _refreshUI(/*bPlayAnim*/ false);
}

void UI_Com_UnitPack_EvolveMagicCircleItem::_refreshUI(bool bPlayAnim) {
  const int iOwned = OwnedItemCount(m_iItemTypeID);
  // One step takes one circle, so red begins below 1: with three owned the text is "1/3", with
  // none it is "1/0" and the 0 is red.
  m_kText_ItemCount->text = "1/" + UI_Text::RedIf(iOwned < 1, iOwned);
  if (bPlayAnim) m_kNativeGfx_ItemReduce->play();
}

float UI_Com_UnitPack_EvolveMagicCircleItem::PlayAnimation(AnimationName eAnimationName, float fDelay) {
  if (eAnimationName != AnimationName::UI_SHOW) return 0;
  PART_POP.Show(m_kUINode, fDelay);
  return 0.1f;
}

// ---- The page

void Page::SetData(int iFormulaID) {
  m_iEvolveFormulaID = iFormulaID;
  _initUI();
  // Silent, so that going from a type with two stars to one with four doesn't look like stars just
  // earned. It also records the level that later refreshes compare with.
  _refreshUI(/*bPlayAnim*/ false);
  PlayAnimation(AnimationName::UI_SHOW, 0);
}

void Page::Hide() {
  m_kWatch.Stop();
  for (Emitter* kEffect : _levelUpEffects()) kEffect->stop();
  m_kCom_MagicCircleItem->m_kNativeGfx_ItemBack->Stop();
}

// The effects that start together on a new star and that Hide stops together. One added here is
// covered in both places, but the array's size must grow with it.
std::array<Emitter*, 3> Page::_levelUpEffects() const {
  return {m_kNativeGfx_MagicCircle_AddEXP, m_kNativeGfx_UnitAttriubteCeilUpdate, m_kNativeGfx_UnitCapacityUpdate};
}

void Page::_initUI() {
  // Cleared first, so that a formula without a row can't keep the circle of the type shown before.
  m_iMagicCircleItemTypeID = 0;
  const auto* kFormula = Tables().m_kCSVFormulaConfig.NeedEntry(m_iEvolveFormulaID, "Can't find formula config ");
  if (!kFormula) return;
  m_iMagicCircleItemTypeID = kFormula->_iMagicCircleItemTypeID;
  const auto* kItem = Tables().m_kCSVItemConfig.NeedEntry(m_iMagicCircleItemTypeID, "Can't find item config ");
  if (!kItem) return;

  m_kEmblem_Unit->Show(*kFormula);
  m_kCom_MagicCircleItem->SetData(m_iMagicCircleItemTypeID);
  m_kImage_MagicCircle->sprite = UI_Helper::GetMagicCirlceIcon(kItem->_iRaceType);
  m_kWatch.Start(POLL_SECONDS)
    .Add(LC_SemaphoreManager::ST_ASSET_UNITS_ENTRY, m_iEvolveFormulaID)
    .Add(LC_SemaphoreManager::ST_ASSET_ITEM_PACK_ENTRY, m_iMagicCircleItemTypeID);
}

void Page::_refreshUI(bool bPlayAnim) {
  const auto& kUnit = Player().m_kAsset_Unit.GetUnitEntryOrDefault(m_iEvolveFormulaID);
  const int iLevel = kUnit.m_iUnitCapacityLevel;
  const auto* kLevel = FindCapacityLevel(m_iEvolveFormulaID, iLevel);
  // The bar is drawn first because it can still fail. If either level row is missing, the stars,
  // chart, count and button stay as they were, and so does the remembered level.
  if (!kLevel || !_refreshBar(iLevel, kUnit.m_iUnitCapacityEXP, kLevel->_iNeedEXP, bPlayAnim)) return;

  m_kStarEffect_EvolveFormula_CapacityLevel->SetData(iLevel, bPlayAnim);
  m_kChart->Show(m_iEvolveFormulaID);
  m_kText_UnitCapacity->text = std::to_string(kLevel->_iUnitCount);
  m_kBtn_Evolve->SetButtonEnable(OwnedItemCount(m_iMagicCircleItemTypeID) > 0 &&
                                 iLevel < LC_Helper::UNIT_CAPACITY_MAX_LEVEL);
  // A refresh may come from the circle count alone, or from experience that falls short of a star.
  // The level is then unchanged and these effects stay quiet.
  if (bPlayAnim && iLevel != m_iLastCapacityLevel) {
    for (Emitter* kEffect : _levelUpEffects()) kEffect->play();
    PlayEffectSound("UE_Capacity_LevelUp", MOST_SOUNDS);
  }
  m_iLastCapacityLevel = iLevel;
}

// The way from this star to the next.
bool Page::_refreshBar(int iLevel, int iEXP, int iEXPAtLevel, bool bPlayAnim) {
  // Stays 0 at the highest level, which has no next row to look up; below, that 0 selects the full
  // bar marked "MAX".
  int iEXPAtNext = 0;
  if (iLevel < LC_Helper::UNIT_CAPACITY_MAX_LEVEL) {
    const auto* kNext = FindCapacityLevel(m_iEvolveFormulaID, iLevel + 1);
    if (!kNext) return false;
    iEXPAtNext = kNext->_iNeedEXP;
  }
  UI_SliderEffect& kBar = *m_kSliderEffect_EvolveFormula_CapacityEXP;
  // Experience is a running total, so both numbers are taken from this level's own threshold. With
  // thresholds of 100 and 250 and 160 earned, FillOf gets 60 of 150.
  if (iEXPAtNext < 1) kBar.SetValue(1, iEXP, "MAX", bPlayAnim);
  else kBar.SetValue(FillOf(iEXP - iEXPAtLevel, iEXPAtNext - iEXPAtLevel), iEXP, UI_Text::Level(iLevel), bPlayAnim);
  return true;
}

float Page::PlayAnimation(AnimationName eAnimationName, float fDelay) {
  if (eAnimationName != AnimationName::UI_SHOW) return 0;
  PAGE_POP.Show(m_kUINode, fDelay);
  m_kCom_MagicCircleItem->PlayAnimation(AnimationName::UI_SHOW, fDelay + 0.3f);
  PART_POP.Show(m_kBtn_Evolve, fDelay + 0.4f);
  // Only the page's own pop of 0.5 seconds is reported. The button starts at 0.4 and takes 0.3, so
  // it is still growing until 0.7.
  return PAGE_POP.m_fLength;
}

void Page::OnBtn_Evolve() {
  LC_LogicCommand::Command_EvolveUnitFormula(m_iEvolveFormulaID);
  UI_SFXHelper::PlaySFXEffect(UI_SFXHelper::SET_UI_BUTTON_CLICK_1);
  PlayEffectSound("UE_UseScroll", MOST_SOUNDS);
  PlayEffectSound("UE_Evolve_Item", MOST_SOUNDS);
}

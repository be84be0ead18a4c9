/*
 * Shows one unit type per cell as an emblem from the unit table; the own troop adds count and
 * capacity, the losses a dead count. SetData binds a cell and may be called again for another
 * type. After that the own troop's cell follows the record through its watch, while a casualty
 * cell changes only when SetDeadCount is called.
 */
#include "ui/battle/confirm/confirm_cells.h"

#include "core/tables/game_data.h"
#include "platform/ground/basics/text.h"
#include "platform/ground/description/class_registration.h"
#include "platform/ground/system/log.h"
#include "playerdata/records/asset_manager.h"
#include "playerdata/rules/unit_values.h"
#include "ui/battle/note_pop.h"
#include "ui/framework/sprite_manager.h"
#include "ui/framework/value_texts.h"

using namespace platform;

PLATFORM_CLASS(UI_Com_FightConfirm_MyTroopEntry)
PLATFORM_CLASS(UI_Com_FightConfirm_EnemyTroopEntry)
PLATFORM_CLASS(UI_Com_FightConfirm_CasualtyEntry)

namespace {

// Null for an ID without a row; the callers test for it.
const CF_UnitConfig::DataEntry* UnitRow(int iUnitTypeID) { return Tables().m_kCSVUnitConfig.GetEntryPtr(iUnitTypeID); }

}  // namespace

// ---- Own troop

void UI_Com_FightConfirm_MyTroopEntry::SetData(int iUnitTypeID) {
  // Stopped before the lookup, so that a cell given an unknown type does not go on following its
  // former one.
  m_kWatch.Stop();
  const auto* kUnit = UnitRow(iUnitTypeID);
  if (!kUnit) return;
  m_iUnitTypeID = iUnitTypeID;
  m_kWatch.Start(0.2f).Add(LC_SemaphoreManager::ST_ASSET_UNITS_ENTRY, iUnitTypeID);
  m_kEmblem->Show(*kUnit);
  m_kNativeGfx_RecruitUnit->stop();
  _refreshUI();
}

void UI_Com_FightConfirm_MyTroopEntry::_refreshUI() {
  const int64_t iCount = Player().m_kAsset_Unit.GetUnitCount(m_iUnitTypeID);
  const int iCapacity = LC_Helper::GetUnitTroopCapacityFromAssets(m_iUnitTypeID);
  // The count is red while the troop is not full: 7 of 10 gives a red 7 before "/10", and 10 of 10
  // is plain.
  m_kLabel_UnitCapacity->text = UI_Text::RedIf(iCount < iCapacity, iCount) + "/" + toText(iCapacity);
  m_kEmblem->ShowLevel(LC_Helper::GetUnitAttributeLevelFromAssets(m_iUnitTypeID));
}

void UI_Com_FightConfirm_MyTroopEntry::frame() {
  if (!m_kWatch.Changed()) return;
  _refreshUI();
  // Stopped first, so that a change during a running effect starts it afresh.
  m_kNativeGfx_RecruitUnit->stop();
  m_kNativeGfx_RecruitUnit->play();
}

float UI_Com_FightConfirm_MyTroopEntry::PlayAnimation(AnimationName eAnimationName, float fDelay) {
  return PlayNotePop(this, eAnimationName, fDelay);
}

// ---- Rebels

void UI_Com_FightConfirm_EnemyTroopEntry::SetData(int iUnitTypeID) {
  UI_Helper::SetActive(m_kEmblem->m_kImage_RaceBack, iUnitTypeID != 0);
  if (iUnitTypeID == 0) {
    m_kEmblem->Conceal(UI_SpriteManager::Instance()->LoadAtlasSprite("CharIcon", "char_Unknow"));
    m_kEmblem->m_kText_Rank->text = "???";
  }
  if (const auto* kUnit = UnitRow(iUnitTypeID)) m_kEmblem->Show(*kUnit);
}

float UI_Com_FightConfirm_EnemyTroopEntry::PlayAnimation(AnimationName eAnimationName, float fDelay) {
  return PlayNotePop(this, eAnimationName, fDelay);
}

// ---- Losses

void UI_Com_FightConfirm_CasualtyEntry::SetData(int iUnitTypeID) {
  m_iUnitTypeID = iUnitTypeID;
  // Number and text are reset together, since SetDeadCount compares with this number and would
  // otherwise skip a count that matches the old one.
  m_iDeadCount = 0;
  m_kText_DeadCount->text = "0";
  const auto* kUnit = UnitRow(iUnitTypeID);
  if (!kUnit) return logMessage(LogKind::error, "Can't find unit config " + toText(iUnitTypeID));
  m_kEmblem->Show(*kUnit);
  m_kNativeGfx_UnitDead->stop();
}

void UI_Com_FightConfirm_CasualtyEntry::SetDeadCount(int iDeadCount) {
  // The automatic fight calls this at every tick. The counts 0, 0, 1, 1, 2 play the effect twice,
  // once for each new number.
  if (iDeadCount == m_iDeadCount) return;
  m_iDeadCount = iDeadCount;
  m_kText_DeadCount->text = toText(iDeadCount);
  m_kNativeGfx_UnitDead->play();
}

float UI_Com_FightConfirm_CasualtyEntry::PlayAnimation(AnimationName eAnimationName, float fDelay) {
  // Pops the inner node rather than the cell itself. Other animations return 0 and so add nothing
  // to a caller's sum of delays.
  return eAnimationName == AnimationName::UI_SHOW ? PlayNotePop(m_kUINode, eAnimationName, fDelay) : 0;
}

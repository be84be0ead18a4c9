/*
 * Shows a unit's buffs as a row of icon cells. Init remembers the unit's id and starts a watch on
 * that unit's buff counter; a refresh then rebuilds the row from nothing instead of changing
 * single cells. The unit is looked up by id each time, so no pointer to it is kept.
 */
#include "ui/battle/tips/buff_title.h"

#include "battle/units/actor/actor.h"
#include "battle/units/buffs/buff.h"
#include "battle/units/registry/unit_registry.h"
#include "core/tables/game_data.h"
#include "platform/ground/description/class_registration.h"
#include "platform/motion/object_motions.h"
#include "ui/framework/sprite_manager.h"
#include "ui/framework/value_texts.h"

using namespace platform;

PLATFORM_CLASS(UI_Com_UnitBuffTitle_BuffEntry)
PLATFORM_CLASS(UI_Com_UnitBuffTitle)

namespace {
constexpr float SECONDS_BETWEEN_LOOKS = 0.2f, POP_SECONDS = 0.3f;
}

void UI_Com_UnitBuffTitle_BuffEntry::SetData(uint32_t uiUnitID, int iBuffTypeID) {
  m_uiUnitID = uiUnitID;
  m_iBuffTypeID = iBuffTypeID;
  const auto* kRow = Tables().m_kCSVBuffConfig.GetEntryPtr(iBuffTypeID);
  if (!kRow) return;
  m_kImage_BuffIcon->sprite = UI_SpriteManager::Instance()->LoadAtlasSprite("MiscIcon", kRow->_kIconPath);
  // A level below 1 is not written; the cell then shows the icon alone.
  m_kText_BuffLevel->text = kRow->_iLevel >= 1 ? UI_Text::Level(kRow->_iLevel) : "";
}

void UI_Com_UnitBuffTitle::Init(uint32_t uiUnitID) {
  m_uiUnitID = uiUnitID;
  m_kWatch.Start(SECONDS_BETWEEN_LOOKS).Add(LC_SemaphoreManager::ST_UNIT_BUFFMAP_CONTENT, static_cast<int>(uiUnitID));
  _hideAllEntries();
}

void UI_Com_UnitBuffTitle::OnShow() {
  UI_Base::OnShow();
  m_kUINode->switchTo(true);
  _hideAllEntries();
}

void UI_Com_UnitBuffTitle::OnHide() {
  m_kUINode->switchTo(false);
  UI_Base::OnHide();
}

void UI_Com_UnitBuffTitle::_hideAllEntries() {
  m_kCanvas->switchTo(false);
  for (UI_Com_UnitBuffTitle_BuffEntry* kEntry : m_kComs_BuffEntry) kEntry->Hide();
}

void UI_Com_UnitBuffTitle::_refreshUI() {
  _hideAllEntries();
  const LC_Actor_Unit* kUnit = LC_ActorManager_Unit::Instance()->FindUnit(m_uiUnitID);
  // The row was hidden first, so it stays empty when the unit is gone.
  if (!kUnit) return;
  size_t iUsed = 0;
  for (const auto& kBuff : kUnit->BuffMap()) {
    // Buffs beyond the last cell are left out. iUsed counts only buffs with an icon, so there are
    // no gaps: if the first and third of three have one, they fill cells 0 and 1.
    if (iUsed == m_kComs_BuffEntry.size()) break;
    if (kBuff->BuffIconPath() == LC_Helper::INVALID_STRING) continue;
    m_kComs_BuffEntry[iUsed]->SetData(m_uiUnitID, kBuff->BuffTypeID());
    m_kComs_BuffEntry[iUsed++]->Show();
  }
  m_kCanvas->switchTo(iUsed > 0);
  // A pop from the last refresh may still run and would go on writing the scale, so it is ended
  // before the row starts again from zero.
  killMotions(*m_kUINode);
  m_kUINode->setScale({});
  scaleTo(*m_kUINode, 1, POP_SECONDS).ease(Ease::OutBack);
}

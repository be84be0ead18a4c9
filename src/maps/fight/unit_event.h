// What a game event says about the unit that has appeared or died.
#pragma once

#include "core/shared/game_event.h"
#include "core/shared/shared_rules.h"
#include "maps/logic/battle_names.h"

struct UnitEvent {
  explicit UnitEvent(const LC_GameEvent& kEvent)
    : m_uiUnitID(kEvent.VariableMap().GetUInt(EventKey::UNIT_ID)),
      m_iUnitTypeID(kEvent.VariableMap().GetInt(EventKey::UNIT_TYPE)),
      m_iFaction(kEvent.VariableMap().GetInt(EventKey::UNIT_FACTION)),
      m_iTag(kEvent.VariableMap().GetInt(EventKey::UNIT_TAG)),
      m_iKillerTypeID(kEvent.VariableMap().GetInt(EventKey::KILLER_TYPE)) {}

  bool IsOfTroop() const { return m_iFaction == LC_Helper::FT_FRIEND_LOCAL && m_iTag == LC_Helper::UTT_UNIT_TROOP; }
  bool IsEnemy() const { return m_iFaction == LC_Helper::FT_ENEMY_LOCAL; }
  bool IsCreature() const;  // by the unit table; a type without a row is none

  uint32_t m_uiUnitID;
  int m_iUnitTypeID, m_iFaction, m_iTag, m_iKillerTypeID;
};

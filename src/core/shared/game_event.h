// The one form in which battle logic, commands and screens tell each other that something happened: a kind and a
// bag of named values. Delivered at once on the main thread; nobody keeps an event but the queue of the main map.
#pragma once

#include "core/shared/variable_map.h"

class LC_GameEvent {
public:
  enum GameEventType : int {
    ET_NONE,
    ET_UNIT_DEAD,
    ET_SPAWN_UNIT,
    ET_FIGHT_GIVEUP,
    ET_FIGHT_DEBUG_WIN,
    ET_RECRUIT_UNIT_IN_FIGHT,
    ET_RECV_WORLD_AREA_AUTOPRODUCT,
    ET_WORLD_AREA_UNLOCK,
    ET_WORLD_AREA_LIBERATE,
    ET_WORLD_AREA_AUTOFIGHT_BEGIN,
    ET_WORLD_AREA_AUTOFIGHT_CANCEL,
    ET_WORLD_AREA_AUTOFIGHT_ACCEPT,
    ET_MINIGAME_SACRIFICE_RESULT,
    ET_MINIGAME_DICE_RESULT,
    ET_MINIGAME_SLOTMACHINE_RESULT,
    ET_MAPLOGIC_READY,
    ET_CHALLENGE_ENDLESS_READY,
    ET_CHALLENGE_PUSH_READY,
    ET_CHALLENGE_PUSH_BUY_UNIT,
    ET_ITEM_DECOMPOSITE,
    ET_ITEM_EVOLVE,
    ET_ITEM_COMPOSITE,
    ET_MARKET_BUY_CASH,
    ET_MARKET_SELL_CASH,
    ET_DISCOVER_FORMULA,
    ET_FORMULA_RESEARCH_RESULT
  };

  LC_GameEvent() = default;
  explicit LC_GameEvent(GameEventType eType) : m_eGameEventType(eType) {}

  GameEventType EventType() const { return m_eGameEventType; }
  void SetEventType(GameEventType eType) { m_eGameEventType = eType; }
  UT_GeneralTypeVariableMap& VariableMap() { return m_kVariableMap; }
  const UT_GeneralTypeVariableMap& VariableMap() const { return m_kVariableMap; }
  void ReUse() {
    m_eGameEventType = ET_NONE;
    m_kVariableMap.ReUse();
  }

private:
  GameEventType m_eGameEventType = ET_NONE;
  UT_GeneralTypeVariableMap m_kVariableMap;
};

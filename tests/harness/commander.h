// Leads the troop as a plain player would: all together to the next goal, at every foe on the way, with the hero's
// skills as soon as they are ready. In the push challenge nobody takes orders: there he buys, each type in turn, and
// casts. Two others share what he does, and show what a battle asks of its leader.
#pragma once

#include "harness/fight_run.h"

// Where he goes while no foe is near. With none of this: to the nearest enemy, wherever that is.
struct Orders {
  std::vector<Vec2> places{};  // first to these, one after the other
  float stay = 0;              // seconds at each
  std::optional<Vec2> hold{};  // then he stays here and lets them come
  int escort = 0;              // he follows the player's unit of this type while there is one
};

class Commander {
public:
  enum class Manner {
    Lazy,  // clicks "All" and the nearest foe every 20 s
    Plain,
    Careful  // keeps the troop together, takes the wounded out of the fight and casts where it counts most
  };
  explicit Commander(FightRun& kRun, Orders kOrders = {}, Manner eManner = Manner::Plain)
    : m_kRun(kRun), m_kOrders(std::move(kOrders)), m_eManner(eManner) {}
  bool fight(float fSeconds = 600);  // false: it is still undecided after so long
  void think();                      // once

private:
  const LC_Actor_Unit* _lead(const UnitList& kTroop, const UnitList& kFoes);
  void _cast(const UnitList& kTroop, const UnitList& kFoes, const LC_Actor_Unit& kEngaged) const;
  void _clickAll(const UnitList& kTroop, const LC_Actor_Unit* kFoe);
  std::optional<Vec3> _nextGoal(Vec3 kTroopAt, const LC_Actor_Unit* kNearestFoe);
  Vec3 _behind(const LC_Actor_Unit& kWard, Vec3 kTroopAt);
  void _buy() const;

  FightRun& m_kRun;
  Orders m_kOrders;
  Manner m_eManner;
  float m_fUntilClick = 0;
  size_t m_iPlace = 0;
  float m_fStayed = 0;
  uint32_t m_uiQuarryID = 0;
  std::vector<Vec3> m_kTrail;  // of the escorted
};

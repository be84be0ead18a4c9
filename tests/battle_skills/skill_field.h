// The test field, with what tests of skills ask of it: units that stand still, requests, and what is seen and heard.
#pragma once

#include "battle/skills/projectiles/projectile_base.h"
#include "battle/skills/projectiles/projectile_manager.h"
#include "battle/skills/skill_pending_entry.h"
#include "battle/units/states/actor_state.h"
#include "harness/battle_run.h"
#include "harness/sounds.h"
#include "harness/tables.h"

constexpr int militia = 111001, slingApprentice = 111002, herbNovice = 111003, hawk = 114002;
constexpr LC_Helper::FactionType friends = LC_Helper::FT_FRIEND_LOCAL, foes = LC_Helper::FT_ENEMY_LOCAL;

struct SkillField : BattleRun {
  using StateType = LC_StateDefine::StateType;
  explicit SkillField(BattleSetup setup = {}) : BattleRun(std::move(setup)) { useRoundMilitia(); }

  // Without a mind, and with this share of its rank's standard.
  LC_Actor_Unit& still(int type, LC_Helper::FactionType, platform::Vec3 place, int rate = 10000);
  static void raiseWall(platform::Vec3 middle);  // a cube of 1
  static std::shared_ptr<LC_SkillPendingEntry> request(StateType, const UnitList& targets);
  static std::shared_ptr<LC_SkillPendingEntry> request(StateType, platform::Vec3 point);

  static const UnitList& everybody() { return units().GetAllUnits(); }
  static const auto& flying() { return LC_ProjectileManager::Instance()->GetAllProjectiles(); }
  static bool isHurt(const LC_Actor_Unit& unit) { return unit.HP() < unit.GetUnitAttribute(UAT_MAX_HP); }
  static int shown(std::string_view name);  // effects and projectiles whose names begin so, in this moment
};

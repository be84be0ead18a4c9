// The balance of the creatures, measured by letting equally priced groups fight on an open field. It prints its table.
//
// A fight's score is the share of its hit points that one side has left, less the other side's share. Each pair meets
// on both sides of the field and with several seeds. Healers and summoners come with a fighter of their rank.
#include "battle/skills/projectiles/projectile_manager.h"
#include "battle/units/scanning/scanners.h"
#include "core/tables/cell_values.h"
#include "core/tables/game_data.h"
#include "harness/battle_run.h"

#include <gtest/gtest.h>
#include <cmath>
#include <cstdio>
#include <map>

using namespace LC_Helper;

namespace {

constexpr int groupSize = 8, rounds = 8, highestRank = 9;
constexpr float longestFight = 90;
constexpr float draw = 0.05f;  // so much a score changes from one measurement to the next

const std::map<int, int> fighterBeside{{111003, 111001}, {116002, 111001}, {113104, 111104},
                                       {114206, 115206}, {113107, 111107}, {114209, 111309}};

const CF_UnitConfig::DataEntry& rowOf(int type) {
  return *LC_DBManager::Instance()->m_kCSVUnitConfig.GetEntryPtr(type);
}

std::vector<int> creaturesOfRank(int rank) {
  std::vector<int> types = GetUnitTypeIDListByRaceAndRank(0, rank);
  std::erase_if(types, [](int type) { return !IsRace_Creature(rowOf(type)._iRaceType); });
  return types;
}

// A flyer beats one who cannot reach it at any price.
bool canReach(int attacker, int target) {
  return rowOf(target)._iMoveMode != UMM_AIR || CellValues(rowOf(attacker)._kAutoSkillConfig_1).Int("AntiAir");
}

class Arena : public BattleRun {
public:
  Arena() { aimCamera({}, 60); }

  // Above 0 when the first type is the stronger. The dearer one sets the budget.
  float score(int one, int other) {
    const float budget = groupSize * std::max(rowOf(one)._fPrice, rowOf(other)._fPrice);
    float sum = 0;
    for (int round = 0; round < rounds; ++round)
      sum += round % 2 ? fight(one, other, budget) : -fight(other, one, budget);
    return sum / rounds;
  }

  // What a group does in 20 s to a target that stands still and never dies.
  int harm(int type, int target) {
    LC_Actor_Unit& victim = spawn(target, config(target, FT_ENEMY_LOCAL), {1, 0, 0});
    SwitchUnitAI(victim, false);
    muster(type, groupSize * rowOf(type)._fPrice, FT_FRIEND_NET_1, -1);
    int sum = 0;
    within(20, [&] {
      sum += victim.GetUnitAttribute(UAT_MAX_HP) - victim.HP();
      victim.FullHP();
      return false;
    });
    clear();
    return sum;
  }

private:
  struct Side {
    std::vector<uint32_t> ids;
    float fullHP = 0;

    float shareLeft() const {
      float left = 0;
      for (uint32_t id : ids)
        if (const LC_Actor_Unit* unit = units().FindUnit(id)) left += static_cast<float>(std::max(unit->HP(), 0));
      return left / fullHP;
    }
  };

  // Neither side is the player's, so both use their manual skills; and both seek their foes over the whole field.
  Side muster(int type, float budget, FactionType faction, float direction) {
    constexpr int abreast = 4;
    Side side;
    for (int i = 0; i < std::lround(budget / rowOf(type)._fPrice); ++i) {
      const int own = i < abreast && fighterBeside.contains(type) ? fighterBeside.at(type) : type;
      const float x = 3.5f + 0.8f * static_cast<float>(i / abreast),
                  z = 0.9f * (static_cast<float>(i % abreast) - 1.5f);
      LC_Actor_Unit& unit = spawn(own, config(own, faction), {x * direction, 0, z});
      for (const auto& scanner : unit.GetUnitScannerList()) scanner->SetAdditionScanDistance(12);
      side.ids.push_back(unit.m_uiID);
      side.fullHP += static_cast<float>(unit.HP());
    }
    return side;
  }

  float fight(int west, int east, float budget) {
    const Side one = muster(west, budget, FT_FRIEND_NET_1, -1), other = muster(east, budget, FT_ENEMY_LOCAL, 1);
    within(longestFight, [&] { return one.shareLeft() == 0 || other.shareLeft() == 0; });
    const float result = one.shareLeft() - other.shareLeft();
    clear();
    return result;
  }

  void clear() {
    units().DestroyAllUnit();
    LC_ProjectileManager::Instance()->DestroyAllProjectile();
    frames(30, 1);  // the cooldowns of pooled units run out
  }
};

class Balance : public testing::TestWithParam<int> {};

TEST_P(Balance, noCreatureBeatsAllOfItsRankAndNoneLosesToAll) {
  Arena arena;
  const std::vector<int> types = creaturesOfRank(GetParam());
  std::map<std::pair<int, int>, float> scores;
  for (int one : types) {
    int wins = 0, losses = 0;
    std::string line;
    for (int other : types) {
      if (other != one && !scores.contains({one, other}))
        scores[{other, one}] = -(scores[{one, other}] = arena.score(one, other));
      const float score = scores[{one, other}];
      wins += score > draw;
      losses += score < -draw;
      line += " " + std::to_string(std::lround(100 * score));
    }
    std::printf("%d %-20s wins %2d, loses %2d:%s\n", one, rowOf(one)._kName.c_str(), wins, losses, line.c_str());
    EXPECT_LT(std::max(wins, losses), std::ssize(types) - 1) << rowOf(one)._kName;
  }
}

TEST_P(Balance, aRankIsWorthItsPriceAgainstTheOneBelow) {
  if (GetParam() == 1) return;
  Arena arena;
  float sum = 0, count = 0;
  for (int higher : creaturesOfRank(GetParam()))
    for (int lower : creaturesOfRank(GetParam() - 1)) {
      if (!canReach(higher, lower) || !canReach(lower, higher)) continue;
      sum += arena.score(higher, lower);
      ++count;
    }
  std::printf("rank %d against rank %d: %ld\n", GetParam(), GetParam() - 1, std::lround(100 * sum / count));
  EXPECT_GT(sum / count, 0);
}

TEST_P(Balance, noSkillIsWorthManyOthersAgainstABossOrABuilding) {
  constexpr int hydra = 202002, stone = 200004;
  Arena arena;
  for (const int target : {hydra, stone}) {
    std::vector<int> all;
    for (int type : creaturesOfRank(GetParam())) {
      all.push_back(arena.harm(type, target));
      std::printf("%-20s harms the %s by %d\n", rowOf(type)._kName.c_str(), rowOf(target)._kName.c_str(), all.back());
    }
    std::ranges::sort(all);
    EXPECT_LT(all.back(), 4 * all[all.size() / 2]);
  }
}

INSTANTIATE_TEST_SUITE_P(Ranks, Balance, testing::Range(1, highestRank + 1), testing::PrintToStringParamName());

}  // namespace

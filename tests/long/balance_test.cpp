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

using Unit = CF_UnitConfig::DataEntry;

template<class Test> std::vector<Unit> unitsThat(Test fits) {
  const TestRun run({.wholeGame = true});
  LC_DBManager::LoadDBAssetSync();
  std::vector<Unit> units;
  std::ranges::copy_if(Tables().m_kCSVUnitConfig, std::back_inserter(units), fits);
  return units;
}

std::vector<Unit> creaturesOfRank(int rank) {
  return unitsThat([&](const Unit& unit) { return IsRace_Creature(unit._iRaceType) && unit._iRank == rank; });
}

// A flyer beats one who cannot reach it at any price.
bool canReach(const Unit& attacker, const Unit& target) {
  return target._iMoveMode != UMM_AIR || CellValues(attacker._kAutoSkillConfig_1).Int("AntiAir");
}

// Each pair meets in a game of its own, with a seed made of their ids: so a new unit changes nobody else's score.
class Arena : public BattleRun {
public:
  Arena(const Unit& one, const Unit& other)
    : BattleRun({.seed = static_cast<uint64_t>(one._iID) << 32 | static_cast<uint64_t>(other._iID)}),
      m_one(one),
      m_other(other) {
    aimCamera({}, 60);
  }

  // Above 0 when the first is the stronger. The dearer one sets the budget.
  float score() {
    const float budget = groupSize * std::max(m_one._fPrice, m_other._fPrice);
    float sum = 0;
    for (int round = 0; round < rounds; ++round)
      sum += round % 2 ? fight(m_one, m_other, budget) : -fight(m_other, m_one, budget);
    return sum / rounds;
  }

  // What a group of the first does in 20 s to the other, which stands still and never dies.
  int harm() {
    LC_Actor_Unit& victim = spawn(m_other._iID, config(m_other._iID, FT_ENEMY_LOCAL), {1, 0, 0});
    SwitchUnitAI(victim, false);
    muster(m_one, groupSize * m_one._fPrice, FT_FRIEND_NET_1, -1);
    int sum = 0;
    within(20, [&] {
      sum += victim.GetUnitAttribute(UAT_MAX_HP) - victim.HP();
      victim.FullHP();
      return false;
    });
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
  Side muster(const Unit& creature, float budget, FactionType faction, float direction) {
    constexpr int abreast = 4;
    Side side;
    const auto fighter = fighterBeside.find(creature._iID);
    for (int i = 0; i < std::lround(budget / creature._fPrice); ++i) {
      const int own = i < abreast && fighter != fighterBeside.end() ? fighter->second : creature._iID;
      const float x = 3.5f + 0.8f * static_cast<float>(i / abreast),
                  z = 0.9f * (static_cast<float>(i % abreast) - 1.5f);
      LC_Actor_Unit& unit = spawn(own, config(own, faction), {x * direction, 0, z});
      for (const auto& scanner : unit.GetUnitScannerList()) scanner->SetAdditionScanDistance(12);
      side.ids.push_back(unit.m_uiID);
      side.fullHP += static_cast<float>(unit.HP());
    }
    return side;
  }

  float fight(const Unit& west, const Unit& east, float budget) {
    const Side one = muster(west, budget, FT_FRIEND_NET_1, -1), other = muster(east, budget, FT_ENEMY_LOCAL, 1);
    within(longestFight, [&] { return one.shareLeft() == 0 || other.shareLeft() == 0; });
    const float result = one.shareLeft() - other.shareLeft();
    units().DestroyAllUnit();
    LC_ProjectileManager::Instance()->DestroyAllProjectile();
    frames(30, 1);  // the cooldowns of pooled units run out
    return result;
  }

  const Unit &m_one, &m_other;
};

class Balance : public testing::TestWithParam<int> {};

TEST_P(Balance, noCreatureBeatsAllOfItsRankAndNoneLosesToAll) {
  const std::vector<Unit> creatures = creaturesOfRank(GetParam());
  std::map<std::pair<int, int>, float> scores;
  for (const Unit& one : creatures) {
    int wins = 0, losses = 0;
    std::string line;
    for (const Unit& other : creatures) {
      if (other._iID > one._iID)
        scores[{other._iID, one._iID}] = -(scores[{one._iID, other._iID}] = Arena(one, other).score());
      const float score = scores[{one._iID, other._iID}];
      wins += score > draw;
      losses += score < -draw;
      line += " " + std::to_string(std::lround(100 * score));
    }
    std::printf("%d %-20s wins %2d, loses %2d:%s\n", one._iID, one._kName.c_str(), wins, losses, line.c_str());
    EXPECT_LT(std::max(wins, losses), std::ssize(creatures) - 1) << one._kName;
  }
}

TEST_P(Balance, aRankIsWorthItsPriceAgainstTheOneBelow) {
  if (GetParam() == 1) return;
  const std::vector<Unit> lowerRank = creaturesOfRank(GetParam() - 1);
  float sum = 0, count = 0;
  for (const Unit& higher : creaturesOfRank(GetParam()))
    for (const Unit& lower : lowerRank) {
      if (!canReach(higher, lower) || !canReach(lower, higher)) continue;
      sum += Arena(higher, lower).score();
      ++count;
    }
  std::printf("rank %d against rank %d: %ld\n", GetParam(), GetParam() - 1, std::lround(100 * sum / count));
  EXPECT_GT(sum / count, 0);
}

TEST_P(Balance, noSkillIsWorthManyOthersAgainstABossOrABuilding) {
  constexpr int hydra = 202002, stone = 200004;
  const std::vector<Unit> creatures = creaturesOfRank(GetParam());
  for (const Unit& target : unitsThat([](const Unit& unit) { return unit._iID == hydra || unit._iID == stone; })) {
    std::vector<int> all;
    for (const Unit& creature : creatures) {
      all.push_back(Arena(creature, target).harm());
      std::printf("%-20s harms the %s by %d\n", creature._kName.c_str(), target._kName.c_str(), all.back());
    }
    std::ranges::sort(all);
    EXPECT_LT(all.back(), 4 * all[all.size() / 2]);
  }
}

INSTANTIATE_TEST_SUITE_P(Ranks, Balance, testing::Range(1, highestRank + 1), testing::PrintToStringParamName());

}  // namespace

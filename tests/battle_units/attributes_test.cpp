/*
 * Checks the arithmetic behind a unit's attributes: how a flat value and three kinds of
 * percentage, given in ten-thousandths, combine into a whole number, and what hit points result
 * from each way of spawning or initialising a unit. The first test works on bare attribute maps,
 * the others on units in a battle without minds.
 */
#include "battle_units/unit_types.h"
#include "playerdata/rules/unit_values.h"

#include <climits>

TEST(Attributes, AreCutAfterEachStepInSinglePrecision) {
  // Each kind of percentage multiplies the result of the one before: 1000 becomes 1200, then 1800,
  // then 1440. Fractions are cut, not rounded, so 13579.5 gives 13579. For 10 with 6000 the exact
  // result is 16, but in single precision the factor falls just short of 1.6 and the cut leaves
  // 15. A result that is too large stops at INT_MAX.
  const struct {
    int iFlat, iSingle, iSum, iFinal, iExpected;
  } cases[] = {{1000, 2000, 0, 0, 1200},
               {1000, 2000, 5000, 0, 1800},
               {1000, 2000, 5000, -2000, 1440},
               {333, 2500, 0, 0, 416},
               {10, 0, 6000, 0, 15},
               {12345, 0, 1000, 0, 13579},
               {500000, 10000, 0, 0, 1000000},  // the product passes 32 bits
               {INT_MAX, 10000, 10000, 0, INT_MAX}};
  for (const auto& c : cases) {
    LC_ActorAttribute_AppendMap kBase, kBuff;
    kBase.AddAttributeValueFunc(UAT_MAX_HP, c.iFlat);
    kBase.AddAttributePercentFunc_SingleValue(UAT_MAX_HP, c.iSingle);
    kBuff.AddAttributePercentFunc_SumValue(UAT_MAX_HP, c.iSum);
    kBuff.AddAttributePercentFunc_FinalValue(UAT_MAX_HP, c.iFinal);
    LC_ActorAttribute_Map kMap;
    kMap.AddAttributeAppendMap(1, kBase);
    kMap.AddAttributeAppendMap(2, kBuff);
    EXPECT_EQ(kMap.GetAttributeFinalValue(UAT_MAX_HP), 0) << "adding does not recompute";
    kMap.RecomputeAll();
    kMap.ReUse();
    EXPECT_EQ(kMap.GetAttributeFinalValue(UAT_MAX_HP), c.iExpected) << c.iFlat;
  }
}

TEST(Attributes, ComeFromTheSpawnsMode) {
  BattleRun run({.minds = false});
  const auto maxHP = [&](UnitSpawnConfig::AttributeMode eMode, int iRate) {
    // Rank 3 is passed in every mode, but only the last expectation depends on it.
    const LC_Actor_Unit& kUnit = run.spawn(MILITIA, {eMode, 3, iRate, FT_FRIEND_LOCAL, UTT_UNIT_TROOP}, {});
    EXPECT_EQ(kUnit.GetUnitAttribute(UAT_MOVE_SPEED), 100) << "speeds are never rated";
    EXPECT_EQ(kUnit.HP(), kUnit.GetUnitAttribute(UAT_MAX_HP));
    return kUnit.HP();
  };
  EXPECT_EQ(maxHP(UnitSpawnConfig::AM_FROM_ASSETS, 0), GetUnitAttributeFromAssets(MILITIA, UAT_MAX_HP));
  EXPECT_EQ(maxHP(UnitSpawnConfig::AM_MANUL_ATTRIBUTERATE, 20000), 2 * GetUnitAttributeCeil(MILITIA, 5, UAT_MAX_HP));
  EXPECT_EQ(maxHP(UnitSpawnConfig::AM_MANUL_RANK_AND_ATTRIBUTERATE, 30000),
            3 * GetUnitAttributeFromManulRank(MILITIA, 3, UAT_MAX_HP));
}

TEST(Attributes, RatesAddUpAndBuildersDropBuffs) {
  BattleRun run({.minds = false});
  LC_Actor_Unit &kUnit = run.spawnFriend(MILITIA), &kOther = run.spawnFriend(CAPTAIN);
  const int iHP = kUnit.HP();
  // Each call with 20000 adds one more standard to the rate, so two calls give 3 times the maximum
  // and not 4. The current hit points are not refilled.
  kUnit.InitAttributeBaseRate(20000);
  kUnit.InitAttributeBaseRate(20000);
  EXPECT_EQ(kUnit.GetUnitAttribute(UAT_MAX_HP), 3 * iHP);
  EXPECT_EQ(kUnit.HP(), iHP);

  kUnit.ActiveBuff(BUFF_HASTE, 0, ENDLESS, false);
  kOther.ActiveBuff(BUFF_HASTE, 0, ENDLESS, false);
  // Both units carry haste, so a speed of 100 shows that the unit's own buff is gone and the
  // other's was not taken over.
  kUnit.InitAttributeFromOtherUnit(kOther);
  EXPECT_EQ(kUnit.GetUnitAttribute(UAT_MAX_HP), kOther.HP());
  EXPECT_EQ(kUnit.GetUnitAttribute(UAT_ATT_SPEED), 100);

  run.expectError("Unkonw Attribute Type 7");
  EXPECT_EQ(kUnit.GetUnitAttribute(static_cast<UnitAttributeType>(7)), 0);
  EXPECT_EQ(run.logged("Unkonw Attribute Type 7"), 1);
}

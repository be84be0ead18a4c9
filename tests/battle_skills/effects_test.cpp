#include "battle/skills/damage_and_effects.h"
#include "battle/skills/effects/skill_effect_manager.h"
#include "core/main/game_main.h"
#include "platform/battlefield/body.h"
#include "presentation/effects/gfx.h"
#include "skill_field.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

using namespace LC_SkillHelper;
using namespace platform;

namespace {

// One of each kind.
enum { blow = 101, knockDown, shove, call, raising, corpse, bloodPact, salve, healing, meal, haste, sleeping, mirror };
const CF_SkillEffectConfig::DataEntry effects[] = {
  {blow, "", "DamageOnce", "DamageType=DT_PHYSICS_MELEE;DamageElementType=DET_NONE;DamageRate=0.15"},
  {knockDown, "", "PunchDown", "MaxMass=2;PunchForce=2|3"},
  {shove, "", "PunchBack", "MaxMass=3;PunchForce=3"},
  {call, "", "SummonDirect", "UnitTypeID=114104;UnitLifeTime=20"},
  {raising, "", "SummonFromCorpse", "UnitTypeID=113102;UnitLifeTime=30"},
  {corpse, "", "SummonCorpse", "UnitTypeID=113205;UnitLifeTime=10"},
  {bloodPact, "", "SummonWithHP", "HPCost=40;UnitTypeID=115108;UnitLifeTime=20"},
  {salve, "", "RecoverHPDirect", "RecoverHP=20"},
  {healing, "", "RecoverHPByAttribute", "AttributeType=UAT_ATT_MAGIC;RecoverEfficientcy=0.12;MaxRecoverHP=60"},
  {meal, "", "RecoverHPFromCorpse", "MaxRecoverHP=40"},
  {haste, "", "ActiveBuff", "BuffTypeID=500101;Time=8;Probability=1"},
  {sleeping, "", "ActiveBuff", "BuffTypeID=500203;Time=5;Probability=0.6"},
  {mirror, "", "Clone", "AttributeRate=5000;UnitLifeTime=16"}};

struct SkillEffects : testing::Test, SkillField {
  // Half the standard: 50 hit points, attack and defence.
  LC_Actor_Unit& source = still(militia, friends, {0, 0, 0}, 5000);
  LC_Actor_Unit& target = still(militia, foes, {1, 0, 0}, 5000);

  SkillEffects() {
    for (const auto& effect : effects) LC_SkillEffectManager::Instance()->AddSkillEffect(effect);
  }
  void apply(int effect) { DoSkillEffect(source.Position(), &source, &target, effect); }
  LC_Actor_Unit& newest() { return *everybody().back(); }
};

TEST(Damage, isTheAttackSquaredOverTheDefence) {
  const struct {
    int attack, defence, damage;
  } cases[] = {{100, 50, 200}, {7, 2, 24}, {3, 20, 1},          {10, 0, 100},
               {10, -5, 100},  {0, 10, 1}, {65536, 4, 1 << 30}, {2'000'000'000, 1, INT32_MAX}};
  for (const auto& [attack, defence, damage] : cases) EXPECT_EQ(ComputeDamage(attack, defence), damage) << attack;
}

TEST_F(SkillEffects, aBlowTakesItsShareAndSparesFriendsUnlessOneIsConfused) {
  apply(blow);
  EXPECT_EQ(target.HP(), 43);
  EXPECT_EQ(target.LastDamageSrcUnitID(), source.m_uiID);
  EXPECT_EQ(target.LastDamageSrcUnitTypeID(), militia);

  LC_Actor_Unit& comrade = still(militia, friends, {0, 0, 1}, 5000);
  DoSkillEffect({}, &source, &comrade, blow);
  EXPECT_EQ(comrade.HP(), 50);
  comrade.SetSkillBuffFlag(SBF_CHAOS, true);
  DoSkillEffect({}, &source, &comrade, blow);
  DoSkillEffect({}, &comrade, &source, blow);
  EXPECT_EQ(comrade.HP(), 43);
  EXPECT_EQ(source.HP(), 43);

  // 3 and a twentieth of the maximum, from nobody.
  constexpr int plague = 1;
  LC_SkillEffectManager::Instance()->AddSkillEffect({plague, "", "DamageNoSrc", "DamageValue=3;DamagePercent=0.05"});
  DoSkillEffect({}, nullptr, &target, plague);
  EXPECT_EQ(target.HP(), 38);
  EXPECT_EQ(target.LastDamageSrcUnitID(), 0u);
}

TEST_F(SkillEffects, allOfThemBearAMissingSourceOrTarget) {
  for (const auto& row : Tables().m_kCSVSkillEffectConfig) {
    ASSERT_TRUE(LC_SkillEffectManager::Instance()->FindSkillEffect(row._iID)) << row._iID;
    DoSkillEffect({}, nullptr, nullptr, row._iID);
    DoSkillEffect({}, nullptr, &target, row._iID);
    DoSkillEffect({}, &source, nullptr, row._iID);
  }
}

TEST_F(SkillEffects, healingHasItsLimits) {
  editable(Tables().m_kCSVUnitConfig.GetEntryPtr(herbNovice))._fAttributeSPRation_ATT_MAGIC = 0.9f;
  LC_Actor_Unit& novice = still(herbNovice, foes, {2, 0, 0});
  target.SetHP(1);
  DoSkillEffect({}, &novice, &target, healing);
  EXPECT_EQ(target.HP(), 11);
  apply(healing);  // without any magic
  EXPECT_EQ(target.HP(), 12);
  apply(salve);
  apply(salve);
  EXPECT_EQ(target.HP(), 50);
  target.SetHP(0);
  apply(salve);
  EXPECT_TRUE(target.Dead());
}

TEST_F(SkillEffects, aCorpseServesOnceAndNeverTheDead) {
  source.SetHP(10);
  apply(meal);
  apply(raising);
  EXPECT_EQ(source.HP(), 10) << "the living are not eaten";
  EXPECT_EQ(everybody().size(), 2u);

  target.SetHP(0);
  LC_Actor_Unit& deadEater = still(militia, friends, {0, 0, 1});
  deadEater.SetHP(0);
  DoSkillEffect({}, &deadEater, &target, meal);
  EXPECT_TRUE(deadEater.Dead());

  apply(meal);
  apply(meal);
  apply(raising);
  EXPECT_EQ(source.HP(), 15);
  EXPECT_EQ(everybody().size(), 3u);

  DoSkillEffect({}, &source, &deadEater, raising);
  EXPECT_EQ(newest().m_iUnitTypeID, 113102);
  EXPECT_LT(distance(newest().Position(), deadEater.Position()), 0.01f);
}

TEST_F(SkillEffects, summonsFightForTheirSourceForATime) {
  DoSkillEffect({3, 0, 2}, &target, nullptr, call);
  EXPECT_EQ(newest().m_iUnitTypeID, 114104);
  EXPECT_EQ(newest().FactionType(), foes);
  EXPECT_EQ(newest().TagType(), LC_Helper::UTT_UNIT_REINFORCE);
  EXPECT_EQ(newest().LifeTime(), 20);
  EXPECT_EQ(newest().CurrentStateType(), LC_StateDefine::ST_ACTOR_BORN);
  EXPECT_LT(distance(newest().Position(), Vec3{3, 0, 2}), 0.01f);

  source.SetHP(40);
  apply(bloodPact);
  EXPECT_EQ(source.HP(), 40);
  EXPECT_EQ(everybody().size(), 3u);
  source.SetHP(41);
  apply(bloodPact);
  EXPECT_EQ(source.HP(), 1);
  EXPECT_EQ(newest().m_iUnitTypeID, 115108);

  apply(corpse);
  EXPECT_TRUE(newest().CanUseCorpse());
  EXPECT_EQ(newest().CorpseRemainTime(), 10);
  const uint32_t corpseID = newest().m_uiID;
  EXPECT_GT(newest().GetUnitAttribute(UAT_MAX_HP), 0) << "or it would feed nobody";
  wait(12);
  EXPECT_FALSE(units().FindUnit(corpseID));
}

TEST_F(SkillEffects, aDoubleIsWeakerAndMakesNoDoubles) {
  LC_Actor_Unit& sage = still(111306, foes, {2, 0, 0});
  DoSkillEffect({3, 0, 0}, &sage, nullptr, mirror);
  EXPECT_EQ(newest().m_iUnitTypeID, 111306);
  EXPECT_NEAR(newest().HP(), sage.HP() / 2, 1);
  EXPECT_FALSE(newest().AutoUseManulSkill());
}

TEST_F(SkillEffects, pushesThrowTheLightAwayFromThePlace) {
  LC_Actor_Unit& heavy = still(111309, foes, {0, 0, 2});
  wait(1.5f);
  DoSkillEffect({}, &source, &heavy, shove);
  EXPECT_EQ(heavy.CurrentStateType(), LC_StateDefine::ST_ACTOR_IDLE);

  apply(shove);
  EXPECT_EQ(target.CurrentStateType(), LC_StateDefine::ST_ACTOR_PUNCHBACK);
  EXPECT_NEAR(target.RigidBody()->velocity.x, 3, 0.61f);
  EXPECT_EQ(target.RigidBody()->velocity.y, 0);
  apply(knockDown);
  EXPECT_EQ(target.CurrentStateType(), LC_StateDefine::ST_ACTOR_PUNCHDOWN);
  EXPECT_NEAR(target.RigidBody()->velocity.x, 2, 0.41f);
  EXPECT_NEAR(target.RigidBody()->velocity.y, 3, 0.61f);
}

TEST_F(SkillEffects, buffsComeAsOftenAsTheirRowsSay) {
  int hasted = 0, asleep = 0;
  for (int i = 0; i < 200; ++i) {
    apply(haste);
    apply(sleeping);
    hasted += target.GetBuff(500101) != nullptr;
    asleep += target.HaveSkillBuffFlag(SBF_SLEEP);
    target.ClearAllBuff();
  }
  EXPECT_EQ(hasted, 200);
  EXPECT_NEAR(asleep, 120, 25);
}

TEST_F(SkillEffects, aHitIsSeenAndHeardButOnACorpseOnlyHeard) {
  apply(20010101);
  EXPECT_EQ(shown("Fx_Hit_Blade"), 1);
  EXPECT_EQ(sounding("UE_Hit_Blade"), 1);
  target.SetHP(0);
  apply(20010102);
  EXPECT_EQ(shown("Fx_Hit_Spark"), 0);
  EXPECT_EQ(sounding("UE_Hit_Magic"), 1);
  wait(2.2f);
  EXPECT_EQ(shown("Fx_Hit_Blade"), 0);
}

TEST_F(SkillEffects, skipUnitsThatHaveLeftTheField) {
  const UnitList targets{&target};
  units().DestroyUnit(target.m_uiID);
  DoSkillEffectToMultiDst({}, &source, targets, blow);
  EXPECT_EQ(target.HP(), 50);
  units().DestroyAllUnit();
  apply(call);
  EXPECT_TRUE(everybody().empty());
}

TEST_F(SkillEffects, faultyRowsAreNamedAndMakeNoEffect) {
  const struct {
    std::string kind, settings, error;
  } cases[] = {{"damageonce", "DamageType=DT_MAGIC;DamageElementType=DET_NONE;DamageRate=1", ""},
               {"HitDst", "xx", ""},
               {"Damage Once", "xx", "Can't Create SkillEffect Damage Once"},
               {"DamageOnce", "DamageType=dt_magic;DamageElementType=DET_NONE;DamageRate=1", "SkillEffect 4"},
               {"PunchDown", "MaxMass=2;PunchForce=2", "SkillEffect 5"},
               {"Clone", "AttributeRate=5000", "SkillEffect 6"}};
  LC_SkillEffectManager& effects = *LC_SkillEffectManager::Instance();
  int id = 0;
  for (const auto& [kind, settings, error] : cases) {
    effects.AddSkillEffect({++id, "", kind, settings});
    EXPECT_EQ(effects.FindSkillEffect(id) != nullptr, error.empty()) << id;
    if (error.empty()) continue;
    expectError(error);
    EXPECT_EQ(logged(error), 1);
  }
  expectError("Can't Find SkillEffect 6");
  for (int use = 0; use < 2; ++use) DoSkillEffectToMultiDst({}, &source, {&source, &target}, 6);
  DoSkillEffect({}, &source, &target, 6);
  EXPECT_EQ(logged("Can't Find SkillEffect 6"), 1);
}

TEST_F(SkillEffects, areBuiltTenEachFrame) {
  const RoutineRef building = start(*UT_TimeManager::Instance(), LC_SkillEffectManager::Instance()->InitAsync());
  int pauses = 0;
  for (; building.running(); ++pauses) frames(1);
  EXPECT_EQ(pauses, Tables().m_kCSVSkillEffectConfig.Count() / 10);
}

}  // namespace

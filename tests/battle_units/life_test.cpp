// A unit from its birth to the pool: hit points, death, the corpse and buffs.
#include "battle/skills/damage_and_effects.h"
#include "battle/units/buffs/buff.h"
#include "battle/units/buffs/buff_kinds.h"
#include "battle/units/fog/fog_of_war.h"
#include "battle_units/unit_types.h"
#include "platform/battlefield/collider.h"
#include "presentation/models/avatar.h"
#include "presentation/models/hp_bar.h"
#include "presentation/models/visible.h"
#include "ui/battle/tips/buff_title.h"

namespace {

// Counts the deaths told since the events were last cleared.
int Deaths(BattleRun& run) {
  return static_cast<int>(std::ranges::count(run.events(), LC_GameEvent::ET_UNIT_DEAD, &LC_GameEvent::EventType));
}

}  // namespace

TEST(HitPoints, StopAtTheMaximumAndKillOnce) {
  BattleRun run({.minds = false});
  LC_Actor_Unit& kUnit = run.spawnEnemy(MILITIA);
  run.settle();
  const int iMax = kUnit.HP();
  kUnit.SetHP(iMax + 5000);
  EXPECT_EQ(kUnit.HP(), iMax);
  EXPECT_TRUE(kUnit.HPBarUI()->IsVisible());

  // The source is set before the blow, because the event of the death carries both of its IDs.
  kUnit.SetLastDamageSrcUnitID(100777);
  kUnit.SetLastDamageSrcUnitTypeID(BRUTE);
  kUnit.SetHP(-30);
  // The unit is already dead here, so this second deadly value must not tell of its death again.
  kUnit.SetHP(-40);
  EXPECT_TRUE(kUnit.Dead());
  EXPECT_FALSE(kUnit.HPBarUI()->IsVisible());
  EXPECT_EQ(kUnit.HPBarUI()->HPPercent(), 0);
  ASSERT_EQ(Deaths(run), 1);
  const UT_GeneralTypeVariableMap& kTold = run.events().back().VariableMap();
  EXPECT_EQ(kTold.GetUInt("unitid"), kUnit.m_uiID);
  EXPECT_EQ(kTold.GetUInt("damagesrcunitid"), 100777u);
  EXPECT_EQ(kTold.GetInt("damagesrcunittypeid"), BRUTE);

  // Being dead follows the hit points, so a value above 0 makes the unit count as living again.
  kUnit.SetHP(1);
  EXPECT_FALSE(kUnit.Dead());
}

TEST(Corpses, LieForTheirTimeAndTheirFall) {
  BattleRun run({.minds = false});
  LC_Actor_Unit& kUnit = run.spawnEnemy(MILITIA);
  const uint32_t uiID = kUnit.m_uiID;
  run.settle();
  kUnit.SetHP(0);
  // The corpse stays for 10 and the length of its falling animation.
  const float fEnd = run.now() + 10 + kUnit.GetVisibleData()->GetAnimationLength(AnimationName::DEAD_1);
  EXPECT_TRUE(kUnit.CanUseCorpse());
  EXPECT_FALSE(kUnit.CanDeleteCorpse(fEnd - 0.1f));
  EXPECT_TRUE(run.within(13, [&] { return !run.units().FindUnit(uiID); }));
  // The removal waits for the next check of the corpses, so it may come up to 0.15 after the
  // computed end.
  EXPECT_NEAR(run.now(), fEnd + 0.07f, 0.08f);

  LC_Actor_Unit& kNext = run.spawnFriend(MILITIA);
  ASSERT_EQ(&kNext, &kUnit) << "the object lives on";
  run.settle();
  // Whatever death changed has to be undone for the next life: the state, whether it can be
  // selected, its visibility and its collider.
  EXPECT_EQ(kNext.CurrentStateType(), ST_ACTOR_IDLE);
  EXPECT_TRUE(kNext.CanSelect());
  EXPECT_TRUE(kNext.GetAvatar()->IsVisible());
  EXPECT_FALSE(kNext.m_kVisibleDataCollider->trigger);
}

TEST(Corpses, OfSomeDeathsAreGoneAtTheNextTick) {
  // The lambdas capture nothing, so they convert to plain function pointers and can stand in one
  // table with their descriptions.
  const std::pair<const char*, void (*)(LC_Actor_Unit&)> cases[] = {
    {"its time is up", [](LC_Actor_Unit& kUnit) { kUnit.SetLifeTime(1); }},
    {"the system takes it",
     [](LC_Actor_Unit& kUnit) {
       kUnit.SetLastDamageSrcUnitID(SYSTEM_ID);
       kUnit.SetHP(0);
     }},
    {"it is eaten",
     [](LC_Actor_Unit& kUnit) {
       kUnit.SetHP(0);
       kUnit.DeleteCorpse();
     }},
    {"it falls into a dead zone", [](LC_Actor_Unit& kUnit) { kUnit.object().setPosition({4, 0, 0}); }}};
  BattleRun run(
    {.minds = false,
     .scenery = R"(<object name="Pit" layer="13" position="4 0 0"><Collider shape="Box" trigger="true"/></object>)"});
  for (const auto& [kWhy, befall] : cases) {
    // The events of the case before are dropped, so that exactly one death is expected each time.
    run.events().clear();
    LC_Actor_Unit& kUnit = run.spawnEnemy(MILITIA);
    run.settle();
    befall(kUnit);
    // This is far less than the 10 for which an ordinary corpse lies, so a unit that is gone by
    // now was not waiting for that time.
    run.wait(0.5f);
    EXPECT_EQ(Deaths(run), 1) << kWhy;
    EXPECT_EQ(run.units().GetAllUnitsCount(), 0) << kWhy;
  }
}

TEST(Fog, HidesAnEnemyWithItsBarUntilAFriendComesNear) {
  BattleRun run({.fog = true, .minds = false});
  LC_Actor_Unit& kEnemy = run.spawnEnemy(BRUTE, {5, 0, 0});
  LC_Actor_Unit& kFriend = run.spawnFriend(MILITIA, {-7, 0, 0});
  const auto shown = [&] { return std::pair(kEnemy.GetAvatar()->IsVisible(), kEnemy.HPBarUI()->IsVisible()); };
  run.settle();
  kEnemy.SetHP(kEnemy.HP() - 1);
  EXPECT_EQ(shown(), std::pair(false, false));
  // The friend comes from 12 away to 2 away, and that alone must bring both the enemy and its bar
  // into view.
  kFriend.Movement()->SetCurrentLocation({3, 0, 0});
  run.settle();
  EXPECT_EQ(shown(), std::pair(true, true));
  run.units().DestroyUnit(kFriend.m_uiID);
  run.settle();
  EXPECT_EQ(shown(), std::pair(false, false));

  // Neither a hit nor its death gives it away.
  constexpr int HIT_OF_A_BLADE = 20010101;
  // The number of effects is taken first, since neither the hit nor the death may add one while
  // the enemy is hidden.
  const int iEffects = RD_GfxManager::Instance()->Count();
  LC_SkillHelper::DoSkillEffect({}, nullptr, &kEnemy, HIT_OF_A_BLADE);
  kEnemy.SetHP(0);
  EXPECT_EQ(shown(), std::pair(false, false));
  EXPECT_EQ(RD_GfxManager::Instance()->Count(), iEffects);
}

TEST(Fog, HidesTheBurstOfAFallingBoss) {
  BattleRun run({.fog = true, .minds = false});
  run.spawnFriend(MILITIA, {-6, 0, 0});
  LC_Actor_Unit& kSeen = run.spawnEnemy(COLOSSUS, {-4, 0, 0});
  LC_Actor_Unit& kLeftBehind = run.spawnEnemy(COLOSSUS, {-4, 0, 2});
  run.settle();
  // Both bosses begin near the friend. This one is then put 11 away from it, so having been near
  // before must not let its burst show.
  kLeftBehind.Movement()->SetCurrentLocation({5, 0, 0});
  run.settle();
  const int iEffects = RD_GfxManager::Instance()->Count();
  kLeftBehind.SetHP(0);
  EXPECT_EQ(RD_GfxManager::Instance()->Count(), iEffects);
  kSeen.SetHP(0);
  EXPECT_EQ(RD_GfxManager::Instance()->Count(), iEffects + 2) << "the burst and the last word";
}

TEST(Fog, LiftsFromTheFallenAsTheyLie) {
  for (const int iType : {COLOSSUS, BARRACKS}) {
    BattleRun run({.fog = true, .minds = false});
    LC_Actor_Unit& kScout = run.spawnFriend(MILITIA, {-6, 0, 0});
    LC_Actor_Unit &kSeen = run.spawnEnemy(iType, {-4, 0, 0}), &kUnseen = run.spawnEnemy(iType, {6, 0, 0});
    run.settle();
    // Reads how the body is turned, which tells a fallen unit from a standing one.
    const auto AnglesOf = [](const LC_Actor_Unit& kUnit) {
      return platform::childByPath(kUnit.GetVisibleData()->object().children(), "Stand/Body")->rotation().angles();
    };
    // Both fall at the same time, one near the scout and one 12 away. When the scout arrives, the
    // second must already lie like the first, and not stand or only then begin to fall.
    for (LC_Actor_Unit* kUnit : {&kSeen, &kUnseen}) kUnit->SetHP(0);
    run.settle();
    kScout.Movement()->SetCurrentLocation({4, 0, 0});
    ASSERT_TRUE(run.within(2, [&] { return kUnseen.GetAvatar()->IsVisible(); })) << iType;
    run.frames(1);
    EXPECT_LT(platform::distance(AnglesOf(kUnseen), AnglesOf(kSeen)), 1) << iType;
  }
}

TEST(Fog, IsNotMissedOnAFieldWithoutIt) {
  BattleRun run;
  LC_Actor_Unit& kScout = run.spawnFriend(MILITIA);
  // On a field without fog, registering a revealer and taking it back, as well as destroying the
  // units, must leave no message of the fog in the log.
  const Revealer kLens{2, FogOfWar::PLAYER_FACTION, 1, kScout.object()};
  FogOfWar::RegisterRevealer(kLens);
  FogOfWar::UnRegisterRevealer(kLens);
  run.units().DestroyAllUnit();
  EXPECT_EQ(run.logged("[VEIL]"), 0);
}

TEST(Buildings, BurnWhenTheyFallAndAreWholeInTheirNextLife) {
  BattleRun run;
  LC_Actor_Unit& kHouse = run.spawnEnemy(BARRACKS);
  const auto isOn = [&](const char* kPath) {
    return platform::childByPath(kHouse.object().children(), kPath)->onInScene();
  };
  run.settle();
  kHouse.SetHP(0);
  EXPECT_TRUE(isOn("Enemy/Smoke"));
  EXPECT_FALSE(isOn("Enemy/Stand/Body/Pole"));
  run.units().DestroyAllUnit();
  // The same object now comes back for the other side. The burnt look of its former life must be
  // off altogether, and the friend's look whole and without smoke.
  ASSERT_EQ(&run.spawnFriend(BARRACKS), &kHouse);
  run.settle();
  EXPECT_TRUE(isOn("Friend/Stand/Body/Pole"));
  EXPECT_FALSE(isOn("Friend/Smoke"));
  EXPECT_FALSE(isOn("Enemy"));
  EXPECT_FALSE(kHouse.CanSelect());
}

TEST(Buffs, AreOnlyLengthenedByBeingAppliedAgain) {
  BattleRun run({.minds = false});
  LC_Actor_Unit& kUnit = run.spawnFriend(CAPTAIN);
  const int iDefence = kUnit.GetUnitAttribute(UAT_DEF_MAGIC);
  // After 1 of its 5 the buff has 4 left. Applied again for 6 it lasts another 6, but applied
  // again for 3 it keeps the longer 4.
  for (const auto& [fAgain, fLeft] : {std::pair{6.0f, 6.0f}, {3.0f, 4.0f}}) {
    kUnit.ActiveBuff(BUFF_BARK, 0, 5, false);
    run.wait(1);
    kUnit.ActiveBuff(BUFF_BARK, 0, fAgain, false);
    // The defence is raised by 30 percent once, although the buff was applied twice.
    EXPECT_NEAR(kUnit.GetUnitAttribute(UAT_DEF_MAGIC), iDefence * 1.3, 1);
    run.wait(fLeft);
    EXPECT_TRUE(kUnit.GetBuff(BUFF_BARK));
    // A buff that has run out is removed only by an update, so the test allows two of them.
    run.wait(2 * AN_UPDATE);
    EXPECT_FALSE(kUnit.GetBuff(BUFF_BARK));
    EXPECT_EQ(kUnit.GetUnitAttribute(UAT_DEF_MAGIC), iDefence);
  }

  // Also in the moment between running out and being removed.
  kUnit.ActiveBuff(BUFF_BARK, 0, 1, false);
  // The buff has run out here but is still on the unit. Applying it now must renew it, or it would
  // be lost with the removal that is due.
  ASSERT_TRUE(run.within(2, [&] { return kUnit.GetBuff(BUFF_BARK)->CanDelete(); }));
  kUnit.ActiveBuff(BUFF_BARK, 0, 5, false);
  run.wait(2);
  EXPECT_TRUE(kUnit.GetBuff(BUFF_BARK));
}

TEST(Buffs, AreTakenOnlyByWhomTheySuit) {
  BattleRun run({.minds = false});
  // Force gets the stun onto the colossus, which refuses it otherwise, but it doesn't help with a
  // buff that doesn't suit the unit: the bark on the colossus or the grounding of a militia that
  // doesn't fly.
  const struct {
    int iUnit, iBuff;
    bool bForce, bTaken;
  } cases[] = {{BARRACKS, BUFF_STUN, false, false}, {COLOSSUS, BUFF_STUN, false, false},
               {COLOSSUS, BUFF_STUN, true, true},   {COLOSSUS, BUFF_BARK, true, false},
               {HAWK, BUFF_GROUNDED, false, true},  {MILITIA, BUFF_GROUNDED, true, false}};
  for (const auto& c : cases) {
    LC_Actor_Unit& kUnit = run.spawnEnemy(c.iUnit);
    kUnit.ActiveBuff(c.iBuff, 0, ENDLESS, c.bForce);
    EXPECT_EQ(kUnit.GetBuff(c.iBuff) != nullptr, c.bTaken) << c.iUnit << " " << c.iBuff;
  }
  LC_Actor_Unit& kCorpse = run.spawnEnemy(MILITIA);
  kCorpse.SetHP(0);
  // Even a forced buff is refused by the dead.
  kCorpse.ActiveBuff(BUFF_STUN, 0, ENDLESS, true);
  EXPECT_FALSE(kCorpse.GetBuff(BUFF_STUN));

  run.expectError("Can't Find Buff Config 7");
  run.spawnEnemy(MILITIA).ActiveBuff(7, 0, 1, false);
  EXPECT_EQ(run.logged("Can't Find Buff Config 7"), 1);
}

TEST(Buffs, RefuseFaultyParameters) {
  const auto row = [](const char* kParameters) {
    LC_BuffBase::Row kRow;
    kRow._kParameters = kParameters;
    kRow._kGfxConfig = "xx";
    return kRow;
  };
  EXPECT_TRUE(LC_Buff_SetSkillBuffFlag().InitLogic(row("SkillBuffFlag=SBF_DIZZ")));
  // The names of flags are matched with their case, so the same word in small letters is refused.
  EXPECT_FALSE(LC_Buff_SetSkillBuffFlag().InitLogic(row("SkillBuffFlag=sbf_dizz")));
  EXPECT_FALSE(LC_Buff_Dot().InitLogic(row("DamageType=DT_MAGIC;DamageRate=1")));
  EXPECT_FALSE(LC_Buff_RecoverHP().InitLogic(row("xx")));
  EXPECT_TRUE(LC_Buff_ChangeAttribute().InitLogic(row("MAX_HP=100")));
}

TEST(Buffs, PoisonThatKillsEndsTheOthersInTheMiddleOfTheirUpdate) {
  BattleRun run({.minds = false});
  LC_Actor_Unit &kUnit = run.spawnEnemy(MILITIA), &kNeighbour = run.spawnEnemy(MILITIA, {1, 0, 0});
  run.settle();
  // With 3 hit points, the poison's first step leaves 2 and its second leaves 1, so the third one
  // kills.
  kUnit.SetHP(3);
  kUnit.ActiveBuff(BUFF_POISON, 0, ENDLESS, false);
  run.wait(AN_UPDATE);
  EXPECT_EQ(kUnit.HP(), 2) << "one a step without an attacher";
  ASSERT_TRUE(run.within(2, [&] { return kUnit.HP() == 1; }));

  // The healing comes after the poison in the update of its last step, and never gets its turn.
  run.wait(0.9f);
  // The neighbour is there to give a healing away. It stands 1 from the unit with a single hit
  // point, and would have more if the healing had taken its turn.
  kNeighbour.SetHP(1);
  kUnit.ActiveBuff(BUFF_HEALING, 0, ENDLESS, false);
  run.wait(1);
  EXPECT_TRUE(kUnit.Dead());
  // The death takes all buffs off the unit while its buffs are still being updated, so that update
  // has to bear the loss of the entries it is going through.
  EXPECT_THAT(kUnit.BuffMap(), testing::IsEmpty());
  EXPECT_EQ(kNeighbour.HP(), 1);
}

TEST(Buffs, HealingReachesLivingFriendsAround) {
  BattleRun run({.minds = false});
  // The near friend at 2 is within reach of the healing and the far one at 3 is not. The foe and
  // the corpse are only 1 away, so what keeps them out is their side and their death, not the
  // distance.
  LC_Actor_Unit &kOwner = run.spawnFriend(MILITIA), &kNear = run.spawnFriend(MILITIA, {2, 0, 0}),
                &kFar = run.spawnFriend(MILITIA, {3, 0, 0}), &kFoe = run.spawnEnemy(MILITIA, {0, 0, 1}),
                &kCorpse = run.spawnFriend(MILITIA, {-1, 0, 0});
  run.settle();
  for (LC_Actor_Unit* kUnit : {&kOwner, &kNear, &kFar, &kFoe}) kUnit->SetHP(1);
  kCorpse.SetHP(0);
  kOwner.ActiveBuff(BUFF_HEALING, 0, 5, false);
  run.wait(AN_UPDATE);
  // The first 1 is what the unit had, and the rest is one step of healing: 1 and a fiftieth of the
  // maximum. With a maximum of 500 this would be 1 + 1 + 10 = 12.
  const int iHealed = 1 + 1 + kOwner.GetUnitAttribute(UAT_MAX_HP) / 50;
  EXPECT_THAT((std::vector{kOwner.HP(), kNear.HP(), kFar.HP(), kFoe.HP(), kCorpse.HP()}),
              testing::ElementsAre(iHealed, iHealed, 1, 1, 0));
}

TEST(Buffs, TheBloodCountTurnsIntoABeastAndBack) {
  BattleRun run({.minds = false});
  LC_Actor_Unit& kCount = run.spawnEnemy(BLOOD_COUNT);
  run.settle();
  kCount.ActiveBuff(BUFF_BEAST, 0, 1, false);
  // The look is exchanged for another object while the buff lasts, so it has to be asked for anew
  // each time and not kept.
  EXPECT_EQ(kCount.GetVisibleData()->object().name, "Beast");
  EXPECT_EQ(kCount.GetVisibleData()->object().findBelow<UI_Com_UnitBuffTitle>().size(), 1) << "its buffs are shown";
  EXPECT_TRUE(kCount.HaveSkillBuffFlag(LC_SkillHelper::SBF_SHAPESHIFT));
  // The buff was given for 1, so by now it has run out and the former look must be back.
  run.wait(2);
  EXPECT_EQ(kCount.GetVisibleData()->object().name, "Look");
  EXPECT_FALSE(kCount.HaveSkillBuffFlag(LC_SkillHelper::SBF_SHAPESHIFT));
}

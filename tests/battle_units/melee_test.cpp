// What those who fight hand to hand do with their time while a foe stands beside them.
#include "battle_units/unit_types.h"
#include "maps/world/world_manager.h"
#include "presentation/camera/camera.h"

#include <cstdio>

namespace {

constexpr float FRAME = 1 / 45.0f;
constexpr auto BLOW = LC_StateDefine::ST_SKILL_1;

struct Melee {
  const char* name;
  std::vector<int> types;
  float cameraTurn;  // 90: the armies meet from the top and the bottom of the picture, as on most fields
};
void PrintTo(const Melee& kMelee, std::ostream* kOut) { *kOut << kMelee.name; }

bool HasFoeBeside(const LC_Actor_Unit& kUnit) {
  UnitList kFoes;
  BattleRun::units().FastLockInCircle_NoGC({kUnit.Position(), kUnit.Radius() + 0.4f}, kFoes,
                                           ComputeHostileFactionGroupType(kUnit.FactionType()), 1,
                                           [](const LC_Actor_Unit& kFoe) { return !kFoe.Dead(); });
  return !kFoes.empty();
}

// Whoever is born, thrown or afraid has his excuse.
bool CouldStrike(const LC_Actor_Unit& kUnit) {
  const auto eState = kUnit.CurrentStateType();
  return (eState == LC_StateDefine::ST_ACTOR_IDLE || eState == LC_StateDefine::ST_ACTOR_WALK) &&
         !kUnit.IsSkillInCD(BLOW) && !kUnit.HaveSkillBuffFlag(LC_SkillHelper::SBF_SCARE);
}

// In seconds beside a foe, of all fighters together.
struct Tally {
  float fAll = 0, fWasted = 0, fLongestWaste = 0;
  std::map<uint32_t, float> kSpells;

  void note(const LC_Actor_Unit& kUnit) {
    const bool bBeside = HasFoeBeside(kUnit), bWastes = bBeside && CouldStrike(kUnit);
    float& fSpell = kSpells[kUnit.m_uiID];
    fSpell = bWastes ? fSpell + FRAME : 0;
    fLongestWaste = std::max(fLongestWaste, fSpell);
    fAll += bBeside ? FRAME : 0;
    fWasted += bWastes ? FRAME : 0;
  }
};

struct InAMelee : testing::TestWithParam<Melee> {};

}  // namespace

// Some waste is left: it takes a moment to notice that a target has fallen, or that another has come nearer.
TEST_P(InAMelee, WhoIsReadyStrikesTheFoeBesideHim) {
  BattleRun run({.show = platform::Show::Offscreen});
  LC_WorldManager::Instance()->m_kGameCamera->Rotation = GetParam().cameraTurn;
  run.aimCamera({}, 30);
  run.spawnArmies(GetParam().types, 50);

  Tally kTally;
  int iFrame = 0;
  EXPECT_TRUE(run.within(180, [&] {
    if (++iFrame % 300 == 0 && iFrame <= 600)
      run.look(std::string("melee_") + GetParam().name + std::to_string(iFrame / 300));
    for (const LC_Actor_Unit* kUnit : run.units().GetAllUnits())
      if (!kUnit->Dead()) kTally.note(*kUnit);
    return std::min(run.alive(FGT_FRIEND), run.alive(FGT_ENEMY)) < 10;
  }));
  std::printf("ready but not striking: %.0f %%, at most %.1f s at a time\n", 100 * kTally.fWasted / kTally.fAll,
              kTally.fLongestWaste);
  EXPECT_LT(kTally.fWasted / kTally.fAll, 0.2f);
  EXPECT_LT(kTally.fLongestWaste, 4);
}

INSTANTIATE_TEST_SUITE_P(Armies, InAMelee,
                         testing::Values(Melee{"Sideways", {MILITIA, BRUTE, GHOUL}, 0},
                                         Melee{"InDepth", {MILITIA, BRUTE, GHOUL}, 90},
                                         Melee{"Heavy", {111102, 111104, 112104, 114104, 112107}, 90}),
                         testing::PrintToStringParamName());

TEST(AnEscort, DoesNotHoldUpTheApprentice) {
  constexpr int APPRENTICE = 201001, ABREAST = 5;
  BattleRun run(
    {.minds = false, .scenery = BattleRun::wall({0, 0, 1.4f}, 14, 0.5f) + BattleRun::wall({0, 0, -1.4f}, 14, 0.5f)});
  for (int i = 0; i < 8 * ABREAST; ++i)
    run.spawnFriend(111102, {0.42f * static_cast<float>(i / ABREAST), 0, 0.42f * static_cast<float>(i % ABREAST - 2)});
  LC_Actor_Unit& kApprentice = run.spawnFriend(APPRENTICE, {-1, 0, 0});
  run.settle();
  kApprentice.Movement()->SetTargetLocation({5, 0, 0});
  EXPECT_TRUE(run.within(1.3f * 6 / kApprentice.MoveSpeed_Walk(), [&] { return kApprentice.Position().x > 4.9f; }))
    << "he came to " << kApprentice.Position().x;
}

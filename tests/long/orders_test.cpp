// In every land the troop is led by somebody who keeps changing his mind. Whatever he has ordered: nobody who has a foe
// in reach, and may fight, stands for long without a blow.
#include "battle/skills/states/skill_base.h"
#include "battle/units/actor/actor.h"
#include "battle/units/input/unit_selector.h"
#include "battle/units/orders/unit_orders.h"
#include "core/helpers/math_helper.h"
#include "harness/fight_run.h"
#include "platform/ground/basics/random.h"
#include "platform/picture/camera.h"
#include "presentation/models/avatar.h"

using namespace LC_Helper;
using UT_Math::ComputeLineLengthXY;

namespace {

constexpr int BATTLES = 6;          // in each land
constexpr float FRAME = 1 / 15.0f;  // as on a slow machine
// Seconds of game time. At 15 frames a second a full battle has about 3600 frames and 30 orders.
constexpr float BATTLE_LASTS = 240, UNTIL_NEXT_ORDER = 8;

// ---- Who should strike

bool IsReadyToStrike(const LC_Actor_Unit& kUnit) {
  const LC_StateDefine::StateType eState = kUnit.CurrentStateType();
  const bool bFree = eState == LC_StateDefine::ST_ACTOR_IDLE || eState == LC_StateDefine::ST_ACTOR_WALK;
  const LC_AICommand_UnitBase* kOrder = kUnit.GetAICommand();
  // Without an order a unit is free to fight. With one, it is if it holds a place or if the order
  // lets a skill wait its turn.
  const bool bMayFight =
    !kOrder || kOrder->m_eCommandType == LC_AICommand_UnitBase::ACT_UNIT_HOLD || kOrder->CanPendingSkill();
  return bFree && bMayFight && kUnit.CanObey() && !kUnit.IsSkillInCD(LC_StateDefine::ST_SKILL_1);
}

// Back to the place that it holds, or to where it shall use its skill. It fights when it finds that it can't get there.
bool IsOnItsWay(const LC_Actor_Unit& kUnit) {
  const LC_AICommand_UnitBase* kOrder = kUnit.GetAICommand();
  // Of the units that passed IsReadyToStrike, only one with a hold order can still have an order
  // that refuses a pending skill.
  return (kOrder && !kOrder->CanPendingSkill()) || kUnit.IsPendingSkill(LC_StateDefine::ST_SKILL_MANUL_1);
}

// Asks only about the first skill: its list of targets must name the foe's way of moving, and the
// foe must be neither nearer than its least distance nor beyond its reach. A foe that is not
// visible, or moves in a mode other than ground or air, never counts.
bool CanStrike(const LC_Actor_Unit& kUnit, const LC_Actor_Unit& kFoe) {
  if (CheckFactionFriendShip(kUnit.FactionType(), kFoe.FactionType()) || !kFoe.GetAvatar()->IsVisible()) return false;
  const UnitMoveMode eMode = kFoe.MoveMode();
  if (eMode != UMM_GROUND && eMode != UMM_AIR) return false;
  const auto eList = eMode == UMM_AIR ? LC_UnitFilterMap::FT_ENEMY_AIR : LC_UnitFilterMap::FT_ENEMY_GROUND;
  const LC_Skill_Base& kSkill = *kUnit.GetSkill(LC_StateDefine::ST_SKILL_1);
  const bool bTooNear = ComputeLineLengthXY(kUnit.Position(), kFoe.Position()) < kSkill.m_fMinDistance;
  return std::ranges::count(kSkill.m_kSkillTargetFilterType, eList) && !bTooNear &&
         kSkill.Reaches(kUnit.Position(), kFoe);
}

// The first match will do, not the nearest, as one foe in reach is reason enough to strike. Null
// if there is none.
const LC_Actor_Unit* FoeInReach(const LC_Actor_Unit& kUnit, const UnitList& kUnits) {
  const auto kFoe =
    std::ranges::find_if(kUnits, [&](const LC_Actor_Unit* kOther) { return CanStrike(kUnit, *kOther); });
  return kFoe == kUnits.end() ? nullptr : *kFoe;
}

// Keeps a rest for each unit ID: where it began, since when it counts, and which limit applies.
// look() has to run after every frame, because a rest is only broken by what it sees.
class Watch {
public:
  // For so long, whoever is told to attack a foe tries to get at this one alone.
  void noteOrder(const std::vector<uint32_t>& kUnitIDs) {
    constexpr float SECONDS_OF_AN_ATTACK = 3;
    // This lies in the future, and look() keeps it there. After an order at 10 s the rest counts
    // from 13 s, so the first complaint can come after 17 s, or after 19 s with the longer limit.
    for (uint32_t uiID : kUnitIDs) m_kRests[uiID].fSince = UT_TimeManager::ProcessTime() + SECONDS_OF_AN_ATTACK;
  }

  void look() {
    const float fNow = UT_TimeManager::ProcessTime();
    const UnitList kUnits = FightRun::living({});
    for (const LC_Actor_Unit* kUnit : kUnits) {
      const LC_Actor_Unit* kFoe = IsReadyToStrike(*kUnit) ? FoeInReach(*kUnit, kUnits) : nullptr;
      Rest& kRest = m_kRests[kUnit->m_uiID];
      // The rest begins anew if the unit is not ready, has no foe in reach, or has moved. The
      // later of the two times is kept, so that the respite given by noteOrder is not cut short.
      if (!kFoe || !kRest.kPlace || ComputeLineLengthXY(*kRest.kPlace, kUnit->Position()) > STEP)
        kRest = {.kPlace = kUnit->Position(), .fSince = std::max(kRest.fSince, fNow)};
      // Once false it stays so until the rest begins anew: a single look at a unit out of view or
      // on its way gives the whole rest the longer limit.
      kRest.bAtOnce &= kUnit->IsSeen() && !IsOnItsWay(*kUnit);
      // Past this line kFoe is never null: without a foe the rest has just begun anew, so no time
      // has gone by.
      if (fNow - kRest.fSince <= (kRest.bAtOnce ? LONGEST_REST : LONGEST_DELAY)) continue;
      ADD_FAILURE() << Describe(*kUnit) << " has stood idle for " << fNow - kRest.fSince << " s before "
                    << Describe(*kFoe);
      // Without a place the next look starts a new rest; otherwise the same unit would be reported
      // again at every frame.
      kRest.kPlace.reset();
    }
  }

private:
  // Measured from where the rest began, not from the last frame, so slow steps add up to a move.
  static constexpr float STEP = 0.5f;
  static constexpr float LONGEST_REST = 4;   // in a melee he may first try to get at another foe
  static constexpr float LONGEST_DELAY = 6;  // out of view, units think and step but once a second
  struct Rest {
    std::optional<Vec3> kPlace{};
    float fSince = 0;
    bool bAtOnce = true;
  };

  static std::string Describe(const LC_Actor_Unit& kUnit) {
    std::ostringstream kText;
    kText << kUnit.m_iUnitTypeID << " of side " << kUnit.FactionType() << " at " << kUnit.Position().x << " "
          << kUnit.Position().z;
    if (kUnit.GetAICommand()) kText << " with order " << kUnit.GetAICommand()->m_eCommandType;
    return kText.str();
  }

  std::map<uint32_t, Rest> m_kRests;
};

// ---- Who gives the orders

class ChangeableMind {
public:
  ChangeableMind(FightRun& kRun, uint64_t uiSeed) : m_kRun(kRun), m_kRandom(uiSeed) {}

  // The troop must not be empty, as _oneOf needs something to draw from; the test loop sees to
  // that.
  void order() {
    _selectSome();
    const Vec3 kHere = _oneOf(FightRun::troop())->Position();
    UnitList kFoes = FightRun::living({.iFactionGroupType = FGT_ENEMY});
    std::ranges::sort(kFoes, {},
                      [&](const LC_Actor_Unit* kFoe) { return ComputeLineLengthXY(kFoe->Position(), kHere); });
    kFoes.resize(std::min<size_t>(kFoes.size(), 6));
    // With no foe on the field, the orders aimed at one go to a place of the troop itself.
    const Vec3 kThere = kFoes.empty() ? kHere : _oneOf(kFoes)->Position();
    switch (_draw(8)) {
      case 0: return _hold({});
      case 1: return _hold(kHere);
      case 2: return _hold(kThere);
      case 3: return _tap(kHere + Vec3{0, 0, -3});
      case 4: return _useSkills(kThere);
      // Draws 5, 6 and 7 end here, so three orders in eight are a plain tap on the place of a near
      // foe.
      default: return _tap(kThere);
    }
  }

private:
  int _draw(size_t uiCount) { return m_kRandom.whole(0, static_cast<int>(uiCount)); }
  LC_Actor_Unit* _oneOf(const UnitList& kUnits) { return kUnits[_draw(kUnits.size())]; }

  void _selectSome() {
    m_kSelector.ClearSelectUnits();
    const UnitList kTroop = FightRun::troop();
    // Half of the time everybody is selected, which 0 stands for, and otherwise only the type of
    // one soldier drawn from the troop.
    const int iOnlyType = _draw(2) ? 0 : _oneOf(kTroop)->m_iUnitTypeID;
    for (LC_Actor_Unit* kUnit : kTroop)
      if (!iOnlyType || kUnit->m_iUnitTypeID == iOnlyType) m_kSelector.AddSelectUnit(kUnit);
    m_kSelector.UpdateSelectionStatics();
  }
  void _tap(Vec3 kPlace) {
    LC_WorldManager::Instance()->m_kGameCamera->JumpTo(kPlace, /*bSnap=*/true);
    // The place on the screen is worked out only after the camera has jumped and two frames have
    // run, so it fits the new view. These frames are not counted in the time of the test.
    m_kRun.frames(2, FRAME);
    const Vec3 kOnScreen = mainCamera()->toScreen(kPlace);
    m_kSelector.OnTapGesture({kOnScreen.x, kOnScreen.y});
  }
  void _hold(Vec3 kPlace) {
    m_kSelector.OnAICommandToAllSelectUnit(std::make_shared<LC_AICommand_UnitHold>(kPlace), kPlace);
  }
  void _useSkills(Vec3 kPlace) {
    // Runs over a copy of the map, so a tap that changes the selection can't disturb the loop.
    for (const auto& [iType, iCount] : std::map(m_kSelector.SelectUnitTypeMap())) {
      m_kSelector.OnManulPendingSkillToSelectUnits(iType, LC_StateDefine::ST_SKILL_MANUL_1);
      // Only if the selector now waits for a target; otherwise the tap would be an ordinary order.
      if (m_kSelector.m_kUnitManulSkillEntry.Valide()) _tap(kPlace);
    }
  }

  FightRun& m_kRun;
  LC_UnitSelector& m_kSelector = *LC_UnitSelector::Instance();
  platform::Random m_kRandom;
};

struct Orders : testing::TestWithParam<int> {};

}  // namespace

TEST_P(Orders, LeaveNobodyIdleBeforeAFoe) {
  const Fight kFight = Fight::story(GetParam());
  for (int iBattle = 1; iBattle <= BATTLES; ++iBattle) {
    SCOPED_TRACE(iBattle);
    FightRun run;
    run.raiseTroop(kFight.strength());
    run.enter(kFight);
    run.closeBrief();
    // The number of the battle is the seed, so the six battles of a land draw differently, but
    // alike in every run.
    ChangeableMind kMind(run, iBattle);
    Watch kWatch;
    float fNextOrder = 0;
    for (float fTime = 0; fTime < BATTLE_LASTS && !run.troop().empty(); fTime += FRAME) {
      if (run.logic().GetFightResult() != LC_MapLogic_FightBase::FR_NONE) break;
      // Healed at every frame, so that the troop lasts long enough to be watched. One blow may
      // still kill, hence the check for an empty troop.
      for (LC_Actor_Unit* kUnit : run.troop()) kUnit->FullHP();
      if (fTime >= fNextOrder) {
        kMind.order();
        // Must follow order(), which has just chosen the selection that is read here.
        kWatch.noteOrder(LC_UnitSelector::Instance()->GetAllSelectUnitIDs());
        fNextOrder += UNTIL_NEXT_ORDER;
      }
      run.frames(1, FRAME);
      kWatch.look();
    }
  }
}

// The end of the range is left out: the last land is 100012.
INSTANTIATE_TEST_SUITE_P(Story, Orders, testing::Range(100001, 100013), testing::PrintToStringParamName());

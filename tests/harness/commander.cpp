#include "harness/commander.h"

#include "battle/skills/hero/hero_skill_manager.h"
#include "battle/units/actor/actor.h"
#include "battle/units/input/tap_orders.h"
#include "core/helpers/math_helper.h"

using namespace LC_Helper;

namespace {

constexpr float SECONDS_BETWEEN_THOUGHTS = 1;
constexpr float FOE_IS_NEAR = 5.5f, PLACE_IS_REACHED = 1.5f;
constexpr float WOUNDED = 0.35f;  // of his health

float Away(const LC_Actor_Unit& kUnit, Vec3 kPlace) { return UT_Math::ComputeLineLengthXY(kUnit.Position(), kPlace); }

LC_Actor_Unit* Nearest(const UnitList& kUnits, Vec3 kPlace) {
  const auto kFound =
    std::ranges::min_element(kUnits, {}, [&](const LC_Actor_Unit* kUnit) { return Away(*kUnit, kPlace); });
  return kFound == kUnits.end() ? nullptr : *kFound;
}

// Where its middlemost unit stands: the mean of all may lie in a lake.
Vec3 MiddleOf(const UnitList& kTroop) {
  Vec3 kSum;
  for (const LC_Actor_Unit* kUnit : kTroop) kSum = kSum + kUnit->Position();
  return Nearest(kTroop, kSum * (1.0f / static_cast<float>(kTroop.size())))->Position();
}

void March(LC_Actor_Unit& kUnit, Vec3 kGoal) {
  if (Away(kUnit, kGoal) >= PLACE_IS_REACHED) OrderMove(kUnit, kGoal);
}

// One who is fighting is left to it.
void Attack(LC_Actor_Unit& kUnit, const LC_Actor_Unit& kFoe) {
  if (kUnit.GetAICommand() || kUnit.CurrentStateType() == LC_StateDefine::ST_ACTOR_IDLE) OrderAttack(kUnit, kFoe);
}

void Cast(int iSkillTypeID, LC_Asset_Hero::HeroSkillEntry& kSkill, Vec3 kPlace) {
  if (kSkill.CurrentSkillState() != LC_Asset_Hero::SS_IDLE) return;
  kSkill.SetCurrentSkillState(LC_Asset_Hero::SS_WAIT_USE);
  if (!LC_HeroSkillManager::Instance()->UseSkill(iSkillTypeID, kPlace))
    kSkill.SetCurrentSkillState(LC_Asset_Hero::SS_IDLE);
}

// In the push challenge he only buys: those whom he has bought know their way.
bool TroopTakesOrders() { return FightRun::logic().m_eMapLogicType != MT_CHALLENGE_PUSH; }

// Where the troop fights, he that is nearest to one of them.
const LC_Actor_Unit* FoeInFight(const UnitList& kTroop, const UnitList& kFoes) {
  const LC_Actor_Unit* kFound = nullptr;
  float fNearest = FOE_IS_NEAR;
  for (const LC_Actor_Unit* kUnit : kTroop) {
    const LC_Actor_Unit* kFoe = Nearest(kFoes, kUnit->Position());
    if (!kFoe || Away(*kFoe, kUnit->Position()) >= fNearest) continue;
    fNearest = Away(*kFoe, kUnit->Position());
    kFound = kFoe;
  }
  return kFound;
}

// ---- What only the careful one does

float Health(const LC_Actor_Unit& kUnit) {
  return static_cast<float>(kUnit.HP()) / static_cast<float>(kUnit.GetUnitAttribute(UAT_MAX_HP));
}

// So that the troop stands between the foe and him.
void FallBack(LC_Actor_Unit& kUnit, Vec3 kMiddleOfTroop, const LC_Actor_Unit& kFoe) {
  constexpr float BEHIND_THE_MIDDLE = 2.5f;
  const Vec3 kAway = kMiddleOfTroop - kFoe.Position();
  March(kUnit, kMiddleOfTroop + kAway * (BEHIND_THE_MIDDLE / std::max(length(kAway), 0.1f)));
}

int CountAround(Vec3 kPlace, float fRadius, const UnitList& kUnits) {
  const auto IsInside = [&](const LC_Actor_Unit* kUnit) { return Away(*kUnit, kPlace) < fRadius; };
  return static_cast<int>(std::ranges::count_if(kUnits, IsInside));
}

// Some have fallen behind or run ahead.
bool IsTornApart(const UnitList& kTroop, Vec3 kMiddle) {
  constexpr float TOGETHER = 4.5f;
  return CountAround(kMiddle, TOGETHER, kTroop) < std::ssize(kTroop) * 4 / 5;
}

// Where most of them stand close together; none, when a skill would be wasted on so few.
std::optional<Vec3> ThickestOf(const UnitList& kUnits) {
  constexpr float RADIUS_OF_SKILL = 1.8f;
  constexpr int WORTH_A_SKILL = 3;
  const auto CountBeside = [&](const LC_Actor_Unit* kUnit) {
    return CountAround(kUnit->Position(), RADIUS_OF_SKILL, kUnits);
  };
  const auto kFound = std::ranges::max_element(kUnits, {}, CountBeside);
  if (kFound == kUnits.end() || CountBeside(*kFound) < WORTH_A_SKILL) return std::nullopt;
  return (*kFound)->Position();
}

// The balm is for the wounded, all others for the foes in the fight. The lens would only take their energy.
std::optional<Vec3> BestPlaceFor(int iSkillTypeID, UnitList kTroop, UnitList kFoes) {
  constexpr int BALM_OF_SALTS = 1002, FAR_SEEING_LENS = 1004;
  constexpr float FIGHT_REACHES = 9, UNHURT = 0.7f;
  if (iSkillTypeID == FAR_SEEING_LENS) return std::nullopt;
  const Vec3 kMiddle = MiddleOf(kTroop);
  std::erase_if(kFoes, [&](const LC_Actor_Unit* kFoe) { return Away(*kFoe, kMiddle) > FIGHT_REACHES; });
  std::erase_if(kTroop, [](const LC_Actor_Unit* kUnit) { return Health(*kUnit) > UNHURT; });
  return ThickestOf(iSkillTypeID == BALM_OF_SALTS ? kTroop : kFoes);
}

}  // namespace

bool Commander::fight(float fSeconds) {
  const auto IsDecided = [] { return FightRun::logic().GetFightResult() != LC_MapLogic_FightBase::FR_NONE; };
  for (float fSpent = 0; fSpent < fSeconds; fSpent += SECONDS_BETWEEN_THOUGHTS) {
    think();
    if (m_kRun.framesUntil(IsDecided, static_cast<int>(45 * SECONDS_BETWEEN_THOUGHTS))) return true;
  }
  for (const LC_Actor_Unit* kUnit : FightRun::living({}))
    std::cout << "still there: " << kUnit->m_iUnitTypeID << " of side " << kUnit->FactionType() << " at "
              << kUnit->Position().x << " " << kUnit->Position().z << " in state " << kUnit->CurrentStateType() << "\n";
  return false;
}

void Commander::think() {
  const bool bLeads = TroopTakesOrders();
  if (!bLeads) _buy();
  const UnitList kTroop = FightRun::troop(), kFoes = FightRun::foes();
  if (kTroop.empty()) return;
  const LC_Actor_Unit* kEngaged = bLeads ? _lead(kTroop, kFoes) : FoeInFight(kTroop, kFoes);
  if (kEngaged && m_eManner != Manner::Lazy) _cast(kTroop, kFoes, *kEngaged);
}

// Gives the foe whom they fight.
const LC_Actor_Unit* Commander::_lead(const UnitList& kTroop, const UnitList& kFoes) {
  const Vec3 kMiddle = MiddleOf(kTroop);
  const LC_Actor_Unit* kNearestFoe = Nearest(kFoes, kMiddle);
  if (m_eManner == Manner::Lazy) {
    _clickAll(kTroop, kNearestFoe);
    return nullptr;
  }

  // Who has a foe near fights him. The others come to help, or march on.
  const bool bCareful = m_eManner == Manner::Careful;
  const LC_Actor_Unit* kEngaged = nullptr;
  UnitList kFree;
  for (LC_Actor_Unit* kUnit : kTroop) {
    const LC_Actor_Unit* kFoe = Nearest(kFoes, kUnit->Position());
    if (!kFoe || Away(*kFoe, kUnit->Position()) >= FOE_IS_NEAR) kFree.push_back(kUnit);
    else if (bCareful && Health(*kUnit) < WOUNDED) FallBack(*kUnit, kMiddle, *kFoe);
    else Attack(*kUnit, *(kEngaged = kFoe));
  }
  std::optional<Vec3> kGoal = kEngaged ? kEngaged->Position() : _nextGoal(kMiddle, kNearestFoe);
  if (bCareful && !kEngaged && IsTornApart(kTroop, kMiddle)) kGoal = kMiddle;
  if (kGoal)
    for (LC_Actor_Unit* kUnit : kFree) March(*kUnit, *kGoal);
  return kEngaged;
}

void Commander::_cast(const UnitList& kTroop, const UnitList& kFoes, const LC_Actor_Unit& kEngaged) const {
  const bool bCareful = m_eManner == Manner::Careful;
  for (const auto& [iSkillTypeID, kSkill] : FightRun::player().m_kAsset_Hero.GetFightHeroEntry()->m_kHeroSkillEntries) {
    const auto kPlace = bCareful ? BestPlaceFor(iSkillTypeID, kTroop, kFoes) : kEngaged.Position();
    if (kPlace) Cast(iSkillTypeID, *kSkill, *kPlace);
  }
}

void Commander::_clickAll(const UnitList& kTroop, const LC_Actor_Unit* kFoe) {
  constexpr float SECONDS_BETWEEN_CLICKS = 20;
  m_fUntilClick -= SECONDS_BETWEEN_THOUGHTS;
  if (!kFoe || m_fUntilClick > 0) return;
  m_fUntilClick = SECONDS_BETWEEN_CLICKS;
  for (LC_Actor_Unit* kUnit : kTroop) OrderAttack(*kUnit, *kFoe);
}

std::optional<Vec3> Commander::_nextGoal(Vec3 kTroopAt, const LC_Actor_Unit* kNearestFoe) {
  if (m_iPlace < m_kOrders.places.size()) {
    const Vec3 kPlace{m_kOrders.places[m_iPlace].x, 0, m_kOrders.places[m_iPlace].y};
    if (UT_Math::ComputeLineLengthXY(kTroopAt, kPlace) < PLACE_IS_REACHED) m_fStayed += SECONDS_BETWEEN_THOUGHTS;
    if (m_fStayed > m_kOrders.stay) {
      m_fStayed = 0;
      ++m_iPlace;
    }
    return kPlace;
  }
  if (m_kOrders.escort) {
    const UnitList kWards = FightRun::living({.iUnitTypeID = m_kOrders.escort, .iFactionType = FT_FRIEND_LOCAL});
    if (!kWards.empty()) return _behind(*kWards.front(), kTroopAt);
  }
  if (m_kOrders.hold) return Vec3{m_kOrders.hold->x, 0, m_kOrders.hold->y};

  // He keeps to the foe that he has chosen: on a winding way, the nearest changes.
  const LC_Actor_Unit* kQuarry = LC_ActorManager_Unit::Instance()->FindUnit(m_uiQuarryID);
  if (!kQuarry || kQuarry->Dead()) kQuarry = kNearestFoe;
  if (!kQuarry) return std::nullopt;
  m_uiQuarryID = kQuarry->m_uiID;
  return kQuarry->Position();
}

// On the way that the ward has come: a troop that stood around him would shut him in.
Vec3 Commander::_behind(const LC_Actor_Unit& kWard, Vec3 kTroopAt) {
  constexpr float DISTANCE = 3;
  m_kTrail.push_back(kWard.Position());
  const auto kFound =
    std::find_if(m_kTrail.rbegin(), m_kTrail.rend(), [&](Vec3 kPlace) { return Away(kWard, kPlace) >= DISTANCE; });
  return kFound == m_kTrail.rend() ? kTroopAt : *kFound;
}

void Commander::_buy() const {
  std::vector<int> kTypes = FightRun::logic().GetAllTroopRecordUnitTypeIDList();
  std::ranges::sort(kTypes, {},
                    [](int iType) { return FightRun::logic().GetTroopRecordEntry(iType)->m_fLastRecruitInFightTime; });
  if (!kTypes.empty()) m_kRun.send(LC_GameEvent::ET_CHALLENGE_PUSH_BUY_UNIT, kTypes.front());
}

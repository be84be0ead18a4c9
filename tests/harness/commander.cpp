#include "harness/commander.h"

#include "battle/skills/hero/hero_skill_manager.h"
#include "battle/units/actor/actor.h"
#include "battle/units/input/tap_orders.h"
#include "core/helpers/math_helper.h"

using namespace LC_Helper;

namespace {

constexpr float SECONDS_BETWEEN_THOUGHTS = 1;
constexpr float FOE_IS_NEAR = 5.5f, PLACE_IS_REACHED = 1.5f;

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

void CastHeroSkills(Vec3 kPlace) {
  for (const auto& [iSkillTypeID, kSkill] : FightRun::player().m_kAsset_Hero.GetFightHeroEntry()->m_kHeroSkillEntries) {
    if (kSkill->CurrentSkillState() != LC_Asset_Hero::SS_IDLE) continue;
    kSkill->SetCurrentSkillState(LC_Asset_Hero::SS_WAIT_USE);
    if (!LC_HeroSkillManager::Instance()->UseSkill(iSkillTypeID, kPlace))
      kSkill->SetCurrentSkillState(LC_Asset_Hero::SS_IDLE);
  }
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
  if (FightRun::logic().m_eMapLogicType == MT_CHALLENGE_PUSH) _buy();
  const UnitList kTroop = FightRun::troop(), kFoes = FightRun::living({.iFactionGroupType = FGT_ENEMY});
  if (kTroop.empty()) return;

  // Who has a foe near fights him. The others come to help, or march on.
  const LC_Actor_Unit* kEngaged = nullptr;
  UnitList kFree;
  for (LC_Actor_Unit* kUnit : kTroop) {
    const LC_Actor_Unit* kFoe = Nearest(kFoes, kUnit->Position());
    if (kFoe && Away(*kFoe, kUnit->Position()) < FOE_IS_NEAR) Attack(*kUnit, *(kEngaged = kFoe));
    else kFree.push_back(kUnit);
  }
  const Vec3 kMiddle = MiddleOf(kTroop);
  const std::optional<Vec3> kGoal = kEngaged ? kEngaged->Position() : _nextGoal(kMiddle, Nearest(kFoes, kMiddle));
  if (kGoal)
    for (LC_Actor_Unit* kUnit : kFree) March(*kUnit, *kGoal);
  if (kEngaged) CastHeroSkills(kEngaged->Position());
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

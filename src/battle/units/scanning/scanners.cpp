#include "battle/units/scanning/scanners.h"

#include "battle/skills/states/skill_base.h"
#include "battle/units/actor/actor.h"
#include "battle/units/movement/movement.h"
#include "battle/units/registry/unit_registry.h"
#include "core/debug/debug.h"
#include "core/helpers/math_helper.h"
#include "core/shared/time_manager.h"
#include "platform/ground/basics/random.h"
#include "platform/ground/description/class_registration.h"
#include "platform/ground/objects/scene_object.h"
#include "platform/ground/system/singles.h"
#include "presentation/models/avatar.h"

#include <algorithm>
#include <cmath>

PLATFORM_CLASS(LC_UnitScanner_Base)
PLATFORM_CLASS(LC_UnitScanner_Nearby)
PLATFORM_CLASS(LC_UnitScanner_NearbyEnemy)
PLATFORM_CLASS(LC_UnitScanner_NearbyFriend)
PLATFORM_CLASS(LC_UnitScanner_NearbyCorpse)
PLATFORM_CLASS(LC_UnitScanner_Debug)

using namespace LC_Helper;
using enum LC_UnitFilterMap::FilterType;

namespace {

constexpr float MAIN_TARGET_SCAN_DISTANCE = 1;
constexpr float AS_NEAR = 1;  // squared distances that differ by less are taken in any order, so that crowds spread

// What one scan has found. Scans never overlap, so all scanners share the memory.
class Candidates {
public:
  static Candidates& Fresh() {
    Candidates& kCandidates = platform::single<Candidates>();
    kCandidates.m_kScanCacheList.clear();
    return kCandidates;
  }

  // By insertion, which stays within the list however the comparison answers.
  void SortByDistance(platform::Vec3 kFrom, float fAsNear) {
    m_kDistances.resize(m_kScanCacheList.size());
    for (size_t i = 0; i < m_kScanCacheList.size(); ++i) {
      LC_Actor_Unit* kUnit = m_kScanCacheList[i];
      const float fDistance = UT_Math::ComputeLineLengthXYSqr(kFrom, kUnit->Position());
      size_t iPlace = i;
      for (; iPlace > 0 && ComesFirst(fDistance, m_kDistances[iPlace - 1], fAsNear); --iPlace) {
        m_kScanCacheList[iPlace] = m_kScanCacheList[iPlace - 1];
        m_kDistances[iPlace] = m_kDistances[iPlace - 1];
      }
      m_kScanCacheList[iPlace] = kUnit;
      m_kDistances[iPlace] = fDistance;
    }
  }

  UnitList m_kScanCacheList;

private:
  static bool ComesFirst(float fDistance, float fOther, float fAsNear) {
    if (fDistance != fOther && std::abs(fDistance - fOther) < fAsNear) return platform::gameRandom().real(0, 1) < 0.5f;
    return fDistance < fOther;
  }
  std::vector<float> m_kDistances;
};

}  // namespace

// A distance that the map gave to the object's last life is not this unit's.
void LC_UnitScanner_Base::Init(LC_Actor_Unit* kOwner, LC_UnitFilterMap* kUnitFilterMap) {
  if (!kOwner) GS_Debug::LogError("Scanner Need Unit Component");
  m_kOwnerUnit = kOwner;
  m_kUnitFilterMap = kUnitFilterMap;
  m_fAdditionScanDistance = 0;
}

bool LC_UnitScanner_Base::HaveFilterTarget() const {
  return m_kUnitFilterMap &&
         std::ranges::any_of(m_kUnitFilterMap->GetAllUnitIDs(), &LC_UnitFilterMap::IDList::m_bPresent);
}

bool LC_UnitScanner_Base::_needScan(double fCurrentTime) const {
  return fCurrentTime >= m_fLastScanTime + m_fScanInterval;
}

bool LC_UnitScanner_Base::_beginScan(double fCurrentTime) {
  if (!m_kOwnerUnit || !_needScan(fCurrentTime)) return false;
  m_fLastScanTime = fCurrentTime;
  return true;
}

// ---- One side

bool LC_UnitScanner_Nearby::_needScan(double fCurrentTime) const {
  if (!LC_UnitScanner_Base::_needScan(fCurrentTime)) return false;
  return (m_bScanGroundUnit && _count(m_kLists.eGround) < m_iMaxGroundUnitScanCount) ||
         (m_bScanAirUnit && _count(m_kLists.eAir) < m_iMaxAirUnitScanCount) ||
         (m_bScanCorpseUnit && _count(m_kLists.eCorpse) < m_iMaxCorpseUnitScanCount);
}

FactionGroupType LC_UnitScanner_Nearby::_group(bool bFoes) const {
  const bool bConfused = m_kOwnerUnit->HaveSkillBuffFlag(LC_SkillHelper::SBF_CHAOS);
  const FactionType eFaction = m_kOwnerUnit->FactionType();
  return bFoes != bConfused ? ComputeHostileFactionGroupType(eFaction) : GetFactionGroupType(eFaction);
}

bool LC_UnitScanner_Nearby::_accepts(const LC_Actor_Unit& kUnit) const {
  if (kUnit.Dead() && !m_bScanCorpseUnit) return false;
  const UnitMoveMode eMoveMode = kUnit.MoveMode();
  if (eMoveMode == UMM_GROUND && !m_bScanGroundUnit) return false;
  if (eMoveMode == UMM_AIR && !m_bScanAirUnit) return false;
  const RD_Avatar_Base* kAvatar = kUnit.GetAvatar();
  return kAvatar && kAvatar->IsVisible();
}

void LC_UnitScanner_Nearby::_scan(bool bFoes, float fRadius, LC_Actor_Unit* kFirstCandidate) {
  Candidates& kFound = Candidates::Fresh();
  if (kFirstCandidate) kFound.m_kScanCacheList.push_back(kFirstCandidate);
  const UT_Shape_Circle kScanCircle(m_kOwnerUnit->Position(), fRadius);
  const int iMaxCount = m_iMaxGroundUnitScanCount + m_iMaxAirUnitScanCount + m_iMaxCorpseUnitScanCount;
  // A confused unit stands among those whom it takes for its foes.
  LC_ActorManager_Unit::Instance()->FastLockInCircle_NoGC(
    kScanCircle, kFound.m_kScanCacheList, _group(bFoes), iMaxCount,
    [&](const LC_Actor_Unit& kUnit) { return !(bFoes && &kUnit == m_kOwnerUnit) && _accepts(kUnit); });
  kFound.SortByDistance(kScanCircle.kCenter, AS_NEAR);
  for (const LC_Actor_Unit* kUnit : kFound.m_kScanCacheList) _addUnit(*kUnit);
}

void LC_UnitScanner_Nearby::_addUnit(const LC_Actor_Unit& kUnit) {
  const auto addTo = [&](bool bScanned, LC_UnitFilterMap::FilterType eList, int iMaxCount) {
    if (bScanned && _count(eList) < iMaxCount) m_kUnitFilterMap->AddUnitIDToFilterMap(eList, kUnit.m_uiID);
  };
  if (kUnit.Dead()) addTo(m_bScanCorpseUnit, m_kLists.eCorpse, m_iMaxCorpseUnitScanCount);
  else if (kUnit.MoveMode() == UMM_GROUND) addTo(m_bScanGroundUnit, m_kLists.eGround, m_iMaxGroundUnitScanCount);
  else if (kUnit.MoveMode() == UMM_AIR) addTo(m_bScanAirUnit, m_kLists.eAir, m_iMaxAirUnitScanCount);
}

// ---- Enemies

LC_UnitScanner_NearbyEnemy::LC_UnitScanner_NearbyEnemy()
  : LC_UnitScanner_Nearby({FT_ENEMY_GROUND, FT_ENEMY_AIR, FT_ENEMY_CORPSE}) {}

void LC_UnitScanner_NearbyEnemy::Init(LC_Actor_Unit* kOwner, LC_UnitFilterMap* kUnitFilterMap) {
  LC_UnitScanner_Nearby::Init(kOwner, kUnitFilterMap);
  m_uiManulTargetUnitID = m_uiMainTargetUnitID = INVALID_ID;
}

void LC_UnitScanner_NearbyEnemy::AddManulUnit(const LC_Actor_Unit& kUnit, bool bForce) {
  if (!bForce && m_uiManulTargetUnitID != INVALID_ID) return;
  m_uiManulTargetUnitID = kUnit.m_uiID;
  _setOutForManulUnit();
}

double LC_UnitScanner_NearbyEnemy::_nextBlowTime() const {
  return UT_TimeManager::ProcessTime() + m_kOwnerUnit->GetSkillLeftCD(LC_StateDefine::ST_SKILL_1);
}

// Until his next blow is ready he only waits for it, and nothing holds him up. Then his comrades make way for him.
void LC_UnitScanner_NearbyEnemy::_setOutForManulUnit() {
  LC_Skill_Base* kBlow = m_kOwnerUnit->GetSkill(LC_StateDefine::ST_SKILL_1);
  if (!kBlow) return;
  kBlow->SetOutAnew();
  m_kOwnerUnit->Movement()->PushOut();
  m_fManulSetOutTime = _nextBlowTime();
}

// By a push, or by a skill of his own such as a healing one.
bool LC_UnitScanner_NearbyEnemy::_wasStoppedOnHisWay() const {
  const LC_Movement_Base& kMovement = *m_kOwnerUnit->Movement();
  return kMovement.WasStopped() && !kMovement.IsHeldUp(m_fManulSetOutTime);
}

// Those who held him up may have left by now, but he would hew at a barracks beside him for ever. He turns his back on
// nobody who fights.
bool LC_UnitScanner_NearbyEnemy::_mayTryAgain() const {
  constexpr float AFTER = 5;  // seconds
  return m_kOwnerUnit->Movement()->IsHeldUp(m_fManulSetOutTime + AFTER) && !m_kOwnerUnit->HasFighterInReach();
}

void LC_UnitScanner_NearbyEnemy::SetMainTargetUnit(const LC_Actor_Unit& kUnit) {
  m_uiMainTargetUnitID = kUnit.m_uiID;
  m_fMainSetOutTime = 0;
}

LC_Actor_Unit* LC_UnitScanner_NearbyEnemy::_findTargetOrForget(uint32_t& uiUnitID) const {
  LC_Actor_Unit* kUnit = FindLivingUnit(uiUnitID);
  if (kUnit && !CheckFactionFriendShip(m_kOwnerUnit->FactionType(), kUnit->FactionType())) return kUnit;
  uiUnitID = INVALID_ID;
  return nullptr;
}

// Many look for flyers whom their blow cannot strike.
bool LC_UnitScanner_NearbyEnemy::_strikes(UnitMoveMode eMoveMode) const {
  const bool bScanned = eMoveMode == UMM_GROUND ? m_bScanGroundUnit : eMoveMode == UMM_AIR && m_bScanAirUnit;
  const LC_Skill_Base* kSkill = m_kOwnerUnit->GetSkill(LC_StateDefine::ST_SKILL_1);
  return bScanned && kSkill && kSkill->StrikesFoes(eMoveMode);
}

// It may have taken to the air, or stand behind a closed wall.
bool LC_UnitScanner_NearbyEnemy::_canGetAt(const LC_Actor_Unit& kFoe) const {
  if (!_strikes(kFoe.MoveMode())) return false;
  const platform::Vec3 kNearest = m_kOwnerUnit->Movement()->NearestReachable(kFoe.Position());
  return kNearest == kFoe.Position() || _reaches(kNearest, kFoe);
}

bool LC_UnitScanner_NearbyEnemy::_reaches(platform::Vec3 kFrom, const LC_Actor_Unit& kFoe) const {
  const LC_Skill_Base* kSkill = m_kOwnerUnit->GetSkill(LC_StateDefine::ST_SKILL_1);
  return kSkill && kSkill->Reaches(kFrom, kFoe);
}

// Who is held up on his way to it fights the others too. If it steps back from his blows, he sets out anew, but only
// when the next one is ready.
bool LC_UnitScanner_NearbyEnemy::_goesFor(const LC_Actor_Unit& kFoe, double& fSetOutTime) const {
  if (!_reaches(m_kOwnerUnit->Position(), kFoe)) return !m_kOwnerUnit->Movement()->IsHeldUp(fSetOutTime);
  fSetOutTime = _nextBlowTime();
  return true;
}

bool LC_UnitScanner_NearbyEnemy::HasFighterInReach() const {
  UnitList& kFound = Candidates::Fresh().m_kScanCacheList;
  const platform::Vec3 kHere = m_kOwnerUnit->Position();
  LC_ActorManager_Unit::Instance()->FastLockInCircle_NoGC(
    UT_Shape_Circle(kHere, _distance()), kFound, _group(/*bFoes=*/true), /*iLockMaxCount=*/1,
    [&](const LC_Actor_Unit& kUnit) {
      const bool bFights = !kUnit.Dead() && kUnit.GetSkill(LC_StateDefine::ST_SKILL_1);
      return &kUnit != m_kOwnerUnit && bFights && _strikes(kUnit.MoveMode()) && _accepts(kUnit) &&
             _reaches(kHere, kUnit);
    });
  return !kFound.empty();
}

void LC_UnitScanner_NearbyEnemy::UpdateScanner(double fCurrentTime) {
  LC_Actor_Unit* kPicked = _findTargetOrForget(m_uiManulTargetUnitID);
  if (kPicked && !_canGetAt(*kPicked)) kPicked = nullptr;
  if (kPicked && (_wasStoppedOnHisWay() || _mayTryAgain())) _setOutForManulUnit();

  // A hand-picked target stands alone, and waits for no interval.
  if (kPicked && _goesFor(*kPicked, m_fManulSetOutTime)) {
    for (const auto eList : {m_kLists.eGround, m_kLists.eAir, m_kLists.eCorpse})
      m_kUnitFilterMap->ClearUnitIDFromFilterMap(eList);
    _addUnit(*kPicked);
    return;
  }
  if (kPicked) m_kOwnerUnit->Movement()->PushOut();  // held up, as a shooter behind the front row
  if (!_beginScan(fCurrentTime)) return;

  // On the way to a main target, only those who stand in the way count.
  LC_Actor_Unit* kMainTarget = _findTargetOrForget(m_uiMainTargetUnitID);
  const bool bOnItsWay = kMainTarget && _canGetAt(*kMainTarget) && _goesFor(*kMainTarget, m_fMainSetOutTime);
  const float fRadius = bOnItsWay ? MAIN_TARGET_SCAN_DISTANCE : _distance();
  _scan(/*bFoes=*/true, fRadius, kPicked ? kPicked : kMainTarget);
}

// ---- Friends

LC_UnitScanner_NearbyFriend::LC_UnitScanner_NearbyFriend()
  : LC_UnitScanner_Nearby({FT_FRIEND_GROUND, FT_FRIEND_AIR, FT_FRIEND_CORPSE}) {}

void LC_UnitScanner_NearbyFriend::UpdateScanner(double fCurrentTime) {
  if (!_beginScan(fCurrentTime)) return;
  _scan(/*bFoes=*/false, _distance(), nullptr);
}

// ---- Corpses

bool LC_UnitScanner_NearbyCorpse::_isFull() const {
  return _count(FT_ENEMY_CORPSE) + _count(FT_FRIEND_CORPSE) >= m_iMaxCorpseUnitScanCount;
}

bool LC_UnitScanner_NearbyCorpse::_needScan(double fCurrentTime) const {
  return LC_UnitScanner_Base::_needScan(fCurrentTime) && !_isFull();
}

void LC_UnitScanner_NearbyCorpse::UpdateScanner(double fCurrentTime) {
  if (!_beginScan(fCurrentTime)) return;
  Candidates& kFound = Candidates::Fresh();
  const UT_Shape_Circle kScanCircle(m_kOwnerUnit->Position(), m_fMaxScanDistance + m_fAdditionScanDistance);
  for (const FactionGroupType eGroup : {FGT_FRIEND, FGT_ENEMY})
    LC_ActorManager_Unit::Instance()->FastLockInCircle_NoGC(kScanCircle, kFound.m_kScanCacheList, eGroup,
                                                            m_iMaxCorpseUnitScanCount, &LC_Actor_Unit::Dead);
  kFound.SortByDistance(kScanCircle.kCenter, /*fAsNear=*/0);

  for (const LC_Actor_Unit* kCorpse : kFound.m_kScanCacheList) {
    if (_isFull()) return;
    const bool bFriend = CheckFactionFriendShip(m_kOwnerUnit->FactionType(), kCorpse->FactionType());
    if (kCorpse->CanUseCorpse() && (bFriend ? m_bScanFriendCorpse : m_bScanEnemyCorpse))
      m_kUnitFilterMap->AddUnitIDToFilterMap(bFriend ? FT_FRIEND_CORPSE : FT_ENEMY_CORPSE, kCorpse->m_uiID);
  }
}

// ---- By tag

bool LC_UnitScanner_Debug::_needScan(double fCurrentTime) const {
  return LC_UnitScanner_Base::_needScan(fCurrentTime) && _count(FT_ENEMY_GROUND) == 0;
}

void LC_UnitScanner_Debug::UpdateScanner(double fCurrentTime) {
  if (!_beginScan(fCurrentTime)) return;
  for (const platform::SceneObject* kObject : platform::findTagged(m_kDebugUnitTag)) {
    const LC_Actor_Unit* kUnit = kObject->find<LC_Actor_Unit>();
    if (kUnit && !kUnit->Dead()) m_kUnitFilterMap->AddUnitIDToFilterMap(FT_ENEMY_GROUND, kUnit->m_uiID);
  }
}

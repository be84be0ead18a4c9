#include "battle/units/registry/unit_registry.h"

#include "battle/units/actor/actor.h"
#include "battle/units/input/unit_selector.h"
#include "core/debug/debug.h"
#include "core/helpers/limits.h"
#include "core/helpers/manager.h"
#include "core/pools/prefab_pool_manager.h"
#include "core/scripts/lua_helper.h"
#include "core/shared/semaphore.h"
#include "core/tables/game_data.h"
#include "platform/ground/description/class_registration.h"
#include "presentation/models/visible.h"

#include <algorithm>

// Scripts hand the queries a list and a circle of their own.
namespace LA_Helper {
static auto CreateHostUnitList() { return std::make_shared<LA_HostList<LC_Actor_Unit*>>(); }
}  // namespace LA_Helper

PLATFORM_CLASS(LC_ActorManager_Unit)
PLATFORM_CLASS(LA_HostList<LC_Actor_Unit*>)
PLATFORM_CLASS(UT_ShapeBase)
PLATFORM_CLASS(UT_Shape_Circle)
PLATFORM_FUNCTIONS(LA_Helper, CreateHostUnitList)

using namespace LC_Helper;

namespace {

constexpr float TICK_INTERVAL = 0.1f;

// The place of a faction group's units in a cell; none for what is no group.
std::optional<size_t> FindGroupIndex(FactionGroupType eGroup) {
  if (eGroup == FGT_FRIEND) return 0;
  if (eGroup == FGT_ENEMY) return 1;
  if (eGroup == FGT_NEUTRAL) return 2;
  GS_Debug::LogError("Can't Find Unit Map :", static_cast<int>(eGroup));
  return std::nullopt;
}

UT_Shape_Circle BodyCircle(const LC_Actor_Unit& kUnit) { return {kUnit.Position(), kUnit.Radius()}; }

auto Matching(UnitCondition kCondition, bool bIncludeCorpse) {
  return [=](const LC_Actor_Unit* kUnit) {
    return (bIncludeCorpse || !kUnit->Dead()) &&
           kCondition.Matches(kUnit->m_iUnitTypeID, kUnit->FactionType(), kUnit->TagType());
  };
}

}  // namespace

bool UnitCondition::Matches(int iOtherTypeID, int iOtherFactionType, int iOtherTagType) const {
  const auto fits = [](int iWanted, int iValue) { return iWanted <= 0 || iWanted == iValue; };
  return fits(iUnitTypeID, iOtherTypeID) && fits(iFactionType, iOtherFactionType) &&
         fits(iFactionGroupType, GetFactionGroupType(iOtherFactionType)) && fits(iTagType, iOtherTagType);
}

// ---- Start and end

LC_ActorManager_Unit* LC_ActorManager_Unit::Instance() { return TheManager<LC_ActorManager_Unit>(); }

LC_ActorManager_Unit::~LC_ActorManager_Unit() { UnInit(); }

void LC_ActorManager_Unit::Init() {
  _reset();
  _initGrid();
}

void LC_ActorManager_Unit::AsyncInit() {
  _reset();
  m_kInitWork = platform::inBackground([this] { _initGrid(); });
}

void LC_ActorManager_Unit::UnInit() {
  if (m_kInitWork) m_kInitWork->wait();
  m_kInitWork.reset();
}

void LC_ActorManager_Unit::_reset() {
  if (m_kInitWork) m_kInitWork->wait();
  if (!m_kUnitList.empty()) DestroyAllUnit();
  m_kUnitFightTauntTimeMap.clear();
  m_uiUnitID = ID_MIN_ACTOR_UNIT;
  m_kUnitMap.assign(ID_MAX_ACTOR_UNIT - ID_MIN_ACTOR_UNIT, nullptr);
  m_kTimer_Update.Init(TICK_INTERVAL);
  m_iLastUpdateMapIndex = 0;
}

void LC_ActorManager_Unit::_initGrid() { m_kGridEntryMap.assign(GRID_SIZE * GRID_SIZE, {}); }

// ---- The tick

// Whatever a visit does to the registry, nobody is visited who has gone or was not there at the beginning.
template<class Visit> void LC_ActorManager_Unit::_forEachStillRegistered(Visit visit) {
  m_kUnit_CacheMap.clear();
  for (const LC_Actor_Unit* kUnit : m_kUnitList) m_kUnit_CacheMap.push_back(kUnit->m_uiID);
  for (const uint32_t uiUnitID : m_kUnit_CacheMap)
    if (LC_Actor_Unit* kUnit = FindUnit(uiUnitID)) visit(*kUnit);
}

void LC_ActorManager_Unit::Update() {
  if (!m_kTimer_Update.IsExpire()) return;
  const double fNow = UT_TimeManager::ProcessTime();
  _forEachStillRegistered([&](LC_Actor_Unit& kUnit) {
    ManulComputeUnitGrid(kUnit);
    if (kUnit.CanDeleteCorpse(fNow)) DestroyUnit(kUnit.m_uiID);
  });
  _forEachStillRegistered([&](LC_Actor_Unit& kUnit) {
    if (kUnit.m_uiID % BUCKET_COUNT != m_iLastUpdateMapIndex) return;
    const RD_VisibleBase* kVisible = kUnit.GetVisibleData();
    kUnit.SetInView(kVisible && kVisible->InView());
    kUnit.UpdateLogic();
  });
  m_iLastUpdateMapIndex = (m_iLastUpdateMapIndex + 1) % BUCKET_COUNT;
}

// ---- Coming and going

LC_Actor_Unit* LC_ActorManager_Unit::AllocUnitObject(int iUnitTypeID) {
  const auto* kRow = Tables().m_kCSVUnitConfig.NeedEntry(iUnitTypeID, "Can't Find Unit Config ");
  if (!kRow) return nullptr;
  UT_PrefabPoolManager& kPools = *UT_PrefabPoolManager::Instance();
  platform::SceneObject* kObject = kPools.Alloc(PT_UNIT, kRow->_kResPath);
  if (!kObject) {
    GS_Debug::LogError("Can't Load Unit ", iUnitTypeID);
    return nullptr;
  }
  LC_Actor_Unit* kUnit = kObject->find<LC_Actor_Unit>();
  if (kUnit && kUnit->HasBody()) return kUnit;
  GS_Debug::LogError("Unit have error script ", iUnitTypeID);
  kPools.Dealloc(PT_UNIT, kObject);
  return nullptr;
}

// After the wrap, an old unit may still hold the next one.
uint32_t LC_ActorManager_Unit::_nextUnitID() {
  do {
    if (++m_uiUnitID >= ID_MAX_ACTOR_UNIT) m_uiUnitID = ID_MIN_ACTOR_UNIT;
  } while (FindUnit(m_uiUnitID));
  return m_uiUnitID;
}

LC_Actor_Unit* LC_ActorManager_Unit::CreateUnit(int iUnitTypeID, FactionType eFactionType, UnitTagType eUnitTagType) {
  const uint32_t uiUnitID = _nextUnitID();
  LC_Actor_Unit* kUnit = AllocUnitObject(iUnitTypeID);
  if (!kUnit) return nullptr;
  kUnit->m_uiID = uiUnitID;
  kUnit->m_iUnitTypeID = iUnitTypeID;
  kUnit->Init();
  kUnit->InitLogicData();
  kUnit->SetFactionType(eFactionType);
  kUnit->SetTagType(eUnitTagType);

  _changeUnitGrid(*kUnit, 0);
  m_kUnitMap[uiUnitID - ID_MIN_ACTOR_UNIT] = kUnit;
  m_kUnitList.push_back(kUnit);
  return kUnit;
}

void LC_ActorManager_Unit::DestroyUnit(uint32_t uiUnitID) {
  LC_Actor_Unit* kUnit = FindUnit(uiUnitID);
  if (!kUnit) return;
  _unregisterUnit(*kUnit);
  _releaseUnit(*kUnit);
}

void LC_ActorManager_Unit::DestroyAllUnit() {
  while (!m_kUnitList.empty()) DestroyUnit(m_kUnitList.front()->m_uiID);
  m_kUnitFightTauntTimeMap.clear();
  if (LC_UnitSelector* kSelector = LC_UnitSelector::Instance()) kSelector->CancelAimingAndHold();
}

void LC_ActorManager_Unit::_unregisterUnit(LC_Actor_Unit& kUnit) {
  _changeUnitGrid(kUnit, -1);
  m_kUnitMap[kUnit.m_uiID - ID_MIN_ACTOR_UNIT] = nullptr;
  std::erase(m_kUnitList, &kUnit);
}

void LC_ActorManager_Unit::_releaseUnit(LC_Actor_Unit& kUnit) {
  kUnit.DisableFOWRevealer();
  kUnit.ClearAllBuff();
  kUnit.DestroyBuffTitleUI();
  LC_SemaphoreManager::Instance()->ForgetSemaphore(
    {LC_SemaphoreManager::ST_UNIT_BUFFMAP_CONTENT, static_cast<int>(kUnit.m_uiID)});
  kUnit.UnInitVisibleData();
  UT_PrefabPoolManager::Instance()->Dealloc(PT_UNIT, &kUnit.object());
}

double LC_ActorManager_Unit::GetUnitFightTauntTime(int iUnitTypeID) const {
  const auto kFound = m_kUnitFightTauntTimeMap.find(iUnitTypeID);
  return kFound == m_kUnitFightTauntTimeMap.end() ? 0 : kFound->second;
}

// ---- The grid

// Cut toward zero: the middle column and the middle row are two units wide.
LC_ActorManager_Unit::GridIndex LC_ActorManager_Unit::_computeGridIndex(platform::Vec3 kPosition) {
  GridIndex kCell;
  kCell.x = LimitedSum(platform::cut<int>(kPosition.x), GRID_SIZE / 2);
  kCell.y = LimitedSum(platform::cut<int>(kPosition.z), GRID_SIZE / 2);
  if (kCell.x < 0 || kCell.x >= GRID_SIZE) GS_Debug::LogError("Grid Compute Error ", kCell.x);
  else if (kCell.y < 0 || kCell.y >= GRID_SIZE) GS_Debug::LogError("Grid Compute Error ", kCell.y);
  else kCell.index = kCell.x + GRID_SIZE * kCell.y;
  return kCell;
}

void LC_ActorManager_Unit::ManulComputeUnitGrid(LC_Actor_Unit& kUnit) {
  const int iGridIndex = _computeGridIndex(kUnit.Position()).index;
  if (iGridIndex >= 0) _changeUnitGrid(kUnit, iGridIndex);
}

void LC_ActorManager_Unit::_changeUnitGrid(LC_Actor_Unit& kUnit, int iGridIndex) {
  if (iGridIndex == kUnit.m_iGridIndex) return;
  if (kUnit.m_iGridIndex >= 0) _unregisterFromCell(kUnit, kUnit.m_iGridIndex);
  if (iGridIndex >= 0) _registerInCell(kUnit, iGridIndex);
  kUnit.m_iGridIndex = iGridIndex;
}

// The link that leads to the unit, or else the one at the end of its group's chain. None without a group.
LC_Actor_Unit** LC_ActorManager_Unit::_findLink(const LC_Actor_Unit& kUnit, int iGridIndex) {
  const std::optional<size_t> iGroup = FindGroupIndex(GetFactionGroupType(kUnit.FactionType()));
  if (!iGroup) return nullptr;
  LC_Actor_Unit** kLink = &m_kGridEntryMap[iGridIndex].m_kFirstUnits[*iGroup];
  while (*kLink && *kLink != &kUnit) kLink = &(*kLink)->m_kNextInCell;
  return kLink;
}

void LC_ActorManager_Unit::_registerInCell(LC_Actor_Unit& kUnit, int iGridIndex) {
  LC_Actor_Unit** kLink = _findLink(kUnit, iGridIndex);
  if (!kLink) GS_Debug::LogError("Can't Register Unit :", kUnit.m_uiID);
  else if (*kLink) GS_Debug::LogError("Duplicate Register Unit Faction ", kUnit.m_uiID, " ", iGridIndex);
  else *kLink = &kUnit;
}

void LC_ActorManager_Unit::_unregisterFromCell(LC_Actor_Unit& kUnit, int iGridIndex) {
  LC_Actor_Unit** kLink = _findLink(kUnit, iGridIndex);
  if (!kLink) GS_Debug::LogError("Can't UnRegister Unit :", kUnit.m_uiID);
  else if (!*kLink) GS_Debug::LogError("Can't find Unit Faction Register info", kUnit.m_uiID, " ", iGridIndex);
  else *kLink = std::exchange(kUnit.m_kNextInCell, nullptr);
}

// ---- Queries

LC_Actor_Unit* FindLivingUnit(uint32_t uiUnitID) {
  LC_Actor_Unit* kUnit = LC_ActorManager_Unit::Instance()->FindUnit(uiUnitID);
  return kUnit && !kUnit->Dead() ? kUnit : nullptr;
}

bool LC_ActorManager_Unit::HaveUnitByCondition(int iUnitTypeID, int iFactionType, int iFactionGroupType, int iTagType,
                                               bool bIncludeCorpse) const {
  const auto matches = Matching({iUnitTypeID, iFactionType, iFactionGroupType, iTagType}, bIncludeCorpse);
  return std::ranges::any_of(m_kUnitList, matches);
}

int LC_ActorManager_Unit::GetUnitsCountByCondition(int iUnitTypeID, int iFactionType, int iFactionGroupType,
                                                   int iTagType, bool bIncludeCorpse) const {
  const auto matches = Matching({iUnitTypeID, iFactionType, iFactionGroupType, iTagType}, bIncludeCorpse);
  return static_cast<int>(std::ranges::count_if(m_kUnitList, matches));
}

void LC_ActorManager_Unit::GetUnitsByCondition(UnitList& kResult, int iUnitTypeID, int iFactionType,
                                               int iFactionGroupType, int iTagType, bool bIncludeCorpse) const {
  const auto matches = Matching({iUnitTypeID, iFactionType, iFactionGroupType, iTagType}, bIncludeCorpse);
  kResult.clear();
  std::ranges::copy_if(m_kUnitList, std::back_inserter(kResult), matches);
}

void LC_ActorManager_Unit::LockInShape_NoGC(const UT_ShapeBase& kShape, UnitList& kResult) const {
  for (LC_Actor_Unit* kUnit : m_kUnitList)
    if (UT_Math::TestShapeCollision(kShape, BodyCircle(*kUnit))) kResult.push_back(kUnit);
}

void LC_ActorManager_Unit::LockInShape_NoGC(const UT_ShapeBase& kShape, UnitList& kResult,
                                            FactionGroupType eFactionGroupType, int iLockMaxCount,
                                            const FastLockInShapeValidator& kValidator) const {
  for (LC_Actor_Unit* kUnit : m_kUnitList) {
    if (kValidator && !kValidator(*kUnit)) continue;
    if (!IsInFactionGroup(kUnit->FactionType(), eFactionGroupType)) continue;
    if (!UT_Math::TestShapeCollision(kShape, BodyCircle(*kUnit))) continue;
    kResult.push_back(kUnit);
    if (std::ssize(kResult) >= iLockMaxCount) return;
  }
}

void LC_ActorManager_Unit::FastLockInCircle_NoGC(const UT_Shape_Circle& kShape, UnitList& kResult,
                                                 FactionGroupType eFactionGroupType, int iLockMaxCount,
                                                 const FastLockInShapeValidator& kValidator) const {
  const GridIndex kCentre = _computeGridIndex(kShape.kCenter);
  if (kCentre.index < 0) return GS_Debug::LogError("Lock Error");
  const std::optional<size_t> iGroup = FindGroupIndex(eFactionGroupType);
  if (!iGroup) return GS_Debug::LogError("Can't Lock unit");

  // A square of cells around the centre, as far as the grid goes.
  const int iReach = std::clamp(platform::cut<int>(kShape.fRadius + 0.5f), -1, GRID_SIZE);
  const int iWest = std::max(kCentre.x - iReach, 0), iEast = std::min(kCentre.x + iReach, GRID_SIZE - 1);
  const int iSouth = std::max(kCentre.y - iReach, 0), iNorth = std::min(kCentre.y + iReach, GRID_SIZE - 1);
  for (int x = iWest; x <= iEast; ++x)
    for (int y = iSouth; y <= iNorth; ++y) {
      const GridEntry& kCell = m_kGridEntryMap[x + GRID_SIZE * y];
      for (LC_Actor_Unit* kUnit = kCell.m_kFirstUnits[*iGroup]; kUnit; kUnit = kUnit->m_kNextInCell) {
        if (!UT_Math::TestShapeCollision(kShape, BodyCircle(*kUnit))) continue;
        if (kValidator && !kValidator(*kUnit)) continue;
        kResult.push_back(kUnit);
        if (std::ssize(kResult) >= iLockMaxCount) return;
      }
    }
}

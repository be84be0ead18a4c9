/*
 * Brings units into a battle, either as one batch or as a set that is kept alive. At switch-on the
 * battle's configurations become entries, each with a unit type, a target count and a number still
 * outstanding. Timed supplies order a share of the outstanding units at the rally node, directly
 * or through the spawn queue, and a callback then prepares each unit that arrives. Entries are
 * shared with those callbacks, so a list may be rebuilt while units of the old one are still on
 * their way.
 */
#include "maps/objects/functions/spawn_functions.h"

#include "battle/units/actor/actor.h"
#include "battle/units/movement/movement.h"
#include "battle/units/registry/unit_registry.h"
#include "battle/units/registry/unit_spawn_manager.h"
#include "battle/units/scanning/scanners.h"
#include "core/helpers/lists.h"
#include "core/tables/game_data.h"
#include "platform/ground/description/class_registration.h"
#include "platform/motion/emitter.h"
#include "ui/battle/tips/object_tips.h"

#include <algorithm>

using namespace platform;

PLATFORM_CLASS(LC_MFOFunction_SpawnUnit)
PLATFORM_CLASS(LC_MFOFunction_SpawnUnit_Barracks)
PLATFORM_CLASS(LC_MFOFunction_SpawnUnit_Once)

namespace {

constexpr float SECONDS_BETWEEN_ROLL_CALLS = 30;
constexpr float GOAL_SCATTER = 0.3f;

int Scaled(int iValue, float fScale) { return cut<int>(static_cast<float>(iValue) * fScale); }

}  // namespace

// The rank is taken over as it is and only the attribute rate is scaled: a rate of 100 with a
// scale of 1.5 gives 150.
LC_Helper::UnitSpawnConfig MakeUnitSpawnConfig(const LC_MapLogic_FightBase::SpawnConfigDataEntry& kConfig,
                                               float fRateScale, LC_Helper::FactionType eFactionType,
                                               LC_Helper::UnitTagType eTagType) {
  return {.m_eAttributeMode = LC_Helper::UnitSpawnConfig::AM_MANUL_RANK_AND_ATTRIBUTERATE,
          .m_iManul_AttributeRank = kConfig.m_iConfig_UnitAttributeRank,
          .m_iManul_AttributeRate = Scaled(kConfig.m_iConfig_UnitAttributeRate, fRateScale),
          .m_eFactionType = eFactionType,
          .m_eTagType = eTagType};
}

void LC_MFOFunction_SpawnUnit::ReUse(LC_MFO* kMFO) {
  LC_MFOFunction::ReUse(kMFO);
  _resetSupply();
  if (m_kNativeGfx_SpawnUnit) m_kNativeGfx_SpawnUnit->stop();
}

void LC_MFOFunction_SpawnUnit::InitFunction() {
  LC_MFOFunction::InitFunction();
  _resetSupply();
}

// Dropping the list doesn't destroy entries that a waiting callback still holds. The interval is
// read from the configuration again.
void LC_MFOFunction_SpawnUnit::_resetSupply() {
  m_kUnitSpwanEntryList.clear();
  m_kTimer_Supply.Init(static_cast<float>(m_iConfig_CD_Supply));
}

// The entries stay but nothing is outstanding any more. If a new unit's event switches the
// function off in the middle of a supply, the entries after it bring nothing.
void LC_MFOFunction_SpawnUnit::_switchOffFunction() {
  LC_MFOFunction::_switchOffFunction();
  for (const EntryRef& kEntry : m_kUnitSpwanEntryList) kEntry->m_iNeedSupplyUnitCount = 0;
}

// Starts from an empty list, so after a failure it holds just the entries built before the failing
// type.
void LC_MFOFunction_SpawnUnit::_initSpawnConfig() {
  m_kUnitSpwanEntryList.clear();
  LC_MapLogic_FightBase* kMapLogic = _getCurrentMapLogic();
  // The owner is required because an entry without a fixed faction takes the owner's current one.
  if (!kMapLogic || !_has(m_kMFO, "owner") || !_has(m_kConfig_RallyNode, "rally node")) return;
  for (const auto eSpawnConfigType : m_kConfig_SpawnConfigTypeList) {
    const auto kConfig = kMapLogic->GetSpawnConfigDataEntry(eSpawnConfigType, /*bCreate=*/false);
    if (!kConfig) return GS_Debug::LogError("Can't find unit spawn config data in maplogic");
    EntryRef kEntry = _makeEntry(*kConfig);
    if (!kEntry) return;
    m_kUnitSpwanEntryList.push_back(std::move(kEntry));
  }
}

// Fixed settings replace single values of the configuration, while rank and attribute rate still
// come from it. Null means that the entry can't be built.
LC_MFOFunction_SpawnUnit::EntryRef LC_MFOFunction_SpawnUnit::_makeEntry(
  const LC_MapLogic_FightBase::SpawnConfigDataEntry& kConfig) const {
  // An empty type list matters only when the type has to be drawn from it.
  if (!m_bConfig_UseFixUnitTypeID && kConfig.m_kConfig_UnitTypeIDList.empty()) {
    GS_Debug::LogError("unit spawn config data error");
    return nullptr;
  }
  const int iUnitTypeID =
    m_bConfig_UseFixUnitTypeID ? m_iConfig_FixUnitTypeID : UT_Helper::RandomPick(kConfig.m_kConfig_UnitTypeIDList);
  // The percentage applies to the configured count and not to a fixed one.
  int iUnitCount = m_bConfig_UseFixUnitCount ? m_iConfig_FixUnitCount
                                             : Scaled(kConfig.m_iConfig_UnitCount, m_fConfig_UnitCountPercent);
  if (m_bConfig_UseUnitCapacityRate) {
    const auto* kRow = Tables().m_kCSVUnitConfig.NeedEntry(iUnitTypeID, "Can't find unit config ");
    if (!kRow) return nullptr;
    // The capacity rate applies to fixed counts as well. A count of 20 at 0.5 percent scale gives
    // 10, and a capacity rate of 0.5 makes that 5; a rate of 0 still leaves 1.
    iUnitCount = std::max(1, Scaled(iUnitCount, kRow->_fCapacityRate));
  }
  const auto eFactionType = m_bConfig_UseFixFactionType ? m_eConfig_FixFactionType : m_kMFO->CurrentFactionType();

  auto kEntry = std::make_shared<UnitSpawnEntry>();
  kEntry->m_iDynamic_UnitTypeID = iUnitTypeID;
  kEntry->m_iDynamic_MaintainUnitCount = iUnitCount;
  // Shared, because every queued task of this entry is given the same configuration object.
  kEntry->m_kUnitSpawnConfig = std::make_shared<LC_Helper::UnitSpawnConfig>(
    MakeUnitSpawnConfig(kConfig, m_fConfig_UnitAttributeRateScale, eFactionType, m_eConfig_UnitTagType));
  return kEntry;
}

// By index: a new unit's event may come back here and rebuild the list.
void LC_MFOFunction_SpawnUnit::_supply() {
  for (size_t i = 0; i < m_kUnitSpwanEntryList.size(); ++i) {
    // A copy of the pointer, so the entry outlives a rebuild of the list during the spawn.
    const EntryRef kEntry = m_kUnitSpwanEntryList[i];
    const int iOutstanding = kEntry->m_iNeedSupplyUnitCount;
    // With 8 outstanding and a throttle of 0.5, the supplies bring 4, 2, 1 and 1. Without the
    // minimum of 1 a small share could be cut to nothing and the rest would never come.
    if (iOutstanding > 0) _spawn_Units(kEntry, std::max(1, Scaled(iOutstanding, m_fConfig_UnitSpawnThrottle)));
  }
}

// Orders units at the rally node's present position. The subclass may lower the count first, and a
// result below 1 orders nothing.
void LC_MFOFunction_SpawnUnit::_spawn_Units(const EntryRef& kEntry, int iUnitCount) {
  iUnitCount = _allowedCount(iUnitCount);
  if (iUnitCount < 1 || !m_kConfig_RallyNode) return;
  const Vec3 kPoint = m_kConfig_RallyNode->worldPosition();
  // May run long after this call when the unit comes from the queue. It therefore holds the entry
  // itself, and tests the function and the unit before using them.
  const auto Arrived = [kSelf = Ref<LC_MFOFunction_SpawnUnit>(this), kEntry](LC_Actor_Unit* kUnit) {
    if (kSelf && kUnit) kSelf->_callback_SpawnUnit(*kEntry, *kUnit);
  };
  const int iUnitTypeID = kEntry->m_iDynamic_UnitTypeID;
  // Units are ordered singly, so the callback gets one unit at a time on both paths.
  for (int i = 0; i < iUnitCount; ++i) {
    if (m_bConfig_AsyncSpawn)
      LC_UnitSpawnManager::Instance()->AddUnitSpawnTask(iUnitTypeID, kEntry->m_kUnitSpawnConfig, 1, kPoint, Arrived);
    else Arrived(LC_Helper::SpawnUnit(iUnitTypeID, *kEntry->m_kUnitSpawnConfig, kPoint));
  }
  // Subtracts what was ordered, not what has arrived. Units held back by the cap stay outstanding:
  // of 5 with room for 3, 2 remain for a later supply.
  kEntry->m_iNeedSupplyUnitCount -= iUnitCount;
  if (m_kNativeGfx_SpawnUnit) m_kNativeGfx_SpawnUnit->play();
}

void LC_MFOFunction_SpawnUnit::_callback_SpawnUnit(UnitSpawnEntry&, LC_Actor_Unit& kUnit) {
  if (m_fConfig_UnitAdditionScanDistance > 0)
    for (LC_UnitScanner_Base* kScanner : kUnit.GetUnitScannerList())
      kScanner->SetAdditionScanDistance(m_fConfig_UnitAdditionScanDistance);
  if (!m_kConfig_MoveNode || !kUnit.Movement()) return;
  // Spreads the goals a little so that units don't all head for one exact point. The height is
  // left out, which keeps the goal level with the node.
  const Vec3 kScatter = gameRandom().inBall() * GOAL_SCATTER;
  kUnit.Movement()->SetTargetLocation(m_kConfig_MoveNode->worldPosition() + Vec3{kScatter.x, 0, kScatter.z});
}

// ---- Barracks

std::string LC_MFOFunction_SpawnUnit_Barracks::Descript() const {
  return "刷怪  <color=yellow>刷出Units。并定期补充</color>";
}

void LC_MFOFunction_SpawnUnit_Barracks::ReUse(LC_MFO* kMFO) {
  LC_MFOFunction_SpawnUnit::ReUse(kMFO);
  m_kTimer_CheckSupply.Init(SECONDS_BETWEEN_ROLL_CALLS);
  if (m_kUICom_Tip) m_kUICom_Tip->Hide();
}

void LC_MFOFunction_SpawnUnit_Barracks::InitFunction() {
  LC_MFOFunction_SpawnUnit::InitFunction();
  m_kTimer_CheckSupply.Init(SECONDS_BETWEEN_ROLL_CALLS);
}

// The count comes before the supply, so a supply works with fresh numbers. The tip shows the timer
// only while the trigger is on and units are outstanding, otherwise 0.
void LC_MFOFunction_SpawnUnit_Barracks::UpdateFunction() {
  LC_MFOFunction::UpdateFunction();
  if (!m_bIsSwitchOn) return;
  if (m_kTimer_CheckSupply.IsExpire()) _updateLiveUnitIDList();
  if (m_kTimer_Supply.IsExpire()) _supply();
  if (m_kUICom_Tip) m_kUICom_Tip->SetData(m_bIsTriggerOn && _needSupply() ? m_kTimer_Supply.GetUnExpirePercent() : 0);
}

// New entries know no living units, so the count marks the full set as outstanding and restarts
// the supply timer. Units of an earlier switch-on are no longer counted.
void LC_MFOFunction_SpawnUnit_Barracks::_switchOnFunction() {
  LC_MFOFunction::_switchOnFunction();
  _initSpawnConfig();
  _updateLiveUnitIDList();
  m_kTimer_CheckSupply.Reset();  // else the first count may miss units that still wait in the queue
  if (m_kUICom_Tip) m_kUICom_Tip->Show();
}

void LC_MFOFunction_SpawnUnit_Barracks::_switchOffFunction() {
  LC_MFOFunction_SpawnUnit::_switchOffFunction();
  if (m_kUICom_Tip) m_kUICom_Tip->Hide();
}

// A refill comes one whole supply interval after the loss was noticed.
void LC_MFOFunction_SpawnUnit_Barracks::_updateLiveUnitIDList() {
  for (const EntryRef& kEntry : m_kUnitSpwanEntryList) {
    // The dead must go first, since the size of the list is taken as the number alive.
    std::erase_if(kEntry->m_kLiveUnitIDList, [](uint32_t uiUnitID) { return !FindLivingUnit(uiUnitID); });
    const bool bWasFull = kEntry->m_iNeedSupplyUnitCount < 1;
    const int iLiving = static_cast<int>(kEntry->m_kLiveUnitIDList.size());
    // With 5 to maintain and 3 alive, 2 are outstanding. More living units than wanted count as
    // none missing.
    kEntry->m_iNeedSupplyUnitCount = std::max(0, kEntry->m_iDynamic_MaintainUnitCount - iLiving);
    // Only the first loss restarts the timer. If later ones did too, steady losses could put off
    // the refill again and again.
    if (bWasFull && kEntry->m_iNeedSupplyUnitCount > 0) m_kTimer_Supply.Reset();
  }
}

bool LC_MFOFunction_SpawnUnit_Barracks::_needSupply() const {
  return std::ranges::any_of(m_kUnitSpwanEntryList,
                             [](const EntryRef& kEntry) { return kEntry->m_iNeedSupplyUnitCount > 0; });
}

// Keeps the battle within its unit limit. The result can be zero or negative, which the caller
// takes as no room.
int LC_MFOFunction_SpawnUnit_Barracks::_allowedCount(int iUnitCount) const {
  return std::min(iUnitCount, LC_Helper::MAX_UNIT_COUNT_IN_FIGHT - LC_Helper::GetAllAliveUnitCount());
}

// The unit is noted in the entry that ordered it, so a late arrival from an old set doesn't count
// towards the new one.
void LC_MFOFunction_SpawnUnit_Barracks::_callback_SpawnUnit(UnitSpawnEntry& kEntry, LC_Actor_Unit& kUnit) {
  kEntry.m_kLiveUnitIDList.push_back(kUnit.m_uiID);
  LC_MFOFunction_SpawnUnit::_callback_SpawnUnit(kEntry, kUnit);
}

// ---- One batch

std::string LC_MFOFunction_SpawnUnit_Once::Descript() const { return "刷怪  <color=yellow>刷出一批Unit</color>"; }

// Supplies go on until the batch is used up; after that they find nothing outstanding.
void LC_MFOFunction_SpawnUnit_Once::UpdateFunction() {
  LC_MFOFunction::UpdateFunction();
  if (m_bIsSwitchOn && m_kTimer_Supply.IsExpire()) _supply();
}

void LC_MFOFunction_SpawnUnit_Once::DoFunctionOnce() {
  _orderBatch();
  // Goes through a copy of the list, because an arriving unit's event may rebuild it. Neither
  // throttle nor timer applies here.
  for (const EntryRef& kEntry : std::vector(m_kUnitSpwanEntryList))
    _spawn_Units(kEntry, kEntry->m_iNeedSupplyUnitCount);
}

void LC_MFOFunction_SpawnUnit_Once::_switchOnFunction() {
  LC_MFOFunction::_switchOnFunction();
  _orderBatch();
}

// Orders the batch anew from the configurations; what was left of an earlier one is dropped with
// its entries.
void LC_MFOFunction_SpawnUnit_Once::_orderBatch() {
  _initSpawnConfig();
  for (const EntryRef& kEntry : m_kUnitSpwanEntryList)
    kEntry->m_iNeedSupplyUnitCount = kEntry->m_iDynamic_MaintainUnitCount;
}

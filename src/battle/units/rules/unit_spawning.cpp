#include "battle/units/rules/unit_spawning.h"

#include "battle/units/actor/actor.h"
#include "battle/units/input/unit_selector.h"
#include "battle/units/movement/movement.h"
#include "battle/units/registry/unit_registry.h"
#include "battle/units/registry/unit_spawn_manager.h"
#include "core/debug/debug.h"
#include "core/device/performance_manager.h"
#include "core/pools/prefab_pool_manager.h"
#include "core/tables/game_data.h"
#include "maps/logic/battle_names.h"
#include "maps/scenes/scene_manager.h"
#include "platform/battlefield/behaviour_tree.h"
#include "platform/battlefield/path_grid.h"
#include "platform/battlefield/walking.h"
#include "platform/ground/basics/random.h"
#include "platform/ground/description/class_registration.h"
#include "platform/ground/system/singles.h"
#include "presentation/models/visible.h"

PLATFORM_CLASS(LC_Helper::UnitSpawnConfig)
PLATFORM_ENUM(LC_Helper::UnitSpawnConfig::AttributeMode)
PLATFORM_FUNCTIONS(LC_Helper, IsOpenGround, SpawnUnit, SpawnUnits, SwitchUnitAI, GetAllAliveUnitCount,
                   GetAllAliveUnitCountWithCondition)

using platform::Vec3;

namespace LC_Helper {

namespace {

constexpr float UNIT_SIGHT = 2;  // the VisionRange of its revealer

LC_Actor_Unit* CreateUnit(int iUnitTypeID, const UnitSpawnConfig& kConfig) {
  return LC_ActorManager_Unit::Instance()->CreateUnit(iUnitTypeID, kConfig.m_eFactionType, kConfig.m_eTagType);
}

void InitAttributes(LC_Actor_Unit& kUnit, const UnitSpawnConfig& kConfig) {
  switch (kConfig.m_eAttributeMode) {
    case UnitSpawnConfig::AM_NONE: return;
    case UnitSpawnConfig::AM_FROM_ASSETS: return kUnit.InitAttributeFromAssets();
    case UnitSpawnConfig::AM_MANUL_ATTRIBUTERATE:
      return kUnit.InitAttributeFromManulAttributeRate(kConfig.m_iManul_AttributeRate);
    case UnitSpawnConfig::AM_MANUL_RANK_AND_ATTRIBUTERATE:
      return kUnit.InitAttributeFromManulRankAndAttributeRate(kConfig.m_iManul_AttributeRank,
                                                              kConfig.m_iManul_AttributeRate);
  }
}

// A unit that has its attributes gets its look and its place, is born, and is made known.
void BringOntoField(LC_Actor_Unit& kUnit, const UnitSpawnConfig& kConfig, Vec3 kPoint) {
  kUnit.FullHP();
  kUnit.InitVisibleData();
  kUnit.CreateBuffTitleUI();

  LC_Movement_Base& kMovement = *kUnit.Movement();
  kMovement.SetCurrentLocation(kPoint);
  kMovement.Stop();
  kMovement.EnablePathFinding(true);
  kUnit.StartBorn();
  kUnit.SetLifeTime(kConfig.m_fLifeTime);
  LC_ActorManager_Unit::Instance()->ManulComputeUnitGrid(kUnit);

  SwitchUnitAI(kUnit, /*bOpen=*/true);
  UT_PerformanceManager::Instance()->ApplyGraphicSettingToUnit(kUnit);
  kUnit.EnableFOWRevealer(UNIT_SIGHT);

  LC_GameEvent kEvent(LC_GameEvent::ET_SPAWN_UNIT);
  TellSceneOfUnit(kEvent, kUnit);
  LC_UnitSelector* kSelector = LC_UnitSelector::Instance();
  if (kSelector && kUnit.FactionType() == FT_FRIEND_LOCAL) kSelector->OnSpawnUnit(kUnit);
}

Vec3 Near(Vec3 kPoint) {
  const Vec3 kOffset = platform::gameRandom().inBall();
  return kPoint + Vec3{kOffset.x, 0, kOffset.z};
}

}  // namespace

bool IsOpenGround(Vec3 kPoint, float fRadius) {
  const platform::PathGrid* kGrid = platform::single<platform::Walking>().grid;
  return !kGrid || !kGrid->closed(kPoint, UMM_GROUND, fRadius);
}

LC_Actor_Unit* SpawnUnit(int iUnitTypeID, const UnitSpawnConfig& kSpawnConfig, Vec3 kSpawnPoint) {
  LC_Actor_Unit* kUnit = CreateUnit(iUnitTypeID, kSpawnConfig);
  if (!kUnit) return nullptr;
  InitAttributes(*kUnit, kSpawnConfig);
  BringOntoField(*kUnit, kSpawnConfig, kSpawnPoint);
  return kUnit;
}

std::vector<uint32_t> SpawnUnits(int iUnitTypeID, const UnitSpawnConfig& kSpawnConfig, int iUnitCount,
                                 Vec3 kSpawnPoint) {
  if (iUnitCount <= 0) return {};
  const LC_Actor_Unit* kFirst = SpawnUnit(iUnitTypeID, kSpawnConfig, Near(kSpawnPoint));
  if (!kFirst) return {};
  std::vector<uint32_t> kUnitIDs{kFirst->m_uiID};
  for (int i = 1; i < iUnitCount; ++i) {
    const Vec3 kPoint = Near(kSpawnPoint);
    LC_Actor_Unit* kUnit = CreateUnit(iUnitTypeID, kSpawnConfig);
    if (!kUnit) continue;
    kUnit->InitAttributeFromOtherUnit(*kFirst);
    BringOntoField(*kUnit, kSpawnConfig, kPoint);
    kUnitIDs.push_back(kUnit->m_uiID);
  }
  return kUnitIDs;
}

void SwitchUnitAI(LC_Actor_Unit& kUnit, bool bOpen) {
  if (platform::TreeRunner* kRunner = kUnit.AIRunner()) kRunner->enable(bOpen);
}

void TellSceneOfUnit(LC_GameEvent& kEvent, const LC_Actor_Unit& kUnit) {
  UT_GeneralTypeVariableMap& kValues = kEvent.VariableMap();
  kValues.SetInt(EventKey::UNIT_TYPE, kUnit.m_iUnitTypeID);
  kValues.SetInt(EventKey::UNIT_FACTION, kUnit.FactionType());
  kValues.SetInt(EventKey::UNIT_TAG, kUnit.TagType());
  kValues.SetUInt(EventKey::UNIT_ID, kUnit.m_uiID);
  if (LC_SceneManager* kScenes = LC_SceneManager::Instance()) kScenes->NotifyGameEvent(kEvent);
}

RD_VisibleBase* CreateUnitVisibleData(int iUnitTypeID, Vec3 /*kSpawnPoint*/) {
  LC_Actor_Unit* kUnit = LC_ActorManager_Unit::AllocUnitObject(iUnitTypeID);
  if (!kUnit) return nullptr;
  kUnit->Init();
  kUnit->InitVisibleData();

  // The model of a new unit is hidden, and so is its bar.
  RD_VisibleBase* kCopy = nullptr;
  if (const RD_VisibleBase* kVisible = kUnit->GetVisibleData()) {
    platform::SceneObject* kObject = platform::copyObject(kVisible->object());
    kObject->switchTo(true);
    kCopy = kObject->find<RD_VisibleBase>();
  } else {
    const auto* kRow = Tables().m_kCSVUnitConfig.GetEntryPtr(iUnitTypeID);
    GS_Debug::LogError("Unit Not Have VisibleData", kRow->_kResPath);
  }
  kUnit->UnInitVisibleData();
  UT_PrefabPoolManager::Instance()->Dealloc(PT_UNIT, &kUnit->object());
  return kCopy;
}

void DestroyUnitVisibleData(RD_VisibleBase* kVisibleData) {
  if (kVisibleData) platform::destroy(kVisibleData->object());
}

int GetAllAliveUnitCount() {
  return LC_ActorManager_Unit::Instance()->GetAllUnitsCount() +
         LC_UnitSpawnManager::Instance()->GetWaitSpawnUnitCount();
}

int GetAllAliveUnitCountWithCondition(int iCondition_UnitTypeID, int iCondition_UnitFactionType,
                                      int iCondition_UnitFactionGroupType, int iCondition_UnitTagType) {
  const int iOnField = LC_ActorManager_Unit::Instance()->GetUnitsCountByCondition(
    iCondition_UnitTypeID, iCondition_UnitFactionType, iCondition_UnitFactionGroupType, iCondition_UnitTagType,
    /*bIncludeCorpse=*/false);
  const int iWaiting = LC_UnitSpawnManager::Instance()->GetWaitSpawnUnitCountWithCondition(
    iCondition_UnitTypeID, iCondition_UnitFactionType, iCondition_UnitFactionGroupType, iCondition_UnitTagType);
  return iOnField + iWaiting;
}

}  // namespace LC_Helper

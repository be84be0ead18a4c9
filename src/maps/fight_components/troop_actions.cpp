/*
 * Puts units of the player's troop on the field in three modes and moves the camera to the spawn
 * centre. The whole-troop and six-types modes share one path: StartAction calls the virtual
 * _spawnFirstTroops, which hands each type to the spawn queue through _spawnPlayerUnitTroop. The
 * purchase mode skips the queue and makes its unit at once, because it has to know whether that
 * worked before it takes money. The troop records of the map logic tie it together: their state
 * decides which types may still come, and their recruit time holds back the next purchase.
 */
#include "maps/fight_components/troop_actions.h"

#include "battle/units/actor/actor.h"
#include "battle/units/movement/movement.h"
#include "battle/units/registry/unit_spawn_manager.h"
#include "battle/units/rules/unit_spawning.h"
#include "core/tables/game_data.h"
#include "maps/fight/challenges.h"
#include "maps/fight/unit_census.h"
#include "maps/logic/battle_names.h"
#include "maps/world/world_manager.h"
#include "platform/ground/description/class_registration.h"
#include "playerdata/records/asset_manager.h"
#include "presentation/camera/camera.h"
#include "presentation/render_helper.h"

#include <algorithm>

using namespace LC_Helper;
using platform::Vec3;
using Record = LC_TroopRecordEntry;

PLATFORM_CLASS(LC_FightAction_SpawnMyTroop)
PLATFORM_CLASS(LC_FightAction_SpawnMyTroop_Default)
PLATFORM_CLASS(LC_FightAction_SpawnMyTroop_ChallengeEndless)
PLATFORM_CLASS(LC_FightAction_SpawnMyTroop_ChallengePush)

namespace {

// Used both for queued and for bought units. NearestWithinReachOfTroop searches by the same
// faction and tag, so a change here has to be made there too.
constexpr UnitSpawnConfig OF_THE_TROOP{.m_eAttributeMode = UnitSpawnConfig::AM_FROM_ASSETS,
                                       .m_eFactionType = FT_FRIEND_LOCAL,
                                       .m_eTagType = UTT_UNIT_TROOP};
constexpr float SECONDS_OF_FLASH = 1;
constexpr int TYPES_AT_A_TIME = 6;
constexpr float SECONDS_BETWEEN_REFILLS = 1;

// In the middle of a parted troop may lie a hill from which nobody gets down.
Vec3 NearestWithinReachOfTroop(Vec3 kPosition) {
  UnitList kTroop;
  ListLivingUnits({.iFactionType = FT_FRIEND_LOCAL, .iTagType = UTT_UNIT_TROOP}, kTroop);
  // The first living ground unit stands for the whole troop, and its movement finds the nearest
  // point that it can reach. With no ground unit alive the position stays as it was asked for.
  const auto kWalker =
    std::ranges::find(kTroop, UMM_GROUND, [](const LC_Actor_Unit* kUnit) { return kUnit->MoveMode(); });
  return kWalker == kTroop.end() ? kPosition : (*kWalker)->Movement()->NearestReachable(kPosition);
}

}  // namespace

LC_Actor_Unit* SpawnBoughtUnit(int iUnitTypeID, Vec3 kPosition) {
  LC_Actor_Unit* kUnit = SpawnUnit(iUnitTypeID, OF_THE_TROOP, NearestWithinReachOfTroop(kPosition));
  if (kUnit) RD_Helper::ShowGfxAt("Fx_SpawnFriend", kUnit->Position(), SECONDS_OF_FLASH);
  return kUnit;
}

// Without a spawn centre, the place of the action's own object counts.
Vec3 LC_FightAction_SpawnMyTroop::_center() const {
  return (m_kSpawnCenter ? *m_kSpawnCenter : object()).worldPosition();
}

void LC_FightAction_SpawnMyTroop::StartAction() {
  if (RD_Camera* kCamera = LC_WorldManager::GameCamera()) kCamera->JumpTo(_center(), /*bSnap=*/true);
}

// ---- The whole troop

void LC_FightAction_SpawnMyTroop_Default::StartAction() {
  // A virtual call: the six-types mode starts through this same method and only replaces what is
  // spawned first.
  _spawnFirstTroops();
  LC_FightAction_SpawnMyTroop::StartAction();
}

void LC_FightAction_SpawnMyTroop_Default::_spawnFirstTroops() {
  std::vector<int> kTroop;
  Player().m_kAsset_Troop.GetAllTroopUnitTypeIDList(kTroop);
  int iTroopIndex = 0;
  // The index rises for each type, even one that then spawns nothing, so every type keeps its own
  // turn at the rally points.
  for (int iUnitTypeID : kTroop) _spawnPlayerUnitTroop(iUnitTypeID, iTroopIndex++);
}

void LC_FightAction_SpawnMyTroop_Default::_spawnPlayerUnitTroop(int iUnitTypeID, int iTroopIndex) {
  const auto kRecord = m_kMapLogic->GetTroopRecordEntry(iUnitTypeID);
  if (!kRecord) return;
  // Set before the units are queued, since _addTroopUnitCount refuses to count for a record that
  // isn't active. It also happens for a type with no units to send.
  m_kMapLogic->SetTroopRecordStateType(iUnitTypeID, Record::ST_ACTIVE);
  if (kRecord->m_iMaxCount < 1) return;
  const auto& kPoints = m_kPlayerTroopRallyPoints;
  // Types go round the points: with three of them, the type with index 4 takes point 1. The check
  // for an empty list also keeps the remainder from dividing by zero. An unset point falls back to
  // the centre.
  const platform::SceneObject* kPoint = kPoints.empty() ? nullptr : kPoints[iTroopIndex % kPoints.size()].get();
  LC_UnitSpawnManager::Instance()->AddUnitSpawnTask(iUnitTypeID, std::make_shared<UnitSpawnConfig>(OF_THE_TROOP),
                                                    kRecord->m_iMaxCount, kPoint ? kPoint->worldPosition() : _center());
}

// ---- Six types at a time

void LC_FightAction_SpawnMyTroop_ChallengeEndless::_spawnFirstTroops() {
  m_kTimer_Update.Init(SECONDS_BETWEEN_REFILLS);
  _fillFreeSlots();
}

void LC_FightAction_SpawnMyTroop_ChallengeEndless::UpdateAction() {
  if (m_kTimer_Update.IsExpire()) _fillFreeSlots();
}

void LC_FightAction_SpawnMyTroop_ChallengeEndless::_fillFreeSlots() {
  // With four types active, two slots are free. Spawning makes a type active at once, so the next
  // pass already counts it, even if its units still wait in the queue.
  const int iFreeSlots = TYPES_AT_A_TIME - m_kMapLogic->GetTroopRecordCountByStateType(Record::ST_ACTIVE);
  int iSlot = 0;
  for (int iUnitTypeID : m_kMapLogic->GetAllTroopRecordUnitTypeIDList()) {
    if (iSlot >= iFreeSlots) return;
    const Record& kRecord = *m_kMapLogic->GetTroopRecordEntry(iUnitTypeID);
    if (kRecord.m_eStateType != Record::ST_IDLE) continue;
    // A type without units is ended on the spot and takes no slot, so the search goes on to the
    // next idle one.
    if (kRecord.m_iMaxCount < 1) m_kMapLogic->SetTroopRecordStateType(iUnitTypeID, Record::ST_END);
    else _spawnPlayerUnitTroop(iUnitTypeID, iSlot++);
  }
}

// ---- Bought one by one

void LC_FightAction_SpawnMyTroop_ChallengePush::NotifyGameEvent(const LC_GameEvent& kEvent) {
  if (kEvent.EventType() != LC_GameEvent::ET_CHALLENGE_PUSH_BUY_UNIT) return;
  const int iUnitTypeID = kEvent.VariableMap().GetInt(EventKey::UNIT_TYPE);
  auto* kPush = dynamic_cast<LC_MapLogic_Challenge_Push*>(m_kMapLogic);
  const auto kRecord = m_kMapLogic->GetTroopRecordEntry(iUnitTypeID);
  const auto* kRow = Tables().m_kCSVUnitConfig.GetEntryPtr(iUnitTypeID);
  if (!kPush || !kRecord || !kRow) return;
  const double fNow = UT_TimeManager::ProcessTime();
  // A unit recruited at second 100 with a cooldown of 30 can be bought again from second 130 on.
  if (fNow < kRecord->m_fLastRecruitInFightTime + static_cast<float>(kRecord->m_iRecruitInFightCD)) return;
  const int iPrice = LC_MapLogic_Challenge_Push::PriceOfRank(kRow->_iRank);
  if (kPush->Money() < iPrice) return;

  LC_Actor_Unit* kUnit = SpawnBoughtUnit(iUnitTypeID, _center());
  // Money and cooldown are touched only after the unit exists, so a failed spawn costs nothing.
  if (!kUnit) return;
  kPush->SetMoney(kPush->Money() - iPrice);
  kRecord->m_fLastRecruitInFightTime = fNow;
  if (m_kMoveLocation && kUnit->Movement()) kUnit->Movement()->SetTargetLocation(m_kMoveLocation->worldPosition());
}

/*
 * Holds the state that all kinds of map logic share and runs its life cycle. InitLogic wipes the
 * results of the last fight, StartLogic starts the clock and sets the camera, and EndLogic leaves
 * the results in place. Troop records live in a map for lookup by unit type and in a list that
 * keeps their order, and the two must change together. Changes made through the setters here mark
 * semaphores, while code that writes to a record directly marks nothing.
 */
#include "maps/logic/map_logic_base.h"

#include "battle/units/registry/unit_spawn_manager.h"
#include "core/debug/debug.h"
#include "core/helpers/limits.h"
#include "core/main/game_main.h"
#include "core/shared/semaphore.h"
#include "core/shared/time_manager.h"
#include "core/shared/vectors.pb.h"
#include "maps/world/world_manager.h"
#include "platform/ground/description/class_registration.h"
#include "presentation/camera/camera.h"
#include "ui/framework/ui_manager.h"

#include <algorithm>

PLATFORM_CLASS(LC_MapLogicBase)
PLATFORM_CLASS(LC_TroopRecordEntry)
PLATFORM_ENUM(LC_TroopRecordEntry::StateType)

namespace {

// Null outside a debug build, so that StartLogic and EndLogic both pass over the debug screen.
UI_Manager* ScreensOfDebugBuild() {
  const GameMain* kGameMain = GameMain::Instance();
  return kGameMain && kGameMain->m_bDebugVersion ? UI_Manager::Instance() : nullptr;
}

void MarkRecord(int iUnitTypeID) {
  LC_Helper::MarkSemaphore(LC_SemaphoreManager::ST_MAPLOGIC_TROOPRECORD_ENTRY, iUnitTypeID);
}

}  // namespace

void LC_MapLogicBase::InitLogic(const LC_SceneManager::SceneInfo&) {
  // Only empties the records. Filling them is left to the derived logic, as
  // _initUnitTroopRecordEntries isn't called from here.
  _clearTroopRecords();
  m_kPickedRewardList.clear();
  m_kVictoryBaseCashRewardList.clear();
  m_kVictoryOtherRewardList.clear();
  m_kRuntimeVariables.ReUse();
  m_iVictoryRewardAttributeEXP = m_iVictoryRewardHeroEXP = 0;
}

void LC_MapLogicBase::StartLogic() {
  // Emptied at the start as well as at the end, so that no task left in the queue puts units into
  // the wrong battle.
  _emptySpawnQueue();
  m_fMapLogicStartTime = UT_TimeManager::ProcessTime();
  if (UI_Manager* kScreens = ScreensOfDebugBuild()) kScreens->ShowUISystem(UI_SYSTEM_MFO_DEBUG);
  const LC_WorldManager* kWorld = LC_WorldManager::Instance();
  // Without a world only the view is left alone; the queue is empty and the clock runs already.
  if (!kWorld) return;
  if (RD_Camera* kCamera = kWorld->m_kGameCamera) {
    kCamera->Rotation = m_fCameraRot;
    kCamera->m_kCameraComponent->viewAngle = static_cast<float>(m_iCameraFOV);
  }
  if (kWorld->m_kScreenSpaceCloudShadow) kWorld->m_kScreenSpaceCloudShadow->setWorldPosition({});
}

void LC_MapLogicBase::EndLogic() {
  _emptySpawnQueue();
  if (UI_Manager* kScreens = ScreensOfDebugBuild()) kScreens->HideUISystem(UI_SYSTEM_MFO_DEBUG, true);
}

void LC_MapLogicBase::_emptySpawnQueue() {
  if (LC_UnitSpawnManager* kQueue = LC_UnitSpawnManager::Instance()) kQueue->Clear();
}

void LC_MapLogicBase::EnableMapLogic(bool bEnable) {
  m_bEnableMapLogic = bEnable;
  object().switchTo(bEnable);
}

// The start time is a double, so the difference is taken in double and only the short result is
// narrowed to float. The value means something only after StartLogic.
float LC_MapLogicBase::GetMapLogicRunTime() const { return UT_TimeManager::ProcessTime() - m_fMapLogicStartTime; }

void LC_MapLogicBase::AddPickedReward(const ContentVector& kReward) {
  // The first three numbers tell the kind and the fourth the amount: after (1, 2, 0, 50), a pick
  // of (1, 2, 0, 30) leaves one entry with 80.
  const auto kSame = std::ranges::find_if(m_kPickedRewardList, [&](const ContentVector& kPicked) {
    return kPicked->x() == kReward->x() && kPicked->y() == kReward->y() && kPicked->z() == kReward->z();
  });
  if (kSame == m_kPickedRewardList.end()) m_kPickedRewardList.push_back(kReward);
  else (*kSame)->set_w(LimitedSum((*kSame)->w(), kReward->w()));
  LC_Helper::MarkSemaphore(LC_SemaphoreManager::ST_MAPLOGIC_PICKCONTENT);
}

// ---- Troop records

std::shared_ptr<LC_TroopRecordEntry> LC_MapLogicBase::GetTroopRecordEntry(int iUnitTypeID) const {
  const auto kFound = m_kUnitTroopRecordEntries.find(iUnitTypeID);
  return kFound == m_kUnitTroopRecordEntries.end() ? nullptr : kFound->second;
}

// Walks the list and not the map, whose order is arbitrary. The record is used without a null
// check because each id in the list has an entry in the map.
void LC_MapLogicBase::GetAllTroopRecordUnitTypeIDListByStateType(StateType eStateType,
                                                                 std::vector<int>& kResult) const {
  kResult.clear();
  for (int iUnitTypeID : m_kUnitTroopRecordList)
    if (GetTroopRecordEntry(iUnitTypeID)->m_eStateType == eStateType) kResult.push_back(iUnitTypeID);
}

int LC_MapLogicBase::GetTroopRecordCountByStateType(StateType eStateType) const {
  const auto InState = [&](const auto& kEntry) { return kEntry.second->m_eStateType == eStateType; };
  return static_cast<int>(std::ranges::count_if(m_kUnitTroopRecordEntries, InState));
}

void LC_MapLogicBase::SetTroopRecordStateType(int iUnitTypeID, StateType eStateType) {
  const auto kRecord = _needTroopRecord(iUnitTypeID);
  if (!kRecord) return;
  kRecord->m_eStateType = eStateType;
  // Two marks: one for the records as a whole, one for this unit type alone.
  LC_Helper::MarkSemaphore(LC_SemaphoreManager::ST_MAPLOGIC_TROOPRECORD_CONTENT);
  MarkRecord(iUnitTypeID);
}

// Whoever still holds a shared pointer keeps the old record, but it can no longer be found here
// and gets no further updates.
void LC_MapLogicBase::_clearTroopRecords() {
  m_kUnitTroopRecordList.clear();
  m_kUnitTroopRecordEntries.clear();
}

void LC_MapLogicBase::_addTroopRecord(LC_TroopRecordEntry kRecord) {
  const int iUnitTypeID = kRecord.m_iUnitTypeID;
  const auto kShared = std::make_shared<LC_TroopRecordEntry>(std::move(kRecord));
  // A second record for the same type replaces the first and keeps its place in the list. Only a
  // new type is appended, so no id stands there twice.
  if (m_kUnitTroopRecordEntries.insert_or_assign(iUnitTypeID, kShared).second)
    m_kUnitTroopRecordList.push_back(iUnitTypeID);
}

std::shared_ptr<LC_TroopRecordEntry> LC_MapLogicBase::_needTroopRecord(int iUnitTypeID) {
  const auto kRecord = GetTroopRecordEntry(iUnitTypeID);
  if (!kRecord) GS_Debug::LogError("Can't find unit troop record ", iUnitTypeID);
  return kRecord;
}

// The count may be negative, which is how _reduceTroopUnitCount takes units away. A record that is
// idle or ended is logged and stays unchanged.
void LC_MapLogicBase::_addTroopUnitCount(int iUnitTypeID, int iCount) {
  const auto kRecord = _needTroopRecord(iUnitTypeID);
  if (!kRecord) return;
  if (kRecord->m_eStateType != LC_TroopRecordEntry::ST_ACTIVE)
    return GS_Debug::LogError("TroopRecordEntry StateType Error");
  kRecord->m_iCurrentCount += iCount;
  MarkRecord(iUnitTypeID);
}

// Unlike the unit count, experience is accepted in any state, so a type that is already used up
// still gets its share.
void LC_MapLogicBase::_addTroopRewardAttributeEXP(int iUnitTypeID, int iEXP) {
  const auto kRecord = _needTroopRecord(iUnitTypeID);
  if (!kRecord) return;
  kRecord->m_iRewardAttributeEXP += iEXP;
  MarkRecord(iUnitTypeID);
}

void LC_MapLogicBase::_addTroopRewardCapacityEXP(int iUnitTypeID, int iEXP) {
  const auto kRecord = _needTroopRecord(iUnitTypeID);
  if (!kRecord) return;
  kRecord->m_iRewardCapacityEXP += iEXP;
  MarkRecord(iUnitTypeID);
}

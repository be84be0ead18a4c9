/*
 * Keeps a list of completed ids and a map of counters by name, and carries both to and from the
 * player's saved state. A new completion marks the content semaphore and pops the notification of
 * that achievement, while a changed counter marks nothing, so whoever shows counters has to read
 * them again. Loading fills both containers directly and sends none of these signals.
 */
#include "playerdata/records/asset_achivement.h"

#include "core/helpers/limits.h"
#include "core/shared/semaphore.h"
#include "online/protocol/player_state.pb.h"
#include "platform/ground/description/class_registration.h"
#include "playerdata/records/asset_notify.h"

#include <algorithm>

PLATFORM_CLASS(LC_Asset_Achivement)

namespace {
void MarkContent() { LC_Helper::MarkSemaphore(LC_SemaphoreManager::ST_ASSET_ACHIVEMENT_CONTENT); }
}  // namespace

int LC_Asset_Achivement::GetVariable(const std::string& kKey) const {
  // A key without an entry reads as 0, and asking adds no entry that would later be saved.
  const int* iValue = m_kAchivementVariableMap.find(kKey);
  return iValue ? *iValue : 0;
}

int LC_Asset_Achivement::AddVariable(const std::string& kKey, int iAddValue) {
  int& iValue = m_kAchivementVariableMap[kKey];
  // iValue refers into the map, so this one assignment both stores the new sum and returns it.
  return iValue = LimitedSum(iValue, iAddValue);
}

bool LC_Asset_Achivement::IsCompleteAchivement(int iAchivementID) const {
  const auto& kList = m_kCompleteAchivementIDList;
  return std::find(kList.begin(), kList.end(), iAchivementID) != kList.end();
}

void LC_Asset_Achivement::AddCompleteAchivement(int iAchivementID) {
  // A repeat has to end here: a second push would make GetCompleteAchivementCount count the same
  // id twice.
  if (IsCompleteAchivement(iAchivementID)) return;
  m_kCompleteAchivementIDList.push_back(iAchivementID);
  MarkContent();
  LC_Helper::PopNotify(LC_Asset_Notify::NT_ACHIVEMENT, iAchivementID);
}

void LC_Asset_Achivement::ClearCompleteAchivement() {
  m_kCompleteAchivementIDList.clear();
  MarkContent();
}

void LC_Asset_Achivement::SaveAssetToPB(Protocol::MG_AssetAchivement_Data& kPB) const {
  for (int iAchivementID : m_kCompleteAchivementIDList) kPB.add_completeachivementidlist(iAchivementID);
  for (const auto& [kKey, iValue] : m_kAchivementVariableMap) {
    auto* kSaved = kPB.add_variables();
    kSaved->set_key(kKey);
    kSaved->set_value(iValue);
  }
}

void LC_Asset_Achivement::LoadAssetFromPB(const Protocol::MG_AssetAchivement_Data* kPB) {
  ReUse();
  if (!kPB) return;
  for (int iAchivementID : kPB->completeachivementidlist()) m_kCompleteAchivementIDList.push_back(iAchivementID);
  for (const auto& kSaved : kPB->variables()) m_kAchivementVariableMap.set(kSaved.key(), kSaved.value());
}

/*
 * Stores finished tutorials and opened switches as sets of IDs: an ID that is present means
 * finished or open, and undoing it removes the ID. Loading goes through the same setters as the
 * game, so each opened switch is also announced by its semaphore.
 */
#include "playerdata/records/asset_tutorial.h"

#include "core/shared/semaphore.h"
#include "online/protocol/player_state.pb.h"
#include "platform/ground/description/class_registration.h"

PLATFORM_CLASS(LC_Asset_Tutorial)
PLATFORM_ENUM(LC_Asset_Tutorial::TutorialSwitchType)

void LC_Asset_Tutorial::SetTutorialComplete(int iTutorialID, bool bComplete) {
  if (bComplete) m_kCompleteTutorialIDList.set(iTutorialID, true);
  else m_kCompleteTutorialIDList.remove(iTutorialID);
}

void LC_Asset_Tutorial::SetTutorialSwitch(TutorialSwitchType eSwitchType, bool bOpenSwitch) {
  // Setting the state it already has marks nothing, so watchers hear of real changes only.
  if (bOpenSwitch == GetTutorialSwitch(eSwitchType)) return;
  if (bOpenSwitch) m_kOpenedTutorialSwitchMap.set(eSwitchType, true);
  else m_kOpenedTutorialSwitchMap.remove(eSwitchType);
  LC_Helper::MarkSemaphore(LC_SemaphoreManager::ST_TUTORIAL_SWITCH, eSwitchType);
}

void LC_Asset_Tutorial::SaveAssetToPB(Protocol::MG_AssetTutorial_Data& kPB) const {
  // The keys are enough for the save, because a closed switch or an unfinished tutorial has no
  // entry.
  for (const auto& [iTutorialID, bComplete] : m_kCompleteTutorialIDList) kPB.add_completetutorialidlist(iTutorialID);
  for (const auto& [iSwitch, bOpen] : m_kOpenedTutorialSwitchMap) kPB.add_openedtutorialswitchlist(iSwitch);
}

void LC_Asset_Tutorial::LoadAssetFromPB(const Protocol::MG_AssetTutorial_Data* kPB) {
  ReUse();
  if (!kPB) return;
  for (int iTutorialID : kPB->completetutorialidlist()) SetTutorialComplete(iTutorialID, true);
  for (int iSwitch : kPB->openedtutorialswitchlist()) SetTutorialSwitch(static_cast<TutorialSwitchType>(iSwitch), true);
}

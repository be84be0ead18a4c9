/*
 * Counts the videos watched since the last refresh, adds up their coins and sets the time from
 * which the next one may be watched. Finishing a video only changes the numbers and marks the
 * semaphore; the notification follows when UpdateLogic next compares the clock with the ready
 * time. A refresh resets the count and the wait, then runs UpdateLogic itself.
 */
#include "playerdata/records/asset_advertisement.h"

#include "core/helpers/limits.h"
#include "core/shared/semaphore.h"
#include "core/shared/time_manager.h"
#include "online/protocol/player_state.pb.h"
#include "platform/ground/description/class_registration.h"
#include "platform/ground/system/calendar.h"
#include "playerdata/records/asset_manager.h"

PLATFORM_CLASS(LC_Asset_Advertisement)

namespace {

constexpr uint32_t COINS_FOR_A_VIDEO = 10;
constexpr uint64_t WAIT_SECONDS = 180;  // times the videos of the day
constexpr int ADVERTISEMENT_AREA = 100003;

// Without a time manager the clock reads 0, and then only a ready time of 0 counts as reached.
uint64_t SystemTime() { return UT_TimeManager::Instance() ? UT_TimeManager::Instance()->GetSystemTime() : 0; }
void Mark() { LC_Helper::MarkSemaphore(LC_SemaphoreManager::ST_ASSET_ADVERTISEMENT); }

// In a land that has risen, the building is shut.
bool IsOpen() {
  const auto kArea = Player().m_kAsset_WorldArea.GetAreaEntry(ADVERTISEMENT_AREA);
  // An area without an entry counts as shut too.
  return kArea && !kArea->m_bIsRebel;
}

}  // namespace

void LC_Asset_Advertisement::FinishWatchMovie() {
  ++m_iFinishedMovieCount;
  m_uiRewardCoinCount = LimitedSum(m_uiRewardCoinCount, COINS_FOR_A_VIDEO);
  // The count is raised first, so the first video brings a wait of 180 seconds, the second 360 and
  // the third 540, each measured from the moment it was finished.
  m_ullNextMovieReadyTime = SystemTime() + WAIT_SECONDS * static_cast<uint64_t>(m_iFinishedMovieCount);
  Mark();
}

void LC_Asset_Advertisement::ClearRewardCoin() {
  m_uiRewardCoinCount = 0;
  Mark();
}

void LC_Asset_Advertisement::StandAlone_RefreshAdvertisement() {
  // This stamp comes from the local calendar, not from the clock in seconds that the ready time is
  // compared with.
  m_ullLastRefreshSystemTime = static_cast<uint64_t>(platform::localNow());
  m_iFinishedMovieCount = 0;
  m_ullNextMovieReadyTime = 0;
  UpdateLogic();
}

void LC_Asset_Advertisement::UpdateLogic() {
  if (SystemTime() >= m_ullNextMovieReadyTime && IsOpen()) LC_Helper::PushNotify(LC_Asset_Notify::NT_ADVERTISEMENT);
  else LC_Helper::PopNotify(LC_Asset_Notify::NT_ADVERTISEMENT);
}

void LC_Asset_Advertisement::SaveAssetToPB(Protocol::MG_AssetAdvertisement_Data& kPB) const {
  kPB.set_lastrefreshsystemtime(m_ullLastRefreshSystemTime);
  kPB.set_finishedmoviecount(m_iFinishedMovieCount);
  kPB.set_nextmoviereadytime(m_ullNextMovieReadyTime);
  kPB.set_rewardcoincount(m_uiRewardCoinCount);
}

void LC_Asset_Advertisement::LoadAssetFromPB(const Protocol::MG_AssetAdvertisement_Data* kPB) {
  ReUse();
  if (!kPB) return;
  m_ullLastRefreshSystemTime = kPB->lastrefreshsystemtime();
  m_iFinishedMovieCount = kPB->finishedmoviecount();
  m_ullNextMovieReadyTime = kPB->nextmoviereadytime();
  m_uiRewardCoinCount = kPB->rewardcoincount();
}

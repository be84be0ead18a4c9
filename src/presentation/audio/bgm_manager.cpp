/*
 * Chooses the tracks for the current music scene and sends them to the music channel. Setting a
 * scene starts one of its tracks at once; after that, frame looks at the clock whenever its timer
 * expires and moves on when the track's time is over. Each entry remembers its own last track and
 * start time.
 */
#include "presentation/audio/bgm_manager.h"

#include "core/helpers/lists.h"
#include "core/helpers/manager.h"
#include "platform/ground/description/class_registration.h"
#include "presentation/audio/audio_manager.h"

#include <algorithm>

PLATFORM_CLASS(AD_BGMManager::BGMSceneEntry)
PLATFORM_CLASS(AD_BGMManager)

namespace {

constexpr float TRACK_TIME = 120;  // seconds until the next one

}  // namespace

AD_BGMManager* AD_BGMManager::Instance() { return FindManager<AD_BGMManager>("AD_BGMManager"); }

AD_BGMManager::BGMSceneEntry* AD_BGMManager::_findEntry(BGMSceneType eBGMSceneType) {
  if (eBGMSceneType == BST_NONE) return nullptr;
  const auto kFound = std::ranges::find(m_kBGMSceneEntrieList, eBGMSceneType, &BGMSceneEntry::m_eBGMSceneType);
  return kFound == m_kBGMSceneEntrieList.end() ? nullptr : &*kFound;
}

void AD_BGMManager::SetBGMScene(BGMSceneType eBGMSceneType) {
  if (eBGMSceneType == m_eCurrentBGMSceneType) return;
  m_eCurrentBGMSceneType = eBGMSceneType;
  // A scene without an entry still becomes the current one, but the music is left as it is.
  if (BGMSceneEntry* kEntry = _findEntry(eBGMSceneType)) _play(*kEntry, kEntry->m_kBGMResNameList);
}

void AD_BGMManager::_play(BGMSceneEntry& kEntry, const std::vector<std::string>& kCandidates) {
  AD_AudioChannel_BGM* kMusic = AD_AudioManager::Instance()->Music();
  if (!kMusic || kCandidates.empty()) return;
  kEntry.m_kLastPlayBGMResName = UT_Helper::RandomPick(kCandidates, platform::lookRandom());
  if (kMusic->Plays(kEntry.m_kLastPlayBGMResName)) return;  // it goes on, and so does its time
  // Set even if the track then fails to start, so a missing sound is not tried again at every
  // check.
  kEntry.m_fLastPlayBGMTime = UT_TimeManager::ProcessTime();
  kMusic->ForgetLastRequest();  // a track that has ended may begin again
  kMusic->Play2D(kEntry.m_kLastPlayBGMResName, 1, 1, 1);
}

void AD_BGMManager::_continue(BGMSceneEntry& kEntry) {
  std::vector<std::string> kOthers = kEntry.m_kBGMResNameList;
  std::erase(kOthers, kEntry.m_kLastPlayBGMResName);
  // With a single track the whole list is used again. If that track still plays, _play leaves it
  // and its time alone, and the next check tries again until it has ended.
  _play(kEntry, kOthers.empty() ? kEntry.m_kBGMResNameList : kOthers);
}

void AD_BGMManager::frame() {
  if (!m_kTimer_Update.IsExpire()) return;
  BGMSceneEntry* kEntry = _findEntry(m_eCurrentBGMSceneType);
  if (kEntry && UT_TimeManager::ProcessTime() - kEntry->m_fLastPlayBGMTime > TRACK_TIME) _continue(*kEntry);
}

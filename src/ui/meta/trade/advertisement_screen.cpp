/*
 * Lets the player watch a film and collect the coins it earned. Both pages read the advertisement
 * record on a timer: the stage to show the wait or the play button, the pot to show its coins. A
 * film watched to its end is written to the record by a callback, and the pages pick up the change
 * at their next refresh. Neither page tells the other anything. The screen starts both in _initUI
 * and lets the stage come in before the pot.
 */
#include "ui/meta/trade/advertisement_screen.h"

#include "core/debug/debug.h"
#include "online/services/utility_manager.h"
#include "online/services/utility_vidora_ads.h"
#include "platform/ground/description/class_registration.h"
#include "playerdata/commands/logic_command.h"
#include "playerdata/records/asset_manager.h"
#include "ui/framework/shell/top_bar.h"

using namespace platform;

PLATFORM_CLASS(UI_Page_Advertisement_TV)
PLATFORM_CLASS(UI_Page_Advertisement_Reward)
PLATFORM_CLASS(UI_Sys_Advertisement)

namespace {

// The stage shows a time in seconds, so one refresh a second is enough; the pot looks five times
// as often.
constexpr float CLOCK_SECONDS = 1, POLL_SECONDS = 0.2f;
constexpr float STAGE_POPS_AT = 0.3f, STAGE_TIME = 0.3f, POT_TIME = 0.1f;
constexpr UI_CellPop STAGE_POP{PopKind::Whole, 0.5f, UI_SFXHelper::SET_UI_PAGE_SHOW_1,
                               UI_SFXHelper::SET_UI_PAGE_HIDE_1};
constexpr UI_CellPop POT_POP{PopKind::Upright, 0.5f, UI_SFXHelper::SET_UI_PAGE_SHOW_1,
                             UI_SFXHelper::SET_UI_PAGE_HIDE_1};

const LC_Asset_Advertisement& Films() { return Player().m_kAsset_Advertisement; }

uint64_t SecondsToWait() {
  const uint64_t ulNow = UT_TimeManager::Instance()->GetSystemTime();
  // The times are unsigned, so the larger is taken before subtracting. Ready at 160 and now 130
  // gives 30; ready at 100 and now 130 gives 130 - 130 = 0, where 100 - 130 would wrap round to a
  // huge wait.
  return std::max(Films().NextMovieReadyTime(), ulNow) - ulNow;
}

}  // namespace

// ---- The stage

void UI_Page_Advertisement_TV::Init() {
  m_kWatch.Start(CLOCK_SECONDS);
  // Refreshed at once, or the old texts would stand until the watch is first due.
  _refreshUI();
}

void UI_Page_Advertisement_TV::frame() {
  if (m_kWatch.IsDue()) _refreshUI();
}

void UI_Page_Advertisement_TV::_refreshUI() {
  const uint64_t ulWait = SecondsToWait();
  const bool bReady = ulWait == 0;
  UI_Helper::SetActive(m_kText_MovieReady, bReady);
  UI_Helper::SetActive(m_kBtn_PlayMovie, bReady);
  UI_Helper::SetActive(m_kText_MovieNotReady, !bReady);
  UI_Helper::SetActive(m_kText_MovieReadyTime, !bReady);
  if (bReady) return;
  m_kText_MovieReadyTime->text = UI_Helper::FormatTime(ulWait, /*showFormat=*/0, /*showDay=*/false, /*showHour=*/true,
                                                       /*showMinus=*/true, /*showSec=*/true);
}

void UI_Page_Advertisement_TV::OnBtn_PlayMovie() {
  // Asked again, as the button may be up to a refresh old: a film just ended can have lengthened
  // the wait while the button still shows.
  if (SecondsToWait() > 0) return;
  // The one outcome that counts as watched. It captures nothing of the page, which may be gone by
  // then.
  const auto Finished = [] {
    GS_Debug::Log("Play movie finished");
    _recordWatchAdvertisement();
  };
  // Builds a callback that writes its word to the log and changes nothing else. The pointer it
  // keeps is to a literal, which outlives the film.
  const auto OnlyLog = [](const char* kHow) { return [kHow] { GS_Debug::Log("Play movie ", kHow); }; };
  SDK_UtilityManager::Instance()->m_kSDK_VidoraAds->ShowAd({}, Finished, OnlyLog("skipped"), OnlyLog("failed"),
                                                           OnlyLog("continued"));
}

void UI_Page_Advertisement_TV::_recordWatchAdvertisement() {
  // The player's records may be gone when the film ends, so the manager is checked first.
  if (LC_AssetManager* kPlayer = LC_AssetManager::Instance()) kPlayer->m_kAsset_Advertisement.FinishWatchMovie();
}

float UI_Page_Advertisement_TV::PlayAnimation(AnimationName eAnimationName, float fDelay) {
  // The time counts only if the pop handles this animation; otherwise 0, and whatever follows need
  // not wait.
  return STAGE_POP.Play(m_kUINode, eAnimationName, fDelay) ? STAGE_TIME : 0;
}

// ---- The pot

void UI_Page_Advertisement_Reward::Init() {
  m_kWatch.Start(POLL_SECONDS);
  _refreshUI();
}

void UI_Page_Advertisement_Reward::frame() {
  if (m_kWatch.IsDue()) _refreshUI();
}

void UI_Page_Advertisement_Reward::_refreshUI() {
  m_kText_CoinCount->text = std::to_string(Films().RewardCoinCount());
  m_kBtn_ReceiveAward->SetButtonEnable(Films().RewardCoinCount() != 0);
}

// The label is not touched here: the next refresh reads what the record then holds.
void UI_Page_Advertisement_Reward::OnBtn_ReceiveAward() { LC_LogicCommand::Command_RecvAdvertisementAward(); }

float UI_Page_Advertisement_Reward::PlayAnimation(AnimationName eAnimationName, float fDelay) {
  return POT_POP.Play(m_kUINode, eAnimationName, fDelay) ? POT_TIME : 0;
}

// ---- The screen

UI_ScreenPlan UI_Sys_Advertisement::_plan() const {
  return {.m_eType = UI_SYSTEM_ADVERTISEMENT,
          .m_eBar = UI_Sys_TopBar::ST_MAINCASH_AND_COIN,
          .m_bFoldsNotify = true,
          .m_fClosePopsAt = STAGE_POPS_AT + STAGE_TIME + POT_TIME,
          .m_bUnloads = true,
          .m_fShowTime = 0.8f};
}

void UI_Sys_Advertisement::_initUI() {
  m_kPage_TV->Init();
  m_kPage_Reward->Init();
}

void UI_Sys_Advertisement::_playShow(float fDelay) {
  const float fStageAt = fDelay + STAGE_POPS_AT;
  // The pot waits for what the stage reports. With no delay the stage pops at 0.3 and the pot at
  // 0.3 + 0.3 = 0.6.
  const float fPotAt = fStageAt + m_kPage_TV->PlayAnimation(AnimationName::UI_SHOW, fStageAt);
  m_kPage_Reward->PlayAnimation(AnimationName::UI_SHOW, fPotAt);
}

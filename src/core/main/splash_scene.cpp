#include "core/main/splash_scene.h"

#include "core/debug/debug.h"
#include "core/device/device_information.h"
#include "core/device/performance_manager.h"
#include "online/services/report_manager.h"
#include "platform/ground/description/class_registration.h"
#include "platform/ground/objects/scenes.h"
#include "platform/ground/system/run.h"
#include "platform/widgets/movie.h"

PLATFORM_CLASS(LC_Scene_Splash)

void LC_Scene_Splash::firstFrame() {
  m_bDebugVersion |= GS_Debug::DebugModel();  // asked for on the command line
  GS_Debug::EnableLog(m_bEnableLog);
  GS_Debug::SetDebugModel(m_bDebugVersion);
  GS_Debug::RegisterLogMessageReceive();

  UT_ReportManager* kReports = UT_ReportManager::Instance();
  kReports->ReportToAnalyticsAndAttribution(UT_ReportManager::RT_APP_OPEN);
  UT_DeviceInformation::Instance()->Init(m_bDebugVersion);
  kReports->ReportToAnalyticsAndAttribution(UT_ReportManager::RT_DEVICE_INFORMATION);

  if (!m_kOBBDownloader || m_kOBBDownloader->pro_DownloadCompleted()) return _startMovie();
  kReports->ReportEventAsync(UT_ReportManager::RT_START_DOWNLOAD_OBB, UT_ReportManager::RP_FIRE_BASE);
  m_kOBBDownloader->SetGameStartListner([this] { _finishedDownloadOBB(); });
  m_kOBBDownloader->CheckGoogleOBB();
}

// The checker calls in every case; only a completed check is reported as a success.
void LC_Scene_Splash::_finishedDownloadOBB() {
  if (m_kOBBDownloader->pro_DownloadCompleted())
    UT_ReportManager::Instance()->ReportEventAsync(UT_ReportManager::RT_OBB_DOWNLOAD_SUCCESS,
                                                   UT_ReportManager::RP_FIRE_BASE);
  _startMovie();
}

void LC_Scene_Splash::_startMovie() {
  if (!m_kPlayVideoRoutine.running()) m_kPlayVideoRoutine = platform::start(*this, _playVideo());
}

platform::Routine LC_Scene_Splash::_playVideo() {
  co_await platform::playMovie("NORVALE.mp4", UT_PerformanceManager::FilmVolume());
  co_await platform::endOfFrame();
  co_await platform::endOfFrame();
  platform::loadScene("GameMain");

  // The new scene replaces this one and ends this routine with it. One that can't come has been logged.
  co_await platform::nextFrame();
  platform::Run::current()->quit(1);
}

// The first scene of a run. It sets the logging switches, reads the device, reports the launch, waits for the
// expansion file if there is a checker for it, plays the maker's movie and hands over to the scene "GameMain".
#pragma once

#include "online/services/expansion_file_check.h"
#include "platform/ground/objects/routine.h"

class LC_Scene_Splash : public platform::Component {
public:
  void firstFrame() override;

  platform::MayBeNone<GooglePlayOBBDownloader> m_kOBBDownloader;
  bool m_bEnableLog = false;
  bool m_bDebugVersion = false;

  BOOST_DESCRIBE_CLASS(LC_Scene_Splash, (platform::Component), (m_kOBBDownloader, m_bEnableLog, m_bDebugVersion), (),
                       ())

private:
  void _finishedDownloadOBB();
  void _startMovie();
  platform::Routine _playVideo();
  platform::RoutineRef m_kPlayVideoRoutine;
};

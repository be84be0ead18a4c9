// Sees to it that the expansion file of the game's data is there, then calls back whoever waits to start the game.
// It calls back in every case, also when there is nothing to check.
#pragma once

#include "platform/ground/component.h"

#include <functional>

class GooglePlayOBBDownloader : public platform::Component {
public:
  bool pro_DownloadCompleted() const { return m_bDownloadCompleted; }
  void SetGameStartListner(std::function<void()> kListener) { m_kStartGame = std::move(kListener); }
  void CheckGoogleOBB();

private:
  std::function<void()> m_kStartGame;
  bool m_bDownloadCompleted = false;

  BOOST_DESCRIBE_CLASS(GooglePlayOBBDownloader, (platform::Component), (), (), ())
};

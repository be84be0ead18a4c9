// Sees to it that the expansion files of the game's data are there, and asks the store's downloader for a missing main
// file. Whoever waits to start the game is called back in every case, inside the call that checks, also when there is
// nothing to check with.
//
// It can also fetch the main file itself, from a plain web address.
#pragma once

#include "platform/ground/objects/routine.h"
#include "platform/ground/system/web.h"

#include <functional>

class GooglePlayOBBDownloader : public platform::Component {
public:
  using TextListener = std::function<void(const std::string&)>;
  using DoneListener = std::function<void(bool bSuccess)>;

  bool pro_DownloadCompleted() const { return m_bDownloadCompleted; }  // a check went through to its end
  void SetGameStartListner(std::function<void()> kListener) { m_kStartGame = std::move(kListener); }
  void AddOBBStateListener(TextListener kSpeed, TextListener kTime, TextListener kProcess, DoneListener kComplete);
  void RemoveAllListener();
  void CheckGoogleOBB();

  // Called by the downloader.
  void OBBDownloadSpeed(const std::string& kText) {
    if (m_kDownloadOBBSpeed) m_kDownloadOBBSpeed(kText);
  }
  void OBBDownloadTime(const std::string& kText) {
    if (m_kDownloadOBBTime) m_kDownloadOBBTime(kText);
  }
  void OBBDownloadProcess(const std::string& kText) {
    if (m_kDownloadOBBProcess) m_kDownloadOBBProcess(kText);
  }
  void OBBDownloadComplete(const std::string& kText) {
    if (m_kDownloadOBBComplete) m_kDownloadOBBComplete(kText == "success");
  }

  // Ends the run once the file is in place, so that the next start finds it. A broken download leaves nothing behind.
  platform::Routine _downloadLocalOBB(std::string kUri, std::string kSaveFile);
  void cancelDownload() {
    if (m_kOBBRequest) m_kOBBRequest->abort();
  }

private:
  bool _check();
  TextListener m_kDownloadOBBSpeed, m_kDownloadOBBTime, m_kDownloadOBBProcess;
  DoneListener m_kDownloadOBBComplete;
  std::function<void()> m_kStartGame;
  std::shared_ptr<platform::WebStream> m_kOBBRequest;
  bool m_bIsDownloading = false;
  bool m_bDownloadCompleted = false;

  BOOST_DESCRIBE_CLASS(GooglePlayOBBDownloader, (platform::Component), (), (), ())
};

/*
 * Sets the completed flag first, so the listener already sees it raised.
 */
#include "online/expansion_file_check.h"

#include "platform/ground/class_registration.h"

PLATFORM_CLASS(GooglePlayOBBDownloader)

void GooglePlayOBBDownloader::CheckGoogleOBB() {
  m_bDownloadCompleted = true;
  if (m_kStartGame) m_kStartGame();
}

/*
 * Offers two ways to the main expansion file. CheckGoogleOBB asks the downloader held by
 * OutsideServices and then calls the start listener, which must be set beforehand because the call
 * comes before the check returns. _downloadLocalOBB streams a web address into a temporary file
 * over many frames, and moves it into place only when it is whole. Its progress reaches the same
 * listener as the store downloader's.
 */
#include "online/services/expansion_file_check.h"

#include "core/debug/debug.h"
#include "online/services/outside_services.h"
#include "platform/ground/basics/text.h"
#include "platform/ground/description/class_registration.h"
#include "platform/ground/system/run.h"

PLATFORM_CLASS(GooglePlayOBBDownloader)

namespace {

constexpr int SILENCE_MS = 10'000;
// 10 << 20 is 10,485,760 bytes, the size asked of each read; one read is made in a frame.
constexpr size_t PIECE = 10 << 20;

// For the log only. With the folder "/data/obb", "/data/obb/main.obb" becomes "/main.obb"; a path
// outside the folder stays whole.
std::string InFolder(const std::optional<std::string>& kPath, const std::string& kFolder) {
  if (!kPath) return " NOT AVAILABLE";
  return kPath->starts_with(kFolder) ? kPath->substr(kFolder.size()) : *kPath;
}

std::string Mebibytes(int64_t iBytes) { return platform::toText(static_cast<double>(iBytes) / (1 << 20)); }

// "main.obb" gives "main.temp", while "main.dat" gives "main.dat.temp". The folder stays the same.
std::string TemporaryPath(const std::string& kSaveFile) {
  constexpr std::string_view ENDING = ".obb";
  return (kSaveFile.ends_with(ENDING) ? kSaveFile.substr(0, kSaveFile.size() - ENDING.size()) : kSaveFile) + ".temp";
}

}  // namespace

void GooglePlayOBBDownloader::AddOBBStateListener(TextListener kSpeed, TextListener kTime, TextListener kProcess,
                                                  DoneListener kComplete) {
  m_kDownloadOBBSpeed = std::move(kSpeed);
  m_kDownloadOBBTime = std::move(kTime);
  m_kDownloadOBBProcess = std::move(kProcess);
  m_kDownloadOBBComplete = std::move(kComplete);
}

// Drops the start listener too, so a later check calls nobody until a new one is set.
void GooglePlayOBBDownloader::RemoveAllListener() {
  AddOBBStateListener({}, {}, {}, {});
  m_kStartGame = nullptr;
}

void GooglePlayOBBDownloader::CheckGoogleOBB() {
  // The flag is up only while FetchMainFile runs, so this turns away a check made from inside that
  // call. The outer check still calls the listener.
  if (m_bIsDownloading) return;
  if (_check()) m_bDownloadCompleted = true;
  if (m_kStartGame) m_kStartGame();
}

// False when there is nothing to check with. A fetch is only asked for: nobody waits for its end.
bool GooglePlayOBBDownloader::_check() {
  ExpansionDownloader* kDownloader = OutsideServices::Instance().m_kExpansionDownloader.get();
  if (!kDownloader) {
    GS_Debug::LogError("m_obbDownloader is null");
    return false;
  }
  if (!kDownloader->IsAvailable()) {
    GS_Debug::Log("Use GooglePlayDownloader only on Android device!");
    return false;
  }
  const auto kFolder = kDownloader->ExpansionFolder();
  if (!kFolder) {
    GS_Debug::Log("External storage is not available!");
    return false;
  }
  const auto kMain = kDownloader->MainFile(), kPatch = kDownloader->PatchFile();
  GS_Debug::Log("Main = ...", InFolder(kMain, *kFolder));
  GS_Debug::Log("Patch = ...", InFolder(kPatch, *kFolder));
  if (kMain && kPatch) GS_Debug::Log("start game with obb");
  // Only the main file decides; a missing patch is logged and nothing more.
  if (kMain) return true;

  GS_Debug::Log("fetch OBB");
  m_bIsDownloading = true;
  kDownloader->FetchMainFile();
  GS_Debug::Log("fetched obb and start game with obb");
  m_bIsDownloading = false;
  return true;
}

// Both strings are taken by value, because the routine goes on after its caller has returned.
platform::Routine GooglePlayOBBDownloader::_downloadLocalOBB(std::string kUri, std::string kSaveFile) {
  GS_Debug::Log("obb url:", kUri, ", obb save path: ", kSaveFile);
  const std::string kTemporary = TemporaryPath(kSaveFile);
  // Pieces are appended, so a remnant of an earlier download would end up at the front of the new
  // file.
  platform::removeFile(kTemporary);
  // The member lets cancelDownload reach the request; the local copy keeps it alive for the checks
  // after the member is cleared.
  const auto kRequest = m_kOBBRequest = platform::webStream(kUri, SILENCE_MS);
  bool bWritten = platform::appendFile(kTemporary, "");
  int64_t iLoaded = 0;
  while (bWritten) {
    const auto kPiece = kRequest->read(PIECE);
    // An empty piece is the end, while no piece at all means waiting another frame.
    if (kPiece && kPiece->empty()) break;
    if (kPiece) {
      bWritten = platform::appendFile(kTemporary, {reinterpret_cast<const char*>(kPiece->data()), kPiece->size()});
      iLoaded += static_cast<int64_t>(kPiece->size());
      OBBDownloadProcess(Mebibytes(iLoaded) + "/" + Mebibytes(kRequest->length()));
    }
    co_await platform::nextFrame();
  }
  m_kOBBRequest = nullptr;

  // A negative length passes as unknown, and then the lack of an error is enough. With a length of
  // 100 and 60 bytes loaded the file is not whole, even without an error.
  const bool bWhole = kRequest->error().empty() && (kRequest->length() < 0 || kRequest->length() == iLoaded);
  // The move is tried only after the other two hold. If it fails as well, the temporary file is
  // removed below.
  if (bWritten && bWhole && platform::moveFile(kTemporary, kSaveFile)) co_return platform::Run::current()->quit();
  GS_Debug::LogError("The expansion file did not arrive: ", bWritten ? kRequest->error() : "it can't be written");
  platform::removeFile(kTemporary);
}

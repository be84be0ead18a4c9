/*
 * Loads the packaged and the user folder's build file, compares them, and clears the game's own
 * folders when the two builds differ. InitBuildConfig drives it all: load both, compare, delete,
 * then copy the packaged file over if none is left. Loading and copying are routines that wait
 * frame by frame for packaged files, so the manager's two configs are only settled once
 * InitBuildConfig has finished. CreateBuildConfig writes the same keys that _parse reads.
 */
#include "core/main/build_config.h"

#include "core/debug/debug.h"
#include "core/helpers/manager.h"
#include "platform/ground/system/calendar.h"
#include "platform/ground/system/files.h"
#include "platform/ground/system/settings.h"

#include <filesystem>

namespace {

// What the game writes into the user folder besides saved games and the log.
constexpr const char* OWN_FOLDERS[] = {"StreamingAssets", "ScreenShot", "Resources"};

// Cuts the text up to cEnd off the front and drops cEnd too: "a=b" at "=" returns "a" and leaves
// "b". Without cEnd the whole text is returned and nothing is left, which is what ends the loop in
// _parse.
std::string_view TakePiece(std::string_view& kText, char cEnd) {
  const size_t iEnd = kText.find(cEnd);
  const std::string_view kPiece = kText.substr(0, iEnd);
  kText.remove_prefix(iEnd == kText.npos ? kText.size() : iEnd + 1);
  return kPiece;
}

// A view, not a copy: the bytes must outlive it.
std::string_view AsText(std::span<const uint8_t> kBytes) {
  return {reinterpret_cast<const char*>(kBytes.data()), kBytes.size()};
}

}  // namespace

std::string UT_GameConfiguration::ServerAddr() { return platform::deployment("ServerAddr"); }

std::string GS_Utility::DataPath() { return platform::packageFolder(); }
std::string GS_Utility::PersistPath() { return platform::userFolder(); }
std::string GS_Utility::PersistAssetFullPath() { return PersistPath().append(PersistAssetShortPath); }
std::string GS_Utility::PackageFullPath() { return ("jar:file://" + DataPath()).append(PackageShortPath); }

void GS_Utility::DeleteDirectory(const std::string& kPath) {
  for (const char* kName : OWN_FOLDERS) {
    const std::string kFolder = kPath + "/" + kName;
    // A folder that can't be removed is logged, and the others still get their turn.
    if (!platform::removeFolder(kFolder)) GS_Debug::LogError("Clear directory error:", kFolder);
  }
}

// The paths are taken by value, because the routine can outlive its caller's strings across a
// wait. bCopied must stay valid until the routine ends.
platform::Routine GS_Utility::CopyFile(std::string kPackgeFullPath, std::string kPersistFullPath, bool* bCopied) {
  *bCopied = false;
  // An existing target is never overwritten, and bCopied stays false although nothing failed.
  if (platform::fileExists(kPersistFullPath)) co_return;
  platform::makeFolders(std::filesystem::path(kPersistFullPath).parent_path());
  const auto kRequest = platform::fetchPackaged(kPackgeFullPath);
  while (!kRequest->done()) co_await platform::nextFrame();
  std::string kError = kRequest->error();
  // Writing is tried only after a fetch without error, so the first failure is the one that gets
  // logged.
  if (kError.empty() && !platform::writeFile(kPersistFullPath, kRequest->body()))
    kError = "Can't write " + kPersistFullPath;
  *bCopied = kError.empty();
  if (!*bCopied) GS_Debug::LogError("[GS_Utility.CopyFile]::Package Path=", kPackgeFullPath, "|ErrorMessage=", kError);
}

platform::Routine BuildConfig::LoadBuildConfig(std::string kFullPath) {
  if (kFullPath.empty()) {
    GS_Debug::LogError("BuidConfig file path is null or empty.");
    co_return;
  }
  GS_Debug::Log("Start load 'BuildConfig' file path=", kFullPath);
  // A URL, such as the path into the package, has to be fetched over several frames; a plain path
  // is read at once. If either fails, _parse isn't reached and m_bInit keeps its value.
  if (kFullPath.find("://") == kFullPath.npos) {
    if (const auto kText = platform::readText(kFullPath)) _parse(*kText);
    else GS_Debug::LogError("Can not found 'BuildConfig.txt' at path:", kFullPath);
    co_return;
  }
  const auto kRequest = platform::fetchPackaged(kFullPath);
  while (!kRequest->done()) co_await platform::nextFrame();
  if (kRequest->error().empty()) _parse(AsText(kRequest->body()));
  else GS_Debug::Log("Load 'BuildConfig' error,error message:", kRequest->error());
}

// Keys and values stand as they are: nothing is trimmed, and a second "=" ends the value.
void BuildConfig::_parse(std::string_view kCfg) {
  while (!kCfg.empty()) {
    std::string_view kLine = TakePiece(kCfg, '\n');
    // Blank lines and those without "=" are skipped; unknown keys fall through the comparisons
    // below.
    if (kLine.find('=') == kLine.npos) continue;
    const std::string_view kKey = TakePiece(kLine, '='), kValue = TakePiece(kLine, '=');
    if (kKey == GS_BuildConfigManager::CLIENT_VERSION) m_kClientVersion = kValue;
    else if (kKey == GS_BuildConfigManager::VERSION_CODE) m_kBuildVersionCode = kValue;
    else if (kKey == GS_BuildConfigManager::BUILD_TIME) m_kBuildTime = kValue;
  }
  // Set even if no key was found: it says that a file was read, not that it was whole. Complete()
  // answers the latter.
  m_bInit = true;
}

void BuildConfig::Copy(const BuildConfig& kConfig) {
  *this = kConfig;
  // Set even when the source was not loaded itself.
  m_bInit = true;
}

bool BuildConfig::SameBuild(const BuildConfig& kOther) const {
  return m_kClientVersion == kOther.m_kClientVersion && m_kBuildVersionCode == kOther.m_kBuildVersionCode &&
         m_kBuildTime == kOther.m_kBuildTime;
}

GS_BuildConfigManager* GS_BuildConfigManager::Instance() { return TheManager<GS_BuildConfigManager>(); }
std::string GS_BuildConfigManager::PackageBuildConfigPath() { return GS_Utility::PackageFullPath() + FILE_NAME; }
std::string GS_BuildConfigManager::PersistBuildConfigPath() { return GS_Utility::PersistAssetFullPath() + FILE_NAME; }

bool GS_BuildConfigManager::VersionChanged() const {
  // Both must have been loaded; on a first run there is no user copy, so nothing counts as
  // changed.
  return m_kPackageConfig.m_bInit && m_kPersistConfig.m_bInit && !m_kPackageConfig.SameBuild(m_kPersistConfig);
}

platform::Routine GS_BuildConfigManager::InitBuildConfig() {
  co_await m_kPackageConfig.LoadBuildConfig(PackageBuildConfigPath());
  // A damaged packaged copy says nothing about the build, so nothing may be deleted for its sake.
  m_kPackageConfig.m_bInit = m_kPackageConfig.m_bInit && m_kPackageConfig.Complete();
  if (platform::fileExists(PersistBuildConfigPath()))
    co_await m_kPersistConfig.LoadBuildConfig(PersistBuildConfigPath());

  if (VersionChanged() && platform::fileExists(GS_Utility::PersistPath())) {
    // The user copy lies below StreamingAssets and goes along with it, which is why its existence
    // is asked again below.
    GS_Utility::DeleteDirectory(GS_Utility::PersistPath());
    GS_Debug::Log("Client Overlay Install,Delete Persist Directory Finished.");
  }
  if (platform::fileExists(PersistBuildConfigPath())) co_return;
  bool bCopied = false;
  co_await GS_Utility::CopyFile(PackageBuildConfigPath(), PersistBuildConfigPath(), &bCopied);
  // Done even if the file copy failed. From here on VersionChanged() is false for this run.
  m_kPersistConfig.Copy(m_kPackageConfig);
  if (bCopied) GS_Debug::Log("Copy 'BuildConfig.txt' to persist path.");
}

bool GS_BuildConfigManager::CreateBuildConfig(const std::string& kDirectoryPath) {
  if (kDirectoryPath.empty()) return false;
  std::string kText;
  kText.append(CLIENT_VERSION).append("=").append(UT_GameConfiguration::ClientVersion).append("\n");
  kText.append(VERSION_CODE).append("=").append(std::to_string(UT_GameConfiguration::BuildVersionCode)).append("\n");
  // The time goes down to the second, so two builds of the same version made at different times
  // still differ.
  kText.append(BUILD_TIME).append("=").append(platform::formatLocal(platform::localNow(), "yyyy-MM-dd-HH-mm-ss"));
  return platform::makeFolders(kDirectoryPath) && platform::writeFile(kDirectoryPath + FILE_NAME, kText + "\n\n");
}

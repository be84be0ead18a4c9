// The build file says which build of the game this is. The package holds one copy, the user folder another one, left by
// the last run. When they differ, a new build was installed over an old one: what the old one has put into the user
// folder goes before anything else starts. Saved games and the log stay, and so does all that the player keeps there.
#pragma once

#include "platform/ground/objects/routine.h"

#include <string>
#include <string_view>

class UT_GameConfiguration {
public:
  static constexpr std::string_view ClientVersion = "0.1.1";
  static constexpr int BuildVersionCode = 5;
  static constexpr std::string_view PackageIdenification = "com.Norvale.VextrumWorld";
  static std::string ServerAddr();  // of the login server, ends in "/"; set by the installation
};

class GS_Utility {
public:
  static std::string DataPath();
  static std::string PersistPath();
  static constexpr std::string_view PersistAssetShortPath = "/StreamingAssets/Android/Assets/";
  static std::string PersistAssetFullPath();
  static constexpr std::string_view PackageShortPath = "!/assets/";
  static std::string PackageFullPath();  // a URL

  static void DeleteDirectory(const std::string& kPath);  // only the game's own folders in it
  static platform::Routine CopyFile(std::string kPackgeFullPath, std::string kPersistFullPath, bool* bCopied);
};

class BuildConfig {
public:
  std::string m_kClientVersion, m_kBuildVersionCode, m_kBuildTime;
  bool m_bInit = false;

  platform::Routine LoadBuildConfig(std::string kFullPath);
  void Copy(const BuildConfig& kConfig);
  bool SameBuild(const BuildConfig& kOther) const;
  bool Complete() const { return !m_kClientVersion.empty() && !m_kBuildVersionCode.empty() && !m_kBuildTime.empty(); }

  void _parse(std::string_view kCfg);
};

class GS_BuildConfigManager {
public:
  static constexpr const char* FILE_NAME = "BuildConfig.txt";
  static constexpr const char* CLIENT_VERSION = "ClientVersion";
  static constexpr const char* VERSION_CODE = "VersionCode";
  static constexpr const char* BUILD_TIME = "BuildTime";

  static GS_BuildConfigManager* Instance();
  platform::Routine InitBuildConfig();
  bool VersionChanged() const;
  static std::string PackageBuildConfigPath();
  static std::string PersistBuildConfigPath();
  static bool CreateBuildConfig(const std::string& kDirectoryPath);  // by the build; the path ends in "/"

  BuildConfig m_kPackageConfig, m_kPersistConfig;
};

// Puts the build file into the package that the build makes. One of the present version stays as it is: another build
// time would empty the developer's user folder at every start.
#include "core/main/build_config.h"
#include "platform/ground/system/files.h"

#include <cstdio>

int main(int count, char** arguments) {
  if (count != 2) {
    std::fputs("Usage: write_build_file PACKAGE\n", stderr);
    return 2;
  }
  const std::string package = std::string(arguments[1]) + "/";
  BuildConfig present;
  present._parse(platform::readText(package + GS_BuildConfigManager::FILE_NAME).value_or(""));
  if (present.Complete() && present.m_kClientVersion == UT_GameConfiguration::ClientVersion &&
      present.m_kBuildVersionCode == std::to_string(UT_GameConfiguration::BuildVersionCode))
    return 0;
  if (GS_BuildConfigManager::CreateBuildConfig(package)) return 0;
  std::fprintf(stderr, "Can't write the build file into %s\n", package.c_str());
  return 1;
}

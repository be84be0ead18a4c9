// The source tree and the build, for tests that read files or start programs.
#pragma once

#include <filesystem>

std::filesystem::path sourceFolder();
std::filesystem::path buildFolder();  // with "package" and "bin" below

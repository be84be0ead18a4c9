// The source tree and the build, for tests that read files or start programs.
#pragma once

#include <filesystem>
#include <string>

std::filesystem::path sourceFolder();
std::filesystem::path buildFolder();  // with "package" and "bin" below
// As one word of a command for the shell, whatever signs the path holds.
std::string shellWord(const std::filesystem::path&);

#include "harness/folders.h"

std::filesystem::path sourceFolder() { return SOURCE_FOLDER; }
std::filesystem::path buildFolder() { return BUILD_FOLDER; }

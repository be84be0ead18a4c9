// For faults that would otherwise be told again and again.
#pragma once

#include <string>

namespace platform {

bool isNews(const std::string& text);  // the first time in a run that this text is asked about

}  // namespace platform

// For those who watch that nothing adds up.
#pragma once

namespace platform {

int runningMotions();  // and chains; waiting and paused ones too

}  // namespace platform

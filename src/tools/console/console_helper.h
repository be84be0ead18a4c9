// What stands behind the console: one typed line is run on the player's records, or sent as it is to the game server.
// The commands write without the checks, sounds and reports of the player's own commands.
//
// Words are parted by exactly one blank. A line with an unknown command or a wrong number of words is only logged, and
// so is every line until the game has started.
#pragma once

#include <string>

class LC_ConsoleHelper {
public:
  static void SendConsoleCommand(const std::string& kCommand);
};

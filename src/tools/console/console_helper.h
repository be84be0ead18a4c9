// What stands behind the console: one typed line is run on the player's records, or sent as it is to the game server.
// The commands write without the checks, sounds and reports of the player's own commands.
//
// Words are parted by exactly one blank. A line with an unknown command or a wrong number of words is only logged, and
// so is every line until the game has started.
#pragma once

#include <string>
#include <vector>

class LC_ConsoleHelper {
public:
  static void SendConsoleCommand(const std::string& kCommand);

private:
  using Words = std::vector<std::string>;  // the command's own word first
  static void _runLocally(const Words& kWords);

  static void _command_cleandata(const Words&);
  static void _command_initdata(const Words&);              // 1 or more: with plenty, and without tutorials
  static void _command_addcash(const Words&);               // type, amount
  static void _command_addallcash(const Words&);            // amount
  static void _command_discoverformula(const Words&);       // formula
  static void _command_additem(const Words&);               // item, count
  static void _command_addformula(const Words&);            // formula, research count
  static void _command_setallworldareastate(const Words&);  // state; also resets the world clock
  static void _command_setworldareastate(const Words&);     // area, state: 0 to 2 not owned, 3 owned, 4 risen
  static void _command_winfight(const Words&);
  static void _command_addnotify(const Words&);    // type and four parameters
  static void _command_upgradeunit(const Words&);  // unit type, or "all" human ones with a formula entry
  static void _command_unitmonitor(const Words&);
  static void _command_addunitexp(const Words&);  // experience for each type of the troop
  static void _command_resetachivement(const Words&);
  static void _command_setFightHeroEXP(const Words&);  // experience
  static void _command_addAllFood(const Words&);       // perhaps a count
  static void _command_showKTPlay(const Words&);
  static void _command_sendScreenshotToKTPlay(const Words&);  // title, description
  static void _command_addWorldTime(const Words&);            // minutes, also below 0
  static void _command_showTalk(const Words&);                // talk
  static void _command_clearTutorial(const Words&);

  static inline std::vector<int> m_kAllTroopUnitIDList;
};

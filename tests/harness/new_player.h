// The steps of a player's way through the game, each by taps and drags on the real controls alone. He reads the screen
// as a person would, and knows one thing more: where the next foe stands. A step is false when it has failed the test.
//
//   NewPlayer player(game);
//   ASSERT_TRUE(player.hearGuide(10001));
//   ASSERT_TRUE(player.callToBattle(100001) && player.startBattle());
#pragma once

#include "harness/main_map_run.h"
#include "harness/tapping_player.h"

class NewPlayer : public TappingPlayer {
public:
  explicit NewPlayer(MainMapRun& game) : TappingPlayer(game), m_game(game) {}
  std::function<void(const std::string& what)> sees = [](const std::string&) {};  // at the moments worth a picture

  bool hearGuide(int tutorialID);  // waits for the tutorial, and taps through it
  bool hearTalk();                 // the one that is shown, if any
  bool waitForMenu();

  // On the map
  bool openFromMenu(UIType screen);
  bool placeFirstUnitInTroop();   // opens the troop screen and closes it again
  bool callToBattle(int areaID);  // the land's button, and its talk: until the confirmation stands
  bool recruitAll();
  bool startBattle();  // until its brief stands

  // In a battle
  bool closeBrief();
  bool selectFirstTag();
  bool lookAt(Vec3 place);  // drags the ground until the place is in the middle of the field
  bool attackNearestFoe();
  bool castFirstHeroSkill(Vec3 place);
  bool fightUntilDecided(float mostSeconds = 400);
  bool leaveResult();  // through its pages and its talk, until the map is shown

private:
  bool comesAbout(const std::function<bool()>& holds, const std::string& what, float mostSeconds = 15);
  bool tapUntil(const std::function<bool()>& holds, const std::string& what);
  MainMapRun& m_game;
};

// The steps of a player's way through the game, each by taps and drags on the real controls alone. He reads the screen
// as a person would, and knows one thing more: where the next foe stands. A step is false when it has failed the test.
//
//   NewPlayer player(game);
//   ASSERT_TRUE(player.hearGuide(10001));
//   ASSERT_TRUE(player.hearGuide(10002) && player.awaitBattle());
#pragma once

#include "harness/main_map_run.h"
#include "harness/tapping_player.h"

class NewPlayer : public TappingPlayer {
public:
  explicit NewPlayer(MainMapRun& game) : TappingPlayer(game), m_game(game) {}
  std::function<void(const std::string& what)> sees = [](const std::string&) {};  // at the moments worth a picture

  bool hearGuide(int tutorialID);  // waits for the tutorial, and does all that it asks
  bool awaitGuide(int tutorialID);
  bool followGuide();  // one tap or drag, as soon as the running tutorial asks for it; or its end
  bool hearTalk();     // the one that is shown, if any
  bool waitForMenu();

  // On the map
  bool openFromMenu(UIType screen);
  bool backToMenu();                  // closes the screen that lies over the map, if any
  bool placeInTroop(int unitTypeID);  // on the troop screen
  bool callToBattle(int areaID);      // the land's button, and its talk: until the confirmation stands
  bool recruitAll();
  bool startBattle();
  bool awaitBattle();  // until its brief stands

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

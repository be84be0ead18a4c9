// A game server that hands out the player's data as they are when it is made, tells the time and grants nothing. From
// its next start on, the run's installation names it.
#pragma once

#include "harness/test_run.h"
#include "harness/web_server.h"

namespace Protocol {
class MG_Assets_Data;
}

Protocol::MG_Assets_Data playerState();

class GameServer : public WebServer {
public:
  explicit GameServer(TestRun& run);
  void restartGame();  // as one with a server, until it has started up

  // Either between the moves of a test. The game's time stands still meanwhile, so that no request runs out of time.
  void answerAll();
  // Or while the game's frames go by, until the run ends. This server has to live as long as they do.
  void answerAlongside();

private:
  void tellTime();
  TestRun& m_run;
};

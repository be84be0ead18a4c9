// The one object that drives the game. It comes with the scene "GameMain" and stays for good. It brings every service
// and manager up in six stages spread over several frames, from then on calls the managers once per frame in a fixed
// order, and last of all the state machine of the game flow.
//
// A start-up that cannot go on ends the run with one clear error.
#pragma once

#include "core/main/game_flow.h"
#include "online/server/session.h"
#include "platform/battlefield/path_grid.h"
#include "platform/ground/objects/routine.h"

#include <memory>

class GameMain : public platform::Component {
public:
  enum GameMode : int {
    GM_STANDALONE,  // all rules run here, the player's data lie in the save file
    GM_WITHSERVER
  };
  BOOST_DESCRIBE_NESTED_ENUM(GameMode, GM_STANDALONE, GM_WITHSERVER)

  static GameMain* Instance();                                                // none in the tool scenes
  static bool IsStandAlone();                                                 // also there
  LC_StateMachine_GameMain* StateMachine() const { return m_kStateMachine; }  // none before the end of start-up
  bool GameInit() const { return m_bGameInitialized; }

  void firstFrame() override;
  void frame() override;
  void destroyed() override;

  std::shared_ptr<NW_Session> m_kGameServerSession;  // only the one of the present mode is there
  std::shared_ptr<NW_Session> m_kStandaloneSession;
  platform::Ref<platform::PathGrid> m_kPathGridComponent;
  GameMode m_eGameMode = GM_STANDALONE;
  bool m_bDebugVersion = false;
  bool m_bEnableLog = false;

  BOOST_DESCRIBE_CLASS(GameMain, (platform::Component),
                       (m_kPathGridComponent, m_eGameMode, m_bDebugVersion, m_bEnableLog, Instance, GameInit), (), ())

private:
  void _setResolution();
  platform::Routine _gameStart();
  platform::Routine _doInit();
  void _initSession();
  void _startGameFlow();
  void _startUpFailed(const std::string& kWhy);

  platform::Ref<LC_StateMachine_GameMain> m_kStateMachine;
  bool m_bGameInitialized = false;
};

// The client of the login server, which knows the account and names the game server, and of the game server, which
// holds the player's data. Requests to the game server wait in lanes, each of which sends one at a time; logins go out
// at once. Every request ends at the dispatcher, NW_HandlerManager, also when it failed: nothing is sent twice.
//
// While the client has lost the connection it logs in again and again, and gives up after a while; an overlay covers
// the game meanwhile. Only a game with a server starts the client. All its times are process time.
#pragma once

#include "online/server/task.h"
#include "platform/ground/objects/routine.h"

#include <deque>

class NW_NetworkManager : public platform::Component {
public:
  enum NetState : int {
    NONE,  // neither logged in nor trying
    CONNECTING,
    CONNETED,
    DISCONNECT  // given up; the overlay waits for the player
  };

  static NW_NetworkManager* Instance();
  void Init(int iLaneCount);
  void frame() override { _updateNetState(); }

  void SendMessageToGameServer(const std::string& kNetAddress, const NW_ParamList& kPostParams);
  void SendMessageToLoginServer(const std::string& kNetAddress, const NW_ParamList& kPostParams);
  // Beside the lanes: the caller looks after the request, and no dispatcher hears of it.
  std::shared_ptr<platform::WebRequest> SendMessageToGameServer_Immediate(const std::string& kNetAddress,
                                                                          const NW_ParamList& kPostParams);

  void SetGameServerURL(const std::string& kURL) { m_kGameServerUrl = kURL; }  // ends in "/"
  const std::string& GameServerUrl() const { return m_kGameServerUrl; }        // empty before the first login
  NetState GetNetState() const { return m_eCurrentNetState; }
  void SetNetState(NetState eState, bool bForce);  // forced: its time begins anew, also for the present state

private:
  using Lane = std::deque<std::shared_ptr<NW_Task>>;
  Lane& _freestLane();
  platform::Routine _runLane(size_t iLane);
  platform::Routine _logIn(std::shared_ptr<NW_Task> kTask);
  void _updateNetState();
  void _updateOverlay() const;

  std::string m_kGameServerUrl, m_kLoginServerUrl;
  std::vector<Lane> m_kNetTask_UnFinishList;  // what waits; a request under way is in none
  NetState m_eCurrentNetState = NONE;
  double m_fCurrentNetStateStartTime = 0;
  double m_fLastTryConnectingTime = 0;

  BOOST_DESCRIBE_CLASS(NW_NetworkManager, (platform::Component), (), (), ())
};

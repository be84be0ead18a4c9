// The client of the login server and the game server.
#pragma once

#include "online/message_values.h"
#include "platform/ground/component.h"

#include <string>
#include <vector>

// The state starts as NONE and changes only through SetNetState.
class NW_NetworkManager : public platform::Component {
public:
  enum NetState : int { NONE, CONNECTING, CONNETED, DISCONNECT };
  // Repeats the enumerators above for reflection; one added there but not here would be missing
  // from the description.
  BOOST_DESCRIBE_NESTED_ENUM(NetState, NONE, CONNECTING, CONNETED, DISCONNECT)

  static NW_NetworkManager* Instance();
  NetState GetNetState() const { return m_eCurrentNetState; }
  void SetNetState(NetState eState, bool bForce);
  void Init(int iLaneCount) { m_iLaneCount = iLaneCount; }
  void SendMessageToGameServer(const std::string& kNetAddress, const NW_ParamList& kPostParams);

  void SendMessageToLoginServer(const std::string& kNetAddress, const NW_ParamList& kPostParams);

  // Refers to the live list: a later send may move its elements, so don't keep iterators or
  // element references across one.
  const std::vector<std::string>& SentAddresses() const { return m_kSentAddresses; }

private:
  NetState m_eCurrentNetState = NONE;
  int m_iLaneCount = 0;
  std::vector<std::string> m_kSentAddresses;

  BOOST_DESCRIBE_CLASS(NW_NetworkManager, (platform::Component), (), (), ())
};

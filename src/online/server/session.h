// Who the player is for one game mode. Every request to the game server carries the user id and the session key.
#pragma once

#include <cstdint>
#include <string>

class NW_Session {
public:
  uint64_t m_ullUserID = 0;  // 0: none
  std::string m_kAccountName, m_kAccountPwd, m_kUserName, m_kSessionKey;

  void ReUse() { *this = {}; }
  void ClearSession() {  // keeps the account
    m_ullUserID = 0;
    m_kUserName.clear();
    m_kSessionKey.clear();
  }
};

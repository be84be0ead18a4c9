/*
 * Both send methods append their address to one shared list in call order, so an entry does not
 * tell which server it was for. SetNetState replaces the state at once.
 */
#include "online/network_manager.h"

#include "core/manager.h"
#include "platform/ground/class_registration.h"

PLATFORM_CLASS(NW_NetworkManager)

NW_NetworkManager* NW_NetworkManager::Instance() { return FindManager<NW_NetworkManager>("NW_NetworkManager"); }

void NW_NetworkManager::SendMessageToGameServer(const std::string& kNetAddress, const NW_ParamList&) {
  m_kSentAddresses.push_back(kNetAddress);
}

void NW_NetworkManager::SendMessageToLoginServer(const std::string& kNetAddress, const NW_ParamList&) {
  m_kSentAddresses.push_back(kNetAddress);
}

void NW_NetworkManager::SetNetState(NetState eState, bool) { m_eCurrentNetState = eState; }

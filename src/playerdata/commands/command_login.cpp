/*
 * Reads the account name and password from the installation's settings and sends them to the login
 * server as one "login" message with four string fields. If either setting is empty, it logs an
 * error and sends nothing.
 */
#include "playerdata/commands/logic_command.h"

#include "core/debug/debug.h"
#include "online/server/network_manager.h"
#include "platform/ground/system/settings.h"

void LC_LogicCommand::Command_LoginAccount() {
  const std::string kAccount = platform::deployment("LoginAccount"), kPassword = platform::deployment("LoginPassword");
  if (kAccount.empty() || kPassword.empty())
    return GS_Debug::LogError("Can't log in: this installation names no LoginAccount or LoginPassword");
  GS_Debug::Log("Send Login Request!!");
  const auto Field = [](const char* kName, const std::string& kValue) {
    return std::make_shared<NW_Param_String>(kName, kValue, true);
  };
  // Without a network manager the request is dropped, although the log line above has already been
  // written.
  if (NW_NetworkManager* kNetwork = NW_NetworkManager::Instance())
    kNetwork->SendMessageToLoginServer("login", {Field("username", kAccount), Field("password", kPassword),
                                                 Field("usertype", "1"), Field("userchannel", "2")});
}

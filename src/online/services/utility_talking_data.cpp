/*
 * Passes the player's account and in-game events to the game analytics service. InitTalkingDataSDK
 * has to come first: it starts the service, opens m_kAccount and sets m_bInit, and until then the
 * setters and OnEvent return without doing anything. UnInit ends the service and drops the
 * account, which closes the same gate again.
 */
#include "online/services/utility_talking_data.h"

#include "core/debug/debug.h"
#include "platform/ground/system/settings.h"

namespace {

constexpr const char* CHANNEL = "GooglePlay";

GameAnalytics& Service() { return *OutsideServices::Instance().m_kGameAnalytics; }

GameAnalytics::AccountType TypeOf(SDK_Define::SDKPlatform ePlatform) {
  switch (ePlatform) {
    case SDK_Define::SPT_GOOGLE_PLAY: return GameAnalytics::TYPE1;
    case SDK_Define::SPT_FACEBOOK: return GameAnalytics::TYPE2;
    case SDK_Define::SPT_TWITTER: return GameAnalytics::TYPE3;
    case SDK_Define::SPT_GAME_CENTER: return GameAnalytics::TYPE4;
    // The visitor and SPT_NONE have no type of their own and fall to TYPE5.
    default: return GameAnalytics::TYPE5;
  }
}

std::string Text(const GameAnalytics::EventValue& kValue) {
  // Works on numeric alternatives only, since std::to_string takes no text.
  return std::visit([](auto value) { return std::to_string(value); }, kValue);
}

}  // namespace

void SDK_Utility_TalkingData::InitTalkingDataSDK(const std::string& kAccountID) {
  Service().Start(platform::deployment("TalkingDataAppID"), CHANNEL);
  m_kAccount = Service().OpenAccount(kAccountID.empty() ? Service().DeviceID() : kAccountID);
  m_bInit = true;
  if (GS_Debug::DebugModel()) GS_Debug::Log("TalkingData SDK Init Success.");
}

void SDK_Utility_TalkingData::UnInit() {
  SDK_Base::UnInit();
  Service().End();
  m_kAccount = nullptr;
  m_bInit = false;
}

void SDK_Utility_TalkingData::SetAccountName(const std::string& kName) {
  if (m_bInit && m_kAccount) m_kAccount->SetName(kName);
}

void SDK_Utility_TalkingData::SetAccountType(SDK_Define::SDKPlatform ePlatform) {
  if (m_bInit && m_kAccount) m_kAccount->SetType(TypeOf(ePlatform));
}

void SDK_Utility_TalkingData::SetGameLevel(int iLevel) {
  if (m_bInit && m_kAccount) m_kAccount->SetLevel(iLevel);
}

void SDK_Utility_TalkingData::OnEvent(const std::string& kEventName, const GameAnalytics::EventValues& kValues) {
  if (!m_bInit) return;
  Service().OnEvent(kEventName, kValues);
  std::vector<std::string> kArguments;
  // The log gets a readable copy of what the service was sent: a parameter gold holding the
  // integer 5 becomes "ParamName:gold|ParamValue:5".
  for (const auto& [kName, kValue] : kValues)
    kArguments.push_back("ParamName:" + kName + "|ParamValue:" + Text(kValue));
  _recordDebugLog(kEventName, kArguments);
}

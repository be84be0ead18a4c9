#include "online/server/handler_manager.h"

#include "core/debug/debug.h"
#include "core/helpers/manager.h"
#include "core/main/game_main.h"
#include "core/shared/time_manager.h"
#include "online/server/network_manager.h"
#include "playerdata/records/asset_manager.h"
#include "playerdata/records/asset_sections.h"
#include "playerdata/rules/achivement_manager.h"

#include <algorithm>

namespace {

NW_NetworkManager& Client() { return *NW_NetworkManager::Instance(); }
NW_Session& Session() { return *GameMain::Instance()->m_kGameServerSession; }

void LogInAgain() {
  if (Client().GetNetState() == NW_NetworkManager::CONNETED) Client().SetNetState(NW_NetworkManager::CONNECTING, false);
}

// A reply's sections are loaded in an order of their own: units come after the troop.
std::vector<AssetSection> ReplySections() {
  const auto kSaved = AssetSections();
  std::vector<AssetSection> kSections(kSaved.begin(), kSaved.end());
  const auto At = [&](std::string_view kKey) { return std::ranges::find(kSections, kKey, &AssetSection::kReplyKey); };
  const auto kUnits = At("asset_units");
  std::rotate(kUnits, kUnits + 1, At("asset_troop") + 1);
  return kSections;
}

// The server is never told of tutorials, and none is heard twice in a run: what they have opened must outlast its
// replies, or the player would be left without a menu.
void KeepWhatWasTaught(const LC_Asset_Tutorial& kBefore) {
  LC_Asset_Tutorial& kRecord = Player().m_kAsset_Tutorial;
  for (const auto& [iTutorialID, bComplete] : kBefore.GetCompleteTutorialIDList())
    kRecord.SetTutorialComplete(iTutorialID, bComplete);
  for (const auto& [iSwitch, bOpen] : kBefore.GetOpenedTutorialSwitchMap())
    kRecord.SetTutorialSwitch(static_cast<LC_Asset_Tutorial::TutorialSwitchType>(iSwitch), bOpen);
}

// Empty when the reply lets the player in, else what is wrong with it.
std::string LoginRefusal(const NW_DataForm& kReply) {
  if (kReply.HaveKey("error")) return std::to_string(kReply.GetInt32("error"));
  if (!kReply.HaveKey("uid") || kReply.GetUint64("uid") == 0) return "no uid";
  if (!kReply.HaveKey("addr") || !platform::isWebAddress(kReply.GetString("addr"))) return "no addr";
  return {};
}

}  // namespace

NW_HandlerManager* NW_HandlerManager::Instance() { return TheManager<NW_HandlerManager>(); }

void NW_HandlerManager::Init() {
  m_kTaskList.clear();
  m_kHandlerMap = {
    {"debug_command", _handler_DebugCommand},
    {"login", _handler_AccountLogin},
    {"sync_servertime", _handler_SyncServerTime},
    {"get_allassets", _handler_GetAllAssets},
    {"add_unit_to_troop", _handler_nouse},
    {"remove_unit_from_troop", _handler_nouse},
    {"recruit_units", _handler_nouse},
    {"recruit_units_in_fight", _handler_nouse},  // what was bought comes with the reply
    {"recruit_units_in_cure", _handler_nouse},
  };
}

// ---- Every reply

void NW_HandlerManager::Update() {
  const NW_NetworkManager::NetState eState = Client().GetNetState();
  if (eState == NW_NetworkManager::NONE || eState == NW_NetworkManager::DISCONNECT) return m_kTaskList.clear();
  if (m_kTaskList.empty()) return;
  const std::shared_ptr<NW_Task> kTask = m_kTaskList.front();
  m_kTaskList.pop_front();  // first, so that it can't come again whatever happens
  ProcessMsg(*kTask);
}

void NW_HandlerManager::ProcessMsg(const NW_Task& kTask) {
  const std::string& kError = kTask.m_kResponseError;
  if (kError.find("404") != kError.npos) return GS_Debug::LogError("Http Error ", kTask.m_kNetAddress, " / ", kError);
  if (!kError.empty()) {
    GS_Debug::LogError("Http Error ", kTask.m_kNetAddress, "/", kError);
    return LogInAgain();
  }
  const auto kHandler = m_kHandlerMap.find(kTask.m_kNetAddress);
  if (kHandler == m_kHandlerMap.end()) return GS_Debug::LogWarning("Can't Handle Msg ", kTask.m_kNetAddress);
  if (!_process_CheckSessionValidation(kTask)) return LogInAgain();
  _process_DirytAssets(kTask);
  kHandler->second(kTask);
}

bool NW_HandlerManager::_process_CheckSessionValidation(const NW_Task& kTask) {
  if (!kTask.m_kResponseData->HaveKey("session_error")) return true;
  GS_Debug::LogError("Session Error :", kTask.m_kResponseData->GetInt32("session_error"));
  return false;
}

void NW_HandlerManager::_process_DirytAssets(const NW_Task& kTask) {
  const NW_DataForm& kReply = *kTask.m_kResponseData;
  if (!kReply.HaveKey("dirty_assets")) return;
  const LC_Asset_Tutorial kTaught = Player().m_kAsset_Tutorial;
  for (const AssetSection& kSection : ReplySections())
    if (kReply.HaveKey(kSection.kReplyKey)) kSection.LoadValue(Player(), *kReply.GetBytes(kSection.kReplyKey));
  KeepWhatWasTaught(kTaught);
}

// ---- The handlers

// A refused client goes on trying until its time is over.
void NW_HandlerManager::_handler_AccountLogin(const NW_Task& kTask) {
  const NW_DataForm& kReply = *kTask.m_kResponseData;
  LC_StateMachine_GameMain* kFlow = GameMain::Instance()->StateMachine();
  if (const std::string kRefusal = LoginRefusal(kReply); !kRefusal.empty()) {
    GS_Debug::LogError("Login Fail :", kRefusal);
    return kFlow->FixCurrentState(LC_StateDefine::ST_GAME_LOGIN, 0, false);
  }
  Client().SetGameServerURL(kReply.GetString("addr"));
  Session().ReUse();
  Session().m_ullUserID = kReply.GetUint64("uid");
  GS_Debug::Log("Login Success: UserID=", Session().m_ullUserID);
  Client().SetNetState(NW_NetworkManager::CONNETED, true);
  kFlow->SetNextState(LC_StateDefine::ST_GAME_PLAY);
  Client().SendMessageToGameServer("get_allassets", {});
}

// A section that is missing empties its record; one that does not decode leaves it as it was.
void NW_HandlerManager::_handler_GetAllAssets(const NW_Task& kTask) {
  const NW_DataForm& kReply = *kTask.m_kResponseData;
  if (kReply.HaveKey("error") || !kReply.HaveKey("sessionkey")) {
    GS_Debug::LogError("The game server gave no player data");
    return LogInAgain();
  }
  Session().m_kSessionKey = kReply.GetString("sessionkey");
  const LC_Asset_Tutorial kTaught = Player().m_kAsset_Tutorial;
  for (const AssetSection& kSection : ReplySections()) {
    if (const NW_Bytes* kValue = kReply.GetBytes(kSection.kReplyKey)) kSection.LoadValue(Player(), *kValue);
    else kSection.Record(Player()).ReUse();
  }
  KeepWhatWasTaught(kTaught);
  LC_AchivementManager::Instance()->LoadDataFromAsset();  // what the player has achieved counts at once
}

void NW_HandlerManager::_handler_SyncServerTime(const NW_Task& kTask) {
  const uint64_t ullTime = kTask.m_kResponseData->GetUint64("servertime");
  if (ullTime != 0) UT_TimeManager::Instance()->SetSystemrTime(ullTime);  // 0: missing or too short
}

void NW_HandlerManager::_handler_DebugCommand(const NW_Task& kTask) {
  if (kTask.m_kResponseData->HaveKey("error")) GS_Debug::LogError("Remote debug command error");
  else GS_Debug::Log("Remote debug command success");
}

/*
 * Posts forms to the two servers and turns the outcome of a queued request or a login, be it a
 * body, an error or silence, into a finished NW_Task for NW_HandlerManager. Coroutines do the
 * waiting: an endless one for each lane, started in Init, and a short one for each login. Init
 * must therefore run before game requests are queued. Apart from them, the state that frame()
 * looks at times the repeated logins and decides about the overlay.
 */
#include "online/server/network_manager.h"

#include "core/debug/debug.h"
#include "core/helpers/manager.h"
#include "core/main/build_config.h"
#include "core/main/game_main.h"
#include "core/shared/time_manager.h"
#include "online/server/handler_manager.h"
#include "platform/ground/description/class_registration.h"
#include "playerdata/commands/logic_command.h"
#include "ui/framework/ui_manager.h"

PLATFORM_CLASS(NW_NetworkManager)

namespace {

constexpr float REPLY_SECONDS = 5, LOGIN_AGAIN_SECONDS = 2, GIVE_UP_SECONDS = 10;

// The session is read when a request is queued, not when it leaves its lane, so one that waits
// through a new login still carries the earlier key. Without a game or session it sends uid 0 and
// an empty key.
platform::WebForm GameServerForm(const NW_ParamList& kPostParams) {
  platform::WebForm kForm = NW_Helper::EncodeToHttpForm(kPostParams);
  const GameMain* kGame = GameMain::Instance();
  const NW_Session kSession = kGame && kGame->m_kGameServerSession ? *kGame->m_kGameServerSession : NW_Session();
  kForm.emplace_back("uid", std::to_string(kSession.m_ullUserID));
  kForm.emplace_back("sessionkey", kSession.m_kSessionKey);
  return kForm;
}

// Call it only once the request is done. On failure the task keeps the reply data it had: the
// empty form from ReUse for a lane's task, null for a login.
void TakeReply(NW_Task& kTask, const platform::WebRequest& kRequest) {
  kTask.m_kResponseError = kRequest.error();
  if (!kTask.m_kResponseError.empty()) return;
  if (auto kReply = NW_Helper::DecodeKeyValueListToDataForm(kRequest.body())) kTask.m_kResponseData = std::move(kReply);
  else kTask.m_kResponseError = "Can't decode reply";
}

}  // namespace

NW_NetworkManager* NW_NetworkManager::Instance() { return FindManager<NW_NetworkManager>("NW_NetworkManager"); }

void NW_NetworkManager::Init(int iLaneCount) {
  m_kLoginServerUrl = UT_GameConfiguration::ServerAddr();
  m_kNetTask_UnFinishList.resize(iLaneCount);
  // The lanes are sized before this, because each routine reaches its lane by index as soon as it
  // runs.
  for (int i = 0; i < iLaneCount; ++i) platform::start(*this, _runLane(i));
  // Forced, since the state is NONE from the start and an unforced call would return before
  // setting its start time.
  SetNetState(NONE, true);
}

// ---- The game server

void NW_NetworkManager::SendMessageToGameServer(const std::string& kNetAddress, const NW_ParamList& kPostParams) {
  // Without lanes _freestLane would dereference the end of an empty list. The request is dropped
  // here and no handler hears of it.
  if (m_kNetTask_UnFinishList.empty())
    return GS_Debug::LogError("The game server's client is not started: ", kNetAddress);
  const auto kTask = std::make_shared<NW_Task>();
  // Resets the whole task, so it has to come before the fields are filled.
  kTask->ReUse();
  kTask->m_kNetAddress = kNetAddress;
  kTask->m_kPostForm = GameServerForm(kPostParams);
  kTask->m_kPostCacheData = NW_Helper::EncodeToDataForm(kPostParams);
  _freestLane().push_back(kTask);
}

// The one in which the fewest wait. What it is sending does not count.
NW_NetworkManager::Lane& NW_NetworkManager::_freestLane() {
  // The first of equals wins: waiting counts of 2, 1, 1 give the second lane. Requests in
  // different lanes can be answered in another order than they were queued.
  return *std::min_element(m_kNetTask_UnFinishList.begin(), m_kNetTask_UnFinishList.end(),
                           [](const Lane& a, const Lane& b) { return a.size() < b.size(); });
}

platform::Routine NW_NetworkManager::_runLane(size_t iLane) {
  for (;;) {
    while (m_kNetTask_UnFinishList[iLane].empty()) co_await platform::nextFrame();
    const std::shared_ptr<NW_Task> kTask = m_kNetTask_UnFinishList[iLane].front();
    m_kNetTask_UnFinishList[iLane].pop_front();

    // The address is put together only now, so a request queued earlier goes to the game server
    // that is set at this moment.
    auto kRequest = platform::webPost(m_kGameServerUrl + kTask->m_kNetAddress, kTask->m_kPostForm);
    kTask->m_fStartTime = UT_TimeManager::ProcessTime();
    while (!kRequest->done() && UT_TimeManager::ProcessTime() <= kTask->m_fStartTime + REPLY_SECONDS)
      co_await platform::nextFrame();
    // Asks again, because the loop also ends when the time is up, and a reply that came in that
    // last frame still counts.
    if (kRequest->done()) TakeReply(*kTask, *kRequest);
    else kTask->m_kResponseError = "request timout";
    kRequest = nullptr;

    NW_HandlerManager::Instance()->AddTask(kTask);
    // The lane rests for two frames before it looks at its queue again.
    co_await platform::nextFrame();
    co_await platform::nextFrame();
  }
}

std::shared_ptr<platform::WebRequest> NW_NetworkManager::SendMessageToGameServer_Immediate(
  const std::string& kNetAddress, const NW_ParamList& kPostParams) {
  const bool bLogin = kNetAddress == "account_loing";
  return platform::webPost(m_kGameServerUrl + kNetAddress,
                           bLogin ? NW_Helper::EncodeToHttpForm(kPostParams) : GameServerForm(kPostParams));
}

// ---- The login server

void NW_NetworkManager::SendMessageToLoginServer(const std::string& kNetAddress, const NW_ParamList& kPostParams) {
  NW_Task kTask{kNetAddress, NW_Helper::EncodeToHttpForm(kPostParams)};
  platform::start(*this, _logIn(std::make_shared<NW_Task>(std::move(kTask))));
}

// Unlike a lane it sets no time limit of its own and waits until the request reports that it is
// done.
platform::Routine NW_NetworkManager::_logIn(std::shared_ptr<NW_Task> kTask) {
  const auto kRequest = platform::webPost(m_kLoginServerUrl + kTask->m_kNetAddress, kTask->m_kPostForm);
  while (!kRequest->done()) co_await platform::nextFrame();
  TakeReply(*kTask, *kRequest);
  NW_HandlerManager::Instance()->AddTask(kTask);
}

// ---- The connection

void NW_NetworkManager::SetNetState(NetState eState, bool bForce) {
  // An unforced repeat leaves the clock running, so reporting CONNECTING again does not put off
  // giving up.
  if (!bForce && eState == m_eCurrentNetState) return;
  m_eCurrentNetState = eState;
  m_fCurrentNetStateStartTime = UT_TimeManager::ProcessTime();
  if (eState == CONNECTING) m_fLastTryConnectingTime = m_fCurrentNetStateStartTime;
}

void NW_NetworkManager::_updateNetState() {
  const double fNow = UT_TimeManager::ProcessTime();
  if (m_eCurrentNetState == CONNECTING) {
    // Checked before the next login. Entered at 0 and not set anew, CONNECTING logs in just after
    // 2, 4, 6 and 8 seconds; past 10 it gives up instead of trying a fifth time.
    if (fNow > m_fCurrentNetStateStartTime + GIVE_UP_SECONDS) {
      SetNetState(DISCONNECT, true);
    } else if (fNow > m_fLastTryConnectingTime + LOGIN_AGAIN_SECONDS) {
      LC_LogicCommand::Command_LoginAccount();
      m_fLastTryConnectingTime = fNow;
    }
  }
  // Until the game is initialised only the overlay waits; the state above moves on regardless.
  if (const GameMain* kGame = GameMain::Instance(); kGame && kGame->GameInit()) _updateOverlay();
}

void NW_NetworkManager::_updateOverlay() const {
  const bool bWanted = m_eCurrentNetState == CONNECTING || m_eCurrentNetState == DISCONNECT;
  UI_Manager* kScreens = UI_Manager::Instance();
  // Compares with what is really on screen, so an overlay closed from elsewhere is shown again in
  // the next frame while it is still wanted.
  if (bWanted == kScreens->IsShowUISystem(UI_SYSTEM_NETSTATE)) return;
  if (bWanted) kScreens->ShowUISystem(UI_SYSTEM_NETSTATE);
  else kScreens->HideUISystem(UI_SYSTEM_NETSTATE, true);
}

/*
 * Answers the game's requests from a table that the constructor fills with the player's state at
 * that moment. The constructor also writes the installation's configuration, which restartGame
 * lets the game take up. After that a test either drains the requests with answerAll or has
 * answerAlongside serve them while frames pass. Both renew the reply about the time first.
 */
#include "harness/game_server.h"

#include "core/main/game_main.h"
#include "harness/server_replies.h"
#include "platform/ground/objects/routine.h"
#include "platform/ground/system/files.h"
#include "playerdata/records/asset_manager.h"
#include "playerdata/records/asset_sections.h"

namespace {

platform::Routine nowAndThen(std::function<void()> work) {
  for (;;) {
    co_await platform::seconds(0.2f);
    work();
  }
}

}  // namespace

Protocol::MG_Assets_Data playerState() {
  Protocol::MG_Assets_Data state;
  for (const AssetSection& section : AssetSections()) section.Save(*LC_AssetManager::Instance(), state);
  return state;
}

// Each section's reply is stored under that section's own key, so a new section joins the answer
// to get_allassets without a change here.
GameServer::GameServer(TestRun& run) : m_run(run) {
  platform::writeFile(run.folder / "config" / "deployment",
                      "ServerAddr=" + address() + "\nLoginAccount=ada\nLoginPassword=word\n");
  Protocol::MG_Assets_Data state = playerState();
  Values player = {{"sessionkey", "key"}};
  for (const AssetSection& section : AssetSections()) {
    const std::string key(section.kReplyKey);
    player.emplace_back(key, Bytes(Section(state, key)));
  }
  answers["login"].body = Reply({{"uid", Number(7)}, {"addr", address() + "game/"}});
  answers["game/get_allassets"].body = Reply(player);
  for (const char* request : {"update_troop", "recruit_units", "recruit_units_in_fight", "recruit_units_in_cure"})
    answers[std::string("game/") + request] = {};
}

void GameServer::restartGame() {
  m_run.restart();
  m_run.framesUntil([] { return GameMain::Instance() != nullptr; });
  // The mode can only be set once the new instance exists, and it has to stand before GameInit is
  // asked for.
  GameMain::Instance()->m_eGameMode = GameMain::GM_WITHSERVER;
  m_run.framesUntil([] { return GameMain::Instance()->GameInit(); });
}

void GameServer::tellTime() {
  // Server time counts seconds from the start of year 1, so a clock at 0 gives exactly this
  // number.
  constexpr uint64_t secondsBefore1970 = 62'135'596'800;
  answers["game/sync_servertime"].body = Reply({{"servertime", Number(secondsBefore1970 + m_run.clock.utc)}});
}

void GameServer::answerAll() {
  constexpr int quietTurns = 4;
  tellTime();
  for (int quiet = 0; quiet < quietTurns; quiet = requests.empty() ? quiet + 1 : 0) {
    // Emptied before serving, so that afterwards it tells of this turn alone. A request sets the
    // count of quiet turns back to 0, because its answer may lead the game to ask again some
    // frames later.
    requests.clear();
    serve();
    m_run.frames(1, 0);
  }
}

void GameServer::answerAlongside() {
  platform::start(*GameMain::Instance(), nowAndThen([this] {
    tellTime();
    serve();
  }));
}

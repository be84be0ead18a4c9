// The game with a server: login, the player's data, requests, and what happens when the server is slow, gone or wrong.
#include "core/debug/debug.h"
#include "core/main/game_main.h"
#include "core/shared/protocol_enums.h"
#include "core/shared/time_manager.h"
#include "harness/server_replies.h"
#include "harness/test_run.h"
#include "harness/web_server.h"
#include "maps/scenes/scene_manager.h"
#include "online/protocol/player_state.pb.h"
#include "online/server/network_manager.h"
#include "platform/ground/system/files.h"
#include "playerdata/commands/logic_command.h"
#include "playerdata/records/asset_manager.h"
#include "playerdata/records/asset_sections.h"
#include "tools/console/console_helper.h"
#include "ui/framework/net_state.h"
#include "ui/framework/shell/login.h"
#include "ui/framework/ui_manager.h"

#include <gmock/gmock.h>
#include <google/protobuf/text_format.h>

namespace {

using testing::ElementsAre;
using testing::EndsWith;
using testing::HasSubstr;
using Client = NW_NetworkManager;

// The fixture's destructor counts how often these two texts stand in the log, so they must not be
// words that an ordinary message could contain.
const std::string PASSWORD = "secret-word", SESSION_KEY = "secret-key";

// The player's data as the server has them: something of its own in each section.
const Values SERVER_PLAYER = {
  {"asset_cash", "Cash_Coin: 777"},
  {"asset_formula", "FormulaList { FormulaID: 111001 Discovered: true }"},
  {"asset_itempack", "ItemList { X: 211002 Y: 5 }"},
  {"asset_troop", "TroopGridData: 111001"},
  {"asset_units", "UnitsList { UnitTypeID: 111001 UnitAttributeLevel: 1 UnitCapacityLevel: 1 UnitCount: 12 }"},
  {"asset_worldarea", "WorldDay: 9"},
  {"asset_market", "LastRefreshDay: 31"},
  {"asset_secretshop", "LastRefreshDay: 32"},
  {"asset_minigame", "Dice_LuckValue: 33"},
  {"asset_hero", "FightHeroTypeID: 10002"},
  {"asset_respawn", "UnitList { UnitTypeID: 111001 UnitCount: 34 }"},
  {"asset_tutorial", "CompleteTutorialIDList: 35"},
  {"asset_achivement", "Variables { Key: \"Kills\" Value: 36 }"},
  {"asset_challenge", "ChallengePush_MaxLevel: 37"},
  {"asset_notify", "DataEntries { NotifyType: 200 Parameter1: 38 }"},
  {"asset_advertisement", "RewardCoinCount: 39"},
};

// Turns a readable section into the bytes a server reply carries: the key picks the section inside
// an empty state, the text is parsed into it, and the result is serialised. A text that does not
// parse marks the test as failed, but bytes are still returned.
std::string SectionValue(const std::string& kKey, const std::string& kText) {
  Protocol::MG_Assets_Data kState;
  google::protobuf::Message& kSection = Section(kState, kKey);
  EXPECT_TRUE(google::protobuf::TextFormat::ParseFromString(kText, &kSection)) << kText;
  return Bytes(kSection);
}

// A whole game against a web server in the same process. Nothing moves by itself: requests and
// replies travel only while a test pumps both sides, with Settle when game time must not pass and
// with Seconds when timers are meant to run. The constructor leaves the client ready to log in but
// not logged in, so a test begins with LogIn, StartLogin or the login screen.
class OnlineGame : public testing::Test {
protected:
  // The order counts: the deployment file is written before the first frame runs, the mode is set
  // as soon as GameMain exists, and GameInit is called after that, frame by frame until it reports
  // success.
  OnlineGame() {
    platform::writeFile(run.folder / "config" / "deployment",
                        "ServerAddr=" + server.address() + "\nLoginAccount=ada\nLoginPassword=" + PASSWORD + "\n");
    GS_Debug::EnableLog(true);
    run.framesUntil([] { return GameMain::Instance() != nullptr; });
    GameMain::Instance()->m_eGameMode = GameMain::GM_WITHSERVER;
    run.framesUntil([] { return GameMain::Instance()->GameInit(); });

    // The address in the login reply ends in "game/", so later requests arrive as
    // "game/get_allassets" and the like. That is why the answers below are filed under this prefix
    // while "login" stands alone.
    server.answers["login"].body = Reply({{"uid", Number(7)}, {"addr", server.address() + "game/"}});
    Values kPlayer = {{"sessionkey", SESSION_KEY}};
    for (const auto& [kKey, kText] : SERVER_PLAYER) kPlayer.emplace_back(kKey, SectionValue(kKey, kText));
    server.answers["game/get_allassets"].body = Reply(kPlayer);
    // The time does not fit into 32 bits, so a clock that cut it down would fail the comparisons
    // with 63'000'000'000.
    server.answers["game/sync_servertime"].body = Reply({{"servertime", Number(63'000'000'000)}});
    // Both get a default answer, so tests that send these commands need not prepare one. Tests
    // that care about the content replace it.
    for (const char* kAddress : {"update_troop", "recruit_units"}) server.answers[std::string("game/") + kAddress] = {};
  }

  ~OnlineGame() override {
    // Runs after each test of the fixture, while the log still exists, so every path tried above
    // is also checked for leaking the password or the session key.
    for (const std::string& kSecret : {PASSWORD, SESSION_KEY}) EXPECT_EQ(run.logged(kSecret), 0);
  }

  // What is under way arrives; the game's time stands still.
  template<class Holds> bool Settle(Holds holds) {
    // The condition is tested before the server is served, so one that already holds costs no
    // frame. The frames have length zero, which keeps timeouts and retries from starting while a
    // reply is awaited. After 5000 rounds the wait counts as failed instead of hanging the run.
    for (int i = 0; i < 5000; ++i) {
      if (holds()) return true;
      server.serve();
      run.frames(1, 0);
    }
    return false;
  }
  void Seconds(float fSeconds) {
    // An eighth of a second is exact in binary, so the sum does not drift: Seconds(4.75f) runs
    // exactly 38 steps. A length that is no multiple of 0.125 is rounded up to the next step.
    for (float fPassed = 0; fPassed < fSeconds; fPassed += 0.125f) {
      run.frames(1, 0.125f);
      // Three rounds without game time after each step let a request and its reply travel at once,
      // so that the measured seconds belong to the game's timers and not to the transport.
      for (int i = 0; i < 3; ++i) {
        server.serve();
        run.frames(1, 0);
      }
    }
  }
  // As the login screen does it.
  void StartLogin() {
    LC_LogicCommand::Command_LoginAccount();
    client.SetNetState(Client::CONNECTING, false);
  }
  bool LogIn() {
    StartLogin();
    // Login has two stages: the login reply gives the user and the address, then the reply to
    // get_allassets brings the session key. Waiting for the key therefore means that the second
    // reply has been taken in as well.
    return Settle([&] { return GameMain::Instance()->m_kGameServerSession->m_kSessionKey == SESSION_KEY; });
  }
  bool Logged(std::string_view kText) {
    // A message that is already in the log satisfies this at once, so tests that provoke the same
    // text repeatedly call forgetLog first.
    return Settle([&] { return run.logged(kText) > 0; });
  }

  // Members are built from top to bottom and destroyed in reverse: the server exists before the
  // game starts and outlives it, and the two references are taken from their singletons after the
  // run has been set up.
  WebServer server;
  TestRun run{{.scene = "GameMain", .wholeGame = true}};
  Client& client = *Client::Instance();
  LC_AssetManager& player = *LC_AssetManager::Instance();
};

TEST_F(OnlineGame, AConsoleLineGoesToTheServerUnchangedAndChangesNoRecord) {
  run.expectError("ResponData Not Have servertime");
  run.expectError("Remote debug command error");
  ASSERT_TRUE(LogIn());
  // Kept to compare with the end of the test: a line such as "addcash 1 500" must leave the local
  // cash alone, because executing it is the server's business.
  const auto kCash = player.m_kAsset_Cash.Clone();
  server.answers["game/debug_command"].body = Reply({{"done", Number(1)}});
  LC_ConsoleHelper::SendConsoleCommand("addcash 1 500");
  ASSERT_TRUE(Settle([&] { return run.logged("Remote debug command success") == 1; }));
  server.answers["game/debug_command"].body = Reply({{"error", Number(1)}});
  LC_ConsoleHelper::SendConsoleCommand(" No  such");
  ASSERT_TRUE(Settle([&] { return run.logged("Remote debug command error") == 1; }));

  // A space may be encoded as %20 or as a plus sign, so both are accepted. What counts is that the
  // leading space and the double space of the second line arrive neither trimmed nor merged.
  EXPECT_THAT(server.bodiesTo("game/debug_command"),
              ElementsAre(testing::ContainsRegex("^command=addcash(%20|\\+)1(%20|\\+)500&"),
                          testing::ContainsRegex("^command=(%20|\\+)No(%20|\\+){2}such&")));
  EXPECT_EQ(player.m_kAsset_Cash.Clone(), kCash);
}

TEST_F(OnlineGame, ReceivesThePlayerAndSendsItsRequests) {
  run.expectError("ResponData Not Have servertime");
  ASSERT_TRUE(LogIn());
  EXPECT_EQ(client.GetNetState(), Client::CONNETED);
  EXPECT_THAT(server.bodiesTo("login"), ElementsAre("username=ada&password=" + PASSWORD + "&usertype=1&userchannel=2"));
  // The session key is still empty here because this very request fetches it. Later requests, such
  // as update_troop below, carry it.
  EXPECT_THAT(server.bodiesTo("game/get_allassets"), ElementsAre("uid=7&sessionkey="));
  EXPECT_EQ(run.logged("Login Success: UserID=7"), 1);
  Protocol::MG_Assets_Data kState;
  // The records are saved back into a fresh state and compared as text. A substring is enough
  // because a saved section may hold further fields, but the texts in SERVER_PLAYER must be
  // written just as ShortDebugString prints them.
  for (const AssetSection& kSection : AssetSections()) kSection.Save(player, kState);
  for (const auto& [kKey, kText] : SERVER_PLAYER)
    EXPECT_THAT(Section(kState, kKey).ShortDebugString(), HasSubstr(kText)) << kKey;

  LC_LogicCommand::Command_AddUnitToTroop(2, 2, 111001);
  ASSERT_TRUE(Settle([&] { return !server.bodiesTo("game/update_troop").empty(); }));
  EXPECT_THAT(server.bodiesTo("game/update_troop")[0], testing::StartsWith("troop="));
  // The command's own fields come first; the user and the session key are appended at the end.
  EXPECT_THAT(server.bodiesTo("game/update_troop")[0], EndsWith("&uid=7&sessionkey=" + SESSION_KEY));
  EXPECT_TRUE(Logged("Can't Handle Msg update_troop"));

  const std::string kUnits = SectionValue(
    "asset_units", "UnitsList { UnitTypeID: 111001 UnitAttributeLevel: 1 UnitCapacityLevel: 1 UnitCount: 13 }");
  // A partial update: the reply names one section, and the others must stay as they are, which the
  // check of the cash below confirms.
  server.answers["game/recruit_units"].body = Reply({{"dirty_assets", ""}, {"asset_units", kUnits}});
  LC_LogicCommand::Command_RecruitOneUnit_InRest(111001);
  // Read before any frame has run: the command itself does not count the new unit. The number goes
  // from 12 to 13 only when the server's reply arrives.
  EXPECT_EQ(player.m_kAsset_Unit.GetUnitCount(111001), 12u);
  EXPECT_TRUE(Settle([&] { return player.m_kAsset_Unit.GetUnitCount(111001) == 13; }));
  EXPECT_EQ(player.m_kAsset_Cash.GetCash(CT_COIN), 777u);

  const auto kPing = client.SendMessageToGameServer_Immediate("ping", {});  // beside the lanes
  EXPECT_TRUE(Settle([&] { return kPing->done(); }));
  EXPECT_THAT(server.bodiesTo("game/ping"), ElementsAre("uid=7&sessionkey=" + SESSION_KEY));

  const auto Synchronised = [&] { return server.bodiesTo("game/sync_servertime").size(); };
  // One request falls into these six seconds and the second into the next five. The times are
  // compared with "at least" because the clock may run on after it has been set.
  Seconds(6);  // in play the clock follows the server's
  EXPECT_EQ(Synchronised(), 1u);
  EXPECT_GE(UT_TimeManager::Instance()->GetSystemTime(), 63'000'000'000u);
  // A reply without a time must not set the clock back, so the same lower bound is checked again
  // afterwards.
  server.answers["game/sync_servertime"].body = Reply({});
  Seconds(5);
  EXPECT_EQ(Synchronised(), 2u);
  EXPECT_GE(UT_TimeManager::Instance()->GetSystemTime(), 63'000'000'000u);
  // Moving the state machine to the login state must stop the synchronisation: six more seconds
  // would have been long enough for another request, yet the count stays at 2.
  GameMain::Instance()->StateMachine()->FixCurrentState(LC_StateDefine::ST_GAME_LOGIN, 0, false);
  Seconds(6);
  EXPECT_EQ(Synchronised(), 2u);
}

TEST_F(OnlineGame, LogsInAgainAndGivesUpAfterTenSeconds) {
  run.expectError("Http Error");
  ASSERT_TRUE(LogIn());
  server.close();
  LC_LogicCommand::Command_RecruitOneUnit_InRest(111001);
  ASSERT_TRUE(Settle([&] { return client.GetNetState() == Client::CONNECTING; }));
  server.reopen();
  // Drops the message of the first login, so the counts below cover the attempts made after the
  // connection was lost.
  run.forgetLog();
  // No attempt after 1.5 seconds and one after 2.5 pins the first retry between these two moments.
  Seconds(1.5f);
  EXPECT_EQ(run.logged("Send Login Request!!"), 0);
  Seconds(1);
  EXPECT_EQ(run.logged("Send Login Request!!"), 1);
  EXPECT_TRUE(Settle([&] { return client.GetNetState() == Client::CONNETED; }));
  EXPECT_TRUE(Settle([&] { return server.bodiesTo("game/get_allassets").size() == 2; }));

  server.close();
  LC_LogicCommand::Command_RecruitOneUnit_InRest(111001);
  ASSERT_TRUE(Settle([&] { return client.GetNetState() == Client::CONNECTING; }));
  run.forgetLog();
  // Four attempts fit into 9.5 seconds, which agrees with one about every two seconds. The next
  // second crosses the limit of ten, and the state changes from CONNECTING to DISCONNECT without a
  // fifth attempt.
  Seconds(9.5f);
  EXPECT_EQ(client.GetNetState(), Client::CONNECTING);
  EXPECT_EQ(run.logged("Send Login Request!!"), 4);
  Seconds(1);
  EXPECT_EQ(client.GetNetState(), Client::DISCONNECT);
  server.reopen();
  // The server can be reached again and there is time for two more attempts, so an unchanged count
  // shows that the retries have really ended.
  Seconds(5);  // it waits for the player now
  EXPECT_EQ(run.logged("Send Login Request!!"), 4);
}

TEST_F(OnlineGame, IsPlayedFromTheLoginScreenAndLeadsBackThereWhenTheServerIsGone) {
  run.expectError("Http Error");
  run.expectError("UI Sys Tutorial Not Show");  // the first tutorial ends with the connection
  run.expectError("Tutorial Fail 10001");
  UI_Manager& kScreens = *UI_Manager::Instance();
  const auto Comes = [&](const auto& Holds) {  // within half a minute
    // Sixty steps of half a second. Unlike Settle this lets game time pass, which the change of
    // scenes and the login timers need. The condition is asked once more at the end, so success in
    // the last step still counts.
    for (int i = 0; i < 60 && !Holds(); ++i) Seconds(0.5f);
    return Holds();
  };
  const auto LoginShows = [&] { return kScreens.IsShowUISystem(UI_SYSTEM_LOGIN); };
  // The main map alone is not enough: the client must also be connected and the window about the
  // connection gone, or a game that is still reconnecting would pass.
  const auto InPlay = [&] {
    return LC_SceneManager::Instance()->GetCurrentShowSceneType() == LC_SceneManager::ST_MAIN_MAP &&
           client.GetNetState() == Client::CONNETED && !kScreens.IsShowUISystem(UI_SYSTEM_NETSTATE);
  };
  ASSERT_TRUE(Comes(LoginShows));
  kScreens.GetUISystem<UI_Sys_Login>(UI_SYSTEM_LOGIN)->OnBtn_GameStart();
  ASSERT_TRUE(Comes(InPlay));

  server.close();
  ASSERT_TRUE(Comes([&] { return kScreens.IsShowUISystem(UI_SYSTEM_NETSTATE); }));  // the clock asks for the time
  // The server stays closed until the client has given up. Reopened earlier, it would be found by
  // a retry, and the way back to the login screen would not be taken.
  ASSERT_TRUE(Comes([&] { return client.GetNetState() == Client::DISCONNECT; }));
  kScreens.GetUISystem<UI_Sys_NetState>(UI_SYSTEM_NETSTATE)->OnBtn_Mask();
  server.reopen();
  ASSERT_TRUE(Comes(LoginShows));
  kScreens.GetUISystem<UI_Sys_Login>(UI_SYSTEM_LOGIN)->OnBtn_GameStart();
  EXPECT_TRUE(Comes(InPlay));
}

TEST_F(OnlineGame, StandsStillWithTheGamesTime) {
  server.answers["login"].held = true;
  StartLogin();
  ASSERT_TRUE(Settle([&] { return server.requests.size() == 1; }));
  // A thousand frames without game time: had the timeout counted frames, or had the limit for
  // logging in done so, the state would have left CONNECTING.
  run.frames(1000, 0);
  EXPECT_EQ(client.GetNetState(), Client::CONNECTING);
  server.release();
  EXPECT_TRUE(Settle([&] { return client.GetNetState() == Client::CONNETED; }));
}

TEST_F(OnlineGame, IsNotLetInByARefusalOrAHalfReply) {
  run.expectError("Http Error login");
  run.expectError("Login Fail");
  // Each reply lacks something a login needs. An error code is read as a big-endian number, so the
  // bytes 00 00 00 CA are logged as 202; the explicit length keeps the string from ending at its
  // first zero byte. A uid of 0 counts as none, and an address that starts with file: counts as no
  // address.
  const struct {
    std::string reply, said;
  } cases[] = {
    {Reply({{"error", std::string("\0\0\0\xCA", 4)}}), "Login Fail :202"},
    {Reply({{"addr", server.address()}}), "Login Fail :no uid"},
    {Reply({{"uid", Number(0)}, {"addr", server.address()}}), "Login Fail :no uid"},
    {Reply({{"uid", Number(7)}}), "Login Fail :no addr"},
    {Reply({{"uid", Number(7)}, {"addr", "file:///etc/"}}), "Login Fail :no addr"},
    {"\x0A\x7F", "Http Error login/Can't decode reply"},
  };
  for (const auto& [reply, said] : cases) {
    server.answers["login"].body = reply;
    run.forgetLog();
    StartLogin();
    EXPECT_TRUE(Logged(said)) << said;
    EXPECT_EQ(client.GetNetState(), Client::CONNECTING);
    // The address of the game server must stay empty even where the refused reply contained one,
    // so nothing can be sent there.
    EXPECT_EQ(client.GameServerUrl(), "");
  }
  EXPECT_EQ(GameMain::Instance()->StateMachine()->CurrentStateType(), LC_StateDefine::ST_GAME_LOGIN);
}

TEST_F(OnlineGame, KeepsGoodRecordsWhenDamagedOnesArrive) {
  run.expectError("Can't Decode PB");
  run.expectError("ResponData Not Have");
  run.expectError("The game server gave no player data");
  ASSERT_TRUE(LogIn());
  // The first value cannot be decoded as a section. The second can, but it lists another unit than
  // the one the player has.
  const std::string kDamaged = "\x0A\x02\x0A", kWounded = SectionValue("asset_respawn", "UnitList { UnitTypeID: 5 }");
  server.answers["game/recruit_units"].body =
    Reply({{"dirty_assets", ""}, {"asset_cash", kDamaged}, {"asset_respawn", kWounded}});
  LC_LogicCommand::Command_RecruitOneUnit_InRest(111001);
  ASSERT_TRUE(Logged("Can't Decode PB MG_AssetCash_Data"));
  EXPECT_EQ(player.m_kAsset_Cash.GetCash(CT_COIN), 777u);
  // The respawn section from the same reply has replaced the old list, so unit 111001 is gone. One
  // damaged section keeps its old record and does not hold up the sections beside it.
  EXPECT_EQ(player.m_kAsset_Respawn.GetDataEntry(111001), nullptr);

  // A whole load without a session loads nothing; one that lacks a section empties it.
  server.answers["game/get_allassets"].body = Reply({{"asset_cash", ""}});
  client.SendMessageToGameServer("get_allassets", {});
  ASSERT_TRUE(Settle([&] { return client.GetNetState() == Client::CONNECTING; }));
  EXPECT_EQ(player.m_kAsset_Cash.GetCash(CT_COIN), 777u);

  // This time there is a session, so the load is accepted: the damaged cash keeps its 777, while
  // the units, which the reply does not mention, drop from 12 to 0.
  server.answers["game/get_allassets"].body = Reply({{"sessionkey", SESSION_KEY}, {"asset_cash", kDamaged}});
  client.SendMessageToGameServer("get_allassets", {});
  ASSERT_TRUE(Logged("ResponData Not Have asset_advertisement"));
  EXPECT_EQ(player.m_kAsset_Cash.GetCash(CT_COIN), 777u);
  EXPECT_EQ(player.m_kAsset_Unit.GetUnitCount(111001), 0u);
}

TEST_F(OnlineGame, TakesEachFailureAsItIs) {
  run.expectError("Http Error recruit_units");
  run.expectError("Session Error");
  ASSERT_TRUE(LogIn());
  // The status decides what follows: a 404 concerns the one request and leaves the client
  // connected, while the other failures send it back to CONNECTING. The 404 is also logged with
  // spaces around the slash. The last case promises 50 bytes and delivers four.
  const struct {
    WebAnswer answer;
    std::string said;
    Client::NetState after;
  } cases[] = {
    {{.status = 404}, "Http Error recruit_units / HTTP status 404", Client::CONNETED},
    {{.status = 500}, "Http Error recruit_units/HTTP status 500", Client::CONNECTING},
    {{.body = Reply({{"session_error", std::string("\0\0\0\x65", 4)}})}, "Session Error :101", Client::CONNECTING},
    {{.body = "\x0A\x7F"}, "Http Error recruit_units/Can't decode reply", Client::CONNECTING},
    {{.raw = "HTTP/1.1 200 -\r\nContent-Length: 50\r\n\r\nlies"},
     "Http Error recruit_units/Transferred a partial file",
     Client::CONNECTING},
  };
  for (const auto& [answer, said, after] : cases) {
    server.answers["game/recruit_units"] = answer;
    // The case before may have left the client in CONNECTING. Without this reset its state would
    // already match the next expectation and prove nothing.
    client.SetNetState(Client::CONNETED, true);
    run.forgetLog();
    LC_LogicCommand::Command_RecruitOneUnit_InRest(111001);
    EXPECT_TRUE(Logged(said)) << said;
    EXPECT_EQ(client.GetNetState(), after) << said;
  }
}

TEST_F(OnlineGame, SendsInFiveLanesAndWaitsFiveSeconds) {
  run.expectError("request timout");
  ASSERT_TRUE(LogIn());
  // The condition holds at its sixth call, so this runs exactly five rounds without game time.
  Settle([&, i = 0]() mutable { return ++i > 5; });  // the lane rests after a request
  server.answers["game/recruit_units"].held = true;
  const auto Arrived = [&] { return server.bodiesTo("game/recruit_units").size(); };
  // Seven requests for five lanes: five reach the server, which holds its answers, and two wait in
  // the client.
  for (int i = 0; i < 7; ++i) LC_LogicCommand::Command_RecruitOneUnit_InRest(111001);
  ASSERT_TRUE(Settle([&] { return Arrived() == 5; }));
  run.forgetLog();
  Seconds(4.75f);
  EXPECT_EQ(Arrived(), 5u);
  EXPECT_EQ(run.logged("request timout"), 0);
  // Lifted before the timeouts strike, so the two requests that then move up are answered. At 5.75
  // seconds the first five have failed and the arrivals have risen from 5 to 7.
  server.answers["game/recruit_units"].held = false;
  Seconds(1);
  EXPECT_EQ(run.logged("Http Error recruit_units/request timout"), 5);
  EXPECT_EQ(Arrived(), 7u);  // those behind go on, with the old session
  EXPECT_EQ(client.GetNetState(), Client::CONNECTING);
}

}  // namespace

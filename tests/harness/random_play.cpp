#include "harness/random_play.h"

#include "core/tables/cell_text.h"
#include "core/tables/game_data.h"
#include "harness/game_server.h"
#include "harness/map_screens.h"
#include "harness/random_finger.h"
#include "harness/server_replies.h"
#include "harness/tapping_player.h"
#include "maps_battles/battle_list.h"
#include "platform/ground/system/files.h"
#include "playerdata/messages/screen_calls.h"
#include "ui/battle/confirm/fight_confirm.h"
#include "ui/framework/shell/main_menu.h"
#include "ui/framework/shell/tutorial_drag.h"
#include "ui/meta/troop/recruit_confirm.h"

namespace {

double now(const TestRun& run) { return static_cast<double>(run.clock.utc) + run.clock.nanoseconds() * 1e-9; }

bool sceneIs(LC_SceneManager::SceneType type) {
  return LC_SceneManager::Instance() && LC_SceneManager::Instance()->GetCurrentShowSceneType() == type;
}

std::vector<std::string> shownScreens() {
  std::vector<std::string> names;
  for (const SceneObject* screen : LC_WorldManager::Instance()->m_kUINode->children())
    if (const UI_Base* base = screen->find<UI_Base>(); base && base->IsVisible()) names.push_back(screen->name);
  return names;
}

// ---- The way back

bool menuCanBeUsed() {
  const auto* menu = UI_Manager::Instance()->GetUISystem<UI_Sys_MainMenu>(UI_SYSTEM_MAINMENU);
  return sceneIs(LC_SceneManager::ST_MAIN_MAP) && menu && menu->IsMaxmize() &&
         TappingPlayer::canReach(*menu->m_akSystemButtons.back()->m_kImage_SystemIcon->object().parent());
}

const SceneObject* reachableBelow(const SceneObject& object, std::string_view name) {
  if (!object.on()) return nullptr;
  if (object.name == name && TappingPlayer::canReach(object)) return &object;
  for (const SceneObject* child : object.children())
    if (const SceneObject* found = reachableBelow(*child, name)) return found;
  return nullptr;
}

const SceneObject* wayOut() {
  const char* const answer = sceneIs(LC_SceneManager::ST_MAIN_MAP) ? "m_kBtn_Cancel" : "m_kBtn_Confirm";
  for (const char* name : {answer, "m_kCancleButton", "m_kNode_Back", "m_kNode_Close", "Btn_Close", "m_kBtn_Close",
                           "m_kBtn_Minimize", "m_kBtn_GiveUp", "m_kBtn_EnterGame"})
    if (const SceneObject* control = reachableBelow(*LC_WorldManager::Instance()->m_kUINode, name)) return control;
  return nullptr;
}

// ---- Saved games

constexpr int landInTheMiddle = 100006;

// Five lands are free.
void comeHalfWay() {
  constexpr int firstLand = 100001;
  LC_AssetManager& player = MapScreenRun::player();
  player.Debug_InitData();
  for (const auto& cash : LC_DBManager::Instance()->m_kCSVCashConfig) MapScreenRun::setCash(cash._iID, 600);
  for (int land = firstLand; land < landInTheMiddle; ++land) player.m_kAsset_WorldArea.AddAreaEntry(land);
  player.m_kAsset_WorldArea.RecomputeWorldStatus();
  player.m_kAsset_Hero.AddFightHeroEXP(500);
}

// In the middle, most of the lessons are still to come.
std::string savedGame(Progress progress) {
  constexpr int firstLesson = 10004;
  MapScreenRun game;
  if (progress == Progress::Late) game.ownEverything();
  else comeHalfWay();
  for (const auto& tutorial : LC_TutorialManager::Instance()->GetTutorialList()) {
    const int id = tutorial->TutorialID();
    game.player().m_kAsset_Tutorial.SetTutorialComplete(id, progress == Progress::Late || id < firstLesson);
  }
  return Bytes(playerState());
}

// Until the player's data are loaded.
void startGame(TestRun& run) {
  run.restart();
  run.framesUntil([] { return GameMain::Instance() && GameMain::Instance()->GameInit(); });
}

// Those in revolt, and the first that is not free yet.
std::vector<int> landsToFightFor() {
  std::vector<int> lands;
  for (const auto& land : LC_DBManager::Instance()->m_kCSVWorldAreaConfig) {
    const auto owned = LC_AssetManager::Instance()->m_kAsset_WorldArea.GetAreaEntry(land._iID);
    if (!owned || owned->m_bIsRebel) lands.push_back(land._iID);
    if (!owned) break;
  }
  return lands;
}

std::vector<ListedBattle> battlesToFight() {
  std::vector<ListedBattle> battles = AllBattles();
  std::erase_if(battles, [](const ListedBattle& battle) {
    return battle.fight.kind == LC_Helper::MT_STORY &&
           LC_AssetManager::Instance()->m_kAsset_WorldArea.GetAreaEntry(battle.fight.area);
  });
  return battles;
}

// ---- A sitting

class Sitting {
public:
  explicit Sitting(const RandomPlay& play) : m_play(play) {
    startFrom(m_run, play.from);
    if (play.withServer) m_server.emplace(m_run).restartGame();
  }

  void play() {
    if (!logIn()) return;
    for (int round = 1; round <= m_play.rounds; ++round) {
      SCOPED_TRACE("round " + std::to_string(round));
      playRound(round);
      const bool quits = !m_play.withServer && (round == m_play.rounds || m_random.whole(0, 4) == 0);
      if (!(quits ? comeBackLater() : findMenu())) return;
      m_run.forgetLog();
    }
    std::printf("Seen: %s\n", testing::PrintToString(m_seen).c_str());
  }

private:
  // By itself the finger would seldom get to a far land's building or into a battle, and would give up at once. So it
  // is put there in turn; only a new player goes all the way himself.
  void playRound(int round) {
    const float seconds = m_play.secondsEach;
    if (m_play.from == Progress::New) return wander(m_finger, seconds);
    if (round % 3 == 1) {
      m_run.enter(anyOf(battlesToFight()).fight);
      RandomFinger fighter(m_run, m_play.seed + static_cast<uint64_t>(round));
      fighter.avoid("m_kBtn_GiveUp");
      wander(fighter, seconds / 2);
      return wander(m_finger, seconds / 2);
    }
    if (round % 3 == 2) showMapScreen(anyOf(mapScreens()).type);
    else if (const std::vector<int> lands = landsToFightFor(); !lands.empty()) UI_Sys_FightConfirm::Open(anyOf(lands));
    wander(m_finger, seconds);
  }

  template<class List> std::ranges::range_value_t<List> anyOf(const List& list) {
    return list[static_cast<size_t>(m_random.whole(0, static_cast<int>(list.size())))];
  }

  void wander(RandomFinger& finger, float seconds) {
    for (const double end = now(m_run) + seconds; now(m_run) < end;) {
      finger.makeOneMove();
      letServerAnswer();
      for (const std::string& name : shownScreens()) m_seen.insert(name.substr(0, name.find('|')));
    }
  }

  bool findMenu() {
    return findMainMenu(m_run, [this] { letServerAnswer(); });
  }

  bool logIn() {
    m_run.framesUntil([] { return sceneIs(LC_SceneManager::ST_LOGIN); });
    return findMenu();
  }

  bool comeBackLater() {
    constexpr int hoursAway = 9;
    const std::string left = playerState().DebugString();
    m_run.end();
    m_run.clock.utc += hoursAway * 3600;
    startGame(m_run);
    EXPECT_EQ(playerState().DebugString(), left) << "The saved game loads to another state";
    return logIn();
  }

  void letServerAnswer() {
    if (m_server) m_server->answerAll();
  }

  const RandomPlay m_play;
  std::optional<GameServer> m_server;
  FightRun m_run;
  Random m_random{m_play.seed};
  RandomFinger m_finger{m_run, m_play.seed};
  std::set<std::string> m_seen;
};

}  // namespace

void PrintTo(const RandomPlay& play, std::ostream* out) {
  constexpr const char* names[] = {"New", "Middle", "Late"};
  *out << names[static_cast<int>(play.from)] << play.seed << (play.withServer ? "WithServer" : "");
}

void startFrom(FightRun& run, Progress progress) {
  run.expectError("Google Play SDK authenticate failure");  // the finger may choose it, but it does not exist here
  run.end();
  const std::filesystem::path save = run.folder / "user" / "save.dat";
  if (progress == Progress::New) removeFile(save);
  else writeFile(save, savedGame(progress));
  startGame(run);
  if (progress == Progress::Middle) run.raiseTroop(Fight::story(landInTheMiddle).strength());
}

void showMapScreen(UIType screen) {
  if (screen == UI_SYSTEM_RECRUIT_CONFIRM) OpenRecruitConfirm();
  else if (screen == UI_SYSTEM_REWARD_FORMULA) LC_ScreenCalls::Instance().ShowNewFormula(111102);
  else if (screen == UI_SYSTEM_REWARDLIST)
    LC_ScreenCalls::Instance().ShowRewardList(UT_Helper::ParseVector4IntList("100 100 0 20|300 211002 0 2"));
  else UI_Manager::Instance()->ShowUISystem(screen);
}

void playAtRandom(const RandomPlay& play) { Sitting(play).play(); }

bool findMainMenu(TestRun& run, const std::function<void()>& afterEachMove) {
  constexpr double mostSeconds = 900;  // the first tutorial leads on to a battle
  constexpr int framesBetweenTaps = 20, tapsBeforeAnythingGoes = 6, looksUntilNoLessonComes = 6;
  Finger finger(run);
  RandomFinger anyFinger(run, static_cast<uint64_t>(run.clock.utc));
  int taps = 0, looksAtMenu = 0;
  for (const double end = now(run) + mostSeconds; now(run) < end; afterEachMove()) {
    run.frames(framesBetweenTaps);
    looksAtMenu = menuCanBeUsed() ? looksAtMenu + 1 : 0;
    if (looksAtMenu == looksUntilNoLessonComes) return true;
    if (looksAtMenu > 0) continue;
    const SceneObject* control = wayOut();
    if (const auto* hint = findFirst<UI_Page_Tutorial_Drag>())
      finger.drag(hint->m_kEffectForm->object(), hint->m_kEffectTo->object());
    else if (control && ++taps % tapsBeforeAnythingGoes != 0) finger.tap(*control);
    else anyFinger.makeOneMove();
  }
  ADD_FAILURE() << "There is no way to the main menu from " << testing::PrintToString(shownScreens()) << " in tutorial "
                << LC_TutorialManager::Instance()->GetCurrentRunningTutorialID();
  return false;
}

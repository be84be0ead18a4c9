/*
 * Lets a random finger play the whole game for several rounds, and collects the names of the
 * screens, battle kinds and results that it came upon. A sitting may begin from a save that is
 * made here in a run of its own. After each round it either finds the way back to the main menu or
 * quits, and then the save has to load to the state that was left. findMainMenu can be used
 * without a sitting; its callback lets a sitting keep its server answering and its notes complete
 * on the way.
 */
#include "harness/random_play.h"

#include "core/tables/game_data.h"
#include "harness/game_server.h"
#include "harness/map_screens.h"
#include "harness/random_finger.h"
#include "harness/server_replies.h"
#include "harness/tapping_player.h"
#include "maps/world/world_tick.h"
#include "platform/ground/system/files.h"
#include "ui/framework/shell/main_menu.h"
#include "ui/framework/shell/tutorial_drag.h"

#include <boost/describe/enum_to_string.hpp>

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

// Searches depth first and skips whole branches that are off. A match that cannot be reached does
// not end the search, so a covered button gives way to a reachable one of the same name.
const SceneObject* reachableBelow(const SceneObject& object, std::string_view name) {
  if (!object.on()) return nullptr;
  if (object.name == name && TappingPlayer::canReach(object)) return &object;
  for (const SceneObject* child : object.children())
    if (const SceneObject* found = reachableBelow(*child, name)) return found;
  return nullptr;
}

// The names stand in order of preference: the whole tree is searched for one before the next is
// tried. On the main map a question is cancelled first, elsewhere it is confirmed. Null when none
// can be reached.
const SceneObject* wayOut() {
  const char* const answer = sceneIs(LC_SceneManager::ST_MAIN_MAP) ? "m_kBtn_Cancel" : "m_kBtn_Confirm";
  for (const char* name : {answer, "m_kCancleButton", "m_kNode_Back", "m_kNode_Close", "Btn_Close", "m_kBtn_Close",
                           "m_kBtn_Minimize", "m_kBtn_GiveUp", "m_kBtn_EnterGame"})
    if (const SceneObject* control = reachableBelow(*LC_WorldManager::Instance()->m_kUINode, name)) return control;
  return nullptr;
}

// ---- Saved games

void own(std::span<const int> lands, MapScreenRun& game) {
  LC_AssetManager& player = game.player();
  player.Debug_InitData();
  for (const auto& cash : Tables().m_kCSVCashConfig) game.setCash(cash._iID, 600);
  for (int land : lands) player.m_kAsset_WorldArea.AddAreaEntry(land);
  // Comes after the loop, so that the status takes in all the added lands.
  player.m_kAsset_WorldArea.RecomputeWorldStatus();
  player.m_kAsset_Hero.AddFightHeroEXP(500);
}

// In the middle any land may be the next, and most of the lessons are still to come. Late, all is owned. In both, one
// land has risen.
std::string savedGame(Progress progress, uint64_t seed) {
  constexpr int firstLesson = 10004;
  const bool late = progress == Progress::Late;
  MapScreenRun game;
  gameRandom() = Random(seed);
  const std::vector<int> lands = Fight::lands();
  // In the middle this lies between 1 and size - 1: with 10 lands and seed 3 it is 10 - 1 - 3 = 6,
  // so the first six are owned and lands[6] is next. At least one is owned, so there is one that
  // can rise. It takes two lands or more, or the remainder would divide by zero.
  const size_t next = late ? lands.size() : lands.size() - 1 - seed % (lands.size() - 1);
  game.raiseTroop(Fight::story(late ? lands.back() : lands[next]).strength());
  if (late) game.ownEverything();
  else own(std::span(lands).first(next), game);
  const int risenLand = lands[static_cast<size_t>(gameRandom().whole(0, static_cast<int>(next)))];
  WorldTick::Rebel(*game.player().m_kAsset_WorldArea.GetAreaEntry(risenLand));
  for (const auto& tutorial : LC_TutorialManager::Instance()->GetTutorialList()) {
    const int id = tutorial->TutorialID();
    game.player().m_kAsset_Tutorial.SetTutorialComplete(id, late || id < firstLesson);
  }
  return Bytes(playerState());
}

TestSetup setupOf(const RandomPlay& play) {
  TestSetup setup{.scene = "GameMain", .wholeGame = true, .seed = play.seed};
  if (play.onThreads) {
    setup.loadFrames = 0;
    setup.backgroundAtOnce = false;
    setup.shortestFrame = 0.002f;
  }
  // savedGame opens a run of its own, which is gone when it returns, before the sitting's run is
  // built.
  if (play.from != Progress::New) setup.userFiles["save.dat"] = savedGame(play.from, play.seed);
  return setup;
}

// ---- A sitting

class Sitting {
public:
  explicit Sitting(const RandomPlay& play) : m_play(play), m_run(setupOf(play)) {
    m_run.expectError("Google Play SDK authenticate failure");  // the finger may choose it, but it does not exist here
    waitForPlayer();
    if (play.withServer) m_server.emplace(m_run).restartGame();
  }

  Reached play() {
    bool goesOn = logIn();
    for (int round = 1; goesOn && round <= m_play.rounds; ++round) {
      SCOPED_TRACE("round " + std::to_string(round));
      wander(/*lucky=*/round % 2 == 0);
      // With a server the game is not quit. Without one the last round ends in a restart, so a
      // sitting that gets that far has tested its save at least once.
      const bool quits = !m_play.withServer && (round == m_play.rounds || m_random.whole(0, 4) == 0);
      goesOn = quits ? comeBackLater() : findMenu();
      m_run.forgetLog();
    }
    return m_reached;
  }

private:
  // Left to itself the finger would give up every battle within seconds. And it would never free a land, with all that
  // follows: so in a lucky round the battle is won for it when its courage ends.
  void wander(bool lucky) {
    constexpr float secondsOfCourage = 40;
    for (const double end = now(m_run) + m_play.secondsEach; now(m_run) < end;) {
      // Asked anew before each move, as the last one may have begun or ended a battle.
      const LC_MapLogic_FightBase* battle = LC_MapLogic_FightBase::Shown();
      m_finger.avoidNothing();
      // For 40 seconds the button is avoided. After that the finger may give up in an odd round,
      // while in an even one the victory is sent at each move until the battle is gone.
      if (battle && battle->GetMapLogicRunTime() < secondsOfCourage) m_finger.avoid("m_kBtn_GiveUp");
      else if (battle && lucky)
        LC_SceneManager::Instance()->NotifyGameEvent(LC_GameEvent(LC_GameEvent::ET_FIGHT_DEBUG_WIN));
      m_finger.makeOneMove();
      afterMove();
    }
  }

  void afterMove() {
    if (m_server) m_server->answerAll();
    const auto note = [this](auto enumerator) { m_reached.insert(boost::describe::enum_to_string(enumerator, "")); };
    // Goes through the enumerators that are described to Boost, so a new screen is noted without a
    // change here once its description exists.
    boost::mp11::mp_for_each<boost::describe::describe_enumerators<UIType>>([&](auto screen) {
      if (screen.value != UI_SYSTEM_SCENELOADER && MapScreenRun::isShown(screen.value)) note(screen.value);
    });
    if (const LC_MapLogic_FightBase* battle = LC_MapLogic_FightBase::Shown()) {
      note(battle->m_eMapLogicType);
      if (battle->GetFightResult() != LC_MapLogic_FightBase::FR_NONE) note(battle->GetFightResult());
    }
  }

  void waitForPlayer() {
    m_run.framesUntil([] { return GameMain::Instance() && GameMain::Instance()->GameInit(); });
  }

  bool findMenu() {
    return findMainMenu(m_run, [this] { afterMove(); });
  }

  bool logIn() {
    m_run.framesUntil([] { return sceneIs(LC_SceneManager::ST_LOGIN); });
    return findMenu();
  }

  bool comeBackLater() {
    constexpr int hoursAway = 9;
    expectFreshSave();
    // The end of the game pays for a battle that is decided.
    if (LC_MapLogic_FightBase* battle = LC_MapLogic_FightBase::Shown()) battle->FinishBeforeEnd();
    // Taken after the battle has paid, and compared before logging in, since play goes on from
    // there. As text, a difference can be read in the failure.
    const std::string left = playerState().DebugString();
    m_run.end();
    m_run.clock.utc += hoursAway * 3600;
    m_run.restart();
    waitForPlayer();
    EXPECT_EQ(playerState().DebugString(), left) << "The saved game loads to another state";
    return logIn();
  }

  // It is saved every few seconds, but on a busy machine a thread may need as long as many frames.
  void expectFreshSave() const {
    constexpr uint64_t mostSeconds = 60;
    // A missing file is read as empty text, which leaves the saved time at 0, and then the
    // comparison of times fails.
    Protocol::MG_Assets_Data saved;
    EXPECT_TRUE(saved.ParseFromString(readText(m_run.folder / "user" / "save.dat").value_or("")));
    // The limit is added to the saved time, because an unsigned difference would wrap if the save
    // were the later of the two.
    EXPECT_LT(playerState().assetworldarea().lastupdatesystemtime(),
              saved.assetworldarea().lastupdatesystemtime() + mostSeconds);
  }

  const RandomPlay m_play;
  // Declared before the run and so destroyed after it: the game ends while its server still
  // stands.
  std::optional<GameServer> m_server;
  TestRun m_run;
  Random m_random{m_play.seed};
  RandomFinger m_finger{m_run, m_play.seed};
  Reached m_reached;
};

}  // namespace

// Indexed by the value of the enumerator, so the names must keep the order of Progress.
void PrintTo(Progress progress, std::ostream* out) {
  constexpr const char* names[] = {"New", "Middle", "Late"};
  *out << names[static_cast<int>(progress)];
}

// Middle progress with seed 3 and a server prints as Middle3WithServer.
void PrintTo(const RandomPlay& play, std::ostream* out) {
  PrintTo(play.from, out);
  *out << play.seed << (play.withServer ? "WithServer" : "") << (play.onThreads ? "OnThreads" : "");
}

Reached playAtRandom(const RandomPlay& play) { return Sitting(play).play(); }

bool findMainMenu(TestRun& run, const std::function<void()>& afterEachMove) {
  constexpr double mostSeconds = 900;  // the first tutorial leads on to a battle
  constexpr int framesBetweenTaps = 20, tapsBeforeAnythingGoes = 6, looksUntilNoLessonComes = 6;
  Finger finger(run);
  RandomFinger anyFinger(run, static_cast<uint64_t>(run.clock.utc));
  int taps = 0, looksAtMenu = 0;
  for (const double end = now(run) + mostSeconds; now(run) < end; afterEachMove()) {
    run.frames(framesBetweenTaps);
    // The menu must be usable at six looks in a row, 20 frames apart, because a lesson may still
    // begin and cover it. One bad look starts the count again. Nothing is tapped in between, but
    // afterEachMove still runs after the continue.
    looksAtMenu = menuCanBeUsed() ? looksAtMenu + 1 : 0;
    if (looksAtMenu == looksUntilNoLessonComes) return true;
    if (looksAtMenu > 0) continue;
    const SceneObject* control = wayOut();
    // A drag hint goes before any button. Otherwise the way out is tapped five times and the sixth
    // turn is a random move, which helps past a button that leads nowhere. Without a way out the
    // move is random too.
    if (const auto* hint = findFirst<UI_Page_Tutorial_Drag>())
      finger.drag(hint->m_kEffectForm->object(), hint->m_kEffectTo->object());
    else if (control && ++taps % tapsBeforeAnythingGoes != 0) finger.tap(*control);
    else anyFinger.makeOneMove();
  }
  ADD_FAILURE() << "There is no way to the main menu from " << testing::PrintToString(shownScreens()) << " in tutorial "
                << LC_TutorialManager::Instance()->GetCurrentRunningTutorialID();
  return false;
}

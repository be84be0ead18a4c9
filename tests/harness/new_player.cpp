/*
 * Plays the game as a person would, with taps and drags, and keeps pictures along the way. Each
 * step waits for something to appear, acts, and returns whether it succeeded, so that steps can be
 * chained and the first failure ends the chain. Waits that must succeed go through comesAbout,
 * which records the test failure and a picture. The steps rely on the state that earlier ones
 * leave: a battle needs the confirmation screen, and the orders need the battle.
 */
#include "harness/new_player.h"

#include "battle/units/actor/actor.h"
#include "battle/units/input/unit_selector.h"
#include "battle/units/registry/unit_registry.h"
#include "maps/fight/map_logic_fight_base.h"
#include "maps/world/map_logic_main_map.h"
#include "playerdata/messages/screen_calls.h"
#include "ui/battle/confirm/fight_confirm.h"
#include "ui/battle/confirm/rebel_page.h"
#include "ui/battle/confirm/story_page.h"
#include "ui/battle/hero/fight_hero.h"
#include "ui/battle/hud/condition_brief.h"
#include "ui/battle/hud/map_logic_hud.h"
#include "ui/battle/result/fight_result.h"
#include "ui/battle/shown_logic.h"
#include "ui/battle/troop/troop_tags.h"
#include "ui/framework/map_screen.h"
#include "ui/framework/shell/main_menu.h"
#include "ui/framework/shell/tutorial.h"
#include "ui/meta/troop/recruit_confirm.h"
#include "ui/meta/worldarea/area_panel.h"

namespace {

// Where the player taps when no particular object is meant, and where drags of the view begin.
constexpr Vec2 MIDDLE_OF_FIELD{667, 420};

bool isShown(UIType screen) { return UI_Manager::Instance()->IsShowUISystem(screen); }
// Asks the fight that is shown, so it may be called only while there is one.
bool isDecided() { return LC_MapLogic_FightBase::Shown()->GetFightResult() != LC_MapLogic_FightBase::FR_NONE; }

// Null both when the screen does not exist and when it holds no such part, so callers can test for
// either at once.
template<class T> T* firstOn(UIType screen) {
  const UI_Base* shown = UI_Manager::Instance()->GetUISystem(screen);
  return shown ? findFirstIn<T>(shown->object()) : nullptr;
}

int runningTutorial() { return LC_TutorialManager::Instance()->GetCurrentRunningTutorialID(); }
bool isBannerShown() { return LC_ScreenCalls::Instance().IsImportantRewardShown(); }
bool guideSpeaks() { return firstOn<UI_Page_Tutorial_Guid>(UI_SYSTEM_TUTORIAL); }
const UI_Page_Tutorial_Drag* dragPage() { return firstOn<UI_Page_Tutorial_Drag>(UI_SYSTEM_TUTORIAL); }

// The page can be there with its hand switched off; then the player is not being asked to press
// anything.
const PushButton* hand() {
  const auto* page = firstOn<UI_Page_Tutorial_ClickBtn>(UI_SYSTEM_TUTORIAL);
  return page && page->m_kBtn_Hand->object().on() ? page->m_kBtn_Hand.get() : nullptr;
}

struct Encounter {
  const LC_Actor_Unit* foe = nullptr;
  float distance = std::numeric_limits<float>::max();  // from the nearest of the troop
};

// Compares every living friend with every living foe and keeps the closest pair. If either side
// has nobody left, the foe stays null and the distance the largest float, so a test for nearness
// fails.
Encounter nextEncounter() {
  Encounter nearest;
  const UnitList& units = LC_ActorManager_Unit::Instance()->GetAllUnits();
  for (const LC_Actor_Unit* own : units) {
    if (own->Dead() || own->FactionType() != LC_Helper::FT_FRIEND_LOCAL) continue;
    for (const LC_Actor_Unit* foe : units) {
      if (foe->Dead() || foe->FactionType() != LC_Helper::FT_ENEMY_LOCAL) continue;
      const float distance = length(foe->Position() - own->Position());
      if (distance < nearest.distance) nearest = {foe, distance};
    }
  }
  return nearest;
}

}  // namespace

// The failure is recorded without ending the test, so callers have to pass the false on. A limit
// of 0 is used after other waits, to turn their outcome into a report.
bool NewPlayer::comesAbout(const std::function<bool()>& holds, const std::string& what, float mostSeconds) {
  if (waitUntil(holds, mostSeconds)) return true;
  ADD_FAILURE() << "The player waits in vain for " << what;
  sees("stuck");
  return false;
}

bool NewPlayer::tapUntil(const std::function<bool()>& holds, const std::string& what) {
  constexpr int mostTaps = 60;
  // The wait comes before each tap, so nothing is tapped when the condition holds already. Sixty
  // rounds of 0.8 seconds give about 48 seconds at most.
  for (int i = 0; i < mostTaps && !waitUntil(holds, 0.8f); ++i) m_finger.tap(MIDDLE_OF_FIELD);
  return comesAbout(holds, what, 0);
}

// ---- Listening

bool NewPlayer::awaitGuide(int tutorialID) {
  return comesAbout([=] { return runningTutorial() == tutorialID; }, "tutorial " + std::to_string(tutorialID));
}

// Does one thing the guide asks for. It also succeeds when the tutorial ends by itself while the
// player waits.
bool NewPlayer::followGuide() {
  // Kept from the beginning, so that the change to another tutorial counts as the end just like
  // the change to none.
  const int tutorial = runningTutorial();
  const auto isOver = [=] { return runningTutorial() != tutorial; };
  const auto isAsked = [] {
    return isBannerShown() || isShown(UI_SYSTEM_TALK) || guideSpeaks() || hand() || dragPage();
  };
  if (!comesAbout([&] { return isOver() || isAsked(); }, "the guide's next word")) return false;
  if (isOver()) return true;
  // A talk may need many taps and has its own loop, so it is not handled as a single move.
  if (isShown(UI_SYSTEM_TALK)) return hearTalk();

  m_game.wait(1.2f);  // to read
  sees("tutorial_" + std::to_string(tutorial));
  // The hand goes before the drag, and a tap in the middle is left for banners and for a guide who
  // only speaks.
  if (const PushButton* button = hand()) m_finger.tap(button->object());
  else if (const auto* page = dragPage()) m_finger.drag(page->m_kEffectForm->object(), page->m_kEffectTo->object());
  else m_finger.tap(MIDDLE_OF_FIELD);
  // A banner that is still up gets another second, or the next move would find it again at once.
  if (isBannerShown()) m_game.wait(1);
  return true;
}

// Thirty moves are the limit, so a guide who keeps asking for the same thing fails the last check
// and does not hang the test.
bool NewPlayer::hearGuide(int tutorialID) {
  constexpr int mostMoves = 30;
  if (!awaitGuide(tutorialID)) return false;
  for (int i = 0; i < mostMoves && runningTutorial() == tutorialID; ++i)
    if (!followGuide()) return false;
  return comesAbout([=] { return runningTutorial() != tutorialID; }, "the end of the tutorial", 0);
}

bool NewPlayer::hearTalk() {
  // Nobody talking is a success, which lets other steps call this whether or not there is a talk.
  if (!isShown(UI_SYSTEM_TALK)) return true;
  m_game.wait(2);
  sees("talk");
  return tapUntil([] { return !isShown(UI_SYSTEM_TALK); }, "the end of the talk");
}

// ---- On the map

bool NewPlayer::waitForMenu() {
  return comesAbout([] { return isShown(UI_SYSTEM_MAINMENU) && LC_ScreenCalls::Instance().IsMainMenuMaximised(); },
                    "the menu");
}

bool NewPlayer::openFromMenu(UIType screen) {
  if (!waitForMenu()) return false;
  // If no button belongs to the screen, nothing is tapped and the wait below reports it.
  for (const auto& button : m_game.screen<UI_Sys_MainMenu>(UI_SYSTEM_MAINMENU)->m_akSystemButtons)
    if (button->m_eUIType == screen && !tap(button->m_kImage_SystemIcon->object().parent())) return false;
  return comesAbout([=] { return isShown(screen); }, enumText(screen));
}

bool NewPlayer::backToMenu() {
  // With no map screen open there is nothing to close, and only the menu is awaited.
  const UI_MapScreen* screen = findFirst<UI_MapScreen>();
  return (!screen || tap(screen->m_kNode_Close)) && waitForMenu();
}

bool NewPlayer::placeInTroop(int unitTypeID) {
  // The object's name carries the unit's number after a bar, as in "UI_Com_Troop_UnitFormula|12"
  // for unit 12.
  if (!tapTwice(findObject("UI_Com_Troop_UnitFormula|" + std::to_string(unitTypeID)))) return false;
  m_game.wait(1);
  sees("troop");
  return true;
}

bool NewPlayer::callToBattle(int areaID) {
  if (!waitForMenu()) return false;
  m_game.wait(2);
  sees("map");
  const UI_Page_WorldArea* panel = ShownMapLogic<LC_MapLogic_MainMap>()->GetWorldArea(areaID)->UICom_WorldArea();
  const PushButton* call = panel ? findFirstIn<PushButton>(panel->m_kCom_State->object()) : nullptr;
  // The button stands at a place in the world, so the view has to be moved there before it can be
  // tapped.
  if (call && !lookAt(call->object().worldPosition())) return false;
  if (!tap(call) || !hearTalk() || !comesAbout([] { return isShown(UI_SYSTEM_FIGHTCONFIRM); }, "the confirmation"))
    return false;
  m_game.wait(2);
  sees("confirmation");
  return true;
}

bool NewPlayer::recruitAll() {
  const auto& button = firstOn<UI_Page_FightConfirm_Area>(UI_SYSTEM_FIGHTCONFIRM)->m_kBtn_RecruitAll;
  // A disabled button means that there is nothing to do here, which counts as success.
  if (!button->ButtonEnable()) return true;
  return tap(button) && tap(m_game.screen<UI_Sys_RecruitConfirm>(UI_SYSTEM_RECRUIT_CONFIRM)->m_kConfirmButton);
}

bool NewPlayer::startBattle() {
  return tap(firstOn<UI_Page_FightConfirm_Area>(UI_SYSTEM_FIGHTCONFIRM)->m_kBtn_Fight) && awaitBattle();
}

bool NewPlayer::awaitBattle() {
  return comesAbout([] { return isShown(UI_SYSTEM_MAPLOGIC); }, "the battle");
}

// ---- In a battle

bool NewPlayer::closeBrief() {
  const auto& brief = m_game.screen<UI_Sys_MapLogic>(UI_SYSTEM_MAPLOGIC)->m_kPage_FightConditionBrief;
  m_game.wait(2);
  sees("brief");
  return tap(brief->m_kBtn_Minimize) && comesAbout([&] { return !brief->IsMaxmize(); }, "the brief to close");
}

bool NewPlayer::selectFirstTag() {
  // Looked up anew for each use, so no pointer is kept over the frames of the wait.
  const auto firstTag = [] { return firstOn<UI_Com_FightTroop_TroopTag_Default>(UI_SYSTEM_FIGHTTROOP); };
  return comesAbout(firstTag, "a tag") && tap(firstTag()->m_kUINode) &&
         comesAbout([] { return LC_UnitSelector::Instance()->HaveSelectUnit(); }, "the selection");
}

// Drags the view until the place lies less than 200 from the middle of the field, measuring again
// after each drag since its effect on the view is not known beforehand.
bool NewPlayer::lookAt(Vec3 place) {
  constexpr float nearEnough = 200, longestDrag = 200;
  constexpr int mostDrags = 30;
  for (int i = 0; i < mostDrags; ++i) {
    const Vec2 away = Finger::over(place) - MIDDLE_OF_FIELD;
    if (length(away) < nearEnough) return true;
    // Dragging away from the place brings it nearer. With the place at (1067, 420), the finger
    // goes from (667, 420) to (467, 420). The length is at least 200 here, so the division cannot
    // meet a zero.
    m_finger.drag(MIDDLE_OF_FIELD, MIDDLE_OF_FIELD - away * (longestDrag / length(away)), 10);
    m_game.wait(0.3f);
  }
  // A condition that cannot hold, used to report the failure in the usual way.
  return comesAbout([] { return false; }, "the view to reach a place", 0);
}

bool NewPlayer::attackNearestFoe() {
  const LC_Actor_Unit* foe = nextEncounter().foe;
  // With no foe left there is no order to give, and the battle may simply not be decided yet.
  if (!foe) return true;
  // Copied first, because frames pass while the view moves and the foe may walk on or die
  // meanwhile.
  const Vec3 place = foe->Position();
  if (!lookAt(place)) return false;
  m_finger.tap(Finger::over(place));
  return true;
}

bool NewPlayer::castFirstHeroSkill(Vec3 place) {
  // The view is moved before the skill is chosen, so that no drag falls into the aiming.
  if (!lookAt(place) || !tap(firstOn<UI_Com_FightHero_SkillEntry>(UI_SYSTEM_FIGHTHERO)->m_kBtn_Skill)) return false;
  m_game.wait(0.8f);
  sees("aiming");
  m_finger.tap(Finger::over(place));
  // The closing of the aiming screen is the sign that the tap was accepted as a target.
  if (!comesAbout([] { return !isShown(UI_SYSTEM_FIGHTHERO_SKILLEXECUTOR); }, "the skill to be cast", 1)) return false;
  m_game.wait(0.6f);
  sees("skill");
  return true;
}

// An order every few seconds, and the hero's first skill on the first foe that is met.
bool NewPlayer::fightUntilDecided(float mostSeconds) {
  constexpr float secondsBetweenOrders = 3, withinReach = 3;
  // Measured in the game's process time, and checked only between orders, so the last order may
  // run over it.
  const float end = UT_TimeManager::ProcessTime() + mostSeconds;
  // Without a skill entry on the screen the cast counts as done, so the loop gives only orders to
  // attack.
  bool hasCast = !firstOn<UI_Com_FightHero_SkillEntry>(UI_SYSTEM_FIGHTHERO);
  const auto isTimeToCast = [&] { return !hasCast && nextEncounter().distance < withinReach; };
  while (!isDecided() && UT_TimeManager::ProcessTime() < end) {
    if (!attackNearestFoe()) return false;
    // Ends early on a decision or when a foe comes within reach. Running out of time is normal
    // here, so the result is ignored.
    waitUntil([&] { return isDecided() || isTimeToCast(); }, secondsBetweenOrders);
    // Checked again because the wait may just have timed out. When it holds, a foe lies nearer
    // than 3, so the pointer used for the cast is not null.
    if (isDecided() || !isTimeToCast()) continue;
    // Set before the attempt, so the skill is tried once only.
    hasCast = true;
    if (!castFirstHeroSkill(nextEncounter().foe->Position())) return false;
  }
  // Also reached when the time has run out, and then fails.
  if (!comesAbout(isDecided, "the decision", 0)) return false;
  m_game.wait(1);
  sees("decision");
  return true;
}

bool NewPlayer::leaveResult() {
  if (!comesAbout([] { return isShown(UI_SYSTEM_FIGHTRESULT); }, "the result")) return false;
  m_game.wait(3);
  // This screen appears only after some battles, and it has to be closed before the pages of the
  // result can be tapped.
  if (isShown(UI_SYSTEM_REWARD_FORMULA)) {
    sees("new_formula");
    if (!tapUntil([] { return !isShown(UI_SYSTEM_REWARD_FORMULA); }, "the new formula to close")) return false;
  }
  // Two pages follow each other, each left with a tap; the wait before it gives the page time to
  // finish.
  for (const char* page : {"result", "deeds"}) {
    m_game.wait(6);
    sees(page);
    m_finger.tap(MIDDLE_OF_FIELD);
  }
  // After the second tap the result must be gone. A talk may follow, and only then is the main map
  // awaited.
  return comesAbout([] { return !isShown(UI_SYSTEM_FIGHTRESULT); }, "the result to close", 0) && hearTalk() &&
         comesAbout([] { return ShownMapLogic<LC_MapLogic_MainMap>() != nullptr; }, "the map");
}

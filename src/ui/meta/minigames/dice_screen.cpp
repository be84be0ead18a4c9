/*
 * Plays a round of the shell game as a state machine that rests in GS_END. OnBtn_Play() leaves
 * that state, and timed ticks in frame() carry the round through greeting, showing and shuffling
 * to GS_WAIT_PICK. The pick sends a command, its result arrives in PlayGameResultEffect(), and one
 * more timed state leads back to GS_END. _setCurrentGameState() does what happens once on entering
 * a state and restarts its clock, while _updateGameState() does what depends on the time spent in
 * it.
 */
#include "ui/meta/minigames/dice_screen.h"

#include "core/shared/protocol_enums.h"
#include "platform/ground/basics/random.h"
#include "platform/ground/description/class_registration.h"
#include "platform/ground/system/game_clock.h"
#include "playerdata/commands/logic_command.h"
#include "playerdata/records/asset_manager.h"
#include "presentation/models/visible.h"
#include "ui/framework/shell/interface_model.h"

using namespace platform;

PLATFORM_CLASS(UI_Com_Dice_BowlEntry)
PLATFORM_CLASS(UI_Sys_MiniGame_Dice)

namespace {

constexpr float TICK_SECONDS = 0.2f;
// Seconds within a state.
constexpr float GREETING_ENDS = 0.5f, BOWLS_GO_DOWN = 1, SHOWING_ENDS = 2, SHUFFLING_ENDS = 2, BOWLS_OPEN = 1;
// Shorter than SHUFFLING_ENDS, so the bowls are home again before a pick is accepted. Raise both
// together.
constexpr float SHUFFLE_SECONDS = 1.8f;
constexpr int SHUFFLE_MOVES = 10;
constexpr size_t BOWL_WITH_COIN = 1;

}  // namespace

// ---- A bowl

void UI_Com_Dice_BowlEntry::Init(UI_Sys_MiniGame_Dice& kUISys, int iBowlIndex) {
  m_kUISys = kUISys;
  m_iBowlIndex = iBowlIndex;
  // The model made here is destroyed in UnInit(), so the two must be called in pairs, once for
  // each opening and closing of the screen.
  m_kAvatar->CreateVisibleData(LC_Helper::FT_FRIEND_LOCAL);
}

void UI_Com_Dice_BowlEntry::UnInit() { m_kAvatar->DestoryVisibleData(); }

void UI_Com_Dice_BowlEntry::OnBtn_Select() {
  if (m_kUISys) m_kUISys->OnSelectBowl(m_iBowlIndex);
}

void UI_Com_Dice_BowlEntry::_play(AnimationName eAnimationName, bool bForce) {
  if (RD_VisibleBase* kModel = m_kAvatar->GetVisibleData()) kModel->PlayAnimation(eAnimationName, bForce);
}

// ---- Opening and closing

void UI_Sys_MiniGame_Dice::created() {
  // The homes are read once, before any shuffle can move a bowl. Home i belongs to bowl i, which
  // _initUI() and _shuffle() rely on.
  for (const auto& kBowl : m_kComs_BowlEntry) m_kHomes.push_back(kBowl->object().position());
}

// A close may have stopped the bowls in the middle of a shuffle.
void UI_Sys_MiniGame_Dice::_initUI() {
  m_kTick.Start(TICK_SECONDS);
  for (size_t i = 0; i < m_kComs_BowlEntry.size(); ++i) {
    UI_Com_Dice_BowlEntry& kBowl = *m_kComs_BowlEntry[i];
    kBowl.object().setPosition(m_kHomes[i]);
    kBowl.Init(*this, static_cast<int>(i));
    kBowl.HideContent();
  }
  m_kAvatar_Character->CreateVisibleData(LC_Helper::FT_FRIEND_LOCAL);
  // The screen opens at rest. As frame() explains an obstacle only when a round ends, opening it
  // without coins brings up no talk.
  _setCurrentGameState(GS_END);
  _HideTalk();
  _updateGameCondition();
}

void UI_Sys_MiniGame_Dice::_clearUI() {
  m_kAvatar_Character->DestoryVisibleData();
  for (const auto& kBowl : m_kComs_BowlEntry) kBowl->UnInit();
}

// ---- The tick

// A game without coins or plays breaks off, but not before the last result was shown to its end.
void UI_Sys_MiniGame_Dice::frame() {
  if (!m_kTick.IsDue()) return;
  // Taken before the state can change, so the obstacle is told only on the tick that ends the
  // round. If the last play is used up, GS_WAIT_END runs out, that tick enters GS_END and talks,
  // and the next one finds bPlayed false and stays silent.
  const bool bPlayed = m_eCurrentGameState != GS_END;
  const char* kObstacle = _updateGameCondition();
  if (kObstacle && bPlayed && m_eCurrentGameState != GS_WAIT_END) _setCurrentGameState(GS_END);
  _updateGameState();
  if (kObstacle && bPlayed && m_eCurrentGameState == GS_END) _ShowTalk(kObstacle);
}

// Also refreshes the price, the plays left and the button, so it has to run at rest too. If both
// coins and plays are lacking, the coins are named.
const char* UI_Sys_MiniGame_Dice::_updateGameCondition() {
  const LC_Asset_MiniGame& kGame = Player().m_kAsset_MiniGame;
  m_kText_PlayPrice->text = std::to_string(kGame.m_iDice_PlayPrice);
  m_kText_PlayLeftCount->text = std::to_string(kGame.m_iDice_PlayLeftCount);

  // The comparison goes by value even if the two types differ in sign. Having exactly the price is
  // enough.
  const bool bCanPay = std::cmp_greater_equal(Player().m_kAsset_Cash.GetCash(CT_COIN), kGame.m_iDice_PlayPrice);
  const bool bPlaysLeft = kGame.m_iDice_PlayLeftCount >= 1;
  m_kBtn_Play->pressable = bCanPay && bPlaysLeft;
  if (!bCanPay) return "You need more coin";
  return bPlaysLeft ? nullptr : "I have no more coin";
}

void UI_Sys_MiniGame_Dice::_updateGameState() {
  const float fElapsed = gameTime() - m_fCurrentGameStateStartTime;
  switch (m_eCurrentGameState) {
    case GS_WAIT_START:
      UI_Helper::SetActive(m_kBtn_Play, false);
      if (fElapsed > GREETING_ENDS) _setCurrentGameState(GS_SHOW_CONTENT);
      return;
    case GS_SHOW_CONTENT:
      if (fElapsed <= BOWLS_GO_DOWN) return;
      // Asked for again at each tick between 1 and 2 s, so a model that arrives late still gets
      // its clip. It is unforced, since forcing would begin the clip anew each time.
      for (const auto& kBowl : m_kComs_BowlEntry) kBowl->DownBowl(/*bForce=*/false);
      if (fElapsed > SHOWING_ENDS) _setCurrentGameState(GS_SHUFFER_CONTENT);
      return;
    case GS_SHUFFER_CONTENT:
      if (fElapsed > SHUFFLING_ENDS) _setCurrentGameState(GS_WAIT_PICK);
      return;
    case GS_WAIT_END:
      if (fElapsed <= BOWLS_OPEN) return;
      // The picked bowl has been open since the result came. The others follow here, a second
      // later, and show what they hold.
      _openBowls();
      for (const auto& kBowl : m_kComs_BowlEntry) kBowl->ShowContent();
      return _setCurrentGameState(GS_END);
    case GS_END:
      UI_Helper::SetActive(m_kBtn_Play, true);
      if (fElapsed > BOWLS_OPEN) _openBowls();  // again and again, for models that come late
      return;
    // GS_WAIT_PICK and GS_WAIT_RESULT have no time limit of their own. The pick and its result end
    // them, or frame() when it finds an obstacle.
    default: return;
  }
}

// ---- The show

void UI_Sys_MiniGame_Dice::_setCurrentGameState(GameState eState) {
  m_eCurrentGameState = eState;
  m_fCurrentGameStateStartTime = gameTime();
  switch (eState) {
    case GS_WAIT_START: _ShowTalk("Let's Play"); return _openBowls();
    case GS_SHOW_CONTENT: _ShowTalk("Be careful"); return _showCoin();
    case GS_SHUFFER_CONTENT: return _shuffle();
    case GS_WAIT_PICK: return _ShowTalk("Pick a bowl");
    default: return;
  }
}

void UI_Sys_MiniGame_Dice::_openBowls() {
  for (const auto& kBowl : m_kComs_BowlEntry) kBowl->OpenBowl(/*bForce=*/false);
}

void UI_Sys_MiniGame_Dice::_showCoin() {
  for (size_t i = 0; i < m_kComs_BowlEntry.size(); ++i) {
    UI_Com_Dice_BowlEntry& kBowl = *m_kComs_BowlEntry[i];
    // The coin is put under the bowl with index 1 in each round. This is display only, and the
    // result later sets the contents afresh.
    kBowl.SetData(i == BOWL_WITH_COIN);
    kBowl.ShowContent();
    kBowl.UpBowl(/*bForce=*/true);
  }
}

// Each bowl wanders from its home over the homes of all, and back.
void UI_Sys_MiniGame_Dice::_shuffle() {
  const int iHomes = static_cast<int>(m_kHomes.size());
  for (size_t i = 0; i < m_kComs_BowlEntry.size(); ++i) {
    UI_Com_Dice_BowlEntry& kBowl = *m_kComs_BowlEntry[i];
    // The bowls travel empty, so nothing in them tells where the coin will be.
    // PlayGameResultEffect() fills them again.
    kBowl.SetData(/*bHaveCoin=*/false);
    kBowl.HideContent();

    std::vector<Vec3> kWay{m_kHomes[i]};
    // The upper bound is taken as exclusive: three homes give the indices 0 to 2. Draws are
    // independent, so two bowls may head for the same home at once. With both ends at its own
    // home, a way has 12 points.
    for (int iMove = 0; iMove < SHUFFLE_MOVES; ++iMove) kWay.push_back(m_kHomes[lookRandom().whole(0, iHomes)]);
    kWay.push_back(m_kHomes[i]);
    // A motion left over from before would pull the bowl away from its new path.
    killMotions(kBowl.object());
    alongPath(kBowl.object(), std::move(kWay), Space::Local, SHUFFLE_SECONDS).ease(Ease::OutSine);
  }
}

void UI_Sys_MiniGame_Dice::_ShowTalk(const std::string& kText) {
  UI_Helper::SetActive(m_kCom_TalkBubble, true);
  m_kCom_TalkBubble->SetData(kText);
}

// ---- The player's moves

void UI_Sys_MiniGame_Dice::OnBtn_Play() {
  // The button is hidden only at a later tick, so a second press can still arrive. The check keeps
  // it from starting the round over.
  if (m_eCurrentGameState == GS_END) _setCurrentGameState(GS_WAIT_START);
}

// The state comes first, since the result arrives inside the command.
void UI_Sys_MiniGame_Dice::OnSelectBowl(int iBowlIndex) {
  // Leaving GS_WAIT_PICK at the first pick means that one round sends at most one command.
  if (m_eCurrentGameState != GS_WAIT_PICK) return;
  _setCurrentGameState(GS_WAIT_RESULT);
  LC_LogicCommand::Command_MiniGame_Dice(iBowlIndex);
}

void UI_Sys_MiniGame_Dice::PlayGameResultEffect(int iPickedBowlIndex, bool bResult, bool bInBowl0, bool bInBowl1,
                                                bool bInBowl2) {
  // A result that comes after the round was broken off or the screen was opened anew finds another
  // state and is dropped.
  if (m_eCurrentGameState != GS_WAIT_RESULT) return;
  FillCells(m_kComs_BowlEntry, std::array{bInBowl0, bInBowl1, bInBowl2},
            [](UI_Com_Dice_BowlEntry& kBowl, bool bHaveCoin) { kBowl.SetData(bHaveCoin); });
  // An index outside the bowls makes at() throw. The picked bowl opens at once and forced, ahead
  // of the others.
  UI_Com_Dice_BowlEntry& kPicked = *m_kComs_BowlEntry.at(iPickedBowlIndex);
  kPicked.OpenBowl(/*bForce=*/true);
  kPicked.ShowContent();
  _ShowTalk(bResult ? "Och, Lucky you" : "Haha, Lucky me");
  _setCurrentGameState(GS_WAIT_END);
}

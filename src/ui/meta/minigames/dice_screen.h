// The shell game: a coin is shown under one of three bowls, the bowls are shuffled, and the player picks one. All of it
// is show. The command that the pick issues takes the price and decides where the coin lies.
//
// The game goes from state to state at the ticks of a timer, and ends at any tick that finds coins or plays used up.
#pragma once

#include "platform/widgets/controls.h"
#include "ui/framework/map_screen.h"
#include "ui/framework/shell/talk_bubble.h"
#include "ui/framework/watch.h"

class RD_Avatar_UIModel;
class UI_Sys_MiniGame_Dice;

class UI_Com_Dice_BowlEntry : public UI_Base {
public:
  void Init(UI_Sys_MiniGame_Dice& kUISys, int iBowlIndex);
  void UnInit();
  void SetData(bool bHaveCoin) { UI_Helper::SetActive(m_kNode_Content_Coin, bHaveCoin); }
  void ShowContent() { UI_Helper::SetActive(m_kNode_Content, true); }
  void HideContent() { UI_Helper::SetActive(m_kNode_Content, false); }
  void OnBtn_Select();

  // Forced, a clip begins anew. Nothing happens while the model is still on its way.
  void OpenBowl(bool bForce) { _play(AnimationName::CHEST_OPEN, bForce); }
  void CloseBowl() { _play(AnimationName::IDLE_1, /*bForce=*/true); }
  void UpBowl(bool bForce) { _play(AnimationName::ATTACK_1, bForce); }
  void DownBowl(bool bForce) { _play(AnimationName::ATTACK_2, bForce); }

  platform::Ref<RD_Avatar_UIModel> m_kAvatar;
  platform::Ref<platform::SceneObject> m_kNode_Content, m_kNode_Content_Coin;
  BOOST_DESCRIBE_CLASS(UI_Com_Dice_BowlEntry, (UI_Base),
                       (m_kAvatar, m_kNode_Content, m_kNode_Content_Coin, OnBtn_Select), (), ())

private:
  void _play(AnimationName eAnimationName, bool bForce);

  platform::Ref<UI_Sys_MiniGame_Dice> m_kUISys;
  int m_iBowlIndex = 0;
};

class UI_Sys_MiniGame_Dice : public UI_PanelScreen {
public:
  enum GameState : int {
    GS_WAIT_START,
    GS_SHOW_CONTENT,
    GS_SHUFFER_CONTENT,
    GS_WAIT_PICK,
    GS_WAIT_RESULT,
    GS_WAIT_END,
    GS_END
  };

  void OnBtn_Play();
  void OnSelectBowl(int iBowlIndex);
  void PlayGameResultEffect(int iPickedBowlIndex, bool bResult, bool bInBowl0, bool bInBowl1, bool bInBowl2);
  GameState CurrentGameState() const { return m_eCurrentGameState; }
  void created() override;
  void frame() override;

  platform::Ref<platform::PushButton> m_kBtn_Play;
  platform::Ref<platform::Label> m_kText_PlayPrice, m_kText_PlayLeftCount;
  platform::Ref<RD_Avatar_UIModel> m_kAvatar_Character;
  platform::Ref<UI_Com_TalkBubble> m_kCom_TalkBubble;
  std::vector<platform::Ref<UI_Com_Dice_BowlEntry>> m_kComs_BowlEntry;  // three
  BOOST_DESCRIBE_CLASS(UI_Sys_MiniGame_Dice, (UI_PanelScreen),
                       (m_kBtn_Play, m_kText_PlayPrice, m_kText_PlayLeftCount, m_kAvatar_Character, m_kCom_TalkBubble,
                        m_kComs_BowlEntry, OnBtn_Play),
                       (), ())

protected:
  UI_ScreenPlan _plan() const override { return PanelPlan(UI_SYSTEM_MINIGAME_DICE, /*fStaysOpen=*/3); }
  void _initUI() override;
  void _clearUI() override;

private:
  void _setCurrentGameState(GameState eState);
  void _updateGameState();
  const char* _updateGameCondition();  // why no play is possible; none: one is
  void _showCoin();
  void _shuffle();
  void _openBowls();
  void _ShowTalk(const std::string& kText);
  void _HideTalk() { UI_Helper::SetActive(m_kCom_TalkBubble, false); }

  GameState m_eCurrentGameState = GS_END;
  double m_fCurrentGameStateStartTime = 0;
  UI_Watch m_kTick;
  std::vector<platform::Vec3> m_kHomes;  // of the bowls, as authored
};

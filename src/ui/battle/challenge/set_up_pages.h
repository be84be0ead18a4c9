// Where the player chooses who fights in a challenge. The candidates are the discovered unit types of one band of
// ranks; one enters a slot when it is dragged there or tapped twice. Ready asks first, for it costs a ticket.
#pragma once

#include "ui/battle/challenge/set_up_cells.h"
#include "ui/framework/choice_list.h"
#include "ui/framework/widgets/custom_button.h"
#include "ui/framework/widgets/tab.h"

class UI_Page_Challenge_SetUp : public UI_Base {
public:
  void Hide();

  platform::Ref<UI_LoopScrollRect> m_kCandidateUnitLoopScrollRect;
  platform::Ref<UI_TabGroup> m_kTabGroup_CandidateUnitFilter;
  platform::Ref<UI_Com_Challenge_FightUnitDragNode> m_kCom_FightUnitDraggingNode;
  std::vector<platform::Ref<UI_Com_Challenge_FightUnitEntry>> m_kComs_FightUnitEntries;  // by slot
  BOOST_DESCRIBE_CLASS(UI_Page_Challenge_SetUp, (UI_Base),
                       (m_kCandidateUnitLoopScrollRect, m_kTabGroup_CandidateUnitFilter, m_kCom_FightUnitDraggingNode,
                        m_kComs_FightUnitEntries),
                       (), ())

protected:
  static constexpr int FIRST_FILTER = 1;
  virtual const UI_ChallengeMode& _mode() const = 0;
  virtual void _enter() = 0;  // confirmed, with a ticket and a troop

  void _open();
  void _filterCandidates(int iFilerType);
  void _wireDrag(UI_Com_Challenge_CandidateUnitEntry& kCell);
  void _autoConfiguration(int iUnitTypeID);
  void _askToEnter();

  UI_ChoiceList m_kCandidates;

private:
  void _onConfirm();
};

class UI_Page_Challenge_Endless : public UI_Page_Challenge_SetUp {
public:
  void Show();
  float PlayAnimation(AnimationName eAnimationName, float fDelay) override;  // gives the time at which it is over
  void created() override;
  void frame() override;

  void OnBtn_FilterCandidateUnits(int iFilerType);
  void OnBtn_Ready();

  platform::Ref<platform::SceneObject> m_kUINode, m_kNode_MainUnits, m_kNode_DummyUnits, m_kNode_CandidateUnits;
  platform::Ref<UI_Com_CustomButton> m_kBtn_Ready;
  platform::Ref<platform::Label> m_kText_TicketCount;
  BOOST_DESCRIBE_CLASS(UI_Page_Challenge_Endless, (UI_Page_Challenge_SetUp),
                       (m_kUINode, m_kNode_MainUnits, m_kNode_DummyUnits, m_kNode_CandidateUnits, m_kBtn_Ready,
                        m_kText_TicketCount, OnBtn_FilterCandidateUnits, OnBtn_Ready),
                       (), ())

private:
  const UI_ChallengeMode& _mode() const override;
  void _enter() override;
  void OnAddNewScrollRectItem(UI_Com_ChallengeEndless_CandidateUnitEntry& kCell, int iUnitTypeID);
  void _onSelect(int iUnitTypeID);
  void _refreshUI();
  UI_Watch m_kWatch;
};

class UI_Page_Challenge_Push : public UI_Page_Challenge_SetUp {
public:
  void Show();
  // UI_SPECIAL_1 unfolds the slots, UI_SPECIAL_2 folds them; both at once. Gives the delay.
  float PlayAnimation(AnimationName eAnimationName, float fDelay) override;
  void created() override;

  void OnBtn_FilterCandidateUnits(int iFilerType) { _filterCandidates(iFilerType); }
  void OnToggleContinue() { m_bContinuePlay = true; }
  void OnToggleReplay() { m_bContinuePlay = false; }
  void OnBtn_Ready() { _askToEnter(); }

  platform::Ref<platform::SceneObject> m_kNode_SelectFightUnits;
  BOOST_DESCRIBE_CLASS(UI_Page_Challenge_Push, (UI_Page_Challenge_SetUp),
                       (m_kNode_SelectFightUnits, OnBtn_FilterCandidateUnits, OnToggleContinue, OnToggleReplay,
                        OnBtn_Ready),
                       (), ())

private:
  const UI_ChallengeMode& _mode() const override;
  void _enter() override;
  void OnAddNewScrollRectItem(UI_Com_ChallengePush_CandidateUnitEntry& kCell, int iUnitTypeID);
  void _enterPush();
  bool m_bContinuePlay = true;  // after the best level; else from the first
};

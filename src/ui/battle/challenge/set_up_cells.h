// The cells of both challenge set-ups: the candidates in the list, the slots of the troop, and what the finger carries
// from the one to the other.
#pragma once

#include "platform/widgets/canvas.h"
#include "ui/framework/watch.h"
#include "ui/framework/widgets/drag_drop.h"
#include "ui/framework/widgets/emblem.h"

#include <functional>

struct UI_ChallengeMode;

// A unit type with what the player has made of it. The push challenge's cards have neither capacity nor stars.
class UI_Com_Challenge_UnitCard : public platform::Component {
public:
  bool Show(int iUnitTypeID);  // false, with an error, for a type without a row

  platform::Ref<UI_Emblem> m_kEmblem;
  platform::MayBeNone<platform::Label> m_kText_Capacity;
  std::vector<platform::Ref<platform::Picture>> m_kImages_StarFill;  // the first is the backing of the others
  BOOST_DESCRIBE_CLASS(UI_Com_Challenge_UnitCard, (platform::Component),
                       (m_kEmblem, m_kText_Capacity, m_kImages_StarFill), (), ())
};

// ---- Dragging

class UI_Com_Challenge_FightUnitDragNode : public UI_Com_DragNodeBase {
public:
  void SetData(int iUnitTypeID) override;
  int UnitTypeID() const { return m_iUnitTypeID; }

  platform::Ref<platform::Picture> m_kImage_UnitIcon;
  BOOST_DESCRIBE_CLASS(UI_Com_Challenge_FightUnitDragNode, (UI_Com_DragNodeBase), (m_kImage_UnitIcon), (), ())
private:
  int m_iUnitTypeID = 0;
};

class UI_Com_Challenge_FightUnitDragFunc : public UI_Com_DragFuncBase {
public:
  void Init(UI_Com_Challenge_FightUnitDragNode& kDraggingNode, int iUnitTypeID);
  BOOST_DESCRIBE_CLASS(UI_Com_Challenge_FightUnitDragFunc, (UI_Com_DragFuncBase), (), (), ())

protected:
  void _showDragingNode() override;

private:
  platform::Ref<UI_Com_Challenge_FightUnitDragNode> m_kDraggingNode;
  int m_iUnitTypeID = 0;
};

// ---- Candidates

class UI_Com_Challenge_CandidateUnitEntry : public UI_Base {
public:
  using UnitCallback = std::function<void(int iUnitTypeID)>;
  int UnitTypeID() const { return m_iUnitTypeID; }

  platform::Ref<UI_Com_Challenge_UnitCard> m_kCard;
  platform::Ref<UI_Com_Challenge_FightUnitDragFunc> m_kDragFunc;
  BOOST_DESCRIBE_CLASS(UI_Com_Challenge_CandidateUnitEntry, (UI_Base), (m_kCard, m_kDragFunc), (), ())

protected:
  void _tidyUp() override;
  void _setUnit(int iUnitTypeID, UnitCallback kAutoConfiguration);
  int m_iUnitTypeID = 0;
  UnitCallback m_kAutoConfiguration;
};

// UI_SPECIAL_1 gives it the look of the selected one, UI_SPECIAL_2 takes that away.
class UI_Com_ChallengeEndless_CandidateUnitEntry : public UI_Com_Challenge_CandidateUnitEntry {
public:
  void SetData(int iUnitTypeID, UnitCallback kAutoConfiguration, UnitCallback kOnSelect);
  float PlayAnimation(AnimationName eAnimationName, float fDelay) override;  // gives the delay
  void OnBtn_Select();
  void OnBtn_DoubleClick();

  platform::Ref<platform::FadeGroup> m_kCanvasGroup;
  platform::Ref<platform::SceneObject> m_kUINode;
  BOOST_DESCRIBE_CLASS(UI_Com_ChallengeEndless_CandidateUnitEntry, (UI_Com_Challenge_CandidateUnitEntry),
                       (m_kCanvasGroup, m_kUINode, OnBtn_Select, OnBtn_DoubleClick), (), ())
private:
  void _showSelected(bool bSelected);
  platform::Color m_kRankColor;
  UnitCallback m_kOnSelect;
};

class UI_Com_ChallengePush_CandidateUnitEntry : public UI_Com_Challenge_CandidateUnitEntry {
public:
  void SetData(int iUnitTypeID, UnitCallback kAutoConfiguration) {
    _setUnit(iUnitTypeID, std::move(kAutoConfiguration));
  }
  float PlayAnimation(AnimationName eAnimationName, float fDelay) override;  // gives the delay
  void OnBtn_DoubleClick();
  BOOST_DESCRIBE_CLASS(UI_Com_ChallengePush_CandidateUnitEntry, (UI_Com_Challenge_CandidateUnitEntry),
                       (OnBtn_DoubleClick), (), ())
};

// ---- Slots. They only send commands, and follow the player's record.

class UI_Com_Challenge_FightUnitEntry : public UI_Com_DropAreaBase {
public:
  void SetData(const UI_ChallengeMode& kMode, UI_Com_Challenge_FightUnitDragNode& kDraggingNode, int iIndex);
  void OnDrop(platform::PointerEvent& data) override;
  void OnBtn_Clear();
  void frame() override;

  platform::Ref<platform::SceneObject> m_kNode_Content;  // covers the slot while it holds a unit
  platform::Ref<UI_Com_Challenge_UnitCard> m_kCard;
  BOOST_DESCRIBE_CLASS(UI_Com_Challenge_FightUnitEntry, (UI_Com_DropAreaBase), (m_kNode_Content, m_kCard, OnBtn_Clear),
                       (), ())
protected:
  virtual void _onChanged() {}

private:
  bool _refreshUI();
  const UI_ChallengeMode* m_kMode = nullptr;
  platform::Ref<UI_Com_Challenge_FightUnitDragNode> m_kDraggingNode;
  int m_iIndex = 0;
  UI_Watch m_kWatch;
};

class UI_Com_ChallengeEndless_FightUnitEntry : public UI_Com_Challenge_FightUnitEntry {
public:
  float PlayAnimation(AnimationName eAnimationName, float fDelay) override;
  BOOST_DESCRIBE_CLASS(UI_Com_ChallengeEndless_FightUnitEntry, (UI_Com_Challenge_FightUnitEntry), (), (), ())
protected:
  void _onChanged() override;
};

class UI_Com_ChallengePush_FightUnitEntry : public UI_Com_Challenge_FightUnitEntry {
public:
  float PlayAnimation(AnimationName eAnimationName, float fDelay) override;
  BOOST_DESCRIBE_CLASS(UI_Com_ChallengePush_FightUnitEntry, (UI_Com_Challenge_FightUnitEntry), (), (), ())
};

// What a battle asks of the player, on one sheet. It opens large over the field; folded away it spins into the upper
// left corner, where a tap brings it back and the retreat button stands below it.
//
// While one of its animations runs, it ignores requests for another.
#pragma once

#include "platform/motion/motion.h"
#include "platform/widgets/canvas.h"
#include "platform/widgets/controls.h"
#include "ui/battle/hud/condition_watch.h"
#include "ui/framework/pooled_cells.h"
#include "ui/framework/widgets/difficulty_stars.h"

class LC_FightConditionBase;
class UI_Sys_MapLogic;

class UI_Com_MapLogic_FightConditionBrief_Entry : public UI_Base {
public:
  void SetData(LC_FightConditionBase& kFightCondition);
  float PlayAnimation(AnimationName eAnimationName, float fDelay) override;
  void frame() override;

  std::function<void()> m_kTweenComplete;  // when it has faded in; may be none
  platform::Ref<platform::FadeGroup> m_kCanvasGroup;
  platform::Ref<platform::Picture> m_kImage_BackGround, m_kImage_ConditionIcon;
  platform::Ref<platform::Picture> m_kImage_StatusSuccess, m_kImage_StatusFailure;
  platform::Ref<platform::Label> m_kText_Descript;
  BOOST_DESCRIBE_CLASS(UI_Com_MapLogic_FightConditionBrief_Entry, (UI_Base),
                       (m_kCanvasGroup, m_kImage_BackGround, m_kImage_ConditionIcon, m_kImage_StatusSuccess,
                        m_kImage_StatusFailure, m_kText_Descript),
                       (), ())
private:
  void _tidyUp() override;
  void _refreshUI();
  platform::Ref<LC_FightConditionBase> m_kFightCondition;
  UI_ConditionWatch m_kWatch;
};

class UI_Page_MapLogic_FightConditionBrief : public UI_Base {
public:
  enum PageShowType : int { PST_MAX, PST_MIN };
  using ConditionList = std::vector<platform::Ref<LC_FightConditionBase>>;

  void Init(UI_Sys_MapLogic& kUISys);
  void SetData(int iDifficultLevel, const ConditionList& kFightConditionList);
  void Show();
  void Hide();
  bool IsMaxmize() const { return m_kPageShowType == PST_MAX; }
  // UI_SHOW opens it, UI_SPECIAL_1 folds it into its corner, UI_SPECIAL_2 brings it back.
  float PlayAnimation(AnimationName eAnimationName, float fDelay) override;

  void OnBtn_Mininize();
  void OnBtn_Maximize();
  void OnBtn_GiveUp();

  platform::Ref<platform::WidgetRect> m_kRectTransform;  // the sheet
  platform::Ref<platform::Picture> m_kImage_Mask;
  platform::Ref<platform::FadeGroup> m_kCanvasGroup_Mask;
  platform::Ref<platform::SceneObject> m_kGrid_BriefList;
  platform::Ref<platform::Picture> m_kImage_StickTap;
  platform::Ref<platform::PushButton> m_kBtn_GiveUp, m_kBtn_Minimize;
  platform::Ref<UI_DifficultyStars> m_kDifficultyStars;
  UI_PooledCells<UI_Com_MapLogic_FightConditionBrief_Entry> m_kConditionBriefList;
  BOOST_DESCRIBE_CLASS(UI_Page_MapLogic_FightConditionBrief, (UI_Base),
                       (m_kRectTransform, m_kImage_Mask, m_kCanvasGroup_Mask, m_kGrid_BriefList, m_kImage_StickTap,
                        m_kBtn_GiveUp, m_kBtn_Minimize, m_kDifficultyStars, OnBtn_Mininize, OnBtn_Maximize,
                        OnBtn_GiveUp),
                       (), ())

private:
  float _open(float fDelay);
  void _minimize();
  void _maximize(float fDelay);
  platform::MotionChain _spinTo(platform::Vec2 kAnchor, platform::Vec2 kPlace, float fScale);
  void _showLargeParts(bool bShow);
  void _hideSmallParts();
  void _writeGoals(float fLetters);
  void _reset();
  std::function<void()> _setsBusy(bool bBusy);

  platform::Ref<UI_Sys_MapLogic> m_kUISys;
  PageShowType m_kPageShowType = PST_MAX;
};

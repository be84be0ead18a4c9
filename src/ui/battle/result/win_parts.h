// What the page of a won fight is made of: stars, grades, and the kinds of rewards.
#pragma once

#include "core/shared/contents.h"
#include "platform/motion/clip_player.h"
#include "platform/motion/emitter.h"
#include "platform/motion/motion.h"
#include "ui/framework/ui_base.h"
#include "ui/framework/widgets/emblem.h"

class LC_MapLogic_RateConditionBase;

// UI_SHOW brings its outline, UI_SPECIAL_1 fills it. Both give the time at which the next star follows.
class UI_Com_FightResult_Star : public UI_Base {
public:
  void Init();
  float PlayAnimation(AnimationName eAnimationName, float fDelay) override;

  platform::Ref<platform::SceneObject> m_kNode_Tip;
  platform::Ref<platform::ClipPlayer> m_kSkeletonAnimation_Star;
  BOOST_DESCRIBE_CLASS(UI_Com_FightResult_Star, (UI_Base), (m_kNode_Tip, m_kSkeletonAnimation_Star), (), ())
private:
  platform::MotionRef m_kAppearing, m_kFilling;  // they only wait
};

// A row that comes and goes as a note.
class UI_Com_FightResult_Row : public UI_Base {
public:
  float PlayAnimation(AnimationName eAnimationName, float fDelay) override;

  platform::Ref<platform::SceneObject> m_kUINode;
  BOOST_DESCRIBE_CLASS(UI_Com_FightResult_Row, (UI_Base), (m_kUINode), (), ())
};

class UI_Com_FightResult_VictoryRateEntry : public UI_Com_FightResult_Row {
public:
  void SetData(const LC_MapLogic_RateConditionBase& kCondition);

  std::vector<platform::Ref<platform::Picture>> m_kImages_Back;
  platform::Ref<platform::Label> m_kText_Descript, m_kText_Rate;
  BOOST_DESCRIBE_CLASS(UI_Com_FightResult_VictoryRateEntry, (UI_Com_FightResult_Row),
                       (m_kImages_Back, m_kText_Descript, m_kText_Rate), (), ())
};

class UI_Com_FightResult_VictoryRewardAttributeEXP : public UI_Com_FightResult_Row {
public:
  void Init();

  platform::Ref<platform::Label> m_kText_AttributeEXP;
  BOOST_DESCRIBE_CLASS(UI_Com_FightResult_VictoryRewardAttributeEXP, (UI_Com_FightResult_Row), (m_kText_AttributeEXP),
                       (), ())
};

// Stays off until the player knows of the hero's skills.
class UI_Com_FightResult_VictoryRewardHeroEXP : public UI_Com_FightResult_Row {
public:
  void Init();

  platform::Ref<UI_Emblem> m_kEmblem;
  platform::Ref<platform::Label> m_kText_HeroEXP;
  BOOST_DESCRIBE_CLASS(UI_Com_FightResult_VictoryRewardHeroEXP, (UI_Com_FightResult_Row), (m_kEmblem, m_kText_HeroEXP),
                       (), ())
};

class UI_Com_FightResult_VictoryRewardCash : public UI_Base {
public:
  void SetData(const ContentVector& kReward);  // switches it on, if it is cash
  float PlayAnimation(AnimationName eAnimationName, float fDelay) override;

  platform::Ref<platform::SceneObject> m_kUINode;
  platform::Ref<platform::Picture> m_kImage_CashIcon;
  platform::Ref<platform::Label> m_kText_CashCount;
  platform::Ref<platform::Emitter> m_kNativeGfx_Active;
  BOOST_DESCRIBE_CLASS(UI_Com_FightResult_VictoryRewardCash, (UI_Base),
                       (m_kUINode, m_kImage_CashIcon, m_kText_CashCount, m_kNativeGfx_Active), (), ())
};

// Cash, an item or a unit that was picked up or granted besides.
class UI_Com_FightResult_PickRewardEntry : public UI_Base {
public:
  void SetData(const ContentVector& kReward);
  float PlayAnimation(AnimationName eAnimationName, float fDelay) override;

  platform::Ref<platform::SceneObject> m_kRectTransform;
  platform::Ref<UI_Emblem> m_kEmblem;
  platform::Ref<platform::Label> m_kText_Count;
  platform::MayBeNone<platform::Emitter> m_kNativeGfx;
  BOOST_DESCRIBE_CLASS(UI_Com_FightResult_PickRewardEntry, (UI_Base),
                       (m_kRectTransform, m_kEmblem, m_kText_Count, m_kNativeGfx), (), ())
private:
  template<class Row> void _showThing(const Row* kRow, const char* kFault, int iTypeID);
};

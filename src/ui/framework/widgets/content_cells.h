// The small cells that show an amount of something: what the player gets, pays or collects. All take a content vector.
#pragma once

#include "core/shared/contents.h"
#include "platform/widgets/canvas.h"
#include "platform/widgets/label.h"
#include "platform/widgets/widget_rect.h"
#include "ui/framework/ui_base.h"

#include <cstdint>

// Icon, count, a back in the colour of the rank, the race's flag. Copy UI/Common/RewardEntry.
class UI_Com_RewardEntry : public UI_Base {
public:
  void SetData(const ContentVector& kContent);  // of cash, a unit or an item
  float PlayAnimation(AnimationName eAnimationName, float fDelay) override;

  platform::Ref<platform::FadeGroup> m_kCanvasGroup;
  platform::Ref<platform::WidgetRect> m_kRectTransform;
  platform::MayBeNone<platform::Picture> m_kImage_Back;
  platform::Ref<platform::Picture> m_kImage_Icon;
  platform::MayBeNone<platform::Picture> m_kImage_RaceBack;  // holds the flag and the rank
  platform::MayBeNone<platform::Picture> m_kImage_RaceIcon;
  platform::MayBeNone<platform::Label> m_kText_Rank;
  bool m_bAlwaysShowCount = false;  // also a count of 1
  platform::MayBeNone<platform::SceneObject> m_kNode_Count;
  platform::Ref<platform::Label> m_kText_Count;
  BOOST_DESCRIBE_CLASS(UI_Com_RewardEntry, (UI_Base),
                       (m_kCanvasGroup, m_kRectTransform, m_kImage_Back, m_kImage_Icon, m_kImage_RaceBack,
                        m_kImage_RaceIcon, m_kText_Rank, m_bAlwaysShowCount, m_kNode_Count, m_kText_Count),
                       (), ())
};

// A row of the loot that was picked in a battle.
class UI_Com_PickPack_Entry : public UI_Base {
public:
  void Init(const ContentVector& kContent);
  float PlayAnimation(AnimationName eAnimationName, float fDelay) override;
  const ContentVector& Content() const { return m_kContent; }

  platform::Ref<UI_Com_RewardEntry> m_kCom_Entry;
  BOOST_DESCRIBE_CLASS(UI_Com_PickPack_Entry, (UI_Base), (m_kCom_Entry), (), ())
private:
  ContentVector m_kContent;
};

// Floats over a drop on the battlefield.
class UI_Com_DropContent : public UI_Base {
public:
  void SetData(const ContentVector& kContent);

  platform::Ref<UI_Com_RewardEntry> m_kCom_RewardEntry;
  BOOST_DESCRIBE_CLASS(UI_Com_DropContent, (UI_Base), (m_kCom_RewardEntry), (), ())
private:
  ContentVector m_kContent;
};

// One cost, red when the player has too little. A long press tells what it is. Copy UI/Common/ResourceCost.
class UI_Com_ResourceCost : public platform::Component {
public:
  void SetData(const ContentVector& kData, bool bPlayAnim);  // animated: tells what changed since last time
  void OnBtn_LongPress();

  platform::Ref<platform::Picture> m_kImage_ResourceIcon, m_kImage_ResourceIconBack;
  platform::Ref<platform::Label> m_kLabel_Cost;
  platform::MayBeNone<platform::Label> m_kLabel_ChangeValue;
  BOOST_DESCRIBE_CLASS(UI_Com_ResourceCost, (platform::Component),
                       (m_kImage_ResourceIcon, m_kImage_ResourceIconBack, m_kLabel_Cost, m_kLabel_ChangeValue,
                        OnBtn_LongPress),
                       (), ())
private:
  ContentVector m_kCostData;
  uint64_t m_ulCurrentOwnerCount = 0;
};

// "+12" with its icon: rises where something was collected, and returns to the pool. Comes from the pool as
// "UI_Com_AddResourceTip".
class UI_Com_AddResourceTip : public UI_Base {
public:
  static void Show(const ContentVector& kContent, platform::Vec3 kStartPosition);  // one from the pool
  void SetData(const ContentVector& kContent, platform::Vec3 kStartPosition);      // a screen point

  platform::Ref<platform::WidgetRect> m_kUINode;
  platform::Ref<platform::FadeGroup> m_kCanvasGroup;
  platform::Ref<platform::Picture> m_kImage_ResourceIcon;
  platform::Ref<platform::Label> m_kText_ResourceCount;
  BOOST_DESCRIBE_CLASS(UI_Com_AddResourceTip, (UI_Base),
                       (m_kUINode, m_kCanvasGroup, m_kImage_ResourceIcon, m_kText_ResourceCount), (), ())
};

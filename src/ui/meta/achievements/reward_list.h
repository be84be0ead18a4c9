// The pop-up that shows what the player has just been given. It grants nothing. Its entrance is played by SetData:
// sound and sparks at once, the sheet a second later.
// It also comes in the middle of the endless fight, so it is small, leaves the field free and blocks nothing.
#pragma once

#include "platform/motion/emitter.h"
#include "platform/motion/motion.h"
#include "ui/framework/choice_list.h"
#include "ui/framework/widgets/content_cells.h"

class UI_Sys_RewardList : public UI_Base {
public:
  void SetData(ContentList kContentList);
  void OnShow() override;
  float PlayAnimation(AnimationName eAnimationName, float fDelay) override;
  void OnBtn_Close() { PlayAnimation(AnimationName::UI_HIDE, 0); }
  void OnAddNewScrollRectItem(UI_Com_RewardEntry& kCell, int iItemIndex);
  void created() override;

  platform::Ref<platform::FadeGroup> m_kCanvasGroup;
  platform::Ref<platform::WidgetRect> m_kUINode;
  platform::Ref<UI_LoopScrollRect> m_kRewardLoopScrollRect;
  platform::Ref<platform::Emitter> m_kNativeGfx_Reward;
  BOOST_DESCRIBE_CLASS(UI_Sys_RewardList, (UI_Base),
                       (m_kCanvasGroup, m_kUINode, m_kRewardLoopScrollRect, m_kNativeGfx_Reward, OnBtn_Close), (), ())

private:
  void _tidyUp() override;
  float _open(float fDelay);
  void _close();

  ContentList m_kRewardContentList;
  UI_ChoiceList m_kList;  // of places in that list
  platform::MotionRef m_kClosing;
};

// What the player has picked up in this battle: a panel that slides in from the right and follows further picks.
#pragma once

#include "core/shared/contents.h"
#include "platform/motion/motion.h"
#include "platform/widgets/canvas.h"
#include "ui/framework/choice_list.h"
#include "ui/framework/watch.h"

class UI_Com_PickPack_Entry;

class UI_Sys_PickPack : public UI_Watching {
public:
  void OnShow() override;
  float PlayAnimation(AnimationName eAnimationName, float fDelay) override;  // gives the delay
  void created() override;

  void OnBtn_Close();

  platform::Ref<platform::FadeGroup> m_kCanvasGroup;
  platform::Ref<platform::WidgetRect> m_kUINode;
  platform::Ref<UI_LoopScrollRect> m_kLoopScrollRect;
  BOOST_DESCRIBE_CLASS(UI_Sys_PickPack, (UI_Watching), (m_kCanvasGroup, m_kUINode, m_kLoopScrollRect, OnBtn_Close), (),
                       ())
private:
  void _tidyUp() override;
  void _refreshUI() override;
  void OnAddNewScrollRectItem(UI_Com_PickPack_Entry& kCell, int iItemIndex);
  platform::MotionRef _slide(float fFrom, float fTo);
  ContentList m_kPickContentList;  // the battle's own entries
  UI_ChoiceList m_kRows;           // by their index there
};

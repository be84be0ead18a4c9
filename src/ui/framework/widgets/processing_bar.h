// A bar that shows how much of a time has passed, and the seconds that are left. No screen uses it.
#pragma once

#include "platform/widgets/label.h"
#include "ui/framework/ui_base.h"

class UI_Com_ProcessingBar : public UI_Base {
public:
  float Show();
  float Hide();
  void SetData(float fLeftTime, float fTotalTime);
  float PlayAnimation(AnimationName eAnimationName, float fDelay) override;

  platform::Ref<platform::SceneObject> m_kUINode;
  platform::Ref<platform::Picture> m_kImage_ProcessingFill;
  platform::Ref<platform::Label> m_kText_ProcessingLeftTime;
  BOOST_DESCRIBE_CLASS(UI_Com_ProcessingBar, (UI_Base),
                       (m_kUINode, m_kImage_ProcessingFill, m_kText_ProcessingLeftTime), (), ())
};

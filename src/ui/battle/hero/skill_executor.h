// The hero steps forward while a skill waits for its place. A clear sheet lies over the field; the selector takes the
// tap on it, casts there and unloads this screen, as soon as the entrance has played.
#pragma once

#include "ui/framework/ui_base.h"

namespace platform {
class Canvas;
class FadeGroup;
class PushButton;
class WidgetRect;
}  // namespace platform
class RD_Avatar_UIModel;

class UI_Sys_FightHeroSkillExecutor : public UI_Base {
public:
  void OnShow() override;
  float PlayAnimation(AnimationName eAnimationName, float fDelay) override;
  void OnButtonCancelExecute();

  platform::Ref<platform::Canvas> m_kCanvas;
  platform::Ref<platform::FadeGroup> m_kCanvasGroup;
  platform::Ref<platform::PushButton> m_kBtn_Close;
  platform::Ref<RD_Avatar_UIModel> m_kAvatar;
  platform::Ref<platform::WidgetRect> m_kNode_AvatarRoot;

private:
  void _tidyUp() override;
  void _showHero();

  BOOST_DESCRIBE_CLASS(UI_Sys_FightHeroSkillExecutor, (UI_Base),
                       (m_kCanvas, m_kCanvasGroup, m_kBtn_Close, m_kAvatar, m_kNode_AvatarRoot, OnButtonCancelExecute),
                       (), ())
};

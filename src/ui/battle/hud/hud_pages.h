// Two small pages of the battle's screen: the effects of start, victory and defeat, and the money of a push challenge.
#pragma once

#include "core/shared/time_manager.h"
#include "platform/motion/emitter.h"
#include "platform/widgets/label.h"
#include "ui/framework/ui_base.h"

class UI_Page_MapLogic_Effect : public UI_Base {
public:
  enum EffectType : int { ET_FIGHT_START, ET_FIGHT_WIN, ET_FIGHT_LOSE };

  void Show() { _switchTo(true); }
  void Hide() { _switchTo(false); }
  void PlayEffect(EffectType eEffectType);

  platform::Ref<platform::Emitter> m_kNativeGfx_EffectFightStart, m_kNativeGfx_EffectFightWin,
    m_kNativeGfx_EffectFightLose;
  BOOST_DESCRIBE_CLASS(UI_Page_MapLogic_Effect, (UI_Base),
                       (m_kNativeGfx_EffectFightStart, m_kNativeGfx_EffectFightWin, m_kNativeGfx_EffectFightLose), (),
                       ())
private:
  void _switchTo(bool bOn);
};

class UI_Page_MapLogic_Challenge_Push : public UI_Base {
public:
  void Show();
  void Hide();
  void frame() override;

  platform::Ref<platform::Label> m_kText_ChallengePush_Energy;
  BOOST_DESCRIBE_CLASS(UI_Page_MapLogic_Challenge_Push, (UI_Base), (m_kText_ChallengePush_Energy), (), ())
private:
  UT_Timer m_kTimer_Update;
};

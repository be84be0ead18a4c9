// The ring that fills while the player holds a finger on something, and shows what the press will open. It ends by
// itself, also when the finger drags something away: its callback hears whether the finger stayed long enough, and the
// ring goes back to the pool.
#pragma once

#include "platform/widgets/visuals.h"
#include "platform/widgets/widget_rect.h"
#include "ui/framework/ui_base.h"

#include <functional>

class UI_Com_LongPressFunc : public UI_Base {
public:
  void Init(float fValidePressTime, std::function<void(bool)> kCallBack, platform::SpriteRef kFuncIcon);
  void SetPosition(platform::Vec2 kPos);
  void frame() override;

  platform::Ref<platform::WidgetRect> m_kUINode;
  platform::Ref<platform::Picture> m_kImage_FuncIcon, m_kFill_ProcessBar;
  BOOST_DESCRIBE_CLASS(UI_Com_LongPressFunc, (UI_Base), (m_kUINode, m_kImage_FuncIcon, m_kFill_ProcessBar), (), ())
private:
  float m_fValidePressTime = 1;
  double m_fStartPressTime = 0;
  std::function<void(bool)> m_kDelegate_CallBack;
};

#include "ui/framework/ui_base.h"

#include "platform/ground/class_registration.h"
#include "platform/ground/game_clock.h"
#include "ui/framework/ui_helper.h"

PLATFORM_CLASS(UI_Base)
PLATFORM_ENUM(AnimationName)

void UI_Base::OnLoad() { m_bIsVisible = m_bIsPlayAnimation = false; }
void UI_Base::OnUnLoad() { m_bIsVisible = m_bIsPlayAnimation = false; }

void UI_Base::OnShow() {
  m_fStartShowTime = platform::gameTime();
  m_bIsVisible = true;
  UI_Helper::SetActive(this, true);
}

void UI_Base::OnHide() {
  m_fStartHideTime = platform::gameTime();
  m_bIsVisible = false;
  UI_Helper::SetActive(this, false);
}

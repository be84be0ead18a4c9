/*
 * Keeps the state that screens and pages share: whether they are shown, since when, and whether an
 * animation is running. Showing switches the object on; hiding and unloading first let _tidyUp end
 * what the screen began. The rest is a check of content, which looks for screen handlers that no
 * control calls.
 */
#include "ui/framework/ui_base.h"

#include "platform/ground/description/class_registration.h"
#include "platform/ground/description/component_handler.h"
#include "platform/ground/system/game_clock.h"
#include "ui/framework/ui_helper.h"

PLATFORM_CLASS(UI_Base)
PLATFORM_ENUM(AnimationName)

void UI_Base::OnLoad() { m_bIsVisible = m_bIsPlayAnimation = false; }

void UI_Base::OnUnLoad() {
  _tidyUp();
  m_bIsVisible = m_bIsPlayAnimation = false;
}

void UI_Base::ForgetAnimation() {
  m_bIsPlayAnimation = false;
  platform::killMotions(*this);
}

void UI_Base::OnShow() {
  m_fStartShowTime = platform::gameTime();
  m_bIsVisible = true;
  UI_Helper::SetActive(this, true);
}

void UI_Base::OnHide() {
  // Comes first, so that an override still finds the object on and the screen marked visible, if
  // it was.
  _tidyUp();
  m_fStartHideTime = platform::gameTime();
  m_bIsVisible = false;
  UI_Helper::SetActive(this, false);
}

namespace {

using namespace platform;

bool IsForControls(std::string_view kFunction) {
  return kFunction.starts_with("OnBtn_") || kFunction.starts_with("OnSlider_") ||
         kFunction == "OnAccountPlatformSelect";
}

bool IsCalled(const UI_Base& kScreen, const FunctionInfo& kFunction) {
  for (Component* kControl : kScreen.object().findBelow<Component>(true))
    for (const FieldInfo& kField : kControl->classInfo().fields) {
      if (!kField.type->eventIn) continue;
      // The cast to void* gives the start of the complete object, whatever base the pointer has,
      // and the field is looked up from there.
      const auto& kHandler = kField.type->eventIn(kField.in(dynamic_cast<void*>(kControl)))->handler();
      const auto* kBound = dynamic_cast<const ComponentHandler*>(kHandler.get());
      if (kBound && kBound->calls(kScreen, kFunction)) return true;
    }
  return false;
}

}  // namespace

void UI_Base::checkContent(const TellFault& Tell) const {
  // Only classes named as screens are checked; pages and smaller parts are passed over.
  if (!classInfo().name.starts_with("UI_Sys_")) return;
  for (const FunctionInfo& kFunction : classInfo().functions)
    if (IsForControls(kFunction.name) && !IsCalled(*this, kFunction))
      Tell("no control calls " + std::string(kFunction.name));
}

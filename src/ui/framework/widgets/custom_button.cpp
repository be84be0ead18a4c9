/*
 * Adds the game's own switch, looks and click events to the plain button. Pointer calls pass
 * through the base class and then drive the long press and the click pair, whose results are fired
 * as events. The switch and the spending pause together decide ButtonEnable, which gates presses,
 * clicks and looks.
 */
#include "ui/framework/widgets/custom_button.h"

#include "platform/ground/description/class_registration.h"
#include "ui/framework/ui_helper.h"

using namespace platform;

PLATFORM_CLASS(UI_Com_CustomButton::StatusImageEntry)
PLATFORM_CLASS(UI_Com_CustomButton::StatusTextEntry)
PLATFORM_CLASS(UI_Com_CustomButton)

namespace {

// Alpha is multiplied too, so a factor below 1 also makes the target more transparent.
Color Times(Color kColor, float fFactor) {
  return {kColor.r * fFactor, kColor.g * fFactor, kColor.b * fFactor, kColor.a * fFactor};
}

void Fire(const std::shared_ptr<Event<>>& kEvent) {
  if (const std::shared_ptr<Event<>> kPresent = kEvent) kPresent->fire();  // a handler may give the button another one
}

}  // namespace

void UI_Com_CustomButton::StatusImageEntry::Trigger(float fColorMultiplier) const {
  // Targets are stored as plain visuals; none, or one that is not a picture, is skipped.
  auto* kPicture = dynamic_cast<Picture*>(m_kTarget.get());
  if (!kPicture) return;
  kPicture->sprite = m_kImageSprite;
  kPicture->color = Times(m_kImageColor, fColorMultiplier);
}

void UI_Com_CustomButton::StatusTextEntry::Trigger(float fColorMultiplier) const {
  if (auto* kText = dynamic_cast<Label*>(m_kTarget.get())) kText->color = Times(m_kTextColor, fColorMultiplier);
}

void UI_Com_CustomButton::Apply(const ImageEntries& kImages, const TextEntries& kTexts) const {
  for (const StatusImageEntry& kEntry : kImages) kEntry.Trigger(m_fColorMultiplier);
  for (const StatusTextEntry& kEntry : kTexts) kEntry.Trigger(m_fColorMultiplier);
}

void UI_Com_CustomButton::showState(int iState, bool) {
  if (!ButtonEnable()) return;  // the disabled look stays
  switch (iState) {
    case UI_Helper::Highlighted: return Apply(m_kHighLightImageEntryList, m_kHighLightTextEntryList);
    case UI_Helper::Pressed: return Apply(m_kPressedImageEntryList, m_kPressedTextEntryList);
    // Reached when only the widget's own pressable is off.
    case UI_Helper::Disabled: return Apply(m_kDisabledImageEntryList, m_kDisabledTextEntryList);
    default: return Apply(m_kNormalImageEntryList, m_kNormalTextEntryList);
  }
}

void UI_Com_CustomButton::SetButtonEnable(bool bEnable) {
  m_bEnable = bEnable;
  // Asks ButtonEnable, not the argument: switched on during a spending pause, the button keeps its
  // disabled look. The looks are applied directly because showState does nothing while it is off.
  if (ButtonEnable()) return Apply(m_kNormalImageEntryList, m_kNormalTextEntryList);
  Apply(m_kDisabledImageEntryList, m_kDisabledTextEntryList);
  m_kLongPress.Cancel();
}

void UI_Com_CustomButton::down(PointerEvent& kEvent) {
  if (!ButtonEnable()) return;
  PushButton::down(kEvent);
  m_kLongPress.Begin(*this, m_fLongPressTriggerTime, [this] { Fire(m_OnLongPress); });
}

// Not gated, so a press that began before the button was switched off still ends properly.
void UI_Com_CustomButton::up(PointerEvent& kEvent) {
  PushButton::up(kEvent);
  m_kLongPress.Cancel();
}

void UI_Com_CustomButton::exit(PointerEvent& kEvent) {
  PushButton::exit(kEvent);
  m_kLongPress.Cancel();
}

void UI_Com_CustomButton::click(PointerEvent& kEvent) {
  if (!ButtonEnable()) return;
  PushButton::click(kEvent);
  m_kClicks.Record();
  Fire(m_OnButtonClick);
  if (m_kClicks.Judge()) Fire(m_OnDoubleClick);
}

void UI_Com_CustomButton::frame() {
  PushButton::frame();
  m_kClicks.Update();
  // Goes on only when the pause begins or ends, and only for buttons that spend.
  if (!m_bSpends || m_bWaits == single<SpendingPause>().Lasts()) return;
  m_bWaits = !m_bWaits;
  // Passes the stored switch back in, so a button that was off before the pause is still off after
  // it.
  SetButtonEnable(m_bEnable);
  // The call above may have painted the normal look over a widget that is not pressable.
  if (!pressable) showState(UI_Helper::Disabled, /*bInstant*/ true);
}

void UI_Com_CustomButton::switchedOff() {
  PushButton::switchedOff();
  // A click from before must not pair with one after the button returns.
  m_kClicks.Forget();
  m_kLongPress.Cancel();
}

/*
 * Compares the button with the state painted last, in every frame, and repaints all entries only
 * when the two differ.
 */
#include "ui/framework/widgets/button_state.h"

#include "platform/ground/description/class_registration.h"

PLATFORM_CLASS(UI_Com_ButtonState::ImageEntry)
PLATFORM_CLASS(UI_Com_ButtonState::TextEntry)
PLATFORM_CLASS(UI_Com_ButtonState)

void UI_Com_ButtonState::created() {
  // Starts from the disabled colours; a pressable button is then repainted at its first frame.
  m_bLastBtnState = false;
  _applyColors();
}

void UI_Com_ButtonState::frame() {
  if (!m_kBtn || m_kBtn->pressable == m_bLastBtnState) return;
  m_bLastBtnState = m_kBtn->pressable;
  _applyColors();
}

void UI_Com_ButtonState::_applyColors() {
  // Generic, because the two entry types share only their field names.
  const auto paint = [this](platform::Visual* kTarget, const auto& kEntry) {
    if (kTarget) kTarget->color = m_bLastBtnState ? kEntry.m_kColor_NormalState : kEntry.m_kColor_DisableState;
  };
  for (const ImageEntry& kEntry : m_kImageEntries) paint(kEntry.m_kImage.get(), kEntry);
  for (const TextEntry& kEntry : m_kTextEntries) paint(kEntry.m_kText.get(), kEntry);
}

#include "ui/framework/widgets/slider_effect.h"

#include "platform/ground/description/class_registration.h"
#include "presentation/audio/effect_sound.h"
#include "ui/framework/ui_helper.h"
#include "ui/framework/widgets/change_label.h"

using namespace platform;

PLATFORM_CLASS(UI_SliderEffect)

MotionRef UI_SliderEffect::_slideTo(float fValue, float fSeconds) {
  ValueSlider& kSlider = *m_kSlider;
  return valueTo(
    kSlider, [&kSlider] { return kSlider.value; }, [&kSlider](float v) { kSlider.value = v; }, fValue, fSeconds);
}

void UI_SliderEffect::_endFlash() {
  if (!m_kFlash.running()) return;
  m_kFlash.kill();
  m_kImage_SliderFill->color = m_kColor_SliderFillValide;
}

void UI_SliderEffect::SetValue(float fSliderValue, int iIntValue, const std::string& kValueText, bool bShowChangeAnim) {
  const int64_t iChange = int64_t(iIntValue) - m_iCurrentIntValue;
  m_iCurrentIntValue = iIntValue;
  killMotions(*m_kSlider);  // an earlier change would run on over the new value
  _endFlash();

  if (!bShowChangeAnim || iChange == 0) {
    killMotions(object());
    object().setScale({1, 1, 1});
    m_kSlider->value = fSliderValue;
    if (m_kLabel_SliderValue) m_kLabel_SliderValue->text = kValueText;
    if (m_kLabel_SliderChangeValue) m_kLabel_SliderChangeValue->text.clear();
    return;
  }
  if (fSliderValue < m_kSlider->value) MotionChain().then(_slideTo(1, 0.5f)).then(_slideTo(fSliderValue, 0.5f));
  else _slideTo(fSliderValue, 1);
  PlayEffectSound("UE_Slider_Change", /*iMostCopies=*/3);
  if (m_kImage_SliderFill)
    m_kFlash = MotionChain()
                 .then(colorTo(*m_kImage_SliderFill, m_kColor_SliderFillInValide, 0.5f))
                 .then(colorTo(*m_kImage_SliderFill, m_kColor_SliderFillValide, 0.5f));
  if (m_kLabel_SliderValue) {
    if (m_kLabel_SliderValue->text != kValueText) UI_Helper::Tween_Shake(m_kLabel_SliderValue, 0.5f);
    m_kLabel_SliderValue->text = kValueText;
  }
  if (m_kLabel_SliderChangeValue) ShowChange(*m_kLabel_SliderChangeValue, iChange);
}

void UI_SliderEffect::SetValidEffect(bool bValid) {
  if (m_kImage_SliderFill)
    m_kImage_SliderFill->color = bValid ? m_kColor_SliderFillValide : m_kColor_SliderFillInValide;
  if (m_kLabel_SliderValue)
    m_kLabel_SliderValue->color = bValid ? m_kColor_SliderValueValide : m_kColor_SliderValueInValide;
}

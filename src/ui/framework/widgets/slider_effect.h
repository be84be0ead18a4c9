// Shows a value on a slider and beside it, and makes a change of it felt: the bar runs, the number shakes, and what
// came or went is told for a moment.
#pragma once

#include "platform/motion/motion.h"
#include "platform/widgets/controls.h"

#include <string>

class UI_SliderEffect : public platform::Component {
public:
  // A lower slider value with animation means that a level was passed: the bar runs to its end first.
  void SetValue(float fSliderValue, int iIntValue, const std::string& kValueText, bool bShowChangeAnim);
  void SetValidEffect(bool bValid);

  platform::Ref<platform::ValueSlider> m_kSlider;
  platform::MayBeNone<platform::Picture> m_kImage_SliderFill;
  platform::MayBeNone<platform::Label> m_kLabel_SliderValue, m_kLabel_SliderChangeValue;
  platform::Color m_kColor_SliderFillValide, m_kColor_SliderFillInValide{0.5f, 0.5f, 0.5f, 1};
  platform::Color m_kColor_SliderValueValide, m_kColor_SliderValueInValide{0.5f, 0.5f, 0.5f, 1};
  BOOST_DESCRIBE_CLASS(UI_SliderEffect, (platform::Component),
                       (m_kSlider, m_kImage_SliderFill, m_kLabel_SliderValue, m_kLabel_SliderChangeValue,
                        m_kColor_SliderFillValide, m_kColor_SliderFillInValide, m_kColor_SliderValueValide,
                        m_kColor_SliderValueInValide),
                       (), ())
private:
  void _endFlash();
  platform::MotionChain m_kFlash;
  platform::MotionRef _slideTo(float fValue, float fSeconds);
  int m_iCurrentIntValue = 0;
};

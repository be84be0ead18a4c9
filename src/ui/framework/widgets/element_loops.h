// The stir of an element around a magic circle: falling dust, wind, bubbles or flames. Copy UI/Common/ElementLoops.
#pragma once

#include "platform/motion/emitter.h"

class UI_ElementLoops : public platform::Component {
public:
  void Play(int iRaceType);  // that of a magic circle's race alone; any other race has none
  void Stop() { Play(0); }

  platform::Ref<platform::Emitter> m_kNativeGfx_Soil, m_kNativeGfx_Air, m_kNativeGfx_Water, m_kNativeGfx_Fire;
  BOOST_DESCRIBE_CLASS(UI_ElementLoops, (platform::Component),
                       (m_kNativeGfx_Soil, m_kNativeGfx_Air, m_kNativeGfx_Water, m_kNativeGfx_Fire), (), ())
};

// A light that shows in the dark: the card on its object is the brighter, the darker the world is.
#pragma once

#include "platform/picture/drawable.h"

class RD_Lamp : public platform::Component {
public:
  void frame() override;

  float m_fBrightWorld = 0.53f;  // ambient light in which nothing of it is left
  BOOST_DESCRIBE_CLASS(RD_Lamp, (platform::Component), (m_fBrightWorld), (), ())
};

// Stands above the card of a unit's figure. When that is drawn less high, such as a bear, it comes down to the figure's
// back.
#pragma once

#include "platform/ground/objects/component.h"

class RD_AboveFigure : public platform::Component {
public:
  void firstFrame() override;
  BOOST_DESCRIBE_CLASS(RD_AboveFigure, (platform::Component), (), (), ())
};

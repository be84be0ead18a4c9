// Invisible things that take pointer hits over their rectangle.
#pragma once

#include "platform/widgets/label.h"

class UI_Empty4Raycast : public platform::Visual {
public:
  UI_Empty4Raycast() { catchesPointer = platform::Catches::Always; }
  BOOST_DESCRIBE_CLASS(UI_Empty4Raycast, (platform::Visual), (), (), ())
};

class UI_Touchable : public platform::Label {  // draws nothing while it has no text
public:
  UI_Touchable() { catchesPointer = platform::Catches::Always; }
  BOOST_DESCRIBE_CLASS(UI_Touchable, (platform::Label), (), (), ())
};

// Notes when its object comes into view ("+") and leaves it ("-").
#pragma once

#include "platform/ground/objects/component.h"

#include <string>

class Watcher : public platform::Component {
public:
  std::string calls;
  void onSeen() override { calls += "+"; }
  void onUnseen() override { calls += "-"; }
  BOOST_DESCRIBE_CLASS(Watcher, (platform::Component), (), (), ())
};

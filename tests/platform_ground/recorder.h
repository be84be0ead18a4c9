// A component that records its calls, for the tests of the object tree.
#pragma once

#include "platform/ground/objects/scene_object.h"

#include <functional>
#include <string>
#include <utility>
#include <vector>

using Calls = std::vector<std::string>;

class Recorder : public platform::Component {
public:
  // Shared by all recorders, so one list shows the order of calls across objects. It outlives a
  // test and has to be emptied between them.
  static inline Calls calls;
  // Empties the list as it returns it, so the next check sees only newer calls.
  static Calls taken() { return std::exchange(calls, {}); }
  static inline std::function<void(Recorder&, const std::string& call)> also;  // what a callback does besides

  void created() override { note("created"); }
  void switchedOn() override { note("switchedOn"); }
  void switchedOff() override { note("switchedOff"); }
  void firstFrame() override { note("firstFrame"); }
  void frame() override { note("frame"); }
  void destroyed() override { note("destroyed"); }

  platform::Ref<platform::SceneObject> m_kOther;
  platform::Ref<Recorder> m_kPartner;
  int m_iValue = 0;
  // Left out of the description below, to show that copying an object passes over such fields.
  int notDescribed = 0;
  BOOST_DESCRIBE_CLASS(Recorder, (platform::Component), (m_kOther, m_kPartner, m_iValue), (), ())

private:
  // The call is recorded before the hook runs, so it stays in the list even if the hook throws.
  void note(const std::string& call) {
    calls.push_back(object().name + " " + call);
    if (also) also(*this, call);
  }
};

class SpecialRecorder : public Recorder {
  BOOST_DESCRIBE_CLASS(SpecialRecorder, (Recorder), (), (), ())
};

// Install attribution: where the player came from, and the first steps in the game.
#pragma once

#include "online/services/outside_services.h"
#include "online/services/sdk_base.h"
#include "platform/ground/objects/component.h"

// The service finds its scene object by name and calls it.
class AppsFlyerTrackerCallbacks : public platform::Component {
  BOOST_DESCRIBE_CLASS(AppsFlyerTrackerCallbacks, (platform::Component), (), (), ())
};

class SDK_Utility_Appsflyer : public SDK_Base {
public:
  void Init() override;
  void UnInit() override;  // the service runs on
  void TrackEvent(const std::string& kEventName, const std::string& kEventValue);
  void TrackRichEvent(const std::string& kEventName, const TextMap& kEventValues);

private:
  platform::Ref<AppsFlyerTrackerCallbacks> m_kTrackerCallback;
};

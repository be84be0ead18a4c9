// Switches between named groups of authored motions, such as "InEditing" and "None".
#pragma once

#include "platform/motion/authored_motion.h"

#include <string>
#include <string_view>
#include <vector>

class UI_Com_AnimationState : public platform::Component {
public:
  struct DataEntry {
    std::string m_kStateTypeName = "xx";
    std::vector<platform::Ref<platform::AuthoredMotion>> m_kTweensAnimationList;
    BOOST_DESCRIBE_CLASS(DataEntry, (), (m_kStateTypeName, m_kTweensAnimationList), (), ())
  };
  void PlayAnimationState(std::string_view kStateTypeName);  // a running state is not restarted
  void StopAllAnimation();

  std::vector<DataEntry> m_kAnimationConfigList;  // names are unique
  void created() override;
  BOOST_DESCRIBE_CLASS(UI_Com_AnimationState, (platform::Component), (m_kAnimationConfigList), (), ())
private:
  void _rewindAll();
  std::vector<platform::Ref<platform::AuthoredMotion>> m_kAllAnimations;
  std::string m_kCurrentRunningAniamtionStateTypeName;
};

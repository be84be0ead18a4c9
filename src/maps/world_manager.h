// Holds the nodes and cameras of the world that everybody else attaches things to.
#pragma once

#include "platform/ground/scene_object.h"

class LC_WorldManager : public platform::Component {
public:
  static LC_WorldManager* Instance();
  void Init() {}

  platform::Ref<platform::SceneObject> m_kPoolNode;      // where the object pools park what is returned
  platform::Ref<platform::SceneObject> m_kAudioNode;     // the players of sounds, and nothing else

  BOOST_DESCRIBE_CLASS(LC_WorldManager, (platform::Component), (m_kPoolNode, m_kAudioNode), (), ())
};

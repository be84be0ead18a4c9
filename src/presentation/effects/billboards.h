// Keep flat things turned to the main camera. They turn late in the frame, after whatever they hang on has turned.
#pragma once

#include "platform/ground/objects/scene_object.h"

// Has the camera's rotation.
class RD_Billboard : public platform::Component {
public:
  void lateFrame() override;
  BOOST_DESCRIBE_CLASS(RD_Billboard, (platform::Component), (), (), ())
};

// Keeps the forward axis of another object, and turns its up axis about that towards the camera.
class RD_Billboard_AA : public platform::Component {
public:
  void lateFrame() override;

  platform::Ref<platform::SceneObject> m_kStrictForwardTransform;
  BOOST_DESCRIBE_CLASS(RD_Billboard_AA, (platform::Component), (m_kStrictForwardTransform), (), ())
};

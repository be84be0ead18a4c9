// The chunks that dungeons are assembled from. Still empty: there are no dungeons yet.
#pragma once

#include "platform/ground/objects/component.h"

class UT_SceneChunkManager : public platform::Component {
public:
  static UT_SceneChunkManager* Instance();
  void Init() {}
  BOOST_DESCRIBE_CLASS(UT_SceneChunkManager, (platform::Component), (), (), ())
};

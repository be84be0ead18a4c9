// Has atlases drawn in the background and keeps them, for screens whose pictures would take several frames to draw
// at the moment when they open.
#pragma once

#include "platform/ground/objects/component.h"
#include "platform/ground/system/resources.h"
#include "platform/picture/sprite.h"

class UI_AtlasesAhead : public platform::Component {
public:
  void firstFrame() override;

  std::vector<std::string> m_kAtlasPaths;
  BOOST_DESCRIBE_CLASS(UI_AtlasesAhead, (platform::Component), (m_kAtlasPaths), (), ())

private:
  std::vector<std::shared_ptr<platform::ResourceRequest<platform::Atlas>>> m_kRequests;
};

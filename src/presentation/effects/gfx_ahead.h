// Pictures are drawn when they are first loaded, which for an effect or a projectile would be in the middle of a fight.
// A scene that names them here has them drawn with itself, behind the curtain. They then stay for the rest of the run.
#pragma once

#include "platform/ground/objects/component.h"
#include "platform/picture/material.h"
#include "platform/picture/sprite.h"

class RD_GfxAhead : public platform::Component {
public:
  void created() override;

  std::vector<platform::MaterialRef> m_kMaterials;
  std::vector<platform::AtlasRef> m_kAtlases;
  BOOST_DESCRIBE_CLASS(RD_GfxAhead, (platform::Component), (m_kMaterials, m_kAtlases), (), ())
};

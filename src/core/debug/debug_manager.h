// Holds the material from which whoever draws debug shapes makes its own.
#pragma once

#include "platform/ground/objects/component.h"
#include "platform/picture/material.h"

class UT_DebugManager : public platform::Component {
public:
  static UT_DebugManager* Instance();
  platform::MaterialRef m_kMat_Debug;
  BOOST_DESCRIBE_CLASS(UT_DebugManager, (platform::Component), (m_kMat_Debug), (), ())
};

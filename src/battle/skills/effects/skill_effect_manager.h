// The registry of skill effects, made once from their table.
#pragma once

#include "platform/ground/objects/routine.h"

class LC_SkillEffectManager {
public:
  static LC_SkillEffectManager* Instance();
  platform::Routine InitAsync();  // some effects each frame
};

// The fighting hero's magic energy and skills during a battle.
#pragma once

class LC_HeroSkillManager {
public:
  static LC_HeroSkillManager* Instance();
  void Init() {}
  void UpdateLogic() {}
};

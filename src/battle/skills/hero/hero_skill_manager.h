// The fighting hero's magic energy and skills during a battle. Still empty: there are no battles yet.
#pragma once

class LC_HeroSkillManager {
public:
  static LC_HeroSkillManager* Instance();
  void Init() {}
  void UpdateLogic() {}
};

// The scripted tutorials.
#pragma once

// Its three instance methods have empty bodies, so calling them changes nothing.
class LC_TutorialManager {
public:
  static LC_TutorialManager* Instance();
  void Init() {}
  void LoadDataFromAsset() {}
  void Update() {}
};

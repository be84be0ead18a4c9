// The achievements and their progress.
#pragma once

class LC_AchivementManager {
public:
  static LC_AchivementManager* Instance();
  void Init() {}
  void LoadDataFromAsset() {}
  void UpdateLogic() {}
};

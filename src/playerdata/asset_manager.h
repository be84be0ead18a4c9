// The single owner of everything that the player has.
#pragma once

class LC_AssetManager {
public:
  static LC_AssetManager* Instance();
  void Init() {}
  void StandAlone_LoadAssets() {}                        // reads the save file, or makes a new game
  void Update() {}
};

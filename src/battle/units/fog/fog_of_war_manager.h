// Brings the fog of war into a scene: sizes the grid, steps the fog in every frame, and publishes its picture to the
// shaders. A scene with fog has one, a copy of "Maps/Fog". Making the maps drops all revealers, so it comes before the
// first spawn.
//
// With UseThreading a step runs in the background on copies, and a later frame takes its maps over; at most one runs.
#pragma once

#include "battle/units/fog/fog_of_war.h"
#include "platform/ground/system/background.h"
#include "platform/picture/texture.h"

#include <string>

class FogOfWarBlur;

class FogOfWarManager : public platform::Component {
public:
  platform::MayBeNone<FogOfWarBlur> fogOfWarBlur;  // none: the one on this object, or a new one
  FogOfWar::FogAlignment fogAlignment = FogOfWar::Horizontal;
  int LevelWidth = 128, LevelHeight = 128;  // in cells
  bool ScalePatchModifier = false;
  float PatchScale = 1;
  platform::Vec3 Origin;
  float SightScale = 1;             // cells for each of a revealer's range
  platform::TextureRef Resistence;  // one pixel for each cell
  std::string ResitenceMapPath;
  platform::Vec2 StartEndHeight{0, 10};               // what AnalyzeTerrain maps to the heights 0 and 1
  platform::Color RevealOpacities{1, 0.5f, 0.1f, 1};  // seen now, seen before, never seen
  bool ShowBlocker = false;
  int FactionCount = 1;
  float RevealSpeed = 15, CoverSpeed = 5;
  FogOfWar::FogQuality BlurFog = FogOfWar::Off;
  int UpSample = 1;  // pixels of the blurred picture along a cell
  platform::Filter FogTextureFilterMode = platform::Filter::Smooth;
  bool UseThreading = true;
  platform::TextureRef FogNoise;
  bool ManualMode = true;  // somebody else calls InitializeMaps

  // Notes of whoever authors the scene; nothing reads them.
  FogOfWar::FogEffect fogEffect = FogOfWar::None;
  FogOfWar::MapSizes LevelW = FogOfWar::_128, LevelH = FogOfWar::_128;
  std::string LevelName;

  void InitializeMaps();
  void AddFaction();
  void RemoveFaction(int iFaction);  // one always remains
  void ShowFaction(int iFaction);
  void SetResistenceMap();  // from the texture
  void SetResistenceMapData(FogMap kMap) { FogOfWar::SetResistenceMapData(std::move(kMap)); }
  platform::TextureRef GetResistenceMap();  // into the texture

  // For authoring. The maps are a picture in the folder "Saves" of the player's data.
  void AnalyzeTerrain();
  void SaveFogMaps(const std::string& kFileName);
  void LoadFogMaps(const std::string& kFileName);

  void switchedOn() override;
  void switchedOff() override { _finishStep(); }
  void frame() override;

private:
  FogGrid _grid() const { return {LevelWidth, LevelHeight}; }
  void _publishShownFaction();
  void _startStep();
  void _finishStep();
  void _drawShownFaction();

  std::shared_ptr<FogRevealStep> m_kStep;               // shared with the worker
  std::shared_ptr<platform::BackgroundWork> FogThread;  // none: no step is under way
  std::vector<platform::Color8> m_kPixels;

  BOOST_DESCRIBE_CLASS(FogOfWarManager, (platform::Component),
                       (fogOfWarBlur, fogEffect, fogAlignment, LevelW, LevelH, LevelWidth, LevelHeight,
                        ScalePatchModifier, PatchScale, Origin, SightScale, Resistence, ResitenceMapPath, LevelName,
                        StartEndHeight, RevealOpacities, ShowBlocker, FactionCount, RevealSpeed, CoverSpeed, BlurFog,
                        UpSample, UseThreading, FogNoise, ManualMode, InitializeMaps),
                       (), ())
};

// What the player's side sees. A grid of cells lies over the level, and each faction of the fog (an index, not a unit
// faction; the game uses only 0) has a map of which cells it sees now, has seen, or has never seen. Revealers open
// circles of sight that end at obstacles. Whoever registers a revealer or a blocker takes it out again.
//
// There is one fog for the run, used only from the main thread; the scene's FogOfWarManager sizes and steps it. It is
// on from the start: a scene without fog calls CloseFogOfWar.
#pragma once

#include "battle/units/fog/fog_reveal_step.h"
#include "platform/ground/objects/scene_object.h"

#include <memory>
#include <vector>

namespace platform {
class Texture;
}

struct Revealer {
  float VisionRange = 0;  // in cells, times FogOfWar::SightScale
  int Faction = 0;
  float UpVision = 0;  // how much higher than its own a cell may lie and still be seen
  platform::Ref<platform::SceneObject> RevealerObject;
};

struct Faction {
  std::vector<Revealer> FogOfWarRevealer;
  std::vector<platform::Vec3> FogOfWarRevealerPositions;  // one for each revealer, in cells; of PrepareThread()
  FogMap FogOfWarMapData;                                 // finished; the working copy belongs to the reveal step
  std::shared_ptr<platform::Texture> FogTexture, BluredRenderTexture;
};

class FogOfWar {
public:
  enum FogAlignment : int { Horizontal, Vertical };  // the grid's axes are x and z, or x and y
  enum FogEffect : int { None, Magic, Foggy, Scifi, Custom };
  enum MapSizes : int { _16, _32, _64, _128, _256, _512 };
  enum FogQuality : int { Off, On };
  BOOST_DESCRIBE_NESTED_ENUM(FogAlignment, Horizontal, Vertical)
  BOOST_DESCRIBE_NESTED_ENUM(FogEffect, None, Magic, Foggy, Scifi, Custom)
  BOOST_DESCRIBE_NESTED_ENUM(MapSizes, _16, _32, _64, _128, _256, _512)
  BOOST_DESCRIBE_NESTED_ENUM(FogQuality, Off, On)

  static constexpr int PLAYER_FACTION = 0;

  static FogOfWar* Instance();

  // Seen now. Everything is while the fog is off; nothing outside the grid is while it is on.
  static bool IsPositionRevealedByFaction(platform::Vec3 kPosition, int iFaction);
  static bool Hides(platform::Vec3 kPosition);  // from the faction whose view is shown
  static void RegisterRevealer(const Revealer& kRevealer);
  static void UnRegisterRevealer(const Revealer& kRevealer);  // all of that object in that faction
  static void RegisterVisionBlocker(platform::SceneObject* kObject);
  static void UnRegisterVisionBlocker(platform::SceneObject* kObject);
  static void CloseFogOfWar();

  static void InitializeFogOfWar(int iLevelWidth, int iLevelHeight);
  static void UpdateScaleModifiers(bool bScalePatchModifier, float fPatchScale, platform::Vec3 kOrigin);
  static bool HasFaction(int iFaction);
  static const std::vector<Revealer>& GetRevealers(int iFaction);  // empty for an unknown faction, like the map
  static const FogMap& GetFogMapData(int iFaction);
  static void SetFogMapData(int iFaction, FogMap kMap);  // only one of the grid's size
  static void SetResistenceMapData(FogMap kMap);         // one of another size blocks nothing
  static void ReadField();  // makes the resistance map from the walls and heights as they stand now
  static float Remap(float fValue, float fFrom1, float fTo1, float fFrom2, float fTo2);

  // A step of the fog: the first two read the scene, then the step runs here, or elsewhere between Fill and TakeOver.
  static void PrepareThread();
  static void PrepareDynamicBlockers();
  static void RevealFog(float fRevealSpeed, float fCoverSpeed);
  static void FillRevealStep(FogRevealStep& kStep, float fRevealSpeed, float fCoverSpeed);
  static void TakeOverRevealStep(FogRevealStep& kStep);

  bool EnableFogOfWar = true;
  FogAlignment fogAlignment = Horizontal;
  std::vector<Faction> Factions;
  std::vector<platform::Ref<platform::SceneObject>> FogOfWarVisionBlocker;
  std::vector<platform::Vec3> FogOfWarVisionBlockerPositions;
  FogMap ResistenceMapData;  // empty: none
  float MainThreadDeltaTime = 0;
  int LevelWidth = 0, LevelHeight = 0;
  bool ScalePatchModifier = false;  // off: a cell is a world unit, counted from the world's origin
  float PatchScale = 1;
  platform::Vec3 Origin;
  float SightScale = 1;                               // cells for each of a revealer's range
  int RevealFaction = PLAYER_FACTION;                 // whose view is shown
  platform::Color RevealOpacities{1, 0.5f, 0.2f, 1};  // seen now, seen before, never seen
  bool ShowBlocker = false;                           // cells that block are seen themselves

private:
  FogGrid _grid() const { return {LevelWidth, LevelHeight}; }
  platform::Vec3 _inCells(platform::Vec3 kWorldPosition) const;
  FogCell _cellAt(platform::Vec3 kInCells) const;
  platform::Vec3 _groundIn(FogCell kCell) const;  // in the middle of a cell of a field

  FogRevealStep m_kOwnStep;

  BOOST_DESCRIBE_CLASS(FogOfWar, (), (Instance, IsPositionRevealedByFaction, CloseFogOfWar, EnableFogOfWar), (), ())
};

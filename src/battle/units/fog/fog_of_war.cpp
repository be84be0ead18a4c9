#include "battle/units/fog/fog_of_war.h"

#include "core/main/game_main.h"
#include "platform/battlefield/physics.h"
#include "platform/ground/basics/text.h"
#include "platform/ground/description/class_registration.h"
#include "platform/ground/system/log.h"
#include "platform/ground/system/singles.h"
#include "platform/picture/world.h"
#include "presentation/render_helper.h"

#include <cmath>

using namespace platform;

PLATFORM_CLASS(FogOfWar)

namespace {

void Warn(const char* kBefore, int iFaction, const char* kAfter) {
  logMessage(LogKind::warning, kBefore + toText(iFaction) + kAfter);
}

// Units, towers and the hero's lens bring their revealers to every field, also to one without fog.
bool IsWithoutFog() { return !FogOfWar::Instance()->EnableFogOfWar && FogOfWar::Instance()->Factions.empty(); }

}  // namespace

FogOfWar* FogOfWar::Instance() { return &single<FogOfWar>(); }

Vec3 FogOfWar::_inCells(Vec3 kWorldPosition) const {
  return ScalePatchModifier ? (kWorldPosition - Origin) / PatchScale : kWorldPosition;
}

FogCell FogOfWar::_cellAt(Vec3 kInCells) const {
  return {cut<int>(std::floor(kInCells.x)), cut<int>(std::floor(fogAlignment == Vertical ? kInCells.y : kInCells.z))};
}

Vec3 FogOfWar::_groundIn(FogCell kCell) const {
  const Vec3 kInCells{kCell.x + 0.5f, 0, kCell.y + 0.5f};
  const Vec3 kMiddle = ScalePatchModifier ? Origin + kInCells * PatchScale : kInCells;
  return {kMiddle.x, RD_Helper::GetTerrainHeightFromScene(kMiddle.x, kMiddle.z), kMiddle.z};
}

bool FogOfWar::HasFaction(int iFaction) { return iFaction >= 0 && iFaction < std::ssize(Instance()->Factions); }

bool FogOfWar::IsPositionRevealedByFaction(Vec3 kPosition, int iFaction) {
  const FogOfWar& kFog = *Instance();
  if (!kFog.EnableFogOfWar) return true;
  if (!HasFaction(iFaction)) {
    Warn("[VEIL] Tested faction ", iFaction, "does not exist!");
    return false;
  }
  if (!GameMain::Instance()) return true;

  const FogGrid kGrid = kFog._grid();
  const FogCell kCell = kFog._cellAt(kFog._inCells(kPosition));
  const FogMap& kMap = kFog.Factions[iFaction].FogOfWarMapData;
  return kGrid.Holds(kCell) && kGrid.Fits(kMap) && kMap[kGrid.IndexOf(kCell)].r >= FOG_SEEN_NOW;
}

bool FogOfWar::Hides(Vec3 kPosition) { return !IsPositionRevealedByFaction(kPosition, Instance()->RevealFaction); }

// ---- Revealers and blockers

void FogOfWar::RegisterRevealer(const Revealer& kRevealer) {
  if (IsWithoutFog()) return;
  if (!HasFaction(kRevealer.Faction))
    return Warn("[VEIL] Could not Register Revealer Faction <", kRevealer.Faction,
                "> because this Faction does not exist!");
  Instance()->Factions[kRevealer.Faction].FogOfWarRevealer.push_back(kRevealer);
}

void FogOfWar::UnRegisterRevealer(const Revealer& kRevealer) {
  if (IsWithoutFog()) return;
  if (!HasFaction(kRevealer.Faction))
    return Warn("[VEIL] Could not unregister Revealer, becasue Faction ", kRevealer.Faction, " does not exist");
  const SceneObject* kObject = kRevealer.RevealerObject;
  std::erase_if(Instance()->Factions[kRevealer.Faction].FogOfWarRevealer,
                [&](const Revealer& kListed) { return kListed.RevealerObject == kObject; });
}

void FogOfWar::RegisterVisionBlocker(SceneObject* kObject) { Instance()->FogOfWarVisionBlocker.emplace_back(kObject); }

void FogOfWar::UnRegisterVisionBlocker(SceneObject* kObject) {
  std::erase_if(Instance()->FogOfWarVisionBlocker,
                [&](const Ref<SceneObject>& kListed) { return kListed.get() == kObject; });
}

const std::vector<Revealer>& FogOfWar::GetRevealers(int iFaction) {
  static const std::vector<Revealer> kNone;
  return HasFaction(iFaction) ? Instance()->Factions[iFaction].FogOfWarRevealer : kNone;
}

// ---- The grid and its maps

void FogOfWar::InitializeFogOfWar(int iLevelWidth, int iLevelHeight) {
  FogOfWar& kFog = *Instance();
  kFog.EnableFogOfWar = true;
  kFog.LevelWidth = iLevelWidth;
  kFog.LevelHeight = iLevelHeight;
}

void FogOfWar::CloseFogOfWar() {
  Instance()->EnableFogOfWar = false;
  world().set("_FogOfWar", Texture::white());
}

void FogOfWar::UpdateScaleModifiers(bool bScalePatchModifier, float fPatchScale, Vec3 kOrigin) {
  FogOfWar& kFog = *Instance();
  kFog.ScalePatchModifier = bScalePatchModifier;
  kFog.PatchScale = fPatchScale;
  kFog.Origin = kOrigin;
}

const FogMap& FogOfWar::GetFogMapData(int iFaction) {
  static const FogMap kNone;
  return HasFaction(iFaction) ? Instance()->Factions[iFaction].FogOfWarMapData : kNone;
}

void FogOfWar::SetFogMapData(int iFaction, FogMap kMap) {
  if (!HasFaction(iFaction) || !Instance()->_grid().Fits(kMap)) return;
  Instance()->Factions[iFaction].FogOfWarMapData = std::move(kMap);
}

void FogOfWar::SetResistenceMapData(FogMap kMap) { Instance()->ResistenceMapData = std::move(kMap); }

void FogOfWar::ReadField() {
  FogOfWar& kFog = *Instance();
  if (!kFog.EnableFogOfWar) return;
  const FogGrid kGrid = kFog._grid();
  FogMap kMap(kGrid.CellCount(), FOG_OPEN_GROUND);
  for (int y = 0; y < kGrid.m_iHeight; ++y)
    for (int x = 0; x < kGrid.m_iWidth; ++x) kMap[kGrid.IndexOf({x, y})].g = kFog._groundIn({x, y}).y;

  // A wall blocks the cells whose middle it covers at the height of the eyes.
  for (const Collider* kWall : single<Physics>().colliders()) {
    if (kWall->object().layer != RD_Helper::SL_STATIC_OBSTACLES || kWall->shape == ColliderShape::Terrain) continue;
    const Solid& kSolid = kWall->solid();
    const FogCell kLow = kFog._cellAt(kFog._inCells(kSolid.bounds.low));
    const FogCell kHigh = kFog._cellAt(kFog._inCells(kSolid.bounds.high));
    for (int y = kLow.y; y <= kHigh.y; ++y)
      for (int x = kLow.x; x <= kHigh.x; ++x)
        if (kGrid.Holds({x, y}) && gap(kSolid, kFog._groundIn({x, y}) + RD_Helper::EYE_HEIGHT) <= 0)
          kMap[kGrid.IndexOf({x, y})].r = 1;
  }
  SetResistenceMapData(std::move(kMap));
}

float FogOfWar::Remap(float fValue, float fFrom1, float fTo1, float fFrom2, float fTo2) {
  return (fValue - fFrom1) * (fTo2 - fFrom2) / (fTo1 - fFrom1) + fFrom2;
}

// ---- A step

void FogOfWar::PrepareThread() {
  FogOfWar& kFog = *Instance();
  for (Faction& kFaction : kFog.Factions) {
    std::erase_if(kFaction.FogOfWarRevealer, [](const Revealer& kRevealer) { return !kRevealer.RevealerObject; });
    kFaction.FogOfWarRevealerPositions.clear();
    for (const Revealer& kRevealer : kFaction.FogOfWarRevealer)
      kFaction.FogOfWarRevealerPositions.push_back(kFog._inCells(kRevealer.RevealerObject->worldPosition()));
  }

  std::erase_if(kFog.FogOfWarVisionBlocker, [](const Ref<SceneObject>& kBlocker) { return !kBlocker; });
  kFog.FogOfWarVisionBlockerPositions.clear();
  for (const Ref<SceneObject>& kBlocker : kFog.FogOfWarVisionBlocker)
    kFog.FogOfWarVisionBlockerPositions.push_back(kFog._inCells(kBlocker->worldPosition()));
}

void FogOfWar::PrepareDynamicBlockers() {
  FogOfWar& kFog = *Instance();
  const FogGrid kGrid = kFog._grid();
  if (!kGrid.Fits(kFog.ResistenceMapData)) kFog.ResistenceMapData.assign(kGrid.CellCount(), FOG_OPEN_GROUND);

  for (Color& kResistance : kFog.ResistenceMapData) kResistance.b = 0;
  for (Vec3 kPosition : kFog.FogOfWarVisionBlockerPositions)
    if (const FogCell kCell = kFog._cellAt(kPosition); kGrid.Holds(kCell))
      kFog.ResistenceMapData[kGrid.IndexOf(kCell)].b = 1;
}

void FogOfWar::RevealFog(float fRevealSpeed, float fCoverSpeed) {
  FogRevealStep& kStep = Instance()->m_kOwnStep;
  FillRevealStep(kStep, fRevealSpeed, fCoverSpeed);
  kStep.Run();
  TakeOverRevealStep(kStep);
}

void FogOfWar::FillRevealStep(FogRevealStep& kStep, float fRevealSpeed, float fCoverSpeed) {
  const FogOfWar& kFog = *Instance();
  kStep.SetField(kFog._grid(), kFog.ResistenceMapData, kFog.ShowBlocker);
  kStep.m_kOpacities = kFog.RevealOpacities;
  kStep.m_fRevealPart = kFog.MainThreadDeltaTime * fRevealSpeed;
  kStep.m_fCoverPart = kFog.MainThreadDeltaTime * fCoverSpeed;

  kStep.m_kViews.resize(kFog.Factions.size());
  for (size_t iFaction = 0; iFaction < kFog.Factions.size(); ++iFaction) {
    const Faction& kFaction = kFog.Factions[iFaction];
    FogRevealStep::View& kView = kStep.m_kViews[iFaction];
    kView.FogOfWarMapDataBuffer = kFaction.FogOfWarMapData;
    kView.m_kEyes.clear();
    // Whoever came since the places were taken sees from the next step on.
    const size_t iPlaces = std::min(kFaction.FogOfWarRevealer.size(), kFaction.FogOfWarRevealerPositions.size());
    for (size_t i = 0; i < iPlaces; ++i) {
      const Revealer& kRevealer = kFaction.FogOfWarRevealer[i];
      kView.m_kEyes.push_back({kFog._cellAt(kFaction.FogOfWarRevealerPositions[i]),
                               kRevealer.VisionRange * kFog.SightScale, kRevealer.UpVision});
    }
  }
}

void FogOfWar::TakeOverRevealStep(FogRevealStep& kStep) {
  std::vector<Faction>& kFactions = Instance()->Factions;
  for (size_t i = 0; i < std::min(kFactions.size(), kStep.m_kViews.size()); ++i)
    kFactions[i].FogOfWarMapData.swap(kStep.m_kViews[i].FogOfWarMapDataBuffer);
}

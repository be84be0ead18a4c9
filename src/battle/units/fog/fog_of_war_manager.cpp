#include "battle/units/fog/fog_of_war_manager.h"

#include "battle/units/fog/fog_of_war_blur.h"
#include "platform/battlefield/physics.h"
#include "platform/ground/description/class_registration.h"
#include "platform/ground/system/files.h"
#include "platform/ground/system/game_clock.h"
#include "platform/ground/system/log.h"
#include "platform/picture/world.h"
#include "presentation/render_helper.h"

#include <algorithm>

using namespace platform;

PLATFORM_CLASS(FogOfWarManager)

namespace {

void Tell(const std::string& kText) { logMessage(LogKind::information, kText); }
void Warn(const std::string& kText) { logMessage(LogKind::warning, kText); }

std::filesystem::path SaveFolder() { return std::filesystem::path(userFolder()) / "Saves"; }

// None for a name that would lead out of the folder.
std::optional<std::filesystem::path> SaveFile(const std::string& kFileName) {
  const bool bPlain = kFileName.find_first_of(std::string_view("/\\\0", 3)) == std::string::npos;
  if (bPlain && !kFileName.empty() && kFileName != "." && kFileName != "..") return SaveFolder() / kFileName;
  Warn("[VEIL] Not a plain file name: " + kFileName);
  return std::nullopt;
}

// A byte cannot hold the half that stands for "seen before".
Color LoadedCell(Color8 kPixel) {
  Color kCell = toColor(kPixel);
  if (kCell.r != FOG_NEVER_SEEN && kCell.r != FOG_SEEN_NOW) kCell.r = FOG_SEEN_BEFORE;
  return kCell;
}

}  // namespace

void FogOfWarManager::switchedOn() {
  if (!ManualMode) {
    InitializeMaps();
    world().set("_FogNoise", FogNoise ? FogNoise : Texture::white());
  }
  FogOfWar::Instance()->fogAlignment = fogAlignment;
  FogOfWar::Instance()->SightScale = SightScale;
  FogOfWar::UpdateScaleModifiers(ScalePatchModifier, PatchScale, Origin);
}

void FogOfWarManager::InitializeMaps() {
  _finishStep();
  FogOfWar& kFog = *FogOfWar::Instance();
  kFog.Factions.clear();
  for (int i = 0; i < FactionCount; ++i) AddFaction();
  if (!FogOfWar::HasFaction(kFog.RevealFaction)) kFog.RevealFaction = FogOfWar::PLAYER_FACTION;

  FogOfWar::InitializeFogOfWar(LevelWidth, LevelHeight);
  kFog.RevealOpacities = RevealOpacities;
  SetResistenceMap();

  _publishShownFaction();
  world().set("_LevelWidth", static_cast<float>(LevelWidth));
  world().set("_LevelHeight", static_cast<float>(LevelHeight));
  world().set("_Scale", PatchScale);
  world().set("_Origin", Vec4{Origin.x, Origin.y, Origin.z, 0});
}

// ---- Factions

void FogOfWarManager::AddFaction() {
  const Color kNeverSeen{FOG_NEVER_SEEN, RevealOpacities.b, 0, 0};
  const auto kMakeTexture = [&](int iScale) {
    return Texture::make(Image(LevelWidth * iScale, LevelHeight * iScale, toColor8(kNeverSeen)), FogTextureFilterMode);
  };
  Faction& kFaction = FogOfWar::Instance()->Factions.emplace_back();
  kFaction.FogOfWarMapData.assign(_grid().CellCount(), kNeverSeen);
  kFaction.FogTexture = kMakeTexture(1);
  kFaction.BluredRenderTexture = kMakeTexture(std::max(UpSample, 1));
}

void FogOfWarManager::RemoveFaction(int iFaction) {
  Tell("Remove!");
  FogOfWar& kFog = *FogOfWar::Instance();
  if (!FogOfWar::HasFaction(iFaction) || kFog.Factions.size() < 2) return;
  _finishStep();
  kFog.Factions.erase(kFog.Factions.begin() + iFaction);
  const bool bShownIsGone = kFog.RevealFaction == iFaction || !FogOfWar::HasFaction(kFog.RevealFaction);
  ShowFaction(bShownIsGone ? FogOfWar::PLAYER_FACTION : kFog.RevealFaction);
}

void FogOfWarManager::ShowFaction(int iFaction) {
  if (!FogOfWar::HasFaction(iFaction)) return;
  FogOfWar::Instance()->RevealFaction = iFaction;
  _publishShownFaction();
}

void FogOfWarManager::_publishShownFaction() {
  const FogOfWar& kFog = *FogOfWar::Instance();
  if (!FogOfWar::HasFaction(kFog.RevealFaction)) return;
  if (BlurFog == FogOfWar::On && !fogOfWarBlur) {
    FogOfWarBlur* kPresent = object().find<FogOfWarBlur>();
    fogOfWarBlur = kPresent ? kPresent : &object().add<FogOfWarBlur>();
  }
  const Faction& kShown = kFog.Factions[kFog.RevealFaction];
  world().set("_FogOfWar", BlurFog == FogOfWar::On ? kShown.BluredRenderTexture : kShown.FogTexture);
}

// ---- Each frame

void FogOfWarManager::frame() {
  FogOfWar& kFog = *FogOfWar::Instance();
  if (!FogOfWar::HasFaction(kFog.RevealFaction)) return;
  if (FogThread && !FogThread->done()) return;
  _finishStep();

  kFog.ShowBlocker = ShowBlocker;
  kFog.MainThreadDeltaTime = frameTime();
  FogOfWar::PrepareThread();
  FogOfWar::PrepareDynamicBlockers();
  if (UseThreading) _startStep();
  else FogOfWar::RevealFog(RevealSpeed, CoverSpeed);
  _drawShownFaction();
}

void FogOfWarManager::_startStep() {
  if (!m_kStep) m_kStep = std::make_shared<FogRevealStep>();
  FogOfWar::FillRevealStep(*m_kStep, RevealSpeed, CoverSpeed);
  FogThread = inBackground([kStep = m_kStep] { kStep->Run(); });
}

void FogOfWarManager::_finishStep() {
  if (!FogThread) return;
  std::exchange(FogThread, nullptr)->wait();
  FogOfWar::TakeOverRevealStep(*m_kStep);
}

// The picture stays as it is while nobody moves and all has faded, which is most of the time.
void FogOfWarManager::_drawShownFaction() {
  const FogOfWar& kFog = *FogOfWar::Instance();
  const Faction& kShown = kFog.Factions[kFog.RevealFaction];
  m_kPixels.resize(kShown.FogOfWarMapData.size());
  std::ranges::transform(kShown.FogOfWarMapData, m_kPixels.begin(), [](const Color& kCell) {
    const auto kByte = [](float fValue) { return static_cast<uint8_t>(clamp01(fValue) * 255 + 0.5f); };
    return Color8{kByte(kCell.r), kByte(kCell.g), 0, 0};
  });
  // The ground beyond the map looks like the outermost cells, so these stay dark.
  const Image& kDrawn = kShown.FogTexture->image();
  const uint8_t uiDark = toColor8(RevealOpacities).b;
  for (int x = 0; x < kDrawn.width; ++x) m_kPixels[x].g = m_kPixels[m_kPixels.size() - 1 - x].g = uiDark;
  for (int y = 0; y < kDrawn.height; ++y)
    m_kPixels[y * kDrawn.width].g = m_kPixels[(y + 1) * kDrawn.width - 1].g = uiDark;
  if (m_kPixels == kDrawn.pixels) return;

  kShown.FogTexture->write(m_kPixels);
  kShown.FogTexture->upload();
  if (BlurFog == FogOfWar::On && fogOfWarBlur) fogOfWarBlur->BlurImage(*kShown.FogTexture, *kShown.BluredRenderTexture);
}

// ---- The resistance map

void FogOfWarManager::SetResistenceMap() {
  if (Resistence && Resistence->width() == LevelWidth && Resistence->height() == LevelHeight)
    return SetResistenceMapData(Resistence->read());
  Warn("Resistence map not assigned! Use Fog manually.");
  SetResistenceMapData({});
}

TextureRef FogOfWarManager::GetResistenceMap() {
  const FogMap& kMap = FogOfWar::Instance()->ResistenceMapData;
  if (kMap.empty() || !Resistence || !Resistence->write(kMap)) return nullptr;
  Resistence->upload();
  return Resistence;
}

void FogOfWarManager::AnalyzeTerrain() {
  const FogGrid kGrid = _grid();
  FogMap& kMap = FogOfWar::Instance()->ResistenceMapData;
  if (kMap.empty()) Tell("ResistenceMapData was not initialized!");
  if (kGrid.CellCount() == 0) return Tell("No Data!");
  if (!ResitenceMapPath.empty()) InitializeMaps();
  if (!kGrid.Fits(kMap)) kMap.assign(kGrid.CellCount(), FOG_OPEN_GROUND);

  constexpr float RAY_LENGTH = 1000;
  const float fLow = Origin.y + StartEndHeight.x, fHigh = Origin.y + StartEndHeight.y;
  for (int z = 0; z < LevelHeight; ++z)
    for (int x = 0; x < LevelWidth; ++x) {
      const Vec3 kFrom{Origin.x + x * PatchScale + 0.5f, fHigh + 0.1f, Origin.z + z * PatchScale + 0.5f};
      const auto kHit = single<Physics>().ray(kFrom, {0, -1, 0}, RAY_LENGTH, RD_Helper::MaskOf(RD_Helper::SL_TERRAIN));
      kMap[kGrid.IndexOf({x, z})].g = kHit ? FogOfWar::Remap(kHit->point.y, fLow, fHigh, 0, 1) : 0;
    }
}

// ---- Saved maps

void FogOfWarManager::SaveFogMaps(const std::string& kFileName) {
  const auto kFile = SaveFile(kFileName);
  if (!kFile) return;

  Image kPicture(FactionCount * LevelWidth, LevelHeight);
  for (int iFaction = 0; iFaction < FactionCount; ++iFaction)
    if (const FogMap& kMap = FogOfWar::GetFogMapData(iFaction); _grid().Fits(kMap))
      std::ranges::transform(kMap, kPicture.pixels.begin() + iFaction * kMap.size(), toColor8);

  if (makeFolders(SaveFolder()) && writeFile(*kFile, encodePng(kPicture))) Tell("File saved to: " + kFile->string());
  else Warn("[VEIL] Could not write " + kFile->string());
}

void FogOfWarManager::LoadFogMaps(const std::string& kFileName) {
  const auto kFile = SaveFile(kFileName);
  if (!kFile) return;
  if (std::error_code kError; !std::filesystem::is_directory(SaveFolder(), kError))
    return Warn("[VEIL] Directory does not exist! Savegame could not be loaded.");

  const auto kBytes = readBytes(*kFile);
  const auto kPicture = kBytes ? decodePng(*kBytes) : std::nullopt;
  if (!kPicture || kPicture->width != FactionCount * LevelWidth || kPicture->height != LevelHeight)
    return Warn("[VEIL] No fog maps of this level in " + kFile->string());

  _finishStep();
  for (int iFaction = 0; iFaction < FactionCount; ++iFaction) {
    FogMap kMap(_grid().CellCount());
    std::ranges::transform(std::span(kPicture->pixels).subspan(iFaction * kMap.size(), kMap.size()), kMap.begin(),
                           LoadedCell);
    FogOfWar::SetFogMapData(iFaction, std::move(kMap));
  }
  Tell("File loaded from: " + kFile->string());
}

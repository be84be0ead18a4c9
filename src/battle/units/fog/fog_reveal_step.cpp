#include "battle/units/fog/fog_reveal_step.h"

#include <algorithm>
#include <cmath>
#include <tuple>

using namespace platform;

void FogRevealStep::Run() {
  if (!m_kGrid.Fits(m_kResistance)) m_kResistance.assign(m_kGrid.CellCount(), FOG_OPEN_GROUND);
  for (View& kView : m_kViews) {
    if (!m_kGrid.Fits(kView.FogOfWarMapDataBuffer)) continue;
    ResetFog(kView.FogOfWarMapDataBuffer);
    // In a crowd many stand in one cell, and see the same.
    const auto sightOf = [](const Eye& kEye) {
      return std::tuple(kEye.m_kCell.x, kEye.m_kCell.y, kEye.m_fRange, kEye.m_fUpVision);
    };
    std::ranges::sort(kView.m_kEyes, {}, sightOf);
    kView.m_kEyes.erase(std::ranges::unique(kView.m_kEyes, {}, sightOf).begin(), kView.m_kEyes.end());
    for (const Eye& kEye : kView.m_kEyes) CalculateFOV(kView.FogOfWarMapDataBuffer, kEye);
  }
}

// Every cell that was seen counts as seen before, until an eye marks it again.
void FogRevealStep::ResetFog(FogMap& kMap) const {
  for (Color& kCell : kMap) {
    if (kCell.r == FOG_NEVER_SEEN) {
      kCell.g = mix(kCell.g, m_kOpacities.b, m_fCoverPart);
    } else if (kCell.r == FOG_SEEN_BEFORE) {
      kCell.g = mix(kCell.g, m_kOpacities.g, m_fCoverPart);
    } else {
      kCell.g = mix(kCell.g, m_kOpacities.r, m_fRevealPart);
      kCell.r = FOG_SEEN_BEFORE;
    }
  }
}

void FogRevealStep::CalculateFOV(FogMap& kMap, const Eye& kEye) const {
  static constexpr Octant OCTANTS[] = {{0, 1, -1, 0}, {1, 0, 0, -1}, {-1, 0, 0, -1}, {0, -1, -1, 0},
                                       {0, -1, 1, 0}, {-1, 0, 0, 1}, {1, 0, 0, 1},   {0, 1, 1, 0}};
  if (!m_kGrid.Holds(kEye.m_kCell)) return;
  Color& kOwnCell = kMap[m_kGrid.IndexOf(kEye.m_kCell)];
  kOwnCell.r = FOG_SEEN_NOW;
  kOwnCell.g = 1;
  for (const Octant& kOctant : OCTANTS) CastLight(kMap, kEye, kOctant, 1, 1, 0);
}

// Lights the wedge between two slopes, row by row away from the eye. An obstacle splits the wedge: the part before it
// goes on in a call of its own, the part behind it here.
void FogRevealStep::CastLight(FogMap& kMap, const Eye& kEye, const Octant& kOctant, int iRow, float fStart,
                              float fEnd) const {
  if (fStart < fEnd) return;
  const int iLastRow = std::min(cut<int>(kEye.m_fRange), std::max(m_kGrid.m_iWidth, m_kGrid.m_iHeight));
  float fNewStart = 0;
  bool bInShadow = false;
  for (int d = iRow; d <= iLastRow && !bInShadow; ++d) {
    for (int dx = -d, dy = -d; dx <= 0; ++dx) {
      const FogCell kCell{kEye.m_kCell.x + dx * kOctant.xx + dy * kOctant.xy,
                          kEye.m_kCell.y + dx * kOctant.yx + dy * kOctant.yy};
      const float fLeftSlope = (dx - 0.5f) / (dy + 0.5f);
      const float fRightSlope = (dx + 0.5f) / (dy - 0.5f);
      if (!m_kGrid.Holds(kCell) || fStart < fRightSlope) continue;
      if (fEnd > fLeftSlope) break;

      const bool bBlocks = IsBlocked(kCell, kEye);
      if (CalculateVisionRange(dx, dy) <= kEye.m_fRange && (m_bShowBlocker || !bBlocks))
        kMap[m_kGrid.IndexOf(kCell)].r = FOG_SEEN_NOW;

      if (bInShadow && bBlocks) {
        fNewStart = fRightSlope;
      } else if (bInShadow) {
        bInShadow = false;
        fStart = fNewStart;
      } else if (bBlocks && d < kEye.m_fRange) {
        bInShadow = true;
        CastLight(kMap, kEye, kOctant, d + 1, fStart, fLeftSlope);
        fNewStart = fRightSlope;
      }
    }
  }
}

bool FogRevealStep::IsBlocked(FogCell kCell, const Eye& kEye) const {
  const Color& kThere = m_kResistance[m_kGrid.IndexOf(kCell)];
  const Color& kHere = m_kResistance[m_kGrid.IndexOf(kEye.m_kCell)];
  if (kThere.r != 0 || kThere.g - kHere.g > kEye.m_fUpVision || kThere.b != 0) return true;
  return kThere.a != kHere.a && kThere.a != FOG_OPEN_REGION;
}

float FogRevealStep::CalculateVisionRange(int dx, int dy) { return std::sqrt(static_cast<float>(dx * dx + dy * dy)); }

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
  const Color& kHere = m_kResistance[m_kGrid.IndexOf(kEye.m_kCell)];
  float fNewStart = 0;
  bool bInShadow = false;
  for (int d = iRow; d <= iLastRow && !bInShadow; ++d) {
    // The part of the row that lies between the slopes and within the range.
    const int iWidest = std::min(d, CalculateVisionRange(kEye.m_fRange, d));
    const int iFirst = std::max(-iWidest, cut<int>(std::ceil(-0.5f - fStart * (d + 0.5f))));
    const int iLast = std::min(0, cut<int>(std::floor(0.5f - fEnd * (d - 0.5f))));
    for (int dx = iFirst, dy = -d; dx <= iLast; ++dx) {
      const FogCell kCell{kEye.m_kCell.x + dx * kOctant.xx + dy * kOctant.xy,
                          kEye.m_kCell.y + dx * kOctant.yx + dy * kOctant.yy};
      if (!m_kGrid.Holds(kCell)) continue;
      const size_t iCell = m_kGrid.IndexOf(kCell);
      const bool bBlocks = IsBlocked(m_kResistance[iCell], kHere, kEye.m_fUpVision);
      if (m_bShowBlocker || !bBlocks) kMap[iCell].r = FOG_SEEN_NOW;
      if (bBlocks) {
        if (!bInShadow && d < kEye.m_fRange) {
          bInShadow = true;
          CastLight(kMap, kEye, kOctant, d + 1, fStart, (dx - 0.5f) / (dy + 0.5f));
        }
        fNewStart = (dx + 0.5f) / (dy - 0.5f);
      } else if (bInShadow) {
        bInShadow = false;
        fStart = fNewStart;
      }
    }
  }
}

int FogRevealStep::CalculateVisionRange(float fRange, int iRow) {
  return cut<int>(std::sqrt(fRange * fRange - static_cast<float>(iRow * iRow)));
}

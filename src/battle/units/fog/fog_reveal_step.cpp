#include "battle/units/fog/fog_reveal_step.h"

#include <algorithm>
#include <cmath>
#include <iterator>

using namespace platform;

// What was counted on another field does not hold on this one.
void FogRevealStep::SetField(FogGrid kGrid, const FogMap& kResistance, bool bShowBlocker) {
  if (m_kGrid == kGrid && m_kResistance == kResistance && m_bShowBlocker == bShowBlocker) return;
  m_kGrid = kGrid;
  m_kResistance = kResistance;
  if (!kGrid.Fits(m_kResistance)) m_kResistance.assign(kGrid.CellCount(), FOG_OPEN_GROUND);
  m_bShowBlocker = bShowBlocker;
  for (View& kView : m_kViews) {
    kView.m_kWatchers.clear();
    kView.m_kCountedEyes.clear();
  }
}

void FogRevealStep::Run() {
  for (View& kView : m_kViews) {
    FogMap& kMap = kView.FogOfWarMapDataBuffer;
    if (!m_kGrid.Fits(kMap)) continue;
    ResetFog(kMap);
    CountWatchers(kView);
    for (size_t i = 0; i < kMap.size(); ++i)
      if (kView.m_kWatchers[i] > 0) kMap[i].r = FOG_SEEN_NOW;
    for (const Eye& kEye : kView.m_kEyes)  // around them it clears softly
      if (m_kGrid.Holds(kEye.m_kCell)) kMap[m_kGrid.IndexOf(kEye.m_kCell)].g = 1;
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

void FogRevealStep::CountWatchers(View& kView) {
  // In a crowd many stand in one cell, and see the same.
  std::ranges::sort(kView.m_kEyes);
  kView.m_kEyes.erase(std::ranges::unique(kView.m_kEyes).begin(), kView.m_kEyes.end());

  kView.m_kWatchers.resize(m_kGrid.CellCount());
  const auto countThoseMissingIn = [&](const std::vector<Eye>& kOthers, const std::vector<Eye>& kEyes, int iChange) {
    m_kChangedEyes.clear();
    std::ranges::set_difference(kEyes, kOthers, std::back_inserter(m_kChangedEyes));
    for (const Eye& kEye : m_kChangedEyes) CalculateFOV({kEye, kView.m_kWatchers, iChange});
  };
  countThoseMissingIn(kView.m_kEyes, kView.m_kCountedEyes, -1);
  countThoseMissingIn(kView.m_kCountedEyes, kView.m_kEyes, 1);
  kView.m_kCountedEyes = kView.m_kEyes;
}

void FogRevealStep::CalculateFOV(const Look& kLook) const {
  static constexpr Octant OCTANTS[] = {{0, 1, -1, 0}, {1, 0, 0, -1}, {-1, 0, 0, -1}, {0, -1, -1, 0},
                                       {0, -1, 1, 0}, {-1, 0, 0, 1}, {1, 0, 0, 1},   {0, 1, 1, 0}};
  const FogCell kOwnCell = kLook.m_kEye.m_kCell;
  if (!m_kGrid.Holds(kOwnCell)) return;
  kLook.m_kWatchers[m_kGrid.IndexOf(kOwnCell)] += kLook.m_iChange;
  for (const Octant& kOctant : OCTANTS) CastLight(kLook, kOctant, 1, 1, 0);
}

// Lights the wedge between two slopes, row by row away from the eye. An obstacle splits the wedge: the part before it
// goes on in a call of its own, the part behind it here.
void FogRevealStep::CastLight(const Look& kLook, const Octant& kOctant, int iRow, float fStart, float fEnd) const {
  if (fStart < fEnd) return;
  const Eye& kEye = kLook.m_kEye;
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
      if (m_bShowBlocker || !bBlocks) kLook.m_kWatchers[iCell] += kLook.m_iChange;
      if (bBlocks) {
        if (!bInShadow && d < kEye.m_fRange) {
          bInShadow = true;
          CastLight(kLook, kOctant, d + 1, fStart, (dx - 0.5f) / (dy + 0.5f));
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

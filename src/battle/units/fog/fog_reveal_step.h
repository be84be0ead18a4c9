// One step of the fog: what was seen fades, then every eye looks around. The step holds copies of all that it reads
// and writes, so it can run on any thread; used again, it allocates nothing.
//
// Most eyes see from one step to the next what they saw before. So the step remembers how many eyes see each cell, and
// only those that have come, gone or changed their cell look around.
#pragma once

#include "platform/ground/basics/mathematics.h"

#include <vector>

// A colour for each cell, row by row.
// In a faction's map, red is one of the three states below and green the opacity that the cell is shown with.
// In the resistance map, red is an obstacle, green the height of the ground, blue a blocker, and alpha a region: sight
// stays within its own region and the open one.
using FogMap = std::vector<platform::Color>;
constexpr float FOG_NEVER_SEEN = 0, FOG_SEEN_BEFORE = 0.5f, FOG_SEEN_NOW = 1;
constexpr float FOG_OPEN_REGION = 1;
constexpr platform::Color FOG_OPEN_GROUND{0, 0, 0, FOG_OPEN_REGION};

struct FogCell {
  int x = 0, y = 0;
  auto operator<=>(const FogCell&) const = default;
};

struct FogGrid {
  int m_iWidth = 0, m_iHeight = 0;
  bool operator==(const FogGrid&) const = default;
  size_t CellCount() const { return static_cast<size_t>(m_iWidth) * m_iHeight; }
  bool Fits(const FogMap& kMap) const { return kMap.size() == CellCount(); }
  bool Holds(FogCell kCell) const { return kCell.x >= 0 && kCell.x < m_iWidth && kCell.y >= 0 && kCell.y < m_iHeight; }
  size_t IndexOf(FogCell kCell) const { return kCell.x + static_cast<size_t>(m_iWidth) * kCell.y; }
};

class FogRevealStep {
public:
  struct Eye {
    FogCell m_kCell;
    float m_fRange = 0, m_fUpVision = 0;
    auto operator<=>(const Eye&) const = default;
  };
  struct View {  // of one faction
    std::vector<Eye> m_kEyes;
    FogMap FogOfWarMapDataBuffer;

    std::vector<int> m_kWatchers;     // how many eyes see each cell
    std::vector<Eye> m_kCountedEyes;  // and which
  };

  void SetField(FogGrid kGrid, const FogMap& kResistance, bool bShowBlocker);  // before each step
  void Run();

  std::vector<View> m_kViews;
  platform::Color m_kOpacities;               // seen now, seen before, never seen
  float m_fRevealPart = 0, m_fCoverPart = 0;  // how much of the way to its opacity a cell goes in this step

private:
  struct Octant {
    int xx, xy, yx, yy;
  };
  struct Look {
    const Eye& m_kEye;
    std::vector<int>& m_kWatchers;
    int m_iChange;  // of their number in each cell that the eye sees: 1 when it has come, -1 when it has gone
  };
  void ResetFog(FogMap& kMap) const;
  void CountWatchers(View& kView);
  void CalculateFOV(const Look& kLook) const;
  void CastLight(const Look& kLook, const Octant& kOctant, int iRow, float fStart, float fEnd) const;
  static bool IsBlocked(const platform::Color& kThere, const platform::Color& kHere, float fUpVision) {
    if (kThere.r != 0 || kThere.g - kHere.g > fUpVision || kThere.b != 0) return true;
    return kThere.a != kHere.a && kThere.a != FOG_OPEN_REGION;
  }
  static int CalculateVisionRange(float fRange, int iRow);  // how far to the side it reaches in a row

  FogGrid m_kGrid;
  FogMap m_kResistance;
  bool m_bShowBlocker = false;
  std::vector<Eye> m_kChangedEyes;  // keeps its memory
};

// The cells that a walker can reach from a place.
#pragma once

#include "harness/main_map_run.h"
#include "platform/battlefield/path_grid.h"

#include <set>

class Reach {
public:
  explicit Reach(Vec3 kFrom, float fRadius = LARGE_UNIT) {
    const PathGrid& kGrid = *GameMain::Instance()->m_kPathGridComponent;
    std::vector<Cell> kOpen{CellOf(kFrom)};
    while (!kOpen.empty()) {
      const auto [x, z] = kOpen.back();
      kOpen.pop_back();
      const Vec3 kPlace{(static_cast<float>(x) + 0.5f) * CELL, 0, (static_cast<float>(z) + 0.5f) * CELL};
      if (std::abs(kPlace.x) > FIELD || std::abs(kPlace.z) > FIELD ||
          kGrid.closed(kPlace, LC_Helper::UMM_GROUND, fRadius))
        continue;
      if (m_kCells.insert({x, z}).second) kOpen.insert(kOpen.end(), {{x + 1, z}, {x - 1, z}, {x, z + 1}, {x, z - 1}});
    }
  }
  bool has(Vec3 kPlace) const { return m_kCells.contains(CellOf(kPlace)); }
  // Within a blow, and never behind a wall: a small unit gets farther into a nook than a large one.
  bool isNear(Vec3 kPlace) const {
    for (const float fX : {-CELL, 0.0f, CELL})
      for (const float fZ : {-CELL, 0.0f, CELL})
        if (has(kPlace + Vec3{fX, 0, fZ}) || has(kPlace + normalised(Vec3{fX, 0, fZ}) * (2 * CELL))) return true;
    return false;
  }

private:
  using Cell = std::pair<int, int>;
  static constexpr float CELL = 0.3f, FIELD = 30, LARGE_UNIT = 0.34f;
  static Cell CellOf(Vec3 kPlace) {
    return {static_cast<int>(std::floor(kPlace.x / CELL)), static_cast<int>(std::floor(kPlace.z / CELL))};
  }
  std::set<Cell> m_kCells;
};

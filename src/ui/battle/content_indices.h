// For lists whose rows are known by their place: 0, 1, 2 and so on, as their ids.
#pragma once

#include "core/shared/contents.h"

#include <numeric>

inline std::vector<int> IndicesOf(const ContentList& kContents) {
  std::vector<int> kIndices(kContents.size());
  std::iota(kIndices.begin(), kIndices.end(), 0);
  return kIndices;
}

#include "core/helpers/lists.h"

#include <limits>

namespace UT_Helper {

int PickRandomIndexWithWeight(const std::vector<float>& rkWeight) {
  float sum = 0.0f;
  for (float weight : rkWeight) sum += weight;
  if (!(sum > std::numeric_limits<float>::denorm_min())) return -1;

  const float draw = platform::gameRandom().real(0.0f, 1.0f);
  float total = 0.0f;
  int last = -1;
  for (int i = 0; i < static_cast<int>(rkWeight.size()); ++i) {
    total += rkWeight[i] * (1.0f / sum);
    if (draw < total) return i;
    if (rkWeight[i] > 0.0f) last = i;
  }
  return last;  // the draw was 1, or the shares add up to a little less
}

}  // namespace UT_Helper

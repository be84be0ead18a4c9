// The echo of a stone room.
#pragma once

#include <cstddef>
#include <vector>

namespace platform {

class Echo {
public:
  Echo(float rate, float size, int spread);  // size 0..1; spread sets two ears apart
  float operator()(float in);

private:
  struct Loop {
    std::vector<float> samples;
    size_t at = 0;
    float dull = 0;
    float share = 1;
  };
  std::vector<Loop> m_echoes, m_diffusers;
  float m_kept;
};

}  // namespace platform

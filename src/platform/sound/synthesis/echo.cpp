#include "platform/sound/synthesis/echo.h"

#include <cstdlib>

namespace platform {

// Echoes of lengths without a common measure, then loops that blur them.
Echo::Echo(float rate, float size, int spread) : m_kept(0.72f + 0.2f * size) {
  const auto loop = [&](int at44100) {
    Loop fresh;
    fresh.samples.resize(static_cast<size_t>((std::abs(at44100) + spread) * (rate / 44100)));
    fresh.share = at44100 < 0 ? -0.125f : 0.125f;
    return fresh;
  };
  // At some notes many of them swing together. If all were added those would boom, so the ones below 0 are subtracted.
  for (int length : {-1116, -1188, 1277, -1356, -1422, 1491, -1557, 1617}) m_echoes.push_back(loop(length));
  for (int length : {556, 441, 341, 225}) m_diffusers.push_back(loop(length));
}

float Echo::operator()(float in) {
  float out = 0;
  for (Loop& echo : m_echoes) {
    float& sample = echo.samples[echo.at];
    out += echo.share * sample;
    echo.dull = sample * 0.65f + echo.dull * 0.35f;
    sample = in + echo.dull * m_kept;
    if (++echo.at == echo.samples.size()) echo.at = 0;
  }
  for (Loop& diffuser : m_diffusers) {
    float& sample = diffuser.samples[diffuser.at];
    const float before = sample;
    sample = out + before * 0.5f;
    out = before - out;
    if (++diffuser.at == diffuser.samples.size()) diffuser.at = 0;
  }
  return out;
}

}  // namespace platform

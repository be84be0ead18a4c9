#include "battle/units/fog/fog_of_war_blur.h"

#include "platform/ground/description/class_registration.h"

#include <algorithm>
#include <cmath>
#include <numeric>

using namespace platform;

PLATFORM_CLASS(FogOfWarBlur)

namespace {

constexpr int SAMPLES_ON_A_SIDE = 3;
constexpr float GAUSS_WEIGHTS[] = {0.00443f, 0.05401f, 0.24204f, 0.39904f, 0.24204f, 0.05401f, 0.00443f};
constexpr int MOST_HALVINGS = 9;

}  // namespace

void FogOfWarBlur::Plane::Resize(int iWidth, int iHeight) {
  m_iWidth = std::max(iWidth, 1);
  m_iHeight = std::max(iHeight, 1);
  m_kValues.resize(static_cast<size_t>(m_iWidth) * m_iHeight);
}

float FogOfWarBlur::Plane::At(int x, int y) const {
  return m_kValues[std::clamp(x, 0, m_iWidth - 1) + m_iWidth * std::clamp(y, 0, m_iHeight - 1)];
}

void FogOfWarBlur::BlurImage(const Texture& kSource, Texture& kDestination) {
  const int iHalvings = std::clamp(downsample, 0, MOST_HALVINGS);
  _read(kSource);
  _scaleTo(kDestination.width() >> iHalvings, kDestination.height() >> iHalvings);
  for (int i = 0; i < blurIterations; ++i) {
    const float fSampleDistance = std::abs(blurSize) / (1 << iHalvings) + i;
    _blurRowsAndTranspose(fSampleDistance);
    _blurRowsAndTranspose(fSampleDistance);
  }
  _scaleTo(kDestination.width(), kDestination.height());
  _write(kDestination);
}

void FogOfWarBlur::_read(const Texture& kSource) {
  m_kPlane.Resize(kSource.width(), kSource.height());
  std::ranges::transform(kSource.image().pixels, m_kPlane.m_kValues.begin(), &Color8::g);
}

void FogOfWarBlur::_scaleTo(int iWidth, int iHeight) {
  if (iWidth == m_kPlane.m_iWidth && iHeight == m_kPlane.m_iHeight) return;
  m_kNextPlane.Resize(iWidth, iHeight);
  float* kOut = m_kNextPlane.m_kValues.data();
  for (int y = 0; y < m_kNextPlane.m_iHeight; ++y) {
    const float fY = (y + 0.5f) * m_kPlane.m_iHeight / m_kNextPlane.m_iHeight - 0.5f;
    const int iRow = cut<int>(std::floor(fY));
    for (int x = 0; x < m_kNextPlane.m_iWidth; ++x) {
      const float fX = (x + 0.5f) * m_kPlane.m_iWidth / m_kNextPlane.m_iWidth - 0.5f;
      const int iColumn = cut<int>(std::floor(fX));
      const float fBelow = mix(m_kPlane.At(iColumn, iRow), m_kPlane.At(iColumn + 1, iRow), fX - iColumn);
      const float fAbove = mix(m_kPlane.At(iColumn, iRow + 1), m_kPlane.At(iColumn + 1, iRow + 1), fX - iColumn);
      *kOut++ = mix(fBelow, fAbove, fY - iRow);
    }
  }
  std::swap(m_kPlane, m_kNextPlane);
}

// Rows come out as columns, so that the same pass, done twice, blurs both ways.
void FogOfWarBlur::_blurRowsAndTranspose(float fSampleDistance) {
  // A sample between two pixels gives its weight to both.
  const int iReach = cut<int>(std::ceil(fSampleDistance * SAMPLES_ON_A_SIDE));
  m_kKernel.assign(2 * iReach + 2, 0);
  for (int i = -SAMPLES_ON_A_SIDE; i <= SAMPLES_ON_A_SIDE; ++i) {
    const float fPlace = iReach + i * fSampleDistance;
    const int iPixel = cut<int>(fPlace);
    m_kKernel[iPixel] += GAUSS_WEIGHTS[i + SAMPLES_ON_A_SIDE] * (1 - (fPlace - iPixel));
    m_kKernel[iPixel + 1] += GAUSS_WEIGHTS[i + SAMPLES_ON_A_SIDE] * (fPlace - iPixel);
  }

  m_kNextPlane.Resize(m_kPlane.m_iHeight, m_kPlane.m_iWidth);
  m_kPaddedRow.resize(m_kPlane.m_iWidth + m_kKernel.size());
  for (int y = 0; y < m_kPlane.m_iHeight; ++y) {
    for (int x = 0; x < std::ssize(m_kPaddedRow); ++x) m_kPaddedRow[x] = m_kPlane.At(x - iReach, y);
    for (int x = 0; x < m_kPlane.m_iWidth; ++x)
      m_kNextPlane.m_kValues[y + m_kPlane.m_iHeight * x] =
        std::inner_product(m_kKernel.begin(), m_kKernel.end(), m_kPaddedRow.begin() + x, 0.0f);
  }
  std::swap(m_kPlane, m_kNextPlane);
}

void FogOfWarBlur::_write(Texture& kDestination) {
  m_kPixels.resize(m_kPlane.m_kValues.size());
  std::ranges::transform(m_kPlane.m_kValues, m_kPixels.begin(), [](float fValue) {
    return Color8{0, static_cast<uint8_t>(std::min(fValue + 0.5f, 255.0f)), 0, 255};
  });
  kDestination.write(m_kPixels);
  kDestination.upload();
}

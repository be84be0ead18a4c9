// Softens the edges of the fog. The picture has one pixel for each cell, so the processor does it, and nothing can be
// unsupported. Only green is blurred and written: it is the opacity, and all that the ground's shader reads.
#pragma once

#include "platform/ground/objects/component.h"
#include "platform/picture/texture.h"

#include <vector>

class FogOfWarBlur : public platform::Component {
public:
  enum BlurType : int { StandardGauss, SgxGauss };  // both give the same picture
  BOOST_DESCRIBE_NESTED_ENUM(BlurType, StandardGauss, SgxGauss)

  int downsample = 1;  // how often the picture is halved first
  float blurSize = 1;  // pixels of the whole picture between two samples; each further round adds a halved pixel
  int blurIterations = 1;
  BlurType blurType = StandardGauss;

  void BlurImage(const platform::Texture& kSource, platform::Texture& kDestination);  // of any two sizes

private:
  struct Plane {
    int m_iWidth = 0, m_iHeight = 0;
    std::vector<float> m_kValues;
    void Resize(int iWidth, int iHeight);
    float At(int x, int y) const;  // the edge goes on outside
  };
  void _read(const platform::Texture& kSource);
  void _scaleTo(int iWidth, int iHeight);
  void _blurRowsAndTranspose(float fSampleDistance);
  void _write(platform::Texture& kDestination);

  Plane m_kPlane, m_kNextPlane;
  std::vector<float> m_kKernel, m_kPaddedRow;
  std::vector<platform::Color8> m_kPixels;

  BOOST_DESCRIBE_CLASS(FogOfWarBlur, (platform::Component), (downsample, blurSize, blurIterations, blurType), (), ())
};

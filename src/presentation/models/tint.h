// Pulses a colour over one drawable for a while, as strongly as a curve says: the flash of a hit. Only during the pulse
// does the drawable show a material of its own.
#pragma once

#include "platform/picture/drawable.h"

class RD_TintColorData {
public:
  void Init(platform::Drawable& kMeshRender, const platform::MaterialRef& kMaterial);
  void ReUse();  // ends the pulse
  void Update();

  int m_iPriority = 0;
  double m_fStartPlayedTime = 0;  // process time
  float m_fTotalPlayedTime = 0;
  platform::Color m_kMultiplyColor = NO_MULTIPLY, m_kAdditionColor = NO_ADDITION;
  platform::Curve m_k1DCurveData;  // over 0 to 1

private:
  static constexpr platform::Color NO_MULTIPLY{1, 1, 1, 1}, NO_ADDITION{0, 0, 0, 0};
  void _show(const platform::MaterialRef& kMaterial);

  platform::Ref<platform::Drawable> m_kMeshRender;
  platform::MaterialRef m_kMaterialOriginal, m_kMaterialClone;
};

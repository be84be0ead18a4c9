#include "presentation/ground/height_map.h"

#include "core/debug/debug.h"
#include "platform/ground/description/class_registration.h"
#include "presentation/render_helper.h"

#include <algorithm>

using namespace platform;

PLATFORM_CLASS(RD_SceneHeightMap)

namespace {
size_t LineOf(float fSamplesFromOrigin, int iOffset, int iLines) {
  return static_cast<size_t>(std::clamp(cut<int>(fSamplesFromOrigin), -iOffset, iLines - 1 - iOffset) + iOffset);
}
}  // namespace

void RD_SceneHeightMap::SerialzateHeightData() {
  const int iDensity = std::max(m_iSceneGridDensity, 0);
  m_fBakedDensity = static_cast<float>(iDensity);
  m_iColumns = std::max(m_iSceneWidth, 0) * iDensity;
  m_iRows = std::max(m_iSceneHeight, 0) * iDensity;
  const int iHalfX = m_iSceneHeightDataGridOffsetX = m_iColumns / 2;
  const int iHalfZ = m_iSceneHeightDataGridOffsetY = m_iRows / 2;
  m_kSceneHeightData.assign(static_cast<size_t>(m_iColumns) * m_iRows, 0);

  for (int i = -iHalfX; i < iHalfX; ++i) {
    const size_t iFirst = static_cast<size_t>(i + iHalfX) * m_iRows;
    for (int j = -iHalfZ; j < iHalfZ; ++j)
      m_kSceneHeightData[iFirst + (j + iHalfZ)] = RD_Helper::GetTerrainHeight(i / m_fBakedDensity, j / m_fBakedDensity);
  }
  GS_Debug::Log("Serialzate Scene Height Map Success,Data Length:", m_kSceneHeightData.size());
}

float RD_SceneHeightMap::GetSceneHeight(float fX, float fY) const {
  if (!HaveData()) return 0;
  const size_t iColumn = LineOf(m_fBakedDensity * fX, m_iSceneHeightDataGridOffsetX, m_iColumns);
  const size_t iRow = LineOf(m_fBakedDensity * fY, m_iSceneHeightDataGridOffsetY, m_iRows);
  return m_kSceneHeightData[iColumn * m_iRows + iRow];
}

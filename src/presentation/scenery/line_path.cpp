/*
 * Measures a chain of straight pieces between objects and finds the point at a share of its
 * length. Init stores the lengths and shares, while Sample reads the positions afresh, so Init has
 * to run first and again whenever the points change.
 */
#include "presentation/scenery/line_path.h"

#include "platform/ground/description/class_registration.h"
#include "platform/ground/system/log.h"

using namespace platform;

PLATFORM_CLASS(UT_LinePath)

Vec3 UT_LinePath::_point(size_t iIndex) const { return m_kPath[iIndex] ? m_kPath[iIndex]->worldPosition() : Vec3{}; }

void UT_LinePath::Init() {
  if (m_kPath.size() < 2) return logMessage(LogKind::error, "Path need more than 2 point");
  m_akSegement.assign(m_kPath.size() - 1, {});
  m_fLineLength = 0;
  for (size_t i = 0; i < m_akSegement.size(); ++i) {
    m_akSegement[i].m_fSegementLength = distance(_point(i), _point(i + 1));
    m_fLineLength += m_akSegement[i].m_fSegementLength;
  }
  if (m_fLineLength <= 0) return;
  for (Segement& kPiece : m_akSegement) kPiece.m_fSegementLinePercent = kPiece.m_fSegementLength / m_fLineLength;
}

std::vector<Vec3> UT_LinePath::GetPathPoint() const {
  std::vector<Vec3> kPoints;
  for (size_t i = 0; i < m_kPath.size(); ++i) kPoints.push_back(_point(i));
  return kPoints;
}

Vec3 UT_LinePath::Sample(float fT) const {
  if (m_akSegement.empty()) return {};
  float fLeft = clamp01(fT);
  size_t i = 0;
  // Whole pieces are taken off the share until the rest lies in one. With pieces 1 and 3 long, 0.5
  // leaves 0.25 of the second's 0.75, a third of the way along it.
  while (i + 1 < m_akSegement.size() && fLeft > m_akSegement[i].m_fSegementLinePercent)
    fLeft -= m_akSegement[i++].m_fSegementLinePercent;
  const float fShare = m_akSegement[i].m_fSegementLinePercent;
  return fShare > 0 ? mix(_point(i), _point(i + 1), fLeft / fShare) : _point(i);
}

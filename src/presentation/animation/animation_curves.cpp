/*
 * Splits each curve's name at the bar to find its place, and samples three axes at one phase. The
 * results point into the caller's list, names included.
 */
#include "presentation/animation/animation_curves.h"

#include "platform/ground/description/class_registration.h"
#include "presentation/complaints.h"

#include <algorithm>

using namespace platform;

PLATFORM_CLASS(RD_AnimationDataBase)
PLATFORM_CLASS(RD_AnimationData_1DCurve)

Vec3 RD_AxisCurves::At(float fPhase, float fWithoutCurve) const {
  // With only m_kY set and fWithoutCurve at 1, the result is 1, the curve's value, 1.
  const auto ValueOf = [&](const Curve* kCurve) { return kCurve ? kCurve->at(fPhase) : fWithoutCurve; };
  return {ValueOf(m_kX), ValueOf(m_kY), ValueOf(m_kZ)};
}

void RD_AnimationCurves::Sort(const std::vector<RD_AnimationData_1DCurve>& kList) {
  *this = {};
  for (const RD_AnimationData_1DCurve& kData : kList) {
    const std::string_view kName = kData.m_kDataName;
    // Exactly one bar is required: "PosX" and "A|B|C" are both logged and skipped.
    if (std::ranges::count(kName, '|') != 1) {
      RD_Helper::LogErrorOnce("AnimationData Have Error Name ", kName);
      continue;
    }
    // "Transform|PosX" splits into "Transform" and "PosX".
    const std::string_view kGroup = kName.substr(0, kName.find('|'));
    const std::string_view kMember = kName.substr(kGroup.size() + 1);
    if (kGroup == "1DParameter") m_kParameters.emplace_back(kMember, &kData.m_k1DCurveData);
    if (kGroup != "Transform") continue;
    // An unknown member gives no slot and is passed over without a log entry.
    if (const Curve** kSlot = _findSlot(kMember)) *kSlot = &kData.m_k1DCurveData;
  }
}

// Returns the slot's address so that Sort can write the curve into it.
const Curve** RD_AnimationCurves::_findSlot(std::string_view kMember) {
  const std::pair<std::string_view, const Curve**> kSlots[] = {
    {"PosX", &m_kPosition.m_kX},       {"PosY", &m_kPosition.m_kY}, {"PosZ", &m_kPosition.m_kZ},
    {"RotX", &m_kRotation.m_kX},       {"RotY", &m_kRotation.m_kY}, {"RotZ", &m_kRotation.m_kZ},
    {"ScaleX", &m_kScale.m_kX},        {"ScaleY", &m_kScale.m_kY},  {"ScaleZ", &m_kScale.m_kZ},
    {"ScaleUniform", &m_kScaleUniform}};
  for (const auto& [kName, kSlot] : kSlots)
    if (kName == kMember) return kSlot;
  return nullptr;
}

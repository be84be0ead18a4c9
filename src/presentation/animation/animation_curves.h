// Curves that move, turn and scale something over the phase of an animation. Each axis may have one or none.
//
// Animations and their effect events author them by name: "Transform|PosX" to "Transform|ScaleZ" and
// "Transform|ScaleUniform" for the pose, "1DParameter|Name" for a parameter of the clip player.
#pragma once

#include "platform/ground/basics/mathematics.h"

#include <string>
#include <string_view>
#include <utility>
#include <vector>

class RD_AnimationDataBase {
public:
  enum DataType : int { DT_1D, DT_2D, DT_MAX_COUNT };
  BOOST_DESCRIBE_NESTED_ENUM(DataType, DT_1D, DT_2D, DT_MAX_COUNT)

  DataType m_eDataType = DT_MAX_COUNT;
  std::string m_kDataName;
  BOOST_DESCRIBE_CLASS(RD_AnimationDataBase, (), (m_kDataName), (), ())
};

class RD_AnimationData_1DCurve : public RD_AnimationDataBase {
public:
  RD_AnimationData_1DCurve() { m_eDataType = DT_1D; }
  float SampleData(float fPhase) const { return m_k1DCurveData.at(fPhase); }  // 0 without keys

  platform::Curve m_k1DCurveData;
  BOOST_DESCRIBE_CLASS(RD_AnimationData_1DCurve, (RD_AnimationDataBase), (m_k1DCurveData), (), ())
};

// Whatever may carry curves: animations and their events.
class RD_AnimationDataComposite {
public:
  virtual ~RD_AnimationDataComposite() = default;
  virtual bool HaveAnimationData(std::string_view) const { return false; }
  virtual RD_AnimationDataBase* GetAnimationData(std::string_view) { return nullptr; }
  virtual void AddAnimationData(const RD_AnimationDataBase&) {}
  virtual void RemoveAnimationData(std::string_view) {}
};

struct RD_AxisCurves {
  const platform::Curve *m_kX = nullptr, *m_kY = nullptr, *m_kZ = nullptr;

  bool Any() const { return m_kX || m_kY || m_kZ; }
  platform::Vec3 At(float fPhase, float fWithoutCurve) const;
};

// A list of named curves, sorted into their places. It points into the list, which must stay as it is.
struct RD_AnimationCurves {
  void Sort(const std::vector<RD_AnimationData_1DCurve>& kList);  // of two with one name the later holds

  RD_AxisCurves m_kPosition, m_kRotation, m_kScale;
  const platform::Curve* m_kScaleUniform = nullptr;
  std::vector<std::pair<std::string_view, const platform::Curve*>> m_kParameters;

private:
  const platform::Curve** _findSlot(std::string_view kMember);
};

// One part of an effect, on a child of its root. A layer has a window on the effect's time line; inside it, its phase
// runs from 0 to 1 and curves move, turn and scale its object from the pose that it was authored in. Outside the window
// nothing changes, so a layer is seen there as it was left.
//
// A curve counts only with two keys or more. The kinds add what the layer shows.
#pragma once

#include "platform/ground/objects/scene_object.h"

#include <optional>

class RD_GfxLayerBase : public platform::Component {
public:
  virtual void Init();
  virtual void Active(float fAnimationLength);
  virtual void Deactive();                             // back to the authored pose
  virtual bool Play(float fTime, bool bAnimationEnd);  // false outside its window
  virtual void SetVisible(bool bVisible) { object().switchTo(bVisible); }
  float GetPhase() const { return m_fPhase; }

  bool m_bIsActive = false;
  bool m_bDynamicBatach = true;     // particles share a sorting order with their like
  bool m_bForceFaceCamera = false;  // its forward axis, about the vertical
  bool m_bUniformScale = true;      // by the curve of x alone
  platform::Curve m_kTranslateAnimCurve_PosX, m_kTranslateAnimCurve_PosY, m_kTranslateAnimCurve_PosZ;
  platform::Curve m_kRotAnimCurve_RotX, m_kRotAnimCurve_RotY, m_kRotAnimCurve_RotZ;
  platform::Curve m_kScaleAnimCurve_ScaleX, m_kScaleAnimCurve_ScaleY, m_kScaleAnimCurve_ScaleZ;
  bool m_bTranslateEnabled = false, m_bRotationEnabled = false, m_bScaleEnabled = false;
  float m_fStarTime = 0, m_fEndTime = 1;
  bool m_bLoop = false;  // repeats its window while the animation lasts

  BOOST_DESCRIBE_CLASS(RD_GfxLayerBase, (platform::Component),
                       (m_bDynamicBatach, m_bForceFaceCamera, m_bUniformScale, m_kTranslateAnimCurve_PosX,
                        m_kTranslateAnimCurve_PosY, m_kTranslateAnimCurve_PosZ, m_kRotAnimCurve_RotX,
                        m_kRotAnimCurve_RotY, m_kRotAnimCurve_RotZ, m_kScaleAnimCurve_ScaleX, m_kScaleAnimCurve_ScaleY,
                        m_kScaleAnimCurve_ScaleZ, m_bTranslateEnabled, m_bRotationEnabled, m_bScaleEnabled, m_fStarTime,
                        m_fEndTime, m_bLoop),
                       (), ())

protected:
  float _valueOf(const platform::Curve& kCurve, float fWithoutCurve) const;  // at the phase

  float m_fPhase = 0;
  float m_fLastPlayTime = 0;  // on the effect's time line

private:
  bool _updatePhase(float fTime);
  void _faceCamera();
  platform::Vec3 _position() const;
  platform::Quat _rotation() const;
  void _updateScale();

  int m_iLoopedCount = 0, m_iMaxLoopCount = 0;
  float m_fLifeTime = 0, m_fInvLifeTime = 0;
  std::optional<platform::Pose> m_kInitPose;  // none: the window is faulty
};

// A few things to pick from, which fly out of a point and spread into a ring on a dark disc. A tap beside them closes
// it. Opening and closing each end the other. Copy UI/Common/Ring and hang the cells below "m_kRadialLayout".
#pragma once

#include "platform/ground/objects/event.h"
#include "platform/motion/motion.h"
#include "platform/widgets/canvas.h"
#include "platform/widgets/layout.h"

class UI_RingPicker : public platform::Component {
public:
  // Fan: clockwise out of the right, and folds back. Unroll: the whole ring turns as it spreads, and it fades.
  enum Style : int { Fan, Unroll };
  BOOST_DESCRIBE_NESTED_ENUM(Style, Fan, Unroll)

  void Open();
  void Close();
  void Shut();                             // at once
  bool IsOpen() const { return m_bOpen; }  // no longer from the moment that it begins to close

  float m_fRadius = 110;
  Style m_eStyle = Fan;
  platform::Event<> onShut;                      // it is gone, in whichever way
  platform::Ref<platform::FadeGroup> m_kUINode;  // switched on and off
  platform::Ref<platform::SceneObject> m_kImage_BackGround;
  platform::Ref<platform::RingLayout> m_kRadialLayout;
  BOOST_DESCRIBE_CLASS(UI_RingPicker, (platform::Component),
                       (m_fRadius, m_eStyle, onShut, m_kUINode, m_kImage_BackGround, m_kRadialLayout, Close), (), ())

private:
  void _endMotions();
  void _spread(float fShare);
  platform::MotionRef _spreadTo(float fFrom, float fTo, float fSeconds);
  void _growTo(float fFrom, float fTo);
  bool m_bOpen = false;
};

// Draws a line along cubic curves over a row of objects, anew in each frame. Each curve begins one object after the one
// before, so with more than four objects the curves overlap; with fewer nothing is drawn.
#pragma once

#include "platform/picture/line.h"

#include <vector>

class UT_Bezier : public platform::Component {
public:
  void firstFrame() override { _init(); }
  void lateFrame() override { DrawCurve(); }  // when the objects have moved
  void DrawCurve();

  std::vector<platform::Ref<platform::SceneObject>> m_kControlPoints;
  platform::MayBeNone<platform::Line> m_kLineRenderer;  // none: that of the same object
  int m_iLayerOrder = 0;
  int SEGMENT_COUNT = 50;  // points for each curve

private:
  void _init();
  int m_iCurveCount = 0;

  BOOST_DESCRIBE_CLASS(UT_Bezier, (platform::Component),
                       (m_kControlPoints, m_kLineRenderer, m_iLayerOrder, SEGMENT_COUNT), (), ())
};

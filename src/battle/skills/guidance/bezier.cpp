#include "core/helpers/math_helper.h"
#include "platform/ground/description/class_registration.h"
#include "platform/ground/objects/scene_object.h"
#include "platform/picture/line.h"

#include <vector>

// Draws a line along cubic curves over a row of objects, anew in each frame. Each curve begins one object after the one
// before, so with more than four objects the curves overlap; with fewer nothing is drawn.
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

PLATFORM_CLASS(UT_Bezier)

void UT_Bezier::_init() {
  if (!m_kLineRenderer) m_kLineRenderer = object().find<platform::Line>();
  if (m_kLineRenderer) m_kLineRenderer->order = m_iLayerOrder;
  m_iCurveCount = static_cast<int>(m_kControlPoints.size()) - 3;
}

void UT_Bezier::DrawCurve() {
  if (!m_kLineRenderer || m_iCurveCount < 1) return;
  m_kLineRenderer->setCount(m_iCurveCount * SEGMENT_COUNT);
  for (int i = 0; i < m_iCurveCount; ++i) {
    platform::Vec3 p[4];
    for (int k = 0; k < 4; ++k) p[k] = m_kControlPoints[i + k]->worldPosition();
    for (int j = 1; j <= SEGMENT_COUNT; ++j) {
      const float t = static_cast<float>(j) / static_cast<float>(SEGMENT_COUNT);
      m_kLineRenderer->setPoint(i * SEGMENT_COUNT + j - 1, UT_Math::CalculateBezierPoint(t, p[0], p[1], p[2], p[3]));
    }
  }
}

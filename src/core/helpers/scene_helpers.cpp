/*
 * Registers four small scene components and holds the longer method bodies: a grid scaler that
 * works in frame(), and a path that is filled in on request.
 */
#include "core/helpers/scene_helpers.h"

#include "core/helpers/scene_search.h"
#include "platform/ground/description/class_registration.h"
#include "platform/widgets/widget_rect.h"

PLATFORM_CLASS(UT_DummyNode)
PLATFORM_CLASS(UT_GridLayoutScaler)
PLATFORM_CLASS(UT_GetFullPath)
PLATFORM_CLASS(UT_VisibleState)

void UT_GridLayoutScaler::frame() {
  const platform::WidgetRect* kRect = object().find<platform::WidgetRect>();
  // A reference size of 0 would be a divisor below.
  if (!kRect || !m_kGridLayout || m_kStandLayoutRectSize.x == 0 || m_kStandLayoutRectSize.y == 0) return;
  const platform::Vec2 kSize = kRect->size();
  const platform::Vec2 kRatio{kSize.x / m_kStandLayoutRectSize.x, kSize.y / m_kStandLayoutRectSize.y};
  // Scaled from the reference values, not the current ones, so repeated frames don't compound: a
  // rectangle twice as wide doubles the cell width once.
  m_kGridLayout->spacing = m_kStandSpace * kRatio;
  m_kGridLayout->cell = m_kStandCellSize * kRatio;
}

void UT_GetFullPath::GetFullPath() { m_kFullPath = UT_Helper::GetTransformFullPath(object()); }

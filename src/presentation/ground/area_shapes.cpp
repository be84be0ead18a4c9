#include "presentation/ground/area_shapes.h"

#include "platform/ground/description/class_registration.h"
#include "platform/ground/objects/scene_object.h"

PLATFORM_CLASS(RD_ShapeHelperBase)
PLATFORM_CLASS(RD_ShapeHelper_Circle)
PLATFORM_CLASS(RD_ShapeHelper_Fan)
PLATFORM_CLASS(RD_ShapeHelper_Rect)

const UT_Shape_Circle* RD_ShapeHelper_Circle::GetShapeData() {
  m_kShapeData.kCenter = object().worldPosition();
  m_kShapeData.fRadius = m_fRadius;
  return &m_kShapeData;
}

const UT_Shape_Fan* RD_ShapeHelper_Fan::GetShapeData() {
  m_kShapeData.kCenter = object().worldPosition();
  m_kShapeData.kAxis = object().forwardAxis();
  m_kShapeData.fRadius = m_fRadius;
  m_kShapeData.fAngle = m_fAngle;
  return &m_kShapeData;
}

const UT_Shape_Rect* RD_ShapeHelper_Rect::GetShapeData() {
  m_kShapeData.kBase = object().worldPosition();
  m_kShapeData.kAxis = object().forwardAxis();
  m_kShapeData.fHalfWidth = m_fHalfWidth;
  m_kShapeData.fHeight = m_fHeight;
  return &m_kShapeData;
}

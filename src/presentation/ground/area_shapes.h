// Flat areas on the ground that a template marks with one of its objects: where a blow lands, how far a blast reaches.
// A component owns one shape and refills it from its object's place and facing at every call, so a caller uses the
// shape at once and never keeps it.
#pragma once

#include "core/helpers/shapes.h"
#include "platform/ground/objects/component.h"

class RD_ShapeHelperBase : public platform::Component {
public:
  virtual const UT_ShapeBase* GetShapeData() { return nullptr; }
  BOOST_DESCRIBE_CLASS(RD_ShapeHelperBase, (platform::Component), (), (), ())
};

class RD_ShapeHelper_Circle : public RD_ShapeHelperBase {
public:
  const UT_Shape_Circle* GetShapeData() override;

  float m_fRadius = 1;
  BOOST_DESCRIBE_CLASS(RD_ShapeHelper_Circle, (RD_ShapeHelperBase), (m_fRadius), (), ())

private:
  UT_Shape_Circle m_kShapeData;
};

// Opens around the facing.
class RD_ShapeHelper_Fan : public RD_ShapeHelperBase {
public:
  const UT_Shape_Fan* GetShapeData() override;

  float m_fRadius = 0;
  float m_fAngle = 0;  // the whole opening, in degrees
  BOOST_DESCRIBE_CLASS(RD_ShapeHelper_Fan, (RD_ShapeHelperBase), (m_fRadius, m_fAngle), (), ())

private:
  UT_Shape_Fan m_kShapeData;
};

// Reaches forward from its object, which stands in the middle of the near edge.
class RD_ShapeHelper_Rect : public RD_ShapeHelperBase {
public:
  const UT_Shape_Rect* GetShapeData() override;

  float m_fHalfWidth = 0;
  float m_fHeight = 0;  // along the facing
  BOOST_DESCRIBE_CLASS(RD_ShapeHelper_Rect, (RD_ShapeHelperBase), (m_fHalfWidth, m_fHeight), (), ())

private:
  UT_Shape_Rect m_kShapeData;
};

// Small components that other parts of a scene lean on.
#pragma once

#include "platform/ground/objects/scene_object.h"
#include "platform/widgets/layout.h"

// Its place and world scale describe a box, such as the one that bounds the game camera. It draws nothing.
class UT_DummyNode : public platform::Component {
public:
  bool m_bShowGizmos = false;
  platform::Color m_kColor{0, 1, 0, 1};
  BOOST_DESCRIBE_CLASS(UT_DummyNode, (platform::Component), (m_bShowGizmos, m_kColor), (), ())
};

// Keeps a grid's cells and gaps in proportion to the component's own rectangle.
class UT_GridLayoutScaler : public platform::Component {
public:
  platform::Ref<platform::CellGrid> m_kGridLayout;
  platform::Vec2 m_kStandCellSize, m_kStandSpace;  // at the reference size
  platform::Vec2 m_kStandLayoutRectSize;           // the reference size

  void frame() override;

  BOOST_DESCRIBE_CLASS(UT_GridLayoutScaler, (platform::Component),
                       (m_kGridLayout, m_kStandCellSize, m_kStandSpace, m_kStandLayoutRectSize), (), ())
};

// Names from the root down to its object, for whoever authors a scene.
class UT_GetFullPath : public platform::Component {
public:
  std::string m_kFullPath;
  void GetFullPath();
  BOOST_DESCRIBE_CLASS(UT_GetFullPath, (platform::Component), (m_kFullPath, GetFullPath), (), ())
};

// Whether a camera sees its object.
class UT_VisibleState : public platform::Component {
public:
  bool m_bIsVisible = false;
  void onSeen() override { m_bIsVisible = true; }
  void onUnseen() override { m_bIsVisible = false; }
  BOOST_DESCRIBE_CLASS(UT_VisibleState, (platform::Component), (m_bIsVisible), (), ())
};

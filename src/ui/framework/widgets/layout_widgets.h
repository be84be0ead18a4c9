// Small parts that place or size others: a ring turned by hand, a line between the nodes of a tree, a back as large as
// what lies on it, and one drawing order for all particles below an object.
#pragma once

#include "platform/ground/objects/scene_object.h"
#include "platform/picture/line.h"
#include "platform/widgets/layout.h"
#include "platform/widgets/pointer.h"
#include "platform/widgets/widget_rect.h"

class UI_RadialLayout_Movement : public platform::Component, public platform::PointerTaker {
public:
  unsigned kinds() const override { return platform::PointerEvent::BeginDrag | platform::PointerEvent::Drag; }
  void pointer(platform::PointerEvent::Kind, platform::PointerEvent&) override;

  platform::Ref<platform::RingLayout> m_kRadiaLayout;
  float m_fMoveSpeed = 1;  // degrees a pixel
  bool m_bMoveReverse = false;
  BOOST_DESCRIBE_CLASS(UI_RadialLayout_Movement, (platform::Component), (m_kRadiaLayout, m_fMoveSpeed, m_bMoveReverse),
                       (), ())
};

// Leaves this node sideways, turns near the parent and ends there sideways.
class UI_RightAngleLineNode : public platform::Component {
public:
  void frame() override;

  platform::Ref<platform::SceneObject> m_kStartNode;  // where the line leaves this node
  platform::Ref<platform::SceneObject> m_kEndNode;    // where the lines of its children arrive
  platform::Ref<platform::Line> m_kLineObject;
  platform::MayBeNone<UI_RightAngleLineNode> m_kParentNode;  // none: a root, without a line
  int m_iLinkLevel = 0;
  BOOST_DESCRIBE_CLASS(UI_RightAngleLineNode, (platform::Component),
                       (m_kStartNode, m_kEndNode, m_kLineObject, m_kParentNode, m_iLinkLevel), (), ())
};

class UI_FitterByOther : public platform::Component {
public:
  void Fitter();
  void switchedOn() override { Fitter(); }

  platform::Ref<platform::WidgetRect> m_kOtherRectTransform;
  platform::Vec2 m_kBoarder;  // added to the other one's size
  BOOST_DESCRIBE_CLASS(UI_FitterByOther, (platform::Component), (m_kOtherRectTransform, m_kBoarder, Fitter), (), ())
};

class UI_ParticleSystem_SortLayer : public platform::Component {
public:
  int SortLayer() const { return m_iSortLayer; }  // the lowest order of all emitters on the object and below
  void SetSortLayer(int iSortLayer);
  void created() override { _readSortLayer(); }
  BOOST_DESCRIBE_CLASS(UI_ParticleSystem_SortLayer, (platform::Component), (), (), ())
private:
  void _readSortLayer();
  int m_iSortLayer = 0;
};

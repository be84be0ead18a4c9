// Carrying a unit from the row to the altar. A drag begins as the row's, and becomes the unit's as soon as it has gone
// far enough up or down; the icon under the finger is on exactly from then until the finger lifts.
#pragma once

#include "platform/widgets/visuals.h"
#include "ui/framework/widgets/drag_drop.h"

class UI_Com_Sacrifice_UnitEntryDragNode : public UI_Com_DragNodeBase {
public:
  void SetData(int iUnitTypeID) override;
  int UnitTypeID() const { return m_iUnitTypeID; }
  float PlayAnimation(AnimationName eAnimationName, float fDelay) override;  // UI_SPECIAL_1: it goes up in flames

  platform::Ref<platform::Picture> m_kImage_UnitIcon;
  BOOST_DESCRIBE_CLASS(UI_Com_Sacrifice_UnitEntryDragNode, (UI_Com_DragNodeBase), (m_kImage_UnitIcon), (), ())

private:
  int m_iUnitTypeID = 0;
};

class UI_Com_Sacrifice_UnitEntryDragFunc : public UI_Com_DragFuncBase {
public:
  void Init(UI_Com_Sacrifice_UnitEntryDragNode& kDraggingNode, int iUnitTypeID);
  void OnBeginDrag(platform::PointerEvent& eventData) override;
  void OnDrag(platform::PointerEvent& eventData) override;
  void OnEndDrag(platform::PointerEvent& eventData) override;
  BOOST_DESCRIBE_CLASS(UI_Com_Sacrifice_UnitEntryDragFunc, (UI_Com_DragFuncBase), (), (), ())

private:
  void _showDragNode();

  platform::Ref<UI_Com_Sacrifice_UnitEntryDragNode> m_kDraggingNode;
  platform::Ref<platform::ScrollPane> m_kParentLoopScrollRect;
  int m_iUnitTypeID = 0;
  platform::Vec2 m_kStartDragPosition;
};

// The altar.
class UI_Com_Sacrifice_ValidDropArea : public UI_Com_DropAreaBase {
public:
  void OnDrop(platform::PointerEvent&) override;

  platform::Ref<UI_Com_Sacrifice_UnitEntryDragNode> m_kDraggingNode;
  BOOST_DESCRIBE_CLASS(UI_Com_Sacrifice_ValidDropArea, (UI_Com_DropAreaBase), (m_kDraggingNode), (), ())
};

// The rest of the screen.
class UI_Com_Sacrifice_InvalidDropArea : public UI_Com_DropAreaBase {
public:
  void OnDrop(platform::PointerEvent&) override;

  platform::Ref<UI_Com_Sacrifice_UnitEntryDragNode> m_kDraggingNode;
  BOOST_DESCRIBE_CLASS(UI_Com_Sacrifice_InvalidDropArea, (UI_Com_DropAreaBase), (m_kDraggingNode), (), ())
};

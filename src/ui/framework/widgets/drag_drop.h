// Dragging a thing out of a list and dropping it on a place. The thing's cell carries a drag source; the ghost under
// the finger and the places derive from the two other bases. Nothing of a ghost may take pointer hits, or it would
// catch the drop itself.
//
// A cell in a scrolling list shares the player's gestures with it: sideways ones drag the cell out, the others scroll
// (or the other way round). The first movement decides for the whole gesture.
#pragma once

#include "platform/widgets/pointer.h"
#include "platform/widgets/scroll_pane.h"
#include "ui/framework/ui_base.h"

class UI_Com_DragFuncBase : public platform::Component, public platform::PointerTaker {
public:
  void Init(platform::WidgetRect* kDragingNode) { m_kDragingNode = kDragingNode; }
  virtual void OnBeginDrag(platform::PointerEvent& eventData) { _onBeginDrag(eventData); }
  virtual void OnDrag(platform::PointerEvent& eventData) { _onDrag(eventData); }
  virtual void OnEndDrag(platform::PointerEvent& eventData) { _onEndDrag(eventData); }

  unsigned kinds() const override;
  void pointer(platform::PointerEvent::Kind, platform::PointerEvent&) override;

  bool m_bUseNestingDrag = false;                               // shares its gestures with the other object
  bool m_bHorizontalDraging = true;                             // sideways ones are its own; false: the upright ones
  float m_fUprightWithin = 45;                                  // degrees from straight up or down; else it is sideways
  platform::MayBeNone<platform::Component> m_kOtherDragObject;  // none: the nearest scroll pane above
  BOOST_DESCRIBE_CLASS(UI_Com_DragFuncBase, (platform::Component),
                       (m_bUseNestingDrag, m_bHorizontalDraging, m_fUprightWithin, m_kOtherDragObject), (), ())

protected:
  // Each tells whether the drag was the cell's own and its ghost moved.
  virtual bool _onBeginDrag(platform::PointerEvent& eventData);
  virtual bool _onDrag(platform::PointerEvent& eventData);
  virtual bool _onEndDrag(platform::PointerEvent& eventData);
  virtual void _fixDragConflict(const platform::PointerEvent& data);
  virtual void _dragOther(platform::PointerEvent::Kind eKind, platform::PointerEvent& kData);
  virtual void _showDragingNode();
  virtual void _hideDragingNode();
  virtual void _updateDragingPosition(const platform::PointerEvent& eventData);

  bool m_bDragEnable = true;                           // the present gesture is the cell's
  platform::Ref<platform::WidgetRect> m_kDragingNode;  // the ghost

private:
  bool _belongsToOther(platform::PointerEvent::Kind eKind, platform::PointerEvent& kData);  // who then hears of it
  platform::Ref<platform::Component> m_kPresentOther;  // the other object of the present gesture
};

class UI_Com_DragNodeBase : public UI_Base {
public:
  virtual void ReUse() {}
  virtual void SetData(int /*iParam1*/) {}
  BOOST_DESCRIBE_CLASS(UI_Com_DragNodeBase, (UI_Base), (), (), ())
};

class UI_Com_DropAreaBase : public UI_Base, public platform::PointerTaker {
public:
  virtual void Init() {}
  virtual void OnDrop(platform::PointerEvent& /*data*/) {}  // data.dragged: the source of the drag
  virtual void OnPointerEnter(platform::PointerEvent& /*data*/) {}
  virtual void OnPointerExit(platform::PointerEvent& /*data*/) {}

  unsigned kinds() const override;
  void pointer(platform::PointerEvent::Kind, platform::PointerEvent&) override;
  BOOST_DESCRIBE_CLASS(UI_Com_DropAreaBase, (UI_Base), (), (), ())
};

// Beside a scroll pane that lies in another one: movements across its own direction go to the outer pane. The finger
// may change its mind within one gesture.
class UI_Com_NestedScrollRect : public platform::Component, public platform::PointerTaker {
public:
  void created() override;
  unsigned kinds() const override;
  void pointer(platform::PointerEvent::Kind, platform::PointerEvent&) override;

  platform::MayBeNone<platform::ScrollPane> m_kAnotherScrollRect;  // none: the nearest one above
  bool m_bIsUpAndDown = true;                                      // how the own pane scrolls
  BOOST_DESCRIBE_CLASS(UI_Com_NestedScrollRect, (platform::Component), (m_kAnotherScrollRect, m_bIsUpAndDown), (), ())
private:
  platform::Ref<platform::ScrollPane> m_kCurScrollView;
};

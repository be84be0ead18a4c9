// What carries a piece of food from its cell to the unit: the handle on the cell, the one ghost under the finger, and
// the area that feeds. Sideways drags lift the food, upright ones scroll the list.
#pragma once

#include "platform/widgets/visuals.h"
#include "ui/framework/widgets/drag_drop.h"

class UI_Com_UnitPack_Item;

class UI_Com_UnitPack_ItemDragNode : public UI_Com_DragNodeBase {
public:
  void SetData(int iItemTypeID) override;
  int ItemTypeID() const { return m_iItemTypeID; }

  platform::Ref<platform::Picture> m_kItemIconBackGround, m_kItemIcon;
  BOOST_DESCRIBE_CLASS(UI_Com_UnitPack_ItemDragNode, (UI_Com_DragNodeBase), (m_kItemIconBackGround, m_kItemIcon), (),
                       ())

private:
  int m_iItemTypeID = 0;
};

class UI_Com_UnitPack_ItemDragFunc : public UI_Com_DragFuncBase {
public:
  void Init(UI_Com_UnitPack_ItemDragNode& kDraggingNode, UI_Com_UnitPack_Item& kCom_Item);
  void OnBeginDrag(platform::PointerEvent& eventData) override;
  void OnEndDrag(platform::PointerEvent& eventData) override;
  BOOST_DESCRIBE_CLASS(UI_Com_UnitPack_ItemDragFunc, (UI_Com_DragFuncBase), (), (), ())

protected:
  void _showDragingNode() override;

private:
  platform::Ref<UI_Com_UnitPack_ItemDragNode> m_kGhost;
  platform::Ref<UI_Com_UnitPack_Item> m_kCom_Item;
};

// In spite of its name this is where food is meant to be dropped: it encloses the unit's page.
class UI_Com_UnitPack_InvalidDropArea : public UI_Com_DropAreaBase {
public:
  void OnDrop(platform::PointerEvent&) override;

  platform::Ref<UI_Com_UnitPack_ItemDragNode> m_kDraggingNode;
  BOOST_DESCRIBE_CLASS(UI_Com_UnitPack_InvalidDropArea, (UI_Com_DropAreaBase), (m_kDraggingNode), (), ())
};

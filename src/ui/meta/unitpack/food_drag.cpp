/*
 * Carries food from a cell to the unit by way of one shared ghost. The handle fills the ghost when
 * a drag lifts the food, and the drop area reads the item from it, so the two need not know each
 * other.
 */
#include "ui/meta/unitpack/food_drag.h"

#include "platform/ground/description/class_registration.h"
#include "ui/framework/color_platte.h"
#include "ui/meta/unitpack/unit_pack_screen.h"

using namespace platform;

PLATFORM_CLASS(UI_Com_UnitPack_ItemDragNode)
PLATFORM_CLASS(UI_Com_UnitPack_ItemDragFunc)
PLATFORM_CLASS(UI_Com_UnitPack_InvalidDropArea)

void UI_Com_UnitPack_ItemDragNode::SetData(int iItemTypeID) {
  m_iItemTypeID = iItemTypeID;
  m_kItemIcon->sprite = UI_Helper::GetVecTypeIcon(VT_ITEM, iItemTypeID);
  m_kItemIconBackGround->color = UT_ColorPlatte::Instance()->Color_Common_DarkGreen;
}

// ---- The handle

void UI_Com_UnitPack_ItemDragFunc::Init(UI_Com_UnitPack_ItemDragNode& kDraggingNode, UI_Com_UnitPack_Item& kCom_Item) {
  m_kDragingNode = rectOf(kDraggingNode.object());
  m_kGhost = kDraggingNode;
  m_kCom_Item = kCom_Item;
}

void UI_Com_UnitPack_ItemDragFunc::OnBeginDrag(PointerEvent& eventData) {
  // While this is set the cell refuses a long press, so no tooltip opens under a dragging finger.
  m_kCom_Item->m_bOnDraging = true;
  UI_Com_DragFuncBase::OnBeginDrag(eventData);
}

void UI_Com_UnitPack_ItemDragFunc::OnEndDrag(PointerEvent& eventData) {
  m_kCom_Item->m_bOnDraging = false;
  UI_Com_DragFuncBase::OnEndDrag(eventData);
}

void UI_Com_UnitPack_ItemDragFunc::_showDragingNode() {
  // An open tooltip keeps the ghost away. Otherwise the lifted food becomes the chosen one too,
  // and the ghost is filled before the base shows it.
  if (m_kCom_Item->IsInLongPress()) return;
  m_kCom_Item->OnBtn_Select();
  m_kGhost->SetData(m_kCom_Item->ItemTypeID());
  UI_Com_DragFuncBase::_showDragingNode();
}

// ---- The drop

void UI_Com_UnitPack_InvalidDropArea::OnDrop(PointerEvent&) {
  // An inactive ghost means that no food was lifted, so this drop feeds nothing.
  if (!m_kDraggingNode->object().on()) return;
  UI_Helper::SetActive(m_kDraggingNode, false);
  UI_Sys_UnitPack& kScreen = *object().findAbove<UI_Sys_UnitPack>();
  kScreen.OnUnitEatItem(kScreen.ShownUnitTypeID(), m_kDraggingNode->ItemTypeID());
}

/*
 * Lets a unit be dragged out of a scrolling list and dropped on an area that sacrifices it. A drag
 * starts as scrolling, passed on to the list, and turns into an icon drag once the pointer has
 * gone far enough up or down. Whether the drag icon is switched on is the state that handles and
 * drop areas share: it tells them if a unit is being carried. Dropping it on the valid area issues
 * the command, and other endings just hide the icon.
 */
#include "ui/meta/minigames/sacrifice_drag.h"

#include "core/debug/debug.h"
#include "core/shared/protocol_enums.h"
#include "core/tables/game_data.h"
#include "platform/ground/description/class_registration.h"
#include "playerdata/commands/logic_command.h"
#include "presentation/render_helper.h"
#include "ui/framework/ui_helper.h"

using namespace platform;

PLATFORM_CLASS(UI_Com_Sacrifice_UnitEntryDragNode)
PLATFORM_CLASS(UI_Com_Sacrifice_UnitEntryDragFunc)
PLATFORM_CLASS(UI_Com_Sacrifice_ValidDropArea)
PLATFORM_CLASS(UI_Com_Sacrifice_InvalidDropArea)

namespace {

constexpr float FLAME_SECONDS = 1, SHAKE = 0.2f;
constexpr float LIFTS_WHEN_STRAIGHT = 20, LIFTS_ANYHOW = 40;  // pixels up or down

bool Lifts(Vec2 kWay) {
  const float fAcross = std::abs(kWay.x), fUpright = std::abs(kWay.y);
  // Direction up or down doesn't matter. A way of (10, 25) lifts as nearly straight, (30, 25)
  // still scrolls, and (30, 45) lifts in spite of the slant.
  return (fAcross < LIFTS_WHEN_STRAIGHT && fUpright > LIFTS_WHEN_STRAIGHT) || fUpright > LIFTS_ANYHOW;
}

}  // namespace

// ---- The icon

void UI_Com_Sacrifice_UnitEntryDragNode::SetData(int iUnitTypeID) {
  // Stored before the check, so UnitTypeID() returns it even when the table lacks it. The icon
  // then keeps its former picture.
  m_iUnitTypeID = iUnitTypeID;
  if (!Tables().m_kCSVUnitConfig.ContainsID(iUnitTypeID))
    return GS_Debug::LogError("Can't find Unit Config ", iUnitTypeID);
  m_kImage_UnitIcon->sprite = UI_Helper::GetVecTypeIcon(VT_UNIT, iUnitTypeID);
}

float UI_Com_Sacrifice_UnitEntryDragNode::PlayAnimation(AnimationName eAnimationName, float) {
  if (eAnimationName == AnimationName::UI_SPECIAL_1)
    RD_Helper::ShowGfxAt("Fx_UI_Sacrifice", object().worldPosition(), FLAME_SECONDS);
  return 0;
}

// ---- The handle

void UI_Com_Sacrifice_UnitEntryDragFunc::Init(UI_Com_Sacrifice_UnitEntryDragNode& kDraggingNode, int iUnitTypeID) {
  m_kDraggingNode = kDraggingNode;
  m_iUnitTypeID = iUnitTypeID;
  // Looked up once, so the handle must already sit inside its list when Init() runs.
  m_kParentLoopScrollRect = object().findAbove<ScrollPane>();
}

void UI_Com_Sacrifice_UnitEntryDragFunc::OnBeginDrag(PointerEvent& eventData) {
  // The list gets the beginning of each drag, because only later moves show whether it scrolls or
  // lifts.
  handOn(*m_kParentLoopScrollRect, PointerEvent::BeginDrag, eventData);
  m_kStartDragPosition = eventData.position;
}

void UI_Com_Sacrifice_UnitEntryDragFunc::OnDrag(PointerEvent& eventData) {
  SceneObject& kIcon = m_kDraggingNode->object();
  // Once on, the icon stays on until the drag ends, even if the pointer returns to its start. From
  // then on the list gets no more moves and stands still.
  if (!kIcon.on() && Lifts(eventData.position - m_kStartDragPosition)) _showDragNode();
  if (kIcon.on()) followPointer(kIcon, kIcon, eventData);
  else handOn(*m_kParentLoopScrollRect, PointerEvent::Drag, eventData);
}

void UI_Com_Sacrifice_UnitEntryDragFunc::OnEndDrag(PointerEvent& eventData) {
  // The list was told of the beginning, so it is told of the end too, even if the drag became a
  // lift.
  if (m_kParentLoopScrollRect) handOn(*m_kParentLoopScrollRect, PointerEvent::EndDrag, eventData);
  UI_Helper::SetActive(m_kDraggingNode, false);
}

void UI_Com_Sacrifice_UnitEntryDragFunc::_showDragNode() {
  UI_Helper::SetActive(m_kDraggingNode, true);
  m_kDraggingNode->SetData(m_iUnitTypeID);
  UI_Helper::Tween_Shake(m_kDraggingNode, SHAKE);
}

// ---- Where it lands

void UI_Com_Sacrifice_ValidDropArea::OnDrop(PointerEvent&) {
  // Letting go after mere scrolling can also land here, and then no unit is carried. The check
  // relies on the drop arriving before OnEndDrag(), which switches the icon off.
  if (!m_kDraggingNode->object().on()) return;
  m_kDraggingNode->PlayAnimation(AnimationName::UI_SPECIAL_1, 0);
  UI_Helper::SetActive(m_kDraggingNode, false);
  LC_LogicCommand::Command_MiniGame_SacrificeUnit(m_kDraggingNode->UnitTypeID());
}

void UI_Com_Sacrifice_InvalidDropArea::OnDrop(PointerEvent&) { UI_Helper::SetActive(m_kDraggingNode, false); }

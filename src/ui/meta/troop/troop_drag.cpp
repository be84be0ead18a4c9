/*
 * Loads a unit type and its shape into the shared ghost when a drag begins to show it. Init only
 * stores the type and its origin in the handle; they are written to the ghost on showing, since
 * the ghost still holds what the last handle left there.
 */
#include "ui/meta/troop/troop_drag.h"

#include "core/debug/debug.h"
#include "core/tables/game_data.h"
#include "platform/ground/description/class_registration.h"
#include "ui/framework/ui_helper.h"

using namespace platform;

PLATFORM_CLASS(UI_Com_Troop_UnitFormulaDragNode)
PLATFORM_CLASS(UI_Com_Troop_UnitDragFunc)

const CF_TroopShapeConfig::DataEntry* FindTroopShape(const CF_UnitConfig::DataEntry& kUnit) {
  return Tables().m_kCSVTroopShapeConfig.GetEntryPtr(kUnit._iTroopShape);
}

// ---- The ghost

void UI_Com_Troop_UnitFormulaDragNode::SetData(int iUnitTypeID) {
  m_iUnitTypeID = iUnitTypeID;
  const auto* kUnit = Tables().m_kCSVUnitConfig.GetEntryPtr(iUnitTypeID);
  if (!kUnit) return;
  const auto* kShape = FindTroopShape(*kUnit);
  if (!kShape) return GS_Debug::LogError("Can't Find Troop Shape Config ", iUnitTypeID);

  // The shape is a bit mask in which bit i stands for pattern cell i. For example 0x13 has bits 0,
  // 1 and 4: the first two cells of the top row and the one below the first. Its slot count would
  // be 3.
  m_uiUnitTroopShapeDec = static_cast<uint32_t>(kShape->_iShapeDec);
  m_iUnitTroopShapeSlotCount = kShape->_iSlotCount;
  for (size_t i = 0; i < m_kTiles.size(); ++i) {
    UI_Helper::SetActive(m_kTiles[i], ShapeCovers(m_uiUnitTroopShapeDec, i));
    m_kTiles[i]->Show(*kUnit);
  }
}

void UI_Com_Troop_UnitFormulaDragNode::ReUse() {
  m_iUnitTypeID = 0;
  m_uiUnitTroopShapeDec = 0;
  m_iUnitTroopShapeSlotCount = 0;
}

// ---- The handle

void UI_Com_Troop_UnitDragFunc::Init(UI_Com_Troop_UnitFormulaDragNode& kDraggingNode, int iUnitTypeID,
                                     bool bFromTroopSlot) {
  UI_Com_DragFuncBase::Init(kDraggingNode.GetRectNode());
  m_kDraggingNode = kDraggingNode;
  m_iUnitTypeID = iUnitTypeID;
  m_bFromTroopSlot = bFromTroopSlot;
}

void UI_Com_Troop_UnitDragFunc::_showDragingNode() {
  UI_Com_DragFuncBase::_showDragingNode();
  m_kDraggingNode->SetData(m_iUnitTypeID);
  m_kDraggingNode->m_bDragFromTroopSlot = m_bFromTroopSlot;
}

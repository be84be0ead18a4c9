/*
 * Shows one unit type on the grid by switching on the tiles that its shape covers and giving the
 * entries the unit's emblem. SetData keeps a fixed order: tiles first, then the forced layout that
 * yields the anchor's position, then the watch and the first refresh. A double click on a tile
 * sends the command to take the type out; the slot does not remove itself.
 */
#include "ui/meta/troop/troop_slot.h"

#include "core/debug/debug.h"
#include "core/tables/game_data.h"
#include "platform/ground/description/class_registration.h"
#include "playerdata/commands/logic_command.h"
#include "ui/framework/ui_helper.h"
#include "ui/meta/troop/troop_placing.h"

using namespace platform;

PLATFORM_CLASS(UI_Com_Troop_TroopSlot_SlotEntry)
PLATFORM_CLASS(UI_Com_Troop_TroopSlot)

namespace {

// Searches down each column before going to the next. With three columns, tiles 1 and 3 give 3, as
// it lies in column 0, though 1 has the lower index. A shape without tiles gives 0.
size_t AnchorTile(uint32_t uiShapeDec) {
  for (size_t iColumn = 0; iColumn < TROOP_SHAPE_COLUMNS; ++iColumn)
    for (size_t i = iColumn; i < LC_Helper::UNIT_TROOP_SLOT_MAX_COUNT; i += TROOP_SHAPE_COLUMNS)
      if (ShapeCovers(uiShapeDec, i)) return i;
  return 0;
}

}  // namespace

// ---- One tile

void UI_Com_Troop_TroopSlot_SlotEntry::Show() { UI_Helper::SetActive(m_kUINode, true); }
void UI_Com_Troop_TroopSlot_SlotEntry::Hide() { UI_Helper::SetActive(m_kUINode, false); }

void UI_Com_Troop_TroopSlot_SlotEntry::SetData(const CF_UnitConfig::DataEntry& kUnit,
                                               std::function<void()> kDoubleClick) {
  m_kUINode->Show(kUnit);
  m_kDoubleClick = std::move(kDoubleClick);
}

void UI_Com_Troop_TroopSlot_SlotEntry::OnDoubleClick() {
  if (m_kDoubleClick) m_kDoubleClick();
}

// ---- The whole shape

void UI_Com_Troop_TroopSlot::SetData(int iUnitTypeID, UI_Com_Troop_UnitFormulaDragNode& kDraggingNode) {
  m_iUnitTypeID = iUnitTypeID;
  m_kDraggingNode = kDraggingNode;
  const auto* kUnit = Tables().m_kCSVUnitConfig.NeedEntry(iUnitTypeID, "Can't Find Unit Config ");
  if (!kUnit) return;
  const auto* kShape = FindTroopShape(*kUnit);
  if (!kShape) return GS_Debug::LogError("Can't Find Troop Config ", iUnitTypeID);

  _showShape(static_cast<uint32_t>(kShape->_iShapeDec));
  // A pooled slot may still carry the mask colour of its last use.
  SetMaskColor(NO_MASK);
  m_kWatch.Start(0.2f).Add(LC_SemaphoreManager::ST_ASSET_UNITS_ENTRY, iUnitTypeID);
  _refreshUI();
}

void UI_Com_Troop_TroopSlot::_showShape(uint32_t uiShapeDec) {
  for (size_t i = 0; i < m_kSlotEntries.size(); ++i) {
    if (ShapeCovers(uiShapeDec, i)) m_kSlotEntries[i]->Show();
    else m_kSlotEntries[i]->Hide();
  }
  // Switching tiles on or off changes the layout, so it is brought up to date at once; otherwise
  // the position read next could be that of the former shape.
  layoutNow(*m_kNode_UnitContent);
  m_kStartCornerAnchorPos = m_kSlotEntries[AnchorTile(uiShapeDec)]->object().position();
}

void UI_Com_Troop_TroopSlot::_refreshUI() {
  auto* kHandle = m_kNode_UnitContent->object().find<UI_Com_Troop_UnitDragFunc>();
  if (kHandle) kHandle->Init(*m_kDraggingNode, m_iUnitTypeID, /*bFromTroopSlot*/ true);
  else GS_Debug::LogError("Can't Find Drag Func Com");

  const auto* kUnit = Tables().m_kCSVUnitConfig.NeedEntry(m_iUnitTypeID, "can't find unit config ");
  if (!kUnit) return;
  if (!Tables().m_kCSVFormulaConfig.ContainsID(m_iUnitTypeID))
    return GS_Debug::LogError("can't find unit formula config ", m_iUnitTypeID);
  // Hidden entries get the data too, so the shape does not matter here.
  for (const auto& kEntry : m_kSlotEntries) kEntry->SetData(*kUnit, [this] { OnBtn_Delete(); });
}

void UI_Com_Troop_TroopSlot::SetMaskColor(Color kColor) {
  for (const auto& kEntry : m_kSlotEntries) kEntry->SetMaskColor(kColor);
}

void UI_Com_Troop_TroopSlot::OnBtn_Delete() { TakeOutOfTroop(m_iUnitTypeID); }
void UI_Com_Troop_TroopSlot::OnBtn_Recruit() { LC_LogicCommand::Command_RecruitOneUnit_InRest(m_iUnitTypeID); }

// What carries a unit type while the player drags it: the handle on a list cell or a placed unit, and the one ghost
// under the finger.
#pragma once

#include "core/tables/unit_tables.h"
#include "ui/framework/widgets/drag_drop.h"
#include "ui/framework/widgets/emblem.h"

#include <cstdint>

// A shape is a pattern of 4 x 4 cells, row by row.
constexpr int TROOP_SHAPE_COLUMNS = 4;
inline bool ShapeCovers(uint32_t uiShapeDec, size_t iPatternCell) { return (uiShapeDec >> iPatternCell) & 1; }
const CF_TroopShapeConfig::DataEntry* FindTroopShape(const CF_UnitConfig::DataEntry& kUnit);

// Its own rectangle is a small one in the middle of the pattern's first cell: that decides where the shape starts.
class UI_Com_Troop_UnitFormulaDragNode : public UI_Com_DragNodeBase {
public:
  void SetData(int iUnitTypeID) override;
  void ReUse() override;
  platform::WidgetRect* GetRectNode() const { return platform::rectOf(object()); }
  bool IsDragging() const { return object().on(); }

  int m_iUnitTypeID = 0;
  uint32_t m_uiUnitTroopShapeDec = 0;
  int m_iUnitTroopShapeSlotCount = 0;
  bool m_bDragFromTroopSlot = false;  // otherwise from the list

  std::vector<platform::Ref<UI_Emblem>> m_kTiles;  // the pattern
  BOOST_DESCRIBE_CLASS(UI_Com_Troop_UnitFormulaDragNode, (UI_Com_DragNodeBase), (m_kTiles), (), ())
};

class UI_Com_Troop_UnitDragFunc : public UI_Com_DragFuncBase {
public:
  void Init(UI_Com_Troop_UnitFormulaDragNode& kDraggingNode, int iUnitTypeID, bool bFromTroopSlot);
  BOOST_DESCRIBE_CLASS(UI_Com_Troop_UnitDragFunc, (UI_Com_DragFuncBase), (), (), ())

protected:
  void _showDragingNode() override;

private:
  platform::Ref<UI_Com_Troop_UnitFormulaDragNode> m_kDraggingNode;
  int m_iUnitTypeID = 0;
  bool m_bFromTroopSlot = false;
};

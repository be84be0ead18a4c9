// Where a dragged unit type can land. Over the grid it is placed; while it hovers there, the cells under its shape are
// green when it fits and red when it sticks out, and whom it would displace is tinted. Anywhere else a placed unit
// leaves the troop.
#pragma once

#include "playerdata/records/asset_troop.h"
#include "ui/meta/troop/troop_drag.h"

#include <optional>

class UI_Com_Troop_ValidDropArea : public UI_Com_DropAreaBase {
public:
  static constexpr platform::Color m_kColor_ImageSlot_Grey{0.4f, 0.4f, 0.4f, 0.36f};
  static constexpr platform::Color m_kColor_ImageSlot_Red{0.8f, 0.2f, 0.2f, 0.36f};
  static constexpr platform::Color m_kColor_ImageSlot_Green{0.2f, 0.8f, 0.2f, 0.36f};
  static constexpr platform::Color m_kMaskColor{1, 1, 60 / 255.0f, 174 / 255.0f};

  void Init() override;
  platform::Vec3 ComputeGridSlotPos(int iX, int iY) const;  // the middle of a cell, within either grid node
  void OnDrop(platform::PointerEvent&) override;
  void OnPointerExit(platform::PointerEvent&) override { _clearHighlight(); }
  void frame() override;

  platform::Ref<UI_Com_Troop_UnitFormulaDragNode> m_kDraggingNode;
  std::vector<platform::Ref<platform::Picture>> m_kImages_SlotGrid;
  platform::Ref<platform::WidgetRect> m_kNode_TroopSlotGrid, m_kNode_ImageSlotGrid;  // they coincide
  BOOST_DESCRIBE_CLASS(UI_Com_Troop_ValidDropArea, (UI_Com_DropAreaBase),
                       (m_kDraggingNode, m_kImages_SlotGrid, m_kNode_TroopSlotGrid, m_kNode_ImageSlotGrid), (), ())

private:
  std::optional<LC_Asset_Troop::Cell> _findStartCell() const;
  void _highlight(LC_Asset_Troop::Cell kStart);
  void _clearHighlight();

  std::vector<LC_Asset_Troop::Cell> m_kOverlappedGridIndices;  // those that are highlighted
};

class UI_Com_Troop_InvalidDropArea : public UI_Com_DropAreaBase {
public:
  void OnDrop(platform::PointerEvent&) override;

  platform::Ref<UI_Com_Troop_UnitFormulaDragNode> m_kDraggingNode;
  BOOST_DESCRIBE_CLASS(UI_Com_Troop_InvalidDropArea, (UI_Com_DropAreaBase), (m_kDraggingNode), (), ())
};

// A unit type as it stands on the troop's grid: one tile for each cell of its shape. It can be dragged, and a double
// click takes it out. Comes from the pool as "UI_Com_Troop_TroopSlot".
#pragma once

#include "ui/framework/watch.h"
#include "ui/meta/troop/troop_drag.h"

class UI_Com_Troop_TroopSlot_SlotEntry : public UI_Base {
public:
  void Show();
  void Hide();
  void SetData(const CF_UnitConfig::DataEntry& kUnit, std::function<void()> kDoubleClick);
  void SetMaskColor(platform::Color kColor) { m_kImage_Mask->color = kColor; }
  void OnDoubleClick();

  platform::Ref<UI_Emblem> m_kUINode;
  platform::Ref<platform::Picture> m_kImage_Mask;
  BOOST_DESCRIBE_CLASS(UI_Com_Troop_TroopSlot_SlotEntry, (UI_Base), (m_kUINode, m_kImage_Mask, OnDoubleClick), (), ())

private:
  std::function<void()> m_kDoubleClick;
};

class UI_Com_Troop_TroopSlot : public UI_Watching {
public:
  static constexpr platform::Color NO_MASK{0, 0, 0, 0};

  void SetData(int iUnitTypeID, UI_Com_Troop_UnitFormulaDragNode& kDraggingNode);
  int UnitTypeID() const { return m_iUnitTypeID; }
  // Where its anchor tile stands within it: the uppermost one of the shape's leftmost column.
  platform::Vec3 GetStartCornerAnchorPos() const { return m_kStartCornerAnchorPos; }
  void SetMaskColor(platform::Color kColor);
  void OnBtn_Delete();
  void OnBtn_Recruit();

  platform::Ref<platform::WidgetRect> m_kNode_UnitContent;  // lays out the pattern and carries the drag handle
  std::vector<platform::Ref<UI_Com_Troop_TroopSlot_SlotEntry>> m_kSlotEntries;
  BOOST_DESCRIBE_CLASS(UI_Com_Troop_TroopSlot, (UI_Watching),
                       (m_kNode_UnitContent, m_kSlotEntries, OnBtn_Delete, OnBtn_Recruit), (), ())

private:
  void _showShape(uint32_t uiShapeDec);
  void _refreshUI() override;

  int m_iUnitTypeID = 0;
  platform::Ref<UI_Com_Troop_UnitFormulaDragNode> m_kDraggingNode;
  platform::Vec3 m_kStartCornerAnchorPos;
};

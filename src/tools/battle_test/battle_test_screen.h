// The screen of the battle test: diamonds, time, pause, and a picker for the unit that the buy button buys. It stands
// in its scene; UI_Manager does not know it.
#pragma once

#include "core/tables/unit_tables.h"
#include "platform/widgets/label.h"

#include <vector>

// Two components that refer to each other: the screen lists the cells it has made, and a cell
// keeps its screen to report a click. The cell is defined first, so the screen's name is announced
// here for Init and m_kParentUI. Widgets and button handlers stand in the described lists, while
// what the code sets at run time, such as the chosen type, is left out.
class UI_BattleTest;

class UI_BattleTest_UnitEntry : public platform::Component {
public:
  void Init(UI_BattleTest& kParentUI, const CF_UnitConfig::DataEntry& kCSVEntry);
  void SetSelected(bool bSelected);
  void OnClick();

  platform::Ref<platform::Picture> m_kUnitIcon;
  platform::Ref<platform::Label> m_kUnitCost;
  platform::Ref<platform::SceneObject> m_kSelectedNode;
  // Set by Init; OnSelectUnit compares it with the chosen type to mark the cell.
  int m_iUnitTypeID = 0;

  BOOST_DESCRIBE_CLASS(UI_BattleTest_UnitEntry, (platform::Component),
                       (m_kUnitIcon, m_kUnitCost, m_kSelectedNode, OnClick), (), ())

private:
  platform::Ref<UI_BattleTest> m_kParentUI;
};

class UI_BattleTest : public platform::Component {
public:
  void frame() override;

  void OnBtn_Pause();
  void OnBtn_Play();
  void OnBtn_BuyUnit();
  void OnBtn_ShowSelectUnit();
  void OnBtn_HideSelectUnit();
  void OnSelectUnit(int iUnitTypeID);  // 0: none

  platform::Ref<UI_BattleTest_UnitEntry> m_kUnitEntryPrefab;
  platform::Ref<platform::Label> m_kLabel_MyDiamond, m_kLabel_GameTime;
  platform::Ref<platform::SceneObject> m_kBtn_Pause, m_kBtn_Play;
  platform::Ref<platform::Picture> m_kBuyUnitIcon;
  platform::Ref<platform::Label> m_kBuyUnitCost;
  platform::Ref<platform::SceneObject> m_kSelectUnitUI, m_kSelectUnitGrid;

  BOOST_DESCRIBE_CLASS(UI_BattleTest, (platform::Component),
                       (m_kUnitEntryPrefab, m_kLabel_MyDiamond, m_kLabel_GameTime, m_kBtn_Pause, m_kBtn_Play,
                        m_kBuyUnitIcon, m_kBuyUnitCost, m_kSelectUnitUI, m_kSelectUnitGrid, OnBtn_Pause, OnBtn_Play,
                        OnBtn_BuyUnit, OnBtn_ShowSelectUnit, OnBtn_HideSelectUnit),
                       (), ())

private:
  void _initUnitEntries();
  static int _sort(const CF_UnitConfig::DataEntry& kEntryA, const CF_UnitConfig::DataEntry& kEntryB);

  // What the buy button asks for. It stays 0, so no unit, until a cell is clicked.
  int m_iSelectUnitTypeID = 0;
  // Filled at the first opening of the picker; as long as it is empty, opening builds the cells.
  std::vector<platform::Ref<UI_BattleTest_UnitEntry>> m_kAllUnitEntries;
};

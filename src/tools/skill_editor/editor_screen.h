// The screen of the skill editor: for each side the unit types of a rank and three sliders, and two pages, one for work
// by hand (editor_page.h) and one for the emulator (emulator_page.h). It stands in its scene; UI_Manager does not know
// it.
#pragma once

#include "core/shared/time_manager.h"
#include "platform/widgets/controls.h"
#include "ui/framework/widgets/emblem.h"
#include "ui/framework/widgets/tab.h"

class UI_Page_SkillEditor_Editor;
class UI_Page_SkillEditor_Emulator;
class UI_SkillEditor;

// A unit type in a list. A tap selects it on the editor page, and marks or unmarks it on the emulator page.
class UI_Com_SkillEditor_UnitEntry : public platform::Component {
public:
  void Init(UI_SkillEditor& kUISys, int iUnitTypeID, bool bLeftUnit);
  void frame() override;
  void OnBtn_Select();

  platform::Ref<UI_Emblem> m_kEmblem;
  platform::Ref<platform::Label> m_kText_EmulatorEvaluate;
  platform::Ref<platform::Picture> m_kImage_EmulateFlag;
  int m_iUnitTypeID = 0;
  bool m_bCanEmulate = true;

  BOOST_DESCRIBE_CLASS(UI_Com_SkillEditor_UnitEntry, (platform::Component),
                       (m_kEmblem, m_kText_EmulatorEvaluate, m_kImage_EmulateFlag, OnBtn_Select), (), ())

private:
  void _refresh();

  platform::Ref<UI_SkillEditor> m_kUISys;
  bool m_bLeftUnit = false;
  UT_Timer m_kTimer_Update;
};

class UI_Com_SkillEditor_Slider : public platform::Component {
public:
  void frame() override;

  platform::Ref<platform::ValueSlider> m_kSliderCom;
  platform::Ref<platform::Label> m_kSliderLab;
  std::string m_kLabPrefix;

  BOOST_DESCRIBE_CLASS(UI_Com_SkillEditor_Slider, (platform::Component), (m_kSliderCom, m_kSliderLab, m_kLabPrefix), (),
                       ())
};

class UI_SkillEditor : public platform::Component {
public:
  enum EditorType : int { ET_EDITOR, ET_EMULATOR };

  void firstFrame() override;
  void frame() override;  // a list follows its rank slider; the marks of its old cells are lost

  void OnBtn_EditorType(int iType);
  void OnBtn_UnitMonitor();
  void OnSelectUnitEntry(int iUnitTypeID, bool bLeft);  // 0: none

  EditorType GetEditorType() const { return m_eEditorType; }
  int GetUnitRank(bool bLeft) const { return bLeft ? m_iUnitRank_Left : m_iUnitRank_Right; }
  int GetSelectUnitTypeID(bool bLeft) const { return bLeft ? m_iSelectUnitTypeID_Left : m_iSelectUnitTypeID_Right; }
  int GetUnitAttributeLevel(bool bLeft) const;
  int GetUnitCapacityLevel(bool bLeft) const;
  std::vector<UI_Com_SkillEditor_UnitEntry*> GetAllUnitEntry(bool bLeft) const;

  platform::Ref<UI_Page_SkillEditor_Editor> m_kPage_Editor;
  platform::Ref<UI_Page_SkillEditor_Emulator> m_kPage_Emulator;
  platform::Ref<UI_TabGroup> m_kEditorTypeTabGroup;
  platform::Ref<UI_Com_SkillEditor_UnitEntry> m_kPrefab_UnitEntry;
  platform::Ref<platform::SceneObject> m_kGrid_UnitList_Left, m_kGrid_UnitList_Right;
  platform::Ref<UI_TabGroup> m_kUnitTabGroup_Left, m_kUnitTabGroup_Right;
  platform::Ref<platform::ValueSlider> m_kSlider_UnitRank_Left, m_kSlider_UnitRank_Right;
  platform::Ref<platform::ValueSlider> m_kSlider_AttributeLevel_Left, m_kSlider_AttributeLevel_Right;
  platform::Ref<platform::ValueSlider> m_kSlider_CapacityLevel_Left, m_kSlider_CapacityLevel_Right;

  BOOST_DESCRIBE_CLASS(UI_SkillEditor, (platform::Component),
                       (m_kPage_Editor, m_kPage_Emulator, m_kEditorTypeTabGroup, m_kPrefab_UnitEntry,
                        m_kGrid_UnitList_Left, m_kGrid_UnitList_Right, m_kUnitTabGroup_Left, m_kUnitTabGroup_Right,
                        m_kSlider_UnitRank_Left, m_kSlider_UnitRank_Right, m_kSlider_AttributeLevel_Left,
                        m_kSlider_AttributeLevel_Right, m_kSlider_CapacityLevel_Left, m_kSlider_CapacityLevel_Right,
                        OnBtn_EditorType, OnBtn_UnitMonitor),
                       (), ())

private:
  void _showEditorType(EditorType eType);
  void _preselect(int iUnitTypeID, bool bLeft);
  void _initUnitRankList(int iRank, bool bLeft);  // rank 0: all that are no creatures
  platform::ValueSlider& _rankSlider(bool bLeft) const;
  platform::SceneObject& _grid(bool bLeft) const;

  static constexpr int NO_LIST_YET = -1;
  EditorType m_eEditorType = ET_EDITOR;
  int m_iUnitRank_Left = NO_LIST_YET, m_iUnitRank_Right = NO_LIST_YET;
  int m_iSelectUnitTypeID_Left = 0, m_iSelectUnitTypeID_Right = 0;
};

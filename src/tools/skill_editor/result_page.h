// The emulator's results for one unit type at a time: its matches on the left, each above its mirror, its statistics,
// the types that beat it and those that it beats. It is filled when it opens and when a type is chosen. It pauses a
// run, and closing it resumes any run that is paused.
#pragma once

#include "tools/skill_editor/emulator_process.h"
#include "ui/framework/widgets/emblem.h"
#include "ui/framework/widgets/tab.h"

class UI_Page_SkillEditor_Emulator;
class UI_Page_SkillEditor_EmulatorResult;

class UI_Com_SkillEditor_Emulator_UnitEntry : public platform::Component {
public:
  void SetData(UI_Page_SkillEditor_EmulatorResult& kUISys, int iUnitTypeID);
  void OnBtn_Select();

  platform::Ref<UI_Emblem> m_kEmblem;
  platform::Ref<platform::Label> m_kText_EmulateEvaluate;
  int m_iUnitTypeID = 0;

  BOOST_DESCRIBE_CLASS(UI_Com_SkillEditor_Emulator_UnitEntry, (platform::Component),
                       (m_kEmblem, m_kText_EmulateEvaluate, OnBtn_Select), (), ())

private:
  platform::Ref<UI_Page_SkillEditor_EmulatorResult> m_kUISys;
};

// Two columns, one for each type of the top match. A result is told as the left type of its own match sees it.
class UI_Com_SkillEditor_Emulator_ResultEntry : public platform::Component {
public:
  using EmulatorResult = LC_SkillEditor_EmulatorProcess::EmulatorResult;

  void SetData(const EmulatorResult& kResultTop, const EmulatorResult* kResultBottom);

  std::vector<platform::Ref<UI_Emblem>> m_kEmblems_FightUnit;
  std::vector<platform::Ref<platform::Label>> m_kTexts_FightUnitCount_Top, m_kTexts_FightUnitCount_Bottom;
  platform::Ref<platform::Label> m_kResult_Top, m_kResult_Bottom, m_kText_FightTime_Top, m_kText_FightTime_Bottom;

  BOOST_DESCRIBE_CLASS(UI_Com_SkillEditor_Emulator_ResultEntry, (platform::Component),
                       (m_kEmblems_FightUnit, m_kTexts_FightUnitCount_Top, m_kTexts_FightUnitCount_Bottom,
                        m_kResult_Top, m_kResult_Bottom, m_kText_FightTime_Top, m_kText_FightTime_Bottom),
                       (), ())

private:
  void _computeResultText(const EmulatorResult* kResult, bool bTopResult);
};

class UI_Page_SkillEditor_EmulatorResult : public platform::Component {
public:
  void Init(UI_Page_SkillEditor_Emulator& kUISys);
  void Show();
  void Hide();
  void OnSelectUnitEntry(int iUnitTypeID);
  UI_Page_SkillEditor_Emulator& EmulatorPage() const;

  platform::Ref<platform::SceneObject> m_kUINode;
  platform::Ref<UI_Com_SkillEditor_Emulator_UnitEntry> m_kPrefab_UnitEntry;
  platform::Ref<UI_Com_SkillEditor_Emulator_ResultEntry> m_kPrefab_ResultEntry;
  platform::Ref<platform::SceneObject> m_kGrid_UnitEntryList, m_kGrid_ResultEntryList;
  platform::Ref<platform::SceneObject> m_kGrid_NatureEnemyList, m_kGrid_RefrainEnemyList;  // beat it; are beaten
  platform::Ref<UI_TabGroup> m_kTabGroup_UnitEntry;
  platform::Ref<platform::Label> m_kText_Static_TotalFightCount, m_kText_Static_WinFightCount;
  platform::Ref<platform::Label> m_kText_Static_Score, m_kText_Static_Rank;

  BOOST_DESCRIBE_CLASS(UI_Page_SkillEditor_EmulatorResult, (platform::Component),
                       (m_kUINode, m_kPrefab_UnitEntry, m_kPrefab_ResultEntry, m_kGrid_UnitEntryList,
                        m_kGrid_ResultEntryList, m_kGrid_NatureEnemyList, m_kGrid_RefrainEnemyList,
                        m_kTabGroup_UnitEntry, m_kText_Static_TotalFightCount, m_kText_Static_WinFightCount,
                        m_kText_Static_Score, m_kText_Static_Rank, Hide),
                       (), ())

private:
  void _fillUnitGrid(platform::SceneObject& kGrid, const std::vector<int>& kUnitTypeIDs);
  void _loadUnitEntries();
  void _loadResultEntries(int iUnitTypeID);
  void _loadNatureAndRefrainEnemyEntries(int iUnitTypeID);
  void _refreshUnitStatic(int iUnitTypeID);

  platform::Ref<UI_Page_SkillEditor_Emulator> m_kUISys;
};

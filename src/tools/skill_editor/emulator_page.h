// The page that owns and steps the emulator: the marked cells of both lists become its plan, and each type on the left
// is graded once all its matches are over. Everything here is refreshed once a second of game time, and only while the
// page is shown. Showing it stops a run.
#pragma once

#include "core/shared/time_manager.h"
#include "platform/widgets/controls.h"
#include "tools/skill_editor/emulator_process.h"
#include "ui/framework/widgets/emblem.h"

#include <map>
#include <optional>

class UI_Page_SkillEditor_EmulatorResult;
class UI_SkillEditor;

// How far the run is, and who is left of the running match.
class UI_Com_SkillEditor_EmulatorState : public platform::Component {
public:
  void SetData(const LC_SkillEditor_EmulatorProcess& kProcess);

  platform::Ref<platform::Label> m_kText_EmulatorState;
  platform::Ref<platform::SceneObject> m_kNode_RunningResult;
  std::vector<platform::Ref<UI_Emblem>> m_kEmblems_FightUnit;  // by side, like the next
  std::vector<platform::Ref<platform::Label>> m_kTexts_FightUnitCount;

  BOOST_DESCRIBE_CLASS(UI_Com_SkillEditor_EmulatorState, (platform::Component),
                       (m_kText_EmulatorState, m_kNode_RunningResult, m_kEmblems_FightUnit, m_kTexts_FightUnitCount),
                       (), ())
};

class UI_Page_SkillEditor_Emulator : public platform::Component {
public:
  // Of the matches that a type has fought on the left; time-outs do not count.
  struct UnitEmulateEvaluate {
    void ReUse() { *this = {}; }
    int BestScore() const { return LC_SkillEditor_EmulatorProcess::EmulatorResult::BEST_SCORE * m_iTotalFightCount; }

    int m_iUnitTypeID = 0;
    int m_iTotalFightCount = 0, m_iWinFightCount = 0, m_iWinScore = 0;
    std::string m_kEvaluateRank{};  // empty while one of them is to come
    platform::Color m_kEvaluateColor{};
  };

  void Init(UI_SkillEditor& kUISys);
  void Show();
  void Hide();
  void frame() override;

  LC_SkillEditor_EmulatorProcess& Process() { return *m_kEmulatorProcess; }
  const UnitEmulateEvaluate* GetUnitEvaluate(int iUnitTypeID) const;
  void ShowGrade(int iUnitTypeID, platform::Label& kText) const;  // empty for a type without one

  void OnBtn_Stop();
  void OnBtn_Play();
  void OnBtn_SpeedUp();  // 1, 3, 5, 7, 9, 1
  void OnBtn_Pause();    // and resume
  void OnBtn_ShowResult();
  void OnBtn_Home();
  void OnBtn_EmulatorMode();
  void OnBtn_AllUnitEmulate(bool bLeft) { _markAll(bLeft, /*bMarked=*/true); }
  void OnBtn_NoneUnitEmulate(bool bLeft) { _markAll(bLeft, /*bMarked=*/false); }

  platform::Ref<platform::SceneObject> m_kUINode;
  platform::Ref<platform::PushButton> m_kBtn_Stop, m_kBtn_Play, m_kBtn_SpeedUp, m_kBtn_Pause;
  platform::Ref<platform::Label> m_kText_Speed, m_kText_EmulatorMode;
  platform::Ref<UI_Com_SkillEditor_EmulatorState> m_kCom_EmulatorState;
  platform::Ref<UI_Page_SkillEditor_EmulatorResult> m_kPage_Result;

  BOOST_DESCRIBE_CLASS(UI_Page_SkillEditor_Emulator, (platform::Component),
                       (m_kUINode, m_kBtn_Stop, m_kBtn_Play, m_kBtn_SpeedUp, m_kText_Speed, m_kBtn_Pause,
                        m_kCom_EmulatorState, m_kText_EmulatorMode, m_kPage_Result, OnBtn_Stop, OnBtn_Play,
                        OnBtn_SpeedUp, OnBtn_Pause, OnBtn_ShowResult, OnBtn_Home, OnBtn_EmulatorMode,
                        OnBtn_AllUnitEmulate, OnBtn_NoneUnitEmulate),
                       (), ())

private:
  std::vector<int> _markedUnitTypeIDs(bool bLeft) const;
  void _markAll(bool bLeft, bool bMarked);
  void _updateControlButtons();
  void _selectRunningTypes();
  void _updateUnitEvaluate(UnitEmulateEvaluate& kEvaluate);

  std::optional<LC_SkillEditor_EmulatorProcess> m_kEmulatorProcess;  // from Init on
  platform::Ref<UI_SkillEditor> m_kUISys;
  std::map<int, UnitEmulateEvaluate> m_kUnitEmulatorEvaluateMap;
  UT_Timer m_kTimer_Update;
};

// One scripted tutorial: a Lua file that decides when it may begin and builds the steps. The file returns a table with
// these functions, each called with the table:
//
//   InitTutorial      builds the steps: makes them, fills their fields, self.HostSelf:_addTutorialStep(id, step)
//   CanStartTutorial  true when the tutorial may begin now; asked every frame while none runs
//   StartTutorial, CompleteTutorial, RewindTutorial   optional
//
// A script without a table or without a usable CanStartTutorial is told once and not asked again.
#pragma once

#include "platform/ground/scripts/scripts.h"
#include "playerdata/tutorials/tutorial_steps.h"

class LC_Tutorial_Base {
public:
  LC_Tutorial_Base() = default;
  LC_Tutorial_Base(int iTutorialID, std::string kLuaFileName);

  void ReloadTutorial();
  bool CanStartTutorial();
  bool StartTutorial();   // false: it has ended as failed
  bool UpdateTutorial();  // true: it has ended
  void CompleteTutorial() { CallScript("CompleteTutorial"); }
  void RewindTutorial() { CallScript("RewindTutorial"); }

  void _addTutorialStep(int iID, std::shared_ptr<LC_TutorialStep_Base> kStep);
  int TutorialID() const { return m_iTutorialID; }
  std::string LuaFileName() const { return m_kLuaFileName; }
  bool IsComplete() const { return m_bComplete; }
  void SetIsComplete(bool bComplete) { m_bComplete = bComplete; }
  std::string Descript() const { return m_kTutorialDescript; }
  void SetDescript(const std::string& kDescript) { m_kTutorialDescript = kDescript; }

private:
  platform::ScriptValues CallScript(std::string_view kFunction);
  bool Fail(std::string_view kWhy);

  std::vector<std::shared_ptr<LC_TutorialStep_Base>> m_kTutorialStepList;
  int m_iCurrentRunningStepIndex = -1;
  bool m_bComplete = false;
  bool m_bBrokenScript = false;
  int m_iTutorialID = 0;
  std::string m_kLuaFileName, m_kTutorialDescript;
  platform::ScriptTable m_kLuaScriptTable;
  platform::ScriptFunction m_kLuaFunction_CanStartTutorial;  // kept, as it is asked every frame

  BOOST_DESCRIBE_CLASS(LC_Tutorial_Base, (),
                       (_addTutorialStep, TutorialID, LuaFileName, IsComplete, SetIsComplete, Descript, SetDescript),
                       (), ())
};

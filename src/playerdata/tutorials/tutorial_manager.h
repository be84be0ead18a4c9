// Runs the seventeen scripted tutorials, one at a time, and records which are finished. What is finished is not even
// created. Also answers the questions that the scripts ask before they begin.
#pragma once

#include "playerdata/tutorials/tutorial.h"

#include <memory>
#include <string>
#include <vector>

class LC_TutorialManager {
public:
  static LC_TutorialManager* Instance();
  void Init();
  void LoadDataFromAsset();  // once after each Init
  void Update();

  int GetCurrentRunningTutorialID() const;  // 0: none
  bool IsTutorialComplete(int iTutorialID) const;
  std::shared_ptr<LC_Tutorial_Base> FindTutorial(int iTutorialID) const;
  const std::vector<std::shared_ptr<LC_Tutorial_Base>>& GetTutorialList() const { return m_kTutorialList; }
  void Debug_CompleteTutorial(int iTutorialID);
  void Debug_RewindTutorial(int iTutorialID);

  bool CanStartTutorialInWorld() const;  // the main map is shown for two seconds at least
  bool CanStartTutorialInWorldMainUI() const;
  bool CanStartTutorialInFight() const;
  bool CanStartTutorialInFightMainUI() const;
  bool IsInStoryMapLogic(int iWorldAreaID) const;
  std::string FindWorldAreaFullPath(int iWorldAreaID) const;  // a step's target; "" when it is not there

private:
  void _finish(LC_Tutorial_Base& kTutorial);
  void _startNextTutorial();

  std::vector<std::shared_ptr<LC_Tutorial_Base>> m_kTutorialList;  // the first that can start does
  std::shared_ptr<LC_Tutorial_Base> m_kCurrentRunningTutorial;
  bool m_bLoaded = false;

  BOOST_DESCRIBE_CLASS(LC_TutorialManager, (),
                       (Instance, GetCurrentRunningTutorialID, IsTutorialComplete, FindTutorial, GetTutorialList,
                        Debug_RewindTutorial, CanStartTutorialInWorld, CanStartTutorialInWorldMainUI,
                        CanStartTutorialInFight, CanStartTutorialInFightMainUI, IsInStoryMapLogic,
                        FindWorldAreaFullPath),
                       (), ())
};

// The steps of scripted tutorials. A step shows or does one thing and then waits, for the player or for a time, until
// it may end. The scripts make the steps and fill their fields; what a page of the overlay calls back counts only while
// the step waits.
#pragma once

#include "core/shared/ui_type.h"
#include "platform/ground/objects/component.h"
#include "playerdata/records/asset_tutorial.h"
#include "playerdata/tutorials/tutorial_overlay.h"

#include <memory>
#include <string>
#include <vector>

class LC_TutorialStep_Base {
public:
  enum StepState : int { SS_IDLE, SS_HOLD, SS_CANFINISH, SS_FINISH };
  virtual ~LC_TutorialStep_Base() = default;

  void InitStepLogic() { m_eCurrentStepState = SS_IDLE; }
  bool StartStepLogic();  // false: the tutorial can't go on
  void UpdateStepLogic();
  virtual void EndStepLogic() {}
  StepState CurrentStepState() const { return m_eCurrentStepState; }

  int m_iTutorialStepID = 0;

protected:
  virtual bool Start() { return true; }
  virtual bool MayFinish() { return false; }  // asked each frame while the step waits
  void Finish() { m_eCurrentStepState = SS_CANFINISH; }
  float SecondsSinceStart() const;
  // A callback that is harmless once the step is gone or no longer waits.
  std::function<void()> WhileWaiting(std::function<void()> kAction);

private:
  StepState m_eCurrentStepState = SS_IDLE;
  double m_fStepStartTime = 0;
  std::shared_ptr<bool> m_kLife = std::make_shared<bool>(true);  // callbacks see by it whether the step is gone
  BOOST_DESCRIBE_CLASS(LC_TutorialStep_Base, (), (m_iTutorialStepID, CurrentStepState), (), ())
};

class LC_TutorialStep_ClickBtn : public LC_TutorialStep_Base {
public:
  std::string m_kClickBtnPath;
  UISpaceType m_eClickBtnUISpaceType = UST_UIDEFAULT;
  float m_fOffsetX = 0, m_fOffsetY = 0, m_fSizeDeltaX = 0, m_fSizeDeltaY = 0;
  int m_iClickCount = 1;
  BOOST_DESCRIBE_CLASS(LC_TutorialStep_ClickBtn, (LC_TutorialStep_Base),
                       (m_kClickBtnPath, m_eClickBtnUISpaceType, m_fOffsetX, m_fOffsetY, m_fSizeDeltaX, m_fSizeDeltaY,
                        m_iClickCount),
                       (), ())
protected:
  bool Start() override;
  bool MayFinish() override;
};

class LC_TutorialStep_Drag : public LC_TutorialStep_Base {
public:
  std::string m_kFormNodePath, m_kToNodePath;  // the finger shows the way from one to the other
  std::string m_kDragNodeComPath, m_kDropAreaComPath, m_kDropAreaPath;
  int m_iParam1 = 0;  // 0: the player's drag goes on to the real node
  BOOST_DESCRIBE_CLASS(LC_TutorialStep_Drag, (LC_TutorialStep_Base),
                       (m_kFormNodePath, m_kToNodePath, m_kDragNodeComPath, m_kDropAreaComPath, m_kDropAreaPath,
                        m_iParam1),
                       (), ())
protected:
  bool Start() override;
  bool MayFinish() override;
};

class LC_TutorialStep_Focus : public LC_TutorialStep_Base {
public:
  std::string m_kFocusTargetPath;
  UISpaceType m_eFocusTargetUISpaceType = UST_UIDEFAULT;
  float m_fFocusAreaOffsetX = 0, m_fFocusAreaOffsetY = 0, m_fFocusAreaSizeDeltaX = 0, m_fFocusAreaSizeDeltaY = 0;
  BOOST_DESCRIBE_CLASS(LC_TutorialStep_Focus, (LC_TutorialStep_Base),
                       (m_kFocusTargetPath, m_eFocusTargetUISpaceType, m_fFocusAreaOffsetX, m_fFocusAreaOffsetY,
                        m_fFocusAreaSizeDeltaX, m_fFocusAreaSizeDeltaY),
                       (), ())
protected:
  bool Start() override;
  bool MayFinish() override;
};

class LC_TutorialStep_Guid : public LC_TutorialStep_Base {
public:
  enum GuidModelType : int { GMT_BAT, GMT_WIZARD };
  BOOST_DESCRIBE_NESTED_ENUM(GuidModelType, GMT_BAT, GMT_WIZARD)
  GuidModelType m_eGuidModelType = GMT_BAT;
  void AddGuidTalkContentEntry(int iBubbleIndex, float fGuidPosX, float fGuidPosY, const std::string& kTalkContent);
  BOOST_DESCRIBE_CLASS(LC_TutorialStep_Guid, (LC_TutorialStep_Base), (m_eGuidModelType, AddGuidTalkContentEntry), (),
                       ())
protected:
  bool Start() override;
  bool MayFinish() override;  // the player ends it, unless there is nothing to say
private:
  std::vector<GuidTalkContentEntry> m_kTalkContentList;
};

class LC_TutorialStep_HideUISys : public LC_TutorialStep_Base {
public:
  UIType m_eUISysType{};
  BOOST_DESCRIBE_CLASS(LC_TutorialStep_HideUISys, (LC_TutorialStep_Base), (m_eUISysType), (), ())
protected:
  bool Start() override;
  bool MayFinish() override;
};

class LC_TutorialStep_MoveCamera : public LC_TutorialStep_Base {
public:
  std::string m_kLookAtTargetPath;
  BOOST_DESCRIBE_CLASS(LC_TutorialStep_MoveCamera, (LC_TutorialStep_Base), (m_kLookAtTargetPath), (), ())
protected:
  bool Start() override;
  bool MayFinish() override { return true; }
};

class LC_TutorialStep_OpenUISys : public LC_TutorialStep_Base {  // announces it; a switch step unlocks it
public:
  UIType m_eUISysType{};
  BOOST_DESCRIBE_CLASS(LC_TutorialStep_OpenUISys, (LC_TutorialStep_Base), (m_eUISysType), (), ())
protected:
  bool Start() override;
  bool MayFinish() override;
};

class LC_TutorialStep_SetTutorialSwitch : public LC_TutorialStep_Base {
public:
  LC_Asset_Tutorial::TutorialSwitchType m_eSwitchType{};
  bool m_bSwitchValue = false;
  BOOST_DESCRIBE_CLASS(LC_TutorialStep_SetTutorialSwitch, (LC_TutorialStep_Base), (m_eSwitchType, m_bSwitchValue), (),
                       ())
protected:
  bool Start() override;
  bool MayFinish() override { return SecondsSinceStart() > 0.5f; }
};

class LC_TutorialStep_ShowUISys : public LC_TutorialStep_Base {
public:
  UIType m_eUISysType{};
  BOOST_DESCRIBE_CLASS(LC_TutorialStep_ShowUISys, (LC_TutorialStep_Base), (m_eUISysType), (), ())
protected:
  bool Start() override;
  bool MayFinish() override { return SecondsSinceStart() > 1.0f; }
};

class LC_TutorialStep_ShowUITalk : public LC_TutorialStep_Base {
public:
  int m_iTalkID = 0;
  BOOST_DESCRIBE_CLASS(LC_TutorialStep_ShowUITalk, (LC_TutorialStep_Base), (m_iTalkID), (), ())
protected:
  bool Start() override;
  bool MayFinish() override;
};

class LC_TutorialStep_Wait : public LC_TutorialStep_Base {
public:
  float m_fWaitTime = 0;
  BOOST_DESCRIBE_CLASS(LC_TutorialStep_Wait, (LC_TutorialStep_Base), (m_fWaitTime), (), ())
protected:
  bool MayFinish() override { return SecondsSinceStart() > m_fWaitTime; }
};

// Lets the player work a talk through the darkened overlay.
class LC_TutorialStep_WaitTalk : public LC_TutorialStep_Base {
public:
  void EndStepLogic() override;
  BOOST_DESCRIBE_CLASS(LC_TutorialStep_WaitTalk, (LC_TutorialStep_Base), (), (), ())
protected:
  bool Start() override;
  bool MayFinish() override;

private:
  platform::Ref<platform::Component> m_kTargetMask;  // the picture made transparent
  platform::Color m_kTargetMaskColor{0, 0, 0, 1};
};

// The dialog that shows, before recruiting, how many of each type the player can afford and what that costs. It
// recruits nothing itself: on Confirm it hands its plan to whoever opened it. It plans once, and is unloaded when it
// closes.
#pragma once

#include "ui/framework/widgets/content_cells.h"
#include "ui/framework/widgets/custom_button.h"
#include "ui/framework/widgets/emblem.h"
#include "ui/meta/troop/recruit_plan.h"

#include <functional>

// Opens it for one type, or with 0 for the whole troop. Confirming recruits, and then runs the callback.
void OpenRecruitConfirm(int iUnitTypeID = 0, std::function<void()> kAfterRecruiting = nullptr);

class UI_Com_RecruitUnitEntry : public UI_Base {
public:
  void SetData(int iUnitTypeID, int iRecruitCount, int iRealCount);  // its free capacity, and what is planned

  platform::Ref<UI_Emblem> m_kEmblem;
  platform::Ref<platform::Label> m_kRecruitCount;
  BOOST_DESCRIBE_CLASS(UI_Com_RecruitUnitEntry, (UI_Base), (m_kEmblem, m_kRecruitCount), (), ())
};

class UI_Sys_RecruitConfirm : public UI_Base {
public:
  using ConfirmCallback = std::function<void(const LC_LogicCommand::UnitCounts&)>;
  void SetData(int iUnitTypeID);  // below 1: all types of the troop
  void Register(ConfirmCallback kConfirmCallback, std::function<void()> kCancelCallback);  // either may be none

  void OnShow() override;
  float PlayAnimation(AnimationName eAnimationName, float fDelay) override;
  void OnButtonConfirm();
  void OnButtonCancel();

  platform::Ref<platform::FadeGroup> m_kCanvasGroup;
  platform::Ref<platform::WidgetRect> m_kUINode;
  std::vector<platform::Ref<UI_Com_RecruitUnitEntry>> m_kRecruitUnitEntry;
  std::vector<platform::Ref<UI_Com_ResourceCost>> m_kCostComps;
  platform::Ref<platform::SceneObject> m_kNode_Nothing;  // says why nothing is planned
  platform::Ref<UI_Com_CustomButton> m_kCancleButton, m_kConfirmButton;
  BOOST_DESCRIBE_CLASS(UI_Sys_RecruitConfirm, (UI_Base),
                       (m_kCanvasGroup, m_kUINode, m_kRecruitUnitEntry, m_kCostComps, m_kNode_Nothing, m_kCancleButton,
                        m_kConfirmButton, OnButtonConfirm, OnButtonCancel),
                       (), ())

private:
  void _tidyUp() override;
  void _refreshUI();

  RecruitPlan m_kPlan;
  ConfirmCallback m_kConfirmCallback;
  std::function<void()> m_kCancelCallback;
};

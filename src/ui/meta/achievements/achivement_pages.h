// The three pages of the achievements screen: the list, the chosen achievement, and the ruler of points. The list is
// ordered when the screen opens and keeps that order while it is open.
#pragma once

#include "core/shared/contents.h"
#include "playerdata/rules/achivement_manager.h"
#include "ui/framework/choice_list.h"
#include "ui/framework/watch.h"
#include "ui/framework/widgets/custom_button.h"
#include "ui/framework/widgets/new_content_notify.h"
#include "ui/framework/widgets/tab.h"

// Shares the drawing of a single achievement between the list cell and the detail page, while the
// points page draws totals instead. The list page owns the ordered ids, gives a cell its id in
// OnAddNewScrollRectItem and takes a chosen id in OnSelectAchivementEntry. The screen must call
// Init on the list before Show, and fill the detail page with SetData before it shows it. The list
// and the points page derive from UI_Watching and override its _refreshUI; the detail page does
// not.
class UI_Page_Achivement_List;
class UI_Sys_Achivement;

// What a cell and the detail page both show of an achievement.
class UI_Achivement_Face : public UI_Base {
public:
  int AchivementID() const { return m_iAchivementID; }

  platform::Ref<platform::Picture> m_kImage_Icon, m_kImage_Trophy;
  platform::Ref<platform::Label> m_kText_Name;
  platform::Ref<platform::SceneObject> m_kNode_State_Complete;
  // The brackets after the base name the public, protected and private members in that order. A
  // new public widget has to be added to the first of them as well, or code that walks the
  // description will not find it.
  BOOST_DESCRIBE_CLASS(UI_Achivement_Face, (UI_Base),
                       (m_kImage_Icon, m_kImage_Trophy, m_kText_Name, m_kNode_State_Complete), (), ())

protected:
  // Test the result before reading it, since a null pointer is how a missing table row is
  // reported.
  const CF_AchivementConfig::DataEntry* _showRow(int iAchivementID);  // none: logged
  const LC_Achivement_Base* _showState(std::string_view kComplaint);  // likewise

private:
  // Zero stands for no achievement yet; the screen likewise treats ids below 1 as none.
  int m_iAchivementID = 0;
};

// Comes from the pool as "UI_Com_Achivement_Entry".
class UI_Com_Achivement_Entry : public UI_Achivement_Face {
public:
  void SetData(UI_Page_Achivement_List& kUISys, int iAchivementID);
  void Refresh();
  void OnBtn_Select();

  std::vector<platform::Ref<platform::Picture>> m_kImages_Back;
  platform::Ref<UI_Com_NewContentNotify> m_kCom_NewContentNotify;
  // The handler is listed beside the widgets, so that it too can be found by name through the
  // description.
  BOOST_DESCRIBE_CLASS(UI_Com_Achivement_Entry, (UI_Achivement_Face),
                       (m_kImages_Back, m_kCom_NewContentNotify, OnBtn_Select), (), ())

private:
  platform::Ref<UI_Page_Achivement_List> m_kUISys;
};

class UI_Page_Achivement_List : public UI_Watching {
public:
  void Init(UI_Sys_Achivement& kUISys);
  void Show();
  void Hide();
  void OnSelectAchivementEntry(int iAchivementID);
  // Hands out a reference and not a copy, so a caller that must keep the order past a change of
  // the list has to copy it.
  const std::vector<int>& AchivementIDs() const { return m_kList.IDs(); }
  // The number here is the achievement's id, not its place in the list, so a cell needs no lookup
  // in the order.
  void OnAddNewScrollRectItem(UI_Com_Achivement_Entry& kCell, int iAchivementID);
  void created() override;

  platform::Ref<UI_LoopScrollRect> m_kLoopScrollRect;
  BOOST_DESCRIBE_CLASS(UI_Page_Achivement_List, (UI_Watching), (m_kLoopScrollRect), (), ())

private:
  void _refreshUI() override;
  // Being static, it cannot read the page's fields: the order has to come from data outside the
  // page.
  static std::vector<int> _orderAchovementList();

  // Set from the reference given to Init, which therefore has to run before anything that reports
  // to the screen.
  platform::Ref<UI_Sys_Achivement> m_kUISys;
  UI_ChoiceList m_kList;
};

class UI_Com_Achivement_RewardEntry : public UI_Base {
public:
  void SetData(const ContentVector& kContent);

  platform::Ref<platform::Picture> m_kImage_Icon;
  platform::Ref<platform::Label> m_kText_Count;
  BOOST_DESCRIBE_CLASS(UI_Com_Achivement_RewardEntry, (UI_Base), (m_kImage_Icon, m_kText_Count), (), ())
};

class UI_Page_Achivement_Detail : public UI_Achivement_Face {
public:
  void SetData(int iAchivementID);
  // Plays the entrance and draws nothing, so the content must already have been set by SetData.
  void Show() { PlayAnimation(AnimationName::UI_SHOW, 0); }
  void Hide();  // silently, and at once: the screen has not come yet, or has gone
  float PlayAnimation(AnimationName eAnimationName, float fDelay) override;
  void OnBtn_Receive();

  platform::Ref<platform::SceneObject> m_kNode_Detail, m_kNode_Reward;
  platform::Ref<platform::Picture> m_kIconBack, m_kNameBack, m_kImage_ProcessFill;
  platform::Ref<platform::Label> m_kText_Detail, m_kText_ProcessState;
  std::vector<platform::Ref<UI_Com_Achivement_RewardEntry>> m_kComs_RewardEntry;
  platform::Ref<UI_Com_CustomButton> m_kBtn_ReceiveReward;
  BOOST_DESCRIBE_CLASS(UI_Page_Achivement_Detail, (UI_Achivement_Face),
                       (m_kNode_Detail, m_kNode_Reward, m_kIconBack, m_kNameBack, m_kImage_ProcessFill, m_kText_Detail,
                        m_kText_ProcessState, m_kComs_RewardEntry, m_kBtn_ReceiveReward, OnBtn_Receive),
                       (), ())

private:
  void _refreshUI();
};

class UI_Com_Achivement_IntegralRewardEntry : public UI_Base {
public:
  // Takes the player's points along with the level, because the tab depends on comparing the two.
  void SetData(int iCurIntegral, const AchivementIntegralCondig& kConfig);

  platform::Ref<platform::Label> m_kText_IntegralValue, m_kText_MagicForceCount;
  platform::Ref<UI_Tab> m_kCom_Tab;  // chosen once the level is reached
  BOOST_DESCRIBE_CLASS(UI_Com_Achivement_IntegralRewardEntry, (UI_Base),
                       (m_kText_IntegralValue, m_kText_MagicForceCount, m_kCom_Tab), (), ())
};

class UI_Page_Achivement_Integral : public UI_Watching {
public:
  void OnShow() override;
  void OnHide() override;
  float PlayAnimation(AnimationName eAnimationName, float fDelay) override;

  platform::Ref<platform::WidgetRect> m_kMainNode, m_kRectTransform_Ruler;
  platform::Ref<platform::ValueSlider> m_kProgress;
  std::vector<platform::Ref<UI_Com_Achivement_IntegralRewardEntry>> m_kRewards;  // anchored at the ruler's left end
  BOOST_DESCRIBE_CLASS(UI_Page_Achivement_Integral, (UI_Watching),
                       (m_kMainNode, m_kRectTransform_Ruler, m_kProgress, m_kRewards), (), ())

private:
  void _refreshUI() override;
};

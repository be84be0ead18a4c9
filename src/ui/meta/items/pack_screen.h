// The item pack: what the player owns, one kind at a time, and the chosen item beside it. When the chosen type runs
// out, the top row is chosen.
#pragma once

#include "ui/framework/choice_list.h"
#include "ui/framework/map_screen.h"
#include "ui/framework/widgets/new_content_notify.h"
#include "ui/meta/items/pack_detail_page.h"

// The cell refers to the page and the page to the screen, and each of these is defined further
// down.
class UI_Page_ItemPack_ItemList;
class UI_Sys_ItemPack;

// Comes from the pool as "UI_Com_ItemPack_ItemEntry".
class UI_Com_ItemPack_ItemEntry : public UI_Watching {
public:
  // Binds a pooled cell to a type and to the page that gets its clicks. It may run again on the
  // same cell, so whatever depends on the type has to be set here.
  void SetData(UI_Page_ItemPack_ItemList& kUISys, int iItemTypeID);
  float PlayAnimation(AnimationName eAnimationName, float fDelay) override;
  void OnBtn_Select();

  platform::Ref<platform::FadeGroup> m_kCanvasGroup;
  platform::Ref<UI_Emblem> m_kEmblem;
  platform::Ref<platform::Label> m_kText_ItemCount;
  platform::Ref<UI_Com_NewContentNotify> m_kCom_NewContentNotify;
  BOOST_DESCRIBE_CLASS(UI_Com_ItemPack_ItemEntry, (UI_Watching),
                       (m_kCanvasGroup, m_kEmblem, m_kText_ItemCount, m_kCom_NewContentNotify, OnBtn_Select), (), ())

private:
  // Rewrites only the count. Icon and rank colour depend on the type alone and are set once in
  // SetData().
  void _refreshUI() override;

  // Empty until SetData() has run, and until then a click plays its sound but chooses nothing.
  platform::Ref<UI_Page_ItemPack_ItemList> m_kUISys;
  int m_iItemTypeID = 0;
};

class UI_Page_ItemPack_ItemList : public UI_Base {
public:
  void Init(UI_Sys_ItemPack& kUISys);
  void Hide();
  float PlayAnimation(AnimationName eAnimationName, float fDelay) override;
  // The choice is kept in m_kList alone, so there is no second copy to hold in step.
  int SelectItemID() const { return m_kList.Chosen(); }
  void OnBtn_FilterItemType(int iFilterType);  // 1 food, 2 circles, 3 elements
  // Serves clicks on cells as well as the automatic choice of _showFirst().
  void OnSelect_Item(int iItemTypeID);
  // created() hands this method to m_kList, which uses it to fill a cell with the id of its row.
  void OnAddNewScrollRectItem_ItemEntry(UI_Com_ItemPack_ItemEntry& kCell, int iID) { kCell.SetData(*this, iID); }
  void created() override;
  void frame() override;

  platform::Ref<UI_LoopScrollRect> m_kItemLoopScrollRect;
  platform::Ref<UI_TabGroup> m_kTabGroup_ItemTypeFilter;
  std::vector<platform::Ref<UI_Tab>> m_kTabs_ItemType;
  platform::Ref<platform::Label> m_kTopTitleText;
  BOOST_DESCRIBE_CLASS(UI_Page_ItemPack_ItemList, (UI_Base),
                       (m_kItemLoopScrollRect, m_kTabGroup_ItemTypeFilter, m_kTabs_ItemType, m_kTopTitleText,
                        OnBtn_FilterItemType),
                       (), ())

private:
  void _showFirst();
  float _playShow(float fDelay);
  float _playHide(float fDelay);

  platform::Ref<UI_Sys_ItemPack> m_kUISys_ItemPack;
  // An LC_Helper item type, not a filter number. It is 0 until the first filter call.
  int m_iListedItemType = 0;
  UI_ChoiceList m_kList;
  // Started by a filter call and stopped by Hide(), so the pack is polled only while a list is up.
  UI_Watch m_kWatch;
};

class UI_Sys_ItemPack : public UI_MapScreen {
public:
  // Game events go to the detail page only. The list learns of changes through its own watch.
  void NotifyGameEvent(const LC_GameEvent& kEvent) override { m_kPage_ItemDetail->NotifyGameEvent(kEvent); }
  void OnSelect_Item(int iItemID);

  platform::Ref<UI_Page_ItemPack_ItemList> m_kPage_ItemList;
  platform::Ref<UI_Page_ItemPack_ItemDetail> m_kPage_ItemDetail;
  BOOST_DESCRIBE_CLASS(UI_Sys_ItemPack, (UI_MapScreen), (m_kPage_ItemList, m_kPage_ItemDetail), (), ())

protected:
  UI_ScreenPlan _plan() const override;
  void _initUI() override;
  void _playShow(float fDelay) override;
  void _playHide(float fDelay) override;
  void _clearUI() override;
};

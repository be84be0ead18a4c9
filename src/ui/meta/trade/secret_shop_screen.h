// The secret shop shows the offers of its record in a row, and lets the player choose one. Nothing can be bought.
#pragma once

#include "ui/framework/choice_list.h"
#include "ui/framework/map_screen.h"
#include "ui/framework/watch.h"
#include "ui/framework/widgets/emblem.h"

class UI_Sys_SecretShop;

// Comes from the pool as "UI_Com_SecretShop_ShopEntry".
class UI_Com_SecretShop_ShopEntry : public UI_Watching {
public:
  void SetData(UI_Sys_SecretShop& kUISys, int iItemTypeID);
  void OnBtn_Select();

  platform::Ref<UI_Emblem> m_kEmblem;
  platform::Ref<platform::Label> m_kText_Count;
  BOOST_DESCRIBE_CLASS(UI_Com_SecretShop_ShopEntry, (UI_Watching), (m_kEmblem, m_kText_Count, OnBtn_Select), (), ())

private:
  void _refreshUI() override;

  platform::Ref<UI_Sys_SecretShop> m_kUISys;
  int m_iItemTypeID = 0;
};

class UI_Sys_SecretShop : public UI_PanelScreen {
public:
  void OnSelectShopEntry(int iShopEntryItemTypeID) { m_kList.Choose(iShopEntryItemTypeID); }
  void OnBtn_Buy() {}  // no command buys an offer
  void OnAddNewScrollRectItem(UI_Com_SecretShop_ShopEntry& kCell, int iItemTypeID) {
    kCell.SetData(*this, iItemTypeID);
  }
  void created() override;

  platform::Ref<UI_LoopScrollRect> m_kShopEntryLoopScrollRect;
  BOOST_DESCRIBE_CLASS(UI_Sys_SecretShop, (UI_PanelScreen), (m_kShopEntryLoopScrollRect, OnBtn_Buy), (), ())

protected:
  UI_ScreenPlan _plan() const override { return PanelPlan(UI_SYSTEM_SECRETSHOP, /*fStaysOpen=*/3); }
  void _initUI() override;
  void _clearUI() override { m_kList.Clear(); }

private:
  UI_ChoiceList m_kList;
};

// The item lab's table. In research the player fills the slots; with a formula they are filled and locked, and any
// pick first leads back to research. The fee that it shows is the one that the command takes.
#pragma once

#include "ui/framework/results.h"
#include "ui/framework/widgets/custom_button.h"
#include "ui/meta/items/lab_pickers.h"
#include "ui/meta/items/lab_slots.h"

class UI_Sys_ItemLab;

class UI_Page_ItemLab_Composite : public UI_Watching {
public:
  void Init(UI_Sys_ItemLab& kUISys);
  void UnInit();
  void SetData(int iCompositeItemTypeID);  // 0: research
  void NotifyGameEvent(const LC_GameEvent& kEvent) override;

  void OnBtn_CashSlot(int iSlotIndex);
  void OnBtn_ElementSlot();
  void OnSetCashSlot(int iCashType, int iSlotIndex);
  void OnSetElementSlot(int iItemTypeID);
  void OnBtn_Composite();
  int NeededMetalCount() const;  // of each, for research with the placed element; -1 without one
  void RefreshFee();             // and the button, whenever a slot has changed

  std::vector<platform::Ref<UI_Com_ItemLab_CashSlot>> m_akComs_CashSlot;
  std::vector<platform::Ref<UI_Com_ItemLab_CashSelector>> m_akComs_CashSelector;
  platform::Ref<UI_Com_ItemLab_ElementSlot> m_kCom_ElementSlot;
  platform::Ref<UI_Com_ItemLab_ElementSelector> m_kCom_ElementSelector;
  platform::Ref<UI_Com_ItemLab_CompositeResult> m_kCom_CompositeResult;
  platform::Ref<UI_Com_CustomButton> m_kBtn_Composite;
  platform::Ref<platform::Label> m_kText_CompositeCostCoin;
  platform::Ref<platform::Emitter> m_kNativeGfx_CompositeStart, m_kNativeGfx_CompositeSuccess,
    m_kNativeGfx_CompositeFail;
  BOOST_DESCRIBE_CLASS(UI_Page_ItemLab_Composite, (UI_Watching),
                       (m_akComs_CashSlot, m_akComs_CashSelector, m_kCom_ElementSlot, m_kCom_ElementSelector,
                        m_kCom_CompositeResult, m_kBtn_Composite, m_kText_CompositeCostCoin,
                        m_kNativeGfx_CompositeStart, m_kNativeGfx_CompositeSuccess, m_kNativeGfx_CompositeFail,
                        OnBtn_Composite),
                       (), ())

private:
  void _refreshUI() override { RefreshFee(); }
  void _fillSlots();
  void _emptySlots();
  void _fillSlotsFromFormula();
  void _returnToResearch();
  ContentList _costList() const;  // the element, then the metals; empty while something is missing
  void _showOutcome(const ContentVector& kMade, bool bSuccess);
  void _endOutcome();

  platform::Ref<UI_Sys_ItemLab> m_kUISys;
  int m_iCompositeItemTypeID = 0;
  UI_TimedResult m_kOutcome;
};

// What opens when a slot of the item lab is tapped: a ring of the seven metals, or a sheet of the elements that the
// player holds. A pick closes the picker and goes to the composition page.
#pragma once

#include "ui/framework/choice_list.h"
#include "ui/framework/widgets/emblem.h"
#include "ui/framework/widgets/ring_picker.h"

#include "platform/widgets/visuals.h"

class UI_Com_ItemLab_CashSelector;
class UI_Com_ItemLab_ElementSelector;
// Only declared, because the page's header includes this one.
class UI_Page_ItemLab_Composite;

// A cell of the ring. It keeps the metal it was given and reports a tap to its selector, which
// must have been set through SetData first.
class UI_Com_ItemLab_CashSelector_Entry : public UI_Base {
public:
  void SetData(UI_Com_ItemLab_CashSelector& kUISys, int iCashType);
  void OnBtn_Select();

  platform::Ref<platform::Picture> m_kImage_Back, m_kImage_Icon;
  BOOST_DESCRIBE_CLASS(UI_Com_ItemLab_CashSelector_Entry, (UI_Base), (m_kImage_Back, m_kImage_Icon, OnBtn_Select), (),
                       ())

private:
  platform::Ref<UI_Com_ItemLab_CashSelector> m_kUISys;
  int m_iCashType = 0;
};

// The ring of one cash slot; the page holds a selector for each slot and pairs them by index in
// Init.
class UI_Com_ItemLab_CashSelector : public UI_Base {
public:
  void Init(UI_Page_ItemLab_Composite& kUISys, int iCashSlotIndex);
  // The delay is ignored and 0 returned, so the ring adds no waiting time to a sequence.
  float PlayAnimation(AnimationName eAnimationName, float fDelay) override;
  void OnBtn_Mask() { PlayAnimation(AnimationName::UI_HIDE, 0); }
  void OnSelectCash(int iCashType);

  platform::Ref<UI_RingPicker> m_kRing;
  std::vector<platform::Ref<UI_Com_ItemLab_CashSelector_Entry>> m_kCanSelectEntries;
  BOOST_DESCRIBE_CLASS(UI_Com_ItemLab_CashSelector, (UI_Base), (m_kRing, m_kCanSelectEntries, OnBtn_Mask), (), ())

private:
  platform::Ref<UI_Page_ItemLab_Composite> m_kUISys;
  // Position in the page's list of cash slots, handed back with each pick.
  int m_iCashSlotIndex = 0;
};

// Comes from the pool as "UI_Com_ItemLab_ElementSelector_Entry".
class UI_Com_ItemLab_ElementSelector_Entry : public UI_Base {
public:
  void SetData(UI_Com_ItemLab_ElementSelector& kUISys, int iItemTypeID);
  float PlayAnimation(AnimationName eAnimationName, float fDelay) override;
  void OnBtn_Select();

  platform::Ref<UI_Emblem> m_kEmblem;
  BOOST_DESCRIBE_CLASS(UI_Com_ItemLab_ElementSelector_Entry, (UI_Base), (m_kEmblem, OnBtn_Select), (), ())

private:
  // Tested before use in OnBtn_Select, so a tap on a cell that has no selector yet does nothing.
  platform::Ref<UI_Com_ItemLab_ElementSelector> m_kUISys;
  int m_iItemTypeID = 0;
};

// The sheet of elements, one for the page as there is a single element slot. Init leaves it
// switched off, and the page calls Shut when it closes.
class UI_Com_ItemLab_ElementSelector : public UI_Base {
public:
  void Init(UI_Page_ItemLab_Composite& kUISys);
  void Shut();  // at once
  // Showing returns the length of the fade-in, hiding returns 0; during a fade the given delay
  // comes back.
  float PlayAnimation(AnimationName eAnimationName, float fDelay) override;
  void OnBtn_Mask();
  void OnSelect_Element(int iItemTypeID);
  // Called by the list for a cell that is to show an id; the ids are the item types passed to
  // Refill in _open.
  void OnAddNewScrollRectItem_ItemEntry(UI_Com_ItemLab_ElementSelector_Entry& kCell, int iID) {
    kCell.SetData(*this, iID);
  }
  void created() override;

  // Whether this node is on also tells whether the sheet is open; it is still on during the
  // fade-out.
  platform::Ref<platform::SceneObject> m_kUINode;
  platform::Ref<platform::FadeGroup> m_kCanvasGroup;
  platform::Ref<UI_LoopScrollRect> m_kItemEntryLoopScrollRect;
  BOOST_DESCRIBE_CLASS(UI_Com_ItemLab_ElementSelector, (UI_Base),
                       (m_kUINode, m_kCanvasGroup, m_kItemEntryLoopScrollRect, OnBtn_Mask), (), ())

private:
  float _open(float fDelay);
  // Does not test the animation flag, so a pick can close a sheet that is still opening.
  void _close(float fDelay);

  platform::Ref<UI_Page_ItemLab_Composite> m_kUISys;
  UI_ChoiceList m_kList;
};

// The places on the item lab's table: two metals, one element, and what comes of them. A slot shows what it was given
// and follows what the player has of it; the composition page decides what goes where.
#pragma once

#include "platform/motion/emitter.h"
#include "platform/widgets/controls.h"
#include "ui/framework/ui_base.h"
#include "ui/framework/watch.h"

class UI_Page_ItemLab_Composite;

class UI_Com_ItemLab_CashSlot : public UI_Watching {
public:
  void Init(UI_Page_ItemLab_Composite& kUISys, int iSlotIndex);
  void SetData(int iCashType, int iCashCount, bool bLockCount);
  int CashType() const { return m_iCashType; }    // 0: empty
  int CashCount() const { return m_iCashCount; }  // -1 until an element says how much it needs
  bool IsTooLittleForResearch() const;
  void OnBtn_Add();
  void OnBtn_Sub();
  void OnBtn_Select();

  platform::Ref<platform::Picture> m_kImage_BackGround, m_kImage_Icon;
  platform::Ref<platform::SceneObject> m_kNode_Tip;
  platform::Ref<platform::PushButton> m_kBtn_Add, m_kBtn_Sub;
  platform::Ref<platform::Label> m_kText_CashCount;
  platform::Ref<platform::Emitter> m_kNativeGfx_CashSet;
  BOOST_DESCRIBE_CLASS(UI_Com_ItemLab_CashSlot, (UI_Watching),
                       (m_kImage_BackGround, m_kImage_Icon, m_kNode_Tip, m_kBtn_Add, m_kBtn_Sub, m_kText_CashCount,
                        m_kNativeGfx_CashSet, OnBtn_Add, OnBtn_Sub, OnBtn_Select),
                       (), ())

private:
  void _stepTo(int iCashCount);
  void _refreshUI() override;

  platform::Ref<UI_Page_ItemLab_Composite> m_kUISys;
  int m_iSlotIndex = 0, m_iCashType = 0, m_iCashCount = 0;
  bool m_bLock = false;  // a formula has fixed the count
};

class UI_Com_ItemLab_ElementSlot : public UI_Watching {
public:
  void Init(UI_Page_ItemLab_Composite& kUISys);
  void SetData(int iItemTypeID, int iItemCount);
  int ItemTypeID() const { return m_iItemTypeID; }  // 0: empty
  int ItemCount() const { return m_iItemCount; }
  void OnBtn_Select();

  platform::Ref<platform::Picture> m_kImage_BackGround, m_kImage_Icon;
  platform::Ref<platform::SceneObject> m_kNode_Tip;
  platform::Ref<platform::Label> m_kText_ItemCount;
  BOOST_DESCRIBE_CLASS(UI_Com_ItemLab_ElementSlot, (UI_Watching),
                       (m_kImage_BackGround, m_kImage_Icon, m_kNode_Tip, m_kText_ItemCount, OnBtn_Select), (), ())

private:
  void _refreshUI() override;

  platform::Ref<UI_Page_ItemLab_Composite> m_kUISys;
  int m_iItemTypeID = 0, m_iItemCount = 0;
};

class UI_Com_ItemLab_CompositeResult : public UI_Base {
public:
  void SetData(int iItemTypeID);  // 0: nobody knows yet

  platform::Ref<platform::Picture> m_kImage_BackGround, m_kImage_Icon;
  platform::Ref<platform::Label> m_kText_Name;
  BOOST_DESCRIBE_CLASS(UI_Com_ItemLab_CompositeResult, (UI_Base), (m_kImage_BackGround, m_kImage_Icon, m_kText_Name),
                       (), ())
};

// An icon on the colour of its metal. The slots and their pickers look alike.
void PaintMetal(platform::Picture& kBack, platform::Picture& kIcon, int iCashType);

// The magic circle of the research page, with a slot for each metal of the formula's path, and the metals that the
// player drags onto it. A metal sits in one slot at most. The circle marks ST_UI_SYS_UNITLAB_MAGICCIRCLE whenever its
// slots change, and so does the end of a drag: by that each metal learns to vanish from its row or to fly home.
#pragma once

#include "platform/widgets/label.h"
#include "ui/framework/watch.h"
#include "ui/framework/widgets/drag_drop.h"
#include "ui/framework/widgets/element_loops.h"

class UI_Com_UnitLab_Research_MagicCircleBluePrint;
class UI_Page_UnitLab_Research;

// Its own object takes the drag; its picture must take no hits.
class UI_Com_UnitLab_Research_CandidateCashEntry : public UI_Com_DragNodeBase, public platform::PointerTaker {
public:
  void Init(UI_Page_UnitLab_Research& kUISys, int iCashType);
  void SetData(int iNeedCount) override;  // of the metal, for one attempt
  int CashType() const { return m_iCashType; }
  bool CanDrag() const { return m_bCanDrag; }
  // UI_SHOW: at home at once. UI_SPECIAL_1: it flies home. UI_SPECIAL_2: it sits in a slot.
  float PlayAnimation(AnimationName eAnimationName, float fDelay) override;

  unsigned kinds() const override;
  void pointer(platform::PointerEvent::Kind, platform::PointerEvent&) override;
  void frame() override;

  platform::Ref<platform::WidgetRect> m_kUINode;  // the picture; its home is (0, 0)
  platform::Ref<platform::Picture> m_kImage_CashIcon;
  platform::Ref<platform::Emitter> m_kNativeGfx_Active;
  platform::Ref<platform::SceneObject> m_kText_NotEnoughTip;
  BOOST_DESCRIBE_CLASS(UI_Com_UnitLab_Research_CandidateCashEntry, (UI_Com_DragNodeBase),
                       (m_kUINode, m_kImage_CashIcon, m_kNativeGfx_Active, m_kText_NotEnoughTip), (), ())

private:
  void _refreshUI();
  void _setDraggedPosition(const platform::PointerEvent& kEvent);

  platform::Ref<UI_Page_UnitLab_Research> m_kUISys;
  int m_iCashType = 0, m_iNeedCashCount = 0;
  bool m_bCanDrag = false;
  UI_Watch m_kWatch_Cash, m_kWatch_Circle;
};

class UI_Com_UnitLab_Research_CashSlot : public UI_Com_DropAreaBase {
public:
  using UI_Com_DropAreaBase::Init;
  void Init(UI_Com_UnitLab_Research_MagicCircleBluePrint& kUISys);
  void SetData(int iCashType);  // below 1: empty
  void SetNeedCashCount(int iNeedCashCount);
  int CashType() const { return m_iCashType; }
  void OnDrop(platform::PointerEvent& kEvent) override;
  float PlayAnimation(AnimationName eAnimationName, float fDelay) override;  // UI_SPECIAL_1: the attempt begins

  int m_iConfig_SlotIndex = 0;
  platform::Ref<platform::Picture> m_kImage_BackGround, m_kImage_CashIcon;
  platform::Ref<platform::Label> m_kText_NeedCashCount;
  platform::Ref<platform::Emitter> m_kNativeGfx_CashSlotSet, m_kNativeGfx_CashSlotLoop, m_kNativeGfx_CashSlotActive;
  BOOST_DESCRIBE_CLASS(UI_Com_UnitLab_Research_CashSlot, (UI_Com_DropAreaBase),
                       (m_iConfig_SlotIndex, m_kImage_BackGround, m_kImage_CashIcon, m_kText_NeedCashCount,
                        m_kNativeGfx_CashSlotSet, m_kNativeGfx_CashSlotLoop, m_kNativeGfx_CashSlotActive),
                       (), ())

private:
  platform::Ref<UI_Com_UnitLab_Research_MagicCircleBluePrint> m_kUISys;
  int m_iCashType = 0;
};

class UI_Com_UnitLab_Research_MagicCircleBluePrint : public UI_Base {
public:
  void Init(UI_Page_UnitLab_Research& kUISys);
  void SetData(int iFormulaNodeCount, int iMagicCircleRaceType, int iNeedCashCount);
  int MidNodeCount() const { return m_iFormulaMidNodeCount; }  // the slots in use

  void OnSetCashToCashSlot(int iSlotIndex, int iCashType);  // only while the page is idle
  bool IsSetCash(int iCashType) const;
  bool IsAllCashSlotSet() const;
  std::vector<int> GetAllCashSet() const;  // in the order of the slots
  void ClearAllCashSlotSet();

  // UI_SPECIAL_1: it works. UI_SPECIAL_2: it fails. UI_SPECIAL_3: it succeeds.
  float PlayAnimation(AnimationName eAnimationName, float fDelay) override;
  void frame() override;

  platform::Ref<platform::Picture> m_kImage_MagicCircle;
  std::vector<platform::Ref<UI_Com_UnitLab_Research_CashSlot>> m_kComs_CashSlot;
  platform::Ref<platform::Emitter> m_kNativeGfx_Research_MagicCircle_Active, m_kNativeGfx_Research_MagicCircle_Loop;
  platform::Ref<platform::Emitter> m_kNativeGfx_Research_Fail, m_kNativeGfx_Research_Success;
  platform::Ref<UI_ElementLoops> m_kNativeGfx_Research_MagicCirle_ElementLoop;
  BOOST_DESCRIBE_CLASS(UI_Com_UnitLab_Research_MagicCircleBluePrint, (UI_Base),
                       (m_kImage_MagicCircle, m_kComs_CashSlot, m_kNativeGfx_Research_MagicCircle_Active,
                        m_kNativeGfx_Research_MagicCircle_Loop, m_kNativeGfx_Research_Fail,
                        m_kNativeGfx_Research_Success, m_kNativeGfx_Research_MagicCirle_ElementLoop),
                       (), ())

private:
  float _startWork(float fDelay);
  void _endWork();
  void _showOutcome(const char* kSound, platform::Emitter& kEffect);

  platform::Ref<UI_Page_UnitLab_Research> m_kUISys;
  int m_iFormulaMidNodeCount = 0, m_iMagicCircleRaceType = 0;
  UT_Timer m_kTimer_Update;
};

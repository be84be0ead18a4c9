// The parts of the top bar that look after themselves: one kind of cash, and the hour of the world.
#pragma once

#include "core/shared/semaphore.h"
#include "core/shared/time_manager.h"
#include "platform/motion/clip_player.h"
#include "platform/widgets/label.h"
#include "platform/widgets/layout.h"
#include "ui/framework/ui_base.h"

#include <cstdint>
#include <optional>

// Icon and amount. A change of the amount is told: "+7" in green or "-1" in red, sparks, a sound, a light that runs
// over the icon. While its counter is locked the amount stands still; the whole change shows afterwards. Copy
// UI/Common/CashEntry.
class UI_Com_TopBar_CashEntry : public UI_Base {
public:
  void Init(int iCashType);  // shows the amount as it is
  void RefreshUI(bool bPlayAnim);
  float PlayAnimation(AnimationName eAnimationName, float fDelay) override;
  void LockSemaphore(float fLockTime);
  void UnLockSemaphore();
  int CashType() const { return m_iCashType; }
  void OnBtn_LongPress();  // tells what the cash is for
  void frame() override;

  platform::Ref<platform::Picture> m_kImage_CashIcon;
  platform::MayBeNone<platform::Picture> m_kImage_CashIconBack, m_kImage_ValueBack;
  platform::Ref<platform::Label> m_kLabel_CashCount;
  platform::MayBeNone<platform::Label> m_kLabel_ChangeValue;
  platform::Ref<platform::SizeHint> m_kCom_LayoutElement;  // its place in the row
  float m_fUIPreferredWidth = 100;
  platform::Ref<platform::SceneObject> m_kNode_GfxAchor_CashChage;
  BOOST_DESCRIBE_CLASS(UI_Com_TopBar_CashEntry, (UI_Base),
                       (m_kImage_CashIcon, m_kImage_CashIconBack, m_kImage_ValueBack, m_kLabel_CashCount,
                        m_kLabel_ChangeValue, m_kCom_LayoutElement, m_fUIPreferredWidth, m_kNode_GfxAchor_CashChage,
                        OnBtn_LongPress),
                       (), ())

private:
  void _tellChange(int64_t iChange);
  void _sweepShine();
  int m_iCashType = 0;
  uint64_t m_ullCurrentCashCount = 0;
  std::optional<LC_Semaphore> m_kSemaphore;  // none before Init
  UT_Timer m_kTimer_Update;
};

// Day and hour, and a piece of sky in which the sun sets and the moon rises.
class UI_Com_TopBar_Timer : public UI_Base {
public:
  enum DayTimeType : int {
    DTT_NONE,
    DTT_NIGHT_SHOW,
    DTT_NIGHT_LOOP,
    DTT_NIGHT_HIDE,
    DTT_DAY_SHOW,
    DTT_DAY_LOOP,
    DTT_DAY_HIDE
  };
  BOOST_DESCRIBE_NESTED_ENUM(DayTimeType, DTT_NONE, DTT_NIGHT_SHOW, DTT_NIGHT_LOOP, DTT_NIGHT_HIDE, DTT_DAY_SHOW,
                             DTT_DAY_LOOP, DTT_DAY_HIDE)

  void Init();
  float PlayAnimation(AnimationName eAnimationName, float fDelay) override;
  DayTimeType CurrentDayTimeType() const { return m_eCurrentDayTimeType; }
  void frame() override;

  platform::Gradient m_kDayTime_DayColor;  // of the sky, over a day
  platform::Ref<platform::Picture> m_kImage_Back;
  platform::Ref<platform::Label> m_kLabel_WorldDayTime, m_kLabel_WorldDay;
  platform::Ref<platform::ClipPlayer> m_kSunAndMoon;
  BOOST_DESCRIBE_CLASS(UI_Com_TopBar_Timer, (UI_Base),
                       (m_kDayTime_DayColor, m_kImage_Back, m_kLabel_WorldDayTime, m_kLabel_WorldDay, m_kSunAndMoon),
                       (), ())

private:
  void _refresh();
  void _setDayTimeType(DayTimeType eType);
  UT_Timer m_kTimer_Update;
  DayTimeType m_eCurrentDayTimeType = DTT_NONE;
  double m_fCurrentDayTimeTypeStartTime = 0;
  std::optional<uint32_t> m_uiShownDay, m_uiShownMinute;
};

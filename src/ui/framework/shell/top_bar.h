// The strip across the top of the screen: what the player owns, how the world stands, what time it is. Its groups come
// and go with the screens below it: each screen asks for a show type when it opens, and for UI_SHOW when it closes.
//
// Amounts follow their change counters. Who grants cash while icons still fly locks them; the flight unlocks them.
#pragma once

#include "core/shared/contents.h"
#include "core/shared/ui_type.h"
#include "platform/ground/objects/routine.h"
#include "platform/motion/emitter.h"
#include "platform/widgets/canvas.h"
#include "ui/framework/shell/top_bar_parts.h"
#include "ui/framework/widgets/new_content_notify.h"

#include <array>
#include <vector>

class UI_Sys_TopBar : public UI_Base {
public:
  enum ShowType : int {
    ST_NONE,
    ST_FUNC_AND_MAINCASH_AND_COIN,
    ST_MAINCASH_AND_COIN,
    ST_ALLCASH_AND_COIN,
    ST_SUBCASH,
    ST_SUBCASH_AND_COIN,
    ST_CHALLENGECASH_AND_COIN
  };
  BOOST_DESCRIBE_NESTED_ENUM(ShowType, ST_NONE, ST_FUNC_AND_MAINCASH_AND_COIN, ST_MAINCASH_AND_COIN,
                             ST_ALLCASH_AND_COIN, ST_SUBCASH, ST_SUBCASH_AND_COIN, ST_CHALLENGECASH_AND_COIN)

  void OnShow() override;
  // UI_SPECIAL_1 to UI_SPECIAL_10 show and hide one group each: function, main cash, metals, coin, challenge coin.
  float PlayAnimation(AnimationName eAnimationName, float fDelay) override;
  void frame() override;

  float SetShowType(ShowType eShowType, float fAnimDelayTime);  // seconds until all groups stand or are gone
  ShowType CurrentShowType() const { return m_eCurrentShowType; }
  void LockAllCashSemaphore(float fLockTime);  // the challenge coin excepted
  void UnLockAllCashSemaphore();
  platform::Vec3 GetCashEntryWorldPos(int iCashType) const;
  // Cash, from a screen point.
  void PlayGatherResourceEffect(const ContentVector& kContent, platform::Vec3 kStartPosition);
  void PlayMagicForceEffect(int iMagicForceCount, platform::Vec3 kStartPosition, float fDelay);

  void OnBtn_WorldMagicForce();
  void OnBtn_Achivement();

  platform::Ref<platform::Canvas> m_kCanvas;
  platform::Ref<platform::Label> m_kText_Decoration;
  platform::Ref<platform::SceneObject> m_kNode_Battery;
  platform::Ref<platform::Picture> m_kBatteryFill, m_kBattertInCharge;
  std::vector<platform::Ref<UI_Com_TopBar_CashEntry>> m_kCom_MainCashEntries, m_kCom_7MetalCashEntries;
  platform::Ref<UI_Com_TopBar_CashEntry> m_kCom_CoinEntry, m_kCom_ChallengeCoinEntry;
  platform::Ref<platform::WidgetRect> m_kNode_Func, m_kNode_MainCash, m_kNode_SubCash, m_kNode_Coin,
    m_kNode_ChallengeCoin;
  platform::Ref<platform::WidgetRect> m_kNode_WorldMagicForce, m_kNode_Achivement;
  platform::Ref<platform::Label> m_kLabel_WorldMagicForce, m_kLabel_Achivement;
  platform::Ref<UI_Com_NewContentNotify> m_kCom_WorldMagicForceNotify, m_kCom_AchivementNotify;
  platform::Ref<platform::Picture> m_kImage_FightHeroBack, m_kImage_FightHeroIcon;
  platform::Ref<UI_Com_TopBar_Timer> m_kCom_DayTime;
  platform::Ref<platform::Emitter> m_kNativeGfx_MagicForceGather;

  BOOST_DESCRIBE_CLASS(UI_Sys_TopBar, (UI_Base),
                       (m_kCanvas, m_kText_Decoration, m_kNode_Battery, m_kBatteryFill, m_kBattertInCharge,
                        m_kCom_MainCashEntries, m_kCom_7MetalCashEntries, m_kCom_CoinEntry, m_kCom_ChallengeCoinEntry,
                        m_kNode_Func, m_kNode_MainCash, m_kNode_SubCash, m_kNode_Coin, m_kNode_ChallengeCoin,
                        m_kNode_WorldMagicForce, m_kNode_Achivement, m_kLabel_WorldMagicForce, m_kLabel_Achivement,
                        m_kCom_WorldMagicForceNotify, m_kCom_AchivementNotify, m_kImage_FightHeroBack,
                        m_kImage_FightHeroIcon, m_kCom_DayTime, m_kNativeGfx_MagicForceGather, OnBtn_WorldMagicForce,
                        OnBtn_Achivement),
                       (), ())

private:
  enum Group { FUNC, MAINCASH, SUBCASH, COIN, CHALLENGECOIN, GROUPS };
  struct Counter {  // what a "3/12" shows
    int iPart = -1, iWhole = -1;
  };

  void _init();
  platform::SceneObject& _nodeOf(Group eGroup) const;
  void _switchGroup(Group eGroup, bool bOn, float fDelay);  // the last word on a group counts
  platform::Routine _switchLater(Group eGroup, bool bOn, float fDelay);
  float _playGroup(Group eGroup, bool bShow, float fDelay);
  float _playFunc(bool bShow, float fDelay);
  float _playEntries(Group eGroup, bool bShow, float fDelay);
  float _playCoin(Group eGroup, bool bShow, float fDelay);

  template<class Do> void _forLockable(Do kDo);
  const UI_Com_TopBar_CashEntry* _findEntry(int iCashType) const;
  platform::Routine _unLockLater();
  platform::Routine _burstLater(float fDelay);

  void _refreshCounters();
  void _refreshHero(int iHeroTypeID);
  static void _showCounter(platform::Label& kLabel, Counter& kShown, Counter kNow);
  void _refreshBattery();
  void _openFromMainMenu(UIType eScreen);

  UT_Timer m_kTimer_Update, m_kTimer_UpdateDeviceInfo;
  ShowType m_eCurrentShowType = ST_NONE;
  std::array<platform::RoutineRef, GROUPS> m_kGroupSwitches;
  Counter m_kShownMagicForce, m_kShownAchivements;
  int m_iShownHero = -1;
};

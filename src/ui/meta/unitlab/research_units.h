// What stands beside the circle of the research page: the unit that each attempt uses up, and the one that is sought.
#pragma once

#include "platform/motion/emitter.h"
#include "ui/framework/ui_base.h"
#include "ui/framework/watch.h"
#include "ui/framework/widgets/custom_button.h"
#include "ui/framework/widgets/emblem.h"

// A face that pops in and out.
class UI_Com_UnitLab_Research_Card : public UI_Watching {
public:
  float PlayAnimation(AnimationName eAnimationName, float fDelay) override;

  platform::Ref<UI_Emblem> m_kEmblem;
  BOOST_DESCRIBE_CLASS(UI_Com_UnitLab_Research_Card, (UI_Watching), (m_kEmblem), (), ())
};

class UI_Com_UnitLab_Research_BaseUnit : public UI_Com_UnitLab_Research_Card {
public:
  void SetData(int iUnitTypeID);  // below 1: hidden
  void OnBtn_Recruit();

  platform::Ref<platform::Label> m_kText_UnitCount;
  platform::Ref<UI_Com_CustomButton> m_kBtn_Recruit;
  BOOST_DESCRIBE_CLASS(UI_Com_UnitLab_Research_BaseUnit, (UI_Com_UnitLab_Research_Card),
                       (m_kText_UnitCount, m_kBtn_Recruit, OnBtn_Recruit), (), ())

private:
  void _refreshUI() override;
  int m_iUnitTypeID = 0;
};

// A silhouette with a tip for each slot, which takes the colour of the slot's metal once that was found. When it sees
// that its formula is discovered it lights up, and has the scene announce it.
class UI_Com_UnitLab_Research_ResultUnit : public UI_Com_UnitLab_Research_Card {
public:
  void SetData(int iFormulaID);
  void LockUpdate(float fValidTime) { m_kSemaphore.Lock(fValidTime); }  // it keeps the news to itself for so long
  void UnLockUpdate() { m_kSemaphore.UnLock(); }
  void frame() override;

  std::vector<platform::Ref<platform::Picture>> m_kImages_DiscoverSlotTip;
  platform::Ref<platform::SceneObject> m_kRectNode_DiscoveredTip;
  platform::Ref<platform::Emitter> m_kNativeGfx_ResultUnitActive;
  BOOST_DESCRIBE_CLASS(UI_Com_UnitLab_Research_ResultUnit, (UI_Com_UnitLab_Research_Card),
                       (m_kImages_DiscoverSlotTip, m_kRectNode_DiscoveredTip, m_kNativeGfx_ResultUnitActive), (), ())

private:
  void _refreshUI() override;
  void _refreshTips(const CF_FormulaConfig::DataEntry& kFormula);
  void _reveal(const CF_FormulaConfig::DataEntry& kFormula);

  int m_iUnitFormulaID = 0;
  LC_Semaphore m_kSemaphore;
  UT_Timer m_kTimer_Update;
};

// A magic circle of the pack with its count. Research takes none, so the page has no such card.
class UI_Com_UnitLab_Research_MagicCircleItem : public UI_Com_UnitLab_Research_Card {
public:
  void SetData(int iItemTypeID);

  platform::Ref<platform::Label> m_kText_ItemCount;
  BOOST_DESCRIBE_CLASS(UI_Com_UnitLab_Research_MagicCircleItem, (UI_Com_UnitLab_Research_Card), (m_kText_ItemCount), (),
                       ())

private:
  void _refreshUI() override;
  int m_iItemTypeID = 0;
};

// The cells of the fight confirmation: a unit type of the own troop, one of the rebels, and the losses of one type in
// an automatic fight.
#pragma once

#include "platform/motion/emitter.h"
#include "ui/framework/ui_base.h"
#include "ui/framework/watch.h"
#include "ui/framework/widgets/emblem.h"

// Follows the player's record of its unit type.
class UI_Com_FightConfirm_MyTroopEntry : public UI_Base {
public:
  void SetData(int iUnitTypeID);
  float PlayAnimation(AnimationName eAnimationName, float fDelay) override;
  void frame() override;

  platform::Ref<UI_Emblem> m_kEmblem;
  platform::Ref<platform::Label> m_kLabel_UnitCapacity;
  platform::Ref<platform::Emitter> m_kNativeGfx_RecruitUnit;
  BOOST_DESCRIBE_CLASS(UI_Com_FightConfirm_MyTroopEntry, (UI_Base),
                       (m_kEmblem, m_kLabel_UnitCapacity, m_kNativeGfx_RecruitUnit), (), ())
private:
  void _refreshUI();
  int m_iUnitTypeID = 0;
  UI_Watch m_kWatch;
};

class UI_Com_FightConfirm_EnemyTroopEntry : public UI_Base {
public:
  void SetData(int iUnitTypeID);  // 0: not known
  float PlayAnimation(AnimationName eAnimationName, float fDelay) override;

  platform::Ref<UI_Emblem> m_kEmblem;
  BOOST_DESCRIBE_CLASS(UI_Com_FightConfirm_EnemyTroopEntry, (UI_Base), (m_kEmblem), (), ())
};

class UI_Com_FightConfirm_CasualtyEntry : public UI_Base {
public:
  void SetData(int iUnitTypeID);
  void SetDeadCount(int iDeadCount);
  int UnitTypeID() const { return m_iUnitTypeID; }
  float PlayAnimation(AnimationName eAnimationName, float fDelay) override;

  platform::Ref<platform::SceneObject> m_kUINode;
  platform::Ref<UI_Emblem> m_kEmblem;
  platform::Ref<platform::Label> m_kText_DeadCount;
  platform::Ref<platform::Emitter> m_kNativeGfx_UnitDead;
  BOOST_DESCRIBE_CLASS(UI_Com_FightConfirm_CasualtyEntry, (UI_Base),
                       (m_kUINode, m_kEmblem, m_kText_DeadCount, m_kNativeGfx_UnitDead), (), ())
private:
  int m_iUnitTypeID = 0, m_iDeadCount = 0;
};

// The counters of a battle's conditions, along the top of the screen. The template holds one widget for each kind of
// condition; those that the battle wants detailed are switched on, and follow their numbers once a second.
#pragma once

#include "maps/fight_components/fight_condition.h"
#include "platform/widgets/label.h"
#include "ui/battle/hud/condition_watch.h"
#include "ui/framework/ui_base.h"

class UI_Com_MapLogic_FightConditionDetail_Base : public UI_Base {
public:
  void SetData(LC_FightConditionBase& kFightCondition);
  void frame() override;

  LC_FightConditionBase::ConditionType m_eConditionType = LC_FightConditionBase::CT_NONE;
  platform::Ref<platform::Picture> m_kImage_BackGround, m_kImage_ConditionIcon;
  BOOST_DESCRIBE_CLASS(UI_Com_MapLogic_FightConditionDetail_Base, (UI_Base),
                       (m_eConditionType, m_kImage_BackGround, m_kImage_ConditionIcon), (), ())

protected:
  virtual void _refreshUI() {}
  // None for a condition of another class: the widget then writes nothing.
  template<class Condition> Condition* _condition() const { return dynamic_cast<Condition*>(m_kFightCondition.get()); }

private:
  platform::Ref<LC_FightConditionBase> m_kFightCondition;
  UI_ConditionWatch m_kWatch;
};

class UI_Page_MapLogic_FightConditionDetail : public UI_Base {
public:
  void SetData(const std::vector<platform::Ref<LC_FightConditionBase>>& kFightConditionList);
  void Show();
  void Hide();
  float PlayAnimation(AnimationName, float fDelay) override { return fDelay; }

  std::vector<platform::Ref<UI_Com_MapLogic_FightConditionDetail_Base>> m_kFightConditionDetailEntries;
  BOOST_DESCRIBE_CLASS(UI_Page_MapLogic_FightConditionDetail, (UI_Base), (m_kFightConditionDetailEntries), (), ())
};

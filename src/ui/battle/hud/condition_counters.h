// The widgets of the single kinds of conditions. Only their template and the page know them.
#pragma once

#include "ui/battle/hud/condition_detail.h"

class UI_Com_MapLogic_FightConditionDetail_Time : public UI_Com_MapLogic_FightConditionDetail_Base {
public:
  platform::Ref<platform::Label> m_kText_LeftTime;
  BOOST_DESCRIBE_CLASS(UI_Com_MapLogic_FightConditionDetail_Time, (UI_Com_MapLogic_FightConditionDetail_Base),
                       (m_kText_LeftTime), (), ())
protected:
  void _refreshUI() override;
};

class UI_Com_MapLogic_FightConditionDetail_KillAll : public UI_Com_MapLogic_FightConditionDetail_Base {
public:
  platform::Ref<platform::Label> m_kCondition_LeftKillCount;
  BOOST_DESCRIBE_CLASS(UI_Com_MapLogic_FightConditionDetail_KillAll, (UI_Com_MapLogic_FightConditionDetail_Base),
                       (m_kCondition_LeftKillCount), (), ())
protected:
  void _refreshUI() override;
};

class UI_Com_MapLogic_FightConditionDetail_DestroyEnemyBuilding : public UI_Com_MapLogic_FightConditionDetail_Base {
public:
  platform::Ref<platform::Label> m_kCondition_DestroyBuildingCount;
  BOOST_DESCRIBE_CLASS(UI_Com_MapLogic_FightConditionDetail_DestroyEnemyBuilding,
                       (UI_Com_MapLogic_FightConditionDetail_Base), (m_kCondition_DestroyBuildingCount), (), ())
protected:
  void _refreshUI() override;
};

class UI_Com_MapLogic_FightConditionDetail_GuardMyBuilding : public UI_Com_MapLogic_FightConditionDetail_Base {
public:
  platform::Ref<platform::Label> m_kCondition_LeftBuildingCount;
  BOOST_DESCRIBE_CLASS(UI_Com_MapLogic_FightConditionDetail_GuardMyBuilding,
                       (UI_Com_MapLogic_FightConditionDetail_Base), (m_kCondition_LeftBuildingCount), (), ())
protected:
  void _refreshUI() override;
};

class UI_Com_MapLogic_FightConditionDetail_EnemyWave : public UI_Com_MapLogic_FightConditionDetail_Base {
public:
  platform::Ref<platform::Label> m_kText_Wave;
  BOOST_DESCRIBE_CLASS(UI_Com_MapLogic_FightConditionDetail_EnemyWave, (UI_Com_MapLogic_FightConditionDetail_Base),
                       (m_kText_Wave), (), ())
protected:
  void _refreshUI() override;
};

class UI_Com_MapLogic_FightConditionDetail_EscortNPCToPortal : public UI_Com_MapLogic_FightConditionDetail_Base {
public:
  void OnBtn_Select();  // the escorted units, in place of the troop's

  platform::Ref<platform::Picture> m_kImage_NPCIcon;
  platform::Ref<platform::Label> m_kText;
  BOOST_DESCRIBE_CLASS(UI_Com_MapLogic_FightConditionDetail_EscortNPCToPortal,
                       (UI_Com_MapLogic_FightConditionDetail_Base), (m_kImage_NPCIcon, m_kText, OnBtn_Select), (), ())
protected:
  void _refreshUI() override;
};

class UI_Com_MapLogic_FightConditionDetail_RescueNPCFromCage : public UI_Com_MapLogic_FightConditionDetail_Base {
public:
  void OnBtn_Select() {}  // who is caged takes no orders

  platform::Ref<platform::Picture> m_kImage_NPCIcon;
  platform::Ref<platform::Label> m_kText;
  BOOST_DESCRIBE_CLASS(UI_Com_MapLogic_FightConditionDetail_RescueNPCFromCage,
                       (UI_Com_MapLogic_FightConditionDetail_Base), (m_kImage_NPCIcon, m_kText, OnBtn_Select), (), ())
protected:
  void _refreshUI() override;
};

class UI_Com_MapLogic_FightConditionDetail_ChallengeBase : public UI_Com_MapLogic_FightConditionDetail_Base {
public:
  platform::MayBeNone<platform::Picture> m_kCoinIcon;
  platform::MayBeNone<platform::Label> m_kCoinCount;
  BOOST_DESCRIBE_CLASS(UI_Com_MapLogic_FightConditionDetail_ChallengeBase, (UI_Com_MapLogic_FightConditionDetail_Base),
                       (m_kCoinIcon, m_kCoinCount), (), ())
};

class UI_Com_MapLogic_FightConditionDetail_ChallengeEndless
  : public UI_Com_MapLogic_FightConditionDetail_ChallengeBase {
public:
  platform::Ref<platform::Label> m_kCondition_KillScore;
  BOOST_DESCRIBE_CLASS(UI_Com_MapLogic_FightConditionDetail_ChallengeEndless,
                       (UI_Com_MapLogic_FightConditionDetail_ChallengeBase), (m_kCondition_KillScore), (), ())
protected:
  void _refreshUI() override;
};

// Stays as its template made it.
class UI_Com_MapLogic_FightConditionDetail_ChallengePush : public UI_Com_MapLogic_FightConditionDetail_ChallengeBase {
public:
  platform::Ref<platform::Label> m_kCondition_CurentLevel;
  BOOST_DESCRIBE_CLASS(UI_Com_MapLogic_FightConditionDetail_ChallengePush,
                       (UI_Com_MapLogic_FightConditionDetail_ChallengeBase), (m_kCondition_CurentLevel), (), ())
};

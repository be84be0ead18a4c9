// The page of a won fight. Its parts arrive one after the other: stars, grades, cash, experience, the stars' filling,
// and last the loot.
#pragma once

#include "ui/battle/result/win_parts.h"
#include "ui/framework/pooled_cells.h"

class LC_MapLogicBase;

class UI_Page_FightResult_Win : public UI_Base {
public:
  void Show();
  void Hide();
  float PlayAnimation(AnimationName eAnimationName, float fDelay) override;  // gives the time at which all has come

  platform::Ref<platform::SceneObject> m_kUINode, m_kNode_PickReward, m_kNode_RateConditionList, m_kNode_PickRewardList;
  platform::Ref<platform::SceneObject> m_kNode_NoPickReward;  // says so
  platform::Ref<platform::ClipPlayer> m_kSkeletonAnimation_Ribbon;
  std::vector<platform::Ref<UI_Com_FightResult_VictoryRewardCash>> m_kComs_VictoryRewardCash;
  platform::Ref<UI_Com_FightResult_VictoryRewardAttributeEXP> m_kCom_VictoryRewardAttributeEXP;
  platform::Ref<UI_Com_FightResult_VictoryRewardHeroEXP> m_kCom_VictoryRewardHeroEXP;
  std::vector<platform::Ref<UI_Com_FightResult_Star>> m_kComs_VictoryStar;
  platform::Ref<platform::Emitter> m_kNativeGfx_Victory;
  UI_PooledCells<UI_Com_FightResult_VictoryRateEntry> m_kCom_VictoryList;
  UI_PooledCells<UI_Com_FightResult_PickRewardEntry> m_kCom_PickRewardList;
  BOOST_DESCRIBE_CLASS(UI_Page_FightResult_Win, (UI_Base),
                       (m_kUINode, m_kNode_PickReward, m_kNode_RateConditionList, m_kNode_PickRewardList,
                        m_kNode_NoPickReward, m_kSkeletonAnimation_Ribbon, m_kComs_VictoryRewardCash,
                        m_kCom_VictoryRewardAttributeEXP, m_kCom_VictoryRewardHeroEXP, m_kComs_VictoryStar,
                        m_kNativeGfx_Victory),
                       (), ())

private:
  void _fillLoot(const LC_MapLogicBase& kLogic);
  void _fillCash(const LC_MapLogicBase& kLogic);
  void _fillGrades();
  int m_iVictoryStarFillCount = 0;
};

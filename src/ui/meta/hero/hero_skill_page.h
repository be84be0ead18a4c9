// The skills of the fighting hero: a cell for each in the list, and the page of the chosen one with the ladder of its
// levels. Both follow the hero's record.
#pragma once

#include "ui/framework/widgets/emblem.h"
#include "ui/meta/hero/hero_skill_levels.h"

class UI_Page_Hero_HeroDetail;

// Comes from the pool as "UI_Com_Hero_HeroSkillEntry".
class UI_Com_Hero_HeroSkillEntry : public UI_Watching {
public:
  void SetData(UI_Page_Hero_HeroDetail& kUISys, int iHeroSkillTypeID);
  float PlayAnimation(AnimationName eAnimationName, float fDelay) override;
  void OnBtn_Select();

  platform::Ref<UI_Emblem> m_kEmblem;
  platform::Ref<platform::Label> m_kText_MagicCost, m_kText_CD;
  BOOST_DESCRIBE_CLASS(UI_Com_Hero_HeroSkillEntry, (UI_Watching),
                       (m_kEmblem, m_kText_MagicCost, m_kText_CD, OnBtn_Select), (), ())

private:
  void _refreshUI() override;

  platform::Ref<UI_Page_Hero_HeroDetail> m_kUISys;
  int m_iHeroSkillTypeID = 0;
};

class UI_Page_Hero_SkillDetail : public UI_Watching {
public:
  void SetData(int iHeroSkillTypeID);
  void Show();
  void Hide();
  float PlayAnimation(AnimationName eAnimationName, float fDelay) override;
  void OnBtn_ResetHeroSkill();

  platform::Ref<platform::SceneObject> m_kUINode, m_kNode_SkillDetail;  // the one is switched, the other pops
  platform::Ref<UI_Emblem> m_kEmblem;
  platform::Ref<platform::Label> m_kText_SkillCostMagic, m_kText_SkillCD, m_kText_SkillBaseDescript;
  std::vector<platform::Ref<UI_Com_Hero_HeroSkillLevelLine>> m_kComs_HeroSkillLevelLine;
  std::vector<platform::Ref<UI_Com_Hero_HeroSkillLevelSlot>> m_kComs_HeroSkillLevelSlot;  // from level 1 on
  BOOST_DESCRIBE_CLASS(UI_Page_Hero_SkillDetail, (UI_Watching),
                       (m_kUINode, m_kNode_SkillDetail, m_kEmblem, m_kText_SkillCostMagic, m_kText_SkillCD,
                        m_kText_SkillBaseDescript, m_kComs_HeroSkillLevelLine, m_kComs_HeroSkillLevelSlot,
                        OnBtn_ResetHeroSkill),
                       (), ())

private:
  void _refreshUI() override;

  int m_iHeroSkillTypeID = 0;
};

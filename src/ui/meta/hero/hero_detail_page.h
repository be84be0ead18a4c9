// The hero who leads the troop: portrait, figure, experience, the list of skills, and the magic force that is still
// free for them. It is built anew when another hero takes over.
#pragma once

#include "ui/framework/widgets/tab.h"
#include "ui/meta/hero/hero_selector.h"
#include "ui/meta/hero/hero_skill_page.h"

class RD_Avatar_UIModel;
class UI_Sys_Hero;

class UI_Page_Hero_HeroDetail : public UI_Base {
public:
  void Init(UI_Sys_Hero& kUISys);
  void Show();  // the screen plays its entrance
  void Hide();
  float PlayAnimation(AnimationName eAnimationName, float fDelay) override;
  void OnBtn_HeroHead();
  void OnSelect_HeroSkillEntry(int iHeroSkillTypeID);
  void frame() override;

  platform::Ref<platform::SceneObject> m_kNode_HeroHead, m_kNode_WorldMagicForce;
  platform::Ref<UI_Emblem> m_kEmblem;
  platform::Ref<platform::Picture> m_kImageFill_HeroEXP;
  platform::Ref<platform::Label> m_kText_WorldMagicForce;
  platform::Ref<UI_TabGroup> m_kTabGroup_HeroSkillList;
  platform::Ref<UI_Com_Hero_HeroSelector> m_kCom_HeroSelector;
  platform::Ref<platform::WidgetRect> m_kNode_AvatarRoot;
  platform::Ref<RD_Avatar_UIModel> m_kAvatar;
  BOOST_DESCRIBE_CLASS(UI_Page_Hero_HeroDetail, (UI_Base),
                       (m_kNode_HeroHead, m_kNode_WorldMagicForce, m_kEmblem, m_kImageFill_HeroEXP,
                        m_kText_WorldMagicForce, m_kTabGroup_HeroSkillList, m_kCom_HeroSelector, m_kNode_AvatarRoot,
                        m_kAvatar, OnBtn_HeroHead),
                       (), ())

private:
  void _refreshUI();
  void _refreshSkills(const CF_HeroConfig::DataEntry& kHero);
  void _refreshMagicForce();
  void _clearUI();
  void _slideModel(float fFromX, float fToX, float fDelay);
  float _playCells(AnimationName eAnimationName, float fDelay);

  platform::Ref<UI_Sys_Hero> m_kUISys;
  UI_PooledCells<UI_Com_Hero_HeroSkillEntry> m_kCom_HeroSkillList;
  UI_Watch m_kWatch;
};

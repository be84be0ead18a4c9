// The fighting hero's panel: magic energy, and an entry for each skill. A tap on a ready skill has the selector wait
// for its place and opens the executor. The panel stays away until a tutorial has opened it.
#pragma once

#include "core/shared/semaphore.h"
#include "core/shared/time_manager.h"
#include "platform/motion/ease.h"
#include "playerdata/records/asset_hero.h"
#include "ui/framework/ui_base.h"

namespace platform {
class Canvas;
class Emitter;
class Label;
class Picture;
class PushButton;
class WidgetRect;
}  // namespace platform

// Shows the state that the hero-skill manager keeps in the skill's record.
class UI_Com_FightHero_SkillEntry : public UI_Base {
public:
  void SetData(std::shared_ptr<LC_Asset_Hero::HeroSkillEntry> kHeroSkillEntry);  // none hides it
  void OnBtn_Skill();
  void OnBtn_LongPress();  // tells what the skill does
  void frame() override;

  platform::Ref<platform::WidgetRect> m_kUINode;
  platform::Ref<platform::Picture> m_kImage_SkillIcon;
  platform::Ref<platform::SceneObject> m_kNode_SkillCD, m_kNode_SkillNeedMagic;
  platform::Ref<platform::Label> m_kText_SkillCD;
  platform::Ref<platform::PushButton> m_kBtn_Skill;
  platform::Ref<platform::Emitter> m_kNativeGfx_WaitKeeperSkill;

private:
  void _setSkillState(LC_Asset_Hero::SkillState eState);

  std::shared_ptr<LC_Asset_Hero::HeroSkillEntry> m_kHeroSkillEntry;
  LC_Asset_Hero::SkillState m_eUISkillState = LC_Asset_Hero::SS_IDLE;
  UT_Timer m_kTimer_Update;

  BOOST_DESCRIBE_CLASS(UI_Com_FightHero_SkillEntry, (UI_Base),
                       (m_kUINode, m_kImage_SkillIcon, m_kNode_SkillCD, m_kNode_SkillNeedMagic, m_kText_SkillCD,
                        m_kBtn_Skill, m_kNativeGfx_WaitKeeperSkill, OnBtn_Skill, OnBtn_LongPress),
                       (), ())
};

class UI_Sys_FightHero : public UI_Base {
public:
  void OnShow() override;
  float PlayAnimation(AnimationName eAnimationName, float fDelay) override;
  void frame() override;

  platform::Ref<platform::Canvas> m_kCanvas;
  platform::Ref<platform::WidgetRect> m_kUINode;
  platform::Ref<platform::Picture> m_kFill_Magic, m_kImage_HeroIcon;
  platform::Ref<platform::Label> m_kText_Magic, m_kText_Decoration;
  std::vector<platform::Ref<UI_Com_FightHero_SkillEntry>> m_kComs_SkillEntry;
  platform::Ref<platform::Emitter> m_kNativeGfx_ShowSystem;
  platform::Ref<platform::Emitter> m_kNativeGfx_CostMP, m_kNativeGfx_AddMP, m_kNativeGfx_IgnoreCostMP;

private:
  void _tidyUp() override;
  void _showSkills(const LC_Asset_Hero::HeroEntry& kHero);
  void _refreshUI();
  void _slide(float fFromX, float fToX, platform::Ease eEase);

  UT_Timer m_kTimer_Update;
  LC_Semaphore m_kSemaphore_Keeper_CostMP, m_kSemaphore_Keeper_AddMP, m_kSemaphore_Keeper_IgnoreCostMP;

  BOOST_DESCRIBE_CLASS(UI_Sys_FightHero, (UI_Base),
                       (m_kCanvas, m_kUINode, m_kFill_Magic, m_kImage_HeroIcon, m_kText_Magic, m_kText_Decoration,
                        m_kComs_SkillEntry, m_kNativeGfx_ShowSystem, m_kNativeGfx_CostMP, m_kNativeGfx_AddMP,
                        m_kNativeGfx_IgnoreCostMP),
                       (), ())
};

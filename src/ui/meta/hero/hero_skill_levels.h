// The ladder of a skill's levels: a slot for each, lines between them, and the bubble in which a level is read and
// bought. Levels are bought in order, each by a hero of at least that level, with magic force that is still free.
#pragma once

#include "platform/motion/emitter.h"
#include "platform/widgets/controls.h"
#include "ui/framework/watch.h"
#include "ui/framework/widgets/tooltip.h"

class UI_Com_Hero_HeroSkillLevelLine : public UI_Base {
public:
  void SetData(bool bActive);

  platform::Ref<platform::Picture> m_kImage_LineFill;
  BOOST_DESCRIBE_CLASS(UI_Com_Hero_HeroSkillLevelLine, (UI_Base), (m_kImage_LineFill), (), ())
};

class UI_Com_Hero_HeroSkillLevelSlot : public UI_Watching {
public:
  enum SlotStateType : int { SST_NONE, SST_ACTIVE, SST_CANLEVELUP, SST_NEEDMAGICFORCE, SST_LOCK };

  void SetData(int iHeroSkillTypeID, int iHeroSkillLevel);
  SlotStateType State() const { return m_eSlotStateType; }
  void OnBtn_Select();

  platform::Ref<platform::Picture> m_kImage_BackGround;
  platform::Ref<platform::Label> m_kText_Level, m_kText_CostMagicForce;
  platform::Ref<platform::SceneObject> m_kNode_CostMagicForce, m_kImage_LevelLock, m_kImage_UnActiveCover;
  platform::Ref<platform::Emitter> m_kNativeGfx_LevelUp;
  BOOST_DESCRIBE_CLASS(UI_Com_Hero_HeroSkillLevelSlot, (UI_Watching),
                       (m_kImage_BackGround, m_kText_Level, m_kText_CostMagicForce, m_kNode_CostMagicForce,
                        m_kImage_LevelLock, m_kImage_UnActiveCover, m_kNativeGfx_LevelUp, OnBtn_Select),
                       (), ())

private:
  void _refreshUI(bool bPlayAnim);
  void _refreshUI() override { _refreshUI(/*bPlayAnim*/ true); }
  SlotStateType _computeState(int iSkillLevel) const;
  void _setSlotStateType(SlotStateType eState);

  int m_iHeroSkillTypeID = 0, m_iHeroSkillLevel = 0;
  int m_iLevelUpCost = 0;
  SlotStateType m_eSlotStateType = SST_NONE;
};

class UI_Com_Tooltip_HeroSkillLevelUp : public UI_Com_TooltipBase {
public:
  void Init(platform::Vec3 kPosition, int iHeroTypeID, int iHeroSkillTypeID, int iHeroSkillLevel, bool bCanLevelUp);
  void OnBtn_HeroSkillLevelUp();

  platform::Ref<platform::Label> m_kText_SkillLevelDescript;
  platform::Ref<platform::PushButton> m_kBtn_SkillLevelUp;
  BOOST_DESCRIBE_CLASS(UI_Com_Tooltip_HeroSkillLevelUp, (UI_Com_TooltipBase),
                       (m_kText_SkillLevelDescript, m_kBtn_SkillLevelUp, OnBtn_HeroSkillLevelUp), (), ())

private:
  int m_iHeroTypeID = 0, m_iHeroSkillTypeID = 0, m_iHeroSkillLevel = 0;
};

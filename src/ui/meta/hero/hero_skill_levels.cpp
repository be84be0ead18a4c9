/*
 * Shows the levels of a hero's skill as slots and lets the player buy the next one from a bubble.
 * A slot derives its state from the skill's level, the hero's level and the free magic force, and
 * colours itself by it. Pressing a slot opens the bubble with that state boiled down to one yes or
 * no; the bubble's button sends the level-up command and closes it. Both look up the same config
 * row by skill and level.
 */
#include "ui/meta/hero/hero_skill_levels.h"

#include "core/debug/debug.h"
#include "platform/ground/description/class_registration.h"
#include "playerdata/commands/logic_command.h"
#include "ui/framework/color_platte.h"
#include "ui/framework/sfx_helper.h"
#include "ui/framework/ui_helper.h"
#include "ui/meta/hero/leading_hero.h"

using namespace platform;
using Slot = UI_Com_Hero_HeroSkillLevelSlot;

PLATFORM_CLASS(UI_Com_Hero_HeroSkillLevelLine)
PLATFORM_CLASS(UI_Com_Hero_HeroSkillLevelSlot)
PLATFORM_CLASS(UI_Com_Tooltip_HeroSkillLevelUp)

namespace {

Color BackOf(Slot::SlotStateType eState, int iLevel) {
  switch (eState) {
    case Slot::SST_NONE: return {0, 0, 0, 1};
    case Slot::SST_ACTIVE: return UT_ColorPlatte::Instance()->GetRankColor(iLevel);
    case Slot::SST_CANLEVELUP: return {0.7f, 0.7f, 0.7f, 1};
    // Locked slots and those short of magic force share this grey; the lock, the cover and the
    // cost tell them apart.
    default: return {0.5f, 0.5f, 0.5f, 1};
  }
}

// A table cell writes a line break as a backslash and an n.
std::string WithLineBreaks(std::string_view kText) {
  std::string kLines;
  for (const char cLetter : kText) {
    // The backslash has already been copied when the n arrives, so it is overwritten by the break
    // and the n is dropped. An n after any other letter is kept.
    if (cLetter == 'n' && kLines.ends_with('\\')) kLines.back() = '\n';
    else kLines += cLetter;
  }
  return kLines;
}

}  // namespace

void UI_Com_Hero_HeroSkillLevelLine::SetData(bool bActive) { UI_Helper::SetActive(m_kImage_LineFill, bActive); }

// ---- A slot

void Slot::SetData(int iHeroSkillTypeID, int iHeroSkillLevel) {
  m_iHeroSkillTypeID = iHeroSkillTypeID;
  m_iHeroSkillLevel = iHeroSkillLevel;
  // Stopped before the checks, so a slot that is filled anew but fails one of them no longer
  // follows its former skill.
  m_kWatch.Stop();
  if (!LeadingHero::Entry()) return;
  const auto* kLevel = FindHeroSkill(iHeroSkillTypeID, iHeroSkillLevel);
  if (!kLevel) return GS_Debug::LogError("Can't find Hero Skill Config");

  m_iLevelUpCost = kLevel->_iLevelUpCost;
  m_kText_Level->text = std::to_string(iHeroSkillLevel);
  m_kText_CostMagicForce->text = std::to_string(m_iLevelUpCost);
  LeadingHero::WatchSkills(m_kWatch, 0.1f);
  m_kNativeGfx_LevelUp->stop();
  // A level owned from the start must not look newly bought, so the first drawing plays no effect.
  _refreshUI(/*bPlayAnim*/ false);
}

void Slot::_refreshUI(bool bPlayAnim) {
  if (!LeadingHero::Entry()) return;
  const std::optional<int> iSkillLevel = LeadingHero::SkillLevel(m_iHeroSkillTypeID);
  if (!iSkillLevel) return GS_Debug::LogError("Can't find Hero Skill Entry");
  const SlotStateType eState = _computeState(*iSkillLevel);
  // Compares with the state from the last drawing, so this must run before _setSlotStateType
  // overwrites it. An already active slot does not play again.
  if (bPlayAnim && eState == SST_ACTIVE && m_eSlotStateType != SST_ACTIVE) m_kNativeGfx_LevelUp->play();
  _setSlotStateType(eState);
}

Slot::SlotStateType Slot::_computeState(int iSkillLevel) const {
  if (m_iHeroSkillLevel <= iSkillLevel) return SST_ACTIVE;
  // With the skill at 3 and the hero at 5, slot 3 is active, slot 4 can be bought and slot 5 is
  // locked, as levels go one by one. With the hero at 3, slot 4 is locked too. Entry() is read
  // unchecked here; _refreshUI has tested it.
  if (m_iHeroSkillLevel > iSkillLevel + 1 || m_iHeroSkillLevel > LeadingHero::Entry()->m_iHeroLevel) return SST_LOCK;
  // Force equal to the cost is enough: 5 free for a cost of 5 allows the purchase.
  return LeadingHero::FreeMagicForce() < m_iLevelUpCost ? SST_NEEDMAGICFORCE : SST_CANLEVELUP;
}

void Slot::_setSlotStateType(SlotStateType eState) {
  m_eSlotStateType = eState;
  m_kImage_BackGround->color = BackOf(eState, m_iHeroSkillLevel);
  m_kText_CostMagicForce->color =
    eState == SST_NEEDMAGICFORCE ? UT_ColorPlatte::Instance()->Color_Common_LightRed : Color{};
  // The cost shows for the next level within reach, affordable or not; active and locked slots
  // hide it.
  UI_Helper::SetActive(m_kNode_CostMagicForce, eState == SST_CANLEVELUP || eState == SST_NEEDMAGICFORCE);
  UI_Helper::SetActive(m_kImage_LevelLock, eState == SST_LOCK);
  UI_Helper::SetActive(m_kImage_UnActiveCover, eState == SST_LOCK);
}

void Slot::OnBtn_Select() {
  UI_SFXHelper::PlaySFXEffect(UI_SFXHelper::SET_UI_BUTTON_CLICK_3);
  // The permission is the slot's state at the press, and the bubble does not work it out again.
  UI_Helper::ShowToolTip_HeroSkillLevelUp(object().worldPosition(), LeadingHero::TypeID(), m_iHeroSkillTypeID,
                                          m_iHeroSkillLevel, m_eSlotStateType == SST_CANLEVELUP);
}

// ---- The bubble

void UI_Helper::ShowToolTip_HeroSkillLevelUp(Vec3 kPosition, int iHeroTypeID, int iHeroSkillTypeID, int iHeroSkillLevel,
                                             bool bCanLevelUp) {
  OpenToolTip<UI_Com_Tooltip_HeroSkillLevelUp>("UI_Com_Tooltip_HeroSkillLevelUp", kPosition, iHeroTypeID,
                                               iHeroSkillTypeID, iHeroSkillLevel, bCanLevelUp);
}

void UI_Com_Tooltip_HeroSkillLevelUp::Init(Vec3 kPosition, int iHeroTypeID, int iHeroSkillTypeID, int iHeroSkillLevel,
                                           bool bCanLevelUp) {
  UI_Com_TooltipBase::Init(kPosition);
  // Hero, skill and level are kept from the opening, so the command refers to what the bubble
  // showed even if the leader changes meanwhile.
  m_iHeroTypeID = iHeroTypeID;
  m_iHeroSkillTypeID = iHeroSkillTypeID;
  m_iHeroSkillLevel = iHeroSkillLevel;
  const auto* kLevel = FindHeroSkill(iHeroSkillTypeID, iHeroSkillLevel);
  if (!kLevel) GS_Debug::LogError("Can't find hero skill config ", iHeroSkillTypeID, " ", iHeroSkillLevel);
  m_kText_SkillLevelDescript->text = kLevel ? WithLineBreaks(kLevel->_kDescript) : "";
  // Without a config row the text is empty and the button hidden, whatever the slot allowed.
  UI_Helper::SetActive(m_kBtn_SkillLevelUp, kLevel && bCanLevelUp);
}

void UI_Com_Tooltip_HeroSkillLevelUp::OnBtn_HeroSkillLevelUp() {
  UI_SFXHelper::PlaySFXEffect(UI_SFXHelper::SET_UI_BUTTON_CLICK_3);
  LC_LogicCommand::Command_HeroSkillLevelUp(m_iHeroTypeID, m_iHeroSkillTypeID, m_iHeroSkillLevel);
  PlayAnimation(AnimationName::UI_HIDE, 0);
}

/*
 * Shows the skills of the leading hero, as a cell in a list and as a page of details. SetData
 * stores the skill's id, starts the watch on the hero's entry and draws once. Each later refresh
 * reads the level afresh from the record and takes the matching config rows, so no level is kept
 * here. A tap on a cell goes to the hero screen with the skill's id; a reset is sent as a command
 * from the callback given to a dialog.
 */
#include "ui/meta/hero/hero_skill_page.h"

#include "core/debug/debug.h"
#include "platform/ground/description/class_registration.h"
#include "playerdata/commands/logic_command.h"
#include "playerdata/messages/message_manager.h"
#include "ui/framework/color_platte.h"
#include "ui/framework/screen_motions.h"
#include "ui/meta/hero/hero_detail_page.h"
#include "ui/meta/hero/leading_hero.h"

using namespace platform;

PLATFORM_CLASS(UI_Com_Hero_HeroSkillEntry)
PLATFORM_CLASS(UI_Page_Hero_SkillDetail)

namespace {

constexpr UI_CellPop CELL_POP{PopKind::Upright, 0.3f, UI_SFXHelper::SET_UI_NOTE_SHOW_1};
constexpr UI_CellPop PAGE_POP{PopKind::Upright, 0.3f};
constexpr float ADDED_SECONDS = 0.1f, POLL_SECONDS = 0.2f;
constexpr int BASE_ROW = 0;

}  // namespace

// ---- A cell of the list

void UI_Com_Hero_HeroSkillEntry::SetData(UI_Page_Hero_HeroDetail& kUISys, int iHeroSkillTypeID) {
  m_kUISys = kUISys;
  m_iHeroSkillTypeID = iHeroSkillTypeID;
  // The cell's object has to carry a UI_Tab, since the result is used unchecked.
  object().find<UI_Tab>()->m_iIdentifyID = iHeroSkillTypeID;
  LeadingHero::WatchSkills(m_kWatch, POLL_SECONDS);
  _refreshUI();
}

void UI_Com_Hero_HeroSkillEntry::_refreshUI() {
  const std::optional<int> iLevel = LeadingHero::SkillLevel(m_iHeroSkillTypeID);
  // No level means no hero, or a hero without this skill; the cell then stays as it was last
  // drawn.
  if (!iLevel) return;
  // Two rows are needed: level 0 gives name and icon, the current level gives cost and cooldown.
  // At level 3 these are rows 0 and 3, at level 0 the same row twice.
  const auto* kBase = FindHeroSkill(m_iHeroSkillTypeID, BASE_ROW);
  const auto* kLevel = FindHeroSkill(m_iHeroSkillTypeID, *iLevel);
  if (!kBase || !kLevel) return GS_Debug::LogError("Can't find hero skill config");
  ShowHeroSkill(*m_kEmblem, *kBase, *iLevel);
  m_kText_MagicCost->text = std::to_string(kLevel->_iCostMagic);
  m_kText_CD->text = std::to_string(kLevel->_iCD) + "s";
}

void UI_Com_Hero_HeroSkillEntry::OnBtn_Select() {
  UI_SFXHelper::PlaySFXEffect(UI_SFXHelper::SET_UI_BUTTON_CLICK_2);
  if (m_kUISys) m_kUISys->OnSelect_HeroSkillEntry(m_iHeroSkillTypeID);
}

float UI_Com_Hero_HeroSkillEntry::PlayAnimation(AnimationName eAnimationName, float fDelay) {
  return CELL_POP.Play(this, eAnimationName, fDelay) ? ADDED_SECONDS : 0;
}

// ---- The page

void UI_Page_Hero_SkillDetail::Show() { UI_Helper::SetActive(m_kUINode, true); }

void UI_Page_Hero_SkillDetail::Hide() {
  // Show does not start the watch again; only SetData does.
  m_kWatch.Stop();
  UI_Helper::SetActive(m_kUINode, false);
}

void UI_Page_Hero_SkillDetail::SetData(int iHeroSkillTypeID) {
  m_iHeroSkillTypeID = iHeroSkillTypeID;
  // Stopped before the lookup, so that a missing row leaves no old watch running against the new
  // id.
  m_kWatch.Stop();
  const auto* kBase = FindHeroSkill(iHeroSkillTypeID, BASE_ROW);
  if (!kBase) return GS_Debug::LogError("Can't find hero skil config");
  LeadingHero::WatchSkills(m_kWatch, POLL_SECONDS);
  m_kText_SkillBaseDescript->text = kBase->_kDescript;
  int iSlotLevel = 0;
  // The slots must be stored in order of level: the first gets 1, the second 2.
  for (const auto& kSlot : m_kComs_HeroSkillLevelSlot) kSlot->SetData(iHeroSkillTypeID, ++iSlotLevel);
  _refreshUI();
}

void UI_Page_Hero_SkillDetail::_refreshUI() {
  const std::optional<int> iLevel = LeadingHero::SkillLevel(m_iHeroSkillTypeID);
  if (!iLevel) return;
  const auto* kLevel = FindHeroSkill(m_iHeroSkillTypeID, *iLevel);
  if (!kLevel) return GS_Debug::LogError("Can't find hero skill entry");
  // SetData found this base row before it started the watch, so it is used unchecked.
  ShowHeroSkill(*m_kEmblem, *FindHeroSkill(m_iHeroSkillTypeID, BASE_ROW), *iLevel);
  m_kEmblem->m_kText_Level->color = UT_ColorPlatte::Instance()->GetRankColor(*iLevel);
  m_kText_SkillCostMagic->text = std::to_string(kLevel->_iCostMagic);
  m_kText_SkillCD->text = std::to_string(kLevel->_iCD);
  // The first line leads to level 2, the next to level 3. At level 3 the first two are lit and the
  // third, which leads to 4, is not.
  int iLeadsTo = 1;
  for (const auto& kLine : m_kComs_HeroSkillLevelLine) kLine->SetData(++iLeadsTo <= *iLevel);
}

void UI_Page_Hero_SkillDetail::OnBtn_ResetHeroSkill() {
  UI_SFXHelper::PlaySFXEffect(UI_SFXHelper::SET_UI_BUTTON_CLICK_1);
  // The dialog may outlast the page, hence the Ref and its test. Hero and skill are read when the
  // callback runs, not when the button is pressed.
  const auto Reset = [kPage = Ref(this)] {
    if (kPage) LC_LogicCommand::Command_HeroSkillLevelReset(LeadingHero::TypeID(), kPage->m_iHeroSkillTypeID);
  };
  LC_MessageManager::Instance()->PushMessage(LC_MessageManager::MT_DIALOG, "Are you sure to reset the skill?", nullptr,
                                             Reset);
}

float UI_Page_Hero_SkillDetail::PlayAnimation(AnimationName eAnimationName, float fDelay) {
  return PAGE_POP.Play(m_kNode_SkillDetail, eAnimationName, fDelay) ? ADDED_SECONDS : 0;
}

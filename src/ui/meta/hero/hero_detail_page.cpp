/*
 * Builds the page of the leading hero from two sources: the owned entry gives level and
 * experience, the config row gives looks and skills. _refreshUI clears the page and rebuilds it,
 * then selects the first skill, which goes through the screen to the skill page. Afterwards frame
 * polls a watch: a new leader causes a full rebuild with entrance, while the magic force text is
 * renewed at every due check. Init must come before Show, since clearing already reaches through
 * m_kUISys.
 */
#include "ui/meta/hero/hero_detail_page.h"

#include "core/tables/cell_text.h"
#include "core/tables/game_data.h"
#include "platform/ground/description/class_registration.h"
#include "playerdata/records/asset_manager.h"
#include "playerdata/rules/hero_rules.h"
#include "ui/framework/shell/interface_model.h"
#include "ui/framework/value_texts.h"
#include "ui/meta/hero/hero_screen.h"
#include "ui/meta/hero/leading_hero.h"

#include <algorithm>

using namespace platform;

PLATFORM_CLASS(UI_Page_Hero_HeroDetail)

namespace {

constexpr UI_CellPop HEAD_ENTRANCE{PopKind::Upright, 0.5f, UI_SFXHelper::SET_UI_PAGE_SHOW_1};
constexpr UI_CellPop HEAD_EXIT{PopKind::Upright, 0.3f};
constexpr UI_CellPop FORCE_POP{PopKind::Upright, 0.5f, UI_SFXHelper::SET_UI_NOTE_SHOW_2};
constexpr float OFF_STAGE_X = -500, SLIDE_SECONDS = 0.5f;

// All experience so far, against what the next level asks for.
float ExperienceFill(const LC_Asset_Hero::HeroEntry& kHero) {
  // Below the top level the bar measures against the next level's demand. At the top there is no
  // next level, so the cap keeps the lookup on the last one.
  const int iNextLevel = std::min(kHero.m_iHeroLevel + 1, LC_Helper::HERO_MAX_LEVEL);
  return FillOf(kHero.m_uiHeroEXP, LC_Helper::GetHeroLevelMaxEXP(kHero.m_iHeroTypeID, iNextLevel));
}

}  // namespace

void UI_Page_Hero_HeroDetail::Init(UI_Sys_Hero& kUISys) { m_kUISys = kUISys; }

void UI_Page_Hero_HeroDetail::Show() {
  m_kWatch.Start(0.1f).Add(LC_SemaphoreManager::ST_ASSET_HERO_CHANGE_FIGHTHERO);
  _refreshUI();
}

void UI_Page_Hero_HeroDetail::Hide() {
  m_kCom_HeroSelector->Hide();
  _clearUI();
}

void UI_Page_Hero_HeroDetail::frame() {
  if (!m_kWatch.IsDue()) return;
  if (m_kWatch.TakeChanges()) {
    _refreshUI();
    // On a change of leader nobody else plays the entrance, unlike after Show, where the screen
    // does.
    PlayAnimation(AnimationName::UI_SHOW, 0);
  }
  // Runs even without a change of leader, because the watch is set for that one signal and would
  // not report spent force.
  _refreshMagicForce();
}

// ---- Drawing

void UI_Page_Hero_HeroDetail::_refreshUI() {
  // Clearing comes before the checks, so without a leader or a config row the page is left empty
  // and does not keep the previous hero.
  _clearUI();
  const auto* kOwned = LeadingHero::Entry();
  if (!kOwned) return;
  const auto* kHero = Tables().m_kCSVHeroConfig.NeedEntry(kOwned->m_iHeroTypeID, "Can't find Hero Config ");
  if (!kHero) return;

  m_kEmblem->Show(*kHero);
  m_kEmblem->ShowLevel(kOwned->m_iHeroLevel);
  m_kImageFill_HeroEXP->fill = ExperienceFill(*kOwned);
  m_kAvatar->m_kVisibleResName = kHero->_kUIModelRes;
  m_kAvatar->CreateVisibleData(LC_Helper::FT_FRIEND_LOCAL);
  _slideModel(OFF_STAGE_X, 0, 0);
  _refreshSkills(*kHero);
  _refreshMagicForce();
}

void UI_Page_Hero_HeroDetail::_refreshSkills(const CF_HeroConfig::DataEntry& kHero) {
  std::vector<int> kSkills = UT_Helper::ParseIntList(kHero._kSkillTypeIDs);
  // Ids below 1 are empty places in the table: 3, 0, 7 leaves 3 and 7. They must go before front()
  // is used, or an empty place could be selected.
  std::erase_if(kSkills, [](int iSkillTypeID) { return iSkillTypeID < 1; });
  for (const int iSkillTypeID : kSkills) {
    auto* kCell = m_kCom_HeroSkillList.Take("UI_Com_Hero_HeroSkillEntry", m_kTabGroup_HeroSkillList);
    // If no cell can be had, the page stops here with the cells made so far and selects no skill.
    if (!kCell) return;
    kCell->SetData(*this, iSkillTypeID);
  }
  if (!kSkills.empty()) OnSelect_HeroSkillEntry(kSkills.front());
}

void UI_Page_Hero_HeroDetail::_refreshMagicForce() {
  if (!LeadingHero::Entry()) return;
  const int iTotal = Player().m_kAsset_WorldArea.WorldMagicForce();
  m_kText_WorldMagicForce->text = UI_Text::OutOf(LeadingHero::FreeMagicForce(), iTotal);
}

void UI_Page_Hero_HeroDetail::_clearUI() {
  m_kCom_HeroSkillList.Clear();
  m_kAvatar->DestoryVisibleData();
  m_kUISys->m_kPage_SkillDetail->Hide();
}

// ---- The player

void UI_Page_Hero_HeroDetail::OnBtn_HeroHead() {
  UI_SFXHelper::PlaySFXEffect(UI_SFXHelper::SET_UI_BUTTON_CLICK_1);
  m_kCom_HeroSelector->Show();
}

void UI_Page_Hero_HeroDetail::OnSelect_HeroSkillEntry(int iHeroSkillTypeID) {
  m_kTabGroup_HeroSkillList->SetTabSelect(iHeroSkillTypeID);
  m_kUISys->OnSelect_HeroSkillEntry(iHeroSkillTypeID);
}

// ---- Coming and going

float UI_Page_Hero_HeroDetail::PlayAnimation(AnimationName eAnimationName, float fDelay) {
  if (eAnimationName == AnimationName::UI_SHOW) {
    HEAD_ENTRANCE.Show(m_kNode_HeroHead, fDelay);
    const float fCells = _playCells(eAnimationName, fDelay + 0.3f);
    FORCE_POP.Show(m_kNode_WorldMagicForce, fDelay + 0.3f + fCells);
    // With no delay and cells that add 0.4 seconds, the head starts at 0, the cells at 0.3 and the
    // force at 0.7. The result is 0.5 + 0.4 = 0.9; neither fDelay nor the 0.3 lead is in it.
    return FORCE_POP.m_fLength + fCells;
  }
  if (eAnimationName != AnimationName::UI_HIDE) return 0;
  _slideModel(0, OFF_STAGE_X, fDelay);
  FORCE_POP.Hide(m_kNode_WorldMagicForce, fDelay);
  const float fCells = _playCells(eAnimationName, fDelay + 0.2f);
  HEAD_EXIT.Hide(m_kNode_HeroHead, fDelay + 0.2f + fCells);
  return HEAD_EXIT.m_fLength + fCells;
}

float UI_Page_Hero_HeroDetail::_playCells(AnimationName eAnimationName, float fDelay) {
  float fAdded = 0;
  // Every cell starts after the sum of those before it: three cells that return 0.1 start at 0,
  // 0.1 and 0.2 past fDelay, and the result is 0.3.
  for (const auto& kCell : m_kCom_HeroSkillList) fAdded += kCell->PlayAnimation(eAnimationName, fDelay + fAdded);
  return fAdded;
}

void UI_Page_Hero_HeroDetail::_slideModel(float fFromX, float fToX, float fDelay) {
  // An older slide has to end first, or it would go on moving the same axis against the new one.
  killMotions(*m_kNode_AvatarRoot);
  m_kNode_AvatarRoot->place.x = fFromX;
  placeAxisTo(*m_kNode_AvatarRoot, Axis::X, fToX, SLIDE_SECONDS).delay(fDelay);
}

/*
 * Fills a ring with one entry for every hero in the config table, owned or not, and turns a press
 * into a command to change the leader. Entries are taken from the pool in Show and given back when
 * the ring reports that it has shut.
 */
#include "ui/meta/hero/hero_selector.h"

#include "core/tables/game_data.h"
#include "platform/ground/description/class_registration.h"
#include "playerdata/commands/logic_command.h"
#include "playerdata/records/asset_manager.h"
#include "ui/framework/sfx_helper.h"

using namespace platform;

PLATFORM_CLASS(UI_Com_Hero_HeroSelectorEntry)
PLATFORM_CLASS(UI_Com_Hero_HeroSelector)

void UI_Com_Hero_HeroSelectorEntry::SetData(UI_Com_Hero_HeroSelector& kUISys, int iHeroTypeID) {
  m_kUISys = kUISys;
  m_iHeroTypeID = iHeroTypeID;
  const auto* kHero = Tables().m_kCSVHeroConfig.NeedEntry(iHeroTypeID, "Can 't find hero config ");
  // Without a config row the entry keeps the look it had, as nothing below is drawn.
  if (!kHero) return;

  const auto* kOwned = Player().m_kAsset_Hero.GetHeroEntry(iHeroTypeID);
  // Heroes without an owned entry cannot be pressed, so the command is not sent for them from
  // here.
  m_kBtn_SelectHero->pressable = kOwned != nullptr;
  m_kEmblem->Show(*kHero);
  if (kOwned) return m_kEmblem->ShowLevel(kOwned->m_iHeroLevel);
  m_kEmblem->Conceal();
  m_kEmblem->m_kText_Rank->text = "???";
}

void UI_Com_Hero_HeroSelectorEntry::OnBtn_SelectHero() {
  UI_SFXHelper::PlaySFXEffect(UI_SFXHelper::SET_UI_BUTTON_CLICK_3);
  // Nothing is redrawn here: the hero page watches for a change of leader itself.
  LC_LogicCommand::Command_ChangeFightHero(m_iHeroTypeID);
  if (m_kUISys) m_kUISys->PlayAnimation(AnimationName::UI_HIDE, 0);
}

void UI_Com_Hero_HeroSelector::created() {
  // Waits for the ring to be shut and not for the hide request, so the entries stay visible while
  // it closes.
  m_kRing->onShut.add([this] { m_kCom_HeroEntry.Clear(); });
}

void UI_Com_Hero_HeroSelector::Show() {
  // Showing the ring again before it has shut would otherwise add a second set of heroes.
  m_kCom_HeroEntry.Clear();
  for (const auto& kHero : Tables().m_kCSVHeroConfig) {
    auto* kEntry = m_kCom_HeroEntry.Take("UI_Com_Hero_HeroSelectorEntry", m_kRing->m_kRadialLayout);
    if (!kEntry) break;
    kEntry->SetData(*this, kHero._iID);
  }
  PlayAnimation(AnimationName::UI_SHOW, 0);
}

float UI_Com_Hero_HeroSelector::PlayAnimation(AnimationName eAnimationName, float) {
  if (eAnimationName == AnimationName::UI_SHOW) m_kRing->Open();
  if (eAnimationName == AnimationName::UI_HIDE) m_kRing->Close();
  return 0;
}

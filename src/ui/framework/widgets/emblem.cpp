#include "ui/framework/widgets/emblem.h"

#include "platform/ground/description/class_registration.h"
#include "ui/framework/color_platte.h"
#include "ui/framework/sprite_manager.h"
#include "ui/framework/ui_helper.h"
#include "ui/framework/value_texts.h"

using namespace platform;

PLATFORM_CLASS(UI_Emblem)

namespace {

constexpr Color WHITE{}, GREY{0.5f, 0.5f, 0.5f, 1}, BLACK{0, 0, 0, 1};

SpriteRef Load(std::string_view kAtlas, std::string_view kSprite) {
  return UI_SpriteManager::Instance()->LoadAtlasSprite(kAtlas, kSprite);
}

void Paint(Picture* kImage, SpriteRef kSprite) {
  if (kImage) UI_Helper::SetSprite(*kImage, std::move(kSprite));
}

void Write(Label* kLabel, std::string_view kText) {
  if (kLabel) kLabel->text = kText;
}

}  // namespace

void UI_Emblem::Show(const Subject& kSubject) {
  const UT_ColorPlatte& kColors = *UT_ColorPlatte::Instance();
  const bool bHasRace = kSubject.m_iRace != 0;  // a skill has none
  _tint(kColors.GetRankColor(kSubject.m_iRank), bHasRace ? kColors.GetRaceColor(kSubject.m_iRace) : GREY);
  Paint(m_kImage_Icon, kSubject.m_kIcon);
  if (m_kImage_Icon) m_kImage_Icon->color = WHITE;
  if (m_kImage_RaceIcon) Paint(m_kImage_RaceIcon, UI_Helper::GetRaceFlagIcon(kSubject.m_iRace));
  Write(m_kText_Rank, UI_Helper::GetRomanNum(kSubject.m_iRank));
  Write(m_kText_Name, kSubject.m_kName);
}

void UI_Emblem::Show(const CF_UnitConfig::DataEntry& kUnit) {
  Show({Load("CharIcon", kUnit._kIconPath), kUnit._iRank, kUnit._iRaceType, kUnit._kName});
}

void UI_Emblem::Show(const CF_ItemConfig::DataEntry& kItem) {
  Show({Load("ItemIcon", kItem._kIconPath), kItem._iRank, kItem._iRaceType, kItem._kName});
}

void UI_Emblem::Show(const CF_HeroConfig::DataEntry& kHero) {
  Show({Load("CharIcon", kHero._kIconPath), kHero._iRank, kHero._iRace, kHero._kName});
}

void UI_Emblem::Show(const CF_FormulaConfig::DataEntry& kFormula) {
  const SpriteRef kIcon = UI_Helper::GetVecTypeIcon(kFormula._iFormulaType, kFormula._iID);
  Show({kIcon, kFormula._iFormulaRank, kFormula._iFormulaRaceType, kFormula._kName});
}

void UI_Emblem::ShowLevel(int iLevel) { Write(m_kText_Level, UI_Text::Level(iLevel)); }

void UI_Emblem::Conceal(SpriteRef kPlaceholder) {
  _tint(GREY, GREY);
  Write(m_kText_Name, "???");
  Write(m_kText_Level, "???");
  if (kPlaceholder) Paint(m_kImage_Icon, std::move(kPlaceholder));
  else if (m_kImage_Icon) m_kImage_Icon->color = BLACK;
}

void UI_Emblem::_tint(Color kRank, Color kRace) {
  if (m_kImage_Back) m_kImage_Back->color = (m_bBackByRace ? kRace : kRank).withAlpha(m_fBackAlpha);
  if (m_kImage_RankBack) m_kImage_RankBack->color = kRank;
  if (m_kImage_RaceBack) m_kImage_RaceBack->color = kRace;
}

// The face of a unit, an item or a hero wherever it appears: its picture on a back in the colour of its rank, the
// rank's numeral, the flag of its race, its level and its name. A template has those parts that it wants; copy
// UI/Common/Emblem, or put the component on a cell whose objects bear the fields' names.
//
// The caller finds the row, and says so when there is none.
#pragma once

#include "core/tables/economy_tables.h"
#include "core/tables/unit_tables.h"
#include "platform/widgets/label.h"

#include <string_view>

class UI_Emblem : public platform::Component {
public:
  struct Subject {
    platform::SpriteRef m_kIcon;
    int m_iRank = 0, m_iRace = 0;
    std::string_view m_kName{};
  };
  void Show(const Subject& kSubject);
  void Show(const CF_UnitConfig::DataEntry& kUnit);
  void Show(const CF_ItemConfig::DataEntry& kItem);
  void Show(const CF_HeroConfig::DataEntry& kHero);
  void Show(const CF_FormulaConfig::DataEntry& kFormula);  // what it makes, with the formula's rank, race and name
  void ShowLevel(int iLevel);
  // After Show, for what the player does not know yet: grey backs, "???" for name and level, and a black silhouette
  // unless there is a placeholder for the picture.
  void Conceal(platform::SpriteRef kPlaceholder = nullptr);

  platform::MayBeNone<platform::Picture> m_kImage_Back, m_kImage_Icon;
  platform::MayBeNone<platform::Picture> m_kImage_RankBack, m_kImage_RaceBack, m_kImage_RaceIcon;
  platform::MayBeNone<platform::Label> m_kText_Rank, m_kText_Level, m_kText_Name;
  bool m_bBackByRace = false;  // the back takes the colour of the race
  float m_fBackAlpha = 1;
  BOOST_DESCRIBE_CLASS(UI_Emblem, (platform::Component),
                       (m_kImage_Back, m_kImage_Icon, m_kImage_RankBack, m_kImage_RaceBack, m_kImage_RaceIcon,
                        m_kText_Rank, m_kText_Level, m_kText_Name, m_bBackByRace, m_fBackAlpha),
                       (), ())

private:
  void _tint(platform::Color kRank, platform::Color kRace);
};

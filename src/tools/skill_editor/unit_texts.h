// How the skill editor's pages show unit types and their matches.
#pragma once

#include "core/shared/shared_rules.h"
#include "core/tables/game_data.h"
#include "tools/skill_editor/emulator_process.h"
#include "ui/framework/sprite_manager.h"
#include "ui/framework/value_texts.h"
#include "ui/framework/widgets/emblem.h"

struct InkedText {
  std::string_view m_kText;
  platform::Color8 m_kColor{};

  void ShowOn(platform::Label& kLabel) const {
    kLabel.text = m_kText;
    kLabel.color = platform::toColor(m_kColor);
  }
};

constexpr platform::Color8 COLOR_OF_WAITING{128, 128, 128};

// Only the races of creatures have a colour; all others stand on grey.
inline UI_Emblem::Subject SubjectOf(const CF_UnitConfig::DataEntry& kRow, platform::SpriteRef kIcon) {
  return {std::move(kIcon), kRow._iRank, LC_Helper::IsRace_Creature(kRow._iRaceType) ? kRow._iRaceType : 0};
}

// False for a type without a row, which changes nothing.
inline bool ShowUnitType(UI_Emblem& kEmblem, int iUnitTypeID) {
  const auto* kRow = Tables().m_kCSVUnitConfig.GetEntryPtr(iUnitTypeID);
  if (!kRow) return false;
  kEmblem.Show(SubjectOf(*kRow, UI_SpriteManager::Instance()->LoadAtlasSprite("CharIcon", kRow->_kIconPath)));
  return true;
}

inline std::string SurvivorsText(const LC_SkillEditor_EmulatorProcess::EmulatorResult& kMatch, size_t uiSide) {
  return UI_Text::OutOf(kMatch.m_aiUnitAliveCount[uiSide], kMatch.m_aiUnitSpawnCount[uiSide]);
}

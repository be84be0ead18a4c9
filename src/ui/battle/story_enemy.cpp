/*
 * Looks up one key in an area's enemy text and returns what stands before the first '|': "A|B"
 * gives "A".
 */
#include "ui/battle/story_enemy.h"

#include "core/debug/debug.h"
#include "core/tables/cell_text.h"

std::optional<std::string> ReadStoryEnemyValue(const CF_WorldAreaConfig::DataEntry& kArea, std::string_view kKey) {
  const std::string kValues = UT_Helper::GetStringValueByKey(kArea._kStoryFightEnemyConfig, kKey);
  // Without a '|', find gives npos and substr keeps the whole text.
  if (!kValues.empty()) return kValues.substr(0, kValues.find('|'));
  GS_Debug::LogError("No ", kKey, " for the story enemy of area ", kArea._iID);
  return std::nullopt;
}

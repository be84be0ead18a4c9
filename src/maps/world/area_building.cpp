/*
 * Reads a land's function cell into a type and an ID, and maps the type to the screen that it
 * opens.
 */
#include "maps/world/area_building.h"

#include "core/tables/cell_text.h"
#include "platform/ground/description/description.h"

using namespace LC_Helper;

AreaBuilding AreaBuilding::Parse(std::string_view kWorldAreaFunc) {
  // A cell without a function gives WFT_NONE and ID 0, for which Screen has no answer.
  if (kWorldAreaFunc == INVALID_STRING) return {};
  const std::string kType = UT_Helper::GetStringValueByKey(kWorldAreaFunc, "FuncType");
  // An unknown type name also ends as WFT_NONE, but keeps its ID.
  return {platform::enumValue<WorldAreaFuncType>(kType).value_or(WFT_NONE),
          UT_Math::ParseInt(UT_Helper::GetStringValueByKey(kWorldAreaFunc, "FuncID"))};
}

std::optional<UIType> AreaBuilding::Screen() const {
  switch (m_eFuncType) {
    case WFT_MARKET: return UI_SYSTEM_MARKET;
    case WFT_ADVERTISEMENT: return UI_SYSTEM_ADVERTISEMENT;
    case WFT_RESPAWN: return UI_SYSTEM_RESPAWN;
    case WFT_SECRET_SHOP: return UI_SYSTEM_SECRETSHOP;
    case WFT_MINIGAME_SACRIFICE: return UI_SYSTEM_MINIGAME_SACRIFICE;
    case WFT_MINIGAME_DICE: return UI_SYSTEM_MINIGAME_DICE;
    case WFT_MINIGAME_SLOTMACHINE: return UI_SYSTEM_MINIGAME_SLOTMACHINE;
    case WFT_DUNGEON: return UI_SYSTEM_DUNGEON;
    // Callers must expect types without a screen.
    default: return std::nullopt;
  }
}

/*
 * Turns numbers into the short strings that labels show, with colours written as tags inside the
 * text. The functions keep no state, so each result depends on the arguments alone.
 */
#include "ui/framework/value_texts.h"

#include <algorithm>
#include <cstdio>

using std::to_string;

std::string UI_Text::Level(int iLevel) { return "Lv." + to_string(iLevel); }
std::string UI_Text::OutOf(int64_t iPart, int64_t iWhole) { return to_string(iPart) + "/" + to_string(iWhole); }

std::string UI_Text::Colored(std::string_view kText, platform::Color kColor) {
  const platform::Color8 kBytes = toColor8(kColor);
  // The size counts the closing zero too: 15 characters and 1 make 16. Alpha is dropped.
  char kTag[sizeof "<color=#rrggbb>"];
  std::snprintf(kTag, sizeof kTag, "<color=#%02x%02x%02x>", kBytes.r, kBytes.g, kBytes.b);
  return kTag + std::string(kText) + "</color>";
}

std::string UI_Text::Red(std::string_view kText) { return "<color=red>" + std::string(kText) + "</color>"; }
std::string UI_Text::Green(std::string_view kText) { return "<color=green>" + std::string(kText) + "</color>"; }
std::string UI_Text::RedIf(bool bRed, int64_t iNumber) { return bRed ? Red(to_string(iNumber)) : to_string(iNumber); }

std::string UI_Text::Cost(uint64_t ulCost, uint64_t ulOwned) {
  // Owning exactly the cost is enough: 5 of 5 stays plain, 4 of 5 turns red.
  return ulOwned < ulCost ? Red(to_string(ulCost)) : to_string(ulCost);
}

std::string UI_Text::CostOutOf(uint64_t ulCost, uint64_t ulOwned) {
  return Cost(ulCost, ulOwned) + "/" + to_string(ulOwned);
}

std::string UI_Text::Change(int64_t iChange) {
  const std::string kNumber = to_string(iChange);
  return iChange < 1 ? Red(kNumber) : Green("+" + kNumber);
}

float FillOf(double fPart, double fWhole) {
  // The test comes before the division, so a whole of 0 gives 0. 7 of 4 is cut to 1.
  return fWhole > 0 ? static_cast<float>(std::clamp(fPart / fWhole, 0.0, 1.0)) : 0;
}

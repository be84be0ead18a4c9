// The ways in which all screens write levels, costs, changes and shares.
#pragma once

#include "platform/ground/basics/mathematics.h"

#include <cstdint>
#include <string>
#include <string_view>

namespace UI_Text {

std::string Level(int iLevel);                     // "Lv.3"
std::string OutOf(int64_t iPart, int64_t iWhole);  // "3/6"
std::string Colored(std::string_view kText, platform::Color kColor);
std::string Red(std::string_view kText);                   // in a colour tag
std::string Green(std::string_view kText);                 // likewise
std::string RedIf(bool bRed, int64_t iNumber);             // the bare number otherwise
std::string Cost(uint64_t ulCost, uint64_t ulOwned);       // red when it cannot be paid
std::string CostOutOf(uint64_t ulCost, uint64_t ulOwned);  // "2/5", the cost red when it cannot be paid
std::string Change(int64_t iChange);                       // a green "+3"; a red "-2" or "0"

}  // namespace UI_Text

// How far a bar is filled, 0 to 1. One without a span is empty.
float FillOf(double fPart, double fWhole);

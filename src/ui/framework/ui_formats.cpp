// The texts of the interface's toolbox.
#include "platform/ground/basics/text.h"
#include "ui/framework/ui_helper.h"

using platform::toText;

std::string UI_Helper::GetRomanNum(int iNum) {
  constexpr const char* kNumbers[] = {"I", "II", "III", "IV", "V", "VI", "VII", "VIII", "IX", "X"};
  // The range check guards the index: 4 reads kNumbers[3], "IV", while 0, 11 or a negative number
  // gives "?X?".
  return iNum >= 1 && iNum <= 10 ? kNumbers[iNum - 1] : "?X?";
}

std::string UI_Helper::FormatCashString(uint64_t ullCashCount) {
  constexpr uint64_t ullMillion = 1'000'000;
  // Units are tried from the largest down, because a big amount passes the smaller tests too. The
  // division drops the remainder, so 1'999'999 becomes "1 M".
  if (ullCashCount >= ullMillion * ullMillion) return toText(ullCashCount / (ullMillion * ullMillion)) + " T";
  if (ullCashCount >= ullMillion * 1000) return toText(ullCashCount / (ullMillion * 1000)) + " B";
  if (ullCashCount >= ullMillion) return toText(ullCashCount / ullMillion) + " M";
  return toText(ullCashCount);
}

std::string UI_Helper::FormatTime(uint64_t ulTime, int showFormat, bool showDay, bool showHour, bool showMinus,
                                  bool showSec) {
  const bool bClock = showFormat == 0;
  std::string kText;
  uint64_t t = ulTime;
  // Of a clock, a part that follows another one is set off by ":" and has two digits.
  const auto append = [&](uint64_t ulPart, const char* kLabel, bool bFollows, bool bPadded) {
    if (!bClock) {
      kText += toText(ulPart) + kLabel;
      return;
    }
    if (bFollows && !kText.empty()) kText += ":";
    if (bPadded) kText += "0";
    kText += toText(ulPart);
  };

  // Zero days are left out even when asked for. With showDay false the days stay in t, so 90000
  // seconds give 25 hours.
  if (showDay && t >= 86400) {
    append(t / 86400, " D ", false, false);
    t %= 86400;
  }
  if (showHour) {
    append(t / 3600, " H ", showDay, t < 3600 || (showDay && t < 36000));
    t %= 3600;
  }
  // Take 3725 as a clock without days: 1 hour leaves 125, the 2 minutes are padded because 125 <
  // 600, and the 5 seconds complete "1:02:05".
  if (showMinus) append(t / 60, " M ", showHour, t < 60 || (showHour && t < 600));
  t %= 60;
  if (showSec) {
    if (bClock && showMinus) kText += ":";
    append(t, " S ", false, t < 10);
  }
  return kText;
}

// How a hit on a unit shows: a picture at its middle, a sound, a flash of colour. Each is optional; a corpse gets only
// the sound.
#pragma once

#include "platform/ground/basics/mathematics.h"

#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

class CellValues;
class LC_Actor_Unit;

// One of the names at random; empty when there is none, and for "xx", which is a blank among them.
std::string_view PickName(std::span<const std::string> kNames);

struct HitShow {
  void Read(CellValues& kConfig);
  void PlayOn(const LC_Actor_Unit& kUnit) const;

  std::vector<std::string> m_kGfxResNameList, m_kAudioResNameList;  // one of each is drawn
  std::optional<platform::Color> m_kColor;
};

// A table cell that names sounds between bars, of which one is played at random. "xx" names none, and among others it
// is a chance of silence. It only looks at the cell's text, which must outlive it, as the tables do.
#pragma once

#include "platform/ground/basics/mathematics.h"

#include <string_view>

class SoundCell {
public:
  SoundCell() = default;
  explicit SoundCell(std::string_view kCell) : m_kCell(kCell) {}

  std::string_view Pick() const;  // empty: nothing to play

  // Once and at full volume, unless that sound plays so many times already.
  void Play2D(int iMaxPlayingCount = 1) const;
  void Play3D(platform::Vec3 kPosition, int iMaxPlayingCount = 1) const;

private:
  std::string_view m_kCell;
};

/*
 * Cuts the cell's text at its bars, draws one piece at random and passes it on to be played flat
 * or at a place. Both ways of playing draw anew with each call and stop at an empty pick.
 */
#include "presentation/audio/sound_cell.h"

#include "core/shared/shared_rules.h"
#include "platform/ground/basics/random.h"
#include "presentation/audio/audio_manager.h"
#include "presentation/audio/effect_sound.h"

#include <algorithm>

namespace {
constexpr float FULL_VOLUME = 1;
constexpr int ONCE = 1;
}  // namespace

std::string_view SoundCell::Pick() const {
  // One piece more than there are bars: "a|b|xx" has three. Skipping two takes off "a|" and then
  // "b|"; the "xx" left over becomes an empty view.
  const int iCount = static_cast<int>(std::ranges::count(m_kCell, '|')) + 1;
  std::string_view kRest = m_kCell;
  for (int iSkip = platform::lookRandom().whole(0, iCount); iSkip > 0; --iSkip)
    kRest.remove_prefix(kRest.find('|') + 1);
  const std::string_view kName = kRest.substr(0, kRest.find('|'));
  return kName == LC_Helper::INVALID_STRING ? std::string_view() : kName;
}

void SoundCell::Play2D(int iMaxPlayingCount) const {
  const std::string_view kName = Pick();
  if (!kName.empty()) PlayEffectSound(kName, iMaxPlayingCount);
}

void SoundCell::Play3D(platform::Vec3 kPosition, int iMaxPlayingCount) const {
  const std::string_view kName = Pick();
  if (kName.empty()) return;
  AD_AudioManager::Instance()->Play3D(AD_AudioManager::ACT_SFX, kName, FULL_VOLUME, ONCE, iMaxPlayingCount, nullptr,
                                      kPosition, LC_Helper::MAX_3D_AUDIO_DISTANCE);
}

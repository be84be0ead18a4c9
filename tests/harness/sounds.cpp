/*
 * Counts the voices below the game's main object that are playing a given effect, comparing the
 * loaded sound itself, so "Click" stands for "Sounds/Effects/Click".
 */
#include "harness/sounds.h"

#include "core/main/game_main.h"
#include "platform/ground/objects/scene_object.h"
#include "platform/sound/voice.h"

#include <algorithm>

using namespace platform;

int sounding(std::string_view effect) {
  const auto sound = load<Sound>("Sounds/Effects/" + std::string(effect));
  const auto sounds = [&](const Voice* voice) { return voice->playing() && voice->sound == sound; };
  return static_cast<int>(std::ranges::count_if(GameMain::Instance()->object().findBelow<Voice>(), sounds));
}

// The effects that only show a hit on a unit: a picture at its middle, a sound, a flash of colour. Each is optional; a
// corpse gets only the sound.
#pragma once

#include "battle/skills/effects/skill_effect.h"

#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

// One of the names at random; empty when there is none, and for "xx", which is a blank among them.
std::string_view PickName(std::span<const std::string> kNames);

struct HitShow {
  void Read(CellValues& kConfig);
  void PlayOn(const LC_Actor_Unit& kUnit) const;

  std::vector<std::string> m_kGfxResNameList, m_kAudioResNameList;  // one of each is drawn
  std::optional<platform::Color> m_kColor;
};

// On the source, always with the first picture and the first sound.
class LC_SkillEffect_HitSrc : public LC_SkillEffect_Base {
public:
  void Init(CellValues& kConfig) override;
  void DoEffect(platform::Vec3 kEffectPosition, LC_Actor_Unit* kSrcUnit, LC_Actor_Unit* kDstUnit) override;

private:
  HitShow m_kShow;
};

class LC_SkillEffect_HitDst : public LC_SkillEffect_Base {
public:
  void Init(CellValues& kConfig) override;
  void DoEffect(platform::Vec3 kEffectPosition, LC_Actor_Unit* kSrcUnit, LC_Actor_Unit* kDstUnit) override;

private:
  HitShow m_kShow;
};

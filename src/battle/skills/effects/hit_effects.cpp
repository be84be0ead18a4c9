#include "battle/skills/effects/hit_effects.h"

#include "battle/skills/effects/area_strike.h"
#include "battle/skills/effects/skill_effect.h"
#include "battle/units/actor/actor.h"
#include "battle/units/rules/unit_sight.h"
#include "core/tables/cell_values.h"
#include "platform/ground/basics/random.h"
#include "presentation/audio/sound_cell.h"
#include "presentation/render_helper.h"

using platform::Vec3;

namespace {

constexpr float GFX_LIFE_TIME = 2, FLASH_TIME = 0.4f;
constexpr int MAX_SOUND_COUNT = 3;

void KeepFirst(std::vector<std::string>& kNames) {
  if (kNames.size() > 1) kNames.resize(1);
}

}  // namespace

std::string_view PickName(std::span<const std::string> kNames) {
  if (kNames.empty()) return {};
  const std::string& kName = kNames[platform::lookRandom().whole(0, static_cast<int>(kNames.size()))];
  return kName == LC_Helper::INVALID_STRING ? std::string_view() : kName;
}

void HitShow::Read(CellValues& kConfig) {
  if (kConfig.Has("Gfx")) m_kGfxResNameList = kConfig.Parts("Gfx");
  if (kConfig.Has("Audio")) m_kAudioResNameList = kConfig.Parts("Audio");
  if (!kConfig.Has("Color")) return;
  const Vec3 kColor = UT_Helper::ParseVector3Float(kConfig.Text("Color"));
  m_kColor = {kColor.x, kColor.y, kColor.z, 1};
}

void HitShow::PlayOn(const LC_Actor_Unit& kUnit) const {
  const Vec3 kMiddle = LC_SkillHelper::MiddleOf(kUnit);
  const bool bUnseen = kUnit.Dead() || LC_Helper::IsHiddenByFog(kUnit);
  const std::string_view kGfx = bUnseen ? std::string_view() : PickName(m_kGfxResNameList);
  if (!kGfx.empty() && !RD_Helper::ShowGfxAt(kGfx, kMiddle, GFX_LIFE_TIME)) return;
  SoundCell(PickName(m_kAudioResNameList)).Play3D(kMiddle, MAX_SOUND_COUNT);
  if (m_kColor && !kUnit.Dead()) RD_Helper::PlaySkeletonTintAnim_1Time(kUnit.GetVisibleData(), *m_kColor, FLASH_TIME);
}

// On the source, always with the first picture and the first sound.
class LC_SkillEffect_HitSrc : public LC_SkillEffect_Base {
public:
  void Init(CellValues& kConfig) override {
    m_kShow.Read(kConfig);
    KeepFirst(m_kShow.m_kGfxResNameList);
    KeepFirst(m_kShow.m_kAudioResNameList);
  }

  void DoEffect(Vec3, LC_Actor_Unit* kSrcUnit, LC_Actor_Unit*) override {
    if (kSrcUnit) m_kShow.PlayOn(*kSrcUnit);
  }

private:
  HitShow m_kShow;
};

class LC_SkillEffect_HitDst : public LC_SkillEffect_Base {
public:
  void Init(CellValues& kConfig) override { m_kShow.Read(kConfig); }

  void DoEffect(Vec3, LC_Actor_Unit*, LC_Actor_Unit* kDstUnit) override {
    if (kDstUnit) m_kShow.PlayOn(*kDstUnit);
  }

private:
  HitShow m_kShow;
};

std::span<const SkillEffectKind> HitEffects() {
  static const SkillEffectKind KINDS[] = {SkillEffectKind::Of<LC_SkillEffect_HitSrc>("HitSrc"),
                                          SkillEffectKind::Of<LC_SkillEffect_HitDst>("HitDst")};
  return KINDS;
}

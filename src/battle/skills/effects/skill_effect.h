// One instant thing that a source does to a target at a place: damage, healing, a push, a buff, a summon, or only the
// look and sound of a hit. Each row of the skill-effect table is one object, shared by all who name its id, so it keeps
// nothing from one use to the next. The kinds are in three files beside this one, each of which lists its own.
#pragma once

#include "platform/ground/basics/mathematics.h"

#include <memory>
#include <span>
#include <string_view>

class CellValues;
class LC_Actor_Unit;

class LC_SkillEffect_Base {
public:
  virtual ~LC_SkillEffect_Base() = default;
  virtual void Init(CellValues& /*kSkillEffectConfig*/) {}
  // Either unit may be none.
  virtual void DoEffect(platform::Vec3 /*kEffectPosition*/, LC_Actor_Unit* /*kSrcUnit*/, LC_Actor_Unit* /*kDstUnit*/) {}

  int m_iSkillEffectID = 0;

protected:
  static bool TakeCorpse(LC_Actor_Unit* kUnit);  // deletes it; false for the living, and when another was quicker
};

// The name by which the table calls a kind.
struct SkillEffectKind {
  template<class Effect> static SkillEffectKind Of(std::string_view kName) {
    return {kName, [] { return std::unique_ptr<LC_SkillEffect_Base>(new Effect); }};
  }
  std::string_view m_kName;
  std::unique_ptr<LC_SkillEffect_Base> (*m_kMake)();
};
std::span<const SkillEffectKind> HitEffects();
std::span<const SkillEffectKind> SummonEffects();
std::span<const SkillEffectKind> UnitEffects();

#include "battle/skills/effects/skill_effect_manager.h"

#include "battle/skills/effects/hit_effects.h"
#include "battle/skills/effects/summon_effects.h"
#include "battle/skills/effects/unit_effects.h"
#include "core/debug/debug.h"
#include "core/helpers/manager.h"
#include "core/tables/cell_values.h"
#include "core/tables/game_data.h"

#include <algorithm>
#include <cctype>

namespace {

template<class Effect> std::unique_ptr<LC_SkillEffect_Base> Make() { return std::make_unique<Effect>(); }

struct EffectKind {
  std::string_view m_kName;
  std::unique_ptr<LC_SkillEffect_Base> (*m_kMake)();
};

constexpr EffectKind EFFECT_KINDS[] = {{"DamageOnce", Make<LC_SkillEffect_DamageOnce>},
                                       {"DamageNoSrc", Make<LC_SkillEffect_DamageNoSrc>},
                                       {"PunchDown", Make<LC_SkillEffect_PunchDown>},
                                       {"PunchBack", Make<LC_SkillEffect_PunchBack>},
                                       {"SummonFromCorpse", Make<LC_SkillEffect_SummonFromCorpse>},
                                       {"SummonDirect", Make<LC_SkillEffect_SummonDirect>},
                                       {"SummonCorpse", Make<LC_SkillEffect_SummonCorpse>},
                                       {"SummonWithHP", Make<LC_SkillEffect_SummonWithHP>},
                                       {"HitSrc", Make<LC_SkillEffect_HitSrc>},
                                       {"HitDst", Make<LC_SkillEffect_HitDst>},
                                       {"RecoverHPFromCorpse", Make<LC_SkillEffect_RecoverHPFromCorpse>},
                                       {"RecoverHPByAttribute", Make<LC_SkillEffect_RecoverHPByAttribute>},
                                       {"RecoverHPDirect", Make<LC_SkillEffect_RecoverHPDirect>},
                                       {"ActiveBuff", Make<LC_SkillEffect_ActiveBuff>},
                                       {"Clone", Make<LC_SkillEfffect_Clone>}};

bool IsSameLetter(unsigned char cOne, unsigned char cOther) { return std::tolower(cOne) == std::tolower(cOther); }

}  // namespace

LC_SkillEffectManager* LC_SkillEffectManager::Instance() { return TheManager<LC_SkillEffectManager>(); }

void LC_SkillEffectManager::Init() {
  m_kSkillEffectMap.clear();
  for (const auto& kRow : Tables().m_kCSVSkillEffectConfig) AddSkillEffect(kRow);
}

platform::Routine LC_SkillEffectManager::InitAsync() {
  constexpr size_t EFFECTS_A_FRAME = 10;
  m_kSkillEffectMap.clear();
  for (const auto& kRow : Tables().m_kCSVSkillEffectConfig)
    if (AddSkillEffect(kRow) && m_kSkillEffectMap.size() % EFFECTS_A_FRAME == 0) co_await platform::endOfFrame();
}

bool LC_SkillEffectManager::AddSkillEffect(const CF_SkillEffectConfig::DataEntry& kRow) {
  std::unique_ptr<LC_SkillEffect_Base> kEffect = _createSkillEffect(kRow._kEffectType);
  if (!kEffect) {
    GS_Debug::LogError("Can't Create SkillEffect ", kRow._kEffectType);
    return false;
  }
  CellValues kConfig(kRow._kEffectConfig);
  kEffect->m_iSkillEffectID = kRow._iID;
  kEffect->Init(kConfig);
  if (!kConfig.Complete()) {
    GS_Debug::LogError("Can't Create SkillEffect ", kRow._iID);
    return false;
  }
  m_kSkillEffectMap[kRow._iID] = std::move(kEffect);
  return true;
}

LC_SkillEffect_Base* LC_SkillEffectManager::FindSkillEffect(int iEffectTypeID) const {
  const auto kFound = m_kSkillEffectMap.find(iEffectTypeID);
  return kFound == m_kSkillEffectMap.end() ? nullptr : kFound->second.get();
}

std::unique_ptr<LC_SkillEffect_Base> LC_SkillEffectManager::_createSkillEffect(std::string_view kEffectType) {
  for (const EffectKind& kKind : EFFECT_KINDS)
    if (std::ranges::equal(kKind.m_kName, kEffectType, IsSameLetter)) return kKind.m_kMake();
  return nullptr;
}

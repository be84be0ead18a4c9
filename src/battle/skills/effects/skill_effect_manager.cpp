#include "battle/skills/effects/skill_effect_manager.h"

#include "core/debug/debug.h"
#include "core/helpers/manager.h"
#include "core/tables/cell_values.h"
#include "core/tables/game_data.h"

#include <algorithm>
#include <cctype>

namespace {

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
  for (const auto kKinds : {HitEffects(), SummonEffects(), UnitEffects()})
    for (const SkillEffectKind& kKind : kKinds)
      if (std::ranges::equal(kKind.m_kName, kEffectType, IsSameLetter)) return kKind.m_kMake();
  return nullptr;
}

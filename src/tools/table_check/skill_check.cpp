/*
 * Walks the unit, hero skill, hero and skill effect tables and collects a line of text for
 * everything they name that cannot be loaded or does not fit. The deepest path starts at a unit:
 * its template gives its skills, each skill its time keys, and each key of a launching skill its
 * projectile, which may name a further one. All tests report through Require, which notes the
 * fault and lets the walk go on, so one run lists many faults. The list and the set of projectiles
 * already seen are shared by the whole run.
 */
#include "tools/table_check/skill_check.h"

#include "battle/skills/projectiles/arcs.h"
#include "battle/skills/projectiles/bullets.h"
#include "battle/skills/projectiles/missile.h"
#include "battle/skills/projectiles/traps.h"
#include "battle/skills/states/melee_skills.h"
#include "battle/skills/states/range_skills.h"
#include "battle/skills/states/self_skills.h"
#include "core/shared/shared_rules.h"
#include "core/tables/cell_values.h"
#include "core/tables/game_data.h"
#include "platform/ground/description/templates.h"
#include "platform/ground/objects/prototype.h"

#include <algorithm>
#include <set>

using namespace platform;
using StateType = LC_StateDefine::StateType;

namespace {

// Also true for classes derived from Kind, since it rests on dynamic_cast.
template<class Kind> bool Is(const Component& kComponent) { return dynamic_cast<const Kind*>(&kComponent); }

// Made for a single run: the faults pile up in the object and are never cleared. It holds the
// tables by reference, so they must outlive it.
class SkillCheck {
public:
  explicit SkillCheck(const LC_DBManager& kTables) : m_kTables(kTables) {}

  std::vector<std::string> Run() {
    for (const auto& kUnit : m_kTables.m_kCSVUnitConfig) CheckUnit(kUnit);
    for (const auto& kSkill : m_kTables.m_kCSVHeroSkillConfig)
      Require(load<TextResource>("LuaScript/" + kSkill._kSkillConfig) != nullptr,
              "hero skill " + std::to_string(kSkill._iID), "there is no script " + kSkill._kSkillConfig);
    for (const auto& kHero : m_kTables.m_kCSVHeroConfig) RequireGfx(kHero._kName, kHero._kSkillCastGfx);
    for (const auto& kEffect : m_kTables.m_kCSVSkillEffectConfig) CheckEffect(kEffect);
    return m_kFaults;
  }

private:
  // Hands the condition back, so that a caller can stop where later tests would need the thing
  // that is missing.
  bool Require(bool bIsSound, const std::string& kPlace, const std::string& kWhat) {
    if (!bIsSound) m_kFaults.push_back(kPlace + ": " + kWhat);
    return bIsSound;
  }

  void RequireGfx(const std::string& kPlace, const std::string& kName) {
    Require(load<ObjectTemplate>("Effects/" + kName) != nullptr, kPlace, "there is no effect \"" + kName + "\"");
  }

  void CheckEffect(const CF_SkillEffectConfig::DataEntry& kEffect) {
    CellValues kValues(kEffect._kEffectConfig);
    // An effect without a Gfx value is sound. Where there is one, it may list several names, and
    // INVALID_STRING among them stands for no effect.
    if (!kValues.Has("Gfx")) return;
    for (const std::string& kName : kValues.Parts("Gfx"))
      if (kName != LC_Helper::INVALID_STRING) RequireGfx("skill effect " + std::to_string(kEffect._iID), kName);
  }

  void CheckUnit(const CF_UnitConfig::DataEntry& kUnit) {
    const ObjectTemplateRef kTemplate = load<ObjectTemplate>("Units/" + kUnit._kResPath);
    // Without a template there are no skills to look at, so this unit ends here with one fault and
    // the next one follows.
    if (!Require(kTemplate != nullptr, kUnit._kResPath, "there is no such template")) return;

    // Each cell has its one skill, and each skill its cell.
    const std::pair<StateType, const std::string&> kCells[] = {
      {LC_StateDefine::ST_SKILL_1, kUnit._kAutoSkillConfig_1},
      {LC_StateDefine::ST_SKILL_2, kUnit._kAutoSkillConfig_2},
      {LC_StateDefine::ST_SKILL_3, kUnit._kAutoSkillConfig_3},
      {LC_StateDefine::ST_SKILL_MANUL_1, kUnit._kManulSkillConfig_1}};
    // Multisets, so that doubles count: cells that promise skills 1 and 2 do not match a template
    // with 1, 1 and 2, though plain sets would call them equal.
    std::multiset<StateType> kPromised, kPresent;
    for (const auto& [eState, kCell] : kCells)
      if (kCell != LC_Helper::INVALID_STRING) kPromised.insert(eState);
    // Skills on switched-off objects count as well; otherwise a cell whose skill starts switched
    // off would be reported.
    for (const LC_Skill_Base* kSkill : kTemplate->root->findBelow<LC_Skill_Base>(/*alsoOff=*/true)) {
      kPresent.insert(kSkill->m_eStateType);
      CheckSkill(kUnit._kResPath + ", " + kSkill->object().name, *kSkill);
    }
    Require(kPromised == kPresent, kUnit._kResPath, "its skills are not those of its cells");
  }

  void CheckSkill(const std::string& kPlace, const LC_Skill_Base& kSkill) {
    // These two kinds need a target unit, which rules them out for the manual state below.
    const bool bFollowsAUnit = Is<LC_Skill_Melee_LockTarget>(kSkill) || Is<LC_Skill_Range_LockTarget>(kSkill);
    if (kSkill.m_eStateType == LC_StateDefine::ST_SKILL_MANUL_1) {
      const bool bIsAimed = kSkill.GetManulPendingType() != LC_Skill_Base::MPT_IMMEDIATE;
      Require(!bFollowsAUnit, kPlace, "the player's requests never hold the unit that it needs");
      // Exactly one of the two must hold: a self skill has to be immediate, and every other manual
      // skill has to be aimed. A self skill that waits for aiming gives true != true, which is a
      // fault.
      Require(bIsAimed != Is<LC_Skill_Self>(kSkill), kPlace, "the player aims all skills but those on the spot");
    }
    Require(!kSkill.m_kConfig_TimeKeyList.empty(), kPlace, "it has no key");
    for (const auto& kKey : kSkill.m_kConfig_TimeKeyList) CheckKey(kPlace, kSkill, kKey);
    // With three keys the valid indices are 0 to 2. std::ssize is signed, so the comparison with
    // the int index has no unsigned side.
    for (const auto& kLoop : kSkill.m_kConfig_TimeKeyLoopControlList)
      Require(kLoop.m_iTimeKeyIndex >= 0 && kLoop.m_iTimeKeyIndex < std::ssize(kSkill.m_kConfig_TimeKeyList), kPlace,
              "a loop control names no key");
  }

  // Effects and filters are tested for every key, the projectile's values only where the skill
  // launches one; a melee key may leave them unset.
  void CheckKey(const std::string& kPlace, const LC_Skill_Base& kSkill, const LC_Skill_Base::TimeKey& kKey) {
    Require(!kKey.m_kEffectIDList.empty() && !kKey.m_kUnitFilterIDList.empty(), kPlace,
            "a key needs effects and filters");
    for (int iID : kKey.m_kEffectIDList)
      Require(m_kTables.m_kCSVSkillEffectConfig.ContainsID(iID), kPlace,
              "there is no skill effect " + std::to_string(iID));
    for (int iID : kKey.m_kUnitFilterIDList)
      Require(m_kTables.m_kCSVUnitFilterConfig.ContainsID(iID), kPlace, "there is no filter " + std::to_string(iID));

    const bool bLaunches = Is<LC_Skill_Range_LockLocation>(kSkill) || Is<LC_Skill_Range_LockTarget>(kSkill) ||
                           Is<LC_Skill_Self_PlaceTrigger>(kSkill);
    if (!bLaunches) return;
    Require(kKey.m_fProjectileScale > 0 && kKey.m_fProjectileLifeTime > 0, kPlace,
            "a projectile needs a scale and a life time");
    CheckProjectile(kPlace, kKey.m_kProjectileResourceName);
  }

  // Tests a projectile and, through a thrower, the one that it leaves behind. A missing projectile
  // is reported for each user that names it, as that test comes before the look into the set.
  void CheckProjectile(const std::string& kUser, const std::string& kName) {
    const ObjectTemplateRef kTemplate = load<ObjectTemplate>("Projectiles/" + kName);
    const LC_Projectile_Base* kProjectile = kTemplate ? kTemplate->root->find<LC_Projectile_Base>() : nullptr;
    if (!Require(kProjectile, kUser, "there is no projectile \"" + kName + "\"")) return;
    // The name goes in before anything is followed, so a shared projectile is examined once, and
    // two that name each other cannot recurse without end.
    if (!m_kCheckedProjectiles.insert(kName).second) return;

    CheckBlastOf<LC_Projectile_FreeBomb, LC_Projectile_TraceBomb, LC_Projectile_Missile, LC_Projectile_ParabolaBomb>(
      kName, *kProjectile);
    if (const auto* kThrower = dynamic_cast<const LC_Projectile_ParabolaTrigger*>(kProjectile)) {
      if (kThrower->m_bShowExplosive) RequireGfx(kName, kThrower->m_kExplosiveGfxResName);
      CheckProjectile(kName, kThrower->m_kTriggerResourceName);
    }
    // Equal times are a fault too: a hit at 0.5 needs a step above 0.5.
    if (const auto* kTrap = dynamic_cast<const LC_Projectile_Trigger*>(kProjectile))
      Require(kTrap->m_fTriggerHitTime < kTrap->m_fTriggerStepTime, kName, "its next strike starts before it has hit");
  }

  // Tries each listed class in turn through the fold below. The lambda is generic because it reads
  // the explosive's name from the bomb's own type; a cast that fails gives null and is passed
  // over.
  template<class... Bombs> void CheckBlastOf(const std::string& kName, const LC_Projectile_Base& kProjectile) {
    const auto check = [&](const auto* kBomb) {
      if (kBomb) RequireGfx(kName, kBomb->m_kExplosiveGfxResName);
    };
    (check(dynamic_cast<const Bombs*>(&kProjectile)), ...);
  }

  const LC_DBManager& m_kTables;
  std::set<std::string> m_kCheckedProjectiles;
  std::vector<std::string> m_kFaults;
};

}  // namespace

std::vector<std::string> CheckSkillContent(const LC_DBManager& kTables) { return SkillCheck(kTables).Run(); }

// The skills as the game's own units have them.
#include "battle/skills/effects/skill_effect_manager.h"
#include "battle/skills/states/skill_base.h"
#include "battle/units/input/unit_selector.h"
#include "core/tables/cell_values.h"
#include "harness/folders.h"
#include "platform/ground/description/class_info.h"
#include "platform/ground/description/templates.h"
#include "platform/ground/objects/prototype.h"
#include "platform/picture/camera.h"
#include "skill_field.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <set>

using namespace platform;
using enum LC_StateDefine::StateType;

namespace {

// One unit uses one skill, between a hurt friend, a corpse and three foes that stand still.
class Trial {
public:
  // The unit type must have a skill for this state, as the result of GetSkill is dereferenced at
  // once.
  Trial(SkillField& field, int type, LC_StateDefine::StateType state, int foeType)
    : m_field(field), m_unit(field.still(type, friends, {})), m_skill(*m_unit.GetSkill(state)) {
    const bool onTheSpot = m_skill.m_fMaxDistance == 0;
    // Units that can walk find the foes 1 beyond their range and have to come closer. The others
    // find them 1 within it. With a range of 5 that is 6 or 4.
    const float x = onTheSpot ? 0.8f : m_skill.m_fMaxDistance + (m_unit.MoveSpeed_Walk() > 0 ? 1 : -1);
    for (float z : {0.0f, 0.45f, -0.45f}) m_foes.push_back(&field.still(foeType, foes, {x, 0, z}, 50000));
    m_comrade = &field.still(militia, friends, {-1, 0, 0});
    m_corpse = &field.still(militia, foes, {0, 0, -3});
    field.settle();
    // A nearly dead comrade and a user at half strength leave room for healing, which would change
    // nothing on units with full hit points.
    m_comrade->SetHP(1);
    m_corpse->SetHP(0);
    m_unit.SetHP(m_unit.HP() / 2);
  }

  // Tried again and again, for some effects come only by chance.
  bool works() {
    // Taken once before all attempts, so a change that comes late from an earlier attempt counts
    // as well.
    const auto before = facts();
    for (int attempt = 0; attempt < 6; ++attempt) {
      // The manual skill goes the way of a player's order, through selection and tap. The others
      // are queued on the unit directly.
      if (m_skill.m_eStateType == ST_SKILL_MANUL_1) orderByHand();
      else m_unit.AddPendingSkill(SkillField::request(m_skill.m_eStateType, targets()));
      bool shows = false, sounds = false;
      // Sight and sound seldom fall into the same frame, so each is remembered once it has
      // occurred within this attempt. The work is done when both have been noticed and the facts
      // differ.
      const auto didItsWork = [&] {
        shows = shows || SkillField::shown("Fx_") + SkillField::shown("Projectile_") > 0;
        sounds = sounds || std::ranges::any_of(skillSounds, sounding);
        return shows && sounds && facts() != before;
      };
      if (m_field.within(8, didItsWork)) return true;
      // A new request makes sense only after the cooldown. If that lasts longer than 30 seconds,
      // the next attempt starts all the same.
      m_field.within(30, [&] { return !m_unit.IsSkillInCD(m_skill.m_eStateType); });
    }
    return false;
  }

private:
  static constexpr std::string_view skillSounds[] = {"UE_Hit_Blade",  "UE_Hit_Magic",   "UE_Hit_Heal",
                                                     "UE_Cast",       "UE_Hit_Poison",  "UE_Hit_Flame",
                                                     "UE_Burst_Fire", "UE_Burst_Magic", "UE_Thud"};

  UnitList targets() const {
    // A skill whose filter allows enemy corpses gets the corpse alone, whatever its pending type
    // is.
    const bool wantsACorpse = std::ranges::count(m_skill.m_kSkillTargetFilterType, LC_UnitFilterMap::FT_ENEMY_CORPSE);
    if (wantsACorpse) return {m_corpse};
    // All three foes for a skill that locks on to all of its targets, otherwise only the one
    // straight ahead.
    return m_skill.GetAIPendingType() == LC_Skill_Base::APT_ALL_LOCKED_TARGET ? m_foes : UnitList{m_foes[0]};
  }

  void orderByHand() {
    LC_UnitSelector& selector = *LC_UnitSelector::Instance();
    // The order goes to every selected unit, so nothing may remain selected from an earlier trial.
    selector.ClearSelectUnits();
    selector.AddSelectUnit(&m_unit);
    selector.OnManulPendingSkillToSelectUnits(m_unit.m_iUnitTypeID, ST_SKILL_MANUL_1);
    // Such a skill starts with the order itself. The others wait for a tap that names the place,
    // which follows one frame later.
    if (m_skill.GetManulPendingType() == LC_Skill_Base::MPT_IMMEDIATE) return;
    m_field.frames(1);
    selector.OnTapGesture(Finger::over({m_foes[0]->Position().x, 0, m_foes[0]->Position().z}));
  }

  // All that a skill can change.
  std::vector<size_t> facts() const {
    std::vector<size_t> all;
    // Each living unit adds two numbers, its hit points and its count of buffs. A death or a
    // summoned unit therefore shows as well, because it changes the length of the list.
    for (const LC_Actor_Unit* unit : SkillField::everybody())
      if (!unit->Dead()) all.insert(all.end(), {static_cast<size_t>(unit->HP()), unit->BuffMap().size()});
    return all;
  }

  SkillField& m_field;
  LC_Actor_Unit& m_unit;
  LC_Skill_Base& m_skill;
  UnitList m_foes;
  LC_Actor_Unit *m_comrade, *m_corpse;
};

TEST(Roster, everyUnitUsesEachOfItsSkillsOnAFittingTarget) {
  SkillField field;
  field.aimCamera({2, 0, 0}, 40);
  // The first entry spells out std::pair so that the type of the list can be deduced. The braces
  // after it take the same type.
  for (const auto& row : Tables().m_kCSVUnitConfig)
    for (const auto& [state, cell] : {std::pair{ST_SKILL_1, row._kAutoSkillConfig_1},
                                      {ST_SKILL_2, row._kAutoSkillConfig_2},
                                      {ST_SKILL_MANUL_1, row._kManulSkillConfig_1}}) {
      if (cell == LC_Helper::INVALID_STRING) continue;
      // Every skill is tried on the ground unit, but on the flyer only if its settings say that it
      // reaches into the air.
      for (const int foeType : {militia, hawk}) {
        if (foeType == hawk && !CellValues(cell).Int("AntiAir")) continue;
        EXPECT_TRUE(Trial(field, row._iID, state, foeType).works())
          << row._kName << ", " << CellValues(cell).Text("Icon") << " against " << foeType;
        // All trials share one field, so units and projectiles have to go before the next one
        // takes its first snapshot.
        SkillField::units().DestroyAllUnit();
        LC_ProjectileManager::Instance()->DestroyAllProjectile();
        field.frames(3, 1);  // what was shown and heard is over
      }
    }
}

TEST(Roster, aBoulderClearsAHump) {
  // The hump lies across the line of fire, between the cannon at 0 and the foe at 4, so a flat
  // shot would run into it.
  SkillField field({.scenery = R"(<object name="Hump" layer="8" position="1.2 0.2 0" scale="0.6 0.4 4">
                                    <Collider shape="Box"/></object>)"});
  field.aimCamera({}, 40);
  LC_Actor_Unit &cannon = field.still(112208, friends, {}), &foe = field.still(militia, foes, {4, 0, 0});
  field.settle();
  cannon.AddPendingSkill(SkillField::request(ST_SKILL_1, {&foe}));
  EXPECT_TRUE(field.within(5, [&] { return SkillField::isHurt(foe); }));
}

TEST(Roster, rocketsMeetAFlyerThatStandsNear) {
  constexpr int rocketMaster = 111208;
  SkillField field;
  // Near targets leave a rocket little way to turn. The range of 4 is there as the easy case.
  for (const float range : {1.5f, 1.8f, 2.1f, 4.0f}) {
    LC_Actor_Unit &master = field.still(rocketMaster, friends, {}), &flyer = field.still(hawk, foes, {range, 0, 0});
    field.settle();
    master.AddPendingSkill(SkillField::request(ST_SKILL_1, {&flyer}));
    EXPECT_TRUE(field.within(4, [&] { return SkillField::isHurt(flyer); })) << range;
    SkillField::units().DestroyAllUnit();
    field.frames(20, 1);  // the cooldown of the pooled master runs out
  }
}

TEST(Roster, aBearGrowsItsBarkAlsoAgainstFlyers) {
  constexpr int mossBear = 114104, bark = 500104;
  SkillField field;
  // Nobody orders the skill: the bear must choose it by itself, with only a flyer to fight.
  const LC_Actor_Unit& bear = field.spawnEnemy(mossBear);
  field.still(hawk, friends, {2, 0, 0});
  EXPECT_TRUE(field.within(10, [&] { return bear.GetBuff(bark) != nullptr; }));
}

TEST(Roster, aUnicornHealsAlsoWhileOnlyFlyersAttack) {
  constexpr int unicorn = 116104;
  SkillField field;
  field.spawnEnemy(unicorn);
  // The sides are swapped here. The unicorn and its comrade are the enemies, and the hawk is the
  // only one they could fight.
  LC_Actor_Unit& comrade = field.still(militia, foes, {-1, 0, 0});
  field.still(hawk, friends, {2, 0, 0});
  field.settle();
  // Hurt only after settling. Any rise above 1 then counts as healing.
  comrade.SetHP(1);
  EXPECT_TRUE(field.within(10, [&] { return comrade.HP() > 1; }));
}

// They come with a fifth of their attributes: one of the first rank would do no harm to anybody.
TEST(Roster, nobodyCallsCreaturesOfTheFirstRank) {
  TestRun run({.wholeGame = true});
  LC_DBManager::LoadDBAssetSync();
  for (const auto& effect : Tables().m_kCSVSkillEffectConfig) {
    CellValues settings(effect._kEffectConfig);
    // Only effects that bring in a unit have this setting; the rest are passed over.
    if (!settings.Has("UnitTypeID")) continue;
    EXPECT_GT(Tables().m_kCSVUnitConfig.GetEntryPtr(settings.Int("UnitTypeID"))->_iRank, 1) << effect._iID;
  }
}

TEST(Roster, allTypesFightEachOther) {
  SkillField field({.show = Show::Offscreen});
  field.aimCamera({}, 40);
  field.spawnArmies(field.unitTypes(), 60);
  for (const int second : {4, 7, 11, 16}) {
    field.within(20, [&, began = field.now()] { return field.now() > began + (second == 4 ? 4 : 3); });
    field.look("skills_melee_" + std::to_string(second));
  }
  // The battle goes on after the last picture, so that there is time for losses before the living
  // of both sides are counted.
  field.wait(30);
  EXPECT_LT(field.alive(LC_Helper::FGT_FRIEND) + field.alive(LC_Helper::FGT_ENEMY), 60);
}

// The elements that an effect harms with, be it at once or through its buff.
std::set<std::string> elementsOf(const std::vector<int>& effects) {
  const LC_DBManager& tables = *LC_DBManager::Instance();
  std::set<std::string> elements;
  for (int id : effects) {
    CellValues effect(tables.m_kCSVSkillEffectConfig.GetEntryPtr(id)->_kEffectConfig);
    if (effect.Has("DamageElementType")) elements.insert(effect.Text("DamageElementType"));
    // An effect can harm at once and leave a buff with another element, so both go into the set.
    if (!effect.Has("BuffTypeID")) continue;
    CellValues buff(tables.m_kCSVBuffConfig.GetEntryPtr(effect.Int("BuffTypeID"))->_kParameters);
    if (buff.Has("DamageElementType")) elements.insert(buff.Text("DamageElementType"));
  }
  return elements;
}

// By a buff that reaches beyond its bearer.
bool healsAround(const std::vector<int>& effects) {
  return std::ranges::any_of(effects, [](int id) {
    CellValues effect(Tables().m_kCSVSkillEffectConfig.GetEntryPtr(id)->_kEffectConfig);
    // Effects without a buff cannot heal around. A buff must have the setting and a value above 0,
    // so a radius of 0 counts as healing the bearer alone.
    if (!effect.Has("BuffTypeID")) return false;
    CellValues buff(Tables().m_kCSVBuffConfig.GetEntryPtr(effect.Int("BuffTypeID"))->_kParameters);
    return buff.Has("RecoverRadius") && buff.Float("RecoverRadius") > 0;
  });
}

TEST(Roster, theSketchBookTellsNoElementAndNoNumberOfTargetsThatIsNotTrue) {
  TestRun run({.wholeGame = true});
  LC_DBManager::LoadDBAssetSync();
  for (const auto& row : Tables().m_kCSVUnitConfig) {
    const auto unit = load<ObjectTemplate>("Units/" + row._kResPath);
    for (const LC_Skill_Base* skill : unit->root->findBelow<LC_Skill_Base>(true)) {
      // Only the first time key is compared with the book, so every skill needs at least one.
      const auto& key = skill->m_kConfig_TimeKeyList.front();
      // Picks the column that belongs to the state of the skill. Whatever is not the first or
      // second automatic skill counts as manual.
      CellValues told(skill->m_eStateType == ST_SKILL_1   ? row._kAutoSkillConfig_1
                      : skill->m_eStateType == ST_SKILL_2 ? row._kAutoSkillConfig_2
                                                          : row._kManulSkillConfig_1);
      const std::string element = told.Text("ElementType");
      // Works in one direction: an element that is told must be found among the effects, while
      // "DET_NONE" passes whatever they do.
      EXPECT_TRUE(element == "DET_NONE" || elementsOf(key.m_kEffectIDList).contains(element)) << row._kName;

      const bool strikesAnArea = !key.m_kColliderList.empty();
      // Many can be struck in one blow, or one after another when the time keys repeat.
      const bool strikesMany = skill->m_iMaxEffectUnitCount > 1 || !skill->m_kConfig_TimeKeyLoopControlList.empty();
      const bool reachesMany = (strikesAnArea && strikesMany) || healsAround(key.m_kEffectIDList);
      // Skills with neither an area nor a healing circle are left out. Of the rest, an area
      // limited to one unit without a loop must tell 1, the others 2.
      if (!strikesAnArea && !reachesMany) continue;
      EXPECT_EQ(told.Int("TargetType"), reachesMany ? 2 : 1) << row._kName;
    }
  }
}

TEST(Roster, usesMostKindsOfSkillsEffectsProjectilesAndGuides) {
  TestRun run({.wholeGame = true});
  LC_DBManager::LoadDBAssetSync();
  // Sets, because the same class or kind turns up in many files and should count once.
  std::set<std::string> classes, effectKinds;
  for (const char* folder : {"Units", "Projectiles"})
    for (const auto& file : std::filesystem::directory_iterator(sourceFolder() / "content" / folder)) {
      if (!file.is_regular_file()) continue;
      // The parentheses matter: folder is a plain char pointer, and "/" must first join the string
      // before the two can be added.
      const auto loaded = load<ObjectTemplate>(folder + ("/" + file.path().stem().string()));
      for (const Component* component : loaded->root->findBelow<Component>(true)) {
        classes.emplace(component->classInfo().name);
        if (const auto* skill = dynamic_cast<const LC_Skill_Base*>(component))
          for (const auto& key : skill->m_kConfig_TimeKeyList)
            for (int id : key.m_kEffectIDList)
              effectKinds.insert(Tables().m_kCSVSkillEffectConfig.GetEntryPtr(id)->_kEffectType);
      }
    }
  // Effects used by hero skills are found in this table, so they are added to those of the loaded
  // objects.
  for (const auto& skill : Tables().m_kCSVHeroSkillConfig)
    if (CellValues cell(skill._kSkillLevelConfig); cell.Has("Effect"))
      effectKinds.insert(Tables().m_kCSVSkillEffectConfig.GetEntryPtr(cell.Int("Effect"))->_kEffectType);
  // Counts different class names by how they begin. The three beginnings used for guides exclude
  // each other, so their sum counts no class twice.
  const auto used = [&](std::string_view prefix) {
    return std::ranges::count_if(classes, [&](const std::string& name) { return name.starts_with(prefix); });
  };
  // These are lower limits: new kinds never break the test, but taking too many out of use does.
  EXPECT_GE(used("LC_Skill_"), 11);
  EXPECT_GE(used("LC_Projectile_"), 11);
  EXPECT_GE(used("UT_ProjectileNav_") + used("UT_MissileNav_") + used("UT_Bezier"), 4);
  EXPECT_GE(effectKinds.size(), 13u);
}

}  // namespace

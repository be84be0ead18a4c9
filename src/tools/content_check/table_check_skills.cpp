// Rules on what skills do: effects, buffs, filters, heroes and their skills.
#include "tools/content_check/table_check_row.h"

#include "battle/skills/skill_enums.h"
#include "core/shared/protocol_enums.h"
#include "platform/ground/description/templates.h"
#include "platform/ground/objects/prototype.h"

#include <map>

using namespace LC_Helper;

namespace {

using Rules::aboveZero;
using Rules::wholeAboveZero;

constexpr ValueRule damageType{IsNameOf<LC_SkillHelper::SkillDamageType>, "a kind of damage"};
constexpr ValueRule element{IsNameOf<LC_SkillHelper::SkillDamageElementType>, "an element's name"};
constexpr ValueRule attribute{IsNameOf<UnitAttributeType>, "an attribute's name"};
constexpr ValueRule buffFlag{IsNameOf<LC_SkillHelper::SkillBuffFlag>, "a flag's name"};
constexpr ValueRule shareOrNone{
  [](const TableCheck& all, std::string_view v) { return v == "0" || Rules::share.isSound(all, v); },
  "a share from 0 to 1"};
// Units look at their buffs every 0.3 seconds.
constexpr ValueRule stepTime{
  [](const TableCheck&, std::string_view v) { return IsNumber(v) && UT_Math::ParseFloat(v) >= 0.3f; },
  "a time of 0.3 seconds or more"};
constexpr ValueRule hitEffect{[](const TableCheck& all, std::string_view v) {
                                const auto* effect =
                                  all.tables.m_kCSVSkillEffectConfig.GetEntryPtr(UT_Math::ParseInt(v));
                                return effect && effect->_kEffectType == "HitDst";
                              },
                              "an effect of kind HitDst"};

// Settings by kind.
using Kinds = std::map<std::string, KeyRules, std::less<>>;

const Kinds& EffectKinds() {
  static const KeyRules punchBack{{"MaxMass", aboveZero}, {"PunchForce", aboveZero}};
  static const KeyRules summon{{"UnitTypeID", Rules::creature}, {"UnitLifeTime", aboveZero}};
  static const KeyRules hit{{"Gfx", Rules::text, 0, true},
                            {"Audio", Rules::text, 0, true},
                            {"Color", Rules::threeNumbers, 1, true}};
  static const Kinds kinds{
    {"DamageOnce", {{"DamageType", damageType}, {"DamageElementType", element}, {"DamageRate", aboveZero}}},
    {"DamageNoSrc", {{"DamageValue", Rules::whole}, {"DamagePercent", shareOrNone}}},
    {"PunchDown", {{"MaxMass", aboveZero}, {"PunchForce", aboveZero, 2}}},
    {"PunchBack", punchBack},
    {"SummonFromCorpse", summon},
    {"SummonDirect", summon},
    {"SummonCorpse", summon},
    {"SummonWithHP", {{"HPCost", wholeAboveZero}, {"UnitTypeID", Rules::creature}, {"UnitLifeTime", aboveZero}}},
    {"HitSrc", hit},
    {"HitDst", hit},
    {"RecoverHPFromCorpse", {{"MaxRecoverHP", wholeAboveZero}}},
    {"RecoverHPByAttribute",
     {{"AttributeType", attribute}, {"RecoverEfficientcy", aboveZero}, {"MaxRecoverHP", wholeAboveZero}}},
    {"RecoverHPDirect", {{"RecoverHP", wholeAboveZero}}},
    {"ActiveBuff", {{"BuffTypeID", Rules::buff}, {"Time", aboveZero}, {"Probability", Rules::share}}},
    {"Clone", {{"AttributeRate", wholeAboveZero}, {"UnitLifeTime", aboveZero}}}};
  return kinds;
}

const Kinds& BuffKinds() {
  static const Kinds kinds{{"Dot",
                            {{"DamageType", damageType},
                             {"DamageElementType", element},
                             {"DamageRate", aboveZero},
                             {"DamageStepTime", stepTime},
                             {"SkillEffectID", hitEffect}}},
                           {"RecoverHP",
                            {{"RecoverValue", Rules::whole},
                             {"RecoverPercent", Rules::share},
                             {"RecoverStepTime", stepTime},
                             {"RecoverRadius", aboveZero},
                             {"SkillEffectID", hitEffect}}},
                           {"SetSkillBuffFlag", {{"SkillBuffFlag", buffFlag}}}};
  return kinds;
}

void CheckEffect(RowCheck& row, const CF_SkillEffectConfig::DataEntry& effect) {
  const auto kind = EffectKinds().find(effect._kEffectType);
  if (!row.Require(kind != EffectKinds().end(), &effect._kEffectType, "there is no such kind")) return;
  const KeyValues keys = row.Keys(effect._kEffectConfig, kind->second);
  const auto require = [&](const std::string& key, const std::string& folder, const std::string& end) {
    const auto* names = keys.find(key);
    if (!names) return;
    for (const std::string& name : *names)
      if (!IsEmptyCell(name)) row.RequireFile(folder + name + end, &effect._kEffectConfig);
  };
  require("Gfx", "Effects/", ".xml");
  require("Audio", "Sounds/Effects/", ".ogg");
}

void CheckBuff(RowCheck& row, const CF_BuffConfig::DataEntry& buff) {
  constexpr int firstAttributeKey = 1000000;  // buffs change attributes under their id plus this
  row.Require(buff._iID < firstAttributeKey, &buff._iID, "is not below 1000000");
  row.InRange(buff._iBuffType, BT_POSITIVE, BT_NEGATIVE);
  if (!IsEmptyCell(buff._kIconPath)) row.RequireSprite(buff._kIconPath, "MiscIcon", &buff._kIconPath);
  if (!IsEmptyCell(buff._kGfxConfig)) {
    const auto parts = UT_Helper::ParseStringList(buff._kGfxConfig);
    if (row.Require(parts.size() == 3 && IsWholeNumber(parts[2]), &buff._kGfxConfig,
                    "is not effect|node|whole seconds"))
      row.RequireFile("Effects/" + parts[0] + ".xml", &buff._kGfxConfig);
  }
  if (buff._kProtoType == "ShapeShift") return;
  if (buff._kProtoType == "ChangeAttribute") {
    row.Pairs(buff._kParameters, Rules::unitAttribute, Rules::whole, 2);
    return;
  }
  const auto kind = BuffKinds().find(buff._kProtoType);
  if (row.Require(kind != BuffKinds().end(), &buff._kProtoType, "there is no such kind"))
    row.Keys(buff._kParameters, kind->second);
}

void CheckFilter(RowCheck& row, const CF_UnitFilterConfig::DataEntry& filter) {
  const auto excludesAll = [&](const bool& one, const bool& other) {
    row.Require(!one || !other, &other, "nobody passes this filter");
  };
  excludesAll(filter._bExclude_Self, filter._bExclude_NotSelf);
  excludesAll(filter._bExclude_MoveMode_Ground, filter._bExclude_NotMoveMode_Ground);
  excludesAll(filter._bExclude_MoveMode_Fly, filter._bExclude_NotMoveMode_Fly);
  excludesAll(filter._bExclude_MoveMode_Ground, filter._bExclude_MoveMode_Fly);
  excludesAll(filter._bExclude_NotMoveMode_Ground, filter._bExclude_NotMoveMode_Fly);
  excludesAll(filter._bExclude_Corpse, filter._bExclude_NotCorpse);
  excludesAll(filter._bExclude_Friend, filter._bExclude_NotFriend);
  for (const std::string* races : {&filter._kExclude_RaceTypes, &filter._kExclude_NotRaceTypes})
    if (!IsEmptyCell(*races)) row.Ids(*races, Rules::wholeAboveZero);
  for (const std::string* units : {&filter._kExclude_UnitTypeIDs, &filter._kExclude_NotUnitTypeIDs})
    if (!IsEmptyCell(*units)) row.Ids(*units, Rules::unit);
}

using HeroSkill = CF_HeroSkillConfig::DataEntry;
using SkillLevels = std::map<int, std::map<int, const HeroSkill*>>;  // by skill and level

void CheckHero(RowCheck& row, const CF_HeroConfig::DataEntry& hero, const SkillLevels& skills) {
  row.RequireSprite(hero._kIconPath, "CharIcon", &hero._kIconPath);
  row.Require(platform::load<platform::ObjectTemplate>("Models/" + hero._kUIModelRes) != nullptr, &hero._kUIModelRes,
              "there is no model " + hero._kUIModelRes);
  row.RequireFile("Effects/" + hero._kSkillCastGfx + ".xml", &hero._kSkillCastGfx);
  row.InRange(hero._iRace, URT_CREATURE_HUMAN, URT_CREATURE_FANTANSTIC);
  row.InRange(hero._iRank, 1, 9);

  const std::vector<int> own = row.Ids(hero._kSkillTypeIDs, Rules::wholeAboveZero);
  row.Require(own.size() <= size_t{HERO_MAX_SKILL_COUNT}, &hero._kSkillTypeIDs, "a hero has 1 to 4 skills");
  for (int skill : own)
    row.Require(skills.contains(skill), &hero._kSkillTypeIDs,
                std::to_string(skill) + " is no skill of HeroSkillConfig");

  const std::vector<int> totals = row.Ids(hero._kEXPConfig, Rules::whole);
  bool rises = totals.size() == size_t{HERO_MAX_LEVEL} && totals[0] == 0;
  for (size_t level = 1; level < totals.size(); ++level) rises = rises && totals[level] > totals[level - 1];
  row.Require(rises, &hero._kEXPConfig, "needs ten rising numbers, the first of them 0");
}

// What it shares with another of its levels was checked there.
void CheckHeroSkill(RowCheck& row, const HeroSkill& skill, const HeroSkill* other) {
  row.InRange(skill._iSkillLevel, 0, HERO_MAX_LEVEL);
  row.InRange(skill._iCostMagic, 0, HERO_MAX_MAGIC_ENERGY);
  row.Require(skill._iCD > 0, &skill._iCD, "a cooldown is above 0");
  row.Require(skill._iLevelUpCost >= 0 && (skill._iSkillLevel > 1 || skill._iLevelUpCost == 0), &skill._iLevelUpCost,
              "the first level costs nothing");
  if (!other || other->_kIconPath != skill._kIconPath)
    row.RequireSprite(skill._kIconPath, "SkillIcon", &skill._kIconPath);
  if (!other || other->_kSkillConfig != skill._kSkillConfig)
    row.RequireFile("LuaScript/" + skill._kSkillConfig, &skill._kSkillConfig);
  row.Keys(skill._kSkillLevelConfig, {{"Radius", aboveZero, 1, true},
                                      {"Effect", Rules::skillEffect, 1, true},
                                      {"Buff", Rules::buff, 1, true},
                                      {"UnitTypeID", Rules::unit, 1, true},
                                      {"Count", wholeAboveZero, 1, true},
                                      {"Rank", wholeAboveZero, 1, true},
                                      {"Rate", wholeAboveZero, 1, true},
                                      {"Time", aboveZero, 1, true}});
}

void CheckHeroes(TableCheck& all) {
  const auto& skillTable = all.tables.m_kCSVHeroSkillConfig;
  SkillLevels skills;
  ForEachRow(all, skillTable, [&](RowCheck& row, const HeroSkill& skill) {
    auto& levels = skills[skill._iSkillTypeID];
    CheckHeroSkill(row, skill, levels.empty() ? nullptr : levels.rbegin()->second);
    row.Require(levels.emplace(skill._iSkillLevel, &skill).second, &skill._iSkillLevel, "the level stands twice");
  });
  for (const auto& [skill, levels] : skills)
    RequireLevels(all, skillTable, "skill " + std::to_string(skill), levels, 0, HERO_MAX_LEVEL);
  // A skill that no hero has any more may stay: in a saved game a hero keeps it.
  ForEachRow(all, all.tables.m_kCSVHeroConfig,
             [&](RowCheck& row, const CF_HeroConfig::DataEntry& hero) { CheckHero(row, hero, skills); });
}

}  // namespace

void CheckSkillTables(TableCheck& all) {
  const LC_DBManager& tables = all.tables;
  RequireRows(all, tables.m_kCSVHeroConfig, {10001, 10002});                    // of a new game
  RequireRows(all, tables.m_kCSVBuffConfig, {500001, 500002, 500011, 500012});  // morale
  RequireRows(all, tables.m_kCSVSkillEffectConfig, {20010104});                 // the skill editor's
  ForEachRow(all, tables.m_kCSVSkillEffectConfig, CheckEffect);
  ForEachRow(all, tables.m_kCSVBuffConfig, CheckBuff);
  ForEachRow(all, tables.m_kCSVUnitFilterConfig, CheckFilter);
  CheckHeroes(all);
}

// Rules on units: their bodies, skills, growth and places in the troop.
#include "tools/content_check/table_check_row.h"

#include "battle/skills/skill_enums.h"
#include "battle/skills/states/skill_base.h"
#include "battle/units/actor/actor.h"
#include "battle/units/states/unit_states.h"
#include "core/shared/protocol_enums.h"
#include "core/tables/attribute_kinds.h"
#include "platform/ground/description/templates.h"
#include "platform/ground/objects/prototype.h"
#include "platform/ground/system/files.h"
#include "platform/ground/system/singles.h"

#include <bit>
#include <cstdlib>
#include <map>

using namespace LC_Helper;

namespace {

using Unit = CF_UnitConfig::DataEntry;
using Attributes = CF_UnitAttributeLevelUp::DataEntry;
using Capacity = CF_UnitCapacityLevelUp::DataEntry;

constexpr int firstOtherUnit = 200001;  // creatures have smaller ids: tools and generators count on it
constexpr int startUnits = 11;          // the militia that a new game begins with

bool IsKnownRace(int race) {
  return IsRace_Creature(race) || IsRace_Building(race) || IsRace_Boss(race) || race == URT_OTHER_CREATURE ||
         race == URT_OTHER_BUILDING;
}

void CheckSkillCell(RowCheck& row, const Unit& unit, const std::string& cell, bool isManual) {
  if (IsEmptyCell(cell)) return;
  KeyRules rules{{"CD", Rules::aboveZero},
                 {"Icon", Rules::text},
                 {"AttributeType", {IsNameOf<UnitAttributeType>, "an attribute's name"}},
                 {"ElementType", {IsNameOf<LC_SkillHelper::SkillDamageElementType>, "an element's name"}},
                 {"TargetType", Rules::wholeAboveZero},
                 {"AntiAir", Rules::flag}};
  if (isManual) rules.push_back({"IconBack", Rules::text});
  const KeyValues keys = row.Keys(cell, rules);
  const auto first = [&](const char* key) {
    const auto* values = keys.find(key);
    return values ? values->front() : "";
  };
  for (const char* icon : {"Icon", "IconBack"})
    if (keys.contains(icon)) row.RequireSprite(first(icon), "SkillIcon", &cell);
  const auto type = platform::enumValue<UnitAttributeType>(first("AttributeType"));
  const GrowingAttribute* attack = type ? GrowingAttribute::Find(*type) : nullptr;
  row.Require(attack && attack->IsAttack() && unit.*attack->m_kRatio > 0, &cell, "the unit has no attack of this kind");
}

// What the files of the unit pool hold. Each is read once in a run.
class UnitTemplates {
public:
  struct Facts {
    bool isUnit = false, canBeGrounded = false;
    std::map<LC_StateDefine::StateType, int> skills{};
  };
  Facts Of(const std::string& name) {
    const auto [known, isNew] = m_facts.try_emplace(name);
    if (isNew) known->second = Read("Units/" + name);
    return known->second;
  }

private:
  static Facts Read(const std::string& path) {
    if (!platform::fileExists(platform::packageFolder() + "/" + path + ".xml")) return {};
    const auto file = platform::load<platform::ObjectTemplate>(path);
    if (!file) return {};
    Facts facts{file->root->find<LC_Actor_Unit>() != nullptr, file->root->find<LC_State_UnitCantFly>() != nullptr};
    for (const LC_Skill_Base* skill : file->root->findBelow<LC_Skill_Base>(/*alsoOff=*/true))
      ++facts.skills[skill->m_eStateType];
    return facts;
  }
  std::map<std::string, Facts> m_facts;
};

void CheckTemplate(RowCheck& row, const Unit& unit) {
  const UnitTemplates::Facts facts = platform::single<UnitTemplates>().Of(unit._kResPath);
  if (!row.Require(facts.isUnit, &unit._kResPath, "the unit pool has no unit " + unit._kResPath)) return;
  row.Require(unit._iMoveMode != UMM_AIR || facts.canBeGrounded, &unit._iMoveMode,
              "a flyer's template needs LC_State_UnitCantFly");

  // Each cell has its one skill, and each skill its cell.
  const std::pair<LC_StateDefine::StateType, const std::string&> cells[] = {
    {LC_StateDefine::ST_SKILL_1, unit._kAutoSkillConfig_1},
    {LC_StateDefine::ST_SKILL_2, unit._kAutoSkillConfig_2},
    {LC_StateDefine::ST_SKILL_3, unit._kAutoSkillConfig_3},
    {LC_StateDefine::ST_SKILL_MANUL_1, unit._kManulSkillConfig_1}};
  for (const auto& [state, cell] : cells) {
    const auto found = facts.skills.find(state);
    const int present = found == facts.skills.end() ? 0 : found->second, wanted = IsEmptyCell(cell) ? 0 : 1;
    row.Require(present == wanted, &cell,
                "Units/" + unit._kResPath + ".xml has " + std::to_string(present) + " skills of m_eStateType=\"" +
                  platform::enumText(state) + "\" instead of " + std::to_string(wanted));
  }
}

void CheckSounds(RowCheck& row, const std::string& cell) {
  for (const std::string& name : UT_Helper::ParseStringList(cell))
    if (!IsEmptyCell(name)) row.RequireFile("Sounds/Effects/" + name + ".ogg", &cell);
}

void CheckUnit(RowCheck& row, const Unit& unit) {
  const bool isCreature = IsRace_Creature(unit._iRaceType);
  row.Require(IsKnownRace(unit._iRaceType), &unit._iRaceType, "there is no race " + std::to_string(unit._iRaceType));
  row.Require(isCreature ? unit._iID < firstOtherUnit - 1 : unit._iID >= firstOtherUnit, &unit._iRaceType,
              "creatures have ids below 200000, all others from 200001 up");
  row.InRange(unit._iRank, 1, 9);
  row.Require(unit._iMoveMode == UMM_GROUND || unit._iMoveMode == UMM_AIR, &unit._iMoveMode, "2 walks, 4 flies");
  row.Require(unit._kName.find(',') == std::string::npos, &unit._kName, "a comma breaks the generated tables");
  for (const float* above : {&unit._fMass, &unit._fPrice, &unit._fAttributeSPRation_HP}) row.Above(*above, 0);
  for (const GrowingAttribute& growing : GrowingAttribute::ALL)
    row.Require(unit.*growing.m_kRatio >= 0, &(unit.*growing.m_kRatio), "a ratio is not below 0");
  for (const int* resistance : {&unit._iElementResist_ICE, &unit._iElementResist_FIRE, &unit._iElementResist_THUNDER,
                                &unit._iElementResist_POISON})
    row.InRange(*resistance, 0, 10);
  row.Require(!isCreature || unit._fCorpseRemainTime >= 1, &unit._fCorpseRemainTime,
              "corpse skills would find nothing");
  row.Require(row.Tables().m_kCSVTroopShapeConfig.ContainsID(unit._iTroopShape), &unit._iTroopShape,
              "is no row of TroopShapeConfig");
  row.RequireSprite(unit._kIconPath, "CharIcon", &unit._kIconPath);
  CheckTemplate(row, unit);
  for (const std::string* sounds : {&unit._kMoveAudio, &unit._kSelectAudio, &unit._kTauntAudio, &unit._kDeadAudio})
    CheckSounds(row, *sounds);
  for (const std::string* skill : {&unit._kAutoSkillConfig_1, &unit._kAutoSkillConfig_2, &unit._kAutoSkillConfig_3})
    CheckSkillCell(row, unit, *skill, false);
  CheckSkillCell(row, unit, unit._kManulSkillConfig_1, true);
}

void CheckShape(RowCheck& row, const CF_TroopShapeConfig::DataEntry& shape) {
  constexpr int firstColumn = 0x1111;
  row.InRange(shape._iShapeDec, 1, 0xFFFF);
  row.Require(shape._iShapeDec & firstColumn, &shape._iShapeDec, "no cell lies in the first column");
  row.Require(shape._iSlotCount == std::popcount(static_cast<unsigned>(shape._iShapeDec)), &shape._iSlotCount,
              "is not the number of cells in the mask");
}

// The rows of each unit type by level, with the faults of levels that are missing, too many or out of order.
template<class Table, class Row> std::map<int, std::map<int, const Row*>> CheckLevels(TableCheck& all,
                                                                                      const GameTable<Table>& table,
                                                                                      int Row::* level, int highest) {
  std::map<int, std::map<int, const Row*>> units;
  ForEachRow(all, table, [&](RowCheck& row, const Row& entry) {
    row.Require(IsCreature(all, std::to_string(entry._iUnitTypeID)), &entry._iUnitTypeID,
                "is no creature of UnitConfig");
    row.InRange(entry.*level, 1, highest);
    row.Require(units[entry._iUnitTypeID].emplace(entry.*level, &entry).second, &(entry.*level),
                "the level stands twice");
  });
  for (const Unit& unit : all.tables.m_kCSVUnitConfig) {
    if (!IsRace_Creature(unit._iRaceType)) continue;
    const auto& levels = units[unit._iID];
    const std::string name = "unit " + std::to_string(unit._iID);
    if (levels.empty()) {
      all.Fault(table, name, "is missing: generate_unit_tables makes this table");
      continue;
    }
    RequireLevels(all, table, name, levels, 1, highest);
    for (const auto& [number, present] : levels) {
      const auto before = levels.find(number - 1);
      RowCheck(all, table, present)
        .Require(number == 1 ? present->_iNeedEXP == 0
                             : before == levels.end() || present->_iNeedEXP > before->second->_iNeedEXP,
                 &present->_iNeedEXP, "experience begins with 0 and rises from level to level");
    }
  }
  return units;
}

void CheckGrowth(TableCheck& all) {
  const auto& attributeTable = all.tables.m_kCSVUnitAttributeLevelUp;
  const auto& capacityTable = all.tables.m_kCSVUnitCapacityLevelUp;
  const auto attributes = CheckLevels(all, attributeTable, &Attributes::_iAttributeLevel, UNIT_ATTRIBUTE_MAX_LEVEL);
  const auto capacities = CheckLevels(all, capacityTable, &Capacity::_iCapacityLevel, UNIT_CAPACITY_MAX_LEVEL);

  bool hasWeakCreature = false;
  for (const auto& [unit, levels] : attributes) {
    const auto ceilings = capacities.find(unit);
    if (ceilings == capacities.end()) continue;
    for (const auto& [level, capacityLevel] : {std::pair{1, 1}, {UNIT_ATTRIBUTE_MAX_LEVEL, UNIT_CAPACITY_MAX_LEVEL}}) {
      const auto value = levels.find(level);
      const auto ceiling = ceilings->second.find(capacityLevel);
      if (value == levels.end() || ceiling == ceilings->second.end()) continue;
      RowCheck row(all, attributeTable, value->second);
      for (const GrowingAttribute& growing : GrowingAttribute::ALL)
        row.Require(value->second->*growing.m_kBase <= ceiling->second->*growing.m_kCeil,
                    &(value->second->*growing.m_kBase),
                    "is above the ceiling of capacity level " + std::to_string(capacityLevel));
      hasWeakCreature = hasWeakCreature || (level == 1 && value->second->_iMaxHP_Base <= 100);
    }
  }
  if (!hasWeakCreature) all.Fault(attributeTable, "_iMaxHP_Base", "no creature starts with a health of 1 to 100");

  for (const auto& [unit, levels] : capacities) {
    const Capacity* before = nullptr;
    for (const auto& [level, entry] : levels) {
      RowCheck row(all, capacityTable, entry);
      row.Require(entry->_iUnitCount >= (before ? before->_iUnitCount : 1), &entry->_iUnitCount,
                  "falls with the level");
      for (const GrowingAttribute& growing : GrowingAttribute::ALL)
        row.Require(!before || entry->*growing.m_kCeil >= before->*growing.m_kCeil, &(entry->*growing.m_kCeil),
                    "falls with the level");
      if (unit == RUID_HUMAN_1 && level == 1)
        row.Require(entry->_iUnitCount >= startUnits, &entry->_iUnitCount, "a new game gives 11 of them");
      before = entry;
    }
  }
}

void CheckStandards(TableCheck& all) {
  using Standard = CF_UnitAttributeStandard::DataEntry;
  std::map<std::pair<int, int>, int> seen;
  ForEachRow(all, all.tables.m_kCSVUnitAttributeStandard, [&](RowCheck& row, const Standard& standard) {
    row.Require(++seen[{standard._iRank, standard._iAttributeLevel}] == 1, &standard._iRank,
                "rank and level stand twice");
    for (const GrowingAttribute& growing : GrowingAttribute::ALL)
      row.Require(standard.*growing.m_kStandard > 0, &(standard.*growing.m_kStandard), "strengths are divided by it");
  });
  for (int rank = 1; rank <= 9; ++rank)
    if (!seen.contains({rank, 0}))
      all.Fault(all.tables.m_kCSVUnitAttributeStandard, "rank " + std::to_string(rank) + ", level 0", "is missing");
}

}  // namespace

void CheckUnitTables(TableCheck& all) {
  const LC_DBManager& tables = all.tables;
  RequireRows(all, tables.m_kCSVUnitConfig,
              {RUID_HUMAN_1, RUID_HUMAN_2, RUID_HUMAN_3, RUID_ORC_1, RUID_ORC_2, RUID_UNDEAD_1, RUID_WILD_1,
               RUID_WILD_2, RUID_DEVIL_1, RUID_DEVIL_2, RUID_FANTANSTIC_1, RUID_FANTANSTIC_2, 200001, 200002});
  ForEachRow(all, tables.m_kCSVUnitConfig, CheckUnit);
  ForEachRow(all, tables.m_kCSVTroopShapeConfig, CheckShape);
  CheckStandards(all);
  CheckGrowth(all);
  ForEachRow(all, tables.m_kCSVUnitTalkConfig, [&](RowCheck& row, const CF_UnitTalkConfig::DataEntry& talk) {
    row.Require(IsCreature(all, std::to_string(talk._iID)), &talk._iID, "is no creature of UnitConfig");
    for (const std::string* lines : {&talk._kFriendTalkContent_DayLight, &talk._kFriendTalkContent_DayDark,
                                     &talk._kEnemyTalkContent_DayLight, &talk._kEnemyTalkContent_DayDark})
      for (const std::string& line : UT_Helper::ParseStringList(*lines, ';'))
        row.Require(!line.empty() && !IsEmptyCell(line), lines, "a line is empty");
  });
}

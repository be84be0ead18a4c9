// What the rules of the table check are written with: one row under test, its cells read strictly, faults that find
// their column by the field's address. Only for the sources of the table check.
#pragma once

#include "core/shared/shared_rules.h"
#include "core/tables/cell_text.h"
#include "core/tables/game_data.h"
#include "platform/ground/description/description.h"

#include <map>
#include <string>
#include <string_view>
#include <vector>

using UT_Helper::KeyValues;

struct TableCheck {
  LC_DBManager tables;
  std::map<std::pair<const GameTableBase*, int>, int> lines;  // of the files, by table and row
  std::vector<std::string> faults;
  void Fault(const GameTableBase& table, std::string_view place, const std::string& what);
  void FaultInRow(const GameTableBase& table, int id, std::string_view column, const std::string& what);
};

// What a value inside a packed cell must be, and the words for it.
struct ValueRule {
  bool (*isSound)(const TableCheck&, std::string_view value);
  std::string_view words;
};
struct KeyRule {
  std::string_view name;
  ValueRule rule;
  size_t parts = 1;  // values between bars; 0: any number of them
  bool mayBeMissing = false;
};
using KeyRules = std::vector<KeyRule>;

struct CheckedContent {
  int kind, type, sub, count;
};

class RowCheck {
public:
  RowCheck(TableCheck& all, const GameTableBase& table, const void* row) : m_all(all), m_table(table), m_row(row) {}

  const LC_DBManager& Tables() const { return m_all.tables; }

  // A field is the row's own: its address tells the column.
  bool Require(bool isSound, const void* field, const std::string& what);
  void InRange(const int& field, int least, int most);
  void Above(const float& field, float limit);
  void RequireSprite(const std::string& name, std::string_view atlas, const void* field);
  void RequireFile(const std::string& path, const void* field);  // of the package

  // Packed cells. Whatever does not fit its shape is a fault and left out.
  std::vector<int> Ids(const std::string& field, ValueRule rule);
  std::vector<CheckedContent> Contents(const std::string& field);
  using Pair = std::pair<std::string, std::vector<std::string>>;
  std::vector<Pair> Pairs(const std::string& field, ValueRule key, ValueRule value, size_t parts = 1);  // any keys
  KeyValues Keys(const std::string& field, const KeyRules& rules);                                      // these keys

private:
  std::vector<Pair> Split(const std::string& field);
  void RequireValues(const std::string& field, const Pair& pair, ValueRule rule, size_t parts);
  TableCheck& m_all;
  const GameTableBase& m_table;
  const void* m_row;
};

// Runs a check over every row of a table.
template<class Table, class Check> void ForEachRow(TableCheck& all, const GameTable<Table>& table, Check check) {
  for (const typename Table::DataEntry& row : table) {
    RowCheck rowCheck(all, table, &row);
    check(rowCheck, row);
  }
}

template<class Table> void RequireRows(TableCheck& all, const GameTable<Table>& table, const std::vector<int>& ids) {
  for (int id : ids)
    if (!table.ContainsID(id)) all.Fault(table, "row " + std::to_string(id), "is missing, and the game asks for it");
}

// One fault for all levels that a unit or a skill lacks.
template<class Levels> void RequireLevels(TableCheck& all, const GameTableBase& table, const std::string& owner,
                                          const Levels& levels, int lowest, int highest) {
  std::string lacking;
  for (int level = lowest; level <= highest; ++level)
    if (!levels.contains(level)) lacking += " " + std::to_string(level);
  if (!lacking.empty()) all.Fault(table, owner, "lacks the levels" + lacking);
}

inline bool IsEmptyCell(std::string_view cell) { return cell == LC_Helper::INVALID_STRING; }
bool IsWholeNumber(std::string_view text);
bool IsNumber(std::string_view text);

template<auto table> bool IsRowOf(const TableCheck& all, std::string_view value) {
  return IsWholeNumber(value) && (all.tables.*table).ContainsID(UT_Math::ParseInt(value));
}
template<class Enum> bool IsNameOf(const TableCheck&, std::string_view value) {
  return platform::enumValue<Enum>(value).has_value();
}
bool IsCreature(const TableCheck& all, std::string_view value);
bool IsUnitAttribute(const TableCheck& all, std::string_view value);  // "MAX_HP"

namespace Rules {
inline constexpr ValueRule whole{[](const TableCheck&, std::string_view v) { return IsWholeNumber(v); },
                                 "a whole number"};
inline constexpr ValueRule wholeAboveZero{
  [](const TableCheck&, std::string_view v) { return IsWholeNumber(v) && UT_Math::ParseInt(v) > 0; },
  "a whole number above 0"};
inline constexpr ValueRule aboveZero{
  [](const TableCheck&, std::string_view v) { return IsNumber(v) && UT_Math::ParseFloat(v) > 0; }, "a number above 0"};
inline constexpr ValueRule share{[](const TableCheck&, std::string_view v) {
                                   return IsNumber(v) && UT_Math::ParseFloat(v) > 0 && UT_Math::ParseFloat(v) <= 1;
                                 },
                                 "a share above 0, at most 1"};
inline constexpr ValueRule flag{[](const TableCheck&, std::string_view v) { return v == "0" || v == "1"; }, "0 or 1"};
inline constexpr ValueRule text{[](const TableCheck&, std::string_view v) { return !v.empty(); }, "a text"};
inline constexpr ValueRule threeNumbers{[](const TableCheck&, std::string_view v) {
                                          const auto parts = UT_Helper::ParseStringList(v, ' ');
                                          return parts.size() == 3 && IsNumber(parts[0]) && IsNumber(parts[1]) &&
                                                 IsNumber(parts[2]);
                                        },
                                        "three numbers"};
inline constexpr ValueRule creature{IsCreature, "a creature of UnitConfig"};
inline constexpr ValueRule unit{IsRowOf<&LC_DBManager::m_kCSVUnitConfig>, "a row of UnitConfig"};
inline constexpr ValueRule buff{IsRowOf<&LC_DBManager::m_kCSVBuffConfig>, "a row of BuffConfig"};
inline constexpr ValueRule skillEffect{IsRowOf<&LC_DBManager::m_kCSVSkillEffectConfig>, "a row of SkillEffectConfig"};
inline constexpr ValueRule drop{IsRowOf<&LC_DBManager::m_kCSVDropConfig>, "a row of DropConfig"};
inline constexpr ValueRule unitAttribute{IsUnitAttribute, "an attribute's name"};
}  // namespace Rules

// The four groups of rules.
void CheckUnitTables(TableCheck& all);
void CheckSkillTables(TableCheck& all);
void CheckEconomyTables(TableCheck& all);
void CheckBattleTables(TableCheck& all);

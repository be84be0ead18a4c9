#include "tools/content_check/table_check.h"

#include "core/shared/protocol_enums.h"
#include "platform/ground/basics/text.h"
#include "platform/ground/system/files.h"
#include "platform/picture/sprite.h"
#include "tools/content_check/table_check_row.h"

#include <algorithm>

namespace {

std::string Quoted(std::string_view text) { return "\"" + std::string(text) + "\""; }

}  // namespace

bool IsWholeNumber(std::string_view text) { return platform::numberIn<int>(text).has_value(); }
bool IsNumber(std::string_view text) { return platform::numberIn<float>(text).has_value(); }

bool IsCreature(const TableCheck& all, std::string_view value) {
  const auto* unit = IsWholeNumber(value) ? all.tables.m_kCSVUnitConfig.GetEntryPtr(UT_Math::ParseInt(value)) : nullptr;
  return unit && LC_Helper::IsRace_Creature(unit->_iRaceType);
}

bool IsUnitAttribute(const TableCheck&, std::string_view value) {
  const auto attribute = platform::enumValue<UnitAttributeType>("UAT_" + std::string(value));
  return attribute && *attribute != UAT_MAX_COUNT;
}

void TableCheck::Fault(const GameTableBase& table, std::string_view place, const std::string& what) {
  faults.push_back(std::string(table.Name()) + ".csv: " + std::string(place) + ": " + what);
}

void TableCheck::FaultInRow(const GameTableBase& table, int id, std::string_view column, const std::string& what) {
  faults.push_back(std::string(table.Name()) + ".csv:" + std::to_string(lines[{&table, id}]) + ": row " +
                   std::to_string(id) + ", " + std::string(column) + ": " + what);
}

bool RowCheck::Require(bool isSound, const void* field, const std::string& what) {
  if (isSound) return true;
  const size_t offset = static_cast<size_t>(static_cast<const char*>(field) - static_cast<const char*>(m_row));
  const auto& columns = m_table.RowClass().fields;
  const auto column =
    std::find_if(columns.begin(), columns.end(), [&](const auto& each) { return each.offset == offset; });
  m_all.FaultInRow(m_table, *static_cast<const int*>(m_row), column->name, what);
  return false;
}

void RowCheck::InRange(const int& field, int least, int most) {
  Require(least <= field && field <= most, &field,
          std::to_string(field) + " is not from " + std::to_string(least) + " to " + std::to_string(most));
}

void RowCheck::Above(const float& field, float limit) {
  Require(field > limit, &field, platform::toText(field) + " is not above " + platform::toText(limit));
}

void RowCheck::RequireSprite(const std::string& name, std::string_view atlas, const void* field) {
  const auto sprites = platform::load<platform::Atlas>("UI/Sprites/" + std::string(atlas));
  Require(sprites && sprites->find(name), field, "atlas " + std::string(atlas) + " has no sprite " + name);
}

void RowCheck::RequireFile(const std::string& path, const void* field) {
  Require(platform::fileExists(platform::packageFolder() + "/" + path), field, "there is no " + path);
}

std::vector<int> RowCheck::Ids(const std::string& field, ValueRule rule) {
  std::vector<int> ids;
  for (const std::string& part : UT_Helper::ParseStringList(field))
    if (Require(rule.isSound(m_all, part), &field, Quoted(part) + " is not " + std::string(rule.words)))
      ids.push_back(UT_Math::ParseInt(part));
  return ids;
}

static bool IsGiveable(const LC_DBManager& tables, const CheckedContent& content) {
  switch (content.kind) {
    case VT_CASH: return tables.m_kCSVCashConfig.ContainsID(content.type);
    case VT_UNIT: return tables.m_kCSVUnitConfig.ContainsID(content.type);
    case VT_ITEM: return tables.m_kCSVItemConfig.ContainsID(content.type);
    case VT_DISCOVERED_FORMULA: return tables.m_kCSVFormulaConfig.ContainsID(content.type);
    default: return false;
  }
}

std::vector<CheckedContent> RowCheck::Contents(const std::string& field) {
  std::vector<CheckedContent> contents;
  for (const std::string& text : UT_Helper::ParseStringList(field)) {
    const auto parts = UT_Helper::ParseStringList(text, ' ');
    const bool isVector = parts.size() == 4 && std::all_of(parts.begin(), parts.end(), IsWholeNumber);
    if (!Require(isVector, &field, Quoted(text) + " is not \"kind type sub-key count\"")) continue;
    const CheckedContent content{UT_Math::ParseInt(parts[0]), UT_Math::ParseInt(parts[1]), UT_Math::ParseInt(parts[2]),
                                 UT_Math::ParseInt(parts[3])};
    if (Require(IsGiveable(m_all.tables, content), &field, Quoted(text) + " names nothing that can be given") &&
        Require(content.count > 0, &field, Quoted(text) + " has no count"))
      contents.push_back(content);
  }
  return contents;
}

std::vector<RowCheck::Pair> RowCheck::Split(const std::string& field) {
  std::vector<Pair> pairs;
  for (const std::string& text : UT_Helper::ParseStringList(field, ';')) {
    const size_t sign = text.find('=');
    if (Require(sign != text.npos && text.find('=', sign + 1) == text.npos, &field, Quoted(text) + " is not key=value"))
      pairs.emplace_back(text.substr(0, sign), UT_Helper::ParseStringList(std::string_view(text).substr(sign + 1)));
  }
  return pairs;
}

void RowCheck::RequireValues(const std::string& field, const Pair& pair, ValueRule rule, size_t parts) {
  const auto& [key, values] = pair;
  Require(parts == 0 || values.size() == parts, &field,
          key + " has " + std::to_string(values.size()) + " parts instead of " + std::to_string(parts));
  for (const std::string& value : values)
    Require(rule.isSound(m_all, value), &field, key + "=" + value + " is not " + std::string(rule.words));
}

std::vector<RowCheck::Pair> RowCheck::Pairs(const std::string& field, ValueRule key, ValueRule value, size_t parts) {
  std::vector<Pair> pairs = Split(field);
  for (const Pair& pair : pairs) {
    Require(key.isSound(m_all, pair.first), &field, Quoted(pair.first) + " is not " + std::string(key.words));
    RequireValues(field, pair, value, parts);
  }
  return pairs;
}

KeyValues RowCheck::Keys(const std::string& field, const KeyRules& rules) {
  KeyValues pairs;
  for (const Pair& pair : Split(field)) {
    const auto& [key, values] = pair;
    const auto rule = std::find_if(rules.begin(), rules.end(), [&](const KeyRule& each) { return each.name == key; });
    if (Require(rule != rules.end(), &field, key + " means nothing here"))
      RequireValues(field, pair, rule->rule, rule->parts);
    Require(!pairs.contains(key), &field, key + " stands twice");
    pairs.set(key, values);
  }
  for (const KeyRule& rule : rules)
    Require(rule.mayBeMissing || pairs.contains(std::string(rule.name)), &field,
            std::string(rule.name) + " is missing");
  return pairs;
}

TableFiles ReadTableFiles(const std::filesystem::path& kFolder) {
  TableFiles files;
  LC_DBManager tables;
  for (const GameTableBase* table : tables.Tables()) {
    const std::string name(table->Name());
    files[name] = ReadTableFile(kFolder / (name + ".csv"), table->RowClass());
  }
  return files;
}

// Fills a table and tests what holds for every cell: ids, and no stray blanks in texts.
static void TakeRows(TableCheck& all, GameTableBase& table, const TableFile& file) {
  const auto& columns = table.RowClass().fields;
  for (size_t row = 0; row < file.rows.size(); ++row) {
    const auto& cells = file.rows[row];
    const int id = UT_Math::ParseInt(cells[0]);
    const bool isNew = all.lines.insert_or_assign({&table, id}, file.lines[row]).second;
    if (id <= 0) all.FaultInRow(table, id, "_iID", "an id is above 0");
    if (!isNew) all.FaultInRow(table, id, "_iID", "the id stands twice");
    void* target = table.RowFor(id);
    for (size_t i = 0; i < columns.size(); ++i) {
      SetCell(target, columns[i], cells[i]);
      if (cells[i].starts_with(' ') || cells[i].ends_with(' ') || cells[i].find("  ") != std::string::npos)
        all.FaultInRow(table, id, columns[i].name, "a blank too many");
    }
  }
}

std::vector<std::string> CheckTables(const TableFiles& kFiles) {
  TableCheck all;
  for (GameTableBase* table : all.tables.Tables()) {
    const TableFile& file = kFiles.find(table->Name())->second;
    all.faults.insert(all.faults.end(), file.faults.begin(), file.faults.end());
    TakeRows(all, *table, file);
  }
  std::vector<platform::AtlasRef> icons;  // held, so that each is read once
  for (const char* atlas : {"CharIcon", "ItemIcon", "SkillIcon", "MiscIcon", "SymbolIcon"})
    icons.push_back(platform::load<platform::Atlas>(std::string("UI/Sprites/") + atlas));
  CheckUnitTables(all);
  CheckSkillTables(all);
  CheckEconomyTables(all);
  CheckBattleTables(all);
  return std::move(all.faults);
}

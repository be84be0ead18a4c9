/*
 * Reads an authored table as text, checks it against a row class and collects the faults instead
 * of stopping at the first. SplitCells cuts the text into cells, ReadTableFile checks header and
 * rows, and SetCell turns a checked cell into a field value. What HasValueOf accepts must
 * therefore be what SetCell can convert. Sound rows are returned even when others have faults, so
 * callers must look at both.
 */
#include "core/tables/table_file.h"

#include "core/tables/cell_text.h"
#include "platform/ground/basics/text.h"
#include "platform/ground/system/files.h"

#include <optional>

using platform::FieldInfo;
using platform::ValueKind;

namespace {

// Line indexes count from 0, so the names stand in the second line of the file.
constexpr size_t headerLines = 5, nameLine = 1, typeLine = 2;
// One row, which may span several lines of the file; number is the first of them, counted from 1.
// It starts with one empty cell, so there is always a cell to add to.
struct Line {
  int number = 1;
  std::vector<std::string> cells{1};
};

// Quotes protect commas and line breaks, and a doubled quote inside them stands for one:
// 1,"a,""b""" gives the cells 1 and a,"b".
std::vector<Line> SplitCells(std::string_view text) {
  std::vector<Line> lines(1);
  int number = 1;
  bool quoted = false;
  for (size_t i = 0; i < text.size(); ++i) {
    const char c = text[i];
    std::vector<std::string>& cells = lines.back().cells;
    // Counts line breaks inside quotes too, so that later rows keep their true line numbers.
    number += c == '\n';
    if (c == '"') {
      if (quoted && i + 1 < text.size() && text[i + 1] == '"') cells.back() += text[++i];
      else quoted = !quoted;
    } else if (c == ',' && !quoted) {
      cells.emplace_back();
    } else if (c == '\n' && !quoted) {
      lines.push_back({number});
    } else if (c != '\r' || quoted) {
      // Carriage returns outside quotes are dropped, so both kinds of line ending read alike.
      cells.back() += c;
    }
  }
  // A line break at the end of the file opens one more empty line, which is no row.
  if (lines.back().cells.size() == 1 && lines.back().cells[0].empty()) lines.pop_back();
  return lines;
}

bool HasValueOf(const FieldInfo& column, const std::string& cell) {
  switch (column.type->kind) {
    case ValueKind::integer: return platform::numberIn<int>(cell).has_value();
    case ValueKind::real: return platform::numberIn<float>(cell).has_value();
    case ValueKind::flag: return cell == "0" || cell == "1";
    // An empty text is a fault too.
    default: return !cell.empty();
  }
}

}  // namespace

std::string_view ColumnTypeName(const FieldInfo& kColumn) {
  switch (kColumn.type->kind) {
    case ValueKind::integer: return "int";
    case ValueKind::real: return "float";
    case ValueKind::flag: return "bool";
    default: return "StringType";
  }
}

TableFile ReadTableFile(const std::filesystem::path& kFile, const platform::ClassInfo& kRowClass) {
  TableFile table;
  const std::string name = kFile.filename().string();
  const auto fault = [&](const std::string& what) { table.faults.push_back(name + what); };

  const std::optional<std::string> text = platform::readText(kFile);
  if (!text) return fault(": cannot be read"), table;
  std::vector<Line> lines = SplitCells(*text);
  if (lines.size() < headerLines) return fault(": has no five header lines"), table;

  const auto& columns = kRowClass.fields;
  for (size_t i = 0; i < columns.size(); ++i) {
    const auto header = [&](size_t line) {
      return i < lines[line].cells.size() ? lines[line].cells[i] : std::string();
    };
    if (header(nameLine) != columns[i].name || header(typeLine) != ColumnTypeName(columns[i]))
      fault(": column " + std::to_string(i + 1) + " must be " + std::string(columns[i].name) + " of type " +
            std::string(ColumnTypeName(columns[i])));
  }
  // With wrong columns each cell would be judged by the wrong type, so the rows are not looked at.
  if (!table.faults.empty()) return table;

  for (size_t line = headerLines; line < lines.size(); ++line) {
    std::vector<std::string>& cells = lines[line].cells;
    const std::string row = ":" + std::to_string(lines[line].number) + ": row " + cells[0];
    // Must come before the loop below, which takes a cell for each column.
    if (cells.size() != columns.size()) {
      fault(row + ": " + std::to_string(cells.size()) + " cells instead of " + std::to_string(columns.size()));
      continue;
    }
    bool sound = true;
    for (size_t i = 0; i < columns.size(); ++i) {
      // Goes on after a bad cell, so one run reports all of them.
      if (HasValueOf(columns[i], cells[i])) continue;
      fault(row + ", " + std::string(columns[i].name) + ": \"" + cells[i] + "\" is no " +
            std::string(ColumnTypeName(columns[i])));
      sound = false;
    }
    if (!sound) continue;
    // rows and lines grow together: rows[i] begins at lines[i].
    table.rows.push_back(std::move(cells));
    table.lines.push_back(lines[line].number);
  }
  return table;
}

// kRow must be an object of the class that kColumn belongs to, since the offset is applied
// unchecked.
void SetCell(void* kRow, const FieldInfo& kColumn, const std::string& kCell) {
  char* cell = static_cast<char*>(kRow) + kColumn.offset;
  switch (kColumn.type->kind) {
    case ValueKind::integer: *reinterpret_cast<int*>(cell) = UT_Math::ParseInt(kCell); break;
    case ValueKind::real: *reinterpret_cast<float*>(cell) = UT_Math::ParseFloat(kCell); break;
    case ValueKind::flag: *reinterpret_cast<bool*>(cell) = kCell == "1"; break;
    default: *reinterpret_cast<std::string*>(cell) = kCell; break;
  }
}

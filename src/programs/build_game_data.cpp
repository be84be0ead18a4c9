// build_game_data DATABASE PACKAGED: makes the packaged game data from the authoring database, column i into field i.
// A missing table or column, an empty or mistyped cell ends it with an error; the packaged data stays as it was.
#include "authoring_database.h"

#include "core/tables/game_data.h"
#include "core/tables/game_data_file.h"
#include "platform/ground/system/files.h"

#include <cstdio>
#include <limits>

namespace {

using platform::FieldInfo;
using platform::ValueKind;

// Exactly the field's type: nothing is converted, nothing is filled in.
bool ReadCell(sqlite3_stmt* row, int index, const FieldInfo& column, void* target) {
  // The type is asked first, because SQLite leaves it undefined once a read has converted the
  // value. A NULL cell has a type of its own that fails in every case below.
  const int type = sqlite3_column_type(row, index);
  const int64_t whole = sqlite3_column_int64(row, index);
  switch (column.type->kind) {
    case ValueKind::text:
      if (type != SQLITE_TEXT) return false;
      *static_cast<std::string*>(target) = reinterpret_cast<const char*>(sqlite3_column_text(row, index));
      return true;
    case ValueKind::real:
      // Whole numbers pass as well: a cell with 3 gives 3.0f.
      if (type != SQLITE_FLOAT && type != SQLITE_INTEGER) return false;
      *static_cast<float*>(target) = static_cast<float>(sqlite3_column_double(row, index));
      return true;
    case ValueKind::flag:
      // Only 0 and 1 are flags; a 2 is refused rather than taken as true.
      if (type != SQLITE_INTEGER || whole < 0 || whole > 1) return false;
      *static_cast<bool*>(target) = whole == 1;
      return true;
    default:
      // SQLite's integers have 64 bits. One that changes when cut to int is refused: 2147483648
      // would come back as -2147483648.
      if (type != SQLITE_INTEGER || whole != static_cast<int>(whole)) return false;
      *static_cast<int*>(target) = static_cast<int>(whole);
      return true;
  }
}

void ReadTable(const Database& database, GameTableBase& table) {
  const std::string name(table.Name());
  const auto& columns = table.RowClass().fields;
  Statement query(database, "SELECT * FROM " + name);
  // Cells are matched to fields by position alone, so the counts must agree before any index is
  // used.
  if (sqlite3_column_count(query) != static_cast<int>(columns.size()))
    throw std::runtime_error(name + " has " + std::to_string(sqlite3_column_count(query)) + " columns instead of " +
                             std::to_string(columns.size()));
  for (int number = 1; query.NextRow(); ++number) {
    int id = 0;
    // The first cell is the id, under which the table gives the memory for the row. If it can't be
    // read, row stays null and the loop below throws at its first column, which names the id's
    // field in the message.
    char* row = ReadCell(query, 0, columns[0], &id) ? static_cast<char*>(table.RowFor(id)) : nullptr;
    // Starts at 0 again, so that the id is also written into its own field. The offsets count
    // bytes, hence the char pointer.
    for (size_t i = 0; i < columns.size(); ++i)
      if (!row || !ReadCell(query, static_cast<int>(i), columns[i], row + columns[i].offset))
        throw std::runtime_error(name + ", row " + std::to_string(number) + " (" + std::to_string(id) + "), " +
                                 std::string(columns[i].name) + ": missing or of another type");
  }
}

}  // namespace

int main(int argc, char** argv) try {
  if (argc != 3) throw std::runtime_error("build_game_data DATABASE PACKAGED");
  std::printf("Begin Load DBFile With Editor By Persist Path:%s\n", argv[1]);
  if (!platform::fileExists(argv[1])) throw std::runtime_error("Can't find DBFile.");
  const Database database(argv[1], SQLITE_OPEN_READONLY);
  LC_DBManager tables;
  // Every table is read before anything is written, so a fault in the last one still leaves the
  // packaged file untouched.
  for (GameTableBase* table : tables.Tables()) ReadTable(database, *table);
  const std::filesystem::path packaged = argv[2];
  if (!platform::makeFolders(packaged.parent_path()) || !platform::writeFile(packaged, WriteGameData(tables)))
    throw std::runtime_error("Can't write " + packaged.string());
  return 0;
} catch (const std::exception& failure) {
  std::fprintf(stderr, "Exception %s\n", failure.what());
  return 1;
}

// import_tables FOLDER DATABASE: fills the authoring database from the tables' CSV files. A table without a file is
// empty. Any fault is named and leaves the old database as it was.
#include "authoring_database.h"

#include "core/tables/cell_text.h"
#include "core/tables/game_data.h"
#include "core/tables/table_file.h"

#include <cstdio>
#include <filesystem>

namespace {

using platform::FieldInfo;
using platform::ValueKind;

// Builds a new database beside the old one and swaps it in only when no table had a fault. For
// each table of LC_DBManager the row class supplies the columns, from which the CREATE and INSERT
// commands are made; then each CSV row is bound and inserted. Flags and whole numbers both become
// INTEGER columns.
std::string ColumnDefinition(const FieldInfo& column) {
  const ValueKind kind = column.type->kind;
  return std::string(column.name) + (kind == ValueKind::text   ? " TEXT"
                                     : kind == ValueKind::real ? " REAL"
                                                               : " INTEGER");
}

// The index counts from 1, as SQLite does for placeholders. SQLITE_TRANSIENT makes SQLite copy the
// text, so the cell needn't outlive the call.
void Bind(Statement& insert, int index, const FieldInfo& column, const std::string& cell) {
  if (column.type->kind == ValueKind::text)
    sqlite3_bind_text(insert, index, cell.data(), static_cast<int>(cell.size()), SQLITE_TRANSIENT);
  else if (column.type->kind == ValueKind::real) sqlite3_bind_double(insert, index, UT_Math::ParseFloat(cell));
  else sqlite3_bind_int(insert, index, UT_Math::ParseInt(cell));
}

void ImportTable(Database& database, const GameTableBase& table, const TableFile& file) {
  const auto& columns = table.RowClass().fields;
  std::string definitions, places;
  for (const FieldInfo& column : columns) {
    // Both lists grow together: the columns id and name give "id INTEGER, name TEXT" and "?, ?".
    definitions += (definitions.empty() ? "" : ", ") + ColumnDefinition(column);
    places += places.empty() ? "?" : ", ?";
  }
  const std::string name(table.Name());
  database.Run("CREATE TABLE " + name + " (" + definitions + ")");
  Statement insert(database, "INSERT INTO " + name + " VALUES (" + places + ")");
  for (const auto& row : file.rows) {
    // Needs a cell in the row for every column of the class.
    for (size_t i = 0; i < columns.size(); ++i) Bind(insert, static_cast<int>(i) + 1, columns[i], row[i]);
    insert.NextRow();
    // A statement that has run must be reset before it takes new values.
    sqlite3_reset(insert);
  }
}

}  // namespace

int main(int argc, char** argv) try {
  if (argc != 3) throw std::runtime_error("import_tables FOLDER DATABASE");
  const std::filesystem::path folder = argv[1], target = argv[2], fresh = target.string() + ".new";
  // An earlier run that ended with an exception may have left its file here, and CREATE TABLE
  // would fail on the tables in it.
  std::filesystem::remove(fresh);
  int faults = 0;
  {
    // The block ends the connection before the file is removed or renamed below.
    Database database(fresh, SQLITE_OPEN_READWRITE | SQLITE_OPEN_CREATE);
    database.Run("PRAGMA synchronous = OFF");
    // One transaction around all tables spares a commit for each inserted row.
    database.Run("BEGIN");
    LC_DBManager tables;
    for (const GameTableBase* table : tables.Tables()) {
      const auto path = folder / (std::string(table->Name()) + ".csv");
      const TableFile file = std::filesystem::exists(path) ? ReadTableFile(path, table->RowClass()) : TableFile{};
      for (const std::string& fault : file.faults) std::fprintf(stderr, "%s\n", fault.c_str());
      // Faults are only counted here, so that one run names those of all tables.
      faults += static_cast<int>(file.faults.size());
      ImportTable(database, *table, file);
    }
    database.Run("COMMIT");
  }
  if (faults > 0) {
    std::filesystem::remove(fresh);
    return 1;
  }
  // Takes the place of the old database in one step, so no half-filled one is ever seen under that
  // name.
  std::filesystem::rename(fresh, target);
  return 0;
} catch (const std::exception& failure) {
  std::fprintf(stderr, "%s\n", failure.what());
  return 1;
}

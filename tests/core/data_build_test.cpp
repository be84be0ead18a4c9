// The two programs of the build that make the packaged game data out of the authored tables.
#include "core/tables/game_data.h"
#include "core/tables/game_data_file.h"
#include "harness/folders.h"
#include "platform/ground/system/files.h"

#include <gtest/gtest.h>
#include <sqlite3.h>
#include <unistd.h>
#include <cstdio>
#include <filesystem>

namespace {

namespace fs = std::filesystem;

constexpr const char* cashHeader =
  "ID,Name,Text\n_iID,_kName,_kDescript\nint,StringType,StringType\nID,Name,Text\nloc,xx,xx\n";

// Runs the import and build programs as real processes in a temporary folder. The process id in
// its name keeps test processes running side by side apart; tests within one process share the
// name, so TearDown has to clear it.
class DataBuild : public testing::Test {
protected:
  const fs::path folder = fs::temp_directory_path() / ("data_build_" + std::to_string(getpid()));
  const fs::path database = folder / "tables.db3", packaged = folder / "package/GameLogicAsset";
  std::string output;  // what the last program said

  void SetUp() override { fs::create_directories(folder / "tables"); }
  void TearDown() override { fs::remove_all(folder); }

  bool Run(const std::string& program, const fs::path& from, const fs::path& to) {
    const fs::path started = buildFolder() / "bin" / program;
    // Faults may go to the error stream, so it is joined to the one the pipe reads.
    const std::string command = shellWord(started) + " " + shellWord(from) + " " + shellWord(to) + " 2>&1";
    output.clear();
    FILE* pipe = popen(command.c_str(), "r");
    // An int is needed to tell EOF from a byte of 255. Reading to the end before pclose keeps the
    // program from stalling on a full pipe.
    for (int c; (c = std::fgetc(pipe)) != EOF;) output += static_cast<char>(c);
    return pclose(pipe) == 0;
  }
  bool Import(const std::string& cashTable) {
    platform::writeFile(folder / "tables/CashConfig.csv", std::string_view(cashTable));
    return Run("import_tables", folder / "tables", database);
  }
  bool Build() { return Run("build_game_data", database, packaged); }
  // Edits the database directly, to bring about faults in it after a good import.
  void Change(const char* command) {
    sqlite3* connection = nullptr;
    sqlite3_open(database.c_str(), &connection);
    EXPECT_EQ(sqlite3_exec(connection, command, nullptr, nullptr, nullptr), SQLITE_OK) << sqlite3_errmsg(connection);
    sqlite3_close(connection);
  }
};

TEST_F(DataBuild, carriesQuotedTextsAndTheOrderOfRows) {
  // Row 7 comes twice. The later one replaces the values but keeps the first one's place, so
  // Salt=c precedes Lead=b. The quoted name only has to get through the import with its comma and
  // doubled quotes.
  ASSERT_TRUE(Import(std::string(cashHeader) + "7,\"Salt, \"\"fine\"\"\",a\n3,Lead,b\n7,Salt,c\n")) << output;
  ASSERT_TRUE(Build()) << output;
  const auto tables = ReadGameData(*platform::readBytes(packaged));
  ASSERT_TRUE(tables);
  std::string rows;
  for (const auto& cash : tables->m_kCSVCashConfig) rows += cash._kName + "=" + cash._kDescript + " ";
  EXPECT_EQ(rows, "Salt=c Lead=b ");
  // No file was written for this table, and it comes out empty without failing the build.
  EXPECT_EQ(tables->m_kCSVUnitConfig.Count(), 0);
}

TEST_F(DataBuild, namesFaultsOfATableFileAndKeepsTheOldDatabase) {
  // A table with headings and no rows is valid, and gives the database that the failing imports
  // must leave alone.
  ASSERT_TRUE(Import(cashHeader));
  const auto before = fs::last_write_time(database);
  const std::pair<std::string, std::string> cases[] = {
    {cashHeader + std::string("x7,Salt,a\n"), "CashConfig.csv:6: row x7, _iID: \"x7\" is no int"},
    {cashHeader + std::string("7,Salt\n"), "CashConfig.csv:6: row 7: 2 cells instead of 3"},
    {cashHeader + std::string("7,,a\n"), "CashConfig.csv:6: row 7, _kName: \"\" is no StringType"},
    {"a\n_iID,_kNme,_kDescript\nint,StringType,StringType\na\nloc\n", "CashConfig.csv: column 2 must be _kName"}};
  for (const auto& [table, fault] : cases) {
    EXPECT_FALSE(Import(table));
    EXPECT_NE(output.find(fault), std::string::npos) << output;
  }
  EXPECT_EQ(fs::last_write_time(database), before);
}

TEST_F(DataBuild, namesFaultsOfTheDatabaseAndKeepsTheOldPackage) {
  // Nothing has been imported yet, so there is no database to read.
  EXPECT_FALSE(Build());
  EXPECT_NE(output.find("Can't find DBFile."), std::string::npos) << output;
  ASSERT_TRUE(Import(std::string(cashHeader) + "7,Salt,a\n") && Build());
  const auto packagedBefore = platform::readBytes(packaged);
  // The changes pile up on one database, so their order matters. The second restores the name, or
  // the NULL would be reported first; its key 'seven' reads as the number 0. That bad key is still
  // there for the third, so columns must be counted before rows are read.
  const std::pair<const char*, const char*> cases[] = {
    {"UPDATE CashConfig SET _kName = NULL", "CashConfig, row 1 (7), _kName"},
    {"UPDATE CashConfig SET _kName = 'Salt', _iID = 'seven'", "CashConfig, row 1 (0), _iID"},
    {"ALTER TABLE CashConfig ADD COLUMN _kMore TEXT", "CashConfig has 4 columns instead of 3"},
    {"DROP TABLE CashConfig", "no such table: CashConfig"}};
  for (const auto& [change, fault] : cases) {
    Change(change);
    EXPECT_FALSE(Build()) << change;
    EXPECT_NE(output.find(fault), std::string::npos) << output;
  }
  // Compares the bytes, so four failed builds must not have touched the package.
  EXPECT_EQ(platform::readBytes(packaged), packagedBefore);
}

}  // namespace

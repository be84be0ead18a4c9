// SQLite as the programs of the build use it: every failure is thrown as std::runtime_error with a clear text.
#pragma once

#include <sqlite3.h>

#include <stdexcept>
#include <string>

// Owns one SQLite connection for as long as the object lives; a Statement borrows it, compiles one
// command and steps through its rows. A Statement has to go out of scope before its Database, so
// that it is finalized before the connection closes. Neither can be copied, since two owners would
// release the same handle twice.
class Database {
public:
  Database(const std::string& file, int flags) {
    if (sqlite3_open_v2(file.c_str(), &m_connection, flags, nullptr) == SQLITE_OK) return;
    // The message belongs to the connection, so it is copied before the close. A constructor that
    // throws gets no destructor call, hence the close here.
    const std::string reason = sqlite3_errmsg(m_connection);
    sqlite3_close(m_connection);
    throw std::runtime_error("Can't open the database " + file + ": " + reason);
  }
  ~Database() { sqlite3_close(m_connection); }
  Database(const Database&) = delete;
  Database& operator=(const Database&) = delete;

  sqlite3* Connection() const { return m_connection; }
  void Run(const std::string& command) {
    if (sqlite3_exec(m_connection, command.c_str(), nullptr, nullptr, nullptr) != SQLITE_OK)
      throw std::runtime_error(command + ": " + sqlite3_errmsg(m_connection));
  }

private:
  sqlite3* m_connection = nullptr;
};

class Statement {
public:
  Statement(const Database& database, const std::string& command) : m_connection(database.Connection()) {
    if (sqlite3_prepare_v2(m_connection, command.c_str(), -1, &m_statement, nullptr) != SQLITE_OK)
      throw std::runtime_error(command + ": " + sqlite3_errmsg(m_connection));
  }
  ~Statement() { sqlite3_finalize(m_statement); }
  Statement(const Statement&) = delete;
  Statement& operator=(const Statement&) = delete;

  operator sqlite3_stmt*() const { return m_statement; }
  // Gives false once the command is done. An INSERT has no rows, so a single call carries it out
  // and gives false.
  bool NextRow() {
    const int result = sqlite3_step(m_statement);
    if (result != SQLITE_ROW && result != SQLITE_DONE) throw std::runtime_error(sqlite3_errmsg(m_connection));
    return result == SQLITE_ROW;
  }

private:
  sqlite3* m_connection;
  sqlite3_stmt* m_statement = nullptr;
};

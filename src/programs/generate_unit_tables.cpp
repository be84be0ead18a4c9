// Makes the three attribute tables anew, from the package's unit table and its "Data/UnitAttributeConfig".
//
//   generate_unit_tables build/package content/tables

#include "core/debug/debug.h"
#include "programs/package_run.h"
#include "tools/generators/unit_tables.h"

int main(int count, char** texts) {
  if (count != 3) {
    std::fputs("Usage: generate_unit_tables PACKAGE FOLDER\n", stderr);
    return 2;
  }
  return workOnPackage("generate_unit_tables", texts[1], [&](const int&) {
    GS_Debug::EnableLog(true);
    GenerateUnitTables(texts[2]);
  });
}

// An authored table: content/tables/<Table>.csv. Five header lines (captions, field names, types, captions, the
// localisation marker), then one line for each row. Cells with commas or quotation marks are quoted.
//
// Field names and types must be those of the row class, and every cell must hold a value of its type.
#pragma once

#include "platform/ground/description/class_info.h"

#include <filesystem>
#include <string>
#include <string_view>
#include <vector>

struct TableFile {
  std::vector<std::vector<std::string>> rows;  // as many cells as there are columns
  std::vector<int> lines;                      // where each row begins in the file
  std::vector<std::string> faults;             // each names the file, the line and the column
};

TableFile ReadTableFile(const std::filesystem::path& kFile, const platform::ClassInfo& kRowClass);
std::string_view ColumnTypeName(const platform::FieldInfo& kColumn);  // int, float, bool, StringType

// Writes a cell that was found to be sound into its field.
void SetCell(void* kRow, const platform::FieldInfo& kColumn, const std::string& kCell);

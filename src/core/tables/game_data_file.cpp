/*
 * Turns the whole set of tables into one block of bytes and back. The block holds a fixed
 * beginning, then for each table its name, columns, row count and cells, and last a check sum.
 * Writer and reader both walk Tables() and the fields of the row class, so a change to the layout
 * has to be made on both sides. The reader tests sum and beginning before it looks at any table.
 */
#include "core/tables/game_data_file.h"

#include "core/tables/game_data.h"

#include <cstring>
#include <string>

using platform::FieldInfo;
using platform::ValueKind;

namespace {

constexpr std::string_view beginning = "VextrumGameData1";

// 64-bit FNV-1a. The product wraps around on purpose, and the order of the bytes counts.
uint64_t CheckSum(std::span<const uint8_t> bytes) {
  uint64_t sum = 14695981039346656037u;
  for (uint8_t byte : bytes) sum = (sum ^ byte) * 1099511628211u;
  return sum;
}

class Writer {
public:
  std::vector<uint8_t> bytes;
  void Raw(const void* data, size_t size) {
    const auto* first = static_cast<const uint8_t*>(data);
    bytes.insert(bytes.end(), first, first + size);
  }
  // Four bytes in the byte order of the machine, so writer and reader must share it.
  void Number(uint32_t value) { Raw(&value, sizeof value); }
  // The length goes first and no zero ends the text: "abc" takes 4 + 3 = 7 bytes.
  void Text(std::string_view text) {
    Number(static_cast<uint32_t>(text.size()));
    Raw(text.data(), text.size());
  }
};

// Everything reads as zero or empty once the bytes have run out.
class Reader {
public:
  explicit Reader(std::span<const uint8_t> bytes) : m_left(bytes) {}
  bool failed = false;
  bool AtEnd() const { return !failed && m_left.empty(); }
  void Raw(void* target, size_t size) {
    // When nothing could be taken the target keeps its value, which is why Number() starts from 0.
    if (const auto part = Take(size); !part.empty()) std::memcpy(target, part.data(), size);
  }
  uint32_t Number() {
    uint32_t value = 0;
    Raw(&value, sizeof value);
    return value;
  }
  std::string_view Text() {
    // The view points into the package, so whoever keeps the text must copy it, as ReadRow does.
    const auto part = Take(Number());
    return {reinterpret_cast<const char*>(part.data()), part.size()};
  }

private:
  std::span<const uint8_t> Take(size_t size) {
    // Failure is final. With 4 bytes left, a request for 8 fails, and a later one for 1 gets
    // nothing either, so callers can read on and test once at the end.
    failed = failed || size > m_left.size();
    if (failed) return {};
    const auto part = m_left.first(size);
    m_left = m_left.subspan(size);
    return part;
  }
  std::span<const uint8_t> m_left;
};

bool IsText(const FieldInfo& column) { return column.type->kind == ValueKind::text; }

}  // namespace

std::vector<uint8_t> WriteGameData(LC_DBManager& kTables) {
  Writer file;
  file.Raw(beginning.data(), beginning.size());
  for (GameTableBase* table : kTables.Tables()) {
    const auto& columns = table->RowClass().fields;
    file.Text(table->Name());
    file.Number(static_cast<uint32_t>(columns.size()));
    for (const FieldInfo& column : columns) {
      file.Text(column.name);
      // The numeric values of ValueKind are part of the format.
      file.Number(static_cast<uint32_t>(column.type->kind));
    }
    file.Number(static_cast<uint32_t>(table->Count()));
    for (int index = 0; index < table->Count(); ++index) {
      const char* row = static_cast<const char*>(table->RowAt(index));
      for (const FieldInfo& column : columns) {
        const char* cell = row + column.offset;
        if (IsText(column)) file.Text(*reinterpret_cast<const std::string*>(cell));
        else file.Raw(cell, column.type->size);
      }
    }
  }
  const uint64_t sum = CheckSum(file.bytes);
  file.Raw(&sum, sizeof sum);
  // Without the move the bytes would be copied, since a member of a local is not moved by itself.
  return std::move(file.bytes);
}

static bool HasColumnsOf(const GameTableBase& table, Reader& file) {
  const auto& columns = table.RowClass().fields;
  // Name and count are read from left to right, in the order they were written.
  if (file.Text() != table.Name() || file.Number() != columns.size()) return false;
  for (const FieldInfo& column : columns)
    if (file.Text() != column.name || file.Number() != static_cast<uint32_t>(column.type->kind)) return false;
  return true;
}

static void ReadRow(GameTableBase& table, Reader& file) {
  const auto& columns = table.RowClass().fields;
  // The first column must be the integer id: it is needed to get the row before the other cells
  // can be stored. If an id comes twice, the later row overwrites the earlier.
  const int id = static_cast<int>(file.Number());
  char* row = static_cast<char*>(table.RowFor(id));
  std::memcpy(row + columns[0].offset, &id, sizeof id);
  for (size_t index = 1; index < columns.size(); ++index) {
    char* cell = row + columns[index].offset;
    if (IsText(columns[index])) *reinterpret_cast<std::string*>(cell) = file.Text();
    else file.Raw(cell, columns[index].type->size);
  }
}

std::shared_ptr<LC_DBManager> ReadGameData(std::span<const uint8_t> kBytes) {
  uint64_t sum = 0;
  // At least 16 + 8 = 24 bytes, or the subtractions and copies below would leave the data.
  if (kBytes.size() < beginning.size() + sizeof sum) return nullptr;
  std::memcpy(&sum, kBytes.data() + kBytes.size() - sizeof sum, sizeof sum);
  const auto content = kBytes.first(kBytes.size() - sizeof sum);
  if (sum != CheckSum(content) || std::memcmp(content.data(), beginning.data(), beginning.size()) != 0) return nullptr;

  Reader file(content.subspan(beginning.size()));
  auto tables = std::make_shared<LC_DBManager>();
  for (GameTableBase* table : tables->Tables()) {
    if (!HasColumnsOf(*table, file)) return nullptr;
    // A count larger than the data ends at the first failed read instead of running on.
    for (uint32_t left = file.Number(); left > 0 && !file.failed; --left) ReadRow(*table, file);
  }
  // Bytes left over are refused just like missing ones.
  return file.AtEnd() ? tables : nullptr;
}

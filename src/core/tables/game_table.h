// One read-only table of the game data: rows by id, walked in stored order. Rows keep their addresses for the whole
// run and are never copied. GetEntryPtr is for those who can do without a row, NeedEntry for those who can't.
//
// The row class describes the columns. GameTableBase is how the build and the package reader handle any table.
#pragma once

#include "core/helpers/serialization_dictionary.h"
#include "platform/ground/description/class_info.h"
#include "platform/ground/description/description.h"

#include <string_view>

class GameTableBase {
public:
  virtual ~GameTableBase() = default;
  std::string_view Name() const;  // "UnitConfig": of the authored file and the database table
  const platform::ClassInfo& RowClass() const { return m_kRowClass; }
  virtual int Count() const = 0;
  virtual const void* RowAt(int iIndex) const = 0;  // in stored order
  virtual void* RowFor(int iID) = 0;                // the row that stands under an id, or from now on does
protected:
  static void LogMissing(std::string_view kError, int iID);
  explicit GameTableBase(const platform::ClassInfo& kRowClass) : m_kRowClass(kRowClass) {}

private:
  const platform::ClassInfo& m_kRowClass;
};

template<class Table> class GameTable final : public GameTableBase {
public:
  using DataEntry = typename Table::DataEntry;
  GameTable() : GameTableBase(platform::classOf<DataEntry>()) {}

  const DataEntry* GetEntryPtr(int iID) const { return m_kDataEntryTable.Find(iID); }
  // Logs a missing row, with these words and the id.
  const DataEntry* NeedEntry(int iID, std::string_view kError) const {
    const DataEntry* kRow = GetEntryPtr(iID);
    if (!kRow) LogMissing(kError, iID);
    return kRow;
  }
  bool ContainsID(int iID) const { return m_kDataEntryTable.Contains(iID); }
  auto begin() const { return m_kDataEntryTable.m_kValues.begin(); }
  auto end() const { return m_kDataEntryTable.m_kValues.end(); }
  void Store(DataEntry kRow) {
    const int id = kRow._iID;
    m_kDataEntryTable[id] = std::move(kRow);
  }

  int Count() const override { return m_kDataEntryTable.Count(); }
  const void* RowAt(int iIndex) const override { return &m_kDataEntryTable.m_kValues[iIndex]; }
  void* RowFor(int iID) override { return &m_kDataEntryTable[iID]; }
  BOOST_DESCRIBE_CLASS(GameTable, (), (GetEntryPtr, ContainsID), (), ())

private:
  UT_SerialzationDictionary<int, DataEntry> m_kDataEntryTable;
};

/*
 * Looks up the parsed pairs of a cell and remembers in m_bComplete, which is never set back,
 * whether anything was missing.
 */
#include "core/tables/cell_values.h"

#include "core/shared/shared_rules.h"

CellValues::CellValues(std::string_view kCell) {
  if (kCell != LC_Helper::INVALID_STRING) m_kPairs = UT_Helper::ParseKeyValue(kCell);
}

const std::vector<std::string>& CellValues::Parts(const std::string& kKey) {
  // Static, because the caller gets a reference that must outlive the call.
  static const std::vector<std::string> NONE;
  const std::vector<std::string>* kParts = m_kPairs.find(kKey);
  if (kParts) return *kParts;
  m_bComplete = false;
  return NONE;
}

const std::string& CellValues::Text(const std::string& kKey, size_t iPart) {
  static const std::string NONE;
  const std::vector<std::string>& kParts = Parts(kKey);
  if (iPart < kParts.size()) return kParts[iPart];
  m_bComplete = false;
  return NONE;
}

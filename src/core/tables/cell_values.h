// The key=value pairs of a table cell, read by their types. Read all that you need, then ask whether it was there:
//
//   CellValues kValues(kRow._kParameters);
//   m_eDamageType = kValues.Enum<SkillDamageType>("DamageType");
//   m_fDamageRate = kValues.Float("DamageRate");
//   return kValues.Complete();
//
// What is missing reads as 0 or empty. What is no number is 0 too, but no fault. Ask Has() before an optional key.
#pragma once

#include "core/tables/cell_text.h"
#include "platform/ground/description/description.h"

class CellValues {
public:
  explicit CellValues(std::string_view kCell);  // "xx" has no pairs

  bool Has(const std::string& kKey) const { return m_kPairs.contains(kKey); }
  const UT_Helper::KeyValues& Pairs() const { return m_kPairs; }
  bool Complete() const { return m_bComplete; }  // no key, part or enum name was missing so far

  // The parts of a value stand between bars.
  const std::vector<std::string>& Parts(const std::string& kKey);
  const std::string& Text(const std::string& kKey, size_t iPart = 0);
  int Int(const std::string& kKey, size_t iPart = 0) { return UT_Math::ParseInt(Text(kKey, iPart)); }
  float Float(const std::string& kKey, size_t iPart = 0) { return UT_Math::ParseFloat(Text(kKey, iPart)); }
  template<class E> E Enum(const std::string& kKey) {
    const std::optional<E> eValue = platform::enumValue<E>(Text(kKey));
    if (!eValue) m_bComplete = false;
    return eValue.value_or(E{});
  }

private:
  UT_Helper::KeyValues m_kPairs;
  bool m_bComplete = true;
};

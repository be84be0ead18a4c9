// A unit's thirteen attributes. They come from sources, each under an id: the base source that the spawn builds, and
// one for every buff that changes them. The battle reads only the final values, which change at RecomputeAll and at no
// other time. Percents count in 1/10000.
#pragma once

#include "core/shared/protocol_enums.h"

#include <array>
#include <cstdint>
#include <utility>
#include <vector>

// One source.
class LC_ActorAttribute_AppendMap {
public:
  struct AttributeFuncEntry {
    int m_iValueFunc = 0;                // flat
    int m_iPercentFunc_SingleValue = 0;  // on this source's own flat value
    int m_iPercentFunc_SumValue = 0;     // on the sum of all sources
    int m_iPercentFunc_FinalValue = 0;   // on the result of that
  };

  void AddAttributeValueFunc(UnitAttributeType eType, int iValue);
  void AddAttributePercentFunc_SingleValue(UnitAttributeType eType, int iPercent);  // only to an entry that is there
  void AddAttributePercentFunc_SumValue(UnitAttributeType eType, int iPercent);
  void AddAttributePercentFunc_FinalValue(UnitAttributeType eType, int iPercent);
  int64_t GetAttributeValueFunc(UnitAttributeType eType) const;
  int64_t GetAttributePercentFunc_SingleValue(UnitAttributeType eType) const;
  int GetAttributePercentFunc_FinalValue(UnitAttributeType eType) const;
  void Clear() { m_kAttributeFuncs.clear(); }

private:
  friend class LC_ActorAttribute_Map;
  const AttributeFuncEntry* _find(UnitAttributeType eType) const;
  const AttributeFuncEntry* _findOrLog(UnitAttributeType eType) const;
  AttributeFuncEntry& _findOrAdd(UnitAttributeType eType);
  std::vector<std::pair<UnitAttributeType, AttributeFuncEntry>> m_kAttributeFuncs;
};

class LC_ActorAttribute_Map {
public:
  // Whoever adds a source keeps it alive until it is removed.
  void AddAttributeAppendMap(int iAppendMapID, LC_ActorAttribute_AppendMap& kAppendMap);
  void RemoveAttributeAppendMap(int iAppendMapID);
  LC_ActorAttribute_AppendMap* GetAttributeAppendMap(int iAppendMapID) const;
  void ReUse();  // drops the sources; the final values stay
  void RecomputeAll();
  int GetAttributeFinalValue(UnitAttributeType eType) const;

private:
  void _setAttributeFinalValue(UnitAttributeType eType, int iValue);
  void _clearAllAttributeFinalValue() { m_iAttributeFinalValues = {}; }

  std::vector<std::pair<int, LC_ActorAttribute_AppendMap*>> m_akAttributeAppendMaps;
  LC_ActorAttribute_AppendMap m_kAccumulateAppendMap;
  std::array<int, UAT_ELEMENT_RESIST_POISON + 1> m_iAttributeFinalValues{};  // by the attribute's number
};

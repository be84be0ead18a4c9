// A unit's targets: six short lists of unit ids, which its scanners fill and its tree reads. A list may hold a unit
// twice, and one that is dead or gone until the next pruning. A kind may have no list at all, which is not the same as
// an empty one.
#pragma once

#include <array>
#include <boost/describe.hpp>
#include <cstdint>
#include <vector>

class LC_UnitFilterMap {
public:
  enum FilterType : int {
    FT_ENEMY_GROUND,
    FT_ENEMY_AIR,
    FT_ENEMY_CORPSE,
    FT_FRIEND_GROUND,
    FT_FRIEND_AIR,
    FT_FRIEND_CORPSE
  };
  BOOST_DESCRIBE_NESTED_ENUM(FilterType, FT_ENEMY_GROUND, FT_ENEMY_AIR, FT_ENEMY_CORPSE, FT_FRIEND_GROUND,
                             FT_FRIEND_AIR, FT_FRIEND_CORPSE)
  struct IDList {
    bool m_bPresent = false;
    std::vector<uint32_t> m_kIDs;  // empty unless present
  };
  using IDLists = std::array<IDList, FT_FRIEND_CORPSE + 1>;

  void ReUse();                           // six empty lists
  void UpdateLogic(double fCurrentTime);  // prunes every two seconds

  std::vector<uint32_t>* GetUnitIDListByFilterType(FilterType eType);  // callers may reorder it
  int GetUnitIDCountByFilerType(FilterType eType) const;
  const IDLists& GetAllUnitIDs() const { return m_kUnitIDFilterMap; }
  void AddUnitIDToFilterMap(FilterType eType, uint32_t uiUnitID);
  void ClearUnitIDFromFilterMap(FilterType eType);  // removes the list
  void ClearAllUnitIDs();

private:
  double m_fLastUpdateTime = 0;
  IDLists m_kUnitIDFilterMap;
};

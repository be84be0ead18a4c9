// The registry of all units of a battle, corpses included. It hands out their ids, takes them from the pool and gives
// them back, and keeps them in a grid of cells by place and faction group. Ten times a second it sorts all units into
// their cells, removes the corpses whose time is up and updates a third of the units.
//
// A registered unit exists, never changes its faction, and is in at most one cell. The grid is made on a background
// thread during start-up.
#pragma once

#include "core/helpers/shapes.h"
#include "core/shared/shared_rules.h"
#include "core/shared/time_manager.h"
#include "platform/ground/system/background.h"

#include <array>
#include <functional>
#include <memory>
#include <unordered_map>
#include <vector>

class LC_Actor_Unit;
using UnitList = std::vector<LC_Actor_Unit*>;  // for the length of a call; beyond it, keep ids

// Which units are meant. A value of 0 or less matches anything.
struct UnitCondition {
  int iUnitTypeID = 0, iFactionType = 0, iFactionGroupType = 0, iTagType = 0;
  bool Matches(int iOtherTypeID, int iOtherFactionType, int iOtherTagType) const;
};

class LC_ActorManager_Unit {
public:
  using FastLockInShapeValidator = std::function<bool(const LC_Actor_Unit&)>;  // an empty one accepts all

  static LC_ActorManager_Unit* Instance();
  ~LC_ActorManager_Unit();
  void Init();  // for the tools: the grid is there on return
  void AsyncInit();
  bool IsBackThreadInitFinished() const { return m_kInitWork && m_kInitWork->done(); }
  const std::string& BackThreadError() const { return m_kInitWork->error(); }  // why the grid could not be made
  void UnInit();
  void Update();

  // The bare unit, in cell 0 until it is placed. LC_Helper::SpawnUnit makes one that can fight.
  LC_Actor_Unit* CreateUnit(int iUnitTypeID, LC_Helper::FactionType eFactionType, LC_Helper::UnitTagType eUnitTagType);
  void ManulComputeUnitGrid(LC_Actor_Unit& kUnit);
  void DestroyUnit(uint32_t uiUnitID);
  void DestroyAllUnit();
  static LC_Actor_Unit* AllocUnitObject(int iUnitTypeID);  // from the pool, not registered; none, and why in the log

  LC_Actor_Unit* FindUnit(uint32_t uiID) const {
    const uint32_t uiIndex = uiID - LC_Helper::ID_MIN_ACTOR_UNIT;
    return uiIndex < m_kUnitMap.size() ? m_kUnitMap[uiIndex] : nullptr;
  }
  const UnitList& GetAllUnits() const { return m_kUnitList; }  // oldest first; it changes when units come and go
  int GetAllUnitsCount() const { return static_cast<int>(m_kUnitList.size()); }

  // By type, faction, group and tag, as UnitCondition matches them.
  bool HaveUnitByCondition(int iUnitTypeID, int iFactionType, int iFactionGroupType, int iTagType,
                           bool bIncludeCorpse) const;
  int GetUnitsCountByCondition(int iUnitTypeID, int iFactionType, int iFactionGroupType, int iTagType,
                               bool bIncludeCorpse) const;
  void GetUnitsByCondition(UnitList& kResult, int iUnitTypeID, int iFactionType, int iFactionGroupType, int iTagType,
                           bool bIncludeCorpse) const;  // empties the list first

  // By place: units whose body touches an area are added to the caller's list, which is never emptied. The cap counts
  // the whole list and is tested after each addition.
  void LockInShape_NoGC(const UT_ShapeBase& kShape, UnitList& kResult) const;
  void LockInShape_NoGC(const UT_ShapeBase& kShape, UnitList& kResult, LC_Helper::FactionGroupType eFactionGroupType,
                        int iLockMaxCount, const FastLockInShapeValidator& kValidator) const;
  // Looks only into the cells around the centre, from west to east.
  void FastLockInCircle_NoGC(const UT_Shape_Circle& kShape, UnitList& kResult,
                             LC_Helper::FactionGroupType eFactionGroupType, int iLockMaxCount,
                             const FastLockInShapeValidator& kValidator) const;

  double GetUnitFightTauntTime(int iUnitTypeID) const;  // 0: never
  void SetUnitFightTauntTime(int iUnitTypeID, double fTime) { m_kUnitFightTauntTimeMap[iUnitTypeID] = fTime; }

private:
  friend class LC_Actor_Unit;
  static constexpr int GRID_SIZE = 300, BUCKET_COUNT = 3;
  // For each faction group the first of its units in the cell; the units link to the next ones, oldest first.
  struct GridEntry {
    std::array<LC_Actor_Unit*, 3> m_kFirstUnits{};
  };
  struct GridIndex {
    int x = -1, y = -1, index = -1;
  };

  void _reset();
  void _initGrid();
  uint32_t _nextUnitID();
  void _unregisterUnit(LC_Actor_Unit& kUnit);
  static void _releaseUnit(LC_Actor_Unit& kUnit);
  template<class Visit> void _forEachStillRegistered(Visit visit);
  static GridIndex _computeGridIndex(platform::Vec3 kPosition);
  void _changeUnitGrid(LC_Actor_Unit& kUnit, int iGridIndex);
  LC_Actor_Unit** _findLink(const LC_Actor_Unit& kUnit, int iGridIndex);
  void _registerInCell(LC_Actor_Unit& kUnit, int iGridIndex);
  void _unregisterFromCell(LC_Actor_Unit& kUnit, int iGridIndex);

  uint32_t m_uiUnitID = LC_Helper::ID_MIN_ACTOR_UNIT;  // the last one handed out
  UnitList m_kUnitList;
  UnitList m_kUnitMap;                     // by id, from the lowest
  std::vector<uint32_t> m_kUnit_CacheMap;  // the ids of a pass, during which units may come and go
  std::vector<GridEntry> m_kGridEntryMap;  // row after row
  std::unordered_map<int, double> m_kUnitFightTauntTimeMap;
  UT_Timer m_kTimer_Update;
  uint32_t m_iLastUpdateMapIndex = 0;  // the next tick updates the units whose ids leave this rest
  std::shared_ptr<platform::BackgroundWork> m_kInitWork;

  BOOST_DESCRIBE_CLASS(LC_ActorManager_Unit, (),
                       (Instance, DestroyUnit, FindUnit, GetAllUnits, GetAllUnitsCount, HaveUnitByCondition,
                        GetUnitsCountByCondition, GetUnitsByCondition, FastLockInCircle_NoGC),
                       (), ())
};

LC_Actor_Unit* FindLivingUnit(uint32_t uiUnitID);  // none when it is dead or gone

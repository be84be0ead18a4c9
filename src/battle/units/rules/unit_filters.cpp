#include "battle/units/rules/unit_filters.h"

#include "battle/units/actor/actor.h"
#include "battle/units/registry/unit_registry.h"
#include "core/debug/debug.h"
#include "core/tables/cell_text.h"
#include "core/tables/game_data.h"
#include "platform/ground/system/singles.h"
#include "presentation/ground/area_shapes.h"

#include <algorithm>
#include <unordered_map>

namespace LC_Helper {

namespace {

// The list cells of the filter table, each split when it is first asked.
class ListCells {
public:
  bool Holds(const std::string& kCell, int iValue) {
    const auto [kEntry, bNew] = m_kLists.try_emplace(kCell);
    if (bNew) kEntry->second = UT_Helper::ParseIntList(kCell);
    return std::ranges::count(kEntry->second, iValue) > 0;
  }

private:
  std::unordered_map<std::string, std::vector<int>> m_kLists;
};

// Most conditions come in pairs: one excludes those of whom something is true, the other all the rest.
bool Excludes(bool bExcludeIf, bool bExcludeUnless, bool bFact) { return bFact ? bExcludeIf : bExcludeUnless; }

bool Excludes(const std::string& kExcluded, const std::string& kOnlyThese, int iValue) {
  if (kExcluded != INVALID_STRING && platform::single<ListCells>().Holds(kExcluded, iValue)) return true;
  return kOnlyThese != INVALID_STRING && !platform::single<ListCells>().Holds(kOnlyThese, iValue);
}

const UnitFilterRow* FindRow(int iFilterID) { return Tables().m_kCSVUnitFilterConfig.GetEntryPtr(iFilterID); }

void LogUnknown(const std::vector<int>& kFilterIDList) {
  for (const int iFilterID : kFilterIDList)
    if (!FindRow(iFilterID)) GS_Debug::LogError("Can't Find UnitFilterID ", iFilterID);
}

bool PassesAny(const LC_Actor_Unit& kSrcUnit, const LC_Actor_Unit& kDstUnit, const std::vector<int>& kFilterIDList) {
  return std::ranges::any_of(kFilterIDList, [&](int iFilterID) {
    const UnitFilterRow* kRow = FindRow(iFilterID);
    return kRow && FilterUnit(kSrcUnit, kDstUnit, *kRow);
  });
}

}  // namespace

bool AreFoes(const LC_Actor_Unit& kOne, const LC_Actor_Unit& kOther) {
  if (&kOne == &kOther) return false;
  return kOne.HaveSkillBuffFlag(LC_SkillHelper::SBF_CHAOS) || kOther.HaveSkillBuffFlag(LC_SkillHelper::SBF_CHAOS) ||
         !CheckFactionFriendShip(kOne.FactionType(), kOther.FactionType());
}

bool FilterUnit(const LC_Actor_Unit& kSrcUnit, const LC_Actor_Unit& kDstUnit, const UnitFilterRow& kRow) {
  if (Excludes(kRow._bExclude_Self, kRow._bExclude_NotSelf, &kSrcUnit == &kDstUnit)) return false;

  const UnitMoveMode eMode = kDstUnit.MoveMode();
  if (Excludes(kRow._bExclude_MoveMode_Ground, kRow._bExclude_NotMoveMode_Ground, eMode == UMM_GROUND)) return false;
  if (Excludes(kRow._bExclude_MoveMode_Fly, kRow._bExclude_NotMoveMode_Fly, eMode == UMM_AIR)) return false;

  if (kRow._bExclude_Corpse && kDstUnit.Dead()) return false;
  if (kRow._bExclude_NotCorpse && !kDstUnit.CanUseCorpse()) return false;

  // The confused are everybody's foes, yet still their friends' friends.
  if (kRow._bExclude_Friend && !AreFoes(kSrcUnit, kDstUnit)) return false;
  if (kRow._bExclude_NotFriend && !CheckFactionFriendShip(kSrcUnit.FactionType(), kDstUnit.FactionType())) return false;

  return !Excludes(kRow._kExclude_RaceTypes, kRow._kExclude_NotRaceTypes, kDstUnit.Race()) &&
         !Excludes(kRow._kExclude_UnitTypeIDs, kRow._kExclude_NotUnitTypeIDs, kDstUnit.m_iUnitTypeID);
}

bool FilterUnit(const LC_Actor_Unit& kSrcUnit, const LC_Actor_Unit& kDstUnit,
                const std::vector<const UnitFilterRow*>& kRows) {
  return std::ranges::any_of(kRows, [&](const UnitFilterRow* kRow) { return FilterUnit(kSrcUnit, kDstUnit, *kRow); });
}

bool FilterUnit(const LC_Actor_Unit& kSrcUnit, const LC_Actor_Unit& kDstUnit, const std::vector<int>& kFilterIDList) {
  LogUnknown(kFilterIDList);
  return PassesAny(kSrcUnit, kDstUnit, kFilterIDList);
}

UnitList FilterUnitList(const LC_Actor_Unit& kSrcUnit, UnitList kDstUnitList,
                        const std::vector<int>& kUnitFilterIDList) {
  LogUnknown(kUnitFilterIDList);
  std::erase_if(kDstUnitList, [&](LC_Actor_Unit* kUnit) { return !PassesAny(kSrcUnit, *kUnit, kUnitFilterIDList); });
  return kDstUnitList;
}

UnitList LockUnitByCollisions(const ShapeList& kCollisions, UnitList kMemory) {
  struct Scratch {
    UnitList m_kCollideUnits;
  };
  UnitList& kInShape = platform::single<Scratch>().m_kCollideUnits;
  UnitList kResult = std::move(kMemory);
  kResult.clear();
  for (const auto& kCollision : kCollisions) {
    kInShape.clear();
    LC_ActorManager_Unit::Instance()->LockInShape_NoGC(*kCollision->GetShapeData(), kInShape);
    for (LC_Actor_Unit* kUnit : kInShape)
      if (std::ranges::find(kResult, kUnit) == kResult.end()) kResult.push_back(kUnit);
  }
  return kResult;
}

}  // namespace LC_Helper

// How a unit comes onto the field, and how many there are. A spawn that fails is logged, leaves no unit behind and
// sends no event.
#pragma once

#include "core/shared/game_event.h"
#include "core/shared/shared_rules.h"
#include "platform/ground/basics/mathematics.h"

#include <vector>

class LC_Actor_Unit;
class RD_VisibleBase;

namespace LC_Helper {

// Its owner calls ReUse before filling it.
struct UnitSpawnConfig {
  enum AttributeMode : int {
    AM_NONE,                         // whatever the pooled object had
    AM_FROM_ASSETS,                  // as the player has raised the type
    AM_MANUL_ATTRIBUTERATE,          // the type's highest ceilings, rated
    AM_MANUL_RANK_AND_ATTRIBUTERATE  // the standard of a rank, rated
  };
  BOOST_DESCRIBE_NESTED_ENUM(AttributeMode, AM_NONE, AM_FROM_ASSETS, AM_MANUL_ATTRIBUTERATE,
                             AM_MANUL_RANK_AND_ATTRIBUTERATE)

  AttributeMode m_eAttributeMode = AM_NONE;
  int m_iManul_AttributeRank = 0;
  int m_iManul_AttributeRate = 0;  // 10000 leaves the values as they are
  FactionType m_eFactionType{};
  UnitTagType m_eTagType{};
  float m_fLifeTime = 0;  // 0: no limit

  void ReUse() { *this = {.m_eFactionType = FT_NEUTRAL_LOCAL, .m_eTagType = UTT_UNIT_FUNC}; }

  BOOST_DESCRIBE_CLASS(UnitSpawnConfig, (),
                       (m_eAttributeMode, m_iManul_AttributeRank, m_iManul_AttributeRate, m_eFactionType, m_eTagType,
                        m_fLifeTime, ReUse),
                       (), ())
};

// No wall, deep water or cliff within the radius. Who walks finds such a place by himself; a building does not.
bool IsOpenGround(platform::Vec3 kPoint, float fRadius);

LC_Actor_Unit* SpawnUnit(int iUnitTypeID, const UnitSpawnConfig& kSpawnConfig, platform::Vec3 kSpawnPoint);
// All at once, within 1 of the point and with the attributes of the first; gives their ids.
std::vector<uint32_t> SpawnUnits(int iUnitTypeID, const UnitSpawnConfig& kSpawnConfig, int iUnitCount,
                                 platform::Vec3 kSpawnPoint);
void SwitchUnitAI(LC_Actor_Unit& kUnit, bool bOpen);

// The event names the unit's type, faction, tag and id.
void TellSceneOfUnit(LC_GameEvent& kEvent, const LC_Actor_Unit& kUnit);

// A copy of a type's model without a unit. It is the caller's, who also places it.
RD_VisibleBase* CreateUnitVisibleData(int iUnitTypeID, platform::Vec3 kSpawnPoint);
void DestroyUnitVisibleData(RD_VisibleBase* kVisibleData);

// Both count the units that wait in the spawn queue; only the first counts corpses.
int GetAllAliveUnitCount();
int GetAllAliveUnitCountWithCondition(int iCondition_UnitTypeID, int iCondition_UnitFactionType,
                                      int iCondition_UnitFactionGroupType, int iCondition_UnitTagType);

}  // namespace LC_Helper

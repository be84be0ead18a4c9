// The functions that bring units into a battle. What comes, how many and how strong is read from the battle's spawn
// configurations, which its script fills; a function needs its configuration even when type and count are fixed.
//
// Entries are built anew at every switch-on. Units that still wait in the spawn queue keep their old entry alive.
#pragma once

#include "battle/units/rules/unit_spawning.h"
#include "maps/fight/map_logic_fight_base.h"
#include "maps/objects/mfo_function.h"

#include <memory>

namespace platform {
class Emitter;
}
class UI_Com_MFOFunctionTip_SpawnUnit;

// Units as strong as one of the battle's configurations says, times a scale.
LC_Helper::UnitSpawnConfig MakeUnitSpawnConfig(const LC_MapLogic_FightBase::SpawnConfigDataEntry& kConfig,
                                               float fRateScale, LC_Helper::FactionType eFactionType,
                                               LC_Helper::UnitTagType eTagType);

class LC_MFOFunction_SpawnUnit : public LC_MFOFunction {
public:
  void ReUse(LC_MFO* kMFO) override;
  void InitFunction() override;

  std::vector<LC_MapLogic_FightBase::SpawnConfigType> m_kConfig_SpawnConfigTypeList;  // an entry for each
  platform::Ref<platform::SceneObject> m_kConfig_RallyNode;
  platform::MayBeNone<platform::SceneObject> m_kConfig_MoveNode;  // new units walk there
  platform::MayBeNone<platform::Emitter> m_kNativeGfx_SpawnUnit;
  bool m_bConfig_AsyncSpawn = true;  // through the spawn queue
  bool m_bConfig_UseFixUnitCount = false;
  int m_iConfig_FixUnitCount = 0;
  float m_fConfig_UnitCountPercent = 1;
  bool m_bConfig_UseUnitCapacityRate = false;  // also makes the count at least 1
  bool m_bConfig_UseFixUnitTypeID = false;
  int m_iConfig_FixUnitTypeID = 0;
  bool m_bConfig_UseFixFactionType = false;
  LC_Helper::FactionType m_eConfig_FixFactionType = LC_Helper::FT_ENEMY_LOCAL;
  LC_Helper::UnitTagType m_eConfig_UnitTagType = LC_Helper::UTT_UNIT_TROOP;
  float m_fConfig_UnitAdditionScanDistance = 0;
  float m_fConfig_UnitSpawnThrottle = 1;  // the share of the outstanding units that one supply brings
  int m_iConfig_CD_Supply = 10;           // seconds
  float m_fConfig_UnitAttributeRateScale = 1;

  BOOST_DESCRIBE_CLASS(LC_MFOFunction_SpawnUnit, (LC_MFOFunction),
                       (m_kConfig_SpawnConfigTypeList, m_kConfig_RallyNode, m_kConfig_MoveNode, m_kNativeGfx_SpawnUnit,
                        m_bConfig_AsyncSpawn, m_bConfig_UseFixUnitCount, m_iConfig_FixUnitCount,
                        m_fConfig_UnitCountPercent, m_bConfig_UseUnitCapacityRate, m_bConfig_UseFixUnitTypeID,
                        m_iConfig_FixUnitTypeID, m_bConfig_UseFixFactionType, m_eConfig_FixFactionType,
                        m_eConfig_UnitTagType, m_fConfig_UnitAdditionScanDistance, m_fConfig_UnitSpawnThrottle,
                        m_iConfig_CD_Supply, m_fConfig_UnitAttributeRateScale),
                       (), ())

protected:
  struct UnitSpawnEntry {
    std::vector<uint32_t> m_kLiveUnitIDList;
    std::shared_ptr<LC_Helper::UnitSpawnConfig> m_kUnitSpawnConfig;
    int m_iDynamic_UnitTypeID = 0;
    int m_iDynamic_MaintainUnitCount = 0;  // of a batch, or to be kept alive
    int m_iNeedSupplyUnitCount = 0;        // outstanding
  };
  using EntryRef = std::shared_ptr<UnitSpawnEntry>;

  LC_MFOFunction_SpawnUnit() = default;
  void _switchOffFunction() override;
  virtual void _initSpawnConfig();  // ends at the first type that can't be built
  virtual int _allowedCount(int iUnitCount) const { return iUnitCount; }
  virtual void _callback_SpawnUnit(UnitSpawnEntry& kEntry, LC_Actor_Unit& kUnit);
  void _supply();  // a share of what is outstanding
  void _spawn_Units(const EntryRef& kEntry, int iUnitCount);

  std::vector<EntryRef> m_kUnitSpwanEntryList;
  UT_Timer m_kTimer_Supply;

private:
  EntryRef _makeEntry(const LC_MapLogic_FightBase::SpawnConfigDataEntry& kConfig) const;
  void _resetSupply();
};

// Keeps a number of units alive: it counts them every 30 s and replaces the fallen. Each switch-on aims at a full new
// set.
class LC_MFOFunction_SpawnUnit_Barracks : public LC_MFOFunction_SpawnUnit {
public:
  std::string Descript() const override;
  void ReUse(LC_MFO* kMFO) override;
  void InitFunction() override;
  void UpdateFunction() override;

  platform::MayBeNone<UI_Com_MFOFunctionTip_SpawnUnit> m_kUICom_Tip;

  BOOST_DESCRIBE_CLASS(LC_MFOFunction_SpawnUnit_Barracks, (LC_MFOFunction_SpawnUnit), (m_kUICom_Tip), (), ())

protected:
  void _switchOnFunction() override;
  void _switchOffFunction() override;
  int _allowedCount(int iUnitCount) const override;
  void _callback_SpawnUnit(UnitSpawnEntry& kEntry, LC_Actor_Unit& kUnit) override;

private:
  void _updateLiveUnitIDList();
  bool _needSupply() const;

  UT_Timer m_kTimer_CheckSupply;
};

// One batch for each switch-on, in shares; or all of it at once for a ONCE event.
class LC_MFOFunction_SpawnUnit_Once : public LC_MFOFunction_SpawnUnit {
public:
  std::string Descript() const override;
  void UpdateFunction() override;
  void DoFunctionOnce() override;

  BOOST_DESCRIBE_CLASS(LC_MFOFunction_SpawnUnit_Once, (LC_MFOFunction_SpawnUnit), (), (), ())

protected:
  void _switchOnFunction() override;

private:
  void _orderBatch();
};

// Actions that tell units whom to look for. A unit with a main target walks to it from any distance, and on its way
// fights only those whom it can touch.
#pragma once

#include "core/shared/shared_rules.h"
#include "core/shared/time_manager.h"
#include "maps/fight_components/fight_action.h"

#include <vector>

class LC_Actor_Unit;
class LC_MFO;

// Every ten seconds, sends all units of a side and a tag at the unit that shows a map object.
class LC_FightAction_AIMainTarget : public LC_FightActionBase {
public:
  struct TargetConfigEntry {
    LC_Helper::FactionType m_eUnitFactionType = LC_Helper::FT_ENEMY_LOCAL;
    LC_Helper::UnitTagType m_eUnitTagType = LC_Helper::UTT_UNIT_REINFORCE;
    std::vector<platform::Ref<LC_MFO>> m_kMainTargetMFOList;
    bool m_bRandomTarget = false;  // else the first that stands
    void UpdateAliveMainTargets();
    std::vector<LC_Actor_Unit*> m_kAliveMainTargetList;  // for the length of a pass
    BOOST_DESCRIBE_CLASS(TargetConfigEntry, (),
                         (m_eUnitFactionType, m_eUnitTagType, m_kMainTargetMFOList, m_bRandomTarget), (), ())
  };

  void InitAction(LC_MapLogic_FightBase* kMapLogic) override;
  void UpdateAction() override;

  std::vector<TargetConfigEntry> m_kTargetConfigList;  // the first that fits a unit holds

  BOOST_DESCRIBE_CLASS(LC_FightAction_AIMainTarget, (LC_FightActionBase), (m_kTargetConfigList), (), ())

private:
  const TargetConfigEntry* _getTargetConfigEntry(LC_Helper::FactionType eFaction, LC_Helper::UnitTagType eTag) const;
  UT_Timer m_kTimer_Update;
};

// Every thirty seconds, turns a share of the enemy on the player's units or on those that show map objects.
class LC_FightAction_SeduceEnemy : public LC_FightActionBase {
public:
  void InitAction(LC_MapLogic_FightBase* kMapLogic) override;
  void UpdateAction() override;

  bool m_bUnitSeduce = false;  // on the player's units
  std::vector<platform::Ref<LC_MFO>> m_kSeduceMFOList;
  float m_fSeduceRate = 1;

  BOOST_DESCRIBE_CLASS(LC_FightAction_SeduceEnemy, (LC_FightActionBase),
                       (m_bUnitSeduce, m_kSeduceMFOList, m_fSeduceRate), (), ())

private:
  UT_Timer m_kTimer_Update;
  std::vector<LC_Actor_Unit*> m_kAliveSeduceTargetList, m_kEffectUnitList;  // for the length of a pass
};

// Every new unit of a group sees farther.
class LC_FightAction_ModifyUnitScanDistance : public LC_FightActionBase {
public:
  void NotifyGameEvent(const LC_GameEvent& kEvent) override;

  LC_Helper::FactionGroupType m_eUnitFactionGruop = LC_Helper::FGT_ENEMY;
  float m_fAdditionScanDistance = 100;

  BOOST_DESCRIBE_CLASS(LC_FightAction_ModifyUnitScanDistance, (LC_FightActionBase),
                       (m_eUnitFactionGruop, m_fAdditionScanDistance), (), ())
};

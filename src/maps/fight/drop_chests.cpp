// What killed enemies leave behind, within a budget for each kind of them.
#include "core/debug/debug.h"
#include "core/tables/cell_text.h"
#include "maps/fight/map_logic_fight_base.h"
#include "platform/ground/description/class_registration.h"

PLATFORM_CLASS(LC_MapLogic_FightBase::DropChestConfig)

void LC_MapLogic_FightBase::DropChestConfig::InitConfig(const std::string& kConfig, int iDropRewardConfigID,
                                                        int iRaceType) {
  *this = {.m_iConfig_DropRewardConfigID = iDropRewardConfigID, .m_iConfig_DropRaceType = iRaceType};
  if (kConfig == LC_Helper::INVALID_STRING) return;
  const std::string kPrice = UT_Helper::GetStringValueByKey(kConfig, "Price");
  const std::string kRate = UT_Helper::GetStringValueByKey(kConfig, "Rate");
  if (kPrice.empty() || kRate.empty()) return GS_Debug::LogError("Drop chest config needs Price and Rate: ", kConfig);
  m_fConfig_DropPrice = m_fLeftCanDropPrice = UT_Math::ParseFloat(kPrice);
  m_fConfig_DropRate = UT_Math::ParseFloat(kRate);
}

void LC_MapLogic_FightBase::_initDropChestConfig() {
  m_kDropChestConfig_Boss = m_kDropChestConfig_Creature = m_kDropChestConfig_Building = {};
}

void LC_MapLogic_FightBase::_dropChestWhenKillEnemy(uint32_t /*uiUnitID*/) {
  // PENDING(rules)
}

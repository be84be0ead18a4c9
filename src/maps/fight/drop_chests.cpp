// What killed enemies leave behind, within a budget for each kind of them.
#include "battle/units/actor/actor.h"
#include "battle/units/registry/unit_registry.h"
#include "core/debug/debug.h"
#include "core/tables/cell_text.h"
#include "maps/drops/drop_helper.h"
#include "maps/fight/map_logic_fight_base.h"
#include "platform/ground/basics/random.h"
#include "platform/ground/description/class_registration.h"
#include "playerdata/rules/rewards.h"

PLATFORM_CLASS(LC_MapLogic_FightBase::DropChestConfig)

using DropChestConfig = LC_MapLogic_FightBase::DropChestConfig;
using platform::gameRandom;

namespace {

constexpr float SECONDS_BETWEEN_DROPS = 5;
constexpr float LEAST_OF_BUDGET = 0.1f, MOST_OF_BUDGET = 0.5f;  // in one chest
constexpr float LEAST_VALUE = 1;

struct Pieces {
  int iFewest, iMost;
};
constexpr Pieces OF_BUILDING{5, 9}, OF_CREATURE{1, 2}, OF_BOSS{5, 14};

void DropByChance(DropChestConfig& kConfig, Pieces kPieces, platform::Vec3 kPosition) {
  const int iCount = gameRandom().whole(kPieces.iFewest, kPieces.iMost + 1);
  const double fNow = UT_TimeManager::ProcessTime();
  const float fLeft = kConfig.m_fLeftCanDropPrice;
  if (fLeft <= LEAST_VALUE || fNow < kConfig.m_fLastDropTime + SECONDS_BETWEEN_DROPS) return;
  if (gameRandom().real(0, 1) > kConfig.m_fConfig_DropRate) return;

  const float fValue = std::max(LEAST_VALUE, gameRandom().real(fLeft * LEAST_OF_BUDGET, fLeft * MOST_OF_BUDGET));
  ContentList kContents;
  const float fUsed = LC_Helper::GenerateContentInRewardConfig(
    kConfig.m_iConfig_DropRewardConfigID, kConfig.m_iConfig_DropRaceType, fValue, iCount, kContents);
  // No fault: the last of a budget buys nothing.
  if (fUsed <= LEAST_VALUE) return GS_Debug::Log("Can't Drop Chest");
  LC_DropHelper::DropContentInScene(kPosition, kContents);
  kConfig.m_fLeftCanDropPrice -= fUsed;
  kConfig.m_fLastDropTime = fNow;
}

}  // namespace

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

void LC_MapLogic_FightBase::_dropChestWhenKillEnemy(uint32_t uiUnitID) {
  const LC_Actor_Unit* kUnit = LC_ActorManager_Unit::Instance()->FindUnit(uiUnitID);
  if (!kUnit) return;
  const int iRace = kUnit->Race();
  if (LC_Helper::IsRace_Building(iRace)) DropByChance(m_kDropChestConfig_Building, OF_BUILDING, kUnit->Position());
  else if (LC_Helper::IsRace_Creature(iRace)) DropByChance(m_kDropChestConfig_Creature, OF_CREATURE, kUnit->Position());
  else if (LC_Helper::IsRace_Boss(iRace)) DropByChance(m_kDropChestConfig_Boss, OF_BOSS, kUnit->Position());
}

#include "maps/objects/functions/drop_chest.h"

#include "core/debug/debug.h"
#include "maps/drops/drop_helper.h"
#include "maps/fight/map_logic_fight_base.h"
#include "platform/ground/basics/random.h"
#include "platform/ground/description/class_registration.h"
#include "playerdata/rules/rewards.h"

PLATFORM_CLASS(LC_MFOFunction_DropChest)

namespace {
constexpr float WORTHLESS = 0.1f;
}

std::string LC_MFOFunction_DropChest::Descript() const { return "掉落 掉落一定价值的包裹"; }

void LC_MFOFunction_DropChest::_switchOnFunction() {
  LC_MFOFunction::_switchOnFunction();
  LC_MapLogic_FightBase* kMapLogic = _getCurrentMapLogic();
  if (!kMapLogic) return;
  LC_MapLogic_FightBase::DropChestConfig& kChest = kMapLogic->DropChestConfig_Boss();
  if (!m_bConfig_AlwaysDrop && kChest.m_fLeftCanDropPrice <= 0) return;

  ContentList kLoot;
  const float fValue =
    LC_Helper::GenerateContentInRewardConfig(kChest.m_iConfig_DropRewardConfigID, kChest.m_iConfig_DropRaceType,
                                             _drawPrice(kChest.m_fConfig_DropPrice), m_iConfig_DropSpliteCount, kLoot);
  if (fValue <= WORTHLESS) return GS_Debug::LogError("Can't Drop Chest");
  LC_DropHelper::DropContentInScene(object().worldPosition(), kLoot);
  if (!m_bConfig_AlwaysDrop) kChest.m_fLeftCanDropPrice -= fValue;
}

float LC_MFOFunction_DropChest::_drawPrice(float fBossPrice) const {
  if (m_bConfig_UseFixPrice) return static_cast<float>(m_iConfig_FixPrice);
  return fBossPrice * platform::gameRandom().real(static_cast<float>(m_iConfig_DynamicPriceScaleMin),
                                                  static_cast<float>(m_iConfig_DynamicPriceScaleMax));
}

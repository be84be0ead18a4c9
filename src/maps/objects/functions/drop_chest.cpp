/*
 * Turns a switch-on into loot on the ground. A price is drawn, rewards are generated for it from
 * the boss chest's configuration, and the result is dropped where the object stands. The budget
 * lives in the battle's map logic and not here, so what one drop spends is missing for the next
 * one that draws on it.
 */
#include "core/debug/debug.h"
#include "maps/drops/drop_helper.h"
#include "maps/fight/map_logic_fight_base.h"
#include "maps/objects/mfo_function.h"
#include "platform/ground/basics/random.h"
#include "platform/ground/description/class_registration.h"
#include "playerdata/rules/rewards.h"

// Throws loot at each switch-on. It is drawn from the battle's boss chest, and from that chest's budget.
class LC_MFOFunction_DropChest : public LC_MFOFunction {
public:
  std::string Descript() const override;

  bool m_bConfig_AlwaysDrop = false;  // beside the budget
  bool m_bConfig_UseFixPrice = false;
  int m_iConfig_FixPrice = 0;
  int m_iConfig_DynamicPriceScaleMin = 1, m_iConfig_DynamicPriceScaleMax = 3;  // times the boss chest's price
  int m_iConfig_DropSpliteCount = 3;

  BOOST_DESCRIBE_CLASS(LC_MFOFunction_DropChest, (LC_MFOFunction),
                       (m_bConfig_AlwaysDrop, m_bConfig_UseFixPrice, m_iConfig_FixPrice, m_iConfig_DynamicPriceScaleMin,
                        m_iConfig_DynamicPriceScaleMax, m_iConfig_DropSpliteCount),
                       (), ())

protected:
  void _switchOnFunction() override;

private:
  float _drawPrice(float fBossPrice) const;
};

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
  // It is enough that some budget is left: with 50 left, loot worth 200 still drops and leaves
  // -150, which stops the next one.
  if (!m_bConfig_AlwaysDrop && kChest.m_fLeftCanDropPrice <= 0) return;

  ContentList kLoot;
  const float fValue =
    LC_Helper::GenerateContentInRewardConfig(kChest.m_iConfig_DropRewardConfigID, kChest.m_iConfig_DropRaceType,
                                             _drawPrice(kChest.m_fConfig_DropPrice), m_iConfig_DropSpliteCount, kLoot);
  // Nothing is dropped or charged when the generated loot is worth next to nothing.
  if (fValue <= WORTHLESS) return GS_Debug::LogError("Can't Drop Chest");
  LC_DropHelper::DropContentInScene(object().worldPosition(), kLoot);
  // Charged with the value really generated, which may differ from the price drawn.
  if (!m_bConfig_AlwaysDrop) kChest.m_fLeftCanDropPrice -= fValue;
}

// A fixed price ignores the boss chest's. Otherwise a boss price of 100 with scales 1 and 3 gives
// a price from 100 to 300, fractions included.
float LC_MFOFunction_DropChest::_drawPrice(float fBossPrice) const {
  if (m_bConfig_UseFixPrice) return static_cast<float>(m_iConfig_FixPrice);
  return fBossPrice * platform::gameRandom().real(static_cast<float>(m_iConfig_DynamicPriceScaleMin),
                                                  static_cast<float>(m_iConfig_DynamicPriceScaleMax));
}

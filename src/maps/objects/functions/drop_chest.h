// Throws loot at each switch-on. It is drawn from the battle's boss chest, and from that chest's budget.
#pragma once

#include "maps/objects/mfo_function.h"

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

/*
 * Overwrites one unit's rows in the loaded tables with plain numbers that a test can reckon with:
 * stars 1 to 5 allow 12 to 16 units and a maximum HP of 60 to 100.
 */
#include "harness/tables.h"

void useRoundMilitia() {
  constexpr int MILITIA = 111001, STARS = 5;
  editable(Tables().m_kCSVFormulaConfig.GetEntryPtr(MILITIA))._kCompositeCost = "100 1 0 10|100 2 0 5";
  auto& kUnit = editable(Tables().m_kCSVUnitConfig.GetEntryPtr(MILITIA));
  kUnit._fAttributeSPRation_HP = kUnit._fAttributeSPRation_ATT_MELEE = kUnit._fAttributeSPRation_DEF_MELEE = 1;
  editable(LC_DBHelper::Instance().GetUnitAttributeLevelUpEntry(MILITIA, 1))._iMaxHP_Base = 50;
  for (int iStar = 1; iStar <= STARS; ++iStar) {
    auto& kLimits = editable(LC_DBHelper::Instance().GetUnitCapacityLevelUpEntry(MILITIA, iStar));
    kLimits._iUnitCount = 11 + iStar;
    kLimits._iMaxHP_Ceil = 50 + 10 * iStar;
  }
}

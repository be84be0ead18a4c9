/*
 * Turns hero experience into levels and back, and adds up what skill levels cost. Both directions
 * read the same list of totals through LevelTotals, which gives either a full list or an empty
 * one, so its callers need to handle only these two cases.
 */
#include "playerdata/rules/hero_rules.h"

#include "core/debug/debug.h"
#include "core/helpers/limits.h"
#include "core/shared/shared_rules.h"
#include "core/tables/cell_text.h"
#include "core/tables/game_data.h"
#include "core/tables/game_data_lookup.h"
#include "platform/ground/description/class_registration.h"
#include "playerdata/records/asset_manager.h"

#include <algorithm>

PLATFORM_FUNCTIONS(LC_Helper, GetFightHeroLevel)

namespace {

// Empty when the hero's row is missing or does not hold one total for each level.
std::vector<uint32_t> LevelTotals(int iHeroTypeID) {
  const auto* kRow = Tables().m_kCSVHeroConfig.NeedEntry(iHeroTypeID, "Can't find hero config ");
  if (!kRow) return {};
  std::vector<uint32_t> kTotals = UT_Helper::ParseUIntList(kRow->_kEXPConfig);
  if (kTotals.size() == LC_Helper::HERO_MAX_LEVEL) return kTotals;
  GS_Debug::LogError("Hero EXP config error ", iHeroTypeID);
  return {};
}

}  // namespace

int LC_Helper::ComputeHeroLevel(int iHeroTypeID, uint32_t uiHeroEXP) {
  const std::vector<uint32_t> kTotals = LevelTotals(iHeroTypeID);
  // The level is the number of totals reached. With totals beginning 10, 30, 60, experience 30
  // passes the first two and gives level 2. Beyond the last total it is HERO_MAX_LEVEL; an empty
  // list gives 0.
  const auto it = std::find_if(kTotals.begin(), kTotals.end(), [&](uint32_t uiTotal) { return uiHeroEXP < uiTotal; });
  return static_cast<int>(it - kTotals.begin());
}

int LC_Helper::GetFightHeroLevel() {
  const auto* kHero = Player().m_kAsset_Hero.GetFightHeroEntry();
  return kHero ? kHero->m_iHeroLevel : 0;
}

uint32_t LC_Helper::GetHeroLevelMaxEXP(int iHeroTypeID, int iHeroLevel) {
  if (iHeroLevel < 1 || iHeroLevel > HERO_MAX_LEVEL) {
    GS_Debug::LogError("Hero Level Error");
    return 0;
  }
  const std::vector<uint32_t> kTotals = LevelTotals(iHeroTypeID);
  // Totals start with level 1 at index 0, hence the check of the range above.
  return kTotals.empty() ? 0 : kTotals[iHeroLevel - 1];
}

// The sum includes the cost of level 1 and of the level asked for. A missing row is logged and
// left out, and the later levels still count.
int LC_Helper::ComputeHeroSkillLevelUpAccumulateCost(int iHeroSkillTypeID, int iHeroSkillLevel) {
  int iSum = 0;
  for (int iLevel = 1; iLevel <= std::min(iHeroSkillLevel, HERO_MAX_LEVEL); ++iLevel) {
    const auto* kRow = LC_DBHelper::Instance().GetHeroSkillConfigEntry(iHeroSkillTypeID, iLevel);
    if (kRow) iSum = LimitedSum(iSum, kRow->_iLevelUpCost);
    else GS_Debug::LogError("Can't find hero skill config ", iHeroSkillTypeID, " ", iLevel);
  }
  return iSum;
}

// Costs, prices and recruiting. A cost is a list of content vectors, paid entry by entry; only cash, units and items
// can be paid. Prices of all kinds stand on one scale; a missing price is logged and reads 0.
//
// What screens show and commands charge comes from the same function here.
#pragma once

#include "core/shared/contents.h"

#include <cstdint>
#include <vector>

namespace LC_Helper {

// How much of a thing a value buys. Nothing without a price.
int CountForValue(float fValue, float fPrice);

void MultiplyResourceCost(ContentList& kCostList, int iMultiplyCount);  // in place
bool CheckResourceCost(const ContentList& kCostList);                   // the player holds all of it together
bool DoResourceCost(const ContentList& kCostList);                      // check first: nothing is given back

float GetVecTypePrice(int iVecMainType, int iVecSubType);
float ComputeVec4ListPrice(const ContentList& kList);

uint64_t MarketBatchPrice(int iCashType, float fPriceRate);                    // coins for one trade at the market
int ComputeAutoProductCount(int iWorldAreaID, const ContentVector& kProduct);  // what an area has ready to collect
uint64_t ComputeChallengeRefreshPrice();                                       // coins for new offers, dearer each time
uint64_t ComputeChallengeShopPrice(const ContentVector& kOffer);               // challenge coins for one piece

// Coins that recruiting takes, as a part of the unit's price.
constexpr float RECRUIT_COIN_RATE_IN_FIGHT = 1.1999999f, RECRUIT_COIN_RATE_IN_CURE = 0.79999995f;

int GetUnitCanRecruitCount(int iUnitTypeID);
bool GetCanRecruitUnitInTroop(const std::vector<int>& kAllTroopUnitTypeIDList);
bool CanRecruitUnit_UseResource(int iUnitTypeID, int iRecruitCount);
bool StandAlone_RecruitUnit_UseResource(int iUnitTypeID, int iRecruitUnitCount);
uint64_t GetRecruitUnitCost_UseCoin(int iUnitTypeID, int iRecruitCount, float fPriceRate);
bool CanRecruitUnit_UseCoin(int iUnitTypeID, int iRecruitCount, float fPriceRate);
bool StandAlone_RecruitUnit_UseCoin(int iUnitTypeID, int iRecruitUnitCount, float fPriceRate);

int ComputeUnitMCFromAsset(int iUnitTypeID);      // strength of one unit; 10000: the standard
int GetUnitMagicCircleRaceType(int iUnitTypeID);  // -1: a row is missing

}  // namespace LC_Helper

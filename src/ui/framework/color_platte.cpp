#include "ui/framework/color_platte.h"

#include "core/helpers/manager.h"
#include "core/shared/protocol_enums.h"
#include "core/shared/shared_rules.h"
#include "core/shared/ui_type.h"
#include "core/tables/game_data.h"
#include "platform/ground/basics/text.h"
#include "platform/ground/description/class_registration.h"
#include "platform/ground/system/log.h"
#include "playerdata/records/asset_notify.h"

using namespace platform;
using namespace Protocol;
using P = UT_ColorPlatte;

PLATFORM_CLASS(ColorGroup_Common)
PLATFORM_CLASS(ColorGroup_Race)
PLATFORM_CLASS(ColorGroup_Cash)
PLATFORM_CLASS(ColorGroup_Rank)
PLATFORM_CLASS(ColorGroup_UISystem)
PLATFORM_CLASS(ColorGroup_FightCondition)
PLATFORM_CLASS(ColorGroup_Marks)
PLATFORM_CLASS(UT_ColorPlatte)

namespace {

constexpr Color kBlack{0, 0, 0, 1}, kWhite{1, 1, 1, 1};

struct Entry {
  int iValue;
  Color P::* kColor;
};

template<size_t n> const Entry* Find(const Entry (&kEntries)[n], int iValue) {
  for (const Entry& kEntry : kEntries)
    if (kEntry.iValue == iValue) return &kEntry;
  return nullptr;
}

// Directly to the run's log: these appear also while the game's own logging is off.
Color Missing(const std::string& kWhat) {
  logMessage(LogKind::error, kWhat);
  return kBlack;
}

constexpr Entry kRaces[] = {{1, &P::Color_Race_Human},
                            {2, &P::Color_Race_Orc},
                            {3, &P::Color_Race_Undead},
                            {4, &P::Color_Race_Wild},
                            {5, &P::Color_Race_Devil},
                            {6, &P::Color_Race_Fantanstic},
                            {1001, &P::Color_Race_MagicCircle_Soil},
                            {1002, &P::Color_Race_MagicCircle_Air},
                            {1003, &P::Color_Race_MagicCircle_Water},
                            {1004, &P::Color_Race_MagicCircle_Fire}};

constexpr Entry kCash[] = {{CT_SALT, &P::Color_Cash_Salt}, {CT_SULFUR, &P::Color_Cash_Sulfur},
                           {CT_ACID, &P::Color_Cash_Acid}, {CT_LEAD, &P::Color_Cash_Lead},
                           {CT_TIN, &P::Color_Cash_Tin},   {CT_IRON, &P::Color_Cash_Iron},
                           {CT_GOLD, &P::Color_Cash_Gold}, {CT_COPPER, &P::Color_Cash_Copper},
                           {CT_HG, &P::Color_Cash_Hg},     {CT_SILVER, &P::Color_Cash_Silver},
                           {CT_COIN, &P::Color_Cash_Coin}, {CT_CHALLENGE_COIN, &P::Color_Cash_ChallengeCoin}};

constexpr Entry kRanks[] = {{1, &P::Color_Rank_1}, {2, &P::Color_Rank_2},  {3, &P::Color_Rank_3}, {4, &P::Color_Rank_4},
                            {5, &P::Color_Rank_5}, {6, &P::Color_Rank_6},  {7, &P::Color_Rank_7}, {8, &P::Color_Rank_8},
                            {9, &P::Color_Rank_9}, {10, &P::Color_Rank_10}};

constexpr Entry kSystems[] = {{UI_SYSTEM_TROOP, &P::Color_UISys_TROOP},
                              {UI_SYSTEM_UNITPACK, &P::Color_UISys_UNITPACK},
                              {UI_SYSTEM_ITEMPACK, &P::Color_UISys_ITEMPACK},
                              {UI_SYSTEM_UNITLAB, &P::Color_UISys_UNITLAB},
                              {UI_SYSTEM_ITEMLAB, &P::Color_UISys_ITEMLAB},
                              {UI_SYSTEM_MARKET, &P::Color_UISys_MARKET},
                              {UI_SYSTEM_SECRETSHOP, &P::Color_UISys_SECRETSHOP},
                              {UI_SYSTEM_MINIGAME_SACRIFICE, &P::Color_UISys_MINIGAME_SACRIFICE},
                              {UI_SYSTEM_MINIGAME_DICE, &P::Color_UISys_MINIGAME_DICE},
                              {UI_SYSTEM_MINIGAME_SLOTMACHINE, &P::Color_UISys_MINIGAME_SLOTMACHINE},
                              {UI_SYSTEM_RESPAWN, &P::Color_UISys_RESPAWN},
                              {UI_SYSTEM_HERO, &P::Color_UISys_HERO},
                              {UI_SYSTEM_SETTING, &P::Color_UISys_SETTING},
                              {UI_SYSTEM_RANK, &P::Color_UISys_RANK},
                              {UI_SYSTEM_CHAT, &P::Color_UISys_CHAT},
                              {UI_SYSTEM_ADVERTISEMENT, &P::Color_UISys_ADVERTISEMENT},
                              {UI_SYSTEM_ACHIVEMENT, &P::Color_UISys_ACHIVEMENT},
                              {UI_SYSTEM_CHALLENGE, &P::Color_UISys_CHALLENGE},
                              {UI_SYSTEM_DUNGEON, &P::Color_UISys_DUNGEON}};

constexpr Entry kFightConditions[] = {{1, &P::Color_FightCondition_TIME},
                                      {2, &P::Color_FightCondition_KILL_ALL},
                                      {3, &P::Color_FightCondition_DESTROY_ENEMY_BUILDING},
                                      {4, &P::Color_FightCondition_GUARD_MY_BUILDING},
                                      {5, &P::Color_FightCondition_ESCORT_NPC_TO_PORTAL},
                                      {6, &P::Color_FightCondition_RESCUE_NPC_FROM_CAGE},
                                      {7, &P::Color_FightCondition_ENEMY_WAVE},
                                      {8, &P::Color_FightCondition_CHALLENGEENDLESS},
                                      {9, &P::Color_FightCondition_CHALLENGEPUSH}};

constexpr Entry kNotifies[] = {{LC_Asset_Notify::NT_WORLDAREA_CANUNLOCK, &P::Color_Notify_WORLDAREA_CANUNLOCK},
                               {LC_Asset_Notify::NT_WORLDAREA_REBEL, &P::Color_Notify_WORLDAREA_REBEL},
                               {LC_Asset_Notify::NT_MARKET, &P::Color_Notify_MARKET},
                               {LC_Asset_Notify::NT_ADVERTISEMENT, &P::Color_Notify_ADVERTISEMENT},
                               {LC_Asset_Notify::NT_AUTOPRODUCT_FULL, &P::Color_Notify_AUTOPRODUCT_FULL}};

constexpr Entry kRateConditions[] = {{1, &P::Color_RateCondition_TIME},
                                     {2, &P::Color_RateCondition_CASUALTY},
                                     {3, &P::Color_RateCondition_GUARD_BUILDING},
                                     {4, &P::Color_RateCondition_GUARD_UNIT},
                                     {5, &P::Color_RateCondition_TROOP_COUNT}};

constexpr Entry kGrades[] = {{1, &P::Color_RateValue_C},
                             {2, &P::Color_RateValue_B},
                             {3, &P::Color_RateValue_A},
                             {4, &P::Color_RateValue_S}};

constexpr Entry kMarshals[] = {{LC_Helper::FTMT_1, &P::Color_TroopMarshal_1},
                               {LC_Helper::FTMT_2, &P::Color_TroopMarshal_2},
                               {LC_Helper::FTMT_3, &P::Color_TroopMarshal_3}};

constexpr Entry kQualities[] = {{LC_Helper::AQ_COPPER, &P::Color_Achivement_Quailty_COPPER},
                                {LC_Helper::AQ_SILVER, &P::Color_Achivement_Quailty_SILVER},
                                {LC_Helper::AQ_GOLD, &P::Color_Achivement_Quailty_GOLD}};

}  // namespace

UT_ColorPlatte* UT_ColorPlatte::Instance() { return FindManager<UT_ColorPlatte>(); }

Color UT_ColorPlatte::GetRaceColor(int iRaceType) const {
  const Entry* kEntry = Find(kRaces, iRaceType);
  return kEntry ? this->*kEntry->kColor : Missing("Unkonw RaceType " + toText(iRaceType));
}

Color UT_ColorPlatte::GetCashColor(int iCashType) const {
  const Entry* kEntry = Find(kCash, iCashType);
  return kEntry ? this->*kEntry->kColor : Missing("Unkonw CashType " + toText(iCashType));
}

Color UT_ColorPlatte::GetRankColor(int iRank) const {
  const Entry* kEntry = Find(kRanks, iRank);
  return kEntry ? this->*kEntry->kColor : Missing("Unkonw Item Rank " + toText(iRank));
}

Color UT_ColorPlatte::GetUISystemColor(int eUISystemType) const {
  const Entry* kEntry = Find(kSystems, eUISystemType);
  return kEntry ? this->*kEntry->kColor : Missing("Unkonw UISystem " + toText(eUISystemType));
}

Color UT_ColorPlatte::GetVecTypeColor(const ContentVector& kContent) const {
  return GetVecTypeColor(KindOf(kContent), TypeOf(kContent));
}

Color UT_ColorPlatte::GetVecTypeColor(int iVecMainType, int iVecSubType) const {
  if (iVecMainType == VT_CASH) return GetCashColor(iVecSubType);
  const LC_DBManager* kData = LC_DBManager::Instance();
  if (iVecMainType == VT_UNIT && kData)
    if (const auto* kUnit = kData->m_kCSVUnitConfig.GetEntryPtr(iVecSubType)) return GetRankColor(kUnit->_iRank);
  if (iVecMainType == VT_ITEM && kData)
    if (const auto* kItem = kData->m_kCSVItemConfig.GetEntryPtr(iVecSubType)) return GetRankColor(kItem->_iRank);
  return Missing("Can't Find Vec Color " + toText(iVecMainType) + " " + toText(iVecSubType));
}

namespace {

template<size_t n> Color ColorOr(const P& kPalette, const Entry (&kEntries)[n], int iValue, Color kOther) {
  const Entry* kEntry = Find(kEntries, iValue);
  return kEntry ? kPalette.*kEntry->kColor : kOther;
}

}  // namespace

Color UT_ColorPlatte::GetFightConditionColor(int e) const { return ColorOr(*this, kFightConditions, e, kBlack); }
Color UT_ColorPlatte::GetNotifyColor(int e) const { return ColorOr(*this, kNotifies, e, kWhite); }
Color UT_ColorPlatte::GetRateConditionColor(int e) const { return ColorOr(*this, kRateConditions, e, kWhite); }
Color UT_ColorPlatte::GetRateValueColor(int e) const { return ColorOr(*this, kGrades, e, kWhite); }
Color UT_ColorPlatte::GetTroopMarshalColor(int e) const { return ColorOr(*this, kMarshals, e, kWhite); }
Color UT_ColorPlatte::GetAchivementQualityColor(int e) const { return ColorOr(*this, kQualities, e, kWhite); }

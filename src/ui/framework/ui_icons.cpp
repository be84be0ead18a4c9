// The sprites of the interface's toolbox: which one stands for which value of the game.
#include "ui/framework/ui_helper.h"

#include "core/debug/debug.h"
#include "core/shared/protocol_enums.h"
#include "core/shared/shared_rules.h"
#include "core/tables/game_data.h"
#include "playerdata/records/asset_notify.h"
#include "playerdata/rules/unit_values.h"
#include "ui/framework/sprite_manager.h"

#include <algorithm>

using namespace platform;
using namespace Protocol;

namespace {

// A row of the lookup tables below. The names are views of string literals, so they stay valid for
// the whole run and can be returned without a copy.
struct Icon {
  int iValue;
  std::string_view kSprite;
};

// Searches from the front, so the first row wins if a value appears twice. The array's length is
// deduced, which lets a table grow without a count to keep in step. A value without a row gives
// kOther; left at its default, that is an empty name, which some callers test for as "not found".
template<size_t n> std::string_view NameOf(const Icon (&kIcons)[n], int iValue, std::string_view kOther = {}) {
  const auto kFound = std::find_if(kIcons, kIcons + n, [iValue](const Icon& kIcon) { return kIcon.iValue == iValue; });
  return kFound == kIcons + n ? kOther : kFound->kSprite;
}

// The one way from a name to a sprite in these functions. Without a sprite manager the result is
// null, so callers have to cope with a missing sprite even for a listed value.
SpriteRef Load(std::string_view kAtlas, std::string_view kName) {
  UI_SpriteManager* kSprites = UI_SpriteManager::Instance();
  return kSprites ? kSprites->LoadAtlasSprite(kAtlas, kName) : nullptr;
}

// Water, fire, soil and air have their bare sign as cash icon already. That is why they have no
// row in the symbol table: GetSymbolIcon falls back to this one and gets the same sprite.
constexpr Icon kCashIcons[] = {{CT_SALT, "Cash_Salt"},   {CT_SULFUR, "Cash_Sulfur"},
                               {CT_ACID, "Cash_Acid"},   {CT_WATER, "symbol_Water"},
                               {CT_FIRE, "symbol_Fire"}, {CT_SOIL, "symbol_Soil"},
                               {CT_AIR, "symbol_Air"},   {CT_LEAD, "Cash_Lead"},
                               {CT_TIN, "Cash_Tin"},     {CT_IRON, "Cash_Iron"},
                               {CT_GOLD, "Cash_Gold"},   {CT_COPPER, "Cash_Copper"},
                               {CT_HG, "Cash_Hg"},       {CT_SILVER, "Cash_Silver"},
                               {CT_COIN, "Cash_Coin"},   {CT_CHALLENGE_COIN, "Cash_ChallengeCoin"}};

// Those whose bare sign differs from their cash icon.
constexpr Icon kSymbolIcons[] = {{CT_SALT, "symbol_Salt"},    {CT_SULFUR, "symbol_Sulfur"}, {CT_ACID, "symbol_Acid"},
                                 {CT_LEAD, "symbol_Lead"},    {CT_TIN, "symbol_Tin"},       {CT_IRON, "symbol_Iron"},
                                 {CT_GOLD, "symbol_Gold"},    {CT_COPPER, "symbol_Copper"}, {CT_HG, "symbol_Hg"},
                                 {CT_SILVER, "symbol_Silver"}};

// Holds two ranges of values: 1 to 6, and 1001 to 1004, which are the same four numbers as in
// kMagicCircles. The names are keys into the atlas, so their spelling can only change together
// with the sprites.
constexpr Icon kRaceFlags[] = {{1, "Icon_Flag_Human"},
                               {2, "Icon_Flag_Orc"},
                               {3, "Icon_Flag_UnDead"},
                               {4, "Icon_Flag_Wild"},
                               {5, "Icon_Flag_Devil"},
                               {6, "Icon_Flag_Fantanstic"},
                               {1001, "Icon_Flag_MagicCircle_Soil"},
                               {1002, "Icon_Flag_MagicCircle_Air"},
                               {1003, "Icon_Flag_MagicCircle_Water"},
                               {1004, "Icon_Flag_MagicCircle_Fire"}};

// Has no rows for 1 to 6; those values have a flag and a sketch back, but no circle.
constexpr Icon kMagicCircles[] = {{1001, "MagicCircle_Soil"},
                                  {1002, "MagicCircle_Air"},
                                  {1003, "MagicCircle_Water"},
                                  {1004, "MagicCircle_Fire"}};

// The reverse of the circles: only 1 to 6 are listed, so 1001 to 1004 find no sketch back.
constexpr Icon kSketchBacks[] = {{1, "SketchBack_Human"}, {2, "SketchBack_Orc"},   {3, "SketchBack_Undead"},
                                 {4, "SketchBack_Wild"},  {5, "SketchBack_Devil"}, {6, "SketchBack_Fantanstic"}};

// The values have gaps, for instance 7 to 9 and 12 to 20, so the table is searched by value and
// not indexed. A value in a gap gets the "Icon_UnKown" sprite from GetUnitAttributeIcon.
constexpr Icon kAttributes[] = {{0, "Attribute_Att_Physics_Melee"},
                                {1, "Attribute_Att_Physics_Range"},
                                {2, "Attribute_Def_Physics_Melee"},
                                {3, "Attribute_Def_Physics_Range"},
                                {4, "Attribute_Att_Magic"},
                                {5, "Attribute_Def_Magic"},
                                {6, "Attribute_MaxHP"},
                                {10, "Attribute_MoveSpeed"},
                                {11, "Attribute_AttSpeed"},
                                {21, "Attribute_ElementResist_ICE"},
                                {22, "Attribute_ElementResist_FIRE"},
                                {23, "Attribute_ElementResist_THUNDER"},
                                {24, "Attribute_ElementResist_POISON"}};

// The elements come in the same order as the resistances above: element 1 is ICE, as is attribute
// 21, and element 4 is POISON, as is 24. The numbers are not interchangeable, though, because 1 to
// 4 mean other things in kAttributes.
constexpr Icon kElements[] = {{1, "Attribute_Element_ICE"},
                              {2, "Attribute_Element_FIRE"},
                              {3, "Attribute_Element_THUNDER"},
                              {4, "Attribute_Element_POISON"}};

// UI_SYSTEM_HERO is absent because its sprite lies in another atlas; GetUISystemIcon deals with it
// before it searches here.
constexpr Icon kSystems[] = {{UI_SYSTEM_TROOP, "System_Troop"},
                             {UI_SYSTEM_UNITPACK, "System_UnitPack"},
                             {UI_SYSTEM_ITEMPACK, "System_ItemPack"},
                             {UI_SYSTEM_UNITLAB, "System_UnitLab"},
                             {UI_SYSTEM_ITEMLAB, "System_ItemLab"},
                             {UI_SYSTEM_MARKET, "System_Market"},
                             {UI_SYSTEM_SECRETSHOP, "System_SecretShop"},
                             {UI_SYSTEM_MINIGAME_SACRIFICE, "System_MiniGame_Sacrifice"},
                             {UI_SYSTEM_MINIGAME_DICE, "System_MiniGame_Dice"},
                             {UI_SYSTEM_MINIGAME_SLOTMACHINE, "System_MiniGame_SlotMachine"},
                             {UI_SYSTEM_RESPAWN, "System_Respawn"},
                             {UI_SYSTEM_SETTING, "System_Setting"},
                             {UI_SYSTEM_RANK, "System_Rank"},
                             {UI_SYSTEM_CHAT, "System_Chat"},
                             {UI_SYSTEM_ADVERTISEMENT, "System_Advertisement"},
                             {UI_SYSTEM_ACHIVEMENT, "System_Achivement"},
                             {UI_SYSTEM_CHALLENGE, "System_Challenge"},
                             {UI_SYSTEM_DUNGEON, "Icon_Defend"}};

// The position is the value: the first name belongs to condition 1 and the ninth to condition 9. A
// name inserted in the middle would shift the ones after it, so the order has to follow the enum.
constexpr std::string_view kFightConditions[] = {  // from CT_TIME on
  "icon_fightcondition_time",
  "icon_fightcondition_killall",
  "icon_fightcondition_destroyenemybuilding",
  "icon_fightcondition_guardmybuilding",
  "icon_fightcondition_escortnpctoportal",
  "icon_fightcondition_rescuenpcfromcage",
  "icon_fightcondition_enemywave",
  "icon_fightcondition_challengeendless",
  "icon_fightcondition_challengepush"};

constexpr Icon kNotifies[] = {{LC_Asset_Notify::NT_WORLDAREA_CANUNLOCK, "icon_notify_worldarea_canunlock"},
                              {LC_Asset_Notify::NT_WORLDAREA_REBEL, "icon_notify_worldarea_rebel"},
                              {LC_Asset_Notify::NT_MARKET, "icon_notify_market"},
                              {LC_Asset_Notify::NT_ADVERTISEMENT, "icon_notify_ad"},
                              {LC_Asset_Notify::NT_AUTOPRODUCT_FULL, "icon_notify_autoproduct_full"}};

constexpr Icon kTrophies[] = {{LC_Helper::AQ_COPPER, "Trophy_Copper"},
                              {LC_Helper::AQ_SILVER, "Trophy_Silver"},
                              {LC_Helper::AQ_GOLD, "Trophy_Gold"}};

}  // namespace

// Tells an unknown type from a known one by the empty name, logs it and gives null without asking
// the sprite manager.
SpriteRef UI_Helper::GetCashIcon(int iCashType) {
  const std::string_view kName = NameOf(kCashIcons, iCashType);
  if (!kName.empty()) return Load("SymbolIcon", kName);
  GS_Debug::LogError("Unknow CashType");
  return nullptr;
}

SpriteRef UI_Helper::GetSymbolIcon(int iCashType) {
  const std::string_view kName = NameOf(kSymbolIcons, iCashType);
  // CT_WATER, for example, has no row of its own here, so GetCashIcon answers with "symbol_Water".
  // A type unknown to both tables is logged there.
  return kName.empty() ? GetCashIcon(iCashType) : Load("SymbolIcon", kName);
}

// This and the next two do not test the name: a value without a row, such as race 7, goes to Load
// with an empty name and is not logged here.
SpriteRef UI_Helper::GetRaceFlagIcon(int iRaceType) { return Load("MainUI", NameOf(kRaceFlags, iRaceType)); }
SpriteRef UI_Helper::GetMagicCirlceIcon(int iRaceType) { return Load("MiscIcon", NameOf(kMagicCircles, iRaceType)); }
SpriteRef UI_Helper::GetRaceSkecthBack(int iRaceType) { return Load("MiscIcon", NameOf(kSketchBacks, iRaceType)); }

SpriteRef UI_Helper::GetUnitAttributeIcon(int iAttributeType) {
  return Load("MiscIcon", NameOf(kAttributes, iAttributeType, "Icon_UnKown"));
}

// These three names have sprites outside kAttributes, so they are caught before the name is parsed
// into an attribute number. MORALE borrows the happiest face of GetEmotionIcon.
SpriteRef UI_Helper::GetUnitPropertyIcon(std::string_view kPropertyName) {
  if (kPropertyName == "ATTRIBUTE_EXP") return Load("MiscIcon", "AttributeEXP");
  if (kPropertyName == "CAPACITY_EXP") return Load("MiscIcon", "CapacityEXP");
  if (kPropertyName == "MORALE") return Load("MainUI", "emotion_bigsmile");
  return GetUnitAttributeIcon(LC_Helper::ParseUnitAttributeName(kPropertyName));
}

SpriteRef UI_Helper::GetEmotionIcon(int iMorale) {
  constexpr std::string_view kEmotions[] = {"emotion_angry", "emotion_sad", "emotion_disappoint", "emotion_happy"};
  constexpr float fBounds[] = {0.2f, 0.4f, 0.6f, 0.8f};
  // The bounds must rise, because the first one that is not exceeded decides, and each belongs to
  // the face at the same index. With a maximum of 100, a morale of 20 is still angry, 21 is sad,
  // and from 81 on no bound fits and the big smile below is used. Negative values count as angry.
  for (size_t i = 0; i < std::size(kEmotions); ++i)
    if (iMorale <= cut<int>(LC_Helper::UNIT_MORALE_MAX_VALUE * fBounds[i])) return Load("MainUI", kEmotions[i]);
  return Load("MainUI", "emotion_bigsmile");
}

SpriteRef UI_Helper::GetUISystemIcon(int eUISystemType) {
  if (eUISystemType == UI_SYSTEM_HERO) return Load("MainUI", "icon_magicforce");
  const std::string_view kName = NameOf(kSystems, eUISystemType);
  if (!kName.empty()) return Load("MiscIcon", kName);
  GS_Debug::LogError("Unkonw UISystem ", eUISystemType);
  return nullptr;
}

SpriteRef UI_Helper::GetFightConditionIcon(int eConditionType) {
  // Keeps the index inside the table: 3 reads entry 2, while 0 or 10 gives null without a log
  // entry.
  if (eConditionType < 1 || eConditionType > static_cast<int>(std::size(kFightConditions))) return nullptr;
  return Load("MainUI", kFightConditions[eConditionType - 1]);
}

SpriteRef UI_Helper::GetNotifyIcon(int eNotifyType) { return Load("MiscIcon", NameOf(kNotifies, eNotifyType)); }
SpriteRef UI_Helper::GetAchivementTrophyIcon(int iQuality) { return Load("MiscIcon", NameOf(kTrophies, iQuality)); }

// Gives the name and not the sprite, so the caller has to load it. The view points to a literal
// and may be kept.
std::string_view UI_Helper::GetElementIconPath(int iElementType) {
  return NameOf(kElements, iElementType, "Icon_UnKown");
}

SpriteRef UI_Helper::GetVecTypeIcon(const ContentVector& kContent) {
  return GetVecTypeIcon(KindOf(kContent), TypeOf(kContent));
}

// A branch that returns has settled the matter, even with null. One that breaks, like a kind
// without a case, ends in the error at the bottom.
SpriteRef UI_Helper::GetVecTypeIcon(int iVecMainType, int iVecSubType) {
  const LC_DBManager* kData = LC_DBManager::Instance();
  switch (iVecMainType) {
    case VT_CASH: return GetCashIcon(iVecSubType);
    case VT_UI_SYSTEM: return GetUISystemIcon(iVecSubType);
    case VT_UNIT:
      // Missing tables and a missing row take the same way out: no pointer, then the break and the
      // error.
      if (const auto* kUnit = kData ? kData->m_kCSVUnitConfig.GetEntryPtr(iVecSubType) : nullptr)
        return Load("CharIcon", kUnit->_kIconPath);
      break;
    case VT_ITEM:
      if (const auto* kItem = kData ? kData->m_kCSVItemConfig.GetEntryPtr(iVecSubType) : nullptr)
        return Load("ItemIcon", kItem->_kIconPath);
      break;
    // A formula has no picture of its own and shows that of what it makes. Its id is also the id
    // of that unit or item, so iVecSubType is passed on unchanged.
    case VT_DISCOVERED_FORMULA: {
      const auto* kFormula =
        kData ? kData->m_kCSVFormulaConfig.NeedEntry(iVecSubType, "Can't find formula config ") : nullptr;
      if (!kFormula) return nullptr;
      const int iKind = kFormula->_iFormulaType;
      // Only units and items are followed, so the call goes one level deep and a formula that
      // names a formula cannot recurse without end.
      return iKind == VT_UNIT || iKind == VT_ITEM ? GetVecTypeIcon(iKind, iVecSubType) : nullptr;
    }
  }
  GS_Debug::LogError("Can't Find Vec Icon ", iVecMainType, " ", iVecSubType);
  return nullptr;
}

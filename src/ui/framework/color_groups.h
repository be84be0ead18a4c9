// The colours of the palette. Gathered in groups, because one description list takes no more.
#pragma once

#include "platform/ground/basics/mathematics.h"

constexpr platform::Color ColorOf255(int r, int g, int b) {
  return {static_cast<float>(r) / 255, static_cast<float>(g) / 255, static_cast<float>(b) / 255, 1};
}

// Used everywhere
struct ColorGroup_Common {
  platform::Color Color_Common_LightGreen = ColorOf255(135, 188, 121);
  platform::Color Color_Common_DarkGreen = ColorOf255(60, 99, 50);
  platform::Color Color_Common_LightRed = ColorOf255(255, 0, 0);
  platform::Color Color_Common_DarkRed = ColorOf255(128, 0, 0);
};
BOOST_DESCRIBE_STRUCT(ColorGroup_Common, (),
                      (Color_Common_LightGreen, Color_Common_DarkGreen, Color_Common_LightRed, Color_Common_DarkRed))

struct ColorGroup_Race {
  platform::Color Color_Race_Human = ColorOf255(130, 193, 125);
  platform::Color Color_Race_Wild = ColorOf255(10, 152, 0);
  platform::Color Color_Race_Orc = ColorOf255(192, 193, 129);
  platform::Color Color_Race_Devil = ColorOf255(254, 215, 255);
  platform::Color Color_Race_Undead = ColorOf255(208, 208, 208);
  platform::Color Color_Race_Fantanstic = ColorOf255(221, 253, 255);
  platform::Color Color_Race_MagicCircle_Soil = ColorOf255(221, 253, 255);
  platform::Color Color_Race_MagicCircle_Air = ColorOf255(221, 253, 255);
  platform::Color Color_Race_MagicCircle_Water = ColorOf255(221, 253, 255);
  platform::Color Color_Race_MagicCircle_Fire = ColorOf255(221, 253, 255);
};
BOOST_DESCRIBE_STRUCT(ColorGroup_Race, (),
                      (Color_Race_Human, Color_Race_Wild, Color_Race_Orc, Color_Race_Devil, Color_Race_Undead,
                       Color_Race_Fantanstic, Color_Race_MagicCircle_Soil, Color_Race_MagicCircle_Air,
                       Color_Race_MagicCircle_Water, Color_Race_MagicCircle_Fire))

struct ColorGroup_Cash {
  platform::Color Color_Cash_Salt = ColorOf255(92, 140, 163);
  platform::Color Color_Cash_Sulfur = ColorOf255(135, 188, 84);
  platform::Color Color_Cash_Acid = ColorOf255(154, 132, 60);
  platform::Color Color_Cash_Lead = ColorOf255(137, 137, 137);
  platform::Color Color_Cash_Tin = ColorOf255(62, 166, 223);
  platform::Color Color_Cash_Iron = ColorOf255(223, 84, 84);
  platform::Color Color_Cash_Gold = ColorOf255(180, 144, 50);
  platform::Color Color_Cash_Copper = ColorOf255(83, 163, 85);
  platform::Color Color_Cash_Hg = ColorOf255(191, 123, 60);
  platform::Color Color_Cash_Silver = ColorOf255(157, 98, 180);
  platform::Color Color_Cash_Coin = ColorOf255(214, 169, 52);
  platform::Color Color_Cash_ChallengeCoin = ColorOf255(70, 181, 188);
};
BOOST_DESCRIBE_STRUCT(ColorGroup_Cash, (),
                      (Color_Cash_Salt, Color_Cash_Sulfur, Color_Cash_Acid, Color_Cash_Lead, Color_Cash_Tin,
                       Color_Cash_Iron, Color_Cash_Gold, Color_Cash_Copper, Color_Cash_Hg, Color_Cash_Silver,
                       Color_Cash_Coin, Color_Cash_ChallengeCoin))

struct ColorGroup_Rank {
  platform::Color Color_Rank_1 = ColorOf255(227, 227, 50);
  platform::Color Color_Rank_2 = ColorOf255(116, 255, 104);
  platform::Color Color_Rank_3 = ColorOf255(89, 186, 81);
  platform::Color Color_Rank_4 = ColorOf255(62, 169, 169);
  platform::Color Color_Rank_5 = ColorOf255(99, 148, 206);
  platform::Color Color_Rank_6 = ColorOf255(142, 105, 219);
  platform::Color Color_Rank_7 = ColorOf255(214, 99, 187);
  platform::Color Color_Rank_8 = ColorOf255(253, 163, 114);
  platform::Color Color_Rank_9 = ColorOf255(253, 114, 114);
  platform::Color Color_Rank_10 = ColorOf255(253, 114, 114);
};
BOOST_DESCRIBE_STRUCT(ColorGroup_Rank, (),
                      (Color_Rank_1, Color_Rank_2, Color_Rank_3, Color_Rank_4, Color_Rank_5, Color_Rank_6, Color_Rank_7,
                       Color_Rank_8, Color_Rank_9, Color_Rank_10))

struct ColorGroup_UISystem {
  platform::Color Color_UISys_TROOP = ColorOf255(151, 180, 112);
  platform::Color Color_UISys_UNITPACK = ColorOf255(122, 230, 234);
  platform::Color Color_UISys_ITEMPACK = ColorOf255(228, 234, 122);
  platform::Color Color_UISys_ITEMLAB = ColorOf255(0, 131, 12);
  platform::Color Color_UISys_UNITLAB = ColorOf255(0, 110, 126);
  platform::Color Color_UISys_CHALLENGE = ColorOf255(255, 158, 69);
  platform::Color Color_UISys_SETTING = ColorOf255(122, 234, 142);
  platform::Color Color_UISys_RANK = ColorOf255(173, 122, 234);
  platform::Color Color_UISys_CHAT = ColorOf255(122, 169, 234);
  platform::Color Color_UISys_MARKET = ColorOf255(169, 130, 0);
  platform::Color Color_UISys_ADVERTISEMENT = ColorOf255(0, 222, 242);
  platform::Color Color_UISys_DUNGEON = ColorOf255(0, 222, 242);
  platform::Color Color_UISys_RESPAWN = ColorOf255(123, 118, 255);
  platform::Color Color_UISys_SECRETSHOP = ColorOf255(114, 65, 67);
  platform::Color Color_UISys_MINIGAME_SACRIFICE = ColorOf255(236, 90, 90);
  platform::Color Color_UISys_MINIGAME_DICE = ColorOf255(172, 91, 189);
  platform::Color Color_UISys_MINIGAME_SLOTMACHINE = ColorOf255(67, 191, 135);
  platform::Color Color_UISys_HERO = ColorOf255(67, 191, 135);
  platform::Color Color_UISys_ACHIVEMENT = ColorOf255(67, 191, 135);
};
BOOST_DESCRIBE_STRUCT(ColorGroup_UISystem, (),
                      (Color_UISys_TROOP, Color_UISys_UNITPACK, Color_UISys_ITEMPACK, Color_UISys_ITEMLAB,
                       Color_UISys_UNITLAB, Color_UISys_CHALLENGE, Color_UISys_SETTING, Color_UISys_RANK,
                       Color_UISys_CHAT, Color_UISys_MARKET, Color_UISys_ADVERTISEMENT, Color_UISys_DUNGEON,
                       Color_UISys_RESPAWN, Color_UISys_SECRETSHOP, Color_UISys_MINIGAME_SACRIFICE,
                       Color_UISys_MINIGAME_DICE, Color_UISys_MINIGAME_SLOTMACHINE, Color_UISys_HERO,
                       Color_UISys_ACHIVEMENT))

struct ColorGroup_FightCondition {
  platform::Color Color_FightCondition_TIME = ColorOf255(174, 172, 133);
  platform::Color Color_FightCondition_KILL_ALL = ColorOf255(231, 144, 153);
  platform::Color Color_FightCondition_DESTROY_ENEMY_BUILDING = ColorOf255(107, 107, 107);
  platform::Color Color_FightCondition_GUARD_MY_BUILDING = ColorOf255(87, 223, 156);
  platform::Color Color_FightCondition_ESCORT_NPC_TO_PORTAL = ColorOf255(123, 202, 223);
  platform::Color Color_FightCondition_RESCUE_NPC_FROM_CAGE = ColorOf255(179, 162, 216);
  platform::Color Color_FightCondition_ENEMY_WAVE = ColorOf255(126, 162, 212);
  platform::Color Color_FightCondition_CHALLENGEENDLESS = ColorOf255(192, 0, 93);
  platform::Color Color_FightCondition_CHALLENGEPUSH = ColorOf255(192, 0, 93);
};
BOOST_DESCRIBE_STRUCT(ColorGroup_FightCondition, (),
                      (Color_FightCondition_TIME, Color_FightCondition_KILL_ALL,
                       Color_FightCondition_DESTROY_ENEMY_BUILDING, Color_FightCondition_GUARD_MY_BUILDING,
                       Color_FightCondition_ESCORT_NPC_TO_PORTAL, Color_FightCondition_RESCUE_NPC_FROM_CAGE,
                       Color_FightCondition_ENEMY_WAVE, Color_FightCondition_CHALLENGEENDLESS,
                       Color_FightCondition_CHALLENGEPUSH))

// Notifications, conditions, grades, marshals and achievements
struct ColorGroup_Marks {
  platform::Color Color_Notify_WORLDAREA_CANUNLOCK = ColorOf255(255, 161, 161);
  platform::Color Color_Notify_WORLDAREA_REBEL = ColorOf255(255, 161, 161);
  platform::Color Color_Notify_ADVERTISEMENT = ColorOf255(255, 161, 161);
  platform::Color Color_Notify_MARKET = ColorOf255(255, 161, 161);
  platform::Color Color_Notify_AUTOPRODUCT_FULL = ColorOf255(255, 161, 161);
  platform::Color Color_RateCondition_TIME = ColorOf255(255, 161, 161);
  platform::Color Color_RateCondition_CASUALTY = ColorOf255(255, 161, 161);
  platform::Color Color_RateCondition_GUARD_BUILDING = ColorOf255(255, 161, 161);
  platform::Color Color_RateCondition_GUARD_UNIT = ColorOf255(255, 161, 161);
  platform::Color Color_RateCondition_TROOP_COUNT = ColorOf255(255, 161, 161);
  platform::Color Color_RateValue_S = ColorOf255(255, 161, 161);
  platform::Color Color_RateValue_A = ColorOf255(255, 161, 161);
  platform::Color Color_RateValue_B = ColorOf255(255, 161, 161);
  platform::Color Color_RateValue_C = ColorOf255(255, 161, 161);
  platform::Color Color_TroopMarshal_1 = ColorOf255(255, 161, 161);
  platform::Color Color_TroopMarshal_2 = ColorOf255(255, 161, 161);
  platform::Color Color_TroopMarshal_3 = ColorOf255(255, 161, 161);
  platform::Color Color_Achivement_Quailty_COPPER = ColorOf255(255, 255, 255);
  platform::Color Color_Achivement_Quailty_SILVER = ColorOf255(255, 255, 255);
  platform::Color Color_Achivement_Quailty_GOLD = ColorOf255(255, 255, 255);
};
BOOST_DESCRIBE_STRUCT(ColorGroup_Marks, (),
                      (Color_Notify_WORLDAREA_CANUNLOCK, Color_Notify_WORLDAREA_REBEL, Color_Notify_ADVERTISEMENT,
                       Color_Notify_MARKET, Color_Notify_AUTOPRODUCT_FULL, Color_RateCondition_TIME,
                       Color_RateCondition_CASUALTY, Color_RateCondition_GUARD_BUILDING, Color_RateCondition_GUARD_UNIT,
                       Color_RateCondition_TROOP_COUNT, Color_RateValue_S, Color_RateValue_A, Color_RateValue_B,
                       Color_RateValue_C, Color_TroopMarshal_1, Color_TroopMarshal_2, Color_TroopMarshal_3,
                       Color_Achivement_Quailty_COPPER, Color_Achivement_Quailty_SILVER, Color_Achivement_Quailty_GOLD))

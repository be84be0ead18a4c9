// Every battle of the game. A new one adds its row here, and all tests of this folder play and check it.
#pragma once

#include "harness/commander.h"
#include "maps/fight_components/troop_actions.h"

struct ListedBattle {
  std::string name;
  Fight fight;
  Orders orders{};
  bool goesSomewhere = true;  // a troop that stays where it is can't win it
};

inline std::vector<ListedBattle> AllBattles() {
  const Orders kEverySideRoom{.places = {{-12, -8.4f}, {12, -8.4f}, {12, -1.2f}, {-12, -1.2f}, {-12, 6}, {12, 6}}};
  return {
    {"SaltmarshGate", Fight::story(100001)},
    {"CopperHollow", Fight::story(100002)},
    {"LanternHill", Fight::story(100003), {.places = {{-6.2f, -7}, {-7.6f, 7}, {0, 11}, {8, 6.6f}}}},
    {"AshenOrchard", Fight::story(100004), {.places = {{-10.4f, -6.6f}, {10.4f, -6.6f}, {9, 7}, {0, 11}}, .stay = 12}},
    {"MercuryWharf", Fight::story(100005), {.escort = 201001}},
    {"SilverArcade", Fight::story(100006), {.places = {{0, 10}}}},
    {"SunkenVault", Fight::story(100007), kEverySideRoom},
    {"WhisperBazaar", Fight::story(100008), {.places = {{-11, -3.4f}, {11, -3.4f}, {10, 7.4f}}}},
    {"Thornwood", Fight::story(100009), {.places = {{-7.6f, -7}, {7.6f, -7}}, .stay = 12}, false},
    {"VitriolFalls", Fight::story(100010), {.places = {{-5, -3}, {10, -3}, {10, 6}}}},
    {"GlassSteppe", Fight::story(100011), {.hold = Vec2{0, 2}}},
    {"AthanorKeep", Fight::story(100012), {.places = {{-9.6f, 11.2f}, {9.6f, 11.2f}}, .stay = 24}},
    {"RebelCamps", Fight::rebellion(100001, 1, 1)},
    {"RebelBarracks", Fight::rebellion(100001, 2, 8)},
    {"RebelSiege", Fight::rebellion(100001, 3, 15), {.hold = Vec2{0, 10}}},
    {"Dungeon", Fight::dungeon(5)},
    {"Endless", Fight::endless(), {.hold = Vec2{0, 0}}, false},
    {"Push", Fight::push(10)},
  };
}

// One battle on each field: rebels fight on those of the stories.
inline std::vector<ListedBattle> AllFields() {
  std::vector<ListedBattle> kBattles = AllBattles();
  std::erase_if(kBattles, [](const ListedBattle& kBattle) { return kBattle.fight.kind == LC_Helper::MT_REBEL; });
  return kBattles;
}

// Where the troop sets out on the field that is shown.
inline Vec3 StartOf(const Fight& kFight) {
  if (kFight.kind == LC_Helper::MT_STORY) return {0, 0, -12};
  if (kFight.kind != LC_Helper::MT_DUNGEON) return {};
  return FightRun::logic().object().find<LC_FightAction_SpawnMyTroop_Default>()->m_kSpawnCenter->worldPosition();
}

inline void PrintTo(const ListedBattle& kBattle, std::ostream* kOut) { *kOut << kBattle.name; }

// A long evening: all battles again and again in one run, with all screens in between. Nothing may add up.
//
// Two rounds win and give up each battle once, so by then all that stays has been loaded. From there on only this may
// grow, each up to a limit: a pool, to the most that it ever had to hand out at once, and the sounds and effects
// that a later battle is the first to need.
#include "core/pools/prefab_pool_manager.h"
#include "core/scripts/lua_manager.h"
#include "harness/map_screens.h"
#include "harness/random_play.h"
#include "maps_battles/battle_list.h"
#include "platform/motion/motion_count.h"
#include "platform/picture/material.h"
#include "ui/battle/confirm/fight_confirm.h"

#include <malloc.h>
#include <sys/resource.h>

namespace {

constexpr double megabyte = 1024 * 1024;

struct Holdings {
  double megabytes = 0;
  int objects = 0, materials = 0, motions = 0;
  double scriptKilobytes = 0;
  std::map<std::string, int> byName{};
};

void countObjects(const std::vector<SceneObject*>& objects, Holdings& held) {
  for (const SceneObject* object : objects) {
    ++held.objects;
    ++held.byName[object->name.substr(0, object->name.find('|'))];
    countObjects(object->children(), held);
  }
}

Holdings holdings(const std::string& when) {
  const auto heap = mallinfo2();
  Holdings held{static_cast<double>(heap.uordblks + heap.hblkhd) / megabyte, 0, Material::living(), runningMotions()};
  for (int scene = 0; scene < sceneCount(); ++scene) countObjects(topLevelObjects(scene), held);
  held.scriptKilobytes = LA_LuaManager::Instance()->DoString("return collectgarbage('count')")[0].as<float>();
  std::printf("%s: %.1f MB (scripts %.0f KB), %d objects, %d materials, %d motions\n", when.c_str(), held.megabytes,
              held.scriptKilobytes, held.objects, held.materials, held.motions);
  return held;
}

// A few more are chance: a notice that waits, the people of the lands at another hour.
std::string whatGrew(Holdings before, const Holdings& after) {
  constexpr int aFew = 8;
  std::string text;
  for (const auto& [name, count] : after.byName)
    if (count > before.byName[name] + aFew) text += " " + name + " +" + std::to_string(count - before.byName[name]);
  return text;
}

double mostMegabytesOfProcess() {
  rusage usage{};
  getrusage(RUSAGE_SELF, &usage);
  return static_cast<double>(usage.ru_maxrss) / 1024;
}

bool isUndecided() { return FightRun::logic().GetFightResult() == LC_MapLogic_FightBase::FR_NONE; }

struct Evening : testing::Test {
  MapScreenRun game;
  int fought = 0;
  size_t round = 0;

  // It is broken off after the first blows: every second one as a victory, the others by giving up.
  bool fight(const ListedBattle& battle, bool wins) {
    constexpr int seconds = 12;
    SCOPED_TRACE(battle.name);
    game.raiseTroop(battle.fight.strength());
    game.enter(battle.fight);
    game.closeBrief();
    Commander commander(game, battle.orders);
    for (int second = 0; second < seconds && isUndecided(); ++second) {
      commander.think();
      game.wait(1);
    }
    if (wins && isUndecided()) game.send(LC_GameEvent::ET_FIGHT_DEBUG_WIN);
    ++fought;
    return findMainMenu(game);
  }

  bool playRound() {
    const std::vector<ListedBattle> battles = AllBattles();
    ++round;
    for (size_t i = 0; i < battles.size(); ++i) {
      if (!fight(battles[i], (i + round) % 2)) return false;
      for (size_t row = i; row < mapScreens().size(); row += battles.size()) {
        const MapScreenRow& screen = mapScreens()[row];
        screen.open(game);
        game.wait(3);
        EXPECT_TRUE(MapScreenRun::isShown(screen.type)) << screen.name;
        if (!findMainMenu(game)) return false;
      }
      game.forgetLog();
    }
    if (!openScreensWithoutARow()) return false;
    game.wait(30);  // for the last banners
    return true;
  }

  bool openScreensWithoutARow() {
    constexpr int landOfTheRebels = 100012;
    const auto land = game.player().m_kAsset_WorldArea.GetAreaEntry(landOfTheRebels);
    land->m_bIsRebel = true;
    land->m_iRebelDifficultConfigID = 1;
    for (const UIType screen : {UI_SYSTEM_CHALLENGE, UI_SYSTEM_SETTING, UI_SYSTEM_FIGHTCONFIRM}) {
      if (screen == UI_SYSTEM_FIGHTCONFIRM) UI_Sys_FightConfirm::Open(landOfTheRebels);
      else game.tapMenuButton(screen);
      game.wait(3);
      EXPECT_TRUE(game.isShown(screen)) << screen;
      if (!findMainMenu(game)) return false;
    }
    return true;
  }

  // As a player's evening does: reports wait in memory until the login has named him.
  bool beginAtTheLogin() {
    game.ownEverything();
    game.restart();
    game.comesTo(LC_SceneManager::ST_LOGIN);
    game.withoutTutorials();
    return findMainMenu(game);
  }

  Holdings holdingsInUse() {
    for (int type = 0; type < PT_MAX_COUNT; ++type)
      UT_PrefabPoolManager::Instance()->ReleaseMemory(static_cast<PrefabType>(type), /*bUnloadPrefab=*/false);
    game.frames(2);
    LA_LuaManager::Instance()->DoString("collectgarbage() collectgarbage()");  // the first only finalises objects
    return holdings("  without what waits in pools");
  }
};

TEST_F(Evening, NothingAddsUpInTwoHundredBattles) {
  constexpr int battles = 200;
  ASSERT_TRUE(beginAtTheLogin());
  game.expectError("Duplicate Create AreaEntry");  // no player can win a land twice

  ASSERT_TRUE(playRound() && playRound());
  const Holdings first = holdings("Two rounds"), firstInUse = holdingsInUse();
  while (fought < battles / 2) ASSERT_TRUE(playRound());
  const Holdings halfWayInUse = holdingsInUse();
  while (fought < battles) ASSERT_TRUE(playRound());
  const Holdings last = holdings(std::to_string(fought) + " battles"), lastInUse = holdingsInUse();

  EXPECT_LT(last.megabytes, first.megabytes * 1.1);
  EXPECT_LT(last.objects, first.objects * 1.25) << whatGrew(first, last);
  EXPECT_LT(lastInUse.megabytes, firstInUse.megabytes + 3);
  EXPECT_LT(lastInUse.megabytes, halfWayInUse.megabytes + 1) << "by half-way most of what is rare has been loaded too";
  EXPECT_LT(lastInUse.scriptKilobytes, firstInUse.scriptKilobytes + 20);
  EXPECT_LT(lastInUse.objects, firstInUse.objects + 60);
  EXPECT_EQ(whatGrew(firstInUse, lastInUse), "");
  EXPECT_LT(lastInUse.materials, firstInUse.materials + 5);
  EXPECT_LT(lastInUse.motions, firstInUse.motions + 5);
  std::printf("The process took %.0f MB at the most\n", mostMegabytesOfProcess());
  EXPECT_LT(mostMegabytesOfProcess(), 300);
}

}  // namespace

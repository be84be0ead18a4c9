/*
 * Adds 23 coins after some time on the main map, restarts, and expects 123 at login.
 */
#include "harness/main_map_run.h"

#include "core/shared/protocol_enums.h"

TEST(LastSave, AnOrderlyEndKeepsWhatWasWonSinceTheAutosave) {
  MainMapRun game;
  game.wait(6);
  Player().m_kAsset_Cash.AddCash(CT_COIN, 23);
  game.restart();
  ASSERT_TRUE(game.comesTo(LC_SceneManager::ST_LOGIN));
  EXPECT_EQ(Player().m_kAsset_Cash.GetCash(CT_COIN), 123u);
}

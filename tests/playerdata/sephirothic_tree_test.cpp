#include "playerdata/rules/sephirothic_tree.h"
#include "harness/player_run.h"
#include "platform/ground/system/files.h"

#include <gtest/gtest.h>

TEST(SephirothicTree, JoinsNodesBothWays) {
  PlayerRun run;
  const LC_SephirothicTree& tree = *LC_SephirothicTree::Instance();
  const int cases[][3] = {{3, 5, 18}, {5, 3, 18}, {2, 3, 0}, {9, 10, 0}, {11, 3, 0}, {-1, 3, 0}};
  for (const auto& [a, b, iPath] : cases)
    EXPECT_EQ(tree.GetSephoirotPathIndexByNodeIndex(a, b), iPath) << a << " " << b;
  EXPECT_EQ(tree.GetSephirotNode(8)->m_kNodeName_English, "Spendor");
  EXPECT_EQ(tree.GetSephirotNode(3)->m_i7MetalCashType, 21);
  EXPECT_FALSE(tree.GetSephirotNode(11));
  EXPECT_TRUE(run.logged("Can't Find Sephirot Node 11"));
  EXPECT_EQ(tree.GetSephirotPath(23)->m_kPathName_Hebrew1, "Num");
}

TEST(SephirothicTree, ListsItsWalks) {
  PlayerRun run;
  const std::string kFile = run.folder / "walks.csv";
  LC_SephirothicTree::Instance()->Debug_SaveSephirothicTreeConfigToFile(kFile);
  const std::string kText = platform::readText(kFile).value_or("");
  EXPECT_NE(kText.find("\n30905001,9-6-5,3,9,5,6\n"), std::string::npos);
}

TEST(SephirothicTree, LeavesWhatItDoesNotKnowBlank) {
  PlayerRun run;
  EXPECT_EQ(LC_SephirotNode::Of(11).m_kNodeName_English, "NoUse");
  EXPECT_EQ(LC_SephirotPath::Of(10).m_kSymbolName, "NotDefine");
  EXPECT_EQ(LC_SephirotPath::Of(32).m_kPathName_Hebrew2, "");
  EXPECT_EQ(run.logged("Undefined Node"), 1);
  EXPECT_EQ(run.logged("Undefined Path"), 1);
}

TEST(SephirothicTree, TellsItsJoinsAndWalksInTheLog) {
  PlayerRun run;
  LC_SephirothicTree::Instance()->Debug_DrawSephirotMap();
  EXPECT_EQ(run.logged("Start From "), 9);
  EXPECT_TRUE(run.logged("Start From 9:0|0|30|28|25|0|0|0|0"));
  run.forgetLog();
  LC_SephirothicTree::Instance()->Debug_GenerateSephirotFullPath(9, 6, 3);
  EXPECT_TRUE(run.logged("Count 3") && run.logged("9|7|6") && run.logged("9|8|6"));
}

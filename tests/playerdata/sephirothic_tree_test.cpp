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

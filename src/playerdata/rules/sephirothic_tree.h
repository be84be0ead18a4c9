// The tree of ten nodes and twenty-two paths on which unit formulas are researched. Nodes 3 to 9 carry one metal each;
// a formula's path is a list of such metals. It never changes.
#pragma once

#include "platform/ground/basics/mathematics.h"

#include <string>
#include <string_view>
#include <vector>

struct LC_SephirotNode {
  int m_iNodeIndex = 0;       // 1 to 10
  int m_i7MetalCashType = 0;  // 0: none
  platform::Color m_kNodeColor;
  std::string_view m_kNodeName_English, m_kNodeName_Hebrew1, m_kNodeName_Hebrew2;  // the last in Hebrew script
};

struct LC_SephirotPath {
  int m_iPathIndex = 0;  // 11 to 32
  std::string_view m_kPathName_Hebrew1, m_kSymbolName;
};

class LC_SephirothicTree {
public:
  static LC_SephirothicTree* Instance();  // builds the tree, and again until the palette has given its colours
  void Init();

  const LC_SephirotNode* GetSephirotNode(int iNodeIndex) const;
  const LC_SephirotPath* GetSephirotPath(int iPathIndex) const;
  int GetSephoirotPathIndexByNodeIndex(int iStartNodeIndex, int iEndNodeIndex) const;  // 0: nothing joins them

  // For whoever authors formulas: the walks between the nodes.
  void Debug_DrawSephirotMap() const;
  void Debug_GenerateSephirotFullPath(int iStartNodeIndex, int iEndNodeIndex, int iDeepestPathLength) const;
  void Debug_SaveSephirothicTreeConfigToFile(const std::string& kFileName) const;

private:
  using Walk = std::vector<int>;
  std::vector<Walk> _collectWalks(int iStart, int iEnd, int iMostNodes) const;  // short ones first

  std::vector<LC_SephirotNode> m_kSephirotNodes;
  bool m_bHasPalette = false;
};

// The tree of ten nodes and twenty-two paths on which unit formulas are researched. Nodes 3 to 9 carry one metal each;
// a formula's path is a list of such metals. It never changes.
#pragma once

#include "platform/ground/basics/mathematics.h"

#include <boost/describe.hpp>
#include <map>
#include <string>
#include <string_view>
#include <vector>

struct LC_SephirotNode {
  static LC_SephirotNode Of(int iNodeIndex);  // 1 to 10; another is logged and left as below

  int m_iNodeIndex = 0;
  int m_i7MetalCashType = 0;  // 0: none
  platform::Color m_kNodeColor{0, 0, 0, 1};
  std::string_view m_kNodeName_English = "NoUse", m_kNodeName_Hebrew1 = "NoUse";
  std::string_view m_kNodeName_Hebrew2 = "NoUse";  // in Hebrew script
  BOOST_DESCRIBE_CLASS(LC_SephirotNode, (),
                       (m_iNodeIndex, m_i7MetalCashType, m_kNodeColor, m_kNodeName_English, m_kNodeName_Hebrew1,
                        m_kNodeName_Hebrew2),
                       (), ())
};

struct LC_SephirotPath {
  static LC_SephirotPath Of(int iPathIndex);  // 11 to 32; likewise

  int m_iPathIndex = 0;
  std::string_view m_kPathName_Hebrew1 = "UnKnow", m_kPathName_Hebrew2 = "UnKown", m_kSymbolName = "NotDefine";
  BOOST_DESCRIBE_CLASS(LC_SephirotPath, (), (m_iPathIndex, m_kPathName_Hebrew1, m_kPathName_Hebrew2, m_kSymbolName), (),
                       ())
};

class LC_SephirothicTree {
public:
  static LC_SephirothicTree* Instance();  // builds the tree, and again until the palette has given its colours
  void Init();

  const LC_SephirotNode* GetSephirotNode(int iNodeIndex) const;
  const LC_SephirotPath* GetSephirotPath(int iPathIndex) const;
  int GetSephoirotPathIndexByNodeIndex(int iStartNodeIndex, int iEndNodeIndex) const;  // 0: nothing joins them

  BOOST_DESCRIBE_CLASS(LC_SephirothicTree, (),
                       (Instance, GetSephirotNode, GetSephirotPath, GetSephoirotPathIndexByNodeIndex), (), ())

  // For whoever authors formulas: the walks between the nodes.
  void Debug_DrawSephirotMap() const;
  void Debug_GenerateSephirotFullPath(int iStartNodeIndex, int iEndNodeIndex, int iDeepestPathLength) const;
  void Debug_SaveSephirothicTreeConfigToFile(const std::string& kFileName) const;

private:
  static constexpr int LAST_NODE = 10;
  using Walk = std::vector<int>;
  std::vector<Walk> _collectWalks(int iStart, int iEnd, int iMostNodes) const;  // short ones first

  std::map<int, LC_SephirotNode> m_kSephirotNodeMap;
  std::map<int, LC_SephirotPath> m_kSephirotPathMap;
  int m_kSephirotNodePathMap[LAST_NODE + 1][LAST_NODE + 1] = {};  // the path that joins two nodes
  bool m_bHasPalette = false;
};

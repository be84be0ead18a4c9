/*
 * Keeps the fixed tables of nodes, paths and joins, and answers lookups in them. Init copies the
 * tables into two maps and a square matrix in which a cell holds the path between two nodes, or 0.
 * Instance runs Init before it hands out the tree, so the lookups find it filled. The debug
 * functions read the same matrix to list walks between nodes, print them or write them out as
 * table rows.
 */
#include "playerdata/rules/sephirothic_tree.h"

#include "core/debug/debug.h"
#include "core/helpers/manager.h"
#include "core/shared/protocol_enums.h"
#include "platform/ground/description/class_registration.h"
#include "platform/ground/system/files.h"
#include "ui/framework/color_platte.h"

#include <algorithm>

PLATFORM_CLASS(LC_SephirotNode)
PLATFORM_CLASS(LC_SephirotPath)
PLATFORM_CLASS(LC_SephirothicTree)

namespace {

constexpr platform::Color METAL{0, 0, 0, 1};  // until the palette is there
// The second field is the metal's cash type. Rows with 0 keep the colour written here; the others
// take theirs from the palette in Of.
const LC_SephirotNode NODES[] = {
  {1, 0, {1, 1, 1, 1}, "Crown", "Kether", "כֶּתֶר"},
  {2, 0, {0.2f, 0.2f, 0.2f, 1}, "Wisdom", "Chhokmah", "חכמה"},
  {3, CT_LEAD, METAL, "Understanding", "Binah", "בינה"},
  {4, CT_TIN, METAL, "Love", "Chesed", ""},
  {5, CT_IRON, METAL, "Severity", "Geburah", ""},
  {6, CT_GOLD, METAL, "Beauty", "Tiphareth", ""},
  {7, CT_COPPER, METAL, "Victory", "Netsah", ""},
  {8, CT_HG, METAL, "Spendor", "Hod", ""},
  {9, CT_SILVER, METAL, "Foundation", "Yesod", ""},
  {10, 0, {1, 235 / 255.0f, 4 / 255.0f, 1}, "Kingdom", "Malkuth", ""},
};

struct PathNames {
  int iPathIndex;
  std::string_view kLetter, kSymbol;
};
constexpr PathNames PATHS[] = {
  {11, "Aleph", "Air"},   {12, "Beth", "Mercury"},   {13, "Gimel", "Moon"},       {14, "Daleth", "Venus"},
  {15, "Vav", "Aries"},   {16, "Zain", "Taurus"},    {17, "Cheth", "Gemini"},     {18, "Teth", "Cancer"},
  {19, "Yod", "Leo"},     {20, "Kaph", "Virgo"},     {21, "Lamed", "Jupiter"},    {22, "Mem", "Libra"},
  {23, "Num", "Water"},   {24, "Samekh", "Scorpio"}, {25, "Ayin", "Sagittarius"}, {26, "Peh", "Capricorn"},
  {27, "Tzaddi", "Mars"}, {28, "Qoph", "Aquarius"},  {29, "Resh", "Pisces"},      {30, "Shin", "Sun"},
  {31, "Tav", "Fire"},    {32, "", "Saturn"},
};

struct Join {
  int iNodeA, iNodeB, iPath;
};
// Each pair is listed once and holds in both directions. Nodes 1, 2 and 10 appear in no join, so
// no walk passes through them, and paths 11 to 16, 29, 31 and 32 have names but join nothing here.
constexpr Join JOINS[] = {{3, 5, 18}, {3, 6, 17}, {4, 5, 19}, {4, 6, 20}, {4, 7, 21}, {5, 6, 22}, {5, 8, 23},
                          {6, 7, 24}, {6, 8, 26}, {6, 9, 25}, {7, 8, 27}, {7, 9, 28}, {8, 9, 30}};

constexpr int FIRST_PATH = 11, LAST_PATH = 32, MOST_WALKS = 10001;

std::string Joined(const std::vector<int>& kNumbers, char cSeparator) {
  std::string kText;
  // The separator is added zero times before the first number and once before each later one, so
  // 3, 5 and 8 give "3|5|8" and an empty list gives an empty text.
  for (int iNumber : kNumbers) kText.append(kText.empty() ? 0 : 1, cSeparator).append(std::to_string(iNumber));
  return kText;
}

}  // namespace

LC_SephirotNode LC_SephirotNode::Of(int iNodeIndex) {
  const LC_SephirotNode* kListed = std::ranges::find(NODES, iNodeIndex, &LC_SephirotNode::m_iNodeIndex);
  if (kListed == std::end(NODES)) {
    GS_Debug::LogError("Undefined Node");
    return {.m_iNodeIndex = iNodeIndex};
  }
  LC_SephirotNode kNode = *kListed;
  const UT_ColorPlatte* kPalette = UT_ColorPlatte::Instance();
  // Without a palette the metal nodes keep the placeholder colour; Instance builds the tree again
  // later to replace it.
  if (kPalette && kNode.m_i7MetalCashType != 0) kNode.m_kNodeColor = kPalette->GetCashColor(kNode.m_i7MetalCashType);
  return kNode;
}

LC_SephirotPath LC_SephirotPath::Of(int iPathIndex) {
  const PathNames* kNames = std::ranges::find(PATHS, iPathIndex, &PathNames::iPathIndex);
  if (kNames != std::end(PATHS)) return {iPathIndex, kNames->kLetter, "", kNames->kSymbol};
  GS_Debug::LogError("Undefined Path");
  return {.m_iPathIndex = iPathIndex};
}

LC_SephirothicTree* LC_SephirothicTree::Instance() {
  auto* kTree = TheManager<LC_SephirothicTree>();
  // While there is no palette, each call rebuilds the tree. Init assigns to the map entries in
  // place, so node pointers handed out earlier stay valid and see the new colours.
  if (!kTree->m_bHasPalette) kTree->Init();
  return kTree;
}

void LC_SephirothicTree::Init() {
  m_bHasPalette = UT_ColorPlatte::Instance() != nullptr;
  for (int i = 1; i <= LAST_NODE; ++i) m_kSephirotNodeMap[i] = LC_SephirotNode::Of(i);
  for (int i = FIRST_PATH; i <= LAST_PATH; ++i) m_kSephirotPathMap[i] = LC_SephirotPath::Of(i);
  // Both directions are written, so lookups need not order their nodes. Row and column 0 stay 0.
  for (const auto& [a, b, iPath] : JOINS) m_kSephirotNodePathMap[a][b] = m_kSephirotNodePathMap[b][a] = iPath;
}

const LC_SephirotNode* LC_SephirothicTree::GetSephirotNode(int iNodeIndex) const {
  if (const auto it = m_kSephirotNodeMap.find(iNodeIndex); it != m_kSephirotNodeMap.end()) return &it->second;
  GS_Debug::LogError("Can't Find Sephirot Node ", iNodeIndex);
  return nullptr;
}

const LC_SephirotPath* LC_SephirothicTree::GetSephirotPath(int iPathIndex) const {
  if (const auto it = m_kSephirotPathMap.find(iPathIndex); it != m_kSephirotPathMap.end()) return &it->second;
  GS_Debug::LogError("Can't Find Sephirot Path ", iPathIndex);
  return nullptr;
}

int LC_SephirothicTree::GetSephoirotPathIndexByNodeIndex(int iStartNodeIndex, int iEndNodeIndex) const {
  // Index 0 is allowed because the matrix has a row for it, which reads as not joined. Other
  // indices outside the table also give 0, without a log.
  const auto IsInTable = [](int iIndex) { return iIndex >= 0 && iIndex <= LAST_NODE; };
  if (!IsInTable(iStartNodeIndex) || !IsInTable(iEndNodeIndex)) return 0;
  return m_kSephirotNodePathMap[iStartNodeIndex][iEndNodeIndex];
}

void LC_SephirothicTree::Debug_DrawSephirotMap() const {
  for (int iStart = LAST_NODE; iStart >= 2; --iStart) {
    std::vector<int> kPaths;
    // Columns run from node 10 down to node 2, like the rows. The row of node 9 reads
    // 0|0|30|28|25|0|0|0|0, as it is joined to 8, 7 and 6.
    for (int iEnd = LAST_NODE; iEnd >= 2; --iEnd) kPaths.push_back(GetSephoirotPathIndexByNodeIndex(iStart, iEnd));
    GS_Debug::Log("Start From ", iStart, ":", Joined(kPaths, '|'));
  }
}

// The first step leads to a lower node, all later ones anywhere.
std::vector<LC_SephirothicTree::Walk> LC_SephirothicTree::_collectWalks(int iStart, int iEnd, int iMostNodes) const {
  // The list of open walks is worked through from the front while longer ones are added at the
  // back. Walks are therefore found in order of length, which both callers rely on.
  std::vector<Walk> kFound, kOpen = {{iStart}};
  size_t iHeld = 1;
  for (size_t i = 0; i < kOpen.size(); ++i) {
    // This has to be a copy: the push_back below can move the list's storage and would leave a
    // reference dangling.
    const Walk kWalk = kOpen[i];
    // The limit on nodes counts both ends. The limit on walks is tested before a walk is extended,
    // so the number held can pass it by a few, and it is the longest walks that go missing.
    if (static_cast<int>(kWalk.size()) >= iMostNodes || iHeld >= MOST_WALKS) continue;
    for (int iNext = 1; iNext <= LAST_NODE; ++iNext) {
      if (GetSephoirotPathIndexByNodeIndex(kWalk.back(), iNext) == 0) continue;
      if (kWalk.size() == 1 && iNext >= iStart) continue;
      Walk kLonger = kWalk;
      kLonger.push_back(iNext);
      ++iHeld;
      // A walk that reaches the end is recorded and also extended further. Nodes may repeat, so
      // from 5 to 3 both 5-3 and 5-3-5-3 are found.
      if (iNext == iEnd) kFound.push_back(kLonger);
      kOpen.push_back(std::move(kLonger));
    }
  }
  return kFound;
}

void LC_SephirothicTree::Debug_GenerateSephirotFullPath(int iStartNodeIndex, int iEndNodeIndex,
                                                        int iDeepestPathLength) const {
  const std::vector<Walk> kWalks = _collectWalks(iStartNodeIndex, iEndNodeIndex, iDeepestPathLength);
  GS_Debug::Log("Sephirot Path Count ", kWalks.size());
  size_t iBetween = 0;
  for (const Walk& kWalk : kWalks) {
    if (kWalk.size() == 2) continue;  // joined directly
    // A heading is printed each time the length changes. Found walks have at least two nodes, so
    // the subtraction cannot wrap around.
    if (kWalk.size() - 2 != iBetween) GS_Debug::Log("Nodes Between ", iBetween = kWalk.size() - 2);
    GS_Debug::Log(Joined(kWalk, '|'));
  }
}

void LC_SephirothicTree::Debug_SaveSephirothicTreeConfigToFile(const std::string& kFileName) const {
  constexpr int MOST_NODES = 8;
  std::string kText = "ID,Descript,PathLength,StartNodeIndex,EndNodeIndex,MidNodeIndics\n"
                      "_iID,_kDescript,_iPathLength,_iStartNodeIndex,_iEndNodeIndex,_kMidNodeIndics\n"
                      "int,StringType,int,int,int,StringType\n"
                      "ID,Descript,PathLength,StartNodeIndex,EndNodeIndex,MidNodeIndics\n"
                      "Localization,xx,xx,xx,xx,xx\n";
  for (int iStart = 9; iStart >= 3; --iStart)
    for (int iEnd = iStart - 1; iEnd >= 3; --iEnd) {
      int iLength = 0, iRunning = 0;
      for (const Walk& kWalk : _collectWalks(iStart, iEnd, MOST_NODES)) {
        const int iWalkLength = static_cast<int>(kWalk.size());
        if (iWalkLength == 2) continue;
        // The running number starts again at 1 for each new length, which works only because walks
        // of equal length come together.
        iRunning = iWalkLength == iLength ? iRunning + 1 : 1;
        iLength = iWalkLength;
        // The ID packs length, start, end and running number into decimal digits, with three
        // digits for the last. The first walk of four nodes from 5 to 3 gives
        // 40503001,5-3-5-3,4,5,3,3|5.
        kText += Joined({iLength * 10'000'000 + iStart * 100'000 + iEnd * 1000 + iRunning}, ',') + "," +
                 Joined(kWalk, '-') + "," + Joined({iLength, iStart, iEnd}, ',') + "," +
                 Joined({kWalk.begin() + 1, kWalk.end() - 1}, '|') + "\n";
      }
    }
  if (platform::writeFile(kFileName, kText)) GS_Debug::Log("Save To File ", kFileName);
  else GS_Debug::LogError("Can't Create File ", kFileName);
}

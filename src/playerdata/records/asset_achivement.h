// The achievements that the player has completed, and the named counters that they are measured by.
#pragma once

#include "platform/ground/basics/ordered_map.h"
#include "playerdata/records/asset_base.h"

#include <string>
#include <vector>

namespace Protocol {
class MG_AssetAchivement_Data;
}

class LC_Asset_Achivement : public LC_AssetBase {
public:
  // Assigning a fresh object empties the list and the map together, and covers members added later
  // without a change here.
  void ReUse() override { *this = {}; }
  void SaveAssetToPB(Protocol::MG_AssetAchivement_Data& kPB) const;
  void LoadAssetFromPB(const Protocol::MG_AssetAchivement_Data* kPB);

  int GetVariable(const std::string& kKey) const;
  int AddVariable(const std::string& kKey, int iAddValue);  // the new value
  bool IsCompleteAchivement(int iAchivementID) const;
  // A second call with the same id changes nothing and marks nothing.
  void AddCompleteAchivement(int iAchivementID);
  int GetCompleteAchivementCount() const { return static_cast<int>(m_kCompleteAchivementIDList.size()); }
  void ClearCompleteAchivement();  // the counters stay

private:
  // In order of completion; IsCompleteAchivement searches it from the front.
  std::vector<int> m_kCompleteAchivementIDList;
  platform::OrderedMap<std::string, int> m_kAchivementVariableMap;

  // Code that works from this description reaches the methods listed here; ReUse, saving and
  // loading are not among them.
  BOOST_DESCRIBE_CLASS(LC_Asset_Achivement, (LC_AssetBase),
                       (GetVariable, AddVariable, IsCompleteAchivement, AddCompleteAchivement,
                        GetCompleteAchivementCount, ClearCompleteAchivement),
                       (), ())
};

// The world map: the world clock's values and one entry for each area that the player owns, with its production and its
// rebellion. Battles, the world clock and the commands write these values directly.
//
// World time counts minutes, 1440 a day. The magic force comes from the areas, rebelling ones included, and from the
// achievement points reached; it is never saved.
#pragma once

#include "platform/ground/basics/ordered_map.h"
#include "playerdata/records/asset_base.h"

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

namespace Protocol {
class MG_AssetWorldArea_Data;
}

class LC_Asset_WorldArea : public LC_AssetBase {
public:
  struct DataEntry {
    int m_iAreaID = 0;
    uint64_t m_ulLastAutoProductWorldTime = 0;  // up to which hours were credited
    int m_iAutoProductContentIndex = 0;         // which of the area's products
    int m_iAutoProductHour = 0;                 // credited and not yet collected
    uint64_t m_ulLastLiberateWorldTime = 0;     // won last, or risen last
    int m_iLiberateCount = 0;

    bool m_bIsRebel = false;  // from here on: the rebellion
    int m_iRebelDifficultConfigID = 0;
    float m_fRebelAdditionDifficultRate = 0;
    int m_iRebelRetryCount = 0;
    int m_iRebelRandomMapLogicID = 0;
    int m_iRebelRandomUnitTypeID_1 = 0, m_iRebelRandomUnitTypeID_2 = 0, m_iRebelRandomUnitTypeID_3 = 0;
    std::string m_kRebelMapLogicScriptInitData;
    void ClearRebelData();

    BOOST_DESCRIBE_CLASS(DataEntry, (),
                         (m_iAreaID, m_ulLastAutoProductWorldTime, m_iAutoProductContentIndex, m_iAutoProductHour,
                          m_ulLastLiberateWorldTime, m_iLiberateCount, m_bIsRebel, m_iRebelDifficultConfigID,
                          m_fRebelAdditionDifficultRate, m_iRebelRetryCount, m_iRebelRandomMapLogicID,
                          m_iRebelRandomUnitTypeID_1, m_iRebelRandomUnitTypeID_2, m_iRebelRandomUnitTypeID_3,
                          m_kRebelMapLogicScriptInitData, ClearRebelData),
                         (), ())
  };
  using EntryMap = platform::OrderedMap<int, std::shared_ptr<DataEntry>>;  // scripts and screens keep entries

  void ReUse() override { *this = {}; }
  void SaveAssetToPB(Protocol::MG_AssetWorldArea_Data& kPB) const;
  void LoadAssetFromPB(const Protocol::MG_AssetWorldArea_Data* kPB);

  std::shared_ptr<DataEntry> GetAreaEntry(int iAreaID) const;
  const EntryMap& GetDataEntries() const { return m_kDataEntries; }
  int GetAreaEntryCount() const { return m_kDataEntries.size(); }
  int GetDataEntriesCount() const { return GetAreaEntryCount(); }
  std::shared_ptr<DataEntry> AddAreaEntry(int iAreaID);  // makes it the player's
  void RemoveAreaEntry(int iAreaID);

  int GetRebelAreaCount() const;
  int GetRebelAreaRandomID() const;  // the first that rebels; 0: none
  std::vector<int> GetAllRebelAreaDifficultIDList() const;

  int WorldMagicForce() const { return m_iWorldMagicForce; }
  void RecomputeWorldStatus();

  uint32_t m_uiWorldDayTime = 0;  // minutes of the day
  uint32_t m_uiWorldDay = 0;
  uint64_t m_ulWorldTotalTime = 0;
  uint64_t m_ulWorldLiberateCount = 0;
  uint64_t m_ulWorldLastRebelTime = 0;
  uint64_t m_ulLastUpdateSystemTime = 0;  // system seconds at the last step of the world clock

private:
  int m_iWorldMagicForce = 0;
  EntryMap m_kDataEntries;
  BOOST_DESCRIBE_CLASS(LC_Asset_WorldArea, (LC_AssetBase),
                       (GetAreaEntry, GetAreaEntryCount, AddAreaEntry, RemoveAreaEntry, GetRebelAreaCount,
                        GetRebelAreaRandomID, GetAllRebelAreaDifficultIDList, WorldMagicForce, RecomputeWorldStatus,
                        m_uiWorldDayTime, m_uiWorldDay, m_ulWorldTotalTime),
                       (), ())
};

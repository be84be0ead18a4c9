// Rewarded videos: how many were watched today, when the next one may be, and the coins not yet collected. Each video
// brings 10 coins and a longer wait for the next one.
#pragma once

#include "playerdata/records/asset_base.h"

#include <cstdint>

namespace Protocol {
class MG_AssetAdvertisement_Data;
}

class LC_Asset_Advertisement : public LC_AssetBase {
public:
  void ReUse() override { *this = {}; }
  void SaveAssetToPB(Protocol::MG_AssetAdvertisement_Data& kPB) const;
  void LoadAssetFromPB(const Protocol::MG_AssetAdvertisement_Data* kPB);

  int FinishMovieCount() const { return m_iFinishedMovieCount; }
  uint64_t NextMovieReadyTime() const { return m_ullNextMovieReadyTime; }  // system seconds; 0: at once
  uint32_t RewardCoinCount() const { return m_uiRewardCoinCount; }

  void FinishWatchMovie();
  void ClearRewardCoin();
  void StandAlone_RefreshAdvertisement();  // a new day; the coins stay
  void UpdateLogic();                      // raises or clears the notification

  uint64_t m_ullLastRefreshSystemTime = 0;  // date-time ticks

private:
  int m_iFinishedMovieCount = 0;
  uint64_t m_ullNextMovieReadyTime = 0;
  uint32_t m_uiRewardCoinCount = 0;
  BOOST_DESCRIBE_CLASS(LC_Asset_Advertisement, (LC_AssetBase),
                       (FinishMovieCount, NextMovieReadyTime, RewardCoinCount, FinishWatchMovie, ClearRewardCoin), (),
                       ())
};

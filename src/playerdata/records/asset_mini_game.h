// Prices, plays left and prizes of the three mini-games. The commands change these fields directly. Plays left only go
// down; a new game sets them back.
#pragma once

#include "core/shared/contents.h"
#include "playerdata/records/asset_base.h"

#include <cstdint>

namespace Protocol {
class MG_AssetMiniGame_Data;
}

class LC_Asset_MiniGame : public LC_AssetBase {
public:
  void ReUse() override;
  void SaveAssetToPB(Protocol::MG_AssetMiniGame_Data& kPB) const;
  void LoadAssetFromPB(const Protocol::MG_AssetMiniGame_Data* kPB);

  int m_iSacrifice_LuckValue = 0;  // the luck values and refresh days are kept, no rule reads them
  int m_iDice_LuckValue = 0;
  int m_iDice_PlayPrice = 0;
  int m_iDice_PlayReward = 0;
  int m_iDice_PlayLeftCount = 0;
  uint32_t m_uiDice_LastRefreshDay = 0;
  int m_iSlotMachine_LuckValue = 0;
  int m_iSlotMachine_PlayPrice = 0;
  ContentList m_kSlotMachine_Content;  // emptied and refilled, never replaced: the reels hold its entries
  int m_iSlotMachine_PlayLeftCount = 0;
  uint32_t m_uiSlotMachine_LastRefreshDay = 0;

  BOOST_DESCRIBE_CLASS(LC_Asset_MiniGame, (LC_AssetBase), (m_iDice_PlayLeftCount, m_iSlotMachine_PlayLeftCount), (), ())
};

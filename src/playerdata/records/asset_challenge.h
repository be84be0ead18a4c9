// The two challenge modes and their shop: today's tickets, the best results, the unit types sent into each mode, and
// the shop's offers, whose w is how many are still for sale.
#pragma once

#include "core/shared/contents.h"
#include "playerdata/records/asset_base.h"
#include "playerdata/records/fight_slots.h"

#include <cstdint>
#include <vector>

namespace Protocol {
class MG_AssetChallenge_Data;
}

// The endless and the push mode have parallel methods but differ in detail: changes of endless
// tickets and slots also mark a content semaphore, which those of the push mode do not.
class LC_Asset_Challenge : public LC_AssetBase {
public:
  // The fresh object brings its slots with their semaphores, and leaves tickets at 0 until a
  // refresh or a load sets them.
  void ReUse() override { *this = {}; }
  void SaveAssetToPB(Protocol::MG_AssetChallenge_Data& kPB) const;
  void LoadAssetFromPB(const Protocol::MG_AssetChallenge_Data* kPB);

  void StandAlone_RefreshChallengeTicket();  // a new day; tickets left are lost
  // Replaces all offers, sold or not.
  void StandAlone_RefreshChallengeShop();

  // The list is read-only, but its offers are shared objects, and a refresh changes what this
  // reference shows.
  const ContentList& GetChallenge_ShopContentList() const { return m_kChallenge_ShopContentList; }
  ContentVector GetChallenge_ShopContent(int iIndex) const;
  // False if there is no such offer or it held too few; in the second case it is emptied all the
  // same.
  bool ReduceChallenge_ShopContent(int iIndex, int iReduceCount);

  int GetChallengeEndless_FightUnitTypeID(int iIndex) const { return m_kEndlessSlots.Get(iIndex); }
  int GetChallengeEndless_FightUnitCount() const { return static_cast<int>(m_kEndlessSlots.All().size()); }
  bool EndlessExistUnit(int iUnitTypeID) const { return m_kEndlessSlots.Holds(iUnitTypeID); }
  bool Check_ChallengeEndless_FightUnits() const { return !m_kEndlessSlots.All().empty(); }
  // Overwrites kResult; what it held before is lost.
  void GetChallengeEndless_AllFightUnitTypeIDs(std::vector<int>& kResult) const { kResult = m_kEndlessSlots.All(); }
  void SetChallengeEndlss_FightUnitTypeID(int iIndex, int iUnitTypeID);
  void ReduceEndlessTicket();
  // Keeps the higher of the old and the new score.
  void SetChallengeEndless_MaxScore(uint64_t ullMaxScore);

  int GetChallengePush_FightUnitTypeID(int iIndex) const { return m_kPushSlots.Get(iIndex); }
  int GetChallengePush_FightUnitCount() const { return static_cast<int>(m_kPushSlots.All().size()); }
  bool PushExistUnit(int iUnitTypeID) const { return m_kPushSlots.Holds(iUnitTypeID); }
  bool Check_ChallengePush_FightUnits() const { return !m_kPushSlots.All().empty(); }
  // Returns a copy, which later changes of the slots do not reach.
  std::vector<int> GetChallengePush_AllFightUnitTypeIDs() const { return m_kPushSlots.All(); }
  void SetChallengePush_FightUnitTypeID(int iIndex, int iUnitTypeID) { m_kPushSlots.Set(iIndex, iUnitTypeID); }
  void ReducePushTicket();
  // Takes the level as given, even a lower one, unlike the endless score; the caller has to
  // compare first.
  void RecordNewChallengePushLevel(int iNewLevel) { m_iChallengePush_MaxLevel = iNewLevel; }

  // Saved with the record, but raised by none of its methods.
  int m_iManulRefreshChallengeCount = 0;                   // since the last daily refresh
  uint64_t m_ullLastRefreshChallengeTicketSystemTime = 0;  // date-time ticks, like the next
  uint64_t m_ullLastRefreshChallengeShopSystemTime = 0;
  uint64_t m_ullChallengeEndless_MaxScore = 0;
  // Not below 0 through ReduceEndlessTicket, which does nothing without a ticket.
  int m_iTicket_Endless = 0;
  int m_iChallengePush_MaxLevel = 0;
  int m_iTicket_Push = 0;

private:
  // Replaced only by a shop refresh, a load or ReUse; a sale changes the w of an offer, never the
  // length.
  ContentList m_kChallenge_ShopContentList;
  // Each set of slots gets its own semaphore type, so the two modes can be told apart by
  // listeners.
  FightSlots m_kEndlessSlots{LC_SemaphoreManager::ST_ASSET_CHALLENGE_ENDLESS_ENTRY};
  FightSlots m_kPushSlots{LC_SemaphoreManager::ST_ASSET_CHALLENGE_PUSH_FIGHTUNIT};

  BOOST_DESCRIBE_CLASS(LC_Asset_Challenge, (LC_AssetBase),
                       (m_iTicket_Endless, m_iTicket_Push, m_ullChallengeEndless_MaxScore, m_iChallengePush_MaxLevel,
                        GetChallenge_ShopContentList, GetChallenge_ShopContent, ReduceChallenge_ShopContent,
                        GetChallengeEndless_FightUnitTypeID, GetChallengeEndless_FightUnitCount, EndlessExistUnit,
                        Check_ChallengeEndless_FightUnits, GetChallengeEndless_AllFightUnitTypeIDs,
                        SetChallengeEndlss_FightUnitTypeID, ReduceEndlessTicket, SetChallengeEndless_MaxScore,
                        GetChallengePush_FightUnitTypeID, GetChallengePush_FightUnitCount, PushExistUnit,
                        Check_ChallengePush_FightUnits, GetChallengePush_AllFightUnitTypeIDs,
                        SetChallengePush_FightUnitTypeID, ReducePushTicket, RecordNewChallengePushLevel),
                       (), ())
};

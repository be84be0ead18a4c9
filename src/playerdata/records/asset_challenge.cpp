/*
 * Runs the stock, the tickets and the records of two challenge modes. The two StandAlone refreshes
 * refill the tickets and draw a new shop, each stamping its own time. Offers are shared objects:
 * GetChallenge_ShopContent hands out the one in the list, and ReduceChallenge_ShopContent writes
 * the remaining number into it. The slots of units look after themselves in FightSlots, which this
 * record only forwards to, saves and loads.
 */
#include "playerdata/records/asset_challenge.h"

#include "core/shared/protocol_enums.h"
#include "core/shared/shared_rules.h"
#include "maps/drops/drop_helper.h"
#include "online/protocol/player_state.pb.h"
#include "platform/ground/basics/random.h"
#include "platform/ground/description/class_registration.h"
#include "platform/ground/system/calendar.h"
#include "playerdata/records/asset_notify.h"

#include <algorithm>

PLATFORM_CLASS(LC_Asset_Challenge)

namespace {

// One row of a draw: it is taken when the number drawn is below fBelow and not below that of an
// earlier row.
struct Package {
  float fBelow;
  int iDropID;
  float fPrice;
};
// The bounds are cumulative and must rise: the rows get 30, 20, 30 and 20 percent of the draws. A
// draw of 0.42 fails 0.3 but passes 0.5, so it takes drop 40204. The last bound lies above any
// draw from 0 to 1, so the search finds a row each time and its result can be dereferenced
// unchecked.
constexpr Package SHOP_PACKAGES[] = {{0.3f, 60204, 10000},
                                     {0.5f, 40204, 10000},
                                     {0.8f, 50202, 10000},
                                     {2, 10003, 1000}};

void MarkEndlessContent() { LC_Helper::MarkSemaphore(LC_SemaphoreManager::ST_ASSET_CHALLENGE_ENDLESS_CONTENT); }
uint64_t Now() { return static_cast<uint64_t>(platform::localNow()); }

}  // namespace

void LC_Asset_Challenge::StandAlone_RefreshChallengeTicket() {
  m_ullLastRefreshChallengeTicketSystemTime = Now();
  // Set to the maximum instead of added to, so unused tickets do not pile up.
  m_iTicket_Endless = LC_Helper::CHALLENGE_ENDLESS_MAX_TICKET;
  m_iTicket_Push = LC_Helper::CHALLENGE_PUSH_MAX_TICKET;
  MarkEndlessContent();
}

// The count of manual refreshes is not touched here; it is a public field for the caller to keep.
void LC_Asset_Challenge::StandAlone_RefreshChallengeShop() {
  m_ullLastRefreshChallengeShopSystemTime = Now();
  ContentList kOffers;
  for (int i = 0; i < LC_Helper::CHALLENGE_SHOP_CONTENT_MAX_COUNT; ++i) {
    const float fDraw = platform::gameRandom().real(0, 1);
    const Package& kPackage = *std::find_if(std::begin(SHOP_PACKAGES), std::end(SHOP_PACKAGES),
                                            [fDraw](const Package& kCandidate) { return fDraw < kCandidate.fBelow; });
    LC_DropHelper::StandAlone_GenerateDropContent(kPackage.iDropID, kPackage.fPrice, kOffers);
    for (const ContentVector& kOffer : kOffers)  // those of earlier rounds are drawn anew as well
      if (KindOf(kOffer) == VT_ITEM) kOffer->set_w(platform::gameRandom().whole(1, 4));
  }
  // Offers are merged once, after the last round, because the loop still rewrites the w of items
  // already drawn. The old stock is replaced as a whole, so indices from before the refresh no
  // longer mean the same offers.
  m_kChallenge_ShopContentList = UT_Helper::MergeVect4IntList(kOffers);
  LC_Helper::MarkSemaphore(LC_SemaphoreManager::ST_ASSET_CHALLENGE_SHOP_CONTENT);
  LC_Helper::PushNotify(LC_Asset_Notify::NT_CHALLENGE_SHOP);
}

// Any index outside the list, negative ones included, gives null instead of an error.
ContentVector LC_Asset_Challenge::GetChallenge_ShopContent(int iIndex) const {
  const bool bThere = iIndex >= 0 && iIndex < static_cast<int>(m_kChallenge_ShopContentList.size());
  return bThere ? m_kChallenge_ShopContentList[iIndex] : nullptr;
}

bool LC_Asset_Challenge::ReduceChallenge_ShopContent(int iIndex, int iReduceCount) {
  const ContentVector kOffer = GetChallenge_ShopContent(iIndex);
  if (!kOffer) return false;
  // A reduction beyond the stock still empties it: with 3 left, taking 2 leaves 1 and returns
  // true, while taking 5 leaves 0 and returns false. An offer at 0 stays in the list, so the
  // indices of the others hold.
  const bool bEnough = CountOf(kOffer) >= iReduceCount;
  kOffer->set_w(bEnough ? CountOf(kOffer) - iReduceCount : 0);
  LC_Helper::MarkSemaphore(LC_SemaphoreManager::ST_ASSET_CHALLENGE_SHOP_ENTRY, iIndex);
  return bEnough;
}

void LC_Asset_Challenge::SetChallengeEndlss_FightUnitTypeID(int iIndex, int iUnitTypeID) {
  // The content semaphore is marked only when Set returns true.
  if (m_kEndlessSlots.Set(iIndex, iUnitTypeID)) MarkEndlessContent();
}

void LC_Asset_Challenge::ReduceEndlessTicket() {
  if (m_iTicket_Endless < 1) return;
  --m_iTicket_Endless;
  MarkEndlessContent();
}

void LC_Asset_Challenge::ReducePushTicket() {
  if (m_iTicket_Push > 0) --m_iTicket_Push;
}

void LC_Asset_Challenge::SetChallengeEndless_MaxScore(uint64_t ullMaxScore) {
  // A lower score than the best one is ignored, so callers can pass every result.
  m_ullChallengeEndless_MaxScore = std::max(m_ullChallengeEndless_MaxScore, ullMaxScore);
}

void LC_Asset_Challenge::SaveAssetToPB(Protocol::MG_AssetChallenge_Data& kPB) const {
  for (const ContentVector& kOffer : m_kChallenge_ShopContentList) *kPB.add_challenge_shopcontentlist() = *kOffer;
  kPB.set_lastrefreshchallengeshopsystemtime(m_ullLastRefreshChallengeShopSystemTime);
  kPB.set_manulrefreshchallengeshopcount(m_iManulRefreshChallengeCount);
  kPB.set_lastrefreshchallengeticketsystemtime(m_ullLastRefreshChallengeTicketSystemTime);
  m_kEndlessSlots.SaveTo(*kPB.mutable_challengeendless_fightunittypeids());
  kPB.set_challengeendless_maxscore(m_ullChallengeEndless_MaxScore);
  kPB.set_challengeendless_ticket(m_iTicket_Endless);
  m_kPushSlots.SaveTo(*kPB.mutable_challengepush_fightunittypeids());
  kPB.set_challengepush_maxlevel(m_iChallengePush_MaxLevel);
  kPB.set_challengepush_ticket(m_iTicket_Push);
}

void LC_Asset_Challenge::LoadAssetFromPB(const Protocol::MG_AssetChallenge_Data* kPB) {
  ReUse();
  if (!kPB) return;
  // Each offer is copied into an object of its own, so the record does not depend on the section
  // after loading.
  for (const auto& kOffer : kPB->challenge_shopcontentlist())
    m_kChallenge_ShopContentList.push_back(std::make_shared<Protocol::ST_Vector4Int_PB>(kOffer));
  m_ullLastRefreshChallengeShopSystemTime = kPB->lastrefreshchallengeshopsystemtime();
  m_iManulRefreshChallengeCount = kPB->manulrefreshchallengeshopcount();
  m_ullLastRefreshChallengeTicketSystemTime = kPB->lastrefreshchallengeticketsystemtime();
  m_kEndlessSlots.LoadFrom(kPB->challengeendless_fightunittypeids());
  m_ullChallengeEndless_MaxScore = kPB->challengeendless_maxscore();
  m_iTicket_Endless = kPB->challengeendless_ticket();
  m_kPushSlots.LoadFrom(kPB->challengepush_fightunittypeids());
  m_iChallengePush_MaxLevel = kPB->challengepush_maxlevel();
  m_iTicket_Push = kPB->challengepush_ticket();
}

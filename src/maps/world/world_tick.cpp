/*
 * Moves the lands forward to the present world time. Run first repairs rebellions of unknown
 * difficulty, then may start a new one, then credits production and finally has the world's status
 * recomputed. The steps work on time stamps in the player's record, and stamps that lie ahead of
 * the clock are pulled back to it before they are used. Rebel and Liberate change a single area
 * and mark its semaphore, by which the area on the map learns of it.
 */
#include "maps/world/world_tick.h"

#include "core/helpers/lists.h"
#include "core/shared/semaphore.h"
#include "core/tables/game_data.h"
#include "maps/logic/difficult_manager.h"
#include "playerdata/records/asset_manager.h"

#include <algorithm>

namespace {

using WorldTick::Area;

constexpr uint64_t MINUTES_OF_HOUR = 60;
constexpr int FEWEST_AREAS_FOR_REBELS = 4;
constexpr uint64_t MINUTES_BETWEEN_REBELLIONS = 540;  // for each one that is going on
constexpr size_t MOST_CANDIDATES = 5;

// Rebels are measured against the strongest troop that the player ever had.
constexpr float EASY_UP_TO = 0.8f, HARD_FROM = 1.5f;
constexpr float EASY_SHARE_OF_AREAS = 0.1f, HARD_SHARE_OF_AREAS = 0.2f;
constexpr float EASY_STRENGTH = 0.6f, HARD_STRENGTH = 1.5f, USUAL_STRENGTH = 0.9f;
constexpr float LOWEST_ADDED_RATE = 0.4f, SPAN_OF_ADDED_RATE = 0.6f;

LC_Asset_WorldArea& World() { return Player().m_kAsset_WorldArea; }

const CF_WorldAreaConfig::DataEntry* RowOrLog(const Area& kArea) {
  return Tables().m_kCSVWorldAreaConfig.NeedEntry(kArea.m_iAreaID, "Can't Find WorldArea Config ");
}

const CF_RebelDifficultConfig::DataEntry* RebelRowOrLog(int iDifficultID) {
  return Tables().m_kCSVRebelDifficultConfig.NeedEntry(iDifficultID, "Can't find rebel difficult config ");
}

// The loyal areas whose peace has run out, the longest free first.
std::vector<Area*> RestlessAreas(uint64_t ulNow) {
  std::vector<Area*> kAreas;
  for (const auto& [iAreaID, kArea] : World().GetDataEntries()) {
    // Done for each area, risen ones included. A stamp in the future would otherwise keep its area
    // quiet until the clock had caught up.
    kArea->m_ulLastLiberateWorldTime = std::min(kArea->m_ulLastLiberateWorldTime, ulNow);
    const auto* kRow = Tables().m_kCSVWorldAreaConfig.GetEntryPtr(iAreaID);
    if (kArea->m_bIsRebel || !kRow) continue;
    // With a pause of 24 hours, an area freed at minute 1000 may rise from minute 2441 on, as 1000
    // + 1440 must lie before now.
    if (kArea->m_ulLastLiberateWorldTime + MINUTES_OF_HOUR * kRow->_iRebelCDInHour < ulNow)
      kAreas.push_back(kArea.get());
  }
  // Areas freed at the same minute keep the order of the record.
  std::ranges::stable_sort(kAreas, {}, &Area::m_ulLastLiberateWorldTime);
  return kAreas;
}

void StirRebellion(uint64_t ulNow) {
  LC_Asset_WorldArea& kWorld = World();
  kWorld.m_ulWorldLastRebelTime = std::min(kWorld.m_ulWorldLastRebelTime, ulNow);
  if (kWorld.GetAreaEntryCount() < FEWEST_AREAS_FOR_REBELS) return;
  // No rebellion counts like one: the pause is 540 minutes with none or one going on and 1620 with
  // three.
  const uint64_t ulPause = MINUTES_BETWEEN_REBELLIONS * std::max(1, kWorld.GetRebelAreaCount());
  if (ulNow <= kWorld.m_ulWorldLastRebelTime + ulPause) return;

  std::vector<Area*> kCandidates = RestlessAreas(ulNow);
  if (kCandidates.empty()) return;
  // Can only shorten the list. As it is sorted, the five that have been free longest remain.
  kCandidates.resize(std::min(kCandidates.size(), MOST_CANDIDATES));
  WorldTick::Rebel(*UT_Helper::RandomPick(kCandidates));
  // Set whether or not Rebel found its table rows, so the next attempt waits for the whole pause
  // either way.
  kWorld.m_ulWorldLastRebelTime = ulNow;
}

// Whole hours only; the minutes beyond them are dropped.
void Produce(Area& kArea, uint64_t ulNow) {
  uint64_t& ulCreditedUntil = kArea.m_ulLastAutoProductWorldTime;
  if (kArea.m_bIsRebel) {
    // Keeps the stamp moving while the area is in revolt, so that time under rebels is not
    // credited after its liberation.
    ulCreditedUntil = ulNow;
    return;
  }
  const auto* kRow = RowOrLog(kArea);
  // The stamp stays, so the hours are not lost while the row cannot be found.
  if (!kRow) return;
  // Without this the unsigned difference below would wrap to a huge number of hours.
  ulCreditedUntil = std::min(ulCreditedUntil, ulNow);
  const auto iHours = static_cast<int64_t>((ulNow - ulCreditedUntil) / MINUTES_OF_HOUR);
  // Leaves the stamp alone, so that the minutes of many short ticks add up to an hour.
  if (iHours < 1) return;
  // Adds up to the limit of the table: 7 hours held, 3 more and a limit of 8 give 8. The sum is
  // made in 64 bits, so a long absence cannot overflow it.
  kArea.m_iAutoProductHour =
    static_cast<int>(std::min<int64_t>(kArea.m_iAutoProductHour + iHours, kRow->_iAutoProduct_TimeLimit));
  ulCreditedUntil = ulNow;
}

// The map should hold a few easy rebellions first, then a few hard ones, and the rest in between.
float WantedShareOfStrength(float fStrength) {
  int iEasy = 0, iHard = 0;
  for (int iDifficultID : World().GetAllRebelAreaDifficultIDList()) {
    const auto* kRow = RebelRowOrLog(iDifficultID);
    if (!kRow) continue;
    const auto fRebels = static_cast<float>(kRow->_iStandardMC);
    // For a strength of 1000, rebels of 1500 and more are hard and those of 800 and less easy; the
    // ones between count for neither.
    if (fRebels >= fStrength * HARD_FROM) ++iHard;
    else if (fRebels <= fStrength * EASY_UP_TO) ++iEasy;
  }
  const auto fAreas = static_cast<float>(World().GetAreaEntryCount());
  // Easy ones are filled up before hard ones. With 30 areas that means 3 easy and then 6 hard;
  // with few areas at least one of each.
  if (iEasy < std::max(1, platform::cut<int>(fAreas * EASY_SHARE_OF_AREAS))) return EASY_STRENGTH;
  if (iHard < std::max(1, platform::cut<int>(fAreas * HARD_SHARE_OF_AREAS))) return HARD_STRENGTH;
  return USUAL_STRENGTH;
}

int DrawRebelDifficultID() {
  const int iStrength = Player().m_kAsset_Troop.GetMaxMC();
  const auto fStrength = static_cast<float>(iStrength);
  const int iWanted = platform::cut<int>(fStrength * WantedShareOfStrength(fStrength));
  // The draw runs between the wanted strength and the player's best: 600 and 1000 when an easy one
  // is due and the best is 1000.
  const int iRebels = platform::gameRandom().whole(iWanted, iStrength);
  return LC_MapLogicDifficultManager::Instance()->ComputeDifficultIDByMC(LC_Helper::MT_REBEL, iRebels);
}

// A game of another version may have saved a difficulty that this one does not know. Such rebels would have no fighters
// and no end.
void RedrawUnknownRebellions() {
  const auto& kDifficulties = Tables().m_kCSVRebelDifficultConfig;
  for (const auto& [iAreaID, kArea] : World().GetDataEntries()) {
    // Loyal areas and known difficulties are passed over, so a sound record is not changed.
    if (!kArea->m_bIsRebel || kDifficulties.ContainsID(kArea->m_iRebelDifficultConfigID)) continue;
    kArea->ClearRebelData();  // it counts no more among those that are going on
    WorldTick::Rebel(*kArea);
  }
}

}  // namespace

// The order matters. Unknown rebellions are redrawn before StirRebellion counts and weighs those
// going on. Production comes after it, so an area that rises in this tick gets nothing for the
// hours since its last credit. One time is used throughout.
void WorldTick::Run() {
  const uint64_t ulNow = World().m_ulWorldTotalTime;
  RedrawUnknownRebellions();
  StirRebellion(ulNow);
  for (const auto& [iAreaID, kArea] : World().GetDataEntries()) Produce(*kArea, ulNow);
  World().RecomputeWorldStatus();
}

void WorldTick::Rebel(Area& kArea) {
  if (!RowOrLog(kArea)) return;
  // Drawn before the area is marked as risen, so it does not count itself among the present
  // rebellions. Both rows are fetched before the first change; if one is missing, the area stays
  // as it was.
  const auto* kRebels = RebelRowOrLog(DrawRebelDifficultID());
  if (!kRebels) return;
  // Old rebel data must go first, as this would wipe what is set below.
  kArea.ClearRebelData();
  kArea.m_bIsRebel = true;
  kArea.m_ulLastLiberateWorldTime = World().m_ulWorldTotalTime;
  SetRebels(kArea, *kRebels);
  LC_Helper::MarkSemaphore(LC_SemaphoreManager::ST_ASSET_WORLDAREA_ENTRY, kArea.m_iAreaID);
}

void WorldTick::SetRebels(Area& kArea, const CF_RebelDifficultConfig::DataEntry& kRebels) {
  // The cast makes this a division of floats; whole numbers would lose the fraction.
  const float fLevel = static_cast<float>(kRebels._iDifficultLevel) / LC_Helper::REBEL_MAX_DIFFICULT_LEVEL;
  kArea.m_iRebelDifficultConfigID = kRebels._iID;
  // Half the highest level gives 0.5 * 0.6 + 0.4 = 0.7, the highest level 1.0.
  kArea.m_fRebelAdditionDifficultRate = fLevel * SPAN_OF_ADDED_RATE + LOWEST_ADDED_RATE;
}

void WorldTick::Liberate(Area& kArea) {
  kArea.ClearRebelData();
  // Starts two pauses at once: the area's own peace, and the world's wait for its next rebellion.
  kArea.m_ulLastLiberateWorldTime = World().m_ulWorldLastRebelTime = World().m_ulWorldTotalTime;
  LC_Helper::MarkSemaphore(LC_SemaphoreManager::ST_ASSET_WORLDAREA_ENTRY, kArea.m_iAreaID);
  // Takes the badge down right away, without waiting for the area on the map to refresh.
  LC_Helper::PopNotify(LC_Asset_Notify::NT_WORLDAREA_REBEL, kArea.m_iAreaID);
}

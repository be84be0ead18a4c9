/*
 * Keeps the owned areas as shared entries, adds and removes them, finds the rebelling ones and
 * carries the whole to and from the saved message. Adding, removing and loading all go through
 * RecomputeWorldStatus, which sums the magic force anew from the tables and from
 * LC_AchivementManager. That manager calls it too when its points are counted again, so the sum
 * follows whichever side moves. The tables and the manager must therefore be there before the
 * first of these calls.
 */
#include "playerdata/records/asset_world_area.h"

#include "core/debug/debug.h"
#include "core/helpers/limits.h"
#include "core/shared/semaphore.h"
#include "core/tables/cell_text.h"
#include "core/tables/game_data.h"
#include "online/protocol/player_state.pb.h"
#include "platform/ground/basics/random.h"
#include "platform/ground/description/class_registration.h"
#include "playerdata/records/asset_notify.h"
#include "playerdata/rules/achivement_manager.h"

#include <algorithm>

PLATFORM_CLASS(LC_Asset_WorldArea::DataEntry)
PLATFORM_CLASS(LC_Asset_WorldArea)

void LC_Asset_WorldArea::DataEntry::ClearRebelData() {
  // Resets the rebellion alone; production, liberation time and liberation count stay. A new
  // rebellion field must be added here as well as to saving and loading, or its old value lasts
  // into the area's next rebellion. Nothing is signalled.
  m_bIsRebel = false;
  m_iRebelDifficultConfigID = 0;
  m_fRebelAdditionDifficultRate = 0;
  m_iRebelRetryCount = 0;
  m_iRebelRandomMapLogicID = 0;
  m_iRebelRandomUnitTypeID_1 = m_iRebelRandomUnitTypeID_2 = m_iRebelRandomUnitTypeID_3 = 0;
  m_kRebelMapLogicScriptInitData.clear();
}

std::shared_ptr<LC_Asset_WorldArea::DataEntry> LC_Asset_WorldArea::GetAreaEntry(int iAreaID) const {
  // The map holds shared pointers, so find gives a pointer to one. The copy returned shares the
  // entry: writing through it changes the player's data.
  const auto* kEntry = m_kDataEntries.find(iAreaID);
  return kEntry ? *kEntry : nullptr;
}

std::shared_ptr<LC_Asset_WorldArea::DataEntry> LC_Asset_WorldArea::AddAreaEntry(int iAreaID) {
  // An area already owned comes back as it is, with its production and rebellion kept; nothing is
  // drawn or signalled again.
  if (auto kPresent = GetAreaEntry(iAreaID)) {
    GS_Debug::LogError("Duplicate Create AreaEntry ", iAreaID);
    return kPresent;
  }
  // Without a table row the area is refused before anything has changed, and the caller gets null.
  const auto* kRow = Tables().m_kCSVWorldAreaConfig.NeedEntry(iAreaID, "Can't find worldarea config ");
  if (!kRow) return nullptr;
  auto kEntry = std::make_shared<DataEntry>();
  kEntry->m_iAreaID = iAreaID;
  // The product is drawn once, at creation, and kept as an index into the row's list. Reordering
  // that list in the table changes what the index of an existing area points to.
  const auto kProducts = UT_Helper::ParseVector4IntList(kRow->_kAutoProduct_ContentList);
  kEntry->m_iAutoProductContentIndex = platform::gameRandom().whole(0, static_cast<int>(kProducts.size()));
  m_kDataEntries.set(iAreaID, kEntry);
  // The sum runs over the map, so the entry has to be stored first. The signals come last, when
  // the new force is in place.
  RecomputeWorldStatus();
  LC_Helper::MarkSemaphore(LC_SemaphoreManager::ST_ASSET_WORLDAREA_ENTRY, iAreaID);
  LC_Helper::MarkSemaphore(LC_SemaphoreManager::ST_ASSET_WORLDAREA_CONTENT);
  LC_Helper::PushNotify(LC_Asset_Notify::NT_WORLD_MAGIC_FORCE);
  return kEntry;
}

void LC_Asset_WorldArea::RemoveAreaEntry(int iAreaID) {
  // An area that is not owned changes and signals nothing. Whoever still holds a removed entry
  // keeps a live object, but it no longer counts and is no longer saved.
  if (!m_kDataEntries.remove(iAreaID)) return;
  RecomputeWorldStatus();
  LC_Helper::MarkSemaphore(LC_SemaphoreManager::ST_ASSET_WORLDAREA_ENTRY, iAreaID);
  LC_Helper::MarkSemaphore(LC_SemaphoreManager::ST_ASSET_WORLDAREA_CONTENT);
}

int LC_Asset_WorldArea::GetRebelAreaCount() const { return static_cast<int>(GetAllRebelAreaDifficultIDList().size()); }

int LC_Asset_WorldArea::GetRebelAreaRandomID() const {
  // Nothing is drawn here: the map's order decides, so repeated calls give the same area while the
  // rebellions stay the same.
  for (const auto& [iAreaID, kEntry] : m_kDataEntries)
    if (kEntry->m_bIsRebel) return iAreaID;
  return 0;
}

// Gives one id for each rebelling area and keeps repeats: two areas that rebel with 3 give {3, 3}.
// GetRebelAreaCount takes the size of this list and relies on that.
std::vector<int> LC_Asset_WorldArea::GetAllRebelAreaDifficultIDList() const {
  std::vector<int> kDifficulties;
  for (const auto& [iAreaID, kEntry] : m_kDataEntries)
    if (kEntry->m_bIsRebel) kDifficulties.push_back(kEntry->m_iRebelDifficultConfigID);
  return kDifficulties;
}

void LC_Asset_WorldArea::RecomputeWorldStatus() {
  // Starting from 0 makes repeated calls harmless.
  m_iWorldMagicForce = 0;
  for (const auto& [iAreaID, kEntry] : m_kDataEntries) {
    // The area id is also the key into the story difficulty table. An area without a row there is
    // reported and adds nothing.
    const auto* kRow = Tables().m_kCSVStoryDifficultConfig.NeedEntry(iAreaID, "Can't Find Story Difficult Config ");
    if (kRow) m_iWorldMagicForce = LimitedSum(m_iWorldMagicForce, kRow->_iGiveMagicForce);
  }
  const LC_AchivementManager& kAchivements = *LC_AchivementManager::Instance();
  // Every level reached adds its force, not just the highest. With levels of 5 at 10 points and 8
  // at 30 points, 30 points add 13 and 29 points add 5.
  for (const auto& kLevel : kAchivements.AchivementIntegralList())
    if (kLevel.m_iIntegralValue <= kAchivements.CurIntegralValue())
      m_iWorldMagicForce = LimitedSum(m_iWorldMagicForce, kLevel.m_iMagicForceValue);
}

void LC_Asset_WorldArea::SaveAssetToPB(Protocol::MG_AssetWorldArea_Data& kPB) const {
  for (const auto& [iAreaID, kEntry] : m_kDataEntries) {
    // This appends, so the message should come in with an empty list, or areas saved earlier stay
    // in it beside these.
    auto* kSaved = kPB.add_arealist();
    kSaved->set_areaid(kEntry->m_iAreaID);
    kSaved->set_lastliberateworldtime(kEntry->m_ulLastLiberateWorldTime);
    kSaved->set_liberatecount(kEntry->m_iLiberateCount);
    kSaved->set_lastautoproductworldtime(kEntry->m_ulLastAutoProductWorldTime);
    kSaved->set_autoproductcontentindex(kEntry->m_iAutoProductContentIndex);
    kSaved->set_autoproducthour(kEntry->m_iAutoProductHour);
    kSaved->set_isrebel(kEntry->m_bIsRebel);
    kSaved->set_rebeldifficultconfigid(kEntry->m_iRebelDifficultConfigID);
    kSaved->set_rebeladditiondifficultrate(kEntry->m_fRebelAdditionDifficultRate);
    kSaved->set_rebelretrycount(kEntry->m_iRebelRetryCount);
    kSaved->set_rebelrandommaplogicid(kEntry->m_iRebelRandomMapLogicID);
    kSaved->set_rebelrandomunittypeid_1(kEntry->m_iRebelRandomUnitTypeID_1);
    kSaved->set_rebelrandomunittypeid_2(kEntry->m_iRebelRandomUnitTypeID_2);
    kSaved->set_rebelrandomunittypeid_3(kEntry->m_iRebelRandomUnitTypeID_3);
    kSaved->set_rebelmaplogicscriptinitdata(kEntry->m_kRebelMapLogicScriptInitData);
  }
  kPB.set_worldday(m_uiWorldDay);
  kPB.set_worlddaytime(m_uiWorldDayTime);
  kPB.set_worldtotaltime(m_ulWorldTotalTime);
  kPB.set_worldliberatecount(m_ulWorldLiberateCount);
  kPB.set_worldlastrebeltime(m_ulWorldLastRebelTime);
  kPB.set_lastupdatesystemtime(m_ulLastUpdateSystemTime);
}

void LC_Asset_WorldArea::LoadAssetFromPB(const Protocol::MG_AssetWorldArea_Data* kPB) {
  // Old data goes first, so a null message leaves a fresh record and loaded areas never mix with
  // earlier ones.
  ReUse();
  if (!kPB) return;
  for (const auto& kSaved : kPB->arealist()) {
    auto kEntry = std::make_shared<DataEntry>();
    kEntry->m_iAreaID = kSaved.areaid();
    kEntry->m_ulLastLiberateWorldTime = kSaved.lastliberateworldtime();
    kEntry->m_iLiberateCount = kSaved.liberatecount();
    kEntry->m_ulLastAutoProductWorldTime = kSaved.lastautoproductworldtime();
    kEntry->m_iAutoProductContentIndex = kSaved.autoproductcontentindex();
    kEntry->m_iAutoProductHour = kSaved.autoproducthour();
    kEntry->m_bIsRebel = kSaved.isrebel();
    kEntry->m_iRebelDifficultConfigID = kSaved.rebeldifficultconfigid();
    kEntry->m_fRebelAdditionDifficultRate = kSaved.rebeladditiondifficultrate();
    kEntry->m_iRebelRetryCount = kSaved.rebelretrycount();
    kEntry->m_iRebelRandomMapLogicID = kSaved.rebelrandommaplogicid();
    kEntry->m_iRebelRandomUnitTypeID_1 = kSaved.rebelrandomunittypeid_1();
    kEntry->m_iRebelRandomUnitTypeID_2 = kSaved.rebelrandomunittypeid_2();
    kEntry->m_iRebelRandomUnitTypeID_3 = kSaved.rebelrandomunittypeid_3();
    kEntry->m_kRebelMapLogicScriptInitData = kSaved.rebelmaplogicscriptinitdata();
    // The key is read from the message because kEntry is being moved from in the same call.
    m_kDataEntries.set(kSaved.areaid(), std::move(kEntry));
  }
  m_uiWorldDay = kPB->worldday();
  m_uiWorldDayTime = kPB->worlddaytime();
  m_ulWorldTotalTime = kPB->worldtotaltime();
  m_ulWorldLiberateCount = kPB->worldliberatecount();
  m_ulWorldLastRebelTime = kPB->worldlastrebeltime();
  m_ulLastUpdateSystemTime = kPB->lastupdatesystemtime();
  // The force is not in the message, so it is worked out once all areas are in. LoadDataFromAsset
  // of the achievement manager has it summed again with the points of the loaded record.
  RecomputeWorldStatus();
}

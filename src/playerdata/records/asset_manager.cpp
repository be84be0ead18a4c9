#include "playerdata/records/asset_manager.h"

#include "core/debug/debug.h"
#include "core/helpers/manager.h"
#include "core/main/game_main.h"
#include "core/shared/protocol_enums.h"
#include "core/tables/game_data.h"
#include "online/protocol/message_values.h"
#include "online/protocol/player_state.pb.h"
#include "platform/ground/description/class_registration.h"
#include "platform/ground/system/calendar.h"
#include "platform/ground/system/files.h"
#include "playerdata/messages/message_manager.h"
#include "playerdata/records/asset_sections.h"
#include "playerdata/rules/achivement_manager.h"
#include "playerdata/tutorials/tutorial_manager.h"

#include <algorithm>

PLATFORM_CLASS(LC_AssetManager)

using namespace Protocol;

namespace {

constexpr float REFRESH_SECONDS = 5;
constexpr int FIRST_UNIT = 111001;
constexpr uint32_t FIRST_UNIT_COUNT = 11;
constexpr int FIRST_HEROES[] = {10001, 10002};
constexpr uint32_t MARKET_DAYS = 7;  // that a stock lasts
constexpr int SAVES_BETWEEN_COMPLAINTS = 12;

struct FirstCash {
  CashType eCashType;
  uint64_t ullAmount;
};
constexpr FirstCash FIRST_CASH[] = {
  {CT_SALT, 200}, {CT_SULFUR, 200}, {CT_ACID, 200}, {CT_WATER, 50},  {CT_FIRE, 50},
  {CT_SOIL, 50},  {CT_AIR, 50},     {CT_LEAD, 50},  {CT_TIN, 50},    {CT_IRON, 50},
  {CT_GOLD, 50},  {CT_COPPER, 50},  {CT_HG, 50},    {CT_SILVER, 50}, {CT_COIN, 100},
};

std::string SavePath() { return platform::userFolder() + "/save.dat"; }

// Days are compared within the year. What is no date counts as another day.
bool IsAnotherDay(uint64_t ullTicks) {
  constexpr uint64_t END_OF_CALENDAR = 3'155'378'976'000'000'000;  // the year 10000
  return ullTicks >= END_OF_CALENDAR ||
         platform::dayOfYear(static_cast<int64_t>(ullTicks)) != platform::dayOfYear(platform::localNow());
}

bool HasAnySection(const MG_Assets_Data& kState) {
  return std::any_of(AssetSections().begin(), AssetSections().end(),
                     [&](const AssetSection& kSection) { return kSection.IsIn(kState); });
}

std::string MissingSections(const MG_Assets_Data& kState) {
  std::string kKeys;
  for (const AssetSection& kSection : AssetSections())
    if (!kSection.IsIn(kState)) kKeys.append(" ").append(kSection.kReplyKey);
  return kKeys;
}

// "save.dat.bad", "save.dat.bad2", "save.dat.bad3": the first that is not taken.
std::string PathAside() {
  const std::string kFirst = SavePath() + ".bad";
  std::string kPath = kFirst;
  for (int i = 2; platform::fileExists(kPath); ++i) kPath = kFirst + std::to_string(i);
  return kPath;
}

void TellOfDamage(LC_MessageManager::MessageType eType, const std::string& kText, const std::string& kAside) {
  LC_MessageManager::Instance()->PushMessage(eType, kText + std::filesystem::path(kAside).filename().string());
}

// In a dialog, which waits for the player behind the curtain and lets him note the name.
void TellOfDamageAtTheStart(const std::string& kAside) {
  TellOfDamage(LC_MessageManager::MT_DIALOG, "Damaged save=Your saved game is damaged. It was kept in the file ",
               kAside);
}

}  // namespace

LC_AssetManager* LC_AssetManager::Instance() { return TheManager<LC_AssetManager>(); }

void LC_AssetManager::Init() {
  m_kTimer_SaveData.Init(REFRESH_SECONDS);
  m_kTimer_UpdateLogic.Init(REFRESH_SECONDS);
}

void LC_AssetManager::Update() {
  _finishSaving();
  if (m_kTimer_SaveData.IsExpire() && GameMain::IsStandAlone() && m_bRecordsFilled) SaveAssetsInStandAloneMode();
  if (m_kTimer_UpdateLogic.IsExpire() && GameMain::IsStandAlone()) _refreshAssets();
}

void LC_AssetManager::ReUseAssets() {
  for (const AssetSection& kSection : AssetSections()) kSection.Record(*this).ReUse();
}

void LC_AssetManager::StandAlone_LoadAssets() {
  m_bSaveFileLocked = false;
  if (!platform::fileExists(SavePath()) || !_loadSaveFile()) return InitGameDataInStandAloneMode();
  m_bRecordsFilled = true;
  _dismissLostTypes();
  m_kAsset_Troop.StandAlone_RecomputeMaxMC();
}

// A unit type that the game no longer has leaves the troop and both challenges: a battle would wait for its soldiers.
// They stay in the save, in case it comes back.
void LC_AssetManager::_dismissLostTypes() {
  const auto IsLost = [](int iUnitTypeID) {
    return iUnitTypeID > 0 && !Tables().m_kCSVUnitConfig.ContainsID(iUnitTypeID);
  };
  std::vector<int> kTroop;
  m_kAsset_Troop.GetAllTroopUnitTypeIDList(kTroop);
  for (int iUnitTypeID : kTroop)
    if (IsLost(iUnitTypeID)) m_kAsset_Troop.RemoveUnitFromTroop(iUnitTypeID);
  LC_Asset_Challenge& kChallenges = m_kAsset_Challenge;
  for (int i = 0; i < FightSlots::COUNT; ++i) {
    if (IsLost(kChallenges.GetChallengeEndless_FightUnitTypeID(i)))
      kChallenges.SetChallengeEndlss_FightUnitTypeID(i, 0);
    if (IsLost(kChallenges.GetChallengePush_FightUnitTypeID(i))) kChallenges.SetChallengePush_FightUnitTypeID(i, 0);
  }
}

void LC_AssetManager::InitGameDataInStandAloneMode() {
  ReUseAssets();
  m_kAsset_Formula.DiscoverFormula(FIRST_UNIT);
  m_kAsset_Unit.AddUnitCount(FIRST_UNIT, FIRST_UNIT_COUNT);
  for (const FirstCash& kCash : FIRST_CASH) m_kAsset_Cash.AddCash(kCash.eCashType, kCash.ullAmount);
  m_kAsset_MiniGame.m_kSlotMachine_Content.clear();
  for (CashType eCashType : {CT_SALT, CT_SULFUR, CT_ACID})
    m_kAsset_MiniGame.m_kSlotMachine_Content.push_back(UT_Helper::NewVec4Int(VT_CASH, eCashType, 0, 1));
  for (int iHero : FIRST_HEROES) m_kAsset_Hero.AddHero(iHero);
  m_kAsset_Hero.SetFightHeroTypeID(FIRST_HEROES[0]);
  LC_TutorialManager::Instance()->LoadDataFromAsset();
  LC_AchivementManager::Instance()->LoadDataFromAsset();
  m_kAsset_Market.StandAlone_RefreshMarket();
  m_kAsset_Challenge.StandAlone_RefreshChallengeTicket();
  m_kAsset_Challenge.StandAlone_RefreshChallengeShop();
  m_kAsset_Advertisement.StandAlone_RefreshAdvertisement();
  m_bRecordsFilled = true;
}

// An unreadable file is set aside. One that lacks whole sections may be an older save, or one that was cut off just
// between two of them: it is played on, but a copy stays.
bool LC_AssetManager::_loadSaveFile() {
  const auto kBytes = platform::readBytes(SavePath());
  if (!kBytes) GS_Debug::LogError("Can't Open SaveData");
  const auto kState = kBytes ? NW_Helper::DeserializeProtocol<MG_Assets_Data>(*kBytes) : nullptr;
  if (!kState || !HasAnySection(*kState)) {
    const std::string kAside = PathAside();
    m_bSaveFileLocked = !platform::moveFile(SavePath(), kAside);
    if (m_bSaveFileLocked)
      GS_Debug::LogError("The save file can neither be read nor set aside. Nothing will be saved until it can.");
    else GS_Debug::LogError("The save file can't be read. It was kept as ", kAside);
    if (!m_bSaveFileLocked) TellOfDamageAtTheStart(kAside);
    return false;
  }
  if (const std::string kMissing = MissingSections(*kState); !kMissing.empty()) {
    GS_Debug::LogWarning("The save file lacks sections:", kMissing);
    if (const auto kAside = _copySaveAside()) TellOfDamageAtTheStart(*kAside);
    else GS_Debug::LogError("It can't be copied aside. Nothing will be saved until it can.");
  }
  for (const AssetSection& kSection : AssetSections()) kSection.Load(*this, kState.get());
  return true;
}

std::optional<std::string> LC_AssetManager::_copySaveAside() {
  const auto kBytes = platform::readBytes(SavePath());
  const std::string kAside = PathAside();
  m_bSaveFileLocked = !kBytes || !platform::writeFile(kAside, *kBytes);
  if (m_bSaveFileLocked) return std::nullopt;
  GS_Debug::LogWarning("A copy was kept as ", kAside);
  return kAside;
}

// There may be room for the copy by now. No dialog tells of it: the player may be in the midst of a battle.
bool LC_AssetManager::_mayWriteSave() {
  if (!m_bSaveFileLocked || !platform::fileExists(SavePath())) return true;
  const auto kAside = _copySaveAside();
  if (kAside) TellOfDamage(LC_MessageManager::MT_INFO, "Your damaged saved game was kept in the file ", *kAside);
  return kAside.has_value();
}

// The records are encoded here and written to the disk on another thread, one write at a time.
void LC_AssetManager::SaveAssetsInStandAloneMode() {
  if (m_kSaving) return;
  if (!_mayWriteSave()) return _noteSave(false);
  google::protobuf::Arena kArena;  // thousands of small messages, let go at once
  auto& kState = *google::protobuf::Arena::CreateMessage<MG_Assets_Data>(&kArena);
  for (const AssetSection& kSection : AssetSections()) kSection.Save(*this, kState);
  auto kBytes = NW_Helper::SerializeProtocol(kState);
  if (!kBytes) return _noteSave(false);
  m_kSaved = std::make_shared<bool>(false);
  m_kSaving = platform::inBackground([kPath = SavePath(), kBytes = std::move(*kBytes), kSaved = m_kSaved] {
    *kSaved = platform::writeFile(kPath, kBytes);
  });
  _finishSaving();
}

void LC_AssetManager::_finishSaving() {
  if (!m_kSaving || !m_kSaving->done()) return;
  m_kSaving = nullptr;
  if (!*m_kSaved) GS_Debug::LogError("Can't Create SaveData.");
  _noteSave(*m_kSaved);
}

// The player hears of the first failure, and again once a minute while it lasts.
void LC_AssetManager::_noteSave(bool bSaved) {
  if (bSaved) {
    m_iFailedSaves = 0;
    m_bSaveFileLocked = false;  // the damaged one was away
  } else if (m_iFailedSaves++ % SAVES_BETWEEN_COMPLAINTS == 0) {
    LC_MessageManager::Instance()->PushMessage(LC_MessageManager::MT_ERROR,
                                               "The game can't be saved. Is the disk full?");
  }
}

void LC_AssetManager::_waitForSaving() {
  if (m_kSaving) m_kSaving->wait();
  _finishSaving();
}

void LC_AssetManager::SaveBeforeEnd() {
  if (!m_bRecordsFilled) return;
  _waitForSaving();
  SaveAssetsInStandAloneMode();
  _waitForSaving();
}

void LC_AssetManager::DeleteSaveData() {
  _waitForSaving();
  if (platform::removeFile(SavePath())) m_bSaveFileLocked = false;
}

void LC_AssetManager::Debug_InitData() {
  constexpr int HIGHEST_RANK = 5, ITEM_COUNT = 20;
  for (const auto& kFormula : Tables().m_kCSVFormulaConfig) {
    const bool bItem = kFormula._iFormulaType == LC_Asset_Formula::FT_ITEM;
    const bool bHumanUnit = kFormula._iFormulaType == LC_Asset_Formula::FT_UNIT &&
                            kFormula._iFormulaRaceType == LC_Helper::URT_CREATURE_HUMAN &&
                            kFormula._iFormulaRank <= HIGHEST_RANK;
    if (bItem || bHumanUnit) m_kAsset_Formula.DiscoverFormula(kFormula._iID);
    if (bItem) m_kAsset_ItemPack.AddItem(kFormula._iID, ITEM_COUNT);
  }
  for (const auto& kItem : Tables().m_kCSVItemConfig) m_kAsset_ItemPack.AddItem(kItem._iID, ITEM_COUNT);
}

void LC_AssetManager::_refreshAssets() {
  if (m_kAsset_Market.m_uiLastRefreshDay + MARKET_DAYS < m_kAsset_WorldArea.m_uiWorldDay)
    m_kAsset_Market.StandAlone_RefreshMarket();
  if (IsAnotherDay(m_kAsset_Challenge.m_ullLastRefreshChallengeShopSystemTime)) {
    m_kAsset_Challenge.m_iManulRefreshChallengeCount = 0;
    m_kAsset_Challenge.StandAlone_RefreshChallengeShop();
  }
  if (IsAnotherDay(m_kAsset_Challenge.m_ullLastRefreshChallengeTicketSystemTime))
    m_kAsset_Challenge.StandAlone_RefreshChallengeTicket();
  m_kAsset_Advertisement.UpdateLogic();
  if (IsAnotherDay(m_kAsset_Advertisement.m_ullLastRefreshSystemTime))
    m_kAsset_Advertisement.StandAlone_RefreshAdvertisement();
}

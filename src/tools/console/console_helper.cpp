/*
 * Carries out debug commands that arrive as one line of text. SendConsoleCommand either sends the
 * line to the game server or, in a standalone game, splits it at spaces and lets _runLocally look
 * up the first word in COMMANDS. The handlers there work directly on the player's records and the
 * running managers. A handler gets the complete list of words, its own name at index 0, and relies
 * on the table for their number.
 */
#include "tools/console/console_helper.h"

#include "core/debug/debug.h"
#include "core/main/game_main.h"
#include "core/shared/protocol_enums.h"
#include "core/tables/cell_text.h"
#include "core/tables/game_data.h"
#include "maps/scenes/scene_manager.h"
#include "maps/world/world_area.h"
#include "maps/world/world_manager.h"
#include "online/server/network_manager.h"
#include "online/services/utility_ktplay.h"
#include "online/services/utility_manager.h"
#include "platform/ground/basics/text.h"
#include "playerdata/records/asset_manager.h"
#include "playerdata/rules/achivement_manager.h"
#include "playerdata/tutorials/tutorial_manager.h"
#include "ui/framework/shell/talk.h"
#include "ui/framework/ui_manager.h"

using UT_Math::ParseInt;

namespace {

using Words = std::vector<std::string>;  // the command's own word first

constexpr int PLENTY = 10000;  // of experience or of an attribute, in one step
constexpr int DYNAMIC_ATTRIBUTE_KINDS = 7;

// A word that is no number gives none, and the cash commands then change nothing instead of adding
// a wrong amount.
std::optional<uint64_t> CashAmount(const std::string& kWord) {
  const auto kAmount = platform::numberIn<uint64_t>(kWord);
  if (!kAmount) GS_Debug::LogError("Not a cash amount: ", kWord);
  return kAmount;
}

// Makes it the player's, in peace or risen. False for an area that does not exist.
bool OwnArea(int iAreaID, int iState) {
  LC_Asset_WorldArea& kWorld = Player().m_kAsset_WorldArea;
  const auto kArea = kWorld.AddAreaEntry(iAreaID);
  if (!kArea) return false;
  if (iState == LC_WorldArea::ST_REBEL) {
    LC_WorldManager::Instance()->StandAlone_RebelWorldArea(*kArea);
  } else {
    // An area that had risen before must lose its rebel data to count as peaceful; its liberation
    // is dated to the present world time.
    kArea->ClearRebelData();
    kArea->m_ulLastLiberateWorldTime = kWorld.m_ulWorldTotalTime;
  }
  return true;
}

bool IsOwnedState(int iState) { return iState == LC_WorldArea::ST_IDLE || iState == LC_WorldArea::ST_REBEL; }

void AddUnitEXP(int iUnitTypeID, int iEXP) {
  Player().m_kAsset_Unit.AddUnitAttributeEXP(iUnitTypeID, iEXP);
  Player().m_kAsset_Unit.AddUnitCapacityEXP(iUnitTypeID, iEXP);
}

void RaiseToHighestLevels(int iUnitTypeID) {
  // One portion of 10000 for each level there is, and not a single sum.
  for (int i = 0; i < LC_Helper::UNIT_ATTRIBUTE_MAX_LEVEL; ++i) AddUnitEXP(iUnitTypeID, PLENTY);
}

// A formula's ID also serves as the unit type's ID: the upgrade command uses it for both. An ID
// without a row counts as no human unit.
bool IsHumanUnitFormula(int iFormulaID) {
  const auto* kRow = Tables().m_kCSVFormulaConfig.GetEntryPtr(iFormulaID);
  return kRow && kRow->_iFormulaType == LC_Asset_Formula::FT_UNIT &&
         kRow->_iFormulaRaceType == LC_Helper::URT_CREATURE_HUMAN;
}

SDK_Utility_KTPlay* UsableCommunity() {
  SDK_Utility_KTPlay* kService = SDK_UtilityManager::Instance()->m_kSDK_KTPlay.get();
  // Null when the service is not initialised or not enabled, so that the callers need one test.
  return kService->IsInit() && kService->KTPlayEnable() ? kService : nullptr;
}

// ---- A new game

// With all lessons ahead, also those that were heard in the one before.
void BeginAnew() {
  // The records are renewed first, so that the tutorials and the first game data start from them
  // and not from the old game.
  Player().ReUseAssets();
  LC_TutorialManager::Instance()->Init();
  Player().InitGameDataInStandAloneMode();
}

void _command_cleandata(const Words&) {
  Player().DeleteSaveData();
  BeginAnew();
}

void _command_clearTutorial(const Words&) {
  LC_TutorialManager& kTutorials = *LC_TutorialManager::Instance();
  for (const auto& kTutorial : kTutorials.GetTutorialList())
    if (!Player().m_kAsset_Tutorial.IsTutorialComplete(kTutorial->TutorialID()))
      kTutorials.Debug_CompleteTutorial(kTutorial->TutorialID());
}

void _command_initdata(const Words& kWords) {
  BeginAnew();
  // "initdata 0" stops here, with a plain new game and the lessons still ahead.
  if (ParseInt(kWords[1]) < 1) return;
  Player().Debug_InitData();
  _command_clearTutorial(kWords);
}

void _command_resetachivement(const Words&) {
  Player().m_kAsset_Achivement.ClearCompleteAchivement();
  Player().m_kAsset_Notify.ClearNotifyByType(LC_Asset_Notify::NT_ACHIVEMENT);
  // Last, so that the manager starts from the cleared record.
  LC_AchivementManager::Instance()->Init();
}

// ---- Cash, items and formulas

void _command_addcash(const Words& kWords) {
  if (const auto kAmount = CashAmount(kWords[2])) Player().m_kAsset_Cash.AddCash(ParseInt(kWords[1]), *kAmount);
}

void _command_addallcash(const Words& kWords) {
  const auto kAmount = CashAmount(kWords[1]);
  if (!kAmount) return;
  // The types are listed by hand: a new one has to be added here too.
  for (const CashType eType : {CT_SALT, CT_SULFUR, CT_ACID, CT_LEAD, CT_TIN, CT_IRON, CT_GOLD, CT_COPPER, CT_HG,
                               CT_SILVER, CT_COIN, CT_CHALLENGE_COIN})
    Player().m_kAsset_Cash.AddCash(eType, *kAmount);
}

void _command_additem(const Words& kWords) {
  Player().m_kAsset_ItemPack.AddItem(ParseInt(kWords[1]), ParseInt(kWords[2]));
}

void _command_addAllFood(const Words& kWords) {
  // Without a count, or with one below 1, it is 1: "addallfood -4" gives one of each. The loop
  // takes the whole item table and not just food.
  const int iCount = kWords.size() < 2 ? 1 : std::max(1, ParseInt(kWords[1]));
  for (const auto& kItem : Tables().m_kCSVItemConfig) Player().m_kAsset_ItemPack.AddItem(kItem._iID, iCount);
}

void _command_discoverformula(const Words& kWords) { Player().m_kAsset_Formula.DiscoverFormula(ParseInt(kWords[1])); }

void _command_addformula(const Words& kWords) {
  Player().m_kAsset_Formula.AddFormulaResearchCount(ParseInt(kWords[1]), ParseInt(kWords[2]));
}

// ---- Units and the hero

void _command_upgradeunit(const Words& kWords) {
  // A single unit type gets experience alone; the dynamic attributes below are raised with "all".
  if (kWords[1] != "all") return RaiseToHighestLevels(ParseInt(kWords[1]));

  for (const auto& [iFormulaID, kEntry] : Player().m_kAsset_Formula.GetAllData()) {
    if (!IsHumanUnitFormula(iFormulaID)) continue;
    RaiseToHighestLevels(iFormulaID);
    for (int iKind = 0; iKind < DYNAMIC_ATTRIBUTE_KINDS; ++iKind)
      Player().m_kAsset_Unit.AddUnitDynamicAttribute(iFormulaID, iKind, PLENTY);
  }
}

void _command_addunitexp(const Words& kWords) {
  std::vector<int> kTroop;
  Player().m_kAsset_Troop.GetAllTroopUnitTypeIDList(kTroop);
  for (const int iUnitTypeID : kTroop) AddUnitEXP(iUnitTypeID, ParseInt(kWords[1]));
}

void _command_setFightHeroEXP(const Words& kWords) {
  // Sets the experience and does not add to it; without a fighting hero nothing happens.
  if (auto* kHero = Player().m_kAsset_Hero.GetFightHeroEntry()) kHero->SetHeroEXP(UT_Math::ParseUInt(kWords[1]));
}

// ---- The world

void _command_setallworldareastate(const Words& kWords) {
  const int iState = ParseInt(kWords[1]);
  // Runs before the state is tested, so a state such as 0 leaves the player without areas.
  Player().m_kAsset_WorldArea.ReUse();
  if (!IsOwnedState(iState)) return;
  for (const auto& kRow : Tables().m_kCSVWorldAreaConfig) OwnArea(kRow._iID, iState);
}

void _command_setworldareastate(const Words& kWords) {
  const int iAreaID = ParseInt(kWords[1]), iState = ParseInt(kWords[2]);
  LC_Asset_WorldArea& kWorld = Player().m_kAsset_WorldArea;
  // In states 0 to 2 the player has no entry, so it is removed. An area that does not exist ends
  // the command before the status is recomputed; a state outside 0 to 4, such as 9, changes no
  // area but still gets there.
  if (iState >= LC_WorldArea::ST_NONE && iState <= LC_WorldArea::ST_CANUNLOCK) kWorld.RemoveAreaEntry(iAreaID);
  else if (IsOwnedState(iState) && !OwnArea(iAreaID, iState)) return;
  kWorld.RecomputeWorldStatus();
}

void _command_addWorldTime(const Words& kWords) {
  LC_Asset_WorldArea& kWorld = Player().m_kAsset_WorldArea;
  // Held in 64 bits, because -iMinutes would overflow for the lowest int.
  const int64_t iMinutes = ParseInt(kWords[1]);
  uint64_t& ulTotal = kWorld.m_ulWorldTotalTime;
  if (iMinutes >= 0) {
    ulTotal += iMinutes;
    return;
  }

  // Back to 0 at most, and nothing has happened in the future.
  ulTotal -= std::min<uint64_t>(ulTotal, -iMinutes);
  // With the clock set back from 100 to 70, a time of 90 becomes 70 and one of 50 stays. A later
  // time left in place would make the unsigned clock minus time wrap to a huge number.
  kWorld.m_ulWorldLastRebelTime = std::min(kWorld.m_ulWorldLastRebelTime, ulTotal);
  for (const auto& [iAreaID, kArea] : kWorld.GetDataEntries()) {
    kArea->m_ulLastAutoProductWorldTime = std::min(kArea->m_ulLastAutoProductWorldTime, ulTotal);
    kArea->m_ulLastLiberateWorldTime = std::min(kArea->m_ulLastLiberateWorldTime, ulTotal);
  }
}

void _command_addnotify(const Words& kWords) {
  LC_Helper::PushNotify(static_cast<LC_Asset_Notify::NotifyType>(ParseInt(kWords[1])), ParseInt(kWords[2]),
                        ParseInt(kWords[3]), ParseInt(kWords[4]), ParseInt(kWords[5]));
}

// ---- The running game

void _command_winfight(const Words&) {
  LC_SceneManager::Instance()->NotifyGameEvent(LC_GameEvent(LC_GameEvent::ET_FIGHT_DEBUG_WIN));
}

void _command_unitmonitor(const Words&) { UI_Manager::Instance()->ShowUISystem(UI_SYSTEM_UNITMONITOR); }

void _command_showTalk(const Words& kWords) {
  UI_Manager& kScreens = *UI_Manager::Instance();
  if (kScreens.ShowUISystem(UI_SYSTEM_TALK))
    kScreens.GetUISystem<UI_Sys_Talk>(UI_SYSTEM_TALK)->Init(ParseInt(kWords[1]), nullptr);
}

void _command_showKTPlay(const Words&) {
  if (SDK_Utility_KTPlay* kCommunity = UsableCommunity()) kCommunity->ShowKTPlay();
}

void _command_sendScreenshotToKTPlay(const Words& kWords) {
  // The line is split at spaces, so title and description are one word each; with a further word
  // the command matches no entry of the table.
  if (SDK_Utility_KTPlay* kCommunity = UsableCommunity()) kCommunity->ShareScreenShot(kWords[1], kWords[2]);
}

// ---- The lines

constexpr size_t ANY = 0;
// uiWordCount includes the command's own word: "additem 12 5" has 3. No other check comes before a
// handler reads kWords[1] and beyond, so the count has to cover the highest index it reads. With
// ANY the handler must test the size itself, as the one for addallfood does.
constexpr struct {
  std::string_view kName;
  size_t uiWordCount;
  void (*Run)(const Words&);
} COMMANDS[] = {
  {"cleandata", ANY, _command_cleandata},
  {"initdata", 2, _command_initdata},                          // 1 or more: with plenty, and without tutorials
  {"addcash", 3, _command_addcash},                            // type, amount
  {"addallcash", 2, _command_addallcash},                      // amount
  {"discoverformula", 2, _command_discoverformula},            // formula
  {"additem", 3, _command_additem},                            // item, count
  {"addformula", 3, _command_addformula},                      // formula, research count
  {"setallworldareastate", 2, _command_setallworldareastate},  // state; also resets the world clock
  {"setworldareastate", 3, _command_setworldareastate},        // area, state: 0 to 2 not owned, 3 owned, 4 risen
  {"winfight", ANY, _command_winfight},
  {"addnotify", 6, _command_addnotify},      // type and four parameters
  {"upgradeunit", 2, _command_upgradeunit},  // unit type, or "all" human ones with a formula entry
  {"unitmonitor", ANY, _command_unitmonitor},
  {"addunitexp", 2, _command_addunitexp},  // experience for each type of the troop
  {"resetachivement", ANY, _command_resetachivement},
  {"setfightheroexp", 2, _command_setFightHeroEXP},  // experience
  {"addallfood", ANY, _command_addAllFood},          // perhaps a count
  {"showktplay", ANY, _command_showKTPlay},
  {"sendscreenshot", 3, _command_sendScreenshotToKTPlay},  // title, description
  {"addworldtime", 2, _command_addWorldTime},              // minutes, also below 0
  {"showtalk", 2, _command_showTalk},                      // talk
  {"cleartutorial", ANY, _command_clearTutorial},
};

void _runLocally(const Words& kWords) {
  if (kWords.empty()) return;
  // Names are compared exactly. A command that is unknown or has the wrong number of words is
  // passed over without a message.
  for (const auto& [kName, uiWordCount, Run] : COMMANDS)
    if (kName == kWords[0] && (uiWordCount == ANY || uiWordCount == kWords.size())) Run(kWords);
}

}  // namespace

void LC_ConsoleHelper::SendConsoleCommand(const std::string& kCommand) {
  GS_Debug::LogWarning(kCommand);
  const GameMain* kGame = GameMain::Instance();
  // The line has been logged by now, but nothing runs until the game is initialised, as the
  // handlers work on its records and tables.
  if (!kGame || !kGame->GameInit()) return;

  if (kGame->m_eGameMode == GameMain::GM_STANDALONE) return _runLocally(UT_Helper::ParseStringList(kCommand, ' '));
  // The line goes out unsplit, and no handler runs on this side.
  NW_NetworkManager::Instance()->SendMessageToGameServer(
    "debug_command", {std::make_shared<NW_Param_String>("command", kCommand, /*bSend=*/true)});
}

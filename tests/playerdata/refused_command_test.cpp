// What keeps each command from acting. For every command there is a player for whom it works; each row takes one thing
// away, or asks for something else, and then nothing at all may have happened: the whole encoded state is the same, no
// screen or scene hears of it, nothing is reported, and the log holds the one text that belongs to the refusal, or
// none.
#include "core/main/game_main.h"
#include "core/shared/game_event.h"
#include "core/shared/protocol_enums.h"
#include "core/tables/cell_text.h"
#include "core/tables/game_data_lookup.h"
#include "harness/player_run.h"
#include "maps/logic/map_logic_base.h"
#include "maps/scenes/scene_base.h"
#include "online/protocol/player_state.pb.h"
#include "online/services/report_manager.h"
#include "platform/ground/description/class_registration.h"
#include "playerdata/commands/logic_command.h"
#include "playerdata/messages/screen_calls.h"
#include "playerdata/rules/achivement_manager.h"

#include <gtest/gtest.h>

using Command = LC_LogicCommand;

namespace {

// A story battle in which four of five militia are left.
struct Battle : LC_MapLogicBase {
  // Points at the live entry of the battle, so that a row of the tables below can change the count
  // or the time in place.
  std::shared_ptr<LC_TroopRecordEntry> record;
  Battle() {
    // Four of five leaves room for one recruit. The last one came at -100 with a wait of 10, so
    // the next is due at once; the row "too soon" moves that time to 0, and the wait is not over.
    _addTroopRecord({.m_iUnitTypeID = 111001,
                     .m_iCurrentCount = 4,
                     .m_iMaxCount = 5,
                     .m_fLastRecruitInFightTime = -100,
                     .m_iRecruitInFightCD = 10});
    // Read back from the base class rather than kept from the argument, because the command looks
    // at the entry that is stored there.
    record = GetTroopRecordEntry(111001);
  }
  BOOST_DESCRIBE_CLASS(Battle, (LC_MapLogicBase), (), (), ())
};

struct BattleScene : LC_SceneBase {
  int events = 0;
  void ShowScene(const SceneInfo&) override {}
  // Counting is enough: a refused command must not raise the number, whatever the event would have
  // been.
  void NotifyGameEvent(const LC_GameEvent&) override { ++events; }
  // Looks on its own object, which is why the scene text in WellOff puts Battle and BattleScene on
  // the same one.
  LC_MapLogicBase* GetMapLogic() const override { return object().find<Battle>(); }
  BOOST_DESCRIBE_CLASS(BattleScene, (LC_SceneBase), (), (), ())
};

// The scene text names both classes as elements, so they have to be registered under these names
// before a WellOff is built.
PLATFORM_CLASS(Battle)
PLATFORM_CLASS(BattleScene)

struct Screens : LC_ScreenCalls {
  // The counter belongs to the WellOff and is held by reference, because the Screens object itself
  // is given away to LC_ScreenCalls.
  explicit Screens(int& iEvents) : events(iEvents) {}
  void NotifyGameEvent(UIType, const LC_GameEvent&, bool) override { ++events; }
  int& events;
};

// What the commands are asked for.
struct Asked {
  // The defaults are requests that can be granted. A row spoils one of them, and StartAnew puts
  // them all back.
  int unit = 111001, item = 221001, area = 100001, cash = CT_LEAD, count = 1;
  int hero = 10001, skill = 1001, level = 3, offer = 0, achivement = 1;
  std::vector<int> path{21, 22, 23};
  // Groups are separated by a bar. The first number tells an item (300) from a metal (100), the
  // second is its ID and the last the amount, so "100 21 0 0" asks for none of metal 21.
  std::string mix = "300 221001 0 1|100 22 0 2|100 21 0 2";
};

// Has what every command needs.
struct WellOff : PlayerRun, Asked {
  // Both pointers refer to components of the scene and own nothing.
  BattleScene* scene;
  Battle* battle;

  // The scene is given as text: a single object named Field that carries both components.
  WellOff()
    : PlayerRun(
        {}, {.scene = "Field",
             .files = {{"Scenes/Field.xml",
                        "<scene><object name=\"Field\"><BattleScene m_kSunLight=\"\"/><Battle/></object></scene>"}}}) {
    // The components are looked up after two frames, once the scene has been built. Later code
    // uses both pointers without checking them.
    frames(2);
    scene = find<BattleScene>("Field");
    battle = find<Battle>("Field");
    // Tells the scene manager that Field is loaded, so that it has a current scene through which
    // the battle can be found.
    auto kInfo = std::make_shared<LC_SceneManager::SceneInfo>();
    kInfo->m_kSceneResName = "Field";
    platform::makeObject("Scenes").add<LC_SceneManager>().OnLoadScene(kInfo);
    LC_ScreenCalls::Replace(std::make_unique<Screens>(m_iScreenEvents));
    // Has to come last, because it writes through battle and needs the scene in place.
    StartAnew();
  }

  // Brings back everything that a row may have changed: the requests, the tables, the player and
  // the battle. The event counters run on, so they mean something only as a difference between two
  // looks. The order matters: tables first, then the helper that reads them, then the player,
  // whose new game is built from both.
  void StartAnew() {
    // Assigns the Asked part alone; the rest of the object is left as it is.
    static_cast<Asked&>(*this) = {};
    // New tables each time, since rows overwrite formulas, items, prices and areas in them.
    const auto kTables = SmallTables();
    PrepareTables(*kTables);
    LC_DBManager::CreateInstance(kTables);
    // The helper is blanked before Init, so that nothing it gathered from the previous tables
    // survives.
    LC_DBHelper::Instance() = {};
    LC_DBHelper::Instance().Init();
    player.InitGameDataInStandAloneMode();
    *battle->record = *Battle().record;
    // Set again because rows turn the battle into a challenge or into the main map.
    battle->m_eMapLogicType = LC_Helper::MT_STORY;
    GivePossessions();
    // Whatever the setup logged must not be taken for the answer of a command.
    forgetLog();
  }

  static void PrepareTables(LC_DBManager& kTables) {
    // Spare unit types that differ from 111001 in their ID alone. The row "a seventh type" fills
    // the troop with five of them.
    for (int iUnit = 120000; iUnit < 120006; ++iUnit) {
      auto kUnit = *kTables.m_kCSVUnitConfig.GetEntryPtr(111001);
      kUnit._iID = iUnit;
      kTables.m_kCSVUnitConfig.Store(kUnit);
    }
    CF_AchivementConfig::DataEntry kGoal;
    kGoal._iID = 1;
    kGoal._kProtoType = "AT_RECRIUT_SOLDIER";
    // Five recruits are within reach of the new game, so this reward can be collected.
    kGoal._kConfig = "Count=5";
    kGoal._kReward = "100 100 0 5";
    kTables.m_kCSVAchivementConfig.Store(kGoal);
    // The same entry is used again, so goal 2 shares the type and reward of goal 1 and differs in
    // its count, which is out of reach.
    kGoal._iID = 2;
    kGoal._kConfig = "Count=5000";
    kTables.m_kCSVAchivementConfig.Store(kGoal);
    CF_RebelDifficultConfig::DataEntry kRebellion;
    // The rebel area refers to difficulty 7. There is no 8, which the row "no such difficulty"
    // relies on.
    kRebellion._iID = 7;
    kTables.m_kCSVRebelDifficultConfig.Store(kRebellion);
  }

  void GivePossessions() {
    // Three of each: enough to evolve 221001, while two are not. 299999 is owned although it has
    // no row in the item table, so a refusal there comes from the missing row and not from an
    // empty pack.
    for (int iItem : {211002, 221001, 231001, 299999}) player.m_kAsset_ItemPack.AddItem(iItem, 3);
    player.m_kAsset_Formula.DiscoverFormula(211002);
    player.m_kAsset_Cash.AddCash(CT_CHALLENGE_COIN, 100);
    // The far corner, which leaves (0, 0) free for the unit that AddUnitToTroop places.
    player.m_kAsset_Troop.AddUnitToTroop(4, 4, 111001);
    player.m_kAsset_Troop.StandAlone_RecomputeMaxMC();
    // Two wounded; the row "nobody wounded" takes away exactly these.
    player.m_kAsset_Respawn.AddRespawnCount(111001, 2);
    // Five hours of production are waiting in two peaceful areas, one to collect from and one to
    // be refused as "at peace".
    for (int iArea : {100001, 100002}) player.m_kAsset_WorldArea.AddAreaEntry(iArea)->m_iAutoProductHour = 5;
    const auto kRebel = player.m_kAsset_WorldArea.AddAreaEntry(100003);
    kRebel->m_bIsRebel = true;
    kRebel->m_iRebelDifficultConfigID = 7;
    // Gives the collection times something to be compared with: 101 in a row lies one step in the
    // future.
    player.m_kAsset_WorldArea.m_ulWorldTotalTime = 100;
    player.m_kAsset_Advertisement.FinishWatchMovie();
    // One below the level that Asked wants, since a skill rises by single levels: 3 is granted,
    // while 2 and 4 are refused. The level is written straight into the entry, so the hero is
    // reloaded afterwards.
    Skill().m_iSkillLevel = 2;
    player.m_kAsset_Hero.ReloadHeroConfig(10001);
    player.m_kAsset_Market.ReUse();
    // The market starts with 100 of each. A row that removes 91 leaves 9, which is less than a
    // batch.
    for (int iCash : {CT_LEAD, CT_COIN}) player.m_kAsset_Market.AddCashEntry(iCash, {iCash, 100, 1, 0.5f});
    // Marks the first offer as still for sale; the row "sold out" sets the same field to 0.
    player.m_kAsset_Challenge.GetChallenge_ShopContent(0)->set_w(1);
    // Runs after the possessions are in place, so that the goals are measured against the finished
    // player and goal 1 is ready to be paid.
    LC_AchivementManager::Instance()->Init();
    LC_AchivementManager::Instance()->UpdateLogic();
  }

  // The instance is handed out as const, but it is the object that StartAnew built and filled, so
  // it may be written to. Changes last until the next StartAnew.
  static LC_DBManager& Tables() { return const_cast<LC_DBManager&>(*LC_DBManager::Instance()); }
  // Dereferences without a check, so hero 10001 and skill 1001 must exist. Rows about a missing
  // hero or skill change the request instead.
  LC_Asset_Hero::HeroSkillEntry& Skill() { return *player.m_kAsset_Hero.GetHeroEntry(10001)->GetHeroSkillEntry(1001); }
  // Takes what should be left, not what should go: with 100 coins, Spend(CT_COIN, 10) removes 90.
  // The balance must be at least ullLeft, or the unsigned difference wraps.
  void Spend(int iCash, uint64_t ullLeft) {
    player.m_kAsset_Cash.ReduceCash(iCash, player.m_kAsset_Cash.GetCash(iCash) - ullLeft);
  }
  // Takes the number to remove, the other way round from Spend: losing 1 of 3 leaves the two that
  // are too few to evolve.
  void Lose(int iItem, int iCount) { player.m_kAsset_ItemPack.ReduceItemCount(iItem, iCount); }
  // Edits a copy of the row and stores it under the same ID, which must exist already. Row stands
  // first in the template list so that a caller with a plain lambda can name it; from a
  // std::function, as in ChangeFormula, it is deduced.
  template<class Row, class Table> void Change(Table& kTable, int iID, const std::function<void(Row&)>& kChange) {
    Row kRow = *kTable.GetEntryPtr(iID);
    kChange(kRow);
    kTable.Store(kRow);
  }
  void ChangeFormula(int iID, const std::function<void(CF_FormulaConfig::DataEntry&)>& kChange) {
    Change(Tables().m_kCSVFormulaConfig, iID, kChange);
  }
  void ChangeItem(int iID, const std::function<void(CF_ItemConfig::DataEntry&)>& kChange) {
    Change(Tables().m_kCSVItemConfig, iID, kChange);
  }
  void ForgetPrice(int iMainType, int iSubType) {
    // The helper finds a price by its two types, the table by ID, so the ID is fetched first. The
    // row itself stays, with a price of 0 that counts as having none.
    const int iID = LC_DBHelper::Instance().GetPriceConfigEntry(iMainType, iSubType)->_iID;
    Change<CF_PriceConfig::DataEntry>(Tables().m_kCSVPriceConfig, iID, [](auto& kRow) { kRow._fPrice = 0; });
  }

  // Everything a command could have touched, in a form that can be compared as a whole. A new kind
  // of side effect needs a member here, or the tests will not notice it.
  struct Seen {
    std::string state;
    int events;
    size_t reports;
    bool sceneAskedFor;
    bool operator==(const Seen&) const = default;
  };
  Seen Look() const {
    // Both counters can only grow, so their sum changes as soon as a screen or the scene hears of
    // anything.
    return {SavedState(), m_iScreenEvents + scene->events, UT_ReportManager::Instance()->WaitingReports().size(),
            LC_SceneManager::Instance()->IsLoadingScene()};
  }

private:
  // Counts over the whole life of the run and is not reset by StartAnew.
  int m_iScreenEvents = 0;
};

using Step = void (*)(WellOff&);
struct Refusal {
  const char* kWhy;
  // A plain function pointer, so the lambdas in the tables cannot capture anything and reach the
  // run through their argument.
  Step Prepare;
  const char* kError = "";  // none: not a word
};
// One command with a call that succeeds for the untouched player, and the ways to spoil it.
struct Tried {
  const char* kName;
  Step Act;
  std::vector<Refusal> kRefusals;  // in the order in which the command looks
};

// With a game server it would act, or could not be seen to.
const std::vector<Tried> TROOP_COMMANDS = {
  {"AddUnitToTroop",
   [](WellOff&) { Command::Command_AddUnitToTroop(0, 0, 111102); },
   {{"a seventh type",
     [](WellOff& r) {
       // With 111001 already in the corner, these five make six types, and the command asks for
       // 111102 as the seventh.
       for (int i = 0; i < 5; ++i) r.player.m_kAsset_Troop.AddUnitToTroop(i, 1, 120000 + i);
     }}}},
  {"RecruitOneUnit_InRest",
   [](WellOff& r) { Command::Command_RecruitOneUnit_InRest(r.unit); },
   {{"no such formula", [](WellOff& r) { r.unit = 99; }},
    {"an item", [](WellOff& r) { r.unit = 211002; }, "Error Formula Type "},
    {"no room", [](WellOff& r) { r.player.m_kAsset_Unit.AddUnitCount(111001, 100); }},
    {"too little salt", [](WellOff& r) { r.Spend(CT_SALT, 5); }}}},
  {"RecruitUnits",
   [](WellOff& r) { Command::Command_RecruitUnits({{r.unit, r.count}}); },
   {{"none", [](WellOff& r) { r.count = 0; }},
    {"fewer than none", [](WellOff& r) { r.count = -1; }},
    {"more than there is room for", [](WellOff& r) { r.count = 20; }},
    {"more than can be paid together", [](WellOff& r) { r.count = 3, r.Spend(CT_SALT, 17); }}}},
  {"RecruitAllUnits_InRest",
   [](WellOff&) { Command::Command_RecruitAllUnits_InRest(); },
   {{"nobody in the troop", [](WellOff& r) { r.player.m_kAsset_Troop.RemoveUnitFromTroop(111001); }},
    {"all there", [](WellOff& r) { r.player.m_kAsset_Unit.AddUnitCount(111001, 100); }}}},
  {"RecruitOneUnit_InFight",
   [](WellOff& r) { Command::Command_RecruitOneUnit_InFight(r.unit); },
   {{"not in this battle", [](WellOff& r) { r.unit = 111102; }},
    {"all there", [](WellOff& r) { r.battle->record->m_iCurrentCount = 5; }},
    {"too soon", [](WellOff& r) { r.battle->record->m_fLastRecruitInFightTime = 0; }},
    {"a challenge", [](WellOff& r) { r.battle->m_eMapLogicType = LC_Helper::MT_CHALLENGE_PUSH; }},
    {"too few coins", [](WellOff& r) { r.Spend(CT_COIN, 10); }}}},
  {"RecruitOnUnit_InCure",
   [](WellOff& r) { Command::Command_RecruitOnUnit_InCure(r.unit); },
   {{"nobody wounded", [](WellOff& r) { r.player.m_kAsset_Respawn.ReduceRespawnCount(111001, 2); }},
    {"no room", [](WellOff& r) { r.player.m_kAsset_Unit.AddUnitCount(111001, 100); }},
    {"too few coins", [](WellOff& r) { r.Spend(CT_COIN, 6); }}}},
};

// These commands must also do nothing when a game server is in charge, which a test of its own
// checks for the whole list. A command that still acts in that mode does not belong here.
const std::vector<Tried> LOCAL_COMMANDS = {
  {"ResearchUnitFormula",
   [](WellOff& r) { Command::Command_ResearchUnitFormula(111102, r.path); },
   {{"no metals", [](WellOff& r) { r.path.clear(); }},
    {"known already", [](WellOff& r) { r.player.m_kAsset_Formula.DiscoverFormula(111102); }},
    {"no unit", [](WellOff& r) { r.ChangeFormula(111102, [](auto& kRow) { kRow._iFormulaType = 300; }); }},
    {"grows from nothing", [](WellOff& r) { r.ChangeFormula(111102, [](auto& kRow) { kRow._iPreFormulaID = 0; }); }},
    {"grows from something unknown",
     [](WellOff& r) { r.ChangeFormula(111102, [](auto& kRow) { kRow._iPreFormulaID = 111103; }); }},
    {"a metal short", [](WellOff& r) { r.path.pop_back(); }},
    {"nobody for the furnace", [](WellOff& r) { r.player.m_kAsset_Unit.ReduceUnitCount(111001, 100); }},
    {"the same metal thrice, paid for twice", [](WellOff& r) { r.path = {21, 21, 21}, r.Spend(CT_LEAD, 8); }}}},
  {"EvolveUnitFormula",
   [](WellOff& r) { Command::Command_EvolveUnitFormula(r.unit); },
   {{"as far as it goes", [](WellOff& r) { r.player.m_kAsset_Unit.AddUnitCapacityEXP(111001, 1000); }},
    {"no such formula", [](WellOff& r) { r.unit = 99; }, "Can't find formula config 99"},
    {"no circle", [](WellOff& r) { r.Lose(231001, 3); }},
    {"experience without a price", [](WellOff& r) { r.ForgetPrice(VT_CAPACITY_EXP, 0); }},
    {"a circle without a price", [](WellOff& r) { r.ChangeItem(231001, [](auto& kRow) { kRow._fPrice = 0; }); }}}},
  {"DecompositeItem",
   [](WellOff& r) { Command::Command_DecompositeItem(r.item, r.count); },
   {{"none", [](WellOff& r) { r.count = 0; }},
    {"more than there are", [](WellOff& r) { r.count = 4; }},
    {"no such item", [](WellOff& r) { r.item = 299999; }},
    {"nothing inside",
     [](WellOff& r) { r.ChangeItem(221001, [](auto& kRow) { kRow._kDecompositeContent = "xx"; }); }}}},
  {"EvolveItem",
   [](WellOff& r) { Command::Command_EvolveItem(r.item); },
   {{"no such item", [](WellOff& r) { r.item = 299999; }},
    {"as good as it gets", [](WellOff& r) { r.item = 211002; }},
    {"only two", [](WellOff& r) { r.Lose(221001, 1); }}}},
  {"CompositeItem, an experiment",
   [](WellOff& r) { Command::Command_CompositeItem(0, UT_Helper::ParseVector4IntList(r.mix)); },
   {{"two parts", [](WellOff& r) { r.mix = "300 221001 0 1|100 22 0 2"; }},
    {"no item", [](WellOff& r) { r.mix = "100 23 0 2|100 22 0 2|100 21 0 2"; }},
    {"none of a part", [](WellOff& r) { r.mix = "300 221001 0 1|100 22 0 2|100 21 0 0"; }},
    {"not there", [](WellOff& r) { r.Lose(221001, 3); }},
    {"too little metal", [](WellOff& r) { r.mix = "300 221001 0 1|100 22 0 2|100 21 0 1"; }},
    {"no coins for the fee", [](WellOff& r) { r.Spend(CT_COIN, 1); }},
    {"a failure of an element without a row", [](WellOff& r) { r.mix = "300 299999 0 1|100 22 0 2|100 21 0 2"; },
     "Can't find Item Config 299999"}}},
  {"CompositeItem, a formula",
   [](WellOff& r) {
     // The default item 221001 is meant for other commands, so it is swapped for 211002, the
     // formula that the player knows. An item set by a row passes through unchanged.
     // EatItemToUnit, the rebel fight and the change of hero use the same trick.
     Command::Command_CompositeItem(r.item == 221001 ? 211002 : r.item, UT_Helper::ParseVector4IntList(r.mix));
   },
   {{"not discovered", [](WellOff& r) { r.item = 231001; }},
    {"makes no item", [](WellOff& r) { r.item = 111001; }, "Logic Error"}}},
  {"EatItemToUnit",
   [](WellOff& r) { Command::Command_EatItemToUnit(r.unit, r.item == 221001 ? 211002 : r.item); },
   {{"none left", [](WellOff& r) { r.Lose(211002, 3); }},
    {"no food", [](WellOff& r) { r.item = 231001; }},
    {"no such unit", [](WellOff& r) { r.unit = 99; }}}},
  {"Market_BuyCash",
   [](WellOff& r) { Command::Command_Market_BuyCash(r.cash); },
   {{"not traded", [](WellOff& r) { r.cash = CT_FIRE; }, "Can't find cash entry"},
    {"less than a batch there", [](WellOff& r) { r.player.m_kAsset_Market.ReduceCashCount(CT_LEAD, 91); }},
    {"no price", [](WellOff& r) { r.ForgetPrice(VT_CASH, CT_LEAD); }},
    {"too few coins", [](WellOff& r) { r.Spend(CT_COIN, 19); }}}},
  {"Market_SellCash",
   [](WellOff& r) { Command::Command_Market_SellCash(r.cash); },
   {{"not traded", [](WellOff& r) { r.cash = CT_FIRE; }, "Can't find cash entry"},
    {"less than a batch left", [](WellOff& r) { r.Spend(CT_LEAD, 9); }},
    {"no price", [](WellOff& r) { r.ForgetPrice(VT_CASH, CT_LEAD); }},
    {"the market has too few coins", [](WellOff& r) { r.player.m_kAsset_Market.ReduceCashCount(CT_COIN, 91); }}}},
  {"MiniGame_SacrificeUnit",
   [](WellOff& r) { Command::Command_MiniGame_SacrificeUnit(r.unit); },
   {{"none left", [](WellOff& r) { r.player.m_kAsset_Unit.ReduceUnitCount(111001, 100); }},
    {"no such formula",
     [](WellOff& r) {
       // A unit without a formula is brought in by loading it like a saved state. One of it is
       // owned, so the command gets past the check for "none left" and stops at the missing
       // formula.
       Protocol::MG_AssetUnits_Data kUnits;
       // The assignment does two things: 99 goes into the loaded list and becomes the unit that
       // the command is asked to sacrifice.
       kUnits.add_unitslist()->set_unittypeid(r.unit = 99);
       kUnits.mutable_unitslist(0)->set_unitcount(1);
       r.player.m_kAsset_Unit.LoadAssetFromPB(&kUnits);
     },
     "Can't Find Formula Config 99"},
    {"made of nothing", [](WellOff& r) { r.ChangeFormula(111001, [](auto& kRow) { kRow._kCompositeCost = "xx"; }); }}}},
  {"MiniGame_Dice",
   [](WellOff&) { Command::Command_MiniGame_Dice(1); },
   {{"no plays left", [](WellOff& r) { r.player.m_kAsset_MiniGame.m_iDice_PlayLeftCount = 0; }},
    {"no coins", [](WellOff& r) { r.Spend(CT_COIN, 0); }}}},
  {"MiniGame_SlotMachine",
   [](WellOff&) { Command::Command_MiniGame_SlotMachine(); },
   {{"no plays left", [](WellOff& r) { r.player.m_kAsset_MiniGame.m_iSlotMachine_PlayLeftCount = 0; }},
    {"no coins", [](WellOff& r) { r.player.m_kAsset_MiniGame.m_iSlotMachine_PlayPrice = 101; }},
    {"no prizes", [](WellOff& r) { r.player.m_kAsset_MiniGame.m_kSlotMachine_Content.clear(); }}}},
  {"RecvAdvertisementAward",
   [](WellOff&) { Command::Command_RecvAdvertisementAward(); },
   {{"nothing earned", [](WellOff& r) { r.player.m_kAsset_Advertisement.ClearRewardCoin(); }}}},
  {"RecvWorldAreaAutoProduct",
   [](WellOff& r) { Command::Command_RecvWorldAreaAutoProduct(r.area); },
   {{"not the player's", [](WellOff& r) { r.area = 100005; }},
    {"collected in the future",
     [](WellOff& r) { r.player.m_kAsset_WorldArea.GetAreaEntry(100001)->m_ulLastAutoProductWorldTime = 101; }},
    {"makes nothing",
     [](WellOff& r) {
       r.Change<CF_WorldAreaConfig::DataEntry>(r.Tables().m_kCSVWorldAreaConfig, 100001,
                                               [](auto& kRow) { kRow._kAutoProduct_ContentList = "xx"; });
       // The command can put a bad choice back to 0, as the last test shows. Starting from 1 makes
       // it visible if that happened here, where the refusal must leave the choice alone.
       r.player.m_kAsset_WorldArea.GetAreaEntry(100001)->m_iAutoProductContentIndex = 1;
     }},
    {"less than one piece",
     [](WellOff& r) { r.player.m_kAsset_WorldArea.GetAreaEntry(100001)->m_iAutoProductHour = 0; }}}},
  {"RecvWorldAreaAutoProductAll",
   [](WellOff&) { Command::Command_RecvWorldAreaAutoProductAll(); },
   {{"all in rebellion",
     [](WellOff& r) {
       // The entries are shared pointers, so setting the flag here changes the player's own areas
       // and leaves none to collect from.
       for (const auto& [iID, kArea] : r.player.m_kAsset_WorldArea.GetDataEntries()) kArea->m_bIsRebel = true;
     }}}},
  {"SelectWorldAreaAutoProductContent",
   [](WellOff& r) { Command::Command_SelectWorldAreaAutoProductContent(r.area, 1); },
   {{"not the player's", [](WellOff& r) { r.area = 100005; }}}},
  {"RebelWordArea_AutoFight_Begin",
   [](WellOff& r) { Command::Command_RebelWordArea_AutoFight_Begin(r.area == 100001 ? 100003 : r.area); },
   {{"not the player's", [](WellOff& r) { r.area = 100005; }},
    {"at peace", [](WellOff& r) { r.area = 100002; }},
    {"no such difficulty",
     [](WellOff& r) { r.player.m_kAsset_WorldArea.GetAreaEntry(100003)->m_iRebelDifficultConfigID = 8; },
     "can't find rebel difficult config 8"}}},
  {"HeroSkillLevelUp",
   [](WellOff& r) { Command::Command_HeroSkillLevelUp(r.hero, r.skill, r.level); },
   {{"no such hero", [](WellOff& r) { r.hero = 10003; }, "Can't find hero entry"},
    {"no such skill", [](WellOff& r) { r.skill = 2001; }, "Can't find hero skill entry"},
    {"as good as it gets", [](WellOff& r) { r.Skill().m_iSkillLevel = 10, r.level = 11; }},
    {"a level skipped", [](WellOff& r) { r.level = 4; }},
    {"the level that it has", [](WellOff& r) { r.level = 2; }},
    {"too little magic force", [](WellOff& r) { r.player.m_kAsset_WorldArea.ReUse(); }}}},
  {"HeroSkillLevelReset",
   [](WellOff& r) { Command::Command_HeroSkillLevelReset(r.hero, r.skill); },
   {{"no such hero", [](WellOff& r) { r.hero = 10003; }, "Can't find hero entry"},
    {"no such skill", [](WellOff& r) { r.skill = 2001; }, "Can't find hero skill entry"}}},
  {"ChangeFightHero",
   [](WellOff& r) { Command::Command_ChangeFightHero(r.hero == 10001 ? 10002 : r.hero); },
   {{"fights already", [](WellOff& r) { r.player.m_kAsset_Hero.SetFightHeroTypeID(10002); }},
    {"not the player's", [](WellOff& r) { r.hero = 10003; }}}},
  {"RefreshChallenge_ShopContentList",
   [](WellOff&) { Command::Command_RefreshChallenge_ShopContentList(); },
   {{"too few coins for the second",
     [](WellOff& r) { r.player.m_kAsset_Challenge.m_iManulRefreshChallengeCount = 1, r.Spend(CT_COIN, 6); }}}},
  {"BuyChallenge_ShopContent",
   [](WellOff& r) { Command::Command_BuyChallenge_ShopContent(r.offer); },
   {{"no such offer", [](WellOff& r) { r.offer = 99; }},
    {"sold out", [](WellOff& r) { r.player.m_kAsset_Challenge.GetChallenge_ShopContent(0)->set_w(0); }},
    {"too few coins", [](WellOff& r) { r.Spend(CT_CHALLENGE_COIN, 0); }}}},
  {"EnterChallenge_Endles",
   [](WellOff&) { Command::Command_EnterChallenge_Endles(); },
   {{"no ticket", [](WellOff& r) { r.player.m_kAsset_Challenge.m_iTicket_Endless = 0; }}}},
  {"RecordChallengePush_NewLevel",
   [](WellOff& r) { Command::Command_RecordChallengePush_NewLevel(r.level); },
   {{"above the highest", [](WellOff& r) { r.level = 101; }},
    {"not better", [](WellOff& r) { r.player.m_kAsset_Challenge.m_iChallengePush_MaxLevel = 3; }}}},
  {"EnterChallenge_Push",
   [](WellOff&) { Command::Command_EnterChallenge_Push(); },
   {{"no ticket", [](WellOff& r) { r.player.m_kAsset_Challenge.m_iTicket_Push = 0; }},
    {"nothing left to win", [](WellOff& r) { r.player.m_kAsset_Challenge.m_iChallengePush_MaxLevel = 100; }}}},
  {"SetChallengeEndless_FightUnitTypeID",
   [](WellOff& r) { Command::Command_SetChallengeEndless_FightUnitTypeID(2, r.unit); },
   {{"there already", [](WellOff& r) { r.player.m_kAsset_Challenge.SetChallengeEndlss_FightUnitTypeID(2, 111001); }},
    {"empty already", [](WellOff& r) { r.unit = 0; }}}},
  {"SetChallengePush_FightUnitTypeID",
   [](WellOff& r) { Command::Command_SetChallengePush_FightUnitTypeID(2, r.unit); },
   {{"there already", [](WellOff& r) { r.player.m_kAsset_Challenge.SetChallengePush_FightUnitTypeID(2, 111001); }},
    {"empty already", [](WellOff& r) { r.unit = 0; }}}},
  {"ReceiveAchivementReward",
   [](WellOff& r) { Command::Command_ReceiveAchivementReward(r.achivement); },
   {{"no such achievement", [](WellOff& r) { r.achivement = 3; }, "Can't find achivement 3"},
    {"not reached", [](WellOff& r) { r.achivement = 2; }},
    {"paid already", [](WellOff&) { LC_AchivementManager::Instance()->StandAlone_CompleteAchivement(1); }}}},
};

// Runs one row: a fresh player, the row's preparation, then the command between two looks. The
// order is essential, since a look taken before Prepare would count the row's own changes as the
// command's.
void ExpectRefused(WellOff& run, const Tried& kCommand, const Refusal& kRefusal) {
  // Names the command and the row in the message of any failure below, as all rows share these
  // lines.
  SCOPED_TRACE(std::string(kCommand.kName) + ": " + kRefusal.kWhy);
  run.StartAnew();
  kRefusal.Prepare(run);
  // The preparation may log something itself, so the log is emptied once more before the command
  // runs.
  run.forgetLog();
  const WellOff::Seen kBefore = run.Look();
  kCommand.Act(run);
  EXPECT_TRUE(run.Look() == kBefore);
  const std::vector<std::string> kErrors = run.errors();
  // The last error must equal kError in full. When nothing was logged, the empty text stands in
  // for it and matches the default of a silent refusal.
  EXPECT_EQ(kErrors.empty() ? "" : kErrors.back(), kRefusal.kError);
}

// The counterpart to the refusals: without it, a row could pass merely because the command does
// nothing for this player at all.
void ExpectWorks(WellOff& run, const Tried& kCommand) {
  run.StartAnew();
  const WellOff::Seen kBefore = run.Look();
  kCommand.Act(run);
  // Any difference will do; what the command achieves is not examined here.
  EXPECT_FALSE(run.Look() == kBefore) << kCommand.kName << " does nothing although it could";
  // front() is reached only if the check fails, and then there is at least one error, so the empty
  // list is not touched.
  EXPECT_TRUE(run.errors().empty()) << kCommand.kName << ": " << run.errors().front();
}

}  // namespace

TEST(RefusedCommands, ChangeNothing) {
  // One run serves all rows, because both helpers start by restoring it.
  WellOff run;
  for (const auto* kCommands : {&TROOP_COMMANDS, &LOCAL_COMMANDS})
    for (const Tried& kCommand : *kCommands) {
      // Comes before the refusals of the same command, so that a broken setup shows up first under
      // its own message.
      ExpectWorks(run, kCommand);
      for (const Refusal& kRefusal : kCommand.kRefusals) ExpectRefused(run, kCommand, kRefusal);
    }
}

TEST(RefusedCommands, OnlyTheTroopChangesWithAGameServer) {
  WellOff run;
  // StartAnew does not touch the mode, so setting it once holds for the whole loop.
  platform::makeObject("GameMain").add<GameMain>().m_eGameMode = GameMain::GM_WITHSERVER;
  // Nothing is taken away from the player for whom these commands work in the test above, so the
  // mode alone must stop them, and without a word in the log.
  for (const Tried& kCommand : LOCAL_COMMANDS) ExpectRefused(run, kCommand, {"with a game server", [](WellOff&) {}});
}

TEST(RefusedCommands, AnAutomaticFightEndsOnTheMainMapOnly) {
  WellOff run;
  // The casts turn two lambdas of different types into one type, which the list in the loop needs.
  for (const Step End : {Step([](WellOff&) { Command::Command_RebelWordArea_AutoFight_Cancel(); }),
                         Step([](WellOff&) { Command::Command_RebelWordArea_AutoFight_Accept(); })}) {
    // StartAnew leaves the battle as a story, so being in the wrong place is already given and is
    // reported as an error.
    ExpectRefused(run, {"AutoFight", End, {}}, {"in a battle", [](WellOff&) {}, "MapLogic Error"});
    // On the main map the place is right, but no fight has been started, and that is refused
    // silently.
    ExpectRefused(run, {"AutoFight", End, {}},
                  {"none pending", [](WellOff& r) { r.battle->m_eMapLogicType = LC_Helper::MT_MAINMAP; }});
  }
}

// The one refusal that leaves a trace.
TEST(RefusedCommands, TooLittleProductionClearsTheBadgeAndMendsTheChoice) {
  WellOff run;
  const auto kArea = run.player.m_kAsset_WorldArea.GetAreaEntry(100001);
  // No hours means less than one piece, so there is nothing to hand out.
  kArea->m_iAutoProductHour = 0;
  kArea->m_iAutoProductContentIndex = 0;
  // Taken before the badge and the bad choice are put in. Equality at the end therefore means that
  // the command undid both, not that it did nothing.
  const WellOff::Seen kBefore = run.Look();
  LC_Helper::PushNotify(LC_Asset_Notify::NT_AUTOPRODUCT_FULL, 100001);
  // Lies beyond the products of this area, so the command has to fall back to 0.
  kArea->m_iAutoProductContentIndex = 7;
  Command::Command_RecvWorldAreaAutoProduct(100001);
  EXPECT_TRUE(run.Look() == kBefore) << "the badge is gone, the first product chosen";
}

/*
 * Lays out bare battlefields as text, one Lua script and three scenes, and hands them to the game
 * run, so that the battle screens can be shown with just the goals and grades that a test asks
 * for. The constructor builds the fields and opens the menu entries needed. The helpers then put
 * troops, cash and a rebellion straight into the player's assets, and enterBattle() picks the
 * scene and the logic within it by kind. The remaining methods send events to the current battle
 * or wait for a panel to reach a certain state.
 */
#include "battle_screens.h"

#include "harness/tables.h"
#include "maps/fight/challenges.h"
#include "playerdata/commands/logic_command.h"
#include "playerdata/messages/screen_calls.h"
#include "ui/battle/hud/condition_brief.h"
#include "ui/battle/hud/map_logic_hud.h"
#include "ui/framework/shell/message.h"

namespace {

// Sets the counters once when the logic starts, so the screens have progress to show though
// nothing has been fought: of 3 enemy buildings 2 are left, of 4 escorts 1 has arrived. The names
// are the keys under which the values are looked up, so they must match exactly.
constexpr const char* SCRIPT = R"(
local counters = {
  EnemyUnit_WaitSpawnCount = 23, EnemyBuilding_TotalCount = 3, EnemyBuilding_LeftCount = 2,
  MyBuilding_TotalCount = 2, MyBuilding_LeftCount = 2, EnemyWave_TotalCount = 5, EnemyWave_CurrentCount = 1,
  EscortNPCToPortal_UnitTypeID = 116104, EscortNPCToPortal_SuccessTotalCount = 4, EscortNPCToPortal_SuccessCount = 1,
  EscortNPCToPortal_WaitRescueNPCCount = 5, RescueNPCFromCage_UnitTypeID = 111002,
  RescueNPCFromCage_SuccessTotalCount = 6, RescueNPCFromCage_SuccessCount = 2, GuardUnit_UnitTypeID = 116104 }
local script = {}
function script.InitLogic(self)
  for name, value in pairs(counters) do self.HostSelf:RuntimeVariables():SetInt(name, value) end
end
return script)";

// Writes one map logic with its goals and grades as numbered children: "Time" as the first goal
// becomes m_kFightConditions_0, with 200 s and defeat at zero. Goals without an entry in the table
// get no extra fields. The strings go into the XML as they are, so they must not contain quotes or
// angle brackets.
std::string logic(const std::string& kind, const std::string& name, const std::vector<std::string>& goals,
                  const std::vector<std::string>& grades) {
  const std::map<std::string, std::string> fields{{"Time", R"(m_iTotalTime="200" m_bFailWhenTimeZero="true")"},
                                                  {"DestroyEnemyBuilding", R"(m_kEnemyBuildingName="Toll House")"},
                                                  {"GuardMyBuilding", R"(m_kMyBuildingName="Granary")"},
                                                  {"RescueNPCFromCage", R"(m_kRescueNPCName="Sling Apprentice")"}};
  std::string text = "<object name=\"" + name + "\"><LC_MapLogic_" + kind +
                     R"( m_iMapLogicID="1" m_kLuaComponent="."/>)" +
                     R"(<LA_LuaComponent m_kLuaFileName="BareField.lua"/>)";
  for (size_t i = 0; i < goals.size(); ++i)
    text += "<object name=\"m_kFightConditions_" + std::to_string(i) + "\"><LC_FightCondition_" + goals[i] + " " +
            (fields.contains(goals[i]) ? fields.at(goals[i]) : "") + R"( m_bShowConditionDetailInUI="true"/></object>)";
  for (size_t i = 0; i < grades.size(); ++i)
    text += "<object name=\"m_kRateConditions_" + std::to_string(i) + "\"><LC_MapLogic_RateCondition_" + grades[i] +
            "/></object>";
  return text + "</object>";
}

std::string field(const std::string& sceneClass, const std::string& logics) {
  return "<scene><object name=\"Field\"><" + sceneClass +
         R"( m_kSceneSize="60 10 60"/><object name="m_kSunLight"><Sun/></object>)" + logics + "</object></scene>";
}

// The marsh holds a story and a rebel battle with the same goals and grades. The two challenges
// bring their own single goal and take neither list from the caller.
std::map<std::string, std::string> bareFields(const std::vector<std::string>& goals,
                                              const std::vector<std::string>& grades) {
  return {
    {"LuaScript/BareField.lua", SCRIPT},
    {"Scenes/Scene_Area_Marsh.xml", field("LC_Scene_WorldArea", logic("Story", "m_kMapLogicList_0", goals, grades) +
                                                                  logic("Rebel", "m_kMapLogicList_1", goals, grades))},
    {"Scenes/Scene_Challenge_Endless.xml",
     field("LC_Scene_Challenge", logic("Challenge_Endless", "m_kMapLogic", {"ChallengeEndless"}, {}))},
    {"Scenes/Scene_Challenge_Push.xml",
     field("LC_Scene_Challenge", logic("Challenge_Push", "m_kMapLogic", {"ChallengePush"}, {}))}};
}

}  // namespace

BattleScreens::BattleScreens(const std::vector<std::string>& goals, const std::vector<std::string>& grades)
  : game(Show::Offscreen, bareFields(goals, grades)) {
  useRoundMilitia();
  game.withoutTutorials();
  for (const auto open : {LC_Asset_Tutorial::TST_MAINWORLD_UI, LC_Asset_Tutorial::TST_UISYS_CHALLENGE,
                          LC_Asset_Tutorial::TST_UISYS_FIGHTHERO})
    assets.m_kAsset_Tutorial.SetTutorialSwitch(open, true);
  game.wait(4);
}

// Adds first and then takes away the surplus, so the stock ends at exactly the wanted count and
// the subtraction cannot go below zero: with 5 in stock and 12 wanted it goes to 17, then back to
// 12.
void BattleScreens::enlist(int unitTypeID, uint32_t count) {
  assets.m_kAsset_Formula.DiscoverFormula(unitTypeID);
  assets.m_kAsset_Unit.AddUnitCount(unitTypeID, count);
  assets.m_kAsset_Unit.ReduceUnitCount(unitTypeID, assets.m_kAsset_Unit.GetUnitCount(unitTypeID) - count);
  // The number already enlisted gives the next place, three to a row and two cells apart: the
  // third goes to (4, 0), the fourth to (0, 2).
  const int place = assets.m_kAsset_Troop.GetTroopCount();
  LC_LogicCommand::Command_AddUnitToTroop(place % 3 * 2, place / 3 * 2, unitTypeID);
  assets.m_kAsset_Troop.StandAlone_RecomputeMaxMC();
}

void BattleScreens::letTheMarshRise() {
  const auto area = assets.m_kAsset_WorldArea.AddAreaEntry(MARSH);
  area->m_bIsRebel = true;
  area->m_iRebelDifficultConfigID = 1;
  area->m_iRebelRandomUnitTypeID_1 = GUARD;
  area->m_iRebelRandomUnitTypeID_2 = UNICORN;
}

void BattleScreens::look(const std::string& name) {
  // Popping is the whole work of this loop. With the queue emptied and the banner reset, no
  // achievement can lie over the picture.
  while (LC_MessageManager::Instance()->PopMessage(LC_MessageManager::MT_ACHIVEMENT)) {}
  game.screen<UI_Sys_Message>(UI_SYSTEM_MESSAGE)->m_kCom_Achivement->Init();
  game.look(name);
}

void BattleScreens::setCash(int cashType, uint64_t amount) {
  // Adding nothing returns the present balance, which is then taken away in full: 70 in hand and
  // 50 wanted goes to 0 and then to 50.
  assets.m_kAsset_Cash.ReduceCash(cashType, assets.m_kAsset_Cash.AddCash(cashType, 0));
  assets.m_kAsset_Cash.AddCash(cashType, amount);
}

// Any kind other than the two challenges is played in the marsh, where the active logic type
// decides between story and rebellion.
void BattleScreens::enterBattle(LC_Helper::MapLogicType kind) {
  auto scene = std::make_shared<LC_SceneManager::SceneInfo>();
  scene->m_kSceneResName = kind == LC_Helper::MT_CHALLENGE_ENDLESS ? "Scene_Challenge_Endless"
                           : kind == LC_Helper::MT_CHALLENGE_PUSH  ? "Scene_Challenge_Push"
                                                                   : "Scene_Area_Marsh";
  scene->m_eActiveMapLogicType = kind;
  scene->m_kVariableMap.SetInt("WorldAreaID", MARSH);
  scene->m_kVariableMap.SetInt("DifficultID", 1);
  LC_SceneManager::Instance()->ShowScene(scene);
  // Until the new scene is in place, battle() must not be asked for its logic. A failed assertion
  // leaves only this method, and the calling test goes on.
  ASSERT_TRUE(player.waitUntil([=] { return LC_SceneManager::Instance()->GetCurrentShowSceneMapLogicType() == kind; }));
  if (auto* endless = dynamic_cast<LC_MapLogic_Challenge_Endless*>(&battle())) endless->ReloadDifficultConfig(1);
}

void BattleScreens::tell(LC_GameEvent::GameEventType event) {
  LC_SceneManager::Instance()->NotifyGameEvent(LC_GameEvent(event));
}

void BattleScreens::closeBrief() {
  const auto& brief = game.screen<UI_Sys_MapLogic>(UI_SYSTEM_MAPLOGIC)->m_kPage_FightConditionBrief;
  // Gives the opening animation two frames to begin; asked too early, it would seem to be over
  // already.
  game.frames(2);
  EXPECT_TRUE(player.waitUntil([&] { return !brief->IsPlayAnimation(); }));
  player.tap(brief->m_kBtn_Minimize);
  game.wait(1.7f);
}

// Waits for all three together: the map can be there before the menu is shown, and the menu can be
// shown while still folded.
bool BattleScreens::menuComesBack() {
  return player.waitUntil([] {
    return LC_SceneManager::Instance()->GetCurrentShowSceneType() == LC_SceneManager::ST_MAIN_MAP &&
           isShown(UI_SYSTEM_MAINMENU) && LC_ScreenCalls::Instance().IsMainMenuMaximised();
  });
}

// The text alone is not enough, since it could be left over on a hidden banner from an earlier
// warning.
bool BattleScreens::isWarnedOf(const std::string& text) {
  const auto& banner = game.screen<UI_Sys_Message>(UI_SYSTEM_MESSAGE)->m_kCom_SystemEntry;
  return player.waitUntil([&] { return banner->IsVisible() && banner->m_kText_Content->text == text; });
}

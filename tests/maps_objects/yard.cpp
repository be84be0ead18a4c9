/*
 * Writes a small challenge scene as text, enters it from the main map and gives a test handles on
 * the map objects and units inside. The Yard constructor hands the text to the main map run under
 * the path of Scene_Yard and then asks the scene manager for that name, so the two must stay in
 * step. The YardBattle in the scene gathers the map objects, starts them once and passes its own
 * updates on to them.
 */
#include "yard.h"

#include "core/tables/game_data.h"
#include "harness/battle_run.h"
#include "maps/objects/area_watch.h"
#include "platform/ground/description/class_registration.h"

PLATFORM_CLASS(YardBattle)

namespace {

// The objects are pasted unchanged after YardBattle and inside "Battle", so they must be
// well-formed elements. As children of "Battle" they are found both by InitLogic and by
// Yard::object, which looks under "Battle/".
std::string SceneWith(const std::string& kObjects) {
  return R"(<scene><object name="Yard">
    <LC_Scene_Challenge m_kMapLogic="Battle" m_kSceneSize="43 10 43"><m_kPathGridConfig m_iSizeX="100" m_iSizeZ="100"/></LC_Scene_Challenge>
    <object name="m_kSunLight"><Sun/></object>
    <copy of="Maps/Land" position="0 -0.5 0"><Ground size="60 60"><heights>.5 .5
      .5 .5</heights></Ground></copy>
    <copy of="Maps/Fog"/>
    <object name="Battle">
      <YardBattle m_kRotation_SunLight="50 150 0" m_kColor_Ambient="0.64 0.62 0.57" m_kColor_SunLight="0.52 0.49 0.42"/>)" +
         kObjects + "</object></object></scene>";
}

int StoryLootID() { return Tables().m_kCSVStoryDifficultConfig.GetEntryPtr(100001)->_iDropRewardConfigID; }

void ShowScene(const std::string& kName, LC_Helper::MapLogicType eKind) {
  auto kInfo = std::make_shared<LC_SceneManager::SceneInfo>();
  kInfo->m_kSceneResName = kName;
  kInfo->m_eActiveMapLogicType = eKind;
  // True for the main map alone; the yard is shown as MT_CHALLENGE_PUSH and gets false.
  kInfo->m_bNotDestroy = eKind == LC_Helper::MT_MAINMAP;
  LC_SceneManager::Instance()->ShowScene(kInfo);
}

}  // namespace

void YardBattle::InitLogic(const LC_SceneManager::SceneInfo& kSceneInfo) {
  // Children without an LC_MFO are passed over, so plain scenery may stand among the objects.
  for (const SceneObject* kChild : object().children())
    if (auto* kMFO = kChild->find<LC_MFO>()) m_kMFOArray.emplace_back(kMFO);
  m_kConfig_MFOEventList = {"Wave", "Count", "Rescued", "Escorted", "On", "Off"};
  LC_MapLogic_FightBase::InitLogic(kSceneInfo);
  // All three kinds get the same entry, so a test can expect militia whichever of them an object
  // asks for.
  for (const SpawnConfigType eType : {SCT_UNIT_MINOR, SCT_BUILDING_NORMAL, SCT_UNIT_FUNCNPC})
    *GetSpawnConfigDataEntry(eType, /*bCreate=*/true) = {{MILITIA}, 1, 10000, 4};
  DropChestConfig_Boss().InitConfig("Price=200;Rate=1", StoryLootID(), LC_Helper::URT_CREATURE_HUMAN);
  // Set before the objects start, so one that reads "Count" while starting finds 0.
  RuntimeVariables().SetInt("Count", 0);
  StartObjects();
}

void YardBattle::StartObjects() {
  // Each object is started before the next is initialised, so none may rely on a later one being
  // ready.
  for (LC_MFO* kMFO : m_kMFOArray) {
    kMFO->InitLogic();
    kMFO->StartLogic();
  }
}

void YardBattle::UpdateLogic() {
  for (LC_MFO* kMFO : m_kMFOArray) kMFO->UpdateLogic();
}

Yard::Yard(const std::string& kObjects, Show eShow)
  : MainMapRun(eShow, {{"Scenes/Scene_Yard.xml", SceneWith(kObjects)}}) {
  withoutTutorials();
  wait(3);  // the curtain opens
  ShowScene("Scene_Yard", LC_Helper::MT_CHALLENGE_PUSH);
  // An EXPECT because ASSERT returns, which a constructor does not allow; after a failure the test
  // body still runs.
  EXPECT_TRUE(comesTo(LC_SceneManager::ST_CHALLENGE));
}

void Yard::leave() {
  wait(3);
  ShowScene("Scene_MainMap", LC_Helper::MT_MAINMAP);
  EXPECT_TRUE(comesTo(LC_SceneManager::ST_MAIN_MAP));
  wait(1);
}

LC_Actor_Unit* Yard::unitOf(std::string_view kName) const { return FindLivingUnit(object(kName).VisibleUnitID()); }

LC_Actor_Unit& Yard::place(int iUnitTypeID, LC_Helper::FactionType eFaction, Vec3 kPoint) {
  const LC_Helper::UnitSpawnConfig kConfig{LC_Helper::UnitSpawnConfig::AM_MANUL_RANK_AND_ATTRIBUTERATE, 1, 10000,
                                           eFaction, LC_Helper::UTT_UNIT_REINFORCE};
  return BattleRun::spawnStill(iUnitTypeID, kConfig, kPoint);
}

UnitList Yard::living(int iUnitTypeID, LC_Helper::FactionType eFaction) const {
  UnitList kUnits;
  LC_ActorManager_Unit::Instance()->GetUnitsByCondition(kUnits, iUnitTypeID, eFaction, 0, 0, /*bIncludeCorpse=*/false);
  return kUnits;
}

int Yard::sent(int iUnitTypeID) const { return LC_Helper::GetAllAliveUnitCountWithCondition(iUnitTypeID, ENEMY, 0, 0); }

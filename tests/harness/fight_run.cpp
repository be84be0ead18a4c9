/*
 * Prepares the player's records, starts a battle scene from a Fight and steers the running game
 * through it and back to the main map. A troop is raised first, because enter() takes the records
 * as they are. enter() turns the Fight into scene variables and returns once the battle logic is
 * there; logic() and what builds on it need that. The later steps act on the live battle and run
 * frames until the game reaches the expected state, which most of them check with a test
 * expectation.
 */
#include "harness/fight_run.h"

#include "battle/units/actor/actor.h"
#include "core/tables/cell_text.h"
#include "core/tables/game_data_lookup.h"
#include "maps/fight/unit_census.h"
#include "maps/logic/battle_names.h"
#include "maps/logic/difficult_manager.h"
#include "maps/scenes/battle_scenes.h"
#include "maps/world/world_manager.h"
#include "platform/widgets/canvas.h"
#include "ui/battle/hud/map_logic_hud.h"

using namespace LC_Helper;

namespace {

// Turns the seconds of comesToEnd() into a limit of frames: 5 seconds are 225 frames, and a
// fraction of a frame is dropped.
constexpr int FRAMES_A_SECOND = 45;
constexpr float SECONDS_TO_READ_THE_BRIEF = 2;
constexpr int HIGHEST_RANK = 9, TYPES_IN_A_TROOP = 6;

// ---- Raising a troop

// Humans, the first that a player has, with orcs to fill up; the highest ranks first.
std::vector<int> TypesUpToRank(int iHighestRank) {
  std::vector<int> kTypes;
  // Rank is the outer loop, so orcs of rank 3 come before humans of rank 2. A highest rank of 0
  // gives an empty list.
  for (int iRank = iHighestRank; iRank > 0; --iRank)
    for (const int iRace : {URT_CREATURE_HUMAN, URT_CREATURE_ORC})
      for (int iType : GetUnitTypeIDListByRaceAndRank(iRace, iRank)) kTypes.push_back(iType);
  return kTypes;
}

// Wherever it fits without driving another type out.
bool Place(int iUnitTypeID) {
  LC_Asset_Troop& kTroop = Player().m_kAsset_Troop;
  const int iBefore = kTroop.GetTroopCount();
  for (int x = 0; x < UNIT_TROOP_GRID_SIZE_X; ++x)
    for (int y = 0; y < UNIT_TROOP_GRID_SIZE_Y; ++y) {
      // Tried on a copy, because adding may push out what stands there. Only a copy with a higher
      // troop count replaces the real troop; if no cell gives one, the troop stays as it was.
      LC_Asset_Troop kTried = kTroop;
      kTried.AddUnitToTroop(x, y, iUnitTypeID);
      if (kTried.GetTroopCount() <= iBefore) continue;
      kTroop = kTried;
      return true;
    }
  return false;
}

void Train(const Trained& kTrained) {
  const int iType = kTrained.unitTypeID;
  LC_Asset_Units& kUnits = Player().m_kAsset_Unit;
  const LC_DBHelper& kLevels = LC_DBHelper::Instance();
  kUnits.AddUnitCount(iType, 1);
  // Experience is added, not set, so the type should start without any; both callers disband the
  // old troop first. The rest of the units follow last, when the capacity has grown: a count of 3
  // is added as 1 and then 2.
  kUnits.AddUnitCapacityEXP(iType, kLevels.GetUnitCapacityLevelUpEntry(iType, kTrained.capacityLevel)->_iNeedEXP);
  kUnits.AddUnitAttributeEXP(iType, kLevels.GetUnitAttributeLevelUpEntry(iType, kTrained.attributeLevel)->_iNeedEXP);
  kUnits.AddUnitCount(iType, kTrained.count - 1);  // no more than his capacity
}

void Disband() {
  Player().m_kAsset_Troop.ReUse();
  Player().m_kAsset_Unit.ReUse();
}

// The troop of a player who has come so far; it takes one more unit of each type in turn until it is strong enough.
bool Raise(int iStage, int iStrength) {
  // The stage sets rank and training together: stage 3 allows rank 4, capacity level 2 and
  // attribute level 7, each up to its maximum. The old troop is gone even if this returns false.
  LC_Asset_Troop& kTroop = Player().m_kAsset_Troop;
  Disband();
  std::vector<int> kTypes;
  for (int iType : TypesUpToRank(std::min(1 + iStage, HIGHEST_RANK))) {
    // The size is asked first, so that no seventh type is placed once the troop is full.
    if (std::ssize(kTypes) == TYPES_IN_A_TROOP || !Place(iType)) continue;
    Train({.unitTypeID = iType,
           .count = 1,
           .capacityLevel = std::min(1 + iStage / 2, UNIT_CAPACITY_MAX_LEVEL),
           .attributeLevel = std::min(1 + 2 * iStage, UNIT_ATTRIBUTE_MAX_LEVEL)});
    kTypes.push_back(iType);
  }
  // Goes on as long as a whole round has made the troop stronger. When further units add nothing,
  // it gives up, and raiseTroop() tries a later stage. The -1 lets the first round run even at
  // strength 0.
  for (int iBefore = -1; kTroop.GetCurrentMC() > iBefore;) {
    iBefore = kTroop.GetCurrentMC();
    for (int iType : kTypes) {
      // The strength is only up to date after this. It is looked at before each single unit, so
      // the troop passes the goal by no more than the last unit added.
      kTroop.StandAlone_RecomputeMaxMC();
      if (kTroop.GetCurrentMC() >= iStrength) return true;
      Player().m_kAsset_Unit.AddUnitCount(iType, 1);
    }
    kTroop.StandAlone_RecomputeMaxMC();
  }
  return false;
}

// Of the best rebels that are sent against a troop of this strength.
int RankOfFoes(int iStrength) {
  const int iStep = LC_MapLogicDifficultManager::Instance()->ComputeDifficultIDByMC(MT_REBEL, iStrength);
  // Takes the last number of the row's list as the highest rank, so the list must not be empty.
  return UT_Helper::ParseIntList(Tables().m_kCSVRebelDifficultConfig.GetEntryPtr(iStep)->_kUnitFormulaRank).back();
}

void MakeRise(const Fight& kFight, UT_GeneralTypeVariableMap& kVariables) {
  LC_Asset_WorldArea& kWorld = Player().m_kAsset_WorldArea;
  if (!kWorld.GetAreaEntry(kFight.area)) kWorld.AddAreaEntry(kFight.area);
  const auto kArea = kWorld.GetAreaEntry(kFight.area);
  // An area that already rebels keeps its own difficulty, and the fight's logic and difficulty are
  // not passed on.
  if (std::exchange(kArea->m_bIsRebel, true)) return;
  kArea->m_iRebelDifficultConfigID = kFight.difficulty;
  kVariables.SetInt(SceneKey::DEBUG_REBEL_LOGIC, kFight.logic);
  kVariables.SetInt(SceneKey::DEBUG_REBEL_DIFFICULTY, kFight.difficulty);
}

RD_Camera& GameCamera() { return *LC_WorldManager::Instance()->m_kGameCamera; }

}  // namespace

// ---- Which battle

std::vector<int> Fight::lands() {
  std::vector<int> kLands;
  for (const auto& kRow : Tables().m_kCSVWorldAreaConfig) kLands.push_back(kRow._iID);
  return kLands;
}

Fight Fight::story(int iAreaID) { return {.kind = MT_STORY, .area = iAreaID}; }
// The difficulty serves only strength() here; enter() passes none on for this kind.
Fight Fight::endless() { return {.kind = MT_CHALLENGE_ENDLESS, .difficulty = 1, .scene = "Scene_Challenge_Endless"}; }
Fight Fight::push(int iLevel) {
  return {.kind = MT_CHALLENGE_PUSH, .difficulty = iLevel, .scene = "Scene_Challenge_Push"};
}

Fight Fight::dungeon(int iDifficultID) {
  return {.kind = MT_DUNGEON, .difficulty = iDifficultID, .scene = "Scene_Dungeon"};
}

Fight Fight::rebellion(int iAreaID, int iMapLogicID, int iDifficultID) {
  return {.kind = MT_REBEL, .area = iAreaID, .logic = iMapLogicID, .difficulty = iDifficultID};
}

// A story is looked up by its area, the other kinds by their difficulty. The row must exist, as
// its pointer is used at once.
int Fight::strength() const {
  switch (kind) {
    case MT_STORY: return Tables().m_kCSVStoryDifficultConfig.GetEntryPtr(area)->_iStandardMC;
    case MT_REBEL: return Tables().m_kCSVRebelDifficultConfig.GetEntryPtr(difficulty)->_iStandardMC;
    case MT_CHALLENGE_ENDLESS: return Tables().m_kCSVChallengeEndlssConfig.GetEntryPtr(difficulty)->_iStandardMC;
    case MT_CHALLENGE_PUSH: return Tables().m_kCSVChallengePushConfig.GetEntryPtr(difficulty)->_iStandardMC;
    default: return Tables().m_kCSVDungeonDifficultConfig.GetEntryPtr(difficulty)->_iStandardMC;
  }
}

// ---- There and back

FightRun::FightRun(Show eShow, std::map<std::string, std::string> kFiles) : MainMapRun(eShow, std::move(kFiles)) {
  withoutTutorials();
}

void FightRun::raiseTroop(int iStrength) {
  constexpr int LAST_STAGE = 10;
  // Starts where the troop's highest rank equals that of the foes: rank 3 means stage 2. Each
  // failed stage is followed by the next; if stage 10 fails too, its troop stays, weaker than
  // asked for.
  for (int iStage = RankOfFoes(iStrength) - 1; iStage <= LAST_STAGE && !Raise(iStage, iStrength);) ++iStage;
  std::vector<int> kTypes;
  player().m_kAsset_Troop.GetAllTroopUnitTypeIDList(kTypes);
  for (int i = 0; i < std::ssize(kTypes); ++i) {
    player().m_kAsset_Challenge.SetChallengeEndlss_FightUnitTypeID(i, kTypes[i]);
    player().m_kAsset_Challenge.SetChallengePush_FightUnitTypeID(i, kTypes[i]);
  }
}

// A unit that finds no place fails the test but is trained all the same. Unlike the other
// overload, this leaves the troops chosen for the challenges alone.
void FightRun::raiseTroop(const std::vector<Trained>& kTroop) {
  Disband();
  for (const Trained& kTrained : kTroop) {
    EXPECT_TRUE(Place(kTrained.unitTypeID)) << kTrained.unitTypeID;
    Train(kTrained);
  }
  player().m_kAsset_Troop.StandAlone_RecomputeMaxMC();
}

void FightRun::fixDungeonSize(int iDifficultID, int iChunks) {
  const auto* kRow = Tables().m_kCSVDungeonDifficultConfig.GetEntryPtr(iDifficultID);
  // Writes into the loaded table itself, so whoever reads the row later gets the new size; 3
  // chunks become "3 3".
  const_cast<std::string&>(kRow->_kMapSize) = std::to_string(iChunks) + " " + std::to_string(iChunks);
}

void FightRun::enter(const Fight& kFight) {
  const auto kScene = std::make_shared<LC_SceneManager::SceneInfo>();
  kScene->m_kSceneResName =
    kFight.scene.empty() ? Tables().m_kCSVWorldAreaConfig.GetEntryPtr(kFight.area)->_kSceneResName : kFight.scene;
  kScene->m_eActiveMapLogicType = kFight.kind;
  if (kFight.area) kScene->m_kVariableMap.SetInt(SceneKey::WORLD_AREA_ID, kFight.area);
  if (kFight.kind == MT_CHALLENGE_PUSH) kScene->m_kVariableMap.SetInt(SceneKey::PUSH_LEVEL, kFight.difficulty);
  if (kFight.kind == MT_DUNGEON) {
    kScene->m_kVariableMap.SetInt(SceneKey::DUNGEON_RACE, URT_CREATURE_HUMAN);
    kScene->m_kVariableMap.SetInt(SceneKey::DUNGEON_DIFFICULTY, kFight.difficulty);
  }
  // Changes the player's world as well as the variables, so it has to come before the scene is
  // shown.
  if (kFight.kind == MT_REBEL) MakeRise(kFight, kScene->m_kVariableMap);
  LC_SceneManager::Instance()->ShowScene(kScene);
  // Throws instead of only failing an expectation, since logic() would dereference a null pointer
  // in the steps that follow.
  if (!framesUntil([] { return LC_MapLogic_FightBase::Shown(); }))
    throw std::runtime_error("no battle has begun in " + kScene->m_kSceneResName);
}

void FightRun::closeBrief() {
  wait(SECONDS_TO_READ_THE_BRIEF);
  screen<UI_Sys_MapLogic>(UI_SYSTEM_MAPLOGIC)->MiniMizeConditionBrief();
  EXPECT_TRUE(framesUntil([] { return logic().CanCheckFightCondition(); }));
}

void FightRun::send(LC_GameEvent::GameEventType eType, int iUnitTypeID) {
  LC_GameEvent kEvent(eType);
  kEvent.VariableMap().SetInt(EventKey::UNIT_TYPE, iUnitTypeID);
  LC_SceneManager::Instance()->NotifyGameEvent(kEvent);
}

bool FightRun::comesToEnd(float fSeconds) {
  return framesUntil([] { return logic().CurrentMapStageType() == LC_MapLogic_FightBase::MST_END; },
                     static_cast<int>(fSeconds * FRAMES_A_SECOND));
}

void FightRun::leave() {
  ShowMainMapScene();
  EXPECT_TRUE(comesTo(LC_SceneManager::ST_MAIN_MAP));
}

// ---- Units

UnitList FightRun::living(const UnitCondition& kWhich) {
  UnitList kUnits;
  ListLivingUnits(kWhich, kUnits);
  return kUnits;
}

UnitList FightRun::foes() { return living({.iFactionGroupType = FGT_ENEMY}); }
// The tag leaves out friends who are not of the troop, such as summoned ones.
UnitList FightRun::troop() { return living({.iFactionType = FT_FRIEND_LOCAL, .iTagType = UTT_UNIT_TROOP}); }

void FightRun::kill(const UnitList& kUnits, int iKillerTypeID) {
  for (LC_Actor_Unit* kUnit : kUnits) {
    // Set before the health, so that the killer is already known when the unit drops to 0.
    kUnit->SetLastDamageSrcUnitTypeID(iKillerTypeID);
    kUnit->SetHP(0);
  }
}

// ---- Pictures

void FightRun::lookFromAbove(const std::string& kName) {
  constexpr float DISTANCE = 112, TILT = 55;  // from where the whole field fills the picture
  RD_Camera& kCamera = GameCamera();
  SceneObject& kScreens = *LC_WorldManager::Instance()->m_kUINode;
  kCamera.m_bFreeCamareMode = true;
  kCamera.object().setWorldRotation(fromAngles({TILT, 0, 0}));
  // Steps back from the origin along the line of sight, so the middle of the field is in the
  // middle of the picture: about 92 up and 64 back. The rotation must be set first, because the
  // axis follows from it.
  kCamera.object().setWorldPosition(kCamera.object().forwardAxis() * -DISTANCE);
  std::vector<Canvas*> kCanvases = kScreens.findBelow<Canvas>();
  // Canvases that are already off are left out, or the loop after the picture would switch them
  // on.
  std::erase_if(kCanvases, [](const Canvas* kCanvas) { return !kCanvas->enabled(); });
  for (Canvas* kCanvas : kCanvases) kCanvas->enable(false);
  look(kName);
  for (Canvas* kCanvas : kCanvases) kCanvas->enable(true);
  kCamera.m_bFreeCamareMode = false;
}

void FightRun::lookAt(Vec2 kPlace, const std::string& kName) {
  // The second coordinate of the place is z on the ground, not height.
  GameCamera().JumpTo(Vec3{kPlace.x, 0, kPlace.y}, /*bSnap=*/true);
  wait(1);  // units that come into view catch up
  look(kName);
}

/*
 * Builds a small battlefield as scene text, starts the whole game on it and offers tests the means
 * to fill and watch it. The constructor passes the generated scene to LoginRun, shows it and waits
 * until the field is entered, so units can be spawned as soon as it returns. Spawning goes through
 * one helper that throws on failure, and time is counted in frames of a fixed rate.
 */
#include "harness/battle_run.h"

#include "battle/units/fog/fog_of_war.h"
#include "core/tables/game_data.h"
#include "harness/pictures.h"
#include "maps/logic/map_logic_base.h"
#include "maps/scenes/scene_base.h"
#include "maps/world/world_manager.h"
#include "platform/ground/description/class_registration.h"
#include "playerdata/tutorials/tutorial_manager.h"
#include "presentation/camera/camera.h"

#include <cmath>
#include <stdexcept>

using namespace LC_Helper;
using platform::Vec3;

// The scene element of the same name in WithField makes one of these. Its scene type is what the
// constructor of BattleRun waits for.
class TestField : public LC_SceneBase {
public:
  TestField() { m_eSceneType = LC_SceneManager::ST_WORLD_AREA; }
  void NotifyGameEvent(const LC_GameEvent& kEvent) override { m_kEvents.push_back(kEvent); }
  LC_MapLogicBase* GetMapLogic() const override { return object().find<LC_MapLogicBase>(); }  // if a test adds one
  std::vector<LC_GameEvent> m_kEvents;
  BOOST_DESCRIBE_CLASS(TestField, (LC_SceneBase), (), (), ())
};
PLATFORM_CLASS(TestField)

namespace {

constexpr float FRAMES_A_SECOND = 45;
constexpr float CAMERA_DISTANCE = 36;

// Takes a copy, since it adds the scene to the files and replaces one of the same name. The size
// should be a whole number: its text drops the fraction, while the cells are counted from the full
// value. They are rounded because 60 / 0.3f can fall just below 200, where a cast would give 199.
// Scenery and fog become children of the field.
TestSetup WithField(BattleSetup kSetup) {
  constexpr float CELL = 0.3f;
  const std::string kSize = std::to_string(static_cast<int>(kSetup.size));
  const std::string kCells = std::to_string(std::lround(kSetup.size / CELL));
  kSetup.files["Scenes/Scene_TestField.xml"] = R"(<scene><object name="Field"><TestField m_kSceneSize=")" + kSize +
                                               " 10 " + kSize +
                                               R"(" m_kCameraDistanceBound="4 100" m_kSceneHeightMap=".">
      <m_kPathGridConfig m_iSizeX=")" + kCells +
                                               R"(" m_iSizeZ=")" + kCells + R"("/>
    </TestField>
    <RD_SceneHeightMap m_iSceneWidth=")" + kSize +
                                               R"(" m_iSceneHeight=")" + kSize + R"(" m_iSceneGridDensity="1"/>
    <object name="m_kSunLight" angles="50 30 0"><Sun/></object>
    <object name="m_kCameraPlanBound" scale="60 40 60"/>
    <object name="Land" layer="8">
      <MeshDrawable castsShadow="false"/>
      <Ground size=")" + kSize + " " + kSize + R"(" heights="0 0&#10;0 0" fineness="8"/>
      <RD_Chart m_fLowest="-2" m_fHighest="2">
        <m_kWashes><color time="0" value="#B9BB84"/><color time="1" value="#C3B883"/></m_kWashes>
      </RD_Chart>
    </object>)" + kSetup.scenery + (kSetup.fog ? R"(<copy of="Maps/Fog"/>)" : "") +
                                               "</object></scene>";
  return {.scene = "GameMain", .files = kSetup.files, .wholeGame = true, .seed = kSetup.seed, .show = kSetup.show};
}

LC_Actor_Unit& Spawned(int iUnitTypeID, const UnitSpawnConfig& kConfig, Vec3 kPlace) {
  LC_Actor_Unit* kUnit = SpawnUnit(iUnitTypeID, kConfig, kPlace);
  if (!kUnit) throw std::runtime_error("no unit of type " + std::to_string(iUnitTypeID));
  return *kUnit;
}

}  // namespace

BattleRun::BattleRun(BattleSetup kSetup) : LoginRun(WithField(kSetup)), m_bMinds(kSetup.minds) {
  // Done before the field is shown, so that the tutorials already count as complete when it opens.
  for (const auto& kTutorial : LC_TutorialManager::Instance()->GetTutorialList()) kTutorial->SetIsComplete(true);

  const auto kField = std::make_shared<LC_SceneManager::SceneInfo>();
  // Must match the file name that WithField gives the scene, without folder and ending.
  kField->m_kSceneResName = "Scene_TestField";
  LC_SceneManager::Instance()->ShowScene(kField);
  if (!comesTo(LC_SceneManager::ST_WORLD_AREA)) throw std::runtime_error("no field");
  if (!kSetup.fog) FogOfWar::CloseFogOfWar();
  aimCamera({}, CAMERA_DISTANCE);
  wait(2);  // the curtain opens
}

std::string BattleRun::wall(Vec3 kMiddle, float fSizeX, float fSizeZ) {
  const auto text = [](Vec3 v) { return std::to_string(v.x) + " " + std::to_string(v.y) + " " + std::to_string(v.z); };
  return "<object name=\"Wall\" layer=\"12\" position=\"" + text(kMiddle + Vec3{0, 0.4f, 0}) + "\" scale=\"" +
         text({fSizeX, 0.8f, fSizeZ}) + R"("><Collider shape="Box"/>
    <object name="Plan" position="0 -0.48 0" angles="90 0 0"><Card sprite="Data/Sprites/Battle/bar" size="1 1" pivot="0.5 0.5"/></object>
  </object>)";
}

// ---- Units

UnitSpawnConfig BattleRun::config(int iUnitTypeID, FactionType eFaction) {
  // A type without a row gets rank 1 here; if it cannot be spawned, Spawned throws.
  const auto* kRow = Tables().m_kCSVUnitConfig.GetEntryPtr(iUnitTypeID);
  return {.m_eAttributeMode = UnitSpawnConfig::AM_MANUL_RANK_AND_ATTRIBUTERATE,
          .m_iManul_AttributeRank = kRow ? kRow->_iRank : 1,
          .m_iManul_AttributeRate = 10000,
          .m_eFactionType = eFaction,
          .m_eTagType = eFaction == FT_FRIEND_LOCAL ? UTT_UNIT_TROOP : UTT_UNIT_FUNC};
}

LC_Actor_Unit& BattleRun::spawn(int iUnitTypeID, const UnitSpawnConfig& kConfig, Vec3 kPlace) {
  return m_bMinds ? Spawned(iUnitTypeID, kConfig, kPlace) : spawnStill(iUnitTypeID, kConfig, kPlace);
}

LC_Actor_Unit& BattleRun::spawnStill(int iUnitTypeID, const UnitSpawnConfig& kConfig, Vec3 kPlace) {
  LC_Actor_Unit& kUnit = Spawned(iUnitTypeID, kConfig, kPlace);
  // Switched off before another frame runs, whatever the setup says of minds.
  SwitchUnitAI(kUnit, /*bOpen=*/false);
  return kUnit;
}

LC_Actor_Unit& BattleRun::spawnFriend(int iUnitTypeID, Vec3 kPlace) {
  return spawn(iUnitTypeID, config(iUnitTypeID, FT_FRIEND_LOCAL), kPlace);
}

LC_Actor_Unit& BattleRun::spawnEnemy(int iUnitTypeID, Vec3 kPlace) {
  return spawn(iUnitTypeID, config(iUnitTypeID, FT_ENEMY_LOCAL), kPlace);
}

void BattleRun::spawnArmies(const std::vector<int>& kUnitTypeIDs, int iEachSide) {
  constexpr float FRONT = 1.5f, SPACING = 0.7f;
  // Makes a block about three times as wide as deep. With 12 on each side the width is 6: two
  // ranks at x = 1.5 and 2.2, with z from -1.75 to 1.75. The sides mirror each other, so equal
  // types face each other. The list of types must not be empty, as the loop takes a remainder by
  // its size.
  const int iWidth = static_cast<int>(std::ceil(std::sqrt(iEachSide * 3.0)));
  for (int i = 0; i < iEachSide; ++i) {
    const int iUnitTypeID = kUnitTypeIDs[i % kUnitTypeIDs.size()];
    const float x = FRONT + SPACING * static_cast<float>(i / iWidth);
    const float z = SPACING * (static_cast<float>(i % iWidth) - static_cast<float>(iWidth - 1) / 2);
    spawnFriend(iUnitTypeID, {-x, 0, z});
    spawnEnemy(iUnitTypeID, {x, 0, z});
  }
}

std::vector<int> BattleRun::unitTypes() {
  std::vector<int> kTypes;
  for (const auto& kRow : Tables().m_kCSVUnitConfig) kTypes.push_back(kRow._iID);
  return kTypes;
}

int BattleRun::alive(FactionGroupType eGroup) {
  return units().GetUnitsCountByCondition(0, 0, eGroup, 0, /*bIncludeCorpse=*/false);
}

// Refers to the field's own list: a test may clear it between two steps, but must not keep the
// reference once the scene is gone.
std::vector<LC_GameEvent>& BattleRun::events() { return find<TestField>("Field")->m_kEvents; }

// ---- Time and pictures

void BattleRun::wait(float fSeconds) { frames(static_cast<int>(std::lround(fSeconds * FRAMES_A_SECOND))); }

// Rounds to whole frames, so 30 seconds are at most 1350 of them.
bool BattleRun::within(float fSeconds, const std::function<bool()>& holds) {
  return framesUntil(holds, static_cast<int>(std::lround(fSeconds * FRAMES_A_SECOND)));
}

void BattleRun::aimCamera(Vec3 kLookAt, float fDistance) {
  RD_Camera& kCamera = *LC_WorldManager::Instance()->m_kGameCamera;
  // Goes off first and stays off, so that distance and place take effect without a glide.
  kCamera.Smoothing = false;
  kCamera.Distance = fDistance;
  kCamera.JumpTo(kLookAt, /*bSnap=*/true);
}

// Drawing is on for this one frame only. The picture is kept before it goes off again, and the
// game moves on by that frame.
void BattleRun::look(const std::string& kName) {
  draw(true);
  frames(1);
  keepPicture(kName);
  draw(false);
}

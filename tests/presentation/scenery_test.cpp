/*
 * Checks what shows the world to the player, from shapes and heights on the ground to strollers
 * and cameras. A test that needs a world makes its run first and its objects after it: a TestRun,
 * a StageRun with small scenes given as XML, or a MainMapRun with the game's own map. It then sets
 * public fields, calls the entry point and, where the effect takes time, steps frames before it
 * compares. Expected places follow from the numbers in the test, so a changed speed or rounding
 * shows here.
 */
#include "harness/main_map_run.h"
#include "harness/stage_run.h"
#include "maps/scenes/scene_base.h"
#include "near.h"
#include "platform/battlefield/physics.h"
#include "platform/ground/system/input.h"
#include "platform/motion/authored_motion.h"
#include "presentation/camera/editor_camera.h"
#include "presentation/camera/post_effects.h"
#include "presentation/ground/area_shapes.h"
#include "presentation/ground/height_map.h"
#include "presentation/models/visible.h"
#include "presentation/scenery/batching.h"
#include "presentation/scenery/inhabitants.h"
#include "presentation/scenery/level_of_detail.h"
#include "presentation/scenery/line_path.h"

using namespace platform;
using namespace RD_Helper;

namespace {

// ---- The ground

TEST(AreaShapes, FollowTheirObject) {
  TestRun run;
  SceneObject& object = makeObject("Area");
  auto& rect = object.add<RD_ShapeHelper_Rect>();
  rect.m_fHalfWidth = 1;
  rect.m_fHeight = 4;
  auto& fan = object.add<RD_ShapeHelper_Fan>();
  fan.m_fRadius = 4;
  fan.m_fAngle = 60;
  auto& circle = object.add<RD_ShapeHelper_Circle>();
  const auto touches = [](RD_ShapeHelperBase& area, Vec3 place) {
    return UT_Math::TestShapeCollision(*area.GetShapeData(), {place, 0.2f});
  };
  EXPECT_FALSE(touches(rect, {4.1f, 0, 0}));
  object.face({1, 0, 0});
  // Turned towards x, the rectangle ends at 4 and the probe of radius 0.2 reaches back to 3.9. The
  // lambda asks for the shape data at each call, so the turn counts.
  EXPECT_TRUE(touches(rect, {4.1f, 0, 0}));
  // The rectangle starts at the object and not around it: the probe's edge at -0.3 is still behind
  // it.
  EXPECT_FALSE(touches(rect, {-0.5f, 0, 0}));
  // The 60 degrees are the whole opening, 30 to either side: this place lies 18 degrees off the
  // axis, the next one 72.
  EXPECT_TRUE(touches(fan, {3, 0, 1}));
  EXPECT_FALSE(touches(fan, {1, 0, 3}));
  object.setPosition({10, 0, 0});
  EXPECT_TRUE(touches(circle, {11.1f, 0, 0}));
  EXPECT_FALSE(touches(circle, {11.3f, 0, 0}));
}

// Its height is 5 + x / 2 + z / 4.
const std::map<std::string, std::string> SLOPE = {{"Slope.xml", R"(
  <object name="Slope" layer="8"><Ground size="8 8"><heights>
    4 8
    2 6
  </heights></Ground></object>)"}};
// Fits the corners of SLOPE, whose first row is the edge at z = 4: (-4, 4) gives 5 - 2 + 1 = 4,
// and (4, -4) gives 5 + 2 - 1 = 6.
float HeightOfSlope(float x, float z) { return 5 + x / 2 + z / 4; }

TEST(HeightMap, APlaceTakesTheSampleTowardsTheOrigin) {
  StageRun stage(SLOPE);
  stage.place("Slope");
  auto& map = makeObject("Map").add<RD_SceneHeightMap>();
  map.SerialzateHeightData();
  EXPECT_EQ(stage.logged("Data Length:1000000"), 1);
  EXPECT_EQ(map.m_iSceneHeightDataGridOffsetX, 500);
  EXPECT_EQ(map.m_iSceneHeightDataGridOffsetY, 500);
  EXPECT_EQ(map.GetSceneHeight(20, 0), 0);

  // At ten samples a unit this makes 40 columns from -2 to 1.9 and 60 rows from -3 to 2.9.
  map.m_iSceneWidth = 4;
  map.m_iSceneHeight = 6;
  map.SerialzateHeightData();
  map.m_iSceneWidth = map.m_iSceneHeight = 100;  // counts only from the next bake on
  // Each pair holds the place asked for and the sample that must answer. Fractions are cut towards
  // zero on both sides of the origin: 1.25 gives 1.2 and -1.25 gives -1.2. Places outside take the
  // nearest edge, even at 1e30, which no int can hold, and NAN counts as 0.
  const std::pair<Vec2, Vec2> cases[] = {{{0.05f, -0.05f}, {0, 0}},   {{1.25f, 2}, {1.2f, 2}},
                                         {{-1.25f, -1}, {-1.2f, -1}}, {{0, 3.5f}, {0, 2.9f}},
                                         {{-1e30f, -50}, {-2, -3}},   {{1e30f, NAN}, {1.9f, 0}}};
  for (const auto& [place, sample] : cases)
    EXPECT_NEAR(map.GetSceneHeight(place.x, place.y), HeightOfSlope(sample.x, sample.y), 0.001f) << place.x;
}

TEST(HeightMap, TheShownScenesAnswersOnceItIsBaked) {
  MainMapRun game;
  LC_SceneBase& scene = *LC_SceneManager::Instance()->GetCurrentShowScene();
  const float byRay = GetTerrainHeight(3, 3);
  EXPECT_EQ(GetTerrainHeightFromScene(3, 3), byRay);
  auto& map = scene.object().add<RD_SceneHeightMap>();
  scene.m_kSceneHeightMap = map;
  EXPECT_EQ(GetTerrainHeightFromScene(3, 3), byRay);
  map.m_iSceneGridDensity = 1;
  scene.InitPathGrid(*GameMain::Instance()->m_kPathGridComponent);
  // Marks the samples that InitPathGrid has baked. Were the map still empty, there would be
  // nothing to fill and the ray's height would come back.
  std::ranges::fill(map.m_kSceneHeightData, 77.0f);
  EXPECT_EQ(GetTerrainHeightFromScene(3, 3), 77);
}

TEST(RenderHelper, RaysMeetOnlyWhatTheyAreFor) {
  StageRun stage;
  SceneObject& wall = makeObject("Wall");
  wall.layer = SL_STATIC_OBSTACLES;
  Collider& box = wall.add<Collider>();
  box.shape = ColliderShape::Box;
  for (const float height : {0.4f, 0.6f}) {
    // The box stands around the origin and both ends of the way are at height 0, yet a top at 0.4
    // does not block and one at 0.6 does: the ray runs above the ends.
    box.halfSize.y = height;
    EXPECT_EQ(CheckSceneBlock({-2, 0, 0}, {2, 0, 0}), height > 0.5f);
  }
  EXPECT_FALSE(CheckSceneBlock({-2, 0, 0}, {-1, 0, 0}));
  float height = 1;
  EXPECT_FALSE(TryGetTerrainHeight(0, 0, height));
  EXPECT_EQ(height, 0);
  EXPECT_EQ(GetSphereTerrainPos({0, 3, 0}), (Vec3{0, 3, 0}));

  SceneObject& globe = makeObject("Globe");
  globe.layer = SL_TERRAIN;
  globe.setScale({4, 4, 4});
  globe.add<Collider>().shape = ColliderShape::Sphere;
  EXPECT_TRUE(Near(GetSphereTerrainPos({0, 3, 0}), {0, 2, 0}));
}

TEST(RenderHelper, FlatModelsBySector) {
  using enum AnimationName;
  // Sector 8 is the full turn and repeats sector 0. Three animations serve all sectors: 1 and 2
  // both take WALK_3, and only the flip tells them apart.
  const AnimationName walks[] = {WALK_1, WALK_3, WALK_3, WALK_1, WALK_1, WALK_2, WALK_2, WALK_1, WALK_1};
  const std::string flips = "..xxxx...";
  for (int sector = 0; sector <= 8; ++sector) {
    EXPECT_EQ(Compute2DAnimName_Walk(sector, VT_2D_4DIR), walks[sector]);
    EXPECT_EQ(Compute2DAnimName_Walk(sector, VT_2D_8DIR), WALK_1);
    EXPECT_EQ(Compute2DSpriteFlip(sector), flips[sector] == 'x');
  }
}

TEST(RenderHelper, APulseEndsAtScaleOne) {
  TestRun run;
  SceneObject& unit = makeObject("Unit");
  for (int i = 0; i < 2; ++i) {
    // The second pulse starts while the unit is still enlarged by the first. If it took the
    // current scale for its base, the unit would stay too big in the end.
    PlayScaleTintAnim_1Time(&unit, 1.5f, 0.3f);
    run.frames(5);
    EXPECT_GT(unit.scale().x, 1.4f);
  }
  run.frames(10);
  EXPECT_EQ(unit.scale(), (Vec3{1, 1, 1}));
}

TEST(Batching, JoinsAGroupWhereItStood) {
  StageRun stage(StageRun::Files{{"Rocks.xml", R"(
    <object name="Rocks">
      <RD_BatchingCombineHelper m_kRoot="Root"><m_kCombineMeshDictionary>
        <m_kKeys><item>Data/Materials/OnChart</item></m_kKeys>
        <m_kValues><item><m_kCombineList><item>A</item><item>B</item></m_kCombineList></item></m_kValues>
      </m_kCombineMeshDictionary></RD_BatchingCombineHelper>
      <object name="Root" position="7 0 0"/>
      <object name="A" position="-3 0 0"><MeshDrawable><materials><item>Data/Materials/OnChart</item></materials></MeshDrawable></object>
      <object name="B" position="0 0 4"><MeshDrawable><materials><item>Data/Materials/OnChart</item></materials></MeshDrawable></object>
    </object>)"}});
  SceneObject& rocks = stage.place("Rocks");
  MeshDrawable &a = *stage.find<MeshDrawable>("A"), &b = *stage.find<MeshDrawable>("B");
  a.mesh = b.mesh = Mesh::sphere();
  rocks.find<RD_BatchingCombineHelper>()->Combine(&rocks);
  // The batch hangs under Root, which stands at x = 7 among the rocks. Its vertices have to make
  // up for that, or the rocks would jump when they are joined.
  const MeshDrawable* batch = stage.find<MeshDrawable>("Root/Batch");
  ASSERT_TRUE(batch);
  EXPECT_FALSE(a.enabled() || b.enabled());
  EXPECT_EQ(batch->materials, a.materials);
  EXPECT_EQ(batch->mesh->triangles().size(), 2 * a.mesh->triangles().size());
  EXPECT_TRUE(Near(batch->bounds().low, a.bounds().low));
  EXPECT_TRUE(Near(batch->bounds().high, b.bounds().high));
}

// ---- The main map and the login scene

TEST(LevelOfDetail, MarksFollowTheSettingWhileTheMapIsShown) {
  MainMapRun game;
  const Drawable &eagle = *game.find<Drawable>("Eagle_0/Wings"), &ship = *game.find<Drawable>("Ship_0/Sail");
  const auto setLevel = [&](UT_PerformanceManager::GraphicLevel level) {
    UT_PerformanceManager::Instance()->SetGraphicLevel(level);
    game.wait(0.55f);
  };
  setLevel(UT_PerformanceManager::GL_MID);
  EXPECT_TRUE(!eagle.enabled() && ship.enabled());
  setLevel(UT_PerformanceManager::GL_UTRAL);
  EXPECT_TRUE(eagle.enabled() && ship.enabled());

  LC_SceneBase& scene = *LC_SceneManager::Instance()->GetCurrentShowScene();
  scene.m_eSceneType = LC_SceneManager::ST_WORLD_AREA;
  setLevel(UT_PerformanceManager::GL_LOW);
  EXPECT_TRUE(ship.enabled());
  scene.m_eSceneType = LC_SceneManager::ST_MAIN_MAP;
  // Init applies the level at once, so no wait follows.
  RD_LODManager::Instance()->Init();
  EXPECT_FALSE(ship.enabled());

  const SceneObject& camera = StageRun::camera().object();
  EXPECT_TRUE(RD_LODManager::Instance()->InCamera(camera.worldPosition() + camera.forwardAxis()));
  EXPECT_FALSE(RD_LODManager::Instance()->InCamera(camera.worldPosition() + camera.forwardAxis() + camera.upAxis()));
}

TEST(LinePath, IsSampledByLength) {
  TestRun run;
  // The first path is 3 + 1 = 4 long, so 0.75 falls on its corner, 0.875 half a unit past it, and
  // 7 is held at the end. Doubled points make a part, or a whole path, of length zero, by which
  // nothing may be divided. A single point gives the origin.
  const struct {
    std::vector<Vec3> points;
    float at;
    Vec3 place;
  } cases[] = {{{{0, 0, 0}, {3, 0, 0}, {3, 0, 1}}, 0.75f, {3, 0, 0}},
               {{{0, 0, 0}, {3, 0, 0}, {3, 0, 1}}, 0.875f, {3, 0, 0.5f}},
               {{{0, 0, 0}, {3, 0, 0}, {3, 0, 1}}, 7, {3, 0, 1}},
               {{{1, 0, 0}, {1, 0, 0}, {3, 0, 0}}, 0, {1, 0, 0}},
               {{{1, 0, 0}, {1, 0, 0}}, 0.5f, {1, 0, 0}},
               {{{1, 0, 0}}, 0.5f, {0, 0, 0}}};
  for (const auto& [points, at, place] : cases) {
    auto& path = makeObject("Path").add<UT_LinePath>();
    for (Vec3 point : points) path.m_kPath.emplace_back(makeObject("Point"))->setPosition(point);
    path.Init();
    EXPECT_TRUE(Near(path.Sample(at), place)) << at;
  }
  EXPECT_EQ(run.logged("Path need more than 2 point"), 1);
}

TEST(Strollers, WalkBackAndForthInTheLoginScene) {
  TestRun game({.scene = "GameMain", .wholeGame = true});
  ASSERT_TRUE(game.framesUntil([] { return findFirst<RD_Login_Inhabitant>(); }));
  RD_Login_Inhabitant& walker = *findFirst<RD_Login_Inhabitant>();
  std::set<bool> mirrorings;
  std::set<AnimationName> animations;
  for (int i = 0; i < 600; ++i) {
    const Vec3 before = walker.m_kMovingNode->worldPosition();
    const bool stands = walker.m_eInhabitantStateType == RD_Login_Inhabitant::IST_IDLE;
    game.frames(1, 0.1f);
    // A frame of 0.1 seconds allows a tenth of the speed, with one per cent to spare for rounding.
    // A jump where the walker turns would break this limit.
    EXPECT_LE(distance(walker.m_kMovingNode->worldPosition(), before), stands ? 0.001f : walker.m_fMoveSpeed * 0.101f);
    mirrorings.insert(walker.m_kVisibleData->m_kSkeletonRender->mirrored);
    animations.insert(walker.m_kVisibleData->GetCurrentAnimaionName());
  }
  EXPECT_EQ(mirrorings.size(), 2u);
  EXPECT_TRUE(animations.contains(AnimationName::WALK_1) && animations.contains(AnimationName::IDLE_1));
}

RD_WorldArea_Inhabitant& MakeAreaStroller(std::string model) {
  auto& walker = makeObject("Stroller").add<RD_WorldArea_Inhabitant>();
  walker.m_kMoveingAvatarResName = std::move(model);
  walker.m_kMovingNode = makeObject("Node", &walker.object());
  walker.m_kMovePath = walker.m_kMovingNode->add<AuthoredMotion>();
  walker.m_kMovePath->kind = MotionKind::Path;
  // At 0.5 a second the path takes 200 seconds, so no test here comes to its end.
  walker.m_kMovePath->path = {{0, 0, 0}, {-100, 0, 0}};
  walker.m_kMovePath->pathSpeed = 0.5f;
  walker.Init();
  return walker;
}

TEST(Strollers, OfAnAreaAppearWalkAndRest) {
  using Walker = RD_WorldArea_Inhabitant;
  MainMapRun game;
  Walker& walker = MakeAreaStroller("Inhabitant_2");
  const SceneObject& node = *walker.m_kMovingNode;
  const auto comesTo = [&](Walker::InhabitantStateType state) {
    for (int i = 0; i < 75 && walker.m_eInhabitantStateType != state; ++i) game.frames(1, 0.2f);
    return walker.m_eInhabitantStateType == state;
  };
  // Asked twice before the first load has had time to finish, it must still hang only one model
  // under the node.
  walker.LoadAvatar();
  walker.LoadAvatar();
  game.wait(1);
  ASSERT_EQ(node.children().size(), 1u);
  EXPECT_TRUE(walker.AvatarLoaded() && !node.on());

  ASSERT_TRUE(comesTo(Walker::IST_WALK));
  ASSERT_TRUE(comesTo(Walker::IST_IDLE));
  const Vec3 resting = node.position();
  EXPECT_LT(resting.x, -2);
  EXPECT_TRUE(Near(node.forwardAxis(), {-1, 0, 0}));
  game.wait(1);
  EXPECT_EQ(node.position(), resting);
  walker.UnInit();
  EXPECT_TRUE(node.children().empty());
}

TEST(Strollers, AWrongModelIsReturnedAndNotAskedForAgain) {
  StageRun stage;
  stage.expectError("Can't Find Moving Visible Data Stroller");
  RD_WorldArea_Inhabitant& walker = MakeAreaStroller("HPBar");
  for (int i = 0; i < 3; ++i) {
    // The wait lets a load finish before the next call, so the later calls meet a stroller whose
    // model has already proved wrong.
    walker.LoadAvatar();
    stage.wait(0.3f);
  }
  EXPECT_EQ(stage.logged("Can't Find Moving Visible Data"), 1);
  EXPECT_EQ(stage.parked(), 1);
}

// ---- Cameras

TEST(PostEffects, ASnapshotTakesOneFrameAndABorderOnePixel) {
  StageRun stage({}, Show::Offscreen);
  constexpr Color8 RED{255, 0, 0, 255}, WHITE;
  auto& snapshot = *stage.camera().object().find<RD_PostEffect_SnapScreen>();
  stage.camera().object().find<Bloom>()->enable(false);
  stage.camera().enable(true);
  stage.camera().background = toColor(RED);
  SnapScreen();
  // A second request in the same frame must not make the snapshot last longer than one step.
  SnapScreen();
  EXPECT_TRUE(InSnapingScreen());
  stage.step();
  EXPECT_FALSE(InSnapingScreen());
  EXPECT_EQ(capture({5, 5, 1, 1}).at(0, 0), RED);
  // With another background from here on, red in the kept texture can only come from the frame of
  // the snapshot.
  stage.camera().background = {0, 0, 1, 1};
  stage.step();
  ASSERT_TRUE(snapshot.m_kGameRT);

  RD_PostEffectBase::DrawBorder(*snapshot.m_kGameRT, *Material::make("Plain"));
  const Image kept = capture({0, 0, 1334, 750}, snapshot.m_kGameRT.get());
  for (const auto& [x, y] : {std::pair{0, 300}, {1333, 300}, {600, 0}, {600, 749}}) EXPECT_EQ(kept.at(x, y), WHITE);
  for (const auto& [x, y] : {std::pair{1, 1}, {1332, 748}}) EXPECT_EQ(kept.at(x, y), RED);

  snapshot.m_kShader = "";
  SnapScreen();
  stage.step();
  EXPECT_EQ(stage.logged("Missing shader in m_kGameCamera"), 1);
}

TEST(EditorCamera, FliesWhileTheRightButtonIsHeld) {
  TestRun run;
  SceneObject& camera = makeObject("Camera").add<RD_Camera_Editor>().object();
  camera.setRotation(fromAngles({30, 0, 0}));
  Input& input = single<Input>();
  input.feedMouse({600, 300});
  input.feedKey(Key::W, true);
  run.frames(2, 0.1f);
  EXPECT_EQ(camera.position(), Vec3{});
  input.feedButton(Button::Right, true);
  run.frames(1, 0.1f);
  // Speed 2 for 0.1 seconds makes 0.2 along the view, which points 30 degrees down: 0.1 down and
  // 0.1732 ahead.
  EXPECT_TRUE(Near(camera.position(), {0, -0.1f, 0.1732f})) << "it goes on looking down";
  // The 60 pixels sideways turn it by 90 degrees. The 100 upwards stop at 60 degrees, whose sine
  // is 0.866; at the same rate they would make 150.
  input.feedMouse({660, 400});
  run.frames(1, 0.1f);
  EXPECT_TRUE(Near(camera.forwardAxis(), {0.5f, 0.866f, 0}));  // a quarter turn, and up as far as it may
}

}  // namespace

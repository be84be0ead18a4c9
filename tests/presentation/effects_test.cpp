/*
 * Checks the life of visual effects from the pool to the screen and back. Effects are taken by
 * name, started or shown under an id, advanced by the stage's clock and released when their time
 * is up or the id is unregistered. One group of tests covers this registry and its reuse of
 * objects, another the layers an effect is made of: their stretch of the time line, their curves,
 * textures, meshes, particles and models. Several tests write their own effect files, so that the
 * expected numbers can be read beside them.
 */
#include "harness/count_allocations.h"
#include "harness/stage_run.h"
#include "near.h"
#include "presentation/effects/mesh_layers.h"
#include "presentation/effects/model_layer.h"
#include "presentation/effects/particle_layer.h"

#include <gtest/gtest.h>

using namespace platform;
using namespace RD_Helper;
using enum AnimationName;

namespace {

template<class Layer> Layer& LayerOf(RD_Gfx& effect, int index = 0) {
  // Casting to a reference throws if the layer is of another kind, so a test stops there and does
  // not read the wrong type.
  return dynamic_cast<Layer&>(*effect.m_kGfxLayers[index]);
}
Vec4 TextureMoveOf(const RD_GfxLayer_Colored& layer) {
  return layer.m_kMeshRendererArray[0]->materials[0]->getVec4("_UVSpeed");
}

// ---- The registry

TEST(Effects, ALifeRunsAtItsSpeedAndTheObjectComesBack) {
  StageRun stage;
  RD_Gfx* effect = AllocGfx("Fx_Cast");
  // A life of 1 at speed 2 is over after half a second. At 0.45 seconds the phase is 0.9, and at
  // 0.55 the id is no longer known.
  EXPECT_EQ(StartGfx(*effect, GFX_1, 1, 2), 1);
  const int endless = ShowGfxAt("FX_UnitSelector_Circle", {1, 2, 3}, ENDLESS_GFX);
  stage.wait(0.45f);
  EXPECT_EQ(stage.effect(1), effect);
  EXPECT_NEAR(effect->GetAnimation(GFX_1)->GetPhase(), 0.9f, 0.01f);
  stage.wait(0.1f);
  EXPECT_EQ(stage.effect(1), nullptr);
  EXPECT_EQ(effect->State(), RD_Gfx::GS_INACTIVE);
  // The finished object is handed out again, which shows that it went back to the pool.
  EXPECT_EQ(AllocGfx("Fx_Cast"), effect);

  stage.wait(3);
  ASSERT_TRUE(stage.effect(endless));
  EXPECT_TRUE(Near(stage.effect(endless)->object().worldPosition(), {1, 2, 3}));
  const auto& ring = LayerOf<RD_GfxLayer_Mesh>(*stage.effect(endless));
  EXPECT_GT(ring.m_kMeshRendererArray[0]->materials[0]->getColor("_DiffuseColor").a, 0.5f);
}

TEST(Effects, AReusedOneHasNothingOfItsLastPose) {
  StageRun stage;
  const int first = ShowGfx("Fx_DeadText_01", {{5, 0, 5}, fromAngles({0, 90, 0}), {3, 3, 3}}, 1);
  RD_Gfx* effect = stage.effect(first);
  stage.wait(0.5f);
  stage.effects.UnRegisterGfx(first);
  // Releasing an id a second time must change nothing.
  stage.effects.UnRegisterGfx(first);
  ASSERT_EQ(stage.effect(ShowGfxAt("Fx_DeadText_01", {1, 0, 0}, 1)), effect);
  EXPECT_EQ(effect->object().scale(), (Vec3{1, 1, 1}));
  EXPECT_EQ(effect->object().rotation(), Quat{});
  // The layer is checked too, since it must follow the new place and keep nothing of the old pose.
  EXPECT_TRUE(Near(effect->m_kGfxLayers[0]->object().worldPosition(), {1, 0, 0}));
}

TEST(Effects, TheRegistryLetsGoOfWhatIsGoneAndKeepsThePooled) {
  StageRun stage;
  SceneObject& scene = makeObject("Scene");
  // Hung below the scene, so destroying the scene takes this effect with it, and the registry has
  // to drop the id on its next step.
  const int lost = ShowGfx("Fx_Cast", {}, ENDLESS_GFX, &scene);
  const int pooled = ShowGfxAt("Fx_Cast", {}, ENDLESS_GFX);
  RD_Gfx& own = *stage.place("Effects/Common/Ring").find<RD_Gfx>();
  own.Init();
  own.Active();
  own.Active();
  EXPECT_EQ(stage.logged("重复激活特效 Ring"), 1);
  stage.effects.RegisterGfx(own, false, 0, 1, false);

  destroy(scene);
  stage.step();
  EXPECT_EQ(stage.effects.FindGfxRegisterData(lost), nullptr);
  // Two effects are registered at this point. Init() keeps the pooled one and forgets the other,
  // which belongs to the stage, without switching its object off.
  stage.effects.Init();
  EXPECT_EQ(stage.effects.Count(), 1);
  EXPECT_TRUE(stage.effect(pooled));
  EXPECT_TRUE(own.object().on());
  // This is the test's first call to close it, yet it is reported as a repeated one: the registry
  // had already closed the effect when letting go of it.
  own.Deactive();
  EXPECT_EQ(stage.logged("重复关闭特效 Ring"), 1);
}

TEST(Effects, UsingThemOftenCostsNoMemory) {
  StageRun stage;
  const auto useAll = [&] {
    for (const char* name : {"Fx_Hit_Blade", "Fx_Hit_Spark", "Fx_Common_Buff", "Fx_HeroCast_1"})
      stage.effects.UnRegisterGfx(ShowGfxAt(name, {}, 1));
  };
  // The first rounds may allocate, as they create the objects and their materials. After them, a
  // thousand rounds must leave both counts exactly as they were.
  useAll();
  useAll();
  const int materials = Material::living();
  const long before = allocations;
  for (int i = 0; i < 1000; ++i) useAll();
  EXPECT_EQ(allocations.load(), before);
  EXPECT_EQ(Material::living(), materials);
}

TEST(Effects, FaultyOnesAreLoggedOnceAndThePoolLosesNothing) {
  // Bare has no effect component. Odd has a duplicate animation, a layer whose time ends at 0, a
  // particle layer without particles and a link layer without links, yet it must still play.
  StageRun stage({{"Effects/Bare.xml", R"(<object name="Bare"/>)"}, {"Effects/Odd.xml", R"(
    <object name="Odd">
      <RD_Gfx>
        <m_kAnimationList>
          <item m_eAnimationName="GFX_1" m_fAnimationLength="1"/><item m_eAnimationName="GFX_1" m_fAnimationLength="5"/>
        </m_kAnimationList>
        <m_kGfxLayers><item>Empty</item><item>Dry</item><item>Loose</item></m_kGfxLayers>
      </RD_Gfx>
      <object name="Empty" position="1 2 3"><RD_GfxLayerBase m_fEndTime="0" m_bTranslateEnabled="true"/></object>
      <object name="Dry"><RD_GfxLayer_Particle/></object>
      <object name="Loose"><RD_GfxLayer_LinkMesh/></object>
    </object>)"}});
  // Repeated so that a message written on each use would be counted three times, and an object
  // lost on each use would show in the number parked.
  for (int i = 0; i < 3; ++i) {
    for (const char* name : {"Missing", "Bare", "xx", ""}) EXPECT_EQ(ShowGfxAt(name, {}, 1), 0) << name;
    const RD_Gfx* odd = stage.effect(ShowGfxAt("Odd", {}, 0.2f));
    ASSERT_TRUE(odd);
    stage.wait(0.3f);
    // Of two animations with the same name the first counts, so the length is 1 and not 5.
    EXPECT_EQ(odd->GetAnimation(GFX_1)->m_fAnimationLength, 1);
    EXPECT_EQ(odd->m_kGfxLayers[0]->object().position(), (Vec3{1, 2, 3}));
  }
  EXPECT_EQ(stage.parked(), 2);
  for (const char* error : {"Can't Alloc : Missing", "Can't Alloc : Bare", "Gfx Have Duplicate Animation GFX_1",
                            "特效层时间配置错误Empty", "找不到粒子系统", "Invalid TransformData."}) {
    EXPECT_EQ(stage.logged(error), 1) << error;
    stage.expectError(error);
  }
}

// ---- The time line

TEST(EffectLayers, AnAnimationPlaysTheLayersInItsStretch) {
  StageRun stage(StageRun::Files{{"Effects/Two.xml", R"(
    <object name="Two">
      <RD_Gfx>
        <m_kAnimationList>
          <item m_eAnimationName="GFX_1" m_fAnimationLength="1"/>
          <item m_eAnimationName="GFX_2" m_fAnimationLength="2" m_fAnimationStartTime="1"/>
        </m_kAnimationList>
        <m_kGfxLayers><item>First</item><item>Second</item></m_kGfxLayers>
      </RD_Gfx>
      <object name="First"><RD_GfxLayerBase/></object>
      <object name="Second" position="1 0 0" scale="2 2 2">
        <RD_GfxLayerBase m_fStarTime="1" m_fEndTime="2" m_bTranslateEnabled="true" m_bRotationEnabled="true"
          m_bScaleEnabled="true" m_bUniformScale="false">
          <m_kTranslateAnimCurve_PosX><key time="0" value="9"/></m_kTranslateAnimCurve_PosX>
          <m_kTranslateAnimCurve_PosY linear="true"><key time="0" value="0"/><key time="1" value="4"/></m_kTranslateAnimCurve_PosY>
          <m_kRotAnimCurve_RotY linear="true"><key time="0" value="0"/><key time="1" value="180"/></m_kRotAnimCurve_RotY>
          <m_kScaleAnimCurve_ScaleZ linear="true"><key time="0" value="1"/><key time="1" value="3"/></m_kScaleAnimCurve_ScaleZ>
        </RD_GfxLayerBase>
      </object>
    </object>)"}});
  RD_Gfx& effect = *AllocGfx("Two");
  const SceneObject &first = effect.m_kGfxLayers[0]->object(), &second = effect.m_kGfxLayers[1]->object();
  effect.PlayAnimation(GFX_1);
  EXPECT_TRUE(first.on() && !second.on());
  // This animation starts at 1 on the time line, so the first layer's stretch is already over and
  // the second's begins.
  StartGfx(effect, GFX_2, 3);
  EXPECT_TRUE(!first.on() && second.on());

  // The time line is now at 1.5, halfway through the second layer. The height is half of 4, the
  // turn half of 180 degrees, and the depth the authored 2 times the curve's 2. For x the authored
  // 1 stays.
  stage.wait(0.5f);
  EXPECT_TRUE(Near(second.position(), {1, 2, 0}));  // a curve of one key does not count
  EXPECT_TRUE(Near(second.forwardAxis(), {1, 0, 0}));
  EXPECT_TRUE(Near(second.scale(), {2, 2, 4}));
  stage.wait(3);
  // The life of 3 seconds is over, and the layer is back where it was authored.
  EXPECT_EQ(second.position(), (Vec3{1, 0, 0}));
}

TEST(EffectLayers, ALoopRepeatsAsOftenAsItFits) {
  TestRun run;
  // A window of 1 in an animation of 3 gives 3 / 1 + 1 = 4 rounds, and one longer than its
  // animation still gives one. Windows of 0.01 or less do not repeat, though hundreds would fit.
  const struct {
    float window, animation;
    int rounds;
  } cases[] = {{1, 3, 4}, {1, 0.5f, 1}, {0.01f, 3, 1}, {0.005f, 3, 1}};
  for (const auto& [window, animation, rounds] : cases) {
    auto& layer = makeObject("Layer").add<RD_GfxLayerBase>();
    layer.m_fEndTime = window;
    layer.m_bLoop = true;
    layer.Init();
    layer.Active(animation);
    EXPECT_FALSE(layer.Play(-0.1f, false));
    // Each round is probed at its middle, away from the rounding at its borders. The cap of 100
    // ends the search should a layer go on for ever.
    int played = 0;
    while (played < 100 && layer.Play((played + 0.5f) * window, false)) ++played;
    EXPECT_EQ(played, rounds) << window << " in " << animation;
  }
}

// ---- The kinds

TEST(EffectLayers, TextureCellsAndScrolling) {
  using Layer = RD_GfxLayer_Mesh;
  StageRun stage;
  RD_Gfx& effect = *AllocGfx("Fx_Cast");
  Layer& layer = LayerOf<Layer>(effect);
  layer.m_kUVSpeedAnimCurve_SpeedX.keys = {{0, 5}, {1, 5}};
  // Cut down to frame 6, which in a sheet of 4 by 2 is column 2 of row 1, hence the offset of 0.5
  // and 0.5 below.
  layer.m_kSheetFramAnimCurve_FrameSpeed.keys = {{0, 6.9f}, {1, 6.9f}};
  layer.m_iTextureRepeateX = 3;
  layer.m_iTextureRepeateY = 2;
  const struct {
    Layer::TextureAnimType type;
    Vec2 sheet;
    int frame;
    bool repeats;
    // The first two numbers are offset or speed, the last two the size of a cell or the repeats.
    // Frame 9 of 8 wraps to frame 1, at 0.25. Frame -1 keeps its sign and gives -0.25. A sheet of
    // 0 by 0 counts as one whole cell, with no division by zero.
    Vec4 move;
  } cases[] = {{Layer::TAT_CUSTOM_SHEET, {4, 2}, 9, false, {0.25f, 0, 0.25f, 0.5f}},
               {Layer::TAT_CUSTOM_SHEET, {4, 2}, -1, false, {-0.25f, 0, 0.25f, 0.5f}},
               {Layer::TAT_CUSTOM_SHEET, {0, 0}, 1, false, {0, 0, 1, 1}},
               {Layer::TAT_SHEET, {4, 2}, 0, false, {0.5f, 0.5f, 0.25f, 0.5f}},
               {Layer::TAT_UVANIM, {}, 0, true, {5, 5, 3, 2}},
               {Layer::TAT_NONE, {}, 0, true, {0, 0, 3, 2}}};
  for (const auto& [type, sheet, frame, repeats, move] : cases) {
    layer.m_iTextureAnimType = type;
    layer.m_aiSheetCountConfig = sheet;
    layer.SetCustomSheetFrameIndex(frame);
    layer.m_bRepeateTexture = repeats;
    effect.PlayAnimation(GFX_1);
    EXPECT_EQ(TextureMoveOf(layer), move) << type << " " << frame;
  }
  // The layer writes to a copy. If it changed the loaded material, other users of that material
  // would change with it.
  EXPECT_EQ(load<Material>("Data/Materials/Effects/Rings")->getVec4("_UVSpeed"), (Vec4{0, 0, 1, 1}));
}

TEST(EffectLayers, EachUseBeginsWithTheAuthoredMaterial) {
  TestRun run;
  const Color authored{1, 0.5f, 0, 0.8f};
  auto& layer = makeObject("Layer").add<RD_GfxLayer_Mesh>();
  auto& drawable = layer.object().add<MeshDrawable>();
  drawable.materials = {Material::make("Effect")};
  drawable.materials[0]->set("_DiffuseColor", authored);
  layer.m_kMeshRendererArray = {drawable};
  // Deactive() clears the colour, so a second Init() that read the colour from the material again
  // would take the cleared one for the authored one.
  for (const int use : {1, 2}) {
    layer.Init();
    EXPECT_EQ(drawable.materials[0]->getColor("_DiffuseColor"), authored) << use;
    layer.Deactive();
    EXPECT_EQ(drawable.materials[0]->getColor("_DiffuseColor"), Color{}) << use;
  }
}

TEST(EffectLayers, PatchAndCylinder) {
  TestRun run;
  auto& layer = makeObject("Layer").add<RD_GfxLayer_Mesh>();
  const auto& drawable = layer.object().add<MeshDrawable>();
  layer.m_afProgramMeshParameter = {2, 4, 0, 0};
  layer.Init();
  EXPECT_EQ(drawable.mesh->bounds().low, (Vec3{-1, 0, -2}));
  EXPECT_EQ(drawable.mesh->bounds().high, (Vec3{1, 0, 2}));

  layer.m_iMeshType = RD_GfxLayer_Mesh::MT_CYLINDER;
  layer.m_afProgramMeshParameter = {1, 2, 5, 2};
  layer.CreateProgramMesh();
  // Two sides cannot enclose anything, so the count is raised to 3 and written back. Three sides
  // need four pairs of points, as the first pair is repeated to close the ring: 8 points, and 3
  // sides of 2 triangles with 3 corners each, 18 in all.
  EXPECT_EQ(layer.m_afProgramMeshParameter.w, 3);
  ASSERT_EQ(drawable.mesh->points().size(), 8u);
  EXPECT_EQ(drawable.mesh->triangles().size(), 18u);
  // Points alternate between the upper ring, of radius 1 at height 5, and the lower one, of radius
  // 2 at height 0.
  EXPECT_EQ(drawable.mesh->points()[0], (Vec3{1, 5, 0}));
  EXPECT_EQ(drawable.mesh->points()[1], (Vec3{2, 0, 0}));
}

TEST(EffectLayers, AStripReachesItsTarget) {
  StageRun stage;
  RD_Gfx& beam = *stage.place("Effects/Common/Beam").find<RD_Gfx>();
  beam.Init();
  beam.Active();
  const auto& strip = LayerOf<RD_GfxLayer_LinkMesh>(beam);
  beam.SetLinkDummyTransformData(std::vector<Vec3>{{1, 0, 1}});
  EXPECT_TRUE(Near(beam.m_kLinkDummys[1]->worldPosition(), {1, 0, 1}));
  for (const float side : {1.0f, -1.0f}) {
    // The target is 3 to one side and 1 higher. The strip's object turns level towards it, so in
    // its own space the mesh is the same for both sides: half a width of 0.15, 1 up and 3 ahead.
    beam.SetLinkDummyTransformData("Target", {1 + 3 * side, 1, 1});
    beam.PlayAnimation(GFX_1);
    EXPECT_TRUE(Near(strip.m_kProgramMesh->points()[2], {0.15f, 1, 3}));
    EXPECT_TRUE(Near(strip.object().forwardAxis(), {side, 0, 0}));
    EXPECT_TRUE(Near(strip.object().position(), {1, 0, 1}));
  }
}

TEST(EffectLayers, ParticlesMoveOnlyWithTheirEffectAndTakeItsScale) {
  StageRun stage;
  for (const bool freezes : {true, false}) {
    const int id = ShowGfx("Fx_Hit_Spark", {{}, {}, {2, 2, 2}}, ENDLESS_GFX);
    RD_Gfx& effect = *stage.effect(id);
    auto& layer = LayerOf<RD_GfxLayer_Particle>(effect);
    Emitter& emitter = *layer.object().find<Emitter>();
    const float scaledSize = emitter.startSize;
    layer.m_bFreezeOnAnimationEnd = freezes;
    emitter.life = 2;
    // Plain frames do not advance the effects, so a particle appearing here would mean that the
    // emitter runs by itself.
    stage.frames(10);
    EXPECT_EQ(emitter.living(), 0);
    // Well beyond the particles' life of 2 seconds: any still living were frozen when the
    // animation ended.
    stage.wait(6);
    EXPECT_EQ(emitter.living() > 0, freezes);
    EXPECT_GT(emitter.order, 0);
    stage.effects.UnRegisterGfx(id);
    // Releasing the effect must undo the doubled size, or a reused emitter would grow with each
    // use.
    EXPECT_EQ(scaledSize, emitter.startSize * 2);
  }
}

TEST(EffectLayers, AModelPlaysItsClipAtTheCurvesSpeedAndTheShaftFacesTheCamera) {
  StageRun stage;
  RD_Gfx& effect = *stage.effect(ShowGfxAt("Fx_HeroCast_1", {}, 3));
  const auto& layer = LayerOf<RD_GfxLayer_Model>(effect);
  const ClipPlayer& player = *layer.object().find<ClipPlayer>();
  EXPECT_EQ(player.speed, 4);
  stage.wait(1);
  EXPECT_EQ(player.state(), "Turn");
  EXPECT_EQ(player.speed, 1);
  // One second at speed 1 would reach only about 1, so the faster start of the curve must have
  // counted.
  EXPECT_GT(player.time(), 1.5f);
  // After one second the colour is the one at the middle of the gradient.
  EXPECT_EQ(layer.m_kMeshRendererArray[0]->materials[0]->getColor("_DiffuseColor"),
            layer.m_kDiffuseColorGradient.at(0.5f));

  const SceneObject& shaft = effect.m_kGfxLayers[1]->object();
  // The shaft stays upright along its forward axis and turns about it, so that its up axis points
  // to the camera, here along -z.
  EXPECT_TRUE(Near(shaft.forwardAxis(), {0, 1, 0}));
  EXPECT_TRUE(Near(shaft.upAxis(), {0, 0, -1}));
}

}  // namespace

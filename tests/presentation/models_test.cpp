#include "harness/stage_run.h"
#include "near.h"
#include "platform/ground/description/class_registration.h"
#include "presentation/models/above_figure.h"
#include "presentation/models/avatars.h"
#include "presentation/models/hp_bar.h"
#include "presentation/models/visible_animator.h"
#include "presentation/models/visible_effects.h"
#include "ui/framework/shell/interface_model.h"

using namespace platform;
using namespace LC_Helper;
using namespace RD_Helper;
using enum AnimationName;
using enum RD_Avatar_Base::AvatarType;

namespace {

constexpr bool FORCED = true;

struct FigureRun : StageRun {
  using StageRun::StageRun;
  SceneObject& unit = makeObject("Unit");
  RD_Visible_Animator& figure = addFigure();
  ClipPlayer& player = *figure.object().find<ClipPlayer>();

  RD_Visible_Animator& addFigure() { return *place("Models/Figure", &unit).find<RD_Visible_Animator>(); }
  RD_Animation_AnimatorState& animation(AnimationName name) {
    return *std::ranges::find(figure.m_kAnimationList_ActorState, name, &RD_AnimationBase::m_eAnimationName);
  }
  RD_Animation_Event_AttachGFX& addEvent(AnimationName name, float start, float length) {
    auto& event = animation(name).m_kGfxEventList.emplace_back();
    event.m_fTriggerStartTime = start;
    event.m_fTriggerLength = length;
    event.m_kAttachedConfig = {.m_kGfxResName = "Fx_Cast", .m_eGfxAnimationName = GFX_1};
    return event;
  }
  void update(float seconds) {
    wait(seconds);
    figure.UpdateRender();
  }
};

RD_AnimationData_1DCurve Rising(std::string name, float from, float to) {
  RD_AnimationData_1DCurve data;
  data.m_kDataName = std::move(name);
  data.m_k1DCurveData.keys = {{0, from}, {1, to}};
  data.m_k1DCurveData.makeLinear();
  return data;
}

// ---- Animations

TEST(Animations, AnEventFiresInsideItsWindowAndGivesItsEffectALife) {
  const struct {
    float length, updateAt, life;  // life 0: it does not fire
  } cases[] = {{0.2f, 0.6f, 0.2f}, {0.05f, 0.53f, 1}, {0, 0.9f, 1}, {0.2f, 0.45f, 0}, {0.2f, 0.8f, 0}};
  for (const auto& [length, updateAt, life] : cases) {
    FigureRun run;
    const auto& event = run.addEvent(DEAD_1, 0.5f, length);
    run.figure.Init();
    run.figure.PlayAnimation(DEAD_1, FORCED);
    run.update(updateAt);
    const auto* fired = run.effects.FindGfxRegisterData(event.m_iGfxID);
    EXPECT_EQ(fired ? fired->m_fLifeTime : 0, life) << length << " at " << updateAt;
  }
}

TEST(Animations, ABoundEffectFollowsItsCurvesAndTheSpeed) {
  FigureRun run;
  auto& event = run.addEvent(DEAD_1, 0, 0.8f);
  event.m_kAttachedConfig.SetAttachMode(AM_BIND, true);
  event.m_kAttachedConfig.m_fPlaySpeed = 0.5f;
  event.m_kAnimationDataList_1D = {Rising("Transform|PosY", 0, 8), Rising("Transform|ScaleUniform", 1, 3)};
  run.figure.Init();
  run.figure.PlayAnimation(DEAD_1, FORCED);
  run.update(0.1f);
  run.update(0.3f);
  const SceneObject& effect = run.effect(event.m_iGfxID)->object();
  EXPECT_TRUE(Near(effect.position(), {0, 4, 0}));
  EXPECT_TRUE(Near(effect.scale(), {2, 2, 2}));

  run.figure.m_kAnimationPlayConfig.m_fPlaySpeed = 3;
  run.figure.UpdateRender();
  EXPECT_EQ(run.effects.FindGfxRegisterData(event.m_iGfxID)->m_fPlaySpeed, 1.5f);
  EXPECT_EQ(run.player.speed, 3);
}

TEST(Animations, AForcedReplayBeginsAnewAndAnotherGoesOn) {
  FigureRun run;
  run.addEvent(DEAD_1, 0, 0);
  run.figure.Init();
  int begun = 0;
  run.figure.m_kBeginPlayAnimCallBack = [&](AnimationName) { ++begun; };
  run.figure.PlayAnimation(DEAD_1, !FORCED);
  run.wait(0.3f);
  run.figure.PlayAnimation(DEAD_1, !FORCED);
  EXPECT_NEAR(run.animation(DEAD_1).GetPhase(), 0.3f, 0.001f);
  EXPECT_NEAR(run.player.time(), 0.3f, 0.001f);
  EXPECT_EQ(run.effects.Count(), 1);

  run.figure.PlayAnimation(DEAD_1, FORCED);
  EXPECT_EQ(run.animation(DEAD_1).GetPhase(), 0);
  EXPECT_EQ(run.player.time(), 0);
  EXPECT_EQ(run.effects.Count(), 0);
  EXPECT_EQ(begun, 2);

  // Only the dust of a rush is marked to end with its animation.
  run.update(0.1f);
  run.figure.PlayAnimation(RUSH_UPDATE, FORCED);
  EXPECT_EQ(run.effects.Count(), 2);
  run.figure.PlayAnimation(RUSH_END, FORCED);
  EXPECT_EQ(run.effects.Count(), 1);
}

TEST(Animations, ALoopArmsItsEventsAgainWhileTheClipRunsOn) {
  FigureRun run;
  const auto& event = run.addEvent(WALK_1, 0, 0);
  run.figure.Init();
  run.figure.m_kAnimationPlayConfig.m_bPlayLoop = true;
  run.figure.PlayAnimation(WALK_1, FORCED);
  const float length = run.figure.GetAnimationLength(WALK_1);
  for (int i = 1; i <= 6; ++i) {
    run.update(0.3f);
    EXPECT_NEAR(run.player.time(), std::fmod(i * 0.3f, length), 0.002f);
    EXPECT_EQ(event.m_iGfxID, 1 + cut<int>(i * 0.3f / length));
    EXPECT_EQ(run.effects.Count(), 1);
  }
}

TEST(Animations, AReusedFigureIsNotSeenLyingDead) {
  FigureRun run;
  const SceneObject& body = run.figure.m_kTint3DMesh->object();
  const Quat upright = body.rotation();
  run.figure.Init();
  run.figure.PlayAnimation(DEAD_1, FORCED);
  run.update(1.2f);
  EXPECT_NE(body.rotation(), upright);
  run.figure.object().switchTo(false);
  run.figure.Init();
  run.figure.PlayAnimation(IDLE_1, !FORCED);
  EXPECT_EQ(body.rotation(), upright);
}

TEST(Animations, CurvesReachTheCallbacksAndParameters) {
  FigureRun run;
  run.expectError("AnimationData Have Error Name ");
  run.animation(DEAD_1).m_kAnimationDataList_1D = {Rising("Transform|PosX", 9, 9),
                                                   Rising("Transform|PosX", 0, 2),
                                                   Rising("Transform|RotY", 0, 180),
                                                   Rising("Transform|ScaleY", 1, 3),
                                                   Rising("1DParameter|Rage", 0, 10),
                                                   Rising("Transform|Colour", 1, 1),
                                                   Rising("PosZ", 1, 1),
                                                   Rising("Transform|PosZ|Too", 1, 1)};
  auto& avatar = run.unit.add<RD_Avatar_SimpleModel>();
  avatar.m_kVisibleData_SimpleModel = run.figure;
  avatar.CreateVisibleData(FT_FRIEND_LOCAL);
  EXPECT_EQ(run.logged("AnimationData Have Error Name "), 2);

  run.figure.PlayAnimation(DEAD_1, FORCED);
  run.wait(0.5f);
  avatar.UpdateVisibleData();
  const SceneObject& object = run.figure.object();
  EXPECT_TRUE(Near(object.position(), {1, 0, 0}));
  EXPECT_TRUE(Near(object.forwardAxis(), {1, 0, 0}));
  EXPECT_TRUE(Near(object.scale(), {1, 2, 1}));
  EXPECT_NEAR(run.figure.GetParameter_Float("Rage"), 5, 0.01f);
  EXPECT_NEAR(run.player.getFloat("Rage"), 5, 0.01f);
  run.figure.PlayAnimation(IDLE_1, FORCED);
  EXPECT_EQ(object.position(), Vec3{});
}

TEST(Animations, OfNoLengthAndWithSoundsThatAreNone) {
  FigureRun run;
  run.animation(BORN).m_fAnimationLength = 0;
  run.animation(BORN).m_kAudioEventList.emplace_back().m_kAudioResNameList = {"xx"};
  run.figure.Init();
  run.figure.PlayAnimation(BORN, FORCED);
  EXPECT_EQ(run.animation(BORN).GetPhase(), 0);
  run.update(0.1f);
  EXPECT_EQ(run.animation(BORN).GetPhase(), 1);
  EXPECT_FALSE(run.animation(BORN).m_kAudioEventList[0].m_bIsTrigger);
  run.figure.PlayAnimation(PUNCHDOWN_1, FORCED);
  EXPECT_TRUE(run.animation(PUNCHDOWN_1).m_kAudioEventList[0].m_bIsTrigger);
}

// ---- Visibles

TEST(Visibles, OutOfViewOnlyForceCounts) {
  FigureRun run;
  run.figure.Init();
  run.figure.PlayAnimation(IDLE_1, !FORCED);
  run.unit.setPosition({50, 0, 0});
  run.wait(0.1f);
  ASSERT_FALSE(run.figure.InView());
  run.figure.PlayAnimation(WALK_1, !FORCED);
  EXPECT_EQ(run.figure.GetCurrentAnimaionName(), IDLE_1);
  EXPECT_EQ(run.figure.AttachGfx({.m_kGfxResName = "Fx_Cast", .m_eGfxAnimationName = GFX_1}), 0);
  EXPECT_EQ(findFirst<RD_Gfx>(), nullptr);
  run.figure.PlayAnimation(WALK_1, FORCED);
  EXPECT_EQ(run.figure.GetCurrentAnimaionName(), WALK_1);
  run.unit.setPosition({});
  run.wait(0.1f);
  EXPECT_TRUE(run.figure.InView());
}

TEST(Visibles, AnEffectIsPlacedByItsAttachMode) {
  FigureRun run;
  run.unit.setPose({{1, 0, 0}, fromAngles({0, 90, 0})});
  run.figure.Init();
  const float height = run.figure.GetHeadNode()->position().y;
  const struct {
    const char* node;
    unsigned mode;
    const SceneObject* parent;
    Vec3 place, forward;
  } cases[] = {{"head", AM_BIND, run.figure.GetHeadNode(), {3, height, 0}, {0, 0, -1}},
               {"root", AM_BIND, &run.unit, {3, 0, 0}, {0, 0, -1}},
               {"nowhere", AM_BIND, &run.figure.object(), {3, 0, 0}, {0, 0, -1}},
               {"head", AM_ROTATE, GfxNode(), {3, height, 0}, {0, 0, -1}},
               {"", AM_NONE, GfxNode(), {1, 0, 2}, {1, 0, 0}}};
  for (const auto& [node, mode, parent, place, forward] : cases) {
    const int id = run.figure.AttachGfx({"Fx_Cast", node, mode, 0, GFX_1, 1, {0, 0, 2}, fromAngles({0, 90, 0}), 3});
    const SceneObject& effect = run.effect(id)->object();
    EXPECT_EQ(effect.parent(), parent) << node;
    EXPECT_TRUE(Near(effect.worldPosition(), place)) << node;
    EXPECT_TRUE(Near(effect.forwardAxis(), forward)) << node;
    EXPECT_EQ(effect.scale().x, 3);
    EXPECT_FALSE(run.effects.FindGfxRegisterData(id)->m_bAutoDestory);
    run.effects.UnRegisterGfx(id);
  }
}

TEST(Visibles, SubVisiblesFollowWhereTheyCan) {
  FigureRun run;
  auto& stroller = *run.place("Models/Inhabitant_1", &run.unit).find<RD_VisibleBase>();
  run.figure.m_kSubVisibleDataList = {stroller};
  run.figure.Init();
  run.figure.PlayAnimation(WALK_1, !FORCED);
  run.figure.PlayAnimation(ATTACK_1, !FORCED);
  EXPECT_EQ(stroller.GetCurrentAnimaionName(), WALK_1);
  run.figure.Flip2DMode(true);
  EXPECT_TRUE(stroller.m_kSkeletonRender->mirrored);
}

TEST(Visibles, AnIncompleteOneIsLoggedOnceAndGoesOn) {
  FigureRun run;
  destroy(*childByPath(run.figure.object().children(), "head"));
  run.figure.m_kAnimatorComponent = nullptr;
  run.animation(BORN).m_kStateName = "Hatch";
  run.animation(IDLE_2).m_eAnimationName = IDLE_1;
  run.figure.Init();
  run.figure.Init();
  for (const char* error : {"Actor Need Head Node Unit", "Animator need set ", "Can't Find Clip Hatch",
                            "Visible Have Duplicate Animation IDLE_1"}) {
    EXPECT_EQ(run.logged(error), 1) << error;
    run.expectError(error);
  }
  EXPECT_EQ(run.figure.GetHeadNode(), nullptr);
  run.figure.PlayAnimation(IDLE_1, !FORCED);
  EXPECT_EQ(run.player.state(), "IDLE_1");
}

TEST(Visibles, AFlashComesAndGoesAtTheHighestLevelOnly) {
  FigureRun run;
  run.figure.Init();
  const std::vector<MaterialRef>& materials = run.figure.m_kTint3DMesh->materials;
  const MaterialRef shared = materials[0];
  for (const auto level : {UT_PerformanceManager::GL_HIGH, UT_PerformanceManager::GL_UTRAL}) {
    UT_PerformanceManager::Instance()->SetGraphicLevel(level);
    PlaySkeletonTintAnim_1Time(&run.figure, {1, 0, 0, 1}, 0.4f);
    run.update(0.2f);
    EXPECT_NEAR(materials[0]->getColor("_AdditionColor").r, level == UT_PerformanceManager::GL_UTRAL, 0.01f);
    EXPECT_EQ(shared->getColor("_AdditionColor").r, 0);
    run.update(0.25f);
    EXPECT_EQ(materials[0], shared);
  }
}

TEST(Visibles, EffectsOfBirthAndDeath) {
  FigureRun run;
  run.figure.Init();
  auto& once = run.unit.add<RD_VisibleEffect_PlayGfxOnce>();
  once.m_kGfxResName = "Fx_Hit_Spark";
  once.m_kGfxTranslate = {0, 1, 0};
  once.StartEffect(&run.figure);
  EXPECT_TRUE(Near(run.effect(1)->object().worldPosition(), {0, 1, 0}));
  run.wait(1.1f);
  EXPECT_EQ(run.effects.Count(), 0);

  SceneObject &smoke = makeObject("Smoke"), &pennant = makeObject("Pennant");
  smoke.switchTo(false);
  auto& nodes = run.unit.add<RD_VisibleEffect_ShowAndHideNode>();
  nodes.m_kShowNodes = {smoke, pennant};
  nodes.m_kHideNodes = {pennant};
  nodes.StartEffect(nullptr);
  EXPECT_TRUE(smoke.on() && !pennant.on());
}

// ---- The bar

TEST(HPBar, FillsItsSlotsInTheColourOfItsSide) {
  StageRun stage;
  auto& bar = *stage.place("Models/HPBar").find<RD_UnitHPBar>();
  const LC_WorldManager& world = *LC_WorldManager::Instance();
  const std::tuple<FactionType, UnitTagType, MaterialRef> sides[] = {
    {FT_FRIEND_LOCAL, UTT_UNIT_TROOP, world.m_kMat_HPBar_Green},
    {FT_FRIEND_LOCAL, UTT_UNIT_REINFORCE, world.m_kMat_HPBar_Yellow},
    {FT_ENEMY_LOCAL, UTT_UNIT_TROOP, world.m_kMat_HPBar_Red},
    {FT_NEUTRAL_LOCAL, UTT_UNIT_NONE, world.m_kMat_HPBar_Yellow},
    {FT_ENEMY_NET_1, UTT_UNIT_TROOP, nullptr}};
  for (const auto& [faction, tag, material] : sides) {
    bar.Init(faction, tag);
    EXPECT_EQ(bar.m_kRenders_Slot[4]->materials[0], material) << faction;
    const Color kSide = material ? material->getColor("_Color") : Color{0, 0, 0, 0};
    EXPECT_EQ(bar.m_kRender_Base->color, kSide) << faction;
  }

  bar.m_iShowSlotCount = 8;  // more than it has
  const std::tuple<float, std::vector<float>, bool> fills[] = {{0.5f, {1, 1, 0.5f, 0, 0}, false},
                                                               {0.4f, {1, 1, 0, 0, 0}, true},
                                                               {1, {1, 1, 1, 1, 1}, false},
                                                               {0, {0, 0, 0, 0, 0}, true}};
  for (const auto& [share, scales, badlyHurt] : fills) {
    bar.SetHPPercent(share);
    EXPECT_EQ(bar.m_kNode_BadlyHurt->on(), badlyHurt) << share;
    for (size_t i = 0; i < scales.size(); ++i) {
      EXPECT_EQ(bar.m_kRenders_Slot[i]->object().scale().y, scales[i]) << share;
      EXPECT_EQ(bar.m_kRenders_Slot[i]->group > 0, badlyHurt) << share;
    }
  }
}

TEST(HPBar, HangsJustAboveWhatIsDrawnOfAFigure) {
  StageRun stage({}, Show::Offscreen);  // without a picture nothing is drawn
  std::vector<float> heights;
  for (const char* figure : {"Char_111001", "Char_111205"}) {  // one stands upright, the other is a mortar
    SceneObject& unit = makeObject("Unit");
    unit.add<OutlineMarker>();
    Card& card = unit.add<Card>();
    card.size = {0.6f, 0.6f};
    card.sprite = load<Sprite>("UI/Sprites/CharIcon/" + std::string(figure));
    const SceneObject& bar = stage.place("Models/HPBar", &unit);
    stage.step();
    heights.push_back(bar.findBelow<RD_AboveFigure>().front()->object().position().y);
  }
  EXPECT_NEAR(heights[0], 0.87f, 0.06f);
  EXPECT_LT(heights[1], heights[0] - 0.1f);
}

struct Spinner : Component {
  void frame() override { object().setRotation(object().rotation() * fromAngles({0, 25, 0})); }
  BOOST_DESCRIBE_CLASS(Spinner, (Component), (), (), ())
};
PLATFORM_CLASS(Spinner)

TEST(HPBar, KeepsTheCamerasRotationOnAUnitThatTurns) {
  StageRun stage;
  SceneObject& unit = makeObject("Unit");
  const SceneObject& slot = stage.place("Models/HPBar", &unit).find<RD_UnitHPBar>()->m_kRenders_Slot[0]->object();
  unit.add<Spinner>();
  for (int i = 0; i < 5; ++i) {
    stage.step();
    EXPECT_TRUE(Near(slot.forwardAxis(), stage.camera().object().forwardAxis()));
  }
}

// ---- Avatars

TEST(Avatars, TheSideChoosesOutlineAndModel) {
  FigureRun run;
  auto& simple = run.unit.add<RD_Avatar_SimpleModel>();
  simple.m_kVisibleData_SimpleModel = run.figure;
  simple.m_akOutlineEffects = {run.figure.m_kTint3DMesh->object().find<OutlineMarker>()};
  auto& twoSided = run.unit.add<RD_Avatar_3DUnit>();
  twoSided.m_kVisibleData_Friend = run.figure;
  twoSided.m_kVisibleData_Enemy = run.addFigure();
  Card& card = *simple.m_akOutlineEffects[0]->object().find<Card>();
  const Color authored{0.5f, 0.7f, 1, 1};
  card.color = authored;
  for (const auto& [faction, outline] : {std::pair{FT_FRIEND_LOCAL, 0}, {FT_ENEMY_LOCAL, 1}, {FT_NEUTRAL_LOCAL, -1}}) {
    simple.CreateVisibleData(faction);
    twoSided.CreateVisibleData(faction);
    EXPECT_EQ(simple.m_akOutlineEffects[0]->color, outline);
    EXPECT_EQ(card.color, authored);
    EXPECT_EQ(twoSided.GetVisibleData() == &run.figure, faction == FT_FRIEND_LOCAL);
    EXPECT_EQ(run.figure.object().on(), faction == FT_FRIEND_LOCAL);
    EXPECT_TRUE(twoSided.IsVisible());
  }
}

TEST(Avatars, AShiftedShapeDiesAsItIs) {
  FigureRun run;
  auto& avatar = run.unit.add<RD_Avatar_ShapeShiftModel>();
  avatar.m_kVisibleData_Default = run.figure;
  avatar.m_kVisibleData_ShapeShift = run.addFigure();
  avatar.CreateVisibleData(FT_ENEMY_LOCAL);
  EXPECT_EQ(avatar.GetVisibleData(), nullptr);
  avatar.ChangeAvatar(AET_SHAPESHIFT);
  avatar.ChangeAvatar(AET_DEAD);
  EXPECT_EQ(avatar.GetVisibleData(), avatar.m_kVisibleData_ShapeShift.get());
  EXPECT_FALSE(run.figure.object().on());
}

struct MortalRun : FigureRun {
  using FigureRun::FigureRun;
  RD_Avatar_ChangeModelWhenDead& avatar = unit.add<RD_Avatar_ChangeModelWhenDead>();
  void bear() {
    avatar.m_kVisibleData_Live = figure;
    avatar.CreateVisibleData(FT_FRIEND_LOCAL);
    avatar.ChangeAvatar(AET_BORN);
    avatar.HideVisibleData();
  }
  std::string shown() const {
    const auto visibles = unit.findBelow<RD_VisibleBase>();
    return visibles.empty() ? "nothing" : visibles.size() > 1 ? "both" : visibles[0] == &figure ? "figure" : "grave";
  }
};

TEST(Avatars, TheGraveShowsWheneverItArrives) {
  // s: shown, h: hidden, d: dies, r: rises again, a: the grave arrives
  const std::pair<std::string, std::string> cases[] = {
    {"sa", "figure"}, {"a", "nothing"}, {"as", "figure"},    {"sad", "grave"},   {"sds", "nothing"},
    {"sda", "grave"}, {"dsa", "grave"}, {"sdha", "nothing"}, {"sdhas", "grave"}, {"sadr", "figure"}};
  MortalRun run;
  for (const auto& [steps, shown] : cases) {
    run.bear();
    for (const char step : steps) {
      if (step == 's') run.avatar.ShowVisibleData();
      if (step == 'h') run.avatar.HideVisibleData();
      if (step == 'd') run.avatar.ChangeAvatar(AET_DEAD);
      if (step == 'r') run.avatar.ChangeAvatar(AET_BORN);
      if (step == 'a') run.wait(0.3f);
    }
    EXPECT_EQ(run.shown(), shown) << steps;
    run.avatar.DestoryVisibleData();
    EXPECT_TRUE(!run.avatar.GetVisibleData() || run.avatar.GetVisibleData() == &run.figure) << steps;
    EXPECT_EQ(run.parked(), 1) << steps;
  }
}

TEST(Avatars, NothingArrivesForOneThatIsGone) {
  MortalRun run;
  run.bear();
  run.step();
  run.avatar.DestoryVisibleData();
  run.wait(0.3f);
  EXPECT_EQ(run.unit.children().size(), 1u);
  EXPECT_EQ(run.parked(), 0);

  run.bear();
  destroy(run.unit);
  run.wait(0.3f);
  EXPECT_EQ(run.parked(), 1);
}

TEST(Avatars, MissingPartsAreLoggedAndWrongModelsGoBack) {
  MortalRun run;
  for (const char* model : {"HPBar", "HPBar", "Missing", "Missing"}) {
    run.avatar.m_kVisibleDataName_Dead = model;
    run.bear();
    run.wait(0.3f);
    EXPECT_FALSE(run.avatar.m_bIsLoadingAvatar);
  }
  run.unit.add<RD_Avatar_3DUnit>().CreateVisibleData(FT_FRIEND_LOCAL);
  auto& screen = run.unit.add<RD_Avatar_UIModel>();
  screen.m_kVisibleResName = "HPBar";
  screen.CreateVisibleData();
  run.wait(0.3f);
  EXPECT_EQ(run.parked(), 1);
  for (const char* error : {"Can't Create VisibleData HPBar", "Can't Find Model Missing", "Can't Find VisibleData Unit",
                            "Can't Load UIModel"}) {
    EXPECT_EQ(run.logged(error), 1) << error;
    run.expectError(error);
  }
}

TEST(Avatars, AScreenHasOneModelWhichUpdatesItself) {
  StageRun stage;
  auto& avatar = makeObject("Screen").add<RD_Avatar_UIModel>();
  avatar.m_kVisibleRoot = avatar.object();
  avatar.m_kVisibleResName = "UI_Hero_10001";
  avatar.CreateVisibleData();
  stage.step();
  avatar.CreateVisibleData();
  stage.wait(0.3f);
  ASSERT_EQ(avatar.object().children().size(), 1u);

  avatar.m_kUIModel->PlayAnimation(IDLE_2, false, 1);
  stage.wait(0.3f);
  EXPECT_GT(avatar.GetVisibleData()->object().scale().x, 1.03f);
  avatar.CreateVisibleData();
  EXPECT_FALSE(avatar.IsVisible());
  stage.wait(0.3f);
  ASSERT_EQ(avatar.object().children().size(), 1u);
  EXPECT_EQ(avatar.m_kUIModel->m_kVisibleData->AnimatorComponent()->state(), "IDLE_1");
}

}  // namespace

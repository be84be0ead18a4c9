// What is really drawn, off screen.
#include "harness/gallery.h"
#include "harness/pictures.h"
#include "platform/ground/basics/text.h"
#include "platform/ground/description/class_registration.h"
#include "platform/ground/system/files.h"
#include "platform/picture/canvas_list.h"
#include "platform/picture/display.h"
#include "platform/picture/world.h"
#include "platform/sound/sound.h"
#include "platform/widgets/canvas.h"
#include "platform/widgets/widget_rect.h"
#include "platform_picture/watcher.h"

#include <gtest/gtest.h>
#include <cmath>

using namespace platform;

namespace {

// A camera that sees 2 units of the world from bottom to top, in the middle of the surface.
struct Stage : TestRun {
  // The base TestRun is built before this member, so there is already a world to make the object
  // in.
  Camera& camera = makeObject("Camera").add<Camera>();
  Stage() : TestRun({.show = Show::Offscreen}) {
    camera.isMain = true;
    camera.flat = true;
    // The surface is 1334 by 750, so 750 pixels show 2 units and one unit is 375 pixels. A quad of
    // one unit reaches 187.5 pixels to each side of the middle.
    camera.halfHeight = 1;
    // The camera looks along +z, so of two things the one with the smaller z stands nearer.
    camera.object().setPosition({0, 0, -10});
  }
  MeshDrawable& quad(std::string_view shader, Color color, Vec3 place = {}) {
    MeshDrawable& quad = makeObject("Quad").add<MeshDrawable>();
    quad.object().setPosition(place);
    quad.mesh = Mesh::make();
    quad.mesh->set(std::vector<Vec3>{{-0.5f, -0.5f, 0}, {-0.5f, 0.5f, 0}, {0.5f, 0.5f, 0}, {0.5f, -0.5f, 0}}, {},
                   std::vector<Color>(4, color), std::vector{0, 1, 2, 0, 2, 3});
    quad.materials = {Material::make(shader)};
    return quad;
  }
  // Draws a frame before it reads the pixel, so changes made since the last call show. The default
  // place is the middle of the surface, and y counts from the bottom.
  Color8 shown(int x = 667, int y = 375) {
    frames(1);
    return capture({float(x), float(y), 1, 1}).at(0, 0);
  }
};

// Allows 2 steps of rounding in each channel and leaves alpha unchecked.
void expectNear(Color8 is, Color8 wanted) {
  EXPECT_NEAR(is.r, wanted.r, 2);
  EXPECT_NEAR(is.g, wanted.g, 2);
  EXPECT_NEAR(is.b, wanted.b, 2);
}

}  // namespace

TEST(Picture, putsTheLaterOrderOnTop) {
  Stage stage;
  MeshDrawable& red = stage.quad("Effect", {1, 0, 0, 0.5f});
  MeshDrawable& blue = stage.quad("Effect", {0, 0, 1, 0.5f});
  red.order = 1001;
  blue.order = 1;
  // Blue at half strength on black gives 0, 0, 128. Red at half strength over that gives 128, 0,
  // 64. The swapped result tells which of the two was drawn last.
  expectNear(stage.shown(), {128, 0, 64, 255});
  blue.order = 2001;
  expectNear(stage.shown(), {64, 0, 128, 255});
  // The group outranks the order: red comes out on top again although its order is 1001 against
  // 2001.
  red.group = 1;
  expectNear(stage.shown(), {128, 0, 64, 255});
  // A null material leaves the quad undrawn without an error in the picture, so only the blue half
  // remains.
  red.materials = {nullptr};
  expectNear(stage.shown(), {0, 0, 128, 255});
}

TEST(Picture, drawsWhatLiesOnTopOverWhatStandsBeforeIt) {
  Stage stage;
  stage.quad("Terrain", {0, 0, 1, 1}).object().setPosition({0, 0, -1});
  world().ambient = {1, 1, 1, 1};
  MeshDrawable& line = stage.quad("Effect", {1, 0, 0, 1});
  expectNear(stage.shown(), {0, 0, 255, 255});
  // The terrain at z -1 is nearer than the line at z 0 and hides it until onTop sets depth aside.
  line.ownMaterial()->onTop = true;
  expectNear(stage.shown(), {255, 0, 0, 255});
}

TEST(Picture, fadesADrawableWithTheGroupOnItsCanvas) {
  Stage stage;
  makeInterfaceCamera();
  SceneObject& screen = makeObject("Screen");
  screen.add<WidgetRect>();
  screen.add<Canvas>();
  screen.add<FadeGroup>().alpha = 0.5f;
  SceneObject& model = stage.quad("Effect", {1, 0, 0, 1}).object();
  model.placeUnder(&screen);
  model.layer = 5;
  // A quad of 4000 reaches 2000 to each side, which covers the whole surface whether its place is
  // the middle or a corner.
  model.setScale({4000, 4000, 1});
  expectNear(stage.shown(), {128, 0, 0, 255});
}

TEST(Picture, bloomsAndIsGradedWhileImageEffectsAreOn) {
  Stage stage;
  stage.quad("Effect", {1, 1, 1, 1});
  stage.camera.object().add<Bloom>().threshold = 0.5f;
  writeFile(stage.folder / "package/Red.xml",
            "<texture plate='lookup' width='256' height='16' color='1 0.5 0' edge='white'/>");
  stage.camera.object().add<ColorGrading>().lookup = load<Texture>("Red");
  // The quad's right edge is at 667 + 187.5 = 854.5, so pixel 858 lies just outside it, where only
  // a glow can bring light. Forty pixels further the glow must have ended.
  const int besideTheQuad = 667 + 191;
  // Both effects are attached by now, but they change nothing until g_ImageEffects is set.
  expectNear(stage.shown(), {255, 255, 255, 255});
  EXPECT_EQ(stage.shown(besideTheQuad).r, 0);
  world().set("g_ImageEffects", 1.0f);
  // The lookup turns white into its colour 1, 0.5, 0, which is 255, 128, 0.
  expectNear(stage.shown(), {255, 128, 0, 255});
  EXPECT_GT(stage.shown(besideTheQuad).r, 8);
  EXPECT_EQ(stage.shown(besideTheQuad + 40).r, 0);
}

TEST(Picture, showsEffectsFromBehind) {
  Stage stage;
  MeshDrawable& quad = stage.quad("Effect", {0, 1, 0, 1});
  quad.ownMaterial()->set("_DiffuseColor", Color{1, 0.5f, 1, 1});
  // Half a turn shows the quad's back, which must not be culled. Green times the diffuse 0.5 gives
  // 128.
  quad.object().setRotation(fromAngles({0, 180, 0}));
  expectNear(stage.shown(), {0, 128, 0, 255});
}

TEST(Picture, cutsFoesOutOfRedPaperAndKeepsTheirInks) {
  Stage stage;
  for (const Color ink : {Color{0.1f, 0.2f, 0.6f, 1}, Color{1, 1, 1, 1}}) {
    MeshDrawable& figure = stage.quad("Figure", ink);
    OutlineMarker& marker = figure.object().add<OutlineMarker>();
    // The marker was added when the quad was already enabled, so the quad has to be switched off
    // and on to find it. A later change of the marker's colour needs no such step.
    figure.enable(false);
    figure.enable(true);  // it looks for its marker
    const Color8 plain = toColor8(ink);
    expectNear(stage.shown(), plain);
    marker.color = OutlineMarker::foe;
    const bool isPaper = ink == Color{};
    expectNear(stage.shown(), isPaper ? Color8{255, 199, 168, 255} : plain);
    // The next ink's quad stands in the same place, so this one has to go first.
    destroy(figure.object());
  }
}

TEST(Picture, turnsAreasGrey) {
  Stage stage;
  // A reference into the quad's own list. Each quad gets a freshly made material, so changing it
  // here touches no other drawable.
  MaterialRef& area = stage.quad("Area", {1, 0, 0, 1}).materials[0];
  expectNear(stage.shown(), {255, 0, 0, 255});
  area->setTexture(Texture::make(Image(1, 1, {200, 100, 0, 255})));
  area->set("_Color", Color{0, 0, 0, 1});
  area->set("_GreyColor", Color{1, 0.5f, 0, 1});
  // The grey of 200, 100, 0 is 0.299 * 200 + 0.587 * 100 = 118.5. Times the grey colour 1, 0.5, 0
  // that gives about 119, 59, 0.
  expectNear(stage.shown(), {119, 59, 0, 255});
  world().set("g_ColorFigureLight", Color{0.5f, 1, 1, 1});
  // The figure light is multiplied in last and halves red alone, from 119 to about 60.
  expectNear(stage.shown(), {60, 59, 0, 255});
}

TEST(Picture, letsALightBandCrossAText) {
  Stage stage;
  const MaterialRef shine = Material::make("C3/UI_TextShine");
  shine->set("_ShineLocation", 0.25f);
  // The quad's own colour has no green, so any green at the pixel comes from the band. The area
  // runs from x 100 to 500: location 0.25 puts the band at 100 + 0.25 * 400 = 200, and 0.75 puts
  // it at 400.
  const auto pixel = [&](int x) {
    CanvasList list;
    const Rect area{100, 100, 400, 50};
    list.use(nullptr, shine, 0, area);
    list.quad(area, {0, 0, 1, 1}, {50, 0, 0, 255});
    showCanvas(list);
    return stage.shown(x, 120).g;
  };
  EXPECT_GT(pixel(200), 150);
  EXPECT_LT(pixel(400), 10);
  shine->set("_ShineLocation", 0.75f);
  EXPECT_GT(pixel(400), 150);
}

TEST(Picture, drownsTheLowLandInFog) {
  Stage stage;
  world().ambient = {1, 1, 1, 1};
  world().set("g_ColorHeightFog", Color{0, 0, 1, 1});
  world().set("g_HeighFog_StartY", 0.0f);
  world().set("g_HeighFog_Height", 10.0f);
  stage.quad("Terrain", {1, 0, 0, 1});
  // Pixel 200 shows the height (200 - 375) / 375 = -0.47, below the fog's start at 0, where the
  // fog hides the land wholly.
  expectNear(stage.shown(667, 200), {0, 0, 255, 255});
  stage.camera.object().setPosition({0, 10, -10});
  stage.quad("Terrain", {1, 0, 0, 1}, {0, 10.4f, 0});
  // With the camera at height 10, pixel 400 shows 10 + 25 / 375 = 10.07, just above the fog's
  // upper end at 0 + 10.
  expectNear(stage.shown(667, 400), {255, 0, 0, 255});
  // A fog of no height must leave the land its plain colour and not spoil it through a division by
  // zero.
  world().set("g_HeighFog_Height", 0.0f);
  stage.camera.object().setPosition({});
  // The camera now stands in the plane of the first quad. A near plane behind the camera keeps
  // that quad in the picture.
  stage.camera.nearPlane = -5;
  expectNear(stage.shown(), {255, 0, 0, 255});
}

TEST(Picture, veilsUnknownCountry) {
  Stage stage;
  world().ambient = {1, 1, 1, 1};
  stage.quad("Terrain", {1, 1, 1, 1}).object().setRotation(fromAngles({90, 0, 0}));
  stage.camera.object().setPosition({0, 5, 0});
  stage.camera.object().setRotation(fromAngles({90, 0, 0}));
  // Exact filtering keeps the two cells apart; blended, neither pixel below would show the value
  // of a single cell.
  const TextureRef veil = Texture::make(2, 1, Filter::Exact);
  veil->write(std::vector<Color>{{1, 0.25f, 1, 1}, {0, 1, 0, 1}});
  veil->upload();
  world().set("_FogOfWar", veil);
  world().set("_LevelWidth", 2.0f);
  world().set("_LevelHeight", 1.0f);
  world().set("_Scale", 0.5f);
  // Two cells of 0.5 from x -0.5 cover the quad's width exactly. Pixel 500 is at x -0.45 in the
  // left cell and 834 at 0.45 in the right one. The green channel sets the brightness: 0.25 * 255
  // = 64, while red, which is 1 on the left and 0 on the right, has no say.
  world().set("_Origin", Vec4{-0.5f, 0, -0.5f, 0});
  expectNear(stage.shown(500), {64, 64, 64, 255});
  expectNear(stage.shown(834), {255, 255, 255, 255});
}

TEST(Picture, keepsTheStillOfAFrozenWorld) {
  Stage stage;
  stage.quad("Effect", {1, 1, 1, 1});
  const TargetRef still = std::make_shared<Target>(1334, 750, 24);
  stage.camera.target = still;
  const MaterialRef darker = Material::make("Plain");
  darker->set("_Color", Color{0, 0, 0, 0.5f});
  Camera& interface = makeObject("Interface").add<Camera>();
  interface.isInterface = true;
  interface.layers = 1 << 5;
  // Clearing depth alone keeps the colours the world's camera has drawn before it.
  interface.clears = CameraClears::Depth;
  interface.order = 10;
  std::string turns;
  interface.drawn.add([&] { turns += "interface "; });
  int drawn = 0;
  // The first frame goes into the still, which is darkened once, and then the camera is turned to
  // the screen. The early return keeps later frames from darkening the still again: white under
  // half black is 128, and a second pass would make it 64.
  stage.camera.drawn.add([&] {
    turns += "world ";
    if (++drawn > 1) return;
    drawOver(*still, *darker);
    stage.camera.target = nullptr;
  });
  stage.frames(1);
  EXPECT_EQ(turns, "world interface ");
  const auto middle = [&] { return capture({667, 375, 1, 1}, still.get()).at(0, 0); };
  expectNear(middle(), {128, 128, 128, 255});
  stage.quad("Effect", {1, 0, 0, 1}, {0, 0, -1});
  // The new red quad reaches the screen, because the camera no longer draws into the still, and
  // the still keeps its grey.
  expectNear(stage.shown(), {255, 0, 0, 255});
  expectNear(middle(), {128, 128, 128, 255});
  Target copy(10, 10, 0);
  // Null stands for the surface on the screen. Pixel 5, 5 of the 10 by 10 copy falls inside the
  // red quad.
  copyPicture(nullptr, copy);
  expectNear(capture({5, 5, 1, 1}, &copy).at(0, 0), {255, 0, 0, 255});
  stage.camera.drawOnceInto(copy);
  EXPECT_EQ(drawn, 2) << "drawing once out of turn tells nobody";
  // A change of density must not cost the still its picture.
  display().fixDensity(2);
  expectNear(stage.shown(), {255, 0, 0, 255});
  expectNear(middle(), {128, 128, 128, 255});
}

TEST(Picture, cutsAModelToItsWindow) {
  Stage stage;
  MeshDrawable& model = stage.quad("Effect", {0, 1, 0, 1}, {667, 375, 500});
  // The model is larger than the surface, so only the clip can leave a pixel dark.
  model.object().setScale({2000, 2000, 1});
  CanvasList list;
  const auto pixel = [&](int x, int y) {
    list.clear();
    list.add(model, list.clip({Vec2{600, 300}, Vec2{900, 300}, Vec2{900, 500}, Vec2{600, 500}}));
    showCanvas(list);
    return stage.shown(x, y).g;
  };
  // Places are given in points, so the same inside and outside points hold at both densities. They
  // lie 2 or 3 points from the window's edges, close enough to catch a clip that is not scaled.
  for (const float density : {1.0f, 2.0f}) {
    display().fixDensity(density);
    stage.frames(1);
    for (const Vec2 inside : {Vec2{602, 302}, Vec2{897, 497}}) EXPECT_EQ(pixel(int(inside.x), int(inside.y)), 255);
    for (const Vec2 outside : {Vec2{597, 400}, Vec2{902, 400}, Vec2{700, 297}, Vec2{700, 502}})
      EXPECT_EQ(pixel(int(outside.x), int(outside.y)), 0) << outside.x << ", " << outside.y << " at " << density;
  }
}

TEST(Picture, cutsAModelToWholePixelsBetweenPoints) {
  constexpr float density = 1.5f;
  Stage stage;
  MeshDrawable& model = stage.quad("Effect", {0, 1, 0, 1}, {667, 375, 500});
  model.object().setScale({2000, 2000, 1});
  display().fixDensity(density);
  stage.frames(1);
  CanvasList list;
  // In pixels the sides are 600.6 * 1.5 = 900.9 and 900.4 * 1.5 = 1350.6, which round to 901 and
  // 1351. So 901 is the first pixel drawn and 1350 the last.
  list.add(model, list.clip({Vec2{600.6f, 300}, Vec2{900.4f, 300}, Vec2{900.4f, 500}, Vec2{600.6f, 500}}));
  showCanvas(list);
  stage.frames(1);
  // Captured at the density of the surface, so that single pixels can be told apart. Row 600 is
  // point 400, well within the window.
  const Image picture = capture(display().pixels(), nullptr, density);
  for (const int inside : {901, 1350}) EXPECT_EQ(picture.at(inside, 600).g, 255) << inside;
  for (const int outside : {900, 1351}) EXPECT_EQ(picture.at(outside, 600).g, 0) << outside;
}

TEST(Picture, drawsACanvasInItsOrder) {
  Stage stage;
  MeshDrawable& model = stage.quad("Effect", {0, 1, 0, 1}, {667, 375, 500});
  model.object().setScale({100, 100, 1});
  CanvasList list;
  const auto fill = [&] {
    list.clear();
    list.use(nullptr);
    list.quad({0, 0, 1334, 750}, {0, 0, 1, 1}, {255, 0, 0, 255});
    list.add(model);
    const int window = list.clip({Vec2{667, 275}, Vec2{767, 375}, Vec2{667, 475}, Vec2{567, 375}});  // a lozenge
    // The second clip is cut with the first: what remains is the lozenge left of x 700. The blue
    // quad starts at 667, so blue shows only from 667 to 700.
    list.use(nullptr, nullptr, list.clip({Vec2{0, 0}, Vec2{700, 0}, Vec2{700, 750}, Vec2{0, 750}}, window));
    list.quad({667, 0, 667, 750}, {0, 0, 1, 1}, {0, 0, 255, 255});
    showCanvas(list);
  };
  const auto pixel = [&](int x, int y) {
    fill();
    return stage.shown(x, y);
  };
  expectNear(pixel(10, 10), {255, 0, 0, 255});
  // The model covers x 617 to 717. At 640 it lies over red and the blue has not begun, at 680 the
  // blue covers it, and at 710 the blue is cut off again.
  expectNear(pixel(640, 375), {0, 255, 0, 255});
  expectNear(pixel(680, 375), {0, 0, 255, 255});
  expectNear(pixel(710, 375), {0, 255, 0, 255});
  // The lozenge holds points whose distances from 667, 375 in x and y add up to 100 at most. Here
  // they are 28 + 90 = 118.
  expectNear(pixel(695, 285), {255, 0, 0, 255});  // outside the lozenge
  // Order 0 keeps the model at its place in the list. Order 1 lifts it over the blue quad, and -1
  // sinks it below the red one.
  model.order = 1;
  expectNear(pixel(680, 375), {0, 255, 0, 255});
  model.order = -1;
  expectNear(pixel(640, 375), {255, 0, 0, 255});
}

namespace {

// What the game's rules could read of the gallery while its camera turns away and comes back.
std::string factsOfTheGallery(Show show) {
  Gallery gallery(show);
  std::string facts;
  for (SceneObject* figure : gallery.figures) figure->children()[1]->add<Watcher>();
  for (int i = 0; i < 24; ++i) {
    // Swings the camera up to 20 degrees to either side. A full swing takes about 18 frames, so 24
    // frames let figures leave the view and come back.
    gallery.camera.object().setRotation(fromAngles({31, 20 * std::sin(i * 0.35f), 0}));
    gallery.frames(1);
    const SceneObject& paper = *gallery.figures[i % 30]->children()[1];
    const Vec3 point = gallery.camera.toScreen(paper.worldPosition());
    // Facts are kept as text, so the two runs can be compared whole and a difference can be read
    // in the failure.
    facts +=
      toText(point.x) + " " + toText(point.y) + " " + toText(point.z) + (paper.scale().x < 0 ? " left\n" : " right\n");
  }
  for (SceneObject* figure : gallery.figures) facts += figure->children()[1]->find<Watcher>()->calls + "\n";
  return facts + toText(load<Sound>("Sounds/Effects/UE_Select")->length());
}

}  // namespace

TEST(Picture, changesNothingThatRulesRead) {
  const std::string facts = factsOfTheGallery(Show::Nothing);
  // At least one figure has to come, go and come again, or the comparison below would prove little
  // about being seen.
  EXPECT_NE(facts.find("+-+"), facts.npos);
  EXPECT_EQ(facts, factsOfTheGallery(Show::Offscreen));
}

TEST(Picture, leavesNothingBehind) {
  for (int i = 0; i < 20; ++i) {
    TestRun run({.show = i % 2 ? Show::Nothing : Show::Offscreen});
    makeObject("Camera").add<Camera>();
    makeObject("Ball").add<MeshDrawable>().mesh = Mesh::sphere();
    run.frames(10);
    // The numbering starts again at 1 in each run, with or without a picture, so no material of an
    // earlier run is counted on.
    EXPECT_EQ(Material::make("Plain")->id(), 1);
    EXPECT_TRUE(run.errors().empty());
  }
}

TEST(Picture, ofTheGalleryShowsEverythingAtOnce) {
  Gallery gallery(Show::Offscreen);
  gallery.frames(12, 0.15f);
  EXPECT_TRUE(gallery.errors().empty());
  const Image picture = capture(display().pixels());
  EXPECT_EQ(picture.width, 1334);
  // PNG loses nothing, so the pixels must come back exactly.
  EXPECT_EQ(decodePng(encodePng(picture))->pixels, picture.pixels);
  keepPicture("gallery", picture);
}

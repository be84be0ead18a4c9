/*
 * Builds a small lit battlefield out of the files in the gallery folder. The run is started with
 * those files, then the constructor sets up camera, fog and sun and adds land, decoration, armies
 * and effects. The effects come after the armies because they take their positions from `figures`,
 * which the armies fill. Flat cards lie beneath each figure, while the figures and the decoration
 * are upright paper cards.
 */
#include "harness/gallery.h"

#include "harness/folders.h"
#include "platform/ground/system/files.h"
#include "platform/motion/clip_player.h"
#include "platform/motion/emitter.h"
#include "platform/picture/line.h"
#include "platform/picture/world.h"

#include <cmath>

using namespace platform;

namespace {

// Called for the base class, so the files are in place before the run and the gallery's first
// object exist.
TestSetup setup(Show show) {
  TestSetup setup;
  setup.show = show;
  setup.wholeGame = true;
  // Subfolders would not survive in the key: only the bare file name follows "Gallery/", the
  // prefix that the loads below use.
  for (const auto& file : filesIn(sourceFolder() / "tests/harness/gallery"))
    setup.files["Gallery/" + file.filename().string()] = *readText(file);
  return setup;
}

// The quarter turn about the x axis lays down a card that would otherwise stand upright.
SceneObject& lying(std::string name, SceneObject* parent, Vec3 position) {
  SceneObject& object = makeObject(std::move(name), parent);
  object.setPosition(position);
  object.setRotation(fromAngles({90, 0, 0}));
  return object;
}

Card& flatCard(SceneObject& parent, const std::string& sprite, float size, Color color, float height, int order) {
  Card& card = lying(sprite, &parent, {0, height, 0}).add<Card>();
  card.sprite = load<Sprite>("Gallery/Figures/" + sprite);
  card.size = {size, size};
  card.pivot = {0.5f, 0.5f};
  card.color = color;
  card.order = order;
  card.castsShadow = false;
  card.materials = {standardMaterial("Plain")};
  return card;
}

}  // namespace

// The base is constructed before the members, so the run already exists when `camera` is bound to
// a new object. The reference stays bound to that object for the gallery's whole life.
Gallery::Gallery(Show show, int count) : TestRun(setup(show)), camera(makeObject("Camera").add<Camera>()) {
  camera.isMain = true;
  camera.object().add<Outline>();
  camera.viewAngle = 24;
  camera.object().setPosition({0, 15.5f, -25});
  camera.object().setRotation(fromAngles({31, 0, 0}));
  camera.background = {0.72f, 0.68f, 0.55f, 1};
  world().ambient = {0.62f, 0.58f, 0.54f, 1};
  world().shadowDistance = 46;
  world().set("g_ColorHeightFog", Color{0.88f, 0.86f, 0.78f, 1});
  world().set("g_HeighFog_StartY", -2.2f);
  world().set("g_HeighFog_Height", 2.1f);
  Sun& sun = makeObject("Sun").add<Sun>();
  sun.object().setRotation(fromAngles({52, 38, 0}));
  sun.color = {0.62f, 0.57f, 0.46f, 1};
  sun.shadows = SunShadows::Hard;
  sun.resolution = ShadowResolution::High;
  addLand();
  addDecoration();
  addArmies(count);
  addEffects();
}

// A grid of 65 by 65 points forms 64 by 64 cells of two triangles each. The ground is level where
// the armies stand and rises into hills around them.
void Gallery::addLand() {
  MeshDrawable& land = makeObject("Land").add<MeshDrawable>();
  std::vector<Vec3> points;
  std::vector<Vec2> texturePoints;
  std::vector<int> triangles;
  constexpr int cells = 64;
  for (int j = 0; j <= cells; ++j)
    for (int i = 0; i <= cells; ++i) {
      // x runs from -28 to 28, but z from -22.4 to 33.6: more of the land lies on the side away
      // from the camera.
      const float x = (float(i) / cells - 0.5f) * 56, z = (float(j) / cells - 0.4f) * 56;
      // 0 up to a distance of 9 from the point (0, 1), then rising to 1 at 18. The factor 0.8
      // stretches the level ground sideways, so that along x it reaches 11.25.
      const float away = clamp01((length(Vec2{x * 0.8f, z - 1}) - 9) / 9);
      points.push_back(
        {x,
         away * (2.6f * std::sin(x * 0.42f + 0.4f) * std::cos(z * 0.38f) + 0.6f * std::sin(z * 0.8f + x * 0.3f)) -
           0.01f,
         z});
      texturePoints.push_back({x / 9, z / 9});
      // The last row and column only close the cells before them. A cell started there would join
      // points across the edge or beyond the grid.
      if (i == cells || j == cells) continue;
      // a is a corner of the cell and b the point next to it in the following row. For i = 2, j =
      // 1 they are 67 and 132, which gives the triangles 67, 132, 133 and 67, 133, 68.
      const int a = j * (cells + 1) + i, b = a + cells + 1;
      for (int corner : {a, b, b + 1, a, b + 1, a + 1}) triangles.push_back(corner);
    }
  land.mesh = Mesh::make();
  land.mesh->set(points, texturePoints, {}, triangles);
  const MaterialRef ground = Material::make("Terrain");
  ground->setTexture(load<Texture>("Gallery/Ground"));
  ground->setRepeat(true);
  land.materials = {ground};
  land.castsShadow = false;

  // Known country in the middle, a veil over the rest.
  const TextureRef veil = Texture::make(128, 128);
  std::vector<Color> cells128(128 * 128);
  for (int y = 0; y < 128; ++y)
    for (int x = 0; x < 128; ++x) {
      // Distances from the centres of two ellipses, scaled so that each is 1 on its rim.
      const float left = length(Vec2{(x - 56) / 40.0f, (y - 58) / 30.0f}),
                  right = length(Vec2{(x - 84) / 24.0f, (y - 70) / 22.0f});
      // The nearer ellipse decides, so the two merge into one shape. It is fully open up to a
      // distance of about 0.92, has 0.75 on the rim and reaches 0 at 1.25.
      const float open = clamp01((1.25f - std::min(left, right)) * 3);
      cells128[size_t(y) * 128 + x] = {open, 0.42f + 0.58f * open, open, 1};
    }
  veil->write(cells128);
  veil->upload();
  world().set("_FogOfWar", veil);
  world().set("_LevelWidth", 128.0f);
  world().set("_LevelHeight", 128.0f);
  // 128 cells of 0.4 make 51.2, and the origin's x is minus half of that, which centres the veil
  // on x = 0.
  world().set("_Scale", 0.4f);
  world().set("_Origin", Vec4{-25.6f, 0, -22, 0});
}

void Gallery::addDecoration() {
  const Vec3 places[] = {{-11, 0, 9},   {-9.6f, 0, 10.5f}, {-12.5f, 0, 7},     {11, 0, 10},
                         {12.4f, 0, 8}, {9.5f, 0, 12},     {-13.5f, 0, 1.5f},  {13, 0, 2},
                         {-6, 0, 13},   {4.5f, 0, 13.5f},  {-11.5f, 0, -5.2f}, {11.3f, 0, -5}};
  // Counted up before use, so it starts at 1: each third tree is an oak, and the sizes cycle
  // through 2.9, 3.2, 3.5 and 2.6.
  int count = 0;
  for (Vec3 place : places) {
    ++count;
    addPaper(count % 3 ? "tree" : "oak", makeObject("Tree"), place, 2.6f + 0.3f * (count % 4));
  }
  addPaper("castle", makeObject("Castle"), {-3.4f, 0, 9.6f}, 4.2f);
  addPaper("banner", makeObject("Banner"), {-7.4f, 0, 4.8f}, 2.3f);
}

void Gallery::addPaper(const std::string& sprite, SceneObject& object, Vec3 place, float size) {
  object.setPosition(place);
  object.add<PaperFigure>();
  Card& card = object.add<Card>();
  card.sprite = load<Sprite>("Gallery/Figures/" + sprite);
  card.size = {size, size};
}

// The order of the children matters: "Base" is made first and "Paper" second, and addEffects
// fetches the paper's card as child 1.
SceneObject& Gallery::addFigure(const std::string& sprite, Vec3 place, float size, bool friendly) {
  SceneObject& figure = makeObject("Figure " + sprite);
  figure.setPosition(place);
  figure.setRotation(fromAngles({0, friendly ? 70.0f : -70.0f, 0}));
  const Color side = friendly ? Color{0.24f, 0.46f, 0.62f, 1} : Color{0.72f, 0.22f, 0.16f, 1};
  SceneObject& base = makeObject("Base", &figure);
  // Height and order rise together from shadow to ring, so that three cards almost in one plane
  // keep a fixed sequence.
  flatCard(base, "shadow", size * 1.25f, {}, 0.02f, -3);
  flatCard(base, "base", size * 0.8f, side, 0.04f, -2);
  flatCard(base, "baseRing", size * 0.8f, {0.15f, 0.09f, 0.05f, 0.8f}, 0.05f, -1);
  SceneObject& paper = makeObject("Paper", &figure);
  paper.add<OutlineMarker>().color = friendly ? 0 : 1;
  addPaper(sprite, paper, {}, size);
  return figure;
}

// Even indices are friends at negative x, odd ones foes at positive x. Each side stands in columns
// of five, every further column 1.5 farther out and shifted by 0.3 in z. For i = 13 that is a foe
// of rank 6, in the second column, at x = 3.9 and z = -1.55.
void Gallery::addArmies(int count) {
  const char* const beasts[] = {"wolf", "lion", "boar", "eagle"};
  const char* const undead[] = {"skull", "vampire", "ghoul", "bat"};
  const char* const people[] = {"mage", "duelist", "rook", "dragon"};
  for (int i = 0; i < count; ++i) {
    const bool friendly = i % 2 == 0;
    const int rank = i / 2;
    const float x = (2.4f + 1.5f * (rank / 5)) * (friendly ? -1 : 1), z = (rank % 5 - 2) * 1.85f + 0.3f * (rank / 5);
    // Friends alternate between people and beasts: mage, wolf, duelist, lion and so on. Foes go
    // through their four sprites in turn.
    const char* sprite = friendly ? (rank % 2 ? beasts[rank / 2 % 4] : people[rank / 2 % 4]) : undead[rank % 4];
    figures.push_back(&addFigure(sprite, {x, 0, z}, 1.5f, friendly));
    ClipPlayer& player = figures.back()->add<ClipPlayer>();
    player.clips = load<ClipSet>("Gallery/Walk");
    // Nine speeds from 0.8 to 1.2 keep the figures from walking in step.
    player.speed = 0.8f + 0.05f * (i % 9);
    player.show("Walk");
  }
}

namespace {

// Common part of all particle effects here. It is already playing when it is returned; the callers
// set rate, life, size and speed afterwards.
Emitter& emitter(Vec3 place, const std::string& sprite, Blend blend, Color young, Color old) {
  SceneObject& object = makeObject("Particles " + sprite);
  object.setPosition(place);
  Emitter& emitter = object.add<Emitter>();
  emitter.sprite = load<Sprite>("Gallery/Figures/" + sprite);
  emitter.ownMaterial()->blend = blend;
  emitter.colorOverLife.colors = {{0, young}, {1, old}};
  // Opacity climbs to that of the young colour within the first 15 percent of life and is back at
  // 0 by the end. The old colour's alpha has no part in this curve.
  emitter.colorOverLife.alphas = {{0, 0}, {0.15f, young.a}, {1, 0}};
  emitter.repeats = true;
  emitter.order = 10;
  emitter.play();
  return emitter;
}

}  // namespace

void Gallery::addFire(Vec3 place) {
  // Rate times life gives the number in the air: about 20 puffs of smoke, and about 18 of the
  // flames below.
  Emitter& smoke =
    emitter(place + Vec3{0, 0.8f, 0}, "smoke", Blend::Alpha, {0.42f, 0.36f, 0.3f, 0.5f}, {0.62f, 0.58f, 0.5f, 0});
  smoke.rate = 9;
  smoke.life = 2.2f;
  smoke.startSize = 1.1f;
  smoke.startSpeed = 0.9f;
  smoke.spread = 14;
  smoke.spin = 30;
  smoke.sizeOverLife.add(0, 0.5f);
  smoke.sizeOverLife.add(1, 2.2f);
  Emitter& flames = emitter(place, "flame", Blend::Additive, {1, 0.72f, 0.25f, 0.9f}, {0.9f, 0.2f, 0.05f, 0});
  flames.rate = 26;
  flames.life = 0.7f;
  flames.startSize = 0.85f;
  flames.startSpeed = 0.9f;
  flames.spread = 10;
  flames.radius = 0.22f;
}

void Gallery::addEffects() {
  addFire({0.2f, 0, 5.4f});
  addFire({8.3f, 0, 5.6f});
  // The rest picks figures by index up to 11, so a smaller gallery has to make do with the two
  // fires.
  if (figures.size() < 12) return;
  Card& hit = *figures[3]->children()[1]->find<Card>();  // the flash of a blow
  hit.ownMaterial()->set("_AdditionColor", Color{0.75f, 0.3f, 0.2f, 0});

  Emitter& sparks = emitter(hit.object().worldPosition() + Vec3{0, 0.8f, -0.1f}, "spark", Blend::Additive,
                            {1, 0.85f, 0.5f, 1}, {1, 0.3f, 0.1f, 0});
  sparks.rate = 40;
  sparks.life = 0.5f;
  sparks.spread = 180;
  sparks.startSpeed = 2.6f;
  sparks.startSize = 0.5f;
  sparks.pull = {0, -5, 0};

  SceneObject& object = makeObject("Aim");
  platform::Line& aim = object.add<platform::Line>();
  aim.setCount(24);
  aim.width = 0.16f;
  aim.color = {0.75f, 0.2f, 0.12f, 0.9f};
  const Vec3 from = figures[0]->worldPosition() + Vec3{0, 1, 0}, to = figures[3]->worldPosition() + Vec3{0, 0.8f, 0};
  for (int i = 0; i < aim.count(); ++i) {
    // Divided by one less than the count, so that the first point has t = 0 and the last t = 1,
    // exactly on the two figures.
    const float t = i / (aim.count() - 1.0f);
    // 4t(1 - t) is 0 at both ends and 1 in the middle, so the arc stands 1.8 above the straight
    // line halfway.
    aim.setPoint(i, mix(from, to, t) + Vec3{0, 4 * 1.8f * t * (1 - t), 0});
  }

  const MaterialRef scroll = Material::make("EffectScroll");
  scroll->setTexture(load<Texture>("Gallery/Streak"));
  scroll->blend = Blend::Additive;
  scroll->set("_DiffuseColor", Color{1, 0.72f, 0.25f, 0.9f});
  scroll->set("_UVSpeed", Vec4{0.8f, 0, 2, 1});
  // Two points suffice for a straight band; the movement comes from the material, not from the
  // line.
  platform::Line& beam = makeObject("Beam").add<platform::Line>();
  beam.setCount(2);
  beam.width = 0.9f;
  beam.materials = {scroll};
  beam.setPoint(0, figures[4]->worldPosition() + Vec3{0, 0.9f, 0});
  beam.setPoint(1, figures[11]->worldPosition() + Vec3{0, 0.9f, 0});
}

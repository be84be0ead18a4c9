/*
 * Times three kinds of picture work: turning 3500 cards into triangles, rendering a gallery
 * offscreen, and loading an atlas of 400 glyph sprites. Each benchmark builds its scene or text
 * before the timed loop, so that only the repeated work counts. The first also stops the clock
 * while its figures move, then draws a frame and composes the stage's actors into strokes. It and
 * the atlas check their results, since a picture with missing parts would merely look fast.
 */
#include "benchmarks.h"

#include "harness/gallery.h"
#include "platform/picture/strokes.h"
#include "platform/picture/target.h"

using namespace platform;

// 350 figures of ten drawables each, in view: who is seen, the order, and all triangles ready for the device.
static void frameOf350Figures(benchmark::State& state) {
  Gallery gallery(Show::Nothing, 0);
  const SpriteRef sprite = load<Sprite>("Gallery/Figures/wolf");
  for (int i = 0; i < 350; ++i) {
    SceneObject& figure = makeObject("Figure");
    // Twenty-five figures to a row: x runs from -12 to 12, and the 14 rows put z between -4 and 9.
    figure.setPosition({float(i % 25) - 12, 0, float(i / 25) - 4});
    for (int part = 0; part < 10; ++part) {
      Card& card = makeObject("Part", &figure).add<Card>();
      card.sprite = sprite;
      card.object().setPosition({0, part * 0.1f, 0});
      card.order = part % 3;
    }
  }
  Stage& stage = single<Stage>();
  Strokes strokes;
  gallery.camera.viewAngle = 45;
  gallery.frames(2);
  Painter::Turn turn{.view = gallery.camera.look({1334, 750}), .seenBy = 1, .worldCanvases = true};
  int step = 0;
  for (auto _ : state) {
    state.PauseTiming();
    for (SceneObject* object : topLevelObjects(0))  // everybody walks
      if (object->name == "Figure") object->setPosition(object->position() + Vec3{step % 2 ? 0.01f : -0.01f, 0, 0});
    // Even steps move by -0.01 and odd ones back again, so the figures stay in view however many
    // rounds run.
    ++step;
    state.ResumeTiming();
    stage.drawFrame();
    strokes.compose(turn, stage.actors(), {});
  }
  // Two triangles of three indices for each card: 21000 in all.
  if (strokes.indices().size() < 350 * 10 * 6) state.SkipWithError("not all figures are in view");
}
TIMED_BENCHMARK(frameOf350Figures, 2ms);

// The whole picture in software, 1334 x 750, at 30 frames a second.
static void galleryWithoutGraphicsCard(benchmark::State& state) {
  Gallery gallery(Show::Offscreen, 350);
  for (auto _ : state) {
    gallery.frames(1);
    capture({0, 0, 1, 1});
  }
}
TIMED_BENCHMARK(galleryWithoutGraphicsCard, 33ms);

static void atlasOf400Sprites(benchmark::State& state) {
  const char* const signs[] = {"🜔", "🜍", "☿", "♔", "⚔", "🐺", "🐉", "⚗", "🏰", "🗝"};
  const char* const plates[] = {"round", "square", "none", "page", "seal"};
  std::string text = "<atlas size=\"96\">";
  // Five divides ten, so sign and plate repeat together: sprites 3 and 13 differ in name only.
  for (int i = 0; i < 400; ++i)
    text += "<sprite name=\"icon" + std::to_string(i) + "\" glyph=\"" + signs[i % 10] + "\" plate=\"" + plates[i % 5] +
            "\"/>";
  TestRun run({.files = {{"Icons.xml", text + "</atlas>"}}, .show = Show::Offscreen});
  for (auto _ : state)
    if (load<Atlas>("Icons")->sprites.size() != 400) state.SkipWithError("sprites are missing");
}
TIMED_BENCHMARK(atlasOf400Sprites, 300ms);

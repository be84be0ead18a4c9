/*
 * Keeps the live drawables, cameras and canvases, and draws the frame from them. drawFrame sorts
 * the cameras, notes in each actor which of them see it, tells components whose sight has changed,
 * and then lets the painter paint camera by camera. A camera's number in the frame's order is also
 * its bit in the actors, so that order must not shift in between. Callbacks may switch off or
 * destroy things, so cameras are checked again before they draw. Canvases last for one frame.
 */
#include "platform/picture/stage.h"

#include "platform/ground/description/class_info.h"
#include "platform/ground/objects/guarded.h"
#include "platform/ground/system/run.h"
#include "platform/picture/display.h"
#include "platform/picture/painter.h"
#include "platform/picture/world.h"

#include <algorithm>

namespace platform {

namespace {

// The six sides of what a camera sees, each pointing inwards.
struct Frustum {
  Vec4 sides[6];
  // The matrix lies column by column, so row i is m[i], m[4 + i] and so on. A point is inside when
  // x, y and z lie between -w and w; each row added to the last and taken from it gives the two
  // sides of that pair.
  explicit Frustum(const Mat4& toClip) {
    const auto row = [&](int i) { return Vec4{toClip.m[i], toClip.m[4 + i], toClip.m[8 + i], toClip.m[12 + i]}; };
    const Vec4 w = row(3);
    for (int i = 0; i < 3; ++i) {
      const Vec4 r = row(i);
      sides[i * 2] = {w.x + r.x, w.y + r.y, w.z + r.z, w.w + r.w};
      sides[i * 2 + 1] = {w.x - r.x, w.y - r.y, w.z - r.z, w.w - r.w};
    }
  }
  // Not wholly outside one side.
  bool holds(const Box& box) const {
    // For each side the box's corner farthest inwards is tried; if that is outside, so is the
    // whole box. With the side x + 5 a box from -7 to -4 gives 1 and stays, one from -9 to -6
    // gives -1 and goes. A box beyond an edge where two sides meet may still pass.
    return std::none_of(std::begin(sides), std::end(sides), [&](const Vec4& s) {
      const Vec3 inmost{s.x > 0 ? box.high.x : box.low.x, s.y > 0 ? box.high.y : box.low.y,
                        s.z > 0 ? box.high.z : box.low.z};
      return s.x * inmost.x + s.y * inmost.y + s.z * inmost.z + s.w < 0;
    });
  }
};

constexpr uint32_t onceBit = 1u << 31;  // of a camera that draws out of turn
// Stops at bit 30, which leaves 31 to onceBit and keeps the shift in range. From the 31st camera
// on they share a bit, and each then draws what the others see too.
uint32_t bitOf(size_t turn) { return 1u << std::min<size_t>(turn, 30); }

// Screen canvases show also while no interface camera does.
void addEffects(const SceneObject& camera, Painter::Turn& turn) {
  const Bloom* bloom = camera.find<Bloom>();
  if (bloom && bloom->live() && bloom->intensity > 0) turn.bloom = bloom;
  const ColorGrading* grading = camera.find<ColorGrading>();
  if (grading && grading->live()) turn.grading = grading->lookup.get();
}

Painter::Turn screenTurn() {
  const Vec2 size{float(display().width()), float(display().height())};
  Painter::Turn turn;
  turn.view.position = {size.x * 0.5f, size.y * 0.5f, 0};
  turn.view.toView = lookingFrom(turn.view.position, {});
  turn.view.toClip = parallelView(1, size, -1000, 1000) * turn.view.toView;
  turn.view.pixels = {0, 0, size.x, size.y};
  turn.view.flat = true;
  turn.clears = CameraClears::Depth;
  turn.screenCanvases = true;
  return turn;
}

}  // namespace

Stage::Stage() : m_painter(Painter::make(Run::current()->settings().show)) {}
Stage::~Stage() = default;

// ---- Who is there

Stage::Sight& Stage::sightOf(Drawable& drawable) {
  SceneObject& object = drawable.object();
  for (const auto& component : object.components()) {
    const auto* other = dynamic_cast<const Drawable*>(component.get());
    // A drawable keeps its old number after a release, and the place may have gone to another
    // object since; comparing the objects finds that out.
    if (!other || other->m_sight < 0 || m_sights[other->m_sight].object.get() != &object) continue;
    drawable.m_sight = other->m_sight;
    return m_sights[drawable.m_sight];
  }
  if (m_freeSights.empty()) {
    m_freeSights.push_back(static_cast<int>(m_sights.size()));
    m_sights.emplace_back();
  }
  drawable.m_sight = m_freeSights.back();
  m_freeSights.pop_back();
  return m_sights[drawable.m_sight] = {object, true};
}

void Stage::release(int sight) {
  m_sights[sight] = {};
  m_freeSights.push_back(sight);
}

void Stage::enter(Drawable& drawable) {
  drawable.m_outline = drawable.object().find<OutlineMarker>();
  ++sightOf(drawable).drawables;
  // Given at the first entry and kept through later ones, so switching a drawable off and on
  // doesn't change its rank among equals in the drawing order.
  if (!drawable.m_age) drawable.m_age = ++m_lastAge;
  drawable.m_place = static_cast<int>(m_actors.size());
  m_actors.push_back({&drawable, {}, 0, ~0u});  // nobody has looked yet
}

void Stage::leave(Drawable& drawable) {
  if (drawable.m_place < 0) return;
  Sight& sight = m_sights[drawable.m_sight];
  // With its object off, what was told last stays true; back on it is told anew.
  if (--sight.drawables == 0 && !drawable.object().onInScene()) release(drawable.m_sight);
  // The last actor fills the gap: when place 1 of five leaves, the actor at 4 moves to 1 and its
  // drawable is told so. The -1 has to come after that, since the one leaving may itself be the
  // last.
  m_actors[drawable.m_place] = m_actors.back();
  m_actors[drawable.m_place].drawable->m_place = drawable.m_place;
  m_actors.pop_back();
  drawable.m_place = -1;
}

void Stage::enter(Camera& camera) { m_cameras.push_back(&camera); }
void Stage::leave(Camera& camera) { std::erase(m_cameras, &camera); }

void Stage::show(const CanvasList& list) {
  // The list is kept by its address until endCanvases, so it has to live that long. Its drawables
  // are marked so that they are drawn with the canvas and not a second time with the scene.
  m_canvases.push_back(&list);
  for (const CanvasList::Piece& piece : list.pieces())
    if (piece.drawable) piece.drawable->m_onCanvas = true;
}

Camera* Stage::mainCamera() const {
  const auto found = std::find_if(m_cameras.begin(), m_cameras.end(), [](const Camera* c) { return c->isMain; });
  return found == m_cameras.end() ? nullptr : *found;
}
Camera* Stage::interfaceCamera() const {
  const auto found = std::find_if(m_cameras.begin(), m_cameras.end(), [](const Camera* c) { return c->isInterface; });
  return found == m_cameras.end() ? nullptr : *found;
}

// ---- Who is seen

bool Stage::sees(const Drawable& drawable) const {
  return drawable.m_place >= 0 && (m_cameras.empty() || m_actors[drawable.m_place].seenBy);
}

void Stage::look(const Camera& camera, uint32_t bit, Vec2 size) {
  const Frustum frustum(camera.look(size).toClip);
  for (Actor& actor : m_actors)
    if ((camera.layers >> actor.layer & 1) && frustum.holds(actor.bounds)) actor.seenBy |= bit;
}

void Stage::lookAround() {
  constexpr size_t ahead = 8;  // drawables lie all over the memory: the next ones are fetched in time
  for (size_t i = 0; i < m_actors.size(); ++i) {
    if (i + ahead < m_actors.size()) __builtin_prefetch(m_actors[i + ahead].drawable);
    Actor& actor = m_actors[i];
    actor.bounds = actor.drawable->bounds();
    actor.layer = actor.drawable->object().layer;
    actor.seenBy = 0;
  }
  for (size_t i = 0; i < m_turns.size(); ++i) look(*m_turns[i], bitOf(i), m_turns[i]->pixelRect().size());
}

void Stage::noteChanges() {
  for (const Actor& actor : m_actors)
    if (actor.seenBy) m_sights[actor.drawable->m_sight].seen = true;
  for (size_t i = 0; i < m_sights.size(); ++i) {
    Sight& sight = m_sights[i];
    if (!sight.used) continue;
    const auto now = sight.seen ? Sight::Seen : Sight::Unseen;
    sight.seen = false;
    // A new sight was told Nothing, so its first frame is a change either way; after that a change
    // needs a switch between seen and unseen.
    if (now != sight.told && sight.object && sight.object->onInScene())
      m_changes.push_back({sight.object, now == Sight::Seen});
    sight.told = now;
    if (sight.drawables == 0) release(static_cast<int>(i));  // its drawables are switched off, the object was not
  }
}

void Stage::tellChanges() {
  for (size_t i = 0; i < m_changes.size(); ++i) {
    const Change change = m_changes[i];  // callbacks may switch and destroy anything
    // The size and change.object are read anew each round, as a callback can change the components
    // or end the object itself.
    for (size_t c = 0; change.object && c < change.object->components().size(); ++c) {
      Component& component = *change.object->components()[c];
      guarded(component.classInfo().name, [&] { change.seen ? component.onSeen() : component.onUnseen(); });
    }
  }
  m_changes.clear();
}

// ---- A frame

void Stage::readWindow() {
  if (m_painter) m_painter->readWindow();
}

void Stage::drawFrame() {
  m_turns.clear();
  for (Camera* camera : m_cameras) {
    const auto later = [](const Camera* a, const Ref<Camera>& b) { return a->order < b->order; };
    // upper_bound puts a camera after those of equal order, so cameras with orders 0, 5, 0 are
    // drawn first, third, second.
    m_turns.insert(std::upper_bound(m_turns.begin(), m_turns.end(), camera, later), camera);
  }
  if (!m_turns.empty()) {
    lookAround();
    noteChanges();
    tellChanges();
  }
  if (m_painter) m_painter->beginFrame();
  for (size_t i = 0; i < m_turns.size(); ++i) {
    // An empty or switched-off camera is passed over but keeps its place, so that i still matches
    // the bits given in lookAround.
    if (!m_turns[i] || !m_turns[i]->live()) continue;
    draw(*m_turns[i], bitOf(i), m_turns[i]->target.get());
    m_turns[i]->drawn.fire();
  }
  if (m_painter) {
    if (paints && !interfaceCamera()) m_painter->draw(screenTurn(), {}, m_canvases);
    m_painter->endFrame();
  }
  endCanvases();
}

void Stage::endCanvases() {
  for (const CanvasList* list : m_canvases)
    for (const CanvasList::Piece& piece : list->pieces())
      if (piece.drawable) piece.drawable->m_onCanvas = false;
  m_canvases.clear();
}

void Stage::draw(Camera& camera, uint32_t bit, Target* target) {
  const bool isStill = target && &camera == mainCamera();  // taken once, and shown in later frames that are painted
  if (!m_painter || (!paints && !isStill)) return;
  const Vec2 size = target ? Vec2{float(target->width()), float(target->height())} : camera.pixelRect().size();
  const Outline* outline = camera.object().find<Outline>();
  Painter::Turn turn{camera.look(size),
                     camera.clears,
                     camera.background,
                     target,
                     bit,
                     &camera == mainCamera(),
                     &camera == interfaceCamera(),
                     outline && outline->live()};
  if (world().getFloat("g_ImageEffects") > 0) addEffects(camera.object(), turn);
  m_painter->draw(turn, m_actors, m_canvases);
}

void Stage::drawOnce(Camera& camera, Target& target) {
  // Things may have moved since the last frame, so bounds and layers are taken afresh. Only
  // onceBit is cleared; what the frame's cameras saw stays noted.
  for (Actor& actor : m_actors) {
    actor.bounds = actor.drawable->bounds();
    actor.layer = actor.drawable->object().layer;
    actor.seenBy &= ~onceBit;
  }
  look(camera, onceBit, {float(target.width()), float(target.height())});
  draw(camera, onceBit, &target);
}

}  // namespace platform

// A troop crosses a whole field, and the ways it took are drawn into a picture.
#include "battlefield.h"
#include "harness/pictures.h"
#include "platform/ground/basics/random.h"
#include "platform/ground/basics/text.h"
#include "platform/picture/texture.h"

#include <algorithm>
#include <cmath>

using namespace platform;

namespace {

constexpr float reach = 30;     // the field is 60 x 60 units
constexpr Vec3 goal{3, 0, 17};  // on the plateau

// Drops the height, so that distances are measured on the plan, whether a unit flies, climbs or
// stands on the plateau.
Vec2 flat(Vec3 v) { return {v.x, v.z}; }

// Seen from above, far side up.
class FieldPicture {
public:
  explicit FieldPicture(Battlefield& field) {
    for (int y = 0; y < size; ++y)
      for (int x = 0; x < size; ++x) {
        // Takes the middle of the pixel. At 15 pixels a unit, x = 0 gives 0.5 / 15 - 30, about
        // -29.97.
        const float worldX = (x + 0.5f) / scale - reach, worldZ = (y + 0.5f) / scale - reach;
        const float height = field.physics.terrainHeight(worldX, worldZ);
        const bool wall =
          field.physics.ray({worldX, 20, worldZ}, {0, -1, 0}, 30, maskOf(walls) | maskOf(cliffs)).has_value();
        const auto tone = [&](float light) {
          // Higher ground is lighter. The plateau's 1.5 gives 0.86 + 0.135 = 0.995, so even 245
          // stays within a byte.
          return cut<uint8_t>(wall ? light * 0.45f : light * (0.86f + 0.09f * height));
        };
        m_image.at(x, y) = {tone(245), tone(235), tone(210), 255};
      }
  }
  void line(Vec3 from, Vec3 to, Color8 color) {
    // One and a half steps a pixel leave no gaps in the line, and the added 1 keeps the division
    // below from being by zero when both ends are the same.
    const int steps = 1 + cut<int>(distance(flat(from), flat(to)) * scale * 1.5f);
    for (int i = 0; i <= steps; ++i) dot(mix(from, to, static_cast<float>(i) / static_cast<float>(steps)), 0, color);
  }
  // A radius of 0 paints one pixel, which is how line() uses it. Pixels beyond the edge of the
  // image are dropped.
  void dot(Vec3 place, float radius, Color8 color) {
    const int pixels = cut<int>(radius * scale), x = cut<int>((place.x + reach) * scale),
              y = cut<int>((place.z + reach) * scale);
    for (int dy = -pixels; dy <= pixels; ++dy)
      for (int dx = -pixels; dx <= pixels; ++dx)
        if (dx * dx + dy * dy <= pixels * pixels && x + dx >= 0 && y + dy >= 0 && x + dx < size && y + dy < size)
          m_image.at(x + dx, y + dy) = color;
  }
  const Image& image() const { return m_image; }

private:
  static constexpr int size = 900;
  static constexpr float scale = size / (2 * reach);
  Image m_image{size, size};
};

// A plateau 1.5 high with a ramp towards the gate and cliffs all round.
void layField(Battlefield& field) {
  Ground& land = Battlefield::ground({}, {2 * reach, 2 * reach});
  // Rows go from the far side to the near one and columns from left to right, 31 of each, 2 units
  // apart over the 60 units.
  for (float z = reach; z >= -reach; z -= 2) {
    for (float x = -reach; x <= reach; x += 2) {
      const bool high = std::abs(x) <= 10 && z >= 10 && z <= 24;
      // The ramp's rows at z = 4, 6 and 8 get 0, 0.5 and 1, and the plateau goes on with 1.5 at z
      // = 10.
      const bool ramp = std::abs(x) <= 4 && z >= 4 && z < 10;
      land.heights += high ? "1.5 " : ramp ? toText((z - 4) / 4) + " " : "0 ";
    }
    land.heights += "\n";
  }
  // The ground was laid flat when it was made; only laying it again brings in the heights.
  land.lay();
  // The boxes mirror each other and leave x from -4 to 4 open, which is the width of the ramp.
  for (float side : {-1.0f, 1.0f}) {
    field.box(cliffs, {side * 11, 1, 17}, {2, 2, 18});
    field.box(cliffs, {side * 8, 1, 9}, {8, 2, 2});
    field.box(cliffs, {side * 5, 1, 7}, {2, 2, 6});
  }
  field.box(cliffs, {0, 1, 25}, {24, 2, 2});

  // The two walls end at x = -0.7 and 0.7. The thickest unit, 1 across, fits through one at a
  // time.
  field.box(walls, {-14.7f, 1, -4}, {28, 2, 0.6f});  // with a gate 1.4 wide
  field.box(walls, {14.7f, 1, -4}, {28, 2, 0.6f});
  field.box(walls, {-6, 1, 0}, {1, 2, 1});
  field.box(walls, {2, 1, 1}, {3, 2, 0.5f}).object().setRotation(fromAngles({0, 30, 0}));
}

// Has it moved about in the last two seconds without getting anywhere?
struct Traveller {
  Vec3 last, twoSecondsAgo;
  float travelled = 0;
  int restless = 0;
  // Must be called for each frame, since the way is summed from one place to the next; jostling
  // would vanish from the sum otherwise.
  void look(Vec3 place, int frame) {
    travelled += distance(flat(place), flat(last));
    last = place;
    if (frame % 90) return;
    // Both halves are needed: a unit that stands still has travelled little, and one that walks
    // has got somewhere.
    if (travelled > 1 && distance(flat(place), flat(twoSecondsAgo)) < 0.1f) ++restless;
    travelled = 0, twoSecondsAgo = place;
  }
};

TEST(Field, ATroopOf350CrossesIt) {
  Battlefield field;
  layField(field);
  field.grid(200);
  FieldPicture picture(field);

  // A fixed seed gives the same troop in each run.
  Random random(4);
  std::vector<Unit> troop;
  std::vector<Traveller> travels;
  while (troop.size() < 350) {
    // A rejected place leaves the troop's size as it is, so the next try draws a new place for the
    // same kind. Radii thus take turns strictly, and every fifth unit flies, 70 in all.
    const int kind = static_cast<int>(troop.size());
    const float radius = std::array{0.2f, 0.3f, 0.5f}[kind % 3];
    const Vec3 place{random.real(-14, 14), 0, random.real(-26, -6)};
    const auto close = [&](const Unit& unit) {
      return distance(flat(unit.place()), flat(place)) < unit.walker.radius + radius;
    };
    if (std::any_of(troop.begin(), troop.end(), close)) continue;
    const bool flies = kind % 5 == 0;
    troop.push_back(field.unit(place, radius, 2, flies ? inAir : onGround));
    if (flies) troop.back().walker.setHeightOffset(2.5f);
    troop.back().walker.moveTo(goal);
    travels.push_back({place, place});
  }

  const Color8 inks[] = {{150, 60, 40, 255}, {60, 90, 50, 255}, {40, 60, 130, 255}, {190, 150, 60, 255}};
  const auto inkOf = [&](size_t i) { return troop[i].walker.modes == inAir ? inks[3] : inks[i % 3]; };
  size_t insideWalls = 0;
  std::vector<Ref<Collider>> touched;
  const auto allArrived = [&] {
    return std::all_of(troop.begin(), troop.end(), [](const Unit& unit) { return unit.arrived(); });
  };
  // Ends early once everybody has arrived; otherwise the limit of 2700 frames ends it and the
  // checks below fail.
  for (int frame = 1; frame <= 60 * 45 && !allArrived(); ++frame) {
    std::vector<Vec3> before;
    for (const Unit& unit : troop) before.push_back(unit.place());
    field.frames(1);
    for (size_t i = 0; i < troop.size(); ++i) {
      const Unit& unit = troop[i];
      // Those who stand weigh three times as much, so walkers that bump into them give way more
      // than they do.
      unit.body.mass = unit.walker.stopped() ? 3 : 1;
      travels[i].look(unit.place(), frame);
      // Draws 50 of the 350 ways. Seven shares no factor with 3 or 5, so each radius and the
      // flyers turn up among them.
      if (i % 7 == 0) picture.line(before[i], unit.place(), inkOf(i));
      if (unit.walker.modes == inAir || frame % 9) continue;
      // inSphere adds to the list, so old finds would be counted again.
      touched.clear();
      // Walls and cliffs reach from 0 to 2, so height 1 is their middle, also for a unit on the
      // plateau. The 0.05 taken off the radius lets a unit lean on a wall.
      const Vec3 middle{unit.place().x, 1, unit.place().z};
      field.physics.inSphere(middle, unit.walker.radius - 0.05f, maskOf(walls) | maskOf(cliffs), touched);
      insideWalls += touched.size();
    }
  }
  for (size_t i = 0; i < troop.size(); ++i) picture.dot(troop[i].place(), troop[i].walker.radius, inkOf(i));
  keepPicture("troop_ways", picture.image());

  EXPECT_EQ(insideWalls, 0u);
  int restless = 0;
  for (size_t i = 0; i < troop.size(); ++i) {
    EXPECT_TRUE(troop[i].arrived());
    // So many cannot stand on one spot; they gather round the goal.
    EXPECT_LT(distance(flat(troop[i].place()), flat(goal)), 13);
    restless += travels[i].restless;
  }
  EXPECT_LE(restless, 5) << "in such a crowd a few jostle for a moment";
}

}  // namespace

// Rays, contacts and moving bodies: single<Physics>().
//
// Questions are answered for the places where objects stand at the moment of the call. Contacts begin only in the
// physics phase of a frame, never inside a question or a move, and reach both objects as contactBegan().
// The game says once per run which layers meet.
#pragma once

#include "platform/battlefield/collider.h"
#include "platform/ground/objects/scene_object.h"
#include "platform/ground/system/singles.h"

#include <memory>
#include <optional>
#include <vector>

namespace platform {

struct Hit {
  Vec3 point;
  float distance = 0;
  Ref<SceneObject> object;
  Ref<Collider> collider;
};

// What happens to the objects of a moving layer. Masks are 1 << layer; pairs that are not named never meet.
struct LayerRule {
  int layer = 0;
  uint32_t contactsWith = 0;
  uint32_t stoppedBy = 0;
  bool keptApart = false;  // solid colliders of this layer make room for each other
};

class Physics {
public:
  static constexpr float step = 0.02f;  // bodies move in equal parts of a frame, at most this long

  // All colliders of a terrain layer together are the ground that bodies stand on.
  void setRules(uint32_t terrainLayers, const std::vector<LayerRule>& moving);

  std::optional<Hit> ray(Vec3 from, Vec3 direction, float length, uint32_t mask);  // the nearest; none from inside
  std::vector<Hit> rayAll(Vec3 from, Vec3 direction, float length, uint32_t mask);
  std::optional<float> sweep(Vec3 from, float radius, Vec3 direction, float length, uint32_t mask);
  void inSphere(Vec3 centre, float radius, uint32_t mask, std::vector<Ref<Collider>>& out);  // adds to out

  float terrainHeight(float x, float z);  // of the highest terrain there; 0 where there is none

  void advance(float seconds);                      // the physics phase, by the run
  const std::vector<Collider*>& colliders() const;  // the live ones, in the order in which they became so
  bool keepsApart(int layer) const;

  Physics();
  ~Physics();

private:
  friend class Collider;
  friend class Body;
  friend class Ground;
  struct State;
  std::unique_ptr<State> m_state;
};

}  // namespace platform

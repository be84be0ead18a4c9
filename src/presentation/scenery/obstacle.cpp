/*
 * Hangs a box collider under an owner, switched off until layer, place and shape are set. The size
 * comes in whole and is halved for the collider, so 2 becomes 1.
 */
#include "presentation/scenery/obstacle.h"

#include "platform/battlefield/collider.h"
#include "platform/ground/objects/scene_object.h"

using namespace platform;

SceneObject& AddBoxObstacle(SceneObject& kOwner, RD_Helper::SceneLayer eLayer, bool bSolid, Vec3 kMiddle, Vec3 kSize) {
  SceneObject& kObstacle = makeObject("Obstacle", &kOwner);
  kObstacle.switchTo(false);  // until its shape is set
  kObstacle.layer = eLayer;
  kObstacle.setPosition(kMiddle);
  Collider& kBox = kObstacle.add<Collider>();
  kBox.shape = ColliderShape::Box;
  kBox.trigger = !bSolid;
  kBox.halfSize = kSize * 0.5f;
  kObstacle.switchTo(true);
  return kObstacle;
}

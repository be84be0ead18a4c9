/*
 * Lends the world manager's camera to the picture switched on last. Switching on makes a target of
 * the picture's size at first use and keeps it afterwards, points the camera at it and shows its
 * texture; without a world or camera, nothing happens.
 */
#include "ui/framework/widgets/model_picture.h"

#include "maps/world/world_manager.h"
#include "platform/ground/description/class_registration.h"
#include "platform/picture/camera.h"

using namespace platform;

PLATFORM_CLASS(UI_ModelPicture)

namespace {

Camera* ModelCamera() {
  const LC_WorldManager* kWorld = LC_WorldManager::Instance();
  return kWorld ? kWorld->m_kRTCamera.get() : nullptr;
}

}  // namespace

void UI_ModelPicture::switchedOn() {
  Camera* kCamera = ModelCamera();
  if (!kCamera) return;
  const Rect kArea = area();
  if (!m_kTarget) m_kTarget = std::make_shared<Target>(cut<int>(kArea.width), cut<int>(kArea.height), 24);
  kCamera->target = m_kTarget;
  kCamera->enable(true);
  texture = m_kTarget->texture();
}

void UI_ModelPicture::switchedOff() {
  Camera* kCamera = ModelCamera();
  // A picture switched on later has put its own target here, so this one must leave the camera
  // running.
  if (!kCamera || kCamera->target != m_kTarget) return;
  kCamera->enable(false);
  kCamera->target = nullptr;
}

/*
 * Finds scene objects downwards by name, spells out their path upwards, and places widget
 * rectangles in the world or on the screen. Both rectangle functions share OwnRectAt and differ
 * only in the position they hand it.
 */
#include "core/helpers/scene_search.h"
#include "maps/world/world_manager.h"
#include "platform/picture/camera.h"
#include "platform/widgets/widget_rect.h"

using platform::SceneObject;

SceneObject* UT_Helper::FindChildRecursive(const SceneObject& kRoot, std::string_view kChildName) {
  // The root itself is not compared, only what hangs below it.
  for (SceneObject* child : kRoot.children())
    if (child->name == kChildName) return child;
  // One child's whole branch is searched before the next child's, so a deep match in the first
  // branch beats a shallower one in the second.
  for (SceneObject* child : kRoot.children())
    if (SceneObject* found = FindChildRecursive(*child, kChildName)) return found;
  return nullptr;
}

std::string UT_Helper::GetTransformFullPath(const SceneObject& kObject) {
  return kObject.parent() ? GetTransformFullPath(*kObject.parent()) + "/" + kObject.name : kObject.name;
}

namespace {

platform::Rect OwnRectAt(const platform::WidgetRect& kWidget, platform::Vec3 kPlace) {
  const platform::Rect kOwn = kWidget.rect();
  return {kOwn.x + kPlace.x, kOwn.y + kPlace.y, kOwn.width, kOwn.height};
}

}  // namespace

platform::Rect UT_Extension::GetWorldRect(const platform::WidgetRect& kRectTransform) {
  return OwnRectAt(kRectTransform, kRectTransform.object().worldPosition());
}

platform::Rect UT_Extension::GetScreenRect(const platform::WidgetRect& kRectTransform) {
  const LC_WorldManager* kWorld = LC_WorldManager::Instance();
  if (!kWorld || !kWorld->m_kUICamera) return GetWorldRect(kRectTransform);
  // Only the position goes through the camera; width and height stay in the widget's own units.
  return OwnRectAt(kRectTransform, kWorld->m_kUICamera->toScreen(kRectTransform.object().worldPosition()));
}

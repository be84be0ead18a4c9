#include "platform/picture/drawable.h"

#include "platform/ground/description/class_registration.h"
#include "platform/ground/objects/scene_object.h"
#include "platform/ground/system/singles.h"
#include "platform/picture/camera.h"
#include "platform/picture/camera_axes.h"
#include "platform/picture/stage.h"

#include <algorithm>
#include <cmath>

namespace platform {

PLATFORM_CLASS(Drawable)
PLATFORM_CLASS(MeshDrawable)
PLATFORM_CLASS(Card)
PLATFORM_CLASS(PaperFigure)
PLATFORM_CLASS(BoundsDrawable)

void Drawable::switchedOn() { single<Stage>().enter(*this); }
void Drawable::switchedOff() { single<Stage>().leave(*this); }
bool Drawable::seen() const { return single<Stage>().sees(*this); }

MaterialRef Drawable::ownMaterial(int slot) {
  if (slot < 0 || slot >= static_cast<int>(materials.size()) || !materials[slot]) return nullptr;
  if (m_own.size() < materials.size()) m_own.resize(materials.size());
  if (m_own[slot] != materials[slot]) m_own[slot] = materials[slot] = materials[slot]->copy();
  return m_own[slot];
}

Box boundsOf(const Box& inObject, const Mat4& place) {
  const Vec3 centre = place.point((inObject.low + inObject.high) * 0.5f), half = (inObject.high - inObject.low) * 0.5f;
  const float* m = place.m;
  const Vec3 reach{std::abs(m[0]) * half.x + std::abs(m[4]) * half.y + std::abs(m[8]) * half.z,
                   std::abs(m[1]) * half.x + std::abs(m[5]) * half.y + std::abs(m[9]) * half.z,
                   std::abs(m[2]) * half.x + std::abs(m[6]) * half.y + std::abs(m[10]) * half.z};
  return {centre - reach, centre + reach};
}

// ---- Meshes

Box MeshDrawable::bounds() const { return boundsOf(mesh ? mesh->bounds() : Box{}, object().worldMatrix()); }
void MeshDrawable::draw(Brush& brush, const Material&) const {
  if (mesh) brush.mesh(*mesh, object().worldMatrix());
}

// ---- Cards

void Card::created() {
  if (materials.empty()) materials.push_back(standardMaterial("Figure"));
}

Rect Card::area() const {
  Vec2 extent = size;
  if (extent == Vec2{})
    extent = {sprite && sprite->pixels.height > 0 ? sprite->pixels.width / sprite->pixels.height : 1, 1};
  return {-pivot.x * extent.x, -pivot.y * extent.y, extent.x, extent.y};
}

Box Card::bounds() const {
  const Rect r = area();
  return boundsOf({{r.x, r.y, 0}, {r.x + r.width, r.y + r.height, 0}}, object().worldMatrix());
}

void Card::draw(Brush& brush, const Material&) const {
  const Rect r = area();
  Rect t{0, 0, 1, 1};
  if (sprite) {
    brush.use(sprite->texture);
    t = sprite->onTexture();
  }
  if (mirrored) t = {t.x + t.width, t.y, -t.width, t.height};
  const Mat4& place = object().worldMatrix();
  fillQuad(brush.quads(1).data(), place.point({r.x, r.y, 0}), place.direction({r.width, 0, 0}),
           place.direction({0, r.height, 0}), t, toColor8(color));
}

void PaperFigure::lateFrame() {
  const CameraAxes* camera = mainCameraAxes();
  if (!camera || !camera->heading) return;
  object().setWorldRotation(*camera->heading);
  if (!mirrors || !object().parent()) return;
  const float heading = dot(object().parent()->forwardAxis(), camera->right);
  const Vec3 scale = object().scale();
  const float across = std::abs(scale.x);
  // Straight ahead or back it stays as it is, so that it does not flutter.
  if (heading < -0.1f && scale.x > 0) object().setScale({-across, scale.y, scale.z});
  if (heading > 0.1f && scale.x < 0) object().setScale({across, scale.y, scale.z});
}

// ---- Bounds

Box BoundsDrawable::bounds() const {
  const Vec3 half = extent * 0.5f;
  return boundsOf({centre - half, centre + half}, object().worldMatrix());
}

}  // namespace platform

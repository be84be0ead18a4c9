/*
 * Keeps two maps by name, one of vectors and one of textures. Floats and colours pass through the
 * Vec4 overload, so a value may be written as one kind and read as another: 0.5 written as a float
 * reads as the colour (0.5, 0, 0, 0). Suns put themselves into a shared list while they are
 * switched on.
 */
#include "platform/picture/world.h"

#include "platform/ground/description/class_registration.h"
#include "platform/ground/system/run.h"

namespace platform {

PLATFORM_CLASS(Sun)
PLATFORM_ENUM(SunShadows)
PLATFORM_ENUM(ShadowResolution)

World& world() { return single<World>(); }

void World::set(std::string_view name, Vec4 value) {
  // The view itself is looked up, so a std::string is built only at a name's first writing.
  if (const auto present = m_values.find(name); present != m_values.end()) present->second = value;
  else m_values.emplace(name, value);
}
void World::set(std::string_view name, float value) { set(name, Vec4{value, 0, 0, 0}); }
void World::set(std::string_view name, Color value) { set(name, Vec4{value.r, value.g, value.b, value.a}); }
void World::set(std::string_view name, TextureRef texture) {
  if (const auto present = m_textures.find(name); present != m_textures.end()) present->second = std::move(texture);
  else m_textures.emplace(name, std::move(texture));
}

bool World::has(std::string_view name) const { return m_values.find(name) != m_values.end(); }

Vec4 World::getVec4(std::string_view name) const {
  const auto present = m_values.find(name);
  return present == m_values.end() ? Vec4{} : present->second;
}
float World::getFloat(std::string_view name) const { return getVec4(name).x; }
Color World::getColor(std::string_view name) const {
  const Vec4 v = getVec4(name);
  return {v.x, v.y, v.z, v.w};
}
TextureRef World::getTexture(std::string_view name) const {
  const auto present = m_textures.find(name);
  // A null reference that was stored reads as white too.
  return present == m_textures.end() || !present->second ? Texture::white() : present->second;
}

void Sun::switchedOn() { single<Suns>().push_back(this); }
// The others keep their order, so when the first sun goes, the one switched on next after it takes
// its place.
void Sun::switchedOff() { std::erase(single<Suns>(), this); }

}  // namespace platform

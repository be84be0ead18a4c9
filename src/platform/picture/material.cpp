#include "platform/picture/material.h"

#include "platform/ground/description/class_registration.h"
#include "platform/ground/description/description.h"
#include "platform/ground/system/log.h"
#include "platform/ground/system/run.h"
#include "platform/picture/authored.h"
#include "platform/picture/shader.h"

#include <algorithm>
#include <atomic>
#include <charconv>

namespace platform {

PLATFORM_RESOURCE(Material)

namespace {

constexpr Vec4 white{1, 1, 1, 1}, black{0, 0, 0, 0};
constexpr Shader::Property effectValues[] = {{"_DiffuseColor", white}, {"_UVSpeed", {0, 0, 1, 1}}};
constexpr Shader::Property figureValues[] = {{"_TintColor", white}, {"_AdditionColor", black}};
constexpr Shader::Property areaValues[] = {{"_Color", white}, {"_GreyColor", black}};
constexpr Shader::Property plainValues[] = {{"_Color", white}};
constexpr Shader::Property shineValues[] = {{"_ShineWidth", {0.2f}},
                                            {"_ShineRoughness", {0.5f}},
                                            {"_ShineLocation", {}}};
constexpr Shader::Property dissolveValues[] = {{"_DissolveAmount", {}}};

constexpr Shader shaders[] = {
  {"Effect", Surface::Plain, Blend::Alpha, false, effectValues},
  {"EffectScroll", Surface::Plain, Blend::Alpha, true, effectValues},
  {"Figure", Surface::Figure, Blend::Alpha, false, figureValues},
  {"Area", Surface::Area, Blend::Alpha, false, areaValues},
  {"Terrain", Surface::Terrain, Blend::Solid, false, {}},
  {"Plain", Surface::Plain, Blend::Alpha, false, plainValues},
  {"C3/UI_TextShine", Surface::Shine, Blend::Alpha, false, shineValues},
  {"Dissolve", Surface::Dissolve, Blend::Alpha, false, dissolveValues},
};

constexpr std::string_view mainTexture = "_MainTex";

struct LastMaterialId {
  int value = 0;
};
struct StandardMaterials {
  MaterialRef materials[std::size(shaders)];
};
std::atomic<int> livingMaterials{0};  // also counts those on the loader thread

}  // namespace

const Shader* findShader(std::string_view name) {
  const auto found =
    std::find_if(std::begin(shaders), std::end(shaders), [&](const Shader& s) { return s.name == name; });
  return found == std::end(shaders) ? nullptr : found;
}
bool shaderExists(std::string_view name) { return findShader(name) != nullptr; }

MaterialRef Material::make(std::string_view name) {
  if (const Shader* shader = findShader(name)) return std::make_shared<Material>(*shader);
  logMessage(LogKind::error, "There is no shader \"" + std::string(name) + "\"");
  return nullptr;
}

Material::Material(const Shader& shader) : blend(shader.blend), m_shader(&shader) {
  for (size_t i = 0; i < shader.properties.size(); ++i) m_values[i] = shader.properties[i].initial;
  ++livingMaterials;
}
Material::~Material() { --livingMaterials; }
int Material::living() { return livingMaterials; }

MaterialRef Material::copy() const {
  auto copy = std::make_shared<Material>(*m_shader);
  copy->name = name;
  copy->takeValues(*this);
  return copy;
}

void Material::takeValues(const Material& other) {
  blend = other.blend;
  onTop = other.onTop;
  m_repeats = other.m_repeats;
  m_texture = other.m_texture;
  std::copy(std::begin(other.m_values), std::end(other.m_values), m_values);
}

int Material::id() const {
  if (!m_id) m_id = ++single<LastMaterialId>().value;
  return m_id;
}

const Vec4* Material::find(std::string_view property) const {
  const auto properties = m_shader->properties;
  for (size_t i = 0; i < properties.size(); ++i)
    if (properties[i].name == property) return &m_values[i];
  return nullptr;
}
Vec4* Material::find(std::string_view property) { return const_cast<Vec4*>(std::as_const(*this).find(property)); }

bool Material::has(std::string_view property) const { return property == mainTexture || find(property); }

void Material::set(std::string_view property, Vec4 value) {
  if (Vec4* present = find(property)) *present = value;
}
void Material::set(std::string_view property, float value) { set(property, Vec4{value, 0, 0, 0}); }
void Material::set(std::string_view property, Color value) { set(property, Vec4{value.r, value.g, value.b, value.a}); }
void Material::set(std::string_view property, TextureRef value) {
  if (property == mainTexture) m_texture = std::move(value);
}

Vec4 Material::getVec4(std::string_view property) const {
  const Vec4* present = find(property);
  return present ? *present : Vec4{};
}
float Material::getFloat(std::string_view property) const { return getVec4(property).x; }
Color Material::getColor(std::string_view property) const {
  const Vec4 v = getVec4(property);
  return {v.x, v.y, v.z, v.w};
}
TextureRef Material::getTexture(std::string_view property) const {
  return property == mainTexture ? m_texture : nullptr;
}

const MaterialRef& standardMaterial(std::string_view name) {
  const Shader& shader = *findShader(name);
  MaterialRef& material = single<StandardMaterials>().materials[&shader - shaders];
  if (!material) material = std::make_shared<Material>(shader);
  return material;
}

MaterialRef ResourceKind<Material>::read(const std::string& path, std::span<const uint8_t> bytes) {
  const Authored file(path, bytes, "material");
  const Shader* shader = findShader(file.text("shader"));
  if (!shader) {
    file.complain("There is no shader \"" + std::string(file.text("shader")) + "\"");
    return nullptr;
  }
  auto material = std::make_shared<Material>(*shader);
  material->name = file.name();
  material->m_texturePath = file.text("texture");
  if (!material->m_texturePath.empty()) material->m_textureAhead = readAhead<Texture>(material->m_texturePath);
  material->m_repeats = file.flag("repeat");
  material->onTop = file.flag("onTop");
  if (file.has("blend")) {
    const auto blend = enumValue<Blend>(file.text("blend"));
    if (!blend) file.complain("A material blends Solid, Alpha or Additive");
    material->blend = blend.value_or(shader->blend);
  }
  for (const Shader::Property& property : shader->properties)
    if (file.has(property.name)) material->set(property.name, file.vec4(property.name, property.initial));
  file.complainAboutUnread();
  return material;
}

void ResourceKind<Material>::finish(Material& material) {
  if (material.m_texturePath.empty()) return;
  material.m_texture = load<Texture>(material.m_texturePath);
  material.m_textureAhead = nullptr;
  if (!material.m_texture)
    logMessage(LogKind::error, "Material " + material.name + ": there is no texture " + material.m_texturePath);
}

}  // namespace platform

PLATFORM_RESOURCE(platform::Material)

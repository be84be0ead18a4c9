// How a surface looks: a shader and its values. Materials are shared; a changed value shows wherever one is used.
// A copy that nobody holds any more frees itself.
//
// Shaders: "Effect", "EffectScroll", "Figure", "Area", "Terrain", "Plain", "C3/UI_TextShine". All have "_MainTex".
#pragma once

#include "platform/ground/basics/mathematics.h"
#include "platform/ground/system/resources.h"
#include "platform/picture/texture.h"

#include <string>
#include <string_view>
#include <vector>

namespace platform {

class Material;
using MaterialRef = std::shared_ptr<Material>;
enum class Blend { Solid, Alpha, Additive };  // Solid: opaque, drawn first, with depth
BOOST_DESCRIBE_ENUM(Blend, Solid, Alpha, Additive)
struct Shader;

bool shaderExists(std::string_view name);

class Material {
public:
  static MaterialRef make(std::string_view shader);  // an unknown shader: an error and none
  MaterialRef copy() const;                          // same name, shader and values, a new id
  void takeValues(const Material&);                  // all but its name; both have the same shader
  int id() const;                                    // never given out again in a run

  std::string name;
  Blend blend = Blend::Alpha;
  bool onTop = false;  // drawn over what stands before it

  // An unknown property: has() is false, writing does nothing, reading gives 0 or none.
  bool has(std::string_view property) const;
  void set(std::string_view property, float);
  void set(std::string_view property, Color);
  void set(std::string_view property, Vec4);
  void set(std::string_view property, TextureRef);
  float getFloat(std::string_view property) const;
  Color getColor(std::string_view property) const;
  Vec4 getVec4(std::string_view property) const;
  TextureRef getTexture(std::string_view property) const;

  const TextureRef& texture() const { return m_texture; }  // "_MainTex"
  void setTexture(TextureRef texture) { m_texture = std::move(texture); }
  bool repeats() const { return m_repeats; }
  void setRepeat(bool repeats) { m_repeats = repeats; }  // outside 0..1 the texture repeats, else its edge goes on
  const Shader& shader() const { return *m_shader; }
  Vec4 value(int index) const { return m_values[index]; }  // in the order of the shader's properties

  explicit Material(const Shader&);
  ~Material();
  Material(const Material&) = delete;
  static int living();  // how many there are: copies must not add up
private:
  friend struct ResourceKind<Material>;
  const Vec4* find(std::string_view property) const;
  Vec4* find(std::string_view property);
  const Shader* m_shader;
  mutable int m_id = 0;
  Vec4 m_values[4];
  TextureRef m_texture;
  std::string m_texturePath;             // authored; loaded on the main thread
  std::shared_ptr<void> m_textureAhead;  // until finish()
  bool m_repeats = false;
};

const MaterialRef& standardMaterial(std::string_view shader);  // this run's one with the initial values

// <material name="Flame" shader="Effect" blend="Additive" texture="Data/Textures/Flame" repeat="true" _DiffuseColor="1
// 0.6 0 1"/>
template<> struct ResourceKind<Material> {
  static constexpr std::string_view endings[] = {".xml"};
  static MaterialRef read(const std::string& path, std::span<const uint8_t> bytes);
  static void finish(Material&);
};

}  // namespace platform

// The programs that run on the picture device.
#pragma once

#include "platform/picture/gl_resources.h"
#include "platform/picture/shader.h"

namespace platform {

// What all programs know of the picture being drawn; laid out as the device reads it.
struct SceneValues {
  Mat4 toClip, toShadow;
  Color ambient, sun;
  Vec4 towardsSun;  // w: 1 while it casts shadows
  Color figureLight, terrainLight, fog;
  Vec4 fogRange;  // x: the height without fog, y: 1 / thickness, 0 for none; z: the density as a power of 2
  Vec4 veil;      // of the fog of war: x, z of its corner; 1 / width, 1 / depth
};

// The surfaces first, effects on the whole picture last.
enum class Program { Plain, Figure, Terrain, Area, Shine, Dissolve, ShadedTerrain, ShadowCaster, Glow, Finish };
constexpr int programCount = 10;

class GlProgram {
public:
  GlProgram(const GlContextToken&, Program);
  void use() const { glUseProgram(m_name); }
  void setPlace(const Mat4& place) const { glUniformMatrix4fv(m_place, 1, GL_FALSE, place.m); }
  void setTint(Vec4 v) const { glUniform4f(m_tint, v.x, v.y, v.z, v.w); }
  void setAddition(Vec4 v) const { glUniform4f(m_addition, v.x, v.y, v.z, v.w); }
  void setTextureMove(Vec4 v) const { glUniform4f(m_textureMove, v.x, v.y, v.z, v.w); }
  void setShine(Vec4 v) const { glUniform4f(m_shine, v.x, v.y, v.z, v.w); }

private:
  GlName m_name;
  GLint m_place, m_tint, m_addition, m_textureMove, m_shine;
};

constexpr int pictureUnit = 0, shadowUnit = 1, veilUnit = 2, lookupUnit = 3;  // texture units
constexpr int sceneBlock = 0;

}  // namespace platform

// Light and named values that all shaders of the world read. They stay until written again, also across scenes.
#pragma once

#include "platform/ground/basics/mathematics.h"
#include "platform/ground/objects/component.h"
#include "platform/picture/texture.h"

#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace platform {

class World {
public:
  Color ambient{0.4f, 0.4f, 0.4f, 1};
  float shadowDistance = 50;  // from the camera

  // A name never written reads 0, or white for a texture.
  void set(std::string_view name, float);
  void set(std::string_view name, Color);
  void set(std::string_view name, Vec4);
  void set(std::string_view name, TextureRef);
  bool has(std::string_view name) const;  // was a value written
  float getFloat(std::string_view name) const;
  Color getColor(std::string_view name) const;
  Vec4 getVec4(std::string_view name) const;
  TextureRef getTexture(std::string_view name) const;

private:
  std::map<std::string, Vec4, std::less<>> m_values;
  std::map<std::string, TextureRef, std::less<>> m_textures;
};
World& world();

enum class SunShadows { None, Hard };
enum class ShadowResolution { Medium, High, VeryHigh };  // maps of 1024, 2048, 4096
BOOST_DESCRIBE_ENUM(SunShadows, None, Hard)
BOOST_DESCRIBE_ENUM(ShadowResolution, Medium, High, VeryHigh)

// Shines along its object's forward axis. The first live one counts.
class Sun : public Component {
public:
  Color color;
  SunShadows shadows = SunShadows::None;
  ShadowResolution resolution = ShadowResolution::Medium;
  void switchedOn() override;
  void switchedOff() override;
  BOOST_DESCRIBE_CLASS(Sun, (Component), (color, shadows, resolution), (), ())
};

using Suns = std::vector<Sun*>;  // all live ones

}  // namespace platform

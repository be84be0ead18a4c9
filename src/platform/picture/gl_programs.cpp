#include "platform/picture/gl_programs.h"

#include <stdexcept>
#include <string>

namespace platform {

namespace {

constexpr const char* sceneText = R"(#version 300 es
precision highp float;
precision highp sampler2DShadow;
layout(std140) uniform Scene {
  mat4 toClip, toShadow;
  vec4 ambient, sun, towardsSun, figureLight, terrainLight, fog, fogRange, veil;
};
)";

constexpr const char* cornerText = R"(
uniform mat4 place;
uniform vec4 tint, addition, textureMove;
layout(location = 0) in vec3 position;
layout(location = 1) in vec2 texturePoint;
layout(location = 2) in vec4 cornerColor;
layout(location = 3) in vec4 cornerAdded;
layout(location = 4) in vec4 normal;
out vec2 at;
out vec4 color, added;
out vec3 world;
out vec4 light;
#ifdef TERRAIN
out vec3 shadowAt;
out vec2 veilAt;
#endif
void main() {
  vec4 here = place * vec4(position, 1);
  world = here.xyz;
  at = texturePoint * textureMove.zw + textureMove.xy;
  color = cornerColor * tint;
  added = cornerAdded + addition;
#ifdef SHADOW
  gl_Position = toShadow * here;
#else
  gl_Position = toClip * here;
#endif
#ifdef TERRAIN
  vec3 up = normalize(mat3(place) * normal.xyz);
  light = vec4(sun.rgb * max(dot(up, towardsSun.xyz), 0.0), 1);
  shadowAt = (toShadow * here).xyz * 0.5 + 0.5;
  veilAt = (world.xz - veil.xy) * veil.zw;
#endif
}
)";

constexpr const char* pixelText = R"(
uniform sampler2D picture;
uniform vec4 shine;
in vec2 at;
in vec4 color, added;
in vec3 world;
in vec4 light;
out vec4 shown;
#ifdef TERRAIN
uniform sampler2DShadow shadowMap;
uniform sampler2D veilMap;
in vec3 shadowAt;
in vec2 veilAt;
#endif

vec3 fogged(vec3 c) {
  return mix(c, fog.rgb, clamp((fogRange.x - world.y) * fogRange.y, 0.0, 1.0));
}

#ifdef FIGURE
// A foe is cut out of dark red paper: light places redden a little, its edge wholly, and the inks stay. The edge is
// where the picture, drawn a quarter as large, no longer covers all.
vec3 onRedPaper(vec3 ink) {
  float light = min(ink.r, min(ink.g, ink.b));
  float inside = smoothstep(0.78, 0.97, texture(picture, at, 2.0 + fogRange.z).a);
  return mix(vec3(0.36, 0.02, 0.04), ink * mix(vec3(1), vec3(1.0, 0.78, 0.66), light * light), inside);
}
#endif

void main() {
#ifdef FIGURE
  // From where the player looks, a unit lies halfway between two smaller copies of its picture. Where the nearest one
  // is taken, it would turn soft and crisp in turn while it breathes.
  vec4 c = texture(picture, at, -0.6);
#else
  vec4 c = texture(picture, at);
#endif
#if defined(SHADOW)
  if (c.a * color.a < 0.5) discard;
  shown = vec4(1);
#elif defined(FIGURE)
  c.a *= color.a;
  if (c.a < 0.04) discard;
  c.rgb *= color.rgb;
  c.rgb = mix(c.rgb, onRedPaper(c.rgb), added.a);
  shown = vec4(fogged(c.rgb * figureLight.rgb + added.rgb), c.a);
#elif defined(TERRAIN)
  c *= color;
  if (c.a < 0.04) discard;
#ifdef SHADED
  float lit = texture(shadowMap, shadowAt - vec3(0, 0, 0.0002));
#else
  float lit = 1.0;
#endif
  vec3 lighted = c.rgb * (ambient.rgb + light.rgb * lit) * terrainLight.rgb * texture(veilMap, veilAt).g;
  shown = vec4(fogged(lighted + added.rgb), c.a);
#elif defined(AREA)
  c.a *= color.a;
  if (c.a < 0.04) discard;
  float grey = dot(c.rgb, vec3(0.299, 0.587, 0.114));
  shown = vec4(fogged((c.rgb * color.rgb + grey * added.rgb) * figureLight.rgb), c.a);
#elif defined(SHINE)
  float band = abs(added.r - shine.z) / max(shine.x * 0.5, 0.001);
  float glow = smoothstep(1.0, clamp(1.0 - shine.y, 0.0, 0.99), band);
  c *= color;
  // Dark letters stand on a light ground, where white would eat them: they turn golden.
  vec3 light = mix(vec3(0.84, 0.66, 0.24), vec3(1.0, 0.98, 0.86), smoothstep(0.6, 0.8, max(c.r, max(c.g, c.b))));
  shown = vec4(mix(c.rgb, light, glow), c.a);
#elif defined(DISSOLVE)
  float crumb = fract(sin(dot(floor(world.xy / 3.0), vec2(12.9898, 78.233))) * 43758.5453);
  if (crumb < shine.x) discard;
  shown = c * color;
#else
  shown = c * color + vec4(added.rgb, 0) * c.a;
#endif
}
)";

constexpr const char* effectCornerText = R"(
out vec2 at;
void main() {
  at = vec2(gl_VertexID & 1, gl_VertexID >> 1) * 2.0;
  gl_Position = vec4(at * 2.0 - 1.0, 0, 1);
}
)";

// The values of the glow: threshold, the size of a pixel. Of the finish: intensity, the steps of the lookup (0: none).
constexpr const char* effectPixelText = R"(
uniform sampler2D picture, veilMap, lookup;
uniform vec4 shine;
in vec2 at;
out vec4 shown;

vec3 graded(vec3 c, float steps) {
  vec3 cell = clamp(c, 0.0, 1.0) * (steps - 1.0);
  vec2 low = vec2((floor(cell.b) * steps + cell.r + 0.5) / (steps * steps), (cell.g + 0.5) / steps);
  return mix(textureLod(lookup, low, 0.0).rgb, textureLod(lookup, low + vec2(1.0 / steps, 0), 0.0).rgb, fract(cell.b));
}

void main() {
#ifdef GLOW
  vec3 sum = vec3(0);
  for (int i = 0; i < 24; ++i) {  // along a spiral, closer together in its middle
    vec2 away = vec2(cos(float(i) * 2.4), sin(float(i) * 2.4)) * float(i) * 0.2;
    sum += max(texture(picture, at + away * shine.yz).rgb - shine.x, 0.0);
  }
  shown = vec4(sum / 24.0, 1);
#else
  vec4 c = texture(picture, at);
  c.rgb += texture(veilMap, at).rgb * shine.x;
  shown = vec4(shine.y > 0.0 ? graded(c.rgb, shine.y) : c.rgb, c.a);
#endif
}
)";

constexpr const char* switches[programCount] = {"",
                                                "#define FIGURE\n",
                                                "#define TERRAIN\n",
                                                "#define AREA\n",
                                                "#define SHINE\n",
                                                "#define DISSOLVE\n",
                                                "#define TERRAIN\n#define SHADED\n",
                                                "#define SHADOW\n",
                                                "#define GLOW\n",
                                                ""};

void attach(GLuint program, GLenum kind, const char* chosen, const char* text) {
  const GLuint shader = glCreateShader(kind);
  const char* const texts[] = {sceneText, chosen, text};
  glShaderSource(shader, 3, texts, nullptr);
  glCompileShader(shader);
  GLint works = 0;
  glGetShaderiv(shader, GL_COMPILE_STATUS, &works);
  if (!works) {
    char log[1000] = "";
    glGetShaderInfoLog(shader, sizeof log, nullptr, log);
    glDeleteShader(shader);
    throw std::runtime_error(std::string("The picture device refuses a shader: ") + log);
  }
  glAttachShader(program, shader);
  glDeleteShader(shader);  // lives on with the program
}

}  // namespace

GlProgram::GlProgram(const GlContextToken& context, Program program) : m_name(GlName::program, context) {
  const char* chosen = switches[static_cast<int>(program)];
  const bool isEffect = program >= Program::Glow;
  attach(m_name, GL_VERTEX_SHADER, chosen, isEffect ? effectCornerText : cornerText);
  attach(m_name, GL_FRAGMENT_SHADER, chosen, isEffect ? effectPixelText : pixelText);
  glLinkProgram(m_name);
  GLint works = 0;
  glGetProgramiv(m_name, GL_LINK_STATUS, &works);
  if (!works) throw std::runtime_error("The picture device refuses a program");
  const auto place = [&](const char* name) { return glGetUniformLocation(m_name, name); };
  m_place = place("place");
  m_tint = place("tint");
  m_addition = place("addition");
  m_textureMove = place("textureMove");
  m_shine = place("shine");
  glUniformBlockBinding(m_name, glGetUniformBlockIndex(m_name, "Scene"), sceneBlock);
  use();
  glUniform1i(place("picture"), pictureUnit);
  glUniform1i(place("shadowMap"), shadowUnit);
  glUniform1i(place("veilMap"), veilUnit);
  glUniform1i(place("lookup"), lookupUnit);
}

}  // namespace platform

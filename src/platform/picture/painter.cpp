/*
 * Draws frames with OpenGL into a surface of their own, which is stretched onto the window at the
 * end. A frame runs from beginFrame() through one draw() for each turn to endFrame(). In a draw,
 * the shadow map comes first, then the scene values are sent, the strokes composed and drawn, and
 * effects laid over the finished picture. The passes share m_scene, m_strokes and m_density, so
 * each fills them anew before drawing. They also share the context's state: whoever changes the
 * vertex array or the active texture unit puts it back.
 */
#include "platform/picture/painter.h"

#include "platform/ground/system/singles.h"
#include "platform/picture/display.h"
#include "platform/picture/gl_programs.h"
#include "platform/picture/strokes.h"
#include "platform/picture/window.h"
#include "platform/picture/world.h"

#include <algorithm>
#include <cmath>

namespace platform {

namespace {

// Two bits that index m_samplers: 1 repeats, 2 takes exact pixels, 3 does both. bindPicture()
// joins them with a bitwise or.
enum Sampling { Clamped, Repeated, Exactly, RepeatedExactly };

// Where there is no graphics card, a driver draws that says so in its name.
bool processorDraws() {
  // glGetString() gives null without a current context, so this may be asked only once there is
  // one.
  const std::string_view name = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
  constexpr std::string_view drivers[] = {"llvmpipe", "softpipe", "SwiftShader", "Software Rasterizer"};
  return std::ranges::any_of(drivers, [=](std::string_view driver) { return name.find(driver) != name.npos; });
}

class GlPainter : public Painter {
public:
  explicit GlPainter(Show);
  void showFullScreen(bool full) override { m_window.showFullScreen(full); }
  void showIcon(const Texture& icon) override { m_window.showIcon(icon); }
  void readWindow() override { m_window.readEvents(); }
  void beginFrame() override;
  void draw(const Turn&, std::span<const Stage::Actor>, std::span<const CanvasList* const>) override;
  void endFrame() override;
  void copyPicture(const Texture* from, Target& to) override;
  void drawOver(Target&, const Material&, Rect area) override;
  Image capture(Rect area, const Target* from, float density) override;

private:
  void beginDrawing(GLuint framebuffer, const Target&);
  void drawShadows(const View&, const Sun&, std::span<const Stage::Actor>);
  void makeShadowMap(int size);
  void describeScene();
  void applyEffects(const Turn&, Target&);
  void cover(Target&, Program, const Texture& picture, Vec4 values);
  void drawStrokes(bool forShadow, bool shaded);
  void drawStroke(const Strokes::Stroke&, const GlProgram&);
  void bindPicture(const Texture*, bool repeats);
  const GlProgram& program(Program kind) const { return m_programs[static_cast<int>(kind)]; }

  // Members are made in this order and destroyed in reverse: the window outlives the GL objects
  // below it, and m_textures must stand before m_targets, which takes it.
  Window m_window;
  GlContextToken m_context = std::make_shared<const bool>(true);
  GlTextures m_textures{m_context};
  GlTargets m_targets{m_context, m_textures};
  GlMeshes m_meshes{m_context};
  Target m_surface{display().width(), display().height(), 24};
  // program() uses the kind as an index, so the order must be that of Program. drawStrokes() also
  // casts a Surface to a Program, so the values of the surfaces must agree with it too.
  GlProgram m_programs[programCount] = {{m_context, Program::Plain},         {m_context, Program::Figure},
                                        {m_context, Program::Terrain},       {m_context, Program::Area},
                                        {m_context, Program::Shine},         {m_context, Program::Dissolve},
                                        {m_context, Program::ShadedTerrain}, {m_context, Program::ShadowCaster},
                                        {m_context, Program::Glow},          {m_context, Program::Finish}};
  GlName m_corners{GlName::buffer, m_context}, m_indices{GlName::buffer, m_context},
    m_array{GlName::vertexArray, m_context};
  GlName m_sceneBuffer{GlName::buffer, m_context};
  GlName m_samplers[4] = {{GlName::sampler, m_context},
                          {GlName::sampler, m_context},
                          {GlName::sampler, m_context},
                          {GlName::sampler, m_context}};
  std::optional<Target> m_plain, m_glow;  // made for the first picture with effects
  GlName m_shadowMap, m_shadowFramebuffer;
  // 0 until the first map is made; no wanted size is 0, so the first shadows make one.
  int m_shadowSize = 0;
  Vec2 m_density{1, 1};  // of what is just being drawn into
  SceneValues m_scene;
  Strokes m_strokes;
};

GlPainter::GlPainter(Show show) : m_window(show) {
  // The index buffer's binding belongs to the bound vertex array, so the array comes first. Later,
  // binding m_array is enough to reach m_indices again.
  glBindVertexArray(m_array);
  glBindBuffer(GL_ARRAY_BUFFER, m_corners);
  glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, m_indices);
  describeCorners();
  // Between two smaller copies of a picture lies a line across the field, unless they are mixed. That would take the
  // processor a fifth longer for a frame.
  const bool byProcessor = processorDraws();
  display().setDrawnByCard(!byProcessor);
  const GLint smaller = byProcessor ? GL_LINEAR_MIPMAP_NEAREST : GL_LINEAR_MIPMAP_LINEAR;
  // i = 0 holds the edge and blends pixels, i = 3 repeats and takes the nearest one.
  for (int i = 0; i < 4; ++i) {
    const GLint edge = i & Repeated ? GL_REPEAT : GL_CLAMP_TO_EDGE;
    glSamplerParameteri(m_samplers[i], GL_TEXTURE_WRAP_S, edge);
    glSamplerParameteri(m_samplers[i], GL_TEXTURE_WRAP_T, edge);
    glSamplerParameteri(m_samplers[i], GL_TEXTURE_MAG_FILTER, i & Exactly ? GL_NEAREST : GL_LINEAR);
    glSamplerParameteri(m_samplers[i], GL_TEXTURE_MIN_FILTER, i & Exactly ? GL_NEAREST : smaller);
  }
  glBindBuffer(GL_UNIFORM_BUFFER, m_sceneBuffer);
  // Only reserves the room; describeScene() fills it before strokes are drawn.
  glBufferData(GL_UNIFORM_BUFFER, sizeof(SceneValues), nullptr, GL_DYNAMIC_DRAW);
  glBindBufferBase(GL_UNIFORM_BUFFER, sceneBlock, m_sceneBuffer);
  glDepthFunc(GL_LEQUAL);
  // Stays on for good. Each pass sets its own amount with glPolygonOffset(), 0 for none.
  glEnable(GL_POLYGON_OFFSET_FILL);
  // Colours are shown as given; some windows would lighten them.
  if (epoxy_has_gl_extension("GL_EXT_sRGB_write_control")) glDisable(GL_FRAMEBUFFER_SRGB_EXT);
}

// ---- A frame

void GlPainter::beginFrame() {
  glBindFramebuffer(GL_FRAMEBUFFER, m_targets.freshFramebuffer(m_surface));
  // glClear() leaves depth alone while its mask is off, and the last stroke of the frame before
  // may have left it off.
  glDepthMask(GL_TRUE);
  glClearColor(0, 0, 0, 1);
  glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
}

void GlPainter::endFrame() {
  if (!m_window.visible()) return;
  const Rect shown = display().surfaceOnWindow();
  const PixelSize size = m_targets.size(m_surface);
  glBindFramebuffer(GL_DRAW_FRAMEBUFFER, 0);
  glClearColor(0, 0, 0, 1);
  // The shown part may be smaller than the window; what lies around it becomes black.
  glClear(GL_COLOR_BUFFER_BIT);
  glBindFramebuffer(GL_READ_FRAMEBUFFER, m_targets.framebuffer(m_surface));
  glBlitFramebuffer(0, 0, size.width, size.height, cut<GLint>(shown.x), cut<GLint>(shown.y),
                    cut<GLint>(shown.x + shown.width), cut<GLint>(shown.y + shown.height), GL_COLOR_BUFFER_BIT,
                    GL_LINEAR);
  m_window.showPicture();
}

void GlPainter::draw(const Turn& turn, std::span<const Stage::Actor> actors,
                     std::span<const CanvasList* const> canvases) {
  m_scene.toClip = turn.view.toClip;
  const Suns& suns = single<Suns>();
  const bool shaded = turn.worldCanvases && !suns.empty() && suns.front()->shadows == SunShadows::Hard;
  // Must come before the target is bound: drawShadows() changes framebuffer and viewport and uses
  // m_strokes for itself. It also leaves m_scene.toShadow for describeScene() below.
  if (shaded) drawShadows(turn.view, *suns.front(), actors);

  Target& target = turn.target ? *turn.target : m_surface;
  const bool clearsAll = turn.clears == CameraClears::Everything;
  beginDrawing(clearsAll ? m_targets.freshFramebuffer(target) : m_targets.framebuffer(target), target);
  describeScene();
  glDepthMask(GL_TRUE);
  glClearColor(turn.background.r, turn.background.g, turn.background.b, turn.background.a);
  // A turn that doesn't clear everything keeps the colours, so it is drawn over what the target
  // already shows, but with a depth of its own.
  glClear(clearsAll ? GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT : GL_DEPTH_BUFFER_BIT);

  m_strokes.compose(turn, actors, canvases);
  drawStrokes(false, shaded);
  if (turn.bloom || turn.grading) applyEffects(turn, target);
}

// The density is device pixels for each point of the target: 1280 points held in 1920 pixels give
// 1.5. Windows of strokes and the fog values are worked out with it.
void GlPainter::beginDrawing(GLuint framebuffer, const Target& target) {
  const auto [width, height] = m_targets.size(target);
  m_density = {float(width) / target.width(), float(height) / target.height()};
  glBindFramebuffer(GL_FRAMEBUFFER, framebuffer);
  glViewport(0, 0, width, height);
}

// ---- Effects on the whole picture

void GlPainter::applyEffects(const Turn& turn, Target& target) {
  constexpr int glowShrink = 4;
  // Sized after the surface and then kept: 1280 x 720 gives a glow of 320 x 180. A target of
  // another size is stretched by copyPicture().
  if (!m_plain) {
    m_plain.emplace(m_surface.width(), m_surface.height(), 0);
    m_glow.emplace(m_surface.width() / glowShrink, m_surface.height() / glowShrink, 0);
  }
  // The last pass writes the target, and a texture can't be read while it is being drawn into; so
  // that pass reads this copy.
  copyPicture(target.texture().get(), *m_plain);

  // What is brighter than the threshold is spread over a small picture.
  const float intensity = turn.bloom ? turn.bloom->intensity : 0;
  // Without bloom the threshold is 1 and the intensity 0. The middle values are the size of one
  // glow pixel in texture coordinates.
  const Vec4 glowValues{turn.bloom ? turn.bloom->threshold : 1, 1.0f / m_glow->width(), 1.0f / m_glow->height(), 0};
  cover(*m_glow, Program::Glow, *m_plain->texture(), glowValues);

  // Both are joined and graded; the next camera binds the veil anew.
  glActiveTexture(GL_TEXTURE0 + veilUnit);
  m_textures.bind(*m_glow->texture());
  glActiveTexture(GL_TEXTURE0 + lookupUnit);
  m_textures.bind(turn.grading ? *turn.grading : *Texture::white());
  glBindSampler(lookupUnit, m_samplers[Clamped]);
  glActiveTexture(GL_TEXTURE0 + pictureUnit);
  cover(target, Program::Finish, *m_plain->texture(),
        {intensity, turn.grading ? float(turn.grading->height()) : 0, 0, 0});
}

void GlPainter::cover(Target& target, Program kind, const Texture& picture, Vec4 values) {
  beginDrawing(m_targets.freshFramebuffer(target), target);
  // Blending and depth still stand as the last stroke left them. With both off, the triangle
  // replaces every pixel and writes no depth.
  glDisable(GL_BLEND);
  glDisable(GL_DEPTH_TEST);
  program(kind).use();
  program(kind).setShine(values);
  bindPicture(&picture, false);
  glBindVertexArray(0);  // its one triangle needs no corners
  glDrawArrays(GL_TRIANGLES, 0, 3);
  glBindVertexArray(m_array);
}

// ---- Light

void GlPainter::describeScene() {
  const World& values = world();
  const Suns& suns = single<Suns>();
  const Color white;
  m_scene.ambient = values.ambient;
  m_scene.sun = suns.empty() ? Color{0, 0, 0, 0} : suns.front()->color;
  // A sun shines along its forward axis, so the way towards it is the reverse.
  const Vec3 towards = suns.empty() ? Vec3{0, 1, 0} : -suns.front()->object().forwardAxis();
  m_scene.towardsSun = {towards.x, towards.y, towards.z, 0};
  m_scene.figureLight = values.has("g_ColorFigureLight") ? values.getColor("g_ColorFigureLight") : white;
  const Color terrain = values.has("g_ColorTerrainLight") ? values.getColor("g_ColorTerrainLight") : white;
  // The amount is halved: 2 is full light, the same as when the value is absent.
  const float amount = values.has("g_TerrainLightAmount") ? values.getFloat("g_TerrainLightAmount") * 0.5f : 1;
  m_scene.terrainLight = {terrain.r * amount, terrain.g * amount, terrain.b * amount, 1};
  m_scene.fog = values.getColor("g_ColorHeightFog");
  const float thickness = values.getFloat("g_HeighFog_Height");
  // A start of -2 and a thickness of 4 give 2 and 0.25. A thickness of 0 gives the factor 0
  // instead of a division by zero.
  m_scene.fogRange = {values.getFloat("g_HeighFog_StartY") + thickness, thickness > 0 ? 1 / thickness : 0,
                      std::log2(m_density.y), 0};

  const float cell = values.getFloat("_Scale");
  const Vec2 size{values.getFloat("_LevelWidth") * cell, values.getFloat("_LevelHeight") * cell};
  const bool veiled = size.x > 0 && size.y > 0;
  const Vec4 corner = values.getVec4("_Origin");
  // Kept as corner and one over size: 100 cells of 0.5 are 50 wide and give 0.02. If either side
  // is 0, the veil is all zero and a white picture is bound; otherwise "_FogOfWar" must hold a
  // texture.
  m_scene.veil = veiled ? Vec4{corner.x, corner.z, 1 / size.x, 1 / size.y} : Vec4{};
  glActiveTexture(GL_TEXTURE0 + veilUnit);
  m_textures.bind(veiled ? *values.getTexture("_FogOfWar") : *Texture::white());
  glBindSampler(veilUnit, m_samplers[Clamped]);
  glActiveTexture(GL_TEXTURE0 + pictureUnit);

  glBindBuffer(GL_UNIFORM_BUFFER, m_sceneBuffer);
  // Copied byte for byte, so the layout of SceneValues must match the block that the programs
  // declare.
  glBufferSubData(GL_UNIFORM_BUFFER, 0, sizeof m_scene, &m_scene);
}

void GlPainter::makeShadowMap(int size) {
  m_shadowSize = size;
  // Storage from glTexStorage2D() can't change its size, so another size needs a new texture and a
  // framebuffer to go with it.
  m_shadowMap = GlName(GlName::texture, m_context);
  m_shadowFramebuffer = GlName(GlName::framebuffer, m_context);
  glActiveTexture(GL_TEXTURE0 + shadowUnit);
  // Stays bound to this unit after the method, where the shaded programs can find it; the other
  // passes bind their pictures to other units.
  glBindTexture(GL_TEXTURE_2D, m_shadowMap);
  glTexStorage2D(GL_TEXTURE_2D, 1, GL_DEPTH_COMPONENT24, size, size);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
  // A lookup gives the result of comparing depths, not the depth itself; the linear filter smooths
  // that result.
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_COMPARE_MODE, GL_COMPARE_REF_TO_TEXTURE);
  glActiveTexture(GL_TEXTURE0 + pictureUnit);
  glBindFramebuffer(GL_FRAMEBUFFER, m_shadowFramebuffer);
  glFramebufferTexture2D(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_TEXTURE_2D, m_shadowMap, 0);
}

// The ball around what the camera sees of the heights at which the land lies, up to the shadow distance.
struct Ball {
  Vec3 middle;
  float radius;
};
Ball seenUpTo(const View& view, float distance) {
  constexpr float heights[] = {0, 4};
  const Mat4 fromClip = view.toClip.inverse();
  Vec3 corners[8], middle;
  // Bits 1 and 2 of i choose one of the view's four corner rays, i / 4 the height at which it is
  // cut.
  for (int i = 0; i < 8; ++i) {
    const Vec4 far = fromClip * Vec4{i & 1 ? 1.0f : -1.0f, i & 2 ? 1.0f : -1.0f, 1, 1};
    const Vec3 towards = Vec3{far.x, far.y, far.z} / far.w - view.position;
    // Scaled to go 1 deep along the view, so that distances count in depth and not along the
    // slanted ray. The lower limit keeps the divisor from 0.
    const Vec3 ray = towards / std::max(dot(towards, view.forward), 0.001f);
    // From height 10 with ray.y = -0.5, height 0 is met at 20 and height 4 at 12. A level or
    // rising ray is treated as falling very slightly, so it meets the land far off and is cut at
    // the distance.
    const float meets = (heights[i / 4] - view.position.y) / std::min(ray.y, -0.001f);
    const bool nearEnd = i >= 4 && meets > distance;  // land at other heights: all the way from the camera
    corners[i] = view.position + ray * (nearEnd ? 0 : std::clamp(meets, 0.0f, distance));
    middle += corners[i] / 8;
  }
  float radius = 0;
  for (Vec3 corner : corners) radius = std::max(radius, length(corner - middle));
  // 17.3 becomes 19, as does every radius above 17 and up to 18, so the pixel size mostly holds
  // while the camera moves.
  return {middle, std::ceil(radius) + 1};  // in whole steps, or its pixels would crawl
}

void GlPainter::drawShadows(const View& view, const Sun& sun, std::span<const Stage::Actor> actors) {
  // Each step of the resolution doubles the side: 1024, 2048, 4096.
  const int size = 1024 << static_cast<int>(sun.resolution);
  if (size != m_shadowSize) makeShadowMap(size);
  const Quat turn = sun.object().worldRotation();
  Ball ball = seenUpTo(view, world().shadowDistance);
  // The map moves in whole pixels, so that the edges of shadows stand still while the camera moves.
  const float pixel = 2 * ball.radius / size;
  Vec3 inLight = turn.inverse() * ball.middle;
  // With radius 16 and 1024 pixels a pixel is 0.03125 wide, and x = 5.04 becomes 5.03125. z runs
  // along the light and doesn't move the edges, so it stays.
  inLight = {std::floor(inLight.x / pixel) * pixel, std::floor(inLight.y / pixel) * pixel, inLight.z};
  // The extra 50 takes in things outside the ball that still throw a shadow into it.
  const float depth = ball.radius + 50;
  View light;
  light.position = turn * inLight;
  light.right = view.right;
  light.up = view.up;
  light.forward = view.forward;  // what turns towards the camera keeps doing so
  light.toView = lookingFrom(light.position, turn);
  // The map is size pixels of that width across, just the width of the ball.
  light.toClip = parallelView(1 / pixel, {float(size), float(size)}, -depth, depth) * light.toView;
  m_scene.toShadow = light.toClip;
  describeScene();

  m_strokes.begin(light, true);
  for (const Stage::Actor& actor : actors) {
    const Drawable& drawable = *actor.drawable;
    // Measured to the middle of the bounds: with a radius of 19, whatever lies beyond 88 is left
    // out.
    const float away = length((actor.bounds.low + actor.bounds.high) * 0.5f - ball.middle);
    if (!drawable.castsShadow || drawable.onCanvas() || !actor.seenBy || away > ball.radius + depth) continue;
    for (const MaterialRef& material : drawable.materials)
      if (material && material->shader().surface != Surface::Plain) m_strokes.add(drawable, *material);
  }
  glBindFramebuffer(GL_FRAMEBUFFER, m_shadowFramebuffer);
  glViewport(0, 0, size, size);
  glDepthMask(GL_TRUE);
  glClear(GL_DEPTH_BUFFER_BIT);
  // Pushes the casters a little away from the light, or lit faces would put specks of shadow on
  // themselves.
  glPolygonOffset(1, 1);
  drawStrokes(true, false);
}

// ---- Strokes

void GlPainter::bindPicture(const Texture* texture, bool repeats) {
  const Texture& shown = texture ? *texture : *Texture::white();
  m_textures.bind(shown);
  // A bound sampler overrides the texture's own settings, so one texture can repeat in one stroke
  // and stop at its edge in the next.
  glBindSampler(pictureUnit, m_samplers[(repeats ? Repeated : 0) | (shown.filter() == Filter::Exact ? Exactly : 0)]);
}

// Premultiplied colours already contain their alpha; multiplying by it again would darken them.
// Additive leaves the target's alpha as it was, while Alpha builds it up: 0.5 over 0.5 gives 0.75.
void setBlend(Blend blend, bool premultiplied) {
  if (blend == Blend::Solid) return glDisable(GL_BLEND);
  glEnable(GL_BLEND);
  const GLenum from = premultiplied ? GL_ONE : GL_SRC_ALPHA;
  if (blend == Blend::Additive) glBlendFuncSeparate(from, GL_ONE, GL_ZERO, GL_ONE);
  else glBlendFuncSeparate(from, GL_ONE_MINUS_SRC_ALPHA, GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
}

void GlPainter::drawStrokes(bool forShadow, bool shaded) {
  glBindVertexArray(m_array);
  glBindBuffer(GL_ARRAY_BUFFER, m_corners);
  const auto& corners = m_strokes.corners();
  const auto& indices = m_strokes.indices();
  // All strokes share these two buffers, which are filled once before the loop; strokes without a
  // mesh then draw their range of the indices.
  glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(corners.size() * sizeof(Vertex)), corners.data(), GL_STREAM_DRAW);
  glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(indices.size() * sizeof(uint32_t)), indices.data(), GL_STREAM_DRAW);
  for (const Strokes::Stroke& stroke : m_strokes.strokes()) {
    if (forShadow) {
      glDisable(GL_BLEND);
      glEnable(GL_DEPTH_TEST);
      drawStroke(stroke, program(Program::ShadowCaster));
      continue;
    }
    if (stroke.clearsDepth) {
      // The stroke before may have switched depth writing off, and the clear would then do
      // nothing.
      glDepthMask(GL_TRUE);
      glClear(GL_DEPTH_BUFFER_BIT);
    }
    setBlend(stroke.blend, stroke.texture && stroke.texture->drawnInto());
    stroke.depth ? glEnable(GL_DEPTH_TEST) : glDisable(GL_DEPTH_TEST);
    // What lies on the ground comes a little nearer, or ground that bends would cut into it.
    constexpr float stepsNearer = 400;
    glPolygonOffset(0, stroke.underlies ? -stepsNearer : 0);
    const bool cutOut = stroke.surface == Surface::Figure || stroke.surface == Surface::Terrain;
    // Blended strokes usually leave depth alone, or what is drawn later behind a half-clear one
    // would be missing. Figure and Terrain write it even when blended, unless they underlie.
    glDepthMask(stroke.blend == Blend::Solid || (cutOut && !stroke.underlies));
    const bool inShade = stroke.shaded && shaded;
    drawStroke(stroke, program(inShade ? Program::ShadedTerrain : static_cast<Program>(stroke.surface)));
  }
}

void GlPainter::drawStroke(const Strokes::Stroke& stroke, const GlProgram& program) {
  // The setters below follow use(), since plain glUniform calls reach the program in use.
  program.use();
  program.setShine(stroke.shine);
  bindPicture(stroke.texture, stroke.repeats);
  if (stroke.window) {
    // Edges are rounded, not widths, so windows that touch share an edge: at density 1.5, points
    // 0, 5 and 10 become 0, 8 and 15, without gap or overlap.
    const auto edge = [](float points, float density) { return cut<GLint>(std::round(points * density)); };
    const Rect& window = *stroke.window;
    const GLint left = edge(window.x, m_density.x), right = edge(window.x + window.width, m_density.x);
    const GLint low = edge(window.y, m_density.y), high = edge(window.y + window.height, m_density.y);
    glEnable(GL_SCISSOR_TEST);
    glScissor(left, low, right - left, high - low);
  }
  if (stroke.mesh) {
    program.setPlace(stroke.place);
    program.setTint(stroke.tint);
    program.setAddition(stroke.addition);
    program.setTextureMove(stroke.textureMove);
    m_meshes.bind(*stroke.mesh);
    glDrawElements(GL_TRIANGLES, GLsizei(stroke.mesh->triangles().size()), GL_UNSIGNED_INT, nullptr);
    // A mesh brings its own vertex array; the next stroke without one needs the shared array and
    // its indices again.
    glBindVertexArray(m_array);
  } else {
    // A program keeps its values between draws, so those of an earlier mesh must be replaced by
    // neutral ones.
    program.setPlace({});
    program.setTint({1, 1, 1, 1});
    program.setAddition({});
    program.setTextureMove({0, 0, 1, 1});
    // With an index buffer bound, the pointer is an offset in bytes: first index 300 becomes 1200.
    glDrawElements(GL_TRIANGLES, stroke.indexCount, GL_UNSIGNED_INT,
                   reinterpret_cast<const void*>(size_t(stroke.firstIndex) * sizeof(uint32_t)));
  }
  if (stroke.window) glDisable(GL_SCISSOR_TEST);
}

// ---- Finished pictures

void GlPainter::copyPicture(const Texture* from, Target& to) {
  const GLuint target = m_targets.freshFramebuffer(to);
  const PixelSize size = m_targets.size(to);
  const DeviceTexture& source = m_textures.bind(from ? *from : *m_surface.texture());
  // A blit reads from framebuffers only, so the texture is attached to one that lasts for this
  // call.
  GlName reader(GlName::framebuffer, m_context);
  glBindFramebuffer(GL_READ_FRAMEBUFFER, reader);
  glFramebufferTexture2D(GL_READ_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, source.name, 0);
  glBindFramebuffer(GL_DRAW_FRAMEBUFFER, target);
  glBlitFramebuffer(0, 0, source.size.width, source.size.height, 0, 0, size.width, size.height, GL_COLOR_BUFFER_BIT,
                    GL_LINEAR);
}

// Clears nothing, so the target's picture stays beneath. The changed m_scene.toClip does no harm
// afterwards, as draw() sets its own first.
void GlPainter::drawOver(Target& target, const Material& material, Rect area) {
  beginDrawing(m_targets.framebuffer(target), target);
  m_scene.toClip = {};
  describeScene();
  m_strokes.begin({}, false);
  m_strokes.cover(material, area);
  drawStrokes(false, false);
}

Image GlPainter::capture(Rect area, const Target* from, float density) {
  const auto pixels = [density](float points) { return cut<int>(points * density); };
  // Starts as opaque black, which remains wherever the area reaches beyond the source.
  Image image(pixels(area.width), pixels(area.height), {0, 0, 0, 255});
  Target& source = from ? const_cast<Target&>(*from) : m_surface;  // only what the device keeps changes
  const PixelSize all{pixels(source.width()), pixels(source.height())};
  const int x = pixels(area.x), y = pixels(area.y);
  const int left = std::max(x, 0), low = std::max(y, 0);
  // With x = -10 and a width of 100, columns 0 to 89 are read and stored from column 10 on. No
  // overlap returns the black image before any GL call.
  const int right = std::min(x + image.width, all.width), high = std::min(y + image.height, all.height);
  if (right <= left || high <= low) return image;

  glBindFramebuffer(GL_FRAMEBUFFER, m_targets.framebuffer(source));
  const PixelSize drawn = m_targets.size(source);
  const GlName scaled(GlName::framebuffer, m_context), scaledPixels(GlName::renderbuffer, m_context);
  // If the stored size isn't the one asked for, the picture is first scaled into a buffer, because
  // glReadPixels() can't scale.
  if (drawn != all) {
    glBindRenderbuffer(GL_RENDERBUFFER, scaledPixels);
    glRenderbufferStorage(GL_RENDERBUFFER, GL_RGBA8, all.width, all.height);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, scaled);
    glFramebufferRenderbuffer(GL_DRAW_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_RENDERBUFFER, scaledPixels);
    glBlitFramebuffer(0, 0, drawn.width, drawn.height, 0, 0, all.width, all.height, GL_COLOR_BUFFER_BIT, GL_LINEAR);
    glBindFramebuffer(GL_READ_FRAMEBUFFER, scaled);
  }
  // The part read may be narrower than the image, so GL must be told the full row length; it is
  // set back for later reads.
  glPixelStorei(GL_PACK_ROW_LENGTH, image.width);
  glReadPixels(left, low, right - left, high - low, GL_RGBA, GL_UNSIGNED_BYTE, &image.at(left - x, low - y));
  glPixelStorei(GL_PACK_ROW_LENGTH, 0);
  return image;
}

}  // namespace

// Gives none where nothing is to be shown, so callers must reckon with a null painter.
std::unique_ptr<Painter> Painter::make(Show show) {
  return show == Show::Nothing ? nullptr : std::make_unique<GlPainter>(show);
}

}  // namespace platform

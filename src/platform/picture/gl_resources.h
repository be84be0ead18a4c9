// What OpenGL keeps for textures, targets and meshes: made at first use, renewed after changes, and given back with
// the last holder, or with the context if that ends first.
#pragma once

#include "platform/picture/mesh.h"
#include "platform/picture/target.h"
#include "platform/picture/texture.h"

#include <epoxy/gl.h>

#include <memory>

namespace platform {

// While any holder of a context's token lives, its objects can be deleted.
using GlContextToken = std::shared_ptr<const bool>;

// One OpenGL object, deleted with its owner.
class GlName {
public:
  enum Kind { texture, buffer, framebuffer, renderbuffer, vertexArray, program, sampler };
  GlName() = default;
  GlName(Kind, const GlContextToken&);
  GlName(GlName&& o) noexcept { swap(o); }
  GlName& operator=(GlName&& o) noexcept {
    swap(o);
    return *this;
  }
  ~GlName();
  operator GLuint() const { return m_name; }

private:
  void swap(GlName& o) {
    std::swap(m_kind, o.m_kind);
    std::swap(m_name, o.m_name);
    std::swap(m_context, o.m_context);
  }
  Kind m_kind = texture;
  GLuint m_name = 0;
  std::weak_ptr<const bool> m_context;
};

struct PixelSize {
  int width = 0, height = 0;
  bool operator==(const PixelSize&) const = default;
};
struct DeviceTexture {
  GlName name;
  PixelSize size;
};
struct DeviceMesh {
  GlName corners, indices, array;
  int version = -1;
};
struct Target::Device {
  GlName framebuffer, depth;
};

// A target's size is in points. On the device it has the density that the display had when it was last drawn anew.
class GlTextures {
public:
  explicit GlTextures(GlContextToken context) : m_context(std::move(context)) {}
  const DeviceTexture& bind(const Texture&);  // to the active unit, with its latest pixels
  bool dropOutgrown(Texture&) const;          // true: it had another density

private:
  static PixelSize sizeOf(const Texture&);
  void make(Texture&) const;
  GlContextToken m_context;
};

class GlTargets {
public:
  GlTargets(GlContextToken context, GlTextures& textures) : m_context(std::move(context)), m_textures(textures) {}
  GLuint framebuffer(Target&);       // to be read, or drawn upon
  GLuint freshFramebuffer(Target&);  // to be covered wholly
  PixelSize size(const Target& target) { return m_textures.bind(*target.texture()).size; }

private:
  GlContextToken m_context;
  GlTextures& m_textures;
};

class GlMeshes {
public:
  explicit GlMeshes(GlContextToken context) : m_context(std::move(context)) {}
  void bind(const Mesh&);  // its corners and indices, ready to be drawn
private:
  GlContextToken m_context;
};

void describeCorners();  // of the array and buffer that are bound: Vertex, one after another

}  // namespace platform

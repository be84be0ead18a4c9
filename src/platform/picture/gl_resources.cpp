#include "platform/picture/gl_resources.h"

#include "platform/picture/display.h"
#include "platform/picture/vertex.h"

#include <cmath>
#include <cstddef>

namespace platform {

GlName::GlName(Kind kind, const GlContextToken& context) : m_kind(kind), m_context(context) {
  switch (kind) {
    case texture: glGenTextures(1, &m_name); break;
    case buffer: glGenBuffers(1, &m_name); break;
    case framebuffer: glGenFramebuffers(1, &m_name); break;
    case renderbuffer: glGenRenderbuffers(1, &m_name); break;
    case vertexArray: glGenVertexArrays(1, &m_name); break;
    case program: m_name = glCreateProgram(); break;
    case sampler: glGenSamplers(1, &m_name); break;
  }
}

GlName::~GlName() {
  if (!m_name || m_context.expired()) return;
  switch (m_kind) {
    case texture: glDeleteTextures(1, &m_name); break;
    case buffer: glDeleteBuffers(1, &m_name); break;
    case framebuffer: glDeleteFramebuffers(1, &m_name); break;
    case renderbuffer: glDeleteRenderbuffers(1, &m_name); break;
    case vertexArray: glDeleteVertexArrays(1, &m_name); break;
    case program: glDeleteProgram(m_name); break;
    case sampler: glDeleteSamplers(1, &m_name); break;
  }
}

PixelSize GlTextures::sizeOf(const Texture& texture) {
  if (!texture.drawnInto()) return {texture.width(), texture.height()};
  const Vec2 density = display().density();
  return {static_cast<int>(std::lround(texture.width() * density.x)),
          static_cast<int>(std::lround(texture.height() * density.y))};
}

void GlTextures::make(Texture& texture) const {
  const PixelSize size = sizeOf(texture);
  texture.m_device = std::make_shared<DeviceTexture>(GlName(GlName::texture, m_context), size);
  glBindTexture(GL_TEXTURE_2D, texture.m_device->name);
  const int levels = texture.m_keepsSmaller ? 4 : 1;
  glTexStorage2D(GL_TEXTURE_2D, levels, GL_RGBA8, size.width, size.height);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAX_LEVEL, levels - 1);
  if (!texture.drawnInto()) return;
  const Image clear(size.width, size.height);
  glTexSubImage2D(GL_TEXTURE_2D, 0, 0, 0, size.width, size.height, GL_RGBA, GL_UNSIGNED_BYTE, clear.pixels.data());
  texture.m_changedFrom = texture.m_changedTo = 0;
}

const DeviceTexture& GlTextures::bind(const Texture& shown) {
  Texture& texture = const_cast<Texture&>(shown);  // only what the device keeps changes
  const Image& image = texture.m_image;
  if (!texture.m_device) make(texture);
  glBindTexture(GL_TEXTURE_2D, texture.m_device->name);
  if (texture.m_changedFrom == texture.m_changedTo) return *texture.m_device;
  glTexSubImage2D(GL_TEXTURE_2D, 0, 0, texture.m_changedFrom, image.width, texture.m_changedTo - texture.m_changedFrom,
                  GL_RGBA, GL_UNSIGNED_BYTE, &image.pixels[size_t(texture.m_changedFrom) * image.width]);
  if (texture.m_keepsSmaller) glGenerateMipmap(GL_TEXTURE_2D);
  texture.m_changedFrom = texture.m_changedTo = 0;
  return *texture.m_device;
}

bool GlTextures::dropOutgrown(Texture& texture) const {
  if (!texture.m_device || texture.m_device->size == sizeOf(texture)) return false;
  texture.m_device.reset();
  return true;
}

GLuint GlTargets::freshFramebuffer(Target& target) {
  if (m_textures.dropOutgrown(*target.texture())) target.m_device.reset();
  return framebuffer(target);
}

GLuint GlTargets::framebuffer(Target& target) {
  if (target.m_device) return target.m_device->framebuffer;
  const DeviceTexture& picture = m_textures.bind(*target.texture());
  target.m_device = std::make_shared<Target::Device>();
  Target::Device& device = *target.m_device;
  device.framebuffer = GlName(GlName::framebuffer, m_context);
  glBindFramebuffer(GL_FRAMEBUFFER, device.framebuffer);
  glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, picture.name, 0);
  if (target.depthBits() > 0) {
    device.depth = GlName(GlName::renderbuffer, m_context);
    glBindRenderbuffer(GL_RENDERBUFFER, device.depth);
    glRenderbufferStorage(GL_RENDERBUFFER, GL_DEPTH_COMPONENT24, picture.size.width, picture.size.height);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_RENDERBUFFER, device.depth);
  }
  return device.framebuffer;
}

void describeCorners() {
  const auto part = [](GLuint index, int count, GLenum type, bool share, size_t offset) {
    glEnableVertexAttribArray(index);
    glVertexAttribPointer(index, count, type, share, sizeof(Vertex), reinterpret_cast<const void*>(offset));
  };
  part(0, 3, GL_FLOAT, false, offsetof(Vertex, position));
  part(1, 2, GL_FLOAT, false, offsetof(Vertex, texture));
  part(2, 4, GL_UNSIGNED_BYTE, true, offsetof(Vertex, color));
  part(3, 4, GL_UNSIGNED_BYTE, true, offsetof(Vertex, added));
  part(4, 4, GL_BYTE, true, offsetof(Vertex, normal));
}

void GlMeshes::bind(const Mesh& shown) {
  Mesh& mesh = const_cast<Mesh&>(shown);  // only what the device keeps changes
  if (!mesh.m_device) {
    mesh.m_device = std::make_shared<DeviceMesh>();
    mesh.m_device->array = GlName(GlName::vertexArray, m_context);
    mesh.m_device->corners = GlName(GlName::buffer, m_context);
    mesh.m_device->indices = GlName(GlName::buffer, m_context);
    glBindVertexArray(mesh.m_device->array);
    glBindBuffer(GL_ARRAY_BUFFER, mesh.m_device->corners);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, mesh.m_device->indices);
    describeCorners();
  }
  DeviceMesh& device = *mesh.m_device;
  glBindVertexArray(device.array);
  if (device.version == mesh.m_version) return;
  std::vector<Vertex> corners(mesh.m_points.size());
  for (size_t i = 0; i < corners.size(); ++i) corners[i] = mesh.corner(i);
  glBindBuffer(GL_ARRAY_BUFFER, device.corners);
  glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(corners.size() * sizeof(Vertex)), corners.data(), GL_STATIC_DRAW);
  glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(mesh.m_triangles.size() * sizeof(int)), mesh.m_triangles.data(),
               GL_STATIC_DRAW);
  device.version = mesh.m_version;
}

}  // namespace platform

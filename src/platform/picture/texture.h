// Pictures in memory, as PNG, and as textures that can be shown.
//
// Pixel (x, y) is element x + width * y, row 0 at the bottom; PNG rows run top down, the coder turns them. A texture
// keeps its pixels in memory: writing changes that copy, upload() changes what is shown.
#pragma once

#include "platform/ground/basics/mathematics.h"
#include "platform/ground/system/resources.h"

#include <memory>
#include <optional>
#include <span>
#include <string>
#include <vector>

namespace platform {

struct Image {
  int width = 0, height = 0;
  std::vector<Color8> pixels;
  Image() = default;
  Image(int w, int h, Color8 fill = {0, 0, 0, 0}) : width(w), height(h), pixels(size_t(w) * h, fill) {}
  Color8& at(int x, int y) { return pixels[size_t(y) * width + x]; }
  Color8 at(int x, int y) const { return pixels[size_t(y) * width + x]; }
  void put(const Image& piece, int x, int y);  // which must fit in
};
std::vector<uint8_t> encodePng(const Image&, bool withAlpha = true);  // empty when it fails
std::optional<Image> decodePng(std::span<const uint8_t>);             // none for damaged bytes

class Texture;
using TextureRef = std::shared_ptr<Texture>;
enum class Filter { Smooth, Exact };
struct DeviceTexture;  // what the picture device keeps for it

class Texture {
public:
  static TextureRef make(int width, int height, Filter = Filter::Smooth);
  static TextureRef make(Image, Filter = Filter::Smooth);
  static const TextureRef& white();

  int width() const { return m_image.width; }
  int height() const { return m_image.height; }
  Filter filter() const { return m_filter; }
  bool write(std::span<const Color>);  // a wrong number of pixels: an error, nothing changes
  bool write(std::span<const Color8>);
  std::vector<Color> read() const;
  const Image& image() const { return m_image; }
  void keepSmaller() { m_keepsSmaller = true; }   // smaller copies too, for pictures far away
  bool drawnInto() const { return m_drawnInto; }  // a target's: its colours are multiplied with their alpha
  void put(const Image& piece, int x, int y);     // writes and uploads a part
  void upload() { changed(0, height()); }

  Texture(Image, Filter);
  ~Texture();

private:
  friend class Target;
  friend class GlTextures;
  bool fits(size_t pixels) const;
  void changed(int fromRow, int toRow);
  Image m_image;
  Filter m_filter;
  int m_changedFrom = 0, m_changedTo = 0;  // rows that the device has not seen yet
  bool m_keepsSmaller = false, m_drawnInto = false;
  std::shared_ptr<DeviceTexture> m_device;
};

// An authored texture is a drawing like a sprite's (sprite.h), alone in its file, so that it can repeat.
template<> struct ResourceKind<Texture> {
  static constexpr std::string_view endings[] = {".xml", ".png"};
  static TextureRef read(const std::string& path, std::span<const uint8_t> bytes);
  static void finish(Texture&) {}
};

}  // namespace platform

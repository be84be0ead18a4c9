/*
 * Turns pictures into PNG bytes and back, and keeps the pixels of textures along with the one span
 * of rows that the device has yet to take over. Both forms of write() touch only the pixels, so
 * upload() has to follow; put() does both for a part.
 */
#include "platform/picture/texture.h"

#include "platform/ground/basics/text.h"
#include "platform/ground/description/class_registration.h"
#include "platform/ground/system/log.h"
#include "platform/ground/system/run.h"
#include "platform/picture/ink.h"

#include <png.h>

#include <algorithm>

namespace platform {

PLATFORM_RESOURCE(Texture)

namespace {

struct WhiteTexture {
  TextureRef texture = Texture::make(Image(1, 1, {255, 255, 255, 255}), Filter::Exact);
};

}  // namespace

std::vector<uint8_t> encodePng(const Image& image, bool withAlpha) {
  if (image.width <= 0 || image.height <= 0) return {};
  png_image header{};
  header.version = PNG_IMAGE_VERSION;
  header.width = static_cast<png_uint_32>(image.width);
  header.height = static_cast<png_uint_32>(image.height);
  header.format = withAlpha ? PNG_FORMAT_RGBA : PNG_FORMAT_RGB;
  std::vector<uint8_t> opaque;
  if (!withAlpha) {
    opaque.reserve(image.pixels.size() * 3);
    for (Color8 pixel : image.pixels) opaque.insert(opaque.end(), {pixel.r, pixel.g, pixel.b});
  }
  const void* rows = withAlpha ? static_cast<const void*>(image.pixels.data()) : opaque.data();
  const int stride = -image.width * (withAlpha ? 4 : 3);  // below zero: begins with the last row, the top one
  // An upper bound, so that one call does; the call then sets size to the bytes written, and the
  // vector is cut to that.
  png_alloc_size_t size = PNG_IMAGE_PNG_SIZE_MAX(header);
  std::vector<uint8_t> bytes(size);
  if (!png_image_write_to_memory(&header, bytes.data(), &size, 0, rows, stride, nullptr)) return {};
  bytes.resize(size);
  return bytes;
}

std::optional<Image> decodePng(std::span<const uint8_t> bytes) {
  png_image header{};
  header.version = PNG_IMAGE_VERSION;
  if (!png_image_begin_read_from_memory(&header, bytes.data(), bytes.size())) return std::nullopt;
  // Checked before the pixels are allocated: a picture of this size both ways takes 16384 * 16384
  // * 4 bytes, which is 1 GiB.
  constexpr png_uint_32 largest = 16384;
  if (header.width > largest || header.height > largest) {
    // Needed on this way out only: png_image_finish_read() frees the header's memory itself.
    png_image_free(&header);
    return std::nullopt;
  }
  header.format = PNG_FORMAT_RGBA;
  Image image(static_cast<int>(header.width), static_cast<int>(header.height));
  if (!png_image_finish_read(&header, nullptr, image.pixels.data(), -image.width * 4, nullptr)) return std::nullopt;
  return image;
}

// m_image is declared before m_changedTo, so its height is known here. All rows start as changed,
// since the device has seen none.
Texture::Texture(Image image, Filter filter)
  : m_image(std::move(image)), m_filter(filter), m_changedTo(m_image.height) {}
Texture::~Texture() = default;

TextureRef Texture::make(int width, int height, Filter filter) { return make(Image(width, height), filter); }
TextureRef Texture::make(Image image, Filter filter) { return std::make_shared<Texture>(std::move(image), filter); }
const TextureRef& Texture::white() { return single<WhiteTexture>().texture; }

void Texture::changed(int fromRow, int toRow) {
  // An empty span: its old bounds mean nothing and are replaced. Otherwise the span grows to cover
  // both: rows 2 to 5 and then 8 to 10 give 2 to 10, the untouched ones between included. toRow
  // itself is not part of it.
  if (m_changedFrom == m_changedTo) {
    m_changedFrom = fromRow;
    m_changedTo = toRow;
  }
  m_changedFrom = std::min(m_changedFrom, fromRow);
  m_changedTo = std::max(m_changedTo, toRow);
}

bool Texture::fits(size_t pixels) const {
  if (pixels == m_image.pixels.size()) return true;
  logMessage(LogKind::error, "A texture of " + toText(width()) + " x " + toText(height()) + " can't take " +
                               toText(uint64_t(pixels)) + " pixels");
  return false;
}

bool Texture::write(std::span<const Color8> pixels) {
  if (!fits(pixels.size())) return false;
  std::copy(pixels.begin(), pixels.end(), m_image.pixels.begin());
  return true;
}

bool Texture::write(std::span<const Color> pixels) {
  if (!fits(pixels.size())) return false;
  std::transform(pixels.begin(), pixels.end(), m_image.pixels.begin(), toColor8);
  return true;
}

std::vector<Color> Texture::read() const {
  std::vector<Color> pixels(m_image.pixels.size());
  std::transform(m_image.pixels.begin(), m_image.pixels.end(), pixels.begin(), [](Color8 c) { return toColor(c); });
  return pixels;
}

void Image::put(const Image& piece, int x, int y) {
  // Rows lie piece.width apart in the piece but width apart here: a piece 2 wide, put at (3, 1)
  // into a picture 10 wide, fills elements 13 and 14, then 23 and 24.
  for (int row = 0; row < piece.height; ++row)
    std::copy_n(&piece.pixels[size_t(row) * piece.width], piece.width, &at(x, y + row));
}

void Texture::put(const Image& piece, int x, int y) {
  m_image.put(piece, x, y);
  changed(y, y + piece.height);
}

}  // namespace platform

/*
 * Converts pictures to records of LZF-compressed bytes and back. Saving reorders each pixel to
 * alpha, red, green, blue, and loading reverses this after checking the size, the format and the
 * number of bytes.
 */
#include "persistence/records/ValueRecords.h"

#include <lzf.h>

#include "engine/base/Log.h"
#include "engine/drawing/gl/Picture.h"

static constexpr int largestSide = 2048;  // pixels; portraits have 128 or 512

SerializableTexture2D::SerializableTexture2D(const Picture& picture) : width(picture.width), height(picture.height) {
  std::vector<uint8_t> raw;
  raw.reserve(picture.pixels.size() * 4);
  for (const Pixel& pixel : picture.pixels) raw.insert(raw.end(), {pixel.a, pixel.r, pixel.g, pixel.b});
  bytes.resize(raw.size() * 2);  // what cannot be compressed grows by a few percent
  bytes.resize(lzf_compress(raw.data(), raw.size(), bytes.data(), bytes.size()));
  bytes.shrink_to_fit();
  compressed = true;
}

std::optional<Picture> SerializableTexture2D::Load() const {
  if (IsEmpty()) return std::nullopt;
  // Checked before any memory is taken: the largest picture allowed needs 2048 * 2048 * 4 bytes,
  // which is 16 MiB.
  if (std::clamp(width, 1, largestSide) != width || std::clamp(height, 1, largestSide) != height ||
      textureFormat != TextureFormat::ARGB32) {
    Log::Error("A saved picture has an impossible size or format.");
    return std::nullopt;
  }
  Picture picture(width, height);
  std::vector<uint8_t> raw = bytes;
  const size_t size = picture.pixels.size() * 4;
  if (compressed) {
    raw.resize(size);
    // lzf_decompress returns the number of bytes written, or 0 on failure, so the size check below
    // catches both broken and short data.
    raw.resize(lzf_decompress(bytes.data(), bytes.size(), raw.data(), size));
  }
  if (raw.size() == size)
    for (size_t i = 0; i < size; i += 4) picture.pixels[i / 4] = {raw[i + 1], raw[i + 2], raw[i + 3], raw[i]};
  else Log::Error("The pixels of a saved picture are damaged.");
  return picture;
}

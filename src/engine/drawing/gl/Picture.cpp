#include "engine/drawing/gl/Picture.h"

#include <stb/stb_image.h>
#include <stb/stb_image_write.h>

#include <cstdio>
#include <cstring>
#include <fstream>
#include <memory>

static_assert(sizeof(Pixel) == 4);

std::optional<Picture> Picture::Read(const std::string& bytes) {
  int width = 0, height = 0, channels = 0;
  const auto* input = reinterpret_cast<const stbi_uc*>(bytes.data());
  const std::unique_ptr<stbi_uc, void (*)(void*)> image(
      stbi_load_from_memory(input, int(bytes.size()), &width, &height, &channels, 4), stbi_image_free);
  if (!image) return std::nullopt;
  Picture picture(width, height);
  for (int y = 0; y < height; ++y)  // files begin with the highest row
    std::memcpy(&picture.At(0, height - 1 - y), image.get() + size_t(y) * width * 4, size_t(width) * 4);
  return picture;
}

bool Picture::WritePng(const std::string& path) const {
  const int row = width * 4;
  const auto* highest = reinterpret_cast<const uint8_t*>(pixels.data()) + size_t(row) * (height - 1);
  if (pixels.empty()) return false;
  // What builds the game takes a picture that is there for a whole one, so half of one never gets the name.
  const std::string unfinished = path + ".new";
  std::ofstream file(unfinished, std::ios::binary);
  const auto write = [](void* file, void* bytes, int count) {
    static_cast<std::ofstream*>(file)->write(static_cast<const char*>(bytes), count);
  };
  const bool isMade = stbi_write_png_to_func(write, &file, width, height, 4, highest, -row);
  file.close();
  return isMade && file && std::rename(unfinished.c_str(), path.c_str()) == 0;
}

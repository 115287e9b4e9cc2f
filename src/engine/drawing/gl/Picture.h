#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

/// 8 bits each of red, green, blue and opacity, not multiplied.
struct Pixel {
  uint8_t r = 0, g = 0, b = 0, a = 0;
  bool operator==(const Pixel&) const = default;
};

/// Pixels in memory. x runs to the right and y upwards, so the first row is the lowest.
struct Picture {
  int width = 0, height = 0;
  std::vector<Pixel> pixels;

  Picture() = default;
  Picture(int width, int height, Pixel fill = {})
      : width(width), height(height), pixels(size_t(width) * size_t(height), fill) {}

  Pixel& At(int x, int y) { return pixels[size_t(y) * width + x]; }
  const Pixel& At(int x, int y) const { return pixels[size_t(y) * width + x]; }
  bool Has(int x, int y) const { return x >= 0 && y >= 0 && x < width && y < height; }
  bool operator==(const Picture&) const = default;

  /// Reads a PNG or JPEG image from a file's bytes; nothing when they are damaged.
  static std::optional<Picture> Read(const std::string& bytes);
  bool WritePng(const std::string& path) const;
};

/*
 * Paints pictures by asking a function for the colour of each pixel, and writes them as PNG files.
 * Paint hands the function a fresh brush and the pixel's centre; the function stacks shapes with
 * Fill and Wipe, whose coverage comes from the signed distances that the functions at the end
 * compute. Album ends the program when its argument or a file fails, so callers check nothing.
 */
#include "Brush.h"

#include <cstdlib>
#include <iostream>

void Brush::Fill(float distance, Color with, float strength) {
  const float share = strength * std::clamp(0.5f - distance / edge, 0.f, 1.f);
  const float sum = share + color.a * (1 - share);
  // Nothing is painted here yet: dividing would fail, and the colour below the transparency must
  // stay.
  if (sum <= 0) return;
  const float opacity = sum;
  color = Mix(color, with, share / sum);
  // Mix has overwritten the alpha too, so it is set afterwards.
  color.a = opacity;
}

void Brush::Wipe(float distance) {
  color.a *= 1 - std::clamp(0.5f - distance / edge, 0.f, 1.f);
}

static uint8_t ToByte(float share) {
  return uint8_t(std::clamp(share, 0.f, 1.f) * 255 + 0.5f);
}

Picture Paint(int width, int height, Vector2 low, Vector2 high, const std::function<void(Brush&, Vector2)>& at) {
  Picture picture(width, height);
  const Vector2 step{(high.x - low.x) / float(width), (high.y - low.y) / float(height)};
  for (int y = 0; y < height; ++y)
    for (int x = 0; x < width; ++x) {
      // Outlines fade over 1.4 pixel heights, whatever the scale of the area.
      Brush brush(1.4f * step.y);
      at(brush, low + step * Vector2{float(x) + 0.5f, float(y) + 0.5f});
      const Color c = brush.color;
      picture.At(x, y) = {ToByte(c.r), ToByte(c.g), ToByte(c.b), ToByte(c.a)};
    }
  return picture;
}

Album::Album(int count, char** arguments) {
  if (count != 2) {
    std::cerr << "usage: " << arguments[0] << " FOLDER\n";
    std::exit(2);
  }
  folder = arguments[1];
}

void Album::Add(const std::string& path, const Picture& picture) const {
  const std::filesystem::path file = folder / (path + ".png");
  std::filesystem::create_directories(file.parent_path());
  if (picture.WritePng(file.string())) return;
  std::cerr << "cannot write " << file << "\n";
  std::exit(1);
}

// --- shapes

float Disc(Vector2 p, Vector2 radius, float power) {
  const Vector2 q{std::abs(p.x) / radius.x, std::abs(p.y) / radius.y};
  const float depth = std::pow(std::pow(q.x, power) + std::pow(q.y, power), 1 / power);
  // Exact for a circle, but too small along the longer axis of an ellipse: with radius {2, 1}, the
  // point {3, 0} gives 0.5 instead of 1.
  return (depth - 1) * std::min(radius.x, radius.y);
}

float Line(Vector2 p, Vector2 a, Vector2 b, float radius, float radiusAtEnd) {
  const Vector2 along = b - a, away = p - a;
  const float squared = along.x * along.x + along.y * along.y;
  // A line whose ends coincide becomes a disc round a.
  const float share = squared > 0 ? std::clamp((away.x * along.x + away.y * along.y) / squared, 0.f, 1.f) : 0;
  return (away - along * share).Length() - Mix(radius, radiusAtEnd, share);
}

float Star(Vector2 p, float radius, float waist, int tips) {
  const float step = 2 * pi / float(tips);
  // Runs from 0 at a tip to 1 halfway between two tips. The angle is measured from the y axis, so
  // one tip points along it.
  const float fromTip = std::abs(Wrap(std::atan2(p.x, p.y), step)) / (step / 2);
  return p.Length() - Mix(radius, waist, std::pow(fromTip, 0.8f));
}

float Heart(Vector2 p, float size) {
  const Vector2 q{std::abs(p.x) / size, p.y / size + 0.1f};
  const float lobe = (q - Vector2{0.42f, 0.32f}).Length() - 0.5f;
  const float tip = std::max(q.x + std::abs(q.y - 0.25f) * 0.86f - 0.86f, q.y - 0.32f);
  return std::min(lobe, tip) * size;
}

// Positive degrees turn x towards y: {1, 0} by 90 gives {0, 1}.
Vector2 Turn(Vector2 p, float degrees) {
  const float sine = std::sin(degrees * pi / 180), cosine = std::cos(degrees * pi / 180);
  return {p.x * cosine - p.y * sine, p.x * sine + p.y * cosine};
}

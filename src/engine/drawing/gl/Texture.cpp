/*
 * Keeps pixels in memory and brings them to the graphics card as late as possible. Edit and
 * WriteMask only note which rows have changed; Name, which Bind and ReadBack go through, uploads
 * when rows are waiting or the card's copy is gone with its context. Since the pixels stay here,
 * painted textures and masks can be restored at any time. Load keeps every texture it made, so
 * equal paths share one.
 */
#include "engine/drawing/gl/Texture.h"

#include <algorithm>
#include <cstring>
#include <map>

#include "engine/base/Log.h"
#include "engine/drawing/gl/Gl.h"
#include "engine/resources/Resources.h"

struct Texture::Card {
  GlTexture texture;
};

// All rows count as changed at first. The picture gets only its size here; a painted texture puts
// its pixels in afterwards.
Texture::Texture(Kind kind, int width, int height) : kind(kind), card(std::make_unique<Card>()), pastChanged(height) {
  picture.width = width;
  picture.height = height;
}

Texture::Texture(Picture given, Filter filter) : Texture(Kind::Painted, given.width, given.height) {
  this->filter = filter;
  picture = std::move(given);
}

Texture::~Texture() = default;

std::shared_ptr<Texture> Texture::Mask(int width, int height) {
  std::shared_ptr<Texture> texture(new Texture(Kind::Mask, width, height));
  texture->mask.resize(size_t(width) * size_t(height));
  return texture;
}

std::shared_ptr<Texture> Texture::Target(int width, int height) {
  return std::shared_ptr<Texture>(new Texture(Kind::Target, width, height));
}

static Picture StandIn() {
  Picture picture(64, 64);
  // Squares of 8 pixels: at (10, 3) the sum is 1 + 0, which is odd, so the darker grey is taken.
  for (int y = 0; y < 64; ++y)
    for (int x = 0; x < 64; ++x)
      picture.At(x, y) = (x / 8 + y / 8) % 2 ? Pixel{168, 162, 170, 255} : Pixel{214, 209, 212, 255};
  return picture;
}

std::shared_ptr<Texture> Texture::Load(const std::string& path) {
  static std::map<std::string, std::shared_ptr<Texture>> loaded;
  // A reference into the map, so assigning to it below also stores the texture for later calls.
  std::shared_ptr<Texture>& texture = loaded[path];
  if (texture) return texture;
  if (path.starts_with("live/")) {
    texture = Target(512, 512);
    texture->path = path;
    return texture;
  }
  const std::string file = path + ".png";
  const std::optional<std::string> bytes = Resources::ReadFile(file);
  std::optional<Picture> picture = bytes ? Picture::Read(*bytes) : std::nullopt;
  if (bytes && !picture) Log::Error(file + ": this is not a picture, or it is damaged.");
  texture = std::make_shared<Texture>(picture ? std::move(*picture) : StandIn());
  texture->path = path;
  return texture;
}

std::vector<std::shared_ptr<Texture>> Texture::LoadAll(const std::string& folder) {
  std::vector<std::shared_ptr<Texture>> all;
  for (const std::string& path : Resources::List(folder, ".png")) all.push_back(Load(path));
  return all;
}

Picture& Texture::Edit() {
  // One row is enough as a sign, for a painted texture is always sent whole. The upload clears it,
  // so a change made later through an old reference would go unnoticed.
  firstChanged = 0;
  pastChanged = 1;
  return picture;
}

void Texture::WriteMask(int x, int y, int partWidth, int partHeight, const uint8_t* values) {
  for (int row = 0; row < partHeight; ++row)
    std::memcpy(&mask[size_t(y + row) * Width() + x], values + size_t(row) * partWidth, partWidth);
  // After an upload both are 0, and taking the minimum with that would draw in all rows from the
  // lowest. Otherwise the range grows to hold both changes: rows 10 to 20 and 40 to 50 become 10
  // to 50.
  const bool isClean = firstChanged == pastChanged;
  firstChanged = isClean ? y : std::min(firstChanged, y);
  pastChanged = isClean ? y + partHeight : std::max(pastChanged, y + partHeight);
}

/// Colours go to the card multiplied by their opacity: only then do smoothed edges keep their colour. They go in
/// strips, for a second copy of a large picture would hold the frame.
static void SendMultiplied(const Picture& picture) {
  constexpr int rowsAtOnce = 64;
  std::vector<Pixel> strip;
  for (int y = 0; y < picture.height; y += rowsAtOnce) {
    // The last strip may be shorter: 150 rows go as 64, 64 and 22.
    const int rows = std::min(rowsAtOnce, picture.height - y);
    const auto first = picture.pixels.begin() + y * picture.width;
    strip.assign(first, first + rows * picture.width);
    for (Pixel& pixel : strip)
      if (pixel != Pixel{} && pixel.a < 255)
        for (uint8_t* channel : {&pixel.r, &pixel.g, &pixel.b}) *channel = uint8_t((*channel * pixel.a + 127) / 255);
    glTexSubImage2D(GL_TEXTURE_2D, 0, 0, y, picture.width, rows, GL_RGBA, GL_UNSIGNED_BYTE, strip.data());
  }
}

void Texture::Upload() const {
  const bool isNew = card->texture.Make();
  // Only smooth painted textures get smaller levels and repeat; masks, targets and hard pixels
  // have one level and end at their edges.
  const bool hasLevels = kind == Kind::Painted && filter == Filter::Smooth;
  glBindTexture(GL_TEXTURE_2D, card->texture);
  glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
  if (isNew) {
    const GLint near = filter == Filter::Points ? GL_NEAREST : GL_LINEAR;
    const GLint wrap = hasLevels ? GL_REPEAT : GL_CLAMP_TO_EDGE;
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, near);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, hasLevels ? GL_LINEAR_MIPMAP_LINEAR : near);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, wrap);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, wrap);
    // Without this limit the texture could count as incomplete, as its smaller levels are never
    // filled.
    if (!hasLevels) glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAX_LEVEL, 0);
  }
  if (kind == Kind::Mask) {
    if (isNew) {
      for (const GLenum channel : {GL_TEXTURE_SWIZZLE_R, GL_TEXTURE_SWIZZLE_G, GL_TEXTURE_SWIZZLE_B})
        glTexParameteri(GL_TEXTURE_2D, channel, GL_ONE);
      glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_SWIZZLE_A, GL_RED);  // so it is white, and the values are its opacity
      glTexImage2D(GL_TEXTURE_2D, 0, GL_R8, Width(), Height(), 0, GL_RED, GL_UNSIGNED_BYTE, mask.data());
    } else {
      // Whole rows are sent, since only rows are tracked.
      glTexSubImage2D(GL_TEXTURE_2D, 0, 0, firstChanged, Width(), pastChanged - firstChanged, GL_RED, GL_UNSIGNED_BYTE,
                      &mask[size_t(firstChanged) * Width()]);
    }
  } else {
    // This reserves the storage anew each time, so the picture may have changed its size. A target
    // is left unfilled for the camera.
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, Width(), Height(), 0, GL_RGBA, GL_UNSIGNED_BYTE, nullptr);
    if (kind == Kind::Painted) SendMultiplied(picture);
    // The levels are derived from the largest one, so they must follow the strips.
    if (hasLevels) glGenerateMipmap(GL_TEXTURE_2D);
  }
  firstChanged = pastChanged = 0;
}

uint32_t Texture::Name() const {
  if (!card->texture.Exists() || firstChanged < pastChanged) Upload();
  return card->texture;
}

void Texture::Bind(int unit) const {
  // The unit is chosen first because Name may upload, which binds the texture to the active unit.
  glActiveTexture(GL_TEXTURE0 + unit);
  glBindTexture(GL_TEXTURE_2D, Name());
}

Picture Texture::ReadBack() const {
  if (!openContext || kind != Kind::Target) return {};
  // This framebuffer serves one reading and goes at the end of the method, while the texture
  // stays.
  GlFramebuffer source;
  source.Make();
  glBindFramebuffer(GL_READ_FRAMEBUFFER, source);
  glFramebufferTexture2D(GL_READ_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, Name(), 0);
  return ReadPixels(Width(), Height());
}

#pragma once
#include "engine/drawing/flat/Flat.h"
#include "engine/drawing/gl/Gl.h"

/// Brings what Flats have collected onto the screen, with as few draw calls as their textures allow.
class FlatDrawer {
 public:
  FlatDrawer();

  /// Forgets the last picture.
  void Begin();
  /// Puts some quads on top of those before.
  void Add(const Flat& flat, size_t firstQuad, size_t count);
  /// Something else will be drawn at this point, so what is added next starts a new batch.
  void Break() { isBroken = true; }
  /// Hands all of it to the graphics card.
  void Upload();

  /// Draws one batch into the bound framebuffer, as the "Frame" block says.
  void Draw(size_t batch);
  size_t BatchCount() const { return batches.size(); }

 private:
  static constexpr size_t mostTextures = 4;  // in a batch
  struct Batch {
    size_t firstQuad = 0, count = 0, textureCount = 0;
    std::array<const Texture*, mostTextures> textures = {};
  };
  Batch& BatchWith(const Texture* texture);

  Program program;
  GlVertexArray layout;
  GlBuffer vertexBuffer, indexBuffer;
  GlObject<&glGenSamplers, &glDeleteSamplers> smooth, points;
  std::vector<Flat::Vertex> vertices;
  std::vector<Batch> batches;
  size_t indexedQuads = 0;
  bool isBroken = false;
};

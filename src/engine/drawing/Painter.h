#pragma once
#include <map>
#include <span>

#include "engine/drawing/Camera.h"
#include "engine/drawing/FlatDrawer.h"
#include "engine/drawing/Frame.h"
#include "engine/drawing/Renderer.h"
#include "engine/drawing/Target.h"
#include "engine/input/Window.h"

/// Draws pictures, view by view: begin one, clear and paint as many views as it has, end it.
class Painter {
 public:
  void BeginTexture(const Texture& texture);
  void EndTexture(const Texture& texture);
  void BeginWindow(const Window& window);
  void EndWindow(const Window& window);

  /// The last picture that the window got.
  Picture WindowPicture() const;

  /// Covers a view's area of the bound target with what its camera starts from.
  void Clear(const View& view, Camera::Clear clear, Color background);

  /// Draws those that are in view into the bound target.
  void Paint(const View& view, std::span<Renderer* const> renderers);

 private:
  /// Something flat or see-through, which has to wait for its turn.
  struct Layer {
    int order;
    float depth;
    size_t firstQuad, count;
  };
  Target window;
  std::map<std::pair<int, int>, Target> aside;  // for textures, by their size
  GlFramebuffer textureFrame;
  FlatDrawer flats;
  GlBuffer frameBuffer;
  std::vector<Layer> layers;
};

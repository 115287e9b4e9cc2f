#pragma once
#include <map>
#include <span>

#include "engine/drawing/Camera.h"
#include "engine/drawing/Frame.h"
#include "engine/drawing/Quality.h"
#include "engine/drawing/Renderer.h"
#include "engine/drawing/effects/Defocus.h"
#include "engine/drawing/effects/OutlineDrawer.h"
#include "engine/drawing/effects/ScreenFilter.h"
#include "engine/drawing/flat/FlatDrawer.h"
#include "engine/drawing/gl/Target.h"
#include "engine/drawing/meshes/MeshDrawer.h"
#include "engine/drawing/meshes/ShadowMap.h"
#include "engine/input/Window.h"

/// Draws pictures, view by view: begin one, clear and paint as many views as it has, end it.
class Painter {
 public:
  Painter();

  /// What the pictures that follow may cost.
  void SetLuxury(const Luxury& luxury);

  void BeginTexture(const Texture& texture);
  void EndTexture(const Texture& texture);
  /// Answers how many pixels it draws for each one of the window's; views have to be scaled by that.
  float BeginWindow(const Window& window);
  void EndWindow(const Window& window);

  /// A picture for the game to keep; always with smooth edges.
  void BeginPicture(int width, int height);
  Picture EndPicture();

  /// The last picture that the window got.
  Picture WindowPicture();

  /// Covers a view's area with what its camera starts from; the sky comes with Paint.
  void Clear(const View& view, Camera::Clear clear, Color background);

  /// Draws those that are in view.
  struct Surroundings {
    const Light& light;
    bool hasShadows = false, hasSky = false;
  };
  void Paint(const View& view, const Surroundings& around, std::span<Renderer* const> renderers, uint64_t frameNumber);

  /// Draws lines around the shapes of some, on top of what was painted.
  struct Outlined {
    std::vector<Renderer*> renderers;
    Color color;  // with opacity 0 they only cover the lines of others
    bool isOverlay;
  };
  void PaintOutlines(const View& view, std::span<const Outlined> outlined);

  /// Blurs what is out of focus.
  void Blur(const View& view, float aperture, float focus) { defocus.Blur(*current, view, aperture, focus); }
  /// Changes what was painted as a camera's filter says.
  void Change(const View& view, const Material& filter) { screenFilter.Apply(*current, view, filter); }

 private:
  /// Something flat or see-through, which has to wait for its turn.
  struct Layer {
    int order, queue;
    float depth;
    const MeshList::Item* mesh;  // or else some quads
    size_t firstQuad, count;
  };
  void SetFrame(const Frame& frame);
  void CastShadows(Frame frame, const MeshList& meshes);
  void DrawSolid(const MeshList& meshes);
  void DrawSky(const View& view, const Light& light);
  void HideInside(const Object& whole, const MeshList& meshes);
  void DrawLayers(const Flat& flat, const MeshList& meshes);

  Luxury luxury;
  Target window, picture;
  std::map<std::pair<int, int>, Target> aside;  // for textures, by their size
  const Target* current = nullptr;
  GlFramebuffer textureFrame;
  GlBuffer frameBuffer;
  ShadowMap shadowMap;
  FlatDrawer flats;
  MeshDrawer meshDrawer;
  OutlineDrawer outlineDrawer;
  Defocus defocus;
  ScreenFilter screenFilter;
  Program sky;
  GlVertexArray nothing;  // for shaders that need no vertices

  std::vector<const MeshList::Item*> solids;
  std::vector<Layer> layers;
};

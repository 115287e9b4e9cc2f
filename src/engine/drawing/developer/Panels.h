#pragma once
#include "engine/drawing/gl/Gl.h"
#include "engine/scene/Service.h"
#include "engine/scene/Signal.h"

struct ImDrawData;
struct ImGuiContext;

/// Windows for developers, laid over the finished picture. Who has one listens to `draw` and makes it there with Dear
/// ImGui, anew each frame:
///
///   world.Get<Panels>().draw.Listen(this, [] { ImGui::Begin("Needs"); ... ImGui::End(); });
class Panels : public Service {
 public:
  explicit Panels(World& world);
  ~Panels() override;

  Signal<> draw;

 private:
  void Show();
  void HandOverInput();
  void Paint(const ImDrawData& data);

  World& world;
  ImGuiContext* const context;
  Program program;
  GlTexture letters;
  GlBuffer vertices, indices;
  GlVertexArray layout;
};

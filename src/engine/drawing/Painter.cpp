#include "engine/drawing/Painter.h"

#include <algorithm>

#include "engine/scene/Object.h"

void Painter::BeginTexture(const Texture& texture) {
  Target& target = aside[{texture.Width(), texture.Height()}];
  target.Fit(texture.Width(), texture.Height());
  target.Bind();
}

void Painter::EndTexture(const Texture& texture) {
  textureFrame.Make();
  glBindFramebuffer(GL_FRAMEBUFFER, textureFrame);
  glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture.Name(), 0);
  aside[{texture.Width(), texture.Height()}].CopyTo(textureFrame, texture.Width(), texture.Height());
}

void Painter::BeginWindow(const Window& shown) {
  window.Fit(shown.Width(), shown.Height());
  window.Bind();
}

void Painter::EndWindow(const Window& shown) {
  window.CopyTo(0, shown.Width(), shown.Height());
  glBindFramebuffer(GL_FRAMEBUFFER, 0);
}

Picture Painter::WindowPicture() const {
  return window.Read();
}

static void UseArea(const View& view) {
  const Vector2 low = view.area.low, size = view.area.Size();
  glViewport(int(low.x), int(low.y), int(size.x), int(size.y));
  glScissor(int(low.x), int(low.y), int(size.x), int(size.y));
}

void Painter::Clear(const View& view, Camera::Clear clear, Color background) {
  if (clear == Camera::Clear::Nothing) return;
  UseArea(view);
  glEnable(GL_SCISSOR_TEST);
  glDepthMask(true);
  const Color color = background * Color{background.a, background.a, background.a, 1};
  glClearColor(color.r, color.g, color.b, color.a);
  glClear(GL_DEPTH_BUFFER_BIT | (clear == Camera::Clear::Depth ? 0 : GL_COLOR_BUFFER_BIT));
  glDisable(GL_SCISSOR_TEST);
}

void Painter::Paint(const View& view, std::span<Renderer* const> renderers) {
  UseArea(view);
  const Frame frame{view.ToClip()};
  frameBuffer.Make();
  glBindBuffer(GL_UNIFORM_BUFFER, frameBuffer);
  glBufferData(GL_UNIFORM_BUFFER, sizeof frame, &frame, GL_STREAM_DRAW);
  glBindBufferBase(GL_UNIFORM_BUFFER, GLuint(GlBlock::Frame), frameBuffer);

  Flat flat(view);
  layers.clear();
  for (Renderer* renderer : renderers) {
    const size_t first = flat.textures.size();
    flat.LayOn(renderer->object->WorldPose());
    flat.ClipNothing();
    renderer->Draw(flat);
    if (flat.textures.size() > first)
      layers.push_back(
          {renderer->sortingOrder, view.Depth(renderer->object->Position()), first, flat.textures.size() - first});
  }
  std::ranges::stable_sort(layers, [](const Layer& a, const Layer& b) {
    return a.order != b.order ? a.order < b.order : a.depth > b.depth;
  });
  flats.Begin();
  for (const Layer& layer : layers) flats.Add(flat, layer.firstQuad, layer.count);
  flats.Upload();

  glEnable(GL_DEPTH_TEST);
  glDepthFunc(GL_LEQUAL);
  glDepthMask(false);
  glEnable(GL_BLEND);
  glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
  for (size_t batch = 0; batch < flats.BatchCount(); ++batch) flats.Draw(batch);
  glDisable(GL_BLEND);
}

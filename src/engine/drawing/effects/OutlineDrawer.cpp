#include "engine/drawing/effects/OutlineDrawer.h"

#include <algorithm>

/// Opacity 0 is outside of all shapes; inside it is from 0.5, for a shape without a line, to 1.
static const char rimShader[] = R"(
uniform sampler2D shapes;
uniform vec2 reach;
void main() {
  vec4 best = vec4(0);
  float cover = 0.;
  for (int i = 0; i < 24; i++) {
    float angle = float(i) * .7854, away = i < 16 ? 1. : .5;
    if (i >= 8 && i < 16) angle += .3927;
    vec4 texel = texture(shapes, place + vec2(cos(angle), sin(angle)) * reach * away);
    if (texel.a > best.a) best = texel;
    cover += texel.a > 0. ? 1. : 0.;
  }
  float inside = min(texture(shapes, place).a * 2., 1.), opacity = clamp(best.a * 2. - 1., 0., 1.);
  float share = (1. - inside) * opacity * min(cover / 4., 1.);
  result = vec4(best.rgb / max(best.a, .01) * best.a * share, share);
}
)";

OutlineDrawer::OutlineDrawer() : rim("rim", rimShader, {"shapes"}) {}

void OutlineDrawer::Draw(const Target& picture, const View& view, const Rect& area, const MeshList& meshes,
                         std::span<const Wish> wishes, MeshDrawer& drawer) {
  const float width = std::max(std::min(view.area.Size().x, view.area.Size().y) / 200, 1.5f);
  const Rect within =
      Rect{area.low - Vector2{width + 2, width + 2}, area.high + Vector2{width + 2, width + 2}}.Within(view.area);
  if (within.IsEmpty()) return;
  glEnable(GL_SCISSOR_TEST);
  const auto Scissor = [&](int margin) {
    glScissor(int(within.low.x) - margin, int(within.low.y) - margin, int(within.Size().x) + 1 + 2 * margin,
              int(within.Size().y) + 1 + 2 * margin);
  };

  Scissor(int(width) + 2);  // the rim looks this far beyond its area, and must not find shapes of earlier frames there
  shapes.Fit(picture.Width(), picture.Height());
  shapes.Bind();
  glClearColor(0, 0, 0, 0);
  glDepthMask(true);
  glClear(GL_COLOR_BUFFER_BIT);
  glDisable(GL_BLEND);
  glEnable(GL_DEPTH_TEST);
  glDepthFunc(GL_LEQUAL);
  glEnable(GL_POLYGON_OFFSET_FILL);  // what is drawn twice must not hide itself
  glPolygonOffset(-2, -50);
  // Those that other things may hide come first, with the depths of the whole picture; then only shapes hide shapes.
  for (const bool isOverlay : {false, true}) {
    if (std::ranges::none_of(wishes, [&](const Wish& wish) { return wish.isOverlay == isOverlay; })) continue;
    if (isOverlay) glClear(GL_DEPTH_BUFFER_BIT);
    else picture.CopyDepthTo(shapes);
    size_t item = 0;
    for (const auto& [pastItem, color, isOver] : wishes)
      for (; item < pastItem; ++item)
        if (isOver == isOverlay && meshes.items[item].part == 0)
          drawer.DrawShape(meshes.items[item], {color.r, color.g, color.b, 0.5f + 0.5f * color.a});
  }
  glDisable(GL_POLYGON_OFFSET_FILL);

  Scissor(0);
  picture.Bind();
  glEnable(GL_BLEND);
  glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
  glViewport(0, 0, picture.Width(), picture.Height());
  if (rim.Begin({shapes.Color()})) {
    glUniform2f(rim.Place("reach"), width / float(picture.Width()), width / float(picture.Height()));
    rim.Fill();
  }
  glDisable(GL_BLEND);
  glDisable(GL_SCISSOR_TEST);
}

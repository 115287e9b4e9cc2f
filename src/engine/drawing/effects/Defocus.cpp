/*
 * Blurs a finished picture by depth. A small copy is made whose alpha holds how far out of focus
 * it is, that copy is softened back and forth between two small targets, and the result is laid
 * over the sharp picture where the depths ask for it. Both the first and the last pass measure the
 * blur from a copy of the depths, so that copy has to be made before either.
 */
#include "engine/drawing/effects/Defocus.h"

#include <algorithm>
#include <cmath>

/// How much of what lies at a depth is out of focus.
static const std::string lens = R"(
uniform sampler2D picture;
uniform highp sampler2D depths;
uniform vec4 lens;  // near, far, aperture, focus
uniform vec3 pixel;  // in both directions; whether the view is orthographic
float Blur(vec2 at) {
  float near = lens.x, far = lens.y, deep = texture(depths, at).r * 2. - 1.;
  float away = pixel.z > .5 ? mix(near, far, deep * .5 + .5) : 2. * far * near / (far + near - deep * (far - near));
  return lens.z * (lens.w > 0. ? clamp(abs(1. - lens.w / away) * 3. - .15, 0., 1.) : 1.);
}
)";

/// Shrinks the picture; opacity becomes how much is out of focus.
static const char gatherShader[] = R"(
void main() {
  vec2 aside = pixel.xy * .25, across = vec2(aside.x, -aside.y);
  vec3 color = texture(picture, place + aside).rgb + texture(picture, place - aside).rgb +
               texture(picture, place + across).rgb + texture(picture, place - across).rgb;
  result = vec4(color * .25, Blur(place));
}
)";

/// One direction of a soft blur, wider where more is out of focus. What is sharp gives nothing to what lies beside it.
static const char softenShader[] = R"(
uniform sampler2D picture;
uniform vec2 way;
void main() {
  vec4 middle = texture(picture, place);
  vec2 step = way * mix(.3, 1.2, middle.a);
  vec3 color = middle.rgb * .2;
  float sum = .2, blur = middle.a * .2, weights = .2;
  for (int i = 1; i <= 4; i++) {
    float weight = exp(-float(i * i) * .12) * .2;
    for (float side = -1.; side < 2.; side += 2.) {
      vec4 texel = texture(picture, place + step * (side * float(i)));
      float share = weight * (texel.a + .02);
      color += texel.rgb * share;
      sum += share;
      blur += texel.a * weight;
      weights += weight;
    }
  }
  result = vec4(color / sum, blur / weights);
}
)";

/// Puts the blurred picture over what is out of focus, with soft edges between the two.
static const char mixShader[] = R"(
void main() {
  vec2 aside = pixel.xy * .5, across = vec2(aside.x, -aside.y);
  float share = (Blur(place + aside) + Blur(place - aside) + Blur(place + across) + Blur(place - across)) * .25;
  share = smoothstep(.04, .25, share);
  vec2 shift = .5 / vec2(textureSize(picture, 0)), other = vec2(shift.x, -shift.y);  // the small pixels must not show
  vec3 color = texture(picture, place + shift).rgb + texture(picture, place - shift).rgb +
               texture(picture, place + other).rgb + texture(picture, place - other).rgb;
  result = vec4(color * .25 * share, share);
}
)";

// The lens text is put in front of two shaders and gives them their uniforms and Blur. The texture
// names stand in the order in which Begin is given the textures.
Defocus::Defocus()
    : gather("out of focus", lens + gatherShader, {"picture", "depths"}),
      soften("soften", softenShader, {"picture"}),
      mix("mix", lens + mixShader, {"picture", "depths"}) {}

// The two targets must differ, as a texture cannot be read while it is drawn to. A step is one
// small pixel in one direction; the shader stretches it by 0.3 to 1.2, depending on the blur in
// alpha.
void Defocus::Soften(const Target& from, const Target& to, Vector2 step) {
  to.Bind();
  if (!soften.Begin({from.Color()})) return;
  glUniform2f(soften.Place("way"), step.x, step.y);
  soften.Fill();
}

void Defocus::Blur(const Target& picture, const View& view, float aperture, float focus) {
  // Small pictures of about the same height make the blur as wide on every screen.
  const int shrink = std::max(2, int(std::lround(float(std::min(picture.Width(), picture.Height())) / 200)));
  // A picture of 1920 by 1080 has shrink 5 and becomes 384 by 216. At least one pixel remains,
  // even of a very thin picture.
  const int width = std::max(picture.Width() / shrink, 1), height = std::max(picture.Height() / shrink, 1);
  const Vector2 pixel{1 / float(width), 1 / float(height)};
  // Uniforms belong to the program in use, so they are set only after the pass has begun. `one` is
  // the size of a pixel as a share of the picture sampled round: a small pixel for gather, a full
  // one for mix.
  const auto Begin = [&](ScreenPass& pass, const Target& from, Vector2 one) {
    if (!pass.Begin({from.Color(), whole.Depth()})) return false;
    // With focus 10 and aperture 1, a depth of 12.5 gives |1 - 0.8| * 3 - 0.15 = 0.45, and depths
    // from about 9.5 to 10.5 stay sharp. A focus of 0 or less blurs all depths alike, by the
    // aperture.
    glUniform4f(pass.Place("lens"), view.near, view.far, std::min(aperture, 1.f), focus);
    glUniform3f(pass.Place("pixel"), one.x, one.y, view.isOrthographic);
    return true;
  };
  for (Target* target : {&small, &other}) target->Fit(width, height);
  whole.Fit(picture.Width(), picture.Height());
  picture.CopyDepthTo(whole);
  picture.Finish();
  glViewport(0, 0, width, height);
  // Alpha carries the blur here, not opacity; blending would mix it with old contents.
  glDisable(GL_BLEND);
  small.Bind();
  if (Begin(gather, picture, pixel)) gather.Fill();
  // Each round goes sideways into `other` and upright back into `small`, so the result ends in
  // `small`, where the mix reads it.
  for (int round = 0; round < 3; ++round) {
    Soften(small, other, {pixel.x, 0});
    Soften(other, small, {0, pixel.y});
  }

  picture.Bind();
  glViewport(0, 0, picture.Width(), picture.Height());
  const Vector2 low = view.area.low, size = view.area.Size();
  glEnable(GL_SCISSOR_TEST);
  // The small passes covered the whole picture, but only this view's part of it may change.
  glScissor(int(low.x), int(low.y), int(size.x), int(size.y));
  glEnable(GL_BLEND);
  // The shader has already multiplied the colour by its share: a share of 0.25 adds a quarter of
  // the blur to three quarters of the sharp picture.
  glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
  if (Begin(mix, small, {1 / float(picture.Width()), 1 / float(picture.Height())})) mix.Fill();
  glDisable(GL_BLEND);
  glDisable(GL_SCISSOR_TEST);
}

/*
 * Repaints a picture through the shader that a material names, with one ScreenPass kept for each
 * path. Apply builds the pass on first use, copies colour and depth into before, then binds the
 * picture and fills the view's area from that copy. The detour is needed because OpenGL leaves it
 * undefined to read a texture while drawing into it.
 */
#include "engine/drawing/effects/ScreenFilter.h"

#include "engine/resources/Resources.h"

// Goes ahead of the game's own piece, which must define Paint. Depth undoes the projection: a
// stored 0 gives near, a stored 1 gives far.
static const char start[] = R"(
uniform sampler2D picture;
uniform highp sampler2D depths;
uniform vec4 lens;  // near, far, half the height seen at one metre or, when orthographic, at all; whether it is that
float Depth(vec2 place) {
  float near = lens.x, far = lens.y, deep = texture(depths, place).r * 2. - 1.;
  return lens.w > .5 ? mix(near, far, deep * .5 + .5) : 2. * far * near / (far + near - deep * (far - near));
}
vec3 Point(vec2 place) {
  vec2 size = vec2(textureSize(picture, 0));
  float away = Depth(place);
  return vec3((place * 2. - 1.) * vec2(size.x / size.y, 1) * lens.z * (lens.w > .5 ? 1. : away), away);
}
vec3 Normal(vec2 place) {
  vec2 pixel = 1. / vec2(textureSize(picture, 0));
  vec3 right = Point(place + vec2(pixel.x, 0)) - Point(place - vec2(pixel.x, 0));
  vec3 up = Point(place + vec2(0, pixel.y)) - Point(place - vec2(0, pixel.y));
  return normalize(cross(up, right));
}
vec4 Paint(vec2 place);
void main() { result = Paint(place); }
)";

void ScreenFilter::Apply(const Target& picture, const View& view, const Material& material) {
  auto found = passes.find(material.shader);
  if (found == passes.end()) {
    const std::string file = material.shader + ".glsl";
    // A file that cannot be read becomes a pass that leaves the picture unchanged; it is kept like
    // any other, so the file is not tried again.
    const std::string piece =
        Resources::ReadFile(file).value_or("vec4 Paint(vec2 place) { return texture(picture, place); }");
    found =
        passes.try_emplace(material.shader, file, start + piece, std::vector<std::string>{"picture", "depths"}).first;
  }
  ScreenPass& pass = found->second;

  before.Fit(picture.Width(), picture.Height());
  picture.CopyDepthTo(before);
  picture.Finish();
  picture.CopyTo(before);
  picture.Bind();
  if (!pass.Begin({before.Color(), before.Depth()})) return;
  glUniform4f(pass.Place("lens"), view.near, view.far, view.reach, view.isOrthographic);
  for (const auto& [name, value] : material.values)
    glUniform4f(pass.Place(name.c_str()), value.r, value.g, value.b, value.a);
  // Units 0 and 1 are taken by the copied colour and depth.
  int unit = 2;
  for (const auto& [name, texture] : material.maps)
    if (texture) {
      glUniform1i(pass.Place(name.c_str()), unit);
      texture->Bind(unit++);
    }
  const Vector2 low = view.area.low, size = view.area.Size();
  // The viewport spans the whole picture, so that places run from 0 to 1 over all of it; the
  // scissor alone limits the change to this view.
  glViewport(0, 0, picture.Width(), picture.Height());
  glEnable(GL_SCISSOR_TEST);
  glScissor(int(low.x), int(low.y), int(size.x), int(size.y));
  glDisable(GL_BLEND);
  pass.Fill();
  glDisable(GL_SCISSOR_TEST);
}

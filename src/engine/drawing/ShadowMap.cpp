/*
 * Looks at the world from a light and keeps the depths of what casts shadows in a texture. Look
 * fits an orthographic view round the casters, Begin readies the framebuffer and leaves it bound
 * for drawing, End closes the drawing, and Bind hands the texture to shaders. Look and Begin need
 * the same map size, since Look rounds to pixels of that size.
 */
#include "engine/drawing/ShadowMap.h"

// Needs at least one caster: the first box is the point of reference.
View ShadowMap::Look(const Light& light, const std::vector<Box>& casters, int mapSize) {
  View view;
  const Quaternion turn = Quaternion::Looking(-light.towards);
  view.right = turn * Vector3{1, 0, 0};
  view.up = turn * Vector3{0, 1, 0};
  view.forward = turn * Vector3{0, 0, 1};
  view.isOrthographic = true;
  view.area = {{0, 0}, {float(mapSize), float(mapSize)}};

  // Measured from the first box, so that far places keep their precision.
  const Vector3 base = casters[0].centre;
  Vector3 low, high;
  for (const Box& box : casters) {
    const Vector3 away = box.centre - base;
    // Half the box's extent along an axis: half (1, 2, 3) along (0.6, 0.8, 0) gives 0.6 + 1.6 =
    // 2.2.
    const auto Reach = [&](Vector3 axis) {
      return std::abs(axis.x) * box.half.x + std::abs(axis.y) * box.half.y + std::abs(axis.z) * box.half.z;
    };
    const Vector3 centre{Dot(away, view.right), Dot(away, view.up), Dot(away, view.forward)};
    const Vector3 half{Reach(view.right), Reach(view.up), Reach(view.forward)};
    low = Least(low, centre - half), high = Most(high, centre + half);
  }
  // It grows in steps and moves by whole pixels; otherwise the edges of shadows would crawl.
  const float needed = std::max({high.x - low.x, high.y - low.y, 1.f}) * 0.52f;
  // Rounds up to a power of 1.25: casters 10 metres wide need 5.2 and get 1.25^8, about 5.96.
  view.reach = std::pow(1.25f, std::ceil(std::log(needed) / std::log(1.25f)));
  const float pixel = view.PixelSize(1);
  // Rounds the absolute place, in double, and returns it relative to the base: with pixels of 0.5,
  // base 10.2 and middle 0.1 make 10.3, which snaps to 10.5 and returns 0.3.
  const auto Snap = [&](Vector3 axis, float middle) {
    const double place = double(Dot(base, axis)) + middle;
    return float(std::round(place / pixel) * pixel - Dot(base, axis));
  };
  static constexpr float spare = 30;  // metres before and behind, where others may cast and catch shadows
  view.eye = base + view.right * Snap(view.right, (low.x + high.x) / 2) +
             view.up * Snap(view.up, (low.y + high.y) / 2) + view.forward * (low.z - spare);
  view.near = 0;
  view.far = high.z - low.z + 2 * spare;
  return view;
}

void ShadowMap::Begin(int mapSize) {
  const bool isNew = framebuffer.Make();
  glBindFramebuffer(GL_FRAMEBUFFER, framebuffer);
  if (isNew || size != mapSize) {
    size = mapSize;
    depth.Make();
    glBindTexture(GL_TEXTURE_2D, depth);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_DEPTH_COMPONENT24, size, size, 0, GL_DEPTH_COMPONENT, GL_UNSIGNED_INT, nullptr);
    for (const auto& [what, how] : {std::pair<GLenum, GLint>{GL_TEXTURE_MIN_FILTER, GL_LINEAR},
                                    {GL_TEXTURE_MAG_FILTER, GL_LINEAR},
                                    {GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE},
                                    {GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE},
                                    {GL_TEXTURE_COMPARE_MODE, GL_COMPARE_REF_TO_TEXTURE}})
      glTexParameteri(GL_TEXTURE_2D, what, how);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_TEXTURE_2D, depth, 0);
  }
  glViewport(0, 0, size, size);
  // A clear obeys both the depth mask and the scissor, so the mask must be on and the scissor set
  // only afterwards; otherwise the border would keep old depths.
  glDepthMask(true);
  glClear(GL_DEPTH_BUFFER_BIT);
  // The outermost pixels stay empty, so that nothing beyond the map is in a shadow.
  glEnable(GL_SCISSOR_TEST);
  glScissor(1, 1, size - 2, size - 2);
}

void ShadowMap::End() {
  glDisable(GL_SCISSOR_TEST);
}

void ShadowMap::Bind(int unit) const {
  glActiveTexture(GLenum(GL_TEXTURE0 + unit));
  glBindTexture(GL_TEXTURE_2D, depth);
}

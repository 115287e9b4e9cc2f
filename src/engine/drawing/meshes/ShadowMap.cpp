#include "engine/drawing/meshes/ShadowMap.h"

View ShadowMap::Look(const Light& light, const View& camera, const std::vector<Box>& shown, int mapSize) {
  View view;
  const Quaternion turn = Quaternion::Looking(-light.towards);
  view.right = turn * Vector3{1, 0, 0};
  view.up = turn * Vector3{0, 1, 0};
  view.forward = turn * Vector3{0, 0, 1};
  view.isOrthographic = true;
  view.area = {{0, 0}, {float(mapSize), float(mapSize)}};

  // The space that the map covers, measured from the camera and along the light: around what is shown, but no wider
  // than what the camera sees of it.
  const auto AlongLight = [&](Vector3 away) {
    return Vector3{Dot(away, view.right), Dot(away, view.up), Dot(away, view.forward)};
  };
  static constexpr Vector3 farthest{1e9f, 1e9f, 1e9f};
  Vector3 low = farthest, high = -farthest, lowSeen = farthest, highSeen = -farthest;
  float deepest = camera.near;
  for (const Box& box : shown) {
    const Vector3 centre = AlongLight(box.centre - camera.eye);
    const Vector3 half{box.Reach(view.right), box.Reach(view.up), box.Reach(view.forward)};
    low = Least(low, centre - half);
    high = Most(high, centre + half);
    deepest = std::max(deepest, camera.Depth(box.centre) + box.Reach(camera.forward));
  }
  for (const float depth : {camera.near, std::min(deepest, camera.far)})
    for (const Vector2 corner : {camera.area.low, camera.area.high, Vector2{camera.area.low.x, camera.area.high.y},
                                 Vector2{camera.area.high.x, camera.area.low.y}}) {
      const Vector3 point = AlongLight(camera.FromScreen({corner.x, corner.y, depth}) - camera.eye);
      lowSeen = Least(lowSeen, point);
      highSeen = Most(highSeen, point);
    }
  const Vector3 from = Most(low, lowSeen), to = Least(high, highSeen), middle = (from + to) * 0.5f;

  // It grows in steps and moves by whole pixels; otherwise the edges of shadows would crawl.
  const float needed = std::max({to.x - from.x, to.y - from.y, 1.f}) * 0.52f;
  view.reach = std::pow(1.25f, std::ceil(std::log(needed) / std::log(1.25f)));
  const double pixel = view.PixelSize(1);
  const Vector3 eye = AlongLight(camera.eye);
  const auto Snapped = [&](double start, double place) {
    return float(std::round((start + place) / pixel) * pixel - start);
  };
  static constexpr float spare = 30;  // metres in front and behind, where others may cast and catch shadows
  view.eye = camera.eye + view.right * Snapped(eye.x, middle.x) + view.up * Snapped(eye.y, middle.y) +
             view.forward * (low.z - spare);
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

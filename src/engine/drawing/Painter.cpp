/*
 * Paints views into an offscreen target, which an End method then copies to a texture or the
 * window, or reads out as a picture. Each Begin method sets the current target, and clearing,
 * painting, blurring and filtering work on that one. Paint collects quads and meshes from the
 * renderers, then draws shadows, solid meshes, sky and finally see-through layers. That order
 * matters, because the later passes test against the depths of the earlier ones and rely on GL
 * state they leave behind.
 */
#include "engine/drawing/Painter.h"

#include <set>

#include <algorithm>

#include "engine/scene/Object.h"

// One triangle covers the whole view: vertices 0, 1 and 2 land on (-1, -1), (3, -1) and (-1, 3).
// With z equal to w the sky lies at the greatest depth, so it shows only where nothing solid was
// drawn.
static const char skyVertexShader[] = R"(
uniform vec3 across, upwards;
out vec3 direction;
void main() {
  vec2 corner = vec2(gl_VertexID & 1, gl_VertexID >> 1) * 4. - 1.;
  direction = forward.xyz + across * corner.x + upwards * corner.y;
  gl_Position = vec4(corner, 1, 1);
}
)";

static const char skyFragmentShader[] = R"(
in vec3 direction;
uniform vec4 horizon, zenith;
out vec4 result;
void main() { result = mix(horizon, zenith, smoothstep(-.1, .8, normalize(direction).y)); }
)";

Painter::Painter() : sky({"sky", Frame::text, skyVertexShader, skyFragmentShader, {}}) {}

void Painter::SetLuxury(const Luxury& newLuxury) {
  luxury = newLuxury;
  meshDrawer.shadowTaps = luxury.shadowTaps;
  meshDrawer.hasFlecks = luxury.hasFlecks;
}

void Painter::BeginTexture(const Texture& texture) {
  // Textures of equal size share a target, since each is copied out before the next begins. Map
  // entries stay where they are, so the pointer in current survives later insertions.
  Target& target = aside[{texture.Width(), texture.Height()}];
  target.Fit(texture.Width(), texture.Height(), luxury.samples);
  current = &target;
  target.Bind();
}

void Painter::EndTexture(const Texture& texture) {
  current->Finish();
  textureFrame.Make();
  glBindFramebuffer(GL_FRAMEBUFFER, textureFrame);
  glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture.Name(), 0);
  current->CopyTo(textureFrame, texture.Width(), texture.Height());
}

float Painter::BeginWindow(const Window& shown) {
  const int rows = std::min(shown.Width(), shown.Height());
  // With 720 rows at most, a window of 1920 by 1080 gives 720 / 1080 = 0.667 and a target of 1280
  // by 720. The shorter side decides, so upright windows are limited alike.
  const float share = luxury.mostRows && rows > luxury.mostRows ? float(luxury.mostRows) / float(rows) : 1;
  window.Fit(int(std::lround(float(shown.Width()) * share)), int(std::lround(float(shown.Height()) * share)),
             luxury.samples);
  current = &window;
  window.Bind();
  return share;
}

void Painter::EndWindow(const Window& shown) {
  window.Finish();
  window.CopyTo(0, shown.Width(), shown.Height());
  glBindFramebuffer(GL_FRAMEBUFFER, 0);
}

void Painter::BeginPicture(int width, int height) {
  picture.Fit(width, height, std::max(luxury.samples, 4));
  current = &picture;
  picture.Bind();
}

Picture Painter::EndPicture() {
  picture.Finish();
  return picture.Read();
}

Picture Painter::WindowPicture() {
  const Window* shown = Window::Current();
  // A target as wide as the window is read directly; a coarser one is first stretched to window
  // size. That borrows the picture target, so this must not be called between BeginPicture and
  // EndPicture.
  if (!shown || shown->Width() == window.Width() || !window.Width()) return window.Read();
  picture.Fit(shown->Width(), shown->Height(), 1);
  window.CopyTo(picture);
  return picture.Read();
}

static void UseArea(const View& view) {
  const Vector2 low = view.area.low, size = view.area.Size();
  glViewport(int(low.x), int(low.y), int(size.x), int(size.y));
  glScissor(int(low.x), int(low.y), int(size.x), int(size.y));
}

void Painter::Clear(const View& view, Camera::Clear clear, Color background) {
  if (clear == Camera::Clear::Nothing) return;
  UseArea(view);
  // glClear ignores the viewport; the scissor keeps it off the areas of other cameras.
  glEnable(GL_SCISSOR_TEST);
  // Drawing sky or layers leaves depth writing off, and glClear would then leave the old depths in
  // place.
  glDepthMask(true);
  // Colours are stored multiplied by their opacity, as the blending in DrawLayers expects: (1,
  // 0.5, 0, 0.5) becomes (0.5, 0.25, 0, 0.5).
  const Color color = background * Color{background.a, background.a, background.a, 1};
  glClearColor(color.r, color.g, color.b, color.a);
  glClear(GL_DEPTH_BUFFER_BIT | (clear == Camera::Clear::Depth ? 0 : GL_COLOR_BUFFER_BIT));
  glDisable(GL_SCISSOR_TEST);
}

void Painter::SetFrame(const Frame& frame) {
  frameBuffer.Make();
  glBindBuffer(GL_UNIFORM_BUFFER, frameBuffer);
  glBufferData(GL_UNIFORM_BUFFER, sizeof frame, &frame, GL_STREAM_DRAW);
  glBindBufferBase(GL_UNIFORM_BUFFER, GLuint(GlBlock::Frame), frameBuffer);
}

void Painter::Paint(const View& view, const Surroundings& around, std::span<Renderer* const> renderers,
                    uint64_t frameNumber) {
  Flat flat(view);
  MeshList meshes(view);
  layers.clear();
  std::vector<Box> shown;                          // what shadows may fall on
  std::vector<std::pair<Renderer*, Box>> casters;  // out of view, but their shadows may not be
  // Answers whether the renderer added meshes. Those added with isSeen false take part in the
  // shadow pass only.
  const auto AddMeshes = [&](Renderer* renderer, bool isSeen) {
    const size_t before = meshes.meshCount;
    meshes.role = {isSeen, renderer->CastsShadows(), renderer->object, true};
    renderer->DrawMeshes(meshes);
    return meshes.meshCount > before;
  };
  for (Renderer* renderer : renderers) {
    const std::optional<Box> bounds = renderer->Bounds();
    if (bounds && !view.Sees(*bounds)) {
      if (renderer->CastsShadows()) casters.push_back({renderer, *bounds});
      continue;
    }
    renderer->seenInFrame = frameNumber;
    const size_t first = flat.textures.size();
    flat.LayOn(renderer->object->WorldPose());
    flat.ClipNothing();
    renderer->Draw(flat);
    // The layer remembers a range of quads in flat, so flat must live until DrawLayers is done.
    if (const size_t count = flat.textures.size() - first)
      layers.push_back({renderer->sortingOrder, 3000, view.Depth(renderer->object->Position()), nullptr, first, count});
    if (AddMeshes(renderer, true) && bounds) shown.push_back(*bounds);
  }
  const bool hasShadows = around.hasShadows && luxury.shadowMapSize > 0 && !shown.empty();
  // The sun's view is made for the boxes in shown, so it can be known only after the loop above.
  // Casters out of the camera's sight are then added if the sun's view holds them.
  const View sun = hasShadows ? ShadowMap::Look(around.light, view, shown, luxury.shadowMapSize) : View{};
  if (hasShadows)
    for (const auto& [renderer, bounds] : casters)
      if (sun.Sees(bounds)) AddMeshes(renderer, false);

  const auto Numbers = [](Vector3 v, float w) { return Frame::Four{v.x, v.y, v.z, w}; };
  const auto Strength = [](Color c) { return Frame::Four{c.r, c.g, c.b, c.a}; };
  Frame frame{.toClip = view.ToClip(view.eye),
              .forward = Numbers(view.forward, view.isOrthographic),
              .towardsLight = Numbers(around.light.towards.Normalized(), 0),
              .key = Strength(around.light.key),
              .sky = Strength(around.light.sky),
              .floor = Strength(around.light.floor)};
  // Has to precede CastShadows, which already draws these meshes.
  if (!meshes.items.empty()) meshDrawer.Upload(meshes);
  if (hasShadows) {
    frame.toShadow = sun.ToClip(view.eye);
    // The blur is a share of the map, so it shrinks as the map covers more: a reach of 5 gives
    // 0.007 and a step of 1.6 * 0.007 * 5 = 0.056 metres. Below a reach of about 2.7 the limit of
    // 0.013 holds.
    const float blur = std::min(0.035f / sun.reach, 0.013f);
    static constexpr float longest = 25;  // metres; dogs leave no shadows in the room below theirs
    frame.shadow = {0.01f * sun.reach / sun.far, blur, 1.6f * blur * sun.reach, longest / sun.far};
    CastShadows(frame, meshes);
  }
  UseArea(view);
  // CastShadows has put the sun's matrix into the uniform block, so the camera's frame must be set
  // after it.
  SetFrame(frame);
  DrawSolid(meshes);
  if (around.hasSky) DrawSky(view, around.light);
  DrawLayers(flat, meshes);
}

/// Around all that a box may cover, in pixels.
static Rect AreaOf(const View& view, const Box& box) {
  // The nearest point of the box lies before the near plane, where projected corners can't be
  // relied on, so the whole view is taken.
  if (view.Depth(box.centre) - box.Reach(view.forward) < view.near) return view.area;
  // Starts inside out, so that the first corner sets both ends.
  Rect area{{1e9f, 1e9f}, {-1e9f, -1e9f}};
  for (int corner = 0; corner < 8; ++corner) {
    const Vector3 side{corner & 1 ? 1.f : -1.f, corner & 2 ? 1.f : -1.f, corner & 4 ? 1.f : -1.f};
    const Vector3 point = view.ToScreen(box.centre + box.half * side);
    area.low = {std::min(area.low.x, point.x), std::min(area.low.y, point.y)};
    area.high = {std::max(area.high.x, point.x), std::max(area.high.y, point.y)};
  }
  return area;
}

void Painter::PaintOutlines(const View& view, std::span<const Outlined> outlined) {
  MeshList meshes(view);
  std::vector<OutlineDrawer::Wish> wishes;
  std::optional<Box> all;
  for (const Outlined& one : outlined) {
    for (Renderer* renderer : one.renderers) {
      const std::optional<Box> bounds = renderer->Bounds();
      if (!bounds || !view.Sees(*bounds)) continue;
      renderer->DrawMeshes(meshes);
      if (one.color.a > 0) all = all ? all->Around(*bounds) : *bounds;
    }
    // Stores where this outline's meshes end; they begin where those of the previous wish ended.
    // The wish is added even if no renderer was in view, and then its range is empty.
    wishes.push_back({meshes.items.size(), one.color, one.isOverlay});
  }
  if (!all) return;
  meshDrawer.Upload(meshes);
  UseArea(view);
  outlineDrawer.Draw(*current, view, AreaOf(view, *all), meshes, wishes, meshDrawer);
}

void Painter::CastShadows(Frame frame, const MeshList& meshes) {
  // The frame is a copy, so the caller's matrix stays as it was.
  frame.toClip = frame.toShadow;
  SetFrame(frame);
  shadowMap.Begin(luxury.shadowMapSize);
  glDisable(GL_BLEND);
  glEnable(GL_DEPTH_TEST);
  glDepthFunc(GL_LEQUAL);
  for (const MeshList::Item& item : meshes.items)
    if (item.castsShadow && item.part == 0 && !item.isSeeThrough) meshDrawer.DrawShape(item, {});
  shadowMap.End();
  shadowMap.Bind(MeshDrawer::shadowUnit);
  // Drawing goes on in the picture, not in the shadow map.
  current->Bind();
}

void Painter::DrawSolid(const MeshList& meshes) {
  solids.clear();
  for (const MeshList::Item& item : meshes.items)
    if (item.isSeen && !item.isSeeThrough) solids.push_back(&item);
  // Near things first, for what they hide need not be computed.
  std::ranges::stable_sort(solids, [](const MeshList::Item* a, const MeshList::Item* b) {
    return a->queue != b->queue ? a->queue < b->queue : a->depth < b->depth;
  });
  glEnable(GL_DEPTH_TEST);
  glDepthFunc(GL_LEQUAL);
  glDepthMask(true);
  glDisable(GL_BLEND);
  for (const MeshList::Item* item : solids) meshDrawer.Draw(*item);
}

void Painter::DrawSky(const View& view, const Light& light) {
  if (!sky.Use()) return;
  // An orthographic view has the same direction everywhere, so its sky is a single colour.
  const float high = view.isOrthographic ? 0 : view.reach;
  const Vector3 across = view.right * (high * view.Aspect()), upwards = view.up * high;
  glUniform3f(sky.Place("across"), across.x, across.y, across.z);
  glUniform3f(sky.Place("upwards"), upwards.x, upwards.y, upwards.z);
  glUniform4f(sky.Place("horizon"), light.horizon.r, light.horizon.g, light.horizon.b, 1);
  glUniform4f(sky.Place("zenith"), light.zenith.r, light.zenith.g, light.zenith.b, 1);
  glDisable(GL_CULL_FACE);
  glDepthMask(false);
  nothing.Make();
  glBindVertexArray(nothing);
  glDrawArrays(GL_TRIANGLES, 0, 3);
}

/// Draws only how far away the skin is, so that nothing behind it passes the depth test.
void Painter::HideInside(const Object& whole, const MeshList& meshes) {
  glColorMask(false, false, false, false);
  glDepthMask(true);
  for (const MeshList::Item& item : meshes.items)
    if (item.isSeen && item.material->hidesInside && &item.owner->Root() == &whole) meshDrawer.DrawShape(item, {});
  // Leaves depth writing off again, as DrawLayers needs it for the layers that follow.
  glDepthMask(false);
  glColorMask(true, true, true, true);
}

void Painter::DrawLayers(const Flat& flat, const MeshList& meshes) {
  for (const MeshList::Item& item : meshes.items)
    if (item.isSeen && item.isSeeThrough) layers.push_back({item.sortingOrder, item.queue, item.depth, &item, 0, 0});
  std::ranges::stable_sort(layers, [](const Layer& a, const Layer& b) {
    // Sorting order goes first, then queue, then distance with the farthest first, since blending
    // needs what lies behind to be there already.
    return std::tuple(a.order, a.queue, -a.depth) < std::tuple(b.order, b.queue, -b.depth);
  });
  flats.Begin();
  std::vector<size_t> batchesBefore;  // for each mesh
  for (const Layer& layer : layers)
    if (layer.mesh) {
      // Quads are uploaded together but must be drawn between the meshes, so this notes how many
      // batches precede each mesh, and Break keeps a batch from running across it. With {1, 3} and
      // 4 batches, the turn is batch 0, mesh, batches 1 and 2, mesh, batch 3.
      batchesBefore.push_back(flats.BatchCount());
      flats.Break();
    } else flats.Add(flat, layer.firstQuad, layer.count);
  flats.Upload();

  glEnable(GL_DEPTH_TEST);
  glDepthFunc(GL_LEQUAL);
  glDepthMask(false);
  glEnable(GL_BLEND);
  glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
  size_t batch = 0, mesh = 0;
  const auto DrawFlats = [&](size_t end) {
    if (batch < end) glDisable(GL_CULL_FACE);
    while (batch < end) flats.Draw(batch++);
  };
  std::set<const Object*> hidden;
  for (const Layer& layer : layers)
    if (layer.mesh) {
      DrawFlats(batchesBefore[mesh++]);
      // The insertion succeeds once for each root object, so all its skins lay down their depths
      // before the first of them is coloured, and just the nearest surface shows.
      if (layer.mesh->material->hidesInside)
        if (const Object& whole = layer.mesh->owner->Root(); hidden.insert(&whole).second) HideInside(whole, meshes);
      meshDrawer.Draw(*layer.mesh);
    }
  DrawFlats(flats.BatchCount());
  glDisable(GL_BLEND);
}

/*
 * Turns the cameras and renderers of one world into a frame. Draw groups the active cameras by
 * target, tells each that its turn has come and passes its view through Show to the painter;
 * without a window, or when switched off, LookOnly does just the telling and the marking of what
 * is seen. The lists of cameras, renderers and outlines span all worlds, so the loops over them
 * compare worlds themselves. Portray uses the painter on its own, without any camera.
 */
#include "engine/drawing/Drawing.h"

#include "engine/drawing/Painter.h"
#include "engine/drawing/effects/Outline.h"
#include "engine/input/Window.h"
#include "engine/scene/Scene.h"

Drawing::Drawing(World& world) : world(world), painter(std::make_unique<Painter>()) {
  if (Window::Current() && Window::Current()->IsInMemory()) quality = Quality::Low;
}
Drawing::~Drawing() = default;

Ref<Camera> Drawing::MainCamera() const {
  for (Camera* camera : Camera::all)
    if (camera->isMain && camera->IsActive() && &camera->object->world == &world) return camera;
  return nullptr;
}

std::vector<Ref<Camera>> Drawing::WindowCameras() const {
  std::vector<Ref<Camera>> cameras;
  for (Camera* camera : Camera::all)
    if (!camera->target && camera->IsActive() && &camera->object->world == &world) cameras.push_back(camera);
  // Sorting stably and then reversing gives the exact opposite of the drawing order, ties
  // included: A, B, C with priorities 0, 1, 0 are drawn as A, C, B and listed as B, C, A.
  std::ranges::stable_sort(cameras, {}, [](const Ref<Camera>& camera) { return camera->priority; });
  std::ranges::reverse(cameras);
  return cameras;
}

Vector2 Drawing::ScreenSize() const {
  const Window* window = Window::Current();
  return window ? Vector2{float(window->Width()), float(window->Height())} : Vector2{1280, 720};
}

View Drawing::ScreenView() const {
  const Vector2 size = ScreenSize();
  View view;
  view.eye = {size.x / 2, size.y / 2, -1000};
  view.isOrthographic = true;
  view.reach = size.y / 2;
  view.near = 0;
  view.far = 2000;
  view.area = {{0, 0}, size};
  return view;
}

std::vector<Renderer*> Drawing::Shown(int layersSeen, bool isOnScreen) {
  std::vector<Renderer*> shown;
  for (Renderer* renderer : Renderer::all) {
    if (renderer->isDrawnElsewhere || renderer->isOnScreen != isOnScreen) continue;
    if (!renderer->IsActive() || &renderer->object->world != &world) continue;
    // The shift binds tighter than the &, so this tests the bit of the object's layer: a mask of 8
    // shows layer 3 alone, and -1 shows every layer.
    if (!(layersSeen >> renderer->object->layer & 1)) continue;
    shown.push_back(renderer);
  }
  return shown;
}

Picture Drawing::ScreenPicture() const {
  return painter->WindowPicture();
}

void Drawing::Show(Camera& camera, const View& view) {
  painter->Clear(view, camera.clear, camera.background);
  painter->Paint(view, {light, camera.showsShadows, camera.clear == Camera::Clear::Sky}, Shown(camera.layers, false),
                 world.clock.frameNumber);
  // Without a sharp distance the outlines are painted before the blur and soften with the rest;
  // otherwise they come after it and stay crisp. The filter runs last, so it changes them too.
  const bool isAllBlurred = camera.aperture > 0 && !(camera.focus > 0);  // then so are the outlines
  if (isAllBlurred) ShowOutlines(view, camera.layers);
  if (camera.aperture > 0) painter->Blur(view, camera.aperture, camera.focus);
  if (!isAllBlurred) ShowOutlines(view, camera.layers);
  if (camera.filter) painter->Change(view, *camera.filter);
}

void Drawing::ShowOutlines(const View& view, int layersSeen) {
  std::vector<Painter::Outlined> outlined;
  bool isAnyShown = false;
  for (Outline* outline : Outline::all) {
    if (!outline->IsActive() || &outline->object->world != &world) continue;
    // An outline without strength still counts when it is an occluder: its opacity becomes 0, and
    // it covers the lines of others. If nothing but such outlines remain, there is nothing to
    // paint.
    if (!(outline->strength > 0) && !outline->isOccluder) continue;
    const Color color = outline->color * Color{1, 1, 1, outline->strength};
    Painter::Outlined& one = outlined.emplace_back(Painter::Outlined{{}, color, outline->isOverlay});
    isAnyShown |= color.a > 0;
    for (const Ref<Renderer>& renderer : outline->object->GetAllBelow<Renderer>())
      if (layersSeen >> renderer->object->layer & 1) one.renderers.push_back(&*renderer);
  }
  if (isAnyShown) painter->PaintOutlines(view, outlined);
}

Picture Drawing::Portray(const Object& subject, int width, int height, Vector3 direction,
                         std::optional<CloseUp> closeUp) {
  std::vector<Renderer*> renderers;
  std::optional<Box> all;
  for (const Ref<Renderer>& renderer : subject.GetAllBelow<Renderer>()) {
    const std::optional<Box> bounds = renderer->Bounds();
    if (renderer->isDrawnElsewhere || renderer->isOnScreen || !bounds) continue;
    renderers.push_back(&*renderer);
    all = all ? all->Around(*bounds) : *bounds;
  }
  if (!Window::Current() || width <= 0 || height <= 0 || !all) return {};

  View view;
  const Quaternion turn = Quaternion::Looking(direction);
  view.right = turn * Vector3{1, 0, 0};
  view.up = turn * Vector3{0, 1, 0};
  view.forward = turn * Vector3{0, 0, 1};
  view.isOrthographic = true;
  view.area = {{0, 0}, {float(width), float(height)}};
  // The larger need wins, height or width: a box reaching 1 up and 3 sideways in a 200 by 100
  // picture needs max(1, 3 / 2) = 1.5, and 1.56 with the margin. The 0.001 keeps a flat or empty
  // box from giving a height of zero.
  view.reach = std::max({all->Reach(view.up), all->Reach(view.right) / view.Aspect(), 0.001f}) * 1.04f;
  const float deep = all->Reach(view.forward) + 1;
  view.eye = all->centre - view.forward * deep;
  if (closeUp) {
    view.reach = closeUp->reach;
    // Moves the eye sideways only, so its depth before the box stays the same and near and far
    // still enclose the whole subject.
    view.eye = closeUp->centre - view.forward * Dot(closeUp->centre - view.eye, view.forward);
  }
  view.near = 0;
  view.far = 2 * deep;
  painter->SetLuxury(Luxury::Of(quality));
  painter->BeginPicture(width, height);
  painter->Clear(view, Camera::Clear::Color, {0, 0, 0, 0});
  painter->Paint(view, {light}, renderers, world.clock.frameNumber);
  return painter->EndPicture();
}

void Drawing::LookOnly() {
  // Goes by index because a beforeDrawing listener may create a camera, and the growing list would
  // invalidate iterators.
  for (size_t i = 0; i < Camera::all.size(); ++i) {
    Camera& camera = *Camera::all[i];
    if (!camera.IsActive() || &camera.object->world != &world) continue;
    camera.beforeDrawing();
    const View view = camera.Look();
    for (Renderer* renderer : Shown(camera.layers, false))
      if (const std::optional<Box> bounds = renderer->Bounds(); !bounds || view.Sees(*bounds))
        renderer->seenInFrame = world.clock.frameNumber;
  }
}

void Drawing::Draw() {
  Window* window = Window::Current();
  if (!window || !isOn) return LookOnly();

  painter->SetLuxury(Luxury::Of(quality));
  std::map<std::shared_ptr<Texture>, std::vector<Camera*>> cameras;  // by where they draw
  for (Camera* camera : Camera::all)
    if (camera->IsActive() && &camera->object->world == &world) cameras[camera->target].push_back(camera);
  for (auto& [target, sharing] : cameras) std::ranges::stable_sort(sharing, {}, &Camera::priority);

  // The lambdas hold this by reference: it stays 1 for textures and takes the window's value from
  // BeginWindow. At 0.5 an area of 1920 by 1080 shrinks to 960 by 540.
  float share = 1;  // pixels drawn for each one that is asked for
  const auto Scaled = [&](View view) {
    view.area = {view.area.low * share, view.area.high * share};
    return view;
  };
  const auto ShowInTurn = [&](Camera& camera) {
    // Comes before Look, so that what a listener changes on the camera still counts in this frame.
    camera.beforeDrawing();
    Show(camera, Scaled(camera.Look()));
  };
  // Textures come first, so that the window's cameras can show this frame's contents.
  for (const auto& [target, sharing] : cameras) {
    if (!target) continue;
    painter->BeginTexture(*target);
    for (Camera* camera : sharing) ShowInTurn(*camera);
    painter->EndTexture(*target);
  }
  share = painter->BeginWindow(*window);
  for (Camera* camera : cameras[nullptr]) ShowInTurn(*camera);
  const View screen = Scaled(ScreenView());
  // Keeps the colours but forgets the distances, so nothing in the world can hide what lies on the
  // screen.
  painter->Clear(screen, Camera::Clear::Depth, {});
  painter->Paint(screen, {light}, Shown(-1, true), world.clock.frameNumber);
  painter->EndWindow(*window);
  for (const auto& call : beforeShowing) call();
  window->Show();
}

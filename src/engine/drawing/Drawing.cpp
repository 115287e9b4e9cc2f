#include "engine/drawing/Drawing.h"

#include "engine/drawing/Painter.h"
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
    if (!(layersSeen >> renderer->object->layer & 1)) continue;
    shown.push_back(renderer);
  }
  return shown;
}

Picture Drawing::ScreenPicture() const {
  return painter->WindowPicture();
}

void Drawing::Show(Camera& camera) {
  camera.beforeDrawing();
  const View view = camera.Look();
  painter->Clear(view, camera.clear, camera.background);
  painter->Paint(view, {light, camera.showsShadows, camera.clear == Camera::Clear::Sky}, Shown(camera.layers, false),
                 world.clock.frameNumber);
}

void Drawing::Draw() {
  Window* window = Window::Current();
  if (!window || !isOn) return;

  painter->SetLuxury(Luxury::Of(quality));
  std::map<std::shared_ptr<Texture>, std::vector<Camera*>> cameras;  // by where they draw
  for (Camera* camera : Camera::all)
    if (camera->IsActive() && &camera->object->world == &world) cameras[camera->target].push_back(camera);
  for (auto& [target, sharing] : cameras) std::ranges::stable_sort(sharing, {}, &Camera::priority);

  for (const auto& [target, sharing] : cameras) {
    if (!target) continue;
    painter->BeginTexture(*target);
    for (Camera* camera : sharing) Show(*camera);
    painter->EndTexture(*target);
  }
  painter->BeginWindow(*window);
  for (Camera* camera : cameras[nullptr]) Show(*camera);
  const View screen = ScreenView();
  painter->Clear(screen, Camera::Clear::Depth, {});
  painter->Paint(screen, {light}, Shown(-1, true), world.clock.frameNumber);
  painter->EndWindow(*window);
  for (const auto& call : beforeShowing) call();
  window->Show();
}

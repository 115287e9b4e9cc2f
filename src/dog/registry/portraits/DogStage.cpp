#include "dog/registry/portraits/DogStage.h"

#include "dog/registry/roster/DogRegistration.h"
#include "engine/canvas/PointerEvent.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/meshes/MeshRenderer.h"
#include "engine/input/Input.h"
#include "engine/sound/Sound.h"
#include "persistence/settings/GameControls.h"
#include "presentation/kit/KitPiece.h"

COMPONENT(DogStage)

static constexpr float maxTilt = 60;  // degrees

void DogStage::Show(const SaveableDog& dog) {
  const SaveableDoggyBrain brain = dog.brain.value_or(SaveableDoggyBrain{.dogAge = DogAge::ADULT});
  Show(DogRequest{.dogGene = dog.dogGene,
                  .customDogAge = brain.dogAge,
                  .isGhost = dog.isGhost,
                  .customDogAgeProgress = brain.dogAgeProgress});
}

void DogStage::Show(const SaveableDogCore& core) {
  Show(DogRequest{.dogGene = core.dogGene, .customDogAge = core.dogAge});
}

void DogStage::Show(DogRequest looks) {
  Clear();
  wanted = std::move(looks);
  loadingDogText->Activate();
  if (!isLoadingDog) RequestDog();
}

void DogStage::Adopt(Ref<Object> dog) {
  Clear();
  if (!camera) BuildStudio();
  dog->SetWorldPose({place, {}, dog->Scale()});
  Present(dog);
}

void DogStage::Clear() {
  wanted.reset();
  needsDogRefresh = isLoadingDog;
  loadingDogText->Deactivate();
  if (currentlyRotatedDog) currentlyRotatedDog->Remove();
  object->Get<KitPiece>()->icon = nullptr;
  if (camera) camera->Disable();
}

void DogStage::RequestDog() {
  if (!camera) BuildStudio();
  DogRequest request = *wanted;
  request.pos = place;
  request.rot = {};
  request.isDisplayDog = true;
  request.callback = [self = Ref(this)](Ref<Object> dog) {
    if (self) self->OnNewDogCreated(dog);
    else if (dog) dog->Remove();
  };
  isLoadingDog = true;
  Global<DogRegistration>()->RequestNewDog(std::move(request));
}

void DogStage::OnNewDogCreated(Ref<Object> dog) {
  isLoadingDog = false;
  if (std::exchange(needsDogRefresh, false)) {
    if (dog) dog->Remove();
    if (wanted) RequestDog();
    return;
  }
  loadingDogText->Deactivate();
  if (!dog) return;
  Present(dog);
  object->world.Get<Sound>().Play(arrivalSound);
  dogArrived();
}

void DogStage::Present(Ref<Object> dog) {
  currentlyRotatedDog = dog;
  Measure();
  shownSeconds = 0;
  if (!keepsView) {
    zoom = 1;
    tilt = 0;
    draggedAngle.reset();
  }
  EachFrame();
  camera->Enable(IsActive());
  object->Get<KitPiece>()->icon = camera->target;
}

// --- the studio

/// Studios stand in a row far below the home, out of each other's sight.
void DogStage::BuildStudio() {
  static constexpr float apart = 80, distance = 30;
  const auto others = object->world.TopObjects();
  std::string name;
  int number = 0;
  do name = "Studio " + std::to_string(++number);
  while (std::ranges::count(others, name, [](const Ref<Object>& other) { return other->name; }));
  place = {float(number) * apart, -900, 0};

  camera = object->world.Make(name)->Add<Camera>();
  camera->Disable();
  camera->object->SetRotation(Quaternion::FromAngles({12, 0, 0}));  // as the turntable is drawn
  camera->isOrthographic = true;
  camera->far = 2 * distance;
  camera->clear = Camera::Clear::Color;
  camera->background = {0, 0, 0, 0};
  camera->showsShadows = false;
  camera->target = Texture::Target(int(float(resolution) * pictureAspect), resolution);
}

/// The dog stands with its waist over the middle of the turntable.
void DogStage::Measure() {
  top = radius = 0;
  for (const Ref<MeshRenderer>& part : currentlyRotatedDog->GetAllBelow<MeshRenderer>()) {
    const std::optional<Box> bounds = part->Bounds();
    if (!bounds) continue;
    const Vector3 middle = bounds->centre - place;
    top = std::max(top, middle.y + bounds->half.y);
    radius = std::max(radius, std::hypot(middle.x, middle.z) + std::max(bounds->half.x, bounds->half.z));
  }
}

/// Metres that the camera has to see, so that no part of the dog leaves the picture as it turns.
float DogStage::NeededHeight() const {
  const Vector2 lean = Lean();
  const float needed =
      std::max((Lift() + top * lean.y + 0.8f * radius * lean.x) / (0.97f - floorHeight), 2 * radius / pictureAspect);
  return std::max(needed, Mix(needed, standardHeight, 0.4f));
}

/// How much its tilt lays it over, and how much of its height that leaves.
Vector2 DogStage::Lean() const {
  return {std::sin(std::abs(tilt) * pi / 180), std::cos(tilt * pi / 180)};
}

/// Metres by which it is raised, so that it stands on its heels or on its toes, and in the end on its head.
float DogStage::Lift() const {
  const Vector2 lean = Lean();
  return std::max(0.3f * radius * lean.x, 0.8f * radius * lean.x - 0.4f * top * lean.y);
}

void DogStage::ShowCursor(CursorController::CursorType type) const {
  const auto cursor = GlobalIfAny<CursorController>();
  if (cursor && mouseInputAllowed && currentlyRotatedDog) cursor->SetCursor(type);
}

void DogStage::EachFrame() {
  static constexpr float keySteps = 6;  // of zoom, a second
  if (!currentlyRotatedDog) return;
  if (isRotatingObject) ShowCursor(CursorController::CursorType::GRABBING2D);
  shownSeconds += object->world.clock.realFrame;
  if (const Input& input = object->world.Get<Input>(); mouseInputAllowed && !input.IsTyping())
    Zoom(keySteps * object->world.clock.realFrame * float(input.IsDown(Key::W) - input.IsDown(Key::S)));
  const float arrival = std::exp(-7 * shownSeconds);  // it spins in and grows
  const float angle = draggedAngle.value_or(restingAngle + 18 * std::sin(0.8f * shownSeconds) + 100 * arrival);
  currentlyRotatedDog->SetWorldPose(
      {place + Vector3{0, Lift(), 0}, Quaternion::FromAngles({0, angle, tilt}), currentlyRotatedDog->Scale()});

  const float fitting = NeededHeight(), seen = fitting * (1 + 0.5f * arrival) / zoom;
  const float lift = (0.5f - floorHeight) * std::max(seen, fitting);  // zooming in keeps the dog's middle
  camera->size = seen / 2;
  camera->object->SetPosition(place + camera->object->Rotation() * Vector3{0, lift, -camera->far / 2});
}

void DogStage::PointerOver(const PointerEvent&) {
  if (!isRotatingObject) ShowCursor(CursorController::CursorType::PETTABLE);
}

void DogStage::Dragged(const PointerEvent& event) {
  if (!currentlyRotatedDog || !mouseInputAllowed) return;
  if (!draggedAngle) draggedAngle = currentlyRotatedDog->Rotation().Angles().y;
  const Vector2 degrees = event.moved * (dragRate / object->Scale().x);
  *draggedAngle -= degrees.x;
  tilt = std::clamp(tilt - degrees.y, -maxTilt, maxTilt);
}

void DogStage::Scrolled(const PointerEvent& event) {
  if (mouseInputAllowed) Zoom(GameControls::Zoom(event.scrolled.y));
}

void DogStage::SetView(View view) {
  keepsView = true;
  draggedAngle = view.angle;
  tilt = std::clamp(view.tilt, -maxTilt, maxTilt);
  zoom = view.zoom;
  Zoom(0);
}

void DogStage::Zoom(float steps) {
  const float before = std::exchange(zoom, std::clamp(zoom * std::pow(1.15f, steps), 0.7f, 2.f));
  Sound& sound = object->world.Get<Sound>();
  if (zoom != before && !sound.IsPlaying(zoomSound)) sound.Play(zoomSound);
}

void DogStage::Enabled() {
  if (currentlyRotatedDog) camera->Enable();
}

void DogStage::Disabled() {
  if (camera) camera->Disable();
}

void DogStage::Removed() {
  if (currentlyRotatedDog) currentlyRotatedDog->Remove();
  if (camera) camera->object->Remove();
}

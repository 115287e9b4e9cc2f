#include "dog/registry/portraits/DogStage.h"

#include "dog/registry/roster/DogRegistration.h"
#include "engine/canvas/PointerEvent.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/meshes/MeshRenderer.h"
#include "engine/input/Input.h"
#include "engine/sound/Sound.h"
#include "presentation/kit/KitPiece.h"

COMPONENT(DogStage)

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

/// The dog stands with its waist over the middle of the turntable. No part of it leaves the picture as it turns.
void DogStage::Measure() {
  float top = 0, radius = 0;
  for (const Ref<MeshRenderer>& part : currentlyRotatedDog->GetAllBelow<MeshRenderer>()) {
    const std::optional<Box> bounds = part->Bounds();
    if (!bounds) continue;
    const Vector3 middle = bounds->centre - place;
    top = std::max(top, middle.y + bounds->half.y);
    radius = std::max(radius, std::hypot(middle.x, middle.z) + std::max(bounds->half.x, bounds->half.z));
  }
  const float needed = std::max(top / (0.97f - floorHeight), 2 * radius / pictureAspect);
  fittingHeight = std::max(needed, Mix(needed, standardHeight, 0.4f));
}

void DogStage::EachFrame() {
  static constexpr float keySteps = 6;  // of zoom, a second
  if (!currentlyRotatedDog) return;
  shownSeconds += object->world.clock.realFrame;
  if (const Input& input = object->world.Get<Input>(); !input.IsTyping())
    Zoom(keySteps * object->world.clock.realFrame * float(input.IsDown(Key::W) - input.IsDown(Key::S)));
  const float arrival = std::exp(-7 * shownSeconds);  // it spins in and grows
  const float angle = draggedAngle.value_or(restingAngle + 18 * std::sin(0.8f * shownSeconds) + 100 * arrival);
  const Quaternion turn = Quaternion::About({0, 1, 0}, angle);
  currentlyRotatedDog->SetWorldPose({place, turn, currentlyRotatedDog->Scale()});

  const float seen = fittingHeight * (1 + 0.5f * arrival) / zoom;
  const float lift = (0.5f - floorHeight) * std::max(seen, fittingHeight);  // zooming in keeps the dog's middle
  camera->size = seen / 2;
  camera->object->SetPosition(place + camera->object->Rotation() * Vector3{0, lift, -camera->far / 2});
}

void DogStage::Dragged(const PointerEvent& event) {
  if (!currentlyRotatedDog) return;
  if (!draggedAngle) draggedAngle = currentlyRotatedDog->Rotation().Angles().y;
  *draggedAngle -= dragRate * event.moved.x / object->Scale().x;
}

void DogStage::Scrolled(const PointerEvent& event) {
  Zoom(event.scrolled.y);
}

void DogStage::SetView(View view) {
  keepsView = true;
  draggedAngle = view.angle;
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

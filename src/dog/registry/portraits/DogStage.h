#pragma once
#include "dog/registry/roster/DogRequest.h"
#include "engine/scene/Signal.h"
#include "player/cursor/CursorController.h"

class Camera;

/// The turntable on which a screen shows a dog: a copy of "screens/dogs/DogStage". The dog is a display dog, made for
/// this alone, which stands far from everything before a camera of its own. It is fitted to the stage, looks about,
/// and turns and tilts by dragging.
///
/// One dog is asked for at a time: quick changes come to one further request, and a dog that is no longer wanted when
/// it arrives is removed.
class DogStage : public Component {
 public:
  /// Of the request only what decides the dog's looks counts.
  void Show(DogRequest looks);
  void Show(const SaveableDog& dog);
  void Show(const SaveableDogCore& core);
  /// A display dog that exists already, or the model of something else. It is the stage's from now on.
  void Adopt(Ref<Object> dog);
  void Clear();

  /// None while it is being made.
  Ref<Object> Dog() const { return currentlyRotatedDog; }
  Signal<> dogArrived;

  /// How the dog is seen. One that is set holds for every dog that comes, which then does not sway.
  struct View {
    float zoom = 1;
    float angle = 0;  // degrees, as `restingAngle`
    float tilt = 0;   // degrees; below 0 it lifts its head
  };
  View GetView() const { return {zoom, draggedAngle.value_or(restingAngle), tilt}; }
  void SetView(View view);

  void ZoomIn() { Zoom(1); }
  void ZoomOut() { Zoom(-1); }
  CALLS(ZoomIn, ZoomOut)
  /// Whether the player may turn, tilt and zoom what is shown.
  void SetMouseInputAllowed(bool isAllowed) { mouseInputAllowed = isAllowed; }

  void EachFrame() override;
  void PointerOver(const PointerEvent& event) override;
  void DragBegan(const PointerEvent&) override { isRotatingObject = true; }
  void Dragged(const PointerEvent& event) override;
  void DragEnded(const PointerEvent&) override { isRotatingObject = false; }
  void Scrolled(const PointerEvent& event) override;
  void Enabled() override;
  void Disabled() override;
  void Removed() override;

 private:
  void RequestDog();
  void OnNewDogCreated(Ref<Object> dog);
  void Present(Ref<Object> dog);
  void BuildStudio();
  void Measure();
  float NeededHeight() const;
  Vector2 Lean() const;
  float Lift() const;
  void ShowCursor(CursorController::CursorType type) const;
  void Zoom(float steps);

  Ref<Object> loadingDogText;
  std::string arrivalSound = "storage_selectDog", zoomSound = "portrait_zoom";
  int resolution = 640;         // pixels high
  float pictureAspect = 1.3f;   // it is wider than the stage
  float floorHeight = 0.15f;    // of the turntable's middle, as a share of the stage
  float restingAngle = -58;     // degrees; at 0 the dog looks left, at -90 at the player
  float dragRate = 0.6f;        // degrees a canvas unit
  float standardHeight = 4.2f;  // metres that the stage is high; smaller dogs are enlarged, but stay smaller
  FIELDS(loadingDogText, arrivalSound, zoomSound, resolution, pictureAspect, floorHeight, restingAngle, dragRate,
         standardHeight)

  std::optional<DogRequest> wanted;
  bool isLoadingDog = false, needsDogRefresh = false, keepsView = false;
  Ref<Object> currentlyRotatedDog;
  Ref<Camera> camera;
  Vector3 place;              // of the turntable's middle
  float top = 0, radius = 0;  // metres that the dog is high, and reaches from its middle
  float shownSeconds = 0, zoom = 1, tilt = 0;
  std::optional<float> draggedAngle;
  bool mouseInputAllowed = true, isRotatingObject = false;
};

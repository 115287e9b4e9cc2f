#include "engine/cameras/developer/DollyTrack.h"
#include "engine/input/Input.h"
#include "engine/scene/Scene.h"

/// For filming: the key 1 sends a camera along its track, the key 4 goes over to another one.
class CameraMover : public Component {
 public:
  Ref<VirtualCamera> dollyCamera, secondCamera;  // the first has a DollyTrack
  float pathUnitsPerSecond = 1;
  FIELDS(dollyCamera, secondCamera, pathUnitsPerSecond)

  void EachFrame() override {
    const Input& input = object->world.Get<Input>();
    if (input.WasCommanded(Key::Digit1) && dollyCamera) {
      ride.Stop();
      ride = Run(DollyRoutine());
    }
    if (input.WasCommanded(Key::Digit4) && secondCamera) secondCamera->Enable();
  }

 private:
  Routine DollyRoutine() {
    const Ref<DollyTrack> track = dollyCamera->object->Get<DollyTrack>();
    dollyCamera->Enable();
    track->pathPosition = 0;
    co_await Seconds(3);
    while (track && track->pathPosition < track->MaxPosition()) {
      track->pathPosition += pathUnitsPerSecond * FrameSeconds();
      co_await NextFrame();
    }
  }

  Running ride;
};
COMPONENT(CameraMover)

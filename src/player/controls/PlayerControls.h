#pragma once
#include <bitset>

#include "engine/input/Key.h"
#include "engine/scene/Component.h"

class Input;
class MobileCtr;

/// What a key or a button of the touch overlay can stand for.
enum class Control {
  Toss,
  Remove,
  Bigger,
  Smaller,
  TurnLeft,
  TurnRight,
  Build,
  Upright,
  Higher,
  Lower,
  Nearer,
  Farther
};

/// Turns mouse, keys and the touch overlay into the flags of the MobileCtr on its object. All bindings are here.
class PlayerControls : public Component {
 public:
  /// For the buttons of the overlay.
  void Hold(Control control, bool isHeld);

  static constexpr int order = -100;  // before all who read the flags
  void Created() override;
  void EachFrame() override;
  void AfterFrame() override;

 private:
  void ReadCommands(const Input& input);
  void ReadCameraKeys(const Input& input);
  void ReadCameraDrag(const Input& input);

  Ref<MobileCtr> flags;
  std::bitset<16> held, pressed;    // on the overlay
  int keyAhead = 0, keyAside = 0;   // what the keys ask of the camera
  std::optional<Key> cameraButton;  // that drags the camera
  Vector2 lastPointer;
};

#pragma once
#include "presentation/motion/Inchworm.h"

class Camera;
class CursorController;
class FlatCollider;

/// Makes a button of something before the UI camera: it grows under the pointer, squashes when it is pressed, and calls
/// back. Screens add and remove it at run time. The first flat collider on its object or below is what the pointer
/// meets.
class Clickable : public Component {
 public:
  enum class ButtonState { OFF, EASING, OVER, CLICKED, UNLOADING };
  enum class CallbackTime { CLICK_START, CLICK_END };  // at the press, or when it has sprung back
  enum class InteractType { SCALE, SLIDE };
  enum class EaseTargets { SELF, CHILDREN };  // what slides

  /// They are called in this order.
  struct ClickCallbacks {
    std::function<void()> plain = {};
    std::function<void(int)> intArg = {};
    std::function<void(uint64_t)> ulongArg = {};
    std::function<void(Ref<Object>)> objArg = {};  // with the button's own object
  };
  void SetClickCallbacks(ClickCallbacks callbacks, int intArg = 0, std::optional<uint64_t> ulongArg = {});
  void SetClickCallbackInt(int value) { intArg = value; }
  void SetClickCallbackUlong(uint64_t value) { ulongArg = value; }
  void SetClickCallbackTime(CallbackTime time) { clickCallbackTime = time; }
  void SetInteractType(InteractType type) { interactType = type; }
  void SetEaseTargets(EaseTargets targets) { easeTargets = targets; }
  void SetColliderRef(Ref<FlatCollider> collider) { colliderRef = collider; }

  /// Its size at rest, and what it grows to, in shares of that.
  void SetDefaultScale(Vector3 scale) { defaultScale = scale; }
  void SetCustomUpScale(Vector3 scale) { hoverOverScale = clickScaleUp = scale; }

  /// Back to its size at rest, at once.
  void ForceCancelEase();
  /// It takes no more presses; the owner removes the component.
  void Unload();
  /// The same when its present movement has ended.
  void DelayedUnload(Callback callback);

  float hoverEaseOnTime = 0.05f, hoverEaseOffTime = 0.05f;
  float clickEaseDownTime = 0.05f, clickEaseUpTime = 0.05f, clickFinishTime = 0.05f;
  Vector3 hoverOverScale{1.2f, 1.2f, 1.2f}, clickScaleDown{0.8f, 0.8f, 0.8f}, clickScaleUp{1.2f, 1.2f, 1.2f};
  Vector3 hoverOverSlide{0, 0.2f, 0};
  FIELDS(clickCallbackTime, interactType, easeTargets, hoverEaseOnTime, hoverEaseOffTime, clickEaseDownTime,
         clickEaseUpTime, clickFinishTime, hoverOverScale, clickScaleDown, clickScaleUp, hoverOverSlide)

  ButtonState CurrentState() const { return currentState; }

  void Created() override;
  void EachFrame() override;

 private:
  bool Covers(Vector2 pixel) const;
  void ResolveStates(ButtonState neededState);
  void EnterOver();
  void EnterOff();
  void EnterClick();
  void Scale(Vector3 factor, float seconds, Callback done);
  void Slide(float direction, float seconds, Callback done);
  Callback Step(Callback done);
  void FinalClickCallback();
  void CallCallbacks();

  CallbackTime clickCallbackTime = CallbackTime::CLICK_END;
  InteractType interactType = InteractType::SCALE;
  EaseTargets easeTargets = EaseTargets::SELF;
  ButtonState currentState = ButtonState::OFF;
  Inchworm::Segment currentEase;
  ClickCallbacks clickCallbacks;
  Callback unloadCallback;
  int intArg = 0;
  uint64_t ulongArg = 0;
  Vector3 defaultScale{1, 1, 1};
  Ref<Camera> uiCameraRef;
  Ref<Inchworm> inchwormRef;
  Ref<FlatCollider> colliderRef;
  Ref<CursorController> cursorRef;
};

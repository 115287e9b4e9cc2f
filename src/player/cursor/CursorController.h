#pragma once
#include "core/registry/Global.h"
#include "engine/scene/Component.h"

/// Decides what the pointer looks like. Whoever wants a look asks for it each frame.
class CursorController : public Component {
 public:
  static constexpr GlobalObject slot = GlobalObject::CURSOR;

  enum class CursorType {
    DEFAULT,
    GRABBABLE,
    GRABBING,
    CLICKABLE,
    LOCKED_CLICKABLE,
    CLICKING,
    PETTABLE,
    PETTING,
    GRABBING2D,
    CAMERA_DRAG,
    CAMERA_ROTATE,
    CAMERA_DRAG_LOCKED,
    TEXT_INPUT,
    BLOWDRY,
    SEEKING_PETTABLE
  };

  /// Of several requests in a frame, the first one with the highest priority is granted. The default look returns when
  /// nobody has asked for another one for two frames.
  void SetCursor(CursorType newType, bool force = false, int priority = 0);
  CursorType GetCurrentCursor() const { return currentCursor; }

  /// While a part of a screen claims the pointer, wherever that is, the hand finds nothing in the world.
  void SetOverrideUIElement(Ref<Object> element) { overrideUIElement = element; }
  void ClearOverrideUIElement() { overrideUIElement = nullptr; }
  bool HasOverrideUIElement() const { return bool(overrideUIElement); }

  /// As a slider has it: 0 to 1.
  void SetGamepadSensitivity(float value);

  void Created() override;
  void EachFrame() override { SetCursor(CursorType::DEFAULT); }
  void Removed() override { Show(CursorType::DEFAULT); }

 private:
  void Show(CursorType type);

  static constexpr int requiredContinuousDefaultRequests = 2;
  CursorType currentCursor = CursorType::DEFAULT;
  uint64_t lastRequestFrame = 0, lastDefaultRequestFrame = 0;
  int lastPriority = 0;
  int continuousDefaultRequests = 0;
  Ref<Object> overrideUIElement;
  float gamepadSensitivity = 1;
};

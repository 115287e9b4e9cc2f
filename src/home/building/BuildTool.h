#pragma once
#include "engine/drawing/Camera.h"
#include "home/construction/ConstructionManager.h"
#include "player/cursor/CursorController.h"

/// What the player does with the mouse or his first finger in this frame, in the terms of the home.
struct BuildPointer {
  static constexpr float raycastDist = 2000;

  /// It is meant for the home: not over a screen, not moving the camera and, for a finger, on the glass.
  bool isInWorld = false;
  bool isFinger = false;
  bool isPressed = false, isReleased = false;  // in this frame
  Camera::Ray ray;
  GridCell cell;     // absolute, in the foremost layer
  Ref<Object> room;  // under it

  /// The mouse puts a thing down with a click, a finger by letting go of it.
  bool PutsDown() const { return isInWorld && (isFinger ? isReleased : isPressed); }
  static BuildPointer Read(World& world);
  static GridCell CellAt(World& world, Vector2 pixel);
};

/// What the pointer does in one sub-mode of building.
class BuildTool : public Component {
 public:
  ConstructionManager::SubMode subMode = ConstructionManager::SubMode::NONE;
  FIELDS(subMode)

  virtual void Enter() {}
  virtual void Exit() {}
  virtual void HandleInput(const BuildPointer& pointer) = 0;
  /// The term that tells the player what to do next; empty when nothing needs telling.
  virtual const char* Instruction() const { return ""; }

 protected:
  static ConstructionManager& Construction() { return *Global<ConstructionManager>(); }
  static void SetCursor(CursorController::CursorType type);
  /// Tells the player that something is in the way.
  static void Refuse() { Construction().notice(refusal); }
  /// What was in the way before is no news any more.
  static void Accept() { Construction().noticeOver(refusal); }
  /// Tints a room or pipe, and takes the tint off the one before.
  void Highlight(Ref<Object> built, const std::shared_ptr<Material>& material = nullptr);

 private:
  static constexpr const char* refusal = "GUI/GUI_MESSAGE_AREABLOCKED";
  Ref<Object> highlighted;
};

#pragma once
#include "engine/canvas/PointerEvent.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Scene.h"

/// A thing that the pointer can pick up, carry and throw. A soft spring holds it where it was taken, so it dangles.
class Draggable : public Component {
 public:
  float spring = 260;  // N a metre for each kilogram
  float damper = 18;   // N s a metre for each kilogram
  std::string sound = "button_down";
  FIELDS(spring, damper, sound)

  void PointerPressed(const PointerEvent& event) override;
  void DragBegan(const PointerEvent&) override;
  void Dragged(const PointerEvent& event) override;
  void DragEnded(const PointerEvent&) override { LetGo(); }
  void Disabled() override { LetGo(); }

 private:
  Vector3 PlaceFor(Vector2 pointer);
  void LetGo();

  Vector3 grip;      // the point that was taken, as seen from the object
  Vector3 gripSeen;  // and where that was in the world
  Ref<Body> hand;    // what the pointer moves
  Ref<Joint> hold;
};

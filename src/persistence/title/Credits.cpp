/*
 * Moves the text by the frame's time and a speed picked from the mouse buttons, the left one
 * winning if both are down.
 */
#include "persistence/title/Credits.h"

#include "engine/input/Input.h"

COMPONENT(Credits)

void Credits::EachFrame() {
  const Input& input = object->world.Get<Input>();
  const Vector3 speed = input.IsDown(Key::MouseLeft)    ? scrollSpeedFast
                        : input.IsDown(Key::MouseRight) ? -scrollSpeedFast
                                                        : scrollSpeedDefault;
  const Vector3 place = scrollTransform->LocalPose().position + speed * FrameSeconds();
  // Only the way back has an end; forwards the text rolls on.
  scrollTransform->SetLocalPosition(place.y < startingScrollPos.y ? startingScrollPos : place);
}

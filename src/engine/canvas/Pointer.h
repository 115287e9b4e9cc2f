#pragma once
#include <optional>

#include "engine/canvas/PointerEvent.h"
#include "engine/canvas/PointerHit.h"
#include "engine/scene/Service.h"

class Input;
class Widget;
class World;

/// Finds out what lies under the mouse and the fingers and tells the objects, before each frame: canvases on the screen
/// first, then what each camera shows, the topmost camera first: canvases, then whatever has a collider, flat or solid.
/// The foremost object gets the events, and nothing behind it.
///
/// For each pointer they come in this order: PointerLeft, PointerEntered, PointerOver; PointerPressed; DragBegan,
/// Dragged; PointerReleased, PointerClicked, DragEnded; Scrolled. Entering, being over and leaving are told to all
/// objects up the tree, the others to the nearest one that has a use for them. When a drag goes to another object than
/// the press, as in a list of buttons, the press ends without a click.
class Pointer : public Service {
 public:
  static constexpr int order = -900;  // after Input
  explicit Pointer(World& world) : world(world) {}

  /// Everything under a point of the screen, the foremost first. Within `reach` pixels of their middle, buttons and the
  /// like on the screen are met even if they are smaller.
  std::vector<PointerHit> HitsAt(Vector2 point, float reach = 0) const;
  /// A finger that misses meets the button beside it: each is at least 44 points large to it. This is half of that, in
  /// pixels.
  float ReachOfFinger() const;
  /// What the pointer would meet there, whether it is the mouse or a finger.
  std::vector<PointerHit> HitsOfPointer(Vector2 point) const;
  /// The same for where the pointer was at the beginning of this frame.
  const std::vector<PointerHit>& Hits() const { return hits; }

  /// A point of the screen as seen from an object that lies flat on a canvas or before the main camera.
  Vector2 PlaceOn(const Object& object, Vector2 point) const;

  /// Whether the pointer meets a canvas or a flat collider, so that what it does is not meant for the world behind.
  bool IsOverInterface() const;

  /// Whether a press there would be the second one of a double click, but meet something else than the first did: a
  /// question that has just come, or what lay behind one that has gone. Nobody learns of such a press.
  bool IsStray(Vector2 point) const;
  /// For a screen whose buttons now mean something else, such as the next dog: a double click would do it to both.
  void EndDoubleClick() { lastPress.taker.reset(); }

  /// Off when the game tells the objects itself.
  bool tellsObjects = true;

  /// The widget that the player chose last: the keyboard is meant for it.
  Ref<Widget> Selected() const { return selected; }
  void Select(Ref<Widget> widget);

  void BeforeFrame() override;
  void AfterFrame() override;

 private:
  struct Press {
    PointerButton button;
    Ref<Object> pressed, dragged;
    Vector2 from;
    bool isDown = false, isDragging = false, mayClick = false;
  };
  /// The mouse or a finger.
  struct Tip {
    int64_t finger = 0;
    PointerEvent event;              // what all its events have in common
    std::vector<Ref<Object>> under;  // the foremost object and all above it in the tree
    Press presses[3] = {{PointerButton::Primary}, {PointerButton::Secondary}, {PointerButton::Middle}};
    bool isThere = false;
  };
  struct LastPress {
    std::optional<Ref<Object>> taker;  // a null one for the world; none when nobody may take the second press
    Vector2 place;
    double end = -1;  // in real time
  };
  std::vector<PointerHit> HitsOfFinger(Vector2 point) const;
  void MoveTo(Tip& tip, Vector2 position, const std::vector<PointerHit>& found);
  void Hover(Tip& tip, const std::vector<Ref<Object>>& now);
  void Hold(Tip& tip, Press& press, bool isDown);
  void FollowMouse();
  void FollowFingers();

  World& world;
  Tip mouse;
  LastPress lastPress;
  std::vector<Tip> fingers;  // all but the first one
  std::vector<PointerHit> hits;
  Ref<Widget> selected;
};

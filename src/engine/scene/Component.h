#pragma once
#include "engine/base/Geometry.h"
#include "engine/scene/Routine.h"

class Collider;
class Object;
class Template;
class World;
struct Contact;
struct PointerEvent;

/// A piece of behaviour that sits on an object and lives as long as it does.
/// Constructors only set defaults; work begins in Created.
class Component : public Referable {
 public:
  ~Component() override;

  // --- The calls, in the order in which they come. A component is called only for those that it overrides.

  virtual void Created() {}     // inside Make or Add, when all fields and references are set
  virtual void Enabled() {}     // each time it becomes active, the first time right after Created
  virtual void Begin() {}       // once, before its first physics step or frame
  virtual void EachStep() {}    // before each physics step
  virtual void EachFrame() {}   // once a frame
  virtual void AfterFrame() {}  // when all EachFrame calls are done
  virtual void Disabled() {}    // each time it stops being active, also before Removed
  virtual void Removed() {}     // at the end of the frame; everything on the object can still be used
  virtual void Quitting() {}    // the application is about to end; Removed follows

  // --- What happens to the object's bodies and colliders, told after each physics step.

  virtual void Touched(const Contact&) {}  // a solid collider met another one
  virtual void TouchStays(const Contact&) {}
  virtual void TouchEnded(Collider& /*other*/) {}
  virtual void TriggerEntered(Collider& /*other*/) {}  // something came into a trigger, or the other way round
  virtual void TriggerStays(Collider& /*other*/) {}    // each step, also while it rests
  virtual void TriggerLeft(Collider& /*other*/) {}

  // --- What the pointer does on the object, told before the frame.

  virtual void PointerEntered(const PointerEvent&) {}
  virtual void PointerOver(const PointerEvent&) {}  // each frame
  virtual void PointerLeft(const PointerEvent&) {}
  virtual void PointerPressed(const PointerEvent&) {}
  virtual void PointerReleased(const PointerEvent&) {}  // wherever it is by then
  virtual void PointerClicked(const PointerEvent&) {}   // pressed and released here
  virtual void DragBegan(const PointerEvent&) {}
  virtual void Dragged(const PointerEvent&) {}
  virtual void DragEnded(const PointerEvent&) {}
  virtual void Scrolled(const PointerEvent&) {}

  /// What of these calls a component overrides. A press, a drag or a turn of the wheel goes to the nearest object up
  /// the tree that has a use for it.
  enum class PointerUse { Press, Drag, Scroll };
  bool Uses(PointerUse use) const { return schedule.pointerUses >> int(use) & 1; }

  /// Lower ones are called first; equal ones in the order in which they began.
  static constexpr int order = 0;

  Object* object = nullptr;  // never null once Created is called

  void Enable(bool on = true);
  void Disable() { Enable(false); }
  bool IsEnabled() const { return isEnabled; }
  /// Enabled, on an active object.
  bool IsActive() const { return isActive; }

  /// Removes this component at the end of the frame. References to it test false at once.
  void Remove();

  /// Starts a routine. It ends with this component and pauses while the object is inactive.
  Running Run(Routine routine);

  /// Does something once that many game seconds from now, also if the object is inactive by then. Any number of calls
  /// may be planned; they end with this component.
  void CallIn(float seconds, Callback call);

 protected:
  Ref<Object> Make(const Template& recipe, Vector3 position);
  float FrameSeconds() const;
  float StepSeconds() const;

 private:
  friend class Object;
  friend class Template;
  friend class World;
  friend struct FieldAccess;
  void EachField(auto&) {}
  void EachCall(auto&) {}

  /// Which of the repeated calls a class overrides.
  struct Schedule {
    bool step, frame, after;
    int order;
    uint8_t pointerUses;  // one bit each
    uint16_t kind = 0;    // a number for each class
  };
  static uint16_t NewKind();
  template <class T>
  static constexpr Schedule ScheduleOf() {
    using Plain = void (Component::*)();
    using Pointing = void (Component::*)(const PointerEvent&);
    const bool presses = !std::is_same_v<decltype(&T::PointerPressed), Pointing> ||
                         !std::is_same_v<decltype(&T::PointerReleased), Pointing> ||
                         !std::is_same_v<decltype(&T::PointerClicked), Pointing>;
    const bool drags = !std::is_same_v<decltype(&T::DragBegan), Pointing> ||
                       !std::is_same_v<decltype(&T::Dragged), Pointing> ||
                       !std::is_same_v<decltype(&T::DragEnded), Pointing>;
    const bool scrolls = !std::is_same_v<decltype(&T::Scrolled), Pointing>;
    return {!std::is_same_v<decltype(&T::EachStep), Plain>, !std::is_same_v<decltype(&T::EachFrame), Plain>,
            !std::is_same_v<decltype(&T::AfterFrame), Plain>, T::order,
            uint8_t(presses << int(PointerUse::Press) | drags << int(PointerUse::Drag) |
                    scrolls << int(PointerUse::Scroll))};
  }

  Schedule schedule{};
  bool isEnabled = true;  // by its own switch
  bool isActive = false;
  bool isCreated = false, hasBegun = false, isListed = false;
};

#pragma once

/// Something that a world has one of, like its physics or its drawing. It is made when somebody first asks the world
/// for it, and it is told the moments of every frame. A service is constructed with its world.
class Service {
 public:
  virtual ~Service() = default;

  virtual void BeforeFrame() {}            // input is read and pointer events are sent; steps and frame follow
  virtual void Step(float /*seconds*/) {}  // one physics step, after all EachStep calls
  virtual void StepsDone() {}              // after the frame's steps, if any, and before its EachFrame calls
  virtual void AfterFrame() {}             // after all AfterFrame calls
  virtual void Draw() {}                   // the frame's last act, when the removed objects are gone

  /// Lower ones are told first.
  static constexpr int order = 0;
};

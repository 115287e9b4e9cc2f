#pragma once
#include "presentation/gui/developer/ElementLoaders.h"

/// A pane that slides in from the side. What is on it comes after it, and goes before it.
class SlidingPane : public PaneBase {
 public:
  void LoadBehavior() override;
  void UnloadBehavior() override;

 protected:
  virtual void LoadContents(Callback done) { done(); }
  virtual void UnloadContents(Callback done) { done(); }
  /// In along the way, or out against it.
  void Slide(Ref<Object> part, Vector3 way, bool isIn, Callback done);

 private:
  float slideInTime = 0.1f, slideOutTime = 0.1f;
  Vector3 slideVector{2, 0, 0};
  FIELDS(slideInTime, slideOutTime, slideVector)
};

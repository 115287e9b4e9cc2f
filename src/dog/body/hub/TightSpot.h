#pragma once
#include "engine/physics/Collider.h"
#include "engine/scene/Object.h"

/// Gets a dog out that furniture holds: wedged in a gap, or tipped over on the edge of something. Whatever holds it
/// lets it through, until it has left that behind.
class TightSpot : public Component {
 public:
  /// Of a dog that gets nowhere.
  static void Escape(Object& dog);
  void EachFrame() override;

 private:
  Box Surroundings(float margin) const;
  void LetThrough(Collider& thing, bool letThrough = true) const;

  std::vector<Ref<Collider>> own, things;
};

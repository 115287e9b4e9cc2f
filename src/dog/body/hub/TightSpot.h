#pragma once
#include "engine/physics/Collider.h"
#include "engine/scene/Object.h"

/// Gets a dog out that furniture holds: wedged in a gap, or tipped over on the edge of something. Whatever holds it
/// lets it through, until it has left that behind.
class TightSpot : public Component {
 public:
  /// For a dog that walks and gets nowhere.
  static void Escape(Object& dog);
  void EachFrame() override;

 private:
  void LetThrough(Collider& thing, bool letThrough) const;

  std::vector<Ref<Collider>> own, things;
};

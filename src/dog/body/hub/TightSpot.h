#pragma once
#include "core/util/Layers.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Object.h"

/// Gets a dog out that furniture or another dog holds: wedged in a gap, tipped over on the edge of something, or head
/// to head with one that wants to go the other way. Whatever holds it lets it through, until it has left that behind.
/// So does all else that it meets on this walk: a wide dog in a crowded room would only get to the next gap.
class TightSpot : public Component {
 public:
  /// For a dog that walks and gets nowhere.
  static void Escape(Object& dog);
  /// The dog need not see past it, either.
  static bool LetsThrough(const Object& thing, const Object& dog) {
    return layers >> thing.layer & 1 && dog.Get<TightSpot>();
  }
  void EachFrame() override;

 private:
  static constexpr uint32_t layers =
      MaskOf(Layers::defaultLayer, Layers::placedPhysicsObjectLayer, Layers::bodyLayer, Layers::legsLayer,
             Layers::headLayer, Layers::collisionHelperLayer, Layers::collisionHelperBodyLayer);
  void LetThroughAround();
  void Ignore(Collider& thing, bool letThrough) const;

  bool isOnItsWay = false;
  std::vector<Ref<Collider>> own, things;
};

#pragma once
#include "core/util/Layers.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Object.h"

/// Gets a dog out that furniture holds: wedged in a gap, or tipped over on the edge of something. Whatever holds it
/// lets it through, until it has left that behind. So does all else that it meets on this walk: a wide dog in a crowded
/// room would only get to the next gap.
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
  static constexpr uint32_t layers = MaskOf(Layers::defaultLayer, Layers::placedPhysicsObjectLayer);
  void LetThroughAround();
  void Ignore(Collider& thing, bool letThrough) const;

  bool isOnItsWay = false;
  std::vector<Ref<Collider>> own, things;
};

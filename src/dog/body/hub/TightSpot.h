#pragma once
#include "engine/physics/Collider.h"
#include "engine/scene/Object.h"

/// Gets a dog out that furniture holds: wedged in a gap, or tipped over on the edge of something. Whatever holds it
/// lets it through, until it has left that behind. So does all else that it meets on this walk: a wide dog in a crowded
/// room would only get to the next gap.
class TightSpot : public Component {
 public:
  /// For a dog that walks and gets nowhere. False when nothing new lets it through.
  static bool Escape(Object& dog);
  void EachFrame() override;

 private:
  bool LetThroughAround();
  void Ignore(Collider& thing, bool letThrough) const;

  bool isOnItsWay = true;
  std::vector<Ref<Collider>> own, things;
};

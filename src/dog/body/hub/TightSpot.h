#pragma once
#include "engine/scene/Object.h"

/// Gets a dog out that furniture or another dog holds: wedged in a gap, tipped over on the edge of something, or head
/// to head with one that wants to go the other way. What it touches there lets it through, until it has left that
/// behind. All else stays solid and in sight. A dog that stops halfway does not settle in there: it is squeezed out.
class TightSpot : public Component {
 public:
  /// In each frame in which something holds the dog.
  static void Escape(Object& dog);
  /// The dog need not see past it, either.
  static bool LetsThrough(Object& thing, const Object& dog);
  void EachStep() override;
  void EachFrame() override;

 private:
  bool IsInside() const;
  void Ignore(const Object& thing, bool letThrough) const;

  std::vector<Ref<Object>> things;
  std::optional<Vector3> wayOut;  // on which it is squeezed out
};

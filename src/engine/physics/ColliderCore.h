#pragma once
#include "engine/physics/BodyCore.h"
#include "engine/physics/Collider.h"

/// The part of a Collider that the simulation sees. A solid that belongs to a body is a piece of the body's shape;
/// scenery and triggers stand alone.
class ColliderCore {
 public:
  explicit ColliderCore(Collider& collider);
  ~ColliderCore();
  static ColliderCore& Of(const Collider& collider) { return *collider.core; }
  /// The collider that a contact or a cast is about; `piece` counts those of a body with several.
  static Collider& At(const btCollisionObject& object, int piece);

  Collider& collider;
  const uint32_t number;             // grows from collider to collider
  Simulation* simulation = nullptr;  // while the collider is active
  BodyCore* body = nullptr;          // the one it belongs to
  std::unique_ptr<btCollisionShape> shape;
  btTransform place;  // of the shape as seen from the body's object, or from the world
  std::unique_ptr<btCollisionObject> alone;
  btDbvtNode* triggerLeaf = nullptr;     // its place in the tree of triggers
  std::vector<const Collider*> ignored;  // sorted by address
  uint32_t family = 0;                   // those of one family all ignore each other; 0: none
  bool hasNewRules = false;

  bool Ignores(const Collider& other) const {
    const uint32_t theirs = Of(other).family;
    return (family != 0 && family == theirs) ? &other != &collider : std::ranges::binary_search(ignored, &other);
  }

  /// Fits shape and place to what the object is now. False when nothing has changed.
  bool Fit();
  /// Where the shape is now, whether the collider is active or not.
  btTransform WorldPlace();
  btScalar Volume() const;

 private:
  Pose SeenFromBody() const;
  bool hasComplained = false;
  Vector3 fittedScale;
  bool isFittedToBody = false;
};

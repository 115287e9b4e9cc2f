#pragma once
#include <memory>

#include "engine/flatphysics/FlatBody.h"
#include "engine/flatphysics/FlatCollider.h"
#include "engine/scene/Service.h"
#include "engine/scene/World.h"

class b2World;

/// A little flat world of its own: the x-y plane of its object, for the flat bodies and colliders below. Things of
/// different worlds never meet, wherever these are.
class FlatWorld : public Component {
 public:
  Vector2 gravity;  // m/s2
  FIELDS(gravity)

  FlatWorld();
  ~FlatWorld() override;

  void Enabled() override;
  void Disabled() override;
  void Removed() override;

 private:
  friend class FlatBody;
  friend class FlatCollider;
  friend class FlatPhysics;

  void Step(float seconds);
  void TellContacts();
  Pose Plane() const { return {object->Position(), object->Rotation()}; }

  struct Listener;
  std::unique_ptr<Listener> listener;
  std::unique_ptr<b2World> world;
  b2Body* ground = nullptr;  // carries all that stands still
};

/// Moves all flat worlds, and finds flat colliders for the pointer.
class FlatPhysics : public Service {
 public:
  explicit FlatPhysics(World&) {}

  /// All flat colliders over a point, on layers whose bit is set. How deep they lie does not matter.
  std::vector<Ref<FlatCollider>> At(Vector3 point, uint32_t layers = ~0u) const;

  /// All that are active.
  const std::vector<Ref<FlatCollider>>& Colliders() const { return colliders; }

  void Step(float seconds) override;

 private:
  friend class FlatBody;
  friend class FlatCollider;
  friend class FlatWorld;

  std::vector<Ref<FlatWorld>> worlds;
  std::vector<Ref<FlatBody>> bodies;
  std::vector<Ref<FlatCollider>> colliders;
};

#pragma once
#include <memory>
#include <optional>
#include <span>

#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Contact.h"
#include "engine/physics/Joint.h"
#include "engine/scene/Service.h"

class Simulation;

/// One collider that a cast met.
struct Hit {
  Ref<Collider> collider;
  Ref<Object> object;  // the collider's own
  Ref<Body> body;      // none for scenery
  Vector3 point;
  Vector3 normal;  // of the surface, towards where the cast came from
  float distance = 0;
};

/// What a cast looks at.
struct Seen {
  uint32_t layers = ~(1u << 2);  // one bit a layer; layer 2 holds what casts should pass
  bool triggers = true;
  const Object* except = nullptr;  // a top object, with all below it
};

/// The world's bodies, what they touch and what casts find.
///
/// Each step plays all EachStep calls, then physics, then tells what touched. Casts see everything where it is at that
/// moment, also what the game has just moved.
class Physics : public Service {
 public:
  explicit Physics(World& world);
  ~Physics() override;

  Vector3 gravity{0, -29.43f, 0};

  /// Whether colliders on these layers touch each other. All do, until told otherwise.
  void LetMeet(int layer, int other, bool meet = true);
  bool DoMeet(int layer, int other) const { return meeting[layer] >> other & 1; }

  /// Lets two colliders pass through each other for as long as both exist, also when they are switched off and on.
  void Ignore(Collider& a, Collider& b, bool ignore = true);
  bool DoesIgnore(const Collider& a, const Collider& b) const;
  /// The same for each two of them.
  void IgnoreEachOther(std::span<const Ref<Collider>> colliders);

  // --- Casts. They fill the caller's buffer, in no particular order, and tell how many hits there are.

  /// A ray does not meet a solid that it starts in.
  size_t CastRay(Vector3 from, Vector3 way, std::span<Hit> hits, Seen seen = {});
  std::optional<Hit> NearestOnRay(Vector3 from, Vector3 way, Seen seen = {});
  std::optional<Hit> CastRayAt(Collider& only, Vector3 from, Vector3 way);

  /// A box or ball on its way meets what it starts in at distance 0. With no way to go it meets what it overlaps.
  size_t SweepBox(const Box& box, Quaternion rotation, Vector3 way, std::span<Hit> hits, Seen seen = {});
  std::optional<Hit> NearestToBox(const Box& box, Quaternion rotation, Vector3 way, Seen seen = {});
  size_t SweepBall(Vector3 centre, float radius, Vector3 way, std::span<Hit> hits, Seen seen = {});
  std::optional<Hit> NearestToBall(Vector3 centre, float radius, Vector3 way, Seen seen = {});

  // --- For many questions about one place

  /// All colliders whose bounds meet a box.
  std::vector<Ref<Collider>> CollidersNear(const Box& box, Seen seen = {});
  /// Whether a collider itself meets it.
  static bool DoesMeet(const Collider& collider, const Box& box);

  void BeforeFrame() override;
  void Step(float seconds) override;
  void StepsDone() override;

 private:
  friend class Body;
  friend class Collider;
  friend class Joint;
  World& world;
  uint32_t meeting[32];
  const std::unique_ptr<Simulation> simulation;
};

#include "dog/body/ObjectStatusUtil.h"

#include "engine/physics/Physics.h"
#include "engine/scene/World.h"

static constexpr int stageLayer = 11;
/// All that dogs and players can touch: without the GUI, helpers, triggers, build nodes and navigation blockers.
static constexpr uint32_t generalCastMask =
    ~(1u << 5 | 1u << 10 | 1u << 13 | 1u << 14 | 1u << 15 | 1u << 19 | 1u << 20 | 1u << 22 | 1u << 24);

static Hit hits[100];  // shared by all casts, which never overlap

bool ObjectStatusUtil::CheckObjectGrounded(Object& object, float lengthOffset, float sizeMod) {
  const Ref<Collider> collider = object.Get<Collider>();
  if (!collider) return false;
  const float length = lengthOffset * sizeMod + collider->Bounds().half.y;
  const Vector3 down = object.Rotation() * Vector3{0, -length, 0};
  const std::optional<Hit> ground = object.world.Get<Physics>().NearestOnRay(
      object.Position(), down, {.layers = generalCastMask, .triggers = false, .except = &object.Root()});
  return ground && ground->normal.y > 0;
}

/// Sweeps a box of a quarter of the part's size until it is just past the part's own surface.
static bool IsTouched(Object& object, float side, const TouchFilter& filter) {
  const Ref<Collider> collider = object.Get<Collider>();
  if (!collider) return false;
  const Vector3 half = collider->Bounds().half * 0.5f;
  const Vector3 way = object.Rotation() * Vector3{0, side * (filter.additionalOffset * filter.sizeMod + half.y), 0};
  const uint32_t layers = filter.checkStage ? generalCastMask : generalCastMask & ~(1u << stageLayer);
  const size_t count =
      object.world.Get<Physics>().SweepBox({object.Position(), half}, object.Rotation(), way, hits,
                                           {.layers = layers, .triggers = false, .except = &object.Root()});
  return std::ranges::any_of(std::span(hits, count), [&](const Hit& hit) {
    Object& other = hit.object->Root();
    if (!filter.checkStage && other.layer == stageLayer) return false;
    if (!filter.checkPhysicsPlants && other.tag == "PhysicsPlant") return false;
    return filter.checkDogs || other.tag != "dog";
  });
}

bool ObjectStatusUtil::CheckTopCollision(Object& object, const TouchFilter& filter) {
  return IsTouched(object, 1, filter);
}

bool ObjectStatusUtil::CheckBotCollision(Object& object, const TouchFilter& filter) {
  return IsTouched(object, -1, filter);
}

#include "dog/body/hub/ObjectStatusUtil.h"

#include "core/space/RaycastUtil.h"
#include "core/util/Tags.h"
#include "dog/actions/digestion/GhostEatBehavior.h"

static Hit hits[100];  // shared by all casts, which never overlap

/// The first thing that is not the part's own dog.
static std::optional<Hit> CastFrom(Object& object, Vector3 offset, Vector3 direction, float beyond) {
  const Ref<Collider> collider = object.Get<Collider>();
  if (!collider) return std::nullopt;
  return object.world.Get<Physics>().NearestOnRay(
      object.Position() + offset, direction * (beyond + collider->Bounds().half.y),
      {.layers = RaycastUtil::generalCastMask, .triggers = false, .except = &object.Root()});
}

bool ObjectStatusUtil::CheckObjectGrounded(Object& object, float lengthOffset, float sizeMod) {
  const std::optional<Hit> ground = CastFrom(object, {}, object.Rotation() * Vector3{0, -1, 0}, lengthOffset * sizeMod);
  return ground && ground->normal.y > 0;
}

bool ObjectStatusUtil::CheckCustomPositionCollision(Object& object, Vector3 direction, Vector3 positionOffset,
                                                    float lengthOffset) {
  return CastFrom(object, positionOffset, direction, lengthOffset).has_value();
}

/// Sweeps a box of a quarter of the part's size until it is just past the part's own surface.
static bool IsTouched(Object& object, float side, const TouchFilter& filter) {
  const Ref<Collider> collider = object.Get<Collider>();
  if (!collider) return false;
  const Vector3 half = collider->Bounds().half * 0.5f;
  const Vector3 way = object.Rotation() * Vector3{0, side * (filter.additionalOffset * filter.sizeMod + half.y), 0};
  const uint32_t layers =
      filter.checkStage ? RaycastUtil::generalCastMask : RaycastUtil::generalCastMask & ~RaycastUtil::stageCastMask;
  Physics& physics = object.world.Get<Physics>();
  const size_t count = physics.SweepBox({object.Position(), half}, object.Rotation(), way, hits,
                                        {.layers = layers, .triggers = false, .except = &object.Root()});
  const Ref<GhostEatBehavior> ghost = count > 0 ? object.Root().Get<GhostEatBehavior>() : nullptr;
  return std::ranges::any_of(std::span(hits, count), [&](const Hit& hit) {
    Object& other = hit.object->Root();
    if (physics.DoesIgnore(*collider, *hit.collider)) return false;
    if (ghost && ghost->GetCurrentlyEatenObject() == &other) return false;
    if (!filter.checkStage && other.layer == Layers::stageLayer) return false;
    if (!filter.checkPhysicsPlants && other.tag == Tags::PHYSICS_PLANT) return false;
    return filter.checkDogs || other.tag != Tags::DOG;
  });
}

bool ObjectStatusUtil::CheckTopCollision(Object& object, const TouchFilter& filter) {
  return IsTouched(object, 1, filter);
}

bool ObjectStatusUtil::CheckBotCollision(Object& object, const TouchFilter& filter) {
  return IsTouched(object, -1, filter);
}

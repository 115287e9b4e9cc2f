/*
 * Casts a ray down from the object and lays a soft spot on the nearest hit that has no body and
 * belongs to another root object.
 */
#include "engine/drawing/effects/GroundSpot.h"

#include "engine/physics/Physics.h"
#include "engine/scene/Scene.h"

COMPONENT(GroundSpot)

void GroundSpot::Draw(Flat& flat) {
  const Vector3 place = object->Position();
  if (!flat.view.Sees({place, {radius, reach, radius}})) return;
  std::array<Hit, 32> hits;
  const size_t count = object->world.Get<Physics>().CastRay(place, {0, -reach, 0}, hits, {.triggers = false});
  const Hit* ground = nullptr;
  for (const Hit& hit : std::span(hits.data(), count))
    if (!hit.body && &hit.object->Root() != &object->Root() && (!ground || hit.distance < ground->distance))
      ground = &hit;
  if (!ground) return;
  // On level ground this gives right (1, 0, 0) and up (0, 0, 1).
  const Vector3 right = Cross(ground->normal, {0, 0, 1}).Normalized(), up = Cross(right, ground->normal);
  flat.LayOn({ground->point + ground->normal * 0.012f, right, up});
  // Halfway to `reach` the spot is 1.2 times as wide and half as opaque.
  const float height = ground->distance / reach, size = radius * (1 + 0.4f * height);
  flat.Spot({}, {size, size}, {.color = {0.30f, 0.13f, 0.16f, strength * (1 - height)}});
}

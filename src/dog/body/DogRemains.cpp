/*
 * Cuts a part loose, puts it under a new object in the same place, turns that into food if there
 * is an item, and blasts it away.
 */
#include "dog/body/DogRemains.h"

#include "core/ObjectUtil.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/drawing/Outline.h"
#include "engine/scene/World.h"

static constexpr float deadPartWeight = 10;  // times that of a living one

Ref<Object> DogRemains::TearOff(const std::string& name, Object& part, Ref<Joint> joint) const {
  const Ref<Object> remains = part.world.Make(name);
  remains->SetPosition(part.Position());
  if (joint) {
    // The anchor is read while the joint still exists, so the particles appear where the part
    // hung.
    if (blast.particles) part.world.Make(blast.particles, joint->ConnectedAnchor());
    joint->Remove();
  }
  // Must come before the searches below, which start at remains and would otherwise miss the
  // part's bodies and outlines.
  part.AttachTo(remains);

  const Ref<MeshRenderer> skin = part.GetBelow<MeshRenderer>();
  // A part without a usable first material passes on the default colour.
  const Color color = skin && !skin->materials.empty() && skin->materials[0] ? skin->materials[0]->color : Color();
  if (item)
    ObjectUtil::ConvertObjectToFood(remains, *item, color, false, nullptr, additionalFlora, additionalFloraBoosted);
  for (const Ref<Body>& body : remains->GetAllBelow<Body>()) {
    body->mass *= deadPartWeight;
    body->AddExplosion(blast.force, blast.centre, blast.radius, blast.upwardsMod);
  }
  for (const Ref<Outline>& outline : remains->GetAllBelow<Outline>()) outline->Hide();
  return remains;
}

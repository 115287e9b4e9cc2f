#include "dog/body/hub/DeathBlast.h"

#include "core/objects/ObjectUtil.h"
#include "engine/drawing/effects/Outline.h"
#include "engine/physics/Body.h"
#include "engine/scene/World.h"

static constexpr float deadPartWeight = 10;  // times that of a living one

Color DeathBlast::ColorOf(Ref<MeshRenderer> skin) {
  return skin && !skin->materials.empty() && skin->materials[0] ? skin->materials[0]->color : Color();
}

void DeathBlast::Tear(const Ref<Joint>& joint) const {
  if (!joint) return;
  if (particles) joint->object->world.Make(particles, joint->ConnectedAnchor());
  joint->Remove();
}

Ref<Object> DeathBlast::Scatter(const std::string& name, const std::vector<Ref<Object>>& pieces,
                                Ref<MeshRenderer> skin) const {
  const Ref<Object> part = pieces[0]->world.Make(name);
  part->SetPosition(pieces[0]->Position());
  for (const Ref<Object>& piece : pieces) piece->AttachTo(part);
  if (item)
    ObjectUtil::ConvertObjectToFood(part, *item, ColorOf(skin), false, nullptr, additionalFlora,
                                    additionalFloraBoosted);
  for (const Ref<Body>& body : part->GetAllBelow<Body>()) {
    body->mass *= deadPartWeight;
    body->AddExplosion(force, centre, radius, upwardsMod);
  }
  for (const Ref<Outline>& outline : part->GetAllBelow<Outline>()) outline->Hide();
  return part;
}

// What becomes of the legs when a dog dies.
#include "core/ObjectUtil.h"
#include "dog/body/LegController.h"
#include "dog/body/Limb.h"
#include "dog/body/Stabilizer.h"
#include "dog/genome/looks/LegMeshLinker.h"
#include "engine/scene/World.h"

static constexpr float deadLegWeight = 10;  // times that of a living one

void LegController::OnDie(const DeathBlast& blast, std::vector<Ref<Object>>& dogParts) {
  // Later calls return here, so the legs are torn off and reported once.
  if (std::exchange(isDead, true)) return;
  UnplantLegs();
  for (const LegStructure& leg : allLegStructures) TearOff(leg, blast, dogParts);
  // Emptied only after the loop, which reads allLegStructures. By now TearOff has removed each
  // leg's limb and stabilizer, so nothing should go on working with these entries.
  legPairs.clear();
  allLegStructures.clear();
  parts.clear();
  walkForwardGroups.clear();
  limbsWithoutTension.clear();
}

void LegController::TearOff(const LegStructure& leg, const DeathBlast& blast, std::vector<Ref<Object>>& dogParts) {
  leg.limb->AddMod(Limb::GetSleepMod());  // slack for good
  for (const Ref<Joint>& joint : leg.legHolder->GetAllBelow<Joint>()) {
    // Only joints connected to attachedBody are cut. Those within the leg stay, so it flies off in
    // one piece.
    if (!joint->settings.connected || joint->settings.connected->object != leg.attachedBody.Get()) continue;
    if (blast.particles) object->world.Make(blast.particles, joint->ConnectedAnchor());
    joint->Remove();
  }
  leg.limb->Remove();
  leg.stabilizer->Remove();

  const Ref<Object> part = object->world.Make("Dog Leg");
  part->SetPosition(leg.leg->Position());
  leg.legHolder->AttachTo(part);
  Color color;
  if (const Ref<LegMeshLinker> linker = leg.legHolder->Get<LegMeshLinker>(); linker && linker->LegMesh()) {
    // legBaseObject is moved separately from legHolder, or the mesh object would not come along.
    // Without a mesh, the food gets the default colour.
    linker->legBaseObject->AttachTo(part);
    color = linker->LegMesh()->materials.at(0)->color;
  }
  if (blast.legItem)
    ObjectUtil::ConvertObjectToFood(part, *blast.legItem, color, false, nullptr, blast.additionalFlora,
                                    blast.additionalFloraBoosted);
  // Reported with or without a food item, so the caller gets one object for each leg.
  dogParts.push_back(part);
  for (const Ref<Body>& body : part->GetAllBelow<Body>()) {
    // The search starts at part, so it relies on the leg being attached above. A body of mass 2
    // gets 20 before the blast is added.
    body->mass *= deadLegWeight;
    body->AddExplosion(blast.force, blast.centre, blast.radius, blast.upwardsMod);
  }
}

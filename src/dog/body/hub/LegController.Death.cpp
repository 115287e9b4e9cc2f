// What becomes of the legs when a dog dies.
#include "dog/body/hub/LegController.h"
#include "dog/body/legs/Limb.h"
#include "dog/body/legs/Stabilizer.h"
#include "dog/genome/looks/LegMeshLinker.h"

void LegController::OnDie(const DeathBlast& blast, std::vector<Ref<Object>>& dogParts) {
  if (std::exchange(isDead, true)) return;
  UnplantLegs();
  for (const LegStructure& leg : allLegStructures) TearOff(leg, blast, dogParts);
  legPairs.clear();
  allLegStructures.clear();
  parts.clear();
  walkForwardGroups.clear();
  limbsWithoutTension.clear();
  for (const Ref<Object>& helper : CollisionHelpers())
    if (helper) helper->Remove();
}

void LegController::TearOff(const LegStructure& leg, const DeathBlast& blast, std::vector<Ref<Object>>& dogParts) {
  leg.limb->AddMod(Limb::GetSleepMod());  // slack for good
  for (const Ref<Joint>& joint : leg.legHolder->GetAllBelow<Joint>())
    if (joint->settings.connected && joint->settings.connected->object == leg.attachedBody.Get()) blast.Tear(joint);
  leg.limb->Remove();
  leg.stabilizer->Remove();

  std::vector<Ref<Object>> pieces{leg.legHolder};
  Ref<MeshRenderer> skin;
  if (const Ref<LegMeshLinker> linker = leg.legHolder->Get<LegMeshLinker>(); linker && linker->legBaseObject) {
    pieces.push_back(linker->legBaseObject);
    skin = linker->LegMesh();
  }
  dogParts.push_back(blast.Scatter("Dog Leg", pieces, skin));
}

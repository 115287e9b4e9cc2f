/*
 * Hands the multiplier of a placed machine to the room around it, under the id of the placed
 * object. A click goes from the clickable part to OnClick, which makes the window and gives it
 * this machine; the window then calls SetGravMod, as Load does. Before Begin has found a room,
 * SetGravMod merely stores the number and sets the particles, so Begin passes the stored one on.
 */
#include "home/devices/GravityMachine.h"

#include "core/objects/ObjectID.h"
#include "core/space/BoundingBoxComponent.h"
#include "engine/drawing/effects/Particles.h"
#include "engine/scene/World.h"
#include "home/devices/GravityMachineGUIController.h"
#include "home/rooms/RoomBase.h"
#include "persistence/records/WorldRecords.h"
#include "player/hand/ClickableObject.h"

COMPONENT(GravityMachine)

/// What the player clicks to open a gravity machine's window.
class ClickableGravityMachine : public ClickableObject {
 public:
  Ref<GravityMachine> mainMachineRef;
  FIELDS_AND(ClickableObject, mainMachineRef)

 private:
  void OnClickInternal() override { mainMachineRef->OnClick(); }
};
COMPONENT(ClickableGravityMachine)

void GravityMachine::Begin() {
  const Ref<PlacedObjectID> id = object->Get<PlacedObjectID>();
  associatedRoom = id ? object->Get<BoundingBoxComponent>()->GetCurrentRoom(false) : nullptr;
  if (!associatedRoom) return Log::Error("No valid room found for Grav Machine.");
  associatedUID = id->GetUID();
  SetGravMod(currentGravMod);
}

void GravityMachine::Removed() {
  if (associatedRoom) associatedRoom->RemoveGravMod(associatedUID);
}

void GravityMachine::SetGravMod(float newMod) {
  currentGravMod = newMod;
  if (associatedRoom) associatedRoom->AddGravMod(associatedUID, newMod);
  if (newMod != 1) runningParticles->Play();
  else runningParticles->Stop();
}

void GravityMachine::OnClick() {
  object->world.Make(gravityMachineGUI)->Get<GravityMachineGUIController>()->SetGravMachineRef(this);
}

void GravityMachine::Save(SaveablePlacedObject& record) const {
  record.floatList.push_back(currentGravMod);
}

void GravityMachine::Load(const SaveablePlacedObject& record) {
  // A record without floats leaves the present multiplier as it is, and a stored 9 comes back as
  // 5.
  if (!record.floatList.empty()) SetGravMod(std::clamp(record.floatList[0], minGrav, maxGrav));
}

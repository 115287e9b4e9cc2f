// Which heads a dog has, what they pass through, and what becomes of them.
#include "dog/body/head/FaceController.h"
#include "core/space/RaycastUtil.h"
#include "dog/body/hub/LegController.h"

// The joint is taken from the armature bone itself, the mouth's body from the middle face bone or
// something above it. Parts that are not found stay null, and users of a head check for that.
DogHead DogHead::In(Object& holder) {
  DogHead head{&holder,
               holder.FindBelow("HeadMesh"),
               holder.FindBelow("MainFaceBone"),
               holder.FindBelow("SnoutBone"),
               holder.FindBelow("EarsHolder"),
               holder.FindBelow("Mouth"),
               nullptr,
               nullptr};
  if (head.armatureStart) head.emoteJoint = head.armatureStart->Get<Joint>();
  if (const Ref<Object> middle = holder.FindBelow("MidFaceBone")) head.mouthJointBody = middle->GetAbove<Body>();
  return head;
}

void FaceController::AddDogHead(const DogHead& head) {
  allDogHeads.push_back(head);
  UpdateHeadCollision(head);
}

// The pointer leads into the list, so it is good only until heads are added or replaced.
const DogHead* FaceController::GetDogHeadForIndex(int index) const {
  if (index >= 0 && index < int(allDogHeads.size())) return &allDogHeads[index];
  Log::Error("No dog head found for index: " + std::to_string(index) + " on dog: " + object->name);
  return nullptr;
}

std::vector<Ref<Object>> FaceController::GetAllSnouts() const {
  std::vector<Ref<Object>> snouts;
  for (const DogHead& head : allDogHeads) snouts.push_back(head.snoutBone);
  return snouts;
}

// The flag has to be set first: it makes ShowPicture cut the skin to two materials when the new
// face set is shown. The chain is emptied because its joints belong to the heads that are
// replaced.
void FaceController::SetUseOldHead(const DogHead& oldDogHead) {
  useOldHead = true;
  allDogHeads = {oldDogHead};
  chain.Clear();
  if (legControllerRef) legControllerRef->mouth = oldDogHead.mouthTransform;
  UpdateFaceSetByIndex(oldDogHeadFaceSetIndex);
}

void FaceController::UpdateHeadCollisions() {
  for (const DogHead& head : allDogHeads) UpdateHeadCollision(head);
}

/// A head passes through its own ears, through the other heads and through the trunk.
void FaceController::UpdateHeadCollision(const DogHead& head) {
  if (useOldHead || !head.armatureStart) return;
  // Starts one level above the armature bone, so colliders that hang beside it are included.
  std::vector<Ref<Collider>> own = head.armatureStart->Parent()->GetAllBelow<Collider>(Include::All), others;
  for (const Ref<Collider>& bone : own) bone->object->layer = Layers::headLayer;
  for (const DogHead& other : allDogHeads)
    if (other.armatureStart && other.armatureStart != head.armatureStart)
      std::ranges::copy(other.armatureStart->GetAllBelow<Collider>(Include::All), std::back_inserter(others));
  legControllerRef->IgnoreTrunk(*head.armatureStart->Parent());

  Physics& physics = object->world.Get<Physics>();
  for (size_t i = 0; i < own.size(); ++i) {
    // With k below i each pair comes up once: three colliders give 1-0, 2-0 and 2-1.
    for (size_t k = 0; k < i; ++k) physics.Ignore(*own[i], *own[k]);
    for (const Ref<Collider>& other : others) physics.Ignore(*own[i], *other);
  }
  // Built anew from every head, since joints may have come or gone since the last time; EachStep
  // repairs what is listed here.
  chain.Clear();
  for (const DogHead& each : allDogHeads)
    if (each.armatureStart) chain.Add(each.armatureStart->Parent()->GetAllBelow<Joint>(Include::All));
}

// Focus and emote end first, so that the watched thing forgets this dog and no routine still moves
// joints that are about to be torn.
void FaceController::OnDie(const DeathBlast& blast, std::vector<Ref<Object>>& dogParts) {
  StopFocus();
  CancelEmote();
  // Comes before the loop, so that the skin given to Scatter already shows this face.
  RequestFace(Face::DEAD);
  for (const DogHead& head : allDogHeads) {
    if (!head.headHolder) continue;
    blast.Tear(head.emoteJoint);
    if (const Ref<Object> neck = head.headHolder->FindBelow("Neck")) neck->Remove();  // its skin is tied to the chest
    dogParts.push_back(blast.Scatter("Dog Head", {head.headHolder}, head.faceObject->Get<MeshRenderer>()));
  }
  Remove();
}

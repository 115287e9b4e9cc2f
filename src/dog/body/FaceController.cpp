/*
 * Keeps a dog's expression, eyes and mouth, and paints them on all its heads at once. The requests
 * lead to ShowPicture, which puts a shared material on each head's skin: slot 1 takes the
 * expression from the current face set, slot 2 the mouth. EachFrame counts a timed expression down
 * and then asks for DEFAULT, which RequestFace translates into the current default face.
 */
#include "dog/body/FaceController.h"

#include "dog/genome/MasterDogGene.h"
#include "dog/genome/looks/PartTypes.h"
#include "engine/drawing/MeshRenderer.h"

COMPONENT(FaceController)

/// A picture as a label on the head's skin, the same one for all dogs.
static std::shared_ptr<Material> Label(const std::string& picture) {
  static std::map<std::string, std::shared_ptr<Material>> labels;
  // A new picture gets an empty entry here and is loaded once. As the material is shared, changing
  // it would change every head that wears it.
  std::shared_ptr<Material>& label = labels[picture];
  if (!label) {
    label = std::make_shared<Material>();
    label->texture = Texture::Load(picture);
    label->repeats = false;
  }
  return label;
}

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

void FaceController::Created() {
  if (const Ref<Object> main = object->FindBelow("HeadHolder")) AddDogHead(DogHead::In(*main));
}

void FaceController::EachFrame() {
  if (expressionTimer <= 0) {
    emoteAILock = false;
    return;
  }
  expressionTimer -= FrameSeconds();
  // The frame that reaches zero brings back the default face. That request sets the timer to -1,
  // so it is not repeated.
  if (expressionTimer <= 0) RequestFace(Face::DEFAULT);
}

void FaceController::RequestFace(Face face, float faceTimer, bool /*suppressEmote*/, bool lockAI) {
  // Lock and timer are set before the early return below, so asking again for the face already
  // shown still renews both.
  emoteAILock = lockAI;
  expressionTimer = faceTimer;
  if (face == Face::DEFAULT) face = currentDefaultFace;
  // A plain DEFAULT is drawn even if it is already shown: UpdateFaceSetByIndex needs this to make
  // a new set visible.
  if (face == currentFace && face != Face::DEFAULT) return;
  currentFace = face;
  // Indexed by Face, so the order must match the enum, and a new value needs an entry here.
  constexpr const char* pictures[] = {"default", "sleep", "dead", "surprised", "angry", "surprised"};
  ShowPicture(1, allFaceSets[currentFaceSetIndex] + "/" + pictures[int(face)]);
}

void FaceController::SetDefaultFace(Face newDefaultFace) {
  currentDefaultFace = newDefaultFace;
  // A running timed expression is left alone; EachFrame brings in the new default when it ends.
  if (expressionTimer <= 0) RequestFace(Face::DEFAULT);
}

void FaceController::AssignEyes() {
  if (!useOldHead) UpdateFaceSetByIndex(ChooseFaceSet(*object->Get<MasterDogGene>()));
}

void FaceController::AssignMouth() {
  UpdateMouthByIndex(ChooseMouth(*object->Get<MasterDogGene>()));
}

void FaceController::UpdateFaceSetByIndex(int index) {
  currentFaceSetIndex = index;
  RequestFace(Face::DEFAULT);
}

void FaceController::UpdateMouthByIndex(int index) {
  currentMouthIndex = index;
  ShowPicture(2, allMouths[index]);
}

void FaceController::SetMouthOpen(bool isOpen) {
  // The chosen index is not touched, so closing the mouth brings back the dog's own.
  ShowPicture(2, isOpen ? openMouth : allMouths[currentMouthIndex]);
}

void FaceController::ShowPicture(size_t slot, const std::string& picture) {
  for (const DogHead& head : allDogHeads)
    if (const Ref<MeshRenderer> skin = head.faceObject ? head.faceObject->Get<MeshRenderer>() : nullptr) {
      // Grows the list but never shrinks it: a skin with one material gets three when slot 2 is
      // set.
      skin->materials.resize(std::max(skin->materials.size(), slot + 1));
      skin->materials[slot] = Label(picture);
    }
}

const DogHead* FaceController::GetDogHeadForIndex(int index) const {
  // The pointer leads into allDogHeads, so it must not be kept while heads are added or replaced.
  if (index >= 0 && index < int(allDogHeads.size())) return &allDogHeads[index];
  Log::Error("No dog head found for index: " + std::to_string(index) + " on dog: " + object->name);
  return nullptr;
}

void FaceController::SetUseOldHead(const DogHead& oldDogHead) {
  useOldHead = true;
  // The list is replaced first, so that the face set below is drawn on the old head.
  allDogHeads = {oldDogHead};
  UpdateFaceSetByIndex(oldDogHeadFaceSetIndex);
}

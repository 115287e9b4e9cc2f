/*
 * Shows expressions and mouths as pictures on the skins of the heads, and runs the frame-by-frame
 * work of looking and turning. Requests for a face or a mouth end in ShowPicture, which puts eyes
 * into material slot 1 and the mouth into slot 2. A timed expression counts down here and gives
 * way to the default one. In each frame the aim is worked out before the heads are steered, so
 * they follow the target's present position.
 */
#include "dog/body/head/FaceController.h"

#include "dog/body/hub/LegController.h"
#include "dog/genome/MasterDogGene.h"
#include "dog/genome/looks/PartTypes.h"
#include "engine/drawing/meshes/MeshRenderer.h"

COMPONENT(FaceController)

/// A picture as a label on the head's skin, the same one for all dogs.
static std::shared_ptr<Material> Label(const std::string& picture) {
  static std::map<std::string, std::shared_ptr<Material>> labels;
  std::shared_ptr<Material>& label = labels[picture];
  if (!label) {
    label = std::make_shared<Material>();
    label->texture = Texture::Load(picture);
    label->repeats = false;
  }
  return label;
}

void FaceController::Created() {
  legControllerRef = object->Get<LegController>();
  if (const Ref<Object> main = object->FindBelow("HeadHolder")) AddDogHead(DogHead::In(*main));
}

void FaceController::EachFrame() {
  if (!legControllerRef) return;
  UpdateFocus();
  GlanceAround();
  UpdateExpressionTimer();
  SteerHeads();
}

void FaceController::EachStep() {
  chain.Repair();
}

void FaceController::UpdateExpressionTimer() {
  // A request without a time leaves the timer at -1, so its AI lock is gone by the next frame's
  // update.
  if (expressionTimer <= 0) {
    emoteAILock = false;
    return;
  }
  expressionTimer -= FrameSeconds();
  if (expressionTimer <= 0) RequestFace(Face::DEFAULT);
}

void FaceController::RequestFace(Face face, float faceTimer, bool suppressEmote, bool lockAI) {
  emoteAILock = lockAI;
  // Set before the early return below, so asking again for the face that is showing still renews
  // its time and lock.
  expressionTimer = faceTimer;
  if (face == Face::DEFAULT) face = currentDefaultFace;
  // DEFAULT is drawn even if it is showing already, because a change of face set asks for it to
  // bring up the new pictures.
  if (face == currentFace && face != Face::DEFAULT) return;
  currentFace = face;
  if (face == Face::SURPRISED && !suppressEmote) RequestEmote(HeadEmote::SKEPTICAL);
  // In the order of Face, whose value is the index; a new expression needs its picture at the same
  // place.
  constexpr const char* pictures[] = {"default", "sleep", "dead", "surprised", "angry", "surprised"};
  ShowPicture(1, allFaceSets[currentFaceSetIndex] + "/" + pictures[int(face)]);
}

void FaceController::SetDefaultFace(Face newDefaultFace) {
  currentDefaultFace = newDefaultFace;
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
  // The chosen mouth's index stays as it is, so closing brings that mouth back.
  ShowPicture(2, isOpen ? openMouth : allMouths[currentMouthIndex]);
}

void FaceController::DebugReplaceTexture(const std::shared_ptr<Material>& material) {
  debugNoUpdates = true;
  for (const DogHead& head : allDogHeads)
    for (const Ref<MeshRenderer>& skin : head.faceObject->GetAllBelow<MeshRenderer>()) skin->materials = {material};
}

void FaceController::ShowPicture(size_t slot, const std::string& picture) {
  if (debugNoUpdates && slot == 1) return;
  for (const DogHead& head : allDogHeads)
    if (const Ref<MeshRenderer> skin = head.faceObject ? head.faceObject->Get<MeshRenderer>() : nullptr) {
      // The old head shows its mouth only until its first expression.
      const size_t slots = useOldHead && slot == 1 ? 2 : std::max(skin->materials.size(), slot + 1);
      // A skin with one material gets three entries when a mouth comes first; the one for the eyes
      // stays empty until they are shown.
      skin->materials.resize(slots);
      skin->materials[slot] = Label(picture);
    }
}

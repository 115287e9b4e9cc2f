#include "dog/genome/looks/DogLooks.h"
#include "dog/body/head/FaceController.h"
#include "dog/genome/looks/PartMods.h"
#include "persistence/settings/GameSettings.h"

using enum GeneticProperty;

void DogLooks::ChooseHead() {
  if (useOldHead) {
    for (const Ref<Object>& head : faceHolder->Children()) head->RemoveNow();
    const Ref<Object> head = object->world.Make(oldHead, {}, faceHolder);
    if (faceController) faceController->SetUseOldHead(DogHead::In(*head));
  }
  ConnectHead(*faceHolder->Child(0));
}

/// Ties a head to the chest: its joint, and the skin of its neck.
void DogLooks::ConnectHead(Object& head) {
  if (const Ref<Object> skull = head.FindBelow("MainFaceBone"))
    if (const Ref<Joint> joint = skull->Get<Joint>()) joint->settings.connected = bodyFront->Get<Body>();
  if (const Ref<Object> neck = head.FindBelow("Neck"))
    neck->Get<MeshRenderer>()->SetBone(0, bodyFront->FindBelow("ChestBone"));
}

void DogLooks::ReadHead() {
  snoutTurn = Chosen(Gain(SnoutModAPlus, snoutModRotYMin, snoutModRotYMax), &CheatLooks::snoutModA);
  snoutLength = Chosen(Gain(SnoutModBPlus, snoutModLenMin, snoutModLenMax), &CheatLooks::snoutModB);
  snoutSize = Chosen(Gain(SnoutModCPlus, snoutModScaleMin, snoutModScaleMax), &CheatLooks::snoutModC);
  const float size = Chosen(Gain(HeadSizePlus, headSizeMin, headSizeMax), &CheatLooks::headSize);
  chosenHeadSize = std::clamp(size, -headSizeMin, headSizeMax);
  if (GameSettings::cappedGenetics) chosenHeadSize = std::min(chosenHeadSize, cappedHeadSize);
  chosenHeadCount = genes->GetDynamicSeparatedIntFromGene(HeadNumber, headNumMin, headnumMax);
  chosenHeadCount = Chosen(chosenHeadCount, &CheatLooks::headNumber);
  const int limit = GameSettings::cappedGenetics ? cappedHeadNumSoftMax : cappedHeadNumHardMax;
  if (!useOldHead) chosenHeadCount = std::min(chosenHeadCount, limit);
}

/// The head grows with the trunk's height and width.
void DogLooks::UpdateFace() {
  faceHolder->SetLocalScale(faceHolder->LocalPose().scale * (1 + std::min(build.height, build.width)));
  const Ref<Object> head = faceHolder->Child(0);
  if (const Ref<Object> snout = useOldHead ? nullptr : head->FindBelow("SnoutBone")) {
    const Pose rest = snout->LocalPose();
    const Vector3 grown = rest.scale + Vector3{snoutSize, snoutSize, snoutSize};
    snout->SetLocalPose({rest.position - Vector3{snoutLength, 0, 0},
                         Quaternion::FromAngles({0, rest.rotation.Angles().y - snoutTurn, 0}), grown});
    if (const Ref<Object> nose = snout->FindBelow("NoseHolder"))
      NoseModInfo::Resize(*nose, rest.scale.x / grown.x, 0.125f);  // it keeps its size
  }
  // Youth is no part of the chosen size: every puppy would count as a dog with a big head.
  const float gain = std::min(chosenHeadSize + AgeScaled(puppyHeadSize, 0), largestHead);
  const float size = std::max(head->LocalPose().scale.x + gain, 0.1f);
  head->SetLocalScale({size, size, size});
  if (!useOldHead && chosenHeadCount > 1) AddAdditionalHeads();
  if (const CheatLooks* cheats = Cheats(); cheats && cheats->newHeadMat && faceController)
    faceController->DebugReplaceTexture(cheats->newHeadMat);
}

void DogLooks::AddAdditionalHeads() {
  const Ref<Object> main = faceHolder->Child(0);
  const std::vector<Ref<MeshRenderer>> worn = main->GetAllBelow<MeshRenderer>();
  const Template recipe = Template::Of(*main);
  for (int i = 2; i <= chosenHeadCount; ++i) {
    const Ref<Object> head = object->world.Make(recipe, {}, faceHolder);
    const std::vector<Ref<MeshRenderer>> skins = head->GetAllBelow<MeshRenderer>();
    for (size_t part = 0; part < skins.size(); ++part) skins[part]->materials = worn[part]->materials;
    ConnectHead(*head);
    if (faceController) faceController->AddDogHead(DogHead::In(*head));
    PositionHead(*head, i, chosenHeadCount);
  }
  PositionHead(*main, 1, chosenHeadCount);
  // Together they weigh as much as one: a puppy with two large heads would not get off the spot.
  for (const Ref<Body>& body : faceHolder->GetAllBelow<Body>()) body->mass /= float(chosenHeadCount);
}

/// Heads stand on a ring round the place of a single one, each turned outwards. A ring with a head at its bottom is
/// lifted, or the dog would walk on its chin.
void DogLooks::PositionHead(Object& head, int index, int headMax) {
  const float angle = float(index) / float(headMax) * 2 * pi, up = std::sin(angle), right = std::cos(angle);
  const Pose place = head.LocalPose();
  const Vector3 angles = place.rotation.Angles();
  const float lift = headMax > 2 ? 0.6f : 0;
  head.SetLocalPose({place.position - place.rotation * Vector3{right, up - lift, 0} * headRadius,
                     Quaternion::FromAngles({angles.x - up * 45, angles.y + right * 45, angles.z}), place.scale});
}

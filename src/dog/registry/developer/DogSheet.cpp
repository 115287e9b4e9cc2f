#include "dog/registry/developer/DogSheet.h"

#include "dog/body/FaceController.h"
#include "dog/genome/looks/DogLooks.h"
#include "dog/registry/DogCreation.h"
#include "dog/registry/RandomGenome.h"
#include "engine/physics/Collider.h"

COMPONENT(DogSheet)

static void ShowColliders(Object& dog) {
  static const auto glass = std::make_shared<Material>();
  glass->color = {0.2f, 0.4f, 1, 0.3f};
  for (const Ref<BoxCollider>& collider : dog.GetAllBelow<BoxCollider>()) {
    const Ref<MeshRenderer> box = dog.world.Make("Box", collider->object)->Add<MeshRenderer>();
    box->mesh = Mesh::Load("shapes/Cube");
    box->materials = {glass};
    box->castsShadows = false;
    box->object->SetLocalPose({collider->Shape().centre, {}, collider->Shape().half * 2});
  }
}

void DogSheet::Begin() {
  if (!isAlive) return;
  const Ref<BoxCollider> floor = object->world.Make("Floor")->Add<BoxCollider>();
  floor->SetShape({{0, -5, 0}, {100, 5, 100}});
  floor->material = {.staticFriction = 1, .dynamicFriction = 1};
  floor->object->layer = 11;
}

/// One dog after the other, as in the game.
void DogSheet::EachFrame() {
  for (const Ref<DogLooks>& ghost : ghosts) ghost->RequestGhostlyColorShift(1);
  if (asked > done || asked == count) return;
  DogRequest wish = Wish(asked);
  wish.callback = [this, index = asked](Ref<Object> dog) {
    ++done;
    Place(*dog, index);
  };
  ++asked;
  DogCreation::Make(object->world, std::move(wish));
}

DogRequest DogSheet::Wish(int index) {
  const bool isEachDifferent =
      show == Show::Random || show == Show::Ghosts || show == Show::Crowds || show == Show::OldHeads;
  Random chance(uint64_t(seed * 1000 + (isEachDifferent ? index : 0)));
  DogRequest wish{.dogGene = RandomGenome(chance), .isGhost = show == Show::Ghosts};
  if (show == Show::OldHeads) {  // by these letters they are known
    std::string& letters = wish.dogGene->domRecGene;
    letters.replace(0, 5, "Aaaaa").replace(20, 5, "aaAAa").replace(30, 5, "aaAaa");
  }
  if (show == Show::Ages) wish.customDogAge = DogAge(index + 1);
  wish.overrideLooks = [this, index](DogLooks& looks) { Choose(looks, index); };
  return wish;
}

void DogSheet::Choose(DogLooks& looks, int index) const {
  if (show == Show::Random || show == Show::Ages || show == Show::Ghosts || show == Show::OldHeads) return;
  if (show == Show::Crowds) {
    looks.chosenHeadCount = 1 + index % 4;
    looks.chosenTailNumber = 1 + index / 4;
    looks.chosenTailSize = std::min(looks.chosenTailSize, looks.tailScaleMax / float(looks.chosenTailNumber));
    return;
  }
  // The template's own shape, but for what is shown.
  looks.build = {};
  looks.chosenWingType = WingType::NO_WINGS;
  looks.chosenHornType = HornType::NO_HORNS;
  looks.chosenTailType = TailType::STIFF;
  looks.chosenNoseType = NoseType::TYPE_A;
  looks.chosenEarType = EarType::TYPE_A;
  looks.snoutTurn = looks.snoutLength = looks.snoutSize = looks.chosenHeadSize = looks.noseModA = looks.earModA = 0;
  looks.chosenTailSize = looks.chosenWingSize = looks.chosenHornSize = looks.earCurlLeft = looks.earCurlRight = 0;
  switch (show) {
    case Show::Tails: looks.chosenTailType = TailType(index + 1); break;
    case Show::Wings: looks.chosenWingType = WingType(index + 1); break;
    case Show::Noses: looks.chosenNoseType = NoseType(index); break;
    case Show::Ears: looks.chosenEarType = EarType(index); break;
    case Show::Horns: looks.chosenHornType = HornType(index + 1); break;
    case Show::Legs: {
      looks.build.length = 0.75f;
      looks.build.front.pairs = (index + 2) / 2;
      looks.build.back.pairs = (index + 1) / 2;
      const float room = (1.75f - 0.6f) / float(looks.build.front.pairs);
      looks.build.front.girth = looks.build.back.girth = std::clamp(room / looks.legThickness - 1, -0.55f, 0.3f);
      break;
    }
    default: break;
  }
}

void DogSheet::Place(Object& dog, int index) {
  const Ref<FaceController> face = dog.Get<FaceController>();
  if (show == Show::Mouths) face->UpdateMouthByIndex(index);
  if (show == Show::Faces) face->UpdateFaceSetByIndex(index / 5), face->RequestFace(Face(index % 5));
  if (show == Show::Ghosts) ghosts.push_back(dog.Get<DogLooks>());

  if (showsColliders) ShowColliders(dog);

  // Each in the middle of its cell, standing on the cell's floor; living dogs all stand on the same one.
  const float x = (float(index % columns) - float(columns - 1) / 2) * spaceX, row = float(index / columns);
  dog.SetRotation(Quaternion::About({0, 1, 0}, heading));
  if (isAlive) return dog.SetPosition({x, 0.05f, row * spaceY});
  for (const Ref<Body>& body : dog.GetAllBelow<Body>()) body->isKinematic = true;
  std::optional<Box> bounds;
  for (const Ref<Collider>& collider : dog.GetAllBelow<Collider>())
    bounds = bounds ? bounds->Around(collider->Bounds()) : collider->Bounds();
  const float rows = float((count + columns - 1) / columns), y = ((rows - 1) / 2 - row) * spaceY - spaceY * 0.42f;
  dog.SetPosition(dog.Position() + Vector3{x, y, 0} - Vector3{bounds->centre.x, bounds->Low().y, bounds->centre.z});
}

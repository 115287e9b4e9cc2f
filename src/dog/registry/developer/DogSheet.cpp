#include "dog/registry/developer/DogSheet.h"

#include "dog/body/FaceController.h"
#include "dog/genome/MasterDogGene.h"
#include "dog/genome/looks/DogLooks.h"
#include "dog/registry/DogCreation.h"
#include "engine/physics/Collider.h"

COMPONENT(DogSheet)

int DogSheet::Count() const {
  switch (show) {
    case Show::Ages: return 6;
    case Show::Faces: return 16 * 5;
    case Show::Mouths: return 14;
    case Show::Tails: return 14;
    case Show::Wings: return 5;
    case Show::Noses: return 9;
    case Show::Ears: return 10;
    case Show::Horns: return 8;
    case Show::Legs: return 15;
    default: return count;
  }
}

void DogSheet::Begin() {
  done = asked = 0;
}

/// One dog after the other, as in the game.
void DogSheet::EachFrame() {
  if (asked > done || asked == Count()) return;
  DogRequest wish = Wish(asked);
  wish.callback = [this, index = asked](Ref<Object> dog) {
    ++done;
    if (dog) Place(*dog, index);
  };
  ++asked;
  DogCreation::Make(object->world, std::move(wish));
}

DogRequest DogSheet::Wish(int index) {
  DogRequest wish;
  Random chance(
      uint64_t(show == Show::Random || show == Show::Ghosts || show == Show::Crowds ? seed * 1000 + index : seed));
  const Ref<MasterDogGene> gene = object->Add<MasterDogGene>();
  wish.dogGene.emplace();
  wish.dogGene->dogGene = gene->GenerateNewGene(true, chance);
  wish.dogGene->domRecGene = gene->GenerateNewDomRecGene(true, chance);
  wish.dogGene->geneVersion = currentGeneticVersion;
  gene->Remove();

  wish.isGhost = show == Show::Ghosts;
  if (show == Show::Ages) wish.customDogAge = DogAge(index + 1);
  if (show == Show::Random || show == Show::Ages || show == Show::Ghosts) return wish;
  wish.overrideLooks = [this, index](DogLooks& looks) {
    if (show != Show::Crowds && show != Show::Legs) {  // the same plain dog, but for what is shown
      looks.build = {};
      looks.chosenWingType = WingType::NO_WINGS;
      looks.chosenHornType = HornType::NO_HORNS;
      looks.chosenTailType = TailType::STIFF;
      looks.snoutTurn = looks.snoutLength = looks.snoutSize = looks.chosenHeadSize = looks.noseModA = looks.earModA = 0;
      looks.chosenTailSize = looks.chosenWingSize = looks.chosenHornSize = looks.earCurlLeft = looks.earCurlRight = 0;
    }
    switch (show) {
      case Show::Tails: looks.chosenTailType = TailType(index + 1); break;
      case Show::Wings: looks.chosenWingType = WingType(index + 1); break;
      case Show::Noses: looks.chosenNoseType = NoseType(index); break;
      case Show::Ears: looks.chosenEarType = EarType(index); break;
      case Show::Horns: looks.chosenHornType = HornType(index / 2 + 1); break;
      case Show::Legs: looks.build.front.pairs = (index + 2) / 2, looks.build.back.pairs = (index + 1) / 2; break;
      case Show::Crowds:
        looks.chosenHeadCount = 1 + index % 4;
        looks.chosenTailNumber = 1 + index / 4;
        looks.chosenTailSize = std::min(looks.chosenTailSize, looks.tailScaleMax / float(looks.chosenTailNumber));
        break;
      default: break;
    }
  };
  return wish;
}

void DogSheet::Place(Object& dog, int index) {
  if (show == Show::Faces || show == Show::Mouths) {
    const Ref<FaceController> face = dog.Get<FaceController>();
    if (show == Show::Mouths) face->UpdateMouthByIndex(index);
    if (show == Show::Faces) face->UpdateFaceSetByIndex(index / 5), face->RequestFace(Face(index % 5));
  }
  if (show == Show::Ghosts)
    for (int i = 0; i < 60; ++i) dog.Get<DogLooks>()->RequestGhostlyColorShift(1);
  if (!isAlive)
    for (const Ref<Body>& body : dog.GetAllBelow<Body>()) body->isKinematic = true;

  // Each in the middle of its cell, standing on the cell's floor.
  dog.SetRotation(Quaternion::About({0, 1, 0}, heading));
  std::optional<Box> bounds;
  for (const Ref<Collider>& collider : dog.GetAllBelow<Collider>())
    bounds = bounds ? bounds->Around(collider->Bounds()) : collider->Bounds();
  const int rows = (Count() + columns - 1) / columns;
  const float x = (float(index % columns) - float(columns - 1) / 2) * spaceX;
  const float y = (float(rows - 1) / 2 - float(index / columns)) * spaceY - spaceY * 0.42f;
  dog.SetPosition(dog.Position() + Vector3{x, y, 0} - Vector3{bounds->centre.x, bounds->Low().y, bounds->centre.z});
}

/*
 * Decides a dog's tail, wings, nose, ears and horns from its genes, then hangs matching models on
 * the body. ChooseParts leaves types, sizes and counts in the chosen fields; UpdateLooks lets
 * developers change them before the Update methods build from them. Those fetch a model by type
 * from the model loader and place it through Put, so the coat and mark materials must be set by
 * then. Without a model they add nothing.
 */
#include "dog/genome/looks/DogLooks.h"
#include "dog/body/appendages/WingController.h"
#include "dog/body/head/DogEar.h"
#include "dog/body/head/FaceController.h"
#include "dog/genome/looks/PartMods.h"
#include "engine/physics/Body.h"
#include "persistence/settings/GameSettings.h"

using enum GeneticProperty;
using enum GeneticDomRecProperty;

// Genes are read even where a developer's choice then replaces the result, because Chosen takes
// the gene value as an argument.
void DogLooks::ChooseParts() {
  chosenTailType = Chosen(ChooseTailType(*gene), &CheatLooks::tailType);
  chosenWingType = ChooseWingType(*gene);
  chosenNoseType = Chosen(ChooseNoseType(*gene), &CheatLooks::noseType);
  noseModA = Chosen(Gain(NoseModAPlus, NoseModInfo::AA_Min, NoseModInfo::AA_Max), &CheatLooks::noseModA);
  chosenEarType = Chosen(ChooseEarType(*gene), &CheatLooks::earType);
  earModA = Gain(EarModAPlus, EarModInfo::modAMin, EarModInfo::modAMax);
  earModA = Chosen(earModA, &CheatLooks::earModA);
  earCurlLeft = genes->GetFloatFromGene(EarCurlLeft, 0, 1);
  earCurlRight = genes->GetFloatFromGene(EarCurlRight, 0, 1);
  chosenHornType = ChooseHornType(*gene);
  chosenHornSize = Gain(HornSizePlus, hornSizeMin, hornSizeMax);
  chosenWingSize = Gain(WingSizePlus, wingScaleMin, wingScaleMax);

  // The more tails there are, the smaller they stay.
  constexpr int mostTails = 30;  // of an edited genome
  const float gain = GrownGain(TailScalePlus, tailScaleMin, tailScaleMax) + AgeScaled(puppyTailModXYZ, 0);
  chosenTailNumber = genes->GetDynamicSeparatedIntFromGene(TailNum, tailNumMin, tailNumMax);
  // With the default maximum of 1.75, one tail may gain 1.75 but five tails only 0.35 each. A loss
  // such as -0.5 passes unchanged. The inner max keeps a count of 0 from dividing by zero.
  chosenTailSize = std::min(gain, tailScaleMax / float(std::max(chosenTailNumber, 1)));
  chosenTailSize = Chosen(chosenTailSize, &CheatLooks::tailSize);
  chosenTailNumber = Chosen(chosenTailNumber, &CheatLooks::tailNum);
  // These caps come after the developers' choices and so bind them, too, unlike the share per tail
  // above.
  if (GameSettings::cappedGenetics) {
    chosenTailSize = std::min(chosenTailSize, cappedTailScale);
    chosenTailNumber = std::min(chosenTailNumber, cappedTailNumber);
  }
  chosenTailNumber = std::min(chosenTailNumber, mostTails);
}

/// Puts a copy of a part's model into its holder, in the given colour. Fur stays on top of it.
Ref<Object> DogLooks::Put(const Template& model, Object& holder, const std::shared_ptr<Material>& material) {
  const Ref<Object> part = object->world.Make(model, {}, &holder);
  for (const Ref<MeshRenderer>& skin : part->GetAllBelow<MeshRenderer>()) {
    // Slot 0 must exist before it is set; further slots keep the model's own materials.
    skin->materials.resize(std::max<size_t>(skin->materials.size(), 1));
    skin->materials[0] = material;
  }
  return part;
}

void DogLooks::UpdateWingSize() {
  const Template model = modelLoader ? modelLoader->GetWingForType(chosenWingType) : Template();
  if (!model) return;
  const auto Grow = [&](Object& holder, GeneticDomRecProperty missing) {
    // A wing is left out only if the dog has both the general trait and the one for that side.
    if (Has(WING_ISSUES) && Has(missing)) return;
    const Ref<Object> wing = Put(model, holder, coat);
    wing->Get<WingController>()->isLeftWing = &holder == leftWing;
    // Multiplies the model's own scale: a gain of 0.5 makes the wing 1.5 times as large.
    wing->SetLocalScale(wing->LocalPose().scale * (1 + chosenWingSize));
  };
  Grow(*leftWing, MISSING_LEFT_WING);
  Grow(*rightWing, MISSING_RIGHT_WING);
}

/// Several tails stand in a ring.
void DogLooks::UpdateTailSize() {
  if (!modelLoader) return;

  // The old tails go before the model is looked up, so a type without a model leaves the dog
  // tailless.
  for (const Ref<Object>& old : tail->Children()) old->RemoveNow();
  const Template model = modelLoader->GetTailForType(chosenTailType);
  if (!model) return;
  for (int i = 0; i < chosenTailNumber; ++i) {
    const Ref<Object> one = Put(model, *tail, coat);
    if (chosenTailNumber > 1) {
      const float angle = float(i) / float(chosenTailNumber) * 2 * pi;
      // The ring passes through the holder's origin: of two tails, the first sits 2 * tailRadius
      // below it and the second right on it. A single tail keeps its place.
      one->SetLocalPosition(Vector3{0, -1 - std::cos(angle), -std::sin(angle)} * tailRadius);
    }
    // Centres of mass are noted before the scaling and set again after it, so that a tail's size
    // does not shift them.
    std::vector<std::pair<Ref<Body>, Vector3>> weights;
    for (const Ref<Body>& body : one->GetAllBelow<Body>()) weights.push_back({body, body->CentreOfMass()});
    one->SetLocalScale(one->LocalPose().scale * (1 + chosenTailSize));
    for (const auto& [body, centre] : weights) body->SetCentreOfMass(centre);
  }
}

void DogLooks::UpdateNose() {
  const Ref<Object> holder = faceHolder->FindBelow("NoseHolder");
  const Template model = modelLoader ? modelLoader->GetNoseForType(chosenNoseType) : Template();
  // Checked before the old nose is removed, so the template's nose stays if there is nothing to
  // replace it.
  if (!holder || !model) return;
  for (const Ref<Object>& old : holder->Children()) old->RemoveNow();
  Put(model, *holder, mark);
  NoseModInfo::ApplyModA(*holder, noseModA);
}

void DogLooks::UpdateEars() {
  const Ref<Object> holder = faceHolder->FindBelow("EarsHolder");
  const Template model = modelLoader ? modelLoader->GetEarForType(chosenEarType) : Template();
  if (!holder || !model) return;
  for (const Ref<Object>& old : holder->Children()) old->RemoveNow();
  const Ref<Object> pair = Put(model, *holder, mark);
  if (const Ref<DogEar> curl = pair->Get<DogEar>()) {
    // For an ancient dog this is 0.75: a curl of 0.2 is raised to 0.75, while 0.9 stays.
    const float least = 0.75f * OldAge();            // old ears hang
    for (size_t i = 0; i < pair->ChildCount(); ++i)  // once for each ear, as ever: stored dogs are used to it
      curl->ApplyEarCurlMod(std::max(earCurlLeft, least), std::max(earCurlRight, least), Has(EAR_CURL_SYNCED));
  }
  EarModInfo::ApplyModA(*pair, earModA);

  // Heads are round: ears sit on the scalp.
  const Pose scalp = faceHolder->FindBelow("Scalp")->WorldPose();
  // Normalizing in the scalp's own space puts each ear at distance 1 from its centre, in the
  // direction it already had: (0, 2, 0) becomes (0, 1, 0).
  for (const Ref<Object>& ear : pair->Children())
    ear->SetPosition(scalp.Outward(scalp.Inward(ear->Position()).Normalized()));
}

void DogLooks::UpdateHorns() {
  const Template model = modelLoader ? modelLoader->GetHornForType(chosenHornType) : Template();
  if (!model) return;
  const auto Grow = [&](const char* holderName) {
    const Ref<Object> holder = faceHolder->FindBelow(holderName);
    if (!holder) return;
    // Replaces the model's scale, where wings and tails multiply theirs.
    const float size = 1 + chosenHornSize;
    Put(model, *holder, mark)->SetLocalScale({size, size, size});
  };
  // The traditional pair wins if a dog has both traits; with neither it stays hornless.
  if (Has(HORNS_TRADITIONAL)) {
    Grow("HornLeftHolder");
    Grow("HornRightHolder");
  } else if (Has(HORNS_CENTER)) Grow("HornCenterHolder");
}

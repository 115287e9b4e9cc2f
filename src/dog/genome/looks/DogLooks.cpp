/*
 * Runs the making of a dog, from genome to finished body. CreateDog first has Initialize settle
 * which genome is used and set up the gene reader; then UpdateLooks reads all choices before it
 * builds from them, pausing between the steps. A dummy skips the looks and gets the plain build
 * with the template's leg material. Gain and GrownGain turn pairs of genes into signed changes,
 * and Cheats supplies the developers' choices that override genes.
 */
#include "dog/genome/looks/DogLooks.h"

#include "core/cheats/CheatEngine.h"
#include "core/registry/ObjectRegistration.h"
#include "core/space/BoundingBoxComponent.h"
#include "dog/body/head/FaceController.h"
#include "dog/body/hub/LegController.h"
#include "dog/genome/GeneMigration.h"
#include "dog/mind/brain/DoggyBrain.h"

COMPONENT(DogLooks)

Routine DogLooks::CreateDog(bool ghost) {
  isGhost = ghost;
  Initialize();
  if (!isDummy) {
    co_await UpdateLooks();
    co_return;
  }
  object->Get<BodyPlan>()->Build(build);
  limb = defaultLegMaterial;
  PutSkinOnLegs();
}

void DogLooks::Initialize() {
  const LegController& hub = *object->Get<LegController>();
  bodyFront = hub.bodyFront;
  bodyBack = hub.bodyBack;
  faceController = object->Get<FaceController>();
  textureLoader = GlobalIfAny<TextureLoader>();
  modelLoader = GlobalIfAny<ModelLoader>();
  SetMaterialRanges();
  // Has to come before the check for a record, since it may fill in dogGene.
  TakeDeveloperGenome();

  gene = object->Get<MasterDogGene>();
  Random& chance = object->world.random;
  const bool hasRecord = !dogGene.dogGene.empty() || !dogGene.domRecGene.empty();
  // The base genome takes precedence, even over a record. A record is mutated only on request, a
  // new dog always.
  if (useBaseGenomeWithoutMutation) {
    gene->MapDogGene(nullptr, false, false, chance);
  } else if (hasRecord) {
    if (dogGene.geneVersion != currentGeneticVersion)
      Log::Error("Something went wrong! Attempting to create a dog with an out of date gene!");
    gene->MapDogGene(&dogGene, needsInitialMutation, randomGenome, chance);
  } else {
    gene->MapDogGene(nullptr, true, randomGenome, chance);
  }
  // Stores the genome as mapped, so that dogGene holds what this dog was really built from.
  dogGene = gene->GetSaveableDogGene();
  // The age must be known before the gene reader is made, which is given it on the next line.
  if (const Ref<DoggyBrain> brain = object->Get<DoggyBrain>()) ageRatio = brain->GetDogAgeRatio();
  genes.emplace(*gene, ageRatio);
  useOldHead = gene->ShouldDogUseOldHead() && oldHead;
}

/// Developers may ask for new dogs of one genome, or for random ones. A dog that has a genome keeps it.
void DogLooks::TakeDeveloperGenome() {
  const Ref<CheatEngine> settings = CheatEngine::cheatRef;
  if (!settings || !dogGene.dogGene.empty() || !dogGene.domRecGene.empty()) return;
  randomGenome |= settings->randomDogGenes;
  SaveableDogGene wanted{.dogGene = settings->defaultDogGene, .domRecGene = settings->defaultDomRecDogGene};
  // A full genome replaces the two separate strings. It may be of an older version and is migrated
  // before the current version is stamped on it.
  if (const auto& full = settings->defaultDogGeneFull; full && full->dogGene.size() > 1) {
    wanted = *full;
    MigrateSaveableDogGene(wanted);
  }
  dogGene = std::move(wanted);
  dogGene.geneVersion = currentGeneticVersion;
}

const CheatLooks* DogLooks::Cheats() {
  const Ref<CheatEngine> settings = CheatEngine::cheatRef;
  // The result points into the cheat engine's own settings; null means that the genes decide.
  return settings && settings->manualDogGenetics ? &settings->cheatLooks : nullptr;
}

/// Whatever takes longer the more legs or heads a dog has gets a frame of its own: making the legs, their skins, the
/// heads, and tying all joints anew.
Routine DogLooks::UpdateLooks() {
  constexpr float standardTimeslice = 0.0166f;
  // New parts would be knocked about by those of other dogs in the making. Whoever places the dog sets them free.
  const auto KeepStill = [this] {
    for (const Ref<Body>& body : object->GetAllBelow<Body>(Include::All)) body->isKinematic = true;
  };
  ReadMaterials();
  ReadBodySize();
  ChooseParts();
  ReadLegNumber();
  ReadLegSize();
  ReadHead();
  // The last moment for changes: everything is chosen and nothing is built yet.
  if (overrideLooks) overrideLooks(*this);
  // Repeated before each pause that follows new parts, because physics may run while the routine
  // waits.
  KeepStill();
  co_await Seconds(standardTimeslice);

  ShapeBody();
  KeepStill();
  co_await Seconds(standardTimeslice);

  ChooseHead();
  PaintMaterials();
  PutSkinOnLegs();
  if (!isGhost) AddGroundSpots();
  KeepStill();
  co_await Seconds(standardTimeslice);

  co_await PaintPattern();
  co_await Seconds(standardTimeslice);

  UpdateWingSize();
  UpdateTailSize();
  if (!useOldHead) {
    UpdateNose();
    UpdateEars();
    UpdateHorns();
  }
  UpdateFace();
  if (faceController) faceController->UpdateHeadCollisions();
  // Opens the material getters, one pause before the routine itself ends.
  looksUpdated = true;
  if (isGhost) GhostlyAlphaColorShift(0);
  KeepStill();
  co_await Seconds(standardTimeslice);

  // Joints are rebuilt last, once the parts they connect have their final size and place.
  for (const Ref<Joint>& joint : object->GetAllBelow<Joint>()) joint->Rebuild();
  if (const Ref<BoundingBoxComponent> box = object->Get<BoundingBoxComponent>()) box->ClearColliderCache();
}

float DogLooks::Gain(GeneticProperty plus, float less, float more) {
  // Relies on each "Minus" property standing directly after its "Plus" in the enum. The result
  // lies between -less and more: 0.2 up and 0.3 down give -0.1.
  const float minus = genes->GetFloatFromGene(GeneticProperty(int(plus) + 1), 0, less);
  return genes->GetFloatFromGene(plus, 0, more) - minus;
}

float DogLooks::GrownGain(GeneticProperty plus, float less, float more) {
  const float minus = genes->GetDynamicSeparatedFloatFromGene(GeneticProperty(int(plus) + 1), 0, less, true);
  return genes->GetDynamicSeparatedFloatFromGene(plus, 0, more, false) - minus;
}

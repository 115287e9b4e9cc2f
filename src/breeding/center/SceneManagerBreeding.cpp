/*
 * Prepares the breeding scene in two steps. PreloadScene locks the HUD and creates the screen;
 * StartScene reads the two parents from the save, hands them to the screen and unlocks the HUD.
 */
#include "breeding/center/SceneManagerBreeding.h"

#include "breeding/center/BreedingGUI.h"
#include "core/cheats/CheatEngine.h"
#include "dog/genome/GeneMigration.h"
#include "dog/genome/MasterDogGene.h"
#include "dog/registry/codes/GenomeText.h"
#include "engine/scene/World.h"
#include "player/hud/GUIManagerPens.h"

COMPONENT(SceneManagerBreeding)

static SaveableDogGene DefaultParentGene(Random& random) {
  const Ref<CheatEngine> settings = CheatEngine::cheatRef;
  // The preset is used only if both halves of the gene are given; otherwise a base gene is made.
  if (settings && !settings->defaultDogGene.empty() && !settings->defaultDomRecDogGene.empty())
    return {.dogGene = settings->defaultDogGene,
            .domRecGene = settings->defaultDomRecDogGene,
            .geneVersion = currentGeneticVersion};
  MasterDogGene base;
  base.MapDogGene(nullptr, false, false, random);
  return base.GetSaveableDogGene();
}

/// The record as the save file has it, ready for breeding; a plain dog takes the place of one that is missing.
static SaveableDog ParentFrom(const SaveableDog* saved, const std::string& letter, Random& random) {
  // Works on a copy, so unpacking and migrating leave the saved record as it is.
  SaveableDog parent = saved ? *saved : SaveableDog();
  // Unpacking comes before the test for an empty gene, and migration after it, so that a
  // substituted gene passes through migration too.
  UnpackGenes(parent.dogGene);
  if (parent.dogGene.dogGene.empty()) {
    Log::Error("No initial dog " + letter + " set for breeding.");
    parent.dogGene = DefaultParentGene(random);
  }
  MigrateSaveableDogGene(parent.dogGene);
  return parent;
}

void SceneManagerBreeding::PreloadScene(PreloadCallback callback) {
  const auto hud = Global<GUIManagerPens>();
  hud->SetGUIInteractiveStatus(false, LockReason::SCENE_PRELOAD);
  hud->LockPlayModeGUI();
  // Kept for StartScene, which does nothing more than the base class if this is null.
  breedingRef = hud->ShowBreedingGUI()->Get<BreedingGUI>();
  SceneManagerBase::PreloadScene(std::move(callback));
}

void SceneManagerBreeding::StartScene() {
  SceneManagerBase::StartScene();
  if (!breedingRef) return;  // no game was loaded
  const Ref<SaveLoadManager> saves = SaveLoadManager::Current();
  const SaveableDog dogA = ParentFrom(saves->GetDogA(), "A", object->world.random);
  const SaveableDog dogB = ParentFrom(saves->GetDogB(), "B", object->world.random);
  // Must come first: InitializeBreeding starts no cross until the controller has been found.
  breedingRef->Initialize();
  breedingRef->InitializeBreeding(dogA, dogB);
  Global<GUIManagerPens>()->SetGUIInteractiveStatus(true, LockReason::SCENE_PRELOAD);
}

/*
 * Shows the gut of one dog at a time and keeps a list of its flora in step with it. Open makes the
 * window and SwitchGut fills it. After that the gut's signals only raise a flag, and EachFrame
 * rebuilds the list once, however many changes came in. `listed` and the rows on screen must have
 * the same length and order, because clicks and selection go by index.
 */
#include "gut_garden/screens/DogGutGUIManager.h"

#include "dog/registry/roster/DogRegistration.h"
#include "engine/resources/Palette.h"
#include "engine/scene/Scene.h"
#include "engine/sound/Sound.h"
#include "gut_garden/flora/DogGut.h"
#include "gut_garden/flora/DogGutController.h"
#include "gut_garden/flora/FloraManager.h"
#include "gut_garden/flora/GutFloraBase.h"
#include "gut_garden/screens/FloraEffectList.h"
#include "gut_garden/screens/GutPorthole.h"
#include "presentation/audio/MusicPlaylistController.h"
#include "presentation/audio/SFXOverlord.h"
#include "presentation/kit/Entrance.h"
#include "presentation/kit/KitPiece.h"
#include "presentation/kit/ModalScreen.h"
#include "presentation/motion/TextScaleInOnLoad.h"
#include "presentation/terms/Terms.h"

COMPONENT(DogGutGUIManager)

static Ref<DogGut> GutOf(const Ref<Object>& dog) {
  // A null dog and a dog without a controller both give null, so callers need to test only the
  // result.
  const Ref<DogGutController> controller = dog ? dog->Get<DogGutController>() : nullptr;
  return controller ? controller->GetDogGut() : nullptr;
}

void DogGutGUIManager::Open(World& world, uint64_t dogID) {
  // SwitchGut uses the gut without a test, so a dog without one is turned away here, before the
  // window is made.
  if (world.FindComponent<DogGutGUIManager>() || !GutOf(Global<DogRegistration>()->GetDogFromID(dogID))) return;
  world.Make(Template("screens/flora/GutViewer"))->Get<DogGutGUIManager>()->SwitchGut(dogID);
}

void DogGutGUIManager::Created() {
  const Ref<ModalScreen> modal = object->Get<ModalScreen>();
  modal->closeWanted.Listen(this, [modal] { modal->Close(); });
  SFXOverlord& overlord = object->world.Get<SFXOverlord>();
  overlord.LockInWorldSFX(LockReason::GUT_GUI);
  if (overlord.playlistController) overlord.playlistController->SetMuffled();
}

void DogGutGUIManager::Removed() {
  // The sound is unlocked and cleared only when the world goes on; in an ending world nothing is
  // put back.
  if (object->world.CurrentEnding() != Ending::None) return;
  SFXOverlord& overlord = object->world.Get<SFXOverlord>();
  overlord.UnlockInWorldSFX(LockReason::GUT_GUI);
  if (overlord.playlistController) overlord.playlistController->SetNotMuffled();
}

void DogGutGUIManager::EachFrame() {
  if (!activeDogGut) return object->Get<ModalScreen>()->Close();  // the dog has left its body
  if (!std::exchange(floraUpdated, false)) return;
  AddAllFloraToGUI();
  // The choice falls back in steps: the same line, then the species' first line, then the top of
  // the list. If the last boosted flora of a species dies, its plain line is chosen instead.
  auto kept = std::ranges::find(listed, activeFloraInfo);
  if (kept == listed.end()) kept = std::ranges::find(listed, activeFloraInfo.species, &FloraInfo::species);
  if (kept == listed.end()) kept = listed.begin();
  SetActiveFloraInfo(listed.empty() ? FloraInfo() : *kept, true);
}

// --- dogs

void DogGutGUIManager::SwitchActiveDog(int step) {
  const DogRegistration& dogs = *Global<DogRegistration>();
  std::vector<uint64_t> ids;
  for (const Ref<Object>& dog : dogs.GetAllInWorldOwnedDogs())
    if (GutOf(dog)) ids.push_back(dogs.GetIDFromDog(dog));
  const int count = int(ids.size()), shown = int(std::ranges::find(ids, activeDogID) - ids.begin());
  // For ids 7, 9, 12 with 7 shown, a step of -1 gives (0 - 1 + 3) % 3 = 2, so dog 12; adding the
  // count keeps the remainder from going negative. If the shown dog is not in the list, `shown`
  // equals `count` and nothing happens, which also covers an empty list.
  if (shown < count) SwitchGut(ids[(shown + step + count) % count]);
}

void DogGutGUIManager::SwitchGut(uint64_t dogID) {
  DogRegistration& dogs = *Global<DogRegistration>();
  activeDogID = dogID;
  activeDogGut = GutOf(dogs.GetDogFromID(dogID));
  const SaveableDog* record = dogs.GetSaveableDogFromID(dogID);
  object->Get<KitPiece>()->text =
      FillPlaceholder(ScriptLocalization::GUI::GUI_GUT_NAME(), record ? record->dogName : "");
  dogThumbnail->icon = dogs.GetDefaultThumbnailForDogID(dogID, true, true);
  dogThumbnail->color = KitPiece::TintFor(dogID);
  dogThumbnail->object->Get<Entrance>()->Replay();

  porthole->Show(activeDogGut);
  ListenTo(*activeDogGut);
  AddAllFloraToGUI();
  // A newly shown dog starts at the last line of its list. An empty gut gets an empty FloraInfo,
  // which brings up the note instead of the details.
  SetActiveFloraInfo(listed.empty() ? FloraInfo() : listed.back(), false);
}

void DogGutGUIManager::ListenTo(DogGut& gut) {
  // Coming back to a dog must not add a second set of listeners, or its sounds would play twice.
  if (std::ranges::count(gutsListenedTo, Ref(&gut))) return;
  gutsListenedTo.push_back(&gut);
  const auto PlayWhileShown = [this, heard = Ref(&gut)](const std::string& sound) {
    return [this, heard, sound] {
      // Guts stay listened to after the window has moved on to another dog, so each one's sounds
      // are held back unless it is the one shown.
      if (heard == activeDogGut) object->world.Get<Sound>().Play(sound);
    };
  };
  // This signal has no such test: a change in a gut shown earlier just refreshes the list of the
  // present one.
  gut.floraUpdated.Listen(this, [this] { floraUpdated = true; });
  gut.floraSpawned.Listen(this, PlayWhileShown(floraSpawnSound));
  gut.floraDestroyed.Listen(this, PlayWhileShown(floraDieSound));
}

// --- species

std::string DogGutGUIManager::FloraInfo::GetFloraName() const {
  return TextOfTerm(species->floraNameLocalized.c_str()) + (isBoosted ? "+" : "");
}

Color DogGutGUIManager::FloraInfo::GetFloraTint() const {
  return Palette::Named(isBoosted ? "butter" : "milk");
}

std::vector<DogGutGUIManager::FloraInfo> DogGutGUIManager::ListFlora() const {
  const std::vector<const GutFloraResource*> boosted = activeDogGut->GetAllFloraTypes(true);
  std::vector<FloraInfo> infos;
  for (const Ref<GutFloraBase>& flora : activeDogGut->GetAllGutFlora()) {
    const GutFloraResource* species = &flora->GetFloraType();
    // A species enters once, at its first flora, with its boosted line right after the plain one.
    // Flora A, B, A with a boosted B give the lines A, B, B+. The plain line is there even if all
    // flora of the species are boosted, and then counts 0.
    if (std::ranges::count(infos, species, &FloraInfo::species)) continue;
    infos.push_back({species, false});
    if (std::ranges::count(boosted, species)) infos.push_back({species, true});
  }
  return infos;
}

/// Rows that are there are used again, so that a change under the pointer does not swallow a click.
void DogGutGUIManager::AddAllFloraToGUI() {
  // Surplus rows are then taken out with RemoveNow, as the loop ends only when the count of
  // children has really dropped.
  listed = ListFlora();
  while (floraInfoTransform->ChildCount() > listed.size()) floraInfoTransform->Children().back()->RemoveNow();
  // Only rows that are missing are made, and each gets its click handler here, once.
  for (size_t i = floraInfoTransform->ChildCount(); i < listed.size(); ++i)
    object->world.Make(floraInfoBlueprint, {}, floraInfoTransform)->Get<KitPiece>()->OnClick([this, i] {
      // The handler holds an index, not a species, so a row used again acts on whatever the list
      // has at that place when it is clicked.
      if (listed[i] != activeFloraInfo) SetActiveFloraInfo(listed[i], false);
    });
  for (size_t i = 0; i < listed.size(); ++i) {
    KitPiece& row = *floraInfoTransform->Child(i)->Get<KitPiece>();
    row.text = listed[i].GetFloraName();
    row.SetIcon(listed[i].species->gutFloraPreviewSprite);
    row.color = listed[i].GetFloraTint();
    row.value = std::to_string(std::ranges::count_if(activeDogGut->GetAllGutFlora(), [&](const auto& flora) {
      return FloraInfo{&flora->GetFloraType(), flora->IsBoosted()} == listed[i];
    }));
  }
}

/// A refresh makes no show of it.
void DogGutGUIManager::SetActiveFloraInfo(FloraInfo newInfo, bool refresh) {
  const bool isSame = std::exchange(activeFloraInfo, newInfo) == newInfo;
  for (size_t i = 0; i < listed.size(); ++i)
    floraInfoTransform->Child(i)->Get<KitPiece>()->isSelected = listed[i] == newInfo;
  const GutFloraResource* species = newInfo.species;
  details->Activate(species != nullptr);
  emptyNote->Activate(!species);
  // A refresh that keeps its line stops here and leaves the texts alone, even while they are still
  // scaling in. A refresh that had to choose another line goes on to fill the details, but skips
  // the entrance at the end.
  if (!species || (refresh && isSame)) return;

  TextScaleInOnLoad& letters = *activeFloraDescriptionText->object->Get<TextScaleInOnLoad>();
  // A scaling that still runs belongs to the old text, so it is ended before the new text goes in.
  letters.EndCurrentScale();
  activeFloraNameText->text = newInfo.GetFloraName();
  activeFloraDescriptionText->text = TextOfTerm(species->floraDescriptionLocalized.c_str());
  activeFloraPreview->SetIcon(species->gutFloraPreviewSprite);
  activeFloraPreview->color = newInfo.GetFloraTint();
  effectList->Show(Global<FloraManager>()->GetUnlockInfo(*species), false);
  if (refresh) return;
  activeFloraPreview->object->Get<Entrance>()->Replay();
  letters.RequestScaleIn();
}

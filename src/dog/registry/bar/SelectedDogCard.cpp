#include "dog/registry/bar/SelectedDogCard.h"

#include "dog/mind/brain/DoggyBrain.h"
#include "dog/registry/bar/DogThumbnailController.h"
#include "dog/registry/labels/DogTraitRow.h"
#include "dog/registry/roster/DogRegistration.h"
#include "engine/resources/Languages.h"
#include "gut_garden/screens/DogGutGUIManager.h"
#include "player/camera/PenFocus.h"
#include "presentation/kit/KitPiece.h"
#include "presentation/motion/StatBar.h"
#include "presentation/terms/Terms.h"

COMPONENT(SelectedDogCard)

void SelectedDogCard::Created() {
  followCamButton->OnClick([this] { bar->FocusOnSelectedDog(); });
  gutButton->OnClick([this] { ShowSelectedGut(); });
}

void SelectedDogCard::ShowSelectedGut() {
  if (shownDogID) DogGutGUIManager::Open(object->world, *shownDogID);
}

void SelectedDogCard::EachFrame() {
  const auto dogs = GlobalIfAny<DogRegistration>();
  const SaveableDog* record = dogs ? dogs->GetSelectedDog() : nullptr;
  const auto camera = PenFocus::Of(object->world);
  const bool isFollowing = camera && camera->FollowCamActive();
  followCamButton->object->Activate(record || isFollowing);
  followCamButton->SetIcon(isFollowing ? "Signs/Cross" : "Icons/Camera");
  followCamButton->tip = isFollowing ? "GUI/GUI_HUD_UNFOLLOW" : "GUI/GUI_HUD_FOLLOW";
  gutButton->object->Activate(record && !record->inCocoon && dogs->IsAtHome());
  panel->Activate(record);
  if (!record) return shownDogID.reset();

  const Ref<Object> dog = dogs->GetDogFromID(record->dogID);
  const Ref<DoggyBrain> brain = dog ? dog->Get<DoggyBrain>() : nullptr;
  const std::shared_ptr<Texture> picture = dogs->GetDefaultThumbnailForDogID(record->dogID, true, true);
  if (picture || shownDogID != record->dogID) portrait->icon = picture;  // one that hatches has none for a moment
  dogNameText->text = record->dogName;
  traits->UpdateTraits(record->brain ? record->brain->personality : std::nullopt);
  ShowAge(*record, brain);
  if (shownDogID == record->dogID && selectedBrainRef == brain && shownLanguage == Languages::Current()) return;
  shownDogID = record->dogID;
  selectedBrainRef = brain;
  shownLanguage = Languages::Current();
  portrait->color = KitPiece::TintFor(record->dogID);
  ShowNeeds(*record, brain);
}

void SelectedDogCard::ShowAge(const SaveableDog& record, Ref<DoggyBrain> brain) {
  if (!brain && !record.brain) return;
  const DogAge stage = brain ? brain->GetCurrentDogAge() : record.brain->dogAge;
  const float progress = brain ? brain->GetCurrentDogAgeProgress() : record.brain->dogAgeProgress;
  age->text = record.isGhost ? ScriptLocalization::GUI::GUI_AGE_GHOST() : DoggyBrain::GetReadableNameForDogAge(stage);
  age->tipText = DoggyBrain::GetReadableMinutesAlive(stage, progress);
}

void SelectedDogCard::ShowNeeds(const SaveableDog& record, Ref<DoggyBrain> brain) {
  for (const Ref<Object>& row : needs->Children()) {
    StatBar& statBar = *row->GetBelow<StatBar>();
    statBar.SetBrainRef(brain);
    if (!brain) statBar.SetSaveableDogRef(&record);
    KitPiece& piece = *row->Get<KitPiece>();
    piece.tipText = TextOfTerm(piece.term.c_str()) + "\n" + TextOfTerm((piece.term + "_DESC").c_str());
  }
}

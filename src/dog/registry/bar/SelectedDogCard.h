#pragma once
#include "engine/scene/Template.h"

class DoggyBrain;
class DogThumbnailController;
class DogTraitRow;
class KitPiece;
struct SaveableDog;
class TextLabel;

/// The HUD's card of the selected dog: portrait, name, age, traits and needs, and knobs to follow it and to see its
/// gut.
class SelectedDogCard : public Component {
 public:
  void Created() override;
  void EachFrame() override;

 private:
  void ShowAge(const SaveableDog& record, Ref<DoggyBrain> brain);
  void ShowNeeds(const SaveableDog& record, Ref<DoggyBrain> brain);
  void ShowSelectedGut();

  Ref<DogThumbnailController> bar;
  Ref<Object> panel, needs;
  Ref<KitPiece> portrait, age, followCamButton, gutButton;
  Ref<TextLabel> dogNameText;
  Ref<DogTraitRow> traits;
  FIELDS(bar, panel, needs, portrait, age, followCamButton, gutButton, dogNameText, traits)

  std::optional<uint64_t> shownDogID;
  Ref<DoggyBrain> selectedBrainRef;
  std::string shownLanguage;
};

#pragma once
#include "engine/scene/Template.h"
#include "persistence/records/DogRecords.h"

class DogStage;
class DogTraitRow;
class KitPiece;
class TextLabel;

/// The place of one parent in the breeding console: a stage with the dog's name and nature below it.
class ParentSlot : public Component {
 public:
  Ref<KitPiece> selectButton, clearButton;
  std::string selectTerm, readyTerm, clearTerm, selectionSound;  // what the console says of it

  /// None empties it.
  void SetDog(std::optional<uint64_t> newDogID);
  std::optional<uint64_t> DogID() const { return dogID; }
  SaveableDog* Dog() const;
  /// The active slot is the one that the next dog clicked in the list goes to.
  void ShowAsActive(bool isActive);

 private:
  Ref<DogStage> stage;
  Ref<DogTraitRow> traits;
  Ref<TextLabel> dogName;
  Ref<Object> pickHint;
  Color defaultDogCircleColor, selectedDogCircleColor;
  FIELDS(selectButton, clearButton, selectTerm, readyTerm, clearTerm, selectionSound, stage, traits, dogName, pickHint,
         defaultDogCircleColor, selectedDogCircleColor)

  std::optional<uint64_t> dogID;
};

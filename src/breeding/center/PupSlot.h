#pragma once
#include "engine/scene/Template.h"
#include "persistence/records/DogRecords.h"

class KitPiece;
struct Hit;

/// A place for one pup of the litter. Pressed, it waits for the player to pick a pup in the pen, and then shows it.
class PupSlot : public Component {
 public:
  enum class Role { A, B, Final };

  void BeginChoosing();
  void Clear(bool playSounds);
  /// Null while it is empty.
  const SaveableDog* Pup() const;

  void Created() override;
  void PointerClicked(const PointerEvent&) override { OnPressed(); }

 private:
  void OnPressed();
  bool IsChoosing() const;
  void OnDogSelected(const Hit& hit);
  void Highlight(Ref<Object> dog) const;

  Role role = Role::Final;
  Ref<PupSlot> partner;  // the two of a cross take turns
  Ref<KitPiece> portrait, caption, clearButton;
  Ref<Object> emptyMark;
  std::string clickToSelectButtonSound = "breedingCenter_ClickToSelectButton";
  std::string selectDogSound = "breedingCenter_SelectDogButton";
  std::string removeSelectedDogSound = "breedingCenter_RemoveSelectedDog";
  FIELDS(role, partner, portrait, caption, clearButton, emptyMark, clickToSelectButtonSound, selectDogSound,
         removeSelectedDogSound)

  std::optional<uint64_t> selectedDog;
};

#pragma once
#include "engine/scene/Template.h"

class DogNameField;
class DogStage;

/// The pop-up in which a new dog gets its name. It has no other way out; Escape settles for the name that is there.
class DogNameInput : public Component {
 public:
  /// For one of the player's dogs. Its indicator is enabled when it has its name.
  static Ref<DogNameInput> Open(World& world, uint64_t dogID);

  void Created() override;
  void Removed() override;

 private:
  void SetDogRef(uint64_t dogID);
  void StampIt();

  Ref<DogNameField> nameField;
  Ref<DogStage> stage;
  Ref<Object> stamp;
  std::string stampSound = "naming_stamp";
  FIELDS(nameField, stage, stamp, stampSound)
};

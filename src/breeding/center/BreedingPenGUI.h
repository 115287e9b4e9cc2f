#pragma once
#include "engine/scene/Template.h"

class CanvasArea;
class TextScaleInOnLoad;

/// The breeding centre's part of the HUD. It makes a fuss of a litter of one, and of a full one.
class BreedingPenGUI : public Component {
 public:
  /// `done` is called when the message has gone.
  void OnTinyLitter(Callback done);
  void OnMassiveLitter(Callback done);
  void StopLitterRoutine();

  void Begin() override;

 private:
  void ShowMessage(TextScaleInOnLoad& message, const std::string& sound);
  Routine TinyLitterTextRoutine(Callback done);
  Routine MassiveLitterTextRoutine(Callback done);

  Ref<TextScaleInOnLoad> tinyLitterText, massiveLitterText;
  Template confettiBurst;
  Ref<CanvasArea> goalPopup;
  Vector2 goalPopupPosition;  // its usual place is taken by generation and stability
  std::string tinyLitterSound = "breedingCenter_TinyLitter", massiveLitterSound = "breedingCenter_MassiveLitter";
  FIELDS(tinyLitterText, massiveLitterText, confettiBurst, goalPopup, goalPopupPosition, tinyLitterSound,
         massiveLitterSound)

  Running currentLitterTextRoutine;
};

#pragma once
#include <deque>

#include "engine/scene/Template.h"

class DogIndicatorPens;

/// One change of what a dog has learned, waiting to be shown.
struct ReinforcementRequest {
  std::string property;                // readable
  float oldPercentage, newPercentage;  // 0 is the hardest scolding, 1 the highest praise
};

/// Decides what stands over a dog: its name, its answer to a command, its wish for a cocoon, or what it has just
/// learned. It sits on the dog's root.
class DogIndicatorController : public Component {
 public:
  /// `commandName` is the text to show; the location gets a mark on the floor until the command is finished.
  void OnCommandObeyed(const std::string& commandName, std::optional<Vector3> location = {});
  /// Without a text the dog gives its usual answer.
  void OnCommandIgnored(const std::string& customString = "");
  void OnCommandFinished();
  /// Several at once are shown one after the other.
  void OnPropertyReinforced(const std::string& property, float oldPercentage, float newPercentage);

  /// The name shows while the pointer is over the dog, and while it is selected.
  void ReportMouseOver() { mouseOver = true; }
  void ReportMouseOff() { mouseOver = false; }
  bool GetIndicatorStatus() const { return mouseOver || IsSelected(); }

  /// While it is disabled nothing shows but what the dog learns; an answer to a command waits.
  void EnableEntireIndicator() { uiLocked = false; }
  void DisableEntireIndicator() { uiLocked = true; }

  void EachFrame() override;
  void Disabled() override;

 private:
  bool IsSelected() const;
  bool WantsCocoon();
  void ShowAnswer(const std::string& text);
  /// Made when it is first needed.
  DogIndicatorPens& Indicator();
  Routine ReinforcementDisplayRoutine();

  Template dogIndicatorBlueprint, locationCircleBlueprint;
  float indicatorTimer = 3;  // seconds for which an answer shows
  std::string cocoonIconSound = "cocoon_bubble_icon";
  FIELDS(dogIndicatorBlueprint, locationCircleBlueprint, indicatorTimer, cocoonIconSound)

  Ref<DogIndicatorPens> currentIndicator;
  Ref<Object> locationCircle;
  bool mouseOver = false, uiLocked = false, wasReadyForCocoon = false;
  std::string answer;
  float currentIndicatorTimer = 0;
  std::deque<ReinforcementRequest> reinforcementRequests;  // the first one is being shown
};

#pragma once
#include "core/registry/Global.h"
#include "progression/tutorial/BuildPrompt.h"
#include "progression/tutorial/TutorialArrows.h"
#include "progression/tutorial/TutorialObjects.h"
#include "progression/tutorial/TutorialState.h"

class DoggyBrain;
class TutorialPopup;

/// Says and shows in the home what each state of the tutorial has to tell. A saved game may begin in any of them, so
/// each looks for what it needs, and makes what is missing or goes back to the state that brings it.
class TutorialGuide : public Component {
 public:
  static constexpr GlobalObject slot = GlobalObject::TUTORIAL;

  TutorialObjects objects;
  FIELDS(objects)

  BuildPrompt dispenser, incubator;
  TutorialArrows arrows{objects};

  // --- the states (TutorialGuide.States.cpp)

  void Enter(TutorialState state);
  /// Takes back all that was shown: pop-up, tip and arrows.
  void Leave();
  void ExplainStorage();
  void StopTutorialStepper() { currentRoutine.Stop(); }
  /// For scripts that are about something else.
  void Skip() { GoTo(TutorialState::FINISHED); }
  CALLS(Skip)

  // --- pop-ups

  /// Shows the texts in turn in one pop-up, and calls `done` when the last one is confirmed. The pop-up stays until it
  /// is destroyed. One that stomps closes all that is open.
  void Say(std::vector<std::string> messages, Callback done, bool stomp = true);
  void DestroyCurrentPopUp();

  void Created() override;

 private:
  Routine StateRoutine(TutorialState state);
  Routine WaitForSeconds(float seconds);
  void GoTo(TutorialState state);
  /// By arrows, into it and out again.
  Routine LeadThroughStorage();
  void PromptToBuild(BuildPrompt& prompt, const std::string& tip);
  Routine NameFirstDog();
  Routine AnnounceHunger();
  Routine FeedDog();
  Routine ReadyDogForCocoon(bool explains);
  Routine WaitForMutation();
  Routine PromptToHatch();
  /// Until the player has confirmed the last text.
  Routine SayAndWait(std::vector<std::string> messages);

  Ref<Object> FindOrMakeRoom() const;
  Routine FindOrMakeDog();
  void MakeDog();
  Ref<DoggyBrain> Brain() const;

  Running currentRoutine;
  Ref<TutorialPopup> currentPopup;
  std::optional<uint64_t> dogID;
};

// What happens in each state. One that is not left from here waits for a call of TutorialController.
#include "progression/tutorial/TutorialGuide.h"
#include "core/cheats/CheatEngine.h"
#include "dog/mind/brain/DoggyBrain.h"
#include "dog/registry/labels/DogIndicatorController.h"
#include "dog/registry/labels/DogNameInput.h"
#include "dog/registry/roster/DogRegistration.h"
#include "engine/scene/IfHere.h"
#include "persistence/scenes/SceneManagerBase.h"
#include "player/hud/GUIManagerPens.h"
#include "presentation/terms/Terms.h"
#include "progression/goals/ResearchManager.h"
#include "progression/tutorial/TutorialController.h"

using Texts = ScriptLocalization::Tutorial;
using Tips = ScriptTerms::Tutorial;

static constexpr float hungryDog = 0.4f, fedDog = 0.7f;  // its hunger, where 1 is full
static constexpr float breather = 1.5f;                  // seconds in which the player looks about

static void Advance() {
  TutorialController::AdvanceCurrentState();
}

static void ShowTip(const std::string& term) {
  Global<GUIManagerPens>()->ShowTutorialTip(term);
}

/// The storage's knob is out of sight while the player decorates or builds. Then the one for playing leads back to it.
static void PointAtStorage(bool isNeeded) {
  const auto hud = Global<GUIManagerPens>();
  const bool isShown = isNeeded && !hud->IsBGLocked();
  hud->SetStorageArrowVis(isShown);
  hud->SetPlayArrowVis(isShown && hud->GetCurrentMode() != GUIMode::PLAY);
}

/// A lesson that needs a dog or its cocoon leads to the storage while all of them are in there.
static void PointAtStoredDogs() {
  PointAtStorage(std::ranges::none_of(Global<DogRegistration>()->GetAllOwnedDogs(), &SaveableDog::inWorld));
}

/// While the player decorates, he may only be moving it.
static bool IsGone(const BuildPrompt& machine) {
  return machine.PlacedMachines().empty() && Global<GUIManagerPens>()->GetCurrentMode() == GUIMode::PLAY;
}

/// For a text with room for the name of a key, which it does not get.
static std::string WithoutBrackets(const std::string& text) {
  return FillPlaceholder(text, "");
}

static std::string CameraLesson() {
  using Controls = ScriptLocalization::GUI;
  const std::string turning = FillPlaceholder(Texts::TUT_0130_MOVECAM(), Controls::GUI_CONTROLS_RIGHTCLICK());
  return WithoutBrackets(FillPlaceholder(turning, Controls::GUI_CONTROLS_MIDDLECLICK()));
}

void TutorialGuide::Enter(TutorialState state) {
  StopTutorialStepper();
  currentRoutine = Run(StateRoutine(state));
}

void TutorialGuide::Leave() {
  StopTutorialStepper();
  DestroyCurrentPopUp();
  dispenser.Stop();
  incubator.Stop();
  arrows.DestroyAllArrows();
  const auto hud = Global<GUIManagerPens>();
  hud->DisableAllTutorialArrows();
  hud->HideTutorialTip();
}

void TutorialGuide::GoTo(TutorialState state) {
  Leave();
  TutorialController::SetCurrentState(state);
  TutorialController::RunCurrentState();
}

Routine TutorialGuide::StateRoutine(TutorialState state) {
  // Whoever has ended the state before finishes his own business first, and a game that is loaded lifts its curtain.
  co_await EndOfFrame();
  while (!Global<SceneManagerBase>()->HasSceneStarted()) co_await NextFrame();
  FindOrMakeRoom();

  using enum TutorialState;
  switch (state) {
    case WELCOME_CONVO:
      co_await WaitForSeconds(breather);
      Say({Texts::TUT_0010_WELCOME(), Texts::TUT_0020_BASIC(), Texts::TUT_0030_LETSDOG()}, Advance);
      break;
    case NEW_DOG_CONVO: co_await NameFirstDog(); break;
    case DOG_STORAGE_CONVO: Say({Texts::TUT_0060_CONGRATS()}, Advance); break;
    case DOG_STORAGE_OPEN_WAIT:
    case DOG_STORAGE_CLOSE_WAIT: co_await LeadThroughStorage(); break;
    case DOG_HATCH_CONVO: co_await AnnounceHunger(); break;
    case DISPENSER_BUILD_PROMPT: PromptToBuild(dispenser, Tips::TUT_INST_0030_PLACEFOOD); break;
    case FEED_DOG_PROMPT: co_await FeedDog(); break;
    case MUTATION_CONVO: co_await ReadyDogForCocoon(true); break;
    case MUTATION_PROMPT: co_await ReadyDogForCocoon(false); break;
    case MUTATION_WAIT: co_await WaitForMutation(); break;
    case MUTATION_FINISHED_CONVO:
      co_await WaitForSeconds(breather);
      Say({Texts::TUT_0140_GOODPUPATION(), Texts::TUT_0150_INCUBATE(), Texts::TUT_0160_INCUBATEINFO()}, Advance);
      break;
    case INCUBATOR_BUILD_PROMPT: PromptToBuild(incubator, Tips::TUT_INST_0010_PLACEINC); break;
    case INCUBATOR_USE_PROMPT: co_await PromptToHatch(); break;
    case FINAL_UNLOCKS:
      Say({WithoutBrackets(Texts::TUT_0170_DESTROY()), WithoutBrackets(Texts::TUT_0180_SAVE()),
           Texts::TUT_0190_BASIC()},
          TutorialController::TutorialComplete);
      break;
    case FINISHED: break;
  }
}

/// And then until no screen is open, so that the player is not cut short there.
Routine TutorialGuide::WaitForSeconds(float seconds) {
  co_await Seconds(seconds);
  while (Global<GUIManagerPens>()->IsBGLocked()) co_await NextFrame();
}

// --- the first dog

Routine TutorialGuide::NameFirstDog() {
  co_await FindOrMakeDog();
  Brain()->object->Get<DogIndicatorController>()->DisableEntireIndicator();
  co_await WaitForSeconds(1);
  DogNameInput::Open(object->world, *dogID);
}

Routine TutorialGuide::LeadThroughStorage() {
  for (;;) {
    PointAtStorage(true);
    Global<GUIManagerPens>()->SetStorageExitArrowVis(true);
    co_await NextFrame();
  }
}

void TutorialGuide::ExplainStorage() {
  Global<GUIManagerPens>()->SetStorageArrowVis(false);
  StopTutorialStepper();
  Say({Texts::TUT_0070_DOGOVERVIEW(), Texts::TUT_0080_REMOVED()}, Advance, false);
}

// --- feeding

Routine TutorialGuide::AnnounceHunger() {
  co_await FindOrMakeDog();
  Brain()->LockNeeds();
  Brain()->UpdateHunger(hungryDog - Brain()->GetCurrentHunger());
  Say({Texts::TUT_0090_HUNGRY()}, Advance);
}

void TutorialGuide::PromptToBuild(BuildPrompt& prompt, const std::string& tip) {
  Global<ResearchManager>()->UnlockSpecificResearch(prompt.Research());
  const Callback lead = [&prompt, tip] {
    ShowTip(tip);
    prompt.Start(Advance);
  };
  Global<GUIManagerPens>()->ShowObjectUnlockGUI(prompt.Research(), IfHere(this, lead), 0);
}

Routine TutorialGuide::FeedDog() {
  if (dispenser.PlacedMachines().empty()) co_return GoTo(TutorialState::DISPENSER_BUILD_PROMPT);
  co_await FindOrMakeDog();
  arrows.PointAtMachines(dispenser.PlacedMachines());
  CheatEngine::Set(&CheatEngine::AIEnabled, false, true);
  std::vector<std::string> lesson{Texts::TUT_0100_FOODCOMMAND(), WithoutBrackets(Texts::TUT_0110_GRABANDDRAG())};
  co_await SayAndWait(std::move(lesson));
  CheatEngine::Set(&CheatEngine::AIEnabled, true, true);
  ShowTip(Tips::TUT_INST_0040_FEED);

  // Meanwhile the dog may be stored and come back with another body, and the dispenser be moved or replaced.
  while (!Brain() || Brain()->GetCurrentHunger() < fedDog) {
    if (IsGone(dispenser)) co_return GoTo(TutorialState::DISPENSER_BUILD_PROMPT);
    if (Brain()) Brain()->LockNeeds();
    PointAtStoredDogs();
    arrows.PointAtMachines(dispenser.PlacedMachines());
    co_await NextFrame();
  }
  Brain()->UnlockNeeds();
  co_await WaitForSeconds(0);
  Advance();
}

// --- the cocoon

static bool IsAnyDogInCocoon() {
  return std::ranges::any_of(Global<DogRegistration>()->GetAllOwnedDogs(), &SaveableDog::inCocoon);
}

Routine TutorialGuide::ReadyDogForCocoon(bool explains) {
  if (IsAnyDogInCocoon()) co_return GoTo(TutorialState::MUTATION_WAIT);
  co_await FindOrMakeDog();
  if (Brain()->IsFullyGrown()) co_return GoTo(TutorialState::MUTATION_FINISHED_CONVO);
  Brain()->SetDogAgeProgressToCocoonable();
  if (explains) co_return Say({Texts::TUT_0120_PUPATE(), CameraLesson()}, Advance);
  ShowTip(Tips::TUT_INST_0050_PUPATE);
  for (;;) {
    PointAtStoredDogs();
    co_await NextFrame();
  }
}

Routine TutorialGuide::WaitForMutation() {
  if (!dogID && !IsAnyDogInCocoon()) co_return GoTo(TutorialState::MUTATION_PROMPT);
  ShowTip("Tutorial/TUT_INST_0060_COCOON");
  while (!Global<DogRegistration>()->AnyDogHatching()) {
    PointAtStoredDogs();
    co_await NextFrame();
  }
  Global<GUIManagerPens>()->HideTutorialTip();
}

// --- the egg

Routine TutorialGuide::PromptToHatch() {
  if (incubator.PlacedMachines().empty()) co_return GoTo(TutorialState::INCUBATOR_BUILD_PROMPT);
  arrows.PointAtMachines(incubator.PlacedMachines());
  std::vector<std::string> lesson{Texts::TUT_0050_GREAT()};
  co_await SayAndWait(std::move(lesson));
  ShowTip(Tips::TUT_INST_0020_HATCH);
  while (!IsGone(incubator)) {
    arrows.PointAtMachines(incubator.PlacedMachines());
    co_await NextFrame();
  }
  GoTo(TutorialState::INCUBATOR_BUILD_PROMPT);
}

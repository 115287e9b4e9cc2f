/*
 * Runs the title screen: an opening that may first show a warning, then the title and buttons
 * growing in, then the panels and the screen of slots. Begin hides title and buttons by scaling
 * them to nothing, and OnWarningRoutineComplete grows them whether or not the warning was shown.
 * From then on EachFrame derives the visibility of the buttons from what is open, so opening or
 * closing a panel need not touch them.
 */
#include "persistence/title/MainMenu.h"

#include "engine/canvas/CanvasGroup.h"
#include "engine/input/Input.h"
#include "engine/sound/Sound.h"
#include "persistence/scenes/SceneManagerBase.h"
#include "presentation/audio/MusicPlaylistController.h"
#include "presentation/audio/SFXOverlord.h"
#include "progression/events/EventController.h"

COMPONENT(MainMenu)

static Ref<MusicPlaylistController> MusicOf(World& world) {
  return world.Get<SFXOverlord>().playlistController;
}

void MainMenu::Begin() {
  if (const auto music = MusicOf(object->world)) music->SetGameLocation(GameLocation::TRANSITION);
  titleBounceRef->SetLocalScale({});
  for (const Ref<Object>& button : buttonList) button->SetLocalScale({});
  Run(OpeningRoutine());
}

Routine MainMenu::OpeningRoutine() {
  const bool needsWarning = !Global<EventController>()->HasShownWarning();
  // Set before the wait, so that the backing is already there when the scene starts.
  initialBacking->object->Activate(needsWarning);
  while (!Global<SceneManagerBase>()->HasSceneStarted()) co_await NextFrame();
  if (needsWarning) co_await WarningRoutine();
  OnWarningRoutineComplete();
}

Routine MainMenu::WarningRoutine() {
  static constexpr float fadeInTime = 0.25f, holdTime = 5, fadeOutTime = 0.5f;
  const Input& input = object->world.Get<Input>();
  foodWarningPopup->object->Activate();
  for (float time = 0; time < fadeInTime; time += FrameSeconds()) {
    foodWarningPopup->opacity = time / fadeInTime;
    co_await NextFrame();
  }
  // The loop stops short of full opacity, as its last step lies below fadeInTime.
  foodWarningPopup->opacity = 1;
  // A left click cuts the hold short, but neither of the fades.
  for (float left = holdTime; left > 0 && !input.WasPressed(Key::MouseLeft); left -= FrameSeconds())
    co_await NextFrame();
  for (float left = fadeOutTime; left > 0; left -= FrameSeconds()) {
    // Popup and backing fade together: with 0.25 of the 0.5 seconds left, both are at half.
    foodWarningPopup->opacity = initialBacking->opacity = left / fadeOutTime;
    co_await NextFrame();
  }
  foodWarningPopup->object->Deactivate();
  initialBacking->object->Deactivate();
}

void MainMenu::OnWarningRoutineComplete() {
  Global<EventController>()->SetHasShownWarning();
  if (const auto music = MusicOf(object->world)) music->SetGameLocation(GameLocation::MAIN_MENU);
  currentTitleEase = Grow(titleBounceRef, initialScaleInTime, initialStartDelay);
  float delay = initialStartDelay;
  // The delay adds up, so the first button starts one buttonDelay after the title and the second
  // two.
  for (const Ref<Object>& button : buttonList) Grow(button, initialScaleInTime, delay += buttonDelay);
}

Inchworm::Segment MainMenu::Grow(Ref<Object> element, float seconds, float delay) {
  return Global<Inchworm>()->RequestEaseToScale(element, {1, 1, 1}, seconds,
                                                {.easeStyle = scaleStyle, .startDelay = delay});
}

void MainMenu::EachFrame() {
  const bool isInLanguages = languageGUI->IsActive();
  const bool isInPanel = isInLanguages || optionsGUI->IsActive() || creditsGUI->IsActive();
  // The buttons come back by themselves once the screen of slots is gone and no panel is active.
  buttonHolder->Activate(!fileSelect && !isInPanel);
  if (!isInPanel) return;
  // The languages have their own way of closing; for the other panels it is enough to hide them.
  if (object->world.Get<Input>().TakePress(Key::Escape)) isInLanguages ? CloseLanguage() : ShowPanel(nullptr);
}

void MainMenu::OnTitleClicked() {
  // Ends the growth still running, so that two eases don't pull at the title's scale when it is
  // clicked quickly.
  if (currentTitleEase) Global<Inchworm>()->CancelAndFinishEase(currentTitleEase);
  object->world.Get<Sound>().Play(bounceSound);
  titleBounceRef->SetLocalScale(clickScale);
  currentTitleEase = Grow(titleBounceRef, clickScaleTime, 0);
}

void MainMenu::OnStartButtonClicked() {
  // Keeps a second click from making another screen of slots on top of the first.
  if (fileSelect) return;
  object->world.Get<Sound>().Play(anyKeySound);
  fileSelect = object->world.Make(fileSelectGUI);
  if (const auto music = MusicOf(object->world)) music->OnEnterFileSelect();
}

void MainMenu::ShowPanel(Ref<Object> panel) {
  // At most one panel stays active. Null matches none of them and so closes all three.
  for (const Ref<Object>& each : {optionsGUI, languageGUI, creditsGUI}) each->Activate(each == panel);
}

void MainMenu::OnQuitButtonClicked() {
  // Quitting goes in as an input event instead of ending the program on the spot.
  object->world.Get<Input>().Add({InputEvent::Kind::Quit});
}

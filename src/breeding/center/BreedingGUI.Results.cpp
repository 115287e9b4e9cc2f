// What the screen makes of a new litter.
#include "breeding/center/BreedingGUI.h"
#include "breeding/center/BreedingController.h"
#include "breeding/center/BreedingPenGUI.h"
#include "engine/scene/IfHere.h"
#include "player/hud/GUIManagerPens.h"
#include "presentation/audio/MusicPlaylistController.h"
#include "presentation/audio/SFXOverlord.h"
#include "presentation/kit/KitPiece.h"

// Chooses by size whether the pen first makes a fuss or the reveal starts at once. With the
// default rules, 8 pups get the massive message and 1 the tiny one, while 2 to 7, and also 0, go
// straight on.
void BreedingGUI::OnAllDogsSpawned() {
  const int pups = breedingControllerRef->GetLitterSize();
  const LitterRules& rules = breedingControllerRef->rules;
  BreedingPenGUI& pen = *Global<GUIManagerPens>()->GetBreedingPenGUIRef()->Get<BreedingPenGUI>();
  const Callback show = IfHere(this, [this] { ShowBreedingObjects(); });
  if (pups >= rules.dogsToSpawnHigh) pen.OnMassiveLitter(show);
  else if (pups > 0 && pups <= rules.dogsToSpawnLow) pen.OnTinyLitter(show);
  else show();
}

// The message takes seconds, and the player can go home meanwhile. The state check then keeps a
// late call from starting a reveal while leaving.
void BreedingGUI::ShowBreedingObjects() {
  if (state == State::Waiting) revealRoutine = Run(ShowBreedingObjectsRoutine());
}

Routine BreedingGUI::ShowBreedingObjectsRoutine() {
  Enter(State::Revealing);
  co_await Seconds(0.375f);
  // The old value goes up first, so that the bar has something to fall from.
  ShowStability(previousStability);
  stabilityHolder->Activate();
  co_await Seconds(0.5f);

  const float stability = breedingControllerRef->GetStability();
  if (const auto music = object->world.Get<SFXOverlord>().playlistController)
    music->RequestPitchBend(1 - stability, 0.5f, 0.25f, true);
  // Falls for about a second, and is skipped if stability did not drop. From 1 to 0.8, half a
  // second in, it shows 90%. The loop ends short of the target, so the exact value is set after
  // it.
  for (float passed = 0; passed < 1 && stability < previousStability; passed += FrameSeconds()) {
    ShowStability(Mix(previousStability, stability, passed));
    co_await NextFrame();
  }
  previousStability = stability;
  ShowStability(stability);
  co_await Seconds(0.25f);
  Enter(State::Results);
  if (breedingControllerRef->GetLitterSize() == 0) OnExitButtonPressed();
}

// A value of 0.85 reads 85%, fills the bar to 0.85 and takes the colour at 0.15, as the gradient
// runs the other way.
void BreedingGUI::ShowStability(float value) {
  simulationStabilityPercentageText->text = std::to_string(std::lrint(value * 100)) + "%";
  simulationStabilityPercentageText->color = stabilityBar->color = simulationStabilityGradient.At(1 - value);
  stabilityBar->amount = value;
}

/// The less stable the line, the more often and the further the music goes out of tune.
void BreedingGUI::UnsettleMusic() {
  Random& random = object->world.random;
  const auto music = object->world.Get<SFXOverlord>().playlistController;
  const float unrest = 1 - previousStability;
  // Scaling by the frame time keeps the rate independent of the frame rate: at stability 0.5 it is
  // about 0.45 a second.
  if (!music || !random.Chance(unrest * 0.9f * FrameSeconds())) return;
  if (random.Fraction() <= 0.75f) return music->RequestPitchModulation(unrest * random.Between(0.5f, 1));
  const float lowering = unrest * random.Between(0.05f, 0.5f);
  music->RequestPitchBend(unrest, lowering, unrest * random.Between(0.05f, 0.5f));
}

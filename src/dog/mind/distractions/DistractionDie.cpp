#include "dog/mind/distractions/DistractionDie.h"

#include "dog/actions/voice/DeathKnellBehavior.h"
#include "dog/body/head/FaceController.h"
#include "dog/mind/brain/DoggyBrain.h"
#include "dog/mind/decision/DogAI.h"
#include "dog/registry/roster/DogRegistration.h"
#include "home/DogHider.h"
#include "persistence/settings/GameSettings.h"
#include "player/hud/GUIManagerPens.h"
#include "presentation/terms/Terms.h"

bool DistractionDie::Request() {
  ai.FindNewBehavior();
  if (ai.GetCurrentBehavior()) ShowDeathPopup();
  return true;
}

void DistractionDie::Update() {
  if (IsCancelled()) return LiveOn();
  const auto gui = GlobalIfAny<GUIManagerPens>();
  if (isAnswered && !(gui && gui->IsPopupLockActive())) secondsLeft -= ai.object->world.clock.frame;
  if (isAnswered && !deathKnellRun) return LetOutKnell();
  if (ShowDeathPopup() || IsRunningBehavior()) return;
  if (!deathKnellRun) FindNewBehavior();
  else if (secondsLeft > 0) ai.ForceInterruptBehavior();  // it stays down
  else OnDeathKnellComplete();
}

/// By the options, or by a core that was eaten just in time.
bool DistractionDie::IsCancelled() const {
  return !GameSettings::dogDeathEnabled || !ai.Brain().DoesDogRequireDeath();
}

void DistractionDie::LiveOn() {
  ai.ForceInterruptBehavior();
  ai.object->Get<DeathKnellBehavior>()->GetUpAgain();
  Done();
}

bool DistractionDie::ShowDeathPopup() {
  const auto gui = GlobalIfAny<GUIManagerPens>();
  if (deathPopupShown || !gui || !gui->GUIInteractiveStatus) return false;
  deathPopupShown = true;
  const auto Answer = [self = weak_from_this(), mind = Ref(&ai)](bool moveCamera) {
    return [=] {
      if (const auto dying = self.lock(); dying && mind) dying->OnDeathPopupClosed(moveCamera);
    };
  };
  gui->RequestNewsOfDog(ScriptLocalization::GUI::GUI_POPUP_DEATH_HEADER(), GetBodyTextForDeathReason(), Answer(true),
                        Answer(false));
  return true;
}

std::string DistractionDie::GetBodyTextForDeathReason() const {
  using Texts = ScriptLocalization::GUI;
  const SaveableDog* record = Global<DogRegistration>()->GetSaveableDogFromDog(ai.object);
  if (!record || deathReason == DeathReason::NONE) return Texts::GUI_POPUP_DEATH_NOREASON();
  const bool hasStarved = deathReason == DeathReason::HUNGER;
  return FillPlaceholder(hasStarved ? Texts::GUI_POPUP_DEATH_HUNGER() : Texts::GUI_POPUP_DEATH_OLD(), record->dogName);
}

void DistractionDie::OnDeathPopupClosed(bool moveCamera) {
  if (moveCamera) ai.Brain().MoveCameraToDog();
  if (IsCancelled()) return LiveOn();
  isAnswered = true;
  LetOutKnell();
}

/// A dog that is out of the world, as while it finishes a den, dies when it is back. Its core would be lost out there.
void DistractionDie::LetOutKnell() {
  if (DogHider::IsDogHidden(ai.object)) return;
  ai.ForceInterruptBehavior();
  ai.object->Get<FaceController>()->RequestFace(Face::DEFAULT);  // startled, it could not begin anything
  deathKnellRun = RequestFirstOf(FixationType::DEATH_KNELL);
  if (deathKnellRun) currentRunningBehavior = ai.GetCurrentBehavior();
  else OnDeathKnellComplete();
}

void DistractionDie::OnDeathKnellComplete() {
  Done();
  ai.Brain().Die(deathReason);
}

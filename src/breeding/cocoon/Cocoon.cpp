/*
 * Keeps a cocoon from its creation until the hatch. Begin makes the timer and the indicator,
 * EachFrame fills the hatch timer, and a click on the hatch button leads to StartHatchRoutine.
 * Petting fills a second counter that earns a goal. Begin passes associatedDogID to the indicator,
 * so it has to be set by then. Removal ends a running hatch, unless the whole world is ending.
 */
#include "breeding/cocoon/Cocoon.h"

#include "breeding/cocoon/CocoonAscent.h"
#include "breeding/cocoon/CocoonIndicator.h"
#include "breeding/cocoon/CocoonTimer.h"
#include "breeding/eggs/Wriggle.h"
#include "engine/physics/Body.h"
#include "engine/scene/Scene.h"
#include "engine/sound/Sound.h"
#include "progression/goals/GoalsController.h"
#include "progression/tutorial/TutorialController.h"

COMPONENT(Cocoon)

void Cocoon::Created() {
  defaultMass = object->Get<Body>()->mass;  // a saved game brings back the scaled one
}

void Cocoon::Begin() {
  SetWeight();
  World& world = object->world;
  currentTimer = world.Make(cocoonTimerBlueprint)->GetBelow<CocoonTimer>();
  currentTimer->SetFollowTransform(timerTransform);
  currentTimer->OnHatchClicked([this] { StartHatchRoutine(); });
  if (ExtraMutation()) currentTimer->ShowFinalHeart();
  cocoonIndicator = world.Make(cocoonIndicatorBlueprint)->GetBelow<CocoonIndicator>();
  cocoonIndicator->dogID = associatedDogID;
  cocoonIndicator->SetFollowTransform(indicatorTransform);
  ambience = world.Get<Sound>().PlayWith(ambientNoiseSound, object);
}

// Mass and offset follow the scale in a straight line. At scale 2 with a defaultScale of 4, size
// is 0.5, so the body gets half its mass and half the offset.
void Cocoon::SetWeight() {
  Body& body = *object->Get<Body>();
  const float size = object->LocalPose().scale.x / defaultScale;
  body.SetVelocity({});
  body.SetAngularVelocity({});
  body.mass = defaultMass * size;
  // The offset is added to the centre that the reset gives, so calling this again does not pile
  // offsets up.
  body.ResetCentreOfMass();
  body.SetCentreOfMass(body.CentreOfMass() + centerOfMassOffset * size);
}

void Cocoon::EachFrame() {
  // Once RemoveSigns has taken the timer away, time stands still, and the excitement of 2 set by
  // the hatch is not overwritten.
  if (!currentTimer) return;
  if (hatchTimerCurrent < hatchTimerMax) {
    const float pace = TutorialController::IsTutorialActive() ? tutorialHatchTimerMultiplier : 1;
    // The cap makes the comparison below exact, and the sound plays just once on reaching it. At
    // the tutorial's pace of 3, the 30 seconds take 10.
    hatchTimerCurrent = std::min(hatchTimerCurrent + pace * FrameSeconds(), hatchTimerMax);
    if (hatchTimerCurrent == hatchTimerMax)
      object->world.Get<Sound>().PlayAt(cocoonIconSound, particlesTransform->Position());
  }
  const float progress = hatchTimerCurrent / hatchTimerMax;
  currentTimer->UpdateTimer(progress);
  // The shell stirs up to 0.4 while time runs, then jumps to 0.8 when it is ready.
  shell->excitement = progress < 1 ? 0.4f * progress : 0.8f;
}

void Cocoon::Disattach() {
  object->Get<CocoonAscent>()->Disattach();
}

void Cocoon::RemoveSigns() {
  if (currentTimer) currentTimer->object->Root().Remove();
  if (cocoonIndicator) cocoonIndicator->object->Root().Remove();
}

void Cocoon::Removed() {
  RemoveSigns();
  ambience.Stop();
  // When the world itself ends, neither the record nor the locks are touched.
  if (object->world.CurrentEnding() != Ending::None) return;
  ReportCutShort();
  EndHatch();
}

// --- petting

void Cocoon::ShowPettingGUI() {
  if (currentTimer) currentTimer->DisplayHeart(petTimeCurrent / petTimeNeeded);
}

void Cocoon::UpdatePettingTimer(float seconds) {
  // A full counter returns here, so the burst, the sound and the goal come once per cocoon, and
  // not again for one loaded as fully petted.
  if (ExtraMutation() || !currentTimer) return;
  petTimeCurrent = std::min(petTimeCurrent + seconds, petTimeNeeded);
  ShowPettingGUI();
  if (!ExtraMutation()) return;
  currentTimer->RequestHeartBurst();
  Make(heartBurstParticles, timerTransform->Position());
  object->world.Get<Sound>().PlayWith(mutationUpIconSound, timerTransform);
  GoalsController::ReportGoalEvent(GoalCondition::COCOON_MUTATION_UP);
}

void Cocoon::HidePettingGUI() {
  if (currentTimer) currentTimer->HideHeart();
}

// --- saved games

SaveableCocoon Cocoon::Save() const {
  SaveableCocoon record;
  record.associatedDogID = associatedDogID;
  record.goopMixed = ExtraMutation();
  // A ready one runs through its last second again, and so calls the player once more.
  record.hatchTimerCurrent = hatchTimerCurrent < hatchTimerMax ? hatchTimerCurrent : hatchTimerMax - 1;
  object->Get<CocoonAscent>()->Save(record);
  return record;
}

void Cocoon::Load(const SaveableCocoon& record) {
  object->Get<CocoonAscent>()->Load(record);
  associatedDogID = record.associatedDogID;
  hatchTimerCurrent = std::clamp(record.hatchTimerCurrent, 0.f, hatchTimerMax);
  // Only full petting is saved; a cocoon petted halfway starts again from zero.
  if (record.goopMixed) petTimeCurrent = petTimeNeeded;
}

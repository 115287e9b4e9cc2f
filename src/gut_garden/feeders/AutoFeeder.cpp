/*
 * Makes a piece of food at the spout, throws it down and squashes the machine for a moment. Clicks
 * go through DispenseFoodIfNeeded, which heeds the pause and the timer that EachFrame runs down.
 * DispenseFood heeds neither, but restarts the timer whenever food was made.
 */
#include "gut_garden/feeders/AutoFeeder.h"

#include "core/space/BoundingBoxComponent.h"
#include "engine/physics/Body.h"
#include "engine/scene/Scene.h"
#include "engine/sound/Sound.h"
#include "gut_garden/screens/AutoFeederGUIController.h"
#include "home/DogHome.h"
#include "progression/tutorial/TutorialController.h"

COMPONENT(AutoFeeder)

void AutoFeeder::EachFrame() {
  if (currentExpenseTimer > 0) currentExpenseTimer -= FrameSeconds();
}

void AutoFeeder::DispenseFoodIfNeeded() {
  if (!isPaused && currentExpenseTimer <= 0) DispenseFood();
}

void AutoFeeder::DispenseFood() {
  const Vector3 mouth = dispenseTransform->Position();
  const Ref<Object> food =
      Global<DogHome>()->TrySpawnItem(foodType, mouth, {}, false, {}, dispenseTransform->Rotation());
  // Without food the timer stays as it was, so the next click may try again.
  if (!food) return;
  currentExpenseTimer = expenseRate;
  Expel(*food);
  Bounce();
  object->world.Get<Sound>().PlayAt(dispenseSound, mouth);
  if (TutorialController::IsTutorialActive()) TutorialController::OnFoodDispensed(food);
}

void AutoFeeder::Expel(Object& food) const {
  BoundingBoxComponent& bounds = *food.Get<BoundingBoxComponent>();
  bounds.ForceUpdateBoundingBox();
  // Its top begins at the spout, wherever the model has its origin.
  const float top = bounds.GetBoxCenter().y + bounds.GetBoxSize().y;
  // With the spout at height 2 and the top at 2.3, the food moves down by 0.3.
  food.SetPosition(food.Position() + Vector3{0, dispenseTransform->Position().y - top, 0});
  const Ref<Body> body = food.GetBelow<Body>();
  if (!body) return;
  body->SetVelocity({0, -expelForce, 0});
  const Vector3 spin = RandomRotation(object->world.random).Angles() * expelTorque;
  body->SetAngularVelocity(food.Rotation() * spin.Normalized() * std::min(spin.Length(), body->maxSpin));
}

void AutoFeeder::Bounce() {
  if (!bounceBoy) return;
  Inchworm& inchworm = *Global<Inchworm>();
  // A shot during a bounce ends the old ease first, so that two never scale the same part
  // together.
  if (bounceSegment) inchworm.CancelAndFinishEase(bounceSegment);
  bounceBoy->SetLocalScale(bounceScaleStart);
  bounceSegment = inchworm.RequestEaseToScale(
      bounceBoy, {1, 1, 1}, bounceTime,
      {.easeStyle = Inchworm::EaseStyle::ElasticOut, .callback = IfHere(this, [this] { bounceSegment = nullptr; })});
}

void AutoFeeder::OpenControls() {
  object->world.Make(feederControlGUIBlueprint)->Get<AutoFeederGUIController>()->SetFeederRef(*this);
}

void AutoFeeder::UpdateAmount(int updateValue) {
  // With the defaults, 25 and one more stays 25.
  simultaneousFoodBits = std::clamp(simultaneousFoodBits + updateValue, minValue, maxValue);
}

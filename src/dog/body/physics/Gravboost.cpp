#include "dog/body/physics/Gravboost.h"

#include "core/registry/ObjectRegistration.h"
#include "core/space/BoundingBoxComponent.h"
#include "dog/body/hub/LegController.h"
#include "dog/body/walking/TurnInPlace.h"
#include "dog/body/walking/WalkController.h"
#include "engine/physics/Physics.h"
#include "engine/scene/World.h"
#include "home/DogHome.h"

COMPONENT(Gravboost)
COMPONENT(GravboostDog)

static constexpr float gravboostMultDog = -0.666f;

float GravboostBase::GetMultiplier() {
  if (customMultiplier) return *customMultiplier;
  if (!homeRef) homeRef = GlobalIfAny<DogHome>();
  if (!homeRef || !homeRef->AnyGravModsActive()) return 1;

  const uint64_t frame = object->world.clock.frameNumber;
  if (std::exchange(lastRoomMultCacheTime, frame) == frame) return cachedRoomMult;
  const Ref<BoundingBoxComponent> box = object->Root().GetOrAdd<BoundingBoxComponent>();
  return cachedRoomMult = homeRef->GetGravModForRoomUID(box->GetRoomUID(false, true));
}

void Gravboost::Created() {
  rb = object->Get<Body>();
}

void Gravboost::EachStep() {
  const float multiplier = GetMultiplier();
  if (rb && multiplier != 1) rb->AddForce(object->world.Get<Physics>().gravity * (rb->mass * (multiplier - 1)));
}

void GravboostDog::Created() {
  legRef = object->Get<LegController>();
  std::vector<Part> others;
  for (const Ref<Body>& body : object->GetAllBelow<Body>()) {
    const Ref<Object> parent = body->object->Parent();
    if (parent && legRef && legRef->IsLegHolder(*parent)) parts.push_back({body, parent});
    else others.push_back({body, nullptr});
  }
  parts.insert(parts.end(), others.begin(), others.end());
}

void GravboostDog::EachStep() {
  if (!legRef) return;
  const bool validRotation = legRef->IsValidRotation();
  const float multiplier = GetMultiplier();
  for (const Part& part : parts)
    if (part.body) Process(part, validRotation, multiplier);
}

void GravboostDog::Process(const Part& part, bool validRotation, float multiplier) {
  Body& body = *part.body;
  const bool isNewMultiplier = std::exchange(lastRoomMultiplier, multiplier) != multiplier;
  if (!isNewMultiplier && body.IsAsleep()) return;
  const Vector3 weight = object->world.Get<Physics>().gravity * body.mass;

  const auto IsLifting = [&] {
    const Ref<Object> leg = legRef->GetLegForLegHolder(*part.legHolder);
    return leg && legRef->walkControllerRef && legRef->walkControllerRef->IsLegMovingUp(*leg);
  };
  const bool isTurningPlanted = legRef->turnRef && legRef->turnRef->IsDoingPlantedTurn();
  if (part.legHolder && validRotation && !isTurningPlanted && legRef->IsLegHolderAndGrounded(*part.legHolder) &&
      !IsLifting()) {
    currentUngroundedTimer = 0;
    return ApplyAdditionalForce(body, weight * groundedGravboostMult, multiplier);
  }
  if (legRef->AnyLegGrounded()) currentUngroundedTimer = 0;
  else currentUngroundedTimer += StepSeconds();  // for each part: in the air the relief ends at once
  const bool isRelieved = currentUngroundedTimer < anyFootLastGroundedWindow;
  ApplyAdditionalForce(body, isRelieved ? weight * gravboostMultDog : Vector3{}, multiplier);
}

void GravboostDog::ApplyAdditionalForce(Body& body, Vector3 newGravity, float multiplier) const {
  const Vector3 weight = object->world.Get<Physics>().gravity * body.mass;
  body.AddForce(newGravity + (newGravity + weight) * (multiplier - 1));
}

/*
 * Makes the dog scratch by joining its front feet to boards that are moved to and fro. A request
 * plants the back legs, builds a board under each front foot and starts the sound; EachStep then
 * moves the boards until the time is up or scratching is no longer possible. Stopping releases the
 * legs, clears the boards away and only then calls back. The list of boards is shared by all these
 * steps and has to be empty before a new scratch.
 */
#include "dog/actions/digging/DogDenController.h"
#include "dog/actions/digging/DogBehaviorCreateBuildableObject.h"
#include "dog/body/head/FaceController.h"
#include "dog/body/hub/LegController.h"
#include "dog/body/legs/Limb.h"
#include "dog/body/physics/Gravboost.h"
#include "dog/mind/decision/DogAI.h"
#include "engine/physics/Body.h"
#include "engine/physics/Joint.h"
#include "engine/scene/World.h"
#include "engine/sound/Sound.h"
#include "home/rooms/RoomBase.h"
#include "home/rooms/WallBase.h"

/// The straps would hold a levitated dog on the floor, or in the air.
bool DogDenController::CanScratch() const {
  // At least one leg has to hang on the front body. StrapFeetToPlanks relies on this, as it
  // divides by the number of boards.
  const auto gravity = object->Get<GravboostDog>();
  return !(gravity && gravity->IsLevitated()) &&
         std::ranges::count(controllerRef->GetAllLegStructures(), controllerRef->bodyFront,
                            &LegStructure::attachedBody);
}

void DogDenController::RequestScratchAtGround(Callback callback) {
  if (!CanScratch() || controllerRef->IsHeldByPlayer()) return Mind().Interrupt();
  // A second request during a scratch is turned away here, before it could add more boards.
  if (!Accept(std::move(callback), "Attempting to scratch at the ground but we're already doing that.")) return;
  currentTimer = 0;
  PlantBackLegs(true);
  const Vector3 betweenFeet = StrapFeetToPlanks();
  // Drops the vertical part of the body's forward direction and scales the rest back to length 1,
  // so a dog pitched to (0.8, 0.6, 0) still scratches along (1, 0, 0).
  scratchVector = (controllerRef->bodyFront->Rotation() * Vector3{1, 0, 0} * Vector3{1, 0, 1}).Normalized();
  scratching = object->world.Get<Sound>().PlayAt(digSound, betweenFeet);

  // Only a behaviour that builds something has a focus target to move; during any other the dog
  // scratches without looking at a set point.
  const Ref<DogBehaviorBase> behavior = object->Get<DogAI>()->GetCurrentBehavior();
  if (const Ref<Work> work = behavior ? behavior->object->Get<Work>() : nullptr)
    if (const Ref<Object> focus = work->RepositionFocusTarget(betweenFeet)) faceRef->FocusOnTarget(focus);
}

static JointSettings StrapTo(Ref<Body> plank) {
  JointSettings strap = JointSettings::Fixed(plank);
  // The foot may stray 0.05 from its board on each axis, which leaves the leg some give while the
  // board saws.
  strap.xMotion = strap.yMotion = strap.zMotion = JointMotion::Limited;
  strap.linearLimit.limit = 0.05f;
  strap.breakForce = strap.breakTorque = 100000;
  return strap;
}

Vector3 DogDenController::StrapFeetToPlanks() {
  const Ref<RoomBase> room = IsInDen() ? nullptr : object->Get<DogAI>()->GetCurrentRoom();
  const Ref<Object> floor = room ? room->GetWallForDirection(WallDirection::DOWN)->object : nullptr;
  Vector3 sum;
  for (const LegStructure& leg : controllerRef->GetAllLegStructures()) {
    if (leg.attachedBody != controllerRef->bodyFront) continue;
    // Sides follow from the order of the legs: boards 0, 1 and 2 become Left_0, Right_0 and
    // Left_1. The list must therefore name the front legs left and right by turns.
    const bool isLeft = digBoards.size() % 2 == 0;
    const std::string name = (isLeft ? "DigBoardLeft_" : "DigBoardRight_") + std::to_string(digBoards.size() / 2);
    const Ref<Object> board = object->world.Make(name, floor);
    board->SetPosition(leg.foot->Position());
    board->SetRotation(controllerRef->bodyFront->Rotation());  // the dirt flies backwards
    object->world.Make(diggingParticles, {}, board);
    const Ref<Body> plank = board->Add<Body>();
    plank->mass = 100;
    plank->usesGravity = false;
    // A kinematic body is not pushed by forces, so the pull of the leg cannot shift the board;
    // only MoveTo does.
    plank->isKinematic = true;
    const Ref<Joint> strap = leg.foot->Add<Joint>();
    strap->settings = StrapTo(plank);
    digBoards.push_back({plank, strap, isLeft ? 1.f : -1.f});
    sum += board->Position();
  }
  // The mean of the board positions, used for both the sound and the gaze.
  return sum * (1.f / float(digBoards.size()));
}

void DogDenController::EachStep() {
  // At 25 radians a second a full stroke to and fro takes about a quarter of a second.
  static constexpr float strokeRate = 25, longestMove = 0.1f;  // radians a second; metres a step
  if (!IsDigging()) return;
  if (!CanScratch()) return Mind().Interrupt();
  // The time is advanced first, so the cosine below takes off half a step to sample the middle of
  // this one. With steps of 0.02 seconds the first move is cos(0.25) * 0.1, about 0.097 metres.
  currentTimer += StepSeconds();
  if (currentTimer >= scratchTimer) return RequestStopScratchingAtGround();
  // Each stroke goes as far forwards as backwards of where the foot stood.
  const Vector3 move = scratchVector * (std::cos((currentTimer - StepSeconds() / 2) * strokeRate) * longestMove);
  // The sign of the side sends left and right boards in opposite directions.
  for (const DigBoard& board : digBoards)
    if (board.plank) board.plank->MoveTo(board.plank->Position() + move * board.side);
}

void DogDenController::RequestStopScratchingAtGround() {
  if (!IsDigging()) return;
  const Callback callback = EndWithCallback();
  for (const LegStructure& leg : controllerRef->GetAllLegStructures()) leg.limb->UnplantLeg();
  faceRef->StopFocus();
  RemovePlanks();
  // Called last, so that a callback which asks for another scratch finds the old boards gone.
  callback();
}

void DogDenController::RemovePlanks() {
  // The list is emptied before anything is removed, and with no boards the loop does nothing, so
  // Removed can call this at any time.
  for (const DigBoard& board : std::exchange(digBoards, {})) {
    if (board.strap) board.strap->Remove();
    if (board.plank) board.plank->object->Remove();
  }
  scratching.Stop(0.25f);
}

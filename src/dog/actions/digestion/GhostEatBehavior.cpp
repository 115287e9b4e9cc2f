/*
 * Lets a ghost swallow an object whole and carry it in its belly. RequestEat starts the nodding,
 * EachStep hands the food to Swallow after swallowTime, and PlaceObjectInsideGhost shrinks it,
 * turns off its colliders and joins it to the front of the body. EachFrame then runs the belly
 * clock, which may turn food into ectoplasm and finally lets the content out. DropEatenObject
 * undoes the placing, using the state kept in eatenInfo, silencedColliders and eatenObjectJoint.
 */
#include "dog/actions/digestion/GhostEatBehavior.h"

#include "core/objects/ObjectConnectionsManager.h"
#include "core/objects/ObjectUtil.h"
#include "core/space/BoundingBoxComponent.h"
#include "core/util/Tags.h"
#include "dog/body/head/MouthController.h"
#include "dog/body/hub/LegController.h"
#include "dog/registry/roster/DogRegistration.h"
#include "engine/physics/Body.h"
#include "engine/physics/Joint.h"
#include "home/DogHome.h"
#include "player/inventory/InventoryItem.h"
#include "progression/goals/GoalsController.h"

COMPONENT(GhostEatBehavior)

// --- swallowing

void GhostEatBehavior::RequestEat(Ref<Object> food, Callback callback) {
  if (!Accept(std::move(callback))) return;
  foodObj = food ? &food->Root() : nullptr;
  if (!foodObj) return StopEating();
  // Checked before the drop below, which would otherwise let out the very object that is to be
  // eaten.
  if (foodObj == currentlyEatenObject) {
    Log::Warning("Attempting to eat an object (" + ObjectUtil::Describe(food) + ") that we already have inside of us.");
    return StopEating();
  }
  DropEatenObject();
  curveTime = 0;
  controllerRef->PlantLegs();
}

void GhostEatBehavior::RequestStopEating(bool naturalEnd) {
  if (!IsRunning()) return;
  StopEating();
  if (!naturalEnd) Mind().Interrupt();
}

void GhostEatBehavior::StopEating() {
  const Callback done = EndWithCallback();
  foodObj = nullptr;
  mouthRef->DropObject();
  Mind().ClearTarget();
  controllerRef->UnplantLegs();
  done();
}

void GhostEatBehavior::EachStep() {
  if (!IsRunning()) return;
  const Ref<Object> held = mouthRef->GetCarriedObject();
  if (!foodObj || !held || foodObj != &held->Root()) return RequestStopEating(false);
  curveTime += StepSeconds();
  Nod(OverStep(eatCurveZ, curveTime), 0.44f);
  if (curveTime < swallowTime) return;
  if (Mind().HasBehavior()) Mind().PayLoot();
  // Must come before the stop, which clears foodObj. The stop passes false even after a successful
  // meal, so that the mind is interrupted.
  Swallow(*foodObj);
  RequestStopEating(false);
}

void GhostEatBehavior::Swallow(Object& thing) {
  // Repeated here because Swallow can also be called without RequestEat, and the members hold the
  // state of one object only.
  DropEatenObject();
  PlaceObjectInsideGhost(thing);
  // Set here and not in PlaceObjectInsideGhost, so ectoplasm inherits the clock of its food. With
  // a target of 200 seconds, food that changes at 60 leaves as ectoplasm at 200.
  currentFoodTimer = 0;
  targetFoodTimer = Dice().Between(foodTimerLow, foodTimerHigh);
}

// --- in the belly

static BoundingBoxComponent& MeasureAnew(Object& thing) {
  BoundingBoxComponent& box = *thing.Get<BoundingBoxComponent>();
  // The cached colliders may date from before a change of scale, so the box is measured afresh.
  box.ClearColliderCache();
  box.ForceUpdateBoundingBox();
  return box;
}

/// Whoever holds it lets go.
static void MoveCentreTo(Object& thing, Vector3 place) {
  // Works from the centre of the box, as an object's origin may lie elsewhere: if the centre is
  // 0.2 above the origin, the origin ends up 0.2 below the place.
  const Vector3 movement = place - MeasureAnew(thing).GetBoxCenter();
  ObjectConnectionsManager::OnObjectTeleported(&thing, movement);
  thing.SetPosition(thing.Position() + movement);
}

void GhostEatBehavior::PlaceObjectInsideGhost(Object& thing) {
  const Vector3 belly = (controllerRef->bodyFront->Position() + controllerRef->bodyBack->Position()) * 0.5f;
  // Fitting goes first, since shrinking can shift the centre that the move relies on.
  MakeFit(thing);
  MoveCentreTo(thing, belly);
  currentlyEatenObject = &thing;
  silencedColliders = thing.GetAllBelow<Collider>();
  for (const Ref<Collider>& collider : silencedColliders) collider->Disable();
  ObjectConnectionsManager::OnObjectConsumedByGhost(object, &thing);

  // The object needs a Body on itself or below. The anchor is the belly point in that body's own
  // space, so it can be worked out only after the move.
  Object& held = *thing.GetBelow<Body>()->object;
  eatenObjectJoint = held.Add<Joint>();
  JointSettings& joint = eatenObjectJoint->settings;
  joint.connected = controllerRef->bodyFront->Get<Body>();
  joint.anchor = held.WorldPose().Inward(belly);
  joint.xMotion = joint.yMotion = joint.zMotion = JointMotion::Locked;
  joint.projectionMode = ProjectionMode::PositionAndRotation;
  eatenObjectJoint->Rebuild();
}

/// A thing of several bodies only becomes light: its joints would not shrink with it.
void GhostEatBehavior::MakeFit(Object& thing) {
  const Vector3 chest = controllerRef->bodyFront->Scale();
  // For a chest of 0.5, 0.8 and 1 the room is 0.8. An object with a bound of 0.75 needs 1.6
  // including the buffer, so a single body is scaled by one half.
  const float room = std::min({2 * chest.x, chest.y, chest.z});
  const float needed = 2 * MeasureAnew(thing).GetMaxBound() + scaleBuffer;
  eatenInfo.clear();
  // What fits keeps its mass, drag and size; eatenInfo stays empty, and SwapEatenInfo has nothing
  // to do.
  if (needed <= room) return;
  const std::vector<Ref<Body>> bodies = thing.GetAllBelow<Body>();
  for (const Ref<Body>& body : bodies) {
    const Vector3 scale = body->object->LocalPose().scale * (bodies.size() == 1 ? room / needed : 1);
    eatenInfo.push_back({body, customEatenObjectWeight, customEatenObjectDrag, customEatenObjectDrag, scale});
    body->SetVelocity({});
    body->SetAngularVelocity({});
  }
  // The entries hold the shrunken state so far; this swap applies it and leaves the original
  // values in the list.
  SwapEatenInfo();
}

// Undoes itself when called twice, so calls must stay paired: an extra one would leave the object
// at full size in the belly or shrunken outside. Bodies that are gone are skipped.
void GhostEatBehavior::SwapEatenInfo() {
  for (EatenObjectInfo& other : eatenInfo) {
    if (!other.body) continue;
    std::swap(other.body->mass, other.mass);
    std::swap(other.body->drag, other.drag);
    std::swap(other.body->angularDrag, other.angularDrag);
    Object& part = *other.body->object;
    part.SetLocalScale(std::exchange(other.scale, part.LocalPose().scale));
  }
}

std::optional<SerializableScenePiece> GhostEatBehavior::GetSaveableEatenObject(Ref<Object> eaten) {
  if (!eaten || eaten != currentlyEatenObject) {
    Log::Error("Attempting to save an eaten object (" + ObjectUtil::Describe(eaten) +
               ") that it doesn't look like we actually ate. Our actual eaten object is: " +
               ObjectUtil::Describe(currentlyEatenObject));
    return std::nullopt;
  }
  SwapEatenInfo();
  // Runs after the returned record has been built, so the record sees the original state and the
  // belly gets the shrunken one back.
  const Finally shrinkAgain([this] { SwapEatenInfo(); });
  return SerializableScenePiece(*eaten);
}

void GhostEatBehavior::EachFrame() {
  if (IsRunning() || !currentlyEatenObject) return;
  const bool wasFresh = currentFoodTimer < ectoplasmTransformationTimer;
  currentFoodTimer += FrameSeconds();
  // True only in the frame that crosses the mark, so the change is tried once. If it fails, the
  // food stays as it is until its time is up.
  if (wasFresh && currentFoodTimer >= ectoplasmTransformationTimer && currentlyEatenObject->tag == Tags::FOOD)
    SpawnEctoplasm();
  if (currentFoodTimer >= targetFoodTimer) DropEatenObject();
}

void GhostEatBehavior::SpawnEctoplasm() {
  const auto home = GlobalIfAny<DogHome>();
  if (!home) return;
  // Made before the food is let go, so that a failure leaves the belly untouched.
  const Ref<Object> ectoplasm = home->TrySpawnItem(ectoplasmObject, controllerRef->bodyFront->Position(), {}, false);
  if (!ectoplasm) return Log::Error("Failed to create ectoplasm.");
  // Kept in a reference of its own, because the drop clears currentlyEatenObject.
  const Ref<Object> food = currentlyEatenObject;
  DropEatenObject();
  DogRegistration::SafeDestroy(food);
  PlaceObjectInsideGhost(*ectoplasm);
  GoalsController::ReportGoalEvent(GoalCondition::ECTOPLASM, 1);
}

// --- letting it out

void GhostEatBehavior::DropEatenObject() {
  // Emptied first, which makes a second call do nothing.
  const Ref<Object> dropped = std::exchange(currentlyEatenObject, nullptr);
  if (!dropped) return;
  ObjectConnectionsManager::OnConsumedObjectDroppedByGhost(object, dropped);
  // Size and colliders are restored and the joint is removed before the move, so that the box is
  // measured at full size and nothing ties the object to the belly.
  SwapEatenInfo();
  eatenInfo.clear();
  for (const Ref<Collider>& collider : std::exchange(silencedColliders, {}))
    if (collider) collider->Enable();
  if (eatenObjectJoint) eatenObjectJoint->Remove();
  MoveCentreTo(*dropped, controllerRef->butt->Position());
}

void GhostEatBehavior::Removed() {
  // A ghost taken out of a world that goes on leaves its belly's content behind; when the world
  // itself is ending, nothing is moved.
  if (object->world.CurrentEnding() == Ending::None) DropEatenObject();
}

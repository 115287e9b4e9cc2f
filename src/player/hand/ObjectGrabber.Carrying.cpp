// From taking hold of something to letting go of it.
#include "player/hand/ObjectGrabber.h"
#include "core/space/BoundingBoxComponent.h"
#include "core/util/Layers.h"
#include "core/util/Tags.h"
#include "dog/actions/objects/InteractableBase.h"
#include "dog/actions/postures/SitBehavior.h"
#include "dog/body/feelings/DogParticleController.h"
#include "dog/body/head/FaceController.h"
#include "dog/body/hub/LegController.h"
#include "dog/body/walking/TurnInPlace.h"
#include "dog/mind/behaviors/DogBehaviorBase.h"
#include "dog/mind/decision/DogAI.h"
#include "dog/mind/distractions/Distractions.h"
#include "dog/registry/roster/DogRegistration.h"
#include "engine/drawing/Drawing.h"
#include "engine/input/Input.h"
#include "engine/scene/Scene.h"
#include "engine/sound/Sound.h"
#include "player/camera/PenFocus.h"
#include "player/hand/Carrier.h"
#include "player/hand/DropMarker.h"
#include "player/placement/PlaceableObject.h"
#include "progression/goals/GoalsController.h"

/// A leg that is as heavy as the dog can bear it without being pulled out.
static constexpr float legWeightGrabMultiplier = 10;

Ref<Object> ObjectGrabber::GetGrabbedObject() const {
  const Ref<Body> body = carrier ? carrier->Carried() : nullptr;
  return body ? &body->object->Root() : nullptr;
}

Ref<BoundingBoxComponent> ObjectGrabber::GetGrabbedBoundingBox() const {
  const Ref<Object> root = GetGrabbedObject();
  if (!root) return nullptr;
  return root->GetOrAdd<BoundingBoxComponent>();
}

void ObjectGrabber::PlayAtCarrier(const char* sound) const {
  object->world.Get<Sound>().PlayAt(sound, carrier->object->Position());
}

/// In the pixels of a window that is 720 high. A fingertip rolls while it taps, so its way counts for less.
static Vector2 PlaceForClicks(const Input& input) {
  return input.Pointer() *
         ((input.IsPointerFinger() ? 0.4f : 1) * 720 / std::min(input.windowSize.x, input.windowSize.y));
}

void ObjectGrabber::OpenClick() {
  click.Open(object->world.clock.realNow, PlaceForClicks(object->world.Get<Input>()));
}

bool ObjectGrabber::IsValidClick() {
  return click.IsValidClick(object->world.clock.realNow, PlaceForClicks(object->world.Get<Input>()));
}

/// A finger is nowhere while it is lifted. What it rests on is what a mouse would be over.
void ObjectGrabber::FollowFinger(Ref<Object> touched) {
  const Input& input = object->world.Get<Input>();
  if (!input.IsPointerFinger()) return;
  HighlightObject(click.IsRest(object->world.clock.realNow, PlaceForClicks(input)) ? touched : nullptr);
}

void ObjectGrabber::PickupObject(Ref<Object> clicked, Vector3 hitPoint) {
  if (!clicked || !clicked->Get<Body>()) return;
  LetGo();
  Object& root = clicked->Root();
  const auto legs = root.tag == Tags::DOG ? root.Get<LegController>() : nullptr;
  if (legs && (clicked->layer == Layers::headLayer || clicked->tag == "tail" || clicked->tag == "Wing")) {
    clicked = legs->bodyFront;  // these would tear off
    hitPoint = clicked->Position() + clicked->Rotation() * Vector3{0, 0.2f * legs->GetScale(), 0};
  }
  carryingObject = true;
  carryingDog = bool(legs);
  for (const Ref<Body>& body : root.GetAllBelow<Body>())
    dragDict.emplace_back(body, std::exchange(body->angularDrag, grabbedAngularDrag));
  if (legs && clicked->layer == Layers::legsLayer) WeighLeg(*clicked);
  if (legs && legs->turnRef) legs->turnRef->RequestStop(true);

  const auto interactable = root.Get<InteractableBase>();
  const auto box = root.GetOrAdd<BoundingBoxComponent>();
  box->ForceUpdateBoundingBox();
  carrier->Attach(interactable ? interactable->GetGrabbedBody(clicked) : clicked->Get<Body>(), hitPoint,
                  box->CurrentBox());
  hasPushedGrabReactions = false;
  if (IsTagDraggable(root.tag) && !carryingInventoryObject) OpenClick();
  DeactivateIndicator();
  PlayAtCarrier("player_object_grab");
}

void ObjectGrabber::WeighLeg(Object& part) {
  Ref<Object> holder = &part;
  while (holder->layer == Layers::legsLayer && holder->Parent()) holder = holder->Parent();
  for (const Ref<Object>& piece : holder->Children())
    if (const auto body = piece->Get<Body>()) {
      body->mass *= legWeightGrabMultiplier;
      weighedBodies.push_back(body);
    }
}

void ObjectGrabber::CheckRelease() {
  const Ref<Object> root = GetGrabbedObject();
  if (!root) return;
  const bool isClick = IsValidClick();
  if (object->world.Get<Input>().IsDown(Key::MouseLeft)) {
    if (!isClick && !std::exchange(hasPushedGrabReactions, true)) PushGrabReactions(*root);
  } else if (isClick) {
    LetGo();
    ReportClick(root);
  } else {
    DropObject();
  }
}

void ObjectGrabber::PushGrabReactions(Object& root) {
  if (const auto interactable = root.Get<InteractableBase>()) interactable->OnObjectGrabbedByPlayer();
  if (!carryingDog) return;
  if (const auto mind = root.Get<DogAI>()) {
    mind->OnGrabbedByPlayer();
    const Ref<DogBehaviorBase> deed = mind->GetCurrentBehavior();
    const bool isOutToDig = deed && std::ranges::count(deed->actions, DogAction::SCRATCH_AT_GROUND);
    const auto sit = root.Get<SitBehavior>();
    if (isOutToDig || (sit && sit->IsSitting())) mind->StopForPlayer();
  }
  root.Get<LegController>()->LoosenAbs(LooseAbsLock::GRABBED);
}

void ObjectGrabber::ShowWhereItLands() {
  if (!marker->IsShown()) {
    const Vector3 half = GetGrabbedBoundingBox()->GetBoxSize();
    marker->Show(std::max(half.x, half.z));
  }
  AddLocationHighlight(marker->PlaceBelow(carrier->object->Position(), GetGrabbedObject()));
}

void ObjectGrabber::DropObject() {
  if (IsHoldingObject()) PlayAtCarrier("player_object_drop");
  LetGo();
}

/// Gives back all that the carry has changed.
void ObjectGrabber::LetGo() {
  const Ref<Object> root = GetGrabbedObject();
  const bool wasDog = std::exchange(carryingDog, false);
  if (!std::exchange(carryingObject, false)) return;
  click.Close();
  carrier->Detach();
  marker->Hide();
  RemoveLocationHighlight();
  for (const auto& [body, angularDrag] : std::exchange(dragDict, {}))
    if (body && body->angularDrag == grabbedAngularDrag) body->angularDrag = angularDrag;  // wings may have changed it
  for (const Ref<Body>& body : std::exchange(weighedBodies, {}))
    if (body) body->mass /= legWeightGrabMultiplier;
  if (!root) return;
  if (const auto interactable = root->Get<InteractableBase>()) interactable->OnObjectDroppedByPlayer();
  if (const auto legs = wasDog ? root->Get<LegController>() : nullptr) legs->TightenAbs(LooseAbsLock::GRABBED);
}

void ObjectGrabber::Toss() {
  const Ref<Body> body = carrier->Carried();
  const Ref<Camera> camera = object->world.Get<Drawing>().MainCamera();
  if (!body || !camera) return;
  const Ref<Object> root = &body->object->Root();
  const Vector3 impulse =
      camera->object->Rotation() * Vector3{0, 0, carryingDog ? dogTossForce : objectTossForce * body->mass};
  PlayAtCarrier("player_object_throw");
  LetGo();
  if (const auto focus = camera->object->Get<PenFocus>()) focus->EnableRotationIconBuffer();
  if (const auto interactable = root->Get<InteractableBase>()) interactable->OnObjectThrownByPlayer();
  // Each part gets its share: thrown by one alone, the others would be left behind and a dog would stretch.
  const std::vector<Ref<Body>> parts = root->GetAllBelow<Body>();
  float weight = 0;
  for (const Ref<Body>& part : parts) weight += part->mass;
  for (const Ref<Body>& part : parts) part->AddImpulse(impulse * (part->mass / weight));
}

/// Its registration sees to the rest: a dog goes into the storage, a toy into the toy box.
void ObjectGrabber::RemoveCarried() {
  const Ref<Object> root = GetGrabbedObject();
  if (!root || IsInBreedingCenter() || root->Get<PlaceableObject>()) return;
  LetGo();
  if (root->tag == Tags::POOP) GoalsController::ReportGoalEvent(GoalCondition::CLEAN_POOP, 1);
  OnObjectRemovedByPlayer(root);
  root->Remove();
}

void ObjectGrabber::OnObjectRemovedByPlayer(Ref<Object> obj) {
  object->world.Get<Sound>().PlayAt("object_destroy", obj->Position());
  const auto interactable = obj->Get<InteractableBase>();
  const auto dogs = GlobalIfAny<DogRegistration>();
  if (!interactable || !dogs) return;
  for (const std::vector<uint64_t>& watchers : {interactable->GetUseList(), interactable->GetFocusList()})
    for (const uint64_t dogID : watchers) {
      const Ref<Object> dog = dogs->GetDogFromID(dogID);
      const auto face = dog ? dog->GetBelow<FaceController>() : nullptr;
      const auto moods = dog ? dog->Get<DogParticleController>() : nullptr;
      if (face && moods && face->CanSeeFocusObject()) moods->RequestSurpriseParticlesStart(false, false);
    }
}

void ObjectGrabber::DistractNearbyDogs() {
  distractionTimer -= FrameSeconds();
  if (distractionTimer > 0) return;
  distractionTimer = distractionTimerMin;
  const Ref<Object> carried = GetGrabbedObject();
  const auto dogs = GlobalIfAny<DogRegistration>();
  if (!carried || !dogs) return;
  std::vector<Ref<Object>> nearby;
  dogs->GetNearbyDogList(carried, nearby);
  for (const Ref<Object>& dog : nearby) {
    const auto mind = dog->Get<DogAI>();
    if (mind && mind->AIEnabled && mind->GetTargetObject() != carried)
      mind->TryAddNewDistraction(std::make_shared<DistractionObject>(*mind, 0.35f, carried));
  }
}

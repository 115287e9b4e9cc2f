#pragma once
#include "core/registry/Global.h"
#include "core/util/LockSet.h"
#include "engine/scene/Template.h"
#include "player/hand/ClickWindow.h"
#include "player/hand/GrabberHighlights.h"

class Body;
class BoundingBoxComponent;
class Carrier;
class DropMarker;
struct Hit;
struct InventoryItem;
class RoomBase;

/// The player's hand. It shows what the pointer is over, and makes a press on it into a click, a ring of actions or a
/// carry.
class ObjectGrabber : public GrabberHighlights {
 public:
  static constexpr GlobalObject slot = GlobalObject::OBJECT_GRABBER;

  // --- carrying

  bool carryingObject = false, carryingDog = false;
  bool carryingInventoryObject = false;  // an item that is to be placed

  Ref<Object> GetGrabbedObject() const;
  Ref<BoundingBoxComponent> GetGrabbedBoundingBox() const;
  bool IsHoldingObject() const { return bool(GetGrabbedObject()); }
  /// What a finger comes down on counts at once, as a mouse would have been over it before.
  bool IsHoldingOrHighlightingObject() const;
  /// The press that has taken hold of it can no longer turn out to be a click.
  bool IsCarryingInEarnest() const { return carryingObject && hasPushedGrabReactions; }
  /// Whether things with that tag are carried, and open their ring when the press is short.
  static bool IsTagDraggable(const std::string& tag);

  /// Takes hold of a part with a body, at that point.
  void PickupObject(Ref<Object> clicked, Vector3 hitPoint);
  void DropObject();
  /// Lets it be heard, and surprises the dogs that were busy with it.
  void OnObjectRemovedByPlayer(Ref<Object> obj);

  /// The nearest thing under the pointer that can be seen; nothing while that is over a screen. A finger that comes
  /// down on a wall or the floor means what lies beside it: many things are smaller than a fingertip.
  std::optional<Hit> CastUnderPointer() const;

  // --- locks

  bool DragEnabled() const { return !dragLocks.IsLocked(); }
  void DisableGrabber(LockReason reason);
  void EnableGrabber(LockReason reason) { dragLocks.Remove(reason); }
  /// The next frame's press is not meant for the world.
  void RequestFrameWait() { ++frameWait; }

  /// Closes the ring that is open.
  void DeactivateIndicator();

  // --- Items from the toy box. One hangs under the pointer, and each press asks for one more to be put there.

  using PlaceObjectCallback = std::function<void(Vector3 position, Quaternion rotation, Ref<Object> held)>;
  using PlacementEndCallback = Callback;
  void HoldObjectForPlacement(const InventoryItem* item, PlaceObjectCallback place, PlacementEndCallback end);
  void StopHoldingObjectForPlacement();

  // --- choosing a dog in the breeding centre

  using DogSelectionCallback = std::function<void(const Hit&)>;
  void EnterDogSelectionMode(DogSelectionCallback callback);
  void ExitDogSelectionMode();

  void Created() override;
  void EachStep() override;
  void EachFrame() override;
  void AfterFrame() override;

 private:
  void ReportMouseOver(Ref<Object> obj) override;
  void ReportMouseOff(Ref<Object> obj) override;

  static bool IsInBreedingCenter();
  std::optional<Hit> CastAt(Vector2 point) const;
  std::optional<Hit> GetHitTarget() const;
  void HoverAndPress();
  void Press(const Hit& hit);
  void PressFixture(Object& root);
  void FollowFinger(Ref<Object> touched);
  bool CheckDoubleClick(Object& root);
  void ReportClick(Ref<Object> obj);
  void OpenClick();
  bool IsValidClick();
  void CheckRelease();
  void ShowWhereItLands();
  void PushGrabReactions(Object& root);
  void WeighLeg(Object& part);
  void LetGo();
  void Toss();
  void RemoveCarried();
  void DistractNearbyDogs();
  std::optional<Vector3> FloorUnderPointer() const;
  void PlaceHeldItem();
  void ChooseDog();
  void PlayAtCarrier(const char* sound) const;

  float grabbedAngularDrag = 10;
  float raycastDist = 100;
  float dogTossForce = 1000, objectTossForce = 100;  // N s; for objects, a kilogram
  float doubleClickWindow = 0.3f, distractionTimerMin = 1;
  Template doubleClickParticles, carrierBlueprint, markerBlueprint;
  FIELDS_AND(GrabberHighlights, grabbedAngularDrag, raycastDist, dogTossForce, objectTossForce, doubleClickWindow,
             distractionTimerMin, doubleClickParticles, carrierBlueprint, markerBlueprint, carryingObject, carryingDog)

  Ref<Carrier> carrier;
  Ref<DropMarker> marker;
  LockSet dragLocks;
  ClickWindow click;
  Ref<Object> touchedFixture;  // by a finger that has not been lifted yet
  int frameWait = 0;
  bool hasPushedGrabReactions = false;
  float distractionTimer = 1;
  std::vector<std::pair<Ref<Body>, float>> dragDict;  // the angular drag that its bodies had before the carry
  std::vector<Ref<Body>> weighedBodies;
  std::optional<uint64_t> lastClickedDogID;
  double lastClickTime = -100;
  Ref<RoomBase> placementRoom;
  bool needsMouseUp = false;  // the present press is meant for something else than placing
  bool isDraggingIn = false;  // or it drags the item out of the toy box
  PlaceObjectCallback PlacementCallback;
  PlacementEndCallback PlacementOverCallback;
  DogSelectionCallback CurrentDogSelectionCallback;
  uint64_t dogSelectionEnterFrame = 0;
};

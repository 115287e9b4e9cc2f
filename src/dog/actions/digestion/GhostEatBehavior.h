#pragma once
#include "dog/actions/acts/Act.h"
#include "persistence/records/ValueRecords.h"

class Body;
class Joint;
struct InventoryItem;

/// A ghost takes no bites. It nods over what it holds and swallows it whole: shrunk to fit, that floats in its belly
/// for some minutes and leaves at the rear as it was. Food comes out as ectoplasm.
class GhostEatBehavior : public Act {
 public:
  /// Complete however it ends; the ghost loses its behaviour then.
  void RequestEat(Ref<Object> food, Callback callback);
  void RequestStopEating(bool naturalEnd);

  Ref<Object> GetCurrentlyEatenObject() const { return currentlyEatenObject; }
  /// What was in the belly before comes out.
  void Swallow(Object& thing);
  void DropEatenObject();
  /// The record of the swallowed object, as large and heavy as it was before.
  std::optional<SerializableScenePiece> GetSaveableEatenObject(Ref<Object> eaten);

  void EachStep() override;
  void EachFrame() override;
  void Removed() override;

 private:
  /// The other state of a body that was made to fit: its own while it is inside.
  struct EatenObjectInfo {
    Ref<Body> body;
    float mass, drag, angularDrag;
    Vector3 scale;
  };
  void SwapEatenInfo();

  void StopEating();
  void PlaceObjectInsideGhost(Object& thing);
  void MakeFit(Object& thing);
  void SpawnEctoplasm();

  const InventoryItem* ectoplasmObject = nullptr;
  Curve eatCurveZ{{{0, 0}, {0.25f, -500}, {0.5f, 0}}, true};
  float swallowTime = 0.75f;  // seconds of nodding
  float customEatenObjectWeight = 0.1f, customEatenObjectDrag = 0.75f;
  float scaleBuffer = 0.1f;                                                          // metres of room around it
  float foodTimerLow = 120, foodTimerHigh = 360, ectoplasmTransformationTimer = 60;  // seconds
  float currentFoodTimer = 0, targetFoodTimer = 0;
  FIELDS(ectoplasmObject, eatCurveZ, swallowTime, customEatenObjectWeight, customEatenObjectDrag, scaleBuffer,
         foodTimerLow, foodTimerHigh, ectoplasmTransformationTimer, currentFoodTimer, targetFoodTimer)

  Ref<Object> foodObj, currentlyEatenObject;
  float curveTime = 0;
  std::vector<EatenObjectInfo> eatenInfo;
  std::vector<Ref<Collider>> silencedColliders;
  Ref<Joint> eatenObjectJoint;
};

#pragma once
#include <map>

#include "engine/scene/Object.h"

class BoundingBoxComponent;
enum class DenExpansionType;

/// A den in a room. Dogs live in its interior, which is a place far away.
class DogDen : public Component {
 public:
  int maxOccupants = 1;
  int occupants = 0;
  FIELDS(maxOccupants)

  // Stand-in: dens have neither stages nor a list of their dogs yet.
  bool IsCompleted() const { return true; }
  bool IsEmpty() const { return occupants == 0; }
  void ExpelDogs() {}
  bool CanBeMovedManually() const { return IsCompleted(); }

  bool CanAddOccupant() const { return occupants < maxOccupants; }

  int GetNumberOfCurrentOccupants() const { return occupants; }
  // Stand-in: its tag and its ring use these.
  int dirtClumps = 0, requiredDirtClumps = 0;
  bool HoldsAnyObject() const { return false; }
  void ExpelAllObjects() {}
  void OpenUpgradeUI() {}
};

class DogDenInterior : public Component {
 public:
  Ref<Object> entranceTransform;  // where dogs arrive
  Ref<Object> mainRoomTargetTransform;
  FIELDS(entranceTransform, mainRoomTargetTransform)

  // Stand-in: it has no further chambers yet.
  Ref<Object> GetExpansionTypeTarget(DenExpansionType /*type*/) const { return nullptr; }
  void ExpandDen() {}

  // Stand-in: no template gives the camera this point to circle yet.
  Ref<Object> focusTransform;
  void CenterFocusTransform() const { focusTransform->SetLocalPosition({0, 1.75f, 0}); }
};

/// Finds the interiors by the placed ids of their dens.
class DenInteriorManager {
 public:
  static inline std::map<uint64_t, Ref<Object>> interiors;

  static Ref<Object> GetInteriorForDenID(uint64_t denUID);
  static Ref<Object> GetInteriorForDen(Ref<Object> den);
  static std::optional<uint64_t> GetUIDForDenBBCIsInsideOf(BoundingBoxComponent& box);
  // Stand-in: there is no limit yet.
  static bool CanBuildNewDenInteriors() { return true; }

  // Stand-in: rings call these.
  static bool IsObjectInsideOfAnyDenInterior(Ref<Object> /*obj*/) { return false; }
  static void ExpelObjectFromDen(Ref<Object> /*obj*/) {}
};

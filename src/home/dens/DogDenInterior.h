#pragma once
#include "engine/scene/Template.h"

class DenExpansion;
class DogDen;
enum class ExpansionType;
struct InventoryItem;

/// The inside of a den: a real place, far from the home.
class DogDenInterior : public Component {
 public:
  Ref<Object> focusTransform;           // what the camera circles
  Ref<Object> focusStand;               // bears it, between the outermost chambers
  Ref<Object> entranceTransform;        // where the chest of a dog arrives
  Ref<Object> mainRoomTargetTransform;  // where dogs walk to
  Ref<DenExpansion> expansions;
  Ref<DogDen> associatedDenRef;

  void CenterFocusTransform() const;

  /// There is more to dig, and nobody is at it.
  bool CanExpand() const;
  Ref<DenExpansion> GetFreeDenExpansion() const;
  int GetAdditionalCapacity() const;
  /// The middle of that chamber, or of the first one while there is no such.
  Vector3 GetExpansionTypeTarget(ExpansionType type) const;
  /// Opens the next chamber. Its dirt comes down where the dog has dug.
  void ExpandDen();
  CALLS(ExpandDen)

  void Created() override;
  void Removed() override;

 private:
  const InventoryItem* dirtClumpObject = nullptr;
  Template roomCreationParticleEffect;
  int dirtClumpLow = 10, dirtClumpHigh = 15;  // never as many as the latter
  float dirtScaleMultRangeLow = 0.1f, dirtScaleMultRangeHigh = 0.5f;
  FIELDS(focusTransform, focusStand, entranceTransform, mainRoomTargetTransform, expansions, dirtClumpObject,
         roomCreationParticleEffect, dirtClumpLow, dirtClumpHigh, dirtScaleMultRangeLow, dirtScaleMultRangeHigh)
};

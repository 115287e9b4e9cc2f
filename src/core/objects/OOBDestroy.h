#pragma once
#include "engine/scene/Object.h"

/// Watches an object that may be flung out of the world, and loses nothing when that happens: dogs come back into a
/// room, everything else goes to the player's inventory.
class OOBDestroy : public Component {
 public:
  // The world. Its edges are outside.
  static constexpr Vector3 lowLimit{-10000, -200, -10000};
  static constexpr Vector3 highLimit{10000, 10000, 10000};

  Ref<Object> customReferenceTransform;  // the part to watch, if not the usual one
  bool canDestroy = true;
  FIELDS(customReferenceTransform, canDestroy)

  void Created() override;
  void EachFrame() override;

 private:
  bool IsOutside() const;
  void CollectAndRemove();
  void RespawnDog(bool homeScene);
  bool MoveDogBackToCenterOfRoom(Ref<Object> room);

  Ref<Object> referenceTransform;
};

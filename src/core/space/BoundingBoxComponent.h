#pragma once
#include "engine/physics/Collider.h"
#include "engine/scene/Object.h"

class DogHome;
class RoomBase;
struct Hit;

/// The upright box around all that can be touched of an object, measured at most once a frame. It tells what the object
/// stands in, which room it is in, and finds it a free place. Sizes are half sizes, from the centre.
///
/// A room or a den's interior is a container: being in it means being in its box, widened by its containment offsets.
class BoundingBoxComponent : public Component {
 public:
  bool markDogPosition = false;  // reports itself to the floor of its room each frame
  bool allowTriggers = false;    // triggers count too
  std::vector<Ref<Collider>> collidersToIgnore;
  Vector3 containmentOffset, containmentCenterOffset;
  bool debugVis = false, debugVisIndividual = false;  // either shows the box to developers: all in a scene, or this one
  FIELDS(markDogPosition, allowTriggers, collidersToIgnore, containmentOffset, containmentCenterOffset, debugVis,
         debugVisIndividual)

  // --- The box. Where nothing can be touched, or the object has no size, it is the object's position.

  Vector3 GetBoxSize() { return CurrentBox().half; }
  Vector3 GetBoxCenter() { return CurrentBox().centre; }
  float GetMaxBound();
  const Box& CurrentBox();
  Box ContainmentBox();

  /// For who has moved or changed the object in this frame.
  void ForceUpdateBoundingBox();
  /// The object has got other colliders.
  void ClearColliderCache() { hasCachedColliders = false; }

  // --- what stands in the box

  using Objects = std::vector<Ref<Object>>;
  bool CheckGlobalIntersect(bool allowDogIntersection, bool forceCheck, const Objects& toIgnore = {});
  std::vector<Hit> GetGlobalIntersections(bool allowDogIntersection, const Objects& toIgnore, bool updateBoundingBox);
  /// Whether it stands in the walls or floor of a room.
  bool CheckStageIntersect(bool forceCheck);

  // --- boxes in and at each other

  static bool DoesAContainB(const Box& a, const Box& b);
  /// Boxes that only touch do not intersect.
  static bool CheckBoxBoxIntersect(const Box& a, const Box& b);
  bool DoesThisBoxContainOther(const Box& other) { return DoesAContainB(CurrentBox(), other); }
  bool IsPointInsideBox(Vector3 point) { return DoesThisBoxContainOther({point, {0.01f, 0.01f, 0.01f}}); }
  /// Whether this object is in that one.
  bool CheckBoxContained(Ref<BoundingBoxComponent> container);
  bool CheckBoxContained(const Box& container) { return DoesAContainB(container, CurrentBox()); }
  bool CheckBoxIntersect(Ref<BoundingBoxComponent> other);
  bool CheckBoxIntersect(const Box& other) { return CheckBoxBoxIntersect(CurrentBox(), other); }

  // --- Its room. Who is in a den is where the den stands.

  /// When it need not be in a room, the nearest one will do.
  std::optional<uint64_t> GetRoomUID(bool requireInRoom, bool requireIntersectInstead = false);
  Ref<RoomBase> GetCurrentRoom(bool requireInRoom, bool requireIntersectInstead = false);

  // --- moving it, and what is linked to it

  /// Puts it down at the nearest place where it touches nothing but dogs: in the expected room, in a den's interior, or
  /// in the room where it is. False when there is none.
  bool MoveToGoodLocation(std::optional<uint64_t> expectedRoom = {}, const Objects& toIgnore = {},
                          Ref<Object> denInterior = nullptr);
  /// The same in a room. One that stands beyond its walls, where every place is free, comes in first.
  bool MoveToGoodLocationInRoom(std::optional<uint64_t> roomUID);
  void MoveInsideObject(const Box& container, const std::string& debugName);
  void MoveInsideRoom(uint64_t roomUID);

  /// Shows a box, and how far it contains, if this component is to be shown or with `force`. In developer builds only.
  void DebugDrawBox(const Box& shown, std::optional<Color> color = {}, bool force = false);

  void EachFrame() override;

 private:
  void CacheColliders();
  Ref<DogHome> Home() const;
  bool IsObstacle(const Ref<Object>& met, bool allowDogIntersection, const Objects& toIgnore) const;
  bool FindGoodLocation(std::optional<uint64_t> expectedRoom, const Objects& toIgnore, Ref<Object> denInterior);
  std::optional<Vector3> FindMovementOnFloor(const Box& container, const Objects& toIgnore);
  std::optional<Vector3> FindFreeMovement(const Box& start, const Box& container, const Objects& toIgnore);
  void MoveBy(Vector3 movement);

  Box box;
  bool isSearching = false;  // for a free place: boxes are shown longer
  std::optional<uint64_t> lastUpdateFrame;
  bool hasCachedColliders = false;
  std::vector<Ref<Collider>> colliderCache;
};

#pragma once
#include "engine/scene/Template.h"
#include "player/placement/GridProperties.h"

class RoomBase;
struct PlacedObjectInfo;

/// What the player has in hand while decorating: the mere look of a thing, which goes from cell to cell.
class PlacementGhost : public Component {
 public:
  static Ref<PlacementGhost> OfNewThing(RoomBase& room, const RoomCustomizationObject& entry, bool isPlant);
  /// It begins where the thing stands, and looks as that does now: a den as far as it is built, a tree as it has grown.
  static Ref<PlacementGhost> OfPlacedThing(RoomBase& room, const PlacedObjectInfo& info);

  const RoomCustomizationObject* entry = nullptr;
  bool isPlant = false;  // it goes on the plant grid, as it is
  Cell activeGridCell;   // the lowest corner of its footprint
  int rotationValue = 0;
  float currentScaleValue = 1;
  std::optional<Cell> copyCell;  // where a copy was put down, until it has moved on

  /// Goes to the cell at a point of the screen, or to the nearest one at which it is inside the room.
  void FollowPointer(Vector2 point);
  /// It stays where it is under that point, instead of jumping there with its corner.
  void GrabAt(Vector2 point);
  void Turn(bool toTheRight);
  /// One step. False at the end of the range.
  bool Scale(bool up);

  bool Fits() const;
  std::vector<Cell> Footprint() const;
  Cell PlantCell() const;
  /// The plants and puddles that go when it is put down here.
  std::vector<Ref<Object>> Covered() const;

  /// Takes its place, and blushes when it does not fit there.
  void Show();

 private:
  static Ref<PlacementGhost> With(Ref<Object> look, RoomBase& room, const RoomCustomizationObject& entry);
  void MoveTo(Cell cell);

  static constexpr float scaleValueMin = 0.5f, scaleValueMax = 2, scaleIncrement = 0.25f;
  Ref<RoomBase> room;
  Vector2 grabOffsetPosition;
  FIELDS(rotationValue, currentScaleValue)
};

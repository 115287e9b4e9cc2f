#pragma once
#include "player/placement/GridProperties.h"
#include "player/placement/PlacedObjectInfo.h"

class RoomBase;
struct SaveablePlacedObject;

/// Puts things on the floor grids of rooms and takes them off again, for the player and for dogs, seeds and spills.
/// The rooms keep the grids and the records.
class ObjectPlacementManager {
 public:
  using Info = std::shared_ptr<PlacedObjectInfo>;
  using Entry = RoomCustomizationObject;

  // --- the grids of a room

  static GridProperties GetGridProperties(RoomBase& room, GridKind kind = GridKind::Placement);
  /// Shapes all its grids and scores the sheltered cells, unless that is done. Everything here begins with it.
  static void InitializeGrids(RoomBase& room);
  static Cell GetGridSquareForPositionAndRoom(Vector3 position, RoomBase& room, GridKind kind = GridKind::Placement);
  static Vector3 GetCenterPositionForGridCellAndRoom(Cell cell, RoomBase& room);

  /// Dogs then walk round these cells, or over them again.
  static void MarkGrid(const std::vector<Cell>& cells, RoomBase& room);
  static void ClearGrid(const std::vector<Cell>& cells, RoomBase& room);

  // --- whether something fits

  static bool CanObjectBePlacedOnGrid(RoomBase& room, const Entry& entry, Cell cell, int rotation, float scale);
  static bool CanPlacePlant(RoomBase& room, const Entry& entry, Cell plantCell);
  static bool CanPlacePuddle(RoomBase& room, const Entry& entry, Cell puddleCell);
  /// Where its pivot will be; nothing when its cells are taken, or promised to a dog.
  static std::optional<Vector3> CanReserveSpaceForObject(RoomBase& room, const Entry& entry, Cell cell, int rotation,
                                                         float scale = 1);
  static std::optional<Vector3> ReserveSpaceForObject(uint64_t dogID, RoomBase& room, const Entry& entry, Cell cell,
                                                      int rotation, float scale = 1);

  // --- Placing, without asking whether it fits. No record for an entry that has no template.

  static Info PlaceObjectManually(RoomBase& room, const Entry& entry, Cell cell, int rotation, bool ignoreDogs,
                                  float scale = 1, const SaveablePlacedObject* record = nullptr);
  /// A cell beyond the grid stands for the nearest one.
  static Info PlacePlant(RoomBase& room, const Entry& entry, Cell plantCell,
                         const SaveablePlacedObject* record = nullptr, bool clearExistingPlants = false);
  static Info PlacePuddle(RoomBase& room, const Entry& entry, Cell puddleCell,
                          const SaveablePlacedObject* record = nullptr);

  // --- moving

  /// Takes it off the grid and out of the room's lists, and hides it. The record keeps its place.
  static void LiftObject(const Info& info, RoomBase& room);
  static void PutDownObject(const Info& info, RoomBase& room, Cell cell, int rotation, float scale);

  // --- removing

  /// Also one that is lifted.
  static void RemoveObjectManually(Info info, RoomBase& room);
  static void RemovePlantManually(Info info, RoomBase& room);
  static void RemovePuddleManually(Info info, RoomBase& room);

  // --- Loading. A record that makes no sense is mended, or else skipped.

  static void LoadSavedObject(RoomBase& room, const SaveablePlacedObject& record, const Entry& entry);
  static void LoadSavedPlant(RoomBase& room, const SaveablePlacedObject& record, const Entry& entry);
  static void LoadSavedPuddle(RoomBase& room, const SaveablePlacedObject& record, const Entry& entry);

  // --- Ids. Objects, plants and puddles each count for themselves; the home saves the counters.

  static uint64_t GetNewPlaceableID(bool isPlant, bool isPuddle);
  static inline uint64_t placedObjectIDCounter = 0, placedPlantIDCounter = 0, placedPuddleIDCounter = 0;

  // --- the player decorates a room: see PlacementMode

  static void OnEnterPlacementMode(RoomBase& room, bool playSounds);
  static void OnExitPlacementMode();
  static void HandlePlacementModeInput();
  static bool IsInPlacementMode();
  /// Puts back whatever is in hand, as a pop-up needs it.
  static void ReturnToIdle();
};

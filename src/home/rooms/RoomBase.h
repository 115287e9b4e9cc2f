#pragma once
#include <map>
#include <set>

#include "engine/scene/Template.h"
#include "home/construction/GridCell.h"
#include "home/rooms/WallDirection.h"
#include "player/placement/FloorGrid.h"
#include "player/placement/PlacedObjectInfo.h"

class BoundingBoxComponent;
class Material;
class MeshRenderer;
class WallBase;
struct BuildableObject;
struct SaveablePlacedObject;

/// A room of the home: what it wears, what stands on its floor, and where its dogs have been.
class RoomBase : public Component {
 public:
  const RoomCustomizationObject *defaultCarpet = nullptr, *defaultWallpaper = nullptr;
  std::shared_ptr<Material> ceilingMaterial;  // a wallpaper tints a copy of it
  Template objectDestructionParticles;
  std::string objectDestructionSFX = "object_destroy";
  Ref<Object> focusTransform;  // what the camera looks at
  float behaviorScoreMultiplier = 1;
  float maxObjectSpookiness = 0.5f, spookinessFromObject = 0.05f, spookinessFromWallCarpet = 0.25f;
  int maxDensPerRoom = 4;
  float dogPositionDecayRate = 0.1f;  // a second

  const BuildableObject* associatedBuildableObject = nullptr;
  std::vector<Ref<WallBase>> allWalls;
  // The beams of its frame and the knobs at their upper corners. The camera hides those that are in its way.
  Ref<MeshRenderer> frameFrontTop, frameFrontLeft, frameFrontRight, frameLeftTop, frameRightTop, frameBackTop,
      frameBackLeft, frameBackRight, frameConnectorFrontLeft, frameConnectorFrontRight, frameConnectorBackLeft,
      frameConnectorBackRight;

  void Created() override;
  void EachFrame() override { DecayDogPositions(); }

  // --- where it is

  uint64_t GetUID() const;
  Ref<BoundingBoxComponent> GetBBC() const;
  Vector3 GetRoomCenter() const;
  /// The cells of the construction grid that it takes up where it stands.
  RoomFootprint GetFootprint() const;
  Ref<Object> GetCenterFocusTransform() const { return focusTransform; }
  /// Puts that point back to a little above the middle of the floor.
  void CenterFocusTransform();

  /// Unless it is new, all that is in it comes along.
  void MovePosition(Vector3 newPos, bool newRoom);
  /// Dogs and loose things, but no cocoons.
  std::vector<Ref<Object>> GetAllFreeObjects() const;

  // --- walls

  Ref<WallBase> GetWallForDirection(WallDirection dir) const;
  bool IsAnyWallVisible() const;
  bool CanAnyWallExpand() const;
  void EnableFrame();

  // --- what it wears (RoomBase.Looks.cpp). Without an entry it stays as it is.

  void ApplyCarpet(const RoomCustomizationObject* newCarpet);
  void ApplyWallpaper(const RoomCustomizationObject* newWallpaper);
  const RoomCustomizationObject* GetCurrentCarpet() const { return currentCarpet; }
  const RoomCustomizationObject* GetCurrentWallpaper() const { return currentWallpaper; }
  /// 0 to 1: how much ghosts like it.
  float GetSpookiness() const;

  // --- what machines do to it

  void AddMusicPlayer() { ++numberOfPlacedObjectsPlayingMusic; }
  void RemoveMusicPlayer() { --numberOfPlacedObjectsPlayingMusic; }
  int GetNumberOfActiveMusicPlayers() const { return numberOfPlacedObjectsPlayingMusic; }
  /// Placed objects may change the gravity in the room; it takes the mean of their multipliers.
  void AddGravMod(uint64_t placedObjectUID, float mod) { gravMods[placedObjectUID] = mod; }
  void RemoveGravMod(uint64_t placedObjectUID);
  float GetGravMod() const;
  bool IsGravModActive() const { return GetGravMod() != 1; }
  float GetBehaviorScoreMultiplier() const { return behaviorScoreMultiplier; }

  // --- dens

  /// How many the player lets dogs dig here.
  int GetNumberOfDensToBuild() const { return numberOfDensToBuild; }
  void UpdateNumberOfDensToBuild(int newValue) { numberOfDensToBuild = std::clamp(newValue, 0, maxDensPerRoom); }
  int GetNumberOfDens(bool requireComplete) const;
  /// From the middle of that cell; infinite when there is no den.
  float GetDistanceFromExistingDen(Cell gridPos);

  // --- The floor (RoomBase.Placed.cpp). ObjectPlacementManager shapes and marks the grids.

  using Info = std::shared_ptr<PlacedObjectInfo>;
  FloorGrid<int> groundPlacementGrid;  // 0 where it is free
  FloorGrid<float> groundIsolationGrid;
  FloorGrid<std::optional<uint64_t>> plantGrid, puddleGrid;
  std::vector<Info> placedObjects, placedPlants, placedPuddles;  // in the order of their placing

  bool IsGroundPlacementCellFree(Cell cell) const { return groundPlacementGrid.IsFree(cell); }
  bool IsPlantCellFree(Cell cell) const { return plantGrid.IsFree(cell); }
  bool IsPuddleCellFree(Cell cell) const { return puddleGrid.IsFree(cell); }
  Vector3 GetWorldPositionForGridSquare(Cell gridPos);

  /// Gives a thing its id, or the id and state of `existingObject`, lists it, and clears the space that it needs.
  /// `placementTiles` are cells of its own grid, which is marked afterwards.
  void OnObjectPlaced(const Info& placementInfo, const std::vector<Cell>& placementTiles,
                      const SaveablePlacedObject* existingObject, bool ignoreDogs, bool plant, bool puddle,
                      bool forceClearExistingPlants);
  void OnObjectRemoved(Info placementInfo, bool fromDestroy, bool fromRoomDestruction, bool forPlants, bool forPuddles);
  /// Pushes loose things out of the object's box. What finds no other place is destroyed.
  void ClearSpaceForObject(Ref<Object> obj, bool ignoreDogs, const std::vector<Ref<Object>>& toIgnore = {});

  const std::vector<Info>& GetAllPlacedObjects() const { return placedObjects; }
  Info GetPlacedObjectInfoForObject(Ref<Object> obj, bool forPlants) const;
  Info GetPlantInfoForUID(uint64_t UID) const { return InfoForUID(placedPlants, UID); }
  Info GetPuddleInfoForUID(uint64_t UID) const { return InfoForUID(placedPuddles, UID); }
  Ref<Object> GetObjectForUID(uint64_t UID) const;

  /// A dog that is about to dig keeps the cells for itself.
  void ReserveTileForPlacement(Cell tile, uint64_t dogUID);
  void ReleaseTileForPlacement(Cell tile);
  void ReleaseAllTilesDogHasReservedForPlacement(uint64_t dogUID);
  bool IsTileReservedForPlacement(Cell tile) const { return reservedTilesForPlacement.contains(tile); }
  bool CanReserveTileForPlacement(Cell tile) const { return !IsTileReservedForPlacement(tile); }

  using Records = std::vector<SaveablePlacedObject>;
  Records GetSaveablePlacedObjects() const;
  Records GetSaveablePlacedPlants() const;
  Records GetSaveablePlacedPuddles() const;
  void LoadSavedPlacedObjects(const Records& objects);
  void LoadSavedPlacedPlants(const Records& plants);
  void LoadSavedPlacedPuddles(const Records& puddles);

  // --- Busy, quiet and sheltered places (RoomBase.Traffic.cpp). Dogs warm the cells under them, and time cools them.

  void ReportDogPositions(BoundingBoxComponent& box);
  /// 0 to 1; 1 for a cell that a dog has reserved.
  float GetDogScoreForGridSquare(Cell cell) const;
  /// A dog is on its way to stand there.
  void ReserveTile(Cell tile) { reservedTiles.insert(tile); }
  void ReleaseTile(Cell tile) { reservedTiles.erase(tile); }
  bool IsTileReserved(Cell tile) const { return reservedTiles.contains(tile); }

  int GetNumberOfDogsInRoom() const;
  /// The mean warmth, as it was when it was first asked for in this frame.
  float GetDogTrafficScore();
  float GetIsolationScore();
  void UpdateGroundIsolationGrid(FloorGrid<float> grid);

  // Middles of cells. `weights` gets the warmth or the isolation of each.
  std::vector<Vector3> GetGroundNoTrafficPoints();
  std::vector<Vector3> GetGroundHighTrafficPoints(std::vector<float>& weights);
  std::vector<Vector3> GetGroundIsolationPositions(std::vector<float>& weights);

  // --- cleaning and destruction (RoomBase.Clearing.cpp)

  /// Collects its eggs and removes the food, toys and dirt that lie about, one thing a frame.
  void MassClean();
  void StopMassCleanRoutine() { currentMassCleanRoutine.Stop(); }
  void PrepareForTravel() { StopMassCleanRoutine(); }
  /// True when it holds a den, so that the player is being asked. The call is made if he agrees.
  bool ShowPreDestructionWarningIfNeeded(Callback destructionCallback) const;
  /// Destroys all that it holds. True when dogs were among it, who are in the storage then.
  bool DestroyInternal();

 private:
  /// Whatever touches its box and stands on no grid.
  std::vector<Ref<Object>> LooseObjects() const;
  /// All that comes along when it moves, also what its things are joined to: a dog turns on a plank of its own.
  std::vector<Ref<Object>> Contents() const;
  std::vector<Ref<Object>> Dens() const;

  bool DoesCarpetCoverCeiling() const;
  void ApplyCurrentWallpaperToCeiling();
  void ApplyMatToPenFrame(const std::shared_ptr<Material>& mat);
  void OnCarpetOrWallpaperApplied() const;

  static Info InfoForUID(const std::vector<Info>& list, uint64_t UID);
  static Records RecordsOf(const std::vector<Info>& list);
  void InterruptDogsThatReserved(const std::vector<Cell>& tiles, Ref<Object> cause);

  void InitializeDogPositionalGrid();
  void DecayDogPositions();
  bool IsSecluded(Cell cell) const;
  std::vector<Vector3> PointsOf(const FloorGrid<float>& grid, std::vector<float>& weights, auto isWanted);

  Routine MassCleanRoutine();

  const RoomCustomizationObject *currentCarpet = nullptr, *currentWallpaper = nullptr;
  int numberOfDensToBuild = 1;
  int numberOfPlacedObjectsPlayingMusic = 0;
  std::map<uint64_t, float> gravMods;
  std::map<Cell, uint64_t> reservedTilesForPlacement;  // and the dog that has each
  std::set<Cell> reservedTiles;
  FloorGrid<float> dogPositionGrid;
  float isolationScore = 0, lastDogTrafficScore = 0;
  std::optional<uint64_t> lastDogTrafficScoreUpdateFrame;
  Running currentMassCleanRoutine;

  FIELDS(defaultCarpet, defaultWallpaper, ceilingMaterial, objectDestructionParticles, objectDestructionSFX,
         focusTransform, behaviorScoreMultiplier, maxObjectSpookiness, spookinessFromObject, spookinessFromWallCarpet,
         maxDensPerRoom, dogPositionDecayRate, numberOfDensToBuild)
};

#pragma once
#include "core/registry/Global.h"
#include "engine/scene/Signal.h"
#include "engine/scene/Template.h"
#include "home/construction/ConstructionGrid.h"
#include "home/construction/CreatedPipe.h"

class BoundingBoxComponent;
class RoomBase;
class WallBase;
struct BuildableObject;
struct SaveableDogHome;
struct SavedPipe;
struct SavedRoom;

/// All rooms and pipes that are built, the rules by which they are built, and the mode that the home is in. What the
/// player does with the pointer in those modes is the business of the tools in home/building.
class ConstructionManager : public Component {
 public:
  static constexpr GlobalObject slot = GlobalObject::CONSTRUCTION_MANAGER;

  const BuildableObject* standardPipe = nullptr;
  std::string startingBuildings;         // a whole save file among the resources, whose home a new game begins with
  Template constructionHolderBlueprint;  // the tools

  /// Makes the tools and begins in play. The layout is loaded afterwards, by DogHome::LoadDogHome.
  void InitializeConstructionManager();
  /// The scene is about to be left.
  void PrepareForTravel();
  void EachFrame() override;

  // --- What is built. Rooms and pipes share one counter of ids and are listed in the order of their making.

  std::vector<Ref<Object>> GetAllRooms() const;
  std::vector<Ref<Object>> GetAllRoomsWithDogs() const;
  const std::vector<uint64_t>& GetAllRoomIDsExplicitRef() const { return createdRoomIDs; }
  int GetNumberOfCreatedRooms() const { return int(createdRoomIDs.size()); }
  uint64_t GetRoomUIDForIndex(int index) const { return createdRoomIDs.at(index); }
  const std::vector<CreatedPipe>& GetAllPipes() const { return createdPipes; }
  const ConstructionGrid& Grid() const { return grid; }

  /// A room or pipe; none when it is not built (any more).
  Ref<Object> GetObjectForUID(uint64_t uid) const;
  Ref<RoomBase> GetRoomForUID(uint64_t uid) const;
  Ref<BoundingBoxComponent> GetObjectBBCForUID(uint64_t uid) const;
  /// The first room that holds the point.
  std::optional<uint64_t> GetRoomUIDForPosition(Vector3 pos) const;
  /// Whether it is a room or a part of one.
  static bool IsRoom(Ref<Object> obj);

  /// Whether the gravity is changed in any room. Every moving body asks, so it is looked up once a frame.
  bool AnyGravModsActive();

  uint64_t GetIDCounter() const { return IDCounter; }
  /// Told when a room or a pipe has come, moved or gone.
  Signal<> layoutChanged;
  /// Gives the term of what the player should know: why something cannot be built, or what else has come of it.
  Signal<const char*> notice;
  /// Gives the term of what he need not know any more.
  Signal<const char*> noticeOver;

  // --- The ways between rooms. Dogs cannot reach a mouth in the ceiling, so some lead one way only.

  std::vector<uint64_t> GetAllAttachedRooms(uint64_t roomID) const;
  std::vector<uint64_t> GetPipeIDsForRoom(uint64_t roomID) const;
  bool AreRoomsConnected(uint64_t fromRoomID, uint64_t toRoomID) const;
  bool IsObjectInConnectedRoom(Ref<Object> obj, uint64_t startingRoomID) const;
  bool IsDogInRoomConnectedToRoom(Ref<Object> dog, uint64_t roomID) const;
  bool IsDogInRoomConnectedToObject(Ref<Object> dog, Ref<Object> obj) const;

  // --- building rooms (ConstructionManager.Rooms.cpp)

  /// Whether the player is allowed another one.
  bool CanPlaceMoreRooms() const;
  /// None for no entry.
  Ref<Object> CreateNewRoomAtPos(const BuildableObject* buildableObject, Vector3 pos,
                                 std::optional<uint64_t> existingUID = {}, bool fromLoad = false);
  /// Lists a room that was put together by other hands, with RoomBase and BuildObjectInfo. It takes up no cells.
  void AddRoom(Ref<Object> room);

  /// Takes a room off the grid and parks it with all that is in it. Its pipes are shut and hidden meanwhile.
  void LiftRoom(Ref<Object> room, Vector3 parkingPos);
  /// Its pipes, and those that it covers there, find new ways in the next frame.
  void PlaceLiftedRoom(Vector3 pos);
  /// Back to where it stood, with its pipes as they were.
  void ReturnLiftedRoom();
  Ref<Object> GetLiftedRoom() const { return liftedRoom; }

  /// With its pipes and all that is in it. If a den is, the player is asked first.
  void DestroyRoom(Ref<Object> room);
  void ConfirmDestroyRoom(Ref<Object> room);

  // --- building pipes (ConstructionManager.Pipes.cpp)

  /// The cell before a connector, in the margin of its room.
  GridCell GetPipeCell(const PipeEnd& end) const;
  /// Whether the connector is closed and a pipe can lead away from it. One that faces the connector of a neighbouring
  /// room counts only for the start of a pipe.
  bool CanPlacePipeNode(const PipeEnd& end, bool isStart) const;
  /// That connector, if it is closed: a pipe that starts here must end there.
  std::optional<PipeEnd> GetForcedNode(const PipeEnd& start) const;
  /// Empty when there is no way.
  std::vector<GridCell> GetPipePath(const PipeEnd& start, const PipeEnd& end) const;
  /// The id of the new pipe; none when there is no way for it.
  std::optional<uint64_t> BuildPipe(const PipeEnd& start, const PipeEnd& end);
  void DestroyPipe(uint64_t pipeID, bool playSound);

  // --- the layout in saved games (ConstructionManager.Layout.cpp)

  void SaveBuildObjects(SaveableDogHome& savedHome) const;
  /// Without a record, or with a fresh one, it builds the starting layout.
  void LoadBuildObjects(const SaveableDogHome* savedHome);
  void SaveCameraFocus(SaveableDogHome& savedHome) const;
  void LoadCameraFocus(uint64_t lastFocusedRoomUID);

  // --- modes (ConstructionManager.Modes.cpp)

  /// Playing, building, and decorating one room.
  enum class CurrentMode { STANDARD, CONSTRUCTION, PLACEMENT };
  /// The tool in hand while building. STANDARD moves rooms.
  enum class SubMode { STANDARD, NEW_ROOM_SELECTION, NEW_ROOM_BUILDING, NEW_PIPE, DESTROY, NONE };

  /// PLACEMENT needs a room. Like SetSubMode it leaves and enters even a mode that is set already.
  void SetConstructionMode(CurrentMode newMode, std::optional<uint64_t> roomUID = {}, bool playEntrySound = true,
                           bool playExitSound = true);
  void SetSubMode(SubMode newSubMode);
  Signal<SubMode> subModeEntered;
  SubMode GetSubMode() const { return subMode; }
  bool IsInStandardMode() const { return currentMode == CurrentMode::STANDARD; }
  bool IsInConstructionMode() const { return currentMode == CurrentMode::CONSTRUCTION; }
  bool IsInPlacementMode() const { return currentMode == CurrentMode::PLACEMENT; }
  /// Gives the player a room of that kind to put somewhere, if he is allowed another one.
  void BuildSpecificRoom(const BuildableObject* roomToBuild);
  const BuildableObject* GetCurrentBuildableObject() const { return currentBuildableObject; }

  /// Sends the camera to a room.
  void FocusRoom(Ref<Object> room, bool playSound);
  void SetLastFocusedRoom(Ref<Object> room) { lastFocusedRoom = room; }
  Ref<Object> GetLastFocusedRoom() const { return lastFocusedRoom; }
  /// Whether it is a part of a wall that the camera may look through.
  static bool ShouldObjectFadeOut(Ref<Object> obj);

 private:
  uint64_t IndexObject(Ref<Object> newBuildObject, const BuildableObject* entry, std::optional<uint64_t> existingUID);
  void PlaySound(const char* id) const;
  void RebuildNavigation() const;

  /// Answers the pipes that it covers there.
  std::vector<uint64_t> PlaceRoomAtPos(RoomBase& room, Vector3 pos, bool newRoom, bool playSound);

  Ref<WallBase> WallOf(const PipeEnd& end) const;
  std::optional<PipeEnd> FacingConnector(const PipeEnd& end) const;
  void SetConnectorsOpen(const CreatedPipe& pipe, bool isOpen) const;
  void MakePipeBody(CreatedPipe& pipe, std::optional<uint64_t> existingUID);
  /// Empties it and hides it; dogs no longer plan to go through it.
  void ShutPipe(const CreatedPipe& pipe) const;
  void QueueForRebuild(const std::vector<uint64_t>& pipeIDs);
  void RebuildPipes();

  std::optional<SaveableDogHome> ReadStartingLayout() const;
  bool LoadRoom(const SavedRoom& saved);
  bool LoadPipe(const SavedPipe& saved);

  void OnEnterConstructionMode(bool playSounds);
  void OnExitConstructionMode(bool playSounds);
  void OnEnterPlacementMode(RoomBase& room);

  ConstructionGrid grid;
  uint64_t IDCounter = 0;
  std::vector<uint64_t> createdRoomIDs;
  std::vector<Ref<RoomBase>> roomList;  // in the same order
  std::vector<CreatedPipe> createdPipes;
  std::vector<uint64_t> pipesToRebuild;
  Ref<Object> liftedRoom;
  Vector3 liftedFrom;
  std::shared_ptr<SaveableDogHome> unread;  // saved rooms and pipes that could not be built; they are saved again

  std::optional<uint64_t> lastGravboostCheckUpdateTime;  // a frame
  bool gravboostCheckCachedVal = false;

  CurrentMode currentMode = CurrentMode::STANDARD;
  SubMode subMode = SubMode::NONE;
  const BuildableObject* currentBuildableObject = nullptr;
  Ref<Object> lastFocusedRoom;

  FIELDS(standardPipe, startingBuildings, constructionHolderBlueprint, IDCounter, currentMode, subMode)
};

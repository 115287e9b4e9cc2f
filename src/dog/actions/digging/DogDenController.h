#pragma once
#include "dog/actions/acts/Act.h"
#include "engine/scene/Template.h"
#include "engine/sound/PlayingSound.h"
#include "player/placement/Cell.h"

class Body;
class DogBehaviorCreateBuildableObject;
class DogDen;
class Joint;
class RoomBase;
struct RoomCustomizationObject;

/// The dog's side of holes and dens: it finds their sites, scratches, leaves them there, and goes in and out.
class DogDenController : public Act {
 public:
  // --- Steps of building (DogDenController.Building.cpp). One that fails ends what the dog is doing.

  using Work = DogBehaviorCreateBuildableObject;
  void ReserveDenArea(Work& work);
  void CreateDen(Work& work);
  /// Where the player has pointed, or anywhere.
  void ReserveHoleArea(Work& work);
  void CreateHole(Work& work);
  bool CanDigHole(RoomBase& room, Cell square) const;
  void FinalizeDenConstruction(Ref<Object> den, Callback callback);

  // --- Scratching (DogDenController.Scratching.cpp): the front feet are strapped to planks that saw to and fro.

  /// It calls back when it ends, also when it is stopped.
  void RequestScratchAtGround(Callback callback);
  void RequestStopScratchingAtGround();
  bool IsDigging() const { return IsRunning(); }

  // --- in and out

  /// A full den interrupts what the dog is doing.
  void EnterDen(Ref<Object> den);
  /// At the den's mouth, or exactly there.
  void ExitDen(std::optional<Vector3> customExitPos = {}, bool particles = true);
  bool IsInDen() const { return bool(currentlyOccupiedDen); }
  /// Its placed id.
  std::optional<uint64_t> GetCurrentlyOccupiedDen() const;
  Ref<Object> GetCurrentlyOccupiedDenObject() const;

  void EachStep() override;
  void Removed() override;

 private:
  std::vector<Ref<RoomBase>> ReachableRooms() const;
  float ScoreRoomForDen(const RoomBase& room) const;
  bool CanWalkTo(Vector3 floorPoint) const;
  bool IsMouthOfDenFree(RoomBase& room, Cell site, int rotation) const;
  bool TryReserveDenAreaInRoom(Work& work, RoomBase& room);
  bool TryReserveHoleLocationInRoom(Work& work, RoomBase& room);
  bool TryReserve(Work& work, RoomBase& room, const RoomCustomizationObject& entry, Cell cell, int rotation);
  Ref<Object> PlaceStoredObject(Work& work);

  bool CanScratch() const;
  Vector3 StrapFeetToPlanks();
  void RemovePlanks();
  void Puff(const Template& effect, const std::string& sound);
  uint64_t DogID() const;

  const RoomCustomizationObject *dogDen = nullptr, *hole = nullptr;
  Template diggingParticles, clearedAreaParticles;
  Template dogEnterParticleEffects, dogExitParticleEffects;  // in the room; in the interior
  float scratchTimer = 10;                                   // seconds
  float baseRoomScoreForDen = 1;
  float aloofDogNearbyDenMultiplier = 0.25f, socialDogNearbyDenMultiplier = 1.5f;  // for each den in a room
  std::string digSound = "dig_loop", holeCreateSound = "create_hole", dirtPatchCreateSound = "create_dirtPatch",
              exitDenSound = "den_exit", enterDenSound = "den_enter";
  FIELDS(dogDen, hole, diggingParticles, clearedAreaParticles, dogEnterParticleEffects, dogExitParticleEffects,
         scratchTimer, baseRoomScoreForDen, aloofDogNearbyDenMultiplier, socialDogNearbyDenMultiplier, digSound,
         holeCreateSound, dirtPatchCreateSound, exitDenSound, enterDenSound)

  struct DigBoard {
    Ref<Body> plank;
    Ref<Joint> strap;
    float side;  // 1 for the left, -1 for the right
  };
  std::vector<DigBoard> digBoards;
  Vector3 scratchVector;
  float currentTimer = 0;
  PlayingSound scratching;
  Ref<DogDen> currentlyOccupiedDen;
  uint64_t occupantID = 0;  // the dog's; it may have lost that by the time it is removed
};

#pragma once
#include <optional>
#include <vector>

#include "engine/scene/Object.h"

class DogDen;

/// The dens of the home by their placed ids, and which of them a dog can get to. Dens and dogs take their entries back
/// when they go, so none outlasts its scene.
class DogDenManager {
 public:
  static void RegisterDen(uint64_t denID);
  static void RemoveDen(uint64_t denID);
  /// The oldest first.
  static const std::vector<uint64_t>& GetAllDens() { return denList; }
  /// None while the player has it lifted.
  static Ref<DogDen> GetDen(uint64_t denUID);
  /// The game is saved and the scene is about to be left.
  static void PrepareForTravel();

  // --- While one dog clears the site of a den, the others in that room begin none.

  static void RegisterDogClearingArea(uint64_t roomUID);
  static void UnregisterDogClearingArea(uint64_t roomUID);
  static bool IsAreaBeingClearedInRoom(std::optional<uint64_t> roomUID);

  // --- A dog gets to the dens of all rooms that pipes lead to.

  using Requirement = bool (DogDen::*)() const;
  static bool CanDogAccessSpecificDen(uint64_t dogUID, uint64_t denUID, Requirement requirement = nullptr);
  /// The one that it is in, or else the oldest.
  static std::optional<uint64_t> CanDogAccessAnyDen(uint64_t dogUID, Requirement requirement = nullptr);
  static std::optional<uint64_t> CanDogAccessAnyCompletedDen(uint64_t dogUID);
  static std::optional<uint64_t> CanDogAccessAndExpandAnyCompletedDen(uint64_t dogUID);
  static std::vector<Ref<DogDen>> GetAllAccessibleIncompleteDensInRoom(uint64_t dogUID, uint64_t roomUID);

 private:
  static inline std::vector<uint64_t> denList, roomsWhereDogsAreClearingArea;
};

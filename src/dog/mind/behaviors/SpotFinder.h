#pragma once
#include <optional>

#include "engine/scene/Object.h"
#include "home/dens/DenExpansion.h"

class DogAI;
class RoomBase;

/// What kind of place a dog is looking for.
struct SpotWish {
  enum class Kind { Quiet, Busy, Isolated };  // by how many dogs are about; isolated is sheltered by walls and things
  enum class Dens { Never, Allowed, Required };
  Kind kind;
  Dens dens;
  ExpansionType chamber = ExpansionType::NONE;  // the part of a den that it likes best
};

struct Spot {
  Vector3 position;
  Ref<RoomBase> room;   // none in a den
  bool isHere = false;  // the dog stays where it is
};

/// Draws a place among the rooms and dens that a dog can get to: the better and nearer, the likelier.
class SpotFinder {
 public:
  SpotFinder(DogAI& ai, const SpotWish& wish);

  /// Nothing when the home has no such place. When it has, but none can be walked to, the dog stays where it is.
  std::optional<Spot> Find();

 private:
  struct Area {
    Ref<RoomBase> room;
    std::optional<uint64_t> den;
  };
  /// Both answer false when the dog is in the right place already.
  bool AddRooms();
  bool AddDens();
  void AddArea(const Area& area, float score, std::optional<uint64_t> roomUID);
  std::optional<Vector3> FindInRoom(RoomBase& room) const;
  std::optional<Vector3> FindInDen(uint64_t denUID) const;
  std::optional<Vector3> ReachableGroundAt(Vector3 point) const;

  DogAI& ai;
  SpotWish wish;
  Vector3 here;
  std::optional<uint64_t> ownRoom;
  std::vector<Area> areas;
  std::vector<float> weights;
};

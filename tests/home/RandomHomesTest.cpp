#include <gmock/gmock.h>

#include "core/space/NavmeshHelper.h"
#include "engine/navigation/Navigation.h"
#include "home/BuiltHome.h"
#include "home/pipes/Pipe.h"
#include "persistence/records/WorldRecords.h"

/// A home that somebody without a plan builds, uses and rebuilds.
struct RandomHome : BuiltHome {
  explicit RandomHome(int seed) : random(uint64_t(seed)) {
    home->allowedPens = 9;
    for (int i = 0; i < 4; ++i)
      AddRoom(std::array{"Snug", "Parlor", "Hall"}[random.Whole(0, 3)], i % 2 * 10 - 8, i / 2 * 7 - 5);
    for (int deed = 0; deed < 14; ++deed) {
      const int kind = random.Whole(0, 8);
      if (kind < 4) AddAnyPipe();
      else if (kind < 6) LiftAnyRoom(kind == 4);
      else if (kind == 6 && !construction->GetAllPipes().empty())
        construction->DestroyPipe(construction->GetAllPipes()[0].UID, false);
      else if (kind == 7 && deed > 8 && construction->GetNumberOfCreatedRooms() > 2)
        construction->ConfirmDestroyRoom(Room(AnyRoom()).object);
      Wait(0.04f);
    }
  }

  uint64_t AnyRoom() {
    return construction->GetRoomUIDForIndex(random.Whole(0, construction->GetNumberOfCreatedRooms()));
  }
  PipeEnd AnyConnector() {
    const std::vector<PipeEnd> all = ConnectorsOf(AnyRoom());
    return all[random.Whole(0, int(all.size()))];
  }

  void AddAnyPipe() {
    const PipeEnd start = AnyConnector(), wanted = AnyConnector();
    if (start == wanted || !construction->CanPlacePipeNode(start, true)) return;
    const std::optional<PipeEnd> forced = construction->GetForcedNode(start);
    if (!forced && !construction->CanPlacePipeNode(wanted, false)) return;
    const auto made = construction->BuildPipe(start, forced.value_or(wanted));
    const bool dogsComeFromTheOtherEnd = made && start.wall == UP;
    if (dogsComeFromTheOtherEnd) construction->GetObjectForUID(*made)->Get<Pipe>()->ReverseDirection();
  }

  void LiftAnyRoom(bool isPutBack) {
    RoomBase& room = Room(AnyRoom());
    construction->LiftRoom(room.object, room.object->Position() + Vector3{0, 500, 0});
    if (isPutBack) {
      Wait(0.04f);
      return construction->ReturnLiftedRoom();
    }
    const GridCell size = room.GetFootprint().dimensions;
    for (;;) {
      const Vector3 place = ConstructionGrid::GetRoomPosForCoords({random.Whole(-8, 8), random.Whole(-5, 5)}, size);
      const GridCell corner = ConstructionGrid::GetStartingCoordsForRoom(place, room.GetBBC()->GetBoxSize());
      if (construction->Grid().CanPlaceRoom({corner, size})) return construction->PlaceLiftedRoom(place);
    }
  }

  Random random;
};

/// From which room dogs get to which, and the connectors that are closed.
static auto WaysThrough(BuiltHome& home) {
  Global<NavmeshHelper>()->RebuildImmediate();
  Navigation& ground = home.world.Get<Navigation>();
  const auto MiddleOf = [&](uint64_t room) { return *ground.NearestPoint(home.FloorOf(room), 2); };
  const std::vector<uint64_t> rooms = home.construction->GetAllRoomIDsExplicitRef();
  std::vector<std::pair<uint64_t, uint64_t>> ways;
  std::vector<PipeEnd> closed;
  for (const uint64_t from : rooms) {
    for (const uint64_t to : rooms)
      if (ground.IsPath(MiddleOf(from), MiddleOf(to), 0.5f)) ways.push_back({from, to});
    for (const PipeEnd& end : home.ConnectorsOf(from))
      if (home.Room(from).GetWallForDirection(end.wall)->CanExpand(end.label)) closed.push_back(end);
  }
  return std::pair(ways, closed);
}

TEST(RandomHomes, OfferTheSameWaysAfterLoading) {
  Log::isPrinted = false;
  for (int seed = 0; seed < 60; ++seed) {
    SaveableDogHome saved;
    const auto before = [&] {
      RandomHome built(seed);
      saved = built.home->GetSavedDogHome();
      return WaysThrough(built);
    }();
    BuiltHome loaded;
    loaded.home->LoadDogHome(&saved);
    loaded.Wait(0.1f);
    EXPECT_TRUE(WaysThrough(loaded) == before) << "home " << seed;
  }
  Log::isPrinted = true;
}

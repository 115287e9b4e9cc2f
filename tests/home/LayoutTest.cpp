#include <gmock/gmock.h>

#include <fstream>

#include "core/space/NavmeshHelper.h"
#include "core/util/Layers.h"
#include "engine/navigation/Navigation.h"
#include "engine/physics/Physics.h"
#include "home/BuiltHome.h"
#include "home/construction/PipePathfinder.h"
#include "home/construction/RoomPathfinder.h"
#include "home/pipes/Pipe.h"
#include "home/pipes/PipePiece.h"
#include "persistence/records/BinaryRecords.h"
#include "persistence/records/SaveFile.h"
#include "player/inventory/RoomCustomizationObject.h"
#include "player/placement/ObjectPlacementManager.h"

using testing::ElementsAre;
using Grid = ConstructionGrid;

struct Layout : testing::Test, BuiltHome {
  Layout() {
    Log::isPrinted = false;
    Log::Clear();
  }
  ~Layout() override { Log::isPrinted = true; }

  const CreatedPipe& PipeAt(size_t index) const { return construction->GetAllPipes().at(index); }

  /// From mouth to mouth a large box finds the bore free, and all around it are walls.
  void ExpectSound(const CreatedPipe& pipe) {
    const auto body = pipe.pipeRef->Get<Pipe>();
    ASSERT_EQ(construction->GetRoomUIDForPosition(body->createdSegments.front()->entranceCenter->Position()),
              pipe.start.roomID);
    ASSERT_EQ(construction->GetRoomUIDForPosition(body->createdSegments.back()->entranceCenter->Position()),
              pipe.end.roomID);
    std::vector<GridCell> way = pipe.pipePath;
    way.insert(way.begin(), way.front() - OutwardStep(pipe.start.wall));
    way.push_back(way.back() - OutwardStep(pipe.end.wall));
    Physics& physics = world.Get<Physics>();
    const Seen stage{MaskOf(Layers::stageLayer)};
    for (size_t i = 1; i + 1 < way.size(); ++i) {
      const Vector3 middle = Grid::MiddleOf(way[i]);
      ASSERT_FALSE(construction->GetRoomUIDForPosition(middle)) << "it cuts a room";
      for (const WallDirection side : {LEFT, RIGHT, UP, DOWN, FRONT, BACK}) {
        const GridCell step = OutwardStep(side);
        const bool leadsOn = way[i] + step == way[i - 1] || way[i] + step == way[i + 1];
        const auto hit = physics.NearestToBall(middle, 1, step.ToVector() * (leadsOn ? 10.5f : 4), stage);
        ASSERT_EQ(hit.has_value(), !leadsOn) << "cell " << i << " towards " << NameOf(side);
      }
    }
  }
};

TEST(ConstructionGrid, TurnsPlacesIntoCellsAndKeepsRoomsInside) {
  const GridCell cell{-3, 2, 1};
  EXPECT_EQ(Grid::GetCoordsForPos(Grid::GetPosForCoords(cell)), cell);
  EXPECT_EQ(Grid::GetCoordsForPos(Grid::GetPosForCoords(cell) - Vector3{0.01f, 0, 0}), (GridCell{-4, 2, 1}));
  const Grid grid;
  for (const auto& [corner, fits] :
       {std::pair{GridCell{0, 0, -1}, true}, {{-1, 0, -1}, false}, {{19, 12, -1}, true}, {{20, 12, -1}, false}})
    EXPECT_EQ(grid.CanPlaceRoom({corner, {5, 4, 9}}), fits) << corner.x;
}

TEST_F(Layout, RoutesStayFlatWhereTheyCanAndGoSidewaysFirst) {
  Grid grid;
  grid.MarkGridForRoom({{3, 0, 0}, {1, 8, 1}}, 0);
  const auto flat = PipePathfinder::GetPipePath(grid, {2, 0, 0}, {4, 0, 0}, false);
  EXPECT_EQ(flat.size(), 19u) << "over the top, though behind it would be shorter";
  EXPECT_THAT(PipePathfinder::GetPipePath(grid, {0, 0, 0}, {1, 1, 0}, false),
              ElementsAre(GridCell{0, 0, 0}, GridCell{1, 0, 0}, GridCell{1, 1, 0}));
  grid.MarkGridForRoom({{3, 0, 0}, {1, 16, 1}}, 0);
  EXPECT_EQ(PipePathfinder::GetPipePath(grid, {2, 0, 0}, {4, 0, 0}, false).size(), 5u);
  grid.MarkGridForRoom({{3, 0, 0}, {1, 16, 4}}, 0);
  EXPECT_TRUE(PipePathfinder::GetPipePath(grid, {2, 0, 0}, {4, 0, 0}, false).empty());
  EXPECT_TRUE(Log::Has("No complete path found."));
}

TEST_F(Layout, PipesOfRandomHomesAreSound) {
  Random random(5);
  int pipes = 0, deepOnes = 0;
  const auto FreePlace = [&](GridCell dimensions, Vector3 half) -> std::optional<Vector3> {
    const Vector3 place = Grid::GetRoomPosForCoords({random.Whole(-8, 8), random.Whole(-5, 5)}, dimensions);
    if (construction->Grid().CanPlaceRoom({Grid::GetStartingCoordsForRoom(place, half), dimensions})) return place;
    return std::nullopt;
  };
  const auto AnyRoom = [&] { return construction->GetRoomUIDForIndex(random.Whole(0, 6)); };
  const auto AnyConnector = [&] {
    const std::vector<PipeEnd> all = ConnectorsOf(AnyRoom());
    return all[random.Whole(0, int(all.size()))];
  };
  world.FindComponent<NavmeshHelper>()->Remove();  // the time would go into the ground
  for (int i = 0; i < 6; ++i) AddRoom(std::array{"Snug", "Parlor", "Hall"}[i % 3], i % 3 * 7 - 7, i / 3 * 6 - 3);

  // Each move makes another layout, in which the pipes of that room and those under it find new ways.
  for (int layout = 0; layout < 2000; ++layout) {
    RoomBase& room = Room(AnyRoom());
    const GridCell dimensions = room.GetFootprint().dimensions;
    construction->LiftRoom(room.object, {0, 500, 0});
    std::optional<Vector3> place;
    while (!place) place = FreePlace(dimensions, room.GetBBC()->GetBoxSize());
    construction->PlaceLiftedRoom(*place);
    Wait(0.02f);

    const PipeEnd start = AnyConnector(), end = AnyConnector();
    if (construction->GetAllPipes().size() > 3) construction->DestroyPipe(PipeAt(0).UID, false);
    if (construction->CanPlacePipeNode(start, true)) {
      if (const auto forced = construction->GetForcedNode(start)) construction->BuildPipe(start, *forced);
      else if (end != start && construction->CanPlacePipeNode(end, false)) construction->BuildPipe(start, end);
    }
    for (const CreatedPipe& pipe : construction->GetAllPipes()) {
      ASSERT_NO_FATAL_FAILURE(ExpectSound(pipe)) << "layout " << layout;
      ++pipes;
      deepOnes += std::ranges::any_of(pipe.pipePath, &GridCell::z);
    }
  }
  EXPECT_GT(pipes, 3000);
  EXPECT_GT(deepOnes, 100);
}

TEST_F(Layout, StraightRunsAreMadeOfLongPieces) {
  construction->BuildPipe({AddRoom("Snug", -7, 0), RIGHT}, {AddRoom("Snug", 0, 0), LEFT});
  std::vector<std::string> names;
  for (const auto& piece : PipeAt(0).pipeRef->Get<Pipe>()->createdSegments) names.push_back(piece->object->name);
  EXPECT_THAT(names, ElementsAre("Entrance", "Long", "Straight", "Entrance"));
}

TEST_F(Layout, RoomsThatAbutAreJoinedStraight) {
  const uint64_t left = AddRoom("Snug", 0, 0), right = AddRoom("Snug", 4, 0);
  AddRoom("Snug", -4, 1);
  EXPECT_EQ(construction->GetForcedNode({left, RIGHT}), (PipeEnd{right, LEFT}));
  EXPECT_FALSE(construction->CanPlacePipeNode({left, RIGHT}, false)) << "no other pipe can end there";
  EXPECT_FALSE(construction->CanPlacePipeNode({left, LEFT}, true)) << "it faces a blank wall";
  construction->BuildPipe({left, RIGHT}, {right, LEFT});
  EXPECT_EQ(PipeAt(0).pipePath.size(), 2u);
  ExpectSound(PipeAt(0));
}

TEST_F(Layout, CeilingsLeadOneWay) {
  const uint64_t a = AddRoom("Parlor", -7, 0), b = AddRoom("Parlor", 0, 0), c = AddRoom("Parlor", 7, 0);
  construction->BuildPipe({a, RIGHT}, {b, LEFT});
  construction->BuildPipe({c, UP}, {b, RIGHT});
  EXPECT_THAT(RoomPathfinder::RoomBFS(a, c, *construction), ElementsAre(a, b, c));
  EXPECT_FALSE(construction->AreRoomsConnected(c, b));
  EXPECT_EQ(RoomPathfinder::EstimatePathDistance(b, a, *construction), 2);
  EXPECT_EQ(RoomPathfinder::EstimatePathDistance({}, a, *construction), -1);
}

TEST_F(Layout, PipesGiveWayToRoomsAndKeepTheirIds) {
  const uint64_t a = AddRoom("Snug", -7, 0), b = AddRoom("Snug", 5, 0);
  const uint64_t pipeID = *construction->BuildPipe({a, RIGHT}, {b, LEFT});
  const CreatedPipe before = PipeAt(0);

  construction->LiftRoom(Room(a).object, {0, 500, 0});
  EXPECT_TRUE(Room(b).GetWallForDirection(LEFT)->CanExpand(ConnectorLabel::CENTER)) << "nobody falls out meanwhile";
  construction->ReturnLiftedRoom();
  Wait(0.1f);
  EXPECT_EQ(PipeAt(0).pipeRef, before.pipeRef) << "a cancelled drag changes nothing";
  ExpectSound(PipeAt(0));

  const uint64_t between = AddRoom("Snug", -1, 0);
  Wait(0.02f);
  EXPECT_EQ(PipeAt(0).UID, pipeID);
  EXPECT_GT(PipeAt(0).pipePath.size(), before.pipePath.size());
  ExpectSound(PipeAt(0));

  MoveRoom(between, PlaceOf("Snug", 1, 1));  // right before a mouth
  EXPECT_TRUE(construction->GetAllPipes().empty());
  EXPECT_TRUE(construction->CanPlacePipeNode({a, RIGHT}, true));
}

// --- saved games

static SaveableDogHome SavedHomeOfThree() {
  BuiltHome built;
  const uint64_t gone = built.AddRoom("Snug", 0, -6);
  const uint64_t a = built.AddRoom("Hall", -6, 0), b = built.AddRoom("Parlor", 7, 2);
  const uint64_t c = built.AddRoom("Snug", 0, 0);
  built.construction->BuildPipe({a, WallDirection::RIGHT}, {b, WallDirection::UP});
  built.construction->BuildPipe({c, WallDirection::RIGHT}, {b, WallDirection::LEFT});
  built.construction->DestroyRoom(built.Room(gone).object);
  built.MoveRoom(c, built.PlaceOf("Snug", 0, -4));  // the first pipe keeps its detour
  const auto Entry = [](const std::string& path) {
    return Global<InventoryManager>()->GetCustomizationObjectForPath("RoomCustomization/" + path);
  };
  built.Room(b).ApplyCarpet(Entry("Carpet/MossCarpet"));
  built.Room(b).UpdateNumberOfDensToBuild(7);
  ObjectPlacementManager::PlaceObjectManually(built.Room(b), *Entry("Decoration/Armchair"), {3, 4}, 90, false);
  built.home->UnlockAdditionalPens(3);
  built.construction->FocusRoom(built.Room(b).object, false);
  return built.home->GetSavedDogHome();
}

TEST(SavedLayout, ComesBackAsItWas) {
  const SaveableDogHome saved = SavedHomeOfThree();
  ASSERT_EQ(saved.rooms.at(1).placedObjects.size(), 1u);
  EXPECT_EQ(saved.rooms[1].numberOfDensToBuild, 4);
  BuiltHome loaded;
  const std::optional<SaveableDogHome> read = FromBinary<SaveableDogHome>(ToBinary(saved));
  loaded.home->LoadDogHome(&*read);
  const int groundsBuilt = loaded.world.Get<Navigation>().BuildCount();
  loaded.Wait(6);
  EXPECT_EQ(ToJson(loaded.home->GetSavedDogHome()), ToJson(saved));
  EXPECT_EQ(groundsBuilt, 3) << "once for each room";
  EXPECT_EQ(loaded.AddRoom("Snug", 8, -5), 6u);
}

TEST(SavedLayout, AFurnishedRoomIsTheSameCellForCell) {
  const auto LookAt = [](RoomBase& room) {
    std::vector<Vector3> places;
    for (const auto* list : {&room.placedObjects, &room.placedPlants, &room.placedPuddles})
      for (const RoomBase::Info& info : *list) places.push_back(info->objectRef->Position());
    return std::tuple(room.groundPlacementGrid, room.plantGrid, room.puddleGrid, places,
                      Resources::PathOf(room.GetCurrentCarpet()), Resources::PathOf(room.GetCurrentWallpaper()));
  };
  SaveableDogHome saved;
  const auto before = [&] {
    using Placer = ObjectPlacementManager;
    BuiltHome built;
    RoomBase& room = built.Room(built.AddRoom("Hall", 0, 0));
    Random random(3);
    for (const RoomCustomizationObject* entry : Global<InventoryManager>()->AllCustomizationObjects()) {
      using enum CustomizationType;
      const Cell floor = Placer::GetGridProperties(room).count,
                 cell{random.Whole(0, floor.x), random.Whole(0, floor.y)};
      const int rotation = random.Whole(0, 4) * 90;
      const float scale = float(random.Whole(2, 6)) / 4;
      const CustomizationType type = entry->objectType;
      if (type == CARPET) room.ApplyCarpet(entry);
      if (type == WALLPAPER) room.ApplyWallpaper(entry);
      if (type == PLANT) Placer::PlacePlant(room, *entry, GetMiddlePlantGridSquare(cell), nullptr, true);
      if ((type == DECORATION || type == WALL) && Placer::CanObjectBePlacedOnGrid(room, *entry, cell, rotation, scale))
        Placer::PlaceObjectManually(room, *entry, cell, rotation, false, scale);
    }
    EXPECT_GT(room.placedObjects.size(), 15u);
    saved = built.home->GetSavedDogHome();
    return LookAt(room);
  }();
  BuiltHome loaded;
  const std::optional<SaveableDogHome> read = FromBinary<SaveableDogHome>(ToBinary(saved));
  loaded.home->LoadDogHome(&*read);
  EXPECT_TRUE(LookAt(loaded.Room(0)) == before);
}

TEST(SavedLayout, APipeOfOneCellComesBack) {
  const SaveableDogHome saved = [] {
    BuiltHome built;  // their margins overlap, so both connectors have the same cell
    built.construction->BuildPipe({built.AddRoom("Snug", 0, 0), WallDirection::RIGHT},
                                  {built.AddRoom("Snug", 3, 0), WallDirection::LEFT});
    return built.home->GetSavedDogHome();
  }();
  ASSERT_EQ(saved.pipes.at(0).pipePath.size(), 1u);
  BuiltHome loaded;
  loaded.home->LoadDogHome(&saved);
  EXPECT_EQ(loaded.construction->GetAllPipes().size(), 1u);
}

TEST(SavedLayout, KeepsWhatItCannotBuild) {
  Log::isPrinted = false;
  SaveableDogHome saved = SavedHomeOfThree();
  saved.rooms[0].resourceString = "../BuildObjects/Pens/Hall";
  saved.IDCounter = 0;
  BuiltHome loaded;
  loaded.home->LoadDogHome(&saved);
  Log::isPrinted = true;
  EXPECT_EQ(loaded.construction->GetNumberOfCreatedRooms(), 2);
  EXPECT_EQ(loaded.construction->GetAllPipes().size(), 1u);
  EXPECT_TRUE(Log::Has("The saved room 1 cannot be built."));
  const SaveableDogHome again = loaded.home->GetSavedDogHome();
  EXPECT_EQ(ToJson(again.rooms.back()), ToJson(saved.rooms[0]));
  EXPECT_EQ(ToJson(again.pipes.back()), ToJson(saved.pipes[0]));
  EXPECT_EQ(again.IDCounter, 6u);
}

TEST_F(Layout, ANewGameBeginsWithWhatTheRecipeSays) {
  std::ifstream recipe("art/home/StartingLayout.json");
  EXPECT_TRUE(ToBinary(FromJson<SaveFile>(std::string(std::istreambuf_iterator(recipe), {}))) ==
              Resources::ReadFile("home/StartingLayout.dat"))
      << "run tool_MakeStartingLayout";
  home->LoadDogHome(nullptr);
  EXPECT_EQ(Room(0).GetFootprint().dimensions, (GridCell{5, 4, 3}));
  EXPECT_EQ(Room(0).GetNumberOfDensToBuild(), 1);
  EXPECT_FALSE(construction->CanPlaceMoreRooms());
}

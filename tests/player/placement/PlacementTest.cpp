/*
 * Covers the way from grid arithmetic to furniture standing in a room. The first tests need only a
 * floor box or a bare grid. The later ones use a room in a small home, place things through the
 * placement manager and read back the room's grid and lists. Editing goes through placement mode,
 * which must be left again before the room is compared.
 */
#include "SmallHome.h"
#include "core/space/NavmeshHelper.h"
#include "persistence/records/WorldRecords.h"
#include "player/inventory/RoomCustomizationObject.h"
#include "player/placement/Isolation.h"
#include "player/placement/ObjectPlacementManager.h"
#include "player/placement/PlacementGhost.h"
#include "player/placement/PlacementMode.h"

namespace {

using Placer = ObjectPlacementManager;
using testing::ElementsAre;

// Half sizes: the floor is 21 by 10.5, which gives 20 by 9 placement cells.
const Box smallFloor{{}, {10.5f, 5, 5.25f}};

TEST(FloorGrids, CountTheirCellsAndFindThemAgain) {
  EXPECT_EQ(GridProperties(smallFloor, 0).count, (Cell{20, 9}));
  EXPECT_EQ(GridProperties(smallFloor, 0, GridKind::Plants).count, (Cell{77, 35}));
  for (const GridKind kind : {GridKind::Placement, GridKind::Plants, GridKind::Puddles}) {
    // Lies away from the origin, so a grid that forgot its room's centre would fail.
    const GridProperties grid({{131.25f, 0, -5.25f}, smallFloor.half}, 0, kind);
    FloorGrid<int>(grid.count).EachCell([&](Cell cell) {
      ASSERT_EQ(grid.GetGridCellForPosition(grid.GetPositionForGridCell(cell)), cell);
    });
    // Positions outside go to the nearest edge cell. Numbers this large do not fit an int, so they
    // have to be limited before they are converted.
    EXPECT_EQ(grid.GetGridCellForPosition({1e30f, 0, -1e30f}), (Cell{grid.count.x - 1, 0}));
  }
}

TEST(FloorGrids, SlackAndOffsetTurnWithTheThing) {
  const RoomCustomizationObject thing{.footprint = {2, 1, 0.6f}, .centerOffset = {0.1f, 0.5f, 0.05f}};
  const GridProperties grid(smallFloor, 0);
  const Vector3 corner = grid.GetPositionForGridCell({3, 4});
  // Offsets from the position of cell {3, 4}. Unturned, the thing covers two cells in x, so its
  // middle is at 0.5, less the centre offset 0.1 gives 0.4. In z it fills 0.6 of one cell; the
  // slack of 0.2 on one side less 0.05 gives 0.15. Slack and offset turn together: at 180 degrees
  // z is -0.2 + 0.05 = -0.15.
  const struct {
    int rotation;
    float x, z;
  } cases[] = {{0, 0.4f, 0.15f}, {90, 0.15f, 0.6f}, {180, 0.6f, -0.15f}, {270, -0.15f, 0.4f}};
  for (const auto& [rotation, x, z] : cases) {
    const Vector3 pivot = grid.GetPlacementPositionForGridCell({3, 4}, thing, rotation);
    EXPECT_LT((pivot - Vector3{corner.x + x, 0, corner.z + z}).Length(), 1e-5f) << rotation;
  }
  EXPECT_THAT(GetFootprintGridSquares({3, 4}, thing, 90), ElementsAre(Cell{3, 4}, Cell{3, 5}));
  // Cells are rounded up after scaling: 1.2 x 2 = 2.4 takes 3 and 0.8 x 2 = 1.6 takes 2.
  EXPECT_EQ(GetGridSizeForFootprintBounds({1.2f, 1, 0.8f}, 0, 2), (Cell{3, 2}));
}

TEST(FloorGrids, OnlyNooksWithSomeRoomAreSheltered) {
  FloorGrid<int> floor({21, 21});
  // Takes the cells left and right of {10, 10}, which leaves it open on two of four sides.
  floor[{9, 10}] = floor[{11, 10}] = 1;
  EXPECT_EQ(GetIsolationScoreForGridCell({10, 10}, floor), 0.5f);
  const FloorGrid<float> scores = CalculateIsolationCells(floor);
  // The score of the single cell is 0.5, but the map of the whole floor sets it to 0. The extra
  // brackets keep the macro from splitting at the comma.
  EXPECT_EQ((scores[{10, 10}]), 0) << "a gap of one cell";
  // In the corner the edges of the floor shelter a cell as furniture does.
  EXPECT_EQ((scores[{0, 0}]), 0.5f);
}

// Offers one empty room and a few catalogue entries. Entry follows the pointer it finds, so a path
// must exist.
struct Placement : SmallHome {
  const RoomCustomizationObject& Entry(const std::string& path) {
    return *inventory->GetCustomizationObjectForPath("RoomCustomization/" + path);
  }
  // Adds up the grid's values, in which a taken cell is 1 and a free one 0.
  int TakenCells() {
    int taken = 0;
    room.groundPlacementGrid.EachCell([&](Cell cell) { taken += room.groundPlacementGrid[cell]; });
    return taken;
  }

  RoomBase& room = *AddRoom(0, {{}, {9.5f, 5, 4.25f}})->Get<RoomBase>();
  const RoomCustomizationObject &stool = Entry("Decoration/Stool"), &table = Entry("Decoration/Table"),
                                &daisy = Entry("Plants/Daisy"), &puddle = Entry("Puddles/SmallPuddle");
};

TEST_F(Placement, FurnitureClearsOneRowMoreThanItCovers) {
  for (const Cell cell : {Cell{16, 8}, Cell{18, 8}}) Placer::PlacePlant(room, daisy, cell);
  for (const Cell cell : {Cell{4, 4}, Cell{5, 4}}) Placer::PlacePuddle(room, puddle, cell);
  // Covers columns 2 and 3. Of each pair set out above, the nearer plant or puddle goes and the
  // farther one stays, which marks where the clearing ends.
  Placer::PlaceObjectManually(room, stool, {2, 2}, 0, false);  // 2 x 2
  ASSERT_EQ(room.placedPlants.size(), 1);
  EXPECT_EQ(room.placedPlants[0]->gridPos, (Cell{18, 8}));
  ASSERT_EQ(room.placedPuddles.size(), 1);
  EXPECT_EQ(room.placedPuddles[0]->gridPos, (Cell{5, 4}));
  // Plant cells are finer, 77 to 20 columns, so column 9 lies at about 2.3, under the stool.
  EXPECT_FALSE(Placer::CanPlacePlant(room, daisy, {9, 9}));
  EXPECT_FALSE(Placer::CanPlacePuddle(room, puddle, {5, 4}));
}

TEST_F(Placement, SeedsOnTheLastColumnReplaceEachOther) {
  // The middle of the last placement cell must give the last plant cell, {76, 34} on a grid of 77
  // by 35, and not one beyond it.
  for (int i = 0; i < 3; ++i) Placer::PlacePlant(room, daisy, GetMiddlePlantGridSquare({19, 8}), nullptr, true);
  ASSERT_EQ(room.placedPlants.size(), 1);
  EXPECT_EQ(room.placedPlants[0]->gridPos, (Cell{76, 34}));
}

TEST_F(Placement, RefusesWhatIsTakenReservedOrLargerThanTheRoom) {
  Placer::PlaceObjectManually(room, stool, {0, 0}, 0, false);
  EXPECT_FALSE(Placer::ReserveSpaceForObject(7, room, stool, {1, 1}, 0));
  // Starts right beside the stool, which ends at column 1. The next try is for another dog and
  // overlaps columns 3 and 1 of this reservation.
  EXPECT_TRUE(Placer::ReserveSpaceForObject(7, room, stool, {2, 0}, 0));
  EXPECT_FALSE(Placer::ReserveSpaceForObject(8, room, stool, {3, 1}, 0));
  EXPECT_TRUE(Placer::CanObjectBePlacedOnGrid(room, stool, {3, 1}, 0, 1)) << "the player goes before dogs";
  // The rug at twice its size leaves the grid from either cell; the negative row must be refused
  // before it is used as an index.
  for (const Cell cell : {Cell{5, 0}, Cell{5, -3}})
    EXPECT_FALSE(Placer::CanObjectBePlacedOnGrid(room, Entry("Decoration/Rug"), cell, 0, 2));
}

TEST_F(Placement, ALiftedThingGoesBackAsItWasAndFreesOnlyItsOwnCells) {
  const Placer::Info moved = Placer::PlaceObjectManually(room, table, {2, 2}, 90, false, 0.75f);
  // Counted while the table stands alone, so that the last part knows how many cells are its own.
  const int ownCells = TakenCells();
  Placer::PlaceObjectManually(room, stool, {4, 2}, 0, false);
  // A copy, since the room's own grid changes while the table is lifted.
  const FloorGrid<int> before = room.groundPlacementGrid;
  const Pose pose = moved->objectRef->WorldPose();
  const auto id = moved->objectID;
  // Lifts the table, turns it and enlarges it until Scale gives false at the limit. Nothing is
  // confirmed, so leaving the mode must undo it all.
  const auto LiftAndChange = [&] {
    PlacementMode::Enter(room, false);
    PlacementMode::Current()->SelectObject(moved);
    const Ref<PlacementGhost> ghost = world.FindComponent<PlacementGhost>();
    ghost->Turn(true);
    while (ghost->Scale(true)) EXPECT_LE(ghost->currentScaleValue, 2);
  };

  LiftAndChange();
  Placer::OnExitPlacementMode();
  EXPECT_EQ(room.groundPlacementGrid, before);
  EXPECT_EQ(moved->objectID, id);
  EXPECT_EQ(moved->objectRef->Position(), pose.position);
  EXPECT_EQ(moved->objectRef->Scale(), pose.scale);

  const int all = TakenCells();
  LiftAndChange();
  // Must free the cells the table had before it was lifted, not those of the turned and enlarged
  // ghost, and leave the stool's alone.
  PlacementMode::Current()->DestroyObject(moved);
  Placer::OnExitPlacementMode();
  EXPECT_EQ(TakenCells(), all - ownCells);
  EXPECT_EQ(room.placedObjects.size(), 1);
}

TEST_F(Placement, DogsWalkRoundFurnitureWhileItStands) {
  const Ref<Object> dog = AddDog(1000, {-7, -4.4f, 0});
  // Gives how far the path strays from the straight line z = 0. The frame lets the walkable ground
  // follow the last change. Without a path the result is -1, which fails both checks below.
  const auto Detour = [&] {
    Frame();
    float widest = -1;
    for (const PathPosition& corner : Global<NavmeshHelper>()->GetPath(dog, {7, -5, 0}))
      widest = std::max(widest, std::abs(corner.position.z));
    return widest;
  };
  const Placer::Info inTheWay = Placer::PlaceObjectManually(room, table, {9, 3}, 90, false);
  EXPECT_GT(Detour(), 1.5f);
  Placer::RemoveObjectManually(inTheWay, room);
  EXPECT_NEAR(Detour(), 0, 0.3f);
}

TEST_F(Placement, BadRecordsAreMendedOrSkipped) {
  const std::string path = "RoomCustomization/Decoration/Stool";
  // Starts the counter below the loaded IDs, so the last check shows that loading moves it past
  // them. Otherwise the next thing placed could share an ID.
  Placer::placedObjectIDCounter = 0;
  room.LoadSavedPlacedObjects({
      {.UID = 40, .rotationValue = -100, .scaleValue = NAN, .gridPos = {900, -4}, .resourceString = path},
      {.UID = 41, .gridPos = {901, -4}, .resourceString = path},  // would end up in the first one
      {.UID = 42, .resourceString = "../Items/Toys/Ball"},
      {.UID = 43, .resourceString = "RoomCustomization/Carpet/Planks"},
      {.UID = 44, .scaleValue = 9, .resourceString = path},
      {.UID = 40, .scaleValue = 0, .gridPos = {3, 3}, .resourceString = path},
  });
  const auto saved = room.GetSaveablePlacedObjects();
  ASSERT_EQ(saved.size(), 2);
  // -100 is the same as 260, and the nearest quarter turn is 270.
  EXPECT_EQ(saved[0].rotationValue, 270);
  // Column 900 is pulled back to 18, the last at which a stool two cells wide fits into 20, and
  // row -4 to 0.
  EXPECT_EQ(saved[0].gridPos, (SerializableVector2Int{18, 0}));
  EXPECT_EQ(saved[1].scaleValue, 1);
  // Two of the records carry the UID 40, yet what is kept must have different ones.
  EXPECT_NE(saved[0].UID, saved[1].UID);
  EXPECT_GT(Placer::GetNewPlaceableID(false, false), std::max(saved[0].UID, saved[1].UID));
}

}  // namespace

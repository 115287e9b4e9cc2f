/*
 * Grows ground cover, crops, trees and ivy in a room and checks them over played time. The fixture
 * places things through the placement manager, and Play runs the world in steps of a twentieth of
 * a second. Placed things are saved and loaded through records of the room or the plot, loose ones
 * through the registry's tagged objects. Trees are compared by the boxes of their colliders, taken
 * as their shape.
 */
#include "SmallHome.h"
#include "gut_garden/garden/Growable.h"
#include "gut_garden/garden/GrowableObject.h"
#include "gut_garden/garden/Ivy.h"
#include "gut_garden/garden/plots/GardenPlot.h"
#include "gut_garden/garden/plots/Mulch.h"
#include "gut_garden/garden/trees/DynamicTree.h"
#include "gut_garden/garden/trees/LeafSpawner.h"
#include "gut_garden/garden/trees/TreeController.h"
#include "player/inventory/RoomCustomizationObject.h"
#include "player/placement/ObjectPlacementManager.h"

namespace {

using Placer = ObjectPlacementManager;

struct Garden : SmallHome {
  const RoomCustomizationObject& Entry(const std::string& path) {
    return *inventory->GetCustomizationObjectForPath("RoomCustomization/" + path);
  }
  Ref<Object> Place(const std::string& path, Cell cell, const SaveablePlacedObject* record = nullptr) {
    return Placer::PlaceObjectManually(room, Entry(path), cell, 0, false, 1, record)->objectRef;
  }
  Ref<Object> Sow(const std::string& kind, Cell cell) {
    return Placer::PlacePlant(room, Entry("Plants/" + kind), cell)->objectRef;
  }
  void Play(float seconds) {
    for (int i = 0; i < int(seconds * 20); ++i) world.Tick(0.05f);
  }
  size_t Count(TagsEnum kind) { return registry->GetAllObjectsForTag(kind).size(); }
  /// As a saved game would.
  void ReloadLooseThings() {
    const SaveableTaggedObjects saved = registry->GetSavedTaggedObjects();
    for (const Ref<Object>& thing : registry->GetAllObjectsForTag(TagsEnum::ALL)) thing->Remove();
    // Runs between removal and loading so that the old things are gone when the saved ones appear.
    // References to the old objects are of no use afterwards; tests have to look things up again.
    Frame();
    registry->LoadTaggedObjects(&saved);
  }
  /// All that shows and all that can be touched, as seen from its foot.
  static std::vector<Box> ShapeOf(Object& tree) {
    std::vector<Box> boxes;
    for (const Ref<Collider>& collider : tree.GetAllBelow<Collider>()) boxes.push_back(collider->Bounds());
    // Taken relative to the tree's position, so trees in different places can be compared.
    for (Box& box : boxes) box.centre -= tree.Position();
    // The order makes boxes pair up by index and puts the highest last, which the check of a
    // tree's height relies on.
    std::ranges::sort(boxes, {}, [](const Box& box) { return box.centre.y; });
    return boxes;
  }
  static float Difference(const std::vector<Box>& a, const std::vector<Box>& b) {
    float most = a.size() == b.size() ? 0 : INFINITY;
    for (size_t i = 0; i < std::min(a.size(), b.size()); ++i)
      most = std::max({most, (a[i].centre - b[i].centre).Length(), (a[i].half - b[i].half).Length()});
    return most;
  }

  RoomBase& room = *AddRoom(0, {{0, 9, 0}, {14.5f, 9, 9.25f}})->Get<RoomBase>();
};

TEST_F(Garden, GroundCoverBloomsAndSpreadsWithoutFillingTheRoom) {
  const Ref<Object> television = Place("Misc/Television", {0, 0});
  const Ref<Growable> first = Sow("Daisy", {20, 30})->Get<Growable>();
  for (const int x : {40, 60, 80}) Sow("Daisy", {x, 30});
  Play(45);
  EXPECT_EQ(first->CurrentStage(), 0);
  Play(30);
  EXPECT_EQ(first->CurrentStage(), 1);
  Play(1500);
  // Four were sown, so more than six means at least three new ones.
  EXPECT_GT(room.placedPlants.size(), 6);
  EXPECT_LT(room.placedPlants.size(), 150);
  EXPECT_TRUE(television) << "it has the same id as the first plant";

  RoomBase::Records records = room.GetSaveablePlacedPlants();
  records.resize(2);
  // The first number holds the grow stage; 3 is past the last one, so this plant must start at 0
  // while the other keeps its stage 2.
  records[1].intList[0] = 3;
  while (!room.placedPlants.empty()) Placer::RemovePlantManually(room.placedPlants.back(), room);
  room.LoadSavedPlacedPlants(records);
  EXPECT_EQ(room.placedPlants[0]->objectRef->Get<Growable>()->CurrentStage(), 2);
  EXPECT_EQ(room.placedPlants[1]->objectRef->Get<Growable>()->CurrentStage(), 0) << "there is no such stage";
  Play(170);
  EXPECT_EQ(room.placedPlants.size(), 2) << "its attempts are used up";
}

TEST_F(Garden, GroundCoverLiesFlatUnderADogAndRisesAgain) {
  const Ref<Object> plant = Sow("Clover", {40, 30}), model = plant->FindBelow("Model");
  Play(1);
  const Ref<Object> dog = AddDog(1000, plant->Position() + Vector3{1, 0.5f, 0});
  Play(4);
  EXPECT_NEAR(model->Scale().y, 0.25f, 0.01f);
  dog->SetPosition({8, 0.5f, 4});
  // The plant stays flat for a while: 0.8 seconds after the dog has left it has not risen, and by
  // 1.8 seconds it stands again.
  Play(0.8f);
  EXPECT_NEAR(model->Scale().y, 0.25f, 0.01f);
  Play(1);
  EXPECT_NEAR(model->Scale().y, 1, 0.01f);
}

TEST_F(Garden, ACropHangsUntilItIsPulledOffOrEatenAndGrowsAgain) {
  GardenPlot& plot = *Place("Misc/GardenPlot", {10, 8})->Get<GardenPlot>();
  plot.PlantNewGrowable(inventory->GetGrowableForPath("Items/GrowableObject/Food/CarrotCrop"), nullptr);
  Play(1);
  for (int stage = 0; stage < 4; ++stage) {
    EXPECT_EQ(plot.GetCurrentGrowStage(), stage);
    // A stage takes about 6.25 seconds, and the checks come at 1, 7.25, 13.5 and 19.75 seconds,
    // each one second into its stage.
    Play(6.25f);
  }
  Play(30);
  const Ref<Object> carrot = plot.GetHangingCrop();
  ASSERT_TRUE(carrot);
  EXPECT_EQ(Count(TagsEnum::FOOD), 1);
  // Fast enough to tear the crop from the plot, which must then let go of it.
  carrot->Get<Body>()->SetVelocity({0, 0, -40});
  Play(1);
  EXPECT_FALSE(plot.GetHangingCrop());
  Play(26);
  ASSERT_TRUE(plot.GetHangingCrop());
  // The plot must notice that its crop has ceased to exist and begin again; 7 seconds later it is
  // in its second stage.
  plot.GetHangingCrop()->Remove();
  Play(7);
  EXPECT_EQ(plot.GetCurrentGrowStage(), 1);

  for (const GrowableObject* crop : inventory->GetAllGrowables()) {
    const Mulch mulch{.effects = {MulchEffect::ONE_POINT_FIVE_SPEED, MulchEffect::DOUBLE_SPEED}};
    plot.PlantNewGrowable(crop, &mulch);
    Play(50);
    EXPECT_TRUE(plot.GetHangingCrop());
  }
}

TEST_F(Garden, APlotOfAnySizeHoldsItsCropUnderAnyGravity) {
  for (const auto& [scale, gravity] :
       {std::pair(0.5f, 1.f), {1.5f, 1.f}, {2.f, 1.f}, {1.f, -5.f}, {2.f, -5.f}, {2.f, -1.f}}) {
    room.AddGravMod(0, gravity);
    const auto placed = Placer::PlaceObjectManually(room, Entry("Misc/GardenPlot"), {10, 6}, 0, false, scale);
    GardenPlot& plot = *placed->objectRef->Get<GardenPlot>();
    plot.PlantNewGrowable(inventory->GetAllGrowables()[0], nullptr);
    Play(40);
    EXPECT_TRUE(plot.GetHangingCrop()) << scale << " under " << gravity;
    // The next plot goes to the same cell, so this one has to leave it first.
    Placer::RemoveObjectManually(placed, room);
  }
}

TEST_F(Garden, ACropIsRecordedAndGoesOnInAnotherPlot) {
  const auto Transplant = [&](const GardenPlot& from, GardenPlot& to) {
    SaveablePlacedObject record;
    from.SaveObject(record);
    from.object->Remove();
    to.LoadObject(record);
    Play(1);
  };
  const auto AddPlot = [&](int x) { return Place("Misc/GardenPlot", {x, 8})->Get<GardenPlot>(); };
  const Ref<GardenPlot> first = AddPlot(4), second = AddPlot(12), third = AddPlot(20);
  int planted = 0, grown = 0;
  first->SetFoodPlantedCallback([&] { ++planted; });
  second->SetFoodGrownCallback([&] { ++grown; });
  Play(0.1f);
  first->PlantNewGrowable(inventory->GetGrowableForPath("Items/GrowableObject/Food/CarrotCrop"), nullptr);
  Play(14);
  Transplant(*first, *second);
  // 14 seconds in the first plot and 1 in the second make 15, which is 2.4 stages of 6.25: the
  // growth carries over with the record.
  EXPECT_EQ(second->GetCurrentGrowStage(), 2);
  Play(14);
  const Ref<Object> carrot = second->GetHangingCrop();
  ASSERT_TRUE(carrot);
  Transplant(*second, *third);
  // The very same object changes plots, so it must outlive the plot that it hung from.
  EXPECT_EQ(third->GetHangingCrop(), carrot);
  carrot->Remove();
  Play(7);
  EXPECT_EQ(third->GetCurrentGrowStage(), 1) << "the same kind grows again";
  EXPECT_EQ(planted, 1);
  EXPECT_EQ(grown, 1);
}

TEST_F(Garden, ATreeLoadsInItsPoseAndGrowsOnToAShapeOfItsOwn) {
  const auto Grow = [](Object& tree, int seconds) {
    for (int i = 0; i < seconds; ++i) tree.Get<DynamicTree>()->Grow(5);
  };
  const Ref<Object> tree = Place("Gardening/Oak", {3, 8});
  Grow(*tree, 600);
  const std::vector<Box> halfGrown = ShapeOf(*tree);
  SaveablePlacedObject record = room.GetSaveablePlacedObjects()[0];
  const Ref<Object> loaded = Place("Gardening/Oak", {12, 8}, &record);
  EXPECT_LT(Difference(ShapeOf(*loaded), halfGrown), 1e-3f);

  const Ref<Object> other = Place("Gardening/Oak", {21, 8});
  Grow(*other, 1200);
  // Both reach 1200 steps, 600 before the save and 600 after, so the record must carry all that
  // decides later growth.
  for (const Ref<Object>& oak : {tree, loaded}) Grow(*oak, 600);
  EXPECT_TRUE(tree->Get<DynamicTree>()->IsDoneGrowing());
  EXPECT_LT(Difference(ShapeOf(*loaded), ShapeOf(*tree)), 1e-3f);
  // An oak grown apart for the same 1200 steps must look different, so growth does not follow one
  // fixed shape.
  EXPECT_GT(Difference(ShapeOf(*other), ShapeOf(*tree)), 0.3f);
  EXPECT_GT(ShapeOf(*tree).back().centre.y, halfGrown.back().centre.y + 1);

  record = room.GetSaveablePlacedObjects()[0];
  EXPECT_LT(Difference(ShapeOf(*Place("Gardening/Oak", {3, 2}, &record)), ShapeOf(*tree)), 1e-3f) << "fully grown";
  // A trunk record short of one position must not break the load, nor pass for a full-grown tree.
  record.treeRef->currentTrunkPositions.pop_back();
  EXPECT_FALSE(Place("Gardening/Oak", {12, 2}, &record)->Get<DynamicTree>()->IsDoneGrowing()) << "a bone is missing";
}

TEST_F(Garden, LeavesThatAreBumpedTenTimesAreGone) {
  const Ref<Object> tree = Place("Gardening/MopPalm", {12, 8});
  for (int i = 0; i < 1210; ++i) tree->Get<DynamicTree>()->Grow(5);
  const Ref<Object> crown = tree->FindBelow("Top")->GetBelow<LeafSpawner>()->object;
  for (int bump = 0; bump < 10; ++bump) {
    // The leaves must last through nine bumps and be gone after the tenth.
    ASSERT_TRUE(crown->GetBelow<Collider>()) << bump;
    // The ball drops on the crown from above and is taken away after 0.6 seconds, before the next
    // one falls.
    const Ref<Object> thrown = Spawn(ball, crown->Position() + Vector3{0, 2.5f, 0});
    Play(0.6f);
    thrown->Remove();
  }
  EXPECT_FALSE(crown->GetBelow<Collider>());
}

TEST_F(Garden, APipBecomesATreeBesideItsNeighbourBearsApplesAndIsBittenToPieces) {
  // The block spans x from 1.5 to 3.5 and the pip drops at x = 0, so the tree has it close on one
  // side.
  const Box neighbour{{2.5f, 5, 0}, {1, 5, 3}};
  AddBlock(neighbour.centre, neighbour.half, Layers::defaultLayer);
  Spawn("Items/Toys/ApplePip", {0, 1, 0});
  Play(100);
  ReloadLooseThings();
  const Ref<TreeController> tree = world.FindComponent<TreeController>();
  EXPECT_EQ(tree->GetPlantStage(), PlantStage::SPROUT);
  Play(800);
  EXPECT_EQ(Count(TagsEnum::TOY), 0);
  EXPECT_EQ(Held("Items/Toys/ApplePip"), 0);
  ASSERT_GE(tree->Branches().size(), 2);
  for (const Ref<Collider>& part : tree->object->GetAllBelow<Collider>())
    EXPECT_FALSE(Physics::DoesMeet(*part, neighbour));

  const auto Fallen = [&] {
    return std::ranges::count_if(registry->GetAllObjectsForTag(TagsEnum::FOOD),
                                 [](const Ref<Object>& fruit) { return fruit->Position().y < 1.5f; });
  };
  EXPECT_EQ(tree->FruitCount(), Count(TagsEnum::FOOD));
  EXPECT_GE(tree->FruitCount(), 2);
  EXPECT_EQ(Fallen(), 0);
  for (int bite = 0; bite < 24; ++bite) tree->OnAttackedByDog();
  Play(3);
  EXPECT_GT(Fallen(), 0);

  // Counted first, as the tree is gone afterwards: one piece for each branch and one more.
  const size_t pieces = tree->Branches().size() + 1;
  // The 24 bites before shook fruit down but left the tree standing; these two bring it down.
  for (int bite = 0; bite < 2; ++bite) tree->OnAttackedByDog();
  Play(5);
  EXPECT_FALSE(tree);
  EXPECT_EQ(Count(TagsEnum::TOY), pieces);
  // The pieces are toys in the registry but stay out of the save, where only apples are left.
  for (const SaveableTaggedObject& record : registry->GetSavedTaggedObjects().objects)
    EXPECT_EQ(record.itemPath, apple);
}

TEST_F(Garden, IvyCreepsUntilItIsBlockedAndNoFurtherAfterALoad) {
  Spawn("Items/Toys/IvyCutting", {0, 1, 0});
  Play(40);
  const size_t pieces = world.FindComponents<Ivy>().size();
  EXPECT_GT(pieces, 7);
  EXPECT_LT(pieces, 60);
  ReloadLooseThings();
  // Loaded ivy no longer creeps, so 20 more seconds add no piece.
  Play(20);
  EXPECT_EQ(Count(TagsEnum::PLANT), pieces);
  EXPECT_EQ(Held("Items/Toys/IvyCutting"), 0);
}

}  // namespace

#include "SmallHome.h"
#include "breeding/cocoon/Cocoon.h"
#include "breeding/eggs/DogEgg.h"
#include "dog/actions/digestion/Eatable.h"
#include "presentation/motion/Inchworm.h"

struct Saving : SmallHome {
  /// What comes back after all free objects have gone.
  std::vector<Ref<Object>> Reload() {
    const SaveableTaggedObjects saved = registry->GetSavedTaggedObjects();
    for (const Ref<Object>& obj : registry->GetAllObjectsForTag(TagsEnum::ALL)) {
      obj->Get<::RegisterTaggedObject>()->SetSafeDestroy(false);
      obj->Remove();
    }
    Frame();
    registry->LoadTaggedObjects(&saved);
    registry->LoadCocoons(&saved);
    Frame();
    return registry->GetAllObjectsForTag(TagsEnum::ALL);
  }
};

TEST_F(Saving, ObjectsComeBackAsTheyWere) {
  world.Get<Physics>().gravity = {};
  const Ref<Object> food = Spawn(apple, {1, 2, 3}), egg = Spawn(ball, {6, 0, 0});
  food->name = "Bitten";
  food->SetLocalScale({2, 2, 2});
  food->Get<Eatable>()->Load({1});
  food->Get<Body>()->SetVelocity({0, 0, 0.5f});
  const auto laid = egg->Add<DogEgg>();
  laid->content.fertilized = true;
  laid->content.associatedGene.dogGene = "0110";
  AddDog(1500, {20, 0, 0});
  const uint64_t id = registry->GetUIDForObject(food);
  Frame();
  const SaveableTaggedObjects saved = registry->GetSavedTaggedObjects();
  ASSERT_EQ(saved.objects.size(), 2) << "without the dog";
  ASSERT_TRUE(saved.objects[1].egg) << "what is in an egg is not lost";
  EXPECT_EQ(saved.objects[1].egg->associatedGene.dogGene, "0110");

  const std::vector<Ref<Object>> back = Reload();
  ASSERT_EQ(back.size(), 2);
  EXPECT_EQ(registry->GetObjectForUID(id), back[0]);
  EXPECT_EQ(back[0]->name, "Bitten");
  EXPECT_NEAR((back[0]->Position() - Vector3{1, 2, 3}).Length(), 0, 0.05f);
  EXPECT_EQ(back[0]->LocalPose().scale, (Vector3{2, 2, 2}));
  EXPECT_EQ(back[0]->Get<Eatable>()->GetBitesLeft(), 1);
  EXPECT_NEAR(back[0]->Get<Body>()->Velocity().z, 0.5f, 0.05f);
}

TEST_F(Saving, AlternativesAndTweensAreSavedAtRest) {
  const Ref<Object> remains = Spawn(ball, {1, 2, 3}), growing = Spawn(apple, {5, 0, 0}), loot = Spawn(ball, {9, 0, 0});
  remains->Get<::RegisterTaggedObject>()->saveAsAlternativeItem = inventory->GetItemForPath(apple);
  remains->SetRotation(Quaternion::About({0, 1, 0}, 90));
  loot->Get<::RegisterTaggedObject>()->canSaveLoad = false;
  world.Get<Physics>().gravity = {};
  const auto inchworm = world.Make("Inchworm")->Add<Inchworm>();
  inchworm->RequestEaseToScale(growing, {2, 2, 2}, 1);
  Frame();

  const auto objects = registry->GetSavedTaggedObjects().objects;
  ASSERT_EQ(objects.size(), 2);
  EXPECT_LT(growing->Scale().x, 1.5f);
  EXPECT_EQ(objects[0].scenePiece->transform.localScale, (Vector3{2, 2, 2})) << "as large as it is going to be";
  EXPECT_NEAR(objects[0].scenePiece->transform.position.x, 5, 1e-3f);
  EXPECT_EQ(objects[1].itemPath, apple);
  EXPECT_EQ(objects[1].savedName, "Red_Apple");
  EXPECT_EQ(objects[1].scenePiece->transform.rotation, Quaternion());
  EXPECT_EQ(objects[1].scenePiece->transform.localScale, (Vector3{1, 1, 1}));
}

TEST_F(Saving, ImpossibleNumbersCostNoMoreThanTheirOwnThing) {
  using Piece = SerializableScenePiece;
  static constexpr float huge = 1e30f;
  const std::function<void(Piece&)> damages[] = {
      [](Piece& piece) {
        piece.transform.localScale = Vector3{huge, huge, huge};
      },
      [](Piece& piece) {
        piece.transform.localScale = Vector3{1, 1e4f, 1};
      },
      [](Piece& piece) { piece.transform.localScale = Vector3{}; },
      [](Piece& piece) { piece.transform.localScale.x *= -1; },
      [](Piece& piece) { piece.transform.rotation.y = piece.rigidbody->rotation.y = huge; },
      [](Piece& piece) {
        piece.transform.position = piece.rigidbody->position = Vector3{huge, -huge, 0};
      },
      [](Piece& piece) {
        piece.rigidbody->velocity = piece.rigidbody->angularVelocity = Vector3{huge, huge, huge};
      }};
  AddRoom(50, {{0, 10, 0}, {20, 10, 10}});
  const Ref<Object> bystander = Spawn(apple, {3, 1, 0});
  for (const auto& damage : damages) {
    const Ref<Object> thing = Spawn(ball, {0, 3, 0});
    const Vector3 size = thing->Scale();
    SaveableTaggedObject record = *registry->GetSaveableTaggedObjectForObject(thing, true);
    DogRegistration::SafeDestroy(thing);
    damage(*record.scenePiece);
    const Ref<Object> back = registry->LoadTaggedObject(record, true, true);
    const int held = Held(ball);
    for (int frame = 0; frame < 120; ++frame) Frame();
    SCOPED_TRACE(&damage - damages);
    EXPECT_TRUE(back ? back->Scale() == size && back->Position().IsFinite() : Held(ball) > held);
    ASSERT_LT((bystander->Position() - Vector3{3, 0, 0}).Length(), 2);
    DogRegistration::SafeDestroy(back);
  }
  SaveableTaggedObject endless = *registry->GetSaveableTaggedObjectForObject(bystander, true);
  const int bites = std::exchange(endless.eatable->bitesLeft, INT_MAX);
  DogRegistration::SafeDestroy(bystander);
  EXPECT_EQ(registry->LoadTaggedObject(endless, true, true)->Get<Eatable>()->GetBitesLeft(), bites);
}

TEST_F(Saving, RecordsNameOnlyWhatIsInTheCatalogue) {
  for (const char* path : {"Items/Toys/Gone", "objects/Ball", "../../secret"}) {
    EXPECT_FALSE(registry->LoadTaggedObject({{.objID = 2000, .itemPath = path}}, true, true));
    EXPECT_TRUE(Log::Has("No valid matching Inventory Item found for: " + std::string(path)));
  }
  SaveableTaggedObject buried{{.itemPath = ball, .savedName = "Old ball"}};
  buried.objectScale = Vector3{3, 3, 3};
  const Ref<Object> back = registry->LoadTaggedObject(buried, true, false);
  EXPECT_EQ(back->LocalPose().scale, (Vector3{3, 3, 3}));
  EXPECT_EQ(back->name, "Old ball");
}

TEST_F(Saving, DogsOfLostCocoonsGoToStorage) {
  Spawn("Items/Special/Cocoon", {})->Get<Cocoon>()->associatedDogID = 1700;
  Frame();
  SaveableTaggedObjects saved = registry->GetSavedTaggedObjects();
  EXPECT_TRUE(saved.objects.empty());
  ASSERT_EQ(saved.cocoons.size(), 1);
  for (uint64_t id : {1700, 1701}) dogs->roster.AddOwnedDog({.dogID = id, .inWorld = true, .inCocoon = true});
  registry->LoadCocoons(&saved);
  EXPECT_TRUE(dogs->GetSaveableDogFromID(1700)->inWorld);
  EXPECT_FALSE(dogs->GetSaveableDogFromID(1701)->inWorld);
  EXPECT_TRUE(Log::Has("Dog: 1701 was saved as being inside of a cocoon but no associated cocoon was found."));

  // Nobody is inside and outside.
  dogs->roster.AddOwnedDog({.dogID = 1702, .inWorld = true});
  saved.cocoons[0].cocoon->associatedDogID = 1702;
  registry->LoadCocoons(&saved);
  EXPECT_FALSE(dogs->GetCocoonFromID(1702));
}

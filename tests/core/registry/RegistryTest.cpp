/*
 * Checks how objects get their ids, how they are found by slot, id or tag, and what comes back to
 * the inventory when they are removed. Ids below 1000 are temporary and are used again, those from
 * 1000 on are lasting and counted upwards. Registration and removal are completed in the course of
 * a frame, so Frame is called before such results are read.
 */
#include "SmallHome.h"
#include "breeding/eggs/DogEgg.h"
#include "core/objects/ObjectID.h"
#include "dog/actions/digestion/Eatable.h"
#include "dog/body/developer/PlainDog.h"
#include "dog/registry/memorials/DogCore.h"
#include "persistence/clock/GlobalClock.h"
#include "persistence/records/SaveFile.h"

using testing::ElementsAre;
using testing::IsEmpty;

TEST_F(SmallHome, SlotsAreFoundByKind) {
  EXPECT_EQ(Global<DogHome>(GlobalObject::DOG_HOME)->object->name, "DogHome");
  // The slot holds a DogHome, so asking it for another type gives null and not a wrong cast.
  EXPECT_FALSE(Global<GlobalClock>(GlobalObject::DOG_HOME));
  // With true as the second argument an empty slot is not logged; the same call without it is.
  EXPECT_FALSE(registry->GetGlobalObject(GlobalObject::ARENA, true));
  EXPECT_TRUE(Log::lines.empty());
  EXPECT_FALSE(registry->GetGlobalObject(GlobalObject::ARENA));
  EXPECT_TRUE(Log::Has("No registered object for type: ARENA"));
}

TEST_F(SmallHome, IdsAreGivenOnce) {
  const auto Make = [&](bool isTemporary) {
    const Ref<Object> obj = world.Make("Thing");
    registry->AssignID(obj, nullptr, isTemporary);
    return obj;
  };
  const Ref<Object> first = Make(true), second = Make(true), lasting = Make(false);
  EXPECT_EQ(registry->GetUIDForObject(first), 0);
  EXPECT_EQ(registry->GetUIDForObject(second), 1);
  EXPECT_EQ(registry->GetUIDForObject(lasting), 1000);
  EXPECT_EQ(registry->GetObjectForUID(0), first) << "0 is an id like any other";
  lasting->Get<ObjectID>()->SetUID(5);
  EXPECT_TRUE(Log::Has("Object: Thing already has a UID. Cannot assign it a second time."));
  EXPECT_EQ(registry->GetUIDForObject(lasting), 1000);

  first->RemoveNow();
  Frame();
  EXPECT_FALSE(registry->GetObjectForUID(0));
  // Ids 2 to 999 come out first and then the freed 0. After that the pool is empty, so even a
  // temporary object gets 1001 from the lasting count.
  for (uint64_t id = 2; id < 1000; ++id) EXPECT_EQ(registry->GetUIDForObject(Make(true)), id);
  EXPECT_EQ(registry->GetUIDForObject(Make(true)), 0) << "it went to the end of the queue";
  EXPECT_EQ(registry->GetUIDForObject(Make(true)), 1001) << "none is left";
  EXPECT_TRUE(ObjectRegistration::IsIDTemporary(999));
  EXPECT_FALSE(ObjectRegistration::IsIDTemporary(1000));
  // The lower 32 bits of this id are 0, so cut to 32 bits it would pass for a temporary one.
  EXPECT_FALSE(ObjectRegistration::IsIDTemporary(uint64_t(7) << 32)) << "all 64 bits count";
}

TEST_F(SmallHome, StoredIdsNeverMeetNewOnes) {
  PlayerData data;
  // Loads a saved counter and writes it back, which shows where counting would go on: at 1000 or
  // later, and past the id of a stored dog.
  const auto NextAfter = [&](uint64_t saved) {
    data.IDCounter = saved;
    registry->LoadIDCounter(&data);
    registry->SaveIDCounter(data);
    return data.IDCounter;
  };
  EXPECT_EQ(NextAfter(5), 1000);
  EXPECT_EQ(NextAfter(123456), 123456);
  data.dogs = SaveableDogs{{SaveableDog{.dogID = 200000}}};
  EXPECT_EQ(NextAfter(5), 200001) << "a dog in storage has an id too";

  const auto WithId = [&](uint64_t id) {
    const Ref<Object> obj = world.Make("Thing");
    obj->Add<ObjectID>()->SetUID(id);
    return obj;
  };
  // The twin's id is taken, so it gets 300001, the count having moved past 300000. An id with all
  // bits set leaves no number after it, so it is replaced as well, by 300002.
  const Ref<Object> known = WithId(300000), twin = WithId(300000), damaged = WithId(~uint64_t(0));
  EXPECT_EQ(registry->GetObjectForUID(300000), known);
  EXPECT_EQ(registry->GetUIDForObject(twin), 300001);
  EXPECT_EQ(registry->GetUIDForObject(damaged), 300002);
}

TEST_F(SmallHome, ObjectsAreListedByKind) {
  const Ref<Object> toy = Spawn(ball, {}), food = Spawn(apple, {5, 0, 0});
  const auto Placed = [&](uint64_t id) {
    const Ref<Object> fan = world.Make("Fan");
    fan->Add<PlacedObjectID>()->SetUID(id);
    const auto registration = fan->Add<::RegisterTaggedObject>();
    registration->objectType = TagsEnum::FAN;
    registration->placeableObject = true;
    registration->ManualRegister(true);
    return fan;
  };
  // Both fans claim id 7: the later one keeps it and the earlier one is removed.
  const Ref<Object> old = Placed(7), fan = Placed(7);
  EXPECT_THAT(registry->GetAllObjectsForTag(TagsEnum::TOY), IsEmpty()) << "not before the end of the frame";
  Frame();
  EXPECT_THAT(registry->GetAllObjectsForTag(TagsEnum::TOY), ElementsAre(toy));
  EXPECT_THAT(registry->GetAllObjectsForTag(TagsEnum::ALL), ElementsAre(food, toy, fan)) << "free ones first";
  EXPECT_TRUE(Log::Has("Attempting to double-register UID: 7"));
  EXPECT_FALSE(old);
  EXPECT_TRUE(toy->Get<BoundingBoxComponent>());

  // There must be an object for each tag in the list, which an empty list fulfils. ALL serves for
  // listing, but counts as a tag without objects.
  EXPECT_TRUE(registry->DoObjectsExistForTags({TagsEnum::TOY, TagsEnum::FAN}));
  EXPECT_TRUE(registry->DoObjectsExistForTags({}));
  EXPECT_FALSE(registry->DoObjectsExistForTags({TagsEnum::TOY, TagsEnum::DOG}));
  EXPECT_FALSE(registry->DoObjectsExistForTag(TagsEnum::ALL));
  toy->Get<::RegisterTaggedObject>()->Unregister();
  EXPECT_FALSE(registry->DoObjectsExistForTag(TagsEnum::TOY));

  const Ref<Object> wild = world.Make("Thing");
  wild->Add<::RegisterTaggedObject>()->ManualRegister(true);
  EXPECT_TRUE(Log::Has("Invalid tag type ALL for object registration."));
}

/// An object can end in four ways, and only one of them gives it back to the player.
TEST_F(SmallHome, RemovedObjectsReturnToTheInventory) {
  const Ref<Object> lost = Spawn(ball, {}), used = Spawn(ball, {3, 0, 0}), poop = Spawn(ball, {6, 0, 0});
  poop->tag = Tags::POOP;
  const Ref<Object> core = world.Make("Core");
  core->Add<DogCore>()->dog.dogName = "Rex";
  core->Add<::RegisterTaggedObject>()->objectType = TagsEnum::DOG_CORE;
  Frame();
  // Marked as used up, this ball does not come back. The poop does not either, so of the three
  // balls just `lost` is counted.
  used->Get<::RegisterTaggedObject>()->SetSafeDestroy(false);
  for (const Ref<Object>& obj : {lost, used, poop, core}) obj->Remove();
  Frame();
  EXPECT_EQ(Held(ball), 1);
  ASSERT_EQ(inventory->playerInventory.GetNumberOfHeldDogCores(), 1);
  EXPECT_EQ(inventory->playerInventory.GetFirstSavedDogCore()->dogName, "Rex");

  const Ref<Object> left = Spawn(ball, {});
  left->Get<::RegisterTaggedObject>()->spawnOnDestroy = inventory->GetItemForPath(apple);
  Frame();
  // The flag stays set through the Frame as well, so that the whole removal falls into the
  // transition.
  transition->isTransitioning = true;
  left->Remove();
  Frame();
  transition->isTransitioning = false;
  EXPECT_EQ(Held(ball), 1) << "the scene is being left";

  const Ref<Object> eaten = Spawn(ball, {0, 9, 0});
  eaten->Get<::RegisterTaggedObject>()->spawnOnDestroy = inventory->GetItemForPath(apple);
  eaten->Get<::RegisterTaggedObject>()->SetSafeDestroy(false);
  Frame();
  eaten->Remove();
  Frame();
  EXPECT_TRUE(world.Find("Red_Apple")) << "a replacement comes all the same";

  // The inventory has to survive the change of scene to be counted afterwards. With the transition
  // object gone there is no isTransitioning flag to ask, and still the ball must not be returned.
  inventory->object->KeepAcrossScenes();
  transition->object->Remove();  // it may go first
  Spawn(ball, {0, 20, 0});
  world.LoadScene("first");
  for (int i = 0; i < 5; ++i) Frame();
  EXPECT_EQ(Held(ball), 1) << "leaving a scene returns nothing, whoever goes first";
  EXPECT_EQ(Held(apple), 0);
}

TEST_F(SmallHome, QuittingReturnsNothing) {
  Spawn(ball, {});
  Frame();
  struct Accountant : Component {
    int* count = nullptr;
    Ref<InventoryManager> inventory;
    // The count is taken during the removal itself and written to a local that outlives the
    // component. That local starts at -1, which tells a count of 0 from no count at all.
    void Removed() override { *count = int(inventory->playerInventory.GetHeldItems().size()); }
  };
  int held = -1;
  const auto accountant = world.Make("Last")->Add<Accountant>();
  accountant->count = &held;
  accountant->inventory = inventory;
  world.Quit();
  EXPECT_EQ(held, 0);
}

TEST(Tags, NamesGoBothWays) {
  EXPECT_EQ(Tags::GetTagsEnumFromTag("Pipe"), TagsEnum::PIPE);
  EXPECT_EQ(Tags::GetTagFromTagsEnum(TagsEnum::FOOD_DISPENSOR), "FoodDispensor");
  EXPECT_EQ(Tags::GetTagFromTagsEnum(TagsEnum::SLEEPABLE), "");
  EXPECT_TRUE(Log::Has("No appropriate Tag found for SLEEPABLE"));
  // A name without a value of its own becomes ALL, while a value without a tag gives an empty
  // string and a log line.
  EXPECT_EQ(Tags::GetTagsEnumFromTag("cat"), TagsEnum::ALL);
}

TEST_F(SmallHome, TheLegsOfADeadDogAreFood) {
  const Ref<Object> dog = MakeDogBody(world, {}, {});
  std::vector<Ref<Object>> parts;
  const InventoryItem legItem{.itemBlueprint = Template("Dogs/Leg")};
  dog->Get<LegController>()->OnDie({.item = &legItem}, parts);
  // The tick lets the new parts register, so that they can be listed under FOOD.
  world.Tick(0.02f);
  ASSERT_EQ(parts.size(), 4u);
  EXPECT_EQ(parts[0]->tag, Tags::FOOD);
  EXPECT_TRUE(parts[0]->Get<Eatable>());
  EXPECT_EQ(registry->GetAllObjectsForTag(TagsEnum::FOOD).size(), 4u);
}

TEST_F(SmallHome, AnIdCanChangeHandsWithinAFrame) {
  const Ref<Object> first = Spawn(ball, {});
  Frame();
  const uint64_t id = registry->GetUIDForObject(first);
  const Template recipe = inventory->GetItemForPath(ball)->itemBlueprint;
  first->Remove();
  // The tag list forgets the object right at Remove. Its id is taken over before the frame ends,
  // so finishing the first object's removal must not delete the entry of the second.
  EXPECT_FALSE(registry->DoObjectsExistForTag(TagsEnum::TOY));
  const Ref<Object> second = world.Make(recipe);
  second->Add<ObjectID>()->SetUID(id);
  Frame();
  EXPECT_EQ(registry->GetObjectForUID(id), second);
  EXPECT_THAT(registry->GetAllObjectsForTag(TagsEnum::TOY), testing::ElementsAre(second));
}

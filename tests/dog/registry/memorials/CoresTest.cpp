#include "dog/registry/HomeForDogs.h"
#include "dog/registry/codes/GenomeText.h"
#include "dog/registry/memorials/DogCore.h"
#include "dog/registry/memorials/DogMemorial.h"
#include "dog/registry/memorials/DogMemorialGUIController.h"
#include "dog/registry/portraits/DogStage.h"
#include "engine/canvas/PointerEvent.h"
#include "home/dens/Hole.h"
#include "persistence/records/WorldRecords.h"
#include "progression/tutorial/TutorialController.h"

using Cores = HomeForDogs;

TEST_F(Cores, ATrunkLeavesOneCoreAsGoodAsTheDogsAgeAndDeath) {
  const std::tuple<DogAge, DeathReason, CoreQuality> cases[] = {
      {DogAge::YOUNG_ADULT, DeathReason::OLD_AGE, CoreQuality::LOW},
      {DogAge::ADULT, DeathReason::HUNGER, CoreQuality::STANDARD},
      {DogAge::ADULT, DeathReason::OLD_AGE, CoreQuality::HIGH}};
  for (const auto& [age, reason, quality] : cases) {
    Invite({.pos = {0, 1, 0}, .customDogAge = age})->Get<DoggyBrain>()->Die(reason);
    Wait(0.5f);
    EXPECT_TRUE(dogs->roster.OwnedDogIDs().empty());
    world.Find("Dog Body")->Remove();
    Frame();
    const std::vector<Ref<Object>> cores = registry->GetAllObjectsForTag(TagsEnum::DOG_CORE);
    ASSERT_EQ(cores.size(), 1);
    EXPECT_EQ(cores[0]->Get<DogCore>()->GetCoreQuality(), quality);
    DogRegistration::SafeDestroy(cores[0]);
    Frame();
  }
}

TEST_F(Cores, ATrunkThatLeavesTheWorldComesBackAsOneCore) {
  Invite({.pos = {0, 1, 0}})->Get<DoggyBrain>()->Die(DeathReason::OLD_AGE);
  Wait(0.5f);
  world.Find("Dog Body")->SetPosition({0, -300, 0});
  Wait(0.5f);
  EXPECT_EQ(inventory->playerInventory.GetNumberOfHeldDogCores(), 1);
  EXPECT_FALSE(world.FindComponent<DogCore>());
}

TEST_F(Cores, NoDogDiesDuringTheTutorial) {
  DoggyBrain& brain = *Invite()->Get<DoggyBrain>();
  TutorialController::SetCurrentState(TutorialState::FEED_DOG_PROMPT);
  brain.PrepareToDie(DeathReason::HUNGER);
  TutorialController::SetCurrentState(TutorialState::FINISHED);
  EXPECT_FALSE(brain.DoesDogRequireDeath());
  brain.PrepareToDie(DeathReason::HUNGER);
  EXPECT_TRUE(brain.DoesDogRequireDeath());
}

TEST_F(Cores, ABuriedTrunkIsDugUpAsItsOneCore) {
  Invite({.pos = {0, 1, 0}, .dogProfile = SaveableDogProfile{"Rex"}})->Get<DoggyBrain>()->Die(DeathReason::HUNGER);
  Wait(0.5f);
  Hole& hole = *world.Make(Template("things/Machines/Hole"), Vector3{8, 0, 0})->Get<Hole>();
  hole.BuryObject(world.Find("Dog Body"));
  Wait(0.5f);
  EXPECT_FALSE(world.FindComponent<DogCore>());
  hole.DigUp();
  Wait(0.5f);
  const auto cores = world.FindComponents<DogCore>();
  ASSERT_EQ(cores.size(), 1);
  EXPECT_EQ(cores[0]->dog.dogName, "Rex");
  EXPECT_EQ(inventory->playerInventory.GetNumberOfHeldDogCores(), 0);
}

TEST_F(Cores, ACoreOutsideOfEveryRoomMakesNoMemorial) {
  const Ref<Object> core = Spawn("Items/Special/DogCore", {30, 10, 0});
  Frame();
  core->Get<DogCore>()->Memorialize();
  EXPECT_TRUE(core);
  EXPECT_TRUE(world.Find("WorldMessage"));
  EXPECT_FALSE(world.FindComponent<DogMemorial>());
}

TEST_F(Cores, AnOldMemorialRecordIsUnpackedAndFilledUp) {
  const SaveableDogGene plain = dogs->GetSaveableDogFromDog(Invite())->dogGene;
  SaveablePlacedObject record{.geneA = plain, .intList = {int(DogAge::TEEN)}, .stringList = {"Rex", "Good."}};
  PackGenes(*record.geneA);
  DogMemorial& memorial = *world.Make("Stone")->Add<DogMemorial>();
  memorial.Load(record);
  EXPECT_EQ(memorial.dog.dogGene.dogGene, plain.dogGene);
  EXPECT_EQ(memorial.dog.dogGene.domRecGene, plain.domRecGene);
  EXPECT_EQ(memorial.dog.dogDeathReason, DeathReason::NONE);
  EXPECT_TRUE(memorial.dog.dogPersonality);
  EXPECT_EQ(memorial.zoomOrtho, DogMemorial::usualZoomOrtho);

  // No number of a damaged one hides the dog.
  record.intList = {1000, 77, -5};
  record.floatList = {2, 1e20f, -1e30f, 3e38f, 1};
  memorial.Load(record);
  EXPECT_EQ(memorial.dog.dogAge, DogAge::NONE);
  EXPECT_EQ(memorial.dog.dogDeathReason, DeathReason::NONE);
  EXPECT_EQ(memorial.dog.labelType, DogLabelType::NONE);
  EXPECT_TRUE(memorial.dogRot.Angles().IsFinite());
}

TEST_F(Cores, AMemorialKeepsTheViewInWhichItsWindowIsLeft) {
  DogMemorial& memorial = *world.Make("Stone")->Add<DogMemorial>();
  memorial.dog = {.dogName = "Rex", .dogGene = dogs->GetSaveableDogFromDog(Invite())->dogGene};
  const auto Visit = [&](Vector2 drag) {
    const auto window = world.Make(Template("screens/dogs/Memorial"))->Get<DogMemorialGUIController>();
    window->SetInfo(Ref(&memorial));
    WaitForDogs();
    window->object->GetBelow<DogStage>()->Dragged({.moved = drag});
    window->CloseGUI();
    Frame();
    return memorial.dogRot.Angles();
  };
  const Vector3 before = Visit({}), after = Visit({100, 50});
  EXPECT_NEAR(before.z, 345, 0.01f);
  EXPECT_LT(after.y, before.y - 20);
  EXPECT_LT(after.z, before.z - 10);
  EXPECT_LT((Visit({}) - after).Length(), 0.01f);
}

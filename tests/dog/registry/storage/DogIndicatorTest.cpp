#include "dog/registry/HomeForDogs.h"
#include "dog/registry/labels/DogIndicatorController.h"
#include "engine/text/TextLabel.h"
#include "progression/goals/GoalsController.h"

struct DogIndicator : HomeForDogs {
  /// All that can be read over the dog.
  std::string Shown() {
    std::string texts;
    for (const Ref<TextLabel>& label : world.Find("DogIndicator")->GetAllBelow<TextLabel>()) texts += label->text + ";";
    return texts;
  }

  const Ref<Object> dog = Invite({.pos = {0, 0.1f, 0}, .dogProfile = SaveableDogProfile{"Rex"}});
  DogIndicatorController& indicator = *dog->Get<DogIndicatorController>();
};

TEST_F(DogIndicator, AnAnswerWaitsWhileItIsLocked) {
  const std::string tag = "Rex;" + DoggyBrain::GetReadableNameForDogAge(DogAge::ADULT) + ";";
  indicator.DisableEntireIndicator();
  indicator.OnCommandObeyed("Sitting!");
  Wait(4);
  indicator.EnableEntireIndicator();
  Wait(2.5f);
  EXPECT_EQ(Shown(), tag + "Sitting!;");
  Wait(1);
  EXPECT_EQ(Shown(), tag);
  dogs->StoreDog(dogs->GetIDFromDog(dog));
  Frame();
  EXPECT_FALSE(world.Find("DogIndicator"));
}

TEST_F(DogIndicator, LessonsAreShownOneAfterTheOther) {
  const auto Count = [] { return GoalsController::GetCounterForCondition(GoalCondition::MAX_POSITIVE_REINFORCEMENT); };
  const int before = Count();
  indicator.OnPropertyReinforced("Barking", 0.3f, 0.53f);  // less than a pip of praise, which shows all the same
  indicator.OnPropertyReinforced("Balls", 0.9f, 1);
  Wait(2);
  EXPECT_EQ(Shown(), "Barking;");
  const auto SizeOf = [&](const char* side, const char* pip) {
    return world.Find(side)->FindBelow(pip)->FindBelow("Pip")->LocalPose().scale.x;
  };
  EXPECT_EQ(SizeOf("Scolded", "1"), 0);
  EXPECT_EQ(SizeOf("Praised", "1"), 1);
  EXPECT_EQ(SizeOf("Praised", "2"), 0);
  EXPECT_EQ(Count(), before);
  Wait(2);
  EXPECT_EQ(Shown(), "Balls;");
  EXPECT_EQ(Count(), before + 1);
}

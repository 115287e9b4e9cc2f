#include "Kennel.h"
#include "dog/actions/acts/WatchTVBehavior.h"
#include "dog/actions/objects/ReservableObject.h"
#include "dog/actions/toys/InteractableDogStack.h"
#include "dog/actions/toys/InteractableMusicPlayer.h"
#include "dog/actions/toys/InteractablePawBopper.h"
#include "dog/actions/toys/InteractableTV.h"
#include "dog/actions/toys/Superball.h"
#include "engine/sound/Sound.h"
#include "presentation/audio/SFXOverlord.h"

struct Things : Kennel {
  Ref<Object> Place(const std::string& machine, Vector3 place, float heading = 0) {
    const Ref<Object> placed = world.Make(Template("things/Machines/" + machine), place);
    placed->SetRotation(Quaternion::About({0, 1, 0}, heading));
    placed->Add<PlacedObjectID>()->SetUID(++placedCount);
    Frame();
    return placed;
  }
  uint64_t placedCount = 0;
};

TEST_F(Things, APoliteDogYieldsAndLostDogsAreForgotten) {
  const Ref<Object> rex = Grow(), toy = LayBefore(rex, bone), bello = Grow({-6.5f, 0, 0}, 180);
  InteractableBase& held = *toy->Get<InteractableBase>();
  rex->Get<DoggyBrain>()->personality.mischiefPersonality = MischiefPersonalityType::POLITE;
  rex->Get<DoggyBrain>()->personality.nicenessPersonality = NicenessPersonalityType::NICE;
  held.AddUser(77);
  rex->Get<MouthController>()->GrabObject(toy, true);
  EXPECT_THAT(held.GetUseList(), testing::ElementsAre(ID(rex)));
  bello->Get<MouthController>()->GrabObject(toy, true);
  EXPECT_THAT(held.GetUseList(), testing::ElementsAre(ID(bello)));
  EXPECT_FALSE(rex->Get<MouthController>()->IsCarryingObject());
  dogs->StoreDog(ID(bello));
  Frame();
  EXPECT_THAT(held.GetUseList(), testing::IsEmpty());
  EXPECT_EQ(Errors(), "");
}

TEST_F(Things, AMeanDogGrowlsAtTheHandThatTakesItsToy) {
  const Ref<Object> rex = Grow(), toy = LayBefore(rex, bone);
  rex->Get<DoggyBrain>()->personality.nicenessPersonality = NicenessPersonalityType::MEAN;
  rex->Get<MouthController>()->GrabObject(toy, true);
  toy->Get<InteractableBase>()->OnObjectGrabbedByPlayer();
  EXPECT_TRUE(rex->Get<DogNoises>()->IsVocalizationPlaying("dog_growl"));
  EXPECT_TRUE(rex->Get<MouthController>()->IsCarryingObject());
}

TEST_F(Things, TheFirstToArriveGetsTheStable) {
  const Ref<Object> rex = Grow(), bello = Grow({0, 0, 12});
  const Ref<ReservableObject> stable = Place("Stable", {})->Get<ReservableObject>();
  stable->ReserveObject(ID(rex));
  stable->ReserveObject(ID(bello));
  stable->OnConfirm(ID(rex), count);
  EXPECT_EQ(stable->GetNumberOfReservations(), 0);
  stable->OnConfirm(ID(bello), [] { FAIL() << "it is taken"; });
  Wait(9.5f);
  EXPECT_EQ(calls, 0);
  Wait(1);
  EXPECT_EQ(calls, 1);
  stable->ReleaseObject(ID(rex));
  stable->OnConfirm(ID(rex), count);
  stable->object->Remove();
  Frame();
  EXPECT_EQ(calls, 2) << "it went away under the dog";
}

TEST_F(Things, TheBedKeepsADogUntilItIsRested) {
  const Ref<Object> dog = Grow();
  const Ref<ReservableObject> bed = Place("DogBed", {})->Get<ReservableObject>();
  dog->Get<DoggyBrain>()->UpdateEnergy(-0.6f);
  bed->OnConfirm(ID(dog), count);
  Wait(0.5f);
  EXPECT_EQ(calls, 0);
  dog->Get<DoggyBrain>()->UpdateEnergy(1);
  Frame();
  bed->ReleaseObject(ID(dog));
  bed->OnConfirm(ID(dog), count);
  EXPECT_EQ(calls, 2) << "a rested dog is done at once";
}

TEST_F(Things, ABiteSwitchesTheTelevisionAndAFailedOneDoesNot) {
  const Ref<Object> dog = Grow();
  const Ref<InteractableTV> tv = Place("Television", {-4, 0, 0}, -90)->Get<InteractableTV>();
  MouthController& mouth = *dog->Get<MouthController>();
  mouth.GrabObject(tv->object, false);
  Wait(0.2f);
  EXPECT_TRUE(tv->IsCurrentlyOn());
  mouth.GrabObject(tv->object, false);  // too soon
  Wait(0.2f);
  EXPECT_TRUE(tv->IsCurrentlyOn());

  dog->Get<WatchTVBehavior>()->RequestWatch(tv, count);
  Wait(15.5f);
  EXPECT_EQ(calls, 1);
  dog->Get<WatchTVBehavior>()->RequestWatch(tv, count);
  tv->object->Remove();
  Wait(0.5f);
  EXPECT_FALSE(dog->Get<WatchTVBehavior>()->IsRunning());
  EXPECT_EQ(Errors(), "");
}

TEST_F(Things, ARadioIsHeardCountsInItsRoomAndComesBackPlaying) {
  const Ref<RoomBase> room = Global<DogHome>()->GetRoomForUID(1);
  const Ref<SwitchedDevice> radio = Place("Radio", {})->Get<SwitchedDevice>();
  radio->TurnOn();
  world.Get<SFXOverlord>().SetMusicVolumeOverride(true, 0);  // as near it
  Frame();
  const std::vector<PlayingSound> heard = world.Get<Sound>().Playing();
  EXPECT_TRUE(std::ranges::any_of(
      heard, [&](const PlayingSound& each) { return each.Parent() == radio->object && each.HeardVolume() > 0; }));
  SaveablePlacedObject record;
  radio->Save(record);
  Place("Radio", {5, 0, 0})->Get<SwitchedDevice>()->Load(record);
  EXPECT_EQ(room->GetNumberOfActiveMusicPlayers(), 2);
  radio->object->Remove();
  Frame();
  EXPECT_EQ(room->GetNumberOfActiveMusicPlayers(), 1);
}

TEST_F(Things, TheBopperSwatsAndTheStackSpins) {
  const Ref<Object> bopper = Place("PawBopper", {}), stack = Place("DogStack", {9, 0, 0});
  const auto Lean = [&] { return AngleBetween(bopper->FindBelow("Paw")->Rotation(), {}); };
  bopper->Get<InteractablePawBopper>()->Bop();
  stack->Get<InteractableDogStack>()->Spin();
  Wait(0.18f);
  EXPECT_GT(Lean(), 45);
  Wait(0.8f);
  EXPECT_GT(stack->FindBelow("Head")->Get<Body>()->AngularVelocity().y, 5);
  Wait(3);
  EXPECT_LT(Lean(), 5);

  bopper->Get<InteractablePawBopper>()->Bop();
  Wait(0.18f);
  bopper->Deactivate();  // the player takes it elsewhere
  Wait(0.1f);
  bopper->Activate();
  bopper->SetPosition({0, 0, 5});
  Wait(3);
  EXPECT_LT(Lean(), 5);
}

TEST_F(Things, TheSuperballGainsOnItsFirstTwoHardBounces) {
  const Ref<Object> toy = Spawn("Items/Toys/Superball", {0, 5, 0});
  const auto After = [&](float impulse) {
    toy->Get<Body>()->SetVelocity({0, 10, 0});
    toy->Get<Superball>()->Bounce(impulse);
    return toy->Get<Body>()->Velocity().y;
  };
  EXPECT_FLOAT_EQ(After(200), 22.5f);
  EXPECT_FLOAT_EQ(After(200), 16.25f);
  for (int calm = 0; calm < 10; ++calm) EXPECT_FLOAT_EQ(After(200), 10);
  EXPECT_FLOAT_EQ(After(1), 10) << "a soft one";
  EXPECT_FLOAT_EQ(After(200), 22.5f);
}

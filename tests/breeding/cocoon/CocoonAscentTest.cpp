/*
 * Follows a cocoon from its wait on the floor, through the shot of its string and the climb, to
 * hanging or dropping, under a ceiling, a dog or nothing. The tests step the world frame by frame
 * and often save and reload the cocoon on the way. Reload replaces the cocoon and renews the
 * fixture's references, while the rest of the world stays as it is.
 */
#include "breeding/cocoon/CocoonAscent.h"

#include "SmallHome.h"
#include "breeding/cocoon/AttachmentString.h"
#include "breeding/cocoon/Cocoon.h"

namespace {

struct Ascent : SmallHome {
  using Phase = CocoonAscent::Phase;

  Ascent() {
    // The top of this floor is at y = 0.
    AddBlock({0, -1, 0}, {30, 1, 30});
    NewCocoon({0, 1.9f, 0});
  }

  void NewCocoon(Vector3 place) {
    cocoon = Spawn("Items/Special/Cocoon", place);
    cocoon->Get<Cocoon>()->associatedDogID = 1700;
    ascent = cocoon->Get<CocoonAscent>();
  }
  // Its underside is at y = 20, where the tests expect the string to be attached.
  Ref<Object> AddCeiling() { return AddBlock({0, 21, 0}, {30, 1, 30}); }
  /// Of a floating dog. Its collider is off the middle of its body.
  Ref<Object> AddPerch() {
    // The back body ends up at {0, 19, 0}, right over the cocoon. The block below it has its
    // underside at 17 - 0.5 = 16.5.
    const Ref<Object> dog = AddDog(1500, {-1, 19, 0});
    for (const Ref<Body>& body : dog->GetAllBelow<Body>()) body->isKinematic = true;
    AddBlock({0, 17, 0}, {1, 0.5f, 1}, Layers::defaultLayer, dog->Get<LegController>()->bodyBack);
    return dog;
  }
  void Pass(float seconds) {
    for (int frame = 0; frame < int(seconds * 60); ++frame) Frame();
  }
  // Gives up after 1200 frames, or 20 seconds. A failed assertion here leaves the helper, not the
  // test that called it.
  void PassUntil(Phase phase) {
    for (int frame = 0; frame < 1200 && ascent->CurrentPhase() != phase; ++frame) Frame();
    ASSERT_EQ(ascent->CurrentPhase(), phase);
  }
  // What is passed in runs after the old cocoon is destroyed and before the record is loaded, so
  // it can change the world that the record was saved in.
  void Reload(const Callback& meanwhile = [] {}) {
    const SaveableTaggedObjects saved = registry->GetSavedTaggedObjects();
    DogRegistration::SafeDestroy(cocoon);
    meanwhile();
    // Lets the removal take effect, so that the search below finds the new cocoon and not the old
    // one.
    Frame();
    registry->LoadCocoons(&saved);
    ascent = world.FindComponent<CocoonAscent>();
    cocoon = ascent->object;
  }
  float Length() { return (ascent->GetAttachmentPoint() - cocoon->Find("Knot")->Position()).Length(); }
  size_t Strings() { return world.FindComponents<AttachmentString>().size(); }

  Ref<Object> cocoon;
  Ref<CocoonAscent> ascent;
};

TEST_F(Ascent, GoesOnFromASavedGameInEveryPhaseAndEndsHanging) {
  AddCeiling();
  Pass(3);
  const float mass = cocoon->Get<Body>()->mass;
  Reload();
  // 3.9 seconds in all are still too few and 4.1 are enough, so the time waited before the save
  // must have counted.
  Pass(0.9f);
  EXPECT_EQ(ascent->CurrentPhase(), Phase::Waiting);
  Pass(0.2f);
  EXPECT_EQ(ascent->CurrentPhase(), Phase::Shooting);
  Reload();
  Pass(0.5f);
  // Taken in the middle of the climb: the length of string must come back exactly, not start anew.
  const float limit = ascent->GetAttachmentJoint()->settings.linearLimit.limit;
  Reload();
  EXPECT_EQ(ascent->CurrentPhase(), Phase::Ascending);
  EXPECT_EQ(ascent->GetAttachmentJoint()->settings.linearLimit.limit, limit);
  PassUntil(Phase::Hanging);
  Reload();
  Pass(3);

  EXPECT_EQ(ascent->CurrentPhase(), Phase::Hanging);
  EXPECT_NEAR(ascent->GetAttachmentPoint().y, 20, 0.1f);
  EXPECT_NEAR(Length(), ascent->GetAttachmentJoint()->settings.linearLimit.limit, 0.3f);
  EXPECT_GT(cocoon->Get<BoundingBoxComponent>()->CurrentBox().centre.y, 3.5f);
  EXPECT_EQ(cocoon->Get<Body>()->mass, mass);
  // A reload that left its old string behind would show up here.
  EXPECT_EQ(Strings(), 1);
}

TEST_F(Ascent, HatchesAndHangsInTimeWhateverTheRecordSays) {
  AddCeiling();
  SaveableCocoon record = cocoon->Get<Cocoon>()->Save();
  // Taken at their word, these values would keep the cocoon from hatching or rising for ages;
  // PassUntil grants 20 seconds.
  record.hatchTimerCurrent = -1e9f;
  record.ascensionWaitTimer = 1e9f;
  cocoon->Get<Cocoon>()->Load(record);
  PassUntil(Phase::Hanging);
  record = cocoon->Get<Cocoon>()->Save();
  EXPECT_GT(record.hatchTimerCurrent, 5);
  // An anchor far beyond the home is not kept: the cocoon ends up on the ceiling again.
  record.anchorPos = Vector3{0, 1e20f, 0};
  cocoon->Get<Cocoon>()->Load(record);
  PassUntil(Phase::Hanging);
  EXPECT_NEAR(ascent->GetAttachmentPoint().y, 20, 0.1f);
}

TEST_F(Ascent, UnderTheOpenSkyItStaysDownForGood) {
  PassUntil(Phase::Dropped);
  AddCeiling();
  Reload();
  // Longer than the wait of about four seconds, so a cocoon that began again would have left this
  // phase.
  Pass(5);
  EXPECT_EQ(ascent->CurrentPhase(), Phase::Dropped);
  EXPECT_EQ(Strings(), 0);
}

TEST_F(Ascent, SwingsAlongWithADogAndDropsWhenThatGoes) {
  const Ref<Object> dog = AddPerch();
  PassUntil(Phase::Hanging);
  EXPECT_NEAR(ascent->GetAttachmentPoint().y, 16.5f, 0.1f);
  Reload();
  const Ref<Body> back = dog->Get<LegController>()->bodyBack->Get<Body>();
  ASSERT_EQ(ascent->GetAttachmentJoint()->settings.connected, back);
  // The dog's back moves 4.8 to the side and 7.2 up in four seconds, and the cocoon has to follow.
  for (int frame = 0; frame < 240; ++frame) {
    back->MoveTo(back->Position() + Vector3{0.02f, 0.03f, 0});
    Frame();
  }
  EXPECT_GT(cocoon->Position().y, 6);
  EXPECT_GT(cocoon->Position().x, 1.5f);

  dog->Remove();
  Pass(2);
  EXPECT_EQ(ascent->CurrentPhase(), Phase::Dropped);
  EXPECT_LT(cocoon->Position().y, 3);
  EXPECT_EQ(Strings(), 0);
}

TEST_F(Ascent, ARealDogThatIsCarriedTakesItAlongInOnePiece) {
  Ref<Object> dog;
  dogs->RequestNewDog({.pos = {10, 3, 0}, .callback = [&](Ref<Object> made) { dog = made; }, .playerOwned = false});
  while (dogs->HasOutstandingDogRequests()) Frame();
  const Ref<LegController> legs = dog->Get<LegController>();
  const Ref<Body> front = legs->bodyFront->Get<Body>();
  Pass(2);
  const Vector3 above = cocoon->Get<BoundingBoxComponent>()->GetBoxCenter() + Vector3{0, 16, 0};
  // Moves the whole dog by as much as its front body is away from the target, so that this body
  // ends up 16 above the cocoon.
  dog->SetPosition(dog->Position() + above - front->Position());
  // Just the front is held; the other bodies depend on their joints to bear the cocoon.
  front->isKinematic = true;
  PassUntil(Phase::Hanging);
  const Ref<Body> holder = ascent->GetAttachmentJoint()->settings.connected;
  // The string may have hit any part of the dog, so the root is compared.
  ASSERT_TRUE(holder && &holder->object->Root() == &*dog);
  for (int frame = 0; frame < 360; ++frame) {
    front->MoveTo(front->Position() + Vector3{0.02f, 0.03f, 0});
    Frame();
  }
  EXPECT_GT(cocoon->Position().y, 6);
  EXPECT_GT(cocoon->Position().x, 1.5f);
  // No part may be torn away from the front by the load and the ride.
  for (const Ref<Body>& part : dog->GetAllBelow<Body>())
    EXPECT_LT((part->Position() - front->Position()).Length(), 5) << part->object->name;
}

TEST_F(Ascent, LoadedWithoutWhatItHungFromItLooksForSomethingElse) {
  for (const bool hasCeiling : {false, true}) {
    const Ref<Object> dog = AddPerch();
    PassUntil(Phase::Hanging);
    Reload([&] {
      // The dog leaves between save and load, so the record speaks of a holder that is gone.
      dogs->ReleaseAndRemoveDog(*dogs->GetSaveableDogFromDog(dog));
      if (hasCeiling) AddCeiling();
    });
    PassUntil(hasCeiling ? Phase::Hanging : Phase::Dropped);
    Frame();
    // The flag serves as the count: one string under the ceiling, none without it.
    EXPECT_EQ(Strings(), hasCeiling);
    DogRegistration::SafeDestroy(cocoon);
    NewCocoon({0, 1.9f, 0});
  }
}

}  // namespace

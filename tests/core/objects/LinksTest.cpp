/*
 * Checks the links that ObjectConnectionsManager keeps between dogs, ghosts, cocoons and objects.
 * A link lasts until a drop, the removal of one side or a teleport that separates the two, while a
 * teleport of the holder takes a held object along. Mistakes are found by searching the log, so a
 * link that is released twice shows up there.
 */
#include "SmallHome.h"
#include "breeding/cocoon/Cocoon.h"

struct Linked : SmallHome {
  Linked() { world.Get<Physics>().gravity = {}; }
  Ref<Object> Dog(uint64_t id) { return AddDog(id, {float(id % 100) * 10, 0, 20}); }
  void Grab(Ref<Object> dog, Ref<Object> obj) { dog->Get<MouthController>()->Claim(obj); }
  bool Holds(Ref<Object> dog, Ref<Object> obj) { return ObjectConnectionsManager::IsObjectGrabbedByDog(dog, obj); }
  bool HasErrors() {
    return std::ranges::any_of(Log::lines, [](const Log::Line& line) { return line.level == Log::Level::Error; });
  }
};

TEST_F(Linked, WhatIsHeldComesAlongAndWhatHoldsLetsGo) {
  const Ref<Object> rex = Dog(1001), bello = Dog(1002), stick = Spawn(ball, {0, 5, 0}), toy = Spawn(ball, {9, 5, 0});
  const Ref<Object> cocoon = Spawn("Items/Special/Cocoon", {0, 1, 0});
  cocoon->Get<Cocoon>()->Load({.anchorPos = Vector3(),
                               .attachedToWorldObject = true,
                               .attachedObjectID = registry->GetUIDForObject(stick),
                               .attachedTransformName = ".",
                               .hasString = true});
  ASSERT_TRUE(cocoon->Get<Joint>());
  Grab(rex, stick);
  // The vector is a distance and not a goal: the stick goes from 5 to 15.
  ObjectConnectionsManager::OnObjectTeleported(rex, {0, 10, 0});
  EXPECT_EQ(stick->Position().y, 15);
  EXPECT_TRUE(Holds(rex, stick));
  EXPECT_FALSE(cocoon->Get<Joint>()) << "the cocoon stays behind";

  Grab(bello, stick);
  // Now the held thing itself is moved, so both dogs lose their grip instead of being dragged
  // after it.
  ObjectConnectionsManager::OnObjectTeleported(stick, {1, 0, 0});
  EXPECT_FALSE(Holds(rex, stick) || Holds(bello, stick));

  Grab(rex, bello);
  const Vector3 place = bello->Position();
  ObjectConnectionsManager::OnObjectTeleported(rex, {0, 10, 0});
  EXPECT_EQ(bello->Position(), place) << "dogs do not carry each other away";
  EXPECT_FALSE(Holds(rex, bello));
  EXPECT_FALSE(HasErrors());

  // A ring: a ghost holds a toy that holds the ghost.
  ObjectConnectionsManager::OnObjectConsumedByGhost(rex, toy);
  // In the ring the shift must be handed on just once: the toy goes from 5 to 6, and the call ends
  // although each side leads back to the other.
  ObjectConnectionsManager::OnObjectTeleported(rex, {0, 1, 0});
  EXPECT_EQ(toy->Position().y, 6);
  EXPECT_TRUE(ObjectConnectionsManager::IsObjectConsumedByAnyGhost(toy));
}

TEST_F(Linked, LinksEndWithEitherSide) {
  const Ref<Object> rex = Dog(1001), bello = Dog(1002), toy = Spawn(ball, {0, 5, 0});
  std::vector<Ref<Object>> sticks;
  for (int i = 0; i < 3; ++i) {
    sticks.push_back(Spawn(ball, {float(i) * 3, 9, 0}));
    ObjectConnectionsManager::OnObjectGrabbedByDog(rex, sticks[i]);
  }
  // The toy has two holders and rex holds several things, so removal is tried first from the held
  // side and then from the holding side.
  for (const Ref<Object>& dog : {rex, bello}) ObjectConnectionsManager::OnObjectGrabbedByDog(dog, toy);
  toy->Remove();
  Frame();
  rex->Remove();
  Frame();
  EXPECT_FALSE(HasErrors()) << "no link is released twice";
  for (const Ref<Object>& stick : sticks) ObjectConnectionsManager::OnObjectGrabbedByDog(bello, stick);
  EXPECT_FALSE(HasErrors());
}

TEST_F(Linked, ContradictionsAreLoggedAndChangeNothing) {
  const Ref<Object> rex = Dog(1001), toy = Spawn(ball, {0, 5, 0});
  const std::string id = std::to_string(registry->GetUIDForObject(toy));
  // A ghost that drops what it does not hold passes silently, whereas the same by a dog is logged.
  ObjectConnectionsManager::OnConsumedObjectDroppedByGhost(rex, toy);
  EXPECT_FALSE(HasErrors());
  ObjectConnectionsManager::OnObjectDroppedByDog(rex, toy);
  EXPECT_TRUE(
      Log::Has("Dog: 1001 attempting to drop object: " + id + " but it doesn't seem to be recorded as grabbed."));
  Grab(rex, toy);
  Grab(rex, toy);
  EXPECT_TRUE(Log::Has("Dog: 1001 attempting to double-grab object: " + id));
  // One drop is enough after the double grab, which shows that the second grab was not counted.
  ObjectConnectionsManager::OnObjectDroppedByDog(rex, toy);
  EXPECT_FALSE(Holds(rex, toy));
}

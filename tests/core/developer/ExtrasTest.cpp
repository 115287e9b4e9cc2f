/*
 * Tries out helpers for developers: a torque control, a muscle between two bodies, a mouse hand
 * for dogs, and small components that move, spawn or replace objects. The fixture switches gravity
 * off, so it does not blur what the helpers do. Input is queued through Press and PointAt and
 * takes effect in the frames that follow; a key stays down until its release is queued.
 */
#include "SmallHome.h"
#include "core/cheats/CheatEngine.h"
#include "core/developer/extras/DebugMovement.h"
#include "core/developer/extras/DogMover.h"
#include "core/developer/extras/Muscle.h"
#include "core/developer/extras/Placing.h"
#include "core/developer/extras/RotationPID.h"
#include "core/developer/extras/Toys.h"
#include "engine/drawing/Camera.h"
#include "engine/input/Input.h"

struct Extras : SmallHome {
  Extras() { world.Get<Physics>().gravity = {}; }
  void Press(Key key, bool on = true) {
    world.Get<Input>().Add({.kind = on ? InputEvent::Kind::Pressed : InputEvent::Kind::Released, .key = key});
  }
  void PointAt(Vector2 place) { world.Get<Input>().Add({.kind = InputEvent::Kind::MouseMoved, .position = place}); }
};

TEST(SingleAxisPID, TakesTheShorterWay) {
  SingleAxisPID control(10);
  control.dGain = 0;
  // From 350 to the target 10 the short way is 20 degrees, and 1000 for 20 makes 50 per degree.
  // With dGain at 0 no damping blurs these numbers.
  EXPECT_EQ(control.GetTorqueFixedUpdate(350, 1e6f, 0.02f), 1000) << "20 degrees are missing";
  EXPECT_EQ(control.GetTorqueFixedUpdate(9.95f, 1e6f, 0.02f), 0) << "near enough";
  // The second argument caps the torque: the same 1000 is cut to 300.
  EXPECT_EQ(control.GetTorqueFixedUpdate(350, 300, 0.02f), 300);
}

TEST_F(Extras, HoldATurnAndPullABodyBack) {
  const Ref<Object> board = AddBlock({0, 20, 0}, {5, 5, 5});  // the gains are for heavy things
  board->Add<Body>();
  board->Add<RotationPID>()->InitializePID({0, 40, 0});
  const Ref<Object> a = AddBlock({5, 0, 0}, {0.5f, 0.5f, 0.5f}), b = AddBlock({12, 0, 0}, {0.5f, 0.5f, 0.5f});
  a->Add<Body>();
  b->Add<Body>();
  const Ref<Object> spot = world.Make("Muscle");
  const Ref<Object> pointA = world.Make("A", spot), pointB = world.Make("B", spot);
  pointA->SetPosition({5, 0, 0});
  pointB->SetPosition({12, 0, 0});
  // The object is switched off while the muscle is filled in, so it first becomes active with both
  // bodies and both attachment points set.
  spot->Deactivate();
  const auto pull = spot->Add<Muscle>();
  pull->bodyA = a->Get<Body>();
  pull->bodyB = b->Get<Body>();
  pull->attachmentPointA = pointA;
  pull->attachmentPointB = pointB;
  spot->Activate();
  Press(Key::X);
  for (int i = 0; i < 60; ++i) Frame();
  EXPECT_LT(b->Position().x - a->Position().x, 6);
  for (int i = 0; i < 600; ++i) Frame();
  EXPECT_NEAR(board->Rotation().Angles().y, 40, 2);
}

TEST_F(Extras, DevelopersDragAndFlingDogs) {
  const auto camera = world.Make("Camera")->Add<Camera>();
  camera->isMain = true;
  camera->object->SetPosition({0, 0, -10});
  const Ref<Object> dog = AddDog(1000, {1, 0, 0});  // its front half is straight ahead
  const Ref<Object> front = dog->Get<LegController>()->bodyFront;
  const auto mover = world.Make("Hand")->Add<DogMover>();
  PointAt({0.5f, 0.5f});
  Frame();
  Press(Key::MouseLeft);
  Frame();
  ASSERT_EQ(mover->Held(), front);
  for (int i = 0; i < 6; ++i) Frame();
  // While held, the front half is kinematic and follows the pointer instead of the physics;
  // letting go has to undo that, as checked below.
  EXPECT_TRUE(front->Get<Body>()->isKinematic);
  PointAt({0.5f, 0.6f});
  Frame();
  EXPECT_NEAR(front->Position().y, 2.5f, 0.01f);
  Press(Key::MouseLeft, false);
  Frame();
  EXPECT_FALSE(mover->Held() || front->Get<Body>()->isKinematic);
  EXPECT_LT(front->Get<Body>()->Velocity().Length(), 20) << "it was held too long to be flung";
}

TEST_F(Extras, ObjectsAreArranged) {
  const Ref<Object> leader = world.Make("Leader"), follower = world.Make("Follower"),
                    rider = world.Make("Rider", follower);
  follower->SetPosition({0, 2, 0});
  follower->Add<Reparenter>()->referenceTransform = leader;
  // This frame lets the Reparenter start while the leader is still at the origin, so the offset it
  // keeps is 2 upwards.
  Frame();
  leader->SetPosition({5, 0, 0});
  Frame();
  Frame();
  EXPECT_EQ(follower->Position(), (Vector3{5, 2, 0}));
  // As a child the rider was carried to height 2 by SetPosition above, but the follower's later
  // move leaves it there.
  EXPECT_EQ(rider->Position(), (Vector3{0, 2, 0})) << "what hangs on it stays";

  const Ref<Object> crate = world.Make("Crate");
  crate->SetPosition({0, 3, 0});
  const Ref<Object> toy = world.Make(Template("objects/Packed"), {}, crate);
  // No frame passes here: the new object must already have left its parent, taken on the ball's
  // item and kept the crate's place.
  EXPECT_FALSE(toy->Parent());
  EXPECT_EQ(toy->Get<ObjectID>()->item, inventory->GetItemForPath(ball));
  EXPECT_EQ(toy->Position(), (Vector3{0, 3, 0}));

  const Ref<Object> egg = world.Make("Egg");
  egg->SetPosition({7, 0, 0});
  egg->Add<ObjectSpawner>()->objectToSpawn = Template("objects/Apple");
  Frame();
  Frame();
  EXPECT_FALSE(egg);
  EXPECT_NEAR(world.Find("Apple")->Position().x, 7, 1e-3f);

  const Ref<Object> pusher = world.Make("Pusher");
  const auto keys = pusher->Add<DebugMovement>();
  keys->movement = {1, 0, 0};
  keys->positiveMovementKey = Key::M;
  keys->negativeMovementKey = Key::N;
  Press(Key::M);
  Press(Key::N);
  // If both keys counted, they would cancel out and the pusher would stay near 0.
  for (int i = 0; i < 60; ++i) Frame();
  EXPECT_NEAR(pusher->Position().x, 1, 0.05f) << "the first key wins";
}

TEST_F(Extras, AChainOfBallsHoldsAMuscleTogether) {
  const Ref<Object> a = world.Make("Left"), b = world.Make("Right");
  b->SetPosition({6, 0, 0});
  a->Add<Body>();
  b->Add<Body>();
  const Ref<Object> ball = world.Make("Link");
  ball->Add<BallCollider>()->SetShape({}, 0.5f);
  ball->Add<Body>();
  const Ref<Object> spot = world.Make("Muscle");
  spot->Deactivate();
  const auto muscle = spot->Add<Muscle>();
  muscle->bodyA = a->Get<Body>();
  muscle->bodyB = b->Get<Body>();
  muscle->attachmentPointA = world.Make("A", a);
  muscle->attachmentPointB = world.Make("B", b);
  muscle->linkRef = Template::Of(*ball);
  // The template is taken first and the ball removed after it, so that the count of colliders
  // below finds just the links of the chain.
  ball->Remove();
  spot->Activate();
  muscle->CreateMuscleChain();
  EXPECT_EQ(world.FindComponents<BallCollider>().size(), 16);
  for (int i = 0; i < 60; ++i) Frame();
  EXPECT_NEAR((b->Position() - a->Position()).Length(), 6, 0.5f) << "it rests as it was made";
  // With b sent off at speed 10 and no gravity, it is the chain to a that has to keep the gap
  // below 9.
  b->Get<Body>()->SetVelocity({10, 0, 0});
  for (int i = 0; i < 120; ++i) Frame();
  EXPECT_LT((b->Position() - a->Position()).Length(), 9) << "it pulls the other body along";
}

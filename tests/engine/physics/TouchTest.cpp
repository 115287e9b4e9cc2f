#include <gmock/gmock.h>

#include "engine/physics/Physics.h"
#include "engine/scene/World.h"

struct Diary : Component {
  std::string text;
  std::vector<Vector3> impulses;
  Vector3 velocity;
  int stays = 0;
  std::function<void(Collider& other)> onTouch;

  void Touched(const Contact& contact) override {
    text += "touched " + contact.other.object->name + ". ";
    impulses.push_back(contact.impulse);
    velocity = contact.relativeVelocity;
    if (onTouch) onTouch(contact.other);
  }
  void TouchStays(const Contact& contact) override { impulses.push_back(contact.impulse); }
  void TouchEnded(Collider& other) override { text += "left " + other.object->name + ". "; }
  void TriggerEntered(Collider& other) override { text += "in " + other.object->name + ". "; }
  void TriggerStays(Collider&) override { ++stays; }
  void TriggerLeft(Collider& other) override { text += "out of " + other.object->name + ". "; }
};

struct TouchTest : testing::Test {
  World world;
  Physics& physics = world.Get<Physics>();
  BoxCollider& floor = *world.Make("floor")->Add<BoxCollider>();

  TouchTest() { floor.SetShape({{0, -5, 0}, {100, 5, 100}}); }
  Body& AddBox(const char* name, Vector3 place) {
    const Ref<Object> object = world.Make(name);
    object->SetPosition(place);
    object->Add<BoxCollider>();
    object->Add<Diary>();
    return *object->Add<Body>();
  }
  static Diary& DiaryOf(Body& body) { return *body.object->Get<Diary>(); }
  void Play(
      float seconds, const std::function<void()>& eachStep = [] {}) {
    for (int i = 0; i < std::lround(seconds * 50); ++i) eachStep(), world.Tick(0.02f);
  }
};

TEST_F(TouchTest, TellsOfLandingAndOfTriggers) {
  Body& box = AddBox("box", {0, 3, 0});
  Diary& diary = DiaryOf(box);
  box.mass = 2;
  BoxCollider& zone = *world.Make("zone")->Add<BoxCollider>();
  zone.MakeTrigger();
  Play(6);
  EXPECT_EQ(diary.text, "in zone. touched floor. ");
  EXPECT_NEAR(diary.velocity.y, -std::sqrt(2 * 29.43f * 2.5f), 0.2f);
  EXPECT_NEAR(diary.impulses.front().y, 2 * std::sqrt(2 * 29.43f * 2.5f), 1.5f);
  EXPECT_NEAR(diary.impulses.back().y, 2 * 29.43f * 0.02f, 0.01f);  // its weight, in each step
  EXPECT_TRUE(box.IsAsleep());
  EXPECT_GT(diary.stays, 270);  // also while it sleeps
  zone.Disable();
  box.AddImpulse({0, 20, 0});
  Play(0.2f);
  EXPECT_EQ(diary.text, "in zone. touched floor. out of zone. left floor. ");
}

/// Those who are told may do what they like, also remove each other at once.
TEST_F(TouchTest, LetsThoseWhoAreToldChangeEverything) {
  Body &bouncer = AddBox("bouncer", {0, 1, 0}), &eater = AddBox("eater", {5, 1, 0}), &food = AddBox("food", {5, 3, 0}),
       &sleeper = AddBox("sleeper", {10, 1, 0}), &wanderer = AddBox("wanderer", {15, 1, 0});
  const Ref<Object> eaten = food.object;
  DiaryOf(bouncer).onTouch = [&](Collider&) { bouncer.SetVelocity({0, 10, 0}); };
  DiaryOf(eater).onTouch = [&](Collider& other) {
    if (other.object->name == "food") other.object->RemoveNow();
  };
  DiaryOf(sleeper).onTouch = [&](Collider&) { sleeper.object->Deactivate(); };
  DiaryOf(wanderer).onTouch = [&](Collider&) { wanderer.object->SetPosition({20, 8, 0}); };
  float highest = 0;
  Play(1, [&] { highest = std::max(highest, bouncer.Position().y); });
  EXPECT_NEAR(highest, 0.5f + 100 / 2 / 29.43f, 0.2f);
  EXPECT_FALSE(eaten);
  EXPECT_FALSE(sleeper.object->IsActive());
  EXPECT_NEAR(wanderer.Position().x, 20, 1e-3f);
  EXPECT_GT(wanderer.Position().y, 1);
}

TEST_F(TouchTest, PassesThroughWhatItIgnores) {
  Body &ignoring = AddBox("ignoring", {0, 1, 0}), &elsewhere = AddBox("elsewhere", {5, 1, 0}),
       &standing = AddBox("standing", {10, 1, 0});
  Collider& collider = *ignoring.object->Get<Collider>();
  physics.Ignore(collider, floor);
  collider.Disable();
  collider.Enable();
  floor.Disable();
  floor.Enable();
  elsewhere.object->layer = 12;
  floor.object->layer = 3;
  physics.LetMeet(12, 3, false);
  Play(1);
  EXPECT_LT(ignoring.Position().y, -5);
  EXPECT_LT(elsewhere.Position().y, -5);
  EXPECT_NEAR(standing.Position().y, 0.5f, 0.01f);

  for (Body* body : {&ignoring, &elsewhere}) body->object->SetPosition(body->Position() + Vector3{0, 30, 0});
  physics.Ignore(collider, floor, false);
  physics.LetMeet(12, 3);
  Play(3);
  EXPECT_NEAR(ignoring.Position().y, 0.5f, 0.01f);
  EXPECT_NEAR(elsewhere.Position().y, 0.5f, 0.01f);

  // Two of a family can fall out with each other, but not with the rest.
  const Ref<Collider> third = standing.object->Get<Collider>(), second = elsewhere.object->Get<Collider>();
  physics.IgnoreEachOther(std::array<Ref<Collider>, 3>{&collider, second, third});
  Play(0.1f);
  physics.Ignore(collider, *second, false);
  EXPECT_FALSE(physics.DoesIgnore(collider, *second) || physics.DoesIgnore(*second, collider));
  EXPECT_TRUE(physics.DoesIgnore(collider, *third) && physics.DoesIgnore(*third, *second));
  elsewhere.object->SetPosition(ignoring.Position() + Vector3{0, 1.5f, 0});
  standing.object->SetPosition(ignoring.Position() + Vector3{0, 3, 0});
  Play(3);
  EXPECT_NEAR(elsewhere.Position().y, 1.5f, 0.01f);
  EXPECT_NEAR(standing.Position().y, 0.5f, 0.01f);
}

TEST_F(TouchTest, SurfacesMeetInTheWayThatTheyAskFor) {
  const struct {
    Combine box, floor;
    float friction;  // of 0.8 and 0.2
  } cases[] = {{Combine::Average, Combine::Average, 0.5f},
               {Combine::Average, Combine::Minimum, 0.2f},
               {Combine::Multiply, Combine::Minimum, 0.16f},
               {Combine::Maximum, Combine::Average, 0.8f}};
  Body &box = AddBox("box", {0, 0.5f, 0}), &ball = AddBox("ball", {5, 2.5f, 0});
  for (const auto& [own, other, friction] : cases) {
    box.object->Get<Collider>()->material = {.staticFriction = 0.8f, .dynamicFriction = 0.8f, .frictionCombine = own};
    floor.material = {.staticFriction = 0.2f, .dynamicFriction = 0.2f, .frictionCombine = other};
    for (const float share : {0.95f, 1.05f}) {
      box.SetVelocity({});
      const float before = box.Position().x;
      Play(1, [&] { box.AddForceAt({29.43f * friction * share, 0, 0}, box.Position() - Vector3{0, 0.5f, 0}); });
      EXPECT_EQ(box.Position().x - before > 0.07f, share > 1) << friction << " " << box.Position().x - before;
    }
  }
  ball.object->SetPosition({5, 2.5f, 0});
  ball.object->Get<Collider>()->material = {.bounce = 0.8f, .bounceCombine = Combine::Maximum};
  float highest = 0;
  Play(0.5f);
  Play(0.6f, [&] { highest = std::max(highest, ball.Position().y); });
  EXPECT_NEAR(highest, 0.5f + 2 * 0.8f * 0.8f, 0.1f);
}

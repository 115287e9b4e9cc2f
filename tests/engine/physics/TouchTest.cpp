#include <gmock/gmock.h>

#include "engine/physics/Physics.h"
#include "engine/scene/World.h"

struct Diary : Component {
  std::string text;
  std::vector<Vector3> impulses;
  Vector3 velocity;
  void Touched(const Contact& contact) override {
    text += "touched " + contact.other.object->name + ". ";
    impulses.push_back(contact.impulse);
    velocity = contact.relativeVelocity;
  }
  void TouchStays(const Contact& contact) override { impulses.push_back(contact.impulse); }
  void TouchEnded(Collider& other) override { text += "left " + other.object->name + ". "; }
  void TriggerEntered(Collider& other) override { text += "in " + other.object->name + ". "; }
  void TriggerStays(Collider&) override { ++stays; }
  void TriggerLeft(Collider& other) override { text += "out of " + other.object->name + ". "; }
  int stays = 0;
};

TEST(TouchTest, TellsOfLandingAndOfTriggers) {
  World world;
  world.Make("floor")->Add<BoxCollider>()->SetShape({{0, -5, 0}, {100, 5, 100}});
  Body& box = *world.Make("Box")->Add<Body>();
  box.object->Add<BoxCollider>();
  Diary& diary = *box.object->Add<Diary>();
  box.object->SetPosition({0, 3, 0});
  box.mass = 2;
  BoxCollider& zone = *world.Make("zone")->Add<BoxCollider>();
  zone.MakeTrigger();
  for (int i = 0; i < 300; ++i) world.Tick(0.02f);
  EXPECT_EQ(diary.text, "in zone. touched floor. ");
  EXPECT_NEAR(diary.velocity.y, -std::sqrt(2 * 29.43f * 2.5f), 0.2f);
  EXPECT_NEAR(diary.impulses.front().y, 2 * std::sqrt(2 * 29.43f * 2.5f), 1.5f);
  EXPECT_NEAR(diary.impulses.back().y, 2 * 29.43f * 0.02f, 0.01f);  // its weight, in each step
  EXPECT_TRUE(box.IsAsleep());
  EXPECT_GT(diary.stays, 270);
  zone.Disable();
  box.AddImpulse({0, 20, 0});
  for (int i = 0; i < 10; ++i) world.Tick(0.02f);
  EXPECT_EQ(diary.text, "in zone. touched floor. out of zone. left floor. ");
}

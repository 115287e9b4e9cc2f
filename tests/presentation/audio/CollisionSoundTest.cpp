/*
 * Checks which sound a collision makes and how loud it is, then the fading of far sounds and
 * sounds on a timer. Most tests hand a made-up contact straight to the component and read the
 * playing sounds as text, while one lets a real body fall. Front and back are parts of one dog,
 * and the floor is a part of the wall, because the pause between thuds and the tag of what was hit
 * belong to the whole body, not to the part.
 */
#include "presentation/audio/CollisionSound.h"

#include "AudioWorld.h"
#include "engine/physics/Physics.h"
#include "engine/resources/Resources.h"
#include "presentation/audio/DistanceFilter.h"

struct CollisionSoundTest : AudioWorld {
  struct Thing {
    Ref<BoxCollider> collider;
    Ref<CollisionSound> sound;
  };
  Thing MakeThing(const std::string& name, Ref<Object> parent = nullptr) {
    const Ref<Object> object = world.Make(name, parent);
    return {object->Add<BoxCollider>(), object->Add<CollisionSound>()};
  }
  /// What is heard of a part that meets something, after silence.
  std::string Hit(const Thing& own, const Thing& other, float speed, float pause = 1) {
    // Older sounds are stopped so that the result names just those of this hit. The pause is
    // counted from the hit before.
    for (const PlayingSound& playing : sound.Playing()) playing.Stop();
    Wait(pause);
    const ContactPoint point{{1, 2, 3}};
    own.sound->Touched({*own.collider, *other.collider, {&point, 1}, {}, {0, -speed, 0}});
    return Heard();
  }

  const Ref<Object> dog = world.Make("Dog");
  const Thing front = MakeThing("Front", dog), back = MakeThing("Back", dog);
  const Ref<Object> wall = world.Make("Wall");
  const Thing floor = MakeThing("Floor", wall);
};

TEST_F(CollisionSoundTest, SpeedIsLoudnessAndOneBodyThudsOnceAtATime) {
  EXPECT_EQ(Hit(front, floor, 20), "thud_hard 0.50");
  EXPECT_EQ(Hit(front, floor, 5), "thud_hard 0.25");
  EXPECT_EQ(Hit(front, floor, 50), "thud_hard 1.00");
  // The front has just thudded, so the back is silent 0.06 seconds later. After 0.12 seconds it
  // sounds again, so a hit that was held back does not lengthen the pause.
  EXPECT_EQ(Hit(back, floor, 50, 0.06f), "");
  EXPECT_EQ(Hit(back, floor, 50, 0.06f), "thud_hard 1.00");
  EXPECT_EQ(Hit(front, back, 50), "") << "of one body";
  EXPECT_EQ(Hit(front, floor, 4), "");
  EXPECT_EQ(Hit(front, floor, 50, 0.06f), "") << "what was too soft keeps the body quiet, too";
}

TEST_F(CollisionSoundTest, SurfacesAndToysHaveTheirOwnSounds) {
  const Ref<SoundingSurface> carpet = wall->Add<SoundingSurface>();
  carpet->collisionType = CollisionType::SOFT;
  // Between speeds 25 and 45 the volume rises from nothing to full: 35 gives (35 - 25) / (45 - 25)
  // = 0.50. It plays on top of the thud, and only once the wall carries the tag.
  front.sound->SetCustomCollisionSound("confetti_burst", "Wall", 25, 45);
  EXPECT_EQ(Hit(front, floor, 20), "thud_soft 0.50");
  EXPECT_EQ(Hit(front, floor, 35), "thud_soft 1.00");
  wall->tag = "Wall";
  EXPECT_EQ(Hit(front, floor, 35), "confetti_burst 0.50, thud_soft 1.00");
  carpet->collisionType = CollisionType::MUD;
  EXPECT_EQ(Hit(back, floor, 35), "thud_mud 1.00");
  // A value outside the enum falls back to the hard thud and is logged.
  carpet->collisionType = CollisionType(7);
  EXPECT_EQ(Hit(back, floor, 35), "thud_hard 1.00");
  EXPECT_TRUE(Log::Has("No valid collision sound found for type: 7"));
}

TEST_F(CollisionSoundTest, AFallingBodyThuds) {
  // The centre lies 5 below and the box reaches 5 up, so its top is at height 0.
  floor.collider->SetShape({{0, -5, 0}, {100, 5, 100}});
  const Ref<Object> box = world.Make("Box");
  box->SetPosition({0, 10, 0});
  box->Add<Body>();
  box->Add<BoxCollider>();
  box->Add<CollisionSound>();
  // Looks after each frame, for up to two seconds, to catch the thud as it begins.
  for (int frame = 0; frame < 100 && Heard().empty(); ++frame) Wait(0.02f);
  EXPECT_THAT(Heard(), testing::StartsWith("thud_hard 0.6"));  // from 9.5 m
}

TEST_F(CollisionSoundTest, FarSoundsLoseTheirBelly) {
  sound.PlayWith("pipe_whoosh", dog);
  dog->Add<DistanceFilter>();
  std::vector<float> heard;
  sound.recording = &heard;
  // What is left of it, with its fading over the distance taken out.
  const auto EnergyAt = [&](float distance) {
    dog->SetPosition({0, 0, distance});
    Wait(0.1f);
    heard.clear();
    Wait(4);
    double sum = 0;
    for (const float sample : heard) sum += sample * sample;
    // Loudness falls with the distance beyond 20, and energy with its square. At 60 the energy is
    // a ninth, and 60² is nine times 20², so what still differs is the filter's work.
    return sum * std::pow(std::max(distance, 20.f), 2);
  };
  const double near = EnergyAt(10);
  EXPECT_NEAR(EnergyAt(19) / near, 1, 0.05);
  EXPECT_LT(EnergyAt(60) / near, 0.8);
  EXPECT_LT(EnergyAt(250) / near, 0.4);
}

TEST_F(CollisionSoundTest, TimedSounds) {
  // Lets the template be found among the test data. The list is shared, so it is taken off again
  // at the end.
  Resources::roots.push_back("tests/data");
  const Ref<Object> clock = world.Make(Template("tests/Clock"), Vector3{});
  EXPECT_EQ(Heard(), "button_down 1.00");
  Wait(0.3f);
  EXPECT_EQ(Heard(), "");
  Wait(0.22f);
  EXPECT_EQ(Heard(), "thud_soft 1.00") << "once, after half a second";
  Wait(0.5f);
  EXPECT_EQ(Heard(), "button_down 1.00") << "every second";
  clock->Remove();
  Wait(1.1f);
  EXPECT_EQ(Heard(), "");
  Resources::roots.pop_back();
}

TEST_F(CollisionSoundTest, APartThatOutlivesItsRootStillThuds) {
  // The part leaves the dog before the dog goes, so it has to find its body anew.
  front.sound->object->AttachTo(nullptr);
  dog->Remove();
  EXPECT_EQ(Hit(front, floor, 20), "thud_hard 0.50");
}

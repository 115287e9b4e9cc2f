#include "engine/base/Geometry.h"

#include <gmock/gmock.h>

#include "engine/base/Random.h"

static bool AreNear(Quaternion a, Quaternion b) {
  return AngleBetween(a, b) < 0.1f;
}

TEST(Turns, SurviveTheWayThroughAngles) {
  Random random(7);
  for (int i = 0; i < 1000; ++i) {
    const Vector3 angles{i % 10 ? random.Between(0, 360) : 90.f, random.Between(0, 360), random.Between(0, 360)};
    const Quaternion turn = Quaternion::FromAngles(angles);
    const Vector3 read = turn.Angles();
    EXPECT_TRUE(AreNear(Quaternion::FromAngles(read), turn)) << angles.x << " " << angles.y << " " << angles.z;
    EXPECT_TRUE(Least(read, {0, 0, 0}) == Vector3{} && read.x < 360 && read.y < 360 && read.z < 360);
  }
  const Vector3 right = Quaternion::FromAngles({0, 90, 0}) * Vector3{0, 0, 1};
  EXPECT_NEAR(right.x, 1, 1e-6f) << "a positive turn about y goes from forward to the right";
}

TEST(Turns, LookAlongADirection) {
  Random random(8);
  for (int i = 0; i < 100; ++i) {
    const auto Draw = [&] { return Vector3{random.Between(-1, 1), random.Between(-1, 1), random.Between(-1, 1)}; };
    const Vector3 direction = Draw().Normalized(), up = Draw().Normalized();
    const Quaternion looking = Quaternion::Looking(direction, up);
    EXPECT_LT((looking * Vector3{0, 0, 1} - direction).Length(), 1e-3f);
    EXPECT_NEAR(Dot(looking * Vector3{1, 0, 0}, up), 0, 2e-3f);
    EXPECT_GE(Dot(looking * Vector3{0, 1, 0}, up), 0);
    EXPECT_TRUE(AreNear(Quaternion::Slerp({}, looking, 0.5f) * Quaternion::Slerp({}, looking, 0.5f), looking));
    EXPECT_LT((Quaternion::Between(up, direction) * up - direction).Length(), 1e-3f);
  }
  EXPECT_EQ(Quaternion::Looking({}), Quaternion{});
}

TEST(Arcs, TurnAndGrowAtEvenSpeed) {
  const Vector3 right{2, 0, 0}, up{0, 4, 0};
  const auto IsNear = [](Vector3 a, Vector3 b) { return (a - b).Length() < 1e-5f; };
  EXPECT_TRUE(IsNear(Slerp(right, up, 0.5f), Vector3{1, 1, 0}.Normalized() * 3));
  EXPECT_TRUE(IsNear(Slerp(right, up, 1), up));
  EXPECT_TRUE(IsNear(Slerp(right, up, 2), {-6, 0, 0})) << "it goes on beyond the end";
  EXPECT_TRUE(IsNear(Slerp({}, up, 0.5f), {0, 2, 0}) && IsNear(Slerp(right, {}, 0.5f), {1, 0, 0}));
  EXPECT_NEAR(Slerp(right, right * -1, 0.5f).Length(), 2, 1e-5f) << "around, not through the middle";
}

TEST(Chance, IncludesBothEndsOfRealDrawsAndNotTheUpperOfWholeOnes) {
  Random random(3);
  int counts[4] = {};
  for (int i = 0; i < 40000; ++i) {
    ++counts[random.Whole(0, 4)];
    const float draw = random.Between(-2, 3);
    EXPECT_TRUE(draw >= -2 && draw <= 3);
  }
  for (const int count : counts) EXPECT_NEAR(count, 10000, 400);
  EXPECT_EQ(random.Whole(5, 5), 5);
  EXPECT_EQ(Random(9).Next(), Random(9).Next());
}

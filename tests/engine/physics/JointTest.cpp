#include <gmock/gmock.h>

#include "engine/physics/Physics.h"
#include "engine/scene/World.h"

struct JointTest : testing::Test {
  World world;

  /// A cube of 1 kg that floats.
  Body& AddBody(Vector3 place = {}, Ref<Object> parent = nullptr) {
    const Ref<Object> object = world.Make("Body", parent);
    object->SetPosition(place);
    object->Add<BoxCollider>();
    Body& body = *object->Add<Body>();
    body.usesGravity = false;
    body.drag = body.angularDrag = 2;  // comes to rest soon
    return body;
  }
  static Joint& Join(Body& own, const JointSettings& settings) {
    Joint& joint = *own.object->Add<Joint>();
    joint.settings = settings;
    joint.Rebuild();
    return joint;
  }
  void Play(
      float seconds, const std::function<void()>& eachStep = [] {}) {
    for (int i = 0; i < std::lround(seconds * 50); ++i) eachStep(), world.Tick(0.02f);
  }
  /// How far the joint's own body has turned, about each axis in degrees.
  static Vector3 Turned(const Body& body) {
    const Quaternion q = body.Rotation();
    return Vector3{q.x, q.y, q.z} * (2 * 180 / pi * (q.w < 0 ? -1 : 1));  // good enough for small angles
  }
};

/// Under a constant load a spring gives way by load / stiffness; the damper plays no part in where it comes to rest.
TEST_F(JointTest, DrivesHoldAtTheirFormula) {
  for (const float spring : {50.f, 400.f, 10000.f, 1e6f})
    for (const RotationDriveMode mode : {RotationDriveMode::XAndYZ, RotationDriveMode::Slerp}) {
      JointSettings settings = JointSettings::Fixed(nullptr);
      settings.angularXMotion = settings.angularZMotion = settings.yMotion = JointMotion::Free;
      settings.rotationDriveMode = mode;
      settings.angularXDrive = settings.angularYZDrive = settings.slerpDrive = settings.yDrive = {spring, 0};
      Body& body = AddBody();
      Join(body, settings);
      const float load = spring * 0.05f;  // for 5 cm and 0.05 radians
      Play(20, [&] {
        body.AddForce({0, load, 0});
        body.AddTorque({load * 0.7f, 0, load * 0.7f});
      });
      EXPECT_NEAR(body.Position().y, 0.05f, 0.001f) << spring;
      EXPECT_NEAR(Turned(body).x, 0.035f * 180 / pi, 0.04f) << spring;
      EXPECT_NEAR(Turned(body).z, 0.035f * 180 / pi, 0.04f) << spring;
      body.object->Remove();
    }
}

TEST_F(JointTest, TargetsAreThoseOfTheConnectedBodyAsSeenFromTheOwn) {
  Body &own = AddBody({0, 0, 0}), &other = AddBody({1, 0, 0});
  own.object->SetRotation(Quaternion::About({0, 1, 0}, 90));
  JointSettings settings = JointSettings::Fixed(&other);
  settings.angularXMotion = settings.angularYMotion = settings.angularZMotion = JointMotion::Free;
  settings.xMotion = JointMotion::Free;
  settings.angularXDrive = settings.angularYZDrive = settings.xDrive = {1000, 100};
  settings.targetRotation = Quaternion::About({1, 0, 0}, 30);
  settings.targetPosition = {0.5f, 0, 0};
  own.isKinematic = true;
  Joint& joint = Join(own, settings);
  Play(3);
  // The joint's x axis is the own body's, which points along the world's -z.
  EXPECT_NEAR(AngleBetween(other.Rotation(), Quaternion::About({0, 0, -1}, 30)), 0, 0.1f);
  EXPECT_NEAR(other.Position().z, -0.5f, 0.001f);

  // With swapped bodies it is the other way round; with axes of the world, x is the world's.
  joint.settings.swapBodies = true;
  joint.settings.configuredInWorldSpace = true;
  joint.settings.targetPosition = {};
  const Quaternion before = other.Rotation();
  Play(3);
  EXPECT_NEAR(AngleBetween(other.Rotation(), Quaternion::About({1, 0, 0}, -30) * before), 0, 0.1f);
}

TEST_F(JointTest, LimitsHold) {
  Body &twisted = AddBody(), &pulled = AddBody({5, 0, 0});
  JointSettings settings = JointSettings::Fixed(nullptr);
  settings.angularXMotion = JointMotion::Limited;
  settings.lowAngularXLimit.limit = -20;
  settings.highAngularXLimit.limit = 10;
  settings.angularYLimit.limit = 15;
  Joint& angular = Join(twisted, settings);
  settings = JointSettings::Fixed(nullptr);
  settings.xMotion = settings.yMotion = JointMotion::Limited;
  settings.linearLimit.limit = 0.5f;
  Joint& linear = Join(pulled, settings);
  Vector3 torque{100, 0, 0};
  const auto Push = [&] {
    twisted.AddTorque(torque);
    pulled.AddForce({30, 40, 50});
  };

  Play(8, Push);
  EXPECT_NEAR(Turned(twisted).x, 20, 0.3f);  // as seen from it the world has turned by -20
  EXPECT_NEAR((pulled.Position() - Vector3{5.3f, 0.4f, 0}).Length(), 0, 0.01f);
  torque = {-100, 0, 0};
  Play(3, Push);
  EXPECT_NEAR(Turned(twisted).x, -10, 0.3f);

  torque = {0, 100, 0};  // bends a spring by 0.1 radians, and 50 N stretch one by 5 cm
  angular.settings.angularXMotion = JointMotion::Locked;
  angular.settings.angularYMotion = JointMotion::Limited;
  angular.settings.angularYZLimitSpring = linear.settings.linearLimitSpring = {1000, 10};
  Play(8, Push);
  EXPECT_NEAR(AngleBetween(twisted.Rotation(), {}), 15 + 0.1f * 180 / pi, 0.3f);
  EXPECT_NEAR((pulled.Position() - Vector3{5, 0, 0}).Length(), 0.55f, 0.002f);
}

TEST_F(JointTest, BreaksAtItsLimit) {
  for (const float share : {0.95f, 1.05f}) {
    JointSettings settings = JointSettings::Fixed(nullptr);
    settings.breakForce = 200;
    Body &pulled = AddBody(), &twisted = AddBody({5, 0, 0});
    const Ref<Joint> first = &Join(pulled, settings);
    settings.breakForce = INFINITY;
    settings.breakTorque = 100;
    const Ref<Joint> second = &Join(twisted, settings);
    Play(1, [&] {
      pulled.AddForce({0, 200 * share, 0});
      twisted.AddTorque({0, 0, 100 * share});
    });
    EXPECT_EQ(bool(first), share < 1);
    EXPECT_EQ(bool(second), share < 1);
    pulled.object->Remove();
    twisted.object->Remove();
  }
}

TEST_F(JointTest, LetsGoAtOnceHoweverLongTheFrame) {
  Body& body = AddBody();
  body.usesGravity = true;
  JointSettings settings = JointSettings::Fixed(nullptr);
  settings.projectionMode = ProjectionMode::PositionAndRotation;
  settings.projectionDistance = 0;
  Joint& joint = Join(body, settings);
  Play(0.1f);
  EXPECT_NEAR(body.Position().y, 0, 0.001f);
  joint.Remove();
  world.Tick(0.1f);
  EXPECT_LT(body.Position().y, -0.03f);
}

TEST_F(JointTest, DoesNotPullAtWhatIsPutElsewhereOnceItIsRemoved) {
  Body& body = AddBody();
  Joint& joint = Join(body, JointSettings::Fixed(nullptr));
  Play(0.1f);
  joint.Remove();
  body.object->SetPosition({0, 0, 1000});
  Play(0.1f);
  EXPECT_EQ(body.Velocity(), Vector3());
}

TEST_F(JointTest, MassScalesSayWhoGivesWay) {
  Body &own = AddBody(), &other = AddBody({3, 0, 0});
  JointSettings settings = JointSettings::Spring(&other, 1000, 100);
  settings.autoConfigureConnectedAnchor = false;  // pulls the middles together
  settings.massScale = 0.1f;
  Join(own, settings);
  Play(0.1f);
  EXPECT_GT(own.Position().x, 0.01f);
  EXPECT_NEAR((3 - other.Position().x) / own.Position().x, 10, 0.1f);
}

/// A joint that is pulled apart faster than it can pull back does not open any further than it may.
TEST_F(JointTest, ProjectionKeepsItTogether) {
  Body &heavy = AddBody(), &light = AddBody({1.2f, 0, 0});
  heavy.isKinematic = true;
  light.isSmooth = false;  // its object stands where physics has it
  JointSettings settings = JointSettings::Fixed(&heavy);
  settings.projectionMode = ProjectionMode::PositionAndRotation;
  settings.projectionDistance = 0.1f;
  settings.projectionAngle = 1;
  Joint& joint = Join(light, settings);
  for (int i = 1; i < 20; ++i) {
    heavy.object->SetPosition({0, i * 3.f, 0});
    heavy.object->SetRotation(Quaternion::About({1, 0, 0}, i * 20.f));
    world.Tick(0.02f);
    EXPECT_LT((joint.Anchor() - joint.ConnectedAnchor()).Length(), 0.11f);
    EXPECT_LT(AngleBetween(light.Rotation(), heavy.Rotation()), 1.1f);
  }
}

/// Three bodies below one root, each joined to the one before by springs that want the pose at the start.
struct ChainTest : JointTest {
  Ref<Object> root = world.Make("Chain");
  std::vector<Body*> links;

  ChainTest() {
    for (int i = 0; i < 3; ++i) {
      links.push_back(&AddBody({float(i) * 1.2f, 0, 0}, root));
      if (i == 0) continue;
      JointSettings settings = JointSettings::Fixed(links[i - 1]);
      settings.anchor = {-0.6f, 0, 0};
      settings.angularXMotion = settings.angularYMotion = settings.angularZMotion = JointMotion::Free;
      settings.angularXDrive = settings.angularYZDrive = {500, 20};
      Join(*links[i], settings);
    }
  }
  /// Turns the last link about its joint.
  void Bend(float degrees) {
    const Quaternion turn = Quaternion::About({0, 0, 1}, degrees);
    links[2]->object->SetRotation(turn);
    links[2]->object->SetPosition(links[1]->Position() + Vector3{0.6f, 0, 0} + turn * Vector3{0.6f, 0, 0});
  }
  float BendNow() const { return AngleBetween(links[1]->Rotation(), links[2]->Rotation()); }
};

TEST_F(ChainTest, KeepsTheBendThatItIsSwitchedOnWith) {
  Bend(50);
  Play(3);
  EXPECT_NEAR(BendNow(), 0, 0.1f);  // while it is on, its springs take it back
  root->Deactivate();
  Bend(50);
  const float bend = BendNow();
  root->Activate();
  Play(3);
  EXPECT_NEAR(BendNow(), bend, 0.1f);
}

TEST_F(ChainTest, IsCarriedByItsRootWhileItFalls) {
  for (Body* link : links) {
    link->usesGravity = true;
    link->drag = 0;
  }
  links[2]->SetVelocity({0, 0, 3});
  std::vector<Vector3> before;
  Play(0.5f);
  for (Body* link : links) before.push_back(link->Position());
  const float speed = links[0]->Velocity().y;
  root->SetPosition({100, 50, 0});
  for (int i = 0; i < 3; ++i)
    EXPECT_NEAR((links[i]->Position() - before[i] - Vector3{100, 50, 0}).Length(), 0, 1e-4f) << i;
  EXPECT_FLOAT_EQ(links[0]->Velocity().y, speed);
  // Lifted a little in every frame, between physics steps too, it falls as fast as before, as seen from its root.
  for (int i = 0; i < 100; ++i) {
    root->SetPosition(root->Position() + Vector3{0, 0.1f, 0});
    world.Tick(0.005f);
  }
  float height = 0;
  for (Body* link : links) height += link->Position().y / 3;
  EXPECT_NEAR(height, 50 + 10 - 29.43f / 2, 0.8f);
}

TEST_F(ChainTest, ShrinksAsAWhole) {
  for (int i = 1; i <= 50; ++i) {
    root->SetLocalScale(Vector3{1, 1, 1} * (1 - i * 0.01f));
    world.Tick(0.02f);
  }
  Play(1);
  for (int i = 1; i < 3; ++i) EXPECT_NEAR((links[i]->Position() - links[i - 1]->Position()).Length(), 0.6f, 0.002f);
  EXPECT_NEAR(links[1]->object->Get<Collider>()->Bounds().half.x, 0.25f, 0.002f);
}

TEST_F(ChainTest, IsRewiredWhileItRuns) {
  Joint& joint = *links[2]->object->Get<Joint>();
  joint.settings.connected = links[0];  // from where it is now
  links[1]->object->Remove();
  links[0]->AddImpulse({-5, 0, 5});
  Play(2);
  EXPECT_NEAR((links[2]->Position() - links[0]->Position()).Length(), 2.4f, 0.01f);

  // A joint is copied as a whole; a connected anchor of one's own pulls the bodies together there.
  JointSettings settings = joint.settings;
  settings.connected = nullptr;
  settings.autoConfigureConnectedAnchor = false;
  settings.connectedAnchor = {0, 7, 0};
  joint.settings = settings;
  Play(2);
  EXPECT_NEAR((joint.Anchor() - Vector3{0, 7, 0}).Length(), 0, 0.01f);
}

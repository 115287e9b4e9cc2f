#include "dog/body/head/FaceController.h"

#include <gmock/gmock.h>

#include "core/registry/ObjectRegistration.h"
#include "core/space/BoundingBoxComponent.h"
#include "dog/body/developer/DogTrials.h"
#include "engine/base/Log.h"
#include "engine/drawing/meshes/MeshRenderer.h"

namespace {

struct Gaze {
  DogTrial trial{{}};
  FaceController& face = *trial.dog->Get<FaceController>();
  Ref<Object> thing = trial.world.Make("Thing");

  Gaze() { face.SetAmbientFocusAllowed(false); }

  const Joint& Neck() const { return *face.GetAllDogHeads()[0].emoteJoint; }
  float Lift() const {  // what the neck is asked for, in degrees
    const float nod = Neck().settings.targetRotation.Angles().y;
    return nod > 180 ? nod - 360 : nod;
  }
  /// Puts the thing `left` and `up` degrees off the way the chest faces.
  void Place(float left, float up) {
    const Pose chest = trial.hub->bodyFront->WorldPose();
    thing->SetPosition(chest.position +
                       chest.rotation * (Quaternion::FromAngles({0, -left, -up}) * Vector3{-10, 0, 0}));
  }
  Vector3 Ahead() const { return face.GetAllDogHeads()[0].armatureStart->Rotation() * Vector3{-1, 0, 0}; }
  Vector3 ToThing() const { return (thing->Position() - trial.hub->bodyFront->Position()).Normalized(); }
};

}  // namespace

TEST(FaceControllerTest, HeadsTurnToWhatTheDogLooksAt) {
  Gaze gaze;
  for (const auto& [left, up] : {std::pair<float, float>{40, 0}, {-60, 10}, {20, -30}, {0, 30}}) {
    gaze.Place(left, up);
    gaze.face.FocusOnTarget(gaze.thing);
    const Vector3 angles = gaze.face.GetFacingAngleForTarget(*gaze.thing);
    EXPECT_NEAR(angles.x, -up, 0.1f);
    EXPECT_NEAR(angles.y, left, 0.1f);
    gaze.trial.TickFor(1.5f);
    EXPECT_GT(Dot(gaze.Ahead(), gaze.ToThing()), 0.97f) << left << ", " << up;
  }
  gaze.Place(112, 0);  // out of view, but not forgotten
  gaze.trial.TickFor(2);
  EXPECT_FALSE(gaze.face.CanSeeFocusObject());
  EXPECT_EQ(gaze.face.GetCurrentFocusTarget(), gaze.thing);
  EXPECT_LT(AngleBetween(gaze.Neck().settings.targetRotation, {}), 1);
  EXPECT_EQ(gaze.face.GetFacingAngleForTarget(*gaze.trial.hub->bodyFront), Vector3());

  gaze.Place(109, 0);
  EXPECT_TRUE(gaze.face.CanSeeFocusObject());
  gaze.thing->Remove();
  gaze.trial.TickFor(0.1f);
  EXPECT_FALSE(gaze.face.CanSeeFocusObject());
}

TEST(FaceControllerTest, IdleDogsGlanceAtThingsNearby) {
  Gaze gaze;
  const Ref<ObjectRegistration> registry = gaze.trial.world.Make("Registry")->Add<ObjectRegistration>();
  ObjectRegistration::registryRef = registry;
  const auto Add = [&](const char* name, Vector3 place) {
    const Ref<Object> toy = gaze.trial.world.Make(name);
    toy->SetPosition(place);
    toy->Add<BoxCollider>();
    toy->Add<BoundingBoxComponent>();
    registry->AssignID(toy, nullptr, false);
    registry->RegisterTaggedObject(toy, TagsEnum::TOY);
    return toy;
  };
  Add("Far", {-14, 0.5f, 0});
  Add("Behind", {6, 0.5f, 0});
  const Ref<Object> near = Add("Near", {-4, 0.5f, 2});
  gaze.face.SetAmbientFocusAllowed(true);
  gaze.trial.TickFor(80);  // half of the glances are not tried
  EXPECT_EQ(gaze.face.GetCurrentFocusTarget(), near);

  gaze.face.FocusOnTarget(gaze.thing);  // whoever asks for a focus keeps it
  gaze.trial.TickFor(25);
  EXPECT_EQ(gaze.face.GetCurrentFocusTarget(), gaze.thing);
}

TEST(FaceControllerTest, ExpressionsEndAndGiveWayToTheDefaultFace) {
  Gaze gaze;
  FaceController& face = gaze.face;
  face.RequestFace(Face::ANGRY, 1, false, true);
  face.RequestFace(Face::ANGRY, 1, false, true);  // begins the time anew
  gaze.trial.TickFor(0.9f);
  EXPECT_EQ(face.GetCurrentFace(), Face::ANGRY);
  EXPECT_TRUE(face.AILocked());
  gaze.trial.TickFor(0.2f);
  EXPECT_EQ(face.GetCurrentFace(), Face::DEFAULT);
  EXPECT_FALSE(face.AILocked());

  face.RequestFace(Face::SURPRISED, 0.5f, true);
  face.SetDefaultFace(Face::ANGRY);
  EXPECT_EQ(face.GetCurrentFace(), Face::SURPRISED);
  EXPECT_EQ(gaze.Lift(), 0);  // no emote
  gaze.trial.TickFor(0.6f);
  EXPECT_EQ(face.GetCurrentFace(), Face::ANGRY);

  face.RequestFace(Face::SLEEP, -1, false, true);
  gaze.trial.Tick();
  EXPECT_FALSE(face.AILocked());
  const std::shared_ptr<Material> asleep = face.GetAllDogHeads()[0].faceObject->Get<MeshRenderer>()->materials[1];
  face.RequestFace(Face::SURPRISED);
  EXPECT_NE(face.GetAllDogHeads()[0].faceObject->Get<MeshRenderer>()->materials[1], asleep);
  gaze.trial.TickFor(0.5f);
  EXPECT_NEAR(gaze.Lift(), -45, 0.1f);
}

TEST(FaceControllerTest, EmotesMoveAllHeadsAndNeverOverlap) {
  Gaze gaze;
  gaze.face.RequestEmote(HeadEmote::PETTED);
  gaze.face.RequestEmote(HeadEmote::HOWL, 5);  // ignored
  gaze.trial.TickFor(1);
  EXPECT_NEAR(gaze.Lift(), -45, 0.1f);
  gaze.face.RequestEmote(HeadEmote::PETTED_END);
  gaze.trial.TickFor(0.3f);
  EXPECT_LT(gaze.Lift(), -10);
  gaze.trial.TickFor(0.6f);
  EXPECT_NEAR(gaze.Lift(), 0, 0.1f);
  gaze.face.RequestEmote(HeadEmote::PETTED);
  gaze.trial.TickFor(0.3f);
  gaze.face.RequestEmote(HeadEmote::PETTED_END);  // while it still goes up
  gaze.trial.TickFor(1);
  EXPECT_NEAR(gaze.Lift(), 0, 0.1f);

  gaze.face.RequestEmote(HeadEmote::HOWL, 2);
  gaze.trial.TickFor(2.4f);
  EXPECT_NEAR(gaze.Lift(), -45, 0.1f);
  gaze.trial.TickFor(1.5f);
  EXPECT_NEAR(gaze.Lift(), 0, 0.1f);

  gaze.face.RequestEmote(HeadEmote::CONFUSED);
  gaze.trial.TickFor(0.6f);
  EXPECT_GT(AngleBetween(gaze.Neck().settings.targetRotation, {}), 25);
  gaze.face.CancelEmote();
  gaze.face.SetOverrideFaceRot(Vector3{0, 20, 0});
  gaze.trial.TickFor(1);
  EXPECT_NEAR(gaze.Lift(), 20, 0.5f);
  gaze.face.ClearOverrideFaceRot();
  gaze.trial.TickFor(1);
  EXPECT_LT(AngleBetween(gaze.Neck().settings.targetRotation, {}), 0.5f);
}

TEST(FaceControllerTest, NecksGetTheirStrengthBack) {
  Gaze gaze;
  const JointDrive normal = gaze.Neck().settings.angularXDrive;
  gaze.face.RestoreNeckTension();
  gaze.face.MaximizeNeckTension();
  gaze.face.RemoveNeckTension();  // too late
  EXPECT_EQ(gaze.Neck().settings.angularYZDrive.spring, 1000000);
  gaze.face.RestoreNeckTension();
  EXPECT_EQ(gaze.Neck().settings.angularXDrive, normal);
  gaze.face.RemoveNeckTension();
  EXPECT_EQ(gaze.Neck().settings.angularXDrive.maxForce, 1);
}

TEST(FaceControllerTest, ATornHeadComesBackAndADeadOneComesOff) {
  Gaze gaze;
  const Ref<Object> head = gaze.face.GetAllDogHeads()[0].armatureStart, chest = gaze.trial.hub->bodyFront;
  head->SetPosition(head->Position() + Vector3{0, 4, 0});
  gaze.trial.TickFor(0.5f);
  EXPECT_LT((head->Position() - chest->Position()).Length(), 2);

  std::vector<Ref<Object>> dogParts;
  gaze.face.OnDie({}, dogParts);
  ASSERT_EQ(dogParts.size(), 1u);
  EXPECT_EQ(dogParts[0]->name, "Dog Head");
  EXPECT_EQ(&head->Root(), dogParts[0].Get());
  gaze.trial.TickFor(0.5f);
  EXPECT_FALSE(gaze.trial.dog->Get<FaceController>());
}

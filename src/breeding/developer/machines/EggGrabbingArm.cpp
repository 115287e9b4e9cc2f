#include "core/space/RaycastUtil.h"
#include "core/util/Tags.h"

/// Waits with its gripper lowered, takes the first egg that comes below it, swings it round and lets it fall. It moves
/// only by the targets of two joints, so it can be pushed about.
class EggGrabbingArm : public Component {
 public:
  void Enabled() override {
    object->world.Get<Physics>().IgnoreEachOther(object->GetAllBelow<Collider>(Include::All));
    currentArmRoutine = Run(ArmRoutine());
  }
  /// An egg that it holds stays in the gripper.
  void Disabled() override { currentArmRoutine.Stop(); }

 private:
  struct ArmPose {
    Vector3 mainArm, upperArm;  // degrees
    FIELDS(mainArm, upperArm)
  };

  Routine ArmRoutine() {
    for (;;) {
      co_await UpdateArms(readyToGrab);
      co_await Seconds(armStateWait);
      while (!CheckForEgg()) co_await NextFrame();
      co_await UpdateArms(defaultPose);
      co_await UpdateArms(readyToDrop);
      co_await Seconds(armStateWait);
      DropEgg();
      co_await Seconds(armStateWait);
      co_await UpdateArms(defaultPose);
    }
  }

  Routine UpdateArms(ArmPose goal) {
    const ArmPose start = target;
    for (float elapsed = 0; elapsed < armStateWait; elapsed += StepSeconds()) {
      const float share = elapsed / armStateWait;
      Aim({Mix(start.mainArm, goal.mainArm, share), Mix(start.upperArm, goal.upperArm, share)});
      co_await NextStep();
    }
    Aim(goal);
  }

  void Aim(const ArmPose& pose) {
    target = pose;
    mainArmJoint->settings.targetRotation = Quaternion::FromAngles(pose.mainArm);
    grabberJoint->settings.targetRotation = Quaternion::FromAngles(pose.upperArm);
    mainArmJoint->object->Get<Body>()->Wake();
  }

  bool CheckForEgg() {
    const Box feeler{castTransform->Position(), holderObject->Scale() * Vector3{0.125f, 0, 0.5f}};
    const size_t count = RaycastUtil::GoodBoxCastAllNonAlloc(object->world, feeler, {0, -1, 0},
                                                             holderObject->Rotation(), eggCheckCastDist, results);
    for (const Hit& hit : std::span(results).first(count))
      if (hit.body && hit.object->Root().tag == Tags::EGG) {
        AttachEgg(hit);
        return true;
      }
    return false;
  }

  void AttachEgg(const Hit& egg) {
    DropEgg();
    const Vector3 onGripper = holderObject->Get<Collider>()->NearestOnBounds(egg.point);
    egg.body->object->SetPosition(egg.body->Position() + onGripper - egg.collider->NearestOnBounds(onGripper));
    eggJoint = holderObject->Add<Joint>();
    eggJoint->settings = JointSettings::Fixed(egg.body);
  }

  void DropEgg() {
    if (!eggJoint) return;
    if (const Ref<Body> egg = eggJoint->settings.connected) egg->Wake();
    eggJoint->Remove();
  }

  Ref<Object> holderObject, castTransform;
  Ref<Joint> mainArmJoint, grabberJoint;
  ArmPose defaultPose, readyToGrab, readyToDrop;
  float armStateWait = 1;  // seconds of each movement and each pause
  float eggCheckCastDist = 2.5f;
  FIELDS(holderObject, castTransform, mainArmJoint, grabberJoint, defaultPose, readyToGrab, readyToDrop, armStateWait,
         eggCheckCastDist)

  ArmPose target;
  std::array<Hit, 64> results;
  Ref<Joint> eggJoint;
  Running currentArmRoutine;
};

COMPONENT(EggGrabbingArm)

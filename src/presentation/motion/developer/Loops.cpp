/*
 * Two loops that step through a list of values and times and start over at its end. The scale loop
 * is driven by callbacks, as each finished ease starts the next one; the rotation loop counts its
 * own time every frame. Both measure from the pose found in Begin, so their steps do not add up.
 */
#include "presentation/motion/developer/Loops.h"

COMPONENT(InchwormScaleLoop)
COMPONENT(ElementRotationLoop)

void InchwormScaleLoop::Begin() {
  inchworm = Global<Inchworm>();
  startScale = object->LocalPose().scale;
  ContinueLoop();
}

void InchwormScaleLoop::ContinueLoop() {
  // A set segment means that an ease is running, so a second call changes nothing. GoOn has to
  // clear it before it calls this again.
  if (currentSegment || !inchworm || scaleValues.empty() || scaleTimes.size() < scaleValues.size()) return;
  const auto GoOn = [this] {
    currentSegment = nullptr;
    index = (index + 1) % scaleValues.size();
    ContinueLoop();
  };
  currentSegment = inchworm->RequestEaseToScale(object, scaleValues[index] * startScale, scaleTimes[index],
                                                {.callback = IfHere(this, GoOn)});
}

void InchwormScaleLoop::ForceCancel() {
  if (currentSegment) inchworm->CancelAndFinishEase(currentSegment);
  object->SetLocalScale(startScale);
}

void ElementRotationLoop::Begin() {
  startRot = loopStartRot = object->LocalPose().rotation.Angles();
  if (!rotVals.empty()) targetRot = rotVals[0] + startRot;
}

void ElementRotationLoop::EachFrame() {
  if (rotVals.empty() || rotTimes.size() < rotVals.size()) return;
  const float time = rotTimes[index];
  // The cap makes the last frame of a step land exactly on its target.
  loopTime = std::min(loopTime + FrameSeconds(), time);
  // A step of 0 seconds goes straight to its target instead of dividing by zero.
  object->SetLocalRotation(Quaternion::FromAngles(Mix(loopStartRot, targetRot, time > 0 ? loopTime / time : 1)));
  if (loopTime < time) return;
  index = (index + 1) % rotVals.size();
  loopTime = 0;
  loopStartRot = targetRot;
  // From a start of 10 degrees, the values 90 and 0 give the targets 100, 10, 100 and so on.
  targetRot = rotVals[index] + startRot;
}

void ElementRotationLoop::ForceCancel() {
  object->SetLocalRotation(Quaternion::FromAngles(startRot));
}

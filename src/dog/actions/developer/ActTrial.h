#pragma once
#include "engine/scene/Object.h"

/// What was seen of a dog in one act. Angles are degrees; what is "in the end" is taken before the act is stopped.
struct ActResult {
  float tilt = 0, mostTilt = 0;     // of the chest against upright: in the end, and at most
  float slope = 0, leastSlope = 0;  // of the spine, rising towards the head
  float rump = 1;                   // its height in the end, as a share of the standing one
  float lift = 0;                   // metres that the chest rose at most
  float drift = 0;                  // metres from where it stood, in the end
  float motion = 0;                 // metres that the mouth travelled, at scale 1
  float toyWay = 0;                 // metres that the thing before it got away at most
  bool isComplete = false, wasHeard = false, holdsToy = false, isToyGone = false;
  bool standsAgain = false;  // within ten seconds after the stop
  bool isFit = true;         // it has the limbs for it
  bool isGood = false;
};

/// Puts a new thing on the floor where the dog can grab it.
Ref<Object> LayBeforeMouth(Object& dog, const std::string& thing);

/// Lets the dog on which it sits perform one act, without a mind, and judges it when it has settled. The bench and the
/// scene "dogs-acts" share it.
class ActTrial : public Component {
 public:
  static std::vector<std::string> Acts();
  void Perform(const std::string& act) { Run(TrialRoutine(act)); }

  ActResult result;
  bool isOver = false;

 private:
  Routine TrialRoutine(std::string name);
};

#pragma once
#include <functional>

#include "dog/body/hub/ObjectStatusUtil.h"
#include "engine/scene/Object.h"

class LegController;
using BuckFinishedCallback = std::function<void()>;

/// Bucks: bursts of torque on both trunk halves that throw off what is on the dog's back or roll it off what it lies
/// on. It feels such things by itself; others may ask for a buck too. It sits on the dog's root; the hub adds it.
class BodyBuck : public Component {
 public:
  /// Starts a buck unless one runs. The callback is called at once, before the buck has run.
  void RequestBuck(const BuckFinishedCallback& callback = {}, float additionalMultiplier = 1);
  /// The same the other way round, unless one runs: it throws the dog ahead.
  void RequestHop();
  void RequestBuckStop() { isBucking = false; }
  bool IsBucking() const { return isBucking; }

  /// Bucks again and again until it is stopped.
  void RequestContinuousBucking() { continuousBucks = true; }
  void StopContinuousBucking() { continuousBucks = false; }

  /// Holds off the bucks that nobody asked for, while the dog keeps a pose.
  void LockBucks() { bucksLocked = true; }
  void UnlockBucks() { bucksLocked = false; }

  bool isGhost = false;  // ghosts don't mind other dogs on their back

  void Created() override;
  void EachFrame() override;
  void EachStep() override;

 private:
  /// What touches the dog: the first one found.
  enum class Touch { None, FrontTop, BackTop, FrontBottom, BackBottom };
  Touch FindTouch() const;
  void CheckTouch(float seconds);
  void AddTorque();

  Ref<LegController> controllerRef;
  bool isBucking = false, bucksLocked = false, continuousBucks = false, checkedBuckLastFrame = false;
  float customMultiplier = 1, curveTime = 0, noCollisionCount = 0;
  Touch touch = Touch::None;
  float collisionTimeCurrentTop = 0, collisionTimeCurrentBot = 0;
};

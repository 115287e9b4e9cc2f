#pragma once
#include <deque>

#include "presentation/motion/Inchworm.h"

/// A scale tween that waits for its turn.
struct BounceRequest {
  Vector3 startScale, endScale;
  float time = 0;
  bool overwriteExistingBounces = false;
  Inchworm::EaseStyle easeStyle = Inchworm::EaseStyle::ElasticOut;
  Callback callback;
};

/// Lets its element grow and shrink, one request after the other.
class ElementBouncer : public Component {
 public:
  using ElementBouncerCallback = Callback;

  float defaultBounceTime = 0.75f;
  Vector3 startingScale{1, 1, 1};  // as it is shown
  FIELDS(defaultBounceTime, startingScale)

  /// One that overwrites jumps to the end of the present one, whose callback is still called, and drops those that
  /// wait.
  void RequestBounce(BounceRequest request);
  void RequestBounceIn(Inchworm::EaseStyle easeStyle = Inchworm::EaseStyle::ElasticOut,
                       ElementBouncerCallback callback = {});
  void RequestBounceOut(Inchworm::EaseStyle easeStyle = Inchworm::EaseStyle::ElasticOut,
                        ElementBouncerCallback callback = {});

  void Created() override;

 private:
  void Process(BounceRequest request);
  void OnBounceEnd();

  ElementBouncerCallback currentCallback;
  Inchworm::Segment activeBounce;
  std::deque<BounceRequest> bounceQueue;
  Ref<Inchworm> inchwormRef;
};

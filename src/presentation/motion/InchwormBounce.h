#pragma once
#include "engine/canvas/PointerEvent.h"
#include "presentation/motion/Inchworm.h"

class Animator;

/// Makes something pop: it shrinks at once and springs back to its size.
class InchwormBounce : public Component {
 public:
  enum class BounceObject { self = 1, parent, custom };
  using BounceEvent = Callback;

  bool bounceOnEnable = false;
  bool bounceOnMouseOver = true;
  bool bounceOnMouseDown = false;
  BounceObject bounceObject = BounceObject::self;
  Ref<Object> customBounceObject;
  int neededLayer = -1;  // one bit a layer: presses are then looked for on these, by a ray of the component's own
  Inchworm::EaseStyle easeType = Inchworm::EaseStyle::ElasticOut;
  float scaleTime = 0.5f;
  float shrinkAmount = 0.5f;
  float bounceStartDelay = 0;
  bool startInvisible = false;  // until the delay has passed
  bool invertBounce = false;    // shrinks to nothing instead
  FIELDS(bounceOnEnable, bounceOnMouseOver, bounceOnMouseDown, bounceObject, customBounceObject, neededLayer, easeType,
         scaleTime, shrinkAmount, bounceStartDelay, startInvisible, invertBounce)

  /// Happens by itself before the first frame; who needs it earlier may call it.
  void Initialize();
  /// Starts over when it bounces already.
  void RequestBounce();
  /// Jumps to the end.
  void StopBounce();
  bool IsBouncing() const { return currentEase != nullptr; }

  void RegisterBounceStartEvent(BounceEvent event) { bounceStartEvents.push_back(std::move(event)); }
  void RegisterBounceEndEvent(BounceEvent event) { bounceEndEvents.push_back(std::move(event)); }
  CALLS(RequestBounce, StopBounce)

  void Enabled() override;
  void Begin() override { Initialize(); }
  void EachFrame() override;
  void PointerPressed(const PointerEvent& event) override;
  void PointerOver(const PointerEvent& event) override;
  void PointerLeft(const PointerEvent&) override { canBounce = true; }

 private:
  bool IsPressedOnLayer() const;
  void OnBounceEnd();

  std::vector<BounceEvent> bounceStartEvents, bounceEndEvents;
  Inchworm::Segment currentEase;
  bool canBounce = true;  // armed for the pointer; again when it has left
  bool needsBounce = false, hasInitialized = false;
  Ref<Inchworm> inchworm;
  Ref<Animator> animatorRef;  // rests meanwhile
  Ref<Object> bounceTarget;
};

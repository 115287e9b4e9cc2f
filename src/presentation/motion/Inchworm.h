#pragma once
#include "core/registry/Global.h"
#include "engine/scene/IfHere.h"
#include "engine/scene/Object.h"
#include "presentation/motion/Easing.h"

/// Moves and scales things: all that glides, grows or pops on the screen is asked for here.
///
///   currentEase = inchworm->RequestEaseToScale(button, {1, 1, 1}, 0.15f, {.callback = [this] { OnShown(); }});
///
/// What moves hangs below a pivot for that time, and only the pivot is animated, so that an object's own scale stays
/// its size at rest. Where it is and what it hangs on are as before when the tween ends. A tween of something that is
/// under way already adds to the other one, and they may end in any order.
///
/// There are three ends. Finished: everything is where it should be, then the callback is called. Cancelled: everything
/// stays where it is, without a callback. Dropped: the pivot was removed together with what hangs on it.
class Inchworm : public Component, public Easing {
 public:
  static constexpr GlobalObject slot = GlobalObject::INCHWORM;

  enum class EaseType { Position = 1, Scale };
  enum class EasePriority { Normal = 1, Critical };
  enum class EaseStyle {
    QuadraticIn = 1,
    QuadraticOut,
    Sin,
    Linear,
    ElasticOut,
    ElasticIn,
    OutBack,
    InBack,
    CircIn,
    CircOut,
    QuartIn,
    QuartOut,
    EaseOutBounce,
    BouncePast
  };
  using EaseCallback = Callback;

  using GetEaseValue = Easing::Function;

  /// Objects that move as one. The list is emptied when their tween ends, whoever else holds it.
  struct EaseObjects : std::shared_ptr<std::vector<Ref<Object>>> {
    EaseObjects(Ref<Object> object) : EaseObjects(std::vector{object}) {}
    EaseObjects(Object* object) : EaseObjects(Ref(object)) {}
    EaseObjects(std::vector<Ref<Object>> objects) : shared_ptr(std::make_shared<element_type>(std::move(objects))) {}
    EaseObjects(std::shared_ptr<element_type> list) : shared_ptr(std::move(list)) {}
  };

  struct Options {
    bool adjustStartingPos = true;  // jump back first, then glide to where it is; otherwise glide away from there
    EaseStyle easeStyle = EaseStyle::QuadraticOut;
    EaseType easeType = EaseType::Position;
    EaseCallback callback = {};
    EasePriority priority = EasePriority::Normal;
    bool keepSameParent = false;  // things on a canvas vanish without it
    float startDelay = 0;
    bool invisibleBeforeStart = false;  // hidden during the delay
    bool useLocalPosition = false;      // the way is measured by the parent, and follows it
  };
  struct ScaleOptions {
    EaseStyle easeStyle = EaseStyle::QuadraticOut;
    EaseCallback callback = {};
    EasePriority priority = EasePriority::Normal;
    float startDelay = 0;
    bool invisibleBeforeStart = false;
  };

  /// A running tween. Its maker keeps it to cancel or finish it, and forgets it when it has ended.
  struct Tween;
  using Segment = std::shared_ptr<Tween>;

  /// Moves objects by `easeVector`. With the type Scale, that is the scale which they get.
  Segment RequestEase(EaseObjects objectsToEase, Vector3 easeVector, float duration, Options options);
  Segment RequestEase(EaseObjects objectsToEase, Vector3 easeVector, float duration) {
    return RequestEase(std::move(objectsToEase), easeVector, duration, {});
  }
  Segment RequestEaseToScale(Ref<Object> objectToScale, Vector3 targetScale, float scaleTime, ScaleOptions options);
  Segment RequestEaseToScale(Ref<Object> objectToScale, Vector3 targetScale, float scaleTime) {
    return RequestEaseToScale(objectToScale, targetScale, scaleTime, {});
  }

  /// Stops a tween where it is. Without restoring parents, all that it moves is removed.
  void CancelEase(const Segment& segment, bool restoreParents = true);
  /// Jumps to the end, and forgets the tween.
  void CancelAndFinishEase(Segment& segment, bool callCallback = false);
  void CancelAllEases(EaseCallback callback = {}, EasePriority highestCancelPriority = EasePriority::Normal);

  void EachFrame() override;

 private:
  void Ease(const Segment& segment, float seconds);
  void FinishEase(const Segment& segment);
  void SendHome(Tween& tween);
  void HandOver(const Tween& ended, Tween& other);

  std::vector<Segment> segments;  // that run, in the order of their requests
};

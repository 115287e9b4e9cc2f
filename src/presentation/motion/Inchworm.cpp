/*
 * Moves or scales objects by hanging them on a temporary pivot and easing that pivot. RequestEase
 * makes the pivot and notes each object's parent and place, EachFrame advances the tweens in the
 * shared list, and finishing one puts its objects back with the pose they have reached. Pivots can
 * nest when an object that is already moving gets another tween; if the outer one ends first,
 * SendHome passes its homes on and HandOver moves the inner pivot out.
 */
#include "presentation/motion/Inchworm.h"

#include "core/registry/ObjectRegistration.h"
#include "core/util/TweenPivot.h"

COMPONENT(Inchworm)

struct Inchworm::Tween {
  /// Where an object belongs when the tween is over.
  struct Home {
    Ref<Object> parent;  // none for a top object; the pivot of another tween that began earlier
    size_t index;        // among its siblings
  };

  Ref<Object> pivot;  // at rest it lies exactly on the first object's parent, so that what hangs on it keeps its pose
  EaseObjects objects;
  std::vector<Home> homes = {};  // one for each object
  EaseType type;
  EasePriority priority;
  bool useLocalPosition;
  bool isEasing = true;
  Vector3 start, end;  // of the pivot's position or scale
  float startDelay, duration;
  float time = 0;  // since the request
  EaseCallback callback;
  GetEaseValue getEaseValue;

  void Place(Vector3 value) const {
    if (type == EaseType::Scale) pivot->SetLocalScale(value);
    else if (useLocalPosition) pivot->SetLocalPosition(value);
    else pivot->SetPosition(value);
  }
  /// Tells the pivot where it leads to.
  void NoteEnd() const {
    // The pivot may still be at its start here. A later tween on the same object reads this pose
    // to reckon from where the pivot will end, not from where it happens to be.
    Pose& rest = pivot->Get<TweenPivot>()->restPose = pivot->LocalPose();
    const Ref<Object> parent = pivot->Parent();
    if (type == EaseType::Scale) rest.scale = end;
    else rest.position = useLocalPosition || !parent ? end : parent->WorldPose().Inward(end);
  }
};

static Inchworm::GetEaseValue FunctionOf(Inchworm::EaseStyle style) {
  // The order has to match the values of EaseStyle, which count from 1 here.
  static constexpr Inchworm::GetEaseValue functions[] = {
      Easing::GetQuadraticInValue,   Easing::GetQuadraticOutValue,   Easing::GetSinusoidalValue,
      Easing::GetLinearEasingValue,  Easing::GetEaseOutElasticValue, Easing::GetEaseInElasticValue,
      Easing::GetEaseOutBackValue,   Easing::GetEaseInBackValue,     Easing::GetEaseInCircValue,
      Easing::GetEaseOutCircValue,   Easing::GetEaseInQuartValue,    Easing::GetEaseOutQuartValue,
      Easing::GetEaseOutBounceValue, Easing::GetBouncePastValue};
  // A style of 0 wraps round to a huge index and gives no function, which RequestEase rejects.
  const size_t index = size_t(style) - 1;
  return index < std::size(functions) ? functions[index] : nullptr;
}

// --- requests

Inchworm::Segment Inchworm::RequestEase(EaseObjects objects, Vector3 easeVector, float duration, Options options) {
  std::erase_if(*objects, [](const Ref<Object>& object) { return !object; });
  const GetEaseValue getEaseValue = FunctionOf(options.easeStyle);
  // A rejected request returns null and does not call its callback.
  if (objects->empty() || !getEaseValue || !easeVector.IsFinite() || !std::isfinite(duration)) {
    Log::Error("A tween was requested that moves nothing, or in no known way.");
    return nullptr;
  }
  const Ref<Object> first = objects->front(), parent = first->Parent();
  const bool isScale = options.easeType == EaseType::Scale;
  // A parent with a TweenPivot means that another tween is already moving the object.
  if (const Ref<TweenPivot> other = parent ? parent->Get<TweenPivot>() : nullptr; other && !isScale) {
    // Both movements add up, each as seen from the pivot outside of it.
    if (!options.useLocalPosition) {
      const Ref<Object> above = parent->Parent();
      const Pose rest = above ? above->WorldPose().Outward(other->restPose) : other->restPose;
      // Going inward from the rest position plus the movement leaves just the movement, turned
      // into the other pivot's space.
      easeVector = rest.Inward(rest.position + easeVector);
    }
    options.keepSameParent = options.useLocalPosition = true;
  }

  const bool staysInside = isScale || options.keepSameParent;
  const Ref<Object> pivot = object->world.Make("InchwormObject", staysInside ? parent : nullptr);
  pivot->Add<TweenPivot>();
  // Inside the parent, the pivot takes the first object's place among the siblings. Outside, it
  // takes the parent's world pose, so that the objects can keep their local poses on it.
  if (staysInside) pivot->MoveTo(first->Index());
  else if (parent) pivot->SetLocalPose(parent->WorldPose());
  if (isScale) pivot->SetLocalPose(first->LocalPose());
  // For a scale the vector is the target itself, not a change, and the tween starts from the
  // present scale.
  Vector3 start = first->LocalPose().scale, end = easeVector;
  if (!isScale) {
    const Vector3 rest = options.useLocalPosition ? pivot->LocalPose().position : pivot->Position();
    // With a rest position of 100 and a movement of 30, adjusting the start runs from 70 to 100;
    // otherwise it runs from 100 to 130.
    start = options.adjustStartingPos ? rest - easeVector : rest;
    end = options.adjustStartingPos ? rest : rest + easeVector;
  }
  const Segment segment = std::make_shared<Tween>(Tween{.pivot = pivot,
                                                        .objects = objects,
                                                        .type = options.easeType,
                                                        .priority = options.priority,
                                                        .useLocalPosition = options.useLocalPosition,
                                                        .start = start,
                                                        .end = end,
                                                        .startDelay = options.startDelay,
                                                        .duration = duration,
                                                        .callback = std::move(options.callback),
                                                        .getEaseValue = getEaseValue});
  for (const Ref<Object>& eased : *objects) {
    const Ref<Object> home = eased->Parent();
    // The index is taken as each object leaves, with the earlier ones already gone. Two neighbours
    // at 2 and 3, behind a pivot put in at 2, both note 3; brought back in reverse, they stand at
    // 3 and 4, and at 2 and 3 once the pivot is gone.
    segment->homes.push_back({home, eased->Index()});
    // Objects from the first one's parent fit the pivot as they are; those from elsewhere need
    // their local pose worked out anew to stay in place.
    eased->AttachTo(pivot, home == parent ? Keep::LocalPose : Keep::WorldPose);
    // The pivot already carries the first object's pose, which would count twice if the object
    // kept it as well.
    if (isScale) eased->SetLocalPose({{}, eased == first ? Quaternion() : eased->LocalPose().rotation});
  }
  // Only now may the pivot leave its rest: objects attached by world pose would otherwise cancel
  // out the offset of the start.
  segment->Place(start);
  segment->NoteEnd();
  // Ease activates the pivot again once the delay is over, and FinishEase does so if the tween is
  // ended before that.
  if (options.startDelay > 0 && options.invisibleBeforeStart) pivot->Deactivate();
  segments.push_back(segment);
  return segment;
}

Inchworm::Segment Inchworm::RequestEaseToScale(Ref<Object> objectToScale, Vector3 targetScale, float scaleTime,
                                               ScaleOptions options) {
  return RequestEase(objectToScale, targetScale, scaleTime,
                     {.easeStyle = options.easeStyle,
                      .easeType = EaseType::Scale,
                      .callback = std::move(options.callback),
                      .priority = options.priority,
                      .startDelay = options.startDelay,
                      .invisibleBeforeStart = options.invisibleBeforeStart});
}

// --- each frame

void Inchworm::EachFrame() {
  const std::vector<Segment> running = segments;  // callbacks may add others, which wait for the next frame
  for (size_t i = running.size(); i-- > 0;) {
    // The callback of a tween handled earlier in this loop may have ended this one.
    if (!running[i]->isEasing) continue;
    if (running[i]->pivot) Ease(running[i], FrameSeconds());
    else std::erase(segments, running[i]);
  }
}

void Inchworm::Ease(const Segment& segment, float seconds) {
  Tween& tween = *segment;
  tween.time += seconds;
  // During the delay t is negative and the curves answer with the start. With a delay of 0.25 and
  // a duration of 1, the tween ends at 1.25 seconds.
  const float t = std::min(tween.time - tween.startDelay, tween.duration);
  if (t >= tween.duration) return FinishEase(segment);
  const auto ValueOf = [&](float start, float end) {
    // The curves subtract their change, hence start - end.
    return tween.getEaseValue(t, start, start - end, tween.duration);
  };
  if (t > 0) tween.pivot->Activate();
  tween.Place(
      {ValueOf(tween.start.x, tween.end.x), ValueOf(tween.start.y, tween.end.y), ValueOf(tween.start.z, tween.end.z)});
}

// --- ends

void Inchworm::FinishEase(const Segment& segment) {
  Tween& tween = *segment;
  // Checked before SendHome empties the list. If one of the objects is gone, the callback is
  // dropped.
  const bool isWhole = std::ranges::all_of(*tween.objects, [](const Ref<Object>& eased) { return bool(eased); });
  const EaseCallback callback = isWhole ? std::exchange(tween.callback, nullptr) : nullptr;
  tween.pivot->Activate();
  // Sets the exact end, which SendHome then works into the objects' own poses.
  tween.Place(tween.end);
  SendHome(tween);
  std::erase(segments, Segment(segment));  // which may be the caller's own, or the list's
  // Comes last, when the objects are home and the tween has left the list, so that it can request
  // new tweens on them.
  if (callback) callback();
}

void Inchworm::CancelEase(const Segment& segment, bool restoreParents) {
  if (!segment || !segment->isEasing) return;
  // The reference may point into the list, so a copy keeps the tween alive past the erase.
  const Segment kept = segment;
  // The end is not placed first, so the objects stay where the tween had brought them, and its
  // callback is not called.
  if (kept->pivot && restoreParents) SendHome(*kept);
  if (kept->pivot) kept->pivot->Remove();
  kept->isEasing = false;
  kept->objects->clear();
  std::erase(segments, kept);
}

void Inchworm::CancelAndFinishEase(Segment& segment, bool callCallback) {
  if (!segment) return Log::Error("Invalid call to CancelAndFinishEase.");
  // The caller's variable is cleared before the callback runs, so a new segment that the callback
  // stores there is kept.
  const Segment ended = std::exchange(segment, nullptr);
  if (!callCallback) ended->callback = nullptr;
  if (ended->isEasing && ended->pivot) FinishEase(ended);
  else std::erase(segments, ended);
}

void Inchworm::CancelAllEases(EaseCallback callback, EasePriority highestCancelPriority) {
  // Goes through a copy because CancelEase erases from the list. The cancelled tweens' own
  // callbacks are not called, only the one given here.
  for (const Segment& segment : std::vector(segments))
    if (segment->priority <= highestCancelPriority) CancelEase(segment);
  if (callback) callback();
}

/// Where a pivot is as seen from an object's real parent. What is only rounding is taken away, or it would add up from
/// tween to tween.
static Pose FrameOf(const Object& pivot, const Ref<Object>& parent) {
  // A pivot inside the parent has the answer in its local pose, without a detour through world
  // space.
  if (pivot.Parent() == parent) return pivot.LocalPose();
  const Pose& world = pivot.WorldPose();
  if (!parent) return world;
  const Pose& outer = parent->WorldPose();
  Pose frame = outer.Inward(world);
  if (AngleBetween(frame.rotation, {}) < 0.1f) frame.rotation = {};
  if ((world.scale - outer.scale).Length() <= 1e-5f * outer.scale.Length()) frame.scale = {1, 1, 1};
  if ((world.position - outer.position).Length() <= 1e-6f * (1 + outer.position.Length())) frame.position = {};
  return frame;
}

/// Hangs everything where it was before. Another tween that has taken something over in the meantime keeps it.
void Inchworm::SendHome(Tween& tween) {
  tween.isEasing = false;
  const Ref<Object> pivot = tween.pivot;
  const std::vector<Ref<Object>> eased = std::exchange(*tween.objects, {});
  // The loops below use the pivots of the other tweens, so those without one have to go first.
  std::erase_if(segments, [](const Segment& other) { return !other->pivot; });
  for (size_t i = eased.size(); i-- > 0;) {  // the last one that left comes back first, so that all find their places
    if (!eased[i] || eased[i]->IsSayingFarewell()) continue;
    const Tween::Home& home = tween.homes[i];
    Tween::Home* handedOver = nullptr;
    for (const Segment& other : segments)
      for (size_t k = 0; k < other->objects->size(); ++k)
        if ((*other->objects)[k] == eased[i] && other->homes[k].parent == pivot) handedOver = &other->homes[k];
    // A later tween took the object from this pivot and noted the pivot as its home. It gets the
    // real home instead, or it would send the object back to a pivot that no longer exists.
    if (handedOver) {
      *handedOver = home;
    } else if (eased[i]->Parent() == pivot) {
      // Works the pivot's present pose into the object's own, so that nothing jumps when the pivot
      // goes.
      const Pose pose = FrameOf(*pivot, home.parent).Outward(eased[i]->LocalPose());
      eased[i]->AttachTo(home.parent, Keep::LocalPose);
      eased[i]->SetLocalPose(pose);
      eased[i]->MoveTo(home.index);
    }
  }
  // Pivots that hang on this one have to leave before it is removed.
  for (const Segment& other : segments)
    if (other->pivot->Parent() == pivot) HandOver(tween, *other);
  pivot->Remove();
}

/// A tween that began later hangs on the pivot of one that ends: it goes on from there, on that one's parent.
void Inchworm::HandOver(const Tween& ended, Tween& other) {
  // The first object's home stands for the place of the ended pivot.
  const auto& [parent, index] = ended.homes.front();
  const Pose frame = FrameOf(*ended.pivot, parent), pose = frame.Outward(other.pivot->LocalPose());
  other.pivot->AttachTo(parent, Keep::LocalPose);
  other.pivot->SetLocalPose(pose);
  other.pivot->MoveTo(index);
  const bool isScale = other.type == EaseType::Scale;
  // The range moves into the new parent's space, while the time runs on. If the ended pivot lies
  // at 30 without turn or scale, a way from 0 to 50 becomes 30 to 80.
  other.start = isScale ? frame.scale * other.start : frame.Outward(other.start);
  other.end = isScale ? frame.scale * other.end : frame.Outward(other.end);
  // The rest pose depends on the parent and the end, both of which have just changed.
  other.NoteEnd();
}
